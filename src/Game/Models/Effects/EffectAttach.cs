using System.Numerics;

namespace GlassTide;

/// <summary>Plays an effect of the registry on its own object when it is armed: once, or again and again.</summary>
public sealed class EffectAttach : Component
{
    public enum PlayType { OneShot, Loop }

    public string m_effectName = "";
    public PlayType m_playType;

    /// <summary>Thirtieths of a second from one copy of a loop to the next.</summary>
    public int m_loopFrame;
    public int m_playGroup;

    /// <summary>With a parent, copies stay where they appeared instead of following this object.</summary>
    public bool m_noLink;
    public SceneObject? m_noLinkParent;

    /// <summary>Armed: it plays with the next frame.</summary>
    public bool m_play;

    bool m_playing;
    float m_loopTime;

    /// <summary>Arms all of that group on the object and below it; a negative group means all.</summary>
    public static void PlayInChildren(SceneObject go, int group, bool nolink, SceneObject? nolinkParent) =>
        InGroup(go, group).ForEach(attach => attach.Play(nolink, nolinkParent));

    public static void StopInChildren(SceneObject go, int group) => InGroup(go, group).ForEach(attach => attach.Stop());

    public void Play(bool nolink, SceneObject? nolinkParent)
    {
        m_play = true;
        m_playing = false;
        m_noLink = nolink;
        m_noLinkParent = nolinkParent;
    }

    public void PlayGroup(int group, bool nolink, SceneObject? nolinkParent)
    {
        if (group == m_playGroup)
            Play(nolink, nolinkParent);
    }

    public void Stop() => m_play = m_playing = false;

    public void StopGroup(int group)
    {
        if (group == m_playGroup)
            Stop();
    }

    public bool IsPlaying() => m_play || m_playing;

    protected override void OnUpdate()
    {
        if (!m_play)
            Stop();
        else if (!m_playing)
            Spawn();
        if (m_playType != PlayType.Loop || !m_playing)
            return;
        m_loopTime += Clock.Delta;
        if (m_loopTime >= m_loopFrame / 30f)
            Spawn();
    }

    static List<EffectAttach> InGroup(SceneObject go, int group) =>
        go.GetAllBelow<EffectAttach>().FindAll(attach => group < 0 || attach.m_playGroup == group);

    void Spawn()
    {
        // It stays armed: the name may still come.
        if (string.IsNullOrEmpty(m_effectName))
            return;
        if (EffectMan.EffectOn(m_effectName, Owner, m_noLink) is not { } copy)
        {
            Stop();
            return;
        }
        if (m_noLink && m_noLinkParent)
            copy.SetParent(m_noLinkParent);
        copy.LocalScale = Vector3.One;
        m_loopTime = 0;
        m_play = m_playing = m_playType == PlayType.Loop;
    }
}

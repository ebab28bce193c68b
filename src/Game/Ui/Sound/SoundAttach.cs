namespace GlassTide;

/// <summary>A sound on an object, played on request: once, or several times in a rhythm. It begins with the next frame update.</summary>
public class SoundAttach : Component
{
    const float FramesPerSecond = 30;

    /// <summary>A bank that has to be registered by then.</summary>
    [Names("sound")] public string m_soundName = "";

    public PlayType m_playType;

    /// <summary>For a loop: thirtieths of a second between two plays, and how many there are.</summary>
    public int m_loopFrame, m_loopCount;

    public int m_playGroup;

    /// <summary>Asked for; set in a scene file, it plays by itself.</summary>
    public bool m_play;

    bool m_playing;
    string? m_playId;
    float m_loopTime;
    int m_currentLoopCount;

    public enum PlayType { OneShot, Loop }

    public static void PlayInChildren(SceneObject go, int group) => go.GetAllBelow<SoundAttach>().ForEach(emitter => emitter.Play(group));

    public static void StopInChildren(SceneObject go, int group) => go.GetAllBelow<SoundAttach>().ForEach(emitter => emitter.Stop(group));

    /// <param name="group">Below 1 it means every group.</param>
    public void Play(int group)
    {
        if (IsIn(group))
        {
            m_play = true;
            m_playing = false;
        }
    }

    /// <summary>No further plays; the sound that has begun goes on.</summary>
    public void Stop(int group)
    {
        if (IsIn(group))
        {
            m_play = false;
            m_playing = false;
            m_playId = null;
        }
    }

    public bool IsPlaying() => m_play || m_playing;

    /// <summary>One play, at once. Without a name it stays asked for: that may still come.</summary>
    public void _Play()
    {
        if (m_soundName == "")
            return;
        m_playId = VOXEMan.Play(m_soundName);
        if (string.IsNullOrEmpty(m_playId))
        {
            Stop(0);
            return;
        }
        m_loopTime = 0;
        m_currentLoopCount++;
        m_play = m_playing = m_playType == PlayType.Loop && m_currentLoopCount < m_loopCount;
    }

    /// <summary>Cuts the last sound off.</summary>
    public void _Stop()
    {
        VOXEMan.Stop(m_playId);
        m_playId = null;
    }

    protected override void OnUpdate()
    {
        if (!m_play)
            m_playing = false;
        else if (!m_playing)
        {
            m_currentLoopCount = 0;
            _Play();
        }
        else if (m_loopTime >= m_loopFrame / FramesPerSecond)
            _Play();
        else
            m_loopTime += Clock.Delta;
    }

    bool IsIn(int group) => group < 1 || group == m_playGroup;
}

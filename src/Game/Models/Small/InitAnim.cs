namespace GlassTide;

/// <summary>Leads a model back to its idle clip once a minute, and when a battle's talk brings it on stage.</summary>
public class InitAnimKicker : Component
{
    public const float Fade = .5f;

    const float RestSeconds = 60;

    public ClipPlayer? anime;
    public string anime_str = "";

    protected override void OnCreated()
    {
        Enabled = false;
        if (!anime || anime_str == "")
            return;
        anime.Culling = Culling.Always;
        Rest();
    }

    protected override void OnUpdate()
    {
        anime!.Play(anime_str, Fade);
        Rest();
    }

    [Message]
    void InitAnimKicker_StartExec()
    {
        anime?.Culling = Culling.Always;
        anime?.Play(anime_str, Fade);
    }

    [Message] void InitAnimKicker_EndExec() => anime?.Culling = Culling.WhenSeen;

    [Message] void EnabledOn() => Enabled = true;

    void Rest()
    {
        Enabled = false;
        CallLater(nameof(EnabledOn), RestSeconds);
    }
}

/// <summary>Keeps the clips of its object going while nobody looks.</summary>
public class InitAnimNop : Component
{
    protected override void OnCreated() => Get<ClipPlayer>()!.Culling = Culling.Always;
}

/// <summary>The same, and it leads back to a clip when it is told to.</summary>
public class InitAnimFromAnimator : InitAnimNop
{
    [Message] public void InitAnime(string anime_str) => Get<ClipPlayer>()!.Play(anime_str, InitAnimKicker.Fade);
}

namespace GlassTide;

/// <summary>Small movements by name, beside pose and face: a blink, a glance.</summary>
public class ExtraAnime : Component
{
    const float Fade = .1f;

    public List<ClipPlayer> anims = [];

    [Message]
    public void PlayExtraAnime(string str) => anims.Find(player => player && player.Has(str))?.Play(str, Fade);

    public void Reset() => anims.ForEach(player => player.Clear());
}

namespace GlassTide;

/// <summary>The title screen: a touch answers with a sound and tells which edition this is.</summary>
public sealed class TitleScreen : Component
{
    /// <summary>The dialog about the edition; it waits switched off.</summary>
    [Required]
    public SceneObject? About { get; set; }

    [Required]
    public Label? Version { get; set; }

    protected override void OnCreated() => Version!.Text = $"バージョン {Device.Version}";

    [Message]
    void OnTapStart()
    {
        Sounds.Play("sys_start");
        About!.Active = true;
        Tween.PlayGroup(About, 1);
    }

    [Message]
    void OnTapClose()
    {
        Sounds.Play("sys_cancel");
        Tween.PlayGroup(About!, 3, () => About!.Active = false);
    }
}

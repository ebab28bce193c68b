namespace GlassTide.Engine;

/// <summary>Keeps an atlas open as long as its object lives. Put it before the sprites: they are there from the first frame.</summary>
public sealed class AtlasUser : Component
{
    Atlas? open;

    [Required]
    public string Atlas { get; set; } = "";

    protected override void OnCreated() => open = Engine.Atlas.Load(Path.Combine(SceneFiles.Folder, "atlases", Atlas + ".atlas"));

    protected override void OnDestroyed() => open?.Close();
}

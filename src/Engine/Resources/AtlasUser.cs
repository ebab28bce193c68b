namespace GlassTide.Engine;

/// <summary>
/// Keeps an atlas open as long as its object, or that of another user of the same atlas, lives.
/// Put it before the sprites: they are there from the first frame.
/// </summary>
public sealed class AtlasUser : Component
{
    Atlas? open;

    [Required]
    public string Atlas { get; set; } = "";

    protected override void OnCreated() => open = OpenedByAnother() ?? Engine.Atlas.Load(Path.Combine(SceneFiles.Folder, "atlases", Atlas + ".atlas"));

    protected override void OnDestroyed()
    {
        var own = open;
        open = null;
        if (OpenedByAnother() == null)
            own?.Close();
    }

    Atlas? OpenedByAnother() => SceneObject.All<AtlasUser>(inactiveToo: true).FirstOrDefault(user => user.Atlas == Atlas && user.open != null)?.open;
}

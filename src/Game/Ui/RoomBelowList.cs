namespace GlassTide;

/// <summary>Shows the picture on its object only while a list has a single entry, which would leave the rest of its column empty.</summary>
public class RoomBelowList : Component
{
    /// <summary>The parent of the entries.</summary>
    [Required] public SceneObject Entries = null!;

    [Required] public Sprite Picture = null!;

    protected override void OnLateUpdate() => Picture.Enabled = Entries.Children.Count(static entry => entry.Active) == 1;
}

namespace GlassTide.Engine;

/// <summary>All that one camera draws in one frame, in order.</summary>
public sealed class DrawList
{
    /// <summary>The camera that asks.</summary>
    public Camera Camera { get; internal set; } = null!;

    /// <summary>Everything flat; the renderer sets a new place for every <see cref="Drawable"/>.</summary>
    public QuadList Quads { get; } = new();
}

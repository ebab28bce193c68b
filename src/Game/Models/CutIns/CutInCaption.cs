using System.Numerics;

namespace GlassTide;

/// <summary>
/// The top of a caption on a lent UI root. It fits itself into its share of the screen, keeps its words readable in a mirrored cut-in,
/// and is gone before the root is lent again.
/// </summary>
public sealed class CutInCaption : Component
{
    /// <summary>Where on the screen its own origin lies, from -1 to 1.</summary>
    public Vector2 Corner;

    /// <summary>How much larger it is in a wide, low share of the screen, where all else shrinks to a half.</summary>
    public float InStrip = 1;

    /// <summary>What is turned round once more in a mirror.</summary>
    public SceneObject? Words;

    UiRoot? root;

    protected override void OnCreated()
    {
        root = Owner.GetAbove<UiRoot>();
        if (!root)
            return;
        BUtil.MoveToLayer(Owner, root.Owner.Layer);
        if (Words && root.Camera?.Get<CamFlip>() is { flip: true })
            Words.LocalScale *= new Vector3(-1, 1, 1);
    }

    protected override void OnLateUpdate()
    {
        if (root?.Camera is not { Enabled: true })
        {
            Owner.Destroy();
            return;
        }
        Owner.LocalPosition = new Vector3(Corner * new Vector2(root.HalfWidth, Screen.Height / 2f), 0);
        Owner.LocalScale = new Vector3(MathF.Min(InStrip, root.HalfWidth * 2 / Screen.Width));
    }
}

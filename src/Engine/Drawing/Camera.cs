namespace GlassTide.Engine;

/// <summary>Looks at the world along its object's forward axis and draws what it sees.</summary>
public sealed partial class Camera : Component
{
    /// <summary>Drawing order: higher ones draw over lower ones, and get the pointer first.</summary>
    public float Depth { get; set; }

    /// <summary>The layers it sees, a bit each.</summary>
    public int Mask { get; set; } = -1;

    internal override void RunningChanged()
    {
        if (IsRunning)
            Renderer.Add(this);
        else
            Renderer.Remove(this);
    }
}

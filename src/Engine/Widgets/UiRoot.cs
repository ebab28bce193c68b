using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// The top of a tree of widgets, and its first panel: scales it so that 640 units fill its camera's height. An orthographic
/// HUD camera is 2 world units high.
/// </summary>
public sealed class UiRoot : Panel
{
    /// <summary>By default the topmost camera that sees the object's layer.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Half the width of what the camera shows, in units: where the left and right edges of the screen lie.</summary>
    public float HalfWidth => Screen.Height / 2f * (Eye ? Eye.Aspect : (float)Screen.Width / Screen.Height);

    protected override void OnCreated() => Fit();

    protected override void OnUpdate() => Fit();

    Camera? Eye
    {
        get
        {
            if (Camera)
                return Camera;
            for (int i = Renderer.Cameras.Count - 1; i >= 0; i--)
                if (Renderer.Cameras[i].Sees(Owner.Layer))
                    return Camera = Renderer.Cameras[i];
            return null;
        }
    }

    void Fit()
    {
        float height = 2;
        if (Eye is { } eye)
            height = eye.Orthographic ? eye.Size * 2
                : 2 * MathF.Tan(eye.FieldOfView * MathF.PI / 360) * Vector3.Dot(Owner.Position - eye.Owner.Position, eye.Owner.Forward);
        var scale = new Vector3(height / Screen.Height);
        if (Owner.LocalScale != scale && height > 0)
            Owner.LocalScale = scale;
    }
}

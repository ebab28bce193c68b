using System.Numerics;

namespace GlassTide.Engine;

/// <summary>What a camera wipes before it draws.</summary>
public enum ClearMode { Colour, Depth, Nothing }

/// <summary>
/// Looks at the world along its object's forward axis and draws what it sees. Components on the same object may receive three
/// messages a frame, each with the camera: BeforeCulling, BeforeDrawing and AfterDrawing.
/// <list type="bullet">
/// <item>Camera.cs: what it sees, and how</item>
/// <item>Camera.Points.cs: from the world to the screen and back</item>
/// </list>
/// </summary>
public sealed partial class Camera : Component
{
    Matrix4x4? ownProjection;
    float? ownAspect;

    /// <summary>Drawing order: higher ones draw over lower ones, and get the pointer first.</summary>
    public float Depth { get; set; }

    /// <summary>The layers it sees, a bit each; all at first.</summary>
    public int Mask { get; set; } = -1;

    public ClearMode Clear { get; set; }

    public Colour Background { get; set; } = Colour.Black;

    /// <summary>Left, bottom, width and height of its part of the screen, in fractions.</summary>
    public Vector4 Viewport { get; set; } = new(0, 0, 1, 1);

    public bool Orthographic { get; set; }

    /// <summary>Degrees from the lower to the upper edge, for perspective.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>Half the height of what it sees, for <see cref="Orthographic"/>.</summary>
    public float Size { get; set; } = 1;

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>How much of its picture on the screen it does not draw, from the lower edge up, as a part of the height: what lies there stays.</summary>
    [NotAuthored] public float Cut { get; set; }

    /// <summary>Shows everything mirrored left to right.</summary>
    public bool Mirrored { get; set; }

    /// <summary>The texture it draws into instead of the screen: one made by <see cref="Texture.ForCamera"/>.</summary>
    [NotAuthored] public Texture? Target { get; set; }

    /// <summary>Width by height of its picture; follows the viewport until it is set.</summary>
    [NotAuthored]
    public float Aspect
    {
        get => ownAspect
            ?? (Target != null ? Target.Width / (float)Target.Height : Screen.Width / (float)Screen.Height) * Viewport.Z / MathF.Max(Viewport.W, 1e-6f);
        set => ownAspect = value;
    }

    /// <summary>From the world to the space in front of the camera: x right, y up, and what is seen lies at negative z.</summary>
    public Matrix4x4 View
    {
        get
        {
            var back = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Owner.Rotation));
            var view = Matrix4x4.CreateTranslation(-Owner.Position) * back;
            // The world is left-handed, GPUs are not.
            view.M13 = -view.M13;
            view.M23 = -view.M23;
            view.M33 = -view.M33;
            view.M43 = -view.M43;
            return view;
        }
    }

    /// <summary>From there to the picture, where every axis reaches from -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get => ownProjection ?? (Orthographic ? Parallel(Size, Aspect, Near, Far) : Perspective(FieldOfView, Aspect, Near, Far));
        set => ownProjection = value;
    }

    /// <summary>The part of its target, or of the window, that it draws, in real pixels from the bottom left.</summary>
    public PixelBox PixelArea
    {
        get
        {
            var (left, bottom, width, height) = Target != null ? (0, 0, Target.Width, Target.Height) : Screen.Box;
            // Edges are rounded, not sizes: neighbouring cameras leave no gap.
            int x = (int)MathF.Round(Viewport.X * width), right = (int)MathF.Round((Viewport.X + Viewport.Z) * width);
            int y = (int)MathF.Round(Viewport.Y * height), top = (int)MathF.Round((Viewport.Y + Viewport.W) * height);
            return new PixelBox(left + x, bottom + y, left + right, bottom + top);
        }
    }

    /// <summary><see cref="PixelArea"/> without what is cut off.</summary>
    public PixelBox DrawnArea
    {
        get
        {
            var area = PixelArea;
            return area with { Bottom = area.Bottom + (int)(area.Height * Math.Clamp(Cut, 0, 1)) };
        }
    }

    /// <summary>Takes another camera's pose, lens and place on the screen. Its target and a replaced projection stay its own.</summary>
    public void CopyFrom(Camera other)
    {
        Owner.Position = other.Owner.Position;
        Owner.Rotation = other.Owner.Rotation;
        Depth = other.Depth;
        Mask = other.Mask;
        Clear = other.Clear;
        Background = other.Background;
        Viewport = other.Viewport;
        Orthographic = other.Orthographic;
        FieldOfView = other.FieldOfView;
        Size = other.Size;
        Near = other.Near;
        Far = other.Far;
        Mirrored = other.Mirrored;
    }

    public void ResetProjection() => ownProjection = null;

    public bool Sees(int layer) => (Mask >> layer & 1) != 0;

    internal Matrix4x4 ViewProjection => View * (Mirrored ? Mirror * Projection : Projection);

    internal static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);

    internal override void RunningChanged()
    {
        if (IsRunning)
            Renderer.Add(this);
        else
            Renderer.Remove(this);
    }

    /// <summary>Notifies the components beside it that are running.</summary>
    internal void Tell(string message)
    {
        for (int i = 0; i < Owner.Components.Count; i++)
            if (Owner.Components[i] is { IsRunning: true } listener && listener != this)
                listener.Receive(message, this);
    }

    static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        float y = 1 / MathF.Tan(fieldOfView * MathF.PI / 360);
        return new Matrix4x4(
            y / aspect, 0, 0, 0,
            0, y, 0, 0,
            0, 0, (far + near) / (near - far), -1,
            0, 0, 2 * far * near / (near - far), 0);
    }

    static Matrix4x4 Parallel(float size, float aspect, float near, float far) => new(
        1 / (size * aspect), 0, 0, 0,
        0, 1 / size, 0, 0,
        0, 0, 2 / (near - far), 0,
        0, 0, (far + near) / (near - far), 1);
}

namespace GlassTide.Engine;

/// <summary>Draws the world as its cameras see it, after each <see cref="World.Step"/>.</summary>
public static class Renderer
{
    static readonly List<Drawable> Drawables = [];
    static readonly List<Camera> AllCameras = [];
    static readonly DrawList List = new();

    static readonly Comparison<Drawable> ByDepth = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Serial.CompareTo(b.Serial);
    static readonly Comparison<Camera> ByCameraDepth = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Serial.CompareTo(b.Serial);

    /// <summary>The running cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> Cameras
    {
        get
        {
            AllCameras.Sort(ByCameraDepth);
            return AllCameras;
        }
    }

    public static void Draw()
    {
        Drawables.Sort(ByDepth);
        foreach (var camera in Cameras)
        {
            List.Camera = camera;
            List.Quads.Clear();
            List.Quads.PixelsPerUnit = Screen.PixelsPerUnit;
            foreach (var drawable in Drawables)
                if ((camera.Mask >> drawable.Owner.Layer & 1) != 0)
                    drawable.Draw(List);
        }
    }

    internal static void Add(Drawable drawable) => Drawables.Add(drawable);
    internal static void Remove(Drawable drawable) => Drawables.Remove(drawable);
    internal static void Add(Camera camera) => AllCameras.Add(camera);
    internal static void Remove(Camera camera) => AllCameras.Remove(camera);
}

using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Draws the world as its cameras see it, after each <see cref="World.Step"/>. Works without a window, too.</summary>
public static class Renderer
{
    static readonly List<Drawable> Drawables = [];
    static readonly List<Camera> Running = [];
    static readonly List<(float Distance, Drawable Drawable)> Clear = [];
    static readonly DrawList List = new();

    static readonly Comparison<Drawable> InOrder = static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Serial.CompareTo(b.Serial);
    static readonly Comparison<Camera> ByDepth = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Serial.CompareTo(b.Serial);
    static readonly Comparison<(float Distance, Drawable Drawable)> FarthestFirst =
        static (a, b) => a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance) : InOrder(a.Drawable, b.Drawable);

    /// <summary>The running cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> Cameras
    {
        get
        {
            Sort(Running, ByDepth);
            return Running;
        }
    }

    public static void Draw()
    {
        // By index: the messages of a camera may switch others on or off.
        for (int i = 0; i < Cameras.Count; i++)
            Draw(Running[i]);
    }

    /// <summary>Draws what one camera sees, at once; also for one that is switched off.</summary>
    public static void Draw(Camera camera)
    {
        if (camera.Target is { IsFreed: true })
            return;
        camera.Tell("BeforeCulling");
        List.Begin(camera);
        Collect(camera);
        camera.Tell("BeforeDrawing");
        Texture.Gpu.Draw(List);
        if (camera.Target is { } target)
            target.Version++;
        camera.Tell("AfterDrawing");
    }

    internal static void Add(Drawable drawable) => Drawables.Add(drawable);
    internal static void Remove(Drawable drawable) => Drawables.Remove(drawable);
    internal static void Add(Camera camera) => Running.Add(camera);
    internal static void Remove(Camera camera) => Running.Remove(camera);

    static void Collect(Camera camera)
    {
        Sort(Drawables, InOrder);
        var view = camera.View;
        Clear.Clear();
        foreach (var drawable in Drawables)
            if (camera.Sees(drawable.Owner.Layer))
            {
                var stage = drawable.Stage;
                if (stage == DrawStage.Solid)
                    List.Ask(drawable, stage);
                else if (stage == DrawStage.Clear)
                    Clear.Add((-Vector3.Transform(drawable.Owner.Position, view).Z, drawable));
            }
        Clear.Sort(FarthestFirst);
        foreach (var (_, drawable) in Clear)
            List.Ask(drawable, DrawStage.Clear);
        foreach (var drawable in Drawables)
            if (drawable.Stage == DrawStage.Flat && camera.Sees(drawable.Owner.Layer))
                List.Ask(drawable, DrawStage.Flat);
        List.CloseQuads();
    }

    /// <summary>Most frames change no order, and looking is cheaper than sorting.</summary>
    static void Sort<T>(List<T> list, Comparison<T> order)
    {
        for (int i = 1; i < list.Count; i++)
            if (order(list[i - 1], list[i]) > 0)
            {
                list.Sort(order);
                return;
            }
    }
}

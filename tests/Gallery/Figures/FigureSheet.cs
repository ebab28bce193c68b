using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Figures line by line, out of the bundles that the game opens. Each line is a stage of its own with a camera.</summary>
abstract class FigureSheet : Stage
{
    readonly Dictionary<string, Bundle?> bundles = [];
    int lines;

    /// <summary>The bundles that <see cref="Fill"/> needs.</summary>
    protected abstract IEnumerable<string> Shown { get; }

    protected abstract void Fill();

    /// <summary>Everybody who talks, in the first outfit.</summary>
    protected static MstCostume[] People => [.. ParamWatcher.mst_costume_array.Where(row => row is { model_id: not "", cos_type: "01" })];

    /// <summary>All their other outfits.</summary>
    protected static MstCostume[] Outfits => [.. ParamWatcher.mst_costume_array.Where(row => row is { model_id: not "", cos_type: not "01" })];

    protected static IEnumerable<string> BundlesOf(MstCostume costume) =>
        [costume.model_id, costume.sdmodel_id, costume.anime_talk_ctrl, costume.anime_shape_ctrl];

    protected override void OnStarted() => StartTask(Open());

    IEnumerator Open()
    {
        foreach (string name in Shown.Distinct())
        {
            var request = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            yield return request;
            bundles[name] = request.Result;
        }
        Fill();
        foreach (var bundle in bundles.Values)
            bundle?.Close();
    }

    /// <summary>
    /// Figures side by side. The line's lower edge and height are parts of the screen; it shows that many metres of height
    /// around a middle.
    /// </summary>
    protected void Line(float bottom, float high, float middle, float shown, int places, Action<int, Vector3> put)
    {
        const float Distance = 14;
        var stage = new Vector3(0, 0, 40 * ++lines);
        var camera = new SceneObject("Camera") { Position = stage + new Vector3(0, middle, -Distance) }.Add<Camera>();
        (camera.Viewport, camera.Depth, camera.Background) = (new Vector4(0, bottom, 1, high), lines,
            Colour.Parse(lines % 2 == 0 ? "#3f7fc8" : "#4f95d6"));
        (camera.Far, camera.FieldOfView) = (Distance + 6, MathF.Atan(shown / 2 / Distance) * 360 / MathF.PI);
        float step = shown * Screen.Width / (Screen.Height * high) / places;
        for (int i = 0; i < places; i++)
            put(i, stage + new Vector3((i - (places - 1) / 2f) * step, 0, 0));
    }

    protected void Big(MstCostume costume, Vector3 place, float turn, int pose = 1000, int face = 1001, bool isClose = false)
    {
        if (Put(costume.model_id, place, turn) is not { } figure)
            return;
        figure.Get<CADSetlist>()!.Set("");
        if (isClose)
            // All heads at one height.
            figure.Position -= Vector3.UnitY * (figure.Get<Figure>()!.Node("face")!.Position.Y - 1.25f);
        var body = figure.Get<Animator>()!;
        body.Controller = bundles[costume.anime_talk_ctrl]!.Get<AnimatorController>(costume.anime_talk_ctrl);
        body.Set("pose", pose);
        body.Trigger("trigger");
        var shape = figure.Child("shape")!.Get<Animator>()!;
        shape.Controller = bundles[costume.anime_shape_ctrl]!.Get<AnimatorController>(costume.anime_shape_ctrl);
        shape.Set("Shape", face);
    }

    protected void Small(string name, Vector3 place, float turn, string move)
    {
        if (Put(name, place, turn) is { } figure)
            figure.Get<Animator>()!.Trigger(move);
    }

    SceneObject? Put(string name, Vector3 place, float turn)
    {
        if (bundles[name]?.Get<SceneObject>(name)?.Copy() is not { } figure)
            return null;
        (figure.Position, figure.Angles) = (place, new Vector3(0, 180 + turn, 0));
        return figure;
    }
}

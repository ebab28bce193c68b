using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>
/// Everybody on one sheet, out of the bundles that the game opens: big figures in the poses of talks, turned and close up with all
/// moods, then the small ones in battle, and the enemies.
/// </summary>
sealed class Figures : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<FigureSheet>();
}

/// <summary>Everybody from in front, from the side and from behind, large and small.</summary>
sealed class FigureSides : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<FigureSheet>(sheet => sheet.ShowsSides = true);
}

/// <summary>Fills the sheet line by line; each line is a stage of its own with a camera.</summary>
sealed class FigureSheet : Stage
{
    public bool ShowsSides;

    static readonly string[] People = ["nagi", "imoto", "sorane", "riku", "toma", "iori", "kanon", "gen"];
    static readonly string[] Fighters = [.. People, "sc_yoshino", "sc_kai", "sc_momo", "sc_sumi", "sc_tegami", "sc_mayo"];
    static readonly string[] Moves = ["standby", "run", "invocation", "magic", "damage", "win", "special", "dead"];

    readonly Dictionary<string, Bundle?> bundles = [];
    string[] foes = [];
    int lines;

    protected override void OnStarted() => StartTask(Fill());

    IEnumerator Fill()
    {
        foes = [.. ParamWatcher.mst_enemy_array.Select(row => row.mst_enemy_id)];
        string[] common = ["ACT_FemaleAnimatorController", "ACT_MaleAnimatorController", "ShapeFemaleAnimatorController",
            "ShapeMaleAnimatorController"];
        foreach (string name in common.Concat(People.Select(id => $"CH_{id}01")).Concat(Fighters.Concat(foes).Select(id => $"SD_{id}01")))
        {
            var request = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            yield return request;
            bundles[name] = request.Result;
        }
        if (ShowsSides)
            Sides();
        else
            Sheet();
        foreach (var bundle in bundles.Values)
            bundle?.Close();
    }

    void Sides()
    {
        foreach (var (i, turn) in new[] { -35, 35, 90, 180 }.Index())
            Line(.8f - .2f * i, .2f, 1.25f, .5f, (who, place) => Big(who, place, turn, 1000, 1001, isClose: true));
        Line(0, .2f, .5f, 1.1f, (i, place) => Small($"SD_{People[i / 2]}01", place, i % 2 * 50, "standby"), 16);
    }

    void Sheet()
    {
        int[] poses = [1002, 1004, 1034, 1030, 1032, 1010, 1014, 1012];
        Line(.64f, .36f, .86f, 1.8f, (i, place) => Big(i, place, 0, poses[i], 1001));
        Line(.4f, .24f, 1.27f, .52f, (i, place) => Big(i, place, i % 2 * 40 - 20, 1000, 1001 + (i + 1) % 9 + i % 2 * 1000, isClose: true));
        Line(.2f, .2f, .58f, 1.24f, (i, place) => Small($"SD_{Fighters[i]}01", place, 26, Moves[i % Moves.Length]), Fighters.Length);
        // Enemies between two who are seen from behind: the gallery's button and the edge of the picture cut off the ends.
        string[] last = ["sorane", .. foes, "riku"];
        Line(0, .2f, .92f, 1.96f, (i, place) => Small($"SD_{last[i]}01", place, foes.Contains(last[i]) ? -50 : 180, "standby"), last.Length);
    }

    /// <summary>
    /// Figures side by side. The line's lower edge and height are parts of the screen; it shows that many metres of height
    /// around a middle.
    /// </summary>
    void Line(float bottom, float high, float middle, float shown, Action<int, Vector3> put, int places = 8)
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

    void Big(int who, Vector3 place, float turn, int pose, int face, bool isClose = false)
    {
        string sex = who is 3 or 4 or 7 ? "Male" : "Female";
        if (Put($"CH_{People[who]}01", place, turn) is not { } figure)
            return;
        figure.Get<CADSetlist>()!.Set("");
        if (isClose)
            // All heads at one height.
            figure.Position -= Vector3.UnitY * (figure.Get<Figure>()!.Node("face")!.Position.Y - 1.25f);
        var body = figure.Get<Animator>()!;
        body.Controller = bundles[$"ACT_{sex}AnimatorController"]!.Get<AnimatorController>($"ACT_{sex}AnimatorController");
        body.Set("pose", pose);
        body.Trigger("trigger");
        var shape = figure.Child("shape")!.Get<Animator>()!;
        shape.Controller = bundles[$"Shape{sex}AnimatorController"]!.Get<AnimatorController>($"Shape{sex}AnimatorController");
        shape.Set("Shape", face);
    }

    void Small(string name, Vector3 place, float turn, string move)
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

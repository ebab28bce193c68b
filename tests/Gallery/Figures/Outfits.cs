using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Both outfits of everybody as figures, or of one person large (WHO=nagi).</summary>
sealed class Outfits : IExhibit
{
    public void Build() => new SceneObject("Figures").Add<OutfitStage>();
}

sealed class OutfitStage : Stage
{
    static readonly string[] People = ["nagi", "imoto", "sorane", "riku", "toma", "iori", "kanon", "gen"];
    readonly Dictionary<string, Bundle?> bundles = [];
    int lines;

    protected override void OnStarted() => StartTask(Fill());

    IEnumerator Fill()
    {
        string who = Environment.GetEnvironmentVariable("WHO") ?? "";
        string[] common = ["ACT_FemaleAnimatorController", "ACT_MaleAnimatorController", "ShapeFemaleAnimatorController", "ShapeMaleAnimatorController"];
        foreach (string name in common.Concat(People.Where(id => who is "" or "sides" or "battle" or "talk" or "close" || who == id).SelectMany(id =>
            new[] { $"CH_{id}01", $"CH_{id}02", $"SD_{id}01", $"SD_{id}02" })))
        {
            var request = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
            yield return request;
            bundles[name] = request.Result;
        }
        if (who == "sides")
        {
            Line(.5f, .5f, .86f, 1.86f, (i, place) => Big(People[i], 2, place, i % 2 == 0 ? 90 : -90, 1000, 1001), 8);
            Line(0, .5f, .86f, 1.86f, (i, place) => Big(People[i], 2, place, 180, 1000, 1001), 8);
        }
        else if (who == "talk")
        {
            int[] poses = [1002, 1004, 1034, 1030, 1032, 1010, 1014, 1012, 1036, 1040, 1042];
            Line(.5f, .5f, .86f, 1.86f, (i, place) => Big(People[i], 2, place, 0, poses[i], 1001 + i), 8);
            Line(0, .5f, .86f, 1.86f, (i, place) => Big(People[i], 2, place, i % 2 * 60 - 30, poses[(i + 4) % 11], 1003), 8);
        }
        else if (who == "close")
        {
            Line(.5f, .5f, 1.1f, .8f, (i, place) => Big(People[i], 2, place, 0, 1000, 1001), 4);
            Line(0, .5f, 1.1f, .8f, (i, place) => Big(People[i + 4], 2, place, 0, 1000, 1001), 4);
        }
        else if (who == "battle")
        {
            string[] moves = ["standby", "run", "attack", "damage", "win"];
            for (int n = 0; n < 4; n++)
            {
                int row = n;
                Line(.75f - .25f * n, .25f, .56f, 1.3f, (i, place) => Small(People[i], 2, place, 30, moves[row == 3 ? 4 : row]), 8);
            }
        }
        else if (who == "")
        {
            Line(.64f, .36f, .86f, 1.86f, (i, place) => Big(People[i], 1, place, 0, 1000, 1001), 8);
            Line(.28f, .36f, .86f, 1.86f, (i, place) => Big(People[i], 2, place, 0, 1000, 1001), 8);
            Line(0, .28f, .58f, 1.3f, (i, place) => Small(People[i], 2, place, 26, "standby"), 8);
        }
        else
            Line(0, 1, .84f, 1.84f, (i, place) =>
            {
                if (i == 0)
                    Big(who, 1, place, 0, 1000, 1002);
                else if (i == 1)
                    Big(who, 2, place, 0, 1000, 1002);
                else if (i == 2)
                    Big(who, 2, place, 150, 1000, 1001);
                else
                    Small(who, 2, place + new Vector3(0, .1f, 0), 24, Environment.GetEnvironmentVariable("MOVE") ?? "standby");
            }, 4);
        foreach (var bundle in bundles.Values)
            bundle?.Close();
    }

    void Line(float bottom, float high, float middle, float shown, Action<int, Vector3> put, int places)
    {
        const float Distance = 14;
        var stage = new Vector3(0, 0, 40 * ++lines);
        var camera = new SceneObject("Camera") { Position = stage + new Vector3(0, middle, -Distance) }.Add<Camera>();
        (camera.Viewport, camera.Depth, camera.Background) = (new Vector4(0, bottom, 1, high), lines,
            Colour.Parse(Environment.GetEnvironmentVariable("GROUND") ?? (lines % 2 == 0 ? "#3f7fc8" : "#4f95d6")));
        (camera.Far, camera.FieldOfView) = (Distance + 6, MathF.Atan(shown / 2 / Distance) * 360 / MathF.PI);
        float step = shown * Screen.Width / (Screen.Height * high) / places;
        for (int i = 0; i < places; i++)
            put(i, stage + new Vector3((i - (places - 1) / 2f) * step, 0, 0));
    }

    void Big(string who, int number, Vector3 place, float turn, int pose, int face)
    {
        string sex = who is "riku" or "toma" or "gen" ? "Male" : "Female";
        if (Put($"CH_{who}0{number}", place, turn) is not { } figure)
            return;
        figure.Get<CADSetlist>()!.Set("");
        figure.Get<Blinking>()!.Enabled = false;
        var body = figure.Get<Animator>()!;
        body.Controller = bundles[$"ACT_{sex}AnimatorController"]!.Get<AnimatorController>($"ACT_{sex}AnimatorController");
        body.Set("pose", pose);
        body.Trigger("trigger");
        var shape = figure.Child("shape")!.Get<Animator>()!;
        shape.Controller = bundles[$"Shape{sex}AnimatorController"]!.Get<AnimatorController>($"Shape{sex}AnimatorController");
        shape.Set("Shape", face);
    }

    void Small(string who, int number, Vector3 place, float turn, string move)
    {
        if (Put($"SD_{who}0{number}", place, turn) is { } figure)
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

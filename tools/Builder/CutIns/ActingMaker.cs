using System.Globalization;
using System.Numerics;
using GlassTide.Builder.Art;
using GlassTide.Builder.Figures;

namespace GlassTide.Builder.CutIns;

/// <summary>
/// Puts what the actor of a cut-in does into its bundle: one move of body and face from the first frame to the last, with a state machine
/// NAME_body that plays it, and one NAME_face that keeps the moods of talks out of it.
/// </summary>
sealed class ActingMaker : IMaker
{
    const string Source = "content/figures/cutins.xml";

    const string StillFace = """{ "start": "still", "states": [ { "path": "still", "loop": true } ] }""";

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var (move, row) in Move.ReadAll(top, Source, Stance.Rest).Zip(Row.All(top, Source)))
            yield return Chain(move.Name, row.Pick("build", Build.All), [move], 0, top) with { Data = row.Text };
    }

    /// <summary>The acting of a bundle whose actor makes these moves one after the other, and holds the end of the last.</summary>
    /// <param name="aside">Metres to the actor's left of where the cut-in is played: two who share one would stand inside each other.</param>
    /// <param name="sources">Files besides the common moves that decide the result.</param>
    internal static Job Chain(string name, Build build, Move[] moves, float aside, string top, params string[] sources)
    {
        string file = $"bundles/{name}/{name}";
        string[] results = [$"{file}_moves.glb", $"{file}_body.animator.json", $"{file}_face.animator.json"];
        return new Job($"cutins/{name}", results, [.. FigureMaker.Sources, "tools/Builder/CutIns", .. sources], folder =>
        {
            var ready = Move.ReadAll(top, Move.File, Stance.Rest).First(other => other.Name == "ready");
            Clips(name, moves, ready, build, aside).Save(Path.Combine(folder, results[0]));
            File.WriteAllText(Path.Combine(folder, results[1]), Body(name, moves.Length));
            File.WriteAllText(Path.Combine(folder, results[2]), StillFace);
        })
        {
            Data = string.Create(CultureInfo.InvariantCulture, $"{build} {aside} {string.Join(' ', moves.Select(move => move.Name))}"),
        };
    }

    static string Act(int number) => number == 0 ? "act" : $"act{number + 1}";

    static string Body(string name, int acts)
    {
        var states = Enumerable.Range(0, acts).Select(i =>
            $$"""{ "path": "{{Act(i)}}", "clip": "{{Act(i)}}", "next": "{{(i + 1 < acts ? Act(i + 1) : "hold")}}", "fade": 0.1 }""");
        return $$"""
            { "start": "act", "clips": ["{{name}}_moves"],
              "states": [ {{string.Join(", ", states)}}, { "path": "hold", "clip": "act_hold", "loop": true },
                          { "path": "ready", "tag": "9999", "clip": "act_ready", "loop": true } ],
              "changes": [ { "trigger": "trigger", "if": { "pose": 9999 }, "to": "ready", "fade": 0 } ] }
            """;
    }

    static GlbFile Clips(string name, Move[] moves, Move ready, Build build, float aside)
    {
        var skeleton = Skeleton.Person(Figures.Frame.Of(build, false, 1));
        var file = new GlbFile(name, skeleton);
        // The format moves a face only through a mesh that has one: a single triangle carries the names.
        var face = new Solid("face");
        face.Facets([([Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Palette.Milk)], "head");
        file.Add("face", [(face, new Look())], Features.Morphs);
        var follow = new Follow(skeleton);
        foreach (var (number, move) in moves.Index())
            file.Add(Act(number), false, Play(move));
        file.Add("act_hold", true, Play(moves[^1].Held()));
        file.Add("act_ready", true, Play(ready.Held()));
        return file;

        Follow.Result Play(Move move)
        {
            var played = follow.Play(move);
            return played with { Places = played.Places.ToDictionary(key => key.Key, key => key.Value + Vector3.UnitX * aside) };
        }
    }
}

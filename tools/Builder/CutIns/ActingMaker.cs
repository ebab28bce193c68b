using System.Numerics;
using System.Xml.Linq;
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
        var elements = XElement.Load(Path.Combine(top, Source), LoadOptions.SetLineInfo).Elements();
        foreach (var (move, element) in Move.ReadAll(top, Source, Stance.Rest).Zip(elements))
        {
            var row = new Row(Source, element);
            var build = row.Pick("build", Build.All, row["build"]);
            string file = $"bundles/{move.Name}/{move.Name}";
            string[] results = [$"{file}_moves.glb", $"{file}_body.animator.json", $"{file}_face.animator.json"];
            yield return new Job($"cutins/{move.Name}", results, [.. FigureMaker.Sources, "tools/Builder/CutIns"], folder =>
            {
                var ready = Move.ReadAll(top, Move.File, Stance.Rest).First(other => other.Name == "ready");
                Clips(move, ready, build).Save(Path.Combine(folder, results[0]));
                File.WriteAllText(Path.Combine(folder, results[1]), Body(move.Name));
                File.WriteAllText(Path.Combine(folder, results[2]), StillFace);
            })
            {
                Data = element.ToString(),
            };
        }
    }

    static string Body(string name) => $$"""
        { "start": "act", "clips": ["{{name}}_moves"],
          "states": [ { "path": "act", "clip": "act", "next": "hold", "fade": 0.1 }, { "path": "hold", "clip": "act_hold", "loop": true },
                      { "path": "ready", "tag": "9999", "clip": "act_ready", "loop": true } ],
          "changes": [ { "trigger": "trigger", "if": { "pose": 9999 }, "to": "ready", "fade": 0 } ] }
        """;

    static GlbFile Clips(Move move, Move ready, Build build)
    {
        var skeleton = Skeleton.Person(Figures.Frame.Of(build, false, 1));
        var file = new GlbFile(move.Name, skeleton);
        // The format moves a face only through a mesh that has one: a single triangle carries the names.
        var face = new Solid("face");
        face.Facets([([Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Palette.Milk)], "head");
        file.Add("face", [(face, new Look())], Features.Morphs);
        var follow = new Follow(skeleton);
        file.Add("act", false, follow.Play(move));
        file.Add("act_hold", true, follow.Play(move.Held()));
        file.Add("act_ready", true, follow.Play(ready.Held()));
        return file;
    }
}

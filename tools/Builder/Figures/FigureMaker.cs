using System.Text.Json.Nodes;
using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Makes the people as figures, one for each outfit: CH_nagi01 for home, talks and cut-ins, SD_nagi01 for battles.
/// Each is a bundle with a template, a model and a state machine of that name.
/// </summary>
sealed class FigureMaker : IMaker
{
    internal static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/People", "tools/Builder/Figures", Move.File];

    public IEnumerable<Job> Jobs(string top)
    {
        var cast = new Cast(top);
        var copied = cast.People["nagi"];
        cast.People[Double.Id] = Double.Of(copied, Double.Id, Heart.Rose);
        var moves = Move.ReadAll(top, Move.File, Stance.Rest);
        foreach (var (person, dress) in Dress.ReadAll(top, cast))
            if (person.Burning == null)
            {
                yield return Tall(person, dress, moves);
                yield return Small(person, dress, moves);
            }
            else
                foreach (var enemy in Characters.Enemies(top).Where(enemy => Characters.BodyOf(enemy) == person.Id))
                {
                    var twin = Double.Of(copied, enemy["id"], Foes.HeartOf(enemy));
                    yield return Small(twin, dress.On(twin), moves);
                }
        foreach (var (sex, build) in new[] { ("Female", "girl"), ("Male", "boy") })
        {
            string name = $"ACT_{sex}AnimatorController", clips = $"ACT_{sex}Moves";
            var talks = moves.Where(move => move.Pose > 0).ToList();
            yield return new Job($"figures/{name}", [$"bundles/{name}/{name}.animator.json", $"bundles/{name}/{clips}.glb"], Sources,
                folder =>
            {
                File.WriteAllText(Path.Combine(folder, $"bundles/{name}/{name}.animator.json"), Controllers.Talk(talks, clips));
                Collection(clips, Frame.Of(Build.All[build], false, 1), talks).Save(Path.Combine(folder, $"bundles/{name}/{clips}.glb"));
            });
            yield return Controller($"Shape{sex}AnimatorController", Controllers.Face);
        }
        yield return Controller("SDBT_LeftAnimatorController", () => Controllers.Battle(isLeft: true));
    }

    /// <summary>With the weapon by itself, for cut-ins.</summary>
    static Job Tall(Person person, Dress dress, List<Move> moves)
    {
        string figure = "CH_" + person.Look, weapon = $"bundles/{figure}/{figure}_weapon.glb";
        var job = Bundle(figure, $"{person.Source}{dress.Source}{person.Stand.Sway}{person.Stand.Head}", name => Talking(name, person, dress, moves),
            name => Templates.Talk(name, Grip(dress.Weapon), Frame.Of(person.Build, false, 1)), Controllers.Alone);
        return job with
        {
            Results = [.. job.Results, weapon],
            Run = folder =>
            {
                job.Run(folder);
                Alone(dress.Weapon, person).Save(Path.Combine(folder, weapon));
            },
        };
    }

    static Job Small(Person person, Dress dress, List<Move> moves) => Bundle("SD_" + person.Look, person.Source + dress.Source,
        name => Fighting(name, person, dress, moves), Templates.Battle, () => Controllers.Battle(isLeft: person.Burning != null));

    internal static Job Bundle(string name, string data, Func<string, GlbFile> model, Func<string, string> template,
        Func<string> controller)
    {
        string file = $"bundles/{name}/{name}";
        return new Job($"figures/{name}", [$"{file}.xml", $"{file}.glb", $"{file}.animator.json"], Sources, folder =>
        {
            File.WriteAllText(Path.Combine(folder, $"{file}.xml"), template(name));
            File.WriteAllText(Path.Combine(folder, $"{file}.animator.json"), controller());
            model(name).Save(Path.Combine(folder, $"{file}.glb"));
        })
        {
            Data = data,
        };
    }

    static Job Controller(string name, Func<string> text) =>
        new($"figures/{name}", [$"bundles/{name}/{name}.animator.json"], Sources, folder =>
        File.WriteAllText(Path.Combine(folder, $"bundles/{name}/{name}.animator.json"), text()));

    static GlbFile Talking(string name, Person person, Dress dress, List<Move> moves)
    {
        var frame = Frame.Of(person.Build, false, 1);
        var skeleton = Skeleton.Person(frame, new Poise(person.Stand, frame));
        var file = Wrapped(name, person, dress, frame, skeleton);
        var stand = moves.First(move => move.Name == "stand").Held();
        file.Add(Controllers.Pose + stand.Name, true, new Follow(skeleton).Play(stand));
        foreach (var (clip, loops, keys) in Moods.Clips(person))
            file.Add(clip, loops, keys);
        return file;
    }

    static GlbFile Fighting(string name, Person person, Dress dress, List<Move> moves)
    {
        const float Detail = .4f; // the battle sees them from afar
        var frame = Frame.Of(person.Build, true, Detail);
        var skeleton = Skeleton.Person(frame);
        var file = Wrapped(name, person, dress, frame, skeleton);
        bool isDouble = person.Burning != null;
        var weapon = isDouble ? dress.Weapon with { Hand = -dress.Weapon.Hand } : dress.Weapon;
        string hand = Grip(weapon);
        Solid metal = new("metal"), blade = new("blade");
        weapon.Make(new Forge(skeleton[hand], weapon.Hand, weapon.SmallSize, person.Outfit.K, metal, blade));
        file.Add("weapon", [(metal, Looks.Cloth(frame.Small) with { Pictured = false }), (blade, Looks.Glass(frame.Small))], [], hand);
        var follow = new Follow(skeleton);
        foreach (string kind in moves.Where(move => move.Pose == 0).Select(move => move.Name.Split('.')[0]).Distinct())
            if (Own(moves, kind, weapon) is { } move)
                file.Add(kind, move.Loops, follow.Play(isDouble ? move.Mirrored() : move));
        return file;
    }

    /// <summary>The move for this weapon, or for the one that it is swung like, or the common one.</summary>
    static Move? Own(List<Move> moves, string kind, Weapon weapon) =>
        moves.Find(move => move.Name == $"{kind}.{weapon.Name}") ?? moves.Find(move => move.Name == $"{kind}.{weapon.Like}")
            ?? moves.Find(move => move.Name == kind);

    static string Grip(Weapon weapon) => weapon.Hand > 0 ? "gripL" : "gripR";

    /// <summary>A weapon by itself, to be put into a hand.</summary>
    static GlbFile Alone(Weapon weapon, Person person)
    {
        var skeleton = new Skeleton();
        skeleton.Add("weapon", null, default, false);
        var file = new GlbFile("weapon", skeleton);
        Solid metal = new("metal"), blade = new("blade");
        weapon.Make(new Forge(default, weapon.Hand, 1, person.Outfit.K, metal, blade));
        file.Add("weapon", [(metal, Looks.Cloth(false) with { Pictured = false }), (blade, Looks.Glass(false))], [], "weapon");
        return file;
    }

    static GlbFile Collection(string name, Frame frame, List<Move> moves)
    {
        var skeleton = Skeleton.Person(frame);
        var file = new GlbFile(name, skeleton);
        var follow = new Follow(skeleton);
        foreach (var move in moves)
        {
            file.Add(Controllers.Pose + move.Name, move.Loops, follow.Play(move));
            file.Add(Controllers.Pose + move.Name + "_hold", true, follow.Play(move.Held()));
        }
        return file;
    }

    static GlbFile Wrapped(string name, Person person, Dress dress, Frame frame, Skeleton skeleton)
    {
        Solid skin = new("skin"), skull = new("skull"), face = new("face"), brows = new("brows"), hair = new("hair"), lining = new("lining"),
            cloth = new("cloth"), fronts = new("fronts"), glass = new("glass");
        var head = new Head(person, frame);
        head.Build(skull);
        new Locks(person, head, hair, lining).Build();
        var body = new Body(person, dress, frame, skin, cloth, fronts);
        body.Build();
        if (person.Burning is { } heart)
            Double.Veil(heart, head, body, face);
        else
            new Features(person, head, skull, face, brows).Build();
        new Trimmings(person, dress, frame, body, head, cloth, glass, hair).Build();

        var file = new GlbFile(name, skeleton);
        using var picture = Cloths.Draw(person, dress, frame.Small);
        file.SetPicture(picture);
        file.Add("figure",
        [
            (skin, Looks.Skin(frame.Small)), (skull, Looks.Skull(frame.Small)), (face, new Look(Plain: true, Pictured: true)),
            (brows, Looks.Brows(frame)), (hair, Looks.Hair(frame.Small, person.Hair)), (lining, Looks.Lining),
            (cloth, Looks.Cloth(frame.Small)), (fronts, Looks.Fronts(frame.Small)), (glass, Looks.Glass(frame.Small)),
        ], Features.Morphs);
        return file;
    }
}

/// <summary>How the surfaces of figures take light. All have the white contour of the portraits, around the whole figure only.</summary>
static class Looks
{
    public static readonly Look Lining = new(new JsonObject { ["shade"] = "#e0e2f6" });

    /// <summary>Brows show through the fringe, so that no mood is lost behind hair.</summary>
    public static Look Brows(Frame frame) => new(new JsonObject { ["ahead"] = 30 * frame.Unit }, Plain: true);

    /// <summary>Its planes are painted: only what turns far away from the light gets more shade.</summary>
    public static Look Skull(bool small) => Lit(small, "#f9e4e4", "#fff4ea00") with { Pictured = true };

    public static Look Skin(bool small) => Lit(small, "#eec4d2", "#fff4ea00", ("planes", .26f), ("lines", 1));
    public static Look Cloth(bool small, params (string, float)[] more) =>
        Lit(small, "#babcfa", "#ffffff00", [("planes", .3f), ("lines", 1), .. more]) with { Pictured = true };

    /// <summary>A mirror image of the figure turns the picture back around the middle of the trunk.</summary>
    public static Look Fronts(bool small) => Cloth(small, ("turnsBackAt", Cloths.Trunk(0, 0).X));

    public static Look Glass(bool small) => Lit(small, "#b4c4ff", "#ffffff90", ("facets", 1));

    /// <summary>Its shade is of its own colour: a common blue would turn green and pink hair grey.</summary>
    public static Look Hair(bool small, SKColor colour)
    {
        var shade = Tone.Hex("#d4d4f4").Mix(colour, .36f);
        return Lit(small, $"#{shade.Red:x2}{shade.Green:x2}{shade.Blue:x2}", "#ffffff20", ("shine", .6f), ("planes", .16f), ("lines", small ? 0 : 1));
    }

    static Look Lit(bool small, string shade, string rim, params (string Name, float Value)[] more)
    {
        var extras = new JsonObject { ["outline"] = small ? 1.5f : 2.4f, ["outlineColour"] = "#ffffff", ["outlineBehind"] = .3f,
            ["shade"] = shade, ["rim"] = rim };
        foreach (var (name, value) in more)
            extras[name] = value;
        return new Look(extras);
    }
}

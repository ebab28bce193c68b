using System.Xml.Linq;
using GlassTide.Builder.Art;
using GlassTide.Builder.Figures;
using static GlassTide.Builder.Magics.Presentation;

namespace GlassTide.Builder.Magics;

/// <summary>
/// The cut-in of a person's special, in four shots: the night, the eyes with the card's cry, the blow or the spell, and the closing pose
/// with the special's name. The card's number chooses among the camera ways, its rarity how much glass there is.
/// </summary>
sealed class SpecialCutIn(Presentation shown, MstPersona card, Row? person, Row? special, List<Move> moves)
{
    public const string Source = "content/figures/specials.xml";

    const int Rate = 30, EyesFrame = 20, TitleFrames = 38;

    /// <summary>Frames from the beginning of an attack, and of a spell, to its release.</summary>
    const int BlowFrames = 12, SpellFrames = 19;

    /// <summary>The title's band holds this many units of letters.</summary>
    const int TitleWidth = 500, LargestLetter = 104;

    static readonly (string From, string To, string Aim)[] Openings =
        [("50,5,5", "14,1,3.8", "0,.65"), ("-40,24,4.4", "-12,10,3.4", "0,.75"), ("8,2,2.4", "-6,2,3.6", "0,.9")];

    static readonly (string From, string To)[] CloseUps = [("-24,0,.8", "-16,0,.66"), ("20,2,.84", "10,0,.68")];

    static readonly (string From, string To, string Roll)[] Closings = [("-26,-4,2.1", "-8,-3,2.45", "-6,-2"), ("14,-8,2.15", "-6,-4,2.5", "7,3")];

    readonly ElementLook look = shown.Look;

    /// <summary>The moves that the actor makes one after the other.</summary>
    public Move[] Acting { get; } =
    [
        moves.First(move => move.Name == "gather"),
        moves.First(move => move.Name == (shown.IsAttack ? $"attack.{shown.Blow}" : "magic")),
        // The last of a name: these poses come after those of the talks.
        moves.LastOrDefault(move => move.Name == (person?[shown.IsAttack ? "attack" : "aid"] ?? "raise"))
            ?? throw person!.Fault($"{Source} has no such pose"),
    ];

    int ActFrame => (int)MathF.Round(Acting[0].Length * Rate);
    int PoseFrame => ActFrame + (int)MathF.Round(Acting[1].Length * Rate) + 3;
    int EndFrame => PoseFrame + TitleFrames;
    string Colour => $"${shown.Element}";

    /// <summary>The table counts rarities from 1.</summary>
    bool IsRare => card.rare - 1 >= (int)PersonalityInfo.Rarity.UR;

    public XElement Template() => Tag("template", new { name = shown.CutInName },
        Use("cutin/sequence", new { name = shown.CutInName, frames = EndFrame, ramp = $"${shown.Element}_ramp", acting = shown.Name },
            Use("cutin/motes", new { colour = Colour }), Night(), Eyes(), shown.IsAttack ? Blow() : Spell(), Closing()));

    IEnumerable<XElement> Night()
    {
        var (from, to, aim) = Choose(Openings);
        yield return Use("cutin/shot", new { frame = 0, until = EyesFrame, from, to, aim, sun = "0,3", light = "6,18" });
        yield return Sound(0, "cutin_se_wings");
        yield return Use("cutin/effect", new { frame = 0 }, shown.Coloured("cutin/gathering"));
    }

    IEnumerable<XElement> Eyes()
    {
        var (from, to) = Choose(CloseUps);
        yield return Use("cutin/shot",
            new { frame = EyesFrame, until = ActFrame, from, to, watches = "face", aim = "0,-.025", lens = 27, sun = "0,2", light = "12,38" });
        string text = special?.Get("cry") is { Length: > 0 } cry ? cry : card.voice_serif;
        yield return Use("cutin/line", new { frame = EyesFrame, seconds = (ActFrame - EyesFrame) / (float)Rate, text, colour = Colour });
        yield return Sound(EyesFrame + 8, "cutin_se_eyes");
    }

    IEnumerable<XElement> Blow()
    {
        int release = ActFrame + BlowFrames;
        yield return Use("cutin/shot", new
        {
            frame = ActFrame, until = release, from = "-34,4,3.1", to = "-46,2,2.8", aim = "-.1,1", lens = 36, roll = "3,-3", sun = "0,4", light = "8,20",
        });
        yield return Use("cutin/shot", new
        {
            frame = release, until = PoseFrame, from = "-70,3,3.5", to = "-60,2,3.2", aim = "-.72,.9", lens = 34, roll = "-7,-4", shake = 1.8f,
            sun = "-14,3", light = "14,42", curve = "Linear",
        });
        yield return Sound(ActFrame + 2, $"cutin_{card.mst_chara_id}_special");
        yield return Sound(release, shown.Element == "military" ? "cutin_se_crash" : "cutin_se_flash");
        yield return Use("cutin/flash", new { frame = release, colour = look.Colour, seconds = .1f, rays = .6f });
        // A blow is drawn with its attacker towards +x. It fades fast, so it comes twice.
        foreach (var (later, at, scale) in new[] { (1, "0,.95,1.3", "1,1,1"), (8, "0,1,1.55", "1.25,1.25,1.25") })
            yield return Use("cutin/effect", new { frame = release + later, at, angles = "0,90,0" },
                Tag("object", new { scale }, shown.Coloured($"fx/blow/{shown.Blow}")));
    }

    IEnumerable<XElement> Spell()
    {
        int release = ActFrame + SpellFrames;
        yield return Use("cutin/shot", new
        {
            frame = ActFrame, until = PoseFrame, from = shown.AimsAtEnemies ? "-44,12,2.9" : "38,14,2.9", to = "-8,2,3.3", aim = "0,1.05", lens = 38,
            roll = "4,-4", sun = "0,8", light = "8,40",
        });
        yield return Sound(ActFrame, "cutin_se_calm");
        yield return Sound(release - 4, $"cutin_{card.mst_chara_id}_special");
        yield return Use("cutin/flash", new { frame = release, colour = look.Colour, seconds = .08f, rays = .4f });
        yield return Use("cutin/effect", new { frame = release - 4 }, shown.Coloured("cutin/spell"));
    }

    IEnumerable<XElement> Closing()
    {
        var (from, to, roll) = Choose(Closings);
        yield return Use("cutin/shot", new
        {
            frame = PoseFrame, until = EndFrame, from, to, roll, watches = "face", aim = "-.52,-.16", lens = 33, curve = "CubicOut", sun = "14,7", light = "20,54",
        });
        yield return Sound(PoseFrame, IsRare ? "cutin_se_prism" : "cutin_se_dawn");
        yield return Use("cutin/effect", new { frame = PoseFrame, at = "0,1.2,-.4" }, shown.Coloured(IsRare ? "cutin/wings" : "cutin/halo"));
        yield return Use("cutin/title", new
        {
            frame = PoseFrame + 3, text = shown.Magic.name, shown.Magic.reading, who = card.charaname,
            size = Math.Min(LargestLetter, TitleWidth / shown.Magic.name.Length), colour = Colour, deep = $"${shown.Element}_deep",
        });
    }

    T Choose<T>(T[] ways) => ways[(int)card.number % ways.Length];

    static XElement Sound(int frame, string zmbid) => Tag("CASCmdPlayZMB", new { frame, zmbid });
}

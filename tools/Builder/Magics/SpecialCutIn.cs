using System.Xml.Linq;
using GlassTide.Builder.Figures;
using static GlassTide.Builder.Magics.Presentation;

namespace GlassTide.Builder.Magics;

/// <summary>
/// The cut-in of a person's special. All have three shots: the eyes with the card's cry, the blow or the spell, and the closing pose with
/// the special's name. Rarity adds to that: from SR on a night before it and rays of light behind the name, from UR on a frame that
/// breaks with the blow, and wings that open over the whole picture. The card's number chooses among the camera ways.
/// The cut-ins of LR cards are written by hand, in content/bundles.
/// </summary>
sealed class SpecialCutIn(Presentation shown, MstPersona card, Move pose, Row? special, List<Move> moves)
{
    public const string Source = "content/figures/specials.xml";

    const int Rate = 30, NightFrames = 20, WingsFrames = 17;

    /// <summary>Frames from the beginning of an attack, and of a spell, to its release, and from there to the closing pose.</summary>
    const int BlowFrames = 12, SpellFrames = 19, ImpactFrames = 11;

    /// <summary>The title's band holds this many units of letters.</summary>
    const int TitleWidth = 500, LargestLetter = 104;

    static readonly (string From, string To, string Aim)[] Openings =
        [("50,5,5", "14,1,3.8", "0,.65"), ("-40,24,4.4", "-12,10,3.4", "0,.75"), ("8,2,2.4", "-6,2,3.6", "0,.9")];

    static readonly (string From, string To)[] CloseUps = [("-24,0,.8", "-16,0,.66"), ("20,2,.84", "10,0,.68")];

    static readonly (string From, string To, string Roll)[] Closings = [("-26,-4,2.1", "-8,-3,2.45", "-6,-2"), ("14,-8,2.15", "-6,-4,2.5", "7,3")];

    readonly ElementLook look = shown.Look;

    /// <summary>The moves that the actor makes one after the other.</summary>
    public Move[] Acting => [Gather, Act, pose];

    Move Gather { get; } = Find(moves, IsAtLeast(card, PersonalityInfo.Rarity.SR) ? "gather" : "wake");

    /// <summary>It is left soon after its release: what follows would play to an empty picture.</summary>
    Move Act { get; } = Find(moves, shown.IsAttack ? $"attack.{shown.Blow}" : "magic")
        .Until(((shown.IsAttack ? BlowFrames : SpellFrames) + ImpactFrames) / (float)Rate);

    static Move Find(List<Move> moves, string name) => moves.Find(move => move.Name == name)
        ?? throw new ContentException($"there is no move \"{name}\"", Move.File);

    bool HasNight => IsAtLeast(card, PersonalityInfo.Rarity.SR);
    bool HasWings => IsAtLeast(card, PersonalityInfo.Rarity.UR);

    int EyesFrame => HasNight ? NightFrames : 0;
    int ActFrame => (int)MathF.Round(Gather.Length * Rate);
    int ReleaseFrame => ActFrame + (shown.IsAttack ? BlowFrames : SpellFrames);
    int PoseFrame => ReleaseFrame + ImpactFrames;
    int NameFrame => PoseFrame + (HasWings ? WingsFrames : 0);
    int EndFrame => NameFrame + (IsAtLeast(card, PersonalityInfo.Rarity.SR) ? 37 : IsAtLeast(card, PersonalityInfo.Rarity.R) ? 33 : 28);
    string Colour => $"${shown.Element}";

    /// <summary>The table counts rarities from 1.</summary>
    static bool IsAtLeast(MstPersona card, PersonalityInfo.Rarity rarity) => card.rare - 1 >= (int)rarity;

    public XElement Template() => Tag("template", new { name = shown.CutInName },
        Use("cutin/sequence", new { name = shown.CutInName, frames = EndFrame, ramp = $"${shown.Element}_ramp", acting = shown.Name },
            Use("cutin/motes", new { colour = Colour }), HasNight ? Night() : null, Eyes(), shown.IsAttack ? Blow() : Spell(),
            HasWings ? Wings() : null, Closing()));

    IEnumerable<XElement> Night()
    {
        var (from, to, aim) = Choose(Openings);
        yield return Use("cutin/shot", new { frame = 0, until = NightFrames, from, to, aim, sun = "0,3", light = "6,18" });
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
        yield return Use("cutin/shot", new
        {
            frame = ActFrame, until = ReleaseFrame, from = "-34,4,3.1", to = "-46,2,2.8", aim = "-.1,1", lens = 36, roll = "3,-3", sun = "0,4", light = "8,20",
        });
        yield return Use("cutin/shot", new
        {
            frame = ReleaseFrame, until = PoseFrame, from = "-70,3,3.5", to = "-60,2,3.2", aim = "-.72,.9", lens = 34, roll = "-7,-4", shake = 1.8f,
            sun = "-14,3", light = "14,42", curve = "Linear",
        });
        yield return Sound(ActFrame + 2, $"cutin_{card.mst_chara_id}_special");
        yield return Sound(ReleaseFrame, shown.Element == "military" ? "cutin_se_crash" : "cutin_se_flash");
        yield return Use("cutin/flash", new { frame = ReleaseFrame, colour = look.Colour, seconds = .1f, rays = .6f });
        // A blow is drawn with its attacker towards +x. It fades fast, so it comes twice.
        foreach (var (later, at, scale) in new[] { (1, "0,.95,1.3", "1,1,1"), (8, "0,1,1.55", "1.25,1.25,1.25") })
            yield return Use("cutin/effect", new { frame = ReleaseFrame + later, at, angles = "0,90,0" },
                Tag("object", new { scale }, UntilPose(later), shown.Coloured($"fx/blow/{shown.Blow}")));
    }

    IEnumerable<XElement> Spell()
    {
        yield return Use("cutin/shot", new
        {
            frame = ActFrame, until = PoseFrame, from = shown.AimsAtEnemies ? "-44,12,2.9" : "38,14,2.9", to = "-8,2,3.3", aim = "0,1.05", lens = 38,
            roll = "4,-4", sun = "0,8", light = "8,40",
        });
        yield return Sound(ActFrame, "cutin_se_calm");
        yield return Sound(ReleaseFrame - 4, $"cutin_{card.mst_chara_id}_special");
        yield return Use("cutin/flash", new { frame = ReleaseFrame, colour = look.Colour, seconds = .08f, rays = .4f });
        yield return Use("cutin/effect", new { frame = ReleaseFrame - 4 }, Tag("object", new { }, UntilPose(-4), shown.Coloured("cutin/spell")));
    }

    /// <summary>Takes its object away when the shot ends, or it would hang before the next one. It begins that many frames after the release.</summary>
    static XElement UntilPose(int later) => Tag("Fleeting", new { seconds = (ImpactFrames - later) / (float)Rate });

    /// <summary>The frame of the eyes flies apart, and wings open from one edge of the picture to the other.</summary>
    IEnumerable<XElement> Wings()
    {
        var shatter = shown.Coloured("cutin/shatter");
        shatter.SetAttributeValue("frame", ActFrame);
        yield return shatter;
        yield return Use("cutin/shot", new
        {
            frame = PoseFrame, until = NameFrame, from = "10,-2,2.6", to = "0,0,3.7", aim = "0,1", lens = 36, roll = "5,0", curve = "CubicOut", shake = 1.2f,
            sun = "0,9", light = "10,60",
        });
        yield return Sound(PoseFrame, "cutin_se_prism");
        yield return Use("cutin/flash", new { frame = PoseFrame, colour = look.Colour, seconds = .08f, rays = .6f });
        yield return Use("cutin/effect", new { frame = PoseFrame, at = "0,1.2,-.4" }, shown.Coloured("cutin/wings"));
    }

    IEnumerable<XElement> Closing()
    {
        var (from, to, roll) = Choose(Closings);
        yield return Use("cutin/shot", new
        {
            frame = NameFrame, until = EndFrame, from, to, roll, watches = "face",
            aim = "-.52,-.16", lens = 33, curve = "CubicOut", sun = "14,7", light = "20,54",
        });
        if (HasNight)
            yield return Use("cutin/effect", new { frame = PoseFrame, at = "0,1.2,-.7" }, shown.Coloured("cutin/beams"));
        if (!HasWings)
        {
            yield return Sound(NameFrame, "cutin_se_dawn");
            yield return Use("cutin/effect", new { frame = NameFrame, at = "0,1.2,-.4" }, shown.Coloured("cutin/halo"));
        }
        yield return Use("cutin/title", new
        {
            frame = NameFrame + 2, text = shown.Magic.name, shown.Magic.reading, who = card.charaname,
            size = Math.Min(LargestLetter, TitleWidth / shown.Magic.name.Length), colour = Colour, deep = $"${shown.Element}_deep",
        });
        yield return Use("cutin/nightfall", new { frame = EndFrame - 4 });
    }

    T Choose<T>(T[] ways) => ways[(int)card.number % ways.Length];

    static XElement Sound(int frame, string zmbid) => Tag("CASCmdPlayZMB", new { frame, zmbid });
}

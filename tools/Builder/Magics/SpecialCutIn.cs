using System.Globalization;
using System.Xml.Linq;
using GlassTide.Builder.Art;
using GlassTide.Builder.CutIns;
using GlassTide.Builder.Figures;
using static GlassTide.Builder.Magics.Presentation;

namespace GlassTide.Builder.Magics;

/// <summary>Somebody who acts in a cut-in: the blow of their weapon, and the poses in which their attacks and their aid end.</summary>
sealed record Actor(Person Who, string Blow, Move Attack, Move Aid);

/// <summary>
/// The cut-in of a person's special. All have three shots: the eyes with the card's cry, the blow or the spell, and the closing pose with
/// the special's name. Rarity adds to that: from SR on a night before it and rays of light behind the name, from UR on a frame that
/// breaks with the blow, and wings that open over the whole picture. The card's number chooses among the camera ways.
/// The cut-ins of LR cards are written by hand, in content/bundles.
/// </summary>
/// <param name="cry">What the leader says in place of the card's own line.</param>
/// <param name="partner">Who shares the special. Two stand side by side, each a little out of the middle, and the camera has room for both.</param>
sealed class SpecialCutIn(Presentation shown, MstPersona card, Actor leader, Actor? partner, string cry, List<Move> moves)
{
    public const string Source = "content/figures/specials.xml";

    const int Rate = 30, NightFrames = 20, WingsFrames = 17;

    /// <summary>Frames from the beginning of an attack, and of a spell, to its release, and from there to the closing pose.</summary>
    const int BlowFrames = 12, SpellFrames = 19, ImpactFrames = 11;

    /// <summary>The title's band holds this many units of letters.</summary>
    const int TitleWidth = 500, LargestLetter = 104;

    /// <summary>Metres from the middle to each of two who share a special.</summary>
    const float Aside = .36f;

    /// <summary>From where to where a camera goes, and what it aims at, in the words of "cutin/shot".</summary>
    readonly record struct View(string From, string To, string Aim, string Roll = "0,0");

    static readonly View[] Openings = [new("50,5,5", "14,1,3.8", "0,.65"), new("-40,24,4.4", "-12,10,3.4", "0,.75"), new("8,2,2.4", "-6,2,3.6", "0,.9")];
    static readonly View[] CloseUps = [new("-24,0,.8", "-16,0,.66", "0,-.025"), new("20,2,.84", "10,0,.68", "0,-.025")];
    static readonly View[] Closings = [new("-26,-4,2.1", "-8,-3,2.45", "-.52,-.16", "-6,-2"), new("14,-8,2.15", "-6,-4,2.5", "-.52,-.16", "7,3")];
    static readonly View Swing = new("-34,4,3.1", "-46,2,2.8", "-.1,1", "3,-3"), Strike = new("-70,3,3.5", "-60,2,3.2", "-.72,.9", "-7,-4");

    // The same with room for two. What watches a face watches the leader's.
    static readonly View SharedOpening = new("34,8,4.6", "6,3,3.7", "0,.75"), SharedCloseUp = new("8,0,1.66", "-4,0,1.46", ".36,-.025"),
        SharedClosing = new("-18,-4,2.5", "-4,-3,2.8", "-.2,-.2", "-5,-2"),
        SharedSwing = new("-16,4,3.8", "-28,2,3.4", "-.1,1", "3,-3"), SharedStrike = new("-46,3,4", "-38,2,3.7", "-.6,.9", "-6,-3");

    readonly ElementLook look = shown.Look;

    Move Gather { get; } = Find(moves, IsAtLeast(card, PersonalityInfo.Rarity.SR) ? "gather" : "wake");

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

    Actor[] Cast => partner == null ? [leader] : [leader, partner];

    /// <summary>What puts an actor and their moves into a bundle.</summary>
    public Job Acting(string bundle, Actor actor, string top)
    {
        Move[] acts = [Own(Gather), Act(actor), Own(shown.IsAttack ? actor.Attack : actor.Aid)];
        return ActingMaker.Chain(bundle, actor.Who.Build, acts, AsideOf(actor), top, Source);

        Move Own(Move common) => moves.Find(move => move.Name == $"{common.Name}.{actor.Blow}") ?? common;
    }

    float AsideOf(Actor actor) => partner == null ? 0 : actor == leader ? -Aside : Aside;

    /// <summary>It is left soon after its release: what follows would play to an empty picture.</summary>
    Move Act(Actor actor) => Find(moves, shown.IsAttack ? $"attack.{actor.Blow}" : "magic")
        .Until((ReleaseFrame - ActFrame + ImpactFrames) / (float)Rate);

    /// <summary>The partner's part: acting alone, before the leader's cameras.</summary>
    public IEnumerable<XElement> PartnersTemplates(string bundle)
    {
        string name = bundle + "_cutin";
        yield return Tag("template", new { name = bundle }, Tag("object", new { name = bundle }, Tag("MagicData", new { seq = "@" + name })));
        yield return Tag("template", new { name }, Use("cutin/partner", new { name, frames = EndFrame, acting = bundle }));
    }

    public XElement Template() => Tag("template", new { name = shown.CutInName },
        Use("cutin/sequence", new { name = shown.CutInName, frames = EndFrame, ramp = $"${shown.Element}_ramp", acting = shown.Name },
            Use("cutin/motes", new { colour = Colour }), HasNight ? Night() : null, Eyes(), shown.IsAttack ? Blow() : Spell(),
            HasWings ? Wings() : null, Closing()));

    IEnumerable<XElement> Night()
    {
        var view = Choose(Openings, SharedOpening);
        yield return Shot(view, new { frame = 0, until = NightFrames, sun = "0,3", light = "6,18" });
        yield return Sound(0, "cutin_se_wings");
        yield return Use("cutin/effect", new { frame = 0 }, shown.Coloured("cutin/gathering"));
    }

    IEnumerable<XElement> Eyes()
    {
        var view = Choose(CloseUps, SharedCloseUp);
        yield return Shot(view, new { frame = EyesFrame, until = ActFrame, watches = "face", lens = 27, sun = "0,2", light = "12,38" });
        string text = cry != "" ? cry : card.voice_serif;
        yield return Use("cutin/line", new { frame = EyesFrame, seconds = (ActFrame - EyesFrame) / (float)Rate, text, colour = Colour });
        yield return Sound(EyesFrame + 8, "cutin_se_eyes");
    }

    IEnumerable<XElement> Blow()
    {
        View swing = Choose([Swing], SharedSwing), strike = Choose([Strike], SharedStrike);
        yield return Shot(swing, new { frame = ActFrame, until = ReleaseFrame, lens = 36, sun = "0,4", light = "8,20" });
        yield return Shot(strike,
            new { frame = ReleaseFrame, until = PoseFrame, lens = 34, shake = 1.8f, sun = "-14,3", light = "14,42", curve = "Linear" });
        foreach (var (i, actor) in Cast.Index())
            yield return Sound(ActFrame + 2 + 6 * i, $"cutin_{actor.Who.Id}_special");
        yield return Sound(ReleaseFrame, shown.Element == "military" ? "cutin_se_crash" : "cutin_se_flash");
        yield return Use("cutin/flash", new { frame = ReleaseFrame, colour = look.Colour, seconds = .1f, rays = .6f });
        // A blow is drawn with its attacker towards +x. It fades fast, so it comes twice.
        foreach (var actor in Cast)
            foreach (var (later, metres, scale) in new[] { (1, 1.3f, "1,1,1"), (8, 1.55f, "1.25,1.25,1.25") })
                yield return Use("cutin/effect", new { frame = ReleaseFrame + later, at = Ahead(metres), angles = "0,90,0" },
                    Tag("object", new { scale }, UntilPose(later), shown.Coloured($"fx/blow/{actor.Blow}")));
    }

    /// <summary>A place before the leader's chest. What two strike is farther away, or it would hide them.</summary>
    string Ahead(float metres) => string.Create(CultureInfo.InvariantCulture, $"{AsideOf(leader)},1,{(partner == null ? metres : metres + .7f)}");

    IEnumerable<XElement> Spell()
    {
        yield return Use("cutin/shot", new
        {
            frame = ActFrame, until = PoseFrame, from = shown.AimsAtEnemies ? "-44,12,2.9" : "38,14,2.9", to = "-8,2,3.3", aim = "0,1.05", lens = 38,
            roll = "4,-4", sun = "0,8", light = "8,40",
        });
        yield return Sound(ActFrame, "cutin_se_calm");
        yield return Sound(ReleaseFrame - 4, $"cutin_{leader.Who.Id}_special");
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
        var view = Choose(Closings, SharedClosing);
        yield return Shot(view,
            new { frame = NameFrame, until = EndFrame, watches = "face", lens = 33, curve = "CubicOut", sun = "14,7", light = "20,54" });
        if (HasNight)
            yield return Use("cutin/effect", new { frame = PoseFrame, at = "0,1.2,-.7" }, shown.Coloured("cutin/beams"));
        if (!HasWings)
        {
            yield return Sound(NameFrame, "cutin_se_dawn");
            yield return Use("cutin/effect", new { frame = NameFrame, at = "0,1.2,-.4" }, shown.Coloured("cutin/halo"));
        }
        yield return Use("cutin/title", new
        {
            frame = NameFrame + 2, text = shown.Magic.name, shown.Magic.reading, who = string.Join('・', Cast.Select(actor => actor.Who.Name)),
            size = Math.Min(LargestLetter, TitleWidth / shown.Magic.name.Length), colour = Colour, deep = $"${shown.Element}_deep",
        });
        yield return Use("cutin/nightfall", new { frame = EndFrame - 4 });
    }

    View Choose(View[] alone, View shared) => partner == null ? alone[(int)card.number % alone.Length] : shared;

    static XElement Shot(View view, object others)
    {
        var shot = Use("cutin/shot", others);
        shot.Add(new XAttribute("from", view.From), new XAttribute("to", view.To), new XAttribute("aim", view.Aim), new XAttribute("roll", view.Roll));
        return shot;
    }

    static XElement Sound(int frame, string zmbid) => Tag("CASCmdPlayZMB", new { frame, zmbid });
}

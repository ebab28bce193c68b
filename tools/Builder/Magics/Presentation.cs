using System.Globalization;
using System.Xml.Linq;

namespace GlassTide.Builder.Magics;

/// <summary>The colours of an element, and the small picture that flies about in its effects.</summary>
sealed record ElementLook(string Pale, string Colour, string Deep, string Grain)
{
    public static readonly Dictionary<string, ElementLook> All = new()
    {
        ["magic"] = new("#ffe3ec", "#f97fb0", "#b13c92", "icon_star"),
        ["military"] = new("#fff0d0", "#f9a552", "#d8552e", "shard"),
        ["spirit"] = new("#eafff2", "#5fe0b0", "#1f8f9c", "mote"),
        ["light"] = new("#fffbe6", "#ffd568", "#f0a030", "glint"),
        ["darkness"] = new("#efe6ff", "#a78cff", "#4a38b0", "shard"),
    };
}

/// <summary>How one magic looks on the field: its template and its effects, put together from content/templates/fx.</summary>
sealed class Presentation(MstMagic magic, bool isSpecial, string element, string blow, string? grain)
{
    /// <summary>Frames that a missile flies, and that an effect needs to fade after its last hit.</summary>
    const int FlightFrames = 5, FadeFrames = 42;

    /// <summary>Metres that a missile's way bends upwards, and the missile's length and width; other blows send a plain one.</summary>
    static readonly Dictionary<string, (float Rise, float Length, float Width)> Missiles = new()
    {
        ["rapier"] = (0, 1.3f, .08f), ["bow"] = (.7f, .9f, .06f), ["tuner"] = (.9f, .4f, .26f), ["shield"] = (0, .5f, .5f),
        ["splash"] = (.8f, .34f, .2f), ["staff"] = (.5f, .4f, .16f), ["wave"] = (-.2f, .8f, .4f),
    };

    /// <summary>Where the hits of a series land and how they lean, so that no two look the same.</summary>
    static readonly (string At, int Lean)[] Series = [("0,0", 0), (".14,.16", 38), ("-.16,-.08", -32), (".08,-.14", 74)];

    public MstMagic Magic => magic;
    public string Element => element;
    public string Blow => blow;
    public string Name => (isSpecial ? "S_" : "N_") + magic.mst_magic_id;
    public string CutInName => Name + "_cutin";
    public bool IsAttack => magic.type == "attack";
    public bool AimsAtEnemies => magic.scope.StartsWith("enemy", StringComparison.Ordinal);

    public ElementLook Look { get; } = grain == null ? ElementLook.All[element] : ElementLook.All[element] with { Grain = grain };

    string HitName => Name + "_hit";
    string AreaName => Name + "_area";

    /// <summary>Only against enemies: the camera follows an area effect to the opponents' side.</summary>
    bool CoversSide => isSpecial && IsAttack && magic.scope == "enemy_all";

    /// <summary>It also helps somebody, so the camera shows the whole field: what hits has to be large enough for that.</summary>
    bool IsSeenFromAfar => isSpecial && IsAttack && magic.state2 != "" && !magic.scope2.StartsWith("enemy", StringComparison.Ordinal);

    /// <summary>The template of fx/aid and the sound of a magic that does no damage.</summary>
    (string Template, string Sound) Aid => magic.state switch
    {
        "revival" or "reraise" => ("revive", "bt_skill_revive"),
        "sleep" => ("sleep", "bt_skill_down"),
        _ when AimsAtEnemies => ("curse", "bt_skill_down"),
        "" or "regene" => ("heal", "bt_skill_hpup"),
        "defup" or "reflect" or "counter" or "antistatus" or "antidebuff" => ("ward", "guard"),
        _ => ("boost", "bt_skill_up"),
    };

    /// <summary>An element of a scene file; the attributes are the properties of an anonymous object.</summary>
    public static XElement Tag(string tag, object attributes, params object?[] content) => new(tag,
        attributes.GetType().GetProperties().Where(property => property.GetValue(attributes) != null)
            .Select(property => new XAttribute(property.Name, Convert.ToString(property.GetValue(attributes), CultureInfo.InvariantCulture)!)),
        content);

    public static XElement Use(string template, object attributes, params object?[] content) =>
        Tag("use", attributes, new XAttribute("template", template), content);

    /// <summary>A template of fx in the magic's colours.</summary>
    public XElement Coloured(string template) => Use(template, new { pale = Look.Pale, colour = Look.Colour, deep = Look.Deep, grain = Look.Grain });

    // Effects are templates of their own: the registry keeps the first of a name, and one inside a fighter's copy would go with that fighter.
    public IEnumerable<XElement> Templates(bool hasCutIn)
    {
        yield return Tag("template", new { name = Name }, Tag("object", new { name = Name }, Tag("MagicData", new
        {
            m_damageSe_ZMB = isSpecial || !IsAttack ? "magic_cast" : "bt_swing",
            seq = hasCutIn ? "@" + CutInName : null,
            m_damageEffect = "@" + HitName,
            m_damageEffectL = CoversSide ? "@" + AreaName : null,
            m_damageSubEffectFrame = CoversSide ? 0 : -1,
        })));
        yield return Effect(HitName, IsAttack ? Hits() : [At(magic.damage_frame[0] - FlightFrames, Aid.Sound, Coloured($"fx/aid/{Aid.Template}"))]);
        if (CoversSide)
            yield return Effect(AreaName, [Coloured($"fx/area/{element}")]);
    }

    XElement Effect(string name, IEnumerable<XElement> parts) =>
        Tag("template", new { name }, Use("fx/effect", new { name, seconds = (magic.damage_frame[^1] + FadeFrames) / 30f }, parts));

    IEnumerable<XElement> Hits()
    {
        int[] frames = magic.damage_frame;
        var body = Use("fx/body", new { });
        if (!CoversSide)
            body.Add(At(frames[0] - FlightFrames, "", Missile()));
        foreach (var (i, frame) in frames.Index())
        {
            bool finishes = isSpecial && i == frames.Length - 1;
            var (at, lean) = Series[finishes ? 0 : i % Series.Length];
            string scale = IsSeenFromAfar ? "2,2,2" : finishes && !CoversSide ? "1.25,1.25,1.25" : ".85,.85,.85";
            body.Add(At(frame, finishes ? "hit_hard" : $"hit_{element}", Tag("object", new { at, angles = lean, scale }, Coloured($"fx/blow/{blow}"))));
        }
        yield return body;
        if (isSpecial && !CoversSide)
            yield return At(frames[^1], "", Tag("object", new { scale = IsSeenFromAfar ? "1.8,1.8,1.8" : null }, Coloured("fx/finish")));
    }

    XElement Missile()
    {
        var missile = Coloured("fx/missile");
        if (Missiles.TryGetValue(blow, out var shape))
            missile.Add(new XAttribute("rise", shape.Rise), new XAttribute("length", shape.Length), new XAttribute("width", shape.Width));
        return missile;
    }

    static XElement At(int frame, string sound, XElement what) => Use("fx/at", new { frame, sound }, what);
}

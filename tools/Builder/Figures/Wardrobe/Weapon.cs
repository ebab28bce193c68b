using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>What somebody fights with, and the hand that holds it: 1 the left, -1 the right.</summary>
sealed record Weapon(string Name, int Hand, Action<Forge> Make)
{
    /// <summary>Its size in the hand of a small figure.</summary>
    public float SmallSize { get; init; } = .86f;

    /// <summary>The weapon whose moves in moves.xml it is swung with, if it has none of its own.</summary>
    public string Like { get; init; } = Name;

    static readonly SKColor Steel = Tone.Hex("#c9d4ee"), Wood = Tone.Hex("#5a3f38"), Night = Tone.Hex("#2b3068"),
        Driftwood = Tone.Hex("#a9794e");

    public static readonly Dictionary<string, Weapon> All = new Weapon[]
    {
        new("rapier", -1, Rapier), new("tuner", -1, Tuner), new("microphone", -1, Microphone), new("scythe", -1, Scythe),
        new("shield", 1, Shield) { SmallSize = .64f }, new("bow", 1, Bow), new("staff", -1, Staff), new("gauntlet", -1, Gauntlet),
        new("oar", -1, Oar) { Like = "scythe" }, new("ladle", -1, Ladle) { Like = "tuner" },
        new("drum", 1, Drum) { SmallSize = .64f, Like = "shield" }, new("parasol", -1, Parasol) { Like = "microphone" },
    }.ToDictionary(weapon => weapon.Name);

    static void Rapier(Forge f)
    {
        // The blade has a ridge: from both sides one half of it is bright, the other deep.
        var faces = new List<(Vector3[], SKColor)>();
        foreach (int flat in new[] { 1, -1 })
            foreach (int edge in new[] { 1, -1 })
            {
                Vector3 P(float y, float x, float z) => f[x * flat, y, z * edge];
                var tone = flat == edge ? f.Colours.Glass.Light(.62f) : f.Colours.Glass.Deep(.1f);
                Vector3[] root = [P(.05f, .0055f, 0), P(.05f, 0, .013f), P(.12f, 0, .0165f), P(.12f, .007f, 0)],
                    rest = [P(.12f, .007f, 0), P(.12f, 0, .0165f), P(.63f, 0, 0)];
                faces.Add((flat == edge ? root : [.. root.Reverse()], f.Colours.Trim.Mix(tone, .5f)));
                faces.Add((flat == edge ? rest : [.. rest.Reverse()], tone));
            }
        f.Glass.Facets(faces, f.Hold, uv: Cloths.Blank);
        f.Rod(.008f, f.Colours.Second.Base, (0, -.05f, 0), (0, .05f, 0));
        f.Rod(.0065f, f.Colours.Trim, (0, -.05f, 0), (0, -.045f, .04f), (0, 0, .055f), (0, .045f, .03f), (0, .05f, 0));
        f.Rod(.007f, f.Colours.Trim, (-.05f, .056f, 0), (-.02f, .05f, 0), (.02f, .05f, 0), (.05f, .056f, 0));
        f.Glass.Gem(f[0, .05f, .016f], f[0, 0, 1] - f[0, 0, 0], .014f, f.Colours.Glass, f.Hold);
        f.Glass.Gem(f[0, -.058f, 0], f[0, -1, 0] - f[0, 0, 0], .012f, f.Colours.Trim, f.Hold);
    }

    static void Tuner(Forge f)
    {
        f.Rod(.011f, Wood, (0, -.16f, 0), (0, .34f, 0));
        f.Rod(.014f, f.Colours.Trim, (0, .2f, 0), (0, .24f, 0));
        // The head: two blunt crystals of steel, bound in gold, with the fork above.
        foreach (int end in new[] { 1, -1 })
            f.Glass.Shard(f[0, .34f, 0], f[0, .34f, end * .13f] - f[0, .34f, 0], .052f, Steel, f.Hold, 8, .62f, 1, .9f);
        f.Glass.Disc(f[.05f, .34f, 0], f[1, .34f, 0] - f[0, .34f, 0], .045f, .008f, f.Colours.Trim, f.Colours.Glass, f.Hold);
        f.Glass.Disc(f[-.05f, .34f, 0], f[-1, .34f, 0] - f[0, .34f, 0], .045f, .008f, f.Colours.Trim, f.Colours.Glass, f.Hold);
        foreach (int side in new[] { 1, -1 })
            f.Rod(.009f, Steel.Light(.4f), (0, .38f, 0), (0, .41f, side * .03f), (0, .46f, side * .032f), (0, .56f, side * .03f));
    }

    static void Microphone(Forge f)
    {
        f.Rod(.0085f, f.Colours.Trim, (0, -.3f, 0), (0, .22f, 0));
        f.Glass.Disc(f[0, -.31f, 0], f[0, -1, 0] - f[0, 0, 0], .05f, .008f, f.Colours.Trim, f.Colours.Second.Base, f.Hold, 8);
        f.Glass.Shard(f[0, .2f, 0], f[0, .36f, 0] - f[0, .2f, 0], .038f, f.Colours.Glass, f.Hold, 8, .55f, 1, .5f);
        f.Rod(.005f, f.Colours.Trim, Forms.Ring(12, (sin, cos) => (.075f * cos, .29f + .075f * sin, 0f)));
        foreach (int side in new[] { 1, -1 })
            f.Glass.Gem(f[side * .075f, .29f, 0], f[0, 0, 1] - f[0, 0, 0], .014f, f.Colours.Glass.Light(.4f), f.Hold);
    }

    static void Scythe(Forge f)
    {
        // A small figure holds it so low that a longer shaft would go through the legs.
        float foot = f.IsSmall ? -.2f : -.42f;
        f.Rod(.0105f, Night, (0, foot, 0), (0, .5f, 0));
        f.Glass.Gem(f[0, foot - .01f, 0], f[0, -1, 0] - f[0, 0, 0], .02f, f.Colours.Glass, f.Hold);
        f.Glass.Disc(f[0, .47f, 0], f[1, .47f, 0] - f[0, .47f, 0], .045f, .02f, f.Colours.Trim, f.Colours.Glass, f.Hold);
        // The blade in panes from the staff to its tip.
        (float Y, float Z, float Wide)[] spine = [(.49f, .02f, .075f), (.53f, .12f, .085f), (.54f, .22f, .08f), (.5f, .33f, .062f),
            (.42f, .42f, .036f), (.33f, .47f, 0)];
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < spine.Length - 1; i++)
            foreach (int side in new[] { 1, -1 })
            {
                Vector3 Back(int n) => f[0, spine[n].Y, spine[n].Z];
                Vector3 Ridge(int n) => f[side * .011f, spine[n].Y - spine[n].Wide * .4f, spine[n].Z - spine[n].Wide * .1f];
                Vector3 Edge(int n) => f[0, spine[n].Y - spine[n].Wide, spine[n].Z - spine[n].Wide * .3f];
                void Face(SKColor colour, params Vector3[] p) => faces.Add((side > 0 ? p : [.. p.Reverse()], colour));
                Face(f.Colours.Glass.Deep(.35f).Face(i, .5f), Back(i), Back(i + 1), Ridge(i + 1), Ridge(i));
                Face(f.Colours.Glass.Light(.45f).Face(i + 3, .5f), Ridge(i), Ridge(i + 1), Edge(i + 1), Edge(i));
            }
        f.Glass.Facets(faces, f.Hold, uv: Cloths.Blank);
    }

    static void Shield(Forge f)
    {
        // It looks outwards from the back of the hand.
        (float X, float Y)[] outline = [(0, .27f), (.15f, .22f), (.17f, .02f), (.1f, -.2f), (0, -.32f), (-.1f, -.2f), (-.17f, .02f),
            (-.15f, .22f)];
        Vector3 P(int i, float size, float out_) => f[-.055f - out_, outline[i % 8].Y * size * .84f, outline[i % 8].X * size * .9f];
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < 8; i++)
        {
            faces.Add(([P(i, 1, 0), P(i + 1, 1, 0), P(i + 1, .86f, .022f), P(i, .86f, .022f)], Steel.Face(i, .8f)));
            faces.Add(([P(i, .86f, .022f), P(i + 1, .86f, .022f), P(i + 1, .8f, .02f), P(i, .8f, .02f)], f.Colours.Trim));
            faces.Add(([P(i, .8f, .02f), P(i + 1, .8f, .02f), f[-.055f - .05f, 0, 0]], f.Colours.Main.Base.Face(i, .6f)));
            // Behind, a rim of steel round padded leather.
            faces.Add(([P(i + 1, 1, 0), P(i, 1, 0), P(i, .8f, -.006f), P(i + 1, .8f, -.006f)], Steel.Deep(.18f).Face(i, .6f)));
            faces.Add(([P(i + 1, .8f, -.006f), P(i, .8f, -.006f), f[-.046f, 0, 0]], f.Colours.Second.Base.Face(i, .7f)));
        }
        f.Glass.Facets(faces, f.Hold, uv: Cloths.Blank);
        Handle(f);
        f.Glass.Gem(f[-.1f, .01f, 0], f[-1, 0, 0] - f[0, 0, 0], .05f, f.Colours.Glass, f.Hold, 1.5f);
    }

    /// <summary>What a shield is held by lies in the fist.</summary>
    static void Handle(Forge f)
    {
        f.Rod(.012f, Wood, (0, -.09f, 0), (0, .09f, 0));
        foreach (int end in new[] { 1, -1 })
            f.Rod(.01f, f.Colours.Trim, (-.046f, end * .1f, 0), (.004f, end * .085f, 0));
    }

    /// <summary>A big drum, worn like a shield.</summary>
    static void Drum(Forge f)
    {
        const int Sides = 12;
        SKColor lacquer = Tone.Hex("#b32f45"), hide = Tone.Hex("#e8cf95"), skin = Tone.Hex("#fff3df");

        // A place on it: how far from its middle, by degrees, and how far from the hand.
        Vector3 P(float radius, float degrees, float out_)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return f[-out_, sin * radius, cos * radius];
        }
        var facing = f[-1, 0, 0] - f[0, 0, 0];
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < Sides; i++)
        {
            float a = i * 360f / Sides, b = (i + 1) * 360f / Sides;
            faces.Add(([P(.22f, b, .04f), P(.22f, a, .04f), P(0, 0, .04f)], hide.Face(i, .4f)));
            faces.Add(([P(.22f, a, .04f), P(.22f, b, .04f), P(.255f, b, .09f), P(.255f, a, .09f)], lacquer.Face(i, .5f)));
            faces.Add(([P(.255f, a, .09f), P(.255f, b, .09f), P(.22f, b, .15f), P(.22f, a, .15f)], lacquer.Face(i + 3, .5f)));
            faces.Add(([P(.22f, a, .15f), P(.22f, b, .15f), P(0, 0, .155f)], skin.Face(i, .28f)));
            f.Glass.Gem(P(.225f, a, .146f), facing, .014f, f.Colours.Trim, f.Hold, 1);
        }
        f.Glass.Facets(faces, f.Hold, uv: Cloths.Blank);
        // Three waves that chase each other: each a drop with a tail.
        for (int turn = 0; turn < 360; turn += 120)
        {
            Vector3 W(float radius, float degrees) => P(radius, turn + degrees, .162f);
            Vector3 middle = W(.078f, 0), up = (W(.128f, 0) - middle) * .9f, side = (W(.078f, 30) - middle) * 1.1f;
            f.Glass.Pane([.. Enumerable.Range(0, 8).Select(i => MathF.SinCos(i * MathF.PI / 4)).Select(c => middle + up * c.Sin + side * c.Cos)],
                f.Colours.Main.Base, f.Hold, .002f);
            f.Glass.Pane([W(.1f, 10), W(.125f, 4), W(.15f, 40), W(.152f, 78), W(.13f, 50)], f.Colours.Main.Base, f.Hold, .002f);
        }
        Handle(f);
    }

    /// <summary>Its canopy is above the head, or it would hide the face.</summary>
    static void Parasol(Forge f)
    {
        SKColor black = Tone.Hex("#2a2d63");
        f.Rod(.0075f, Wood, (0, -.2f, 0), (0, .76f, 0));
        f.Rod(.009f, f.Colours.Trim, (0, -.2f, 0), (0, -.25f, .012f), (0, -.262f, .045f), (0, -.23f, .06f));
        Vector3 P(int i, float radius, float y)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
            return f[sin * radius, y, cos * radius];
        }
        var faces = new List<(Vector3[], SKColor)>();
        for (int i = 0; i < 8; i++)
        {
            faces.Add(([f[0, .73f, 0], P(i, .15f, .69f), P(i + 1, .15f, .69f)], black.Face(i, .7f)));
            faces.Add(([P(i, .15f, .69f), P(i, .27f, .58f), P(i + 1, .27f, .58f), P(i + 1, .15f, .69f)], black.Face(i + 2, .7f)));
            faces.Add(([P(i, .27f, .58f), P(i, .272f, .562f), P(i + 1, .272f, .562f), P(i + 1, .27f, .58f)], f.Colours.Glass));
            faces.Add(([f[0, .68f, 0], P(i + 1, .27f, .562f), P(i, .27f, .562f)], black.Light(.2f).Face(i, .5f)));
        }
        f.Glass.Facets(faces, f.Hold, uv: Cloths.Blank);
        f.Glass.Gem(f[0, .76f, 0], f[0, 1, 0] - f[0, 0, 0], .014f, f.Colours.Trim, f.Hold);
    }

    static void Bow(Forge f)
    {
        f.Rod(.011f, f.Colours.Under.Base, (0, -.06f, 0), (0, .06f, 0));
        foreach (int end in new[] { 1, -1 })
        {
            Vector3 a = f[0, end * .05f, 0], b = f[0, end * .2f, .035f], c = f[0, end * .36f, -.075f], d = f[0, end * .42f, -.045f];
            f.Glass.Shard(a, (b - a) * 1.12f, .02f, f.Colours.Glass, f.Hold, 4, .5f, .6f, .5f);
            f.Glass.Shard(b, (c - b) * 1.04f, .022f, f.Colours.Glass.Light(.35f), f.Hold, 4, .3f, .6f, .4f);
            f.Glass.Shard(c, d - c, .011f, f.Colours.Trim, f.Hold, 4, .4f, 1, .6f);
            f.Glass.Gem(f[0, end * .055f, .014f], f[0, 0, 1] - f[0, 0, 0], .013f, f.Colours.Trim, f.Hold);
        }
        f.Rod(.0022f, SKColors.White, (0, .36f, -.075f), (0, 0, -.078f), (0, -.36f, -.075f));
    }

    static void Staff(Forge f)
    {
        f.Rod(.009f, f.Colours.Trim, (0, -.26f, 0), (0, .3f, 0));
        Vector3 at = f[0, .4f, 0], side = f[1, .4f, 0] - at;
        f.Glass.Disc(at, side, .1f, .012f, f.Colours.Trim, f.Colours.Glass, f.Hold, 8);
        f.Glass.Disc(at, -side, .1f, .012f, f.Colours.Trim, f.Colours.Glass, f.Hold, 8);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4);
            f.Glass.Shard(f[0, .4f + .1f * cos, .1f * sin], f[0, .4f + .15f * cos, .15f * sin] - f[0, .4f + .1f * cos, .1f * sin], .015f,
                f.Colours.Main.Base.Mix(f.Colours.Trim, i % 2 * .6f), f.Hold, 4, .3f, .6f);
        }
        foreach (int end in new[] { 1, -1 })
            f.Glass.Pane([f[0, .28f, 0], f[0, .25f, end * .1f], f[0, .13f, end * .13f], f[0, .2f, end * .06f]], Tone.Hex("#6fc8f5"),
                f.Hold, .004f);
        f.Glass.Gem(f[0, -.27f, 0], f[0, -1, 0] - f[0, 0, 0], .015f, f.Colours.Second.Base, f.Hold);
    }

    static void Oar(Forge f)
    {
        // Its blade hangs down, or it would hide the face below a hat.
        f.Rod(.0115f, Driftwood, (0, .26f, 0), (0, -.34f, 0));
        f.Rod(.014f, f.Colours.Trim, (0, -.25f, 0), (0, -.28f, 0));
        f.Glass.Shard(f[0, -.27f, 0], f[0, -.56f, 0] - f[0, -.27f, 0], .055f, Driftwood.Light(.2f), f.Hold, 6, .7f, .28f, .4f);
    }

    static void Ladle(Forge f)
    {
        f.Rod(.009f, Driftwood, (0, -.14f, 0), (0, .16f, 0));
        f.Rod(.008f, Steel, (0, .16f, 0), (0, .36f, 0));
        f.Glass.Disc(f[0, .4f, .02f], f[0, 0, 1] - f[0, 0, 0], .075f, .03f, Steel, f.Colours.Glass, f.Hold, 8);
    }

    static void Gauntlet(Forge f)
    {
        // Plates over the fist, with a lens that keeps its blows.
        Vector3 down = f[0, 0, 1] - f[0, 0, 0], out_ = f[-1, 0, 0] - f[0, 0, 0];
        f.Glass.Shard(f[-.004f, 0, -.085f], down * .13f, .056f, Steel, f.Hold, 8, .75f, .86f, .8f);
        for (int i = -1; i <= 1; i++)
            f.Glass.Shard(f[0, i * .028f, .028f], down * .038f, .017f, f.Colours.Trim, f.Hold, 5, .4f, 1, .8f);
        f.Glass.Disc(f[-.05f, 0, -.03f], out_, .034f, .01f, f.Colours.Trim, f.Colours.Glass, f.Hold, 8);
    }
}

/// <summary>
/// Where a weapon is made: the fist closes around the origin; x leads to the palm's side, y out of the fist beside the thumb, z away
/// from the knuckles.
/// </summary>
sealed class Forge(Vector3 grip, int hand, float size, Colours colours, Solid metal, Solid glass)
{
    readonly Vector3 palm = new(-hand * .766f, -.643f, 0), knuckles = new(hand * .643f, -.766f, 0);

    public Colours Colours => colours;
    public Solid Glass => glass;
    public Hold Hold => "";
    public bool IsSmall => size < 1;

    public Vector3 this[float x, float y, float z] => grip + (palm * x + Vector3.UnitZ * y + knuckles * z) * size;

    public void Rod(float thick, SKColor colour, params (float X, float Y, float Z)[] path) =>
        metal.Rod([.. path.Select(p => this[p.X, p.Y, p.Z])], _ => thick * size, colour, _ => Hold, 6, path.Length == 2 ? 2 : 0);
}

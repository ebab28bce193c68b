using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The five colours that an outfit is cut from.</summary>
public sealed record Colours(Cloth Main, Cloth Second, Cloth Under, SKColor Trim, SKColor Glass);

/// <summary>Fine lines that run down a figure's skirt or tails, and its sleeves; checked, also across them.</summary>
public sealed record Pattern(SKColor Lines, bool IsChecked = false, bool OnSleeves = true);

/// <summary>What somebody wears. Everything on the trunk is laid around it, so it turns with the body.</summary>
public abstract class Outfit(Colours colours)
{
    public Colours K { get; } = colours;

    public virtual Cloth Sleeve => K.Main;
    public virtual Cloth? Glove => null;

    /// <summary>The figure's sleeve above its cuff, where the portrait paints it over a bare arm.</summary>
    public virtual Cloth UpperSleeve => Sleeve;
    public virtual float[] SleeveWidths => [42, 35, 33, 27];
    public virtual Cloth Legs => "#2b3568";
    public virtual Cloth Shoes => K.Second;

    /// <summary>A small bow at the neck.</summary>
    public virtual SKColor Ribbon => K.Second.Base;

    /// <summary>The figure's skirt, where it is of none of the five.</summary>
    public virtual Cloth Skirt => K.Under;
    public virtual bool Trousers => false;

    public virtual Pattern? Pattern => null;

    /// <summary>
    /// Its fronts cross: the wearer's left lies on top, also in a mirrored view of the figure. The other way round only the dead are dressed.
    /// </summary>
    public virtual bool Crosses => false;

    /// <summary>A stripe down the outside of sleeves and legs.</summary>
    public virtual SKColor? Stripe => null;

    /// <summary>Behind the body: a cape, the back of a long coat.</summary>
    public virtual void Behind(SKCanvas g, Trunk t) { }

    /// <summary>From the waist down: skirt, tails.</summary>
    public virtual void Low(SKCanvas g, Trunk t, float from) { }

    public abstract void Chest(SKCanvas g, Trunk t, float from);
    public virtual void Collar(SKCanvas g, Trunk t, float from) { }

    /// <summary>What stands out from the clothes and has a form of its own on the figure: it is not painted on its cloth.</summary>
    public virtual void Carried(SKCanvas g, Trunk t, float from) { }

    public virtual void Shoulder(SKCanvas g, Dot at, int side, float from) { }

    /// <summary>On top of the drawn sleeve: a cuff, a plate.</summary>
    public virtual void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .74f, K.Second, 1.16f);

    protected static void Band(SKCanvas g, Strand arm, float start, Cloth cloth, float wide)
    {
        // Its edges bow like rings around the arm.
        Dot way = arm.At(1) - arm.At(0), bow = way * (5 / MathF.Max(20, way.Length));
        Dot P(float along, float across) => arm.Past(along, across * wide) + bow * (1 - across * across);
        Shape band = Shape.Smooth([P(start, -1) with { Corner = true }, P(start, 0), P(start, 1) with { Corner = true },
            P(1, 1) with { Corner = true }, P(1, 0), P(1, -1) with { Corner = true }]);
        float dark = arm.At(.5f, 1).X > arm.At(.5f, -1).X ? 1 : -1;
        g.Piece(band, cloth.Base, () =>
        {
            g.Pane([P(start - .1f, dark * .2f), P(1.1f, dark * .1f), P(1.2f, dark * 1.3f), P(start - .2f, dark * 1.3f)], cloth.Shade);
            g.Pane([P(start - .1f, -dark * 1.2f), P(start - .1f, -dark * .5f), P(1.1f, -dark * .7f),
                P(1.1f, -dark * 1.2f)], cloth.Lit, .7f);
        }, .85f);
    }

    /// <summary>Cut stones down the front at these heights, in two rows or, with nothing between them, in one.</summary>
    protected static void Buttons(SKCanvas g, Trunk t, float apart, float size, SKColor colour, params float[] heights)
    {
        foreach (float y in heights)
            foreach (float a in apart > 0 ? new[] { -apart, apart } : [0])
            {
                Dot p = t.At(a, y);
                g.Gem(p.X, p.Y, size, colour);
            }
    }

    /// <summary>A ribbon tied at the neck; how far its ends hang down.</summary>
    protected void Tie(SKCanvas g, Dot at, float ends) => g.At(at.X, at.Y, () =>
    {
        SKColor deep = Ribbon.Deep(.4f);
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece([(0, 0), (side * 9, ends * .4f), (side * 17, ends), (side * 7, ends - 8), (side * 1, ends * .48f)], Ribbon.Deep(.2f));
            g.Piece(Shape.Smooth([(0, 0, true), (side * 20, -16), (side * 38, -12, true), (side * 38, 13, true), (side * 18, 12)]), Ribbon, () =>
                g.Pane([(0, 0), (side * 40, 2), (side * 36, 20), (0, 16)], deep, .5f));
        }
        g.Gem(0, 0, 8, Palette.Gold);
    });

    /// <summary>The trunk itself in one cloth, with the planes of chest, waist and the side in shade.</summary>
    protected static void Body(SKCanvas g, Trunk t, Cloth cloth, float from, float low = 300)
    {
        g.Piece(t.Outline(low), cloth.Base, () =>
        {
            Dot In(float part, float y)
            {
                Dot lit = t.Edge(from < 0 ? -1 : 1, y), dark = t.Edge(from < 0 ? 1 : -1, y);
                return lit * (1 - part) + dark * part;
            }
            g.Pane([In(.6f, -10), In(1.2f, 0), In(1.2f, low), In(.58f, low), In(.72f, 206), In(.6f, 152), In(.74f, 112),
                In(.66f, 60)], cloth.Shade);
            g.Pane([In(.88f, 56), In(1.2f, 40), In(1.2f, low), In(.82f, low), In(.94f, 196), In(.84f, 130)], cloth.Deep, .4f);
            g.Pane([In(-.1f, 26), In(.26f, 18), In(.16f, 78), In(.2f, 104), In(-.1f, 124)], cloth.Lit, .85f);
            // Under the chest, from the armpits, and where the waist gathers it.
            g.Pane([In(.04f, 118), In(.3f, 130), In(.6f, 116), In(.46f, 140), In(.2f, 146)], cloth.Shade, .55f);
            foreach (var (side, y, inwards, up) in new[] { (-.02f, 74f, .2f, 16f), (-.02f, 196, .3f, -26), (.3f, 206, .5f, -30),
                (1.02f, 82, .78f, 18), (1.02f, 190, .74f, -24) })
                g.Pane([In(side, y - 7), In(side, y + 7), In(inwards, y + up)], side > .5f ? cloth.Deep : cloth.Shade, .6f);
            g.Pane([In(.985f, 60), In(1.1f, 60), In(1.1f, low), In(.97f, low), In(.985f, 190), In(.96f, 130)], cloth.Rim, .6f);
        }, cloth.Bright ? .7f : .75f, 1.3f, cloth.Bright ? cloth.Deep : null);
    }

    /// <summary>Both legs to below the picture's edge, the weight on one of them.</summary>
    protected static void Breeches(SKCanvas g, Trunk t, Cloth cloth, float from)
    {
        Dot a = t.Edge(-1, 206), b = t.Edge(1, 206), fork = t.At(0, 206) * .5f + (a + b) * .25f + new Dot(0, 112);
        foreach (int side in new[] { -1, 1 })
        {
            Dot hip = side < 0 ? a : b, top = t.At(0, 206);
            bool dark = side * from < 0;
            g.Piece(Shape.Smooth([top with { Corner = true }, hip with { Corner = true }, t.Edge(side, 296, 4),
                t.Edge(side, 440, -2) with { Corner = true }, (fork + new Dot(side * 10, 130)) with { Corner = true },
                fork with { Corner = true }]), dark ? cloth.Base.Mix(cloth.Shade, .6f) : cloth.Base, () =>
            {
                g.Pane([hip, hip + new Dot(-side * 26, 0), t.Edge(side, 300, -30), t.Edge(side, 440, -34), t.Edge(side, 440, 20),
                    t.Edge(side, 296, 20)], dark ? cloth.Deep : cloth.Lit, .4f);
                g.Pane([fork, fork + new Dot(side * 44, -26), fork + new Dot(side * 12, 10)], cloth.Deep, .5f);
                g.Pane([fork + new Dot(0, 12), fork + new Dot(side * 36, 10), fork + new Dot(side * 10, 34)], cloth.Deep, .4f);
                g.Pane([fork, fork + new Dot(side * 16, 40), fork + new Dot(side * 24, 140), fork + new Dot(0, 140)], cloth.Shade, .7f);
            }, .6f);
        }
    }

    /// <summary>A skirt or tail: panes that fan out from the waist.</summary>
    protected static void Flare(SKCanvas g, Trunk t, Cloth cloth, float from, float top, float low, float out_,
        int folds = 7, Cloth? every = null)
    {
        Dot a = t.Edge(-1, top, 2), b = t.Edge(1, top, 2), c = t.Edge(1, top, out_), d = t.Edge(-1, top, out_);
        float shift = t.At(0, top).X * .5f;
        Dot Up(float q) => a * (1 - q) + b * q;
        Dot Down(float q) => new(d.X * (1 - q) + c.X * q + shift * (1 - MathF.Abs(q * 2 - 1)), low + 9 * MathF.Sin(q * MathF.PI));
        // Round over the hip before it falls.
        Dot Hip(float q) => Up(q) * .68f + Down(q) * .32f + new Dot((q - .5f) * out_ * .4f, 0);
        for (int i = 0; i < folds; i++)
        {
            float p = i / (float)folds, q = (i + 1f) / folds, m = (p + q) / 2, lit = from < 0 ? 1 - m : m;
            Cloth tone = every != null && i % 2 == 1 ? every : cloth;
            g.Piece(Shape.Smooth([Up(p) with { Corner = true }, Up(q) with { Corner = true }, Hip(q),
                Down(q + .004f) with { Corner = true }, (Down(m) + new Dot(0, 7)) with { Corner = true }, Down(p) with { Corner = true },
                Hip(p)]), lit > .75f ? tone.Base.Mix(tone.Lit, .5f) : lit > .3f ? tone.Base : tone.Shade, () =>
                g.Pane(from < 0 ? [Up(q), Hip(q), Down(q), Down(p + (q - p) * .4f) + new Dot(0, 9)]
                    : [Up(p), Hip(p), Down(p), Down(q - (q - p) * .4f) + new Dot(0, 9)], lit > .45f ? tone.Shade : tone.Deep, .65f), .55f);
        }
    }
}

using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The five colours that an outfit is cut from.</summary>
public sealed record Colours(Cloth Main, Cloth Second, Cloth Under, SKColor Trim, SKColor Glass);

/// <summary>What somebody wears. Everything on the trunk is laid around it, so it turns with the body.</summary>
public abstract class Outfit(Colours colours)
{
    public Colours K { get; } = colours;

    public virtual Cloth Sleeve => K.Main;
    public virtual Cloth? Glove => null;
    public virtual float[] SleeveWidths => [42, 35, 33, 27];
    public virtual Cloth Legs => "#2b3568";
    public virtual Cloth Shoes => K.Second;
    public virtual bool Trousers => false;

    /// <summary>Behind the body: a cape, the back of a long coat.</summary>
    public virtual void Behind(SKCanvas g, Trunk t) { }

    /// <summary>From the waist down: skirt, tails.</summary>
    public virtual void Low(SKCanvas g, Trunk t, float from) { }

    public abstract void Chest(SKCanvas g, Trunk t, float from);
    public virtual void Collar(SKCanvas g, Trunk t, float from) { }
    public virtual void Shoulder(SKCanvas g, Dot at, int side, float from) { }

    /// <summary>On top of the drawn sleeve: a cuff, a plate.</summary>
    public virtual void Cuff(SKCanvas g, Limb arm, int side, float from) => Band(g, arm.Lower, .74f, K.Second, 1.16f);

    protected static void Band(SKCanvas g, Strand arm, float start, Cloth cloth, float wide)
    {
        Shape band = arm.Part(start, 1, _ => -wide, _ => wide, 2);
        g.Piece(band, cloth.Base, () =>
        {
            g.Pane(arm.Part(start, 1, _ => .2f, _ => 1.5f, 2), cloth.Shade);
            g.Pane(arm.Part(start, 1, _ => -1.5f, _ => -.7f, 2), cloth.Lit, .7f);
        }, .85f);
    }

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
            g.Pane([In(.56f, -10), In(1.2f, 0), In(1.2f, low), In(.6f, low), In(.76f, 210), In(.62f, 130), In(.7f, 70)], cloth.Shade);
            g.Pane([In(.9f, 60), In(1.2f, 40), In(1.2f, low), In(.8f, low), In(.92f, 200)], cloth.Deep, .35f);
            g.Pane([In(.02f, 176), In(.2f, 184), In(.5f, 174), In(.3f, 196), In(.02f, 206)], cloth.Shade, .5f);
            g.Pane([In(-.1f, 30), In(.2f, 20), In(.2f, 90), In(-.1f, 110)], cloth.Lit, .85f);
        }, cloth.Bright ? .7f : .75f, 1.3f, cloth.Bright ? cloth.Deep : null);
    }

    /// <summary>A skirt or tail: panes that fan out from the waist.</summary>
    protected static void Flare(SKCanvas g, Trunk t, Cloth cloth, float from, float top, float low, float out_, int folds = 7, Cloth? every = null)
    {
        Dot a = t.Edge(-1, top, 2), b = t.Edge(1, top, 2), c = t.Edge(1, top, out_), d = t.Edge(-1, top, out_);
        float shift = t.At(0, top).X * .5f;
        Dot Up(float q) => a * (1 - q) + b * q;
        Dot Down(float q) => new(d.X * (1 - q) + c.X * q + shift * (1 - MathF.Abs(q * 2 - 1)), low + 9 * MathF.Sin(q * MathF.PI));
        for (int i = 0; i < folds; i++)
        {
            float p = i / (float)folds, q = (i + 1f) / folds, m = (p + q) / 2, lit = from < 0 ? 1 - m : m;
            Cloth tone = every != null && i % 2 == 1 ? every : cloth;
            g.Piece([Up(p), Up(q), Down(q + .004f), Down(p)], lit > .75f ? tone.Base.Mix(tone.Lit, .5f) : lit > .3f ? tone.Base : tone.Shade, () =>
                g.Pane(from < 0 ? [Up(q), Down(q), Down(p + (q - p) * .4f)] : [Up(p), Down(p), Down(q - (q - p) * .4f)], lit > .45f ? tone.Shade : tone.Deep, .65f), .55f);
        }
    }
}

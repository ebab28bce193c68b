using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// The picture that a figure is wrapped in: the trunk of the portrait unrolled, with every pane, seam and button of its clothes, then
/// skirts, sleeves, legs and the iris.
/// </summary>
static class Cloths
{
    public const int Size = 1024;
    const float Degree = 1.15f, High = 20;

    // Where the parts lie. Nothing is drawn into the blank: corners there have only their own colour.
    static readonly SKRect Sleeves = SKRect.Create(832, 0, 188, 250), Legs = SKRect.Create(832, 256, 188, 220),
        Eye = SKRect.Create(832, 560, 188, 188);
    public static readonly Vector2 Blank = new(926f / Size, 520f / Size);

    public static Vector2 Trunk(float around, float y) =>
        new((around * Degree + 207) * 2 / Size, (Math.Clamp(y, -18, 236) + High) * 2 / Size);
    public static Vector2 Skirt(int layer, float u, float v) => new((8 + 812 * u) / Size, (528 + layer * 162 + 150 * v) / Size);
    public static Vector2 Sleeve(float u, float v) => In(Sleeves, u, v);
    public static Vector2 Leg(float u, float v) => In(Legs, u, v);

    /// <summary>A place in the iris, -1 to 1 both ways.</summary>
    public static Vector2 Iris(float x, float y) => In(Eye, .5f + x * .47f, .5f + y * .47f);

    static Vector2 In(SKRect part, float u, float v) =>
        new((part.Left + 4 + (part.Width - 8) * u) / Size, (part.Top + 4 + (part.Height - 8) * v) / Size);

    public static SKImage Draw(Person person, Dress dress, float scale) => Picture.Draw(Size, Size, g =>
    {
        g.Clear(SKColors.White);
        // Each half as if lit from its own side: the real light comes with the figure's.
        foreach (int from in new[] { -1, 1 })
            g.Inside(Shape.Box(from < 0 ? 0 : 414, 0, 414, 520), () =>
            {
                g.Translate(414, High * 2);
                g.Scale(2);
                var trunk = new Unrolled(person.Build);
                g.Pane(Shape.Box(-207, 196, 414, 50), dress.Leg.Base);
                person.Outfit.Chest(g, trunk, from);
                person.Outfit.Collar(g, trunk, from);
            });
        for (int i = 0; i < dress.Skirts.Length; i++)
            DrawSkirt(g, dress.Skirts[i], dress, i);
        DrawLimb(g, Sleeves, dress.Sleeve, dress.Cuff, dress.CuffFrom, dress.Trim);
        DrawLimb(g, Legs, dress.Leg, dress.Leg, 1, dress.Trim);
        g.Inside(Shape.Box(Eye.Left, Eye.Top, Eye.Width, Eye.Height), () =>
        {
            g.Pane(Shape.Box(Eye.Left, Eye.Top, Eye.Width, Eye.Height), person.Iris.Deep(.85f));
            new Face(new Turn(0, 0), person, Mood.All["normal"]).Iris(g, (u, v, _) => (Eye.MidX + u * 100, Eye.MidY + v * 100), 0, 0, .9f,
                .9f, 1);
        });
    }, scale);

    /// <summary>Panes side by side, each with a lit and a shaded half, a bright seam between them and a trim along the hem.</summary>
    static void DrawSkirt(SKCanvas g, Skirt skirt, Dress dress, int layer)
    {
        float top = 524 + layer * 162, width = 828f / skirt.Folds;
        var cloth = skirt.Cloth;
        g.Inside(Shape.Box(0, top, 828, 158), () =>
        {
            g.Pane(Shape.Box(0, top, 828, 158), cloth.Base);
            for (int i = 0; i < skirt.Folds; i++)
            {
                float x = i * width;
                g.Pane([(x + width * .5f, top), (x + width, top), (x + width, top + 158), (x + width * .38f, top + 158)], cloth.Shade,
                    .55f);
                g.Pane([(x, top), (x + width * .2f, top), (x + width * .3f, top + 158), (x, top + 158)], cloth.Lit, .5f);
                g.Seam(Shape.Smooth([(x, top), (x, top + 158)], false), SKColors.White, 2, .5f);
            }
            if (!skirt.HasTrim)
                return;
            g.Pane(Shape.Box(0, top + 118, 828, 12), dress.Trim);
            g.Pane(Shape.Box(0, top + 118, 828, 4), SKColors.White, .45f);
        });
    }

    static void DrawLimb(SKCanvas g, SKRect at, Cloth cloth, Cloth cuff, float cuffFrom, SKColor trim)
    {
        float w = at.Width, h = at.Height;
        g.Inside(Shape.Box(at.Left, at.Top, w, h), () =>
        {
            g.Translate(at.Left, at.Top);
            g.Pane(Shape.Box(0, 0, w, h), cloth.Base);
            g.Pane([(w * .5f, 0), (w * .82f, 0), (w * .74f, h * .5f), (w * .86f, h), (w * .46f, h), (w * .6f, h * .48f)], cloth.Shade, .6f);
            g.Pane([(w * .1f, h * .06f), (w * .28f, 0), (w * .24f, h * .4f), (w * .12f, h * .46f)], cloth.Lit, .7f);
            g.Pane([(w * .16f, h * .52f), (w * .3f, h * .56f), (w * .24f, h), (w * .12f, h)], cloth.Lit, .5f);
            g.Pane([(0, h * .47f), (w * .3f, h * .5f), (w * .1f, h * .54f)], cloth.Shade, .6f);
            if (cuffFrom >= 1)
                return;
            float y = h * cuffFrom;
            g.Pane(Shape.Box(0, y, w, h), cuff.Base);
            g.Pane([(w * .5f, y), (w * .84f, y), (w * .84f, h), (w * .46f, h)], cuff.Shade, .7f);
            g.Pane([(w * .1f, y), (w * .3f, y), (w * .26f, h), (w * .1f, h)], cuff.Lit, .6f);
            g.Pane(Shape.Box(0, y, w, 6), trim);
        });
    }

    /// <summary>
    /// A trunk cut open behind and laid flat: degrees run to the side. Portraits end a little behind the edge that they show; here
    /// that is stretched around the back.
    /// </summary>
    sealed class Unrolled(Build build) : Trunk(build, 0)
    {
        public override Dot At(float around, float y, bool corner = false) =>
            new(Math.Clamp(MathF.Abs(around) < 90 ? around : MathF.Sign(around) * (90 + (MathF.Abs(around) - 90) * 4.6f), -184,
            184) * Degree, y, corner);
        // Far outside: what a portrait draws along its lit edge has no place on a back.
        public override Dot Edge(int side, float y, float out_ = 0) => new(side * (300 * Degree + out_), y);
    }
}

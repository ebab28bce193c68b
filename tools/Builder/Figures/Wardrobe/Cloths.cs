using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// The picture that a figure is wrapped in: the trunk of the portrait unrolled, with every pane, seam and button of its clothes, then
/// skirts, sleeves, legs, the skin of face and neck, and the iris.
/// </summary>
static class Cloths
{
    public const int Size = 1024;
    const float Degree = 1.15f, High = 20, SkirtWidth = 496;

    // Where the parts lie. Nothing is drawn into the blank: corners there have only their own colour.
    static readonly SKRect Sleeves = SKRect.Create(832, 0, 188, 250), Legs = SKRect.Create(832, 256, 188, 220),
        Eye = SKRect.Create(832, 560, 188, 188), Boots = SKRect.Create(832, 752, 188, 268),
        Faces = SKRect.Create(500, 524, 328, 408), Necks = SKRect.Create(500, 936, 328, 84);
    public static readonly Vector2 Blank = new(926f / Size, 520f / Size);

    public static Vector2 Trunk(float around, float y) =>
        new((around * Degree + 207) * 2 / Size, (Math.Clamp(y, -18, 236) + High) * 2 / Size);
    public static Vector2 Skirt(int layer, float u, float v) => new((4 + (SkirtWidth - 8) * u) / Size, (528 + layer * 162 + 150 * v) / Size);
    public static Vector2 Sleeve(float u, float v) => In(Sleeves, u, v);
    public static Vector2 Leg(float u, float v) => In(Legs, u, v);
    public static Vector2 Boot(float u, float v) => In(Boots, u, v);

    public static Vector2 Neck(float u, float v) => In(Necks, u, v);

    /// <summary>A place on the face as seen from in front, in head units.</summary>
    public static Vector2 Face(float x, float y) => In(Faces, (x + 100) / 200, (y + 140) / 250);

    /// <summary>A place in the iris, -1 to 1 both ways.</summary>
    public static Vector2 Iris(float x, float y) => In(Eye, .5f + x * .47f, .5f + y * .47f);

    static Vector2 In(SKRect part, float u, float v) =>
        new((part.Left + 4 + (part.Width - 8) * u) / Size, (part.Top + 4 + (part.Height - 8) * v) / Size);

    public static SKImage Draw(Person person, Dress dress, bool small) => Picture.Draw(Size, Size, g =>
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
                if (dress.Trousers)
                    g.Pane(Shape.Box(-207, 212, 414, 14), dress.Boot.Shade); // a belt
                person.Outfit.Chest(g, trunk, from);
                ShadeFlank(g, trunk, person.Outfit.K.Main, from);
                person.Outfit.Collar(g, trunk, from);
            });
        for (int i = 0; i < dress.Skirts.Length; i++)
            DrawSkirt(g, dress.Skirts[i], dress, i);
        DrawLimb(g, Sleeves, dress.Sleeve, dress.Cuff, dress.CuffFrom, dress.Trim);
        DrawLeg(g, dress);
        if (person.Outfit.Pattern is { } pattern)
            DrawPattern(g, pattern, dress);
        if (person.Outfit.Stripe is { } stripe)
        {
            g.Pane(Shape.Box(Sleeves.Left + Sleeves.Width * .25f - 9, Sleeves.Top, 18, Sleeves.Height), stripe);
            g.Pane(Shape.Box(Legs.Left + Legs.Width * .75f - 8, Legs.Top, 16, Legs.Height), stripe);
        }
        g.Inside(Shape.Box(Faces.Left, Faces.Top, Faces.Width, Faces.Height), () =>
        {
            g.Translate(Faces.MidX, Faces.Top + 4);
            g.Scale((Faces.Width - 8) / 200);
            g.Translate(0, 140);
            Complexion.DrawFace(g, person, small);
        });
        g.Inside(Shape.Box(Necks.Left, Necks.Top, Necks.Width, Necks.Height), () =>
        {
            g.Translate(Necks.Left, Necks.Top);
            Complexion.DrawNeck(g, person.Skin, Necks.Width, Necks.Height);
        });
        DrawBoot(g, dress);
        g.Inside(Shape.Box(Eye.Left, Eye.Top, Eye.Width, Eye.Height), () =>
        {
            g.Pane(Shape.Box(Eye.Left, Eye.Top, Eye.Width, Eye.Height), person.Iris.Deep(.85f));
            new Face(new Turn(0, 0), person, Mood.All["normal"]).Iris(g, (u, v, _) => (Eye.MidX + u * 100, Eye.MidY + v * 100), 0, 0, .9f,
                .9f, 1);
        });
    }, small ? .5f : 1);

    /// <summary>The shade that an arm throws on the trunk, and the folds that run from it: they part a sleeve from a coat of its cloth.</summary>
    static void ShadeFlank(SKCanvas g, Trunk trunk, Cloth cloth, int side)
    {
        Dot At(float around, float y) => trunk.At(side * around, y);
        g.Pane([At(70, 36), At(96, 36), At(98, 198), At(56, 198), At(62, 160), At(46, 126), At(58, 100), At(56, 70)], cloth.Deep, .34f);
        g.Pane([At(50, 120), At(54, 134), At(16, 132)], cloth.Deep, .28f);
        g.Pane([At(58, 186), At(46, 198), At(32, 164)], cloth.Deep, .28f);
    }

    /// <summary>Panes side by side, each with a lit and a shaded half, a bright seam between them and a trim along the hem.</summary>
    static void DrawSkirt(SKCanvas g, Skirt skirt, Dress dress, int layer)
    {
        float top = 524 + layer * 162, width = SkirtWidth / skirt.Folds;
        var cloth = skirt.Cloth;
        g.Inside(Shape.Box(0, top, SkirtWidth, 158), () =>
        {
            g.Pane(Shape.Box(0, top, SkirtWidth, 158), cloth.Base);
            for (int i = 0; i < skirt.Folds; i++)
            {
                float x = i * width;
                g.Pane([(x + width * .5f, top), (x + width, top), (x + width, top + 158), (x + width * .38f, top + 158)], cloth.Shade,
                    dress.Trousers ? .3f : .55f);
                g.Pane([(x, top), (x + width * .2f, top), (x + width * .3f, top + 158), (x, top + 158)], cloth.Lit, dress.Trousers ? .12f : .5f);
                g.Seam(Shape.Smooth([(x, top), (x, top + 158)], false), SKColors.White, 1.2f, dress.Trousers ? .16f : .5f);
            }
            if (!skirt.HasTrim)
                return;
            g.Pane(Shape.Box(0, top + 118, SkirtWidth, 12), dress.Trim);
            g.Pane(Shape.Box(0, top + 118, SkirtWidth, 4), SKColors.White, .45f);
        });
    }

    /// <summary>On the innermost skirt and the sleeves above their cuffs.</summary>
    static void DrawPattern(SKCanvas g, Pattern pattern, Dress dress)
    {
        const float Strong = .7f;
        float top = 524 + (dress.Skirts.Length - 1) * 162, cuff = Sleeves.Height * dress.CuffFrom;
        bool hasSkirt = dress.Skirts.Length > 0;
        for (int i = 0; i < 20 && hasSkirt; i++)
            Line(i * SkirtWidth / 20 + 6, top, 3.2f, 158);
        for (int i = 0; i < 4 && hasSkirt && pattern.IsChecked; i++)
            Line(0, top + 16 + i * 34, SkirtWidth, 5);
        if (!pattern.OnSleeves)
            return;
        for (float y = 14; y + 6 < cuff; y += 28)
            Line(Sleeves.Left, Sleeves.Top + y, Sleeves.Width, 4);
        for (int i = 0; i < 7 && pattern.IsChecked; i++)
            Line(Sleeves.Left + i * 27 + 10, Sleeves.Top, 4, cuff);

        void Line(float x, float y, float width, float height) => g.Pane(Shape.Box(x, y, width, height), pattern.Lines, Strong);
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
            // Folds at the armpit, in the crook of the elbow and above the cuff. The front of the arm lies at both edges.
            foreach (float x in new[] { 0, w })
            {
                g.Pane([(x - w * .24f, h * .1f), (x - w * .2f, h * .22f), (x + w * .02f, h * .27f)], cloth.Shade, .8f);
                g.Pane([(x - w * .2f, h * .5f), (x + w * .22f, h * .43f), (x - w * .04f, h * .53f)], cloth.Deep, .5f);
                g.Pane([(x - w * .16f, h * .54f), (x + w * .26f, h * .56f), (x + w * .02f, h * .59f)], cloth.Shade, .9f);
                g.Pane([(x - w * .1f, h * cuffFrom), (x + w * .08f, h * (cuffFrom - .1f)), (x, h * cuffFrom)], cloth.Shade, .8f);
            }
            if (cuffFrom >= 1)
                return;
            float y = h * cuffFrom;
            g.Pane(Shape.Box(0, y, w, h), cuff.Base);
            g.Pane([(w * .5f, y), (w * .84f, y), (w * .84f, h), (w * .46f, h)], cuff.Shade, .7f);
            g.Pane([(w * .1f, y), (w * .3f, y), (w * .26f, h), (w * .1f, h)], cuff.Lit, .6f);
            g.Pane(Shape.Box(0, y, w, 6), trim);
        });
    }

    /// <summary>Seen from in front, the outer side on the right: the knee is a pane of its own.</summary>
    static void DrawLeg(SKCanvas g, Dress dress)
    {
        var (cloth, w, h) = (dress.Leg, Legs.Width, Legs.Height);
        g.Inside(Shape.Box(Legs.Left, Legs.Top, w, h), () =>
        {
            g.Translate(Legs.Left, Legs.Top);
            g.Pane(Shape.Box(0, 0, w, h), cloth.Base);
            g.Pane([(0, 0), (w * .25f, 0), (w * .2f, h * .5f), (w * .27f, h), (0, h)], cloth.Shade, .6f);
            g.Pane([(w * .84f, 0), (w, 0), (w, h), (w * .82f, h), (w * .88f, h * .5f)], cloth.Shade, .4f);
            g.Pane([(w * .52f, 0), (w * .68f, 0), (w * .62f, h * .46f), (w * .52f, h * .42f)], cloth.Lit, .5f);
            g.Pane([(w * .5f, h * .61f), (w * .6f, h * .58f), (w * .56f, h), (w * .5f, h)], cloth.Lit, .5f);
            if (dress.Sock > 0)
            {
                g.Pane(Shape.Box(0, h * dress.Sock + 5, w, 4), dress.Boot.Base);
                g.Pane(Shape.Box(0, h * dress.Sock + 11, w, 2), dress.Boot.Base);
                return;
            }
            g.Pane([(w * .38f, h * .49f), (w * .5f, h * .455f), (w * .64f, h * .49f), (w * .5f, h * .54f)], cloth.Lit, .5f);
            g.Pane([(w * .36f, h * .505f), (w * .5f, h * .545f), (w * .66f, h * .505f), (w * .5f, h * .59f)], cloth.Shade, .55f);
        });
    }

    /// <summary>Cut like the legs, with folds and a strap where the ankle bends.</summary>
    static void DrawBoot(SKCanvas g, Dress dress)
    {
        var (cloth, w, h) = (dress.Boot, Boots.Width, Boots.Height);
        // A short boot shows the same picture, so its strap has to look as thin.
        float strap = 10 / (.25f + dress.BootHeight);
        g.Inside(Shape.Box(Boots.Left, Boots.Top, w, h), () =>
        {
            g.Translate(Boots.Left, Boots.Top);
            g.Pane(Shape.Box(0, 0, w, h), cloth.Base);
            g.Pane([(0, 0), (w * .27f, 0), (w * .33f, h * .6f), (w * .24f, h), (0, h)], cloth.Shade, .75f);
            g.Pane([(w * .82f, 0), (w, 0), (w, h), (w * .8f, h), (w * .74f, h * .6f)], cloth.Shade, .5f);
            g.Pane([(w * .5f, 0), (w * .67f, 0), (w * .6f, h * .52f), (w * .5f, h * .57f)], cloth.Lit, .55f);
            g.Pane([(w * .3f, h * .5f), (w * .5f, h * .57f), (w * .72f, h * .48f), (w * .5f, h * .63f)], cloth.Shade, .8f);
            g.Seam(Shape.Smooth([(w * .5f, 0), (w * .5f, h * .57f)], false), SKColors.White, 1.6f, .45f);
            g.Pane(Shape.Box(0, h * .7f, w, strap), cloth.Deep);
            g.Pane([(w * .5f, h * .7f - strap * .5f), (w * .57f, h * .7f + strap * .5f), (w * .5f, h * .7f + strap * 1.5f),
                (w * .43f, h * .7f + strap * .5f)], dress.Trim);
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

using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Paints the planes of shade that the portraits have on face and neck. Computed light would follow every turn of the head and break
/// them into patches.
/// </summary>
static class Complexion
{
    /// <summary>The face from in front, in head units.</summary>
    public static void DrawFace(SKCanvas g, Person person, bool small)
    {
        var skin = person.Skin;
        g.Pane(Shape.Box(-110, -150, 220, 270), skin.Base);
        // The jaw turns away from the light in one plane. Fighters show that side most, so theirs is faint.
        float jaw = 1 + person.Jaw * .07f;
        g.Pane([(110, -70), (74, -50), (73, 8), (65 * jaw, 34), (46 * jaw, 58), (26 * jaw, 77), (4, 89), (-22, 96), (-22, 120), (110, 120)],
            skin.Shade, small ? .3f : .5f);
        // Where it turns to the side, light comes back: the picture is drawn out there, and a profile would be one pink plane.
        g.Pane([(62 * jaw, -60), (110, -60), (110, 74), (38 * jaw, 74), (50 * jaw, 58), (60 * jaw, 36)], skin.Base, .6f);
        g.Pane([(2, 20), (7, 42), (1, 48)], skin.Shade, person.Cheeks ? .4f : .8f);
        if (person.Cheeks)
            Cheeks(g, skin);
        if (person.Jaw > 1)
            Wrinkles(g, skin);
        HairShadow(g, person);
    }

    /// <summary>The neck unrolled, its front in the middle: the chin's shadow falls across it.</summary>
    public static void DrawNeck(SKCanvas g, SkinTones skin, float w, float h)
    {
        g.Pane(Shape.Box(0, 0, w, h), skin.Shade);
        g.Pane([(w * .2f, h * .42f), (w * .38f, h * .52f), (w * .53f, h * .66f), (w * .58f, h), (w * .2f, h)], skin.Base);
    }

    static void Cheeks(SKCanvas g, SkinTones skin)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // Faint ovals inside each other make a soft edge. They end where the cheek turns to the side: there the picture is drawn out,
            // and a profile would be red down to the jaw.
            for (float size = 1; size > .3f; size -= .1f)
                g.Pane(Shape.Smooth(Forms.Ring(8, (sin, cos) => new Dot(side * (42 + (cos > 0 ? 13 : 19) * size * cos), 44 + 12 * size * sin))[..^1]),
                    skin.Blush, .045f);
            for (int i = -1; i <= 1; i++)
            {
                float x = side * 46 + i * 8;
                g.Pane([(x + 3.6f, 40), (x + 1.6f, 40), (x - 3, 48), (x - 1, 48)], skin.Blush, .55f);
            }
        }
    }

    static void Wrinkles(SKCanvas g, SkinTones skin)
    {
        foreach (int side in new[] { -1, 1 })
            g.Seam(Shape.Smooth([(side * 24, 26), (side * 38, 31), (side * 54, 28)], false), skin.Line, 1.2f, .5f);
    }

    /// <summary>The locks over the face once more, a little lower and to the right.</summary>
    static void HairShadow(SKCanvas g, Person person)
    {
        var tone = person.Skin.Shade.Mix(person.Skin.Base, .2f);
        float line = person.Style.Hairline + (person.Style.Peak == 0 ? 34 : 16);
        g.Pane([(-110, -150), (110, -150), (110, line + 30), (50, line), (-50, line - 4), (-110, line + 20)], tone);
        foreach (var each in person.Style.Locks.Where(each => each.Over < 2 && each.Line[^1] is { Around: > -62 and < 62, Y: > -45 }))
        {
            var (x, y, _) = each.Line[^1].Place;
            Dot tip = new(x * .92f + 3, y + 3);
            float half = each.Width * .55f;
            g.Pane([tip, tip + new Dot(half * .7f, -15), tip + new Dot(half, -40), (tip.X + half, -100), (tip.X - half, -100),
                tip + new Dot(-half, -40), tip + new Dot(-half * .7f, -15)], tone);
        }
    }
}

using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>In the hair and before the eyes.</summary>
static partial class Ornaments
{
    static void Hairpin(SKCanvas g, Turn turn, Person person)
    {
        var pin = On(turn, 46, -60);
        g.Gem(pin.X, pin.Y, 10, Palette.Gold);
        pin = On(turn, 55, -46);
        g.Gem(pin.X, pin.Y, 6.5f, "#6fe3ee");
    }

    static void Goggles(SKCanvas g, Turn turn, Person person)
    {
        Band(g, turn, -84, 13, Tone.Hex("#5a3c3a"));
        foreach (int side in new[] { -1, 1 })
        {
            Dot[] Lens(float r) => [.. Enumerable.Range(0, 6).Select(i => i * MathF.PI / 3 + .52f)
                .Select(a => On(turn, side * 23 + MathF.Sin(a) * r * .62f, -92 - MathF.Cos(a) * r * .86f, 1.15f))];
            g.Piece(Lens(30), "#6b4a3c", null, 1, 2.6f, Palette.Gold);
            Dot[] lens = Lens(21);
            g.Piece(lens, "#ff8f6b", () => g.Pane([lens[5], lens[0], lens[3], lens[4]], SKColors.White, .45f));
        }
        Dot a = On(turn, -5, -91, 1.15f), b = On(turn, 5, -91, 1.15f);
        g.Piece([a + new Dot(0, -5), b + new Dot(0, -5), b + new Dot(0, 5), a + new Dot(0, 5)], Palette.Gold);
    }

    static void Circlet(SKCanvas g, Turn turn, Person person)
    {
        Band(g, turn, -78, 4.4f, Palette.Gold);
        var gem = On(turn, 0, -80, 1.12f);
        g.Gem(gem.X, gem.Y + 3, 14, "#8fe9f5");
    }

    static void Leaf(SKCanvas g, Turn turn, Person person)
    {
        var root = On(turn, 74, -92, 1.12f);
        g.At(root.X, root.Y, () =>
        {
            foreach (var (way, size, tone) in new[] { (96f, 1f, "#9df5dc"), (40, 1.1f, "#d9ffe9"), (-12, .8f, "#9df5dc") })
                g.At(0, 0, () => g.Piece(Shape.Smooth([(0, 0, true), (13, -20), (0, -50, true), (-13, -22)]), tone,
                    () => g.Pane([(0, 0), (20, -10), (14, -50), (0, -50)], "#2f8a86", .35f)), size, way);
            g.Gem(0, 0, 10, Palette.Gold);
        });
    }

    static void Bow(SKCanvas g, Dot at, float size) => g.At(at.X, at.Y, () =>
    {
        SKColor glass = Tone.Hex("#6fc8f5");
        foreach (int side in new[] { -1, 1 })
        {
            g.Piece(Shape.Smooth([(0, 0, true), (side * 42, -62, true), (side * 92, -62, true), (side * 108, -8, true),
                (side * 58, 24, true)]), glass, () =>
            {
                g.Pane([(0, 0), (side * 118, -16), (side * 108, 40), (side * 38, 40)], glass.Deep(.3f), .8f);
                g.Pane([(0, 0), (side * 42, -66), (side * 86, -66)], SKColors.White, .5f);
            }, .95f, 1.8f);
            g.Seam(Shape.Smooth([(side * 12, -6), (side * 88, -50), (side * 98, -10)], false), Palette.Gold, 2.6f);
        }
        g.Gem(0, 0, 14, Palette.Gold);
    }, size);

    /// <summary>Around the forehead, with a line of light along it.</summary>
    static void Band(SKCanvas g, Turn turn, float y, float width, SKColor colour)
    {
        Shape band = Shape.Smooth([.. Enumerable.Range(0, 13).Select(i => On(turn, -84 + i * 14, y + MathF.Abs(i - 6) * 2.6f, 1.09f))], false);
        g.Seam(band, colour, width);
        g.Seam(band, SKColors.White, width * .2f, .8f);
    }

    static void Glasses(SKCanvas g, Turn turn, Person person)
    {
        foreach (int side in new[] { -1, 1 })
        {
            Dot[] lens = [.. new (float X, float Y)[] { (-28, -18), (26, -20), (30, 2), (20, 24), (-20, 24),
                (-30, 4) }.Select(c => turn.Face(side * (41 + c.X * .98f), 12 + c.Y * 1.06f))];
            g.Pane(lens, "#dff4ff", .18f);
            g.Seam(lens, "#3a4a86", 3);
        }
        g.Seam(Shape.Smooth([turn.Face(-12, 6), turn.Face(0, 2), turn.Face(12, 6)], false), "#3a4a86", 3);
    }

    static void Monocle(SKCanvas g, Turn turn, Person person)
    {
        Dot p = turn.Face(41, 9);
        using var glass = new SKPaint { IsAntialias = true, Color = Tone.Hex("#bfeaff").Fade(.2f) };
        using var rim = new SKPaint { IsAntialias = true, Color = Palette.Gold, Style = SKPaintStyle.Stroke, StrokeWidth = 3.4f };
        g.DrawCircle(p, 29, glass);
        g.Pane([p + new Dot(-20, -14), p + new Dot(-6, -27), p + new Dot(8, -27), p + new Dot(-18, 4)], SKColors.White, .4f);
        g.DrawCircle(p, 29, rim);
        g.Seam(Shape.Smooth([p + new Dot(28, 6), p + new Dot(40, 36), p + new Dot(36, 90)], false), Palette.Gold, 1.8f);
    }

    /// <summary>From the ears along the jaw, full at the chin, and a moustache.</summary>
    static void Beard(SKCanvas g, Turn turn, Person person)
    {
        var tones = new HairTones(person.Hair, person.HairTip, false, (-.6f, -.5f));
        Dot At(float x, float y, bool corner = false) => turn.Face(x, y) with { Corner = corner };
        Shape beard = Shape.Smooth([
            At(-82, 0, true), At(-76, 26), At(-62, 56), At(-38, 80), At(-16, 88), At(0, 85), At(16, 88), At(38, 80), At(62, 56),
            At(76, 26), At(82, 0, true),
            At(86, 34), At(70, 74), At(38, 108), At(16, 126, true), At(0, 132, true), At(-16, 126, true), At(-38, 108),
            At(-70, 74), At(-86, 34)]);
        g.Piece(beard, Fill.Down(0, 130, tones.Body.Deep(.12f), tones.Body, tones.Body.Mix(tones.Tip, .7f)), () =>
        {
            for (int i = -4; i <= 4; i++)
                g.Pane([At(i * 17 - 5, 66), At(i * 17 + 7, 66), At(i * 10 + 2, 124 - i * i)],
                    i > 0 ? tones.Deep : tones.Glow, i > 0 ? .32f : .3f);
            g.Pane([At(14, 84), At(50, 74), At(100, 20), At(90, 100), At(0, 140)], tones.Deep, .4f);
        });
        foreach (int side in new[] { -1, 1 })
            g.Piece(Shape.Smooth([At(0, 55, true), At(side * 13, 52), At(side * 28, 60), At(side * 37, 74, true), At(side * 20, 69),
                At(side * 2, 64, true)]), side < 0 ? tones.Body.Mix(tones.Tip, .35f) : tones.Body, () =>
                g.Pane([At(side * 4, 60), At(side * 24, 62), At(side * 38, 76), At(side * 10, 72)], tones.Deep, .35f), .6f);
    }
}

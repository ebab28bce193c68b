using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>What the cast wears on the head. Each is laid on the skull, so it turns with it.</summary>
static class Ornaments
{
    public static readonly string[] All = ["hairpin", "goggles", "circlet", "leaf", "ribbon", "scarf", "hat", "glasses", "monocle", "beard",
        "earmuffs", "bandana", "headband", "hood", "smallbow"];

    public static void Behind(SKCanvas g, Turn turn, Person person)
    {
        if (person.Wears.Contains("ribbon"))
            Bow(g, On(turn, 168, -110, 1.12f), 1.05f, Tone.Hex("#6fc8f5"));
        if (person.Wears.Contains("earmuffs"))
            Muffs(g, turn, person.Outfit.K, isFront: false);
        if (person.Wears.Contains("hood"))
            Hood(g, turn, person.Outfit.K, isFront: false);
        if (person.Wears.Contains("headband"))
            // The ends of its knot.
            foreach (var (up, length) in new[] { (-34f, 84f), (10, 70) })
            {
                Dot root = On(turn, 128, -70, 1.1f);
                g.Piece(Shape.Smooth([(root + new Dot(-8, -10)) with { Corner = true }, root + new Dot(length * .5f, up * .5f - 12),
                    (root + new Dot(length, up - 8)) with { Corner = true }, (root + new Dot(length * .9f, up + 20)) with { Corner = true },
                    root + new Dot(length * .46f, up * .5f + 12), (root + new Dot(-8, 10)) with { Corner = true }]), "#f6f8ff", () =>
                    g.Pane([root, root + new Dot(length, up + 6), root + new Dot(length, up + 40), root + new Dot(0, 20)], "#a9b8ea", .7f), 1, 1.6f);
            }
    }

    static void Bow(SKCanvas g, Dot at, float size, SKColor glass) => g.At(at.X, at.Y, () =>
    {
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

    public static void OnFace(SKCanvas g, Turn turn, Person person)
    {
        if (person.Wears.Contains("beard"))
        {
            var tones = new HairTones(person.Hair, person.HairTip, false, (-.6f, -.5f));
            Dot At(float x, float y, bool corner = false) => turn.Face(x, y) with { Corner = corner };
            // From the ears along the jaw, full at the chin.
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
        if (person.Wears.Contains("monocle"))
        {
            Dot p = turn.Face(41, 9);
            using var glass = new SKPaint { IsAntialias = true, Color = Tone.Hex("#bfeaff").Fade(.2f) };
            using var rim = new SKPaint { IsAntialias = true, Color = Palette.Gold, Style = SKPaintStyle.Stroke, StrokeWidth = 3.4f };
            g.DrawCircle(p, 29, glass);
            g.Pane([p + new Dot(-20, -14), p + new Dot(-6, -27), p + new Dot(8, -27), p + new Dot(-18, 4)], SKColors.White, .4f);
            g.DrawCircle(p, 29, rim);
            g.Seam(Shape.Smooth([p + new Dot(28, 6), p + new Dot(40, 36), p + new Dot(36, 90)], false), Palette.Gold, 1.8f);
        }
        if (person.Wears.Contains("glasses"))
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
    }

    public static void OnHair(SKCanvas g, Turn turn, Person person)
    {
        foreach (string thing in person.Wears)
            switch (thing)
            {
                case "hairpin":
                    var pin = On(turn, 46, -60);
                    g.Gem(pin.X, pin.Y, 10, Palette.Gold);
                    pin = On(turn, 55, -46);
                    g.Gem(pin.X, pin.Y, 6.5f, "#6fe3ee");
                    break;
                case "goggles":
                    Band(g, turn, -84, 13, Tone.Hex("#5a3c3a"), 1.09f);
                    foreach (int side in new[] { -1, 1 })
                    {
                        Dot[] Lens(float r) => [.. Enumerable.Range(0, 6).Select(i => On(turn,
                            side * 23 + MathF.Sin(i * MathF.PI / 3 + .52f) * r * .62f,
                            -92 - MathF.Cos(i * MathF.PI / 3 + .52f) * r * .86f, 1.15f))];
                        g.Piece(Lens(30), "#6b4a3c", null, 1, 2.6f, Palette.Gold);
                        Dot[] lens = Lens(21);
                        g.Piece(lens, "#ff8f6b", () => g.Pane([lens[5], lens[0], lens[3], lens[4]], SKColors.White, .45f));
                    }
                    Dot a = On(turn, -5, -91, 1.15f), b = On(turn, 5, -91, 1.15f);
                    g.Piece([a + new Dot(0, -5), b + new Dot(0, -5), b + new Dot(0, 5), a + new Dot(0, 5)], Palette.Gold);
                    break;
                case "circlet":
                    Band(g, turn, -78, 4.4f, Palette.Gold, 1.09f);
                    var gem = On(turn, 0, -80, 1.12f);
                    g.Gem(gem.X, gem.Y + 3, 14, "#8fe9f5");
                    break;
                case "leaf":
                    var root = On(turn, 74, -92, 1.12f);
                    g.At(root.X, root.Y, () =>
                    {
                        foreach (var (way, size, tone) in new[] { (96f, 1f, "#9df5dc"), (40, 1.1f, "#d9ffe9"), (-12, .8f, "#9df5dc") })
                            g.At(0, 0, () => g.Piece(Shape.Smooth([(0, 0, true), (13, -20), (0, -50, true), (-13, -22)]), tone,
                                () => g.Pane([(0, 0), (20, -10), (14, -50), (0, -50)], "#2f8a86", .35f)), size, way);
                        g.Gem(0, 0, 10, Palette.Gold);
                    });
                    break;
                case "earmuffs":
                    g.Seam(Shape.Smooth([.. Enumerable.Range(0, 13).Select(i =>
                    {
                        var (sin, cos) = MathF.SinCos((i - 6) * MathF.PI / 12.6f);
                        var p = turn.Point(110 * sin, -26 - 122 * cos, 0);
                        return new Dot(p.X, p.Y);
                    })], false), person.Outfit.K.Second.Base, 9);
                    Muffs(g, turn, person.Outfit.K, isFront: true);
                    break;
                case "bandana":
                    Dot[] rim = [.. Enumerable.Range(0, 13).Select(i => On(turn, -90 + i * 15, -76 - 16 * MathF.Sin(i * MathF.PI / 12), 1.13f))];
                    Dot[] over = [.. Enumerable.Range(0, 9).Select(i => On(turn, 80 - i * 20, -122 - 16 * MathF.Sin(i * MathF.PI / 8), 1.1f))];
                    var tone = person.Outfit.K.Under;
                    g.Piece(Shape.Smooth([.. rim, .. over]), tone.Base, () =>
                    {
                        for (int i = 0; i < 13; i += 2)
                        {
                            Dot dot = On(turn, -84 + i * 14, -98 - 16 * MathF.Sin(i * MathF.PI / 12), 1.13f);
                            g.Pane(Shape.Ring(dot.X, dot.Y, 4.5f, 4), SKColors.White, .95f);
                        }
                        g.Pane([On(turn, 26, -150), On(turn, 100, -140, 1.3f), On(turn, 100, -50, 1.3f), On(turn, 36, -50, 1.2f)], tone.Deep, .4f);
                    }, 1, 1.6f);
                    Dot knot = On(turn, 34, -122, 1.2f);
                    foreach (int side in new[] { -1, 1 })
                        g.Piece(Shape.Smooth([knot with { Corner = true }, knot + new Dot(side * 16, -30), (knot + new Dot(side * 38,
                            -38)) with { Corner = true },
                            (knot + new Dot(side * 36, -10)) with { Corner = true }]), tone.Base, () =>
                            g.Pane([knot, knot + new Dot(side * 40, -24), knot + new Dot(side * 36, 0)], tone.Deep, .45f), 1, 1.5f);
                    g.Piece(Shape.Ring(knot.X, knot.Y - 2, 9, 6), tone.Lit);
                    break;
                case "headband":
                    Shape cord = Shape.Smooth([.. Enumerable.Range(0, 13).Select(i => On(turn, -96 + i * 16, -72 + MathF.Abs(i - 6) * 1.6f, 1.2f))], false);
                    g.Seam(cord, "#8fa0dc", 21);
                    g.Seam(cord, "#f6f8ff", 17);
                    for (int i = 0; i < 12; i++)
                    {
                        Dot one = On(turn, -92 + i * 16, -80 + MathF.Abs(i - 6) * 1.6f, 1.2f), two = On(turn, -84 + i * 16,
                            -62 + MathF.Abs(i - 6) * 1.6f, 1.2f);
                        g.Seam(Shape.Smooth([one, two], false), i % 3 == 1 ? "#2f6fd0" : "#a9b8ea", i % 3 == 1 ? 6 : 3);
                    }
                    break;
                case "hood":
                    Hood(g, turn, person.Outfit.K, isFront: true);
                    break;
                case "smallbow":
                    Bow(g, On(turn, -60, -128, 1.2f), .42f, Tone.Hex("#6fc8f5"));
                    break;
                case "scarf":
                    Shape cloth = Shape.Smooth([.. Enumerable.Range(0, 9).Select(i => On(turn, -88 + i * 22,
                        -64 - 18 * MathF.Sin(i * MathF.PI / 8), 1.12f)), .. Enumerable.Range(0,
                        9).Select(i => On(turn, 88 - i * 22, -110 - 22 * MathF.Sin(i * MathF.PI / 8), 1.1f))]);
                    g.Piece(cloth, "#f6f8ff", () => g.Pane([On(turn, 20, -140), On(turn, 100, -130, 1.3f), On(turn, 100, -50, 1.3f),
                        On(turn, 30, -50)], "#a9b8ea", .7f), 1, 1.6f);
                    break;
                case "hat":
                    Dot top = On(turn, 0, -120, 1.1f);
                    Dot left = On(turn, -90, -70, 1.9f), right = On(turn, 90, -70, 1.9f), front = On(turn, 0, -64, 1.4f);
                    Shape hat = Shape.Smooth([left with { Corner = true }, (top.X, top.Y - 56, true), right with { Corner = true },
                        (front.X + 60, front.Y + 6), (front.X, front.Y + 14), (front.X - 60, front.Y + 6)]);
                    g.Piece(hat, "#e8cf95", () =>
                    {
                        for (int i = 1; i < 6; i++)
                            g.Seam(Shape.Smooth([left * (i / 6f) + new Dot(top.X, top.Y - 56) * (1 - i / 6f),
                                new Dot(front.X, front.Y + 18) * (i / 6f) + new Dot(top.X, top.Y - 56) * (1 - i / 6f),
                                right * (i / 6f) + new Dot(top.X, top.Y - 56) * (1 - i / 6f)], false), "#b98d4a", 1.6f, .7f);
                        g.Pane([(top.X, top.Y - 56), right, (front.X + 20, front.Y + 20)], "#8a5a4a", .4f);
                    }, 1, 1.6f);
                    break;
            }
    }

    /// <summary>Two balls of wool over the ears; the far one is seen past the hair.</summary>
    static void Muffs(SKCanvas g, Turn turn, Colours k, bool isFront)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var (x, y, z) = turn.Point(side * 112, 4, 0);
            if (z >= -12 != isFront)
                continue;
            Shape fluff = Shape.Smooth([.. Enumerable.Range(0, 20).Select(i => Dot.Round(x, y, i % 2 == 0 ? 37 : 32, i * 18))]);
            g.Piece(fluff, k.Under.Base, () =>
            {
                g.Pane([(x - 4, y - 40), (x + 44, y - 40), (x + 44, y + 44), (x - 20, y + 44), (x + 8, y + 6)], k.Under.Shade, .8f);
                g.Pane(Shape.Ring(x - 10, y - 10, 12, 6), SKColors.White, .9f);
            }, 1, 1.6f, k.Second.Lit);
        }
    }

    /// <summary>A hood seen from in front: its lining behind the head, and the outside around the face.</summary>
    static void Hood(SKCanvas g, Turn turn, Colours k, bool isFront)
    {
        Dot middle = Seen(0, -34, -16);
        Dot[] outer = [.. Enumerable.Range(0, 24).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            // Round above, gathered to the neck, with a soft tip behind the crown.
            float low = MathF.Max(0, -cos), tip = MathF.Max(0, MathF.Cos((i - 1.5f) * MathF.Tau / 24));
            return middle + new Dot((138 - 54 * low * low) * sin, -(cos > 0 ? 138 : 148) * cos - 14 * MathF.Pow(tip, 12));
        })];
        if (!isFront)
        {
            g.Piece(Shape.Smooth(outer), k.Second.Base, () => g.Pane(Shape.Ring(middle.X, middle.Y + 20, 108, 10), k.Second.Deep, .5f));
            return;
        }
        Dot[] brim = [.. Enumerable.Range(0, 24).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            float low = MathF.Max(0, -cos);
            return Seen((107 - 36 * low * low) * sin, -22 - (cos > 0 ? 92 : 128) * cos, 34 + 26 * MathF.Max(0, cos));
        })];
        var ring = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        ring.AddPath(Shape.Smooth(outer).Path);
        ring.AddPath(Shape.Smooth(brim).Path);
        var shape = new Shape(ring.Detach());
        g.Pane(shape, k.Main.Base);
        g.Inside(shape, () =>
        {
            // Panes run from the brim to the back.
            foreach (var (start, end, tone, strength) in new[] { (1, 6, k.Main.Shade, .5f), (6, 12, k.Main.Shade, .95f), (8, 11, k.Main.Deep, .45f),
                (12, 15, k.Main.Shade, .6f), (18, 22, SKColors.White, .9f) })
                g.Pane([brim[start % 24], brim[(start + end) / 2 % 24], brim[end % 24], outer[end % 24] * 1.1f, outer[(start + end) / 2 % 24] * 1.1f,
                    outer[start % 24] * 1.1f], tone, strength);
            // Where the cord gathers it.
            foreach (int i in new[] { 9, 10, 14, 15 })
                g.Pane([brim[i], brim[i] * .96f + outer[i] * .04f + new Dot(5, 0), outer[i]], k.Main.Deep, .6f);
        });
        g.Seam(Shape.Smooth(outer), k.Main.Deep, 1.5f, .8f);
        g.Seam(Shape.Smooth(brim), k.Second.Base, 6);
        g.Seam(Shape.Smooth(brim), k.Glass, 2);

        Dot Seen(float x, float y, float z)
        {
            var p = turn.Point(x, y, z);
            return (p.X, p.Y);
        }
    }

    static void Band(SKCanvas g, Turn turn, float y, float width, SKColor colour, float off)
    {
        Shape band = Shape.Smooth([.. Enumerable.Range(0, 13).Select(i => (-84 + i * 14f,
            y + MathF.Abs(i - 6) * 2.6f)).Select(p => On(turn, p.Item1, p.Item2, off))], false);
        g.Seam(band, colour, width);
        g.Seam(band, SKColors.White, width * .2f, .8f);
    }

    static Dot On(Turn turn, float around, float y, float off = 1.1f)
    {
        var (x, h, z) = new Curl(around, y, off).Place;
        var p = turn.Point(x, h, z);
        return (p.X, p.Y);
    }
}

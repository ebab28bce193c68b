/*
 * Draws larger props around a local origin, so the caller places and scales them through the
 * canvas. Most build an outline with Piece and paint stripes or shadows in its callback, then add
 * text, gems or drops on top. Nothing here is random, so a prop looks the same on each call.
 * Coordinates are fixed numbers that belong together: moving an outline means moving its inner
 * panes too.
 */
using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>Larger pieces that a scene needs before or behind somebody: tables, waves, cloth.</summary>
static partial class Things
{
    static void Table(SKCanvas g)
    {
        // The hex string converts to a Cloth, which supplies the matching tones Lit, Base, Shade
        // and Deep.
        Cloth wood = "#b07a62";
        g.Piece([(-420, 0), (420, 0), (470, 74), (-470, 74)], wood.Lit.Mix(wood.Base, .5f), () =>
        {
            // Stripes stand 96 apart at the back and 108 at the front, following the top as it
            // widens from 840 to 940.
            for (int i = -4; i < 5; i++)
                g.Pane([(i * 96, 0), (i * 96 + 40, 0), (i * 108 + 44, 74), (i * 108, 74)], wood.Lit, .45f);
        }, .95f, 2);
        // Starts at y = 74, exactly where the top ends. The dark strip of 12 below that edge reads
        // as the shadow of the top.
        g.Piece([(-470, 74), (470, 74), (470, 400), (-470, 400)], wood.Shade, () => g.Pane(Shape.Box(-470, 74, 940, 12), wood.Deep, .6f));
    }

    static void Plan(SKCanvas g)
    {
        Cloth blue = "#3f7fe0";
        g.Piece([(-290, 0), (270, -14), (360, 240), (-370, 250)], blue.Base, () =>
        {
            g.Pane([(0, -20), (300, -20), (380, 260), (80, 260)], blue.Shade, .6f);
            for (int i = 0; i < 12; i++)
                g.Seam(Shape.Smooth([(-300 + i * 52, 0), (-380 + i * 68, 250)], false), SKColors.White, 1, .35f);
            // The square gives the heights 8, 32, 72, 128 and 200, so the grid opens towards the
            // viewer like the sheet itself.
            for (int i = 1; i < 6; i++)
                g.Seam(Shape.Smooth([(-380, i * i * 8), (380, i * i * 8)], false), SKColors.White, 1, .35f);
            // The first point is repeated at the end so that the drawn line comes back to its
            // start.
            g.Seam(Shape.Smooth([(-220, 90, true), (-150, 40, true), (-80, 92, true), (-90, 150, true), (-216, 154, true), (-220, 90, true)], false),
                SKColors.White, 3);
            g.Seam(Shape.Ring(170, 84, 44, 12), SKColors.White, 3);
            g.Seam(Shape.Ring(170, 84, 18, 8), SKColors.White, 2);
            g.Seam(Shape.Smooth([(126, 84), (214, 84)], false), SKColors.White, 1.6f);
        }, 1, 2.4f);
    }

    /// <summary>A breaking wave that comes from the left.</summary>
    static void Splash(SKCanvas g)
    {
        Cloth sea = "#3f8fd0";
        Shape wave = Shape.Smooth(
            [(-220, 260, true), (-220, -40, true), (-150, -150), (-50, -190), (30, -150), (54, -84, true), (10, -120), (-44, -96), (-50, -30),
                (10, 60), (120, 120), (230, 150, true), (230, 260, true)]);
        g.Piece(wave, sea.Base, () =>
        {
            g.Pane([(-220, 40), (-120, -60), (-60, 20), (40, 120), (230, 170), (230, 270), (-220, 270)], sea.Shade);
            g.Pane([(-220, -30), (-150, -140), (-60, -170), (-130, -60), (-200, 60)], sea.Lit, .8f);
        }, 1, 3);
        // The drops come after the wave so that those overlapping it stay visible.
        foreach (var (x, y, r) in new[]
        {
            (70f, -90f, 13f), (96, -130, 8), (34, -196, 10), (-20, -226, 7), (120, -60, 9), (90, -20, 6), (-90, -212, 8), (150, 20, 11), (190, 84, 8),
        })
            Drop(g, x, y, r);
    }

    static void Bolt(SKCanvas g)
    {
        Dot[] bolt = [(20, -160), (-30, 0), (4, -8), (-26, 150), (64, -50), (24, -42), (66, -160)];
        // The glow goes first, otherwise it would veil the bolt.
        g.Glow(10, 0, 200, Hex("#c9e6ff"), .5f);
        g.Piece(bolt, "#fff6c0", () => g.Pane([(30, -170), (70, -170), (20, 60), (-20, 150)], Palette.Gold, .7f), 1, 3);
    }

    static void Ribbon(SKCanvas g)
    {
        SKColor red = Hex("#e0304a");
        // The second line starts at (60, 100), where the first one ends, so the two bands read as
        // one ribbon. Move that point in both.
        foreach (var line in new Dot[][]
        {
            [(-250, -110), (-170, -40), (-210, 50), (-90, 90), (0, 40), (60, 100)],
            [(60, 100), (140, 150), (200, 60), (150, -30), (236, -110)],
        })
        {
            // The sine lets the width swing between 16 and 32, which makes the cloth seem to
            // twist.
            var band = new Strand(line, q => 24 + 8 * MathF.Sin(q * 14), 28);
            g.Piece(band.Outline(false), red, () =>
            {
                // Five stripes start at 0, .2, .4, .6 and .8 of the length and cover a tenth each.
                // They reach 1.3 to both sides so that no gap is left at the edges.
                for (int i = 0; i < 5; i++)
                    g.Pane(band.Part(i / 5f, i / 5f + .1f, _ => -1.3f, _ => 1.3f), i % 2 == 0 ? red.Deep(.35f) : red.Light(.3f), .7f);
            }, 1, 1.8f);
        }
    }

    static void Armband(SKCanvas g)
    {
        g.Piece([(-30, -16), (30, -20), (32, 18), (-28, 22)], Palette.Coral, () => g.Pane([(8, -30), (40, -30), (40, 30), (12, 30)], "#a82a55", .6f), 1, 1.6f);
        g.Text("実行委員", 0, 7, 13.5f, SKColors.White);
    }

    static void Noren(SKCanvas g)
    {
        for (int i = 0; i < 3; i++)
        {
            // Flags are 196 wide at a step of 200, which leaves a slit of 4 between them.
            float x = -300 + i * 200;
            Cloth cloth = "#2f55b8";
            Shape flag = Shape.Smooth(
                [(x, -100, true), (x + 196, -100, true), (x + 194, 50), (x + 182, 96 + i % 2 * 26, true), (x + 96, 84 + i % 2 * 20), (x + 6, 100, true)]);
            g.Piece(flag, cloth.Base, () =>
            {
                g.Pane([(x + 130, -110), (x + 200, -110), (x + 200, 130), (x + 150, 130)], cloth.Deep, .6f);
                g.Pane([(x, -110), (x + 26, -110), (x + 18, 130), (x, 130)], cloth.Lit, .5f);
            }, 1, 2);
            // One character per flag: the string must hold at least as many characters as the loop
            // has turns, or the index throws.
            g.Text("湯気屋"[i].ToString(), x + 98, 40, 88, SKColors.White);
        }
        // The turn lays the rod flat, from x = -330 to 330, a little beyond the flags on both
        // sides. Drawn last, it covers their upper edges.
        g.At(-330, -100, () => Rod(g, 0, 660, 13, Wood), turn: -90);
    }

    static void Cushion(SKCanvas g)
    {
        Cloth cloth = "#c8507a";
        g.Piece(Shape.Smooth([(-210, 0), (-150, -34), (0, -40), (150, -34), (210, 0), (170, 46), (0, 58), (-170, 46)]), cloth.Base, () =>
        {
            g.Pane([(-210, 8), (210, 8), (210, 70), (-210, 70)], cloth.Deep, .55f);
            g.Pane([(-180, -12), (-80, -36), (0, -30), (-90, -6)], cloth.Lit, .7f);
        }, 1, 2.2f);
        foreach (int side in new[] { -1, 1 })
            g.Gem(side * 208, 2, 12, Palette.Gold);
    }

    /// <summary>Rings of sound around a fork that has been struck.</summary>
    static void Ripples(SKCanvas g)
    {
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke };
        // Outer rings get thinner and fainter, with opacity falling from .95 to .27. From a
        // seventh ring on, the opacity would be negative.
        for (int i = 0; i < 5; i++)
        {
            (line.StrokeWidth, line.Color) = (5 - i * .8f, SKColors.White.Fade(.95f - i * .17f));
            g.DrawCircle(0, 0, 60 + i * 46, line);
            for (int n = 0; n < 8; n++)
            {
                // Eight gems sit 45 degrees apart, and each ring is turned 17 degrees further so
                // that they don't line up in spokes.
                Dot p = Dot.Round(0, 0, 60 + i * 46, n * 45 + i * 17);
                g.Gem(p.X, p.Y, 8 - i, n % 2 == 0 ? Palette.Gold : Palette.Glass);
            }
        }
    }

    static void Rainbow(SKCanvas g)
    {
        SKColor[] tones = [Hex("#ff8fa0"), Hex("#ffc07a"), Hex("#fff0a0"), Hex("#a8f0b8"), Hex("#8fd0ff"), Hex("#c0a8ff")];
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 17 };
        for (int i = 0; i < tones.Length; i++)
        {
            line.Color = tones[i].Fade(.8f);
            // Each arc lies 16 further in while the stroke is 17 wide, so neighbouring bands
            // overlap by 1 and leave no gap. Starting at 180 and sweeping 180 gives the upper
            // half.
            g.DrawArc(SKRect.Create(-330 + i * 16, -330 + i * 16, 660 - i * 32, 660 - i * 32), 180, 180, false, line);
        }
    }
}

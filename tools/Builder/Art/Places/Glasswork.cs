/*
 * Breaks skies, surfaces, floors, clouds and glints into flat facets, mostly with thin white
 * seams. Sky only picks colours and leaves the geometry to Window; Panes and Floor clip to a
 * surface, lay a gradient and then cover it with tiles. Their randomness comes from a Random made
 * from the seed in each call, so the same arguments repeat the same picture. Adding, removing or
 * moving a single draw from it shifts all that follow.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The stained glass that skies and backgrounds are made of.</summary>
public static class Glasswork
{
    /// <summary>
    /// Rings of panes around a centre, every pane in one tone: small around the light, large and calm far from it.
    /// <paramref name="tone"/> gets a pane's distance from the centre, a chance number and its middle.
    /// </summary>
    public static void Window(SKCanvas g, Dot centre, float[] rings, int sectors, int seed, Func<float, float, Dot, SKColor> tone,
        float seam = 1, float seamAlpha = .3f)
    {
        var chance = new Random(seed);
        // The arrays fix each corner once. Left as lazy queries, they would draw new chance
        // numbers on every access, and neighbouring panes would no longer share corners.
        var corners = rings.Select((radius, i) => Enumerable.Range(0, sectors).Select(j =>
        {
            // Odd rings are turned by half a sector and each corner strays by up to a quarter.
            // With 18 sectors that is 10 degrees and at most 5, so corners keep their order around
            // the ring.
            float angle = (j + i % 2 * .5f + (chance.NextSingle() - .5f) * .5f) / sectors * 360;
            return Dot.Round(centre.X, centre.Y, radius * (1 + (chance.NextSingle() - .5f) * .16f), angle);
        }).ToArray()).ToArray();
        var panes = new List<Dot[]>();
        for (int i = 0; i + 1 < rings.Length; i++)
            for (int j = 0; j < sectors; j++)
            {
                Dot a = corners[i][j], b = corners[i][(j + 1) % sectors];
                // The outer corner c lies between a and b in angle. From an even ring it has the
                // same index j, as the outer ring is already turned by half a sector; from an odd
                // one it is j + 1.
                Dot c = corners[i + 1][(j + i % 2) % sectors], d = corners[i + 1][(j + i % 2 + 1) % sectors];
                // In a ring of radius 0 all corners fall on the centre, so a, b, c would have no
                // area. Sky therefore gets 18 panes in its first band and 36 in each of the other
                // seven, 270 in all.
                if (rings[i] > 0)
                    panes.Add([a, b, c]);
                panes.Add([rings[i] > 0 ? b : a, d, c]);
            }
        foreach (var pane in panes)
        {
            var middle = (pane[0] + pane[1] + pane[2]) * (1 / 3f);
            var colour = tone((middle - centre).Length, chance.NextSingle(), middle);
            g.Pane(pane, colour);
            g.Seam(pane, colour, .7f); // closes the hair gap between smoothed edges
        }
        // A second pass, because panes painted later would cover half of the seams already drawn.
        foreach (var pane in panes)
            g.Seam(pane, White, seam, seamAlpha / 2); // neighbours draw it twice
    }

    /// <summary>A sky of panes: the ramp runs outwards from the sun or moon.</summary>
    public static void Sky(SKCanvas g, Dot light, SKColor[] ramp, int seed, float step = 96, float seamAlpha = .34f, int sectors = 18) =>
        Window(g, light, [0, 90, 170, 270, 400, 560, 760, 1000, 1300], sectors, seed, (distance, chance, _) =>
        {
            // Chance moves a pane by up to .75 of a ramp step, which frays the borders between
            // tones. At distance 480 and step 96 the plain index is 5; a chance of 0 gives 4.25
            // and so 4, a chance of .9 gives 5.6 and so 6. Beyond the ramp's end the last colour
            // stays.
            int at = Math.Clamp((int)MathF.Round(distance / step + (chance - .5f) * 1.5f), 0, ramp.Length - 1);
            return ramp[at].Mix(chance > .5f ? White : Palette.Abyss, MathF.Abs(chance - .5f) * .1f);
        }, 1, seamAlpha);

    /// <summary>
    /// Covers a surface with large panes that run from one tone to another: a wall, a floor, water. Seen from afar it is one calm
    /// colour.
    /// </summary>
    public static void Panes(SKCanvas g, Shape surface, SKColor top, SKColor bottom, int seed, float size = 150, float contrast = .1f,
        float seamAlpha = .14f) => g.Inside(surface, () =>
    {
        var box = surface.Path.TightBounds;
        var chance = new Random(seed);
        // Two more cells than fit, one for each side: corners stray by .35 of a cell and odd rows
        // shift by .4, yet the outermost still lie outside the box. A width of 600 with size 150
        // gives 6 columns, from about -150 to 750.
        int columns = (int)MathF.Ceiling(box.Width / size) + 2, rows = (int)MathF.Ceiling(box.Height / size) + 2;
        var corners = new Dot[columns + 1, rows + 1];
        for (int i = 0; i <= columns; i++)
            for (int j = 0; j <= rows; j++)
                corners[i, j] = (box.Left + (i - 1 + (chance.NextSingle() - .5f) * .7f + j % 2 * .4f) * size,
                    box.Top + (j - 1 + (chance.NextSingle() - .5f) * .7f) * size);
        // The gradient lies beneath, so hairline gaps between panes show a matching colour.
        g.Pane(surface, Fill.Down(box.Top, box.Bottom, top, bottom));
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++)
            {
                Dot a = corners[i, j], b = corners[i + 1, j], c = corners[i + 1, j + 1], d = corners[i, j + 1];
                Pane([a, b, d]);
                Pane([b, c, d]);
            }

        void Pane(Dot[] pane)
        {
            // Panes at the rim have their middle outside the box, so their share of the way down
            // is clamped.
            float y = (pane[0].Y + pane[1].Y + pane[2].Y) / 3, way = Math.Clamp((y - box.Top) / box.Height, 0, 1),
                tone = chance.NextSingle() - .5f;
            var colour = top.Mix(bottom, way);
            // tone runs from -.5 to .5, so the change in lightness is at most contrast either way.
            colour = tone > 0 ? colour.Light(tone * contrast * 2) : colour.Deep(-tone * contrast * 2);
            g.Pane(pane, colour);
            g.Seam(pane, colour, .7f);
            g.Seam(pane, White, 1, seamAlpha / 2);
        }
    });

    /// <summary>A floor of glass tiles that runs towards a vanishing point: calm ground to stand on.</summary>
    public static void Floor(SKCanvas g, Shape surface, Dot vanish, SKColor far, SKColor near, int seed, float tile = 190,
        float contrast = .07f,
        float seamAlpha = .42f) => g.Inside(surface, () =>
    {
        var box = surface.Path.TightBounds;
        var chance = new Random(seed);
        // Depth is 1 at the lower edge and grows towards the vanishing point, which must lie above
        // that edge. The 8 keeps deepest finite when the surface begins at that point: with a
        // reach of 400 it ends at 50.
        float reach = box.Bottom - vanish.Y, deepest = reach / MathF.Max(8, box.Top - vanish.Y);
        float Y(float depth) => vanish.Y + reach / depth;
        float X(int column, float depth) => vanish.X + column * tile / depth;
        g.Pane(surface, Fill.Down(box.Top, box.Bottom, far, near));
        // Each row is 1.24 times as deep as the last, so rows get thinner on the canvas as they
        // recede.
        for (float depth = 1; depth < deepest; depth *= 1.24f)
        {
            float next = depth * 1.24f, way = Math.Clamp((Y((depth + next) / 2) - box.Top) / box.Height, 0, 1);
            // Counted at the far side of the row, where tiles are narrowest. With 568 to the wider
            // side, next 1.24 and tile 190 this gives 4 + 1, so 10 tiles from -5 to 4.
            int columns = (int)MathF.Ceiling(MathF.Max(box.Right - vanish.X, vanish.X - box.Left) * next / tile) + 1;
            for (int column = -columns; column < columns; column++)
            {
                Dot a = (X(column, next), Y(next)), b = (X(column + 1, next), Y(next)), c = (X(column + 1, depth), Y(depth)),
                    d = (X(column, depth), Y(depth));
                var colour = far.Mix(near, way);
                float tone = chance.NextSingle() - .5f;
                colour = tone > 0 ? colour.Light(tone * contrast * 2) : colour.Deep(-tone * contrast * 2);
                g.Pane([a, b, c, d], colour);
                if (chance.Next(3) == 0)
                    g.Pane(chance.Next(2) == 0 ? [a, b, d] : [a, b, c], White, contrast * 1.3f);
                // Only the left side, since the right one is the next tile's left.
                g.Seam([a, d], White, 1.2f, seamAlpha);
            }
            g.Seam([(box.Left, Y(depth)), (box.Right, Y(depth))], White, 1.2f, seamAlpha);
        }
    });

    /// <summary>A long flat cloud: faceted, lit from above.</summary>
    public static void Cloud(SKCanvas g, float x, float y, float width, SKColor lit, SKColor shade, int seed, float alpha = 1) =>
        g.Faded(alpha, () =>
    {
        var chance = new Random(seed);
        int n = 5 + chance.Next(3);
        // Draws a chance number on each call, so it may be asked only once per point. Where the
        // sine is 1, the crest is .072 to .168 of the width.
        float Height(int i) => width * .12f * MathF.Sin((i + .5f) / (n + 1f) * MathF.PI) * (.6f + chance.NextSingle() * .8f);
        var top = new List<Dot> { (x, y) };
        for (int i = 0; i < n; i++)
            top.Add((x + width * (i + .7f) / (n + .4f), y - Height(i)));
        top.Add((x + width, y));
        // Runs from right to left, so that it closes the outline begun by top; the shaded
        // underside below needs it reversed.
        Dot[] low = [(x + width * .82f, y + width * .025f), (x + width * .2f, y + width * .02f)];
        g.Pane([.. top, .. low], lit);
        for (int i = 1; i + 1 < top.Count; i++)
            if (i % 2 == seed % 2)
                g.Pane([top[i], top[i + 1], (top[i].X * .5f + top[i + 1].X * .5f, y + width * .015f)], shade, .55f);
        g.Pane([(x, y), .. low.Reverse(), (x + width, y), (x + width * .55f, y - width * .02f)], shade, .8f);
    });

    /// <summary>Bright splinters that lie on water, longer and thicker the nearer they are.</summary>
    public static void Slivers(SKCanvas g, float horizon, float bottom, float width, float light, int seed, SKColor colour, int count = 46)
    {
        var chance = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            // The power crowds splinters towards the horizon: halfway through the count, near is
            // only about .31.
            float near = MathF.Pow(i / (float)count, 1.7f), y = horizon + 4 + near * (bottom - horizon);
            float length = 40 + chance.NextSingle() * 220 * (.5f + near), thick = .8f + near * 3;
            // About half gather within 150 of the light, the others fall anywhere across the
            // width.
            float x = (chance.NextSingle() < .5f ? light + (chance.NextSingle() - .5f) * 300 : chance.NextSingle() * width) - length / 2;
            g.Pane([(x, y), (x + length / 2, y - thick), (x + length, y), (x + length / 2, y + thick)], i % 4 == 0 ? White : colour,
                .14f + chance.NextSingle() * .34f);
        }
    }

    /// <summary>Draws upside down below the line y, the way still water shows it.</summary>
    public static void Mirrored(SKCanvas g, float y, Action draw)
    {
        g.Save();
        // Together with the flip this sends a height p to 2 * y - p: with y at 300, 280 lands on
        // 320 and 300 stays.
        g.Translate(0, 2 * y);
        g.Scale(1, -1);
        draw();
        g.Restore();
    }
}

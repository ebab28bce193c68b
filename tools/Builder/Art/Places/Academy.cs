/*
 * Paints an island school from flat panes, back to front, so that later panes hide what stands
 * behind them. Draw sets up a local frame with its origin at the middle of the waterline and y
 * falling as things rise, then works down three tiers whose feet lie at y -62, -32 and 0. On each
 * tier the towers and trees come first, then the terrace that carries them, then the stairs. The
 * helpers share the colours that the fields took from one hour, and its lamps add lit windows, lit
 * arches and the lighthouse beams.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>The terraced island with the school, seen from the sea. Its base line lies at y 0, its middle at x 0, about 560 wide.</summary>
public sealed class Academy(Hour hour)
{
    /// <summary>Where the heaven mirror stands: an open ring on the summit that frames the sun or the moon.</summary>
    public const float MirrorY = -196, MirrorRadius = 74;

    /// <summary>
    /// Worked out once at construction, so an Academy belongs to one hour. With lamps burning, the
    /// window yellow is taken straight from its hex value and not tinted by the hour.
    /// </summary>
    readonly SKColor wall = hour["#f7fbff"], wallDim = hour.Dim("#f2f6ff"), roof = hour["#62d2ea"], roofDim = hour.Dim("#6fd8f2"),
        green = hour["#62bfa6"], greenDim = hour.Dim("#5fc0b0"), leaf = hour["#3fa98c"], leafDim = hour.Dim("#3f9f92"),
        window = hour.Lamps > 0 ? Tone.Hex("#ffe39a") : hour.Dim("#7fb4ea");

    public void Draw(SKCanvas g, float x, float y, float scale, bool mirror = true) => g.At(x, y, () =>
    {
        // The ring reaches down to y -122, so it has to come before the summit towers, which hide
        // its foot.
        if (mirror)
            Mirror(g, 0, MirrorY, MirrorRadius);
        Tower(g, -72, -84, 26, 66, .9f);
        Tower(g, 44, -84, 30, 78, .9f, true);
        Tower(g, -30, -84, 24, 26, .5f);
        Tower(g, 2, -84, 26, 30, .5f, true);
        Trees(g, -104, -84, 3, 7);
        Trees(g, 78, -84, 3, 6);
        // The rim lies at -62 - 24 = -86 while the towers above stand at -84, so the terrace
        // covers their lowest 2 units and no gap shows. The other two tiers keep the same overlap;
        // move a tier's y and its towers together.
        Terrace(g, -112, 104, -62, 24, .6f);
        Stairs(g, -8, -84, 16, 22);

        Tower(g, -142, -60, 24, 54, 1);
        Tower(g, -112, -60, 32, 30, .6f);
        Tower(g, 84, -60, 24, 40, .9f, true);
        Tower(g, 112, -60, 18, 62, 1.1f, true);
        Tower(g, -50, -60, 36, 22, .3f);
        Tower(g, 18, -60, 40, 26, .3f, true);
        Trees(g, -76, -60, 4, 8);
        Trees(g, 60, -60, 3, 8);
        Trees(g, -172, -60, 3, 7);
        Terrace(g, -182, 158, -32, 30, .55f);
        Stairs(g, 8, -60, 18, 28);

        Tower(g, -206, -30, 18, 36, 1);
        Tower(g, -184, -30, 34, 22, .4f);
        Tower(g, -92, -30, 50, 20, .26f);
        Tower(g, 60, -30, 56, 22, .26f, true);
        Tower(g, 158, -30, 26, 44, .9f, true);
        Tower(g, 190, -30, 16, 26, .9f, true);
        Trees(g, -142, -30, 5, 9);
        Trees(g, -36, -30, 3, 8);
        Trees(g, 120, -30, 4, 9);
        Terrace(g, -246, 232, 0, 32, .58f);
        Stairs(g, -12, -30, 22, 30);

        g.Pane([(-300, 0), (-288, -9), (-250, -11), (-240, 0)], green);
        g.Pane([(246, 0), (256, -13), (292, -9), (306, 0)], greenDim);
        Lighthouse(g, 272, -10);
        // The pier where the ferry lands.
        g.Pane([(-318, -3), (-244, -4), (-244, -1), (-318, 0)], hour["#d8a878"]);
        for (int i = 0; i < 5; i++)
            g.Pane(Shape.Box(-314 + i * 16, -6, 2, 7), hour.Dim("#b07850"));
    }, scale);

    /// <summary>A tower is a cut crystal: lit wall, shaded wall, slanted glass head, windows.</summary>
    void Tower(SKCanvas g, float x, float y, float w, float h, float slope, bool flip = false)
    {
        // Turns a share of the width into x, counted from the right when flipped. For x 44 and w
        // 30, flipped, q 0 gives 74, q .6 gives 56 and q 1 gives 44.
        float X(float q) => flip ? x + w - q * w : x + q * w;
        const float Edge = .6f;
        // Smaller y is higher. The first tower (y -84, w 26, h 66, slope .9) has its eaves at
        // -150, its tip at -173.4, its far corner at about -159.8 and 17.58 units of glass.
        float eaves = y - h, top = eaves - slope * w, far = eaves - slope * w * .42f, glass = h * .16f + slope * w * .3f;
        // Flipping mirrors the shape but not the light: the colours swap too, so the left face
        // stays the bright one.
        var (near, side) = flip ? (wallDim, wall) : (wall, wallDim);
        g.Pane([(X(0), y), (X(0), eaves), (X(Edge), top), (X(Edge), y)], near);
        g.Pane([(X(Edge), y), (X(Edge), top), (X(1), far), (X(1), y)], side);
        g.Pane([(X(0), eaves + glass), (X(0), eaves), (X(Edge), top), (X(Edge), top + glass * 1.5f)], flip ? roofDim : roof);
        g.Pane([(X(Edge), top + glass * 1.5f), (X(Edge), top), (X(1), far), (X(1), far + glass)], flip ? roof : roofDim);
        g.Pane([(X(0), eaves), (X(Edge), top), (X(Edge * .4f), eaves + glass * .4f)], roof.Light(.6f), .7f);
        // Rows are half a width apart and the cast rounds down: 48.42 / 13 gives 3 for the first
        // tower. A low, wide one, such as w 50 and h 20, gets 0 and stays without windows.
        int rows = (int)((h - glass) / (w * .5f));
        for (int i = 0; i < rows; i++)
            for (int column = 0; column < 2; column++)
            {
                float wy = y - (h - glass) + w * .2f + i * w * .5f, q = column == 0 ? .14f : .36f;
                // A fixed pattern instead of chance, so a tower looks the same at every drawing.
                // In the first four rows it picks the right window of row 0 and the left one of
                // row 3.
                bool dark = (i * 3 + column) % 4 == 1;
                g.Pane([(X(q), wy), (X(q + .12f), wy - w * .03f), (X(q + .12f), wy + w * .22f), (X(q), wy + w * .22f)], window,
                    dark ? .35f : 1);
            }
        g.Seam([(X(0), y), (X(0), eaves), (X(Edge), top), (X(1), far), (X(1), y)], White, .6f, .55f);
        g.Seam([(X(Edge), top), (X(Edge), y)], White, .6f, .5f);
    }

    void Terrace(SKCanvas g, float left, float right, float y, float h, float corner)
    {
        // The foot of the corner between the bright and the shaded face: -112 + 216 * .6 = 17.6 on
        // the top tier.
        float middle = left + (right - left) * corner;
        g.Pane([(left, y), (left + 14, y - h), (right - 10, y - h), (right, y)], green);
        g.Pane([(middle, y), (middle - 10, y - h), (right - 10, y - h), (right, y)], greenDim);
        g.Pane([(left + 14, y - h), (right - 10, y - h), (right - 9, y - h + 2.4f), (left + 12, y - h + 2.4f)], White, .8f);
        // Arches stay on the bright face, since the loop ends before one would reach the corner.
        // On the top tier x runs -84, -58, -32, -6.
        for (float x = left + 28; x + 16 < middle; x += 26)
            g.Pane([(x, y), (x, y - h * .42f), (x + 6, y - h * .62f), (x + 12, y - h * .42f), (x + 12, y)], greenDim, .8f);
        // Same start and limit as the arches but three times the step, 78 against 26, so the light
        // falls exactly into every third arch.
        if (hour.Lamps > 0)
            for (float x = left + 28; x + 16 < middle; x += 78)
                g.Pane([(x + 2, y), (x + 2, y - h * .38f), (x + 6, y - h * .54f), (x + 10, y - h * .38f), (x + 10, y)], window,
                    .8f * hour.Lamps);
    }

    void Stairs(SKCanvas g, float x, float y, float w, float h)
    {
        g.Pane([(x, y), (x + w, y), (x + w + 4, y + h), (x - 4, y + h)], wall);
        // Treads widen by .18 a unit to follow sides that flare by a fixed 4: at h 22 that comes
        // to 3.96. A much taller flight would need another factor.
        for (float step = 2; step < h; step += 4)
            g.Pane([(x - step * .18f, y + step), (x + w + step * .18f, y + step), (x + w + step * .18f + .3f, y + step + 1.5f),
                (x - step * .18f - .3f, y + step + 1.5f)], wallDim, .8f);
    }

    void Trees(SKCanvas g, float x, float y, int count, float size)
    {
        for (int i = 0; i < count; i++)
        {
            // The remainder runs 0, 1, 2 and repeats, so size 7 gives heights 9.1, 11.55 and 14.
            // Trees are 1.2 sizes wide but .95 apart, and so overlap into a grove.
            float h = size * (1.3f + i * 7 % 3 * .35f), at = x + i * size * .95f;
            g.Pane([(at - size * .6f, y), (at - size * .3f, y - h * .7f), (at, y - h), (at, y)], leaf);
            g.Pane([(at, y), (at, y - h), (at + size * .34f, y - h * .6f), (at + size * .6f, y)], leafDim);
        }
    }

    void Lighthouse(SKCanvas g, float x, float y)
    {
        if (hour.Lamps > 0)
        {
            // The beams weaken with the lamps and fade out 10 units before their panes end, which
            // keeps the cut edge from showing. They come before the tower so that it stands in
            // front of them.
            var light = hour.Lamp.Fade(.55f * hour.Lamps);
            g.Pane([(x, y - 43), (x + 230, y - 72), (x + 230, y - 30)], Fill.Along((x, 0), (x + 220, 0), light, hour.Lamp.Fade(0)));
            g.Pane([(x, y - 43), (x - 180, y - 60), (x - 180, y - 32)], Fill.Along((x, 0), (x - 170, 0), light, hour.Lamp.Fade(0)));
        }
        g.Pane([(x - 7, y), (x - 4.5f, y - 38), (x, y - 38), (x, y)], wall);
        g.Pane([(x, y), (x, y - 38), (x + 4.5f, y - 38), (x + 7, y)], wallDim);
        g.Pane([(x - 6, y - 14), (x - 5.2f, y - 24), (x + 5.2f, y - 24), (x + 6, y - 14)], hour["#e8667c"], .9f);
        g.Pane(Shape.Box(x - 3.4f, y - 46, 6.8f, 8), hour.Lamps > 0 ? hour.Lamp : roof);
        g.Pane([(x - 5.4f, y - 46), (x, y - 53), (x + 5.4f, y - 46)], hour["#e8667c"]);
        g.Pane(Shape.Box(x - 6, y - 39, 12, 1.6f), White, .9f);
        if (hour.Lamps > 0)
            g.Glow(x, y - 42, 22, hour.Lamp, .8f * hour.Lamps);
    }

    public void Mirror(SKCanvas g, float x, float y, float radius)
    {
        const int Count = 20;
        // Takes a float so that i + .5 finds the middle of a segment. The offset 3 must match the
        // one given to Shape.Ring below, or the seams leave the corners of the panes.
        Dot At(float i, float r) => Dot.Round(x, y, r, i * 360 / Count + 3);
        // Four tones go evenly into 20 segments, so the pattern closes without a break.
        SKColor[] tones = [wall, roof, wall, wallDim];
        for (int i = 0; i < Count; i++)
        {
            g.Pane([At(i, radius), At(i + 1, radius), At(i + 1, radius * .8f), At(i, radius * .8f)], tones[i % 4]);
            g.Pane([At(i, radius), At(i + 1, radius), At(i + .5f, radius * .9f)], White, .45f);
        }
        g.Seam(Shape.Ring(x, y, radius, Count, 3), White, 1);
        g.Seam(Shape.Ring(x, y, radius * .8f, Count, 3), White, 1);
        for (int i = 0; i < 4; i++)
        {
            var at = Dot.Round(x, y, radius * 1.12f, i * 90 + 9);
            Lights.Mote(g, at.X, at.Y, radius * .06f, hour.Glow);
        }
    }
}

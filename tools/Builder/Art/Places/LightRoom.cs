/*
 * Paints a glazed lamp room in four layers: sky and sea, the iron cage with its floor, the beams
 * with the lens, and the stair. The lens, beams, gears and stair receive hour.ByFire, which turns
 * the room colours warm only when Lamps reaches 1; the cage keeps the plain hour. Beams and
 * TheLens share the Lens point, so they move together. The arena repaints the first layer lower
 * down, adds the cage, and sets a smaller lens and a pair of gears before it.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>古い灯台: a round room of glass around the great lens, over a winding stair.</summary>
public sealed class LightRoom : Place
{
    /// <summary>
    /// Centre of the bull's eye. The pedestal takes only x from it and stands at fixed heights, so
    /// a change of y would stretch or part the two.
    /// </summary>
    static readonly Dot Lens = (826, 250);

    public override string Id => "area_light";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g => SkyAndSea(g, hour, 352, (560, 232), 47, 40, () =>
        {
            Glasswork.Cloud(g, 40, 236, 270, hour["#ffffff"], hour.Sky[4], 3, .9f);
            Glasswork.Cloud(g, 900, 312, 300, hour["#ffffff"], hour.Sky[4], 9, .9f);
        }));
        // What stands near the lamp is warm, the iron cage belongs to the night.
        yield return new(.35f, g => Cage(g, hour));
        // The beams come first so that the lens covers the place where they begin.
        yield return new(.6f, g =>
        {
            Beams(g, hour.ByFire);
            TheLens(g, hour.ByFire);
        });
        yield return new(.9f, g => Stair(g, hour.ByFire));
    }

    /// <summary>
    /// First() relies on the sky being the first layer. Shifted by 70, its horizon moves from 352
    /// to 422.
    /// </summary>
    public override Arena Arena(Hour hour) => new(488, g =>
    {
        g.At(0, 70, () => Layers(hour).First().Draw(g));
        Cage(g, hour);
    }, floor => floor.Rays(["#b4c2ee", "#a4b2e4", "#bccaf2"], "#d8a45c"))
    {
        // Here the shift is already in scaled units: the pedestal's foot, at y 560 under Lens.X,
        // lands on the origin after scaling by .53. Gears is drawn around the origin and needs no
        // shift.
        Things =
        [
            new(540, 330, 300, g => g.At(-Lens.X * .53f, -560 * .53f, () => TheLens(g, hour.ByFire), .53f)),
            new(88, 150, 100, g => g.At(0, 0, () => Gears(g, hour.ByFire), .76f), IsNear: true),
        ],
    };

    /// <summary>The bars of the room; between them nothing but sky.</summary>
    static void Cage(SKCanvas g, Hour hour)
    {
        // Both lists are read by the same index, one pair for each bar, and Sag divides by the
        // last index, 6. Adding a bar means changing all three.
        float[] feet = [-60, 150, 392, 640, 884, 1070, 1200], heads = [140, 264, 420, 590, 760, 900, 1010];
        // Roof ribs meet above the lamp.
        g.Pane([(Left, Top), (Right, Top), (Right, -6), (1010, 44), (590, 60), (140, 44), (Left, 4)], hour.RoomDim("#5a6fb0"));
        for (int i = 0; i + 1 < heads.Length; i++)
            g.Pane([(heads[i], 44 + Sag(i)), (heads[i + 1], 44 + Sag(i + 1)), (590, -120)],
                i % 2 == 0 ? hour.Room("#7f93d0") : hour.RoomDim("#8fa3dc"), .9f);
        // Runs out along the heads and back over the same points, so the line ends where it began.
        // On the way back i counts from the right, hence the turned index: i = 1 is x 900 with
        // Sag(5).
        g.Seam([.. heads.Select((x, i) => new Dot(x, 44 + Sag(i))), .. heads.Reverse().Select((x, i) =>
            new Dot(x, 44 + Sag(heads.Length - 1 - i)))], White, 3, .8f);
        for (int i = 0; i < feet.Length; i++)
        {
            // The feet follow a shallow arc: 470 at x -60 and 1200, up to 486 midway at 570. The
            // floor and parapet are painted later and cover these ends.
            float top = 44 + Sag(i), foot = 470 + 16 * MathF.Sin((feet[i] + 60) / 1260 * MathF.PI);
            g.Pane([(heads[i] - 5, top), (heads[i] + 5, top), (feet[i] + 9, foot), (feet[i] - 9, foot)], hour.RoomDim("#6478b8"));
            g.Pane([(heads[i] - 5, top), (heads[i] - 1, top), (feet[i] - 2, foot), (feet[i] - 9, foot)], hour.Room("#b9c8ee"));
        }
        g.Seam(Shape.Smooth([(Left, 214), (300, 232), (590, 238), (900, 230), (Right, 206)], false), hour.RoomDim("#6478b8"), 6);
        g.Seam(Shape.Smooth([(Left, 212), (300, 230), (590, 236), (900, 228), (Right, 204)], false), White, 1.4f, .8f);
        // The parapet and the floor of iron and glass.
        Dot[] floor = [(Left, 452), (300, 482), (590, 490), (900, 480), (Right, 446), (Right, Bottom), (Left, Bottom)];
        Glasswork.Floor(g, floor, (590, 330), hour.Room("#a4b2e4"), hour.RoomAt("#6f7cc4", .4f), 5, 200, .09f);
        g.Pane([(Left, 428), (300, 458), (590, 466), (900, 456), (Right, 422), (Right, 450), (900, 484), (590, 494), (300, 486),
            (Left, 456)], hour.Room("#d8a45c"));
        g.Pane([(590, 466), (900, 456), (Right, 422), (Right, 450), (900, 484), (590, 494)], hour.RoomDim("#c08a4c"), .8f);
        g.Seam(Shape.Smooth([(Left, 428), (300, 458), (590, 466), (900, 456), (Right, 422)], false), White, 2, .9f);

        // Dip of the roof edge at bar i: 0 at the outer bars, 8 at the second, 16 at the middle
        // one.
        float Sag(int i) => 16 * MathF.Sin(i / 6f * MathF.PI);
    }

    static void Beams(SKCanvas g, Hour hour)
    {
        // With Lamps at 0 there are no beams at all; otherwise their strength grows with it, so
        // the left one starts at .43 at dusk and .62 at night.
        if (hour.Lamps == 0)
            return;
        var (x, y) = (Lens.X, Lens.Y);
        g.Pane([(x, y - 10), (Left, y - 150), (Left, y - 40), (x, y + 16)],
            Fill.Along((x, y), (Left, y - 90), hour.Lamp.Fade(.62f * hour.Lamps), hour.Lamp.Fade(0)));
        g.Pane([(x, y - 16), (Right, y + 10), (Right, y + 120), (x, y + 16)],
            Fill.Along((x, y), (Right, y + 60), hour.Lamp.Fade(.6f * hour.Lamps), hour.Lamp.Fade(0)));
    }

    /// <summary>What is left over from the last repair of the clockwork.</summary>
    static void Gears(SKCanvas g, Hour hour)
    {
        // Back to front for each gear: a darker copy set off by (3, 2) as its thickness, the
        // toothed face, a dark ring, the bright edge and the hub. The second gear overlaps the
        // first.
        foreach (var (x, y, size, colour) in new[] { (-22f, -40f, 44f, "#e6b05e"), (34, -24, 27, "#f2c078") })
        {
            g.Pane(Shape.Star(x + 3, y + 2, size, size * .8f, 12), hour.RoomDim("#a8743a"));
            g.Pane(Shape.Star(x, y, size, size * .8f, 12), hour.Room(colour));
            g.Pane(Shape.Ring(x, y, size * .55f, 12), hour.RoomDim("#b8843f"));
            g.Seam(Shape.Star(x, y, size, size * .8f, 12), White, 1.6f, .8f);
            g.Pane(Shape.Ring(x, y, size * .2f, 8), hour.Room("#fff0c8"));
        }
        g.Pane([(-68, 2), (0, -1), (64, 2), (0, 5)], White, .7f);
    }

    static void TheLens(SKCanvas g, Hour hour)
    {
        var (x, y) = (Lens.X, Lens.Y);
        // The lens glows by day too, at .45; dusk gives .7 and night 1.
        float burn = MathF.Max(.45f, hour.Lamps);
        g.Glow(x, y, 300, hour.Lamp, burn);
        // Pedestal with the clockwork that turns the lens once in twelve seconds.
        g.Pane([(x - 86, 540), (x - 60, 428), (x + 60, 428), (x + 86, 540)], hour.RoomDim("#b8843f"));
        g.Pane([(x - 86, 540), (x - 60, 428), (x - 4, 428), (x - 10, 540)], hour.Room("#e6b05e"));
        g.Pane([(x - 108, 560), (x - 86, 536), (x + 86, 536), (x + 108, 560)], hour.Room("#c8924a"));
        g.Pane(Shape.Star(x, 484, 34, 27, 12), hour.Room("#fff0c8"));
        g.Pane(Shape.Ring(x, 484, 18, 12), hour.RoomDim("#a8743a"));
        g.Pane(Shape.Ring(x, 484, 7), White, .9f);
        // Prisms above and below, narrowing like a hive.
        SKColor[] glass = [Tone.Hex("#fffdf2"), Tone.Hex("#ffefc0"), Tone.Hex("#d6f6fa"), Tone.Hex("#ffdc8c"), Tone.Hex("#a8e6f2"),
            Tone.Hex("#fff6d8"), Tone.Hex("#f7c468")];
        for (int i = 0; i < 5; i++)
            foreach (int way in new[] { -1, 1 })
            {
                // Five tiers each way from the centre, 14 high with a slit of 3 between them. Half
                // the width shrinks faster the further out: 104 at i = 0, 40.8 at i = 4, which
                // keeps them within the frame.
                float near = y + way * (92 + i * 17), far = near + way * 14, wide = 104 - i * i * 3.2f - i * 3, narrow = wide - 7;
                for (int j = 0; j < 6; j++)
                {
                    // a and b are shares of the half width, so six panes run from -1 to 1 and
                    // slant inwards with the tier.
                    float a = -1 + j / 3f, b = a + 1 / 3f;
                    g.Pane([(x + a * wide, near), (x + b * wide, near), (x + b * narrow, far), (x + a * narrow, far)],
                        glass[(i * 2 + j * 3 + (way > 0 ? 1 : 0)) % 7], .96f);
                }
                g.Seam([(x - wide, near), (x + wide, near), (x + narrow, far), (x - narrow, far)], White, 1.4f, .9f);
            }
        // The bull's eye.
        g.Pane(Shape.Ring(x, y, 108, 16), "#ffe6a8");
        float[] rings = [108, 90, 73, 57, 41, 24];
        // Each pair of neighbouring radii makes a band of 16 facets, 22.5 degrees wide. The last
        // radius, 24, stays open for the white core drawn later.
        for (int r = 0; r + 1 < rings.Length; r++)
            for (int i = 0; i < 16; i++)
            {
                Dot a = Dot.Round(x, y, rings[r], i * 22.5f), b = Dot.Round(x, y, rings[r], i * 22.5f + 22.5f),
                    c = Dot.Round(x, y, rings[r + 1], i * 22.5f + 22.5f), d = Dot.Round(x, y, rings[r + 1], i * 22.5f);
                g.Pane([a, b, c, d], glass[(i * 3 + r * 2) % 7]);
            }
        foreach (float radius in rings)
            g.Seam(Shape.Ring(x, y, radius, 16), White, 1.3f, .9f);
        g.Glow(x, y, 70, White, .9f);
        g.Pane(Shape.Ring(x, y, 22, 8), White);
        // Its bronze frame.
        Dot[] frame = [(x - 112, y - 90), (x - 36, y - 186), (x + 36, y - 186), (x + 112, y - 90), (x + 112, y + 90), (x + 40, y + 178),
            (x - 40, y + 178), (x - 112, y + 90)];
        g.Seam(frame, hour.RoomDim("#a8743a"), 9);
        g.Seam(frame, hour.Room("#f2c078"), 5);
        g.Pane([(x - 40, y - 186), (x, y - 222), (x + 40, y - 186)], hour.Room("#e6b05e"));
        g.Pane([(x, y - 222), (x + 40, y - 186), (x, y - 186)], hour.RoomDim("#b8843f"));
        Motes(g, hour, 3, 14, x - 250, y - 170, x + 240, y + 200);
    }

    /// <summary>A hundred and twenty steps end here.</summary>
    static void Stair(SKCanvas g, Hour hour)
    {
        g.Pane([(Left, 516), (96, 528), (214, 570), (250, 640), (250, Bottom), (Left, Bottom)], hour.RoomDim("#2f3a78"));
        for (int i = 0; i < 6; i++)
        {
            // Steps go down by 22 and lose 36 in width: the first reaches x 236, the sixth 56. The
            // added i * 4 lowers the outer end more each time, so they fan out.
            float y = 540 + i * 22, w = 236 - i * 36;
            g.Pane([(Left, y + i * 4), (w, y + 12), (w - 26, y + 24), (Left, y + 15 + i * 4)], hour.Room("#c9d2ee"));
            g.Pane([(Left, y + 15 + i * 4), (w - 26, y + 24), (w - 26, y + 32), (Left, y + 23 + i * 4)], hour.RoomDim("#8a98cc"));
        }
        Dot[] rail = [(Left, 428), (70, 436), (168, 470), (238, 540), (262, 640), (264, Bottom)];
        for (int i = 0; i < 9; i++)
        {
            // Nine posts from x -20 to 256. The square makes their tops drop faster to the right,
            // 430 at first and 580 at last; rail is a separate list of points, so reshape both
            // together.
            float t = i / 8f, x = -20 + t * 276, top = 430 + t * t * 150;
            g.Seam([(x, top), (x, top + 92)], hour.RoomDim("#a8743a"), 4);
        }
        g.Seam(Shape.Smooth(rail, false), hour.RoomDim("#a8743a"), 12);
        g.Seam(Shape.Smooth([.. rail.Select(p => p - new Dot(1, 2))], false), hour.Room("#f2c078"), 7);
        g.Seam(Shape.Smooth([.. rail.Select(p => p - new Dot(2, 4))], false), White, 1.6f, .8f);
    }
}

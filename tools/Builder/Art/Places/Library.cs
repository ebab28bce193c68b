/*
 * Paints a flooded library in three layers, back to front: the hall with its water, slanting
 * light, then a ladder and a pile of books. Hall draws the end window before the shelf walls, and
 * Water calls Hall again to get its reflection. The arena reuses the same painters with a higher
 * foot for the near shelves, and takes the light from Layers by position. Nothing is stored
 * between calls: the hour passed in decides the colours, and fixed seeds bring back the same
 * books.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>汐入り図書室: high shelves, a ladder, slanting light, and a little of the sea on the floor.</summary>
public sealed class Library : Place
{
    const float Floor = 420;
    static readonly string[] Spines = ["#e0566c", "#f2a65c", "#5fb0a8", "#4f78c8", "#8a6ad0", "#ffd98a", "#f7efe0", "#3f8fb0", "#d87aa8",
        "#6fa86c"];

    public override string Id => "area_library";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g =>
        {
            Hall(g, hour);
            Water(g, hour);
        });
        // Arena fetches this layer with ElementAt(1), so it has to stay second in the sequence.
        yield return new(.4f, g =>
        {
            Beam(g, hour, (534, 120), (608, 48), (430, 560), (180, 560), .42f);
            Beam(g, hour, (618, 48), (690, 120), (700, 600), (500, 600), .34f);
            Motes(g, hour, 5, 26, 250, 80, 800, 430);
        });
        yield return new(.7f, g =>
        {
            Ladder(g, hour);
            Pile(g, hour);
        });
    }

    /// <summary>
    /// The near shelves stop at 376, the arena's own floor line, instead of 470. Water still
    /// mirrors the hall with the default foot.
    /// </summary>
    public override Arena Arena(Hour hour) => new(376, g =>
    {
        Hall(g, hour, 376);
        Water(g, hour);
        Layers(hour).ElementAt(1).Draw(g);
    }, floor =>
    {
        floor.Tiles(["#a9c0f0", "#8fa8e4"]);
        floor.Ripples(90, 4);
    })
    {
        // Ladder and Pile paint at their places in the full picture, so the inner shift brings
        // their feet to the origin before the outer call scales them. The ladder's foot at (930,
        // 532) lands on (0, -4); the bottom book spans 40 to 170, so 105 is its middle.
        Things =
        [
            new(486, 190, 300, g => g.At(0, 0, () => g.At(-930, -536, () => Ladder(g, hour)), .84f, flip: true)),
            new(90, 170, 110, g => g.At(0, 0, () => g.At(-105, -522, () => Pile(g, hour)), .68f), IsNear: true),
        ],
    };

    /// <param name="foot">How far down the near shelves reach.</param>
    static void Hall(SKCanvas g, Hour hour, float foot = 470)
    {
        Glasswork.Panes(g, Shape.Box(Left, Top, Width + 2 * Over, Floor - Top), hour.RoomAt("#b8c4f0", .9f), hour.RoomAt("#8f8cd0", .6f),
            15, 170, .08f, .28f);
        // The tall window at the end.
        Dot[] window = [(528, 110), (612, 26), (696, 110), (696, 330), (528, 330)];
        g.Glow(612, 170, 280, hour.Lamps == 1 ? Tone.Hex("#9fd8ff") : hour.Glow, .8f);
        View(g, hour, window, (612, 130), 41, 300);
        g.Inside(window, () =>
        {
            SKColor[] stain = [Tone.Hex("#8fe9f5"), Tone.Hex("#ffd98a"), Tone.Hex("#ff9ab4"), Tone.Hex("#a58bff")];
            // Twelve wedges of 30 degrees close the circle, and the four colours come round three
            // times.
            for (int i = 0; i < 12; i++)
                g.Pane([(612, 110), Dot.Round(612, 110, 70, i * 30), Dot.Round(612, 110, 70, i * 30 + 30)], stain[i % 4], .5f);
            g.Seam(Shape.Ring(612, 110, 70, 12), White, 2, .9f);
            g.Seam(Shape.Ring(612, 110, 26, 12), White, 2, .9f);
        });
        g.Seam([(612, 30), (612, 330)], hour.Room("#d8c4e8"), 5);
        g.Seam([(528, 190), (696, 190)], hour.Room("#d8c4e8"), 5);
        g.Seam([(528, 260), (696, 260)], hour.Room("#d8c4e8"), 5);
        g.Seam(window, hour.RoomDim("#6a5a9c"), 15);
        g.Seam(window, hour.Room("#e8dcf5"), 9);
        // Shelves recede to both sides: one plane each, drawn in its own perspective.
        Shelves(g, hour, 500, 146, 330, 300, 30, 372, 8, 5);
        // Starts on the near edge of the wall before it (300, 30, 372), so both meet in one
        // corner. The right side shares 906 in the same way; move one edge and its partner must
        // follow.
        Shelves(g, hour, 300, 30, 372, Left - 60, -130, foot, 13, 9);
        Shelves(g, hour, 724, 146, 330, 906, 30, 372, 8, 7);
        Shelves(g, hour, 906, 30, 372, Right + 60, -130, foot, 13, 3);
    }

    /// <summary>A shelf wall from a far edge (x, top, bottom) to a near one.</summary>
    static void Shelves(SKCanvas g, Hour hour, float farX, float farTop, float farBottom, float nearX, float nearTop, float nearBottom,
        int books, int seed)
    {
        // The fixed seed is what makes the reflection show the same books, since Water paints the
        // hall a second time. Adding, dropping or reordering a draw from it changes the books that
        // follow.
        var chance = new Random(seed);
        bool left = nearX < farX;
        const int Rows = 5;
        // Maps a place on the wall to the picture: along runs from the far edge (0) to the near
        // one (1), up from the bottom (0) to the top (1). On the first wall, At(.5, .5) has x 400,
        // top 88 and bottom 351, which gives (400, 219.5).
        Dot At(float along, float up)
        {
            float x = farX + (nearX - farX) * along, top = farTop + (nearTop - farTop) * along,
                bottom = farBottom + (nearBottom - farBottom) * along;
            return (x, bottom + (top - bottom) * up);
        }
        g.Pane([At(0, 0), At(0, 1), At(1, 1), At(1, 0)], hour.RoomDim("#5a4688"));
        for (int row = 0; row < Rows; row++)
        {
            // Each row takes a fifth of the height. Books are at most .98 of room, about .147, so
            // they end below the next board, whose underside is .175 above low.
            float low = row / (float)Rows + .02f, room = 1f / Rows - .05f, at = .02f;
            for (int i = 0; at < .96f; i++)
            {
                // Widths vary from half to one and a half times .9 / books, so a row holds roughly
                // that many: with 8 books, .056 to .169 of the wall.
                float wide = (.5f + chance.NextSingle()) * .9f / books, high = room * (.68f + chance.NextSingle() * .3f);
                string colour = Spines[chance.Next(Spines.Length)];
                // One chance in eleven leaves a gap. The place still advances by the width already
                // drawn.
                if (chance.Next(11) > 0)
                {
                    float end = Math.Min(.98f, at + wide * .92f);
                    // The left wall is the brighter one, and rows darken upwards: .95 down to .83
                    // on the left, .62 down to .50 on the right.
                    float light = (left ? .95f : .62f) - row * .03f;
                    g.Pane([At(at, low), At(at, low + high), At(end, low + high), At(end, low)], hour.RoomAt(colour, light));
                    g.Pane([At(at, low + high * .72f), At(at, low + high * .8f), At(end, low + high * .8f), At(end, low + high * .72f)],
                        White, .45f);
                    if (i % 3 == 0)
                        g.Pane([At(end, low), At(end, low + high), At((at + end) / 2, low)], hour.RoomDim(colour), .5f);
                }
                at += wide;
            }
            g.Pane([At(0, low - .025f), At(0, low), At(1, low), At(1, low - .025f)], hour.Room("#d8a47c"));
            g.Seam([At(0, low), At(1, low)], White, 1.2f, .6f);
        }
        g.Seam([At(0, 1), At(1, 1)], hour.Room("#f2cba0"), 7);
        g.Seam([At(1, 0), At(1, 1)], hour.Room("#f2cba0"), 11);
        g.Seam([At(0, 0), At(0, 1)], hour.RoomDim("#a8765c"), 5);
    }

    /// <summary>Still water a hand deep. The lowest shelf belongs to the sea.</summary>
    static void Water(SKCanvas g, Hour hour)
    {
        Dot[] water = [(500, 334), (724, 334), (906, 376), (Right, 430), (Right, Bottom), (Left, Bottom), (Left, 430), (300, 376)];
        g.Inside(water, () =>
        {
            // Mirrors Hall alone; a call to Water in here would never end.
            Glasswork.Mirrored(g, 372, () => Hall(g, hour));
            // Laid over the reflection and thicker towards the viewer, from .4 to .92, so the
            // mirrored shelves sink away in the foreground.
            g.Pane(Shape.Box(Left, 320, Width + 2 * Over, 400), Fill.Down(330, Bottom, hour.RoomAt("#8fd0f0", .8f).Fade(.4f),
                hour.RoomAt("#4f78c8", .6f).Fade(.72f), hour.RoomDim("#3a4aa0").Fade(.92f)));
            Glasswork.Slivers(g, 336, Bottom, Width, 612, 7, hour.Lamps == 1 ? Tone.Hex("#9fe6fa") : White, 40);
        });
        g.Seam(water, White, 1.6f, .7f);
        // A paper boat somebody folded from an overdue notice.
        g.At(730, 446, () =>
        {
            g.Pane([(-30, -4), (30, -4), (18, 12), (-18, 12)], hour.Room("#ffffff"));
            g.Pane([(0, -4), (30, -4), (18, 12), (0, 12)], hour.RoomDim("#dfe6fa"));
            g.Pane([(0, -26), (15, -4), (-15, -4)], hour.Room("#fff8ea"));
            g.Pane([(-30, 13), (30, 13), (10, 16), (-10, 16)], White, .8f);
        });
    }

    /// <summary>It leans on the right wall of books.</summary>
    static void Ladder(SKCanvas g, Hour hour)
    {
        Dot foot = (870, 520), foot2 = (930, 532), top = (996, Top), top2 = (1050, Top);
        for (int i = 0; i < 11; i++)
        {
            // Rungs sit at equal shares of both rails, from .06 to .96 of the way up, so they tilt
            // and shorten with the rails.
            float t = .06f + i * .09f;
            g.Seam([foot + (top - foot) * t, foot2 + (top2 - foot2) * t], hour.RoomDim("#a8765c"), 8);
            g.Seam([foot + (top - foot) * t + new Dot(0, -2), foot2 + (top2 - foot2) * t + new Dot(0, -2)], hour.Room("#ffd8a8"), 4);
        }
        foreach (var (a, b) in new[] { (foot, top), (foot2, top2) })
        {
            g.Seam([a, b], hour.RoomDim("#a8765c"), 13);
            g.Seam([a + new Dot(-2, 0), b + new Dot(-2, 0)], hour.Room("#f2c08c"), 7);
            g.Seam([a + new Dot(-4, 0), b + new Dot(-4, 0)], White, 1.4f, .7f);
        }
        g.Pane([(840, 526), (960, 540), (900, 546)], White, .7f);
    }

    /// <summary>Returned books, waiting on the lowest step that is still dry.</summary>
    static void Pile(SKCanvas g, Hour hour)
    {
        // The stack is built upwards: y drops by 22 for each book of height 20, which leaves a
        // slit of 2 between them.
        float y = 520;
        foreach (var (colour, wide, shift) in new[] { ("#4f78c8", 130f, 0f), ("#e0566c", 112f, 9f), ("#ffd98a", 122f, -4f),
            ("#5fb0a8", 96f, 12f) })
        {
            g.Pane(Shape.Box(40 + shift, y - 22, wide, 20), hour.Room(colour));
            g.Pane([(40 + shift + wide, y - 22), (40 + shift + wide, y - 2), (40 + shift + wide * .4f, y - 2)], hour.RoomDim(colour), .5f);
            g.Pane(Shape.Box(46 + shift, y - 6, wide - 6, 4), White, .85f);
            y -= 22;
        }
        g.Pane([(20, 522), (190, 522), (110, 526)], White, .8f);
    }
}

/*
 * Paints a workshop with a wall of drawers, a burning furnace and a bench, first as layers for the
 * place and then as a battlefield. Layers orders the parts from back to front under the firelit
 * hour, with the lamp and the sparks nearest. Arena calls the same helpers directly, because it
 * has to lift the furnace and lower the lamp to suit its floor, and sets the bench and a loose
 * drawer on it as things. Patterns come from remainders or a fixed seed, so the picture is the
 * same at every drawing.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>カード工房: a wall of drawers, a bench, a small furnace that never goes quite out.</summary>
public sealed class CardWorkshop : Place
{
    public override string Id => "area_workshop";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        hour = hour.ByFire;
        yield return new(0, g => Wall(g, hour));
        yield return new(.35f, g => Furnace(g, hour));
        yield return new(.6f, g => Bench(g, hour));
        yield return new(.9f, g =>
        {
            // Lamp and sparks share the nearest layer, so the sparks fly in front of the bench
            // although the furnace they come from stands behind it.
            HangingLamp(g, hour, 640, 108, 1.3f, "#3fae9c");
            Sparks(g, 964, 330);
        });
    }

    /// <summary>
    /// With the floor at y 424, the background is seen from y 162 down. That is why the lamp hangs
    /// at 226 here and not at 108.
    /// </summary>
    public override Arena Arena(Hour hour) => new(424, g =>
    {
        var warm = hour.ByFire;
        Wall(g, warm);
        // The furnace ends at y 470; raised by 46 it ends at 424, right on the floor line, and is
        // not cut.
        g.At(0, -46, () => Furnace(g, warm));
        HangingLamp(g, warm, 610, 226, 1, "#3fae9c");
    }, floor => floor.Tiles(["#a8cce0", "#94b8d8"], .62f, .2f))
    {
        // The bench reaches from x 540 to 1190, so a shift by 864 puts its middle over the origin,
        // give or take a unit, before the outer At halves it to 325 units. The drawer is already
        // drawn around its own foot and needs no shift.
        Things =
        [
            new(470, 350, 190, g => g.At(0, 0, () => g.At(-864, -Bottom, () => Bench(g, hour.ByFire)), .5f)),
            new(92, 170, 90, g => g.At(0, 0, () => Drawer(g, hour.ByFire), .8f), IsNear: true),
        ],
    };

    static void Wall(SKCanvas g, Hour hour)
    {
        Glasswork.Panes(g, Shape.Box(Left, Top, Width + 2 * Over, 500), hour.RoomAt("#9fdcd0", .9f), hour.RoomAt("#63a8b4", .6f), 8, 170,
            .1f, .3f);
        // Drawers, hundreds of them; some stand open, each has a label.
        const float W = 62, H = 44;
        string[] wood = ["#f5c592", "#eab080", "#ffd3a4", "#f0a888", "#f2bc88", "#8fd0c4", "#e9b488"];
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 10; column++)
            {
                float x = Left + column * W, y = Top + row * H;
                // Picks at most one drawer in a row, and eight of the hundred: column 3 in the
                // first row, none in the second, column 8 in the third.
                bool open = (row * 7 + column * 5) % 13 == 2;
                // An open front starts 7 units lower and is 7 shorter, so its bottom edge stays in
                // the grid. The strip it leaves free shows the dark inside and the tip of a card,
                // both drawn before it.
                float push = open ? 7 : 0;
                if (open)
                {
                    g.Pane(Shape.Box(x + 3, y + 3, W - 6, H - 6), hour.RoomDim("#4a2c48"));
                    g.Pane([(x + 12, y + 12), (x + 24, y + 3), (x + 34, y + 10), (x + 32, y + 18), (x + 14, y + 18)],
                        hour.Room(column % 2 == 0 ? "#8fe9f5" : "#ffd0dc"));
                }
                // From one column to the next the sum grows by 8 + row, so the order of the woods
                // changes with the row: 0, 1, 2 in the first, 3, 5, 0 in the second. In row 6 the
                // step is 14 and the whole row has one colour.
                var colour = wood[(row * 3 + column * 8 + row * column) % 7];
                float top = y + 3 + push;
                // The factor sinks from 1 in the top row to .73 in the last, so the wall darkens
                // towards the floor.
                g.Pane(Shape.Box(x + 3, top, W - 6, H - 6 - push), hour.RoomAt(colour, 1 - row * .03f));
                g.Pane([(x + W - 3, top), (x + W - 3, y + H - 3), (x + 3 + W * .3f, y + H - 3)], hour.RoomDim(colour), .45f);
                g.Pane(Shape.Box(x + 3, top, W - 6, 2), White, .5f);
                g.Pane(Shape.Box(x + W / 2 - 11, top + 7, 22, 10), hour.Room("#fff3dc"));
                g.Pane([(x + W / 2 - 7, top + 22), (x + W / 2 + 7, top + 22), (x + W / 2 + 4, top + 27), (x + W / 2 - 4, top + 27)],
                    hour.Room("#ffd27a"));
            }
        g.Pane(Shape.Box(588, Top, 14, 456), hour.RoomDim("#8a5a48"));
        g.Pane(Shape.Box(588, Top, 5, 460), hour.Room("#f2cba0"));
        // The window, and the board where every tool has its own shape.
        Dot[] window = [(668, 40), (854, 40), (874, 60), (874, 214), (854, 234), (668, 234), (648, 214), (648, 60)];
        // The view goes in first; the bars and the three strokes of the frame, wide to narrow,
        // then cover its edge.
        View(g, hour, window, (790, 90), 21);
        g.Seam([(761, 40), (761, 234)], hour.Room("#f2cba0"), 6);
        g.Seam([(648, 140), (874, 140)], hour.Room("#f2cba0"), 6);
        g.Seam(window, hour.RoomDim("#8a5a48"), 13);
        g.Seam(window, hour.Room("#ffe0b8"), 8);
        g.Seam(window, White, 1.5f, .7f);
        // Falls from the window down to the left as far as y 470. The floor is drawn after it and
        // hides the part below 424, so the beam ends at the wall's foot.
        Beam(g, hour, (660, 60), (860, 60), (470, 470), (180, 470), .34f);
        Glasswork.Floor(g, Shape.Box(Left, 424, Width + 2 * Over, 250), (568, 250), hour.RoomAt("#bfb2ea", .9f),
            hour.RoomAt("#8480cc", .6f), 4);
        g.Pane(Shape.Box(Left, 422, Width + 2 * Over, 3), White, .5f);
    }

    /// <summary>One that did not fit back into the wall, with cards that are still to be cut.</summary>
    static void Drawer(SKCanvas g, Hour hour)
    {
        // The cards lean around their own foot at y -20 and come before the drawer, whose front
        // starts at -32 and hides their lower ends, so they seem to stand in it.
        foreach (var (x, turn, colour) in new[] { (-36f, -12f, "#8fe9f5"), (-6, 3, "#ffd0dc"), (26, 12, "#ffe2a0") })
            g.At(x, -20, () =>
            {
                g.Pane(Shape.Cut(-18, -50, 36, 52, 5), hour.Room(colour));
                g.Pane([(18, -45), (18, 2), (-12, 2)], hour.RoomDim(colour), .4f);
                g.Seam(Shape.Cut(-18, -50, 36, 52, 5), White, 1.6f, .9f);
            }, turn: turn);
        g.Pane([(-66, -32), (62, -32), (58, 4), (-62, 4)], hour.Room("#eab080"));
        g.Pane([(10, -32), (62, -32), (58, 4), (-6, 4)], hour.RoomDim("#c98a64"), .5f);
        g.Pane(Shape.Box(-16, -22, 30, 11), hour.Room("#fff3dc"));
        g.Seam([(-66, -32), (62, -32), (58, 4), (-62, 4)], White, 1.8f, .8f);
    }

    static void Furnace(SKCanvas g, Hour hour)
    {
        // A chimney of glazed bricks, open in the middle.
        g.Pane([(940, Top), (1040, Top), (1040, 190), (940, 190)], hour.RoomAt("#8a7ab0", .5f));
        g.Pane([(940, Top), (980, Top), (972, 190), (940, 190)], hour.Room("#b4a4d4"));
        Dot[] body = [(900, 230), (944, 176), (1056, 176), (1106, 230), (1120, 470), (886, 470)];
        // This colour remains visible as mortar, for the bricks below are 35 by 31 in cells of 38
        // by 34.
        g.Pane(body, hour.RoomAt("#94618c", .4f));
        g.Inside(body, () =>
        {
            // The grid is larger than the furnace on purpose: it starts one brick to the left,
            // which fills the shifted rows, and runs to y 484. The clip cuts it to the slanted
            // outline.
            for (int row = 0; row < 9; row++)
                for (int i = -1; i < 8; i++)
                {
                    // Odd rows move by half a cell, 19, to give a proper bond. The factor of the
                    // colour falls from .83 at the left to .19 at the right, which rounds the
                    // body.
                    float x = 880 + i * 38 + row % 2 * 19, y = 178 + row * 34;
                    g.Pane(Shape.Box(x + 1.5f, y + 1.5f, 35, 31), hour.RoomAt((i * 3 + row) % 4 == 0 ? "#c084a4" : "#a86e96",
                        .75f - i * .08f));
                    g.Pane(Shape.Box(x + 1.5f, y + 1.5f, 35, 2), White, .3f);
                }
        });
        g.Seam(body, White, 1.6f, .7f);
        Dot[] mouth = [(936, 300), (968, 262), (1036, 262), (1068, 300), (1068, 396), (936, 396)];
        // The wide glow lies on the bricks around the mouth and therefore comes before the dark
        // opening. The second glow and the flames are clipped to the mouth.
        g.Glow(1002, 330, 250, Tone.Hex("#ff8a4c"), .8f);
        g.Pane(mouth, "#7a1f3a");
        g.Inside(mouth, () =>
        {
            g.Glow(1002, 380, 110, Tone.Hex("#ffb84a"));
            // The flames share their foot at y 396, the lower edge of the mouth. The large red one
            // comes first and the small pale ones last, so the fire is brightest in its core.
            Flame(1002, 396, 50, 100, "#ff5a3c");
            Flame(974, 396, 26, 66, "#ff8a3c");
            Flame(1034, 396, 28, 72, "#ff7a3c");
            Flame(1000, 396, 30, 68, "#ffc24c");
            Flame(1004, 396, 14, 40, "#fff3c0");
        });
        g.Seam(mouth, hour.Room("#5a3f6c"), 9);
        g.Seam(mouth, Tone.Hex("#ffd9a0"), 2);

        // x is the middle of the foot, w half the width and h the height of the middle tip. The
        // two side tips reach .45 and .56 of h; the difference keeps the flame from looking stiff.
        // Its colour is not tinted by the hour.
        void Flame(float x, float y, float w, float h, string colour) =>
            g.Pane([(x - w, y), (x - w * .7f, y - h * .45f), (x - w * .3f, y - h * .3f), (x, y - h), (x + w * .36f, y - h * .4f),
                (x + w * .74f, y - h * .56f), (x + w, y)], colour);
    }

    static void Bench(SKCanvas g, Hour hour)
    {
        g.Pane([(560, 420), (1190, 420), (1190, 446), (540, 446)], hour.Room("#f2c494"));
        g.Pane([(820, 420), (1190, 420), (1190, 446), (790, 446)], hour.RoomAt("#d8a074", .5f));
        g.Pane([(540, 446), (1190, 446), (1190, 466), (544, 466)], hour.RoomDim("#a86e54"));
        g.Pane(Shape.Box(560, 420, 640, 2), White, .8f);
        // The legs reach Bottom, which Arena uses as the foot of the bench when it stands on the
        // battlefield.
        foreach (float x in new[] { 580f, 850, 1120 })
        {
            g.Pane([(x, 466), (x + 36, 466), (x + 30, Bottom), (x + 6, Bottom)], hour.RoomAt("#b98058", .7f));
            g.Pane([(x + 20, 466), (x + 36, 466), (x + 30, Bottom), (x + 18, Bottom)], hour.RoomDim("#a06c54"));
        }
        // Unfinished cards, a gear, the anvil, the glue pot.
        Card(610, 412, -8, "#8fe9f5", "#3f9fe8");
        Card(646, 414, 6, "#ffd0dc", "#e0559a");
        // Sky and sea have the same colour here, so this card looks blank, still to be painted.
        Card(684, 412, -2, "#fff8ea", "#fff8ea");
        g.Pane(Shape.Star(744, 396, 25, 19, 10), hour.Room("#ffcf7a"));
        // Covers the middle of the gear to make its hole, and so must follow the star.
        g.Pane(Shape.Ring(744, 396, 9, 8), hour.RoomDim("#8a5a48"));
        g.Pane([(792, 372), (872, 372), (890, 380), (860, 390), (846, 404), (856, 420), (806, 420), (816, 404), (804, 390)],
            hour.Room("#9fb0dc"));
        g.Pane([(840, 372), (872, 372), (890, 380), (860, 390), (846, 404), (856, 420), (836, 420)], hour.RoomDim("#7f90c4"));
        g.Pane([(792, 372), (872, 372), (868, 376), (796, 376)], White, .8f);
        g.At(838, 352, () =>
        {
            g.Pane(Shape.Box(-3, -6, 6, 62), hour.Room("#c98f60"));
            g.Pane(Shape.Cut(-22, -20, 44, 22, 5), hour.Room("#c4d0ee"));
            g.Pane(Shape.Cut(2, -20, 20, 22, 5), hour.RoomDim("#a4b4dc"));
            g.Pane([(0, -17), (6, -9), (0, -1), (-6, -9)], "#ff8a5c");
        }, turn: 52);
        // 「さわるな」 is meant.
        g.At(716, 300, () =>
        {
            // The cord ends at y -14, 2 units below the upper edge of the board, which is drawn
            // over it.
            g.Seam([(-40, -14), (0, -44), (40, -14)], hour.Room("#f7efe0"), 2);
            g.Pane(Shape.Cut(-58, -16, 116, 38, 6), hour.Room("#fff0d4"));
            g.Pane([(58, -6), (58, 22), (0, 22)], hour.RoomDim("#e8cfa4"), .5f);
            g.Seam(Shape.Cut(-58, -16, 116, 38, 6), hour.RoomDim("#a06c54"), 2);
            g.Text("さわるな", 0, 11, 24, hour.RoomDim("#d8304c"));
        }, turn: -4);

        // The origin is the middle of the lower edge, so a card turns on the spot where it stands.
        // The sea is drawn over the lower part of the sky and ends with it at y -11.
        void Card(float x, float y, float turn, string sky, string sea) => g.At(x, y, () =>
        {
            g.Pane(Shape.Cut(-14, -42, 28, 42, 3), hour.Room("#ffffff"));
            g.Pane(Shape.Box(-11, -39, 22, 28), hour.Room(sky));
            g.Pane([(-11, -18), (0, -30), (11, -18), (11, -11), (-11, -11)], hour.Room(sea));
        }, turn: turn);
    }

    static void Sparks(SKCanvas g, float x, float y)
    {
        // Seeded, so the sparks do not jump between drawings. Each takes four numbers in a fixed
        // order: distance, angle, size and turn. Changing that order or adding a call scatters
        // them anew.
        var chance = new Random(6);
        for (int i = 0; i < 26; i++)
        {
            // Distances run from 50 to 220 and angles from -62 to 48 degrees, so the sparks fill a
            // fan to one side of the point and leave its middle free.
            var at = Dot.Round(x, y, 50 + chance.NextSingle() * 170, -62 + chance.NextSingle() * 110);
            float size = 2 + chance.NextSingle() * 4;
            // An inner radius of .5 against an outer one of 1.8 makes thin four-pointed glints.
            // Every third is white; the others are yellow for an even i and orange for an odd one.
            g.Pane(Shape.Star(at.X, at.Y, size * 1.8f, size * .5f, 4, chance.NextSingle() * 45),
                i % 3 == 0 ? White : Tone.Hex(i % 2 == 0 ? "#ffc24c" : "#ff8a4c"), .9f);
        }
    }
}

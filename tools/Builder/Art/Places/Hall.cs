/*
 * Paints a school stage as four layers from back to front: the room with its windows and painted
 * sea, the stage with curtain and microphone, the light, and the seats. Arena reuses the first
 * three as the backdrop of a battle and adds a floor of boards and a row of footlights. Colours
 * pass through the hour's Room methods or are mixed by its lamps, so one set of shapes serves
 * every hour. Within a layer, later shapes cover earlier ones.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>講堂: a wooden stage, the great curtain, empty seats, and coloured light from high windows.</summary>
public sealed class Hall : Place
{
    public override string Id => "area_hall";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        yield return new(0, g => Room(g, hour));
        yield return new(.3f, g => Curtain(g, hour));
        yield return new(.5f, g =>
        {
            Beam(g, hour, (40, 120), (110, 120), (640, 470), (430, 470), .36f);
            Beam(g, hour, (1026, 120), (1096, 120), (720, 470), (500, 470), .3f);
            // The upper end of this cone has a fixed strength of .1, so without the test it would
            // show even when the lamps are off.
            if (hour.Lamps > 0)
                g.Pane([(560, Top), (590, Top), (742, 402), (420, 402)],
                    Fill.Down(Top, 402, hour.Lamp.Fade(.1f), hour.Lamp.Fade(.5f * hour.Lamps)));
            Motes(g, hour, 9, 20, 300, 90, 860, 400);
        });
        yield return new(.9f, g => Seats(g, hour));
    }

    public override Arena Arena(Hour hour) => new(402, g =>
    {
        // Relies on the order in Layers: the fourth, the seats, is left out. A layer inserted
        // before it would push the light out of the battle.
        foreach (var layer in Layers(hour).Take(3))
            layer.Draw(g);
    }, floor => floor.Boards(["#ffd4a4", "#f2bc88", "#f8c896"], .5f, 3.4f))
    {
        Things = [new(122, 260, 110, g => Footlights(g, hour), IsNear: true)],
    };

    static void Room(SKCanvas g, Hour hour)
    {
        Glasswork.Panes(g, Shape.Box(Left, Top, Width + 2 * Over, 560), hour.RoomAt("#a9a4e4", .8f), hour.RoomAt("#7a6fc0", .5f), 19, 180,
            .09f, .28f);
        // Each window is 64 wide, which leaves 16 between the two of a pair.
        foreach (float x in new[] { -6f, 74, 1000, 1080 })
            StainedWindow(g, hour, x, 60);
        // Behind the stage: the painted sea, older than the school.
        g.Inside(Shape.Box(270, 60, 600, 290), () =>
        {
            // A step of 62 instead of the usual 96 makes the ramp run faster, to suit the small
            // picture: at its side, 300 from the light, the index is already 5 and not 3.
            Glasswork.Sky(g, (570, 190), [.. hour.Sky.Select(c => c.Mix(Tone.Hex("#b8c8ff"), .25f))], 6, 62, .4f);
            g.Pane(Shape.Ring(570, 190, 46, 12), "#fff6d8");
            new Academy(hour).Draw(g, 570, 318, .74f, mirror: false);
            // Drawn after the academy, so it covers whatever reaches below 318. Sky needs at least
            // five colours for this.
            g.Pane(Shape.Box(270, 318, 600, 40), hour.Sky[4]);
        });
    }

    static void StainedWindow(SKCanvas g, Hour hour, float x, float y)
    {
        Dot[] frame = [(x, y + 34), (x + 32, y), (x + 64, y + 34), (x + 64, y + 250), (x, y + 250)];
        string[] glass = ["#ff8fb4", "#ffd35e", "#6fe0e4", "#8d6bff", "#5fb0f0", "#ffb07a", "#9cf0c4"];
        // Only lamps at exactly 1 darken the glass, by mixing in 45 percent of the night blue; any
        // value below that leaves the full colours.
        float bright = hour.Lamps == 1 ? .55f : 1;
        g.Inside(frame, () =>
        {
            // Eight rows of 32 make 256, a little more than the frame's 250; the clip cuts off the
            // rest and the corners beside the gable.
            for (int row = 0; row < 8; row++)
                for (int i = 0; i < 2; i++)
                {
                    float px = x + i * 32, py = y + row * 32;
                    // The cast shifts the pattern from window to window: -6 gives 0, 74 gives 1,
                    // 1000 gives 14 and 1080 gives 15. As 14 is a multiple of 7, both pairs look
                    // alike. An x of -70 or less would make the first index negative.
                    var a = Tone.Hex(glass[(row * 3 + i * 2 + (int)(x / 70)) % 7]);
                    var b = Tone.Hex(glass[(row * 5 + i + 3) % 7]);
                    var night = Tone.Hex("#2f55b8");
                    g.Pane([(px, py), (px + 32, py), (px, py + 32)], a.Mix(night, 1 - bright).Light(.14f));
                    g.Pane([(px + 32, py), (px + 32, py + 32), (px, py + 32)], b.Mix(night, 1 - bright));
                    g.Seam([(px, py), (px + 32, py), (px, py + 32)], White, 1.2f, .7f);
                }
        });
        // The frame comes after the clip, or its outer half would be lost. The wide dark line
        // leaves 2.5 visible on each side of the light one.
        g.Seam(frame, hour.RoomDim("#5a4c98"), 11);
        g.Seam(frame, hour.Room("#e0d4f5"), 6);
    }

    static void Curtain(SKCanvas g, Hour hour)
    {
        // The stage floor.
        g.Pane([(230, 340), (906, 340), (990, 404), (146, 404)], hour.Room("#f2bc88"));
        // The stage is 676 wide at the back and 844 in front; a twelfth of each gives the steps
        // 56.3 and 70.3, so the boards spread with the perspective. The floor colour shows between
        // them.
        for (int i = 0; i < 12; i++)
            g.Pane([(230 + i * 56.3f, 340), (256 + i * 56.3f, 340), (178 + i * 70.3f, 404), (146 + i * 70.3f, 404)], hour.Room("#ffd4a4"),
                .7f);
        g.Pane([(146, 404), (990, 404), (990, 452), (146, 452)], hour.RoomAt("#b8766c", .7f));
        // Panels 30 wide every 65, so the front shows through in stripes of 35.
        for (int i = 0; i < 13; i++)
            g.Pane([(146 + i * 65, 404), (176 + i * 65, 404), (176 + i * 65, 452), (146 + i * 65, 452)], hour.RoomAt("#a0605f", .55f), .7f);
        g.Seam([(146, 404), (990, 404)], White, 2.2f, .9f);
        for (int i = 0; i < 9; i++)
        {
            g.Pane([(190 + i * 94, 404), (206 + i * 94, 404), (202 + i * 94, 394), (194 + i * 94, 394)], "#ffe9b4");
            Shine(g, hour, 198 + i * 94, 396, 40, .3f);
        }
        string[] fold = ["#e8506c", "#c83a5c", "#f2708a", "#b02c54", "#dc4866"];
        // Both halves hang before the valance is drawn, which reaches down to at least 62 and so
        // hides their upper edges at 50.
        Drape(false);
        Drape(true);
        // Valance with its golden fringe.
        for (int i = 0; i < 11; i++)
        {
            float x = 168 + i * 73;
            // Steps of two through five tones give 0, 2, 4, 1, 3, so neighbouring pieces differ in
            // colour.
            g.Pane([(x, Top), (x + 73, Top), (x + 73, 62), (x + 36.5f, 104), (x, 62)], hour.RoomAt(fold[i * 2 % 5], .9f));
            g.Pane([(x + 36.5f, Top), (x + 73, Top), (x + 73, 62), (x + 36.5f, 104)], hour.RoomDim(fold[(i + 1) % 5]), .6f);
            g.Seam(Shape.Smooth([(x, 62, true), (x + 36.5f, 104, true), (x + 73, 62, true)], false), hour.Room("#ffd27a"), 6);
            g.Pane([(x + 30, 104), (x + 43, 104), (x + 40, 124), (x + 33, 124)], hour.Room("#ffd27a"));
        }
        // One microphone has been left on.
        g.Contour(1.6f, c => c.At(446, 0, () =>
        {
            // x counts from the middle of the stand here; its pole ends at 382, inside the foot
            // that begins at 380.
            c.Pane(Shape.Box(-3, 268, 6, 114), hour.RoomDim("#4a58a8"));
            c.Pane([(-22, 390), (22, 390), (12, 380), (-12, 380)], hour.RoomDim("#5f6fc0"));
            c.Pane(Shape.Ring(0, 254, 16, 8, 22.5f), hour.Room("#b4c0f0"));
            c.Pane([(0, 238), (11, 243), (16, 254), (11, 265), (0, 270)], hour.RoomDim("#5f6fc0"));
            c.Pane(Shape.Box(-15, 250, 30, 5), hour.Room("#ffd27a"));
        }));

        // Hangs one half of the curtain, with the tie and its tassel last so that they lie over
        // the folds.
        void Drape(bool right)
        {
            // Mirrors about x = 568, the middle of the stage: 168 becomes 968.
            float X(float x) => right ? 1136 - x : x;
            for (int i = 0; i < 7; i++)
            {
                // Folds are 30 apart at the top but only 17 at the foot, so the cloth gathers
                // outwards: it spans 168 to 378 above and 150 to 274 below.
                float top = 168 + i * 30, foot = 150 + i * 17;
                Dot[] cloth = [(X(top), 50), (X(top + 30), 50), (X(foot + 34 - i * 2), 250), (X(foot + 22), 400), (X(foot), 400),
                    (X(foot + 2), 250)];
                g.Pane(cloth, hour.RoomAt(fold[i % 5], right ? .6f : .95f));
                g.Pane([(X(top + 20), 50), (X(top + 30), 50), (X(foot + 34 - i * 2), 250), (X(foot + 22), 400), (X(foot + 14), 400)],
                    hour.RoomDim("#a02850"), .5f);
            }
            g.Pane([(X(146), 246), (X(280), 236), (X(276), 252), (X(146), 264)], hour.Room("#ffd27a"));
            g.Pane([(X(206), 258), (X(220), 258), (X(224), 300), (X(202), 300)], hour.Room("#f2b85c"));
        }
    }

    static void Seats(SKCanvas g, Hour hour)
    {
        g.Pane(Shape.Box(Left, 452, Width + 2 * Over, 260), hour.RoomDim("#4a3c88"));
        for (int row = 0; row < 3; row++)
        {
            // Rows come nearer as they go, with sizes 66, 96 and 126, and each covers part of the
            // one behind. The middle row is shifted by half a gap, about 54, so its seats stand
            // between the others.
            float size = 66 + row * 30, y = 470 + row * 54, gap = size * 1.12f, shift = row % 2 * gap / 2;
            // Starts a full seat further left, plus the shift, so no row begins with a hole.
            for (float x = Left - size - shift; x < Right; x += gap)
            {
                Dot[] back = [(x + size * .14f, y), (x + size * .86f, y), (x + size, y + size * .16f), (x + size, y + size), (x, y + size),
                    (x, y + size * .16f)];
                g.Pane(back, hour.RoomAt("#d8506c", .85f - row * .16f));
                g.Pane([(x + size * .5f, y), (x + size * .86f, y), (x + size, y + size * .16f), (x + size, y + size),
                    (x + size * .4f, y + size)], hour.RoomDim("#b03458"), .55f);
                g.Pane([(x + size * .14f, y), (x + size * .86f, y), (x + size * .8f, y + size * .07f), (x + size * .2f, y + size * .07f)],
                    White, .42f);
                g.Seam(back, hour.Room("#ffd27a"), 2 + row * .5f);
            }
            // Shades the foot of this row before the next is drawn: for the first it starts at
            // 524, just where the second begins.
            g.Pane(Shape.Box(Left, y + size * .82f, Width + 2 * Over, 70), hour.RoomDim("#3a2f78"), .55f);
        }
    }

    /// <summary>Lamps in brass shells at the front of the stage.</summary>
    static void Footlights(SKCanvas g, Hour hour)
    {
        // Coordinates count from the middle of the row at floor level. The shells are 46 long, so
        // the outer ones reach 124 to each side.
        foreach (float x in new[] { -78f, 0, 78 })
        {
            Shine(g, hour, x, -18, 50, .5f);
            for (int i = 0; i < 6; i++)
            {
                // Six wedges of 25 degrees fan out from -75 to 75.
                Dot a = Dot.Round(x, 0, 46, -75 + i * 25), b = Dot.Round(x, 0, 46, -50 + i * 25);
                g.Pane([(x, 0), a, b], i % 2 == 0 ? hour.Room("#f2c078") : hour.RoomDim("#c8924a"));
                g.Seam([(x, 0), a, b], White, 1.2f, .6f);
            }
            g.Pane(Shape.Ring(x, -10, 13, 8, 22.5f), "#fff3c8");
            // Comes last to cover the point where the wedges meet.
            g.Pane([(x - 30, -6), (x + 30, -6), (x + 24, 4), (x - 24, 4)], hour.RoomDim("#8a5a48"));
        }
    }
}

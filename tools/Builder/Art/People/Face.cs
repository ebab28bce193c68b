using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The cut of a character's eyes: width, height, outer corner raised, how heavy the lid lies, size of the iris.</summary>
public sealed record EyeCut(float Width, float Height, float Slant, float Lid, float Iris, int Lashes)
{
    public static readonly Dictionary<string, EyeCut> All = new()
    {
        ["round"] = new(47, 55, .02f, 0, 1, 2),
        ["bright"] = new(49, 57, -.04f, 0, 1.04f, 2),
        ["soft"] = new(48, 51, -.12f, .1f, 1, 2),
        ["calm"] = new(48, 47, -.1f, .18f, .96f, 1),
        ["sharp"] = new(47, 42, .16f, .12f, .84f, 0),
        ["bold"] = new(46, 43, .06f, 0, .84f, 0),
        ["stern"] = new(41, 27, .1f, .22f, .66f, 0),
        ["kind"] = new(42, 35, -.16f, .16f, .78f, 1),
    };
}

/// <summary>Draws a face: skin, ears, eyes, nose, mouth and brows, seen through a turn of the head.</summary>
public sealed class Face(Turn turn, Person person, Mood mood)
{
    // The outline from the temple down to the chin and up again, at three turns; between them it is mixed.
    static readonly Dot[][] Outlines =
    [
        [(-80, -70), (-85, -34), (-83, -4), (-81, 22), (-71, 52), (-45, 79), (-12, 94), (12, 94), (45, 79), (71, 52), (81, 22), (83, -4),
            (85, -34), (80, -70)],
        [(-80, -70), (-86, -36), (-80, -6), (-84, 18), (-78, 48), (-56, 78), (-31, 95), (-11, 95), (22, 82), (56, 54), (76, 20), (84, -8),
            (87, -34), (84, -70)],
        [(-74, -70), (-85, -40), (-78, -8), (-87, 16), (-84, 44), (-71, 74), (-52, 95), (-33, 96), (2, 83), (40, 60), (64, 28), (76, -4),
            (84, -34), (82, -70)],
    ];

    readonly SkinTones skin = person.Skin;

    public Shape Outline()
    {
        float at = MathF.Min(1.999f, MathF.Abs(turn.Yaw) / 18);
        int i = (int)at;
        float t = at - i, sin = MathF.Sin(turn.Pitch * MathF.PI / 180), cos = MathF.Cos(turn.Pitch * MathF.PI / 180);
        var points = Outlines[i].Zip(Outlines[i + 1], (a, b) => a * (1 - t) + b * t).Select(p =>
        {
            float low = Math.Clamp((p.Y - 20) / 74, 0, 1);
            float grown = MathF.Max(0, person.Jaw - 1) * .16f * Math.Clamp((p.Y + 30) / 60, 0, 1);
            float x = p.X * (1 + person.Jaw * .07f * MathF.Sin(low * 2.6f) - grown), y = p.Y + person.Jaw * 9 * low;
            float front = 12 + 52 * Math.Clamp((y + 10) / 100, 0, 1);
            return new Dot(turn.Yaw < 0 ? -x : x, (y + 20) * cos + front * sin - 20);
        });
        return Shape.Smooth([.. points]);
    }

    public void DrawSkin(SKCanvas g, Action<SKCanvas> hairShadow, float from)
    {
        foreach (int side in new[] { -1, 1 })
            Ear(g, side);
        Shape outline = Outline();
        g.Pane(outline, Fill.Along((70 * from, -40), (-70 * from, 90), skin.Light, skin.Base, skin.Base));
        g.Inside(outline, () =>
        {
            // The jaw turns away from the light in one plane.
            float x = MathF.Abs(turn.Yaw) < 5 ? 26 : 0;
            Dot[] jaw = [(96, -60), (80, -6), (73, 30), (50, 56), (28, 76), (x - 6, 90), (x - 26, 106), (70, 116), (110, 40)];
            g.Pane([.. jaw.Select(p => new Dot(p.X * -from, p.Y + turn.Pitch * .7f))], skin.Shade, .55f);
            if (person.Cheeks || mood.Blush > 1.1f)
                Blush(g);
            hairShadow(g);
        });
        Nose(g);
    }

    void Ear(SKCanvas g, int side)
    {
        var (x, y, z) = turn.Point(side * 84, 8, -6);
        if (z < -34)
            return;
        g.At(x, y, () =>
        {
            g.Pane(Shape.Smooth([(-8, -18), (4, -24), (13, -16), (10, 4), (2, 20), (-8, 18)]), skin.Base);
            g.Pane(Shape.Smooth([(-4, -12), (4, -16), (8, -8), (4, 6), (-3, 10)]), skin.Shade);
        }, flip: side < 0);
    }

    void Blush(SKCanvas g)
    {
        float strength = MathF.Min(1, mood.Blush * .6f);
        foreach (int side in new[] { -1, 1 })
        {
            var p = turn.Face(side * 52, 38);
            float wide = MathF.Abs(turn.Face(side * 52 + 10, 38).X - turn.Face(side * 52 - 10, 38).X) / 20;
            g.At(p.X, p.Y, () =>
            {
                g.Scale(MathF.Max(.4f, wide), .72f);
                g.Glow(0, 0, 33, skin.Blush, .62f * strength);
            });
            for (int i = -1; i <= 1; i++)
            {
                Dot a = turn.Face(side * 52 + i * 9 + 3, 32), b = turn.Face(side * 52 + i * 9 - 2, 43);
                g.Seam(Shape.Smooth([a, b], false), skin.Blush, 3, .75f * strength);
            }
        }
    }

    void Nose(SKCanvas g)
    {
        var (x, y, _) = turn.Point(0, 42, 99);
        float way = turn.Yaw >= 0 ? -1 : 1, side = MathF.Min(1, MathF.Abs(turn.Yaw) / 18);
        g.Pane([(x + way * 3 * side, y - 2), (x - way * 5, y + 3.5f), (x + 1, y + 5)], skin.Nose);
        if (person.Jaw > 1)
            g.Pane([(x - way * 2, y - 40), (x + way * 2, y - 6), (x + way * 7 * side, y), (x - way * 6, y + 5),
                (x - way * 5, y - 8)], skin.Shade, .7f);
        g.Pane([(x + way, y - 19), (x + way * 1.5f, y - 6), (x - way * 2.5f, y - 6)], SKColors.White, .5f);
    }

    public void DrawFeatures(SKCanvas g)
    {
        // The far eye first: the near one may cover its corner.
        int far = turn.Yaw >= 0 ? -1 : 1;
        Eye(g, far);
        Eye(g, -far);
        Mouths.Draw(g, turn, person, mood);
        if (person.Jaw > 1)
            Years(g);
        if (mood.Sweat)
        {
            var p = turn.Face(-far * 66, -26);
            g.Pane(Shape.Smooth([(p.X, p.Y - 14, true), (p.X + 7, p.Y + 3), (p.X, p.Y + 10), (p.X - 7, p.Y + 3)]), Tone.Hex("#bfefff"));
            g.Seam(Shape.Smooth([(p.X, p.Y - 14, true), (p.X + 7, p.Y + 3), (p.X, p.Y + 10), (p.X - 7, p.Y + 3)]), SKColors.White, 1.4f);
        }
    }

    /// <summary>The lines of a grown man's face: under the eyes, beside the mouth, at the corners where he laughs.</summary>
    void Years(SKCanvas g)
    {
        foreach (int side in new[] { -1, 1 })
        {
            void Line(float alpha, params Dot[] line) => g.Seam(Shape.Smooth([.. line.Select(p => turn.Face(side * p.X, p.Y))], false),
                skin.Line, 1.7f, alpha);
            Line(.5f, (26, 33), (40, 37), (54, 33));
            Line(.55f, (22, 50), (31, 60), (32, 70));
            Line(.5f, (69, 6), (76, 1));
            Line(.5f, (69, 12), (77, 13));
        }
    }

    void Eye(SKCanvas g, int side)
    {
        var cut = person.Eyes;
        float w = cut.Width, h = cut.Height, open = mood.Open * (1 - cut.Lid * .5f);
        Dot At(float u, float v, bool corner = false) =>
            turn.Face(side * (41 + u * w), 9 + (v - u * cut.Slant) * h) with { Corner = corner };
        Shape Curve(params Dot[] p) => Shape.Smooth(p);
        SKColor lash = person.Lash;

        if (mood.Lids != Lids.Open)
        {
            bool happy = mood.Lids == Lids.Happy;
            float d = happy ? -1 : 1, y = happy ? .16f : .12f;
            g.Pane(Curve(At(-.52f, y, true), At(-.28f, y + d * .19f), At(.04f, y + d * .27f), At(.36f, y + d * .16f),
                At(.62f, y - d * .05f, true),
                At(.36f, y + d * .05f + .05f), At(.04f, y + d * .13f + (happy ? .02f : .03f)), At(-.28f, y + d * .07f)), lash);
            if (!happy)
                for (int i = 0; i < 2; i++)
                    g.Pane([At(.34f + i * .16f, y + .1f - i * .08f), At(.46f + i * .17f, y + .2f - i * .07f),
                        At(.42f + i * .14f, y + .05f - i * .08f)], lash);
            g.Seam(Shape.Smooth([At(-.3f, happy ? -.22f : -.06f), At(.04f, happy ? -.3f : 0), At(.4f, happy ? -.18f : -.08f)], false),
                skin.Line, 1.4f, .5f);
            return;
        }

        // The white, under a lid that throws its shadow on it.
        float top = .06f - .56f * open, low = .46f - .05f * MathF.Max(0, 1 - mood.Open);
        Dot[] lid = [At(-.5f, .1f, true), At(-.37f, top * .56f), At(-.1f, top), At(.24f, top * .88f), At(.47f, top * .22f),
            At(.52f, .08f, true)];
        bool wide = mood.Open > 1.1f; // the lid is drawn up too far to throw a shadow
        Shape ball = Curve([.. lid, At(.41f, low * .74f), At(.1f, low), At(-.27f, low * .92f)]);
        g.Pane(ball, Fill.Down(At(0, top).Y, At(0, low).Y, Tone.Hex(wide ? "#e6ebfd" : "#b4bfe8"), Tone.Hex("#f2f5ff"), SKColors.White));
        g.Inside(ball, () =>
        {
            float ix = -.02f - side * mood.Gaze.X, iy = .0f + mood.Gaze.Y, rx = .4f * mood.Iris * cut.Iris,
                ry = .47f * mood.Iris * MathF.Max(.9f, cut.Iris);
            Iris(g, At, ix, iy, rx, ry, side);
            // The lid's shadow over white and iris.
            g.Pane(Curve([.. lid, At(.42f, top * .1f), At(.18f, top * .5f), At(-.1f, top * .58f), At(-.36f, top * .16f)]),
                person.Iris.Deep(.95f), wide ? .1f : .42f);
        });

        // Upper lashes: one heavy pane that grows outwards and ends in points.
        float t = person.Cheeks ? .125f : .1f;
        var edge = new List<Dot>
        {
            At(-.56f, .16f, true), At(-.4f, top * .56f - t * .5f), At(-.1f, top - t), At(.25f, top * .9f - t * 1.1f),
                At(.46f, top * .34f - t * 1.1f),
        };
        if (cut.Lashes > 0 && person.Cheeks)
            edge.AddRange([At(.7f, top * .62f - .04f, true), At(.58f, top * .16f)]);
        if (cut.Lashes > 1 && person.Cheeks)
            edge.AddRange([At(.76f, top * .16f, true), At(.6f, .02f)]);
        edge.AddRange([At(.62f, .03f, true), At(.54f, .14f, true), At(.46f, top * .24f + .03f), At(.24f, top * .88f + .035f),
            At(-.1f, top + .04f), At(-.37f, top * .54f + .05f)]);
        g.Pane(Curve([.. edge]), Fill.Along(At(-.5f, 0), At(.5f, 0), lash.Mix(person.Iris, .25f), lash, lash));
        // Lower lashes and the fold above the lid.
        g.Pane(Curve(At(.02f, low + .015f, true), At(.3f, low * .88f), At(.5f, .16f, true), At(.33f, low * .82f - .03f)), lash, .8f);
        g.Seam(Shape.Smooth([At(-.38f, top * .66f - .14f), At(-.08f, top - t - .1f), At(.26f, top * .94f - t - .09f),
            At(.5f, top * .44f - t - .05f)], false), skin.Line, 1.5f, .65f);
    }

    public void Iris(SKCanvas g, Func<float, float, bool, Dot> at, float ix, float iy, float rx, float ry, int side)
    {
        SKColor c = person.Iris;
        Dot P(float angle, float reach, float down = 0)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return at(ix + cos * rx * reach, iy + sin * ry * reach + down * ry, false);
        }
        Shape Ring(float reach, float down = 0) => Shape.Smooth([.. Enumerable.Range(0, 12).Select(i => P(i * MathF.PI / 6, reach, down))]);
        float top = at(ix, iy - ry, false).Y, low = at(ix, iy + ry, false).Y;
        g.Pane(Ring(1), c.Deep(.85f));
        g.Pane(Ring(.9f, .02f), Fill.Down(top, low, c.Deep(.8f), c.Deep(.28f), c.Vivid(1.15f).Light(.12f), c.Light(.62f)));
        // Cut like a gem: facets in the lower half.
        for (int i = 0; i < 9; i++)
        {
            float a = MathF.PI * (.02f + i / 9f * .96f), b = MathF.PI * (.02f + (i + 1) / 9f * .96f), m = (a + b) / 2;
            g.Pane(i % 2 == 1 ? [P(a, .88f), P(b, .88f), P(m, .46f)] : [P(a, .46f), P(b, .46f), P(m, .88f)], SKColors.White,
                i % 2 == 1 ? .16f : .34f);
        }
        g.Pane(Ring(.44f, -.08f), c.Deep(.95f));
        g.Pane(Shape.Smooth([P(.5f, .9f) with { Corner = true }, P(1.57f, .62f), P(2.64f, .9f) with { Corner = true }, P(1.57f, .96f)]),
            c.Light(.75f), .6f);
        // One large lozenge of light, and one small one across from it; both eyes are lit from the same side.
        Dot Q(float x, float y) => at(ix + side * x * rx, iy + y * ry, false);
        g.Pane([Q(-.78f, -.4f), Q(-.24f, -.84f), Q(.16f, -.4f), Q(-.34f, .02f)], SKColors.White);
        g.Pane([Q(.3f, .4f), Q(.56f, .2f), Q(.68f, .44f), Q(.42f, .62f)], SKColors.White, .92f);
        g.Pane([Q(.34f, -.6f), Q(.46f, -.7f), Q(.54f, -.56f), Q(.42f, -.46f)], SKColors.White, .8f);
    }

    /// <summary>Over the fringe and faintly through it, so that no mood is lost behind hair.</summary>
    public void DrawBrows(SKCanvas g)
    {
        var b = person.Brow;
        foreach (int side in new[] { -1, 1 })
        {
            if (side == person.Style.HiddenEye)
                continue;
            float frown = mood.Frown + b.Frown, y = -33 + b.Y + mood.Brow;
            Dot At(float u, float v, bool corner = false) =>
                turn.Face(side * (42 + u * b.Width), y + v - (u + .1f) * frown) with { Corner = corner };
            g.Pane(Shape.Smooth([At(-.52f, b.Thick * .45f, true), At(-.5f, -b.Thick * .45f, true), At(.02f, -b.Arch - b.Thick * .55f),
                At(.56f, 0, true), At(.02f, -b.Arch + b.Thick * .42f)]), person.BrowTone);
        }
    }
}

/// <summary>A character's brows.</summary>
public sealed record BrowCut(float Width, float Thick, float Arch, float Y, float Frown)
{
    public static readonly Dictionary<string, BrowCut> All = new()
    {
        ["soft"] = new(40, 4.4f, 5, 0, 0),
        ["lively"] = new(39, 5.4f, 7, -2, -1),
        ["worry"] = new(38, 4.2f, 4, 0, -7),
        ["cool"] = new(44, 6, 2, 5, 7),
        ["bold"] = new(46, 9, 4, 3, 6),
        ["grey"] = new(46, 8.5f, 4, 9, 5),
    };
}

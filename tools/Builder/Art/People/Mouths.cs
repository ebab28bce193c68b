using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// All mouths by name, drawn around their middle; a line for the closed ones, a cut pane with teeth and tongue for the open.
/// </summary>
static class Mouths
{
    public static readonly string[] All =
    [
        "calm", "smile", "smirk", "sad", "firm", "aside", "dream", "wavy", "pursed", "oh", "small", "speak", "laugh", "grin", "shout", "sing", "full",
    ];

    public static void Draw(SKCanvas g, Turn turn, Person person, Mood mood)
    {
        var skin = person.Skin;
        string name = person.Mouths.GetValueOrDefault(mood.Mouth, mood.Mouth);
        Dot At(float x, float y, bool corner = false) => turn.Face(x, 66 + person.Jaw * 5 + y) with { Corner = corner };
        void Line(float width, params Dot[] points) =>
            g.Seam(Shape.Smooth([.. points.Select(p => At(p.X, p.Y))], false), skin.Mouth, width);
        void LowerLip(float y, float wide = 4) => g.Seam(Shape.Smooth([At(-wide, y), At(wide, y)], false), skin.Shade, 2);
        void Opened(Dot[] outline, float teeth, float tongue)
        {
            Shape shape = Shape.Smooth([.. outline.Select(p => At(p.X, p.Y, p.Corner))]);
            g.Pane(shape, skin.Inside);
            g.Inside(shape, () =>
            {
                float low = outline.Max(p => p.Y);
                if (tongue > 0)
                    g.Pane(Shape.Smooth([At(-tongue, low + 5, true), At(-tongue * .5f, low - 6), At(tongue * .5f, low - 6),
                        At(tongue, low + 5, true)]), Tone.Hex("#f28a90"));
                if (teeth > 0)
                    g.Pane(Shape.Smooth([At(-30, -16, true), At(30, -16, true), At(21, teeth - 2, true), At(0, teeth),
                        At(-21, teeth - 2, true)]), SKColors.White);
            });
            g.Seam(shape, skin.Mouth, 1.8f);
        }

        switch (name)
        {
            case "calm": Line(2.7f, (-12, -1), (-1, 2.4f), (12, -2)); LowerLip(10); break;
            case "smile": Line(2.9f, (-17, -5), (-7, 2.5f), (6, 3), (17, -5.5f)); LowerLip(11); break;
            case "smirk": Line(2.7f, (-12, 1.5f), (0, 2.5f), (13, -4)); LowerLip(10); break;
            case "sad": Line(2.8f, (-13, 6), (0, -1), (13, 6)); LowerLip(11); break;
            case "firm": Line(3, (-12, 2), (0, 0), (12, 2)); LowerLip(10, 5); break;
            case "aside": Line(2.6f, (-10, -1), (-2, 2.5f), (8, .5f)); LowerLip(10, 3); break;
            case "dream": Line(2.5f, (-8, 0), (-3, 3.5f), (1, .5f), (5, 3.5f), (9, 0)); break;
            case "wavy": Line(2.6f, (-13, 2), (-7, -2), (0, 2.5f), (7, -2), (13, 1.5f)); break;
            case "pursed": g.Pane(Shape.Smooth([At(-6, 0), At(0, -5), At(6, 0), At(0, 5)]), skin.Mouth); break;
            case "oh": Opened([(-9, 1), (0, -8), (9, 1), (7, 12), (-7, 12)], 0, 7); break;
            case "small": Opened([(-7, -1, true), (0, -2), (7, -1, true), (4, 5), (-4, 5)], 0, 5); break;
            case "speak": Opened([(-13, -4, true), (0, -3), (13, -4, true), (8, 7), (0, 10), (-8, 7)], 0, 9); break;
            case "laugh": Opened([(-25, -10, true), (0, -6), (25, -10, true), (18, 8), (0, 18), (-18, 8)], -.5f, 14); break;
            case "grin": Opened([(-18, -6, true), (0, -3), (19, -7.5f, true), (13, 5), (0, 9), (-12, 5)], 2, 0); break;
            case "shout": Opened([(-15, -8, true), (0, -9), (15, -8, true), (17, 8), (0, 18), (-17, 8)], -3, 13); break;
            case "sing": Opened([(-13, 2), (0, -11), (13, 2), (10, 15), (0, 19), (-10, 15)], -5, 10); break;
            case "full":
                Line(2.6f, (-6, -1), (0, 2), (6, -1));
                foreach (int side in new[] { -1, 1 })
                    g.Seam(Shape.Smooth([At(side * 30, -8), At(side * 37, 4), At(side * 29, 15)], false), skin.Shade, 3);
                break;
            default: throw new ContentException($"There is no mouth named \"{name}\"");
        }
    }
}

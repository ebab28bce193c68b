using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>What covers the hair or the chin.</summary>
sealed partial class Trimmings
{
    /// <summary>A cloth over the crown, higher in front, with dots and a knot.</summary>
    void Bandana()
    {
        int rows = frame.Cut(8, 4);
        cloth.Net(frame.Cut(32, 14), rows + 1, (u, v) =>
        {
            float around = u * 360 - 180, t = MathF.Min(1, v * (rows + 1) / rows);
            float y = -148 + (68 - 14 * MathF.Cos(around * MathF.PI / 180)) * (1 - MathF.Cos(t * MathF.PI / 2));
            bool under = v >= 1;
            return new Corner(Hair(around, y, under ? 1.02f : Out(around)), under ? k.Under.Deep : k.Under.Base, "head", Cloths.Blank, under ? 0 : 1);
        });
        foreach (float around in new[] { -96f, -72, -48, -24, 24, 48, 72, 96 })
        {
            var at = Hair(around, MathF.Abs(around) % 48 == 0 ? -104 : -92, Out(around));
            glass.Gem(at, Away(at), .0075f * headSize, SKColors.White, "head", 1);
        }
        Bow(Hair(8, -116, 1.25f), 1.25f * headSize, k.Under.Base, "head", 0, new(0, .3f, 1));

        // Over the fringe it stands off farther.
        static float Out(float around) => 1.12f + .03f * MathF.Max(0, MathF.Cos(around * MathF.PI / 180));
    }

    /// <summary>From the back of the head to a brim around the face, and in again as its lining.</summary>
    void Hood()
    {
        var lining = k.Glass.Mix(k.Second.Base, .4f);
        // Degrees from the back of the head forwards; the brim's edge has a colour of its own.
        int outer = frame.Cut(14, 8);
        (float Way, float Size, SKColor Colour)[] rows = [.. Enumerable.Range(0, outer).Select(i => (126f * i / (outer - 1), 1f, k.Main.Base)),
            (126, 1, k.Second.Base), (129, .985f, k.Second.Base), (127, .95f, lining), (110, .93f, lining.Deep(.12f)), (80, .91f, lining.Deep(.3f)),
            (40, .9f, lining.Deep(.3f))];
        var middle = head.Place(0, -30, -16);
        // A soft tip, up and behind.
        var tip = Vector3.Normalize(new(0, .86f, -.5f));
        cloth.Net(frame.Cut(40, 18), rows.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows.Length - 1));
            bool inside = row > outer + 1;
            var (degrees, size, colour) = rows[row];
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (round, back) = MathF.SinCos(degrees * MathF.PI / 180);
            // Below, it is gathered under the chin.
            float low = MathF.Max(0, -cos), wide = (150 - 44 * low * low) * size, tall = (cos > 0 ? 148 : 152) * size;
            var place = head.Place(wide * sin * round, -30 - tall * cos * round,
                -16 - 140 * size * back * (1 - .3f * low * Forms.Step(90, 126, degrees)) + 8 * MathF.Max(0, cos) * round);
            if (!inside)
                place += tip * 35 * frame.Unit * MathF.Pow(MathF.Max(0, Vector3.Dot(Vector3.Normalize(place - middle), tip)), 14);
            return new Corner(place, row >= outer || sin > -.4f ? colour : colour.Mix(k.Main.Shade, .3f), "head", Cloths.Blank, inside ? 0 : 1);
        });
        FaceBehind();
    }

    /// <summary>On the back of the hood, as dolls for fine weather have it. Who wears it does not know.</summary>
    void FaceBehind()
    {
        Vector3 Back(float x, float y) => head.Place(x, y, -16 - 141 * MathF.Sqrt(1 - x * x / 22500 - (y + 30) * (y + 30) / 21900));
        Both(side =>
        {
            Ball(Back(side * 34, -40), new Vector3(.012f, .019f, .004f) * headSize, new Cloth(Palette.Ink), "head", .8f);
            Ball(Back(side * 60, -12), new Vector3(.016f, .009f, .004f) * headSize, new Cloth(Palette.Coral.Light(.4f)), "head", .8f);
        });
        cloth.Rod([Back(-26, -6), Back(-14, 7), Back(0, 11), Back(14, 7), Back(26, -6)], _ => .0048f * headSize, Palette.Ink, _ => "head", 5,
            frame.Cut(16, 8));
    }

    /// <summary>A cone of straw with a wide brim.</summary>
    void Hat()
    {
        Cloth straw = "#e8cf95";
        var middle = Hair(0, -100, 0);
        (float Wide, float Up)[] rows = [(0, .152f), (.5f, .08f), (1, 0), (.94f, -.008f), (.5f, .05f)];
        cloth.Net(frame.Cut(28, 12), rows.Length - 1, (u, v) =>
        {
            var (wide, up) = rows[(int)MathF.Round(v * (rows.Length - 1))];
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var place = middle + new Vector3(sin * wide * .27f, up, cos * wide * .25f) * headSize;
            return new Corner(place, v > .6f ? straw.Deep : (int)(u * 14) % 2 == 0 ? straw.Base : straw.Lit, "head", Cloths.Blank);
        });
    }

    /// <summary>From the ears along the jaw, full at the chin, and a moustache.</summary>
    void Beard()
    {
        var tones = new HairTones(person.Hair, person.HairTip, false, default);
        // From the chin to an ear: where it leaves the skin, and its outline.
        Vector3[] roots = [new(0, 84, 0), new(20, 82, 0), new(44, 68, 0), new(66, 46, 0), new(80, 18, 0), new(84, -6, 0)];
        Vector3[] outline = [new(0, 128, 70), new(22, 118, 62), new(50, 96, 46), new(74, 66, 26), new(88, 30, 8), new(88, -6, 4)];
        int columns = 2 * frame.Cut(10, 4);
        hair.Net(columns, 3, (u, v) =>
        {
            float along = MathF.Abs(u * 2 - 1);
            int side = u < .5f ? -1 : 1, row = (int)MathF.Round(v * 3);
            Vector3 root = Forms.Along(roots, along).Flip(side), edge = Forms.Along(outline, along).Flip(side);
            Vector3 top = head.Face(root.X, root.Y), low = head.Place(edge.X, edge.Y, edge.Z);
            var place = row switch
            {
                0 => top,
                1 => Vector3.Lerp(top, low, .45f) + head.Round(top) * 8 * frame.Unit,
                2 => low,
                _ => head.Place(edge.X * .5f, edge.Y * .7f, -4),
            };
            var tone = tones.Body.Mix(tones.Tip, row * .3f * (1 - along)).Mix(tones.Deep, MathF.Round(u * columns) % 2 * .16f);
            return new Corner(place, tone, "head", Cloths.Blank) { Normal = head.Round(place) };
        });
        foreach (int side in new[] { 1, -1 })
            hair.Rod([head.Face(side * 1, 56, 2), head.Face(side * 14, 55, 3), head.Face(side * 31, 68, 0)],
                v => (.006f + .006f * MathF.Sin(v * 3)) * (1.05f - v) * headSize, tones.Body, _ => "head", 5, 5);
    }
}

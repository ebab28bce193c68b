using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Buttons, belts, and what somebody has about them.</summary>
sealed partial class Trimmings
{
    /// <summary>Down the front of the outer skirt, in one row or in two.</summary>
    void Buttons(float apart)
    {
        var skirt = dress.Skirts[0];
        float top = frame.Trunk(skirt.Top), length = skirt.Length * (top - frame.Ankle), start = body.At(0, skirt.Top, .009f).Z;
        foreach (float t in new[] { .1f, .3f, .5f })
            foreach (float x in apart > 0 ? new[] { -apart, apart } : [0])
                glass.Gem(new(x * size, top - length * t, start + (body.Hem(skirt) * .86f - frame.Belt * .78f + .012f) * t), new(0, .3f, 1), .0118f * size,
                    Palette.Gold, t < .12f ? "hips" : "skirtF");
    }

    void Toolbelt()
    {
        Vector3 On(float around, float y, float above) => body.At(around, y + 6 * MathF.Sin(around * MathF.PI / 180), above);
        cloth.Rod(Forms.Ring(20, (sin, cos) => On(MathF.Atan2(sin, cos) * 180 / MathF.PI, 238, .007f)), _ => .0085f * size, Leather, _ => "hips", 6,
            frame.Cut(44, 20));
        glass.Gem(On(0, 238, .018f), Vector3.UnitZ, .015f * size, dress.Trim, "hips");
        foreach (var (around, tool) in new[] { (-34f, k.Trim), (-58, Steel.Base), (40, k.Glass), (62, Steel.Base) })
        {
            var top = On(around, 244, .02f);
            glass.Shard(top, new Vector3(0, -.07f, 0) * size, .021f * size, Leather, "hips", 6, .5f, .6f, .9f);
            cloth.Rod([top - new Vector3(0, .01f, 0), top + new Vector3(0, .042f * size, .002f)], _ => .0055f * size, tool, _ => "hips", 5, 2);
        }
        // A hammer at her side.
        var at = On(88, 246, .02f);
        cloth.Rod([at, at + new Vector3(.006f, -.13f, 0) * size], _ => .006f * size, Tone.Hex("#a9794e"), _ => "hips", 5, 2);
        glass.Shard(at + new Vector3(0, .004f, -.034f) * size, new Vector3(0, 0, .068f) * size, .017f * size, Steel.Base, "hips", 6, .5f, 1, .9f);
    }

    /// <summary>A black cat looks out of the coat. Its fronts bulge around it and close below.</summary>
    void Cat()
    {
        // Degrees to both sides, and the heights where the coat begins to stand off, where the cat sits, and the waist.
        const float Wide = 66, Top = 60, Seat = 124, Low = 214;
        Cloth fur = "#454b92";
        float s = frame.Small ? .92f : 1.24f;

        Vector3 Front(float around, float y, float above = 0)
        {
            float side = MathF.Cos(Math.Clamp(around / Wide, -1, 1) * MathF.PI / 2), down = Math.Clamp((y - Seat) / (Low - Seat), 0, 1);
            return body.At(around, y, above + .0012f + .038f * s * Forms.Step(Top, Seat, y) * MathF.Sqrt(1 - down * down) * side * side);
        }
        int columns = frame.Cut(24, 14), rows = frame.Cut(12, 6);
        cloth.Net(columns, rows + 1, (u, v) =>
        {
            // From inside over the edges of the collar, which meet in the middle, and down to the waist.
            float around = (u * 2 - 1) * Wide, edge = MathF.Max(Top, 170 - 110 * MathF.Pow(MathF.Abs(around) / 30, 3));
            float row = MathF.Round(v * (rows + 1)) - 1, y = float.Lerp(edge, Low, MathF.Max(0, row) / rows);
            return row < 0 ? new Corner(Front(around, y + 8, -.006f), k.Second.Deep, "chest", Cloths.Blank, 0)
                : new Corner(Front(around, y), SKColors.White, "chest", Cloths.Trunk(around, y));
        }, Vector3.UnitZ);

        var at = body.At(0, 104, .018f * s);
        Vector3 P(float x, float y, float z) => at + new Vector3(x, y, z) * s;
        Ball(at, new Vector3(.046f, .037f, .031f) * s, fur, "chest");
        Ball(P(0, -.045f, 0), new Vector3(.034f, .036f, .024f) * s, fur, "chest");
        Both(side =>
        {
            // Ears: a dark pane behind a smaller one.
            Vector3[] Ear(float inner, float z) => [P(side * (.008f + inner), .03f, z), P(side * (.043f - inner * .5f), .012f + inner * .7f, z - .005f),
                P(side * (.042f - inner * .4f), .068f - inner * 1.3f, z - .01f)];
            cloth.Facets([(Ear(0, .012f), fur.Base.Light(.08f)), (Ear(.011f, .0135f), Tone.Hex("#8a66b4"))], "chest", Vector3.UnitZ, Cloths.Blank);
            cloth.Facets([(Ear(0, .01f), fur.Base.Deep(.3f))], "chest", -Vector3.UnitZ, Cloths.Blank);
            glass.Disc(P(side * .019f, .004f, .029f), new Vector3(side * .3f, .06f, 1), .0135f * s, .003f, Tone.Hex("#ffb02e"), Tone.Hex("#20235a"),
                "chest", 8);
            Ball(Front(side * 19, 138, .004f), new Vector3(.0125f, .015f, .011f) * s, new Cloth(fur.Base.Light(.34f)), "chest", .7f);
            // The cord of the coat holds it.
            Vector3 knot = Front(0, 190, .006f), end = new Vector3(side * .012f, -.02f, .002f) * s;
            cloth.Rod([Front(side * 36, 182, .003f), Front(side * 18, 187, .005f), knot], _ => .0042f * s, dress.Trim, _ => "chest", 5);
            cloth.Rod([knot, knot + end, knot + end * new Vector3(.75f, 2, 1)], _ => .0042f * s, dress.Trim, _ => "chest", 5);
        });
        glass.Gem(P(0, -.009f, .032f), Vector3.UnitZ, .0045f * s, Tone.Hex("#ff8fb4"), "chest", .8f);
        glass.Gem(Front(0, 190, .012f), Vector3.UnitZ, .009f * s, dress.Trim, "chest");
    }

    /// <summary>Drumsticks in the sash behind, as long as the back.</summary>
    void Sticks()
    {
        foreach (var (x, lean) in new[] { (-.05f, .5f), (-.08f, .75f) })
        {
            Vector3 foot = body.At(180, 200, .024f) + new Vector3(x, 0, 0) * size, way = new Vector3(lean, 1.15f, -.06f) * (frame.Pit - frame.Waist);
            // A rod of two steps would be a spindle.
            cloth.Rod([foot, foot + way], _ => .0135f * size, Bamboo, _ => "chest", 6, frame.Cut(16, 8));
            cloth.Rod([foot + way * .84f, foot + way * .9f], _ => .0145f * size, dress.Trim, _ => "chest", 6, 4);
        }
    }

    /// <summary>A round fan in the sash: a bright sky over water, and a red fish.</summary>
    void Fan()
    {
        Vector3 root = body.At(-42, 192, .012f), up = Vector3.Normalize(new(-.25f, 1, .12f)), out_ = Vector3.Normalize(new(-.55f, 0, 1)),
            right = Vector3.Cross(up, out_);
        Vector3 P(float x, float y, float z) => root + (right * x + up * (y + .105f) + out_ * (z + .006f)) * size;
        (float X, float Y)[] rim = [.. Enumerable.Range(0, 14).Select(i => MathF.SinCos(i * MathF.Tau / 14)).Select(c => (c.Sin * .066f, c.Cos * .058f))];
        Vector3[] Paper(float size, float z, float until = 1) => [.. rim.Where(c => c.Y < until).Select(c => P(c.X * size, c.Y * size, z))];
        cloth.Rod([root, root + up * .06f * size], _ => .004f * size, Bamboo, _ => "spine", 5, 2);
        // Without a frame of some thickness nothing but dots would show from the side.
        cloth.Rod([.. Paper(.96f, 0), P(0, .058f * .96f, 0)], _ => .0045f * size, Bamboo, _ => "spine", 5, frame.Cut(28, 14));
        glass.Facets([(Paper(.96f, .003f), Palette.Milk), (Paper(.96f, .004f, until: .004f), Palette.Sky)], "spine", out_, Cloths.Blank);
        glass.Facets([([.. Paper(.96f, -.003f).Reverse()], Palette.Mist)], "spine", -out_, Cloths.Blank);
        glass.Pane([P(-.02f, .022f, .007f), P(0, .034f, .007f), P(.018f, .024f, .007f), P(.032f, .034f, .007f), P(.03f, .012f, .007f),
            P(.016f, .018f, .007f), P(0, .01f, .007f)], Palette.Coral, "spine", .001f);
    }
}

using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Around neck and shoulders.</summary>
sealed partial class Trimmings
{
    void Sailor() => Lay(a => MathF.Abs(a) < 46 ? 86 - MathF.Abs(a) * 2.05f : -9, a => MathF.Abs(a) switch
    {
        < 92 and var x => 106 - x * .78f,
        var x => 34 + 62 * Forms.Step(100, 132, x),
    }, .0075f, k.Second, dress.Trim);

    /// <summary>A shirt's collar, with a dark piping and its tips beside the tie.</summary>
    void Collar()
    {
        var low = new Curve((0, 22), (30, 50), (60, 18), (180, 14));
        Lay(a => MathF.Max(-10, 20 - MathF.Abs(a) * .8f), a => low[MathF.Abs(a)], .005f, new Cloth(k.Main.Lit), k.Second.Base);
    }

    void Stand()
    {
        // Open in front, folded outwards at its tips.
        cloth.Net(frame.Cut(24, 10), 4, (u, v) =>
        {
            float around = 34 + 292 * u, lift = v * 4 switch { var r => MathF.Min(1, r / 2) - MathF.Max(0, r - 2) * .45f };
            var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
            var root = body.At(around, 2, .006f);
            float tip = 1 + .35f * Forms.Step(.86f, 1, MathF.Abs(u * 2 - 1));
            var place = new Vector3(root.X * (1 + .34f * lift * tip), root.Y + .042f * lift * (frame.Small ? .7f : 1) * tip,
                root.Z * (1 + .3f * lift) - .004f);
            bool inside = v > .5f;
            return new Corner(place - new Vector3(sin, 0, cos) * (inside ? .004f : 0),
                inside ? k.Second.Deep : lift > .8f ? k.Main.Lit.Mix(k.Main.Base, .5f) : k.Main.Base, "chest", Cloths.Blank);
        });
    }

    void Tie()
    {
        glass.Shard(body.At(0, 22, .01f), body.At(0, 92, .014f) - body.At(0, 22, .01f), .012f, k.Glass, "chest", 4, .78f, .5f, .5f);
        glass.Gem(body.At(0, 24, .014f), Vector3.UnitZ, .009f, dress.Trim, "chest");
    }

    void ChestBow() => Bow(body.At(0, 98, .008f), .62f, k.Glass);
    void BigBow() => Bow(body.At(0, 40, .01f), 1, k.Glass);
    void Ribbon() => Bow(body.At(0, 36, .02f), .56f, person.Outfit.Ribbon);

    void Cape()
    {
        // Half a cape: long over the right shoulder, one arm free.
        int columns = frame.Cut(34, 14);
        // Down on the outside, with two rows at the edge of the trim, and up again on the inside.
        float[] rows = [0, .08f, .17f, .28f, .45f, .65f, .93f, .93f, 1, .7f, .1f];
        int hem = rows.Length - 3;
        cloth.Net(columns, rows.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows.Length - 1));
            float t = rows[row], around = -240 + 300 * u;
            bool inside = row > hem;
            float side = MathF.Sin(u * MathF.PI), low = 20 + 174 * MathF.Pow(MathF.Max(0, side), .45f), y = -8 + (low + 8) * t;
            float arm = MathF.Max(0, -MathF.Sin(around * MathF.PI / 180));
            var place = body.At(around, MathF.Min(y, 110),
                .008f + .02f * frame.Girth * t * arm + .008f * t * (1 + MathF.Cos(u * 40)) * side - (inside ? .004f : 0));
            place.Y = frame.Trunk(y) + .012f * arm * (1 - t);
            var tone = inside ? k.Second.Deep : row >= hem - 1 ? dress.Trim
                : k.Second.Base.Mix(MathF.Cos(u * 40) > 0 ? k.Second.Lit : k.Second.Deep, .36f * t);
            return new Corner(place, tone, new Hold("chest", "armR", arm * t * .2f), Cloths.Blank);
        });
        OverArm(-1, (-.2f, 0, k.Second.Base), (-.14f, .024f, k.Second.Base), (0, .037f, k.Second.Base), (.3f, .041f, k.Second.Base),
            (.68f, .048f, k.Second.Base), (.7f, .049f, dress.Trim), (.78f, .051f, dress.Trim));
        glass.Gem(body.At(34, 24, .014f), new(.5f, .2f, 1), .012f, k.Glass, "chest");
    }

    /// <summary>A short cape around both shoulders.</summary>
    void Capelet()
    {
        Lay(_ => -9, a => 104 - 12 * MathF.Cos(a * MathF.PI / 90), .02f, k.Main, dress.Trim);
        Both(side => OverArm(side, (-.24f, 0, k.Main.Base), (-.17f, .027f, k.Main.Base), (0, .041f, k.Main.Base), (.3f, .046f, k.Main.Base),
            (.62f, .053f, k.Main.Base), (.64f, .054f, dress.Trim), (.74f, .056f, dress.Trim), (.74f, .052f, k.Main.Deep), (.1f, .04f, k.Main.Deep)));
    }

    /// <summary>What lies on an upper arm goes with it, or the shoulder would come through.</summary>
    /// <param name="rows">How far down the arm, how far from its middle, and in which colour.</param>
    void OverArm(int side, params (float Along, float Wide, SKColor Colour)[] rows) => cloth.Net(frame.Cut(14, 7), rows.Length - 1, (u, v) =>
    {
        var (along, wide, colour) = rows[(int)MathF.Round(v * (rows.Length - 1))];
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var place = frame.Arm(side, along * frame.UpperArm) + new Vector3(side * .766f * cos, .643f * cos, sin) * wide * frame.Girth;
        return new Corner(place, colour, side > 0 ? "armL" : "armR", Cloths.Blank);
    });

    /// <summary>It lies on the shoulders in soft points.</summary>
    void HoodHem() => Lay(_ => -9, a => 58 + 8 * MathF.Cos(a * MathF.PI / 22.5f), .014f, k.Main, k.Second.Base);

    /// <summary>Once around the neck; one end lies in front, the other flies behind.</summary>
    void Muffler()
    {
        float neck = frame.Neck + .035f * size, wide = .031f * size;
        Vector3[] around = Forms.Ring(14, (sin, cos) => new Vector3(sin * neck, frame.Pit + (.012f - .012f * cos) * size, cos * neck - .004f));
        Vector3[] front = [body.At(-8, 14, .05f * size), body.At(-14, 70, .038f * size), body.At(-14, 140, .03f * size), body.At(-16, 216, .05f * size)];
        Vector3[] back = [new(.03f, .01f, -.07f), new(.1f, -.02f, -.13f), new(.15f, -.12f, -.15f), new(.15f, -.24f, -.17f), new(.2f, -.36f, -.19f)];
        Strip(around, wide, .019f * size, Stripes(10), _ => "chest", hangs: false);
        Strip(front, wide, .008f, Stripes(7), t => Body.Trunk(14 + 190 * t));
        Strip([.. back.Select(p => new Vector3(0, frame.Pit, 0) + p * size)], wide, .008f, Stripes(9), t => new Hold("chest", "hips", t * .4f));

        SKColor[] Stripes(int count) => [.. Enumerable.Range(0, count).Select(i => i % 2 == 0 ? k.Under.Base : k.Second.Base)];
    }

    /// <summary>Both ends lie in front, a line near each.</summary>
    void Towel() => Both(side =>
    {
        Vector3[] path = [new(0, frame.Pit + .022f * size, -frame.Neck - .026f * size),
            new(side * (frame.Neck + .03f * size), frame.Pit + .014f * size, -.01f),
            body.At(side * 38, 34, .016f), body.At(side * 32, 90, .014f), body.At(side * 30, side > 0 ? 128 : 172, .016f)];
        Strip(path, .024f * size, .0085f, [.. Enumerable.Repeat(k.Second.Base, 12), k.Glass, k.Second.Base], t => Body.Trunk(160 * t));
    });

    /// <summary>A flat band along a path, in stripes of equal length. It looks away from the body's middle.</summary>
    void Strip(Vector3[] path, float wide, float thick, SKColor[] stripes, Func<float, Hold> hold, bool hangs = true)
    {
        // Each stripe has rows of its own, so that its colour ends sharply.
        int each = Math.Max(1, frame.Cut(24, 10) / stripes.Length), rows = stripes.Length * (each + 1);
        cloth.Net(frame.Cut(10, 6), rows - 1, (u, v) =>
        {
            var (stripe, row) = Math.DivRem((int)MathF.Round(v * (rows - 1)), each + 1);
            float t = (stripe + row / (float)each) / stripes.Length;
            var at = Forms.Along(path, t);
            var way = Vector3.Normalize(Forms.Along(path, MathF.Min(1, t + .02f)) - Forms.Along(path, MathF.Max(0, t - .02f)));
            var away = Vector3.Normalize(hangs ? new Vector3(at.X * .3f, 0, MathF.Sign(at.Z)) : at with { Y = 0 });
            var across = Vector3.Normalize(Vector3.Cross(way, away));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float end = hangs && v is 0 or 1 ? .3f : 1;
            var tone = sin < -.3f || cos < -.8f ? stripes[stripe].Deep(.16f) : stripes[stripe];
            return new Corner(at + across * cos * wide + away * sin * thick * end, tone, hold(t), Cloths.Blank);
        });
    }

    /// <summary>Pushed down from the eyes.</summary>
    void NeckGoggles()
    {
        cloth.Rod(Forms.Ring(16, (sin, cos) => new Vector3(sin * (frame.Neck + .022f), frame.Pit + (.004f - .026f * MathF.Max(0, cos)) * size,
            cos * (frame.Neck + .03f * size))), _ => .0055f * size, Leather, _ => "chest", 5, frame.Cut(36, 18));
        var bridge = body.At(0, 36, .03f * size);
        cloth.Rod([bridge - new Vector3(.012f, 0, 0), bridge + new Vector3(.012f, 0, 0)], _ => .005f * size, Palette.Gold, _ => "chest", 5, 2);
        Both(side => glass.Disc(bridge + new Vector3(side * .031f, 0, -.008f) * size, new Vector3(side * .3f, .16f, 1), .03f * size, .008f * size,
            Palette.Gold.Mix(Leather, .35f), k.Glass, "chest"));
    }
}

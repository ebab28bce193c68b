using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>On the shoulders and around the arms: 1 is the left, -1 the right.</summary>
sealed partial class Trimmings
{
    void Shards(int side)
    {
        string arm = side > 0 ? "armL" : "armR";
        Vector3 at = frame.Joint("arm", side) + new Vector3(side * .002f, body.Sleeve(0) * .8f, 0);
        float s = frame.Small ? .82f : 1.12f;
        (Vector3 Way, float Wide, SKColor Colour)[] shards =
        [
            (new(.062f, .034f, -.004f), .017f, k.Glass.Light(.35f)), (new(.078f, .004f, .012f), .019f, k.Glass),
            (new(.066f, -.022f, -.012f), .017f, k.Glass.Mix(Tone.Hex("#2a6fd0"), .4f)),
            (new(.03f, .044f, .014f), .012f, k.Glass.Light(.6f)),
        ];
        foreach (var (way, wide, colour) in shards)
            glass.Shard(at, way.Flip(side) * s, wide * s, colour, new("chest", arm, .6f), 5, .42f, .7f, .35f);
        glass.Gem(at + new Vector3(-side * .008f, .006f, .03f) * s, new(side * .3f, .5f, 1), .01f * s, dress.Trim, new("chest", arm, .4f));
    }

    void Plates()
    {
        // One shoulder and arm in steel.
        Vector3 down = new(.643f, -.766f, 0), up = new(.766f, .643f, 0);
        for (int i = 1; i >= 0; i--)
        {
            var at = frame.Arm(1, .004f + i * .04f * (frame.Small ? .7f : 1));
            float size = body.Sleeve(0) * (1.5f - i * .16f);
            cloth.Net(frame.Cut(18, 8), frame.Cut(8, 4), (u, v) =>
            {
                // A dome on the outer side, longer down the arm.
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (wide, high) = MathF.SinCos(MathF.Min(v * 1.2f, 1) * 1.5f);
                var way = up * high + (Vector3.UnitZ * sin + down * cos * (cos < 0 ? .6f : 1.15f)) * wide;
                var place = at + way * size * (v > .95f ? .86f : 1);
                return new Corner(place, v > .7f ? dress.Trim : cos > .2f ? Steel.Base : Steel.Lit, "armL", Cloths.Blank);
            });
        }
    }

    void Bracer()
    {
        float whole = frame.UpperArm + frame.ForeArm, wide = body.Sleeve(.7f) + .006f;
        (float T, float Out, SKColor Colour)[] rows =
            [(.66f, -.012f, dress.Trim), (.66f, .001f, dress.Trim), (.69f, .001f, dress.Trim), (.69f, 0, Steel.Base),
                (.92f, 0, Steel.Base), (.92f, .001f, dress.Trim), (.96f, .001f, dress.Trim), (.96f, -.012f, dress.Trim)];
        cloth.Net(frame.Cut(14, 6), rows.Length - 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (t, out_, colour) = rows[(int)MathF.Round(v * (rows.Length - 1))];
            float radius = wide + out_ + (body.Sleeve(t) - body.Sleeve(.7f)) * .8f;
            return new Corner(frame.Arm(1, whole * t) + (Vector3.UnitZ * cos + new Vector3(.766f, .643f, 0) * sin) * radius,
                colour == Steel.Base && u < .5f ? Steel.Lit : colour, "foreL", Cloths.Blank);
        });
        glass.Gem(frame.Arm(1, whole * .82f) + new Vector3(.766f, .643f, 0) * wide * 1.02f, new(.766f, .643f, 0), .011f, k.Glass, "foreL");
    }

    void Puff(int side)
    {
        string arm = side > 0 ? "armL" : "armR";
        var at = frame.Arm(side, frame.UpperArm * .1f);
        float size = .05f * frame.Girth * (frame.Small ? 1.05f : 1);
        cloth.Net(frame.Cut(22, 8), frame.Cut(9, 5), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (way, flat) = MathF.SinCos((v - .5f) * MathF.PI);
            float fold = 1 + .05f * MathF.Cos(u * 8 * MathF.Tau) * flat;
            var place = at + new Vector3(side * .643f, -.766f, 0) * way * size * 1.05f
                + (Vector3.UnitZ * cos + new Vector3(side * .766f, .643f, 0) * sin) * MathF.Pow(MathF.Max(0, flat), .6f) * size * fold;
            return new Corner(place,
                v > .84f ? k.Second.Base : (int)(u * 16) % 2 == 0 ? k.Under.Base : k.Under.Base.Mix(k.Under.Shade, .4f),
                new Hold("chest", arm, .9f), Cloths.Blank);
        });
    }

    /// <summary>
    /// A sleeve that stands off the arm, down to the cuff. A bag on it hangs behind, and below the forearm once that is raised.
    /// </summary>
    void WideSleeve(int side, float from, float bag)
    {
        string at = side > 0 ? "L" : "R";
        float whole = frame.UpperArm + frame.ForeArm, elbow = frame.UpperArm / whole, until = dress.CuffFrom + .04f;
        Vector3 up = new(side * .766f, .643f, 0), down = Vector3.Normalize(new(side * .514f, -.613f, -.62f));
        var hem = bag > 0 ? k.Main.Shade : k.Second.Base;
        int rows = frame.Cut(8, 4);
        cloth.Net(frame.Cut(18, 10), rows + 3, (u, v) =>
        {
            // Down to the hem, and a little way up again inside.
            int row = (int)MathF.Round(v * (rows + 3)), inside = Math.Max(0, row - rows);
            float open = inside == 0 ? row / (float)rows : 1.12f - .12f * inside, t = from + (until - from) * open;
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var way = Vector3.UnitZ * cos + up * sin;
            float radius = body.Sleeve(MathF.Min(t, .5f)) + (.002f + .014f * open) * size - (inside > 0 ? .004f : 0);
            float hang = MathF.Pow(MathF.Max(0, -way.Z), 1.6f) * Forms.Step(0, .3f, open);
            var place = frame.Arm(side, whole * t) + way * radius + down * bag * size * hang;
            var hold = new Hold("arm" + at, "fore" + at, Forms.Step(elbow - .09f, elbow + .09f, t));
            return row < rows ? new Corner(place, SKColors.White, hold, Cloths.Sleeve(u, MathF.Min(t, dress.CuffFrom - .06f)))
                : new Corner(place, inside > 0 ? k.Main.Deep : hem, hold, Cloths.Blank, inside > 0 ? 0 : 1);
        });
    }
}

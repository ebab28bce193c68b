using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Collars, bows, plates and glass that stand out from the clothes, and what is worn in the hair.</summary>
sealed class Trimmings(Person person, Dress dress, Frame frame, Body body, Head head, Solid cloth, Solid glass)
{
    readonly Colours k = person.Outfit.K;
    readonly float headSize = frame.HeadSize;

    public void Build()
    {
        foreach (string piece in dress.Wears)
            switch (piece)
            {
                case "sailor": Sailor(); break;
                case "collar": Collar(); break;
                case "stand": Stand(); break;
                case "cape": Cape(); break;
                case "shards": Both(Shards); break;
                case "plates": Plates(); break;
                case "puffs": Both(Puff); break;
                case "bow": Bow(body.At(0, 98, .008f), .62f, k.Glass); break;
                case "bigbow": Bow(body.At(0, 40, .01f), 1, k.Glass); break;
                case "bracers": Bracer(); break;
                case "tie": Tie(); break;
                case "capelet": Capelet(); break;
                case "muffler": Muffler(); break;
                case "towel": Towel(); break;
                case "toolbelt": Toolbelt(); break;
                case "lens": Goggles(); break;
                case "ribbon": Bow(body.At(0, 36, .012f), .56f, person.Outfit is Raincoat ? k.Trim : k.Second.Base); break;
                case "sleeves": Both(side => Sleeve(side, person.Outfit is Happi ? .5f : .74f, .3f, 0)); break;
                case "bags": Both(side => Sleeve(side, .68f, .16f, .1f)); break;
                case "cat": Kitten(); break;
                case "sticks": Sticks(); break;
                case "hem": Hem(); break;
                case "fan": Fan(); break;
                case "buttons": Buttons(); break;
            }
        foreach (string thing in person.Wears)
            OnHead(thing);
    }

    static void Both(Action<int> make)
    {
        make(1);
        make(-1);
    }

    /// <summary>A piece of cloth that lies on the trunk between two heights, with a line of trim along its lower edge.</summary>
    void Lay(Func<float, float> top, Func<float, float> low, float above, Cloth colour, SKColor trim)
    {
        int columns = frame.Cut(36, 14);
        (float T, SKColor Colour)[] rows = [(0, colour.Base), (.2f, colour.Base), (.45f, colour.Base), (.72f, colour.Base), (.72f, trim),
            (.82f, trim), (.82f, colour.Base), (1, colour.Base), (1, colour.Deep)];
        cloth.Net(columns, rows.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows.Length - 1));
            float around = u * 360 - 180, t = rows[row].T, y = top(around) + (low(around) - top(around)) * t;
            bool under = row == rows.Length - 1;
            // Over the shoulders it lies on the sleeves, too.
            float sleeve = .008f * MathF.Pow(MathF.Sin(around * MathF.PI / 180), 2) * Forms.Step(40, 80, MathF.Abs(around));
            var place = body.At(around, y, under ? -.004f : above * (.7f + .6f * t) + sleeve);
            return new Corner(place, rows[row].Colour, Body.Trunk(y), Cloths.Blank, under ? 0 : 1);
        });
    }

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
        // What lies on the arm goes with the arm, or the shoulder would come through.
        float[] along = [-.2f, -.14f, 0, .3f, .68f, .7f, .78f], wide = [0, .024f, .037f, .041f, .048f, .049f, .051f];
        cloth.Net(frame.Cut(14, 7), along.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (along.Length - 1));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var place = frame.Arm(-1, along[row] * frame.UpperArm) + new Vector3(-.766f * cos, .643f * cos, sin) * wide[row] * frame.Girth;
            return new Corner(place, along[row] >= .7f ? dress.Trim : k.Second.Base, "armR", Cloths.Blank);
        });
        glass.Gem(body.At(34, 24, .014f), new(.5f, .2f, 1), .012f, k.Glass, "chest");
    }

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
        Cloth steel = "#c9d4ee";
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
                return new Corner(place, v > .7f ? dress.Trim : cos > .2f ? steel.Base : steel.Lit, "armL",
                    Cloths.Blank);
            });
        }
    }

    void Bracer()
    {
        Cloth steel = "#c9d4ee";
        float whole = frame.UpperArm + frame.ForeArm, wide = body.Sleeve(.7f) + .006f;
        (float T, float Out, SKColor Colour)[] rows =
            [(.66f, -.012f, dress.Trim), (.66f, .001f, dress.Trim), (.69f, .001f, dress.Trim), (.69f, 0, steel.Base),
                (.92f, 0, steel.Base), (.92f, .001f, dress.Trim), (.96f, .001f, dress.Trim), (.96f, -.012f, dress.Trim)];
        cloth.Net(frame.Cut(14, 6), rows.Length - 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (t, out_, colour) = rows[(int)MathF.Round(v * (rows.Length - 1))];
            float radius = wide + out_ + (body.Sleeve(t) - body.Sleeve(.7f)) * .8f;
            return new Corner(frame.Arm(1, whole * t) + (Vector3.UnitZ * cos + new Vector3(.766f, .643f, 0) * sin) * radius,
                colour == steel.Base && u < .5f ? steel.Lit : colour, "foreL", Cloths.Blank);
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

    void Bow(Vector3 at, float size, SKColor colour, Hold? hold = null, float tails = 1, Vector3? facing = null)
    {
        float s = size * .062f * (frame.Small ? .86f : 1);
        var held = hold ?? "chest";
        var front = Vector3.Normalize(facing ?? Vector3.UnitZ);
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, front));
        Vector3 P(float x, float y, float z) => at + (right * x + Vector3.UnitY * y + front * z) * s;
        foreach (int side in new[] { 1, -1 })
        {
            glass.Pane([P(0, 0, .12f), P(side * .5f, .42f, .3f), P(side * 1.08f, .4f, .12f), P(side * 1.16f, -.3f, .1f),
                P(side * .5f, -.3f, .26f)], colour, held, s * .16f);
            if (tails > 0)
                glass.Pane([P(0, 0, .1f), P(side * .34f, -.5f, .16f), P(side * .62f, -1.5f * tails, .06f),
                    P(side * .3f, -1.3f * tails, .1f), P(side * .08f, -1.5f * tails, .12f)], colour.Deep(side > 0 ? .2f : .05f), held,
                    s * .08f);
        }
        glass.Gem(P(0, 0, .3f), front, s * .24f, dress.Trim, held);
    }

    /// <summary>A scarf or towel: a flat band along a path, in stripes. It looks away from the body's middle.</summary>
    void Strip(Vector3[] path, float wide, float thick, int stripes, SKColor a, SKColor b, Func<float, Hold> hold, bool isHanging)
    {
        int each = Math.Max(1, frame.Cut(24, 10) / stripes);
        (float T, SKColor Colour)[] rows = [.. Enumerable.Range(0, stripes * (each + 1)).Select(i =>
            ((i / (each + 1) + i % (each + 1) / (float)each) / stripes, i / (each + 1) % 2 == 0 ? a : b))];
        cloth.Net(frame.Cut(10, 6), rows.Length - 1, (u, v) =>
        {
            var (t, colour) = rows[(int)MathF.Round(v * (rows.Length - 1))];
            var at = Forms.Along(path, t);
            var way = Vector3.Normalize(Forms.Along(path, MathF.Min(1, t + .02f)) - Forms.Along(path, MathF.Max(0, t - .02f)));
            var away = isHanging ? Vector3.Normalize(new Vector3(at.X * .3f, 0, MathF.Sign(at.Z))) : Vector3.Normalize(at with { Y = 0 });
            var across = Vector3.Normalize(Vector3.Cross(way, away));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float end = isHanging && v is 0 or 1 ? .3f : 1;
            return new Corner(at + across * cos * wide + away * sin * thick * end, sin < -.3f || cos < -.8f ? colour.Deep(.16f) : colour, hold(t),
                Cloths.Blank);
        });
    }

    void Muffler()
    {
        float s = frame.Small ? .72f : 1, wide = .03f * s;
        float pit = frame.Pit;
        Strip(Forms.Ring(14, (sin, cos) => new Vector3(sin * (frame.Neck + .034f * s), pit + (.012f - .012f * cos) * s,
            cos * (frame.Neck + .036f * s) - .004f)), wide,
            .019f * s, 10, k.Under.Base, k.Second.Base, _ => "chest", false);
        Strip([body.At(-8, 14, .05f * s), body.At(-14, 70, .038f * s), body.At(-14, 140, .03f * s), body.At(-16, 216, .05f * s)], wide * 1.05f,
            .008f, 7, k.Under.Base,
            k.Second.Base, t => Body.Trunk(14 + 190 * t), true);
        // The other end flies behind her.
        Vector3[] tail = [new(.03f, .01f, -.07f), new(.1f, -.02f, -.13f), new(.15f, -.12f, -.15f), new(.15f, -.24f, -.17f), new(.2f, -.36f, -.19f)];
        Strip([.. tail.Select(p => new Vector3(0, pit, 0) + p * s)], wide * 1.1f, .008f, 9, k.Under.Base, k.Second.Base, t => new Hold("chest",
            "hips", t * .4f), true);
    }

    void Towel()
    {
        float s = frame.Small ? .74f : 1;
        foreach (int side in new[] { 1, -1 })
        {
            Vector3[] path = [new(0, frame.Pit + .022f * s, -frame.Neck - .026f * s), new Vector3(frame.Neck + .03f * s, frame.Pit + .014f * s,
                -.01f).Flip(side),
                body.At(side * 38, 34, .016f), body.At(side * 32, 90, .014f), body.At(side * 30, side > 0 ? 128 : 172, .016f)];
            Strip(path, .024f * s, .0085f, 7, k.Second.Base, k.Second.Base, t => Body.Trunk(160 * t), true);
            Vector3 a = Forms.Along(path, .88f), b = Forms.Along(path, .93f);
            Strip([a + new Vector3(0, 0, .002f), b + new Vector3(0, 0, .002f)], .0246f * s, .0088f, 1, k.Glass, k.Glass, _ => Body.Trunk(130), true);
        }
    }

    /// <summary>Down the front of a coat's skirt, in one row or two.</summary>
    void Buttons()
    {
        var s = dress.Skirts[0];
        bool isDouble = person.Outfit is Keeper;
        float top = frame.Trunk(s.Top), hem = frame.Seat * 1.15f * s.Flare * (.7f + .6f * s.Length), start = body.At(0, s.Top, .009f).Z;
        foreach (float t in isDouble ? new[] { .1f, .3f, .5f } : [.08f, .28f, .48f])
            foreach (float x in isDouble ? new[] { -.021f, .021f } : [0f])
                glass.Gem(new Vector3(x * (frame.Small ? .8f : 1), top - s.Length * (top - frame.Ankle) * t,
                    start + (hem * .86f - frame.Belt * .78f + .012f) * t), new(0, .3f, 1),
                    frame.Small ? .009f : .0115f, isDouble ? dress.Trim : k.Under.Base, t < .12f ? "hips" : "skirtF");
    }

    /// <summary>A short cape around both shoulders; what lies on the arms goes with them.</summary>
    void Capelet()
    {
        Lay(a => -9, a => 104 - 12 * MathF.Cos(a * MathF.PI / 90), .02f, k.Main, dress.Trim);
        foreach (int side in new[] { 1, -1 })
        {
            float[] along = [-.24f, -.17f, 0, .3f, .62f, .64f, .74f, .74f, .1f], wide = [0, .027f, .041f, .046f, .053f, .054f, .056f, .052f, .04f];
            cloth.Net(frame.Cut(14, 7), along.Length - 1, (u, v) =>
            {
                int row = (int)MathF.Round(v * (along.Length - 1));
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var place = frame.Arm(side, along[row] * frame.UpperArm) + new Vector3(side * .766f * cos, .643f * cos, sin) * wide[row] * frame.Girth;
                return new Corner(place, row > 6 ? k.Main.Deep : row is 5 or 6 ? dress.Trim : k.Main.Base, side > 0 ? "armL" : "armR", Cloths.Blank);
            });
        }
    }

    /// <summary>The hem of a hood on the shoulders.</summary>
    void Hem() => Lay(a => -9, a => 58 + 8 * MathF.Cos(a * MathF.Tau / 45), .014f, k.Main, k.Second.Base);

    /// <summary>A wide sleeve around an arm; with a bag it hangs down behind, and below the forearm once that is raised.</summary>
    void Sleeve(int side, float until, float from, float bag)
    {
        string at = side > 0 ? "L" : "R";
        float whole = frame.UpperArm + frame.ForeArm, elbow = frame.UpperArm / whole, s = frame.Small ? .6f : 1;
        Vector3 up = new(side * .766f, .643f, 0), arm = new(side * .643f, -.766f, 0), down = Vector3.Normalize(arm * .8f - Vector3.UnitZ * .62f);
        int rows = frame.Cut(8, 4);
        cloth.Net(frame.Cut(18, 10), rows + 3, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows + 3));
            bool inside = row > rows;
            float t = from + (until - from) * (inside ? 1 - .12f * MathF.Max(0, row - rows - 1) : row / (float)rows), open = (t - from) / (until - from);
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var way = Vector3.UnitZ * cos + up * sin;
            float radius = body.Sleeve(MathF.Min(t, .5f)) + (.002f + .014f * open) * s - (inside ? .004f : 0);
            float hang = MathF.Pow(MathF.Max(0, -way.Z), 1.6f);
            var place = frame.Arm(side, whole * t) + way * radius + down * (bag * s * hang * Forms.Step(0, .3f, open));
            var tone = inside ? k.Main.Deep : row >= rows ? (bag > 0 ? k.Main.Shade : k.Second.Base) : sin < -.2f ? k.Main.Base.Mix(k.Main.Shade,
                .6f) : k.Main.Base;
            bool isPictured = person.Outfit.Lines != null && row < rows;
            return new Corner(place, isPictured ? SKColors.White : tone, new Hold("arm" + at, "fore" + at, Forms.Step(elbow - .09f, elbow + .09f, t)),
                isPictured ? Cloths.Sleeve(u, MathF.Min(t, dress.CuffFrom - .06f)) : Cloths.Blank, inside ? 0 : 1);
        });
    }

    void Ball(Vector3 at, Vector3 size, Cloth colour, Hold hold, float detail = 1) => cloth.Net(frame.Cut((int)(16 * detail), 6),
        frame.Cut((int)(10 * detail), 4), (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (way, flat) = MathF.SinCos((v - .5f) * MathF.PI);
        return new Corner(at + new Vector3(way, cos * flat, sin * flat) * size, cos < -.4f ? colour.Shade : colour.Base, hold, Cloths.Blank);
    });

    /// <summary>A ball of wool: small ones around a large one.</summary>
    void Fluff(Vector3 at, Vector3 size)
    {
        Ball(at, size, k.Under, "head");
        foreach (int i in Enumerable.Range(0, 7))
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            Ball(at + new Vector3(0, cos, sin) * size * .72f, size * new Vector3(.74f, .5f, .5f), k.Under, "head", detail: .5f);
        }
    }

    void Toolbelt()
    {
        SKColor leather = Tone.Hex("#6b4a3c"), steel = Tone.Hex("#c9d4ee");
        float s = frame.Small ? .7f : 1;
        Vector3 On(float around, float y, float above) => body.At(around, y + 6 * MathF.Sin(around * MathF.PI / 180), above);
        cloth.Rod(Forms.Ring(20, (sin, cos) => On(MathF.Atan2(sin, cos) * 180 / MathF.PI, 238, .007f)), _ => .0085f * s, leather, _ => "hips", 6,
            frame.Cut(44, 20));
        glass.Gem(On(0, 238, .018f), Vector3.UnitZ, .015f * s, dress.Trim, "hips");
        foreach (var (around, tool) in new[] { (-34f, k.Trim), (-58, steel), (40, k.Glass), (62, steel) })
        {
            var top = On(around, 244, .02f);
            glass.Shard(top, new Vector3(0, -.07f, 0) * s, .021f * s, leather, "hips", 6, .5f, .6f, .9f);
            cloth.Rod([top + new Vector3(0, -.01f, 0), top + new Vector3(0, .042f * s, .002f)], _ => .0055f * s, tool, _ => "hips", 5, 2);
        }
        // A hammer at her side.
        var at = On(88, 246, .02f);
        cloth.Rod([at, at + new Vector3(.006f, -.13f, 0) * s], _ => .006f * s, Tone.Hex("#a9794e"), _ => "hips", 5, 2);
        glass.Shard(at + new Vector3(0, .004f, -.034f) * s, new Vector3(0, 0, .068f) * s, .017f * s, steel, "hips", 6, .5f, 1, .9f);
    }

    void Goggles()
    {
        float s = frame.Small ? .8f : 1;
        SKColor leather = Tone.Hex("#5a3c3a");
        cloth.Rod(Forms.Ring(16, (sin, cos) => new Vector3(sin * (frame.Neck + .022f), frame.Pit + (.004f - .026f * MathF.Max(0, cos)) * s,
            cos * (frame.Neck + .03f * s))), _ => .0055f * s,
            leather, _ => "chest", 5, frame.Cut(36, 18));
        foreach (int side in new[] { 1, -1 })
            glass.Disc(body.At(0, 36, .026f * s) + new Vector3(side * .031f, 0, -.004f) * s, new Vector3(side * .3f, .16f, 1), .03f * s, .008f * s,
                Palette.Gold.Mix(leather, .35f), k.Glass, "chest");
        cloth.Rod([body.At(0, 36, .03f * s) + new Vector3(-.012f, 0, 0), body.At(0, 36, .03f * s) + new Vector3(.012f, 0, 0)], _ => .005f * s,
            Palette.Gold, _ => "chest", 5, 2);
    }

    /// <summary>A black cat looks out of the coat.</summary>
    void Kitten()
    {
        Cloth fur = "#454b92";
        float s = frame.Small ? .92f : 1.24f;
        var at = body.At(0, 104, .024f * s);
        Vector3 P(float x, float y, float z) => at + new Vector3(x, y, z) * s;
        Ball(P(0, -.056f, -.008f), new Vector3(.042f, .04f, .028f) * s, fur, "chest");
        Ball(at, new Vector3(.046f, .037f, .036f) * s, fur, "chest");
        foreach (int side in new[] { 1, -1 })
        {
            // Ears: a dark pane behind a smaller one.
            Vector3 Ear(float x, float y, float z) => P(side * x, y, z);
            cloth.Facets([([Ear(.008f, .03f, .012f), Ear(.043f, .012f, .006f), Ear(.042f, .068f, 0)], fur.Base.Light(.08f))], "chest", Vector3.UnitZ,
                Cloths.Blank);
            cloth.Facets([([Ear(.008f, .03f, .008f), Ear(.043f, .012f, .002f), Ear(.042f, .068f, -.002f)], fur.Base.Deep(.3f))], "chest",
                -Vector3.UnitZ, Cloths.Blank);
            cloth.Facets([([Ear(.019f, .03f, .0135f), Ear(.038f, .02f, .0095f), Ear(.038f, .054f, .004f)], Tone.Hex("#8a66b4"))], "chest",
                Vector3.UnitZ, Cloths.Blank);
            glass.Disc(P(side * .019f, .004f, .034f), new Vector3(side * .3f, .06f, 1), .0135f * s, .003f, Tone.Hex("#ffb02e"), Tone.Hex("#20235a"),
                "chest", 8);
            Ball(P(side * .021f, -.05f, .022f), new Vector3(.0125f, .017f, .013f) * s, new Cloth(fur.Base.Light(.34f)), "chest", .7f);
        }
        glass.Gem(P(0, -.009f, .037f), Vector3.UnitZ, .0045f * s, Tone.Hex("#ff8fb4"), "chest", .8f);
        // The cord of the coat holds it.
        Vector3 knot = P(0, -.08f, .026f);
        cloth.Rod([body.At(-34, 158, .006f), knot + new Vector3(-.02f, .001f, 0) * s, knot, knot + new Vector3(.02f, .001f, 0) * s, body.At(34, 158,
            .006f)], _ => .0042f * s,
            dress.Trim, _ => "chest", 5);
        foreach (int side in new[] { 1, -1 })
            cloth.Rod([knot, knot + new Vector3(side * .012f, -.02f, .004f) * s, knot + new Vector3(side * .009f, -.04f, .002f) * s], _ =>
                .0042f * s, dress.Trim, _ => "chest", 5);
        glass.Gem(knot + new Vector3(0, 0, .006f) * s, Vector3.UnitZ, .009f * s, dress.Trim, "chest");
    }

    /// <summary>Drumsticks in the sash behind him.</summary>
    void Sticks()
    {
        float s = frame.Small ? .74f : 1;
        foreach (var (x, lean) in new[] { (0f, .16f), (-.03f, .24f) })
        {
            var foot = body.At(180, 200, .024f) + new Vector3(x - .05f, 0, 0) * s;
            cloth.Rod([foot, foot + new Vector3(lean, .36f, -.02f) * s], _ => .0135f * s, Tone.Hex("#e8cf95"), _ => "chest", 6, 16);
            var ring = foot + new Vector3(lean, .36f, -.02f) * s * .84f;
            cloth.Rod([ring, ring + new Vector3(lean, .36f, -.02f) * s * .06f], _ => .0145f * s, dress.Trim, _ => "chest", 6, 6);
        }
    }

    void Fan()
    {
        float s = frame.Small ? .72f : 1;
        Vector3 root = body.At(-42, 192, .012f), up = Vector3.Normalize(new Vector3(-.25f, 1, .12f)), out_ = Vector3.Normalize(new Vector3(-.55f, 0, 1));
        cloth.Rod([root, root + up * .06f * s], _ => .004f * s, Tone.Hex("#e8cf95"), _ => "spine", 5, 2);
        // Paper on a round of bamboo: a bright sky over water, and a red fish.
        var right = Vector3.Cross(up, out_);
        Vector3 F(float x, float y, float z) => root + (right * x + up * (y + .105f) + out_ * (z + .006f)) * s;
        (float X, float Y)[] rim = [.. Enumerable.Range(0, 14).Select(i => MathF.SinCos(i * MathF.Tau / 14)).Select(c => (c.Sin * .066f, c.Cos * .058f))];
        Vector3[] Paper(float size, float z, Func<(float X, float Y), bool> part) => [.. rim.Where(part).Select(c => F(c.X * size, c.Y * size, z))];
        glass.Facets([(Paper(1, 0, _ => true), Tone.Hex("#e8cf95")), (Paper(.92f, .003f, _ => true), Tone.Hex("#f6f8ff")),
            (Paper(.92f, .005f, c => c.Y < .004f), Tone.Hex("#58b7ee"))], "spine", out_, Cloths.Blank);
        glass.Facets([([.. Paper(1, -.002f, _ => true).Reverse()], Tone.Hex("#dfe6fa"))], "spine", -out_, Cloths.Blank);
        glass.Pane([F(-.02f, .022f, .007f), F(0, .034f, .007f), F(.018f, .024f, .007f), F(.032f, .034f, .007f), F(.03f, .012f, .007f), F(.016f,
            .018f, .007f), F(0, .01f, .007f)],
            Tone.Hex("#ff6f7d"), "spine", .001f);
    }

    /// <summary>A cloth over the crown, down to a line that is higher in front.</summary>
    void Dome(float y, float higher, float out_, Cloth colour)
    {
        int rows = frame.Cut(8, 4);
        cloth.Net(frame.Cut(32, 14), rows + 1, (u, v) =>
        {
            float around = u * 360 - 180, front = MathF.Cos(around * MathF.PI / 180), edge = y - higher * front, t = MathF.Min(1, v * (rows + 1) / rows);
            float high = -148 + (edge + 148) * (1 - MathF.Cos(t * MathF.PI / 2));
            bool under = v >= 1;
            return new Corner(Hair(around, high, under ? 1.02f : out_ + .03f * MathF.Max(0, front)), under ? colour.Deep : colour.Base, "head",
                Cloths.Blank, under ? 0 : 1);
        });
    }

    /// <summary>A face on the back of the hood, as dolls for fine weather have it. She does not know.</summary>
    void Joke()
    {
        Vector3 Back(float x, float y) => head.Place(x, y, -16 - 141 * MathF.Sqrt(1 - x * x / 22500 - (y + 30) * (y + 30) / 21900));
        foreach (int side in new[] { 1, -1 })
        {
            Ball(Back(side * 34, -40), new Vector3(.012f, .019f, .004f) * headSize, new Cloth(Palette.Ink), "head", .8f);
            Ball(Back(side * 60, -12), new Vector3(.016f, .009f, .004f) * headSize, new Cloth(Palette.Coral.Light(.4f)), "head", .8f);
        }
        cloth.Rod([Back(-26, -6), Back(-14, 7), Back(0, 11), Back(14, 7), Back(26, -6)], _ => .0048f * headSize, Palette.Ink, _ => "head", 5, frame.Cut(16, 8));
    }

    /// <summary>From the back of the head to a brim around the face, and in again as its lining.</summary>
    void Hood()
    {
        var lining = k.Glass.Mix(k.Second.Base, .4f);
        // Degrees from the back of the head forwards; the brim's edge has a colour of its own.
        (float Way, float Size, SKColor Colour)[] rows = [.. Enumerable.Range(0, frame.Cut(14, 8)).Select(i => (126f * i / (frame.Cut(14, 8) - 1),
            1f, k.Main.Base)),
            (126, 1, k.Second.Base), (129, .985f, k.Second.Base), (127, .95f, lining), (110, .93f, lining.Deep(.12f)), (80, .91f, lining.Deep(.3f)),
                (40, .9f, lining.Deep(.3f))];
        int brim = rows.Length - 5;
        cloth.Net(frame.Cut(40, 18), rows.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows.Length - 1));
            var (degrees, size, colour) = rows[row];
            float way = degrees * MathF.PI / 180;
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float low = MathF.Max(0, -cos), round = MathF.Sin(way), tip = row == 0 ? 14 : 0;
            // Below, it is gathered under the chin.
            float wide = (150 - 44 * low * low) * size, tall = (cos > 0 ? 148 : 152) * size;
            var place = head.Place(wide * sin * round, -30 - tall * cos * round - tip,
                -16 - (140 * size + tip) * MathF.Cos(way) * (1 - .3f * low * Forms.Step(90, 126, degrees)) + 8 * MathF.Max(0, cos) * round);
            // A soft tip, up and behind.
            var from = Vector3.Normalize(place - head.Place(0, -30, -16));
            place += new Vector3(0, .9f, -.5f) * (34 * frame.Unit * MathF.Pow(MathF.Max(0, Vector3.Dot(from, Vector3.Normalize(new Vector3(0, .86f,
                -.5f)))), 14) * (row > brim ? 0 : 1));
            return new Corner(place, row >= brim || sin > -.4f ? colour : colour.Mix(k.Main.Shade, .3f), "head", Cloths.Blank, row > brim ? 0 : 1);
        });
    }

    void Tie()
    {
        glass.Shard(body.At(0, 22, .01f), body.At(0, 92, .014f) - body.At(0, 22, .01f), .012f, k.Glass, "chest", 4, .78f, .5f, .5f);
        glass.Gem(body.At(0, 24, .014f), Vector3.UnitZ, .009f, dress.Trim, "chest");
    }

    /// <summary>A place on the hair, told like a lock's.</summary>
    Vector3 Hair(float around, float y, float above = 1.14f)
    {
        var (x, h, z) = new Art.Curl(around, y, above).Place;
        return head.Place(x * Locks.Fullness, h, z);
    }

    /// <summary>Around the head, close to the hair: it is thickest over the forehead.</summary>
    void Band(float y, float higher, float thick, SKColor colour) => cloth.Rod([.. Enumerable.Range(0, 25).Select(i =>
    {
        float front = -MathF.Cos(i * MathF.PI / 12);
        return Hair(180 + i * 15, y - higher * front, 1.065f + .05f * front * front);
    })], _ => thick * headSize, colour, _ => "head", 5, frame.Cut(36, 16));

    Vector3 Away(Vector3 place) => Vector3.Normalize(place - head.Place(0, -34, -4));

    void OnHead(string thing)
    {
        switch (thing)
        {
            case "hairpin":
                glass.Gem(Hair(46, -62, 1.15f), Away(Hair(46, -62)), .018f * headSize, Palette.Gold, "head");
                glass.Gem(Hair(57, -45, 1.15f), Away(Hair(57, -45)), .012f * headSize, k.Glass, "head");
                break;
            case "goggles":
                Band(-84, 8, .0085f, Tone.Hex("#5a3c3a"));
                foreach (int side in new[] { 1, -1 })
                {
                    Vector3 at = Hair(side * 23, -92, 1.17f), away = Away(at);
                    glass.Disc(at, away, .04f * headSize, .009f, Palette.Gold.Mix(Tone.Hex("#6b4a3c"), .35f), k.Glass, "head");
                }
                break;
            case "circlet":
                Band(-78, 0, .004f, Palette.Gold);
                glass.Gem(Hair(0, -74, 1.14f), new(0, .1f, 1), .021f * headSize, k.Glass, "head", 1.4f);
                break;
            case "leaf":
                var root = Hair(74, -98, 1.06f);
                foreach (var (x, y, tone) in new[] { (.05f, .034f, k.Glass), (.02f, .062f, k.Glass.Light(.6f)), (-.03f, .05f, k.Glass) })
                    glass.Shard(root, new Vector3(x, y, .02f), .015f, tone, "head", 4, .5f, .4f);
                glass.Gem(root, Away(root), .013f, Palette.Gold, "head");
                break;
            case "ribbon":
                Bow(Hair(180, -128, 1.16f), 2.5f * headSize, Tone.Hex("#6fc8f5"), "head", 0, new(0, .12f, 1));
                break;
            case "beard":
                Beard();
                break;
            case "hat":
                Hat();
                break;
            case "earmuffs":
                cloth.Rod([.. Enumerable.Range(0, 13).Select(i =>
                {
                    var (sin, cos) = MathF.SinCos((i - 6) * MathF.PI / 12.6f);
                    return head.Place(116 * sin, -26 - 126 * cos, 0);
                })], _ => .009f * headSize, k.Second.Base, _ => "head", 6, frame.Cut(30, 14));
                foreach (int side in new[] { 1, -1 })
                    Fluff(head.Place(side * 112, 2, 0), new Vector3(.036f, .05f, .05f) * headSize);
                break;
            case "bandana":
                Dome(-80, 14, 1.12f, k.Under);
                Bow(Hair(8, -116, 1.25f), 1.15f * headSize / (frame.Small ? .86f : 1), k.Under.Base, "head", 0, new(0, .3f, 1));
                for (int i = -4; i <= 4; i++)
                    if (i != 0)
                        glass.Gem(Hair(i * 24, i % 2 == 0 ? -104 : -92, 1.15f), Away(Hair(i * 24, -98)), .0075f * headSize, SKColors.White, "head", 1);
                break;
            case "headband":
                Band(-76, 4, .0155f, Tone.Hex("#f6f8ff"));
                foreach (var (up, length) in new[] { (.03f, .13f), (-.03f, .12f) })
                    glass.Pane([Hair(128, -72, 1.1f), Hair(128, -72, 1.1f) + new Vector3(length * .5f, up + .02f, -.03f) * headSize,
                        Hair(128, -72, 1.1f) + new Vector3(length, up * 2 + .016f, -.05f) * headSize, Hair(128, -72,
                            1.1f) + new Vector3(length * .9f, up * 2 - .03f, -.05f) * headSize],
                        Tone.Hex("#f6f8ff"), "head", .01f * headSize);
                break;
            case "smallbow":
                Bow(Hair(-160, -118, 1.28f), 1.3f * headSize, Tone.Hex("#6fc8f5"), "head", 0, new(0, .12f, 1));
                break;
            case "hood":
                Hood();
                Joke();
                break;
            case "scarf":
                Band(-88, 12, .017f, Tone.Hex("#f6f8ff"));
                break;
            case "glasses":
                SKColor rims = Tone.Hex("#3a4a86");
                foreach (int side in new[] { 1, -1 })
                {
                    var lens = head.Face(side * 41, 12, 9);
                    cloth.Rod(Forms.Ring(8, (sin, cos) => lens + new Vector3(cos, sin * .84f, -.12f * cos * side) * .046f * headSize),
                        _ => .0026f, rims, _ => "head", 5, frame.Cut(24, 12));
                }
                cloth.Rod([head.Face(-13, 8, 10), head.Face(0, 4, 11), head.Face(13, 8, 10)], _ => .0026f, rims, _ => "head", 5);
                break;
            case "monocle":
                var eye = head.Face(41, 9, 9);
                cloth.Rod(Forms.Ring(8, (sin, cos) => eye + new Vector3(cos, sin, -.12f * cos) * .044f * headSize), _ => .0024f, Palette.Gold,
                    _ => "head", 5, frame.Cut(24, 12));
                Vector3[] chain = [new(.043f, -.012f, -.006f), new(.062f, -.09f, -.03f), new(.056f, -.17f, -.05f)];
                cloth.Rod([.. chain.Select(link => eye + link * headSize)], _ => .0012f, Palette.Gold, _ => "head", 4);
                break;
        }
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
        cloth.Net(columns, 3, (u, v) =>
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
            cloth.Rod([head.Face(side * 1, 56, 2), head.Face(side * 14, 55, 3), head.Face(side * 31, 68, 0)],
                v => (.006f + .006f * MathF.Sin(v * 3)) * (1.05f - v) * headSize, tones.Body, _ => "head", 5, 5);
    }
}

using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>Collars, bows, plates and glass that stand out from the clothes, and what is worn in the hair.</summary>
sealed class Trimmings(Person person, Dress dress, Frame frame, Body body, Head head, Solid cloth, Solid glass)
{
    readonly Colours k = person.Outfit.K;

    public void Build()
    {
        foreach (string piece in dress.Wears)
            switch (piece)
            {
                case "sailor": Sailor(); break;
                case "stand": Stand(); break;
                case "cape": Cape(); break;
                case "shards": Both(Shards); break;
                case "plates": Plates(); break;
                case "puffs": Both(Puff); break;
                case "bow": Bow(body.At(0, 98, .008f), .62f, k.Glass); break;
                case "bigbow": Bow(body.At(0, 40, .01f), 1, k.Glass); break;
                case "bracers": Bracer(); break;
                case "tie": Tie(); break;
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
    void Lay(Func<float, float> top, Func<float, float> low, float above, Cloth colour, float from = -180, float to = 180, bool trim = true)
    {
        int columns = frame.Cut(36, 14);
        (float T, SKColor Colour)[] rows = [(0, colour.Base), (.72f, colour.Base), (.72f, dress.Trim), (.82f, dress.Trim),
            (.82f, colour.Base), (1, colour.Base), (1, colour.Deep)];
        if (!trim || frame.Detail < .5f)
            rows = [(0, colour.Base), (.5f, colour.Base), (1, colour.Base), (1, colour.Deep)];
        cloth.Net(columns, rows.Length - 1, (u, v) =>
        {
            int row = (int)MathF.Round(v * (rows.Length - 1));
            float around = from + (to - from) * u, t = rows[row].T, y = top(around) + (low(around) - top(around)) * t;
            bool under = row == rows.Length - 1;
            // Over the shoulders it lies on the sleeves, too.
            float sleeve = .015f * MathF.Pow(MathF.Sin(around * MathF.PI / 180), 2) * Forms.Step(40, 80, MathF.Abs(around));
            var place = body.At(around, y, under ? -.004f : above * (.7f + .6f * t) + sleeve);
            return new Corner(place, rows[row].Colour, Body.Trunk(y), Cloths.Blank, under ? 0 : 1);
        });
    }

    void Sailor() => Lay(a => MathF.Abs(a) < 46 ? 86 - MathF.Abs(a) * 2.05f : -9, a => MathF.Abs(a) switch
    {
        < 92 and var x => 106 - x * .78f,
        var x => 34 + 62 * Forms.Step(100, 132, x),
    }, .0075f, k.Second);

    void Stand()
    {
        // Open in front, folded outwards at its tips.
        cloth.Net(frame.Cut(24, 10), 4, (u, v) =>
        {
            float around = 34 + 292 * u, lift = v * 4 switch { var r => MathF.Min(1, r / 2) - MathF.Max(0, r - 2) * .45f };
            var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
            var root = body.At(around, 8, .006f);
            float tip = 1 + .35f * Forms.Step(.86f, 1, MathF.Abs(u * 2 - 1));
            var place = new Vector3(root.X * (1 + .34f * lift * tip), root.Y + .05f * lift * (frame.Small ? .7f : 1) * tip,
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
        cloth.Net(columns, 8, (u, v) =>
        {
            float row = v * 8, t = MathF.Min(1, row / 5) - MathF.Max(0, row - 5) * .3f, around = -240 + 300 * u;
            bool inside = row > 5;
            float side = MathF.Sin(u * MathF.PI), low = 20 + 174 * MathF.Pow(MathF.Max(0, side), .45f), y = -8 + (low + 8) * t;
            float arm = MathF.Max(0, -MathF.Sin(around * MathF.PI / 180));
            var place = body.At(around, MathF.Min(y, 110),
                .008f + .02f * frame.Girth * t * arm + .012f * t * MathF.Cos(u * 40) * side - (inside ? .004f : 0));
            place.Y = frame.Trunk(y) + .012f * arm * (1 - t);
            var tone = inside ? k.Second.Deep : t > .82f && t < .95f ? dress.Trim : (int)(u * 12) % 2 == 0 ? k.Second.Base
                : k.Second.Base.Mix(k.Second.Shade, .35f);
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
        Vector3 at = frame.Joint("arm", side) + new Vector3(side * .002f, .026f * frame.Girth, 0);
        float s = frame.Small ? .82f : 1;
        (Vector3 Way, float Wide, SKColor Colour)[] shards =
        [
            (new(.062f, .034f, -.004f), .017f, k.Glass.Light(.35f)), (new(.078f, .004f, .012f), .019f, k.Glass),
            (new(.066f, -.022f, -.012f), .017f, k.Glass.Mix(Tone.Hex("#2a6fd0"), .4f)),
            (new(.03f, .044f, .014f), .012f, k.Glass.Light(.6f)),
        ];
        foreach (var (way, wide, colour) in shards)
            glass.Shard(at, way.Flip(side) * s, wide * s, colour, new("chest", arm, .6f), frame.Detail < .5f ? 4 : 5, .42f, .7f, .35f);
glass.Gem(at + new Vector3(-side * .008f, .006f, .03f) * s, new(side * .3f, .5f, 1), .01f * s, dress.Trim, new("chest", arm, .4f));
    }

    void Plates()
    {
        // One shoulder and arm in steel.
        Cloth steel = "#c9d4ee";
        Vector3 down = new(.643f, -.766f, 0), up = new(.766f, .643f, 0);
        for (int i = 1; i >= 0; i--)
        {
            var at = frame.Arm(1, .012f + i * .034f * (frame.Small ? .7f : 1));
            float size = (.058f - i * .007f) * frame.Girth;
            cloth.Net(frame.Cut(18, 8), frame.Cut(8, 4), (u, v) =>
            {
                // A dome on the outer side, longer down the arm.
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var (wide, high) = MathF.SinCos(MathF.Min(v * 1.2f, 1) * 1.5f);
                var way = up * high + (Vector3.UnitZ * sin + down * cos * (cos < 0 ? .6f : 1.15f)) * wide;
                var place = at + way * size * (v > .95f ? .86f : 1);
                return new Corner(place, v > .7f ? dress.Trim : cos > .2f ? steel.Base : steel.Lit, new Hold("chest", "armL", .8f),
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
        var at = frame.Arm(side, frame.UpperArm * .26f);
        float size = .049f * frame.Girth * (frame.Small ? 1.05f : 1);
        cloth.Net(frame.Cut(22, 8), frame.Cut(9, 5), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (way, flat) = MathF.SinCos((v - .5f) * MathF.PI);
            float fold = 1 + .05f * MathF.Cos(u * 8 * MathF.Tau) * flat;
            var place = at + new Vector3(side * .643f, -.766f, 0) * way * size * .95f
                + (Vector3.UnitZ * cos + new Vector3(side * .766f, .643f, 0) * sin) * MathF.Pow(MathF.Max(0, flat), .6f) * size * fold;
            return new Corner(place,
                v > .84f ? k.Second.Base : (int)(u * 16) % 2 == 0 ? k.Under.Base : k.Under.Base.Mix(k.Under.Shade, .4f),
                new Hold("chest", arm, .75f), Cloths.Blank);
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

    void Tie()
    {
        glass.Shard(body.At(0, 22, .01f), body.At(0, 92, .014f) - body.At(0, 22, .01f), .012f, k.Glass, "chest", 4, .78f, .5f, .5f);
        glass.Gem(body.At(0, 24, .014f), Vector3.UnitZ, .009f, dress.Trim, "chest");
    }

    /// <summary>A place on the hair, told like a lock's.</summary>
    Vector3 Hair(float around, float y, float above = 1.14f)
    {
        var (x, h, z) = new Art.Curl(around, y, above).Place;
        return head.Place(x, h, z);
    }

    /// <summary>Around the head, close to the hair: it is thickest over the forehead.</summary>
    void Band(float y, float higher, float thick, SKColor colour) => cloth.Rod([.. Enumerable.Range(0, 25).Select(i =>
    {
        float front = -MathF.Cos(i * MathF.PI / 12);
        return Hair(180 + i * 15, y - higher * front, 1.065f + .05f * front * front);
    })], _ => thick, colour, _ => "head", 5, frame.Cut(36, 16));

    Vector3 Away(Vector3 place) => Vector3.Normalize(place - head.Place(0, -34, -4));

    void OnHead(string thing)
    {
        switch (thing)
        {
            case "hairpin":
                glass.Gem(Hair(46, -62, 1.15f), Away(Hair(46, -62)), .018f, Palette.Gold, "head");
                glass.Gem(Hair(57, -45, 1.15f), Away(Hair(57, -45)), .012f, k.Glass, "head");
                break;
            case "goggles":
                Band(-84, 8, .0085f, Tone.Hex("#5a3c3a"));
                foreach (int side in new[] { 1, -1 })
                {
                    Vector3 at = Hair(side * 23, -92, 1.17f), away = Away(at);
                    glass.Disc(at, away, .036f, .009f, Palette.Gold.Mix(Tone.Hex("#6b4a3c"), .35f), k.Glass, "head");
                }
                break;
            case "circlet":
                Band(-78, 0, .004f, Palette.Gold);
                glass.Gem(Hair(0, -74, 1.14f), new(0, .1f, 1), .019f, k.Glass, "head", 1.4f);
                break;
            case "leaf":
                var root = Hair(74, -98, 1.06f);
                foreach (var (x, y, tone) in new[] { (.05f, .034f, k.Glass), (.02f, .062f, k.Glass.Light(.6f)), (-.03f, .05f, k.Glass) })
                    glass.Shard(root, new Vector3(x, y, .02f), .015f, tone, "head", 4, .5f, .4f);
                glass.Gem(root, Away(root), .013f, Palette.Gold, "head");
                break;
            case "ribbon":
                Bow(Hair(180, -128, 1.34f), 2.1f, Tone.Hex("#6fc8f5"), "head", 0, new(0, .12f, 1));
                break;
            case "beard":
                Beard();
                break;
            case "monocle":
                var eye = head.Face(41, 9, 9);
                cloth.Rod(Forms.Ring(8, (sin, cos) => eye + new Vector3(cos, sin, -.12f * cos) * .05f), _ => .0024f, Palette.Gold,
                    _ => "head", 5, frame.Cut(24, 12));
                cloth.Rod([eye + new Vector3(.048f, -.012f, -.006f), eye + new Vector3(.062f, -.09f, -.03f),
                    eye + new Vector3(.05f, -.17f, -.05f)], _ => .0012f, Palette.Gold, _ => "head", 4);
                break;
        }
    }

    void Beard()
    {
        var tones = new HairTones(person.Hair, person.HairTip, false, default);
        cloth.Net(frame.Cut(12, 6), frame.Cut(7, 4), (u, v) =>
        {
            float x = (u * 2 - 1) * 17 * (1 - v * v * .94f), y = 84 + v * 30 * (1 - .4f * MathF.Abs(u * 2 - 1));
            var place = head.Face(x, MathF.Min(y, 92), v is 0 or 1 || u is 0 or 1 ? -2 : 5);
            place.Y -= MathF.Max(0, y - 92) * Frame.Unit;
            return new Corner(place, u < .5f ? tones.Body : tones.Deep.Mix(tones.Body, .5f), "head", Cloths.Blank);
        }, Vector3.UnitZ);
        foreach (int side in new[] { 1, -1 })
            cloth.Rod([head.Face(side * 1, 56, 2), head.Face(side * 14, 55, 3), head.Face(side * 31, 68, 0)],
                v => (.0045f + .002f * MathF.Sin(v * 3)) * (1.05f - v), tones.Body, _ => "head", 5, 5);
    }
}

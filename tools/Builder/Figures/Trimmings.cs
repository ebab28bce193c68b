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

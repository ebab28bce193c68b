using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// What stands out from the clothes, and what is worn on the head:
/// <list type="bullet">
/// <item>Trimmings.Neck.cs: collars, bows, scarves and capes</item>
/// <item>Trimmings.Arms.cs: plates, puffs and wide sleeves</item>
/// <item>Trimmings.Carried.cs: buttons, belts and what somebody has about them</item>
/// <item>Trimmings.Head.cs: what is worn in the hair and before the eyes</item>
/// <item>Trimmings.Hoods.cs: what covers the hair, and a beard</item>
/// </list>
/// </summary>
sealed partial class Trimmings(Person person, Dress dress, Frame frame, Body body, Head head, Solid cloth, Solid glass, Solid hair)
{
    /// <summary>By the words of a dress's wears="...".</summary>
    public static readonly Dictionary<string, Action<Trimmings>> All = new()
    {
        ["sailor"] = t => t.Sailor(),
        ["collar"] = t => t.Collar(),
        ["stand"] = t => t.Stand(),
        ["tie"] = t => t.Tie(),
        ["bow"] = t => t.ChestBow(),
        ["bigbow"] = t => t.BigBow(),
        ["ribbon"] = t => t.Ribbon(),
        ["cape"] = t => t.Cape(),
        ["capelet"] = t => t.Capelet(),
        ["hoodhem"] = t => t.HoodHem(),
        ["muffler"] = t => t.Muffler(),
        ["towel"] = t => t.Towel(),
        ["goggles"] = t => t.NeckGoggles(),

        ["shards"] = t => Both(t.Shards),
        ["puffs"] = t => Both(t.Puff),
        ["plates"] = t => t.Plates(),
        ["bracers"] = t => t.Bracer(),
        ["sleeves"] = t => Both(side => t.WideSleeve(side, .3f, 0)),
        ["bags"] = t => Both(side => t.WideSleeve(side, .16f, .1f)),

        ["buttons"] = t => t.Buttons(0),
        ["twobuttons"] = t => t.Buttons(.021f),
        ["toolbelt"] = t => t.Toolbelt(),
        ["cat"] = t => t.Cat(),
        ["sticks"] = t => t.Sticks(),
        ["fan"] = t => t.Fan(),
    };

    static readonly Cloth Steel = "#c9d4ee";
    static readonly SKColor Leather = Tone.Hex("#6b4a3c"), Bamboo = Tone.Hex("#e8cf95");

    readonly Colours k = person.Outfit.K;
    readonly float headSize = frame.HeadSize;

    /// <summary>Things are smaller on a small figure, but not as small as its limbs, or a fight would not show them.</summary>
    readonly float size = frame.Small ? .74f : 1;

    public void Build()
    {
        foreach (string piece in dress.Wears)
            All[piece](this);
        foreach (string thing in person.Wears)
            OnHead[thing](this);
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

    /// <summary>A round thing, darker below.</summary>
    void Ball(Vector3 at, Vector3 size, Cloth colour, Hold hold, float detail = 1) =>
        cloth.Net(frame.Cut((int)(16 * detail), 6), frame.Cut((int)(10 * detail), 4), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (way, flat) = MathF.SinCos((v - .5f) * MathF.PI);
            return new Corner(at + new Vector3(way, cos * flat, sin * flat) * size, cos < -.4f ? colour.Shade : colour.Base, hold, Cloths.Blank);
        });
}

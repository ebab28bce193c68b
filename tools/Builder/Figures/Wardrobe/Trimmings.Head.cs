using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>In the hair, around the head and before the eyes.</summary>
sealed partial class Trimmings
{
    /// <summary>By the words of a person's wears="...", as in <see cref="Ornaments"/>.</summary>
    static readonly Dictionary<string, Action<Trimmings>> OnHead = new()
    {
        ["hairpin"] = t => t.Hairpin(),
        ["goggles"] = t => t.Goggles(),
        ["circlet"] = t => t.Circlet(),
        ["leaf"] = t => t.Leaf(),
        ["ribbon"] = t => t.Bow(t.Hair(180, -128, 1.16f), 2.5f * t.headSize, BlueGlass, "head", 0, new(0, .12f, 1)),
        ["smallbow"] = t => t.Bow(t.Hair(-160, -118, 1.28f), 1.3f * t.headSize, BlueGlass, "head", 0, new(0, .12f, 1)),
        ["scarf"] = t => t.Band(-88, 12, .017f, Palette.Milk),
        ["headband"] = t => t.Headband(),
        ["earmuffs"] = t => t.Earmuffs(),
        ["glasses"] = t => t.Glasses(),
        ["monocle"] = t => t.Monocle(),
        ["bandana"] = t => t.Bandana(),
        ["hood"] = t => t.Hood(),
        ["hat"] = t => t.Hat(),
        ["beard"] = t => t.Beard(),
    };

    static readonly SKColor BlueGlass = Tone.Hex("#6fc8f5");

    /// <summary>A place on the hair, told like a lock's.</summary>
    Vector3 Hair(float around, float y, float above = 1.14f)
    {
        var (x, h, z) = new Art.Curl(around, y, above).Place;
        return head.Place(x * Locks.Fullness, h, z);
    }

    Vector3 Away(Vector3 place) => Vector3.Normalize(place - head.Place(0, -34, -4));

    /// <summary>Around the head, close to the hair: it is thickest over the forehead.</summary>
    void Band(float y, float higher, float thick, SKColor colour, float above = 1.065f) => cloth.Rod([.. Enumerable.Range(0, 25).Select(i =>
    {
        float front = -MathF.Cos(i * MathF.PI / 12);
        return Hair(180 + i * 15, y - higher * front, above + .05f * front * front);
    })], _ => thick * headSize, colour, _ => "head", 5, frame.Cut(36, 16));

    void Hairpin()
    {
        glass.Gem(Hair(46, -62, 1.15f), Away(Hair(46, -62)), .018f * headSize, Palette.Gold, "head");
        glass.Gem(Hair(57, -45, 1.15f), Away(Hair(57, -45)), .012f * headSize, k.Glass, "head");
    }

    void Goggles()
    {
        Band(-84, 8, .0085f, Tone.Hex("#5a3c3a"));
        Both(side =>
        {
            var at = Hair(side * 23, -92, 1.17f);
            glass.Disc(at, Away(at), .04f * headSize, .009f, Palette.Gold.Mix(Leather, .35f), k.Glass, "head");
        });
    }

    void Circlet()
    {
        Band(-78, 0, .004f, Palette.Gold);
        glass.Gem(Hair(0, -74, 1.14f), new(0, .1f, 1), .021f * headSize, k.Glass, "head", 1.4f);
    }

    void Leaf()
    {
        var root = Hair(74, -98, 1.06f);
        foreach (var (x, y, tone) in new[] { (.05f, .034f, k.Glass), (.02f, .062f, k.Glass.Light(.6f)), (-.03f, .05f, k.Glass) })
            glass.Shard(root, new Vector3(x, y, .02f), .015f, tone, "head", 4, .5f, .4f);
        glass.Gem(root, Away(root), .013f, Palette.Gold, "head");
    }

    /// <summary>A white cloth twisted with a blue one, tied at the side, with both ends in the wind.</summary>
    void Headband()
    {
        int turns = frame.Cut(12, 6);
        foreach (var (start, colour) in new[] { (0, Palette.Milk), (2, k.Main.Base) })
            cloth.Rod([.. Enumerable.Range(0, turns * 4 + 1).Select(i =>
            {
                var (sin, cos) = MathF.SinCos((i + start) * MathF.PI / 2);
                float around = 180 - i * 90f / turns, front = MathF.Cos(around * MathF.PI / 180);
                return Hair(around, -76 - 4 * front + 5 * sin, 1.11f + .05f * front * front + .03f * cos);
            })], _ => (start == 0 ? .0135f : .008f) * headSize, colour, _ => "head", 5, turns * 4);
        var knot = Hair(108, -74, 1.16f);
        foreach (var (up, length) in new[] { (.03f, .13f), (-.03f, .12f) })
            glass.Pane([knot, knot + new Vector3(length * .5f, up + .02f, -.03f) * headSize, knot + new Vector3(length, up * 2 + .016f, -.05f) * headSize,
                knot + new Vector3(length * .9f, up * 2 - .03f, -.05f) * headSize], Palette.Milk, "head", .01f * headSize);
    }

    /// <summary>Two balls of wool, each a large one with small ones around it.</summary>
    void Earmuffs()
    {
        cloth.Rod([.. Enumerable.Range(0, 13).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i - 6) * MathF.PI / 12.6f);
            return head.Place(116 * sin, -26 - 126 * cos, 0);
        })], _ => .009f * headSize, k.Second.Base, _ => "head", 6, frame.Cut(30, 14));
        Both(side =>
        {
            Vector3 at = head.Place(side * 112, 2, 0), wool = new Vector3(.036f, .05f, .05f) * headSize;
            int around = frame.Cut(7, 5);
            Ball(at, wool, k.Under, "head");
            for (int i = 0; i < around; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / around);
                Ball(at + new Vector3(0, cos, sin) * wool * .72f, wool * new Vector3(.74f, .5f, .5f), k.Under, "head", detail: .5f);
            }
        });
    }

    void Glasses()
    {
        SKColor rims = Tone.Hex("#3a4a86");
        Both(side =>
        {
            var lens = head.Face(side * 41, 12, 9);
            cloth.Rod(Forms.Ring(8, (sin, cos) => lens + new Vector3(cos, sin * .84f, -.12f * cos * side) * .046f * headSize),
                _ => .0026f, rims, _ => "head", 5, frame.Cut(24, 12));
        });
        cloth.Rod([head.Face(-13, 8, 10), head.Face(0, 4, 11), head.Face(13, 8, 10)], _ => .0026f, rims, _ => "head", 5);
    }

    void Monocle()
    {
        var eye = head.Face(41, 9, 9);
        cloth.Rod(Forms.Ring(8, (sin, cos) => eye + new Vector3(cos, sin, -.12f * cos) * .044f * headSize), _ => .0024f, Palette.Gold,
            _ => "head", 5, frame.Cut(24, 12));
        Vector3[] chain = [new(.043f, -.012f, -.006f), new(.062f, -.09f, -.03f), new(.056f, -.17f, -.05f)];
        cloth.Rod([.. chain.Select(link => eye + link * headSize)], _ => .0012f, Palette.Gold, _ => "head", 4);
    }
}

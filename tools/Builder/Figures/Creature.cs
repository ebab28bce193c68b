using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// A loose part of a reflection: what it hangs on, how it sways all the time, and where it goes when the whole thing opens up.
/// </summary>
/// <param name="Sway">Degrees about x, y and z, back and forth.</param>
/// <param name="Late">How far behind the others it sways, in parts of a round.</param>
/// <param name="Open">Degrees about x, y and z when it opens: an umbrella's ribs, a lifted hat.</param>
sealed record Limb(string Name, string? On, Vector3 Place, Vector3 Sway, float Late = 0, Vector3 Open = default);

/// <summary>
/// A reflection, violet glass with a single burning core, or an animal. Its body is cut on a skeleton of its own.
/// </summary>
sealed class Creature
{
    public static readonly SKColor Bright = Tone.Hex("#d9d0ff"), Glass = Tone.Hex("#8d7cf0"), Deep = Tone.Hex("#4a3db0"),
        Dark = Tone.Hex("#261f6b"), Night = Tone.Hex("#0d0b33");

    readonly List<Limb> limbs = [];
    readonly List<Vector3> hearts = [];

    /// <summary>How far a heart's light goes through the glass, in metres.</summary>
    readonly float reach;

    public Solid Body { get; } = new("glass");
    public Solid Core { get; } = new("core");
    public Skeleton Skeleton { get; } = new();

    /// <summary>Seconds that one sway takes.</summary>
    public float Round { get; init; } = 2.4f;

    public Heart Burning { get; init; } = Art.Heart.Rose;

    /// <summary>What its body's planes shade to, above and below.</summary>
    public SKColor Light { get; init; } = Bright;

    public SKColor Shadow { get; init; } = Deep;

    /// <param name="lowered">Metres by which it hangs lower than it is cut.</param>
    public Creature(float height, float middle, float lowered = 0)
    {
        reach = height * .42f;
        Skeleton.Add("SDCH_Top", null, default, false);
        Skeleton.Add("SDCH_move", "SDCH_Top", default, false);
        Skeleton.Add("SDCH_plane", "SDCH_move", default, false);
        Skeleton.Add("SDCH_center01", "SDCH_Top", new(0, middle, 0), false);
        Skeleton.Add("SDCH_center02", "SDCH_Top", new(0, middle, .1f), false);
        Skeleton.Add("SDCH_gauge02", "SDCH_Top", new(0, height + .08f, 0), false);
        Skeleton.Add("SDCH_face02", "SDCH_Top", new(0, middle, .2f), false);
        Skeleton.Add("SDCH_effect01", "SDCH_Top", new(0, .01f, 0), false);
        Skeleton.Add("SDCH_facing", "SDCH_plane", new(0, -lowered, 0), false);
        Skeleton.Add("sway", "SDCH_facing", default, false);
        Skeleton.Add("body", "sway", new(0, middle + lowered, 0));
    }

    public void Add(Limb limb)
    {
        limbs.Add(limb);
        Skeleton.Add(limb.Name, limb.On ?? "body", limb.Place);
    }

    /// <summary>The one light in it, cut like a gem, with a paler heart.</summary>
    public void Heart(Vector3 at, float size, Hold? hold = null, Vector3? facing = null)
    {
        var on = hold ?? "body";
        hearts.Add(at);
        Core.Gem(at, facing ?? Vector3.UnitZ, size, Burning.Fire, on, 1.4f);
        Core.Gem(at + Vector3.Normalize(facing ?? Vector3.UnitZ) * size * .3f, facing ?? Vector3.UnitZ, size * .5f, Burning.Pale,
            on, 1.4f);
    }

    /// <summary>Stains the glass around its hearts with their colour, so that the habit shows from afar.</summary>
    public void Shine()
    {
        for (int i = 0; i < Body.Corners.Count && hearts.Count > 0; i++)
        {
            var corner = Body.Corners[i];
            float far = hearts.Min(heart => Vector3.Distance(heart, corner.Place)) / reach;
            Body.Corners[i] = corner with { Colour = Burning.Stain(corner.Colour, MathF.Exp(-far * far)) };
        }
    }

    /// <summary>
    /// A body turned around an upright axis, in planes: each ring tells its height, its half widths to the side and to the front,
    /// and its middle.
    /// </summary>
    public void Turned(int sides, string on, (float Y, float Wide, float Deep, Vector3 Middle)[] rings, SKColor? colour = null,
        float twist = .5f, Func<int, int, Hold>? hold = null)
    {
        var tone = colour ?? Glass;
        Vector3 P(int ring, int i)
        {
            var (y, wide, deep, middle) = rings[ring];
            var (sin, cos) = MathF.SinCos((i + ring % 2 * twist) * MathF.Tau / sides);
            return middle + new Vector3(wide * sin, y, deep * cos);
        }
        // Bodies shade from bright above to dark below, plane by plane.
        int first = Body.Corners.Count, start = Body.Triangles.Count;
        for (int ring = 0; ring < rings.Length - 1; ring++)
            for (int i = 0; i < sides; i++)
            {
                float high = 1 - ring / (rings.Length - 1f);
                var shade = high > .5f ? tone.Mix(Light, (high - .5f) * 1.1f) : Shadow.Mix(tone, high * 2);
                bool even = ring % 2 == 0;
                Face(ring, shade.Face(i * 3 + ring, .55f), (ring, i), (ring, i + 1), (ring + 1, even ? i : i + 1));
                Face(ring, shade.Face(i * 5 + ring + 2, .55f), (ring, even ? i + 1 : i), (ring + 1, i + 1), (ring + 1, i));
            }
        Body.Finish(first, start, null);

        void Face(int ring, SKColor shade, params (int Ring, int I)[] corners)
        {
            int corner = Body.Corners.Count;
            foreach (var (r, i) in corners)
                Body.Add(new Corner(P(r, i), shade, hold?.Invoke(r, i) ?? on, Cloths.Blank));
            Body.Triangle(corner, corner + 1, corner + 2);
        }
    }

    /// <summary>A skin of triangles, each a plane of its own, between rings of corners; the colours count them.</summary>
    public void Sheet(int rings, int sides, Func<int, int, Vector3> place, Func<int, Hold> hold, Func<int, int, SKColor> colour,
        bool isInside = false)
    {
        int first = Body.Corners.Count, start = Body.Triangles.Count;
        for (int ring = 0; ring < rings; ring++)
            for (int i = 0; i < sides; i++)
                foreach (bool isUpper in new[] { true, false })
                {
                    var tone = colour(ring, i * 3 + ring * 2 + (isUpper ? 0 : 1));
                    int corner = Body.Corners.Count;
                    foreach (var (r, n) in isUpper ? new[] { (ring, i), (ring, i + 1), (ring + 1, i) }
                        : [(ring, i + 1), (ring + 1, i + 1), (ring + 1, i)])
                        Body.Add(new Corner(place(r, n), tone, hold(r), Cloths.Blank, isInside ? 0 : 1));
                    Body.Triangle(corner, corner + 1, corner + 2);
                }
        Body.Finish(first, start, null, isInside);
    }

    /// <summary>Loose splinters that circle around it.</summary>
    public void Splinters(int count, float radius, float height, float size)
    {
        Add(new Limb("ring", null, Skeleton["body"], default));
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count + .4f);
            Body.Shard(new Vector3(sin * radius, height + (i % 3 - 1) * size * 3, cos * radius), new Vector3(0, size * 2.6f, 0), size,
                i % 2 == 0 ? Bright : Glass, "ring", 4, .5f);
        }
    }

    /// <summary>How the limbs stand at a moment of the sway.</summary>
    public Quaternion Turn(Limb limb, float time, float liveliness, float open)
    {
        if (limb.Name == "ring")
            return Quaternion.CreateFromAxisAngle(Vector3.UnitY, time / Round * MathF.Tau);
        float wave = MathF.Sin((time / Round - limb.Late) * MathF.Tau) * liveliness;
        var degrees = (limb.Sway * wave + limb.Open * open) * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(degrees.Y, degrees.X, degrees.Z);
    }

    public IReadOnlyList<Limb> Limbs => limbs;
}

using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>
/// Hair with volume from the same locks that the portraits are drawn with: each is a blade that lies on the skull and falls free
/// below it, over a cap and a darker lining.
/// </summary>
sealed class Locks(Person person, Head head, Solid hair, Solid lining)
{
    /// <summary>Hair is a little wider than deep: seen from in front, it frames the face.</summary>
    public const float Fullness = 1.05f;

    readonly HairTones tones = new(person.Hair, person.HairTip, person.ClearTips, default);
    readonly Frame frame = head.Frame;

    public void Build()
    {
        Cap();
        Lining();
        var locks = person.Style.Locks;
        for (int i = 0; i < locks.Length; i++)
            Blade(locks[i], i);
        foreach (var plait in person.Style.Plaits)
            Braid(plait);
        foreach (var bun in person.Style.Buns)
            Knot(bun);
    }

    static Vector3 Place(Art.Curl c)
    {
        var (x, y, z) = c.Place;
        return new Vector3(x, y, z);
    }

    Vector3 Out(Vector3 px) => head.Place(px.X * Fullness, px.Y, px.Z);

    /// <summary>Hair follows the head, and swings more the farther down it hangs.</summary>
    Hold Swing(Vector3 px, float around)
    {
        float free = Forms.Step(-10, 90, px.Y);
        if (MathF.Abs(around) < 62 || free == 0)
            return "head";
        if (MathF.Abs(around) < 100 && px.Y < 190)
            return new("head", px.X > 0 ? "hairL" : "hairR", free * .9f);
        return px.Y < 100 ? new("head", "hair", free) : new("hair", "hairEnd", Forms.Step(100, 260, px.Y));
    }

    /// <summary>The ring of light runs around the head at one height.</summary>
    Vector2 Shine(Vector3 px, float across) => new(Math.Clamp(.52f + (px.Y + (head.HasFringe ? 86 : 112)) / 230, 0, 1), across);

    float Line(float around)
    {
        // Under a fringe it comes down farther, so that no skin shows between the locks.
        float a = MathF.Abs(around), low = person.Style.Hairline + (head.HasFringe ? 20 : 0);
        return a < 50 ? low + a * .16f : a < 84 ? low + 8 + (a - 50) * 1.7f : MathF.Min(56, low + 66 + (a - 84) * 3);
    }

    void Cap()
    {
        int columns = frame.Cut(36, 16), rows = frame.Cut(9, 6);
        hair.Net(columns, rows + 1, (u, v) =>
        {
            float around = u * 360 - 180, edge = Line(around), t = MathF.Min(1, v * (rows + 1) / rows);
            float y = -146 + (edge + 146) * (1 - MathF.Cos(t * MathF.PI / 2));
            bool under = v >= 1;
            // Towards the nape it follows the skull, and ends in points.
            float back = Forms.Step(80, 110, MathF.Abs(around)), points = back * t * t * 7 * MathF.Cos(u * 26 * MathF.Tau / 2);
            // The rim turns in under the hair, so that no gap shows between it and the skin.
            var px = Place((around, y + points - (under ? 4 : 0), (under ? .9f : 1.05f) - .36f * back * Forms.Step(-24, 64, y)));
            return new Corner(Out(px), under ? tones.Deep : tones.Root.Mix(tones.Body, t * .6f), "head",
                Shine(px, 0), under ? 0 : 1);
        });
    }

    /// <summary>A dark inner layer behind ears and neck, as deep as the hair around it hangs.</summary>
    void Lining()
    {
        var behind = person.Style.Locks.Where(l => !Tail(l) && MathF.Abs(l.Line[^1].Around) > 98).ToList();
        // Just above the tips of what hangs around it: in front of a neck it must not end in an edge of its own.
        float low = behind.Select(l => l.Line[^1].Y + (IsCurtain(l) ? Longer : -14)).DefaultIfEmpty(40).Average() - 10;
        if (person.Style.Plaits.Length > 0 || low < 46)
            low = 46;
        int rows = frame.Cut(8, 3);
        lining.Net(frame.Cut(18, 8), rows * 2, (u, v) =>
        {
            // Down on the outside, up again on the inside.
            bool inside = v > .5f;
            float around = 84 + 192 * u, t = 1 - MathF.Abs(v * 2 - 1), y = -20 + (low - 18 * Forms.Step(.2f, .5f, MathF.Abs(u - .5f)) + 20) * t;
            float near = 1 - (low < 60 ? .3f : .16f) * t - (inside ? .06f : 0);
            var px = Place((around, y, (.96f * near) + MathF.Max(0, y - 100) * .0009f));
            return new Corner(Out(px), tones.Deep.Mix(tones.Root, inside ? .2f : .6f - .4f * t), Swing(px, around > 180 ? around - 360 : around),
                default);
        });
    }

    void Blade(Art.Lock l, int number)
    {
        // Small figures need fewer, the long ones more.
        // A bound tail hangs closer to the head than it is drawn, and clear of the face.
        bool isTail = Tail(l), isCombedBack = person.Style.Peak > 0 && l.Over == 0 && l.Line[^1].Y < l.Line[0].Y;
        var path = l.Line.Select(c => Place(isTail ? new(MathF.Sign(c.Around) * (180 - (180 - MathF.Abs(c.Around)) * .8f), c.Y,
            1 + (c.Out - 1) * .66f) : c)).ToArray();
        // At the temples it lies close: one would see between lock and head.
        if (isCombedBack && MathF.Abs(l.Line[0].Around) > 60)
            path = [.. l.Line.Select(c => Place(c with { Out = 1 + (c.Out - 1) * .2f }))];
        // Waves are narrower than drawn, or their inner edges would fold over in the bends.
        bool waves = !isTail && l.Line.Length > 6;
        float broad = l.Width * (waves ? .86f : 1);
        if (waves)
            path = [path[0], .. Enumerable.Range(1, path.Length - 2).Select(i => path[i - 1] * .1f + path[i] * .8f + path[i + 1] * .1f),
                path[^1]];
        if (l.Over > 1)
            // A loose strand bends in one arc.
            path = [.. Enumerable.Range(0, 7).Select(i => i / 6f)
                .Select(t => Vector3.Lerp(Vector3.Lerp(path[0], path[1], t), Vector3.Lerp(path[1], path[2], t), t))];
        bool isCurtain = IsCurtain(l), isVeil = MathF.Abs(l.Line[^1].Around) < 63 && l.Line[^1].Y > 15;
        if (isCurtain)
            path[^1].Y += Longer;
        else if (isVeil)
        {
            // What hides an eye in a portrait has to hide it from all sides: it hangs deeper, and close to the face.
            path[^1] = (path[^1] * new Vector3(.96f, 1, .96f)) with { Y = MathF.Max(42, path[^1].Y + 8) };
            path[^2] *= new Vector3(.97f, 1, .97f);
        }
        else if (MathF.Abs(l.Line[^1].Around) < 63 && l.Line[^1].Y > -30)
            path[^1].Y -= 7; // seen from in front, what stands off the forehead hangs deeper
        float length = 0;
        for (int i = 1; i < path.Length; i++)
            length += (path[i] - path[i - 1]).Length();
        int steps = frame.Cut((int)Math.Clamp(length / (!waves ? 17 : frame.Small ? 14 : 8), 9, waves ? 40 : 18), 4);
        float lift = 1 + .012f * (number % 3) + .02f * l.Over, around = l.Line[^1].Around;
        bool isSpike = l.Line[0].Out < .9f;
        // Locks that are combed back begin at full width, or the hairline would be a row of knobs.
        float root = isCombedBack ? 1 : l.Root;
        float thick = isTail || isSpike ? l.Width * .3f : waves ? broad * .34f
            : MathF.Min(9, l.Width * .16f) + 1.5f;
        // Locks beside the face turn their flat side forwards, or only their edges would show.
        float twist = isTail || !head.HasFringe ? 0 : Forms.Step(56, 72, MathF.Abs(around)) * Forms.Step(124, 96, MathF.Abs(around));
        var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
        // What hides an eye or a neck leaves no gaps.
        float cover = isVeil ? 1.5f : isCurtain ? 1.2f : 1.06f, blunt = isVeil || isCurtain ? 2.6f : 1.55f;
        Vector3 axis = new(0, -34, -4);

        Corner At(float across, float q, bool under = false, float dim = 0)
        {
            var centre = Forms.Along(path, q);
            var way = Vector3.Normalize(Forms.Along(path, MathF.Min(1, q + .02f)) - Forms.Along(path, MathF.Max(0, q - .02f)));
            var from = centre - axis;
            var normal = Vector3.Normalize(new Vector3(from.X, centre.Y < -34 ? from.Y : 0, from.Z));
            // A spike points straight away from the skull, which so gives it no direction.
            normal = isSpike ? Vector3.Cross(way, new Vector3(cos, 0, -sin))
                : normal + Vector3.UnitZ * (twist * 1.1f * Forms.Step(-70, 10, centre.Y));
            normal = Vector3.Normalize(normal - way * Vector3.Dot(normal, way));
            var side = Vector3.Cross(way, normal);
            float shape = q < l.Widest ? root + (1 - root) * Forms.Step(0, 1, q / l.Widest)
                : 1 - MathF.Pow((q - l.Widest) / (1 - l.Widest), MathF.Min(l.Tip, blunt));
            if (isTail)
                shape *= MathF.Sqrt(MathF.Min(1, .12f + q * 7)); // it comes out of its band, and is no cut-off board
            float off = broad * .5f * cover * shape * across;
            float fade = isSpike ? shape : MathF.Min(1, q * 5) * MathF.Pow(MathF.Max(0, 1 - q), .6f), radius = MathF.Max(70, from.Length());
            // Bent around the head like a shell, thickest along its ridge.
            var px = centre + side * off - normal * (off * off / (2 * radius))
                + normal * (fade * thick * (!under ? 1 - across * across : isSpike || isTail ? -1 : -.35f))
                + normal * (radius * (lift - 1));
            px -= normal * (6 * MathF.Max(0, 1 - q * 7));
            var colour = q < .56f ? tones.Root.Mix(tones.Body, q / .56f) : tones.Body.Mix(tones.Tip, (q - .56f) / .44f);
            colour = colour.Mix(tones.Deep, under ? .46f : dim);
            var hold = isTail ? new Hold("hairTop", "hairTail", Forms.Step(-20, 120, px.Y)) : Swing(px, around);
            var shine = under ? Vector2.UnitX : Shine(px, across) + new Vector2(number * 5 % 7 * .006f - .018f, 0);
            // Locks take the light of the whole head, or each would look like a tube.
            var facing = under ? -normal : normal + side * across * (isSpike || isTail ? 1 : .5f) + way * Forms.Step(.8f, 1, q) * .3f;
            return new Corner(Out(px), colour, hold, shine, under ? .6f : 1) { Normal = Vector3.Normalize(facing with { Y = -facing.Y }) };
        }

        // Two flat planes meet at the ridge, one of them deeper in tone, as in the portraits.
        const float Dim = .3f;
        hair.Net(5, steps, (u, v) =>
        {
            // Once around: over the ridge from edge to edge, and back below.
            v = 1 - (1 - v) * (.55f + .45f * (1 - v)); // denser towards the tip
            return (int)MathF.Round(u * 5) switch
            {
                1 => At(0, v),
                2 => At(0, v, dim: Dim),
                3 => At(1, v, dim: Dim),
                4 => At(0, v, under: true),
                _ => At(-1, v),
            };
        });
    }

    /// <summary>How much farther down a curtain hangs than it is drawn.</summary>
    const float Longer = 9;

    /// <summary>Hair behind the neck that ends at the jaw: seen from in front it is one dark ground for the face.</summary>
    static bool IsCurtain(Art.Lock l) => MathF.Abs(l.Line[^1].Around) > 96 && l.Line[^1].Y is > 80 and < 130;

    /// <summary>Bound up behind: it swings from the top of the head.</summary>
    static bool Tail(Art.Lock l) => l.Line[0].Y < -80 && l.Line.Any(c => c.Out > 1.7f);

    void Braid(Plait plait)
    {
        // It falls in front of the shoulder.
        Vector3 a = Place(plait.Start), way = Place(plait.End) + new Vector3(0, 0, 26) - a;
        // A small body is shorter for the same head, and the end would hang in the skirt.
        if (plait.Front && frame.Small)
            way *= .62f;
        int side = a.X < 0 ? -1 : 1, pairs = plait.Pairs;
        Hold Hang(Vector3 px) => new("head", side > 0 ? "hairL" : "hairR", Forms.Step(30, 90, px.Y));
        float step = way.Length() / pairs, size = plait.Width * .42f;
        for (int i = 0; i < pairs; i++)
            foreach (int turn in new[] { -1, 1 })
            {
                var centre = a + way * ((i + .5f) / pairs) + new Vector3(turn * size * .42f, turn * step * .14f, 0);
                float wide = size * (1 - .22f * i / pairs);
                Bead(centre, new Vector3(wide * .72f, step * .68f, wide * .9f), turn * -28,
                    turn > 0 ? tones.Body : tones.Body.Mix(tones.Deep, .22f), Hang);
            }
        var end = a + way + Vector3.Normalize(way) * 4;
        Bead(end, new(size * .62f, 7, size * .62f), 0, Tone.Hex(plait.Tie), Hang);
        Bead(end + Vector3.Normalize(way) * 24, new(size * .7f, 25, size * .6f), 0, tones.Tip, Hang, .8f);
    }

    /// <summary>Two strands run across a ball.</summary>
    void Knot(Bun bun)
    {
        Vector3 centre = Place(bun.At), strand = new Vector3(1.04f, .34f, 1.02f) * bun.Radius;
        Bead(centre, new Vector3(bun.Radius * .92f), 0, tones.Body, _ => "head");
        Bead(centre, strand, 34, tones.Body.Mix(tones.Tip, .3f), _ => "head");
        Bead(centre, strand, -34, tones.Body.Mix(tones.Deep, .2f), _ => "head");
    }

    void Bead(Vector3 centre, Vector3 size, float tilt, SKColor colour, Func<Vector3, Hold> hold, float point = 0)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, tilt * MathF.PI / 180);
        hair.Net(frame.Cut(8, 4), frame.Cut(6, 3), (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (up, flat) = MathF.SinCos((v - .5f) * MathF.PI);
            var px = centre + Vector3.Transform(new Vector3(sin * flat, up, cos * flat) * size * (1 - point * MathF.Max(0, up) * flat),
                turn);
            return new Corner(Out(px), colour.Mix(tones.Deep, MathF.Max(0, up) * .3f), hold(px), new Vector2(1, 0));
        });
    }
}

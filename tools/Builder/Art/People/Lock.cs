using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// A place in the hair: degrees around the head from the front (viewer's right first), height, and distance from the skull (1 lies on
/// it).
/// </summary>
public readonly record struct Curl(float Around, float Y, float Out = 1)
{
    public static implicit operator Curl((float Around, float Y) p) => new(p.Around, p.Y);
    public static implicit operator Curl((float Around, float Y, float Out) p) => new(p.Around, p.Y, p.Out);

    public (float X, float Y, float Z) Place
    {
        get
        {
            float up = MathF.Min(0, Y + 34) / 112, wide = MathF.Sqrt(MathF.Max(.0f, 1 - up * up)) * Out;
            var (sin, cos) = MathF.SinCos(Around * MathF.PI / 180);
            return (95 * wide * sin, Out > 1 && Y < -34 ? -34 + (Y + 34) * Out : Y, 97 * wide * cos - 4);
        }
    }
}

/// <summary>One lock of hair: the places it runs through, its width, where it is widest and how sharp it ends.</summary>
public sealed record Lock(float Width, params Curl[] Line)
{
    public float Root { get; init; } = .35f;
    public float Widest { get; init; } = .55f;
    public float Tip { get; init; } = 2;

    /// <summary>Drawn later than its depth tells: loose strands over others.</summary>
    public float Over { get; init; }

    /// <summary>Stands away from the head and takes the light, though it lies behind.</summary>
    public bool Free { get; init; }

    /// <summary>Behind the face when it hangs on the far side of the skull.</summary>
    public float Depth(Turn turn) => Line.Skip(Line.Length / 2).Average(c => Seen(turn, c).Z);

    static (float X, float Y, float Z) Seen(Turn turn, Curl c)
    {
        var (x, y, z) = c.Place;
        return turn.Point(x, y, z);
    }

    public Shape Outline(Turn turn) => Band([.. Line.Select(c => Seen(turn, c))]).Outline();

    Strand Band((float X, float Y, float Z)[] seen)
    {
        // A lock at the edge of the head shows its narrow side.
        float facing = MathF.Min(1, .62f + .5f * MathF.Abs(seen[seen.Length / 2].Z) / 95);
        return new Strand([.. seen.Select(p => new Dot(p.X, p.Y))], q =>
            Width * facing * (q < Widest ? Root + (1 - Root) * Ease(q / Widest) : 1 - MathF.Pow((q - Widest) / (1 - Widest), Tip)), 12);
    }

    public void Draw(SKCanvas g, Turn turn, HairTones tones, int number, bool behind = false)
    {
        var seen = Line.Select(c => Seen(turn, c)).ToArray();
        var strand = Band(seen);

        var (mx, my, mz) = seen[seen.Length / 2];
        float lit = (mx * tones.From.X + (my + 34) * tones.From.Y + mz * .55f) / 110;
        lit = Math.Clamp(lit, -1, 1);
        SKColor Tone(SKColor c) => behind ? c.Deep(.2f) : lit > 0 ? c.Light(lit * .1f).Vivid(1 + lit * .12f) : c.Deep(-lit * .34f);
        SKColor root = Tone(tones.Root), body = Tone(tones.Body), tip = Tone(tones.Tip), deep = Tone(tones.Deep);
        if (behind)
            (root, body, tip) = (tones.Deep, tones.Deep.Mix(tones.Root, .6f), tones.Root.Mix(tones.Tip, .4f));

        Shape outline = strand.Outline();
        g.Pane(outline, Fill.Along(strand.Root, strand.Tip, (0, root.Fade(Root < .3f && !behind ? 0 : 1)), (.22f, root.Mix(body, .4f)),
            (.5f, body), (1, tip.Fade(tones.Clear))));
        g.Inside(outline, () =>
        {
            // The side away from the light: a second pane with a wandering edge.
            float side = tones.From.X * (strand.At(.5f, 1).X - strand.At(.5f, -1).X) > 0 ? -1 : 1;
            float wander = ((number * 37) % 7 - 3) * .07f;
            Shape shade = strand.Part(.16f, 1, q => side * (.52f - .62f * MathF.Sin(q * 2.7f + wander) + wander), _ => side * 1.4f);
            g.Pane(shade, Fill.Along(strand.Root, strand.Tip, (0, deep.Fade(.25f)), (.45f, deep.Fade(.62f)),
                (1, body.Deep(.12f).Fade(.5f * tones.Clear))));
            // Fine strands.
            foreach (float across in new[] { -side * .42f, side * .2f })
                g.Pane(strand.Part(.22f, .94f, q => across * (1 - q * .4f) - .035f,
                    q => across * (1 - q * .4f) + .05f * MathF.Sin(q * 3)), deep, .38f);
            // And one on the lit side, cut off short.
            g.Pane([strand.At(.3f, -side * 1.1f), strand.At(.42f, -side * .28f), strand.At(.72f, -side * .5f),
                strand.At(.86f, -side * 1.1f)], tones.Glow, behind ? .16f : .3f);
            if (!behind)
                Shine(g, strand, tones, number, .35f + .65f * MathF.Max(0, lit));
        });
        g.Seam(outline, Fill.Along(strand.Root, strand.Tip, (0, tones.Seam.Fade(0)), (.3f, tones.Seam.Fade(behind ? .05f : .2f)),
            (.62f, tones.Seam.Fade(behind ? .2f : .75f)), (1, tones.Seam.Fade(behind ? .4f : 1))), 1.3f);
    }

    /// <summary>This lock's piece of the ring of light that runs around the head.</summary>
    static void Shine(SKCanvas g, Strand strand, HairTones tones, int number, float strength)
    {
        const float height = -88;
        float last = strand.Root.Y;
        for (int i = 1; i <= 24; i++)
        {
            float q = i / 24f, y = strand.At(q).Y;
            if (last < height && y >= height)
            {
                float e = (number % 2 == 0 ? 1.25f : .8f) * 9 / MathF.Max(40, (strand.Tip - strand.Root).Length);
                g.Pane([strand.At(q - e * .5f, 1.2f), strand.At(q - e * 1.7f, .15f), strand.At(q - e * .6f, -1.2f),
                    strand.At(q + e * .8f, -1.2f), strand.At(q + e * 2.4f, -.1f), strand.At(q + e * .6f, 1.2f)],
                        tones.Glow, .72f * strength);
                return;
            }
            last = y;
        }
    }

    static float Ease(float t) => t * t * (3 - 2 * t);
}

/// <summary>All tones of one head of hair, from its base and tip colour, and where the light comes from.</summary>
public sealed class HairTones(SKColor hair, SKColor tip, bool clear, Dot from)
{
    public SKColor Root { get; } = hair.Deep(.36f);
    public SKColor Body { get; } = hair;
    public SKColor Tip { get; } = hair.Mix(tip, .84f);
    public SKColor Deep { get; } = hair.Deep(.58f);
    public SKColor Glow { get; } = hair.Mix(tip, .4f).Light(.55f);
    public SKColor Seam { get; } = hair.Light(.82f);
    public float Clear { get; } = clear ? .5f : 1;
    public Dot From { get; } = from;
}

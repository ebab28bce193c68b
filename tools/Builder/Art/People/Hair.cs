using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>A cut of hair: its locks around the skull, the height of the hairline in front, and plaits if it has any.</summary>
public sealed record HairStyle(params Lock[] Locks)
{
    public float Hairline { get; init; } = -78;
    public Plait[] Plaits { get; init; } = [];
    public Bun[] Buns { get; init; } = [];

    /// <summary>How far the hairline comes down in the middle and goes back beside it.</summary>
    public float Peak { get; init; }

    /// <summary>The side whose eye is behind hair: -1 at the viewer's left, 1 at the right. A brow over that hair would look like a scar.</summary>
    public int HiddenEye { get; init; }
}

/// <summary>Draws a head of hair in two goes: what lies behind the face and the neck, and what falls before it.</summary>
public sealed class Hair(Turn turn, HairStyle style, HairTones tones)
{
    const float FaceDepth = -10, Volume = 1.05f;

    public void DrawBehind(SKCanvas g)
    {
        int number = 0;
        foreach (var hair in style.Locks.Where(l => l.Depth(turn) <= FaceDepth).OrderBy(l => l.Depth(turn)))
            hair.Draw(g, turn, tones, number++, behind: !hair.Free);
        foreach (var bun in style.Buns)
            bun.Draw(g, turn, tones);
        Shape skull = Skull();
        g.Pane(skull, Fill.Down(-140, 60, tones.Root, tones.Deep));
        foreach (var plait in style.Plaits.Where(p => p.Start.Place.Z < 0 && !p.Front))
            plait.Draw(g, turn, tones);
    }

    /// <summary>The fringe's shadow on the face, one flat pane.</summary>
    public void DrawShadow(SKCanvas g, SKColor shade, float from)
    {
        g.Save();
        g.Translate(-from * 5, 10);
        foreach (var hair in style.Peak > 0 ? [] : Front()) // combed back, only the hairline throws one
            g.Pane(hair.Outline(turn), shade);
        Crown(g, shade);
        g.Restore();
    }

    public void DrawBefore(SKCanvas g)
    {
        Crown(g, null);
        int number = 0;
        foreach (var hair in Front())
            hair.Draw(g, turn, tones, number++);
        foreach (var plait in style.Plaits.Where(p => p.Start.Place.Z >= 0 || p.Front))
            plait.Draw(g, turn, tones);
    }

    IEnumerable<Lock> Front() => style.Locks.Where(l => l.Depth(turn) > FaceDepth).OrderBy(l => l.Depth(turn) + l.Over * 40);

    Shape Skull()
    {
        var points = new Dot[20];
        for (int i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points.Length);
            var (x, y, _) = turn.Point(0, -34, -6);
            points[i] = (x + 103 * sin, y - (cos > 0 ? 117 : 98) * cos);
        }
        return Shape.Smooth(points);
    }

    /// <summary>The top of the head, from the whorl down to the hairline: narrow panes, each with its own light.</summary>
    void Crown(SKCanvas g, SKColor? flat)
    {
        const int panes = 36;
        for (int i = 0; i < panes; i++)
        {
            float a = i * 360f / panes - 180, b = a + 360f / panes + .6f, middle = (a + b) / 2;
            float low = Line(middle);
            var edge = See(middle, low);
            if (edge.Z < -6)
                continue;
            Dot[] left = [.. Levels(Line(a)).Select(y => At(a, y))], right = [.. Levels(Line(b)).Reverse().Select(y => At(b, y))];
            Shape pane = Shape.Of([.. left, .. right]);
            if (flat is { } colour)
            {
                g.Pane(pane, colour);
                continue;
            }
            var (x, y, z) = See(middle, -70);
            float lit = Math.Clamp((x * tones.From.X + (y + 34) * tones.From.Y + z * .5f) / 110, -1, 1) + (i % 2 == 0 ? .06f : -.06f);
            SKColor Toned(SKColor c) => lit > 0 ? c.Light(lit * .14f) : c.Deep(-lit * .3f);
            g.Pane(pane, Fill.Down(-140, low, Toned(tones.Root.Deep(.12f)), Toned(tones.Root.Mix(tones.Body, .6f)),
                Toned(style.Peak > 0 ? tones.Root : tones.Deep)));
        }

        Dot At(float around, float y)
        {
            var p = See(around, y);
            return (p.X, p.Y);
        }
        (float X, float Y, float Z) See(float around, float y)
        {
            var (x, h, z) = new Curl(around, y, Volume).Place;
            return turn.Point(x, h, z);
        }
        IEnumerable<float> Levels(float low) =>
            Enumerable.Range(0, 13).Select(i => -145.9f + (low + 145.9f) * (1 - MathF.Cos(i / 12f * MathF.PI / 2)));
    }

    /// <summary>The hairline runs over the forehead, down the temples to the ears, and low behind.</summary>
    float Line(float around)
    {
        float a = MathF.Abs(around);
        return a < 50 ? style.Hairline + a * .16f + style.Peak * MathF.Cos(a * MathF.PI / 38) : a < 84
            ? style.Hairline + 8 - style.Peak * .55f * (84 - a) / 34 + (a - 50) * 1.7f : MathF.Min(60, style.Hairline + 66 + (a - 84) * 3);
    }
}

/// <summary>A plait: pairs of panes like an ear of corn, tied at the end.</summary>
public sealed record Plait(Curl Start, Curl End, float Width, int Pairs, string Tie)
{
    public bool Front { get; init; }

    public void Draw(SKCanvas g, Turn turn, HairTones tones)
    {
        Dot See(Curl c)
        {
            var (x, y, z) = c.Place;
            var p = turn.Point(x, y, z);
            return (p.X, p.Y);
        }
        Dot from = See(Start), way = See(End) - from;
        float length = way.Length, step = length / Pairs, w = Width;
        g.At(from.X, from.Y, () =>
        {
            Shape tuft = Shape.Smooth([(-w * .28f, length - 4, true), (w * .28f, length - 4, true), (w * .6f, length + 24),
                (w * .24f, length + 56, true), (0, length + 42), (-w * .34f, length + 50, true), (-w * .5f, length + 22)]);
            g.Pane(tuft, Fill.Down(length, length + 56, tones.Body, tones.Tip));
            g.Inside(tuft, () => g.Pane([(2, length), (w, length), (w, length + 60), (6, length + 60)], tones.Deep, .45f));
            g.Seam(tuft, tones.Seam, 1.3f, .9f);
            for (int i = Pairs - 1; i >= 0; i--)
            {
                float q = w * (1 - .26f * i / Pairs) * (i == 0 ? .88f : 1), y = i * step;
                foreach (int d in i % 2 == 1 ? new[] { 1, -1 } : [-1, 1])
                {
                    Shape leaf = Shape.Smooth([(0, y + step * 1.35f, true), (d * q * .5f, y + step * .95f), (d * q * .62f, y + step * .2f),
                        (d * q * .3f, y - step * .25f), (-d * q * .1f, y + step * .1f, true)]);
                    g.Pane(leaf, d > 0 ? tones.Body.Mix(tones.Deep, .25f) : tones.Body.Mix(tones.Tip, .2f));
                    g.Inside(leaf, () =>
                    {
                        g.Pane([(d * q * .1f, y + step), (d * q * .9f, y + step * .5f), (d * q * .9f, y + step * 1.5f),
                            (0, y + step * 1.6f)], tones.Deep, .45f);
                        g.Pane([(d * q * .1f, y), (d * q * .4f, y - step * .3f), (d * q * .55f, y + step * .2f),
                            (d * q * .2f, y + step * .4f)], tones.Glow, .6f);
                    });
                    g.Seam(leaf, tones.Seam, 1.2f, .85f);
                }
            }
            g.Pane([(-w * .34f, length - 9), (w * .34f, length - 9), (w * .3f, length + 7), (-w * .3f, length + 7)], Tie);
            g.Gem(0, length - 1, 7, Palette.Gold);
        }, turn: MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
    }
}

/// <summary>A plait wound up to a knot: panes that run around it.</summary>
public sealed record Bun(Curl At, float Radius)
{
    public void Draw(SKCanvas g, Turn turn, HairTones tones)
    {
        var (x, y, z) = At.Place;
        var p = turn.Point(x, y, z);
        g.At(p.X, p.Y, () =>
        {
            Shape ball = Shape.Smooth([.. Enumerable.Range(0, 10).Select(i => On(i * 36, i % 2 == 0 ? 1.03f : .95f))]);
            g.Pane(ball, Fill.Down(-Radius, Radius, tones.Body.Mix(tones.Tip, .25f), tones.Body, tones.Root));
            g.Inside(ball, () =>
            {
                for (int i = 0; i < 5; i++)
                {
                    bool isDark = i < 2;
                    Dot a = On(i * 72 + 20, 1.1f), b = On(i * 72 + 66, 1.1f), c = On(i * 72 + 96, .3f);
                    g.Pane(Shape.Smooth([a with { Corner = true }, On(i * 72 + 43, 1.2f), b with { Corner = true }, c with { Corner = true }]),
                        isDark ? tones.Deep : tones.Glow, isDark ? .3f : .34f);
                    g.Seam(Shape.Smooth([a, On(i * 72 + 62, .74f), c], false), tones.Deep, 2, .5f);
                }
            });
            g.Seam(ball, tones.Seam, 1.4f, .8f);
        });

        Dot On(float degrees, float part) => Dot.Round(0, 0, Radius * part, degrees);
    }
}

using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Two bands with a joint between them: an arm in its sleeve, a leg. Drawn as one pane, so that no seam cuts the joint.</summary>
public sealed class Limb
{
    readonly Strand upper, lower;
    readonly Dot start, joint, end;
    readonly float[] widths;

    public Limb(Dot start, Dot joint, Dot end, params float[] widths)
    {
        (this.start, this.joint, this.end, this.widths) = (start, joint, end, widths);
        upper = new Strand([start, joint], widths[0], widths[1]);
        lower = new Strand([joint, end], widths[2], widths[3]);
    }

    /// <summary>
    /// Finds the joint of a limb that reaches for a place; what lies too far is reached for with a straight limb. Of the two joints
    /// that fit, elbows take the one that hangs lower or stands further <paramref name="outwards"/> (-1 to the left, 1 to the right).
    /// </summary>
    public static Limb Reach(Dot start, Dot end, float first, float second, float outwards, params float[] widths)
    {
        Dot way = end - start;
        float distance = Math.Clamp(way.Length, MathF.Abs(first - second) + 8, first + second - 1);
        way *= 1 / MathF.Max(.01f, way.Length);
        end = start + way * distance;
        float along = (first * first - second * second + distance * distance) / (2 * distance), aside = MathF.Sqrt(MathF.Max(0, first * first - along * along));
        Dot middle = start + way * along, off = new Dot(-way.Y, way.X) * aside;
        return new Limb(start, Hang(middle + off) > Hang(middle - off) ? middle + off : middle - off, end, widths);

        float Hang(Dot joint) => joint.Y + joint.X * outwards;
    }

    public Dot End => end;
    public Strand Upper => upper;
    public Strand Lower => lower;

    /// <summary>Degrees by which something that hangs down must be turned to go on along the limb.</summary>
    public float Way => MathF.Atan2(-(end.X - joint.X), end.Y - joint.Y) * 180 / MathF.PI;

    public void Draw(SKCanvas g, Cloth cloth, float from)
    {
        Draw(g, cloth, from, [upper.Outline(false), lower.Outline(false), Round(joint, (widths[1] + widths[2]) / 4 - .5f), Round(start, widths[0] / 2 - .5f)], () =>
        {
            Planes(g, upper, cloth, from);
            g.Inside(lower.Outline(false), () =>
            {
                g.Pane(lower.Part(0, 1, _ => -1.3f, _ => 1.3f), cloth.Base);
                Planes(g, lower, cloth, from);
            });
            // Folds gather on the inner side of the bend.
            Dot way = start + end - joint * 2, side = lower.At(.1f, 1) - joint;
            float inner = way.X * side.X + way.Y * side.Y > 0 ? 1 : -1;
            g.Pane([lower.At(.02f, inner * 1.1f), lower.At(.2f, inner * 1.1f), lower.At(.14f, -inner * .1f)], cloth.Deep, .32f);
            g.Pane([upper.At(.98f, inner * 1.1f), upper.At(.8f, inner * 1.1f), upper.At(.88f, 0)], cloth.Deep, .26f);
        }, start);
        if (MathF.Abs(Way - Slope(start, joint)) > 60)
            g.Seam(Shape.Smooth([lower.At(.02f, 1), lower.At(.34f, 1)], false), cloth.Deep, 1.4f, .6f);
    }

    /// <summary>Only from the joint on: a forearm that lies over the chest, while the upper arm stays under the collar.</summary>
    public void DrawLower(SKCanvas g, Cloth cloth, float from) =>
        Draw(g, cloth, from, [lower.Outline(false), Round(joint, (widths[1] + widths[2]) / 4 - .5f)], () => Planes(g, lower, cloth, from), joint);

    void Draw(SKCanvas g, Cloth cloth, float from, Shape[] parts, Action planes, Dot root)
    {
        var whole = parts[0].Path;
        foreach (var part in parts.Skip(1))
            whole = whole.Op(part.Path, SKPathOp.Union) ?? whole;
        var shape = new Shape(whole);
        g.Piece(shape, cloth.Base, planes, 0);
        // The seam begins softly: where the limb grows out of the body there is none.
        SKColor seam = cloth.Bright ? cloth.Deep : SKColors.White.Fade(.75f);
        Dot next = root == joint ? end : joint;
        g.Seam(shape, Fill.Along(root, next, (.06f, seam.Fade(0)), (.34f, seam)), 1.3f);
    }

    static void Planes(SKCanvas g, Strand band, Cloth cloth, float from)
    {
        Dot a = band.At(.5f, 1), b = band.At(.5f, -1);
        float dark = MathF.Abs(a.X - b.X) > 5 ? (a.X - b.X) * from > 0 ? -1 : 1 : a.Y > b.Y ? 1 : -1;
        g.Pane(band.Part(-.0f, 1, q => dark * (.3f - .28f * MathF.Sin(q * 4.4f + .3f)), _ => dark * 1.4f), cloth.Shade);
        g.Pane(band.Part(.42f, 1, q => dark * (1.05f - (q - .42f) * 1.1f), _ => dark * 1.4f), cloth.Deep, .35f);
        g.Pane(band.Part(0, .58f, _ => -dark * 1.4f, q => -dark * (.66f + q * .6f)), cloth.Lit, .8f);
    }

    static float Slope(Dot a, Dot b) => MathF.Atan2(-(b.X - a.X), b.Y - a.Y) * 180 / MathF.PI;

    static Shape Round(Dot at, float radius)
    {
        var path = new SKPathBuilder();
        path.AddCircle(at.X, at.Y, radius);
        return new Shape(path.Detach());
    }
}

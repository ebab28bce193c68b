using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>An arm in its sleeve or a leg: one outline that swells and tapers, soft outside the joint and creased inside.</summary>
public sealed class Limb
{
    readonly Dot start, joint, end, across;
    readonly float[] widths;
    readonly float inner, bend;

    /// <summary>Bent so far that the forearm lies on the upper arm: each has its own outline.</summary>
    readonly bool folded;
    readonly Shape outline, forearm;

    public Limb(Dot start, Dot joint, Dot end, params float[] widths)
    {
        (this.start, this.joint, this.end, this.widths) = (start, joint, end, widths);
        Upper = new Strand([start, joint], widths[0], widths[1]);
        Lower = new Strand([joint, end], widths[2], widths[3]);
        Dot up = Unit(joint - start), low = Unit(end - joint), side = new(-up.Y, up.X);
        inner = side.X * low.X + side.Y * low.Y >= 0 ? 1 : -1;
        bend = MathF.Acos(Math.Clamp(up.X * low.X + up.Y * low.Y, -1, 1));
        Dot both = up + low;
        across = both.Length < .05f ? side : Unit(new Dot(-both.Y, both.X));
        folded = bend > 1.8f;
        outline = folded ? UpperHalf() : Outline();
        forearm = LowerHalf();
    }

    /// <summary>
    /// Finds the joint of a limb that reaches for a place; what lies too far is reached for with a straight limb. Of the two joints
    /// that fit, elbows take the one that hangs lower or stands further <paramref name="outwards"/> (-1 to the left, 1 to the right).
    /// </summary>
    public static Limb Reach(Dot start, Dot end, float first, float second, float outwards, params float[] widths)
    {
        Dot way = end - start;
        float distance = Math.Clamp(way.Length, MathF.Abs(first - second) + 8, first + second - 1);
        way = Unit(way);
        end = start + way * distance;
        float along = (first * first - second * second + distance * distance) / (2 * distance),
            aside = MathF.Sqrt(MathF.Max(0, first * first - along * along));
        Dot middle = start + way * along, off = new Dot(-way.Y, way.X) * aside;
        return new Limb(start, Hang(middle + off) > Hang(middle - off) ? middle + off : middle - off, end, widths);

        float Hang(Dot joint) => joint.Y + joint.X * outwards;
    }

    public Dot End => end;
    public Strand Upper { get; }
    public Strand Lower { get; }

    /// <summary>Degrees by which something that hangs down must be turned to go on along the limb.</summary>
    public float Way => MathF.Atan2(-(end.X - joint.X), end.Y - joint.Y) * 180 / MathF.PI;

    public void Draw(SKCanvas g, Cloth cloth, float from)
    {
        g.Pane(outline, cloth.Base);
        g.Inside(outline, () =>
        {
            Planes(g, Upper, cloth, from);
            if (folded)
                return;
            g.Inside(Beyond(0), () =>
            {
                g.Pane(outline, cloth.Base);
                Planes(g, Lower, cloth, from);
            });
            Folds(g, cloth);
        });
        // The seam begins softly: where the limb grows out of the body there is none.
        SKColor seam = Seam(cloth);
        g.Seam(outline, Fill.Along(start, joint, (.1f, seam.Fade(0)), (.5f, seam)), 1.3f);
        if (folded)
            DrawLower(g, cloth, from);
    }

    /// <summary>Only from the joint on: a forearm that lies over the chest, while the upper arm stays under the collar.</summary>
    public void DrawLower(SKCanvas g, Cloth cloth, float from)
    {
        if (!folded)
        {
            g.Inside(Beyond(widths[1] * .3f), () => Draw(g, cloth, from));
            return;
        }
        g.Pane(forearm, cloth.Base);
        g.Inside(forearm, () =>
        {
            Planes(g, Lower, cloth, from);
            if (!cloth.Smooth)
                g.Pane([Lower.Past(-.1f, inner * 1.3f), Lower.Past(.16f, inner * 1.3f), Lower.At(.06f, -inner * .3f)], cloth.Deep, .4f);
        });
        SKColor seam = Seam(cloth);
        g.Seam(forearm, Fill.Along(joint, end, (0, seam.Fade(.2f)), (.3f, seam)), 1.3f);
    }

    static SKColor Seam(Cloth cloth) => cloth.Bright ? cloth.Deep : SKColors.White.Fade(.75f);

    /// <summary>All that lies on the far side of the joint, and a little before it.</summary>
    Shape Beyond(float before)
    {
        Dot way = new Dot(across.Y, -across.X), at = joint - way * before;
        return [at - across * 400, at + across * 400, at + across * 400 + way * 600, at - across * 400 + way * 600];
    }

    Shape Outline()
    {
        float half = MathF.Min(bend / 2, 1.2f);
        // Near a sharp bend both inner edges meet further from the joint: the muscles begin behind the crease.
        float hidden = Elbow * MathF.Tan(half) + 7, upper = (joint - start).Length, lower = (end - joint).Length;
        float outer = -inner, biceps = 1 - Math.Clamp(hidden / upper, .34f, .8f), muscle = Math.Clamp(hidden / lower, .3f, .8f);
        return Shape.Smooth([
            start - Unit(joint - start) * (widths[0] * .34f),
            Upper.At(.03f, outer * .84f), Upper.At(.24f, outer * 1.1f), Upper.At(.66f, outer * 1.02f),
            joint + across * (outer * Elbow * (1 + .1f * MathF.Sin(half))),
            Lower.At(.26f, outer * 1.1f), Lower.At(.66f, outer * 1.03f), Lower.At(1, outer) with { Corner = true },
            Lower.At(1, inner) with { Corner = true }, Lower.At(MathF.Max(.66f, muscle + .08f), inner), Lower.At(muscle, inner * 1.07f),
            Crease with { Corner = bend > .35f },
            Upper.At(biceps, inner * 1.06f), Upper.At(.03f, inner)]);
    }

    Shape UpperHalf() => Shape.Smooth([
        start - Unit(joint - start) * (widths[0] * .34f), Upper.At(.03f, -inner * .84f), Upper.At(.24f, -inner * 1.1f),
            Upper.At(.8f, -inner),
        joint + Unit(joint - start) * (Elbow * .9f), Upper.At(.8f, inner), Upper.At(.4f, inner * 1.06f), Upper.At(.03f, inner)]);

    Shape LowerHalf() => Shape.Smooth([
        joint - Unit(end - joint) * (Elbow * .95f), Lower.At(.07f, 1), Lower.At(.28f, 1.08f), Lower.At(.66f, 1.02f),
            Lower.At(1, 1) with { Corner = true },
        Lower.At(1, -1) with { Corner = true }, Lower.At(.66f, -1.02f), Lower.At(.28f, -1.08f), Lower.At(.07f, -1)]);

    static void Planes(SKCanvas g, Strand band, Cloth cloth, float from)
    {
        Dot a = band.At(.5f, 1), b = band.At(.5f, -1);
        float dark = MathF.Abs(a.X - b.X) > 5 ? (a.X - b.X) * from > 0 ? -1 : 1 : a.Y > b.Y ? 1 : -1;
        Dot P(float along, float side) => band.Past(along, dark * side);
        g.Pane([P(-.2f, .5f), P(.16f, .1f), P(.52f, .3f), P(.8f, -.06f), P(1.1f, .22f), P(1.1f, 1.6f), P(-.2f, 1.6f)], cloth.Shade);
        g.Pane([P(.2f, 1.6f), P(.34f, .62f), P(.7f, .5f), P(1.1f, .74f), P(1.1f, 1.6f)], cloth.Deep, .38f);
        g.Pane([P(-.2f, -1.6f), P(-.2f, -.3f), P(.2f, -.52f), P(.62f, -.98f), P(.62f, -1.6f)], cloth.Lit, .8f);
        // Light from behind catches the far edge.
        g.Pane([P(.1f, .97f), P(.5f, .8f), P(.9f, .95f), P(.9f, 1.5f), P(.1f, 1.5f)], cloth.Rim, .6f);
    }

    /// <summary>Cloth gathers at the crease and is drawn from there around the joint.</summary>
    void Folds(SKCanvas g, Cloth cloth)
    {
        if (bend < .3f || cloth.Smooth)
            return;
        Dot up = Unit(joint - start), low = Unit(end - joint), back = joint - across * (inner * Elbow * .45f);
        float wide = 7 + 6 * MathF.Min(1.4f, bend);
        g.Pane([Crease, Crease + low * wide, back + low * (wide * 1.3f)], cloth.Deep, .5f);
        g.Pane([Crease, Crease - up * wide, back - up * (wide * 1.1f)], cloth.Deep, .4f);
        g.Pane([back, joint + up * 4 - across * (inner * Elbow * 1.4f), back + low * wide], cloth.Lit, .55f);
    }

    float Elbow => (widths[1] + widths[2]) / 4;

    /// <summary>Where both inner edges meet.</summary>
    Dot Crease => joint + across * (inner * Elbow / MathF.Cos(MathF.Min(bend / 2, 1.2f)));

    static Dot Unit(Dot way) => way * (1 / MathF.Max(.01f, way.Length));
}

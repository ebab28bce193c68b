using System.Numerics;

namespace GlassTide;

/// <summary>A round stained-glass window that turns slowly: rings of triangular panes, from the first colour in the middle to the last at the rim.</summary>
public class RoseWindow : Widget
{
    const int Rings = 7, Spokes = 14;
    const float Seam = 0.6f;

    /// <summary>The corners on a window of radius 1, ring by ring.</summary>
    static readonly Vector2[] Corners = MakeCorners();

    [Required] public Colour[] Ramp { get; set; } = [];

    public float DegreesPerSecond { get; set; } = 1.2f;

    public override void Draw(QuadList quads)
    {
        float radius = Width / 2;
        var place = Matrix3x2.CreateScale(radius) * Matrix3x2.CreateRotation(float.DegreesToRadians((float)(Clock.RealNow * DegreesPerSecond % 360)));
        for (int ring = 0; ring < Rings; ring++)
            for (int spoke = 0; spoke < Spokes; spoke++)
            {
                Vector2 inner = At(ring, spoke), innerNext = At(ring, spoke + 1), outer = At(ring + 1, spoke), outerNext = At(ring + 1, spoke + 1);
                Pane(quads, inner, outer, outerNext, Tone(ring, 2 * spoke));
                if (ring > 0)
                    Pane(quads, inner, outerNext, innerNext, Tone(ring, 2 * spoke + 1));
            }

        Vector2 At(int ring, int spoke) => Vector2.Transform(Corners[ring * Spokes + spoke % Spokes], place);
    }

    /// <summary>A light triangle with the pane itself a little smaller on top: the rim that is left is the seam.</summary>
    void Pane(QuadList quads, Vector2 a, Vector2 b, Vector2 c, Colour glass)
    {
        Span<Vector2> noTexture = stackalloc Vector2[4];
        quads.Corners(null, [a, b, c, c], noTexture, Colour.Lerp(glass, Colour.White, 0.4f) * Colour);

        float sideA = Vector2.Distance(b, c), sideB = Vector2.Distance(a, c), sideC = Vector2.Distance(a, b), perimeter = sideA + sideB + sideC;
        var incentre = (a * sideA + b * sideB + c * sideC) / perimeter;
        float inradius = MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / perimeter;
        float shrink = Seam / inradius;
        var last = Vector2.Lerp(c, incentre, shrink);
        quads.Corners(null, [Vector2.Lerp(a, incentre, shrink), Vector2.Lerp(b, incentre, shrink), last, last], noTexture, glass * Colour);
    }

    /// <summary>Each pane takes one colour of the ramp, near that of its ring, and catches the light at a time of its own.</summary>
    Colour Tone(int ring, int pane)
    {
        float noise = MathF.Sin(ring * 91.7f + pane * 43.3f);
        int index = (int)MathF.Round((ring + noise * 0.8f) / (Rings - 1) * (Ramp.Length - 1));
        float light = 0.06f + 0.06f * MathF.Sin((float)(Clock.RealNow % 3600) * 1.4f + noise * 9);
        return Colour.Lerp(Ramp[Math.Clamp(index, 0, Ramp.Length - 1)], Colour.White, light);
    }

    static Vector2[] MakeCorners()
    {
        var corners = new Vector2[(Rings + 1) * Spokes];
        for (int i = 0; i < corners.Length; i++)
        {
            var (ring, spoke) = Math.DivRem(i, Spokes);
            float angle = (spoke - ring * 0.5f + 0.16f * MathF.Sin(i * 12.9f)) / Spokes * MathF.Tau;
            float distance = ring is 0 or Rings ? ring : ring + 0.2f * MathF.Sin(i * 78.2f);
            corners[i] = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance / Rings;
        }
        return corners;
    }
}

namespace GlassTide;

/// <summary>A crescent that is drawn from one tip to the other: the trace of a blade, a gust, a wave.</summary>
public sealed class GlassSlash : GlassFlourish
{
    const int Panes = 12;

    /// <summary>Degrees that it spans, half to each side of up; negative draws it the other way round.</summary>
    public float Arc = 150;

    /// <summary>Metres: of its outer edge, and across its middle.</summary>
    public float Radius = .6f, Width = .16f;

    private protected override void Draw(GlassBrush brush, float alpha, float breadth)
    {
        float span = Arc * Opened();
        for (int i = 0; i < Panes; i++)
        {
            float from = span * i / Panes - Arc / 2, to = span * (i + 1) / Panes - Arc / 2;
            // From the last colour at the tail to the first at the head, every other pane catching a little light.
            var colour = Colour.Lerp(Colour.Lerp(Colours[^1], Colours[0], i / (Panes - 1f)), Colour.White, i % 2 * .12f);
            brush.Pane([Point(from, Inner(i)), Point(from, Radius), Point(to, Radius), Point(to, Inner(i + 1))], colour.WithAlpha(colour.A * alpha));
            brush.Seam(Point(from, Radius), Point(to, Radius), Colour.White.WithAlpha(alpha), 2.6f);
        }

        float Inner(int pane) => Radius - Width * breadth * MathF.Sin(MathF.PI * pane / Panes);
    }
}

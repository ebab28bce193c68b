using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// The gauges over fighters' heads. They have an atlas of their own and are narrow enough for one page of it: only so does the GPU draw
/// all fighters' gauges at once.
/// </summary>
public sealed class ThinGauges : IKit
{
    const int Width = 26;

    public string Atlas => "gauges";

    public IEnumerable<KitSprite> Sprites(string top)
    {
        yield return Controls.GaugeFrame("gauge_thin_frame", Width, 8);
        yield return Controls.GaugeFill("gauge_thin_fill", Width, 8);

        // In the colours of the elements, 0 for none; the second kind is the time until the next turn.
        for (int i = 0; i <= 5; i++)
        {
            var colour = i == 0 ? Palette.Emerald : Palette.Elements[i - 1].Main;
            yield return new($"hpbar0{i}", Width, 8, g => Bar(g, 8, colour)) { Border = (9, 0, 9, 0) };
            yield return new($"attribute00{i}", Width, 5, g => Bar(g, 5, colour.Light(.35f))) { Border = (7, 0, 7, 0) };
        }
    }

    static void Bar(SKCanvas g, float height, SKColor colour)
    {
        var tube = Controls.Tube(Width, height);
        g.Pane(tube, colour);
        g.Inside(tube, () => g.Pane(Shape.Box(0, 0, Width, height * .45f), colour.Light(.55f), .8f));
    }
}

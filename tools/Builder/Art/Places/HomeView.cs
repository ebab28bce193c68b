using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>What the home screen opens to: the island across the water, and a window of light where the chosen pupil stands.</summary>
public sealed class HomeView : Place
{
    const float Horizon = 462;
    static readonly Dot Halo = (312, 234);

    public override string Id => "home";

    public override IEnumerable<PlaceLayer> Layers(Hour hour)
    {
        // Little but the sun's own panes is seen here. By day they are so pale that a white uniform would be lost before them.
        if (hour.Lamps == 0)
            hour = hour with { Sky = [hour.Sky[1], .. hour.Sky[3..], .. Hour.Night.Sky[4..6]] };
        yield return new(0, g => SkyAndSea(g, hour, Horizon, Halo, 23, 0, () =>
        {
            Glasswork.Cloud(g, 470, 150, 210, hour["#ffffff"], hour.Sky[4], 3, .85f);
            Glasswork.Cloud(g, -30, 372, 190, hour["#ffffff"], hour.Sky[4], 7, .85f);
            new Academy(hour).Draw(g, 532, Horizon, .98f);
        }));
        yield return new(.3f, g =>
        {
            g.Seam(Shape.Ring(Halo.X, Halo.Y, 186, 48), White, 3, .85f);
            g.Seam(Shape.Ring(Halo.X, Halo.Y, 199, 48), White, 1, .6f);
            for (int i = 0; i < 16; i++)
            {
                var at = Dot.Round(Halo.X, Halo.Y, 199, i * 22.5f + 11);
                Lights.Mote(g, at.X, at.Y, i % 4 == 0 ? 7 : 3.6f, i % 4 == 0 ? hour.Glow : White);
            }
        });
        yield return new(.8f, g =>
        {
            foreach (var (x, y, size) in new[] { (522f, 190f, 6f), (590f, 268f, 5f), (478f, 408f, 8f), (86f, 148f, 5f), (118f, 420f, 7f),
                (620f, 112f, 4f), (556f, 552f, 8f), (30f, 560f, 9f) })
                Lights.Mote(g, x, y, size, hour.Lamps > 0 ? Palette.Gold : hour.Sky[3]);
        });
    }

    public override Arena? Arena(Hour hour) => null;
}

/*
 * Paints one sheet to look over the places: Grid sets out a row for each place and a column for
 * each hour and calls the painter it is given, here Draw, which lays a place's layers over one
 * another with no drift.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Every place in every hour, its layers laid together.</summary>
sealed class PlaceBook : ISheet
{
    public string Name => "places";

    public SKImage Draw(string top) => Grid([.. PlaceMaker.All()], "bg_", Draw);

    /// <summary>A row for each place, a column for each hour, at half the size.</summary>
    public static SKImage Grid(Place[] places, string prefix, Action<SKCanvas, Place, Hour> draw)
    {
        const float Scale = .5f, Gap = 12;
        float w = Place.Width * Scale, h = Place.Height * Scale;
        return Picture.Draw(Gap + (w + Gap) * Hour.Day.Length, places.Length * (h + 34) + Gap, g =>
        {
            g.Pane(Shape.Box(0, 0, 4000, 9000), Palette.Night);
            for (int row = 0; row < places.Length; row++)
                for (int column = 0; column < Hour.Day.Length; column++)
                {
                    float x = Gap + column * (w + Gap), y = row * (h + 34) + 26;
                    g.Text($"{prefix}{places[row].Id}_{Hour.Day[column].Name}", x, y - 6, 14, White, SKTextAlign.Left);
                    // The clip is needed because layers reach 32 units past the picture on all
                    // sides; without it they would run over the label and into the neighbouring
                    // cells.
                    g.Inside(Shape.Box(x, y, w, h), () => g.At(x, y, () => draw(g, places[row], Hour.Day[column]), Scale));
                }
        });
    }

    public static void Draw(SKCanvas g, Place place, Hour hour)
    {
        foreach (var layer in place.Layers(hour))
            layer.Draw(g);
    }
}

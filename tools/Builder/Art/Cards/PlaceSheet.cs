/*
 * Draws a sheet with a small labelled picture of each entry in Places.All, going through the five
 * elements and the lights in turn.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The empty places of the cards, each in one light.</summary>
sealed class PlaceSheet : ISheet
{
    public string Name => "card_places";

    public SKImage Draw(string top)
    {
        var lights = Light.All(top).Values.ToList();
        // Eight columns by three rows hold exactly the 24 places; one more needs a fourth row
        // here.
        return Picture.Draw(8 * 220, 3 * 300, g =>
        {
            int i = 0;
            foreach (var (name, draw) in Places.All)
            {
                // At .36 a card of 600 by 800 becomes 216 by 288, which leaves a narrow gap in its
                // cell.
                g.At(i % 8 * 220, i / 8 * 300,
                    () => g.Inside(Shape.Box(0, 0, 600, 800), () => draw(new Scenery(g, Palette.Elements[i % 5], lights[i % lights.Count], i))), .36f);
                g.Text(name, i % 8 * 220 + 108, i / 8 * 300 + 280, 18, SKColors.White, outline: Palette.Night);
                i++;
            }
        }, 1);
    }
}

/*
 * Draws a contact sheet from the picture files of an earlier content build; it reads the card rows
 * only for their number, order and ids. Each card gets a cell of 308 x 500 with its _m picture,
 * its _s icon and its id.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>All cards as the last build made them, with their icons.</summary>
sealed class CardSheet : ISheet
{
    const int Columns = 9, Wide = 308, High = 500;

    public string Name => "cards";

    public SKImage Draw(string top)
    {
        var cards = Cards.All(top).ToList();
        // Rounds the rows up: 20 cards give (20 + 8) / 9 = 3 rows, 1500 high.
        return Picture.Draw(Math.Min(Columns, cards.Count) * Wide, (cards.Count + Columns - 1) / Columns * High, g =>
        {
            g.Clear(Palette.Night);
            for (int i = 0; i < cards.Count; i++)
            {
                // Integer division picks the row: card 10 stands at x = 312, y = 504.
                float x = i % Columns * Wide + 4, y = i / Columns * High + 4;
                Show(cards[i].Id + "_m", SKRect.Create(x, y, 300, 400));
                Show(cards[i].Id + "_s", SKRect.Create(x, y + 402, 88, 88));
                g.Text(cards[i].Id, x + 96, y + 440, 20, Palette.Mist, SKTextAlign.Left);
            }
            void Show(string name, SKRect at)
            {
                string file = Path.Combine(top, "build/content/bundles", name, name + ".webp");
                // One missing picture stops the whole sheet.
                using var picture = File.Exists(file)
                    ? SKImage.FromEncodedData(file)
                    : throw new ContentException($"{name} is not drawn yet: build the content first");
                g.DrawImage(picture, at, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
        }, 1);
    }
}

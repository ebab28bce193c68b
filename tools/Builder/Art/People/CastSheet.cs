/*
 * Draws an overview picture with a row for each person and a column for each mood in Mood.Talk,
 * labelled with the mood's name.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Everybody with all faces of talks.</summary>
sealed class CastSheet : ISheet
{
    /// <summary>
    /// The width is shared out among nine columns of 333.3. A tenth mood would have its middle at
    /// 3167, beyond the sheet.
    /// </summary>
    const float Width = 3000, Line = 420, Step = Width / 9;

    public string Name => "cast";

    public SKImage Draw(string top)
    {
        var people = new Cast(top).People.Values.ToList();
        return Picture.Draw(Width, people.Count * Line, g =>
        {
            for (int i = 0; i < people.Count; i++)
            {
                var person = people[i];
                float y = i * Line;
                g.Pane(Shape.Box(0, y, Width, Line), person.Element.Ramp[4].Mix(Palette.Sea, .4f));
                // The clip keeps a figure from spilling into the next row, and ends 4 short so
                // that a strip of the background stays free.
                g.Inside(Shape.Box(0, y, Width, Line - 4), () =>
                {
                    for (int n = 0; n < Mood.Talk.Length; n++)
                    {
                        var figure = new Figure(person, person.Standing(Mood.Talk[n]), Mood.All[Mood.Talk[n]]);
                        g.At(Step * (n + .5f), y + 240, () => g.Contour(2.6f, figure.Draw), .86f);
                        g.Text(Mood.Talk[n], Step * (n + .5f), y + 408, 18, SKColors.White, outline: Palette.Night);
                    }
                });
            }
        }, 1);
    }
}

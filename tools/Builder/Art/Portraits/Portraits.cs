/*
 * Makes one job per person who is not minor, each saving a cell picture of 222 by 232. Jobs only
 * describes the work; Draw runs when a job's callback is called with its folder.
 */
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// The large faces of the party list's cells: head and shoulders before a window in the element's colours, CharaFace_nagi_cell; and in
/// further outfits, CharaFace_nagi02_cell.
/// </summary>
sealed class Portraits : IMaker
{
    const float Width = 222, Height = 232, Cut = 15;

    static readonly string[] Sources =
        ["tools/Builder/Art/Core", "tools/Builder/Art/People", "tools/Builder/Art/Portraits", "tools/Builder/Art/Places/Glasswork.cs"];

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var person in new Cast(top).Looks.Values.Where(person => !person.Minor))
        {
            string name = person.Number == Person.FirstOutfit ? person.Id : person.Look, file = People.IconFile(name + "_cell");
            yield return new Job($"portraits/{name}", [file], Sources,
                folder => Picture.Save(Path.Combine(folder, file), Width, Height, g => Draw(g, person))) { Data = person.Source + person.Stand };
        }
    }

    static void Draw(SKCanvas g, Person person)
    {
        // Only the two upper corners are cut; the lower ones stay square.
        Dot[] edge = [(Cut, 0), (Width - Cut, 0), (Width, Cut), (Width, Height), (0, Height), (0, Cut)];
        var ramp = person.Element.Ramp;
        g.Inside(edge, () =>
        {
            // Tones run outwards through ramp entries 1 to 4: distance 124 with chance .5 gives 2
            // + 1 = 3. The clamp keeps entry 0 out of use, and the ramp needs at least five
            // entries.
            Glasswork.Window(g, (Width / 2, 104), [0, 50, 88, 124, 200], 13, 5,
                (distance, chance, _) => ramp[Math.Clamp((int)(distance / 62 + chance * 2), 1, 4)], seamAlpha: .55f);
            // The with expression copies the pose, so turning the head leaves person.Stand as it
            // was.
            g.At(Width / 2, 168, () => g.Contour(2.6f, new Figure(person, person.Stand with { Head = (12, 0, -3) }, Mood.All["normal"]).Draw), .72f);
            // The name stands here.
            g.Pane(Shape.Box(0, 168, Width, Height), Fill.Down(168, 222, Palette.Night.Fade(0), Palette.Night.Fade(.92f)));
        });
    }
}

/*
 * Draws one place, named in a text file, side by side at the chosen hours.
 */
using SkiaSharp;
namespace GlassTide.Builder.Art;
sealed class OneSheet : ISheet
{
    public string Name => "one";
    public SKImage Draw(string top)
    {
        string[] what = File.ReadAllText("/tmp/one.txt").Trim().Split(' ');
        var place = Places.All().First(p => p.Id == what[0]);
        // The second word may join several names, such as dusk,night; without it the whole Day is
        // drawn.
        var hours = what.Length > 1 ? Hour.Day.Where(h => what[1].Contains(h.Name)).ToArray() : Hour.Day;
        return Picture.Draw(1136 * hours.Length, 640, g => { for (int i = 0; i < hours.Length; i++) { g.Save(); g.Translate(i * 1136, 0); g.ClipRect(SKRect.Create(1136, 640)); PlaceSheet.Draw(g, place, hours[i]); g.Restore(); } }, hours.Length == 1 ? 1.3f : .85f);
    }
}

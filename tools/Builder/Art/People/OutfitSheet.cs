using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>Everybody who has several outfits: the first, then each other with some of its gestures.</summary>
sealed class OutfitSheet : ISheet
{
    const float Width = 500, Height = 600;

    static readonly string[] Faces = ["normal", "laugh", "think", "surprise"];

    public string Name => "outfits";

    public SKImage Draw(string top)
    {
        var cast = new Cast(top);
        var changed = cast.Looks.Values.Where(person => person.Number != Person.FirstOutfit).ToList();
        return Picture.Draw(Width * (1 + Faces.Length), Height * changed.Count, g =>
        {
            foreach (var (line, person) in changed.Index())
            {
                g.Pane(Shape.Box(0, line * Height, Width * (1 + Faces.Length), Height), person.Element.Ramp[4].Mix(Palette.Sea, .4f));
                Show(g, cast.People[person.Id], Faces[0], 0, line);
                foreach (var (i, face) in Faces.Index())
                    Show(g, person, face, i + 1, line);
            }
        }, 1);
    }

    static void Show(SKCanvas g, Person person, string face, int column, int line) =>
        g.Inside(Shape.Box(column * Width, line * Height, Width, Height - 4), () => g.At(Width * (column + .5f), line * Height + 266,
            () => g.Contour(2.6f, new Figure(person, person.Standing(face), Mood.All[face]).Draw), .93f));
}

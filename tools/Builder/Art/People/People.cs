using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Draws everybody with every face, nagi_smile, and an icon, CharaFace_nagi. Each picture is a bundle of its own: pages load a 2D
/// panel from the bundle of its name.
/// </summary>
sealed class People : IMaker
{
    public const int Width = 600, Height = 660;
    const int Scale = 2;
    const float Close = 1.13f;
    static readonly Dot Origin = (300, 308);

    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/People"];

    public IEnumerable<Job> Jobs(string top)
    {
        var cast = new Cast(top);
        foreach (var person in cast.People.Values)
        {
            foreach (string face in person.Minor ? [] : Mood.Talk)
            {
                string file = PortraitFile($"{person.Id}_{face}");
                var pose = person.Standing(face);
                yield return new Job($"people/{person.Id}_{face}", [file], Sources, folder =>
                {
                    using var portrait = Draw(person, pose, Mood.All[face]);
                    Picture.SaveWebp(Path.Combine(folder, file), portrait);
                }) { Data = person.Source + pose };
            }
            yield return new Job($"faces/{person.Id}", [IconFile(person.Id)], Sources, folder =>
                Picture.Save(Path.Combine(folder, IconFile(person.Id)), 96, 96, g => Icon(g,
                    person))) { Data = person.Source + person.Stand };
        }
    }

    public static string PortraitFile(string name) => $"bundles/{name}/{name}.webp";

    public static string IconFile(string id) => $"bundles/CharaFace_{id}/CharaFace_{id}.png";

    static SKImage Draw(Person person, Pose pose, Mood mood) => Picture.Draw(Width, Height, g =>
    {
        g.Translate(Origin.X, Origin.Y);
        g.Scale(Close);
        g.Contour(2.6f, new Figure(person, pose, mood).Draw);
    }, Scale);

    static void Icon(SKCanvas g, Person person)
    {
        IconPanes(g, person.Element.Ramp);
        g.At(48, 54, () => g.Contour(2.6f, new Figure(person, person.Stand with { Head = (15, 0, -4) },
            Mood.All["normal"]) { HeadOnly = true }.Draw), .38f);
    }

    /// <summary>The ground of an icon: panes in the colours of an element.</summary>
    public static void IconPanes(SKCanvas g, SKColor[] ramp)
    {
        g.Pane(Shape.Box(0, 0, 96, 96), ramp[2]);
        Dot middle = (58, 34);
        Dot[] rim = [(0, 0), (34, 0), (70, 0), (96, 0), (96, 40), (96, 96), (56, 96), (20, 96), (0, 96), (0, 50)];
        for (int i = 0; i < rim.Length; i++)
        {
            Dot a = rim[i], b = rim[(i + 1) % rim.Length];
            g.Pane([a, b, middle], ramp[1 + i * 3 % 4]);
            g.Seam(Shape.Smooth([a, middle], false), SKColors.White, .8f, .6f);
        }
    }
}

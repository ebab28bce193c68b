using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Draws everybody for home and talks into one bundle each, people_ID: a picture for every face, nagi_smile, and for those with open
/// eyes a patch with shut ones, nagi_smile_blink. Its "layout" tells in units (half pixels) where the patch lies and where the head
/// turns. Icons are bundles of their own, CharaFace_ID.
/// </summary>
sealed class People : IMaker
{
    public const int Width = 600, Height = 660;
    const int Scale = 2;
    const float Close = 1.13f;
    static readonly Dot Origin = (300, 308);
    static readonly SKRect Eyes = SKRect.Create(160, 130, 264, 112);

    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/People"];

    public IEnumerable<Job> Jobs(string top)
    {
        var cast = new Cast(top);
        foreach (var person in cast.People.Values)
        {
            foreach (string face in person.Minor ? [] : Mood.Talk)
            {
                string file = $"bundles/people_{person.Id}/{person.Id}_{face}";
                var mood = Mood.All[face];
                var pose = person.Standing(face);
                bool blinks = mood.Lids == Lids.Open;
                yield return new Job($"people/{person.Id}_{face}", blinks ? [$"{file}.webp", $"{file}_blink.webp"]
                    : [$"{file}.webp"], Sources, folder =>
                {
                    using var whole = Draw(person, pose, mood);
                    Picture.SaveWebp(Path.Combine(folder, $"{file}.webp"), whole);
                    if (!blinks)
                        return;
                    using var shut = Draw(person, pose, mood with { Lids = Lids.Lowered }, Eyes);
                    Picture.SaveWebp(Path.Combine(folder, $"{file}_blink.webp"), shut);
                }) { Data = person.Source + pose };
            }
            yield return new Job($"faces/{person.Id}", [IconFile(person.Id)], Sources, folder =>
                Picture.Save(Path.Combine(folder, IconFile(person.Id)), 96, 96, g => Icon(g,
                    person))) { Data = person.Source + person.Stand };
            if (!person.Minor)
                yield return new Job($"people/{person.Id}_layout", [$"bundles/people_{person.Id}/layout.json"],
                    ["tools/Builder/Art/People/People.cs"], folder =>
                    File.WriteAllText(Path.Combine(folder, $"bundles/people_{person.Id}/layout.json"), Layout.ToText()));
        }
    }

    public static string IconFile(string id) => $"bundles/CharaFace_{id}/CharaFace_{id}.png";

    static Json Layout => new()
    {
        ["width"] = Width,
        ["height"] = Height,
        ["neck"] = Json.Array(Origin.X, Origin.Y - 29 * Close),
        ["blink"] = Json.Array(Eyes.Left, Eyes.Top, Eyes.Width, Eyes.Height),
    };

    static SKImage Draw(Person person, Pose pose, Mood mood, SKRect? part = null)
    {
        var view = part ?? SKRect.Create(Width, Height);
        return Picture.Draw(view.Width, view.Height, g =>
        {
            g.Translate(Origin.X - view.Left, Origin.Y - view.Top);
            g.Scale(Close);
            g.Contour(2.6f, new Figure(person, pose, mood).Draw);
        }, Scale);
    }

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

using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Draws everybody for home and talks, people/ID_FACE.webp, with the same place cut out with shut eyes, people/ID_FACE_blink.webp.
/// people/people.json tells where the patch lies and where the head turns. Icons become the sprites CharaFace_ID.
/// </summary>
sealed class People : IMaker
{
    const int Width = 600, Height = 660, Scale = 2;
    static readonly Dot Origin = (300, 264);
    static readonly SKRect Eyes = SKRect.Create(186, 112, 220, 92);

    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/People"];

    public IEnumerable<Job> Jobs(string top)
    {
        var cast = new Cast(top);
        foreach (var person in cast.People.Values)
        {
            string data = person.Source + person.Stand;
            foreach (string face in person.Minor ? [] : Mood.Talk)
            {
                string file = $"people/{person.Id}_{face}";
                var mood = Mood.All[face];
                bool blinks = mood.Lids == Lids.Open;
                yield return new Job(file, blinks ? [$"{file}.webp", $"{file}_blink.webp"] : [$"{file}.webp"], Sources, folder =>
                {
                    using var whole = Draw(person, mood);
                    Picture.SaveWebp(Path.Combine(folder, $"{file}.webp"), whole);
                    if (!blinks)
                        return;
                    using var shut = Draw(person, mood with { Lids = Lids.Lowered }, Eyes);
                    Picture.SaveWebp(Path.Combine(folder, $"{file}_blink.webp"), shut);
                }) { Data = data };
            }
            string icon = $"CharaFace_{person.Id}";
            yield return new Job($"faces/{person.Id}", AtlasSprite.Results("faces", icon), Sources, folder =>
            {
                using var picture = Picture.Draw(96, 96, g => Icon(g, person));
                AtlasSprite.Save(folder, "faces", icon, picture);
            }) { Data = data };
        }
        yield return new Job("people/people.json", ["people/people.json"], ["tools/Builder/Art/People/People.cs"], folder =>
            File.WriteAllText(Path.Combine(folder, "people/people.json"), new Json
            {
                ["width"] = Width, ["height"] = Height,
                ["neck"] = Json.Array(Origin.X, Origin.Y - 34),
                ["blink"] = Json.Array(Eyes.Left, Eyes.Top, Eyes.Width, Eyes.Height),
            }.ToText()));
    }

    static SKImage Draw(Person person, Mood mood, SKRect? part = null)
    {
        var view = part ?? SKRect.Create(Width, Height);
        return Picture.Draw(view.Width, view.Height, g =>
        {
            g.Translate(Origin.X - view.Left, Origin.Y - view.Top);
            g.Contour(2.6f, new Figure(person, person.Stand, mood).Draw);
        }, Scale);
    }

    /// <summary>A head before panes of its own element.</summary>
    public static void Icon(SKCanvas g, Person person)
    {
        var ramp = person.Element.Ramp;
        g.Pane(Shape.Box(0, 0, 96, 96), ramp[2]);
        Dot middle = (58, 34);
        Dot[] rim = [(0, 0), (34, 0), (70, 0), (96, 0), (96, 40), (96, 96), (56, 96), (20, 96), (0, 96), (0, 50)];
        for (int i = 0; i < rim.Length; i++)
        {
            Dot a = rim[i], b = rim[(i + 1) % rim.Length];
            g.Pane([a, b, middle], ramp[1 + i * 3 % 4]);
            g.Seam(Shape.Smooth([a, middle], false), SKColors.White, .8f, .6f);
        }
        g.At(48, 54, () => g.Contour(2.6f, new Figure(person, person.Stand with { Head = (15, 0, -4) }, Mood.All["normal"]) { HeadOnly = true }.Draw), .38f);
    }
}

namespace GlassTide.Builder.Art;

/// <summary>The helpers that are no people: their icons, and how talks show them, sitting on the edge of the text window.</summary>
sealed class CreatureIcons : IMaker
{
    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/Cards", "tools/Builder/Art/People/People.cs"];

    /// <summary>y: where they sit or fly; the text window ends at about 460.</summary>
    static readonly (string Name, string Thing, float Y, float Scale)[] Portraits =
        [("sc_sumi_normal", "cat", 466, 1.05f), ("sc_sumi_curled", "curled", 466, 1.1f),
            ("sc_tegami_normal", "gull", 152, .6f), ("sc_mayo_normal", "mayo", 410, .8f)];

    public IEnumerable<Job> Jobs(string top) => Icons().Concat(Portraits.Select(portrait =>
    {
        string file = People.PortraitFile(portrait.Name);
        return new Job($"people/{portrait.Name}", [file], Sources, folder =>
        {
            using var picture = Picture.Draw(People.Width, People.Height, g => g.At(People.Width / 2f, portrait.Y, () =>
                g.Contour(2.6f, Things.All[portrait.Thing]), portrait.Scale));
            Picture.SaveWebp(Path.Combine(folder, file), picture);
        });
    }));

    static IEnumerable<Job> Icons() => new (string Id, Element Element, string Thing, float X, float Y, float Scale)[]
    {
        ("sc_sumi", Palette.Darkness, "cat", 48, 132, .5f), ("sc_tegami", Palette.Light, "gull", 84, 56, .46f),
        ("sc_mayo", Palette.Spirit, "mayo", 48, 56, .36f),
    }.Select(icon => new Job($"faces/{icon.Id}", [People.IconFile(icon.Id)], Sources, folder =>
        Picture.Save(Path.Combine(folder, People.IconFile(icon.Id)), 96, 96, g =>
        {
            People.IconPanes(g, icon.Element.Ramp);
            g.At(icon.X, icon.Y, () => g.Contour(2.6f, Things.All[icon.Thing]), icon.Scale);
        })));
}

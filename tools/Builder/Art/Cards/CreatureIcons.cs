namespace GlassTide.Builder.Art;

/// <summary>Icons of the helpers that are no people.</summary>
sealed class CreatureIcons : IMaker
{
    public IEnumerable<Job> Jobs(string top) => new (string Id, Element Element, string Thing, float X, float Y, float Scale)[]
    {
        ("sc_sumi", Palette.Darkness, "cat", 48, 132, .5f), ("sc_tegami", Palette.Light, "gull", 84, 56, .46f), ("sc_mayo", Palette.Spirit, "mayo", 48, 56, .36f),
    }.Select(icon => new Job($"faces/{icon.Id}", [People.IconFile(icon.Id)], ["tools/Builder/Art/Core", "tools/Builder/Art/Cards", "tools/Builder/Art/People/People.cs"], folder =>
        Picture.Save(Path.Combine(folder, People.IconFile(icon.Id)), 96, 96, g =>
        {
            People.IconPanes(g, icon.Element.Ramp);
            g.At(icon.X, icon.Y, () => g.Contour(2.6f, Things.All[icon.Thing]), icon.Scale);
        })));
}

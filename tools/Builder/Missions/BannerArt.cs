using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>The picture of a chapter or a banner: a strip of its place, with people at the right and, on a banner, shade under the words.</summary>
sealed record BannerArt(string PlaceName, Person[] People, string MoodName, SKColor Shade, bool IsChapter)
{
    public const float Width = 452, BannerHeight = 112, ChapterHeight = 160;

    static readonly Dictionary<string, SKColor> Shades = new()
    {
        ["tide"] = Palette.Tide, ["magic"] = Palette.Magic.Main, ["military"] = Palette.Military.Main, ["spirit"] = Palette.Spirit.Main,
        ["darkness"] = Palette.Darkness.Main,
    };

    float Height => IsChapter ? ChapterHeight : BannerHeight;

    /// <summary>Changes whenever the picture would.</summary>
    public string Key => $"{PlaceName} {MoodName} {Shade} {IsChapter} {string.Concat(People.Select(person => person.Source))}";

    /// <param name="row">The entry's line in the file of looks, if it has one.</param>
    public static BannerArt Read(Row? row, Cast cast, string place, bool isChapter)
    {
        place = row?.Get("place") is { Length: > 0 } ? row.Pick("place", PlaceMaker.ByName.Keys) : place == "" ? "area_pier_dusk" : place;
        if (row == null)
            return new(place, [cast.People["sorane"]], "smile", Palette.Tide, isChapter);
        string mood = row.Get("mood", "smile");
        row.Pick("mood", Mood.All, mood);
        Person[] people = [.. row.Get("cast", "sorane").Split(' ').Select(id => row.Pick("cast", cast.People, id))];
        return new(place, people, mood, row.Pick("colour", Shades, row.Get("colour", "tide")), isChapter);
    }

    public void Save(string file)
    {
        using var picture = Picture.Draw(Width, Height, Draw);
        Picture.SaveWebp(file, picture);
    }

    void Draw(SKCanvas g)
    {
        const float cut = 12;
        Dot[] edge = [(cut, 0), (Width - cut, 0), (Width, cut), (Width, Height), (0, Height), (0, cut)];
        g.Inside(edge, () =>
        {
            DrawPlace(g);
            if (!IsChapter)
            {
                var dark = Shade.Deep(.62f);
                g.Pane(Shape.Box(0, 0, Width, Height), Fill.Along((0, 0), (Width, 0), (0, dark.Fade(.88f)), (.45f, dark.Fade(.55f)), (.8f, dark.Fade(0))));
            }
            foreach (var (index, person) in People.Index().Reverse())
            {
                float x = IsChapter ? 272 + index * 112 : 388;
                float y = IsChapter ? 150 + index * 6 : 112;
                g.At(x, y, () => g.Contour(3.4f, new Art.Figure(person, person.Stand, Mood.All[MoodName]).Draw), IsChapter ? .64f - index * .05f : .47f);
            }
        });
    }

    void DrawPlace(SKCanvas g)
    {
        const float scale = .44f;
        var (place, hour) = PlaceMaker.ByName[PlaceName];
        g.At((Width - Place.Width * scale) / 2, (Height - Place.Height * scale) / 2 + 14, () =>
        {
            foreach (var layer in place.Layers(hour))
                layer.Draw(g);
        }, scale);
    }
}

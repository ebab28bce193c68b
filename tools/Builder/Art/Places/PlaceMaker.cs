using System.Runtime.InteropServices;
using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// Makes a bundle of every place in every hour: the layers as pictures, and a list that tells where each lies and how it
/// drifts.
/// </summary>
sealed class PlaceMaker : IMaker
{
    /// <summary>Pixels a unit: large soft panes need no more.</summary>
    const float Scale = 1.6f;

    public static IEnumerable<Place> All() => typeof(Place).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Place))).Select(type => (Place)Activator.CreateInstance(type)!)
        .OrderBy(place => place.Id, StringComparer.Ordinal);

    /// <summary>Every place in every hour, by the name that quests and events have for it: "area_pier_dusk".</summary>
    public static readonly Dictionary<string, (Place Place, Hour Hour)> ByName =
        All().SelectMany(place => Hour.Day.Select(hour => (place, hour))).ToDictionary(pair => $"{pair.place.Id}_{pair.hour.Name}");

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var place in All())
            foreach (var hour in Hour.Day)
            {
                string name = $"bg_{place.Id}_{hour.Name}";
                int count = place.Layers(hour).Count();
                string[] results = [$"bundles/{name}/{name}.json", .. Enumerable.Range(1,
                    count).Select(i => $"bundles/{name}/{name}_{i}.webp")];
                yield return new Job($"places/{name}", results, ["tools/Builder/Art/Core", "tools/Builder/Art/Places"],
                    folder => Draw(place, hour, folder, results));
            }
    }

    static void Draw(Place place, Hour hour, string folder, string[] results)
    {
        var list = Json.Array();
        int i = 0;
        foreach (var layer in place.Layers(hour))
        {
            using var whole = Picture.Draw(Place.Width + 2 * Place.Over, Place.Height + 2 * Place.Over, g =>
            {
                g.Translate(Place.Over, Place.Over);
                layer.Draw(g);
            }, Scale);
            var used = Used(whole);
            using var cut = whole.Subset(used);
            using var picture = WithoutSeams(cut) ?? cut;
            Picture.SaveWebp(Path.Combine(folder, results[++i]), picture, 92);
            list.Add(new Json
            {
                ["picture"] = Path.GetFileNameWithoutExtension(results[i]),
                ["rect"] = Json.Array(used.Left / Scale - Place.Over, used.Top / Scale - Place.Over, used.Width / Scale,
                    used.Height / Scale),
                ["drift"] = layer.Drift,
            });
        }
        File.WriteAllText(Path.Combine(folder, results[0]), new Json { ["layers"] = list }.ToText());
    }

    /// <summary>
    /// An opaque copy of a layer that covers everything; null for one with holes. Between its panes the smoothed edges let a little
    /// through, and to decode that transparency takes longer than the picture itself.
    /// </summary>
    static SKImage? WithoutSeams(SKImage image)
    {
        const uint HalfSeen = 128, Opaque = 255u << 24;
        // Not premultiplied: a seam takes the colour of its panes.
        var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var copy = new SKBitmap(info);
        image.ReadPixels(info, copy.GetPixels(), info.RowBytes, 0, 0);
        foreach (ref uint pixel in MemoryMarshal.Cast<byte, uint>(copy.GetPixelSpan()))
        {
            if (pixel >> 24 < HalfSeen)
                return null;
            pixel |= Opaque;
        }
        return SKImage.FromPixelCopy(info, copy.GetPixels());
    }

    /// <summary>The part of a layer that holds anything: near layers are mostly air.</summary>
    static SKRectI Used(SKImage image)
    {
        using var pixels = image.PeekPixels();
        var all = pixels.GetPixelSpan<uint>();
        int left = image.Width, top = image.Height, right = 0, bottom = 0;
        for (int y = 0; y < image.Height; y++)
        {
            var line = all.Slice(y * image.Width, image.Width);
            int first = line.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            (left, top, bottom) = (Math.Min(left, first), Math.Min(top, y), y + 1);
            right = Math.Max(right, line.LastIndexOfAnyExcept(0u) + 1);
        }
        return new SKRectI(left, top, right, bottom);
    }
}

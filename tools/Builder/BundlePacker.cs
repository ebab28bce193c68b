using System.IO.Compression;
using System.Xml.Linq;

namespace GlassTide.Builder;

/// <summary>
/// Packs what the game loads by name and at need: card pictures, figures, voices. A maker writes its pieces to
/// <code>bundles/BUNDLE/ASSET.ending</code>
/// and finds them in AssetBundles/bundle.bundle, the name in small letters. A bundle with one asset is called like the asset:
/// bundles/dorm/dorm.json. With several, the one called like the bundle is the main asset. Pieces written by hand lie in
/// content/bundles/ and join the drawn ones.
/// </summary>
sealed class BundlePacker : IPacker
{
    /// <summary>What an asset is, by its ending; a scene and a template tell by their first element.</summary>
    static readonly (string Ending, string Type)[] Types =
    [
        (SoundBank.Ending, "sound"), (".png", "texture"), (".jpg", "texture"), (".webp", "texture"), (".glb", "model"),
        (".animator.json", "animator"), (".json", "text"), (".txt", "text"), (".xml", "scene or template"),
    ];

    public Stage Stage => Stage.Pack;

    public IEnumerable<Job> Jobs(string top, IReadOnlyList<Job> earlier)
    {
        var files = earlier.SelectMany(job => job.Results).Where(result => result.StartsWith("bundles/", StringComparison.Ordinal));
        var bundles = files.GroupBy(file => file.Split('/')[1]).ToList();
        if (bundles.GroupBy(bundle => bundle.Key.ToLowerInvariant()).FirstOrDefault(group => group.Count() > 1) is { } same)
            throw new ContentException($"The bundles {string.Join(" and ", same.Select(bundle => bundle.Key))} would be one file: rename one of them");
        return bundles.Select(bundle => Packing(top, bundle.Key, bundle));
    }

    /// <summary>The job that makes a bundle of results of the drawing stage.</summary>
    internal static Job Packing(string top, string name, IEnumerable<string> files)
    {
        string[] inputs = [.. files.Order(StringComparer.Ordinal).Select(file => "build/content/" + file)];
        string result = $"AssetBundles/{Bundle.FileName(name)}";
        return new Job($"AssetBundles/{name}", [result], [.. inputs, "tools/Builder/BundlePacker.cs"],
            folder => Pack(name, inputs.Select(file => Path.Combine(top, file)), Path.Combine(folder, result)))
        {
            Stage = Stage.Pack,
        };
    }

    internal static void Pack(string name, IEnumerable<string> files, string target)
    {
        var assets = files.Select(file => (File: file, Asset: Describe(file))).ToList();
        string main = (assets.Find(pair => pair.Asset.GetText("name") == name).Asset ?? assets[0].Asset).GetText("name");
        using var zip = new ZipArchive(File.Create(target), ZipArchiveMode.Create);
        var manifest = new Json { ["name"] = name, ["main"] = main, ["assets"] = Json.Array(assets.Select(pair => pair.Asset)) };
        zip.Add("manifest.json", manifest.ToUtf8());
        foreach (var (file, asset) in assets)
            zip.Add(asset.GetText("file"), File.ReadAllBytes(file));
    }

    static Json Describe(string path)
    {
        string file = Path.GetFileName(path);
        var (ending, type) = Types.FirstOrDefault(type => file.EndsWith(type.Ending, StringComparison.Ordinal));
        if (ending == null)
            throw new ContentException($"{path} is nothing that a bundle can hold: {string.Join(", ", Types.Select(type => type.Ending))}");
        if (ending == ".xml")
            type = XDocument.Load(FileAddress.Of(path)).Root!.Name.LocalName;
        return new Json { ["name"] = file[..^ending.Length], ["type"] = type, ["file"] = file };
    }
}

static class ZipWriting
{
    static readonly string[] Packed = [".png", ".jpg", ".webp", ".bytes"];

    /// <summary>Adds a file; what is packed already is not packed again, which reads faster.</summary>
    public static void Add(this ZipArchive zip, string name, ReadOnlySpan<byte> bytes)
    {
        var entry = zip.CreateEntry(name, Packed.Contains(Path.GetExtension(name)) ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
        entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero); // the same content makes the same file
        using var stream = entry.Open();
        stream.Write(bytes);
    }
}

using System.Collections.Concurrent;
using System.IO.Compression;
using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A file of sprites that are seen together. While it is open, <see cref="Sprites"/> finds them by name. Each of its pages takes
/// memory only once a sprite on it is drawn.
/// </summary>
public sealed class Atlas
{
    static readonly Dictionary<string, Lazy<Content>> Ahead = [];
    static readonly ConcurrentDictionary<(string File, long Length, DateTime Written), Content> Decoded = [];

    readonly List<SpritePicture> pictures = [];
    readonly List<Texture> pages = [];

    Atlas(string file) => Name = Path.GetFileNameWithoutExtension(file);

    public string Name { get; }

    /// <summary>Reads it inside the call: its sprites are there at once.</summary>
    public static Atlas Load(string file)
    {
        var atlas = new Atlas(file);
        atlas.Show(Ahead.Remove(file, out var content) ? content.Value : Read(file));
        return atlas;
    }

    /// <summary>Begins to read what <see cref="Load"/> will ask for: the window takes its time to open.</summary>
    /// <param name="pages">Decodes the pages, too, since all of them will be drawn at once.</param>
    public static void ReadAhead(string file, bool pages = false) => Ahead[file] = Background.Ahead(() =>
    {
        var content = Read(file);
        if (pages)
            Parallel.ForEach(content.Pages, static page => _ = page.Pixels.Value);
        return content;
    });

    /// <summary>What is in a file, without opening it: for the checker.</summary>
    public static List<string> NamesIn(string file)
    {
        using var zip = ZipFile.OpenRead(file);
        return [.. Json.Parse(zip.ReadAll("index.json"))!.GetArray("sprites")!.Items.Select(sprite => sprite.GetText("name"))];
    }

    /// <summary>Takes its sprites away; a widget that still names one draws nothing.</summary>
    public void Close()
    {
        pictures.ForEach(Sprites.Remove);
        pages.ForEach(page => page.Release());
        pictures.Clear();
        pages.Clear();
    }

    void Show(Content read)
    {
        foreach (var (width, height, pixels) in read.Pages)
            pages.Add(Texture.Later($"{Name}/{pages.Count}", width, height, pixels));
        foreach (var sprite in read.Index.GetArray("sprites")!.Items)
        {
            float[] rect = Numbers(sprite, "rect"), border = Numbers(sprite, "border");
            float margin = (float)sprite.GetNumber("margin");
            var page = pages[(int)sprite.GetLong("page")];
            var uv = new Vector4(rect[0] / page.Width, rect[1] / page.Height, (rect[0] + rect[2]) / page.Width, (rect[1] + rect[3]) / page.Height);
            var picture = new SpritePicture(sprite.GetText("name"), page, uv, rect[2] / 2 - margin * 2, rect[3] / 2 - margin * 2, new Vector4(border), margin);
            pictures.Add(picture);
            Sprites.Add(picture);
        }
    }

    static float[] Numbers(Json json, string key) => [.. json.GetArray(key)!.Items.Select(item => (float)item.Number)];

    static Content Read(string file)
    {
        if (!DecodeCache.IsOn)
            return Decode(file);
        var info = new FileInfo(file);
        return Decoded.GetOrAdd((file, info.Length, info.LastWriteTimeUtc), static key => Decode(key.File));
    }

    static Content Decode(string file)
    {
        using var zip = ZipFile.OpenRead(file);
        var index = Json.Parse(zip.ReadAll("index.json")) ?? throw new InvalidDataException($"{file} has no readable index: build the content anew");
        return new Content(index, [.. index.GetArray("pages")!.Items.Select((size, page) =>
        {
            byte[] png = zip.ReadAll($"{page}.png");
            return new Page((int)size.GetLong("width"), (int)size.GetLong("height"),
                new(() => Pixels.Decode(png) ?? throw new InvalidDataException($"{file}: page {page} is damaged")));
        })]);
    }

    sealed record Content(Json Index, Page[] Pages);

    sealed record Page(int Width, int Height, Lazy<Pixels> Pixels);
}

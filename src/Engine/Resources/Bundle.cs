using System.IO.Compression;
using System.Text;

namespace GlassTide.Engine;

/// <summary>
/// A file of assets, found by name and type. What was read from it stays good after it is closed: a texture belongs to whoever got
/// it, and goes when he releases it or nobody refers to it any more.
/// </summary>
public sealed class Bundle
{
    public const string Ending = ".bundle";

    static readonly Dictionary<string, Lazy<Bundle>> Ahead = [];

    ZipArchive? zip; // null once closed
    readonly List<Asset> assets;
    readonly Dictionary<(Asset, AssetReader), object> loaded = [];

    // Whatever has the main asset's name is decoded while the bundle opens: most bundles are opened for nothing else.
    readonly Dictionary<(Asset, AssetReader), object> ready = [];

    Bundle(ZipArchive zip, Json manifest)
    {
        this.zip = zip;
        (Name, MainName) = (manifest.GetText("name"), manifest.GetText("main"));
        assets = [.. manifest.GetArray("assets")!.Items.Select(asset => new Asset(asset.GetText("name"), asset.GetText("type"), asset.GetText("file")))];
    }

    public string Name { get; }
    public string MainName { get; }
    public bool IsClosed => zip == null;

    public static string FileName(string name) => name.ToLowerInvariant() + Ending;

    /// <summary>Opens it beside the frame loop. A file that is not there returns null at once.</summary>
    public static Request<Bundle> Open(string file)
    {
        if (File.Exists(file))
            return Open(Path.GetFileName(file), () => file);
        Log.WarnOnce($"There is no bundle {file}");
        return new Request<Bundle> { IsDone = true };
    }

    /// <summary>The same for a file that has yet to be made: <paramref name="find"/>, too, runs beside the frame loop. It returns null for none.</summary>
    public static Request<Bundle> Open(string name, Func<string?> find)
    {
        Texture.FreeForgotten();
        if (Ahead.Remove(name, out var ahead) && Background.IsDone(ahead))
        {
            ahead.Value.OfferNamed(ahead.Value.zip!, true);
            return new Request<Bundle> { Result = ahead.Value, IsDone = true };
        }
        return Background.Run(name, () => ahead?.Value ?? (find() is { } file ? Read(file, withAll: false) : null),
            bundle => bundle?.OfferNamed(bundle.zip!, true));
    }

    /// <summary>
    /// Begins to read a file that is sure to be needed. The first to open a bundle by that file's bare name gets it, and waits no frame
    /// if it has been read by then.
    /// </summary>
    /// <param name="withAll">Decodes all that it holds, not only what most ask for.</param>
    public static void ReadAhead(string file, bool withAll = false)
    {
        if (!Ahead.ContainsKey(Path.GetFileName(file)))
            Ahead[Path.GetFileName(file)] = Background.Ahead(() => Read(file, withAll));
    }

    /// <summary>Whether it has an asset of that name that can be read as a T.</summary>
    public bool Has<T>(string name) where T : class => Entry<T>(name) != null;

    /// <summary>The asset of that name as a T, read inside the call; null, and a line in the log, if it has none.</summary>
    public T? Get<T>(string name) where T : class => Find<T>(name) is { } entry ? Get(entry) as T : null;

    /// <summary>Like <see cref="Get"/>, but the reading is done beside the frame loop.</summary>
    public Request<T> Load<T>(string name) where T : class
    {
        var request = new Request<T>();
        if (Find<T>(name) is not { } entry || (request.Result = (Kept(entry) ?? Ready(entry)) as T) != null)
        {
            request.IsDone = true;
            return request;
        }
        var source = zip!;
        Background.Run($"{Name}/{name}", () => Decode(source, entry), raw =>
        {
            // Closed meanwhile by an asker who has gone: its templates are no longer on offer, and nothing is damaged.
            if (!IsClosed || entry.Asset.Type != "template")
                request.Result = (Kept(entry) ?? Make(entry, raw)) as T;
            request.IsDone = true;
        });
        return request;
    }

    /// <summary>Gives the file's memory back. Scenes in it can no longer be loaded; what was read stays.</summary>
    public void Close()
    {
        if (zip == null)
            return;
        OfferNamed(zip, false);
        zip = null; // not disposed: a load may still be reading
        loaded.Clear();
        ready.Clear();
    }

    static Bundle Read(string file, bool withAll)
    {
        var zip = new ZipArchive(new MemoryStream(File.ReadAllBytes(file)));
        var bundle = new Bundle(zip, Json.Parse(zip.ReadAll("manifest.json")) ?? throw new InvalidDataException("its manifest is no JSON text"));
        if (withAll)
            Parallel.ForEach(bundle.assets, Take); // a place has several large pictures
        else
            bundle.assets.ForEach(Take);
        return bundle;

        void Take(Asset asset)
        {
            if (AssetTypes.Find(typeof(object), asset.Type) is not { } reader || !(withAll || reader.Offer != null || asset.Name == bundle.MainName)
                || Decode(zip, (asset, reader)) is not { } raw)
                return;
            lock (bundle)
                (reader.Offer != null ? bundle.loaded : bundle.ready)[(asset, reader)] = raw;
        }
    }

    (Asset, AssetReader)? Entry<T>(string name)
    {
        if (!IsClosed)
            foreach (var asset in assets)
                if (asset.Name == name && AssetTypes.Find(typeof(T), asset.Type) is { } reader)
                    return (asset, reader);
        return null;
    }

    (Asset Asset, AssetReader)? Find<T>(string name)
    {
        if (Entry<T>(name) is { } entry)
            return entry;
        string held = IsClosed ? "it is closed" : $"only {string.Join(", ", assets.Select(asset => $"{asset.Name} ({asset.Type})"))}";
        Log.WarnOnce($"The bundle {Name} has no {typeof(T).Name} \"{name}\": {held}");
        return null;
    }

    object? Get((Asset, AssetReader) entry) => Kept(entry) ?? Ready(entry) ?? Make(entry, Decode(zip!, entry));

    object? Kept((Asset Asset, AssetReader Reader) entry) => loaded.GetValueOrDefault(entry) switch
    {
        Texture texture => texture.IsFreed ? null : texture.Hold(),
        Destroyable destroyable => destroyable == null ? null : destroyable,
        // Read while the bundle opened, and asked for only now: it takes along what it needs of the bundle.
        { } named when entry.Reader.Offer != null => entry.Reader.Make(entry.Asset.Name, named),
        var other => other,
    };

    object? Ready((Asset, AssetReader) entry) => ready.Remove(entry, out object? raw) ? Make(entry, raw) : null;

    static object? Decode(ZipArchive zip, (Asset Asset, AssetReader Reader) entry)
    {
        byte[] bytes;
        lock (zip)
            bytes = zip.ReadAll(entry.Asset.File);
        return entry.Reader.Decode(entry.Asset.Name, bytes);
    }

    object? Make((Asset Asset, AssetReader Reader) entry, object? raw)
    {
        var made = raw == null ? null : entry.Reader.Make(entry.Asset.Name, raw);
        if (made == null)
            Log.Error($"{entry.Asset.File} in the bundle {Name} cannot be read as {entry.Reader.Type.Name}: it is damaged");
        else if (!IsClosed)
            loaded[entry] = made;
        return made;
    }

    /// <summary>What scene files may name: scenes, templates, models and the like.</summary>
    void OfferNamed(ZipArchive zip, bool isOpen)
    {
        foreach (var ((asset, reader), made) in loaded)
            reader.Offer?.Invoke(asset.Name, made, isOpen);
        foreach (var asset in assets)
        {
            string path = $"{asset.Type}s/{asset.Name}.xml";
            if (asset.Type is not ("scene" or "template"))
                continue;
            if (isOpen)
                SceneFiles.Offer(path, Encoding.UTF8.GetString(zip.ReadAll(asset.File)));
            else
                SceneFiles.Withdraw(path);
        }
    }

    sealed record Asset(string Name, string Type, string File);
}

using System.Text;

namespace GlassTide.Engine;

/// <summary>How the bytes in a bundle become objects. Each kind of asset registers its reader here.</summary>
public static class AssetTypes
{
    static readonly List<AssetReader> Readers = [];

    static AssetTypes()
    {
        Add("texture", (_, bytes) => Pixels.Decode(bytes), (name, pixels) => pixels.ToTexture(name));
        Add("template", (_, bytes) => bytes, (name, _) => SceneFiles.Template(name)); // the open bundle offers its text
        Add("sound", (name, bytes) => SoundBank.Read(name, bytes), (_, bank) => bank);
        Add("text", (_, bytes) => Encoding.UTF8.GetString(bytes), (_, text) => text);
        Add("text", (_, bytes) => Json.Parse(bytes), (_, json) => json);
        Add("model", (name, bytes) => Model.Read(name, bytes), Model.Library);
        Add("animator", (name, bytes) => AnimatorController.Read(name, Encoding.UTF8.GetString(bytes)),
            AnimatorController.Library, controller => controller.Bind());
    }

    /// <summary>
    /// Lets bundles answer a <typeparamref name="T"/> from assets of that kind. <paramref name="decode"/> runs beside the frame
    /// loop, <paramref name="make"/> on the main thread; both may return null for what they cannot read.
    /// </summary>
    public static void Add<TRaw, T>(string kind, Func<string, byte[], TRaw?> decode, Func<string, TRaw, T?> make) where TRaw : class where T : class =>
        Readers.Add(new AssetReader(typeof(T), kind, decode, (name, raw) => make(name, (TRaw)raw), null));

    /// <summary>
    /// For assets that scene files and other assets name: they are read as soon as their bundle opens,
    /// and found in the library while it is open.
    /// <paramref name="taken"/> sees those that are asked for.
    /// </summary>
    public static void Add<T>(string kind, Func<string, byte[], T> read, Library<T> library, Func<T, T>? taken = null) where T : class =>
        Readers.Add(new AssetReader(typeof(T), kind, read, (_, made) => taken == null ? made : taken((T)made), (name, made, isOpen) =>
        {
            if (isOpen)
                library.Add(name, (T)made);
            else
                library.Remove(name, (T)made);
        }));

    /// <summary>The first reader that makes such an object of such an asset; "any" is <see cref="object"/>.</summary>
    internal static AssetReader? Find(Type type, string kind) => Readers.Find(reader => reader.Kind == kind && type.IsAssignableFrom(reader.Type));
}

sealed record AssetReader(Type Type, string Kind,
    Func<string, byte[], object?> Decode, Func<string, object, object?> Make, Action<string, object, bool>? Offer);

using System.Numerics;

namespace GlassTide.Engine;

/// <summary>One picture of an atlas.</summary>
/// <param name="Uv">Left, top, right, bottom in the texture, 0 to 1, with the margin.</param>
/// <param name="Width">Width in units, without the margin: atlases hold two pixels a unit.</param>
/// <param name="Border">Left, top, right, bottom in units that nine-slices do not stretch, without the margin.</param>
/// <param name="Margin">Units on every side that hold only shadow or glow: they lie outside of the widget's rectangle.</param>
public sealed record SpritePicture(string Name, Texture Texture, Vector4 Uv, float Width, float Height, Vector4 Border, float Margin = 0);

/// <summary>All pictures of the loaded atlases, by name.</summary>
public static class Sprites
{
    static readonly Dictionary<string, SpritePicture> ByName = [];

    static Sprites() => World.Resetting += Clear;

    /// <summary>Changes with every change here: who keeps a picture knows when to look again.</summary>
    internal static int Version { get; private set; }

    public static IEnumerable<string> Names => ByName.Keys;

    public static void Add(SpritePicture picture)
    {
        ByName[picture.Name] = picture;
        Version++;
    }

    public static void Remove(SpritePicture picture)
    {
        if (ByName.GetValueOrDefault(picture.Name) == picture)
            ByName.Remove(picture.Name);
        Version++;
    }

    public static bool Has(string name) => ByName.ContainsKey(name);

    /// <summary>Null for an empty or unknown name: the widget then draws nothing.</summary>
    public static SpritePicture? Find(string name)
    {
        if (ByName.TryGetValue(name, out var picture))
            return picture;
        if (name.Length > 0)
            Log.WarnOnce($"There is no sprite \"{name}\"{Hint.Nearest(name, ByName.Keys)}");
        return null;
    }

    static void Clear()
    {
        ByName.Clear();
        Version++;
    }
}

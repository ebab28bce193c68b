namespace GlassTide;

/// <summary>The index of all bundles and data files: what it does not name is never fetched.</summary>
public class AssetFiles
{
    // As they are read: names and values side by side.
    public string[] asset_key = [], file_key = [], file_value = [];
    public uint[] asset_value = [];

    static AssetFiles instance = new();
    static Dictionary<string, uint> indexAsset = [];
    static Dictionary<string, string> indexFile = [];

    static AssetFiles() => World.Resetting += () => (instance, indexAsset, indexFile, canUse) = (new AssetFiles(), [], [], false);

    /// <summary>The first index is there, be it an empty one.</summary>
    public static bool canUse { get; private set; }

    /// <summary>Takes a new index; a damaged one leaves the last.</summary>
    public static void updateIndex(int status, string json)
    {
        try
        {
            JsonRecord.Fill(instance, json);
        }
        catch (ArgumentException e)
        {
            Log.Warn($"The index of files is damaged, the last one stays: {e.Message}");
        }
        (indexAsset, indexFile) = (Pair(instance.asset_key, instance.asset_value), Pair(instance.file_key, instance.file_value));
        canUse = true;
    }

    /// <summary>The CRC of a bundle; 0 for an unknown one.</summary>
    public static uint getAsset(string index) => indexAsset.GetValueOrDefault(index);

    /// <summary>The MD5 of a data file; null for an unknown one.</summary>
    public static string? getFile(string index) => indexFile.GetValueOrDefault(index.Replace(SoundBank.Ending, ""));

    static Dictionary<string, T> Pair<T>(string[] names, T[] values)
    {
        var pairs = new Dictionary<string, T>();
        foreach (var (name, value) in names.Zip(values))
            pairs[name] = value;
        return pairs;
    }
}

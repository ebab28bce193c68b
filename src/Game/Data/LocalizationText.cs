namespace GlassTide;

public static class LocalizationData
{
    public static readonly Dictionary<string, string> LocalizationDic =
        Texts.Read("words").ToDictionary(word => word.Id, word => word.Entry["text"], StringComparer.Ordinal);
}

/// <summary>The texts that are not dialogs.</summary>
public class LocalizationText : Component
{
    /// <summary>A key that nobody knows is its own text: the names of most sprites need no entry.</summary>
    public static string? GetString(string? key) => key != null && LocalizationData.LocalizationDic.TryGetValue(key, out string? text) ? text : key;
}

namespace GlassTide.Engine;

/// <summary>
/// The player's choices: texts, ints and floats by key, kept in settings.json. What a frame changes is written once, after it,
/// beside the frame loop.
/// </summary>
public static class Settings
{
    static readonly Lock Writing = new();
    static Json? values;
    static bool isDue;
    static int change, written;

    static Settings() => World.Resetting += () =>
    {
        values = null;
        isDue = false;
        lock (Writing)
            written = change;
    };

    static string File => Path.Combine(Folders.Player, "settings.json");

    static Json Values => values ??= SafeFile.Read(File, text => Json.Parse(text) is { Kind: JsonKind.Object } json ? json : null) ?? new Json();

    public static bool Has(string key) => Values.Has(key);

    public static string GetString(string key, string fallback = "") => Values[key] is { Kind: JsonKind.Text } value ? value.Text : fallback;
    public static int GetInt(string key, int fallback = 0) => Values[key] is { Kind: JsonKind.Number } value ? (int)value.Long : fallback;
    public static float GetFloat(string key, float fallback = 0) => Values[key] is { Kind: JsonKind.Number } value ? (float)value.Number : fallback;

    public static void SetString(string key, string value) => Set(key, value);
    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);

    public static void Remove(string key)
    {
        if (Values.Remove(key))
            Change();
    }

    /// <summary>Writes at once what is not yet written; false if the disk refuses. The program calls it when it ends.</summary>
    public static bool Save() => written == change || Write(File, Values.ToText(indented: true), change);

    static void Set(string key, Json value)
    {
        Values[key] = value;
        Change();
    }

    static void Change()
    {
        change++;
        if (isDue)
            return;
        isDue = true;
        Inbox.Post(() =>
        {
            isDue = false;
            var file = File;
            var text = Values.ToText(indented: true);
            var number = change;
            Background.Run("Saving the settings", () => Write(file, text, number) ? text : null);
        });
    }

    static bool Write(string file, string text, int number)
    {
        lock (Writing)
        {
            if (number <= written)
                return true; // a later state was faster
            if (!SafeFile.Write(file, text))
                return false;
            written = number;
            return true;
        }
    }
}

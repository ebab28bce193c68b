namespace GlassTide;

/// <summary>The words by which tables and replies name the values of an enum. Matching is exact.</summary>
sealed class Words<T> where T : struct, Enum
{
    readonly Dictionary<string, T> values = [];
    readonly Dictionary<T, string> words = [];
    readonly T unknown;

    /// <summary>The first word of a value is the one that it is written as; the others are only understood.</summary>
    public Words(T unknown, params ReadOnlySpan<(string Word, T Value)> pairs)
    {
        this.unknown = unknown;
        foreach (var (word, value) in pairs)
        {
            values.Add(word, value);
            words.TryAdd(value, word);
        }
    }

    public T Value(string? word) => word == null ? unknown : values.GetValueOrDefault(word, unknown);

    public string Word(T value) => words.GetValueOrDefault(value, "");
}

/// <summary>Comma-separated texts of the tables, which are typed by hand: blanks of all kinds may stand anywhere.</summary>
static class WordList
{
    public static string[] Split(string? text) => Clean(text).Split(',', StringSplitOptions.RemoveEmptyEntries);

    public static string Clean(string? text) => (text ?? "").Replace("\t", "").Replace("\u3000", "").Replace(" ", "");
}

namespace GlassTide.Tests;

/// <summary>Small master tables for a test, written as the table files are.</summary>
static class Tables
{
    /// <summary>Rows as JSON objects with commas between them.</summary>
    public static QuorinMaster.Master<TRow, string> Of<TRow>(string key, string rows) where TRow : class, new()
    {
        string? text = $$"""{"masterJson":[{{rows}}]}""";
        return new(ref text, key, true);
    }
}

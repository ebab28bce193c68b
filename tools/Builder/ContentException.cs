namespace GlassTide.Builder;

/// <summary>A fault in the sources: what is wrong where, and what would be right.</summary>
public sealed class ContentException(string text, string file = "", int line = 0)
    : Exception(file == "" ? text : new Finding(file, line, text).ToString())
{
    public Finding Finding { get; } = new(file, line, text);
}

/// <summary>Tells faults as the compiler does: builds show nothing else of what the builder says.</summary>
static class Report
{
    public static void Print(Finding fault) =>
        Console.Error.WriteLine($"{fault.File}{(fault.Line > 0 ? $"({fault.Line})" : "")}: error: {fault.Text.ReplaceLineEndings(" ")}");

    /// <param name="from">What stands for the place where the fault itself names none.</param>
    public static Finding Of(Exception e, string from) => e switch
    {
        ContentException { Finding.File: "" } fault => fault.Finding with { File = from },
        ContentException fault => fault.Finding,
        // A fault of the builder itself.
        _ => new Finding(from, 0, $"{e.GetType().Name}: {e.Message} {string.Join(" ", (e.StackTrace ?? "").Split('\n').Take(4).Select(line => line.Trim()))}"),
    };
}

namespace GlassTide.Engine;

/// <summary>
/// A file is there and could not be read for a whole second, mostly because another program holds it. Who goes on without its content
/// would overwrite it with less, so the game ends and says which file it is.
/// </summary>
public sealed class FileHeldException(string file, Exception why) : IOException($"{file} cannot be read: {why.Message}")
{
    public string File { get; } = file;

    /// <summary>Nobody holds it: this user may not read it, and waiting does not help.</summary>
    public bool IsDenied { get; } = why is UnauthorizedAccessException;
}

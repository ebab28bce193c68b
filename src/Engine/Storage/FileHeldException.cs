namespace GlassTide.Engine;

/// <summary>
/// A file is there and could not be read for a whole second, mostly because another program holds it. Who goes on without its content
/// would overwrite it with less, so the game ends and says which file it is.
/// </summary>
public sealed class FileHeldException(string file, string why) : IOException($"{file} cannot be read: {why}")
{
    public string File { get; } = file;
}

namespace GlassTide.Desktop;

/// <summary>Where the game's content lies: beside the program when it is installed, in build/ while it is being developed.</summary>
public static class ContentFolder
{
    public static string Find()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside))
            return beside;
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "GlassTide.slnx")))
                return Path.Combine(folder, "build", "content");
        throw new DirectoryNotFoundException($"The game's content is missing: there should be a folder {beside}");
    }
}

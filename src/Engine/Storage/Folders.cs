namespace GlassTide.Engine;

/// <summary>Where the program's files lie. GLASSTIDE_HOME moves what it writes, so that tests and second players don't meet.</summary>
public static class Folders
{
    const string Name = "GlassTide";

    static Folders()
    {
        if (Environment.GetEnvironmentVariable("GLASSTIDE_HOME") is { Length: > 0 } home)
            Move(Path.GetFullPath(home));
    }

    /// <summary>The game's content, never written to: the folder "content" beside the program or, inside the project, in build/.</summary>
    public static string Program { get; set; } = FindProgram();

    /// <summary>Saves and settings.</summary>
    public static string Player { get; private set; } = Path.Combine(Data, OperatingSystem.IsLinux() ? Name.ToLowerInvariant() : Name);

    /// <summary>What can be made or fetched again.</summary>
    public static string Cache { get; private set; } = FindCache();

    static string Data => Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Keeps player data and cache in that folder from now on.</summary>
    public static void Move(string home) => (Player, Cache) = (home, Path.Combine(home, "cache"));

    static string FindProgram()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (Directory.Exists(Path.Combine(folder, "content")))
                return Path.Combine(folder, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }

    static string FindCache()
    {
        string user = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows())
            return Path.Combine(Data, Name, "Cache");
        if (OperatingSystem.IsMacOS())
            return Path.Combine(user, "Library", "Caches", Name);
        string? cache = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        return Path.Combine(Path.IsPathRooted(cache) ? cache : Path.Combine(user, ".cache"), Name.ToLowerInvariant());
    }
}

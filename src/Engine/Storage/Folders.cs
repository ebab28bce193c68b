namespace GlassTide.Engine;

/// <summary>Where the program's files lie. GLASSTIDE_HOME moves what it writes, so that tests and second players don't meet.</summary>
public static class Folders
{
    const string Name = "GlassTide";

    static string? program;

    static Folders()
    {
        if (Environment.GetEnvironmentVariable("GLASSTIDE_HOME") is { Length: > 0 } home)
            Move(Path.GetFullPath(home));
    }

    /// <summary>The game's content, never written to: beside the program when it is installed, in build/ while it is being developed.</summary>
    public static string Program { get => program ??= FindProgram(); set => program = value; }

    /// <summary>Saves and settings.</summary>
    public static string Player { get; private set; } = Path.Combine(Data, OperatingSystem.IsLinux() ? Name.ToLowerInvariant() : Name);

    /// <summary>What can be made or fetched again.</summary>
    public static string Cache { get; private set; } = FindCache();

    static string Data => Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Keeps player data and cache in that folder from now on.</summary>
    public static void Move(string home)
    {
        Player = home;
        Cache = Path.Combine(home, "cache");
    }

    static string FindProgram()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside))
            return beside;
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "GlassTide.slnx")))
                return Path.Combine(folder, "build", "content");
        return beside; // missing: the start looks there and tells the player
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

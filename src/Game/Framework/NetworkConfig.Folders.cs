namespace GlassTide;

public partial class NetworkConfig
{
    /// <summary>Saves, and copies of what the program brought along: <see cref="ShippedData"/>.</summary>
    public static string PersistentPath => Folders.Player;

    /// <summary>What can be made or fetched again.</summary>
    public static string TemporaryPath => Folders.Cache;

    /// <summary>What the program brought along, never written to. Names of files are put right behind it.</summary>
    public static string LocalSAPath => Folders.Program + "/";

    public static string LocalSAURL => FileAddress.Of(LocalSAPath);

    /// <summary>The pages that tell the stories.</summary>
    public static string ScriptURL => FileAddress.Of(ScriptPath + "/");

    internal static string ScriptPath => Path.Combine(PersistentPath, "scripts");

    /// <summary>The pages to be read: news, help, terms.</summary>
    public static string WebURL => FileAddress.Of(WebPath + "/");

    internal static string WebPath => Path.Combine(PersistentPath, "web");
}

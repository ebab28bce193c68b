namespace GlassTide.Builder;

/// <summary>Tells the checker which names the built content knows.</summary>
public static class BuiltNames
{
    /// <summary>Where the scenes and templates of bundles were written, by the path under which the game knows them.</summary>
    static readonly Dictionary<string, string> InBundles = [];

    /// <summary>Begins the place of a fault in a file that the builder has made.</summary>
    const string Made = "build/content/";

    /// <summary>The file of a fault from the top of the project.</summary>
    public static string PathOf(Finding fault) => fault.File.StartsWith(Made, StringComparison.Ordinal) ? fault.File : "content/" + fault.File;

    /// <summary>All faults of scenes and templates, once the names are known.</summary>
    public static List<Finding> CheckScenes() =>
        SceneCheck.All().ConvertAll(fault => fault with { File = InBundles.GetValueOrDefault(fault.File, fault.File) });

    public static void Register()
    {
        ComponentTypes.Add(typeof(Beginning).Assembly);
        SceneFiles.Folder = Folders.Program;
        var atlases = Files("atlases", "*.atlas");
        var sprites = atlases.SelectMany(Atlas.NamesIn).ToHashSet();
        ContentNames.Register("sprite", () => sprites);
        ContentNames.Register("text", () => dialogData.DialogDic.Keys.Concat(LocalizationData.LocalizationDic.Keys));
        ContentNames.Register(SoundListData.Kind, Enum.GetNames<SndIDs>);
        ContentNames.Register("menu item", () => MenuTop.ItemNames);
        ContentNames.Register("list key", () => [.. Enum.GetNames<CardSort.SortKeys>(), .. Enum.GetNames<BattleInfo2.NPCCmd>()]);
        ContentNames.Register("page", () => Directory.EnumerateFiles(Path.Combine(Folders.Program, "web")).Select(file => Path.GetFileName(file)));
        ContentNames.Register("atlas", () => atlases.Select(file => Path.GetFileNameWithoutExtension(file)));

        if (Directory.Exists(Path.Combine(Folders.Program, "sounds")))
            Sounds.AddFolder(Path.Combine(Folders.Program, "sounds"));

        // The bundles' folders tell the same names as the bundles, without reading every model.
        string folder = Path.Combine(Folders.Program, "bundles");
        var assets = Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
        ContentNames.Register("bundle", () => assets.Select(file => Path.GetFileName(Path.GetDirectoryName(file)!)));
        ContentNames.Register("model", () => Named(assets, ".glb"));
        ContentNames.Register("animator", () => Named(assets, ".animator.json"));
        foreach (string file in assets.Where(file => file.EndsWith(".xml", StringComparison.Ordinal)))
        {
            string text = File.ReadAllText(file), kind = text.Contains("<template") ? "templates" : "scenes";
            string path = $"{kind}/{Path.GetFileName(file)}";
            SceneFiles.Offer(path, text);
            string source = Path.GetRelativePath(Folders.Program, file).Replace('\\', '/');
            InBundles[path] = File.Exists(Path.Combine(Folders.Program, "../../content", source)) ? source : Made + source;
        }
    }

    static IEnumerable<string> Named(string[] files, string ending) =>
        files.Where(file => file.EndsWith(ending, StringComparison.Ordinal)).Select(file => Path.GetFileName(file)[..^ending.Length]);

    static List<string> Files(string folder, string pattern)
    {
        string path = Path.Combine(Folders.Program, folder);
        return Directory.Exists(path) ? [.. Directory.EnumerateFiles(path, pattern).Order(StringComparer.Ordinal)] : [];
    }
}

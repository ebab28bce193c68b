namespace GlassTide;

/// <summary>What has to be there before the first scene: the game's components, the pictures of the interface, the sounds.</summary>
public static class Beginning
{
    /// <summary>Open as long as the program runs: several screens use their sprites.</summary>
    static readonly string[] CommonAtlases = ["ui", "home", "marks", "battle", "gauges", "waiting"];

    public static void Prepare()
    {
        RegisterContent();
        OpenPictures();
    }

    /// <summary>All of it that needs no GPU, and a first look at the first scene: done while the window opens.</summary>
    public static void PrepareAhead()
    {
        foreach (string atlas in CommonAtlases)
            Atlas.ReadAhead(AtlasFile(atlas));
        Atlas.ReadAhead(AtlasFile("makers"), pages: true);
        var label = new Label { Text = "硝子の潮", Outline = 3 };
        Parallel.Invoke(
            () => label.Draw(new QuadList()), // opens the fonts
            static () =>
            {
                RegisterContent();
                SceneFiles.WarmUp("Boot");
            });
    }

    /// <summary>Sets other threads to work on what comes after the logos. Begun before the first frame, they would slow it down.</summary>
    public static void PrepareBesideLogos()
    {
        // A cold interpreter would hold the first guide up for half a second.
        HiddenPage.WarmUp(Path.Combine(Folders.Program, "scripts"));
        Atlas.ReadAhead(AtlasFile("title"), pages: true);
        // The guide is on every way home, and the first figure that is read takes more than a second.
        foreach (string bundle in new[] { "CH_sorane01", "ACT_FemaleAnimatorController" })
            Bundle.ReadAhead(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(bundle)));
    }

    public static void OpenPictures()
    {
        foreach (string atlas in CommonAtlases)
            Atlas.Load(AtlasFile(atlas));
    }

    static void RegisterContent()
    {
        ComponentTypes.Add(typeof(Beginning).Assembly);
        SceneFiles.Folder = Folders.Program;
        Sounds.AddFolder(Path.Combine(Folders.Program, "sounds"));
    }

    static string AtlasFile(string name) => Path.Combine(Folders.Program, "atlases", name + ".atlas");
}

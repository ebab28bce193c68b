using GlassTide.Server;

namespace GlassTide.Gallery;

/// <summary>
/// What the gallery can show: scenes of the game by their names, and below "gallery/" its own pages, which are scene files in
/// pages/ or classes that implement <see cref="IExhibit"/>.
/// </summary>
public static class Rooms
{
    /// <summary>
    /// The variable that names a folder for the player of the looks. The game's own GLASSTIDE_HOME will not do: steps change the save.
    /// </summary>
    public const string HomeVariable = "GLASSTIDE_LOOK_HOME";

    const string Prefix = "gallery/";

    static readonly Dictionary<string, Type> Exhibits = typeof(IExhibit).Assembly.GetTypes()
        .Where(type => type.IsClass && type.IsAssignableTo(typeof(IExhibit)))
        .ToDictionary(type => type.Name.ToLowerInvariant());

    /// <summary>The gallery's sources: pages are read where they are written.</summary>
    static readonly string Folder = Path.GetFullPath(Path.Combine(Folders.Program, "..", "..", "tests", "Gallery"));

    /// <summary>The game's own scenes.</summary>
    public static IEnumerable<string> Scenes =>
        Directory.EnumerateFiles(Path.Combine(Folders.Program, "scenes"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!).Order();

    public static IEnumerable<string> Pages =>
        Directory.EnumerateFiles(Path.Combine(Folder, "pages"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!)
            .Where(name => !name.StartsWith('_')).Concat(Exhibits.Keys).Order();

    /// <summary>A file beside the gallery's sources, wherever the program is started.</summary>
    public static string File(string name) => System.IO.File.Exists(name) ? name : Path.Combine(Folder, name);

    public static void Open(string name)
    {
        Prepare(name);
        Show(name);
    }

    /// <summary>Brings what that scene or page counts on, without opening it.</summary>
    public static void Prepare(string name)
    {
        if (!Sprites.Names.Any())
        {
            Offer();
            Sounds.AddFolder(Path.Combine(Folders.Program, "sounds"));
            foreach (string atlas in Directory.EnumerateFiles(Path.Combine(Folders.Program, "atlases"), "*.atlas"))
                Atlas.Load(atlas);
        }
        Serve(name);
    }

    /// <summary>Screens count on what the first scene brings: here it is there without having passed through that.</summary>
    static void Serve(string scene)
    {
        GameServer.Install();
        var there = SceneObject.Find("DontDestroyOnLoadObjects");
        if (scene == Engine.Scenes.First)
            there?.DestroyNow();
        else
        {
            if (!there)
                SceneFiles.Template("services")!.Copy().Survive();
            // The title does this for whoever passes through it.
            ShippedData.Due().ForEach(file => ShippedData.Copy(file, file));
        }
        if (scene != Engine.Scenes.First && !scene.StartsWith(Prefix, StringComparison.Ordinal))
        {
            EndPoints.build_local_master(EndPoints.api_get_master);
            if (!ParamWatcher.IsOK())
            {
                ParamWatcher.SetUpCor(false);
                ParamWatcher.UpdatePlayer(AccountSnapshot.ReadPlayer(), null);
            }
        }
        // Without a battle these two go on at once, to where it would have come from.
        if (scene is BattleLoader2.Scene or BtlNextSc.Scene)
        {
            BattleInfo2.s_inst!.SetBackToScene(false, MyPageV2Kicker.Scene, null);
            BtlNextSc.m_backToSceneName = MyPageV2Kicker.Scene;
        }
    }

    /// <summary>Makes the gallery's pages known beside the game's own scenes.</summary>
    public static void Offer()
    {
        SceneFiles.Folder = Folders.Program;
        ComponentTypes.Add(typeof(Rooms).Assembly);
        ComponentTypes.Add(typeof(Beginning).Assembly);
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folder, "pages"), "*.xml"))
        {
            string page = Path.GetFileNameWithoutExtension(file);
            SceneFiles.Offer(page.StartsWith('_') ? $"templates/gallery{page}.xml" : $"scenes/{Prefix}{page}.xml", System.IO.File.ReadAllText(file));
        }
    }

    /// <summary>The page before may have been one of the game's screens, which leave the wipe closed for the next.</summary>
    static void OpenWipe()
    {
        if (SceneLoader.s_inst is { IsDestroyed: false, twcWipe.Owner.Active: true } loader)
            loader.FadeIn(0);
    }

    static void Show(string name)
    {
        if (!name.StartsWith(Prefix, StringComparison.Ordinal))
        {
            Engine.Scenes.Load(name);
            return;
        }
        string page = name[Prefix.Length..];
        if (!Pages.Contains(page))
            throw new PlayFault($"The gallery has no page \"{page}\"{Hint.Nearest(page, Pages)}\nPages: {string.Join(", ", Pages)}");
        var exhibit = Exhibits.GetValueOrDefault(page);
        SceneFiles.Offer("scenes/gallery/exhibit.xml", "<scene/>");
        Engine.Scenes.Load(exhibit == null ? name : "gallery/exhibit");
        Inbox.Post(OpenWipe);
        PageList.Open(page, folded: exhibit != null);
        if (exhibit != null)
            Inbox.Post(((IExhibit)Activator.CreateInstance(exhibit)!).Build);
    }
}

namespace GlassTide.Engine;

/// <summary>A scene load that was asked for: yield it from a task, or look at it each frame.</summary>
public sealed class SceneLoad : IRequest
{
    internal SceneLoad(string name, bool single) => (Name, IsSingle) = (name, single);

    public string Name { get; }
    public bool IsSingle { get; }
    public bool IsDone { get; internal set; }

    internal bool IsRestart { get; init; }

    /// <summary>The loaded scene; null while it loads, and for good if there is none of that name.</summary>
    public Scene? Scene { get; internal set; }
}

/// <summary>The loaded scenes. A load that is asked for is carried out at the beginning of the next frame, before any frame update.</summary>
public static class Scenes
{
    static readonly List<SceneLoad> Asked = [];
    static readonly List<Scene> loaded = [new("")];

    /// <summary>Where all objects live that outlive scene loads.</summary>
    public static Scene Surviving { get; private set; } = new("(surviving)");

    /// <summary>The scene that new objects without a parent belong to.</summary>
    public static Scene Active { get; private set; } = loaded[0];

    /// <summary>All loaded scenes in order, the surviving objects last.</summary>
    public static IEnumerable<Scene> Loaded => [.. loaded, Surviving];

    /// <summary>The scene that a full restart loads: the one with index 0.</summary>
    public static string First { get; set; } = "Boot";

    /// <summary>The loaded scenes are about to be replaced: the last moment to take out of them what shall live on.</summary>
    public static event Action? Leaving;

    /// <summary>Replaces every scene; only surviving objects stay.</summary>
    public static SceneLoad Load(string name) => Ask(name, single: true);

    /// <summary>Loads by index; only 0, the first scene, has one. That is a restart: other loads of the same frame are dropped.</summary>
    public static SceneLoad Load(int index) =>
        index == 0 ? Ask(First, single: true, isRestart: true)
            : throw new ArgumentOutOfRangeException(nameof(index), "Only scene 0 is loaded by index; name the others.");

    public static SceneLoad LoadAdditive(string name) => Ask(name, single: false);

    /// <summary>Destroys an additive scene with all its objects at the end of this frame.</summary>
    public static void Unload(string name)
    {
        if (loaded.Find(scene => scene.Name == name) is { } scene)
            foreach (var root in scene.Roots)
                root.Destroy();
        else
            Log.Warn($"Scene {name} is not loaded and cannot be unloaded");
    }

    internal static void CarryOut()
    {
        // The services are gone with a restart: no screen that was asked for beside it could live, nor may it replace the first.
        if (Asked.FindLast(static load => load.IsRestart) is { } restart)
        {
            Asked.Clear();
            Asked.Add(restart);
        }
        // A hook may ask for the next load: that one belongs to the next frame.
        int count = Asked.Count;
        for (int i = 0; i < count; i++)
            CarryOut(Asked[i]);
        Asked.RemoveRange(0, count);
        loaded.RemoveAll(static scene => scene.Roots.Count == 0 && scene != Active);
    }

    internal static void Reset()
    {
        foreach (var scene in Loaded.ToArray())
            scene.Destroy();
        loaded.Clear();
        Asked.Clear();
        Surviving = new Scene("(surviving)");
        Active = new Scene("");
        loaded.Add(Active);
        First = "Boot";
    }

    static SceneLoad Ask(string name, bool single, bool isRestart = false)
    {
        var load = new SceneLoad(name, single) { IsRestart = isRestart };
        Asked.Add(load);
        return load;
    }

    static void CarryOut(SceneLoad load)
    {
        // Read first: a broken or missing file leaves the player where he is.
        long since = SlowFrame.Now;
        var roots = SceneFiles.ReadScene(load.Name);
        SlowFrame.Blame(since, load.Name, "reading the scene");
        if (roots == null)
        {
            load.IsDone = true;
            return;
        }
        if (load.IsSingle)
        {
            Leaving?.Invoke();
            foreach (var old in loaded.ToArray())
                old.Destroy();
            loaded.Clear();
        }
        var scene = new Scene(load.Name);
        loaded.Add(scene);
        if (load.IsSingle)
            Active = scene;
        foreach (var root in roots)
            root.Place(null, scene);
        load.Scene = scene;
        load.IsDone = true;
        if (load.IsSingle)
            foreach (var component in SceneObject.All<Component>(inactiveToo: true))
                component.SceneLoaded(load.Name);
    }
}

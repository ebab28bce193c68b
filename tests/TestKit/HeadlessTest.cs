namespace GlassTide.Tests;

/// <summary>
/// The program without a window, new for each test: an empty world, a clock that only frames move, chance that always falls the
/// same way, an empty home folder, and an ear on the log. A test that leaves warnings or errors behind has failed.
/// </summary>
public abstract class HeadlessTest : IDisposable
{
    /// <summary>Twenty times what the game's own scripts need, and a second's work for one that never ends.</summary>
    public const int MostStatements = 2_000_000;

    readonly List<LogLine> lines = [];

    protected HeadlessTest()
    {
        World.Reset();
        DecodeCache.IsOn = true;
        SafeFile.FlushesToDisk = false;
        Page.MostStatements = MostStatements;
        Folders.Move(Home);
        Log.Written += Hear;
    }

    protected Player Player { get; } = new();

    /// <summary>
    /// Empty at first and gone after the test: the player's data lie there, and whatever else needs a file. Its name means something else
    /// to whatever takes a path for an address.
    /// </summary>
    protected string Home { get; } = Directory.CreateTempSubdirectory("glasstide-家%20 #").FullName;

    /// <summary>Warnings and errors so far; a test that expects one takes it out with <see cref="ExpectLog"/>.</summary>
    protected IEnumerable<string> Complaints => lines.Where(line => line.Level >= LogLevel.Warning).Select(line => line.Text);

    protected void ExpectLog(string part)
    {
        int index = lines.FindIndex(line => line.Text.Contains(part));
        if (index < 0)
            throw new PlayFault($"The log says nothing of \"{part}\", only: {string.Join("\n", lines)}");
        lines.RemoveAt(index);
    }

    protected static void Step(int frames = 1, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < frames; i++)
            World.Step(seconds);
    }

    /// <summary>Ends the program as the window's cross does.</summary>
    protected static void CloseWindow()
    {
        World.Quit();
        World.Finish();
    }

    /// <summary>Begins with a scene of the game's content, ready to be played.</summary>
    protected void Start(string scene)
    {
        SceneFiles.Folder = Folders.Program;
        var load = Scenes.Load(scene);
        Player.StepUntil(() => load.IsDone, 1, $"scene {scene}");
        if (load.Scene == null)
            throw new PlayFault($"Scene {scene} could not be loaded: {string.Join("\n", Complaints)}");
        Step();
    }

    public virtual void Dispose()
    {
        Log.Written -= Hear;
        World.Reset();
        Directory.Delete(Home, true);
        GC.SuppressFinalize(this);
        if (Complaints.Any())
            throw new PlayFault("The log holds complaints:\n" + string.Join("\n", lines.Where(IsOfInterest).Select(line => line.Text)));
    }

    /// <summary>Some complaints say that the line before them tells more.</summary>
    bool IsOfInterest(LogLine line, int index) =>
        line.Level >= LogLevel.Warning || lines.ElementAtOrDefault(index + 1).Text?.Contains("the line before this one") == true;

    void Hear(LogLine line)
    {
        lock (lines)
            lines.Add(line);
    }
}

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace GlassTide.Tests;

/// <summary>A fresh world for each test, and an ear on the log.</summary>
public abstract class EngineTest : IDisposable
{
    readonly List<LogLine> lines = [];

    protected EngineTest()
    {
        World.Reset();
        ComponentTypes.Add(typeof(EngineTest).Assembly);
        Log.Written += Hear;
    }

    /// <summary>Warnings and errors so far; a test that expects one takes it out with <see cref="ExpectLog"/>.</summary>
    protected IEnumerable<string> Complaints => lines.Where(line => line.Level >= LogLevel.Warning).Select(line => line.Text);

    protected void ExpectLog(string part)
    {
        int index = lines.FindIndex(line => line.Text.Contains(part));
        Assert.True(index >= 0, $"The log says nothing of \"{part}\", only: {string.Join("\n", lines)}");
        lines.RemoveAt(index);
    }

    protected static void Step(int frames = 1, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < frames; i++)
            World.Step(seconds);
    }

    public virtual void Dispose()
    {
        Log.Written -= Hear;
        World.Reset();
        Assert.Empty(Complaints);
        GC.SuppressFinalize(this);
    }

    void Hear(LogLine line) => lines.Add(line);
}

/// <summary>Writes down which hooks ran.</summary>
public class Recorder : Component
{
    public static readonly List<string> Heard = [];

    public string Mark = "";
    public SceneObject? Friend;
    public List<Recorder> Others = [];

    protected void Note(string what) => Heard.Add(Mark + what);

    protected override void OnCreated() => Note("created");
    protected override void OnEnabled() => Note("enabled");
    protected override void OnStarted() => Note("started");
    protected override void OnUpdate() => Note("update");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnDisabled() => Note("disabled");
    protected override void OnDestroyed() => Note("destroyed");
    protected override void OnSceneLoaded(string scene) => Note("loaded " + scene);

    [Message] public void Hit(int strength) => Note("hit " + strength);
    [Message] public void Hit() => Note("hit");
    [Message] void Paint(DayOfWeek day) => Note("paint " + day);

    public void Unmarked() => Note("never");
}

[UpdateOrder(-5)]
public class EarlyRecorder : Recorder;

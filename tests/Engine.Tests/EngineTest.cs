/*
 * Switches off parallel runs for the whole assembly, since tests share static state such as
 * Recorder.Heard and Texture.Gpu. It also offers a base class that makes the assembly's components
 * known to scene files, and a component that notes its hooks.
 */
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace GlassTide.Tests;

/// <summary>Scene files of these tests may name components that are declared in them.</summary>
public abstract class EngineTest : HeadlessTest
{
    protected EngineTest() => ComponentTypes.Add(typeof(EngineTest).Assembly);
}

/// <summary>Writes down which hooks ran.</summary>
public class Recorder : Component
{
    /// <summary>
    /// Shared by all recorders, so it keeps the order across objects; entries stay until a test
    /// clears them.
    /// </summary>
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

    /// <summary>
    /// Has no Message attribute; its note would show that a send reached an unmarked method.
    /// </summary>
    public void Unmarked() => Note("never");
}

[UpdateOrder(-5)]
public class EarlyRecorder : Recorder;

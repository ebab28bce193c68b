using System.Reflection;

namespace GlassTide.Engine;

/// <summary>
/// The running program as the frame loop sees it. <see cref="Step"/> is the whole frame; the window, the tests and the
/// benchmarks all call it. It needs no window.
/// </summary>
public static class World
{
    /// <summary>For <see cref="Finish"/>: forty seconds of the game. A fight whose last blow has begun takes up to thirty to end.</summary>
    const int MostLastFrames = 400;

    /// <summary>Raised when everything is put back: static state elsewhere goes back with it.</summary>
    public static event Action? Resetting;

    /// <summary>Advances everything by one frame of that many real seconds. Cameras draw afterwards.</summary>
    public static void Step(double seconds)
    {
        SlowFrame.Begin();
        Clock.Advance(seconds);
        Inbox.BeginFrame();
        Input.BeginFrame();
        Scenes.CarryOut();
        Inbox.Deliver();
        Updates.Start();
        Pointer.Deliver();
        Updates.Update();
        Tasks.Step();
        Updates.CatchUp(late: false);
        Updates.LateUpdate();
        Tasks.EndFrame();
        Updates.CatchUp(late: true);
        DestroyQueue.Sweep();
        Updates.CatchUp(late: true);
        Updates.Tidy();
        Sounds.Step();
        Log.WatchPhases();
        SlowFrame.End();
    }

    /// <summary>Notifies every component that the window lost the focus or was minimised, or is back.</summary>
    public static void Pause(bool paused)
    {
        foreach (var component in SceneObject.All<Component>())
            component.Pause(paused);
    }

    /// <summary>Whether the program is ending; the window closes after this frame.</summary>
    public static bool HasQuit { get; private set; }

    /// <summary>What the process returns when it ends.</summary>
    public static int ExitCode { get; set; }

    /// <summary>
    /// Notifies every component that the program ends. It cannot be stopped any more. After a failure nobody is notified: what they would
    /// save can't be trusted.
    /// </summary>
    public static void Quit()
    {
        if (HasQuit)
            return;
        HasQuit = true;
        if (ExitCode == 0)
            foreach (var component in SceneObject.All<Component>())
                component.Quit();
        Settings.Save();
    }

    /// <summary>
    /// The frames after <see cref="Quit"/>, unseen and silent: time flies until every component has finished what must not be left half done.
    /// </summary>
    /// <param name="rest">How to wait between frames for other threads and for servers out in the network.</param>
    public static void Finish(Action? rest = null)
    {
        Sounds.Output?.Pause(true);
        Sounds.Output = null;
        for (int frame = 0; frame < MostLastFrames && ExitCode == 0 && SceneObject.All<Component>().Any(static one => one.IsFinishing); frame++)
        {
            Step(Clock.LongestFrame);
            rest?.Invoke();
        }
        Settings.Save();
    }

    /// <summary>
    /// Records the current values of a class's static fields and restores them on every <see cref="Reset"/>. Call it from the static
    /// constructor. It restores references, not contents: a collection needs its own <c>Clear</c> in <see cref="Resetting"/>.
    /// </summary>
    public static void ResetsStaticsOf(Type type)
    {
        var defaults = type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(field => !field.IsInitOnly && !field.IsLiteral)
            .Select(field => (Field: field, Value: field.GetValue(null)))
            .ToList();
        Resetting += () => defaults.ForEach(entry => entry.Field.SetValue(null, entry.Value));
    }

    /// <summary>Destroys everything and puts all static state back, as if the program had just begun.</summary>
    public static void Reset()
    {
        HasQuit = false;
        ExitCode = 0;
        Scenes.Reset();
        Tasks.Reset();
        Updates.Reset();
        DestroyQueue.Reset();
        Inbox.Reset();
        Clock.Reset();
        SceneFiles.Reset();
        Log.Reset();
        Resetting?.Invoke();
    }
}

using System.Numerics;

namespace GlassTide.Tests;

/// <summary>
/// Plays as a person does: with a pointer and a keyboard, on what is really on the screen. What cannot be done says what is to
/// be seen instead.
/// </summary>
/// <param name="frame">One frame of the running program; without it the world alone is stepped, as fast as it can.</param>
public sealed class Player(Action? frame = null)
{
    const double FrameLength = 1 / 60.0;

    readonly Action frame = frame ?? (static () => World.Step(FrameLength));

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            frame();
    }

    public void Wait(double seconds) => Step((int)Math.Ceiling(seconds / FrameLength));

    /// <summary>Goes on until the condition holds; after that many seconds of the game it gives up.</summary>
    public void StepUntil(Func<bool> condition, double seconds = 10, string what = "the condition")
    {
        for (double end = Clock.RealNow + seconds; !condition();)
        {
            if (Clock.RealNow >= end)
                throw Fault($"After {seconds} s {what} does not hold");
            frame();
        }
    }

    /// <summary>Waits until an active object of that name is there.</summary>
    public SceneObject WaitFor(string name, double seconds = 10)
    {
        StepUntil(() => SceneObject.Find(name), seconds, $"\"{name}\" is not there: that it appears");
        return SceneObject.Find(name)!;
    }

    /// <summary>Taps the object of that name; "dialog/close" is the "close" below a "dialog".</summary>
    public void Tap(string name) => TapAt(PlaceOf(name));

    public void Tap(SceneObject what) => TapAt(PlaceOf(what));

    /// <summary>Waits until the object is there, stands still and would get the tap; then taps it.</summary>
    public void TapWhenReady(string name, double seconds = 10) => TapWhenReady(() => Named(name), () => Tap(name), seconds);

    public void TapWhenReady(SceneObject what, double seconds = 10) => TapWhenReady(() => [what], () => Tap(what), seconds);

    void TapWhenReady(Func<List<SceneObject>> candidates, Action tap, double seconds)
    {
        const int RestingFrames = 3;
        const float RestingDistance = .5f;
        Vector2? before = null;
        int resting = 0;
        for (double end = Clock.RealNow + seconds; resting < RestingFrames && Clock.RealNow < end;)
        {
            frame();
            Vector2? now = FirstPlaceOf(candidates());
            resting = now is { } a && before is { } b && Vector2.Distance(a, b) < RestingDistance ? resting + 1 : 0;
            before = now;
        }
        // After the time limit, the tap itself reports what is in the way.
        tap();
    }

    static Vector2? FirstPlaceOf(List<SceneObject> items)
    {
        foreach (var item in items)
            if (TryPlaceOf(item, false, out var place, out _))
                return place;
        return null;
    }

    public void TapAt(Vector2 point)
    {
        Input.PushMove(point);
        Step();
        Input.PushDown(point);
        Step(2);
        Input.PushUp(point);
        Step();
    }

    /// <summary>Draws from the middle of an object, over several frames, and lets go.</summary>
    public void Drag(string name, Vector2 way) => Drag(PlaceOf(name, orWithin: true), way);

    public void Drag(Vector2 from, Vector2 way, int frames = 12)
    {
        Input.PushMove(from);
        Step();
        Input.PushDown(from);
        Step();
        for (int i = 1; i <= frames; i++)
        {
            Input.PushMove(from + way * i / frames);
            Step();
        }
        Input.PushUp(from + way);
        Step();
    }

    public void Wheel(string name, float notches)
    {
        Input.PushMove(PlaceOf(name, orWithin: true));
        Input.PushWheel(notches);
        Step();
    }

    public void Type(string text)
    {
        Input.PushText(text);
        Step();
    }

    public void Press(Key key)
    {
        Input.PushKey(key, true);
        Step();
        Input.PushKey(key, false);
        Step();
    }

    /// <summary>Where a finger would touch it, or if that is enough something within it; a fault if anything else would get that finger.</summary>
    public static Vector2 PlaceOf(string name, bool orWithin = false)
    {
        var named = Named(name);
        if (named.Count == 0)
            throw Fault($"There is no active \"{name}\"{Hint.Nearest(name, Areas().Select(area => area.Owner.Name))}");
        // Pages that wait behind the current one may have buttons of the same name.
        foreach (var item in named)
            if (TryPlaceOf(item, orWithin, out var place, out _))
                return place;
        return PlaceOf(named[0], orWithin);
    }

    public static Vector2 PlaceOf(SceneObject what, bool orWithin = false) =>
        TryPlaceOf(what, orWithin, out var place, out string fault) ? place : throw Fault(fault);

    /// <summary>Everything whose middle a finger would reach now.</summary>
    public static List<SceneObject> Touchable() => [.. Areas().Select(area => area.Owner).Distinct().Where(item => TryPlaceOf(item, false, out _, out _))];

    static List<SceneObject> Named(string path)
    {
        var found = SceneObject.All<TouchArea>().Select(area => area.Owner).Where(item => Fits(item, path)).Distinct().ToList();
        if (found.Count == 0 && SceneObject.Find(path) is { } other)
            found.Add(other);
        return found;
    }

    /// <summary>"dialog/close" is a "close" anywhere below a "dialog".</summary>
    public static bool Fits(SceneObject item, string path)
    {
        if (item.Name == path)
            return true;
        int slash = path.LastIndexOf('/');
        if (slash < 0 || item.Name != path[(slash + 1)..])
            return false;
        for (var above = item.Parent; above; above = above.Parent)
            if (Fits(above, path[..slash]))
                return true;
        return false;
    }

    static bool TryPlaceOf(SceneObject what, bool orWithin, out Vector2 place, out string fault)
    {
        (place, fault) = (default, "");
        var area = what.Get<TouchArea>() ?? what.GetBelow<TouchArea>();
        if (!area)
            fault = $"{what.Path} has nothing to touch";
        else if (!area.IsRunning)
            fault = $"{what.Path} is switched off";
        else if (Screen(area) is not { } middle)
            fault = $"No camera sees {what.Path}";
        else if (Pointer.Topmost(middle) is var hit && hit != area && !(orWithin && hit && hit.Owner.IsBelow(area.Owner)))
            fault = $"{what.Path} at {middle.X:0},{middle.Y:0} cannot be touched: "
                + (hit ? $"{hit.Owner.Path} lies over it" : "it is beside the screen, cut off or transparent");
        else
        {
            place = middle;
            return true;
        }
        return false;
    }

    /// <summary>Screens that lie over each other see the same layers from different places: the camera of its own root counts first.</summary>
    static Vector2? Screen(TouchArea area)
    {
        var own = area.Owner.GetAbove<UiRoot>()?.Camera;
        var camera = Renderer.Cameras.Where(camera => camera.Sees(area.Layer) && camera.Target == null).OrderBy(camera => camera == own).LastOrDefault();
        return camera?.WorldToScreen(area.Owner.ToWorld(new Vector3(area.Middle, 0))).AsVector2();
    }

    static IEnumerable<TouchArea> Areas() => SceneObject.All<TouchArea>().Where(area => area.IsRunning);

    static PlayFault Fault(string text)
    {
        var touchable = Touchable().Select(item => item.Name).Distinct();
        return new PlayFault($"{text}.\nScene: {string.Join(", ", Scenes.Loaded.Where(scene => scene.Objects.Count > 0))}\n"
            + $"To touch: {string.Join(", ", touchable)}");
    }
}

public sealed class PlayFault(string text) : Exception(text);

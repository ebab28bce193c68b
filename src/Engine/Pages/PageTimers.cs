using Jint;
using Jint.Native;
using Jint.Runtime;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>setTimeout and its family on the frame clock: when the game's time stands still, so do the pages.</summary>
sealed class PageTimers
{
    readonly PriorityQueue<Timer, (double Due, long Serial)> waiting = new();
    readonly HashSet<int> alive = [];
    readonly Func<Timer, bool> run;
    long lastSerial;
    int lastId;

    /// <param name="Every">Milliseconds between two calls; 0 for a single one.</param>
    public sealed record Timer(int Id, JsValue Callback, object[] Arguments, double Every);

    public PageTimers(JsEngine engine, Func<Timer, bool> run)
    {
        this.run = run;
        engine.SetValue("setTimeout", new ClrFunction(engine, "setTimeout", (_, values) => Add(engine, values, repeats: false)));
        engine.SetValue("setInterval", new ClrFunction(engine, "setInterval", (_, values) => Add(engine, values, repeats: true)));
        var clear = new ClrFunction(engine, "clearTimeout", (_, values) =>
        {
            if (values.Length > 0 && values[0].IsNumber())
                alive.Remove((int)values[0].AsNumber());
            return JsValue.Undefined;
        });
        engine.SetValue("clearTimeout", clear);
        engine.SetValue("clearInterval", clear);
    }

    static double Now => Clock.Now * 1000;

    public void Step()
    {
        // One that is set by another waits for the next frame, or two could keep the frame busy for ever.
        long last = lastSerial;
        while (waiting.TryPeek(out var timer, out var place) && place.Due <= Now && place.Serial <= last)
        {
            waiting.Dequeue();
            if (!alive.Contains(timer.Id))
                continue;
            if (timer.Every == 0)
                alive.Remove(timer.Id);
            // One that hangs would hang every frame from now on.
            if (run(timer) && timer.Every > 0)
                waiting.Enqueue(timer, (Math.Max(place.Due + timer.Every, Now), ++lastSerial));
        }
    }

    JsValue Add(JsEngine engine, JsValue[] values, bool repeats)
    {
        if (values.Length == 0 || values[0] is not Jint.Native.Function.Function callback)
            throw new JavaScriptException(engine.Intrinsics.TypeError, "a timer needs a function");
        double delay = values.Length > 1 ? TypeConverter.ToNumber(values[1]) : 0;
        if (!(delay > 0))
            delay = 0;
        var timer = new Timer(++lastId, callback, values.Skip(2).ToArray<object>(), repeats ? Math.Max(delay, 1) : 0);
        alive.Add(timer.Id);
        waiting.Enqueue(timer, (Now + delay, ++lastSerial));
        return timer.Id;
    }
}

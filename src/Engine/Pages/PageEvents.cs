using Jint.Native;
using Jint.Native.Object;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>Who listens to which event: a page hears of its own loading, and of that of the scripts that it adds.</summary>
/// <param name="call">Calls a listener; one that fails does not keep the next from hearing.</param>
sealed class PageEvents(JsEngine engine, Action<JsValue, ObjectInstance, JsValue> call)
{
    public const string Loaded = "load", Parsed = "DOMContentLoaded", Failed = "error";

    readonly Dictionary<(ObjectInstance Target, string Type), List<JsValue>> listeners = [];

    /// <summary>Gives an object addEventListener and its counterpart.</summary>
    public void Offer(ObjectInstance target)
    {
        Method("addEventListener", (type, listener) =>
        {
            if (type is not (Loaded or Parsed or Failed))
                Log.WarnOnce($"A page waits for \"{type}\", but pages only hear of \"{Loaded}\", \"{Parsed}\" and \"{Failed}\"");
            var known = listeners.TryGetValue((target, type), out var list) ? list : listeners[(target, type)] = [];
            if (!known.Contains(listener))
                known.Add(listener);
        });
        Method("removeEventListener", (type, listener) => listeners.GetValueOrDefault((target, type))?.Remove(listener));

        void Method(string name, Action<string, JsValue> act) => target.Set(name, new ClrFunction(engine, name, (_, values) =>
        {
            if (values.Length > 1)
                act(values[0].ToString(), values[1]);
            return JsValue.Undefined;
        }));
    }

    /// <summary>Calls the target's "onload", or what the event's name is, and then all who listen.</summary>
    public void Send(ObjectInstance target, string type)
    {
        var message = new JsObject(engine);
        message.Set("type", type);
        message.Set("target", target);
        foreach (var listener in (JsValue[])[target.Get("on" + type), .. listeners.GetValueOrDefault((target, type)) ?? []])
            if (listener is Jint.Native.Function.Function)
                call(listener, target, message);
    }
}

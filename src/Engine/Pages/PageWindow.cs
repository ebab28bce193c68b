using System.Globalization;
using Jint;
using Jint.Native;
using Jint.Native.Json;
using Jint.Runtime;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>The sandbox's limits and what its scripts find in their window.</summary>
static class PageWindow
{
    /// <summary>Bytes taken, not bytes kept.</summary>
    public static long MostMemory = 256 << 20;

    public static readonly TimeSpan LongestRun = TimeSpan.FromSeconds(2);

    /// <summary>Everything is counted anew for each entry into the page.</summary>
    public static Options Limits(TimeSpan longestRun)
    {
        var options = new Options { Culture = CultureInfo.InvariantCulture, TimeZone = Clock.Zone, TimeSystem = new GameTime() };
        if (Page.MostStatements > 0)
            options.MaxStatements(Page.MostStatements);
        else
            options.TimeoutInterval(longestRun);
        options.LimitMemory(MostMemory);
        // Without it an endless recursion ends the whole program.
        options.Constraints.StackOverflowGuard = true;
        options.Constraints.RegexTimeout = longestRun / 4;
        return options;
    }

    public static void Fill(JsEngine engine, string page, Action<string>? post)
    {
        engine.SetValue("window", engine.Global);
        engine.SetValue("self", engine.Global);
        engine.SetValue("console", Console(engine, page));
        engine.SetValue("post", new ClrFunction(engine, "post", (_, values) =>
        {
            // Written out at once: what the page does to the object later is its own affair.
            var value = values.Length > 0 ? values[0] : JsValue.Null;
            string text = value.IsString() ? value.AsString() : new JsonSerializer(engine).Serialize(value).ToString();
            post?.Invoke(text);
            return JsValue.Undefined;
        }));
        engine.SetValue("localStorage", Storage(engine));
        engine.SetValue("queueMicrotask", engine.Evaluate("(run => { Promise.resolve().then(() => run()) })"));
        // Scripts throw the same dice as the game: a seeded test sees the same story each time.
        engine.GetValue("Math").AsObject().Set("random", new ClrFunction(engine, "random", (_, _) => Chance.Range(0, 1 << 30) / (double)(1 << 30)));
    }

    /// <summary>What pages remember lies among the player's settings; all pages share it.</summary>
    static JsObject Storage(JsEngine engine)
    {
        const string Prefix = "page.";
        var storage = new JsObject(engine);
        Add("getItem", key => Settings.Has(key) ? Settings.GetString(key) : JsValue.Null);
        Add("removeItem", key =>
        {
            Settings.Remove(key);
            return JsValue.Undefined;
        });
        storage.Set("setItem", new ClrFunction(engine, "setItem", (_, values) =>
        {
            Settings.SetString(Prefix + values[0], values[1].ToString());
            return JsValue.Undefined;
        }));
        return storage;

        void Add(string name, Func<string, JsValue> call) =>
            storage.Set(name, new ClrFunction(engine, name, (_, values) => call(Prefix + values[0])));
    }

    static JsObject Console(JsEngine engine, string page)
    {
        var console = new JsObject(engine);
        Add("debug", Log.Debug);
        Add("log", Log.Info);
        Add("info", Log.Info);
        Add("warn", Log.Warn);
        Add("error", Log.Error);
        return console;

        void Add(string name, Action<string> write) => console.Set(name, new ClrFunction(engine, name, (_, values) =>
        {
            write($"{page}: {string.Join(' ', values.Select(value => Text(engine, value)))}");
            return JsValue.Undefined;
        }));
    }

    static string Text(JsEngine engine, JsValue value) =>
        value is JsObject or JsArray ? new JsonSerializer(engine).Serialize(value).ToString() : value.ToString();

    /// <summary>The date as the game has it, so that tests set it for pages, too.</summary>
    sealed class GameTime : ITimeSystem
    {
        readonly DefaultTimeSystem calendar = new(Clock.Zone, CultureInfo.InvariantCulture);

        public TimeZoneInfo DefaultTimeZone => calendar.DefaultTimeZone;
        public DateTimeOffset GetUtcNow() => new(Clock.UtcNow);
        public bool TryParse(string date, out long epochMilliseconds) => calendar.TryParse(date, out epochMilliseconds);
        public TimeSpan GetUtcOffset(long epochMilliseconds) => calendar.GetUtcOffset(epochMilliseconds);
    }
}

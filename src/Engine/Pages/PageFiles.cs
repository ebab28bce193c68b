/*
 * Gives a page's engine `fetch`, `XMLHttpRequest` and `location`, and puts an accessor in place of
 * browser features that it lacks. `Fill` runs a script that builds the two readers around one host
 * function, so the page reaches files only through the `read` delegate that the caller passes in.
 * The script assigns to `window`, so `window` must be defined before `Fill` runs; `setTimeout` is
 * looked up only when a request is made. Attempts to leave the page end in `Stay`, which only
 * logs.
 */
using Jint.Native;
using Jint.Runtime.Descriptors;
using Jint.Runtime.Interop;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>
/// What pages that were written for a browser look for around them: their address, and ways to read files, which end at the pages' own
/// folder. What a browser has beyond that is missing here, and the log tells who asked for it.
/// </summary>
static class PageFiles
{
    /// <summary>
    /// Each name becomes a global accessor that reads as undefined. Without it, a bare `alert`
    /// would throw a ReferenceError, and `window.alert` would be undefined with nothing in the log.
    /// </summary>
    static readonly string[] Missing =
    [
        "alert", "confirm", "prompt", "open", "navigator", "history", "screen", "sessionStorage", "indexedDB", "requestAnimationFrame",
        "getComputedStyle", "Image", "Audio", "WebSocket", "EventSource", "Worker",
    ];

    /// <summary>Answers come a frame later, as pages expect of them.</summary>
    const string Readers = """
        (read => {
          window.fetch = address => new Promise((resolve, reject) => setTimeout(() => {
            const text = read(`${address}`);
            if (text === null) reject(new TypeError(`"${address}" cannot be fetched`));
            else resolve({ ok: true, status: 200, url: `${address}`, text: async () => text, json: async () => JSON.parse(text) });
          }));

          window.XMLHttpRequest = class {
            readyState = 0; status = 0; responseType = ''; responseText = ''; response = null;
            #listeners = [];
            #isAsync = true;
            #address;

            open(method, address, isAsync = true) {
              if (method.toUpperCase() !== 'GET') throw new TypeError(`pages can only GET files, not ${method} "${address}"`);
              this.#address = `${address}`;
              this.#isAsync = isAsync;
              this.readyState = 1;
            }

            send() {
              if (this.#isAsync) setTimeout(() => this.#answer());
              else this.#answer();
            }

            addEventListener(type, listener) { this.#listeners.push([type, listener]); }
            setRequestHeader() {}
            overrideMimeType() {}
            abort() { this.#address = undefined; }

            #answer() {
              if (this.#address === undefined) return;
              const text = read(this.#address);
              this.readyState = 4;
              this.status = text === null ? 0 : 200;
              this.responseText = text ?? '';
              this.response = text !== null && this.responseType === 'json' ? JSON.parse(text) : text;
              for (const type of ['readystatechange', text === null ? 'error' : 'load', 'loadend']) {
                const event = { type, target: this };
                this['on' + type]?.(event);
                for (const [wanted, listener] of this.#listeners) if (wanted === type) listener.call(this, event);
              }
            }
          };
        })
        """;

    /// <param name="read">The text of a file that the page names, or null.</param>
    public static void Fill(JsEngine engine, string page, Func<string, string?> read)
    {
        // The script evaluates to a function that takes `read`. `Prepare` keeps the parsed form by
        // name and code, so later pages reuse it. A missing file has to arrive as JavaScript null,
        // because the script tests with `=== null` and undefined would pass for text.
        engine.Invoke(engine.Evaluate(PageScripts.Prepare(new PageScripts.Source("readers of files", Readers))),
            new ClrFunction(engine, "read", (_, values) => read(values[0].ToString()) is { } text ? text : JsValue.Null));
        // Built once, so each read of `location` gives the same object. Assigning to it runs
        // `Stay` and leaves the object in place.
        var location = Location(engine, page);
        Define("location", () => location, _ => Stay(page));
        foreach (string name in Missing)
            Define(name, () => Miss(name), value => Bring(name, value));

        // Even `typeof alert` runs this getter, so a page that only tests for a feature is logged
        // too, and then carries on as if it were absent.
        JsValue Miss(string name)
        {
            Log.WarnOnce($"{page}: pages have no \"{name}\" here");
            return JsValue.Undefined;
        }

        // A page may bring what it misses.
        void Bring(string name, JsValue value) => engine.Global.DefineOwnProperty(name, new PropertyDescriptor(value, true, true, true));

        // Configurable is what lets `Bring` turn the accessor into a plain property, and lets a
        // page declare its own `function open() {}` at top level. Not being enumerable keeps these
        // names out of loops over `window`.
        void Define(string name, Func<JsValue> get, Action<JsValue> set) => engine.Global.DefineOwnProperty(name, new GetSetPropertyDescriptor(
            new ClrFunction(engine, name, (_, _) => get()),
            new ClrFunction(engine, name, (_, values) =>
            {
                set(values[0]);
                return JsValue.Undefined;
            }), enumerable: false, configurable: true));
    }

    /// <summary>The folder of the pages is the top of their world: where it lies on the machine is none of their business.</summary>
    static JsObject Location(JsEngine engine, string page)
    {
        var address = new Uri(PageScripts.Top, page);
        var location = new JsObject(engine);
        location.Set("protocol", "file:");
        location.Set("pathname", address.AbsolutePath);
        // Plain properties: a page may write `location.hash` and read it back, but href is
        // computed from `address` and does not follow.
        foreach (string name in (string[])["host", "hostname", "port", "search", "hash"])
            location.Set(name, "");
        // An accessor, because `location.href = "b.html"` is a common way to leave a page: the
        // assignment calls the setter, which logs it and changes nothing.
        location.DefineOwnProperty("href", new GetSetPropertyDescriptor(
            new ClrFunction(engine, "href", (_, _) => address.AbsoluteUri), Leave("href"), enumerable: true));
        foreach (string name in (string[])["assign", "replace", "reload"])
            location.Set(name, Leave(name));
        // Makes `${location}` and string concatenation give the address instead of "[object
        // Object]".
        location.Set("toString", new ClrFunction(engine, "toString", (_, _) => address.AbsoluteUri));
        return location;

        // Serves as the setter of href and as a method alike, since it ignores its arguments.
        ClrFunction Leave(string name) => new(engine, name, (_, _) =>
        {
            Stay(page);
            return JsValue.Undefined;
        });
    }

    static void Stay(string page) => Log.WarnOnce($"{page}: a page cannot go to another one; the game opens them");
}

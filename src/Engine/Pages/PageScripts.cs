using System.Collections.Concurrent;
using Acornima.Ast;
using AngleSharp;
using AngleSharp.Browser;
using AngleSharp.Html.Dom;
using AngleSharp.Html.Parser;
using Jint;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>
/// Reads pages and the scripts they name. Preparing a large script takes a hundred times as long as running it, so prepared ones
/// are kept; they are immutable, and all pages share them.
/// </summary>
static class PageScripts
{
    /// <summary>Touches what story scripts use, so that the first real page finds the interpreter awake.</summary>
    const string Stretch = """
        <title>warm-up</title><p id="p" data-a="1">a</p><script>
        (async () => {
            class A { #x = 1; get x() { return this.#x } }
            for (const [k, v] of new Map([[1, 2]])) await k;
            let s = `a${[3, 1].sort().map(x => x + new A().x).join()}`;
            try { JSON.parse(JSON.stringify({ a: [1, { b: 2 }] })); throw new Error(s.replace(/a(\d)/g, (q, d) => d)) } catch { s += 'x' }
            function f(a, b = 1, ...c) { for (let i = 0; i < a; i++) { if (i % 3) b += i; else b-- } return { a, b, ...c } }
            switch (s) { case 'a': break; default: f(100) }
            console.debug(s); post({ s }); setTimeout(() => 0, 0);
            document.querySelector('#p').textContent = document.getElementById('p').dataset.a + document.title;
        })();
        window.onload = () => 0;
        </script>
        """;

    /// <summary>A text is decoded already. To learn what its charset means, the parser would load the tables of forty encodings, 5 MB.</summary>
    static readonly IConfiguration Parsing = Configuration.Default.Without<EncodingMetaHandler>();

    /// <summary>Addresses count from the folder of the pages, as if there were nothing around it.</summary>
    public static readonly Uri Top = new("file:///");

    static readonly ConcurrentDictionary<Source, Prepared<Script>> Known = new();

    public readonly record struct Source(string Name, string Code);

    /// <summary>What would run without being prepared first.</summary>
    public static IEnumerable<Source> Prepared => Known.Keys;

    /// <summary>Prepares all scripts of a folder on a thread of its own: the first page then opens as quickly as any other.</summary>
    public static Thread WarmUp(string folder)
    {
        var thread = new Thread(() => WarmUpNow(folder)) { IsBackground = true, Name = "Page warm-up", Priority = ThreadPriority.BelowNormal };
        thread.Start();
        return thread;
    }

    public static IHtmlDocument Parse(string text) =>
        new HtmlParser(new HtmlParserOptions { IsKeepingSourceReferences = true }, BrowsingContext.New(Parsing)).ParseDocument(text);

    /// <summary>The scripts of a page in the order in which they run.</summary>
    public static IEnumerable<Source> Of(IHtmlDocument html, string folder, string page)
    {
        foreach (var script in html.Scripts)
            if (Of(script, folder, page) is { } source)
                yield return source;
    }

    /// <summary>Null for what is no JavaScript, and for a file that cannot be read.</summary>
    public static Source? Of(IHtmlScriptElement script, string folder, string page)
    {
        if (!string.IsNullOrEmpty(script.Type) && !script.Type.Contains("javascript"))
        {
            if (script.Type.Equals("module", StringComparison.OrdinalIgnoreCase))
                Log.WarnOnce($"{page}: a <script type=\"module\"> does not run: leave the type out, and load what it imports with <script src>");
            return null;
        }
        if (!string.IsNullOrEmpty(script.Source))
            return NameOf(script.Source, page) is { } name && Read(folder, name, page) is { } code ? new Source(name, code) : null;
        // Empty lines before it give every fault the line that it has in the HTML file.
        int line = script.SourceReference?.Position.Line ?? 1;
        return new Source(page, new string('\n', line - 1) + script.Text);
    }

    /// <summary>
    /// The file that a page means by an address, which counts from that page on; ".." stops at the top of the folder. Null, and a line in
    /// the log, for what lies on the network or has another scheme.
    /// </summary>
    public static string? NameOf(string address, string page)
    {
        if (Uri.TryCreate(new Uri(Top, page), address, out var whole) && whole is { IsFile: true, Host: "" })
            return Uri.UnescapeDataString(whole.AbsolutePath[1..]);
        Log.WarnOnce($"{page}: \"{address}\" is refused: pages only get files of their own folder");
        return null;
    }

    // The code is part of the key: inline scripts of one page share its name, and files change while a page is being written.
    public static Prepared<Script> Prepare(Source source) =>
        Known.GetOrAdd(source, static source => JsEngine.PrepareScript(source.Code, source.Name));

    /// <summary>The text of a file in that folder; null and a line in the log if it lies outside or is not there.</summary>
    public static string? Read(string folder, string name, string askedBy)
    {
        if (SafePath.Below(folder, name) is not { } path)
            return null;
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{askedBy}: cannot read \"{name}\" in {folder}: {e.Message}");
            return null;
        }
    }

    static void WarmUpNow(string folder)
    {
        try
        {
            // Beside a busy game it may take long, and nobody waits for it.
            Page.Start(folder, "warm-up", Stretch, null, TimeSpan.FromMinutes(1)).Step();
            // The interpreter has listed all time zones of the world once; their 28,000 rules would stay.
            TimeZoneInfo.ClearCachedData();
            foreach (string file in Directory.EnumerateFiles(folder, "*.html", SearchOption.AllDirectories))
            {
                string page = Path.GetRelativePath(folder, file).Replace('\\', '/');
                foreach (var script in Of(Parse(File.ReadAllText(file)), folder, page))
                    Prepare(script);
            }
        }
        catch (Exception e)
        {
            // Whoever opens the page receives the same fault again, with its place.
            Log.Debug($"The warm-up of {folder} ended: {e.Message}");
        }
    }
}

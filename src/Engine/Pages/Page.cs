using AngleSharp.Html.Dom;
using Jint;
using Jint.Native;
using Jint.Native.Json;
using Jint.Native.Promise;
using Jint.Runtime;
using JsEngine = Jint.Engine;

namespace GlassTide.Engine;

/// <summary>
/// A local HTML page with its running scripts. They live in a sandbox with limits on time, memory and depth and see nothing of
/// the machine; whatever goes wrong in them is logged with file and line, and the caller goes on.
/// <list type="bullet">
/// <item>Page.cs: opening, running statements, faults</item>
/// <item>PageWindow.cs: what scripts find in their window</item>
/// <item>PageFiles.cs: their address, and how they read files</item>
/// <item>PageDocument.cs: what scripts see of the HTML</item>
/// <item>PageEvents.cs: addEventListener</item>
/// <item>PageTimers.cs: setTimeout and its family</item>
/// <item>PageScripts.cs: reading and preparing script files</item>
/// </list>
/// </summary>
public sealed class Page
{
    const int LongestTrace = 8;

    readonly JsEngine engine;
    readonly JsonParser json;
    readonly PageTimers timers;
    readonly PageDocument document;
    readonly PageEvents events;
    readonly string folder;
    readonly List<(object Promise, string Fault)> rejections = [];
    long posted, forgotten;
    bool isLoaded;

    Page(string folder, string name, IHtmlDocument html, Action<string>? heard, TimeSpan longestRun)
    {
        this.folder = folder;
        Name = name;
        engine = new JsEngine(PageWindow.Limits(longestRun));
        json = new JsonParser(engine);
        timers = new PageTimers(engine, function => Try(() => engine.Invoke(function.Callback, function.Arguments)));
        events = new PageEvents(engine, (listener, target, message) => Try(() => engine.Invoke(listener, target, [message])));
        events.Offer(engine.Global);
        document = new PageDocument(engine, html, events);
        PageWindow.Fill(engine, name, heard == null ? null : text =>
        {
            long number = ++posted;
            Inbox.Post(() =>
            {
                if (number > forgotten)
                    heard(text);
            });
        });
        PageFiles.Fill(engine, name,
            address => PageScripts.NameOf(address, name) is { } file ? PageScripts.Read(folder, file, name) : null);
        engine.SetValue("document", document.Object);
        engine.Advanced.PromiseRejectionTracker += HearRejection;
    }

    /// <summary>Tests have a script stopped after so many statements and not after some seconds: a busy machine changes nothing then.</summary>
    public static int MostStatements { get; set; }

    /// <summary>The file's name, as it was asked for.</summary>
    public string Name { get; }

    /// <summary>The HTML as it stands now: scripts may have changed it.</summary>
    public IHtmlDocument Html => document.Html;

    /// <summary>Grows with every change that scripts make to the HTML, so that who shows it knows when to lay it out anew.</summary>
    public int Changes => document.Changes;

    /// <summary>
    /// Reads a page of that folder and runs its scripts in their order, then its onload. A script that fails does not stop the next.
    /// Null, and a line in the log, if there is no such page.
    /// </summary>
    /// <param name="heard">Gets each text that the page posts, at the beginning of the next frame.</param>
    public static Page? Open(string folder, string name, Action<string>? heard = null) =>
        PageScripts.Read(folder, name, name) is { } text ? Start(folder, name, text, heard, PageWindow.LongestRun) : null;

    internal static Page Start(string folder, string name, string text, Action<string>? heard, TimeSpan longestRun)
    {
        var page = new Page(folder, name, PageScripts.Parse(text), heard, longestRun);
        foreach (var script in PageScripts.Of(page.Html, folder, name))
            page.Execute(script);
        page.events.Send(page.document.Object, PageEvents.Parsed);
        page.TellWhenLoaded();
        return page;
    }

    /// <summary>What it has posted is not delivered any more.</summary>
    public void Close() => forgotten = long.MaxValue;

    /// <summary>What it has posted so far is not delivered any more; what it posts from now on is.</summary>
    public void ForgetPosts() => forgotten = Math.Max(forgotten, posted);

    /// <summary>Runs a statement in the page; false if it failed.</summary>
    public bool Run(string statement) => Try(() => engine.Execute(statement, Name + " (statement of the game)"));

    /// <summary>Calls a function of the page with one value, given as JSON text: four times quicker than a statement that says the same.</summary>
    public bool Call(string function, string argument) => Try(() =>
        engine.Invoke(engine.Evaluate(PageScripts.Prepare(new PageScripts.Source(Name, function))), json.Parse(argument)));

    /// <summary>Runs what is due: scripts that the page has added, timers, then whatever waits for a promise. Once a frame.</summary>
    public void Step()
    {
        // One that adds another leaves that to the next frame, or two could keep this one busy for ever.
        for (int due = document.Added.Count; due > 0; due--)
        {
            var (element, target) = document.Added.Dequeue();
            bool hasRun = PageScripts.Of(element, folder, Name) is { } script && Execute(script);
            events.Send(target, hasRun ? PageEvents.Loaded : PageEvents.Failed);
        }
        TellWhenLoaded();
        timers.Step();
        if (rejections.Count == 0)
            return;
        // Reported only now: a handler may be added to a promise after it has failed.
        foreach (var (_, fault) in rejections)
            Log.Error($"{fault} (in a promise that nobody handles)");
        rejections.Clear();
    }

    bool Execute(PageScripts.Source script) => Try(() => engine.Execute(PageScripts.Prepare(script)));

    /// <summary>Scripts that were added meanwhile belong to the page.</summary>
    void TellWhenLoaded()
    {
        if (isLoaded || document.Added.Count > 0)
            return;
        isLoaded = true;
        if (Html.Body?.GetAttribute("onload") is { } code)
            RunOnLoad(code);
        events.Send(engine.Global, PageEvents.Loaded);
    }

    /// <summary>Apart from its caller, which runs in every frame and would allocate for the lambda each time.</summary>
    void RunOnLoad(string code) => Try(() => engine.Execute(code, $"{Name} (onload)"));

    bool Try(Action run)
    {
        try
        {
            run();
            // What waited for a promise goes on inside the same call, however the page was entered.
            engine.Advanced.ProcessTasks();
            return true;
        }
        catch (Exception e)
        {
            Log.Error(Describe(e));
            return false;
        }
    }

    string Describe(Exception e) => e switch
    {
        JavaScriptException js => $"{js.Location.SourceFile ?? Name}:{js.Location.Start.Line}: {js.Message}{Short(js.JavaScriptStackTrace)}",
        // The parser's message ends with file and line.
        ScriptPreparationException => $"{Name}: {e.Message}",
        TimeoutException or StatementsCountOverflowException => $"{Name}: a script ran too long and was stopped{Short(engine.Advanced.StackTrace)}",
        MemoryLimitExceededException => $"{Name}: a script took more than {PageWindow.MostMemory >> 20} MB and was stopped{Short(engine.Advanced.StackTrace)}",
        _ => $"{Name}: {e.GetType().Name}: {e.Message}{Short(engine.Advanced.StackTrace)}",
    };

    void HearRejection(object? sender, PromiseRejectionTrackerEventArgs e)
    {
        if (e.Operation == PromiseRejectionOperation.Reject)
            rejections.Add((e.Promise, $"{Name}: {(e.Value is JsObject ? "" : e.Value)}{Short((e.Value as JsError)?.Get("stack").ToString())}"));
        else
            rejections.RemoveAll(rejection => ReferenceEquals(rejection.Promise, e.Promise));
    }

    /// <summary>An endless recursion leaves thousands of lines.</summary>
    static string Short(string? trace) =>
        string.IsNullOrWhiteSpace(trace) ? "" : "\n" + string.Join('\n', trace.Split('\n').Take(LongestTrace)).TrimEnd();
}

/*
 * Runs HTML pages with scripts in a HiddenPage and checks what they post back to the game, what is
 * logged and which files they can reach. Open writes a script into a page and loads it; posts are
 * queued and reach the Posted event in a later Step, where heard collects them. Expect compares
 * and empties that list, so the number of steps between two calls is part of what is tested.
 * Faulty scripts must leave one line in the log and let the page go on.
 */
namespace GlassTide.Tests;

public class PageTests : EngineTest
{
    readonly HiddenPage page;
    readonly List<string> heard = [];
    /// <summary>
    /// The limit is static: it is read before a test can change it and put back in Dispose.
    /// </summary>
    readonly long mostMemory = PageWindow.MostMemory;

    public PageTests()
    {
        page = new SceneObject("page").Add<HiddenPage>();
        page.Folder = Path.Combine(Home, "scripts");
        Directory.CreateDirectory(page.Folder);
        page.Posted += heard.Add;
    }

    public override void Dispose()
    {
        base.Dispose();
        PageWindow.MostMemory = mostMemory;
    }

    void Write(string name, string text) => File.WriteAllText(Path.Combine(page.Folder, name), text);

    void Open(string script)
    {
        Write("page.html", $"<script>{script}</script>");
        Assert.True(page.Load("page.html"));
    }

    /// <summary>
    /// Without arguments it demands that nothing has arrived since the last call.
    /// </summary>
    void Expect(params string[] posts)
    {
        Assert.Equal(posts, heard);
        heard.Clear();
    }

    [Fact]
    public void Scripts_run_in_the_order_of_the_page_and_know_its_html()
    {
        Write("lib.js", "var order = ['lib'];");
        Write("page.html", """
            <title>潮</title><script src="lib.js"></script><script>order.push(document.title)</script>
            <div id="root" data-chapter="3"><b>港</b></div><script type="text/template">not a script {{</script>
            <script>
              window.onload = () => { order.push('onload'); post(order) };
              order.push(document.getElementById('root').dataset.chapter, document.querySelector('#root b').textContent);
            </script>
            """);
        page.Load("page.html");
        // The scripts have run by now, but their posts wait for the next frame.
        Expect();
        Step();
        // A posted value that is not a text arrives as JSON. The template is not run, and onload
        // comes after all scripts.
        Expect("""["lib","潮","3","港","onload"]""");
    }

    [Fact]
    public void A_module_is_named_since_it_does_not_run_and_data_are_not()
    {
        Write("page.html", """<script type="application/json">{"a":1}</script><script type="module">import { a } from './lib.js'; post(a)</script>""");
        page.Load("page.html");
        Step();
        Expect();
        // The single complaint is for the module; the block of JSON is data and passes without
        // one.
        Assert.Single(Complaints);
        ExpectLog("page.html: a <script type=\"module\"> does not run");
    }

    [Fact]
    public void Posts_arrive_one_frame_later_in_their_order_and_never_inside_a_call()
    {
        // This handler runs a script during a delivery, and what that posts must wait for the next
        // frame: "1" leads to "2", then "2" to "3", while "9" leads to nothing.
        page.Posted += text => page.Run($"if ({text} < 5) post({text} + 1)");
        Open("post('1'); var kept = { a: 1 }; post(9); kept.a = 2;");
        Expect();
        Step();
        Expect("1", "9");
        Step();
        Expect("2");
        page.Call("post", """{"say":"'潮'\n"}""");
        Expect();
        // Added last, it closes the page right after "3" was heard. The object posted by Call
        // still waits behind it and is dropped, as is the 4 that the first handler has just
        // posted.
        page.Posted += _ => page.Close();
        Step();
        Expect("3");
        Step();
        Expect(); // what it said before it was closed goes nowhere
    }

    [Fact]
    public void Timers_follow_the_games_time()
    {
        Open("""
            setTimeout(() => post('late'), 60); setTimeout(post, 30, 'early'); clearTimeout(setTimeout(post, 10, 'never'));
            var left = 2, beat = setInterval(() => { post('beat'); if (--left == 0) clearInterval(beat) }, 20);
            """);
        Clock.Scale = 0;
        // With the scale at 0 no game time passes, however many frames go by.
        Step(30);
        Expect();
        Clock.Scale = 1;
        Step(10, 0.01);
        // The ten steps make 100 ms: beats at 20 and 40, after which the interval clears itself,
        // "early" at 30 and "late" at 60.
        Expect("beat", "early", "beat", "late");
    }

    [Fact]
    public void A_timer_that_sets_itself_again_at_once_runs_once_a_frame()
    {
        Open("var n = 0; (function again() { n++; setTimeout(again, 0) })()");
        Step(3);
        page.Run("post(n)");
        Step();
        // One run while loading and one in each of the three frames. A delay of 0 must not run
        // again within the same frame, or the loop would not end.
        Expect("4");
    }

    [Fact]
    public void Async_scenes_wait_for_the_games_answers()
    {
        Open("""
            let answer; const say = text => new Promise(done => { answer = done; post(text) });
            (async () => { const reply = await say('ready?'); queueMicrotask(() => post('after')); post(reply + '!'); })();
            """);
        Step(5);
        Expect("ready?");
        // The argument is JSON, hence the inner quotes. The call also runs the waiting promise and
        // its microtasks, so both posts arrive with the next step.
        page.Call("answer", "\"yes\"");
        Step();
        Expect("yes!", "after");
    }

    [Fact]
    public void Pages_remember_texts_for_each_other()
    {
        Open("localStorage.setItem('way', 2)");
        // This second page reads what the first one stored: the number comes back as a text, and a
        // removed entry as null.
        Open("post(localStorage.getItem('way')); localStorage.removeItem('way'); post(localStorage.getItem('way'))");
        Step();
        Expect("2", "null");
    }

    [Fact]
    public void Dates_and_dice_are_the_games()
    {
        Clock.UtcNow = new DateTime(2026, 12, 24, 1, 2, 3);
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(9), null, null);
        Chance.Seed(7);
        Open("post(new Date().toISOString() + ' ' + new Date().getHours()); post(Math.random())");
        // The same seed again must give the same number, which shows that Math.random draws from
        // Chance.
        Chance.Seed(7);
        page.Run("post(Math.random())");
        Step();
        // The game's clock gives the date and its zone the hour: 1 o'clock UTC is 10 at nine hours
        // ahead.
        Assert.Equal("2026-12-24T01:02:03.000Z 10", heard[0]);
        Assert.Equal(heard[1], heard[2]);
    }

    /// <summary>
    /// Each case gives a script, the place and the words that its log line must contain; empty
    /// words leave only the place to be checked.
    /// </summary>
    [Theory]
    [InlineData("\nvar a = ;", "page.html:2", "Unexpected token")]
    [InlineData("function f() {\n  nobody.home();\n}\n f();", "page.html:2", "nobody is not defined")]
    [InlineData("\n\nwhile (true) {}", "page.html:3", "ran too long")]
    [InlineData("(function again() { Promise.resolve().then(again) })()", "page.html", "was stopped")]
    [InlineData("(function deeper() { return deeper() + 1 })()", "page.html:1", "Maximum call stack")]
    [InlineData("'a'.replace(/a/, function deeper() { return 'a'.replace(/a/, deeper) })", "page.html:1", "Maximum call stack")]
    [InlineData("let s = 'x'; while (true) s += s", "page.html:1", "")]
    [InlineData("const all = []; while (true) all.push(new Array(1e5).fill(1))", "page.html:1", "MB")]
    [InlineData("/^(a+)+$/.test('a'.repeat(40) + '!')", "page.html", "ran too long")]
    [InlineData("document.querySelector('((')", "page.html", "")]
    [InlineData("setTimeout('post(1)')", "page.html:1", "needs a function")]
    [InlineData("\n(async () => { await 0; throw new Error('lost') })()", "page.html:2", "lost")]
    public void What_a_script_does_wrong_is_logged_with_its_place_and_the_page_goes_on(string script, string place, string fault)
    {
        // 32 << 20 bytes are 32 MB, little enough for the greedy scripts to reach the limit
        // quickly.
        PageWindow.MostMemory = 32 << 20;
        Write("page.html", $"<script>{script}</script><script>post('next')</script>");
        page.Load("page.html");
        Step();
        page.Run("post('still here')");
        Step();
        // The second script of the page and a later call must both still run after the first one
        // failed.
        Expect("next", "still here");
        string line = Assert.Single(Complaints);
        Assert.Contains(place, line);
        Assert.Contains(fault, line);
        ExpectLog(place);
    }

    [Fact]
    public void The_player_waits_for_a_script_only_so_long()
    {
        Page.MostStatements = 0;
        // The last argument is the longest time to wait, 20 ms, after which the endless loop is
        // given up.
        Page.Start(page.Folder, "page.html", "<script>while (true) {}</script>", null, TimeSpan.FromMilliseconds(20));
        ExpectLog("ran too long");
    }

    [Fact]
    public void A_timer_that_hangs_is_not_run_again()
    {
        Open("""
            setInterval(() => { while (true) {} }, 1); setInterval(post, 1, 'fine');
            setTimeout(function again() { Promise.resolve().then(again) }, 1);
            """);
        Step(4);
        ExpectLog("ran too long");
        ExpectLog("was stopped");
        // The good interval fires in all four frames, but the posts of the last are still waiting.
        // Each hanging timer is dropped after its first run, so each leaves just one line.
        Expect("fine", "fine", "fine");
    }

    [Theory]
    [InlineData("../secret.html")]
    [InlineData("sub/../../secret.html")]
    [InlineData("/etc/hostname")]
    [InlineData("missing.html")]
    public void Pages_come_only_from_their_folder(string name)
    {
        // The file really exists one level above the folder, so a refusal cannot be mistaken for a
        // missing file.
        File.WriteAllText(Path.Combine(Home, "secret.html"), "<script>post('out')</script>");
        Assert.False(page.Load(name));
        ExpectLog(name);
    }

    [Fact]
    public void Scripts_come_only_from_the_folder_of_their_page()
    {
        Directory.CreateDirectory(Path.Combine(page.Folder, "sub"));
        File.WriteAllText(Path.Combine(Home, "secret.js"), "post('out')");
        Write("lib.js", "post('lib')");
        // The border is page.Folder and not the page's own subfolder: "../lib.js" stays inside and
        // runs, "../../secret.js" leads out and is only logged.
        Write("sub/page.html", "<script src='../lib.js'></script><script src='../../secret.js'></script><script src='file:///etc/hostname'></script>");
        page.Load("sub/page.html");
        Step();
        Expect("lib");
        ExpectLog("secret.js");
        ExpectLog("etc/hostname");
    }

    [Fact]
    public void Pages_written_for_a_browser_load_scripts_and_files_before_their_load_event()
    {
        Directory.CreateDirectory(Path.Combine(page.Folder, "sub"));
        Write("sub/scene 1.json", "{ \"title\": \"潮\" }");
        Write("sub/lib.js", "post('lib')");
        Write("sub/page.html", """
            <script>
              window.addEventListener('load', event => post(event.type));
              document.addEventListener('DOMContentLoaded', () => post('parsed'));
              const script = document.createElement('script');
              script.src = 'lib.js?v=2';
              script.onload = () => post('added');
              document.getElementsByTagName('head')[0].appendChild(script);
              const lost = document.createElement('script');
              lost.src = 'lost.js';
              lost.addEventListener('error', () => post('lost'));
              script.parentNode.insertBefore(lost, script);
              post(location.href + ' ' + location.protocol);
              fetch('scene%201.json').then(reply => reply.json()).then(scene => post(scene.title));
              const request = new XMLHttpRequest();
              request.open('GET', 'scene 1.json');
              request.onreadystatechange = () => request.readyState === 4 && post(request.status + request.responseText);
              request.send();
            </script><body onload="post('body')">
            """);
        page.Load("sub/page.html");
        Step(3);
        // Added scripts run in the order they were added, not in that of the document, and each
        // ends in its own load or error event. The load event of the page waits for them, and the
        // two requests are answered after it. Addresses start at the page folder, a query is
        // ignored and %20 is decoded.
        Expect("file:///sub/page.html file:", "parsed", "lib", "added", "lost", "body", "load", "潮", "200{ \"title\": \"潮\" }");
        ExpectLog("lost.js");
    }

    [Theory]
    [InlineData("https://example.com/page.html")]
    [InlineData("//example.com/page.html")]
    [InlineData("data:text/plain,out")]
    [InlineData("../secret.html")]
    [InlineData("..%2fsecret.html")]
    [InlineData("..\\\\secret.html")]
    [InlineData("/etc/hostname")]
    [InlineData("file:///etc/hostname")]
    [InlineData("file://localhost/etc/hostname")]
    public void No_reader_leaves_the_folder(string address)
    {
        File.WriteAllText(Path.Combine(Home, "secret.html"), "out");
        // The same address is tried by a direct request, by fetch and by an added script. The file
        // holds "out", so a reader that got through would show it among the posts.
        Open($$"""
            const direct = new XMLHttpRequest();
            direct.open('GET', '{{address}}', false);
            direct.send();
            post(direct.status + direct.responseText);
            fetch('{{address}}').then(reply => reply.text()).then(post, error => post(error.name));
            const script = document.createElement('script');
            script.src = '{{address}}';
            script.onerror = () => post('refused');
            document.head.appendChild(script);
            """);
        Step(3);
        // The direct request answers at once with status 0 and no text, the script raises its
        // error event and fetch rejects with a TypeError.
        Expect("0", "refused", "TypeError");
        Assert.NotEmpty(Complaints);
        // The list is copied first, because ExpectLog takes lines off it.
        Complaints.ToList().ForEach(ExpectLog);
    }

    [Fact]
    public void What_pages_miss_is_logged_and_they_may_bring_it()
    {
        Open("post(typeof navigator); var alert = text => post(text); alert('own'); location.href = 'other.html'; addEventListener('click', post)");
        Step();
        // The page's own alert is used and not logged. The missing navigator, the move to another
        // page and the click listener each leave a line instead of stopping the script.
        Expect("undefined", "own");
        ExpectLog("navigator");
        ExpectLog("another");
        ExpectLog("click");
    }

    [Fact]
    public void The_warm_up_prepares_what_pages_will_run()
    {
        Write("lib.js", "var lib = 1;");
        Write("page.html", "<script src='lib.js'></script><script>post(lib)</script>");
        // Join waits until the preparation is over, since Prepared is read right after it.
        PageScripts.WarmUp(page.Folder).Join();
        // The entry holds the code as well as the name.
        Assert.Contains(PageScripts.Prepared, source => source is { Name: "lib.js", Code: "var lib = 1;" });
        page.Load("page.html");
        Step();
        Expect("1");
    }
}

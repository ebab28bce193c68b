namespace GlassTide.Tests;

/// <summary>
/// The script engine with a real page. <see cref="Begin"/> opens one that only writes down what it hears, so that a test can
/// <see cref="Ask"/> or <see cref="Post"/> commands, or <see cref="Script"/> a few lines of its own. <see cref="BeginStory"/> opens the
/// game's own start page, on which <see cref="Tell"/> plays lines in the writers' words.
/// </summary>
public abstract class ScriptTest : ServicesTest
{
    const string Listener = """
        const send = batch => post(encodeURIComponent(JSON.stringify(batch)));
        const note = (call, value) => console.info('heard ' + JSON.stringify({ call, value }));
        function UnityCallBack(reply) { note('UnityCallBack', reply) }
        function JSUnityCall(text) { note('JSUnityCall', JSON.parse(text)) }
        function JSUnityCall2(message) {
            note('JSUnityCall2', message);
            if (message.com == 'changeMode' && window.isUp) send({ command: 'ready' });
            isUp = true
        }
        """;

    int lastId = 1000;

    protected ScriptTest()
    {
        Log.Written += Overhear;
        // As the loading screen does it: no test needs tables or sounds only to run commands.
        ADVCore.ph = ADVCore.Phase.Idle;
    }

    /// <summary>Every call that the listening page got, in order.</summary>
    protected List<(string Call, Json Value)> Heard { get; } = [];

    protected List<Json> Answers => [.. Heard.Where(heard => heard.Call == "UnityCallBack").Select(heard => heard.Value)];
    protected List<Json> Messages => [.. Heard.Where(heard => heard.Call != "UnityCallBack").Select(heard => heard.Value)];

    public override void Dispose()
    {
        Log.Written -= Overhear;
        base.Dispose();
    }

    /// <summary>A controller on an object of its own, active, with the listening page ready.</summary>
    protected T Begin<T>(Action<T>? fill = null) where T : ADVCmds, new() => Begin(new SceneObject("Controller").Add(fill));

    /// <summary>The same for a controller out of a scene or template.</summary>
    protected T Begin<T>(T controller) where T : ADVCmds
    {
        controller.SetCmdSet();
        ShipPage();
        AwaitMode(ADVCore.Mode.TOP);
        Heard.Clear();
        return controller;
    }

    /// <summary>Makes the controller active, with "end" among its keywords, and has the game's start page ready in that mode.</summary>
    protected T BeginStory<T>(T controller, ADVCore.Mode mode = ADVCore.Mode.TOP) where T : ADVCmds
    {
        controller.SetCmdSet();
        ADVCmds.cmdDic.TryAdd("end", controller.CmdFunc_End);
        AwaitMode(mode);
        return controller;
    }

    /// <summary>Starts the body of an async script as a phase; what is returned tells whether its "end" has come.</summary>
    protected static Func<bool> Tell(string lines)
    {
        bool hasEnded = false;
        Script($"mode('top').phase('test', async () => {{ {lines} }})");
        ADVCmds.Active!.StartPhase(new Json { ["com"] = "test" }, () => hasEnded = true);
        return () => hasEnded;
    }

    /// <summary>Puts the listening page in the start page's place; the script is what it does when it is loaded.</summary>
    protected static void ShipPage(string script = "send({ command: 'ready' })", string name = ADVCore.starthtml)
    {
        ADVCore.CreateWebView();
        Directory.CreateDirectory(ADVCore.webview!.Folder);
        File.WriteAllText(Path.Combine(ADVCore.webview.Folder, name), $"<script>{Listener}\n{script}</script>");
    }

    protected void AwaitMode(ADVCore.Mode mode)
    {
        ADVCore.ChangeMode(mode, () => { });
        Player.StepUntil(() => ADVCore.isReady && ADVCore.IsIdle, 1, "the page's \"ready\"");
    }

    /// <summary>Runs JavaScript in the page.</summary>
    protected static void Script(string code) => Assert.True(ADVCore.webview!.Run(code));

    /// <summary>The page posts a command or an array of them, written as JavaScript: <c>{ command: 'wait', frame: 3 }</c>. No frame passes.</summary>
    protected static void Post(string batch) => Script($"send({batch})");

    /// <summary>Posts a command that wants an answer and lets it begin; <see cref="AnswerTo"/> takes the id that is returned.</summary>
    protected int Send(string command)
    {
        Post($"{{ ...{command}, callBack: true, id: {++lastId} }}");
        Step(2);
        return lastId;
    }

    protected bool IsAnswered(int id) => Answers.Exists(answer => answer.GetLong("id") == id);

    /// <summary>Plays on until the command is answered.</summary>
    protected Json AnswerTo(int id, double seconds = 10)
    {
        Player.StepUntil(() => IsAnswered(id), seconds, "the command's answer");
        return Answers.First(answer => answer.GetLong("id") == id);
    }

    /// <summary>Posts one command and plays on until its answer.</summary>
    protected Json Ask(string command, double seconds = 10) => AnswerTo(Send(command), seconds);

    /// <summary>Whether the command was carried out, not refused.</summary>
    protected bool Do(string command, double seconds = 10) => Ask(command, seconds).GetBool("result");

    /// <summary>Waits for the error window and presses a button, counted from 0.</summary>
    protected void PressError(int button)
    {
        Player.StepUntil(ErrDlg.IsOpening, 10, "the error window");
        Player.Wait(1);
        Player.Tap($"Button{button + 1}");
        Player.Wait(1);
    }

    void Overhear(LogLine line)
    {
        const string Mark = ": heard ";
        if (line.Text.IndexOf(Mark, StringComparison.Ordinal) is >= 0 and var at && Json.Parse(line.Text[(at + Mark.Length)..]) is { } heard)
            Heard.Add((heard.GetText("call"), heard["value"]!));
    }
}

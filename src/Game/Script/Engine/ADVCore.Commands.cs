namespace GlassTide;

// Batches run in the order of their arrival, and all commands that are done at once in one frame.
public partial class ADVCore
{
    /// <summary>Keys for the next answer. Those of a command that asked for none go out with the next one that does.</summary>
    public static readonly Json writer2 = new();

    /// <summary>What the waiting command waits for; asked once a frame.</summary>
    public static WaitFunc? waitFunc;

    /// <summary>Takes away what the waiting command shows, should it be cancelled.</summary>
    public static Action? cancelFunc;

    /// <summary>The command of a batch that runs or waits.</summary>
    public static Json? jsonCmd;

    /// <summary>Copies of the immediate commands: they overtake all batches.</summary>
    internal static readonly Queue<Json> jsons_im = [];

    static readonly Queue<IReadOnlyList<Json>> jsons = [];
    static IReadOnlyList<Json> jsonSrc = [];
    static int jsonIdx;

    /// <summary>True while the command must go on waiting.</summary>
    public delegate bool WaitFunc();

    /// <summary>Nothing runs, waits or is queued.</summary>
    public static bool IsIdle => ph == Phase.Idle && jsons.Count == 0 && jsons_im.Count == 0;

    /// <summary>Answers the batch's command, if it asked for that and has no answer yet.</summary>
    public static void ExecJSCallBack(bool result) => Complete(jsonCmd, result);

    /// <summary>Refuses the command that is being handled. The page is notified of it even if it asked for no answer.</summary>
    public static void ExecJSCallBackFalse()
    {
        if ((ADVCmds.RunningImmediate ?? jsonCmd) is not { } command)
            return;
        Log.Info($"{PageName}: refused {Excerpt(command.ToText())}");
        command["callBack"] = true;
        Complete(command, false);
    }

    /// <summary>Lets a handler answer after its command is done: run what it returns when the time has come. Null if no answer is wanted.</summary>
    public static Action? DeferAnswer(Json command)
    {
        if (!command.GetBool("callBack"))
            return null;
        command["callBack"] = false;
        var reply = new Json { ["id"] = command.GetLong("id"), ["result"] = true };
        var asker = webview;
        return () =>
        {
            // A page that was loaded meanwhile gives the same ids to other commands.
            if (ReferenceEquals(asker, webview))
                CallPage("UnityCallBack", reply);
        };
    }

    /// <summary>Nothing that is queued, pooled or waiting will run or be answered. What is posted later runs as usual.</summary>
    public static void CancelCmdAll()
    {
        ClearCmdJsons();
        jopool.Clear();
        var cancelled = cancelFunc;
        DropBatch();
        // During the set-up, batches have to go on waiting.
        if (ph != Phase.NotStarted)
            ph = Phase.Idle;
        cancelled?.Invoke();
    }

    public static void ClearCmdJsons()
    {
        jsons.Clear();
        jsons_im.Clear();
        if (pageState == PageState.Told)
            pageState = PageState.ReadyLost;
    }

    static void DropBatch()
    {
        writer2.Clear();
        jsonSrc = [];
        jsonIdx = 0;
        jsonCmd = null;
        waitFunc = null;
        cancelFunc = null;
    }

    void StepCommands()
    {
        if (ph == Phase.Idle && jsons.TryDequeue(out var batch))
        {
            jsonSrc = batch;
            jsonIdx = 0;
            ph = Phase.Run;
        }
        else if (ph == Phase.Run)
            RunBatch();
        else if (ph == Phase.Wait)
            Poll();
    }

    void RunBatch()
    {
        while (ph == Phase.Run && jsonIdx < jsonSrc.Count)
        {
            var command = jsonCmd = jsonSrc[jsonIdx++];
            if (bLoadWatch && ADVCmds.hsLoadWatchEnds.Contains(ADVCmds.KeywordOf(command)))
                bLoadWatch = false;
            bool isDone = Guarded(command, ADVCmds.ExecCmd);
            if (WasCancelled(command))
                return;
            if (isDone)
                Finish(command);
            else
                ph = Phase.Wait;
        }
        if (ph == Phase.Run)
        {
            jsonSrc = [];
            jsonCmd = null;
            ph = Phase.Idle;
        }
    }

    void Poll()
    {
        var command = jsonCmd!;
        bool isDone = Guarded(command, static _ => !(waitFunc ?? throw new InvalidOperationException("Its handler waits, but set no waitFunc"))());
        if (!isDone || WasCancelled(command))
            return;
        ph = Phase.Run;
        Finish(command);
    }

    /// <summary>A handler may end the very batch that it runs in: by a change of mode, for one.</summary>
    static bool WasCancelled(Json command) => !ReferenceEquals(jsonCmd, command);

    /// <summary>A handler that fails has refused its command: the story goes on.</summary>
    internal static bool Guarded(Json command, Func<Json, bool> handle)
    {
        try
        {
            return handle(command);
        }
        catch (Exception e)
        {
            Log.Error($"{PageName}: the command {Excerpt(command.ToText())}", e);
            ExecJSCallBackFalse();
            return true;
        }
    }

    void Finish(Json command)
    {
        waitFunc = null;
        cancelFunc = null;
        if (bLoadWatch && ADVCmds.hsLoadCmds.Contains(ADVCmds.KeywordOf(command)))
            loadCnt++;
        ExecJSCallBack(true);
    }

    static void Complete(Json? command, bool result)
    {
        if (command?.GetBool("callBack") != true)
            return;
        command["callBack"] = false;
        writer2["id"] = command.GetLong("id");
        writer2["result"] = result;
        CallPage("UnityCallBack", writer2);
        writer2.Clear();
    }
}

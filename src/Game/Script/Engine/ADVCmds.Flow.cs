namespace GlassTide;

// The keywords that only pace a script, and the phases in which a screen lets its page play.
public partial class ADVCmds
{
    /// <summary>Asks for the tap that lets a script go on.</summary>
    public ADVNextBtn? nextBtn;

    /// <summary>
    /// Runs once, at the page's next "end", in controllers that bind that keyword to <see cref="CmdFunc_End"/>. Gets the page's answer
    /// where the controller takes one.
    /// </summary>
    [NotAuthored] public Action<Json?>? endAct;

    /// <summary>Sends a message that the page has to close with "end"; the action runs then. A page that falls silent cannot hold the player.</summary>
    /// <param name="fsend">Does not wait until the page is ready.</param>
    public void StartPhase(Json message, Action? act, bool fsend = false)
    {
        Action<Json?> ended = _ => act?.Invoke();
        endAct = ended;
        ADVCore.Expect("end", () => IsDestroyed || !ReferenceEquals(endAct, ended));
        ADVCore.JsCall(message, fsend);
    }

    /// <summary>Leaves a phase out: its action still comes in its turn, after what the page has queued.</summary>
    public void SkipPhase(Action? act)
    {
        endAct = _ => act?.Invoke();
        ADVCore.EntryCmdJson("""[{ "command":"end" }]""");
    }

    /// <summary>Shows the next mark and runs the action at the tap; at once on a screen that has no mark.</summary>
    public void ClickFunc(Action? act)
    {
        if (nextBtn == null)
        {
            act?.Invoke();
            return;
        }
        nextBtn.On(_ =>
        {
            nextBtn.Off();
            act?.Invoke();
        });
    }

    /// <summary>For handlers: holds the batch until the next mark is tapped.</summary>
    public bool WaitForClick(Action? then = null)
    {
        bool isClicked = false;
        ClickFunc(() => isClicked = true);
        return WaitUntil(() => isClicked, then, cancelled: () =>
        {
            if (nextBtn != null)
                nextBtn.Off();
        });
    }

    public virtual bool CmdFunc_End()
    {
        EndPhase(null);
        return true;
    }

    protected void EndPhase(Json? answer)
    {
        // Taken before it runs: it may begin the next phase.
        var act = endAct;
        endAct = null;
        act?.Invoke(answer);
    }

    void RegisterFlow()
    {
        Keyword("ready", ADVCore.CmdFunc_Ready);
        Keyword("stop", ADVCore.CmdFunc_Stop);
        Keyword("log", CmdFunc_DebugLog);
        Keyword("wait", CmdFunc_Wait);
        Keyword("click", CmdFunc_Click);
        Immediate("imLog", CmdFunc_IM_Log);
        Immediate("imBreak", CmdFunc_IM_Log);
        Immediate("im_notify", CmdFunc_Dummy);
    }

    static bool CmdFunc_DebugLog() => Note(Args);

    static bool CmdFunc_IM_Log() => Note(ImArgs);

    static bool Note(CmdArgs args)
    {
        if (args.Text("text") is { } text)
            Log.Debug($"{ADVCore.PageName}: {ADVCore.Excerpt(text)}");
        return true;
    }

    bool CmdFunc_Click() => WaitForClick();

    static bool CmdFunc_Wait() => Args.WholeFrameSeconds() is { } waitTime ? WaitUntil(() => (waitTime -= Clock.Delta) <= 0) : Refuse();
}

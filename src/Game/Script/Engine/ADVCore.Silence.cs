namespace GlassTide;

// A screen that waits for a page's word would wait for ever if the page is broken. The player is given a way out.
public partial class ADVCore
{
    /// <summary>The dialog that offers to restart or to ask the page again.</summary>
    public const string TimeoutDialog = "script_timeout_0";

    /// <summary>Seconds in which a page that owes a word may have nothing to run.</summary>
    public const float Patience = 20;

    static (string Word, Func<bool> HasCome)? owed;
    static float silence;

    /// <summary>Marks where screens begin and stop to wait for their page. It has no effect: <see cref="Expect"/> keeps the watch.</summary>
    public static void TOWatch(bool fl) { }

    /// <summary>The page owes that keyword. If it falls silent before, the log says so and the player may restart or try again.</summary>
    public static void Expect(string word, Func<bool> hasCome)
    {
        owed = (word, hasCome);
        silence = 0;
    }

    /// <summary>Stops everything and shows the text. Its buttons restart the game; only the second may lead back into the script.</summary>
    public static void Halt(MsgDlgCore.TextData text, bool mayRetry)
    {
        bError = true;
        ph = Phase.Halted;
        MsgDlg.OpenBg();
        ErrDlg.Open(text, button =>
        {
            MsgDlg.CloseBg();
            if (mayRetry && button == 1)
                Retry();
            else
                SceneLoader.GoHomeWithLogin();
        });
    }

    static void Retry()
    {
        CancelCmdAll();
        bError = false;
        if (!isOverride1stReady)
        {
            JsReCall();
            return;
        }
        // The page never became ready, so it is loaded anew.
        DestroyWebView();
        SetURL(starthtml);
        ScriptStart();
    }

    static void ExpectReady() => Expect("ready", () => isReady || pageState == PageState.ReadyLost && readyAct == null);

    static void StopExpecting() => owed = null;

    static void WatchSilence()
    {
        if (owed is not var (word, hasCome))
            return;
        // Cut: the computer may have slept, and the page with it.
        silence = IsIdle && !ErrDlg.IsOpening() ? silence + Clock.UnscaledDelta : 0;
        if (hasCome())
            StopExpecting();
        else if (silence > Patience)
        {
            silence = 0;
            Log.Error($"{PageName}: the page owes \"{word}\" and has been silent for {Patience} s. The last message to it: {Excerpt($"{jcBuf}")}");
            Halt(ErrDlg.Find(TimeoutDialog)!, mayRetry: true);
        }
    }
}

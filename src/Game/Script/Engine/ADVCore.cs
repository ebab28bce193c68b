using System.Collections;

namespace GlassTide;

/// <summary>
/// The script engine. Stories, guides and tutorials are pages that run unseen; a page posts batches of commands, the engine runs
/// them through the keywords of the screen's <see cref="ADVCmds"/> and answers. There is one for the whole run. See docs/scripts.md.
/// <list type="bullet">
/// <item>ADVCore.cs: its life and its frame</item>
/// <item>ADVCore.Entry.cs: what a page posts, and the count of loads for progress bars</item>
/// <item>ADVCore.Commands.cs: running, waiting, answering, cancelling</item>
/// <item>ADVCore.Page.cs: the page, its modes, the game's messages to it</item>
/// <item>ADVCore.Silence.cs: what happens when a page does not answer</item>
/// </list>
/// </summary>
public partial class ADVCore : Component
{
    public static ADVCore? s_inst;
    public static Phase ph;

    /// <summary>An error dialog has halted the engine: what the page posts and what is sent to it is dropped.</summary>
    public static bool bError;

    /// <summary>Run every frame after the commands. One may remove its own node.</summary>
    public static readonly LinkedList<Action> additionalUpdateFunc = [];

    /// <summary>The templates of 2D panels and of labels; <see cref="ADVCmds"/> gets them.</summary>
    public SceneObject? tex2DPanel, advLabel;

    [NotAuthored] public bool initOk;

    static ADVCore() => World.Resetting += Forget;

    public enum Phase { NotStarted = 0, Idle = 10, Run = 20, Wait = 30, Halted = 999 }

    /// <summary>Batches wait until the system's sounds and the player's state are there. A second call does nothing.</summary>
    public static void SetUp() => s_inst!.StartTask(CorSetUp());

    /// <summary>The same, for a screen that waits for it.</summary>
    public static IEnumerator CorSetUp()
    {
        var core = s_inst!;
        if (core.initOk)
            yield break;
        if (VOXEMan.s_inst)
            yield return VOXEMan.s_inst.LoadSysZMB();
        yield return ParamWatcher.SetUpCor(true);
        core.initOk = true;
        if (ph == Phase.NotStarted)
            ph = Phase.Idle;
    }

    protected override void OnCreated()
    {
        if (s_inst != null)
            return;
        Forget();
        s_inst = this;
        ADVCmds.tex2DPanel = tex2DPanel;
        ADVCmds.advLabel = advLabel;
    }

    protected override void OnUpdate()
    {
        if (!ReferenceEquals(s_inst, this))
            return;
        if (!bError)
            ADVCmds.ExecCmdIM();
        // Checked again: an immediate command may have halted the script.
        if (!bError)
        {
            StepCommands();
            WatchSilence();
        }
        for (var node = additionalUpdateFunc.First; node != null;)
        {
            var action = node.Value;
            node = node.Next;
            action();
        }
    }

    protected override void OnDestroyed()
    {
        if (!ReferenceEquals(s_inst, this))
            return;
        Close();
        Forget();
    }

    static void Forget()
    {
        s_inst = null;
        ph = Phase.NotStarted;
        bError = false;
        bStopEntryCmd = false;
        additionalUpdateFunc.Clear();
        ClearCmdJsons();
        DropBatch();
        ForgetPage();
        ADVCmds.Forget();
    }
}

using System.Collections;

namespace GlassTide;

/// <summary>
/// Keeps the player's place in the first play and knows which features still owe their tutorial. It shows nothing: a screen asks for
/// the current step, plays it, and has it saved. Without an instance there is no tutorial.
/// </summary>
public class Tutorial : Component
{
    /// <summary>Reported in place of the last step: the tutorial is over.</summary>
    public const int PROGRESS_END_NO = 1000;

    const int GachaLesson = 10100;

    public static Tutorial? s_inst;

    State m_state;
    Progress[] m_progressAry = [], m_soloAry = [];
    Progress? m_currentProgress;
    bool m_initialized;

    /// <summary>BootCheck: a step is pending, and the hub has not yet sent the player to its screen.</summary>
    public enum State { None, BootCheck, Run, Finish }

    /// <summary>One row of <see cref="TutorialData"/>.</summary>
    public class Progress
    {
        public int m_no;
        public string m_scene = "", m_json1 = "", m_json2 = "", m_json1Path = "", m_json2Path = "";

        /// <summary>Words for the step's screen, such as "NoResult".</summary>
        public string m_option = "";

        /// <summary>1 if the next start goes on after it; all other steps are played again.</summary>
        public int m_savepoint;

        /// <summary>Only tutorials have one.</summary>
        public string m_soloKeyward = "";

        public bool IsValid() => m_no >= 1 && !string.IsNullOrEmpty(m_scene);
        public bool IsSolo() => !string.IsNullOrEmpty(m_soloKeyward);
    }

    /// <param name="progressNo">The last step that was finished.</param>
    public static void Init(int progressNo)
    {
        if (!s_inst)
            return;
        s_inst.m_progressAry = TutorialData.ProgressArray;
        s_inst.m_soloAry = TutorialData.SoloArray;
        var next = s_inst.StepAfter(progressNo);
        s_inst.m_state = next == null ? State.Finish : State.BootCheck;
        s_inst.m_currentProgress = next ?? s_inst.m_currentProgress;
        s_inst.m_initialized = true;
    }

    public static bool IsInitialized() => !s_inst || s_inst.m_initialized;

    public static State GetState() => s_inst ? s_inst.m_state : State.None;

    public static void Run()
    {
        if (s_inst)
            s_inst.m_state = State.Run;
    }

    /// <summary>The step to be played; null when there is none.</summary>
    public static Progress? GetProgress() => s_inst && s_inst.m_currentProgress is { } step && step.IsValid() ? step : null;

    /// <summary>The current step is done. When <paramref name="endCB"/> runs the next one is current, even if the report failed.</summary>
    public static void SaveAndCheckNext(Action? endCB)
    {
        if (GetState() == State.Run && GetProgress() is { } step)
            s_inst!.StartTask(s_inst.Finish(step, endCB));
        else
            endCB?.Invoke();
    }

    /// <summary>The tutorial of that keyword, if it is still to be given.</summary>
    public static Progress? GetSoloProgress(string keyword) =>
        s_inst && Array.Find(s_inst.m_soloAry, row => row.m_soloKeyward == keyword) is { } lesson && !IsDone(lesson) ? lesson : null;

    /// <param name="step">Has no meaning: a feature tutorial is done or not.</param>
    /// <param name="endCB">Gets the status.</param>
    public static void SaveSoloProgress(int no, int step, Action<int>? endCB)
    {
        if (s_inst)
            s_inst.StartTask(Report(EndPoints.s_inst!.save_add_tutorial(no), endCB));
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    Progress? StepAfter(int no) => Array.Find(m_progressAry, step => step.m_no > no);

    IEnumerator Finish(Progress step, Action? endCB)
    {
        var next = StepAfter(step.m_no);
        if (next == null || step.m_savepoint == 1)
            yield return Report(EndPoints.s_inst!.notify_tutorial(next == null ? PROGRESS_END_NO : step.m_no), null);
        m_currentProgress = next;
        endCB?.Invoke();
    }

    static IEnumerator Report(IEnumerator operation, Action<int>? reported)
    {
        int status = 0;
        yield return EndPoints.s_inst!.ExCall(operation, (code, _) => status = code, true);
        if (status != 0)
            yield return ErrDlg.OpenSAErr(status);
        reported?.Invoke(status);
    }

    // The tutorial of the draw spends the first ticket: without one it cannot be given.
    static bool IsDone(Progress lesson) => EndPoints.s_inst!.get_add_tutorial(lesson.m_no)
        || lesson.m_no == GachaLesson && (ParamWatcher.player == null || ParamWatcher.GetItemCount("gacha_initial_ticket") <= 0);
}

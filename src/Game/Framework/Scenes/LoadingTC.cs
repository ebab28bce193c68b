namespace GlassTide;

/// <summary>
/// Wraps the set-up of a screen: what shows that something is loading comes only when the set-up takes long, and then stays long
/// enough to be seen.
/// </summary>
public class LoadingTC : Component
{
    public const float UsualHold = .5f;

    public static LoadingTC? s_inst;

    /// <summary>Seconds before the show action runs.</summary>
    public float delayTime = 2;

    /// <summary>Least seconds between the show action and the end action.</summary>
    public float holdTime = UsualHold;

    float tc;
    Phase ph;
    Action? act;
    bool bAct, bExec;

    enum Phase { Idle, Waiting, Holding }

    /// <param name="_act">Shows it, usually by opening the loading screen.</param>
    public void BeginTC(Action? _act)
    {
        act = _act;
        tc = delayTime;
        bAct = false;
        ph = Phase.Waiting;
        bExec = true;
    }

    /// <param name="_act">Goes on with the screen, at once or when the hold is over.</param>
    public void EndTC(Action? _act)
    {
        var loader = SceneLoader.s_inst;
        if (loader)
            loader.UpdateProgress(100);
        if (bAct)
            act = _act ?? (static () => { }); // the cycle ends only with an end action
        else
        {
            ph = Phase.Idle;
            act = null;
            bExec = false;
            _act?.Invoke();
        }
        if (loader)
            loader.loadProgress = 0;
    }

    /// <summary>From <see cref="BeginTC"/> until the end action has run.</summary>
    public bool IsExec() => bExec;

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    protected override void OnUpdate()
    {
        if (ph == Phase.Idle || (tc -= Clock.Delta) > 0)
            return;
        var due = act;
        act = null;
        if (ph == Phase.Waiting)
        {
            bAct = true;
            tc = holdTime;
            ph = Phase.Holding;
            due?.Invoke();
            return;
        }
        bAct = false;
        ph = Phase.Idle;
        if (due == null)
            return;
        bExec = false;
        due();
    }
}

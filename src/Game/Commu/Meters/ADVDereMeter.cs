namespace GlassTide;

/// <summary>The affection meter of the talk scene: 0 to 100 points, with a text area of its own and effects while it rises and when it is full.</summary>
public class ADVDereMeter : Component
{
    const int Full = 100;
    const int RisingEffect = 0, FullEffect = 1;

    /// <summary>The tween group in which the effect of a full gauge stays.</summary>
    const int Lasting = 2;

    [Required] public SceneObject dialog = null!;
    [Required] public Gauge sprBar = null!;

    /// <summary>The talk's text goes here while the meter is shown.</summary>
    [Required] public Label labText = null!;

    [Required] public SceneObject posFx = null!;

    /// <summary>Templates: the effect of a rise, which destroys itself, and that of a full gauge.</summary>
    [Required] public SceneObject[] fx = [];

    /// <summary>Seconds between two effects of a rise.</summary>
    public float fx1_interval = 1;

    /// <summary>Group 1 starts the sound of a rise, group 0 ends it.</summary>
    public TWCSoundCtrlIDs? twcsnd;

    /// <summary>The points shown.</summary>
    [NotAuthored] public int dp;

    /// <summary>The effect of a full gauge, while it is shown.</summary>
    [NotAuthored] public SceneObject? fx2;

    int org, targ;
    float tc, time, tc_fx1;
    bool isRising;
    Action? cb;

    public void SetDere(int dp)
    {
        this.dp = dp;
        sprBar.Jump(dp / (float)Full);
        if (dp < Full)
        {
            fx2?.Destroy();
            fx2 = null;
        }
        else if (!fx2 && IsDisp())
            fx2 = Telop.Play(fx[FullEffect], posFx, Lasting);
    }

    public void Disp(bool fl)
    {
        dialog.Active = fl;
        SetDere(dp);
    }

    public bool IsDisp() => dialog.ActiveInScene;

    /// <summary>Runs the gauge from one value to the other in that many seconds, and then calls back.</summary>
    public void MeterUp(int org, int targ, float time, Action? cb)
    {
        this.org = org;
        this.targ = targ;
        this.time = time;
        this.cb = cb;
        tc = tc_fx1 = 0;
        isRising = true;
        Telop.Play(fx[RisingEffect], posFx);
        if (org != targ)
            twcsnd?.PlaySound(TweenGroup.In);
    }

    protected override void OnCreated() => dialog.Active = false;

    protected override void OnUpdate()
    {
        if (!isRising)
            return;
        tc += Clock.Delta;
        SetDere(org + (int)(LevelGauge.Progress(tc, time) * (targ - org)));
        if (tc >= time)
        {
            isRising = false;
            twcsnd?.PlaySound(TweenGroup.Rest);
            cb?.Invoke();
            return;
        }
        tc_fx1 += Clock.Delta;
        if (tc_fx1 <= fx1_interval)
            return;
        tc_fx1 -= fx1_interval;
        Telop.Play(fx[RisingEffect], posFx);
    }
}

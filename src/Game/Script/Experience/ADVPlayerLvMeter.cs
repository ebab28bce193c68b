using System.Collections;

namespace GlassTide;

/// <summary>The player's experience after a talk or a battle: it slides in, counts up, shows a level-up, and slides out after a tap.</summary>
public class ADVPlayerLvMeter : Component
{
    /// <summary>Tween group of <see cref="twcTouch"/>.</summary>
    const int HintOn = 2;

    /// <summary>Parent of the level-up effect.</summary>
    public Panel? panel;

    /// <summary>The level-up effect; it has to destroy itself.</summary>
    public SceneObject? prefLvUp;

    [Required] public Gauge sprBar = null!;
    [Required] public Label labTotalExp = null!, labLevel = null!, labPayerName = null!;
    public Label? labGetExp;

    /// <summary>Hidden at the highest level.</summary>
    [Required] public Label labNextExp = null!, labNextExpTitle = null!;

    /// <summary>Takes their place there.</summary>
    public SceneObject? Highest;

    [Required] public TweenCtrl twCtrl = null!;

    /// <summary>Asks for a tap.</summary>
    [Required] public TweenCtrl twcTouch = null!;

    /// <summary>Rows for a raised maximum of BP and of CP, used from the first one on.</summary>
    public bcpmax[] maxBCP = [];

    /// <summary>Text of a row's left half: {0} is "BP" or "CP", {1} the old maximum.</summary>
    public string beforeFormat = "";

    /// <summary>How amounts of experience are written.</summary>
    public string numberFormat = "0";

    /// <summary>Seconds between sliding in and counting.</summary>
    public float delay_time = .2f;

    /// <summary>Group 1 starts the sound of counting, group 0 ends it.</summary>
    public TWCSoundCtrlIDs? twcsnd;

    /// <summary>The level shown, and the level before the gain.</summary>
    [NotAuthored] public int lv, lv0;

    [NotAuthored] public double exp0, exp1, rest;

    SceneObject? goef;
    bool isExec;

    protected static Json Player => ParamWatcher.player ?? new Json();

    /// <summary>Takes the live player's experience and its last gain.</summary>
    public virtual void SetValue() => SetGain(JsonUtil.GetDouble(Player, "dExp"));

    public virtual void SetExp(double exp)
    {
        var gauge = LevelGauge.OfPlayer(lv, exp);
        lv = gauge.Level;
        rest = gauge.Rest;
        sprBar.Jump(gauge.Fill);
        labTotalExp.Text = LevelGauge.Whole(exp, numberFormat);
        labLevel.Text = LevelGauge.Whole(lv);
        labNextExp.Text = LevelGauge.Whole(rest, numberFormat);
        bool canGrow = lv < LevelGauge.MaxPlayerLevel;
        labNextExp.Enabled = labNextExpTitle.Enabled = canGrow;
        Highest?.Active = !canGrow;
    }

    public virtual void Disp(bool on) => twCtrl.Play(on ? TweenGroup.In : TweenGroup.Out);

    /// <param name="time">Seconds of the count-up.</param>
    public virtual void StartCounter(float time)
    {
        StopTasks();
        isExec = true;
        StartTask(Present(time));
    }

    /// <summary>From <see cref="StartCounter"/> until it has slid out.</summary>
    public virtual bool IsExec() => isExec;

    public virtual void LevelUp()
    {
        if (lv != lv0)
            goef = Telop.Play(prefLvUp, panel ? panel.Owner : Owner);
    }

    protected void SetGain(double gain)
    {
        exp1 = JsonUtil.GetDouble(Player, "exp");
        exp0 = exp1 - gain;
        lv = 0;
        SetExp(exp0);
        lv0 = lv;
        labGetExp?.Text = LevelGauge.Whole(gain, numberFormat);
        labPayerName.Text = JsonUtil.GetString(Player, "nickname", "");
    }

    protected IEnumerator Slide(bool on)
    {
        Disp(on);
        while (twCtrl.IsExec())
            yield return null;
    }

    /// <summary>Asks for a tap, or the back key, and slides out after it. A press that began earlier does not count.</summary>
    protected IEnumerator CloseOnTap()
    {
        twcTouch.Play(HintOn);
        bool bTouch = false;
        do
        {
            yield return null;
            bTouch |= Input.Touches.Any(touch => touch.Began) || Input.WasPressed(Key.Escape);
        }
        while (!bTouch || !(Input.Touches.Any(touch => touch.Ended) || Input.WasReleased(Key.Escape)));
        twcTouch.Play(TweenGroup.Rest);
        yield return Slide(on: false);
    }

    IEnumerator Present(float countUpTime)
    {
        foreach (var row in maxBCP)
            row.twc2.Reset();
        yield return Slide(on: true);
        yield return Wait.Seconds(delay_time);
        if ((long)exp0 != (long)exp1)
            yield return CountUp(countUpTime);
        while (goef)
            yield return null;
        ShowRaisedMaxima();
        yield return CloseOnTap();
        isExec = false;
    }

    IEnumerator CountUp(float countUpTime)
    {
        twcsnd?.PlaySound(TweenGroup.In);
        yield return LevelGauge.CountUp(countUpTime, progress => SetExp(exp0 + progress * (exp1 - exp0)));
        twcsnd?.PlaySound(TweenGroup.Rest);
        LevelUp();
    }

    void ShowRaisedMaxima()
    {
        var raised = new[] { (Name: "BP", Key: "bp"), (Name: "CP", Key: "cp") }
            .Select(counter => (counter.Name, Now: JsonUtil.GetInt(Player, "max_" + counter.Key), Rise: JsonUtil.GetInt(Player, "dMax_" + counter.Key)))
            .Where(counter => counter.Rise != 0);
        foreach (var (counter, row) in raised.Zip(maxBCP))
        {
            row.before.Text = Texts.Fill(beforeFormat, counter.Name, counter.Now - counter.Rise);
            row.after.Text = LevelGauge.Whole(counter.Now);
            row.twc2.Play(TweenGroup.In);
        }
    }
}

#pragma warning disable CS8981 // scene files know it by this lower-case name
/// <summary>A row of <see cref="ADVPlayerLvMeter"/>: the maximum of BP or CP before and after a level-up.</summary>
public sealed class bcpmax : Component
{
    [Required] public TweenCtrl2 twc2 = null!;
    [Required] public Label before = null!, after = null!;
}

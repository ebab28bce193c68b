using System.Collections;

namespace GlassTide;

/// <summary>One fighter's experience after a battle: name, level, a gauge that counts up, and the MVP mark. It starts hidden.</summary>
public abstract class ExpPanel : Component
{
    /// <summary>The name with which a page asks for the player himself.</summary>
    const string PlayerName = "player";

    /// <summary>Seconds before and after the count-up of the automatic sequence.</summary>
    const float AutoPause = .5f;

    /// <summary>The tween group in which the MVP effect stays.</summary>
    protected const int Lasting = 2;

    [Required] public TweenCtrl m_base = null!;
    [Required] public Gauge m_bar = null!;
    [Required] public Label m_level = null!, m_name = null!, m_exp = null!, m_plus = null!;
    [Required] public SceneObject m_mvpRoot = null!;

    /// <summary>Experience before and after the battle.</summary>
    [NotAuthored] public double exp0, exp1;

    /// <summary>The level shown, and the level before the battle.</summary>
    [NotAuthored] public int lv, lv0;

    GameTask? counting, auto;
    bool isPlayer;

    /// <summary>A panel that is switched off is never busy: nobody could wait for it.</summary>
    public virtual bool isExec => counting is { IsDone: false } || auto is { IsDone: false };

    protected abstract bool IsTelopBusy { get; }

    public void SetExp(double exp)
    {
        var gauge = isPlayer ? LevelGauge.OfPlayer(lv, exp) : LevelGauge.OfChara(lv, exp);
        lv = gauge.Level;
        m_bar.Jump(gauge.Fill);
        m_exp.Text = LevelGauge.Whole(exp);
        m_level.Text = LevelGauge.Whole(lv);
    }

    public void Disp(bool on)
    {
        if (on)
        {
            StopTask(nameof(PlayAuto));
            Owner.Active = true;
            m_base.Play(TweenGroup.In);
            if (m_mvpRoot.Active)
                PlayMvpEffect();
        }
        else if (m_base.curGN != TweenGroup.Rest)
            m_base.Play(TweenGroup.Out);
    }

    public void DispMVP(bool on) => m_mvpRoot.Active = on;

    /// <param name="time">Seconds of the count-up. If the level rises, the telop follows.</param>
    public void StartCounter(float time)
    {
        StopTask(nameof(CountUp));
        if (Owner.ActiveInScene)
            counting = StartTask(CountUp(time));
        else
            SetExp(exp1);
    }

    /// <summary>Counts up for that many seconds and hides itself, each after a short pause.</summary>
    public void AutoOn(float t)
    {
        if (Owner.ActiveInScene)
            auto = StartTask(PlayAuto(t));
    }

    protected void SetRange(string name, double before, double after)
    {
        isPlayer |= name == PlayerName;
        m_name.Text = name == PlayerName ? JsonUtil.GetString(ParamWatcher.player, "nickname", "") : name;
        exp0 = before;
        exp1 = after;
        m_plus.Text = "+" + LevelGauge.Whole(exp1 - exp0);
        lv = 1;
        SetExp(exp0);
        lv0 = lv;
    }

    protected abstract void PlayMvpEffect();

    protected abstract void ResetMvpEffect();

    protected abstract void ShowLevelUp();

    /// <summary>The count-up begins or ends.</summary>
    protected virtual void SoundCounting(bool on) { }

    protected override void OnStarted()
    {
        // Not when it is created: the parts below it have to wake first.
        if (m_base.curGN == TweenGroup.Rest)
            Owner.Active = false;
    }

    protected override void OnCreated() => m_mvpRoot.Active = false;

    protected override void OnUpdate()
    {
        if (m_base.curGN != TweenGroup.Out || m_base.IsExec())
            return;
        m_base.Init();
        ResetMvpEffect();
        SoundCounting(false);
        Owner.Active = false;
    }

    IEnumerator CountUp(float countUpTime)
    {
        SoundCounting((long)exp0 != (long)exp1);
        yield return LevelGauge.CountUp(countUpTime, progress => SetExp(exp0 + progress * (exp1 - exp0)));
        SoundCounting(false);
        if (lv != lv0)
            ShowLevelUp();
    }

    IEnumerator PlayAuto(float countUpTime)
    {
        while (m_base.IsExec())
            yield return null;
        yield return Wait.Seconds(AutoPause);
        yield return CountUp(countUpTime);
        while (IsTelopBusy)
            yield return null;
        yield return Wait.Seconds(AutoPause);
        Disp(false);
        while (m_base.IsExec())
            yield return null;
    }
}

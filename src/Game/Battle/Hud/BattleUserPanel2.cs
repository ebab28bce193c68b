/*
 * Holds the fixed battle display and routes pushed-in values to the right gauge, counter or label.
 * SetMode comes first: it decides which elements show and which timer, if any, the later timer
 * calls reach. In and Out slide the panel and pass the move on to the second timer and the raid
 * gauge when they are in use. Most values are written at once, but the sion count is only given a
 * target, and OnUpdate runs the label towards it with a sound.
 */
using System.Collections;

namespace GlassTide;

/// <summary>The fixed part of the battle HUD: SP gauges, pause button, timer, drop counters, names and the raid boss's HP.</summary>
public class BattleUserPanel2 : Component
{
    const int CountUpFadeMs = 1000;

    [Required] public SceneObject m_dropCountRoot = null!;
    [Required] public SceneObject m_presentObj = null!, m_presentMoveTarget = null!, m_cardObj = null!, m_cardMoveTarget = null!;
    [Required] public Label m_presentLabel = null!, m_cardLabel = null!;
    [Required] public SceneObject m_sionCountRoot = null!, m_sionMoveTarget = null!, m_killCountRoot = null!, m_exploreCountRoot = null!;
    [Required] public Label m_sionLabel = null!, m_killCountLabel = null!, m_exploreCountLabel = null!;
    [Required] public SceneObject m_usernameRootL = null!, m_usernameRootR = null!;
    [Required] public Label m_usernameLabelL = null!, m_usernameLabelR = null!;
    [Required] public SceneObject m_pauseButtonObj = null!;

    /// <summary>The timer of PvP battles.</summary>
    [Required] public TimeCounter m_timeCounter = null!;

    [Required] public SceneObject m_timePlusTelopPrefab = null!, m_timeMinusTelopPrefab = null!;
    public EffectAttach? m_spEffect;

    // Set by BattleUI2.
    [NotAuthored] public TimeCounter m_timeCounterB = null!;
    [NotAuthored] public RaidGauge m_raidHP = null!;
    [NotAuthored] public Label m_raidBossName = null!;

    // Found on the panel's own object by their aliases.
    [NotAuthored] public SPGauge m_spR = null!, m_spL = null!, m_assistSpR = null!, m_assistSpL = null!;

    /// <summary>
    /// One of the two counters, or null when the battle has no timer; the timer calls then do
    /// nothing.
    /// </summary>
    TimeCounter? m_currentTimeCounter;
    Mode m_mode;
    int m_presentNum, m_cpNum;
    /// <summary>
    /// The target is the true total and the shown number trails behind it; they differ only while
    /// the label is counting.
    /// </summary>
    int sionTarget, sionShown, m_sionCountSpd = 1;
    string? m_sionSePlayId;
    /// <summary>
    /// Starts as true, so In does nothing until Out has been called once.
    /// </summary>
    bool m_in = true;

    public enum Mode { Normal, PVP, Raid, Explore }

    public SPGauge SpOf(bool playerSide) => playerSide ? m_spR : m_spL;

    public SPGauge AssistSpOf(bool playerSide) => playerSide ? m_assistSpR : m_assistSpL;

    /// <summary>Shows the elements that this kind of battle has. PvP always has a timer.</summary>
    public void SetMode(Mode mode, bool withTimer)
    {
        m_mode = mode;
        bool isPvp = mode == Mode.PVP;
        m_dropCountRoot.Active = mode is Mode.Normal or Mode.Raid;
        m_sionCountRoot.Active = mode == Mode.Normal;
        m_killCountRoot.Active = false;
        m_exploreCountRoot.Active = mode == Mode.Explore;
        m_spL.ShowRoot(isPvp);
        m_assistSpL.ShowRoot(isPvp);
        // Both names stay hidden until SetUsername gets a text, so names have to be set after the
        // mode.
        m_usernameRootL.Active = false;
        m_usernameRootR.Active = false;
        if (mode == Mode.Raid)
            m_raidHP.In();
        else
            m_raidHP.Show(false);
        // PvP takes its own timer whatever withTimer says. A raid without a timer leaves null
        // here, and the two lines below then hide both counters.
        m_currentTimeCounter = isPvp ? m_timeCounter : withTimer ? m_timeCounterB : null;
        m_timeCounter.Show(isPvp);
        m_timeCounterB.Show(m_currentTimeCounter == m_timeCounterB);
    }

    public void In()
    {
        if (m_in)
            return;
        m_in = true;
        Owner.Active = true;
        BUtil.PlayTween(Owner, TweenGroup.In);
        // Only this counter gets its own call; the PvP timer is not told of the move.
        if (m_currentTimeCounter == m_timeCounterB)
            m_timeCounterB.In();
        if (m_mode == Mode.Raid)
            m_raidHP.In();
    }

    public void Out()
    {
        // A repeated call would otherwise restart the closing tweens. The owner is left active so
        // that they can play.
        if (!m_in)
            return;
        m_in = false;
        BUtil.PlayTween(Owner, TweenGroup.Out);
        if (m_currentTimeCounter == m_timeCounterB)
            m_timeCounterB.Out();
        if (m_mode == Mode.Raid)
            m_raidHP.Out();
    }

    public void SetCpNum(int n)
    {
        m_cpNum = n;
        m_cardLabel.Text = $"{n}";
    }

    public void SetPresentNum(int n)
    {
        m_presentNum = n;
        m_presentLabel.Text = $"{n}";
    }

    public void AddCard(int n)
    {
        BUtil.PlayTweensInChildren(m_cardObj, TweenGroup.In);
        // Goes through the setter so that the stored count and the label stay equal: 3 cards plus
        // 2 stores and shows 5.
        SetCpNum(m_cpNum + n);
    }

    public void AddPresent(int n)
    {
        BUtil.PlayTweensInChildren(m_presentObj, TweenGroup.In);
        SetPresentNum(m_presentNum + n);
    }

    public void InitSion(int n)
    {
        // Setting both to the same number shows it at once; OnUpdate then sees no difference and
        // does not count.
        sionTarget = sionShown = n;
        m_sionLabel.Text = $"{n}";
    }

    public void AddSion(int v)
    {
        sionTarget += v;
        // The step is worked out from the shown number, so a gain that arrives in mid-count is
        // included. With 10 shown and a target of 30, adding 20 asks for the step from 10 to 50.
        m_sionCountSpd = CountUp.StepFor(sionShown, sionTarget);
    }

    public void SetTimer(float t, float max, bool alert)
    {
        if (m_currentTimeCounter)
            m_currentTimeCounter.SetTime(t, max, alert);
    }

    public void TimerAlert(bool flg)
    {
        if (m_currentTimeCounter)
            m_currentTimeCounter.Alert(flg);
    }

    /// <summary>Tells below the timer that time was added or taken away.</summary>
    public void AddTimerTelop(float add) => StartTask(AddTimerTelopCor(add));

    public void SetKillCount(int n) => m_killCountLabel.Text = $"{n}";

    public void SetExploreCount(int n) => m_exploreCountLabel.Text = $"{n}";

    public void SetUsername(bool playerSide, string? str)
    {
        (playerSide ? m_usernameRootR : m_usernameRootL).Active = !string.IsNullOrEmpty(str);
        (playerSide ? m_usernameLabelR : m_usernameLabelL).Text = str ?? "";
    }

    public void InitRaidHP(int hp, int hpmax) => m_raidHP.Init(hp, hpmax, 1);

    public void SetRaidHP(int hp) => m_raidHP.Set(hp);

    public void SetRaidEnemyName(string name) => m_raidHP.SetName(name);

    public void VanishRaidHP()
    {
        // A gauge that is not showing has nothing to vanish, for instance outside a raid, where
        // SetMode has hidden it.
        if (m_raidHP.Owner.ActiveInScene)
            m_raidHP.Vanish();
    }

    public void ResetSp(bool playerSide, int v, int max) => SpOf(playerSide).Init(v, max, 1);

    public void ResetAssistSp(bool playerSide, int v, int max) => AssistSpOf(playerSide).Init(v, max, 1);

    public void SetSp(bool playerSide, int v, bool effect) => Move(SpOf(playerSide), v, effect);

    public void SetAssistSp(bool playerSide, int v, bool effect) => Move(AssistSpOf(playerSide), v, effect);

    public void FullAssistSp(bool playerSide, int v, int max) => AssistSpOf(playerSide).Full(v, max);

    public void EmptyAssistSp(bool playerSide, int v, int max) => AssistSpOf(playerSide).Empty(v, max);

    public void SetSpGaugeColor(bool playerSide, Colour colour) => SpOf(playerSide).SetGaugeColor(colour);

    public void SpEffectOn(bool on)
    {
        // The effect is optional, so a panel without one ignores the order.
        if (!m_spEffect)
            return;
        if (on)
            m_spEffect.Play(false, null);
        else
            m_spEffect.Stop();
    }

    /// <summary>Flashes the bars that a special would need.</summary>
    public void SpNotEnough(bool playerSide, int cnt)
    {
        // Take stops at the end of the list: asking for 3 with 2 marks flashes both, and 0 flashes
        // none. Empty entries are passed over.
        foreach (var mark in SpOf(playerSide).m_sp_miss.Take(cnt))
            if (mark)
                BUtil.PlayTween(mark, TweenGroup.In);
    }

    public void SetPauseEnable(bool flg) => m_pauseButtonObj.Get<BtnElem_UIButton>()?.SetActive(flg);

    /// <summary>
    /// Also false when the object has no such button component.
    /// </summary>
    public bool IsPauseEnable() => m_pauseButtonObj.Get<BtnElem_UIButton>() is { isEnable: true };

    [Message] public void OnClickPause() => BattleCtrl2.s_inst!.SendPauseButtonClicked();

    protected override void OnCreated()
    {
        m_pauseButtonObj.Get<Button>()!.Clicked += OnClickPause;
        // SetMode and the SP methods use these four gauges, so the panel must have been created
        // before they are called.
        m_spR = FindGauge("sp_gauge_r", playerSide: true);
        m_spL = FindGauge("sp_gauge_l", playerSide: false);
        m_assistSpR = FindGauge("sub_gauge_r", playerSide: true);
        m_assistSpL = FindGauge("sub_gauge_l", playerSide: false);
    }

    protected override void OnUpdate()
    {
        if (sionShown != sionTarget)
        {
            sionShown = CountUp.Toward(sionShown, sionTarget, m_sionCountSpd);
            m_sionLabel.Text = $"{sionShown}";
            // Starts the sound again only once the last one has ended, so a long count keeps
            // sounding without overlapping itself.
            if (!VOXEMan.IsExist(m_sionSePlayId))
                m_sionSePlayId = VOXEMan.Play(CountUp.Sound);
        }
        else if (m_sionSePlayId != null)
        {
            // Reached on the first update after the count arrives. Clearing the id makes the
            // fade-out run once instead of on every idle frame.
            VOXEMan.Stop(m_sionSePlayId, CountUpFadeMs);
            m_sionSePlayId = null;
        }
    }

    IEnumerator AddTimerTelopCor(float add)
    {
        // A change of zero has no sign to pick a caption by, and without a timer there is nowhere
        // to hang one.
        if (!m_currentTimeCounter || add == 0)
            yield break;
        var caption = (add > 0 ? m_timePlusTelopPrefab : m_timeMinusTelopPrefab).Copy(m_currentTimeCounter.m_statusRoot);
        // With tweens the caption lives until they finish, plus one frame; without them it is gone
        // after that single frame.
        if (caption.Get<TweenCtrl2>() is { } tweens)
        {
            tweens.Play(TweenGroup.In);
            while (tweens.IsExec())
                yield return null;
        }
        yield return null;
        caption.Destroy();
    }

    SPGauge FindGauge(string alias, bool playerSide)
    {
        // The gauges share one object, so the alias alone tells them apart. First throws if none
        // matches, which stops a wrongly set up panel at creation.
        var gauge = Owner.Components.OfType<SPGauge>().First(candidate => candidate.m_alias == alias);
        gauge.playerSide = playerSide;
        return gauge;
    }

    static void Move(SPGauge gauge, int v, bool effect)
    {
        gauge.Set(v);
        // False leaves an effect that is already running alone; it does not switch it off.
        if (effect)
            gauge.ShowEffect(true);
    }
}

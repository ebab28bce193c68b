namespace GlassTide;

// What the battle tells the user panel.
public partial class BattleUI2
{
    static readonly Colour SpRising = Colour.Parse("#fff353"), SpFalling = Colour.Parse("#e574a7");

    [Required] public BattleUserPanel2 m_userPanel = null!;

    // These lie outside the panel's object, so that they come and go on their own.
    [Required] public TimeCounter m_timeCounterB = null!;
    [Required] public RaidGauge m_raidHP = null!;
    [Required] public Label m_raidBossName = null!;

    readonly UpdateSequence spUpdates = new(), assistSpUpdates = new();

    public class UserPanelInitParam
    {
        public BattleUserPanel2.Mode m_mode;

        /// <summary>Cards and presents that have dropped so far.</summary>
        public int m_cp, m_present;

        /// <summary>Seconds left, 0 for no limit; and the timer's maximum in challenge quests.</summary>
        public float m_timelimit, m_timemax;

        public int m_kill, m_explore, m_raidHP, m_raidMaxHP;
    }

    /// <summary>Numbers the updates of a pair of gauges. Actions finish out of order, and an old value must not replace a newer one.</summary>
    sealed class UpdateSequence
    {
        int seed, playerIndex, enemyIndex;

        public int Next() => ++seed;

        /// <summary>Records an update, unless a newer one of that side was applied.</summary>
        public bool TryApply(bool playerSide, int index)
        {
            ref int last = ref playerSide ? ref playerIndex : ref enemyIndex;
            if (index < last)
                return false;
            last = index;
            return true;
        }
    }

    public void InitUserPanel(UserPanelInitParam param)
    {
        bool isChallenge = BattleInfo2.s_inst && BattleInfo2.s_inst.isChallenge;
        m_userPanel.SetMode(param.m_mode, isChallenge || param.m_timelimit > 0);
        m_userPanel.SetCpNum(param.m_cp);
        m_userPanel.SetPresentNum(param.m_present);
        m_userPanel.SetTimer(param.m_timelimit, param.m_timemax, alert: !isChallenge);
        m_userPanel.SetKillCount(param.m_kill);
        m_userPanel.SetExploreCount(param.m_explore);
        if (param.m_mode == BattleUserPanel2.Mode.Raid)
            m_userPanel.InitRaidHP(param.m_raidHP, param.m_raidMaxHP);
    }

    public void ShowUserPanel(bool show)
    {
        if (show)
            m_userPanel.In();
        else
            m_userPanel.Out();
    }

    public void SetPauseButtonEnable(bool flg) => m_userPanel.SetPauseEnable(flg);

    public bool IsPauseButtonEnable() => m_userPanel.IsPauseEnable();

    /// <summary>Hands out the number that the next update of an SP gauge carries.</summary>
    public int GetNewSpIndex() => spUpdates.Next();

    public int GetNewAssistSpIndex() => assistSpUpdates.Next();

    public void ResetSpGauge(bool playerSide, int n, int max, int index)
    {
        if (spUpdates.TryApply(playerSide, index))
            m_userPanel.ResetSp(playerSide, n, max);
    }

    public void SetSpGauge(bool playerSide, int sp, int index, bool effect)
    {
        if (spUpdates.TryApply(playerSide, index))
            m_userPanel.SetSp(playerSide, sp, effect);
    }

    public void ResetAssistSpGauge(bool playerSide, int n, int max, int index)
    {
        if (assistSpUpdates.TryApply(playerSide, index))
            m_userPanel.ResetAssistSp(playerSide, n, max);
    }

    public void SetAssistSpGauge(bool playerSide, int sp, int index, bool effect)
    {
        if (assistSpUpdates.TryApply(playerSide, index))
            m_userPanel.SetAssistSp(playerSide, sp, effect);
    }

    public void FullAssistSpGauge(bool playerSide, int sp, int max, int index)
    {
        if (assistSpUpdates.TryApply(playerSide, index))
            m_userPanel.FullAssistSp(playerSide, sp, max);
    }

    public void EmptyAssistSpGauge(bool playerSide, int sp, int max, int index)
    {
        if (assistSpUpdates.TryApply(playerSide, index))
            m_userPanel.EmptyAssistSp(playerSide, sp, max);
    }

    public void AssistSpGaugeSwitch(bool playerSide, bool on) => m_userPanel.AssistSpOf(playerSide).ShowRoot(on);

    public void ShowSpGaugeEffect(bool on) => m_userPanel.SpEffectOn(on);

    public void SpNotEnough(bool playerSide, int cnt) => m_userPanel.SpNotEnough(playerSide, cnt);

    /// <summary>Tints an SP gauge while it fills (above 0) or drains (below 0) by itself.</summary>
    public void SetSpRegene(bool playerSide, int updown) =>
        m_userPanel.SetSpGaugeColor(playerSide, updown > 0 ? SpRising : updown < 0 ? SpFalling : Colour.White);

    public void SetTimer(float sec, float max, bool alert) => m_userPanel.SetTimer(sec, max, alert);

    public void AddTimerTelop(float addSec) => m_userPanel.AddTimerTelop(addSec);

    public void SetKillCount(int n) => m_userPanel.SetKillCount(n);

    public void SetExploreCount(int n) => m_userPanel.SetExploreCount(n);

    public void SetUsername(string? nameL, string? nameR)
    {
        m_userPanel.SetUsername(true, nameR);
        m_userPanel.SetUsername(false, nameL);
    }

    public void SetRaidHP(int hp) => m_userPanel.SetRaidHP(hp);

    public void SetRaidEnemyName(string name) => m_userPanel.SetRaidEnemyName(name);

    public void VanishRaidHP() => m_userPanel.VanishRaidHP();
}

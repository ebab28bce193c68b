namespace GlassTide;

/// <summary>
/// Debug switches for a battle, and the battle's log hook. No battle code reads the switches: a battle runs the same with and without
/// this component.
/// </summary>
public sealed class Battle : Component
{
    public static Battle? s_inst;

    /// <summary>Carry the two toggles from one battle scene to the next.</summary>
    public static bool s_hpDispOn, s_damageRandomOff;

    public bool m_useDebug, m_battleEnd, m_autoMode;
    public float m_autoModeWaitSec = 2;
    public int m_autoModeSpUseRatio = 50, m_autoModeComboUseRatio = 50;
    public bool m_autoModeUsePvpRoutine, m_spGaugeMax;

    public bool m_playerWin, m_playerNoDamage, m_playerNeverDie;
    public float m_playerAttackRatio = 1, m_playerSpeedRatio = 1;
    public bool m_playerDispel, m_playerStop;

    public bool m_enemyWin, m_enemyNoDamage, m_enemyNeverDie;
    public float m_enemyAttackRatio = 1, m_enemySpeedRatio = 1;
    public bool m_enemySpUse;
    public string m_enemyTarget = "";
    public bool m_enemyDispel, m_enemyStop;

    public bool m_stopTime, m_hpDispOn, m_damageRandomOff, m_cameraShakeTest, m_dropPresentTest;
    public int m_dropCardTest, m_dropCpTest, m_dropSionTest, m_dropMedalTest, m_dropRelicTest;
    public int m_dropCoinTest, m_dropEtcTest, m_dropZeroTest, m_dropSubTest;
    public int m_logLevel;

    static Battle() => World.ResetsStaticsOf(typeof(Battle));

    /// <summary>Discards its arguments: a place for a breakpoint, or for a log call while hunting a fault.</summary>
    public static void Log(int level, string? str) { }

    [Message]
    public void HpDebugOn(bool flg)
    {
        m_hpDispOn = flg;
        s_hpDispOn = flg;
    }

    [Message]
    public void DamageRandomOff(bool flg)
    {
        m_damageRandomOff = flg;
        s_damageRandomOff = flg;
    }

    protected override void OnCreated()
    {
        s_inst = this;
        m_hpDispOn = s_hpDispOn;
        m_damageRandomOff = s_damageRandomOff;
    }

    /// <summary>Switches that would be cheats are forced off, whatever the scene file says.</summary>
    protected override void OnStarted()
    {
        m_useDebug = m_autoMode = m_stopTime = false;
        m_playerWin = m_playerNoDamage = m_playerDispel = false;
        m_enemyWin = m_enemyNoDamage = m_enemyDispel = false;
        m_playerAttackRatio = m_enemyAttackRatio = 1;
    }

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            s_inst = null;
    }
}

namespace GlassTide;

/// <summary>
/// The battle's head-up display: everything that the fight shows in 2D goes through it. It keeps no game state; callers push values in.
/// The player's side is on the right, the enemy's on the left.
/// <list type="bullet">
/// <item>BattleUI2.cs: life cycle, fighter overlays, tap catcher and mask</item>
/// <item>BattleUI2.Panel.cs: SP gauges, timer, counters and names of the user panel</item>
/// <item>BattleUI2.Sights.cs: the target sights</item>
/// <item>BattleUI2.Popups.cs: damage numbers, recovery numbers and drops</item>
/// <item>BattleUI2.Telops.cs: quest and wave captions</item>
/// <item>BattleUI2.Pause.cs: the pause dialogs</item>
/// <item>BattleUI2.Relay.cs: the dialogs between the stages of a relay</item>
/// </list>
/// </summary>
public partial class BattleUI2 : Component
{
    public static BattleUI2? s_inst;

    [Required] public Camera m_uiCam = null!;

    /// <summary>Draws <see cref="m_wavePanel"/> above the rest; it runs only while that panel holds something.</summary>
    [Required] public Camera m_waveCam = null!;

    [Required] public Panel m_wavePanel = null!;
    [Required] public SceneObject m_charaUIRoot = null!, m_charaUIPrefab = null!;

    // Templates that the overlays copy.
    [Required] public SceneObject m_playerGaugePrefab = null!, m_enemyGaugePrefab = null!, m_assistGaugePrefab = null!;
    [Required] public SceneObject m_enemySpFxPrefab = null!, m_elementChangeFxPrefab = null!, m_tranceFailureFxPrefab = null!;
    public SceneObject? m_heartPrefab, m_statusUpTypePrefab, m_statusDownTypePrefab, m_statusNoSpIconPrefab, m_statusMentalIconPrefab;

    [Required] public SceneObject m_playerStatusChangeTelop = null!, m_enemyStatusChangeTelop = null!;
    [Required] public ScreenTap m_screenTap = null!;
    [Required] public SceneObject m_mask = null!;

    static BattleUI2() => World.ResetsStaticsOf(typeof(BattleUI2));

    /// <summary>The camera that shows the fighters.</summary>
    static Camera MainCam => BattleCtrl2.s_inst!.m_mainCam;

    public void Init() => m_screenTap.SetActive(false);

    public bool IsInitialized() => true;

    /// <param name="headStr">Names the overlay's object, for whoever reads the tree.</param>
    public CharaUIBase2 CreateCharaUI(bool playerSide, string headStr)
    {
        var copy = m_charaUIPrefab.Copy(m_charaUIRoot);
        copy.Name = $"[{headStr}] {m_charaUIPrefab.Name}";
        var overlay = copy.Get<CharaUIBase2>()!;
        overlay.InitHP(playerSide);
        return overlay;
    }

    /// <summary>Announces that the status of that side has changed, at the fighters whom it concerns; without any, at all of the side.</summary>
    public void StatusChangeOn(bool playerSide, params CharCtrl2[] whom)
    {
        var telop = playerSide ? m_playerStatusChangeTelop : m_enemyStatusChangeTelop;
        var ofSide = Array.FindAll(whom, fighter => fighter.m_playerSide == playerSide);
        telop.Get<FighterCaption>()!.Follow(ofSide.Length > 0 ? ofSide : BattleCtrl2.s_inst!.GetAlives(playerSide) ?? []);
        BUtil.PlayTweensInChildren(telop, TweenGroup.In);
    }

    public void SetScreenTapActive(bool flg) => m_screenTap.SetActive(flg);

    public bool IsScreenTap() => m_screenTap.IsTap();

    public void SetMask(bool disp) => m_mask.Active = disp;

    protected override void OnCreated()
    {
        s_inst = this;
        m_userPanel.m_timeCounterB = m_timeCounterB;
        m_userPanel.m_raidHP = m_raidHP;
        m_userPanel.m_raidBossName = m_raidBossName;
    }

    protected override void OnStarted() => SetPauseButtonEnable(false);

    /// <summary>Late, when the fighters have taken their poses.</summary>
    protected override void OnLateUpdate() => FollowTargets();

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            s_inst = null;
    }

    /// <summary>The wave caption and a pause dialog can overlap in time: whichever goes last switches the camera off.</summary>
    void RefreshWaveCam() => m_waveCam.Enabled = m_waveObject || m_pauseDialogOpen;
}

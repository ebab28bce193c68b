using System.Collections;

namespace GlassTide;

/// <summary>
/// The controller of the battle scene: a phase machine that loads each wave, hands it to the fight (<see cref="BattleCtrl2_Main"/>),
/// decides what follows, shows the results and returns to the scene that started the battle. Every frame it calls one step routine,
/// which looks at the phase and sets the next; longer work runs in coroutines that set the next phase in their last step.
/// <list type="bullet">
/// <item>BattleCtrl2.cs: the shared fields, start-up and exit</item>
/// <item>BattleCtrl2.Phase.cs: the phases</item>
/// <item>BattleCtrl2.Loading.cs: models, skill presentations, voices and music of a wave</item>
/// <item>BattleCtrl2.Fighters.cs: the fighters' objects, and exchanging their models</item>
/// <item>BattleCtrl2.Magics.cs: the fighters' skill objects and their pool</item>
/// <item>BattleCtrl2.Formation.cs: who stands where, and the camera</item>
/// <item>BattleCtrl2.Standby.cs, BattleCtrl2.Intro.cs: from a loaded wave to its fight</item>
/// <item>BattleCtrl2.StageResult.cs: the end of a wave, and what is kept for the next</item>
/// <item>BattleCtrl2.Continue.cs: playing a lost wave again</item>
/// <item>BattleCtrl2.Report.cs, BattleCtrl2.QuestResult.cs: telling the service the outcome, and showing it</item>
/// <item>BattleCtrl2.Relay.cs: the stops between the legs of a relay</item>
/// <item>BattleCtrl2.Resume.cs: the records by which a battle could be taken up again</item>
/// <item>../Engine/BattleCtrl2.Fight.cs, .Outcome.cs, .Page.cs: pause keys and effects of the fight, who has won, calls to the battle page</item>
/// <item>../Engine/Skills/BattleCtrl2.*.cs: skills and traits, and whom they reach</item>
/// </list>
/// </summary>
public partial class BattleCtrl2 : Component
{
    public const string Scene = "BattleBase2";

    /// <summary>The limit for the damage of one action, and for the high score.</summary>
    public const long ATTACK_DAMAGE_MAX = 9_999_999_999;

    public const string s_passiveEffectUp = "skl_passive_up", s_passiveEffectDown = "skl_passive_down";

    public const string SoundSetBundle = "battlezmb";

    const string SetupPauseKey = "BattleSetup";
    const float FadeSeconds = 0.2f;

    public static BattleCtrl2? s_inst;

    /// <summary>The parent of all that the battle loads.</summary>
    [Required] public SceneObject m_rootObj = null!;

    /// <summary>Carries <see cref="BattleCtrl2_Main"/>.</summary>
    [Required] public SceneObject m_funcObj = null!;

    [Required] public BtlTouchCtrl m_touchCtrl = null!;
    [Required] public ADVBattle m_adv = null!;

    public float m_atbFullVolume = 0.5f;
    public string m_specialChargeEffectName = "hatsudou_c01", m_playerActionEffectName = "hatsudou_d01", m_enemyActionEffectName = "hatsudou_d02";

    /// <summary>The support counts when the fight asks whether all players have fallen.</summary>
    public bool m_testFriendMemberDeadCheck = true;

    /// <summary>The fight.</summary>
    [NotAuthored] public BattleCtrl2_Main m_battleMain = null!;

    /// <summary>The fighters of a side; empty while the side is not built.</summary>
    [NotAuthored] public CharCtrl2[] m_player = [], m_enemy = [];

    [NotAuthored] public EffectSetForParticle? m_particleSet;

    /// <summary>What people move by when they fight on the opponents' side.</summary>
    public AnimatorController? m_animL;

    [NotAuthored] public ProcPhase m_procPhase;

    /// <summary>The step routine of the current phase.</summary>
    public ProcUpdate? procUpdate;

    /// <summary>The quest's first fight has not begun yet.</summary>
    [NotAuthored] public bool b_load1st = true;

    /// <summary>The current stage is being played again after a continue.</summary>
    [NotAuthored] public bool m_retryStage;

    /// <summary>The player's settings.</summary>
    [NotAuthored] public bool b_skipSPMagic, b_skipResult;

    [NotAuthored] public Result m_stageResult, m_questResult;

    /// <summary>The quest counts as won.</summary>
    [NotAuthored] public bool m_winFlag;

    /// <summary>The fight stands still while any key is in here.</summary>
    public readonly List<string> m_pauseKeys = [];

    /// <summary>The page has finished that step.</summary>
    [NotAuthored] public bool m_advStart, m_advLoad, m_advResult, m_advSkill, m_advRetry;

    /// <summary>The player took the offer to continue.</summary>
    [NotAuthored] public bool m_selectRetry;

    /// <summary>Position ids that the page is still to be notified of.</summary>
    public readonly List<string> m_advSendDead = [], m_advSendRevival = [];

    /// <summary>The characters whose skills the page has applied, in order.</summary>
    public readonly List<string> m_skillCharas = [];

    /// <summary>Skill sounds to release.</summary>
    public readonly List<string> m_skillSe = [];

    /// <summary>Kills as the HUD counts them.</summary>
    [NotAuthored] public int m_killCount;

    /// <summary>Position ids: who attacked last, and whose special ended the fight.</summary>
    [NotAuthored] public string m_lastAttackChara = "", m_specialLastAttackChara = "";

    [NotAuthored] public SpecialLastAttackType m_specialLastAttackType;
    [NotAuthored] public int m_raidHP, m_raidMaxHP;

    /// <summary>Damage that is on its way will break the raid boss.</summary>
    [NotAuthored] public bool m_raidHpBreakEstimate;

    [NotAuthored] public long m_hiscore;
    [NotAuthored] public bool is_monolith_destroyed;
    public readonly RewardInterim m_rewardInterim = new();

    /// <summary>Countdowns of the phases that count frames or seconds.</summary>
    int m_wait;

    float m_waitSec;

    /// <summary>The speed of the clock before the battle, and in the fights of a duel.</summary>
    float m_timeScaleDefault = 1, m_timeScale = 1;

    int m_sleepTimeout;
    SoundZMBTypeSet? m_sndSet;
    LoadingDispType m_loadingDisp;
    bool m_exit, m_exitWait;

    public delegate void ProcUpdate();

    /// <summary>The drops collected so far.</summary>
    public class RewardInterim
    {
        public int m_numSion, m_numPresent;
        public int m_numCardN, m_numCardR, m_numCardSR, m_numCardUR, m_numCardLR, m_numCardRainbow;
        public int m_numRelicN, m_numRelicR, m_numRelicSR;
        public int m_numMedalZero, m_numMedalSub;
    }

    public bool skipSPMagic => b_skipSPMagic;

    static BattleInfo2 Info => BattleInfo2.s_inst!;
    static BattleUI2 Hud => BattleUI2.s_inst!;
    static SceneLoader Loader => SceneLoader.s_inst!;
    static bool IsMultiDeck => Info.deckType == BattleInfo2.DeckType.Multi;

    /// <summary>The players, then the enemies.</summary>
    public IEnumerable<CharCtrl2> Fighters => m_player.Concat(m_enemy);

    public static bool IsResultSkipEnable() => s_inst && s_inst.b_skipResult;

    public static void SetResultSkipEnable(bool flg)
    {
        if (s_inst)
            s_inst.b_skipResult = flg;
    }

    public bool IsQuestResultExist() => m_questResult != Result.None;

    public Result GetStageResult() => m_stageResult;

    protected override void OnCreated()
    {
        s_inst = this;
        BattleCalls.IsFight = true;
        CASeqMan.seqStartLst.Clear();
        m_battleMain = m_funcObj.Get<BattleCtrl2_Main>()!;
        if (Info.isTutorial)
            m_battleMain.InitTutorial();
        m_timeScaleDefault = Clock.Scale;
        m_sleepTimeout = Device.SleepTimeout;
        Device.SleepTimeout = Device.NeverSleep;
        b_skipSPMagic = BattleInfo2.IsSPMagicSkipEnable();
        b_skipResult = BattleInfo2.GetResultSkipSetting();
    }

    protected override void OnStarted() => StartTask(StartUp());

    protected override void OnUpdate()
    {
        if (!m_exit)
            procUpdate?.Invoke();
        else if (!m_exitWait && !Loader.IsFadeExec())
            _GotoNextScene();
    }

    protected override void OnLateUpdate()
    {
        _UpdateCamera();
        AdvSendDeadUpdate();
        if (m_magicDataDestroy)
            DestroyMagicData();
    }

    protected override void OnDestroyed()
    {
        _DestroyPlayers(false);
        _DestroyEnemies(false);
        ReleaseBundles();
        VOXEMan.UnregisterBank(m_mainBgmEx);
        VOXEMan.UnregisterBank(m_bossBgmEx);
        procUpdate = null;
        Clock.Scale = m_timeScaleDefault;
        Device.SleepTimeout = m_sleepTimeout;
        s_inst = null;
        BattleCalls.IsFight = false;
        if (BattleInfo2.s_inst)
            Info.TermQuest();
    }

    IEnumerator StartUp()
    {
        // Opened without a hand-off, as the gallery and the checker do, the scene has nothing to play.
        if (Info.questInfo is not { } quest)
            yield break;
        Log.Phase(this, nameof(StartUp), "the battle's sounds");
        while (!EffectMan.CheckEMCL())
            yield return null;
        yield return LoadTemplate(SoundSetBundle, m_rootObj, copy => m_sndSet = copy.Get<SoundZMBTypeSet>());
        if (m_sndSet)
            yield return m_sndSet.EntryCor();
        if (Info.isRelay)
            m_relayPlayerInfo = quest.user ?? m_relayPlayerInfo;
        Info.InitStage();
        AdvStart();
        LoadStart();
        m_loadingDisp = LoadingDispType.Screen;
        Info.AddLoadProgress(SceneProgress);
        Info.SetLoadProgress(SceneProgress, true);
        SetPauseKey(true, SetupPauseKey);
        m_timeScale = quest.timescale;
        BattleCtrlParam2.SetElementDamageUpRatio(quest.elementUp / 100f);
        BattleCtrlParam2.SetElementDamageDownRatio(quest.elementDown / 100f);
    }

    /// <summary>Ends the phase machine; the hand-back follows when the screen is covered and the models are back.</summary>
    void _ExitBattle()
    {
        Enter(ProcPhase.None);
        procUpdate = null;
        m_exit = true;
        m_exitWait = true;
        Loader.FadeOut(FadeSeconds);
        CrashWatch.DelPrefs();
        StartTask(ReturnModels());
    }

    /// <summary>Undoes transformations, so that the model cache gets back the models that it knows.</summary>
    IEnumerator ReturnModels()
    {
        try
        {
            // The player must not see the field emptying while the screen is still being covered.
            do
                yield return null;
            while (Loader.IsFadeExec());
            foreach (var unit in Fighters)
            {
                unit.FrameOut();
                yield return RestoreModel(unit, changeMagic: false, doReposition: false, ModelEffect.None);
            }
            ADVCmds.DelCharAll();
            while (CModelHolder.s_inst!.GetCmdCountRemain() > 0)
                yield return null;
            foreach (var unit in Fighters)
                unit.ClearEffectAll();
        }
        finally
        {
            m_exitWait = false;
        }
    }

    void _GotoNextScene()
    {
        m_exit = false;
        _DestroyPlayers(true);
        _DestroyEnemies(true);
        Info.UnloadVoiceAll();
        if (Info.isTutorial)
            m_battleMain.RemoveTutorialAdvCmds();
        if (m_questResult == Result.Error)
        {
            VOXEMan.StopBGM();
            SceneLoader.GoHomeWithLogin();
            return;
        }
        string back = Info.backToSceneName;
        var pointStory = TakeDuePointStory(back);
        if (m_questResult == Result.Win && Info.questInfo is { talk2.Length: > 0 } quest)
        {
            SceneRelay.act = pointStory;
            BattleLoader2.GotoCommuScene(quest.talk2, pointStory == null ? back : SceneRelay.Scene);
        }
        else if (pointStory != null)
            pointStory();
        else
        {
            VOXEMan.StopBGM();
            bool isLostDuel = Info.isPVP && !m_winFlag && Info.backToSceneNameLose != "";
            BtlNextSc.Exec(new BtlNextSc.ExecParam { m_fromCommu = Info.fromCommu, m_backToSceneName = isLostDuel ? Info.backToSceneNameLose : back });
        }
    }

    /// <summary>Whether the stories that an event's points unlock follow battles of this type.</summary>
    public static bool HasPointStories(string type) => type is "event" or "event_timeout" or "captain";

    /// <summary>What starts the story that the event's points have unlocked; null when none is due.</summary>
    static Action? TakeDuePointStory(string nextScene)
    {
        if (!HasPointStories(Info.questType) || Info.GetEventCondition() is not { } condition)
            return null;
        PointCommu.GetData(condition, true);
        if (PointCommu.GetPointCommu(condition) is not { } due)
        {
            PointCommu.Dest();
            return null;
        }
        int point = JsonUtil.GetInt(due, "point");
        string script = due.GetText("script");
        return () =>
        {
            PointCommu.RequestSaveData(point);
            PointCommu.Dest();
            ADVCtrl.skip_btn_on = false;
            BattleLoader2.GotoCommuScene(script, nextScene);
        };
    }
}

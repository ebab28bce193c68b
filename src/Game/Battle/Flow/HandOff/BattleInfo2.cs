namespace GlassTide;

/// <summary>
/// The hand-off record: it carries a battle from the quest screen through the loader to the battle scene, and from wave to wave.
/// It lives among the long-lived services.
/// <list type="bullet">
/// <item>BattleInfo2.cs: the request, event data, life cycle</item>
/// <item>BattleInfo2.Quest.cs: the parsed quest, its kind, the current stage and its fighters</item>
/// <item>BattleInfo2.Character.cs, BattleInfo2.Character.Cards.cs: one fighter</item>
/// <item>BattleInfo2.Progress.cs: the loading bar, and the fighters' voices</item>
/// <item>BattleInfo2.Preloader.cs: loading a deck's bundles ahead of the battle</item>
/// </list>
/// </summary>
public partial class BattleInfo2 : Component
{
    public const string SkipSpecialsKey = "SkipSPMagic", SkipResultKey = "SkipBattleResult";

    public static BattleInfo2? s_inst;

    /// <summary>The asset name of the chapter that was chosen on the mission top.</summary>
    [NotAuthored] public string m_assetName = "";

    /// <summary>The battle is a step of the tutorial.</summary>
    [NotAuthored] public bool m_tutorial;

    DateTime m_startTime;
    Json? m_questJson, m_supportJson, m_eventItemJson;
    string m_questId = "", m_questType = "", m_tokuseiSelectId = "";
    int m_supportUserId = -1, m_deckNo = 1, m_exploreLevel, m_pvpEnemyUserId;
    string[]? m_eventPointId, m_otherPointId;
    NPCCmd m_pvpNpcCmdP, m_pvpNpcCmdE;
    bool m_fromCommu;
    string m_backToSceneName = "", m_backToSceneNameLose = "";
    string m_recordingBaseText = "";
    int m_recordingTextAddNo = -1;

    /// <summary>Who commands a side: the player, or the AI.</summary>
    public enum NPCCmd { Manual, Auto }

    /// <summary>What a quest screen hands over.</summary>
    public class QuestInitParam
    {
        /// <summary>The reply to the battle's start; null lets the loader ask for it.</summary>
        public Json? m_jsonObj;

        public string m_questId = "";

        /// <summary>Negative for no support.</summary>
        public int m_supportUserId;

        /// <summary>The card whose trait the deck fights with.</summary>
        public string? m_tokuseiSelectId;

        /// <summary>Stands until the quest is parsed and tells its own.</summary>
        public string? m_questType;

        /// <summary>From 1.</summary>
        public int m_deckNo;

        public int m_exploreLevel;
        public string? m_backToSceneName;

        /// <summary>Where a lost duel returns to; empty for the same scene as a won one.</summary>
        public string? m_backToSceneNameLose;

        public NPCCmd m_pvpTactics;
    }

    /// <summary>When the reply to the battle's start arrived, in UTC.</summary>
    public DateTime startTime { get => m_startTime; set => m_startTime = value; }

    /// <summary>The reply to the battle's start, until the battle page has its copy.</summary>
    public Json? questJson { get => m_questJson; set => m_questJson = value; }

    [NotAuthored] public int pvpEnemyUserId { get => m_pvpEnemyUserId; set => m_pvpEnemyUserId = value; }

    public string questId => m_questId;
    public string questType => m_questType;
    public int supportUserId => m_supportUserId;

    /// <summary>The chosen entry of the support list.</summary>
    public Json? supportJson => m_supportJson;

    public string tokuseiSelectId => m_tokuseiSelectId;

    /// <summary>The chosen deck's number, from 1.</summary>
    public int deck => m_deckNo;

    public int exploreLevel => m_exploreLevel;
    public bool isTutorial => m_tutorial;

    /// <summary>The items that an event counts as its points; null when it names none.</summary>
    public string[]? eventPointId => m_eventPointId;

    public string[]? otherPointId => m_otherPointId;
    public bool autoPlayMode => m_pvpNpcCmdP != NPCCmd.Manual;

    /// <summary>The battle returns to the talk selection.</summary>
    public bool fromCommu => m_fromCommu;

    public string backToSceneName => m_backToSceneName;
    public string backToSceneNameLose => m_backToSceneNameLose;

    /// <summary>With <see cref="recordingTextAddNo"/>, the title of a replay video.</summary>
    public string recordingBaseText => m_recordingBaseText;

    public int recordingTextAddNo => m_recordingTextAddNo;

    public static NPCCmd GetNpcCmdType(string? text) => "AUTO".Equals(text, StringComparison.OrdinalIgnoreCase) ? NPCCmd.Auto : NPCCmd.Manual;

    public static string GetNpcCmdTypeStr(NPCCmd cmd) => cmd == NPCCmd.Auto ? "auto" : "manual";

    public static string[] ReadEventPoint(string? text) => WordList.Split(text);

    public static bool IsSPMagicSkipEnable() => Settings.GetInt(SkipSpecialsKey) != 0;

    public static bool GetResultSkipSetting() => Settings.GetInt(SkipResultKey) != 0;

    /// <summary>Takes the request for the next battle. The quest screen then loads the loader's scene.</summary>
    public void SetQuestIdFromChapter(QuestInitParam? param)
    {
        if (param == null)
            return;
        m_questJson = param.m_jsonObj;
        m_questId = param.m_questId;
        m_supportUserId = param.m_supportUserId;
        m_tokuseiSelectId = param.m_tokuseiSelectId ?? "";
        m_questType = param.m_questType ?? "";
        m_deckNo = param.m_deckNo;
        m_exploreLevel = param.m_exploreLevel;
        m_pvpNpcCmdP = param.m_pvpTactics;
        m_questInfo = null;
        SetBackToScene(false, param.m_backToSceneName, param.m_backToSceneNameLose);
    }

    public void SetBackToScene(bool fromCommu, string? sceneName, string? sceneNameLose)
    {
        m_fromCommu = fromCommu;
        m_backToSceneName = sceneName ?? "";
        m_backToSceneNameLose = sceneNameLose ?? "";
    }

    /// <summary>What it takes to start this battle once more after a crash.</summary>
    /// <param name="start">The reply to the battle's start.</param>
    public Json Snapshot(Json start) => new()
    {
        ["data"] = start.Copy(),
        ["lastaccesstime"] = startTime.Ticks,
        ["questId"] = questId,
        ["supportUserId"] = supportUserId,
        ["tokuseiSelectId"] = tokuseiSelectId,
        ["questType"] = questType,
        ["deckNo"] = deck,
        ["exploreLevel"] = exploreLevel,
        ["settings"] = ParamWatcher.settings.Copy(),
        ["cnt"] = 0,
        ["shift"] = 0,
        ["support"] = supportJson,
        ["pvpTactics"] = pvpNpcCmd(true).ToString(),
        ["selectQuest"] = Mission_Top2.s_selectQuest,
        ["selectBP"] = Mission_Top2.s_selectBP,
        ["selectUseDecksCount"] = Mission_Top2.s_selectUseDecksCount,
        ["recordingBaseText"] = recordingBaseText,
        ["recordingTextAddNo"] = recordingTextAddNo,
        ["now"] = Clock.UtcNow.Ticks / TimeSpan.TicksPerSecond,
        ["dv"] = CrashWatch.dv_str,
    };

    /// <summary>Keeps a copy, since the support list is emptied before the battle is over. Null changes nothing.</summary>
    public void SetSelectedSupportData(Json? support) => m_supportJson = support?.Copy() ?? m_supportJson;

    public void SetChapterDataForReplayVideo(string? baseText, int addNo)
    {
        m_recordingBaseText = baseText ?? "";
        m_recordingTextAddNo = addNo;
    }

    public void SetTutorialMode(bool tutorial) => m_tutorial = tutorial;

    /// <summary>Keeps a copy of the event in which the next battle is fought; null for none.</summary>
    public void SetEventData(Json? eventItemJson)
    {
        m_eventItemJson = eventItemJson?.Copy();
        m_eventPointId = ItemIds("point_mst_item_id");
        m_otherPointId = ItemIds("other_mst_item_id");

        string[]? ItemIds(string key) => eventItemJson?.GetText(key) is { Length: > 0 } text ? ReadEventPoint(text) : null;
    }

    /// <summary>Null outside events.</summary>
    public Json? GetEventCondition() => m_eventItemJson;

    public NPCCmd pvpNpcCmd(bool playerSide) => playerSide ? m_pvpNpcCmdP : m_pvpNpcCmdE;

    /// <summary>Switches to the scene that the request names for that outcome.</summary>
    public void GotoNextScene(bool win)
    {
        if (m_fromCommu)
            SceneLoader.s_inst!.GoCommuSelect();
        else
            SceneLoader.s_inst!.GoTo(win || m_backToSceneNameLose == "" ? m_backToSceneName : m_backToSceneNameLose);
    }

    protected override void OnCreated()
    {
        s_inst = this;
        m_voiceSet = Owner.Add<BattleVoiceSet>();
    }

    protected override void OnUpdate()
    {
        PreloadUpdate();
        UpdateLoadProgress();
    }

    protected override void OnLateUpdate() => PreloadLateUpdate();

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            s_inst = null;
    }
}

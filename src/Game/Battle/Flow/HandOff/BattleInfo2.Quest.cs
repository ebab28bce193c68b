namespace GlassTide;

// The parsed quest, its kind, the current stage and its fighters.
public partial class BattleInfo2
{
    /// <summary>The clock of a challenge counts up to 99 minutes.</summary>
    public const float ChallengeSeconds = 5940;

    /// <summary>The player's own fighters of the current stage, at most four.</summary>
    public Character[] m_player = [];

    /// <summary>The support fighter.</summary>
    public Character? m_friend;

    public Character[] m_enemy = [];

    /// <summary>The decks that take turns in a quest with several.</summary>
    public Deck[] m_decks = [];

    /// <summary>The battlefield's id.</summary>
    [NotAuthored] public string m_bg = "";

    QuestInfo? m_questInfo;
    int m_stage, m_supportCharaLv;
    bool m_isBossExist;
    float m_hpRate, m_hpRateP, m_hpRateE;
    CharaInfo.StatusScope[]? m_hpRateScope;

    public enum DeckType { Single, Multi, AllStar }

    /// <summary>How a side enters and leaves the field when it does not walk.</summary>
    public enum MoveInOutType { None, Warp, Levitate, Fly }

    public class Deck
    {
        public Character[] m_charas = [];
        public Character? m_friend;
    }

    /// <summary>Null until the loader has parsed the reply.</summary>
    public QuestInfo? questInfo => m_questInfo;

    /// <summary>The current wave, from 0.</summary>
    [NotAuthored] public int stageIndex { get => m_stage; set => m_stage = value; }

    public int supportCharaLv => m_supportCharaLv;
    public bool isBossExist => m_isBossExist;

    /// <summary>The factor on the HP of those whom <see cref="hpRateScope"/> names.</summary>
    public float hpRate => m_hpRate;

    public CharaInfo.StatusScope[]? hpRateScope => m_hpRateScope;
    public float hpRateP => m_hpRateP;
    public float hpRateE => m_hpRateE;
    public DeckType deckType => GetDeckType(m_questInfo?.deckType);
    public int useDecksCount => m_questInfo?.useDecksCount ?? 0;

    public bool isChallenge => TypeContains("story_battle_challenge");
    public bool isTraining => m_questType == "training";
    public bool isEvent => m_questType == "event";
    public bool isSoloRaid => m_questType == "large_boss" || TypeContains("_large");
    public bool isMultiRaid => m_questType == "raid";
    public bool isRaid => isSoloRaid || isMultiRaid;
    public bool isMonolithCode => TypeContains("monolithcode");
    public bool isCaptain => TypeContains("captain");
    public bool isRelay => TypeContains("relay");
    public bool isExplore => TypeContains("exploration");
    public bool isTimeout => TypeContains("event_timeout");

    /// <summary>A duel: the opponents are another player's deck.</summary>
    public bool isPVP => m_questType == "pvp";

    public static DeckType GetDeckType(string? text) =>
        "MULTI".Equals(text, StringComparison.OrdinalIgnoreCase) ? DeckType.Multi
        : "ALLSTAR".Equals(text, StringComparison.OrdinalIgnoreCase) ? DeckType.AllStar
        : DeckType.Single;

    public static bool IsMultiDeck(string? text) => GetDeckType(text) == DeckType.Multi;

    public static bool IsMultiDeck(Json? stage) => IsMultiDeck(stage?.GetText("deck_type"));

    /// <summary>The decks take the stages in turn; both count from 1.</summary>
    public static int GetMultiDeckNo(int stageNo) => s_inst is { useDecksCount: > 0 and var decks } ? (stageNo - 1) % decks + 1 : 1;

    public int GetQuestStageNum() => m_questInfo?.stages?.Length ?? 1;

    public bool IsLastStage() => m_stage + 1 >= GetQuestStageNum();

    public bool IsRelayLastStage() => m_questInfo == null || m_stage + m_questInfo.wave + 1 >= m_questInfo.waves;

    public bool IsBossStage() => IsLastStage() && m_isBossExist;

    public bool IsTimerMode() => m_questInfo is { timelimit: > 0 };

    public StageInfo? GetCurrentStageInfo() => m_questInfo?.stages is { } stages && m_stage >= 0 && m_stage < stages.Length ? stages[m_stage] : null;

    public int GetCurrentStageId() => GetCurrentStageInfo()?.m_id ?? 0;

    public int GetLocationNo() => m_questInfo?.location ?? 1;

    public string? GetEnemyTarget() => m_questInfo?.enemy_icon;

    public MoveInOutType GetEventMoveInOutType(bool playerSide) =>
        (MoveInOutType)Math.Max(0, (playerSide ? m_questInfo?.moveTypePlayer : m_questInfo?.moveTypeEnemy) ?? 0);

    public void InitQuest(QuestInfo? qinfo)
    {
        m_questInfo = qinfo;
        if (qinfo == null)
            return;
        m_questType = qinfo.type;
        if (isChallenge)
            qinfo.timelimit = ChallengeSeconds;
        m_bg = qinfo.bgId;
        if (qinfo.deck != null)
        {
            if (!string.IsNullOrEmpty(qinfo.pvpTacticsP))
                m_pvpNpcCmdP = GetNpcCmdType(qinfo.pvpTacticsP);
            // Whatever tactics the opponent's deck names: nobody is there to command it.
            m_pvpNpcCmdE = NPCCmd.Auto;
        }
        m_hpRate = qinfo.hpRate / 100f;
        m_hpRateScope = CharaInfo.ReadStatusScope(qinfo.hpRateScope);
        m_hpRateP = qinfo.hpRateP / 100f;
        m_hpRateE = qinfo.hpRateE / 100f;
    }

    /// <summary>Builds the enemies of the current stage, and brings in the deck whose turn it is.</summary>
    public void InitStage()
    {
        TermStage();
        if (deckType == DeckType.Multi && m_stage >= 1 && m_decks.ElementAtOrDefault(GetMultiDeckNo(m_stage + 1) - 1) is { } next)
        {
            m_player = next.m_charas;
            m_friend = next.m_friend;
        }
        m_enemy = [.. (GetCurrentStageInfo()?.m_enemy ?? []).Select(BuildEnemy)];
        m_isBossExist = m_enemy.Any(enemy => enemy.m_isBoss != 0);
    }

    public void NextStage()
    {
        m_stage++;
        InitStage();
    }

    /// <summary>A continue replays the stage with the fighters as they are: the record has nothing to change.</summary>
    public void ContinueStage() { }

    public void TermStage() => m_enemy = [];

    /// <summary>Forgets the quest. Its type, the event and the return scenes stay for the screens that follow.</summary>
    public void TermQuest()
    {
        m_questId = "";
        m_tokuseiSelectId = "";
        m_bg = "";
        m_supportUserId = -1;
        m_supportJson = null;
        m_questInfo = null;
        m_friend = new Character();
        m_progress.Clear();
        m_tutorial = false;
        SetChapterDataForReplayVideo("", -1);
    }

    /// <summary>Fixes the levels of a deck. The support is never above its strongest member.</summary>
    /// <param name="supportCharaLvInit">This is the main deck; in the others the support keeps the level that it has there.</param>
    public void BuildPlayerParams(Character[]? players, Character? friend, bool supportCharaLvInit)
    {
        int index = 0, highest = 0;
        foreach (var player in players ?? [])
        {
            LoadPlayerParam2(player, index++, -1, -1);
            highest = Math.Max(highest, player.m_lv);
        }
        if (friend is not { m_id.Length: > 0 })
            return;
        LoadPlayerParam2(friend, index, supportCharaLvInit ? -1 : m_supportCharaLv, highest);
        if (supportCharaLvInit)
            m_supportCharaLv = friend.m_lv;
    }

    /// <summary>Turns a fighter's experience into levels and values.</summary>
    /// <param name="index">Its place in the deck, for the log.</param>
    /// <param name="charaLv">Below 1: the level that its experience is worth.</param>
    /// <param name="max_charaLv">Limits that level; below 1 for no limit.</param>
    public void LoadPlayerParam2(Character c, int index, int charaLv, int max_charaLv)
    {
        c.m_lv = charaLv >= 1 ? charaLv : Math.Min(ParamWatcher.GetCharaLvInExp(c.m_exp, 1), max_charaLv >= 1 ? max_charaLv : int.MaxValue);
        c.m_cardLv = ParamWatcher.GetPersonaLvInExp(c.m_cardExp, 1);
        c.m_spdLv = ParamWatcher.GetPersonaSpeedLvInExp(c.m_spdExp, 1);
        c.m_skillLv = ParamWatcher.GetPersonaSkillLvInExp(c.m_skillExp, 1);
        foreach (var booster in c.m_boosterCards ?? [])
            booster.CalcLevels();
        foreach (var assist in c.m_assistCards ?? [])
            assist.CalcStats();
        if (ParamWatcher.CulcCharaParam(c.m_id, c.m_lv, "") is { } info)
            c.SetInfo(info, playerSide: true);
        else
            Log.Warn($"Deck member {index} is \"{c.m_id}\", whom the character table does not know.");
    }

    static Character BuildEnemy(StageInfo.Enemy entry)
    {
        var enemy = new Character
        {
            m_id = entry.m_id, m_enemyId = entry.m_uid, m_lv = entry.m_lv, m_positionNo = entry.m_pos,
            m_cardId = entry.m_cardId, m_cardLv = entry.m_cardLv, m_spdLv = entry.m_spdLv, m_skillLv = entry.m_skillLv,
            m_isTokusei = entry.m_isTokusei, m_tokuseiLv = entry.m_tokuseiLv,
            m_charaType = entry.m_charaType, m_charaTypeStr = entry.m_charaTypeStr,
            m_isBoss = entry.m_isBoss, m_isRaidBoss = entry.m_isRaidBoss, m_isCaptain = entry.m_isCaptain,
            m_useSp = entry.m_spUse, m_actions = entry.m_actions, m_rewardIndex = entry.m_reward,
            m_escape = entry.m_escape, m_escape_value = entry.m_escape_value, m_dead_atk = entry.m_dead_atk,
            m_cosCardId = entry.m_cosCardId, m_subCardId = entry.m_subCardId, m_shield_id = entry.m_shield_id,
        };
        if (ParamWatcher.CulcCharaParam(entry.m_id, entry.m_lv, entry.m_growType) is { } info)
        {
            info.m_growType = entry.m_growType;
            enemy.SetInfo(info, playerSide: false);
            enemy.SetMainPersonality(enemy.m_cardId, enemy.m_cosCardId, enemy.m_subCardId, enemy.m_cardMaxLv);
        }
        enemy.SetBoosterCards(enemy.InitBoosterCardsByStageInfo(entry.m_boosterCards));
        enemy.SetAssistCards(enemy.InitSubCardsByStageInfo(entry.m_assistCards));
        return enemy;
    }

    bool TypeContains(string word) => m_questType.Contains(word, StringComparison.Ordinal);
}

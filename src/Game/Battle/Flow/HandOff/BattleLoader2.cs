/*
 * Walks through phases in OnUpdate: one task obtains the quest, a second builds the fighters, and
 * each raises a flag that a later frame acts on. With a talk to play first, the scene is entered
 * twice for one battle; on the second visit OnStarted finds the quest initialized and goes
 * straight to the fighters. BattleInfo2's instance carries the state across these visits and on to
 * the battlefield, so the quest must be stored there before the decks are built. Without a usable
 * quest the flow leaves through BtlNextSc instead.
 */
using System.Collections;

namespace GlassTide;

/// <summary>
/// The scene between a quest screen and the battle. It obtains and parses the quest, sends the player through the talk before it
/// (and runs a second time afterwards), builds the decks' fighters into <see cref="BattleInfo2"/>, and switches to the battlefield.
/// </summary>
public class BattleLoader2 : Component
{
    public const string Scene = "BattleLoad";
    public const string AdditionBuiltinScene = SceneLoader.ScriptScene, KickoffBuiltinScene = BattleCtrl2.Scene;

    /// <summary>With a background's id, the name of its battlefield's bundle and scene.</summary>
    public const string FieldPrefix = "SDBG_";

    /// <summary>
    /// Counts a deck's own members only; the support comes on top, as a fifth.
    /// </summary>
    const int MostMembers = 4;

    /// <summary>Where a deck's monolith or captain stands.</summary>
    const int KeyPosition = 4;

    Phase m_phase;
    /// <summary>
    /// The tasks write these and OnUpdate reads them. m_questLoadError means something only once
    /// m_firstLoadEnd is set.
    /// </summary>
    bool m_questLoadError, m_firstLoadEnd, m_secondLoadEnd;

    /// <summary>
    /// The two waiting phases keep a task from being started again on each frame. End matches no
    /// case in OnUpdate, so nothing more happens while the next scene loads.
    /// </summary>
    public enum Phase { Start, InitQuest, InitQuest_Wait, InitParam, InitParam_Wait, End }

    /// <summary>A deck's own members, and its support if it has one.</summary>
    public readonly record struct LoadDeckParamResult(BattleInfo2.Character[] m_charas, BattleInfo2.Character? m_friend);

    static BattleInfo2 Info => BattleInfo2.s_inst!;
    static SceneLoader Loader => SceneLoader.s_inst!;

    /// <summary>Plays a talk, which then loads <paramref name="nextScene"/>.</summary>
    public static void GotoCommuScene(string commuUrl, string nextScene)
    {
        ADVCtrl.SetUrl(commuUrl);
        ADVCtrl.nextScene = nextScene;
        Scenes.Load(ADVCtrl.Scene);
    }

    /// <summary>Builds a deck's fighters, without their levels yet.</summary>
    public static LoadDeckParamResult LoadDeckParam(QuestInfo.Deck? deck)
    {
        // A null deck gives no members and no support, and members that are not initialized are
        // skipped. Of five own members and a support, the first four and the support remain; if
        // several are marked as support, the last one wins.
        var members = new List<BattleInfo2.Character>();
        BattleInfo2.Character? support = null;
        foreach (var member in (deck?.m_charas ?? []).Where(member => member.m_initialized))
        {
            var fighter = BuildFighter(member);
            if (member.m_isSupport != 0)
            {
                // Whether the support is a friend is told by the quest's support entry, not by the
                // deck member. If that entry is missing or not initialized, the support counts as
                // a passerby.
                bool isFriend = Info.questInfo?.support is { m_initialized: true, m_is_friend: true };
                fighter.m_memberType = isFriend ? BattleInfo2.Character.MemberType.Guest_Friend : BattleInfo2.Character.MemberType.Guest_Passerby;
                support = fighter;
            }
            else if (members.Count < MostMembers)
                members.Add(fighter);
        }
        return new([.. members], support);
    }

    /// <summary>Adds the bundles with the skill presentations of a fighter's main and assist cards.</summary>
    public static void AddCharacterAssetBundleName(List<string> dst, BattleInfo2.Character c)
    {
        // A fighter without an asset name adds nothing, not even for its assist cards. Names are
        // not checked for duplicates, so two fighters with the same card list its bundles twice.
        if (c.assetName == "")
            return;
        AddPersonalityToAssetBundleName(dst, c.GetPersonality());
        foreach (var assist in c.GetAssistPersonality() ?? [])
            AddPersonalityToAssetBundleName(dst, assist);
    }

    public static void AddPersonalityToAssetBundleName(List<string> dst, PersonalityInfo? p)
    {
        if (p == null)
            return;
        if (p.m_normalMagic.m_id != "")
            dst.Add(p.m_normalMagic.m_seqAssetName);
        if (p.m_specialMagic.m_id != "")
            dst.Add(p.m_specialMagic.m_seqAssetName);
        // The pair goes in together or not at all: it takes a partner's id and an id on both
        // magics.
        if (p is { m_partnerCharaId.Length: > 0, m_synchroMagic: { m_id.Length: > 0 } synchro, m_partnerMagic: { m_id.Length: > 0 } partner })
            dst.AddRange(synchro.m_seqAssetName, partner.m_seqAssetName);
    }

    /// <summary>
    /// Null for an empty list as well, so that DuelEnemy can leave the key out.
    /// </summary>
    public static Json? CreateBoosterCards(StageInfo.Enemy.BoosterCard[]? cards) =>
        cards is { Length: > 0 } ? Json.Array(cards.Select(card => card.ToJson())) : null;

    public static Json? CreateSubCards(SubDeck.SubPersona[]? cards) => cards is { Length: > 0 } ? Json.Array(cards.Select(card => card.ToJson())) : null;

    protected override void OnStarted()
    {
        // Set on both visits, before the phase is chosen: saved progress resumes at its stage,
        // anything else starts at 0.
        Info.stageIndex = Settings.Has(CrashWatch.Progress) ? JsonUtil.GetInt(CrashWatch.jo1, "stageIndex") : 0;
        // The quest is parsed already when the talk before it comes back here.
        if (Info.questInfo is { initialized: true })
        {
            ShowLoadingScreen();
            Enter(Phase.InitParam);
        }
        else
            Enter(Phase.InitQuest);
    }

    protected override void OnUpdate()
    {
        switch (m_phase)
        {
            case Phase.InitQuest:
                Enter(Phase.InitQuest_Wait, "the quest");
                StartTask(_FirstLoad());
                break;
            // Has to stand before the next two cases: after a failure questInfo can be null, and
            // the talk case reads it without a check.
            case Phase.InitQuest_Wait when m_firstLoadEnd && m_questLoadError:
                Enter(Phase.End);
                Loader.LoadingGUIOff(false);
                BtlNextSc.Exec(Info);
                break;
            case Phase.InitQuest_Wait when m_firstLoadEnd && Info.questInfo!.talk1 != "":
                Enter(Phase.End);
                // Naming this scene as the next one brings the player back here once the talk is
                // over.
                GotoCommuScene(Info.questInfo.talk1, Scene);
                break;
            case Phase.InitQuest_Wait when m_firstLoadEnd:
                Enter(Phase.InitParam);
                break;
            case Phase.InitParam:
                Enter(Phase.InitParam_Wait, "the fighters");
                StartTask(_SecondLoad());
                break;
            case Phase.InitParam_Wait when m_secondLoadEnd:
                Enter(Phase.End);
                GoToBattlefield();
                break;
        }
    }

    void Enter(Phase phase, string waitsFor = "")
    {
        // Each phase change passes through here, so the log shows where the loading stands and
        // what it waits for.
        m_phase = phase;
        Log.Phase(this, phase, waitsFor);
    }

    static void ShowLoadingScreen()
    {
        Loader.SwitchBattleTips();
        Loader.LoadingGUIOn(true);
    }

    static void GoToBattlefield()
    {
        ShowLoadingScreen();
        // Go takes no arguments, so the destination has to be set beforehand. A background with
        // the id 12 would give SDBG_12.
        Loader.SceneName = FieldPrefix + Info.m_bg;
        Loader.AdditionBuiltinScene = AdditionBuiltinScene;
        Loader.AssetBundleNames = null;
        Loader.KickoffBuiltinScene = KickoffBuiltinScene;
        Loader.Go();
    }

    IEnumerator _FirstLoad()
    {
        Info.m_tutorial = Tutorial.GetProgress() != null;
        yield return _LoadQuestInfo();
        // A missing quest and an unavailable one count as the same error. The end flag follows
        // last, because OnUpdate acts as soon as it sees it.
        m_questLoadError = Info.questInfo?.IsAvailable() != true;
        m_firstLoadEnd = true;
    }

    static IEnumerator _LoadQuestInfo()
    {
        // There are three sources: a reply already held in BattleInfo2, the tutorial step's own
        // JSON, which takes precedence over it, and the service, asked only if there is no reply
        // but a quest id.
        var reply = Info.questJson;
        if (Info.isTutorial && Tutorial.GetProgress() is { } step)
        {
            yield return Loader.DownloadJson(step.m_json1Path);
            reply = Loader.m_loadedJson;
        }
        else if (reply == null && Info.questId != "")
        {
            if (ADVCore.cur_mode != ADVCore.Mode.NULL)
                ADVCore.cur_mode = ADVCore.Mode.TOP;
            var service = EndPoints.s_inst!;
            // A negative supporter id is sent as 0. The callback fills in the reply, which stays
            // null if it is not called.
            yield return service.ExCall(service.battle(Info.questId, Math.Max(0, Info.supportUserId)), (_, text) => reply = Json.Parse(text), isCount: true);
            Info.startTime = Clock.UtcNow;
        }
        // Leaves questInfo as it was; if that is null, _FirstLoad reports the error.
        if (reply == null)
            yield break;
        // Comes before the parsing, so that the parsed decks contain the support too.
        AddSupportToAllDecks(reply);
        var quest = QuestInfo.ReadJson(reply);
        // The battle page knows enemies only as waves.
        if (quest is { stages.Length: > 0 } && quest.type.Equals("pvp", StringComparison.OrdinalIgnoreCase) && reply.GetObject("stage") is { } stage)
            stage["wave"] = Json.Array(quest.stages.Select(DuelWave));
        // The JSON kept here is the altered one, with the support in the decks and, for a duel,
        // the waves.
        Info.InitQuest(quest);
        Info.questJson = reply;
        ParamWatcher.SetData(reply);
    }

    static void AddSupportToAllDecks(Json reply)
    {
        // Copies the main deck's last support entry to the other decks. A deck of four entries
        // grows to five; one that already has five, or a support of its own, stays as it is.
        if (reply["deck"]?.GetArray("charas")?.Items.LastOrDefault(IsSupport) is not { } support)
            return;
        foreach (var deck in reply.GetArray("decks")?.Items ?? [])
            if (deck.GetArray("charas") is { Count: <= MostMembers } members && !members.Items.Any(IsSupport))
                members.Add(support);

        static bool IsSupport(Json member) => member.GetLong("is_support") != 0;
    }

    /// <summary>
    /// Ground and id are the same for each wave, whatever the stage; only the enemies come from it.
    /// </summary>
    static Json DuelWave(StageInfo stage) => new() { ["ground"] = 0, ["id"] = 1, ["enemy"] = Json.Array(stage.m_enemy.Select(DuelEnemy)) };

    static Json DuelEnemy(StageInfo.Enemy enemy)
    {
        var entry = new Json
        {
            ["mst_enemy_id"] = enemy.m_id, ["lv"] = enemy.m_lv, ["persona_id"] = enemy.m_cardId,
            ["card_lv"] = enemy.m_cardLv, ["spd_lv"] = enemy.m_spdLv, ["skill_lv"] = enemy.m_skillLv,
            ["is_tokusei"] = enemy.m_isTokusei, ["tokusei_lv"] = enemy.m_tokuseiLv,
            ["position"] = enemy.m_pos, ["chara_type"] = enemy.m_charaTypeStr, ["grow_type"] = enemy.m_growType,
            ["use_sp_rate"] = enemy.m_spUse, ["boss"] = enemy.m_isBoss, ["captain"] = enemy.m_isCaptain,
            ["escape"] = enemy.m_escape, ["escape_value"] = enemy.m_escape_value, ["dead_atk"] = enemy.m_dead_atk,
        };
        // An empty reward list still writes an empty array, and only null omits the key. Boosters
        // and assists are omitted in both cases.
        if (enemy.m_reward is { } rewards)
            entry["stagereward"] = Json.Array(rewards.Select(index => (Json)index));
        if (CreateBoosterCards(enemy.m_boosterCards) is { } boosters)
            entry["boosters"] = boosters;
        if (CreateSubCards(enemy.m_assistCards) is { } assists)
            entry["subpersona_infos"] = assists;
        return entry;
    }

    IEnumerator _SecondLoad()
    {
        yield return _LoadParams();
        m_secondLoadEnd = true;
    }

    static IEnumerator _LoadParams()
    {
        // Not null here: this phase is reached only with an initialized quest or after the error
        // case was ruled out.
        var quest = Info.questInfo!;
        var main = BuildDeck(quest.deck, isMain: true);
        Info.m_player = main.m_charas;
        Info.m_friend = main.m_friend;
        // A quest without further decks gives an empty list, not null.
        Info.m_decks = [.. (quest.decks ?? []).Select(deck => BuildDeck(deck, isMain: false))];
        yield return null;
    }

    static BattleInfo2.Deck BuildDeck(QuestInfo.Deck? deck, bool isMain)
    {
        var (members, support) = LoadDeckParam(deck);
        // Has to run before the deck is handed on, since LoadDeckParam leaves the levels out.
        Info.BuildPlayerParams(members, support, isMain);
        return new() { m_charas = members, m_friend = support };
    }

    static BattleInfo2.Character BuildFighter(QuestInfo.DeckChara member)
    {
        // In a monolith battle the member at KeyPosition is altered before InitPersonality
        // receives it, so the fighter is set up with the monolith's card and no sub card.
        bool isMonolith = Info.isMonolithCode && member.m_position == KeyPosition;
        if (isMonolith)
        {
            member.m_cosCardId = PersonalityInfo.GetMonolithCardId(member.m_charaId, member.m_cardId);
            member.m_subCardId = "";
        }
        // m_dere holds only at exactly full DP: 100 of 100 sets it, 99 of 100 does not. Both type
        // fields follow isMonolith and have to agree.
        var fighter = new BattleInfo2.Character
        {
            m_id = member.m_charaId, m_exp = member.m_charaExp, m_positionNo = member.m_position,
            m_dp = member.m_dp, m_dpMax = member.m_dpMax, m_dere = member.m_dp == member.m_dpMax,
            m_isCaptain = Info.isCaptain && member.m_position == KeyPosition ? 1 : 0,
            m_charaType = isMonolith ? CharaInfo.Type.Monolith : CharaInfo.Type.Human,
            m_charaTypeStr = isMonolith ? "monolith" : "normal",
        };
        fighter.InitPersonality(member);
        return fighter;
    }
}

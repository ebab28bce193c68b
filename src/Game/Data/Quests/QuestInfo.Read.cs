/*
 * Builds a whole QuestInfo from a reply that describes a battle. ReadJson first fills what stands
 * at the top of the reply, such as decks, users and rewards, through the readers of those types.
 * If there is a "stage" object, ReadStage then copies its settings and ReadWaves its waves. The
 * waves come last because a stage without them takes the opponent's deck, which must have been
 * read by then.
 */
namespace GlassTide;

public partial class QuestInfo
{
    public static QuestInfo? ReadJson(string? replyText) => ReadJson(Json.Parse(replyText));

    /// <summary>Null for a reply that names no battle. Whatever else is missing has its default.</summary>
    public static QuestInfo? ReadJson(Json? reply)
    {
        string id = JsonUtil.GetString(reply, "battle_id", "");
        if (id == "")
            return null;
        // A battle id was found, so reply cannot be null from here on.
        var deck = reply!.GetObject("deck");
        var vsdeck = reply.GetObject("vs_deck");
        // Entries of decks without a usable character are dropped, while deck and vsdeck are kept
        // even then. The nulls in rewards stay, because enemies refer to rewards by place: see
        // RewardDataToArray. Tactics are null without their deck, and "" for a deck that names
        // none.
        var quest = new QuestInfo
        {
            battle_id = id,
            wave = JsonUtil.GetInt(reply, "relay_current_waves"),
            waves = JsonUtil.GetInt(reply, "relay_waves"),
            stageTokusei = ReadTokusei(reply["enemy_tokusei"], true),
            user = PlayerInfo.Find(reply),
            charas = ReadCharas(reply),
            deck = deck == null ? null : ReadDeck(deck),
            decks = Filled(reply.GetArray("decks")?.Items.Select(ReadDeck).Where(deck => deck.m_charas != null)),
            vsdeck = vsdeck == null ? null : ReadDeck(vsdeck),
            pvpTacticsP = deck == null ? null : JsonUtil.GetString(deck, "tactics", ""),
            pvpTacticsE = vsdeck == null ? null : JsonUtil.GetString(vsdeck, "tactics", ""),
            support = SupportInfo.Find(reply),
            vsuser = SupportInfo.ReadJson(reply.GetObject("vs_player")),
            rewards = Filled(reply.GetArray("rewards")?.Items.Select(RewardInfo.ReadJson)),
            medals = Filled(MedalInfo.GetList(reply)),
        };
        if (reply.GetObject("stage") is { } stage)
        {
            quest.ReadStage(stage);
            // MatchWaves steps in only when "wave" is not a list. An empty list gives an empty
            // array, not null, and the opponent's deck is then not used.
            quest.stages = ReadWaves(stage, JsonUtil.GetString(reply, "mst_wave_id", "")) ?? MatchWaves(quest.vsdeck);
        }
        quest.initialized = true;
        return quest;
    }

    void ReadStage(Json stage)
    {
        bgId = Text("bgid");
        questName = Text("name");
        location = Int("location");
        enemy_icon = Text("enemy_icon");
        talk1 = Text("talk1");
        talk2 = Text("talk2");
        type = Text("type");
        timelimit = JsonUtil.GetFloat(stage, "limittime");
        (eventBasePointName, eventSubTotalName) = (Text("basepoint_name"), Text("subtotal_name"));
        eventOtherTotalName = Text("othertotal_name");
        (bgm, bgmBoss) = (Text("bgm"), Text("bgm_boss"));
        // The -1 tells a value that the stage does not give from a 0 that was sent.
        moveTypePlayer = Int("move_type_player", -1);
        moveTypeEnemy = Int("move_type_enemy", -1);
        clearTelop = Int("clear_telop", -1);
        elementUp = Int("element_up");
        elementDown = Int("element_down");
        hpRate = Int("hp_rate");
        hpRateScope = Text("hp_scope");
        raidMaxHP = Int("raid_hp_max");
        raidHP = Int("raid_hp");
        raidKillCount = Int("raid_killcount");
        hiscore = Int("hiscore");
        int percent = Int("timescale", -1);
        // A percentage becomes a factor: 150 gives 1.5 and 50 gives 0.5. Values below 1 pass
        // undivided, so the -1 of an absent key stays -1 and does not turn into -0.01.
        timescale = percent < 1 ? percent : percent / 100f;
        deckType = Text("deck_type");
        useDecksCount = Int("use_decks_count");
        hpRateP = Int("my_hp_rate");
        hpRateE = Int("enemy_hp_rate");

        string Text(string key) => JsonUtil.GetString(stage, key, "");
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(stage, key, fallback);
    }

    /// <summary>Empty lists count as none.</summary>
    static T[]? Filled<T>(IEnumerable<T>? items) => items?.ToArray() is { Length: > 0 } array ? array : null;
}

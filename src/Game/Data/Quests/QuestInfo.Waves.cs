/*
 * Builds the waves of enemies for a quest from one of two sources. For a stage with a "wave" list,
 * ReadWaves makes a StageInfo of each entry and ReadEnemy reads its enemies, with the small
 * readers for actions, drops and shields. For a match, MatchWaves makes one wave of the other
 * player's deck, and Opponent works out from experience the levels that a stage enemy is given
 * outright. Both paths fill the same Enemy type, so a field added to it may need a value in both.
 */
namespace GlassTide;

public partial class QuestInfo
{
    /// <summary>Null unless "actions" is a list.</summary>
    public static StageInfo.Enemy.Action[]? ReadActions(Json? enemy) =>
        enemy?.GetArray("actions") is { } actions ? [.. actions.Items.Select(ReadAction)] : null;

    /// <summary>What an enemy can drop, as places in the quest's rewards: a number or a list, rounded up. Null if it tells none.</summary>
    public static int[]? RewardDataToArray(Json? enemy) => enemy?["stagereward"] is not { Kind: not JsonKind.Null } value ? null
        : [.. (value.Kind == JsonKind.Array ? value.Items : [value]).Where(place => place.Kind == JsonKind.Number)
            .Select(place => (int)Math.Ceiling(place.Number))];

    /// <summary>
    /// Null stands for no shield. The cleaned text is cut at commas, so one field can name several
    /// ids.
    /// </summary>
    public static string[]? ReadShield(Json? enemy) =>
        JsonUtil.GetString(enemy, "shield_id", "") is not "" and var text ? WordList.Clean(text).Split(',') : null;

    /// <summary>
    /// Null or empty input gives null. The levels are derived here because they are not taken from
    /// the deck's card, which supplies experience.
    /// </summary>
    public static StageInfo.Enemy.BoosterCard[]? ConvertStageBoosterCardFromBoosterDeckPersona(IEnumerable<BoosterDeck.Persona>? cards) =>
        Filled(cards?.Select(card =>
        {
            var booster = new StageInfo.Enemy.BoosterCard
            {
                m_lv = ParamWatcher.GetPersonaLvInExp(card.m_exp, 1), m_spdLv = ParamWatcher.GetPersonaSpeedLvInExp(card.m_spd_exp, 1),
                m_skillLv = ParamWatcher.GetPersonaSkillLvInExp(card.m_skill_exp, 1), m_lvMax = card.m_max_lv,
            };
            booster.Set(card);
            return booster;
        }));

    /// <summary>
    /// The arguments go by position and several neighbours are ints, so two that are swapped would
    /// still compile. An absent "param" becomes -1, and an empty target becomes null.
    /// </summary>
    static StageInfo.Enemy.Action ReadAction(Json action) => new(
        JsonUtil.GetInt(action, "step"), JsonUtil.GetString(action, "func", ""), JsonUtil.GetString(action, "type", ""),
        JsonUtil.GetInt(action, "param", -1), JsonUtil.GetInt(action, "escape_value"), JsonUtil.GetInt(action, "sp_rate_true"),
        JsonUtil.GetInt(action, "sp_rate_false"), JsonUtil.GetString(action, "escape", ""), JsonUtil.GetInt(action, "stepback"),
        JsonUtil.GetString(action["target"]) is not "" and var target ? target : null);

    /// <summary>
    /// A wave without an id is numbered by its place, so the third entry gets 3; all waves share
    /// the one waveId. Enemies without an id are dropped, but a wave that loses all of them is
    /// kept, so the number of waves stays as the reply gave it.
    /// </summary>
    static StageInfo[]? ReadWaves(Json stage, string waveId) => stage.GetArray("wave")?.Items.Select((wave, i) => new StageInfo
    {
        m_mst_wave_id = waveId, m_id = JsonUtil.GetInt(wave, "id", i + 1),
        m_enemy = [.. (wave.GetArray("enemy")?.Items ?? []).Select(ReadEnemy).Where(enemy => enemy.m_id != "")],
    }).ToArray();

    /// <summary>
    /// An enemy without "mst_enemy_id" is still built, with an empty m_id by which ReadWaves then
    /// drops it. Booster and assist cards are not filled here, unlike in Opponent.
    /// </summary>
    static StageInfo.Enemy ReadEnemy(Json enemy)
    {
        // For m_reward, a "stagereward" of 2 gives the single place 2, and [0, 1.5, "x"] gives 0
        // and 2, since what is not a number is skipped. A lone text gives an empty array, while an
        // absent value gives null.
        return new()
        {
            m_id = Text("mst_enemy_id"), m_uid = Text("mst_wave_enemy_id"), m_lv = Int("lv"), m_pos = Int("position", -1),
            m_cardId = Text("persona_id"), m_cardLv = Int("card_lv", 1), m_spdLv = Int("spd_lv", 1), m_skillLv = Int("skill_lv", 1),
            m_isTokusei = Int("is_tokusei"), m_tokuseiLv = Int("tokusei_lv"), m_growType = Text("grow_type"),
            m_reward = RewardDataToArray(enemy),
            m_charaTypeStr = Text("chara_type"), m_charaType = CharaInfo.GetType(Text("chara_type")), m_spUse = Int("use_sp_rate"),
            m_isBoss = Int("boss"), m_isRaidBoss = Int("raid_boss"), m_escape = Text("escape"), m_escape_value = Int("escape_value"),
            m_dead_atk = Text("dead_atk"),
            m_cosCardId = BoosterDeck.GetCostumePersonaIDFromCharaData(enemy),
            m_subCardId = SubDeck.GetSubCostumePersonaIDFromCharaData(enemy),
            m_shield_id = ReadShield(enemy), m_isCaptain = Int("is_captain"), m_actions = ReadActions(enemy),
        };

        string Text(string key) => JsonUtil.GetString(enemy, key, "");
        int Int(string key, int fallback = 0) => JsonUtil.GetInt(enemy, key, fallback);
    }

    /// <summary>A match is one wave: the other player's deck.</summary>
    static StageInfo[] MatchWaves(Deck? opponent) =>
        opponent?.m_charas is { } charas ? [new() { m_id = 1, m_enemy = [.. charas.Select(Opponent)] }] : [];

    /// <summary>
    /// MatchWaves calls this for each character of the deck; a deck with null m_charas gives no
    /// wave at all, not one without enemies. Fields not set here, such as m_uid, m_reward and
    /// m_actions, keep the defaults of Enemy.
    /// </summary>
    static StageInfo.Enemy Opponent(DeckChara chara)
    {
        // Kept in a variable because it is needed twice: as m_lv and to look up the grow type,
        // which falls back to "" if CulcCharaParam finds nothing.
        int level = ParamWatcher.GetCharaLvInExp(chara.m_charaExp, 1);
        return new()
        {
            m_id = chara.m_charaId, m_lv = level, m_pos = chara.m_position,
            m_cardId = chara.m_cardId, m_cosCardId = chara.m_cosCardId, m_subCardId = null,
            m_cardLv = ParamWatcher.GetPersonaLvInExp(chara.m_cardExp, 1), m_cardLvMax = chara.m_cardMaxLv,
            m_spdLv = ParamWatcher.GetPersonaSpeedLvInExp(chara.m_spdExp, 1),
            m_skillLv = ParamWatcher.GetPersonaSkillLvInExp(chara.m_skillExp, 1),
            m_isTokusei = chara.m_isTokusei, m_tokuseiLv = chara.m_tokuseiLv, m_spUse = 10,
            m_charaTypeStr = "normal", m_charaType = CharaInfo.Type.Human,
            m_growType = ParamWatcher.CulcCharaParam(chara.m_charaId, level, "")?.m_growType ?? "",
            m_boosterCards = ConvertStageBoosterCardFromBoosterDeckPersona(chara.m_boosterCards), m_assistCards = chara.m_assistCards,
        };
    }
}

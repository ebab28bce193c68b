/*
 * Holds the decks, characters and traits of a battle as read from a reply, and writes a deck
 * character back to JSON. ReadDeck runs each entry of a deck's "charas" through ReadDeckChara and
 * the deck's trait through ReadTokusei, while ReadCharas reads the list of that name at the top of
 * the reply by looser rules. Empty lists become null by way of Filled, so callers test for null
 * and not for length. ConvDeckJson uses keys that ReadDeckChara reads, so the two must change
 * together.
 */
namespace GlassTide;

public partial class QuestInfo
{
    public class Deck
    {
        /// <summary>Null for a deck in which nobody can fight.</summary>
        public DeckChara[]? m_charas;

        public int m_no, m_selected;
        public string m_leader = "";
        public Tokusei? m_tokusei;
    }

    /// <summary>One character in a deck with all its cards.</summary>
    public class DeckChara
    {
        public string m_charaId = "";
        /// <summary>
        /// m_position is -1 when the reply gives none, which keeps it apart from a position of 0.
        /// </summary>
        public int m_charaExp, m_position = -1, m_dp, m_dpMax, m_isSupport;
        public string m_cardId = "";
        public int m_cardExp, m_spdExp, m_skillExp, m_isTokusei, m_tokuseiLv, m_cardMaxLv;
        public BoosterDeck.Persona[]? m_boosterCards;
        public SubDeck.SubPersona[]? m_assistCards;

        /// <summary>The card and the sub card that it shows.</summary>
        public string? m_cosCardId = "", m_subCardId = "";

        public bool m_initialized;
    }

    /// <summary>One of the player's characters, in a deck or not.</summary>
    public class Chara
    {
        public string m_charaId = "";
        public int m_charaExp;
        public string m_personaId = "";
        public int m_personaExp, m_personaSpdExp, m_personaSkillExp, m_personaTokuseiLv, m_dp, m_dpMax;
        public BoosterDeck.Persona[]? m_boosters;
        public SubDeck.SubPersona[]? m_assists;
        public bool m_initialized;
    }

    /// <summary>A trait that stands for those of all cards on its side.</summary>
    public class Tokusei
    {
        /// <summary>The fighter who has it.</summary>
        public string? m_exe_id;

        public string m_tokusei_id = "";
        public int m_tokusei_lv;

        /// <summary>Which of its two effects may apply.</summary>
        public bool[] tokusei_available = new bool[2];

        /// <summary>
        /// One count for each effect, in the same order as tokusei_available.
        /// </summary>
        public int[] tokusei_count = new int[2];
        public TokuseiInfo? m_tokusei_info;
    }

    /// <summary>
    /// A null deck still gives a Deck, with null m_charas and default values. OfType drops the
    /// entries that ReadDeckChara refused, so an index in m_charas need not be the entry's place in
    /// the reply; m_position carries the position that was sent.
    /// </summary>
    public static Deck ReadDeck(Json? deck) => new()
    {
        m_charas = Filled(deck?.GetArray("charas")?.Items.Select(ReadDeckChara).OfType<DeckChara>()),
        m_selected = JsonUtil.GetInt(deck, "is_selected"), m_no = JsonUtil.GetInt(deck, "deck_num"),
        m_leader = JsonUtil.GetString(deck, "leader", ""), m_tokusei = ReadTokusei(deck?["tokusei"], false),
    };

    /// <summary>
    /// Skips only entries that are not objects: a character without an id or a card is kept with
    /// empty strings, unlike in ReadDeckChara. The result is null when there is no list or nothing
    /// is left of it.
    /// </summary>
    public static Chara[]? ReadCharas(Json? reply) =>
        Filled(reply?.GetArray("charas")?.Items.Where(chara => chara.Kind == JsonKind.Object).Select(chara => new Chara
        {
            m_charaId = JsonUtil.GetString(chara, "mst_chara_id", ""), m_charaExp = JsonUtil.GetInt(chara, "chara_exp"),
            m_personaId = JsonUtil.GetString(chara, "mst_persona_id", ""), m_personaExp = JsonUtil.GetInt(chara, "persona_exp"),
            m_personaSpdExp = JsonUtil.GetInt(chara, "persona_spd_exp"), m_personaSkillExp = JsonUtil.GetInt(chara, "persona_skill_exp"),
            m_personaTokuseiLv = JsonUtil.GetInt(chara, "tokusei_lv"),
            m_dp = JsonUtil.GetInt(chara, "dp"), m_dpMax = JsonUtil.GetInt(chara, "max_dp"),
            m_boosters = Filled(BoosterDeck.ReadBoosters(chara)), m_assists = Filled(SubDeck.ReadSubs(chara)), m_initialized = true,
        }));

    public static Tokusei? ReadTokusei(Json? value, bool isEnemy)
    {
        if (value is not { Kind: JsonKind.Object })
            return null;
        string id = JsonUtil.GetString(value, "mst_tokusei_id", "");
        // The enemy's id comes first and the character's id is its fallback. If neither is there,
        // the empty string becomes null in m_exe_id.
        string owner = JsonUtil.GetString(value, "mst_wave_enemy_id", JsonUtil.GetString(value, "mst_chara_id", ""));
        return new()
        {
            m_exe_id = owner == "" ? null : owner, m_tokusei_id = id, m_tokusei_lv = JsonUtil.GetInt(value, "tokusei_lv"),
            tokusei_available = [IsAvailable("tokusei1_available"), IsAvailable("tokusei2_available")],
            tokusei_count = [JsonUtil.GetInt(value, "tokusei1_count"), JsonUtil.GetInt(value, "tokusei2_count")],
            m_tokusei_info = TokuseiInfo.Find(id),
        };

        // On the enemy side both effects count as available, whatever the reply says. On the other
        // side only a 0 turns one off: an absent key reads as 1 and so as available.
        bool IsAvailable(string key) => isEnemy || JsonUtil.GetInt(value, key, 1) != 0;
    }

    /// <summary>
    /// m_cosCardId and m_subCardId are not written, because ReadDeckChara derives them from the
    /// character's JSON and does not read them from keys of their own.
    /// </summary>
    public static Json ConvDeckJson(DeckChara chara)
    {
        var json = new Json
        {
            ["mst_chara_id"] = chara.m_charaId, ["chara_exp"] = chara.m_charaExp, ["mst_persona_id"] = chara.m_cardId,
            ["persona_exp"] = chara.m_cardExp, ["persona_spd_exp"] = chara.m_spdExp, ["persona_skill_exp"] = chara.m_skillExp,
            ["persona_max_level"] = chara.m_cardMaxLv, ["position"] = chara.m_position, ["dp"] = chara.m_dp, ["max_dp"] = chara.m_dpMax,
            ["is_support"] = chara.m_isSupport, ["is_tokusei"] = chara.m_isTokusei, ["tokusei_lv"] = chara.m_tokuseiLv,
        };
        // The key is written only when there are cards, so null and an empty array give the same
        // JSON. The assist cards below follow the same rule.
        if (chara.m_boosterCards is { Length: > 0 } boosters)
            json["boosters"] = Json.Array(boosters.Select(card => card.ToJson()));
        if (chara.m_assistCards is { Length: > 0 } assists)
            json["assists"] = Json.Array(assists.Select(card => card.ToJson()));
        return json;
    }

    static DeckChara? ReadDeckChara(Json chara)
    {
        string id = JsonUtil.GetString(chara, "mst_chara_id", ""), card = JsonUtil.GetString(chara, "mst_persona_id", "");
        // Both ids are needed: a character without a card gives null and drops out of its deck. If
        // that happens to every entry, the deck's m_charas is null, and ReadJson then leaves such
        // a deck out of decks.
        return id == "" || card == "" ? null : new()
        {
            m_charaId = id, m_charaExp = Int("chara_exp"), m_position = Int("position", -1), m_dp = Int("dp"), m_dpMax = Int("max_dp"),
            m_isSupport = Int("is_support"), m_cardId = card, m_cardExp = Int("persona_exp"), m_spdExp = Int("persona_spd_exp"),
            m_skillExp = Int("persona_skill_exp"), m_isTokusei = Int("is_tokusei"), m_tokuseiLv = Int("tokusei_lv"),
            m_cardMaxLv = Int("persona_max_level"),
            m_boosterCards = Filled(BoosterDeck.ReadBoosters(chara)), m_assistCards = Filled(SubDeck.ReadSubs(chara)),
            m_cosCardId = BoosterDeck.GetCostumePersonaIDFromCharaData(chara),
            m_subCardId = SubDeck.GetSubCostumePersonaIDFromCharaData(chara),
            m_initialized = true,
        };

        int Int(string key, int fallback = 0) => JsonUtil.GetInt(chara, key, fallback);
    }
}

/*
 * Turns a deck member's card ids and experience into the record that a battle unit is made from.
 * InitPersonality copies the raw values, builds the booster and assist cards, and then calls
 * SetMainPersonality, which looks up the main card and derives model, voice, skills, trait and
 * transformation from it. SetInfo separately attaches the character's own values and its side. The
 * order matters inside InitPersonality, because the costume and the trait depend on fields filled
 * earlier.
 */
namespace GlassTide;

public partial class BattleInfo2
{
    /// <summary>A fresh record of a card, sub card or enemy card; null for an unknown id.</summary>
    public static PersonalityInfo? GetPersonalityInfo(string? cardId) =>
        string.IsNullOrEmpty(cardId) ? null : PersonalityInfo.ReadJson(ParamWatcher.GetPersonality(cardId));

    /// <summary>One fighter as the units get it: who it is, its levels, its cards, and the names of its model and voice.</summary>
    public partial class Character
    {
        public string m_id = "", m_dispName = "";
        public int m_exp, m_lv = 1;

        /// <summary>The main card and its levels.</summary>
        public string m_cardId = "";

        /// <summary>
        /// InitPersonality fills in the experience only; the card, speed and skill levels have to
        /// be set separately.
        /// </summary>
        public int m_cardExp, m_cardLv, m_spdExp, m_spdLv, m_skillExp, m_skillLv;

        /// <summary>Not 0: the card's trait is switched on.</summary>
        public int m_isTokusei;

        public int m_tokuseiLv;

        /// <summary>The main card's level limit after its limit breaks; 0 for enemies.</summary>
        public int m_cardMaxLv;

        public int m_limitbreakCnt;
        public CharaInfo.Type m_charaType;
        public string m_charaTypeStr = "";
        public int m_isCaptain;

        /// <summary>Its values at its level.</summary>
        public CharaInfo? m_info;

        /// <summary>
        /// A record of this fighter's own, read anew by SetMainPersonality; null until a known card
        /// has been taken.
        /// </summary>
        public PersonalityInfo? m_personalityInfo;
        public SkillInfo? m_skillInfo, m_specialSkillInfo;
        public TokuseiInfo? m_tokuseiInfo;
        /// <summary>
        /// Null unless the main card's special leads to a transformation.
        /// </summary>
        public MetamorInfo? m_metamorInfo;

        /// <summary>The card and the sub card that dress its model.</summary>
        public string? m_cosCardId, m_subCardId;

        /// <summary>
        /// Names of the model, the model after transformation and the voice. They are empty until a
        /// costume or sub card supplies them.
        /// </summary>
        public string m_assetName = "", m_assetNameForMetamor = "", m_voiceName = "";
        public MemberType m_memberType;

        /// <summary>Affection points.</summary>
        public int m_dp, m_dpMax;

        /// <summary>Its affection is at the maximum.</summary>
        public bool m_dere;

        public bool m_playerSide;
        /// <summary>
        /// -1 until a place is assigned.
        /// </summary>
        public int m_positionNo = -1;

        // Enemies only: see StageInfo.Enemy.
        public string m_enemyId = "";
        public int m_isBoss, m_isRaidBoss, m_useSp;
        public int[]? m_rewardIndex;
        public string m_escape = "", m_dead_atk = "";

        /// <summary>It flees below this percentage of its HP; with 0 at any.</summary>
        public float m_escape_value;

        public string[]? m_shield_id;
        public StageInfo.Enemy.Action[]? m_actions;

        /// <summary>The id of its unit in the battle scene.</summary>
        public int m_uid;

        /// <summary>The bundle requests that the battle scene holds for it.</summary>
        public string[]? m_assetReqId;

        public enum MemberType { None, Guest_Friend, Guest_Passerby, Count }

        public CharaInfo? info => m_info;
        public string assetName => m_assetName;
        public string assetNameForMetamor => m_assetNameForMetamor;
        public MemberType memberType => m_memberType;
        public bool playerSide => m_playerSide;
        public string voiceName { get => m_voiceName; set => m_voiceName = value; }
        public string? cosCardId { get => m_cosCardId; set => m_cosCardId = value; }
        public string? subCardId { get => m_subCardId; set => m_subCardId = value; }
        public int positionNo { get => m_positionNo; set => m_positionNo = value; }
        public int isBoss { get => m_isBoss; set => m_isBoss = value; }
        public int isRaidBoss { get => m_isRaidBoss; set => m_isRaidBoss = value; }
        public int isCaptain { get => m_isCaptain; set => m_isCaptain = value; }
        public int dp { get => m_dp; set => m_dp = value; }
        public int dpMax { get => m_dpMax; set => m_dpMax = value; }
        public bool dere { get => m_dere; set => m_dere = value; }
        public string enemyId { get => m_enemyId; set => m_enemyId = value; }
        public int useSp { get => m_useSp; set => m_useSp = value; }
        public int[]? rewardIndex { get => m_rewardIndex; set => m_rewardIndex = value; }
        public string escape { get => m_escape; set => m_escape = value; }
        public float escape_value { get => m_escape_value; set => m_escape_value = value; }
        public string dead_atk { get => m_dead_atk; set => m_dead_atk = value; }
        public int uid { get => m_uid; set => m_uid = value; }

        public SkillInfo? GetSkill() => m_skillInfo;
        public SkillInfo? GetSpecialSkill() => m_specialSkillInfo;
        public TokuseiInfo? GetTokusei() => m_tokuseiInfo;
        public MetamorInfo? GetMetamorInfo() => m_metamorInfo;
        /// <summary>
        /// Without character values this answers None, and the text getters below answer an empty
        /// string.
        /// </summary>
        public CharaInfo.Sex GetSex() => m_info?.m_sex ?? CharaInfo.Sex.None;
        public string GetSexStr() => m_info?.m_sexStr ?? "";
        public string GetAlias() => m_info?.m_alias ?? "";
        public string GetScopeKey() => m_info?.m_scopeKey ?? "";
        /// <summary>
        /// Guests of either kind share the support key instead of their own id, so it cannot tell
        /// two guests apart.
        /// </summary>
        public string GetMemberId() => m_memberType == MemberType.None ? m_id : BoosterDeck.SUPPORT_KEY;
        /// <summary>
        /// Character HP plus the boosters in HP slots: 1200 with boosts of 30 and 45 gives 1275.
        /// Without character values only the boosts remain. The HP of assist cards is not part of
        /// this sum.
        /// </summary>
        public int GetMaxHP() => (m_info?.m_hp ?? 0) + GetBoostHP();

        /// <summary>
        /// Null clears the values but still sets the side, and the display name stays as it was.
        /// m_charaType must be set beforehand, since the monolith case depends on it.
        /// </summary>
        public void SetInfo(CharaInfo? info, bool playerSide)
        {
            m_info = info;
            m_playerSide = playerSide;
            if (info == null)
                return;
            // The short name is preferred for display; the full name stands in when it is empty.
            m_dispName = info.m_shortName == "" ? info.m_name : info.m_shortName;
            if (m_charaType == CharaInfo.Type.Monolith)
            {
                // Writes into the object that was passed in, so whoever shares it sees the change.
                // GetSex and GetSexStr read it from there.
                info.m_sexStr = "none";
                info.m_sex = CharaInfo.Sex.None;
            }
        }

        /// <summary>Takes the cards of a deck member.</summary>
        public void InitPersonality(QuestInfo.DeckChara deck)
        {
            m_cardId = deck.m_cardId;
            m_cardExp = deck.m_cardExp;
            m_spdExp = deck.m_spdExp;
            m_skillExp = deck.m_skillExp;
            // Has to be in place before SetMainPersonality, which looks up the trait only when
            // this is not 0.
            m_isTokusei = deck.m_isTokusei;
            m_tokuseiLv = deck.m_tokuseiLv;
            m_cardMaxLv = deck.m_cardMaxLv;
            m_cosCardId = deck.m_cosCardId;
            m_subCardId = deck.m_subCardId;
            // Must precede SetMainPersonality, which searches the stored boosters for a worn
            // costume when the deck names no costume card.
            SetBoosterCards(SetUpBoosterCards(deck.m_boosterCards));
            // The support flag decides whether the assist cards keep their specials.
            SetAssistCards(SetUpSubCards(deck.m_assistCards, deck.m_isSupport != 0));
            SetMainPersonality(m_cardId, m_cosCardId, m_subCardId, m_cardMaxLv);
        }

        /// <summary>Takes a main card and all that follows from it. An unknown card changes nothing.</summary>
        public void SetMainPersonality(string? cardId, string? cosCardId, string? subCardId, int cardMaxLv)
        {
            // Leaves before anything is written. Even for a known card, the id and level limit
            // fields are not updated here; InitPersonality stores them itself.
            if (GetPersonalityInfo(cardId) is not { } card)
                return;
            m_personalityInfo = card;
            // The costume comes from the named costume card, else from a worn costume booster,
            // else from the main card. A named costume card thus hides a worn booster.
            Dress(string.IsNullOrEmpty(cosCardId) ? WornCostumeCardId() ?? cardId : cosCardId, subCardId);
            FindTransformation(card);
            // A card without a skill clears the previous one, so no skill is carried over when the
            // main card changes. The special skill is handled alike.
            m_skillInfo = card.m_skillId == "" ? null : SkillInfo.Find(card.m_skillId);
            m_specialSkillInfo = card.m_specialSkillId == "" ? null : SkillInfo.Find(card.m_specialSkillId);
            // The trait needs both an id on the card and the fighter's switch; with either missing
            // it is null.
            m_tokuseiInfo = card.m_tokuseiId == "" || m_isTokusei == 0 ? null : TokuseiInfo.Find(card.m_tokuseiId);
            // Worked out from the card's basic level limit and the limit that the fighter has
            // reached.
            m_limitbreakCnt = ParamWatcher.GetPersonaLimitbreakCount(card.m_lvMax, cardMaxLv);
        }

        /// <summary>
        /// Only a booster in the costume slot whose record has a costume id counts. If several
        /// qualify the last one wins, and with none the result is null.
        /// </summary>
        string? WornCostumeCardId() =>
            m_boosterCards?.LastOrDefault(card => card is { m_position: BoosterDeck.POS_COSTUME, m_pinfo.m_cosId.Length: > 0 })?.m_mst_persona_id;

        void Dress(string? costumeCardId, string? subCardId)
        {
            // A costume sets model and voice together; if none is found, both keep their present
            // names.
            if (ParamWatcher.GetCostumeSetFromPersonalID(costumeCardId) is { } costume)
            {
                m_assetName = costume.sdmodel_id;
                m_voiceName = costume.battle_voicedata;
            }
            // Runs after the costume because a sub card with a model replaces the model only. With
            // costume A and sub card B the fighter looks like B and speaks with the voice of A.
            if (GetPersonalityInfo(subCardId) is { m_sdmodel_id.Length: > 0 } sub)
                m_assetName = sub.m_sdmodel_id;
        }

        void FindTransformation(PersonalityInfo card)
        {
            // The way to a transformation leads from the card's special to its magic data and from
            // there to a transformation id; any missing link ends the search.
            if (card.m_specialMagic.m_id == "" || MagicInfo.Find(card.m_specialMagic.m_id) is not { m_metamorId.Length: > 0 } special)
                return;
            m_metamorInfo = MetamorInfo.Find(special.m_metamorId);
            // The transformed model is that of the costume belonging to the transformation's own
            // card. Without such a costume the transformation is still kept, but its model name is
            // not set here.
            if (m_metamorInfo != null && ParamWatcher.GetCostumeSetFromPersonalID(m_metamorInfo.m_cardId) is { } costume)
                m_assetNameForMetamor = costume.sdmodel_id;
        }
    }
}

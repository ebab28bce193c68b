/*
 * Builds the booster and assist cards of a fighter and finds them again by slot. Deck members and
 * a stage's enemies go through the same Build, NewBooster and NewAssist steps, but only the
 * enemies' cards leave with levels and values ready; a deck's cards need CalcLevels and CalcStats
 * afterwards. The builders only return their arrays, and SetBoosterCards and SetAssistCards store
 * them. A fighter without cards has null or an empty array, which the lookups treat alike.
 */
namespace GlassTide;

public partial class BattleInfo2
{
    // The booster and assist cards that a fighter carries beside its main card.
    public partial class Character
    {
        public BoosterCard[]? m_boosterCards;
        public SubCard[]? m_assistCards;

        public class BoosterCard : BoosterDeck.Persona
        {
            public int m_lv = 1, m_spdLv = 1, m_skillLv = 1;
            public PersonalityInfo? m_pinfo;

            /// <summary>
            /// Derives the three levels from experience and overwrites what was there, including
            /// levels that a stage gave directly.
            /// </summary>
            internal void CalcLevels()
            {
                m_lv = ParamWatcher.GetPersonaLvInExp(m_exp, 1);
                m_spdLv = ParamWatcher.GetPersonaSpeedLvInExp(m_spd_exp, 1);
                m_skillLv = ParamWatcher.GetPersonaSkillLvInExp(m_skill_exp, 1);
            }
        }

        public class SubCard : SubDeck.SubPersona
        {
            public int m_subHp, m_subAtk, m_subDef;
            public PersonalityInfo? m_pinfo;

            /// <summary>
            /// A card whose id is unknown has no record and adds 0.
            /// </summary>
            public void CalcSubHp() => m_subHp = m_pinfo == null ? 0 : Grown(m_pinfo.m_hp, m_pinfo.m_hp_grow);
            public void CalcSubAtk() => m_subAtk = m_pinfo == null ? 0 : Grown(m_pinfo.m_atk, m_pinfo.m_atk_grow);
            public void CalcSubDef() => m_subDef = m_pinfo == null ? 0 : Grown(m_pinfo.m_def, m_pinfo.m_def_grow);

            internal void CalcStats()
            {
                CalcSubHp();
                CalcSubAtk();
                CalcSubDef();
            }

            /// <summary>
            /// Linear growth on the starting value, rounded up. Level 1 gives the start itself; 200
            /// with 5 percent at level 11 gives 200 + 200 * 5 * 10 / 100 = 300, and 101 with 5
            /// percent at level 2 gives 106.05, so 107.
            /// </summary>
            int Grown(float start, float percentPerLevel) => (int)MathF.Ceiling(start + start * percentPerLevel * (m_level - 1) / 100);
        }

        /// <summary>Null when it has none.</summary>
        public BoosterCard[]? GetBoosterCards() => m_boosterCards is { Length: > 0 } ? m_boosterCards : null;

        /// <summary>Null when it has none.</summary>
        public SubCard[]? GetAssistCards() => m_assistCards is { Length: > 0 } ? m_assistCards : null;

        /// <summary>
        /// The first card in the slot wins; an empty slot gives null.
        /// </summary>
        public BoosterCard? GetBoosterCard(string? pos) => Array.Find(m_boosterCards ?? [], card => card.m_position == pos);

        public SubCard? GetAssistCard(string? pos) => Array.Find(m_assistCards ?? [], card => card.m_position == pos);

        /// <summary>
        /// Searches the array passed in, not the fighter's own, and gives null both for an empty
        /// slot and for a card without a record.
        /// </summary>
        public PersonalityInfo? SearchBoostCard(BoosterCard[]? cards, string? slot) => Array.Find(cards ?? [], card => card.m_position == slot)?.m_pinfo;

        public PersonalityInfo? SearchSubCard(SubCard[]? cards, string? slot) => Array.Find(cards ?? [], card => card.m_position == slot)?.m_pinfo;

        /// <summary>The card in that booster or assist slot, or else the main card.</summary>
        public PersonalityInfo? GetPersonality(string? slot = "") => string.IsNullOrEmpty(slot) ? m_personalityInfo : CardIn(slot) ?? m_personalityInfo;

        /// <summary>
        /// Keeps the order of the cards; an entry is null where the card's id is unknown.
        /// </summary>
        public PersonalityInfo?[]? GetAssistPersonality() => GetAssistCards()?.Select(card => card.m_pinfo).ToArray();

        /// <summary>
        /// Adds up the boosts of cards in slots whose name starts with "hp". It depends on each
        /// card's level, so a deck's cards count as level 1 until CalcLevels has run.
        /// </summary>
        public int GetBoostHP() => (m_boosterCards ?? [])
            .Where(card => card.m_mst_persona_id != "" && card.m_position.StartsWith("hp", StringComparison.Ordinal))
            .Sum(card => ParamWatcher.GetPersonaBoostHp(card.m_mst_persona_id, card.m_lv));

        public void SetBoosterCards(BoosterCard[]? cards) => m_boosterCards = cards;

        public void SetAssistCards(SubCard[]? cards) => m_assistCards = cards;

        /// <summary>A deck member's booster cards; their levels come later, from their experience.</summary>
        public BoosterCard[]? SetUpBoosterCards(BoosterDeck.Persona[]? cards) => Build(cards, NewBooster);

        /// <summary>A deck member's assist cards. Those of a support lend their values, but no special.</summary>
        public SubCard[]? SetUpSubCards(SubDeck.SubPersona[]? cards, bool isSupport) => Build(cards, card =>
        {
            // The record was made for this card alone, so replacing its special leaves other
            // holders of the same card untouched.
            var assist = NewAssist(card);
            if (isSupport && assist.m_pinfo != null)
                assist.m_pinfo.m_specialMagic = new() { m_seqAssetName = "S_" };
            return assist;
        });

        public BoosterCard[]? InitBoosterCardsByStageInfo(StageInfo.Enemy.BoosterCard[]? cards) => Build(cards, card =>
        {
            // A stage states the levels outright, so they are copied and not worked out from
            // experience.
            var booster = NewBooster(card);
            booster.m_lv = card.m_lv;
            booster.m_spdLv = card.m_spdLv;
            booster.m_skillLv = card.m_skillLv;
            return booster;
        });

        public SubCard[]? InitSubCardsByStageInfo(SubDeck.SubPersona[]? cards) => Build(cards, card =>
        {
            var assist = NewAssist(card);
            // Needs the record and the level, so it comes after NewAssist.
            assist.CalcStats();
            return assist;
        });

        /// <summary>
        /// Boosters go first; a booster without a record lets an assist card in a slot of the same
        /// name answer.
        /// </summary>
        PersonalityInfo? CardIn(string slot) => SearchBoostCard(m_boosterCards, slot) ?? SearchSubCard(m_assistCards, slot);

        /// <summary>
        /// Gives null for no cards as well as for an empty array; otherwise one result per card, in
        /// the same order.
        /// </summary>
        static TCard[]? Build<TSource, TCard>(TSource[]? cards, Converter<TSource, TCard> build) =>
            cards is { Length: > 0 } ? Array.ConvertAll(cards, build) : null;

        static BoosterCard NewBooster(BoosterDeck.Persona card)
        {
            // An unknown id still yields a card, only with a null record, which is why readers of
            // m_pinfo check it.
            var booster = new BoosterCard { m_pinfo = GetPersonalityInfo(card.m_mst_persona_id) };
            booster.Set(card);
            return booster;
        }

        static SubCard NewAssist(SubDeck.SubPersona card)
        {
            var assist = new SubCard { m_pinfo = GetPersonalityInfo(card.m_mst_subpersona_id) };
            assist.Set(card);
            return assist;
        }
    }
}

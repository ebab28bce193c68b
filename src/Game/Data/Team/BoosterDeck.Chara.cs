/*
 * Keeps the slots of one character, finds them by position or by card, and writes the worn ones as
 * JSON. BoosterDeck fills m_personas from a reply and passes its own lookups and changes on to
 * these methods. SetPersona copies into the slot that is already there, and a card without ids
 * empties it, so the list never shrinks here and readers must reckon with emptied slots.
 */
namespace GlassTide;

public static partial class BoosterDeck
{
    /// <summary>One card in its slot. An emptied slot stays, without ids.</summary>
    public class Persona
    {
        public string m_position = "";

        /// <summary>Which of the player's cards it is, and of which kind.</summary>
        public string m_persona_id = "", m_mst_persona_id = "";

        public int m_exp, m_spd_exp, m_skill_exp, m_max_lv;

        /// <summary>
        /// Copies the values but keeps the object, so whoever holds this slot sees the new card.
        /// Null changes nothing.
        /// </summary>
        public virtual void Set(Persona? p)
        {
            if (p == null)
                return;
            m_position = p.m_position;
            m_persona_id = p.m_persona_id;
            m_mst_persona_id = p.m_mst_persona_id;
            m_exp = p.m_exp;
            m_spd_exp = p.m_spd_exp;
            m_skill_exp = p.m_skill_exp;
            m_max_lv = p.m_max_lv;
        }

        public Json ToJson() => new()
        {
            ["persona_id"] = m_persona_id, ["mst_persona_id"] = m_mst_persona_id, ["persona_exp"] = m_exp, ["persona_spd_exp"] = m_spd_exp,
            ["persona_skill_exp"] = m_skill_exp, ["position"] = m_position, ["persona_max_level"] = m_max_lv,
        };
    }

    /// <summary>What one character wears.</summary>
    public partial class Chara
    {
        /// <summary>In the support's entry, the character that was lent.</summary>
        public string m_mst_chara_id = "";

        /// <summary>Null when the reply told nothing of boosters.</summary>
        public List<Persona>? m_personas;

        public bool m_is_support;

        /// <summary>
        /// Skips emptied slots but stays null for a null list, so the JSON tells unknown from
        /// nothing worn.
        /// </summary>
        IEnumerable<Persona>? Worn => m_personas?.Where(persona => persona.m_persona_id != "");

        public Persona? GetPersona(string position) => m_personas?.Find(persona => persona.m_position == position);

        /// <summary>
        /// An empty id would match an emptied slot.
        /// </summary>
        public Persona? GetPersonaByInstanceId(string persona_id) => m_personas?.Find(persona => persona.m_persona_id == persona_id);

        public void SetPersona(Persona? persona)
        {
            if (persona == null)
                return;
            // The argument itself is not stored: a position without a slot gets a fresh one, which
            // then takes the values.
            var slot = GetPersona(persona.m_position);
            if (slot == null)
                (m_personas ??= []).Add(slot = new());
            slot.Set(persona);
        }

        public Persona? GetCostumePersona() => GetPersona(POS_COSTUME);

        public string GetCostumeId() =>
            PersonalityInfo.ReadJson(ParamWatcher.GetPersonality(GetCostumePersona()?.m_mst_persona_id))?.m_cosId ?? "";

        public int GetBoostHP() => CalcBoostHP(m_personas);

        /// <summary>
        /// The prefix takes in hp1 and hp2 and leaves out the costume. A null list gives 0.
        /// </summary>
        public static int CalcBoostHP(List<Persona>? personas) => (personas ?? [])
            .Where(persona => persona.m_position.StartsWith("hp", StringComparison.Ordinal))
            .Sum(persona => ParamWatcher.GetPersonaBoostHpInExp(persona.m_mst_persona_id, persona.m_exp));

        public string CheckEquipedPosition(string persona_id) => GetPersonaByInstanceId(persona_id)?.m_position ?? "";

        public Json? ToJson() => Worn is { } worn ? Json.Array(worn.Select(persona => persona.ToJson())) : null;

        /// <summary>
        /// With hp1 emptied and hp2 filled, the array holds hp2 alone.
        /// </summary>
        public Json? ToJsonForDeckSave() => Worn is not { } worn ? null
            : Json.Array(worn.Select(persona => new Json { ["persona_id"] = persona.m_persona_id, ["position"] = persona.m_position }));
    }
}

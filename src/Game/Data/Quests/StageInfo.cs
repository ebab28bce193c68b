namespace GlassTide;

/// <summary>One wave of a quest and the enemies in it.</summary>
public partial class StageInfo
{
    /// <summary>The same for every wave of a quest.</summary>
    public string m_mst_wave_id = "";

    /// <summary>The wave's number, from 1.</summary>
    public int m_id;

    public Enemy[] m_enemy = [];

    /// <summary>One enemy: a beast of the tables, or in a match a character of the other player's deck.</summary>
    public partial class Enemy
    {
        public string m_id = "";

        /// <summary>Distinguishes it from others of its kind in the wave.</summary>
        public string m_uid = "";

        public int m_lv, m_pos = -1;
        public string m_cardId = "";
        public int m_cardLv = 1, m_cardLvMax, m_spdLv = 1, m_skillLv = 1;

        /// <summary>Not 0: the card's trait is awake.</summary>
        public int m_isTokusei;

        public int m_tokuseiLv;

        /// <summary>How likely it uses its special, until an action changes it.</summary>
        public int m_spUse;

        public string m_charaTypeStr = "";
        public CharaInfo.Type m_charaType;
        public int m_isBoss, m_isRaidBoss;
        public string m_growType = "";

        /// <summary>Places in the quest's list of rewards.</summary>
        public int[]? m_reward;

        /// <summary>When it runs away, and at which value.</summary>
        public string m_escape = "";

        public int m_escape_value;

        /// <summary>What it does to the others when it falls.</summary>
        public string m_dead_atk = "";

        /// <summary>The card and the sub card that it shows.</summary>
        public string? m_cosCardId = "", m_subCardId = "";

        public string[]? m_shield_id;
        public int m_isCaptain;

        /// <summary>In a match only.</summary>
        public BoosterCard[]? m_boosterCards;

        public SubDeck.SubPersona[]? m_assistCards;
        public Action[]? m_actions;

        public class BoosterCard : BoosterDeck.Persona
        {
            public int m_lv, m_lvMax, m_spdLv, m_skillLv;
        }
    }
}

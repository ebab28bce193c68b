namespace GlassTide;

/// <summary>The character detail.</summary>
public partial class Character_CharaDetail2 : Component
{
    public enum Mode { Etc, Deck, Direct, HomeDeck }

    /// <summary>The character to show.</summary>
    public static partial class SelectIDInfo
    {
        public static string pname = "", cname = "";
        public static int pID, plv, clv, pexp, speed, teamMemberIndex, tutoOther;
        public static Mode mode;

        static SelectIDInfo() => World.ResetsStaticsOf(typeof(SelectIDInfo));
    }

    /// <summary>The card list's answer for a booster slot.</summary>
    public class BoosterCardSelectResult
    {
        public bool m_cancel;
        public string m_mst_chara_id = "", m_position = "", m_persona_id = "";
    }
}

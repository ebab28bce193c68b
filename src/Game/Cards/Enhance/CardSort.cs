namespace GlassTide;

#pragma warning disable CS8981 // scene files know its records by these names, all in small letters

/// <summary>The order of the card list, and the screen that chooses a sort key, a character or the tactics of a duel.</summary>
public partial class CardSort : Component
{
    public const string Scene = "CardSort";

    /// <summary>Settings key of the tactics of duels: "manual" or "auto".</summary>
    public const string TacticsKey = "PVPMyTactics";

    public static CharaSelectMode s_CardSortMode;
    public static string m_refinementName = "All";

    static CardSort() => World.ResetsStaticsOf(typeof(CardSort));

    public enum CharaSelectMode
    {
        CM_NONE, CM_ORDER, CM_ORDERPOINT, CM_ORDERCOLLECTION, CM_GIFT, CM_TACTICS, CM_CADEDIT, CM_COMMUCALL, CM_SUB_ORDER, CM_SUB_ORDER2,
        CM_ORDERHOME, CM_SUB_ORDERCOLLECTION,
    }

    /// <summary>A key and the text of its button.</summary>
    [SceneRecord]
    public class keyname
    {
        public string name = "", key = "";
    }

    /// <summary>Compares two cells, which are named by their cards' ids. Without a chosen order the ids decide.</summary>
    public static int SortProc(SceneObject a, SceneObject b) => UIGridEx.SortByName(a, b);

    /// <summary>Loads the stored refinement of the current filter mode and returns its text.</summary>
    public static string refinementNameReset()
    {
        m_refinementName = Settings.GetString($"CS{CardFilter.s_CardFilterMode}", "All");
        return Settings.GetString($"CST{CardFilter.s_CardFilterMode}", "全部");
    }

    /// <summary>Whether a row that belongs to that character passes the refinement.</summary>
    public static bool refinementItem(string? cid, string? iid) =>
        m_refinementName == "All" || cid == m_refinementName || cid is null or "" or "player";
}

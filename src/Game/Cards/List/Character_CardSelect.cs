namespace GlassTide;

/// <summary>The card list. Whoever opens it sets <see cref="s_ListMode"/> and sends "UICameraON".</summary>
public partial class Character_CardSelect : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Character_CardSelect";

    /// <summary>Settings keys: the team member whose card is chosen from the deck, and from the list of characters.</summary>
    public const string SelectCharaIndexKey = "SelectCharaIndex", SelectCharaIndex2Key = "SelectCharaIndex2";

    public static Character_CardSelect? s_inst;
    public static ListMode s_ListMode = ListMode.LM_RESET;
    public static bool isTutoMode;
    public static int checkIndex = -1, oldCheckIdx = -1;

    static Character_CardSelect() => World.ResetsStaticsOf(typeof(Character_CardSelect));

    public enum ListMode
    {
        LM_NORMAL, LM_FROMCHARALIST, LM_HOMENORMAL, LM_FROMHOMECHARALIST, LM_MASTER, LM_MATERIAL, LM_SALE, LM_EXCHANGE, LM_BOOSTERDECK,
        LM_SELECTEDONLY, LM_RESET, LM_HOMERESET, LM_COLLECTION, LM_DEPOTIN, LM_DEPOTINSELECTEDONLY, LM_DEPOTOUT, LM_DEPOTOUTSELECTEDONLY,
        LM_PROPERTYSELECT, LM_NOSELECT, LM_COLLECTIONLOAD, LM_SUB_MAIN, LM_SUB_NORMAL, LM_SUB_MASTER, LM_SUB_MATERIAL, LM_SUB_EXCHANGE,
        LM_SUB_SELECTEDONLY,
    }
}

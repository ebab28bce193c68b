namespace GlassTide;

#pragma warning disable CS8981 // scene files know its records by these names, all in small letters

/// <summary>
/// The order of the card lists, and the screen that chooses a sort key, a character or the tactics of a duel. Set
/// <see cref="s_CardSortMode"/> and call <see cref="Open"/>.
/// <list type="bullet">
/// <item>here: the stored sort key and the refinement by character</item>
/// <item>CardSort.Order.cs: the keys and the comparators</item>
/// <item>CardSort.Screen.cs: the pages of buttons, and who gets the choice</item>
/// </list>
/// </summary>
public partial class CardSort : Component
{
    public const string Scene = "CardSort";

    /// <summary>Settings key of the tactics of duels: "manual" or "auto".</summary>
    public const string TacticsKey = "PVPMyTactics";

    const string ByRarity = "rare_l", ByRarityText = "レアリティが低い", ByDate = "create_date", ByDateText = "入手順", Everybody = "All";

    public static CharaSelectMode s_CardSortMode;

    /// <summary>The sort key and its text.</summary>
    public static string? m_sortItem, m_sortItemText;

    /// <summary>The name of a <see cref="RefinementKeyNames"/> value or of an element, or a character's id.</summary>
    public static string m_refinementName = Everybody;

    static CardSort() => World.ResetsStaticsOf(typeof(CardSort));

    public enum CharaSelectMode
    {
        CM_NONE, CM_ORDER, CM_ORDERPOINT, CM_ORDERCOLLECTION, CM_GIFT, CM_TACTICS, CM_CADEDIT, CM_COMMUCALL, CM_SUB_ORDER, CM_SUB_ORDER2,
        CM_ORDERHOME, CM_SUB_ORDERCOLLECTION,
    }

    /// <summary>High first or low first; the last two have only one direction.</summary>
    public enum SortKeys
    {
        level_h, level_l, rare_h, rare_l, spd_h, spd_l, pow_h, pow_l, magics_h, magics_l, magicn_h, magicn_l, skil_h, skil_l,
        propertylevel_h, propertylevel_l, hp_h, hp_l, atk_h, atk_l, def_h, def_l, element, create_date,
    }

    public enum RefinementKeyNames { None, Expup, Speedup, Skilup, Allup, Voice, Lockon, Lockoff, player, Exp, All }

    /// <summary>A key and the text of its button.</summary>
    [SceneRecord]
    public class keyname
    {
        public string name = "";
        [Names("list key")] public string key = "";
    }

    [SceneRecord]
    public class keyenum
    {
        public string name = "";
        public RefinementKeyNames key;
    }

    /// <summary>Each filter mode stores a key of its own.</summary>
    static string StoredKey => $"CS{CardFilter.s_CardFilterMode}";

    static string StoredText => $"CST{CardFilter.s_CardFilterMode}";

    public static void initDef(bool isc)
    {
        m_sortItem = ByRarity;
        m_sortItemText = ByRarityText;
    }

    /// <summary>Loads the sort key of the current modes and returns its text. The order of arrival lasts only for one visit.</summary>
    public static string loadSortItem()
    {
        bool isBook = s_CardSortMode is CharaSelectMode.CM_ORDERCOLLECTION or CharaSelectMode.CM_SUB_ORDERCOLLECTION;
        m_sortItem = Settings.GetString(StoredKey, isBook ? ByRarity : ByDate);
        m_sortItemText = Settings.GetString(StoredText, isBook ? ByRarityText : ByDateText);
        if (m_sortItem == ByDate || s_CardSortMode == CharaSelectMode.CM_ORDERHOME || !IsOffered(m_sortItem))
            SetSortItem(ByRarity, ByRarityText);
        return m_sortItemText!;
    }

    /// <summary>Loads the stored refinement of the current filter mode and returns its text.</summary>
    public static string refinementNameReset()
    {
        m_refinementName = Settings.GetString(StoredKey, Everybody);
        return Settings.GetString(StoredText, "全部");
    }

    /// <summary>Sets the refinement and stores it for the current filter mode.</summary>
    public static void SetRefinement(string key, string text)
    {
        m_refinementName = key;
        Store(key, text);
    }

    /// <summary>Whether a row that belongs to that character passes the refinement.</summary>
    public static bool refinementItem(string? cid, string? iid) =>
        m_refinementName == Everybody || cid == m_refinementName || cid is null or "" or nameof(RefinementKeyNames.player);

    public static bool refinementItem(PersonalityInfo pi)
    {
        bool isMaterial = !pi.IsPointCard && pi.m_compositeOk >= 2;
        return m_refinementName switch
        {
            nameof(RefinementKeyNames.Expup) => isMaterial && pi.m_compositeCardExp >= 1,
            nameof(RefinementKeyNames.Speedup) => isMaterial && pi.m_compositeSpdExp >= 1,
            nameof(RefinementKeyNames.Skilup) => isMaterial && pi.m_compositeSkillExp >= 1,
            nameof(RefinementKeyNames.Allup) => isMaterial
                && (pi.m_compositeCardExp >= 1 || pi.m_compositeSpdExp >= 1 || pi.m_compositeSkillExp >= 1 || pi.GetCompositeLimitBreakRarity >= 0),
            nameof(RefinementKeyNames.Voice) => pi.m_voiceFile != "",
            _ => refinementItem(pi.m_cid, null),
        };
    }

    public static bool refinementItemByElement(PersonalityInfo pi) => m_refinementName == $"{pi.m_element}" || refinementItem(pi);

    public static bool refinementItem(TeamInfo.MemberCards mc) => m_refinementName switch
    {
        nameof(RefinementKeyNames.Lockon) => mc.isLock,
        nameof(RefinementKeyNames.Lockoff) => !mc.isLock,
        _ => mc.m_pi is { } info && refinementItemByElement(info),
    };

    public static bool isRefinementNameUps() => m_refinementName
        is nameof(RefinementKeyNames.Expup) or nameof(RefinementKeyNames.Speedup) or nameof(RefinementKeyNames.Skilup) or nameof(RefinementKeyNames.Allup);

    /// <summary>The materials of a point card differ only in rarity and age.</summary>
    static bool IsOffered(string key) => s_CardSortMode != CharaSelectMode.CM_ORDERPOINT || key is "rare_h" or ByRarity or ByDate;

    static void SetSortItem(string key, string text)
    {
        m_sortItem = key;
        m_sortItemText = text;
        Store(key, text);
    }

    static void Store(string key, string text)
    {
        Settings.SetString(StoredText, text);
        Settings.SetString(StoredKey, key);
    }
}

namespace GlassTide;

// What outlives the scene: the openers write it, the battle start reads it.
public partial class Mission_FinalCheck
{
    public const string Scene = "Mission_FinalCheck";

    public static Mission_FinalCheck? s_inst;

    public static FinalCheckMode s_FinalCheckMode;

    /// <summary>The scene that the return button leads to.</summary>
    public static string? s_FinalCheckFrom;

    /// <summary>The chosen trait: the owned card, its master card and its character.</summary>
    public static string? deckTokuseiSelectID, deckTokuseiSelectCID, deckTokuseiSelectPID;

    public static int deckTokuseiSelectPostion;
    public static TokuseiInfo? tokuseiInfo;
    public static property_window.propertyInfo ti;
    public static Dictionary<string, Texture> TokuseiIconTexture = [];

    public static BattleInfo2.NPCCmd pvpTactics = BattleInfo2.NPCCmd.Auto;

    /// <summary>The bundles of loading tips that the player has chosen in the options.</summary>
    public static string[]? s_downloadPrefabNames;

    /// <summary>Of the chosen event: whether it awards points, and the words that point traits are matched with.</summary>
    public static bool isPointEvent;
    public static string? eventPlannningType;

    /// <summary>The highest level in the deck that the battle begins with, which caps the support's.</summary>
    public static int deckMaxLv = -1;

    static Mission_FinalCheck() => World.ResetsStaticsOf(typeof(Mission_FinalCheck));

    public enum FinalCheckMode { FCM_NORMAL, FCM_PVP, FCM_TOUR }
}

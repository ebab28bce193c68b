namespace GlassTide;

/// <summary>The list of people: supports, members, friends. Whoever opens it says here whom it lists.</summary>
public partial class Mission_SupportSelect2 : Component
{
    public const string Scene = "Mission_SupportSelect";

    public static ListMode s_ListMode;

    /// <summary>The stamina that the support list shows: 0 for BP, 1 for EP.</summary>
    public static int s_ListModeSub;

    /// <summary>The scene that the lists of decks and tour teams return to.</summary>
    public static string? s_characterReturnSceneName;

    /// <summary>The reply with the deck of the chosen opponent.</summary>
    public static string? s_EnemyDeckJson;

    /// <summary>The home screen shows the home deck, not the main one.</summary>
    public static bool s_HomedeckSetting;

    /// <summary>The owned card that is chosen in the card list for the edited character; -1 for none.</summary>
    public static int selectPersonaIDIndex = -1;

    static Mission_SupportSelect2() => World.ResetsStaticsOf(typeof(Mission_SupportSelect2));

    public enum ListMode
    {
        LM_SUPPORT = 0, LM_DECK_LATER = 2, LM_CHARALIST = 3, LM_TOUR_DECK_FIRST = 4, LM_TOUR_RESULT = 7, LM_FRIENDLIST = 8, LM_FRIENDREQUEST = 9,
        LM_HOME_DECK_LATER = 14, LM_HOME_CHARALIST = 15,
    }
}

namespace GlassTide;

/// <summary>The list of people: supports, members, friends. Whoever opens it says here whom it lists.</summary>
public partial class Mission_SupportSelect2 : Component
{
    public static ListMode s_ListMode;

    /// <summary>The home screen shows the home deck, not the main one.</summary>
    public static bool s_HomedeckSetting;

    static Mission_SupportSelect2() => World.Resetting += static () => (s_ListMode, s_HomedeckSetting) = (default, false);

    public enum ListMode { LM_SUPPORT = 0, LM_FRIENDLIST = 8, LM_FRIENDREQUEST = 9 }
}

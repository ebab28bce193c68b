namespace GlassTide;

/// <summary>The list of gachas. Whoever opens it says here where it begins.</summary>
public partial class GachaTopGUI : Component
{
    public static selectTabNo selectTab = selectTabNo.None;

    /// <summary>The banner that the list scrolls to; empty for none.</summary>
    public static string s_JumpBaner = "";

    static GachaTopGUI() => World.Resetting += static () => (selectTab, s_JumpBaner) = (selectTabNo.None, "");

    public enum selectTabNo { None = -1, Special, Event, Ticket, Normal }
}

namespace GlassTide;

/// <summary>The list of gachas. Whoever opens it says here where it begins.</summary>
public partial class GachaTopGUI : Component
{
    public static selectTabNo selectTab = selectTabNo.None;

    /// <summary>The banner that the list scrolls to; empty for none.</summary>
    public static string s_JumpBaner = "";

    /// <summary>A stamp sheet is shown: the screen ignores its other buttons.</summary>
    public static bool isSheetOn;

    static GachaTopGUI() => World.Resetting += static () => (selectTab, s_JumpBaner, isSheetOn) = (selectTabNo.None, "", false);

    public enum selectTabNo { None = -1, Special, Event, Ticket, Normal }
}

namespace GlassTide;

/// <summary>Chooses whom to talk to. Whoever opens it says here what the talk is for.</summary>
public partial class CommuSelCtrl3 : Component
{
    public static Mode mode;

    /// <summary>A chance time has just begun.</summary>
    public static bool chanceTime1st;

    /// <summary>The shortcut menu leads back to the talks of the event.</summary>
    public static bool eventNew;

    /// <summary>Of the event, for its talks.</summary>
    public static Json? eventInfo, eventInfo2;

    /// <summary>The event's record from the list of its talks; null outside event talks.</summary>
    public static Json? joEvent;

    /// <summary>How many times the usual cost the player pays for a talk, and gains from it.</summary>
    public static int boost_scale = 1;

    /// <summary>For the picker of a character to call: who is nominated already, and who cannot be called.</summary>
    public static string? strNomination;

    public static HashSet<string> hsDisables = [];

    static CommuSelCtrl3() => World.ResetsStaticsOf(typeof(CommuSelCtrl3));

    public enum Mode { Commu, Training, Event, Comment }
}

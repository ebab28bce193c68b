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

    static CommuSelCtrl3() => World.Resetting += static () =>
        (mode, chanceTime1st, eventNew, eventInfo, eventInfo2, eventpoint0) = (default, false, false, null, null, 0);

    public enum Mode { Commu, Training, Event, Comment }
}

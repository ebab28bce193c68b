namespace GlassTide.Engine;

/// <summary>
/// The one source of time. A frame advances it; tests set it by hand. Everything that waits, moves or stamps a date asks here,
/// so a whole fight can run in a test without waiting.
/// </summary>
public static class Clock
{
    /// <summary>A hitch longer than this is cut, so that it never skips a walk or a hit.</summary>
    public const double LongestFrame = 0.1;

    static readonly DateTime TestEpoch = new(2026, 4, 1, 0, 0, 0, DateTimeKind.Utc);
    static DateTime handUtc = TestEpoch;

    /// <summary>Seconds of this frame, scaled by <see cref="Scale"/> and never above <see cref="LongestFrame"/>.</summary>
    public static float Delta { get; private set; }

    /// <summary>The same at normal speed, whatever the <see cref="Scale"/>.</summary>
    public static float UnscaledDelta => MathF.Min(RealDelta, (float)LongestFrame);

    /// <summary>Seconds that really went by since the last frame.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public static double RealNow { get; private set; }

    public static int Frame { get; private set; }

    /// <summary>1 is normal speed, 0 stops scaled time.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Every frame counts as so many seconds, however long it took: for filming.</summary>
    public static double? EvenStep { get; set; }

    /// <summary>Where the date comes from. Without one (tests) the date moves only with the frames.</summary>
    public static Func<DateTime>? Calendar { get; set; }

    public static TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>The date and time. Setting it fixes the date by hand; it then moves on with the frames.</summary>
    public static DateTime UtcNow
    {
        get => Calendar?.Invoke() ?? handUtc;
        set
        {
            Calendar = null;
            handUtc = DateTime.SpecifyKind(value, DateTimeKind.Utc);
        }
    }

    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, Zone);

    internal static void Advance(double seconds)
    {
        seconds = EvenStep ?? seconds;
        Frame++;
        RealDelta = (float)seconds;
        RealNow += seconds;
        double scaled = Math.Min(seconds, LongestFrame) * Scale;
        Delta = (float)scaled;
        Now += scaled;
        handUtc = handUtc.AddSeconds(seconds);
    }

    internal static void Reset()
    {
        Delta = 0;
        RealDelta = 0;
        Now = 0;
        RealNow = 0;
        Frame = 0;
        Scale = 1;
        Calendar = null;
        EvenStep = null;
        handUtc = TestEpoch;
        Zone = TimeZoneInfo.Local;
    }
}

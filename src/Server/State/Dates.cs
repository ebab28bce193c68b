namespace GlassTide.Server;

/// <summary>The server keeps times as Unix milliseconds and writes them in Japan's time.</summary>
static class Dates
{
    public const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    const long Japan = 9 * Hour;

    public static long Now => new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Counts the days; a new one begins at midnight in Japan.</summary>
    public static long Today => (Now + Japan) / Day;

    /// <summary>The last time that Japan's clocks showed that full hour.</summary>
    public static long Latest(int hour) => Now - (Now + Japan - hour * Hour) % Day;

    public static string Text(long time, string format = "yyyy/MM/dd HH:mm:ss") => ParamWatcher.CnvUTCToStr(ParamWatcher.CnvUnixTimeMillis(time), format);

    /// <summary>
    /// What is left of a span of that length. One that seems to begin in the future began while the clock was ahead, and is over: the player
    /// would wait for as long as the clock was wrong. A minute is allowed for clocks that are set right by a little.
    /// </summary>
    public static long Left(long end, long length) => end - Now is > 0 and var left && left <= length + Minute ? Math.Min(left, length) : 0;

    public static long FirstDayOfPlay() => AccountSnapshot.FirstDayOfPlay is > 0 and var time ? time : Now;
}

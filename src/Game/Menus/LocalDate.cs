using System.Globalization;

namespace GlassTide;

/// <summary>Shows the game server's dates in the player's own time zone.</summary>
public static class LocalDate
{
    public static DateTime Of(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(utc, Clock.Zone);

    /// <param name="text">Without a zone it is Japan's time.</param>
    /// <returns>Null if the text is no date.</returns>
    public static string? Format(string text, string format) =>
        ParamWatcher.CnvStrToUTC(text, out var utc) ? Of(utc).ToString(format, CultureInfo.InvariantCulture) : null;
}

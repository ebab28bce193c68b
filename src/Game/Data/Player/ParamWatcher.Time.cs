using System.Globalization;

namespace GlassTide;

// Stamina that comes back with time, and the dates of the server.
public partial class ParamWatcher
{
    public static readonly DateTime unix_epoch = DateTime.UnixEpoch;
    public static readonly TimeSpan ts24h = TimeSpan.FromHours(24);

    /// <summary>The next day boundary, as the server sent it.</summary>
    public static DateTime next_midnight;

    const int UsualRecovery = 180;

    static readonly TimeSpan Japan = TimeSpan.FromHours(9);

    public static DateTime GetDateTimeUtcNow() => Clock.UtcNow;

    public static DateTime GetDateTimeNow() => Clock.LocalNow;

    /// <summary>Reads a date of the server. Without a zone it is Japan's time; one that cannot be read is long past.</summary>
    public static bool CnvStrToUTC(string? str, out DateTime ret)
    {
        bool isDate = DateTime.TryParse(str, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out ret);
        ret = ret.Kind == DateTimeKind.Utc ? ret : Utc(ret.Ticks - Japan.Ticks);
        return isDate;
    }

    /// <summary>Writes a date as the server does: Japan's time without a zone.</summary>
    public static string CnvUTCToStr(DateTime utc, string format = "yyyy/MM/dd HH:mm:ss") =>
        Utc(utc.Ticks + Japan.Ticks).ToString(format, CultureInfo.InvariantCulture);

    public static DateTime CnvUnixTimeMillis(double ut) =>
        double.IsNaN(ut) ? unix_epoch : Utc(unix_epoch.Ticks + (long)Math.Clamp(ut * TimeSpan.TicksPerMillisecond, -4e18, 4e18));

    public static DateTime UnixTimeToDateTime(int unixTime) => unix_epoch.AddSeconds(unixTime);

    /// <summary>Dates that are not marked as UTC count as the player's own time.</summary>
    public static int DateTimeToUnixTime(DateTime dateTime)
    {
        long ticks = dateTime.Ticks - (dateTime.Kind == DateTimeKind.Utc ? 0 : Clock.Zone.GetUtcOffset(dateTime).Ticks);
        return (int)Math.Clamp((ticks - unix_epoch.Ticks) / TimeSpan.TicksPerSecond, int.MinValue, int.MaxValue);
    }

    /// <summary>Whether now lies between two dates in Unix seconds, both included. The highest number means "no end", not the year 2038.</summary>
    public static bool CheckPeriod(int start, int end) => start <= UnixNow && (end == int.MaxValue || UnixNow <= end);

    /// <summary>The same with two members of an object.</summary>
    public static bool CheckUtcDateTimeRange(Json? jo, string prop_start, string prop_end)
    {
        bool isEndless = JsonUtil.GetDouble(jo, prop_end) == int.MaxValue;
        return At(prop_start) <= Clock.UtcNow && (isEndless || Clock.UtcNow <= At(prop_end));

        DateTime At(string key) => CnvUnixTimeMillis(Math.Truncate(JsonUtil.GetDouble(jo, key)) * 1000);
    }

    /// <summary>Whether a banner or notice is shown at that time. Again the highest number means "no end".</summary>
    public static bool IsOut(MstInformation row, DateTime now) =>
        UnixTimeToDateTime(row.startdate) < now && (row.enddate == int.MaxValue || now < UnixTimeToDateTime(row.enddate));

    /// <summary>Whether the character is out by that date. Those without a date always were.</summary>
    public static bool IsCharaValid(string? mst_chara_id, DateTime borderDt)
    {
        if (mst_chara_array[mst_chara_id] is not { apply_date: not "" } row)
            return true;
        CnvStrToUTC(row.apply_date, out var release);
        return release <= borderDt;
    }

    public static bool IsCharaValid(string? mst_chara_id) => IsCharaValid(mst_chara_id, Clock.UtcNow);

    /// <summary>How long until BP is full; a minute more while a point is under way, so that nobody comes back too early.</summary>
    public static TimeSpan GetBPFullTime()
    {
        int missing = player2.max_bp - player2.bp;
        if (missing <= 0)
            return TimeSpan.Zero;
        long point = RecoverySeconds * TimeSpan.TicksPerSecond, underway = (Clock.UtcNow - player2.bp_time).Ticks % point;
        return new TimeSpan(missing * point - underway) + TimeSpan.FromMinutes(underway > 0 ? 1 : 0);
    }

    /// <summary>Until the next point of BP; 0 while none is missing.</summary>
    public static int GetBPNextSeconds() => player2.bp >= player2.max_bp ? 0
        : RecoverySeconds - (int)((long)Math.Max(0, (Clock.UtcNow - player2.bp_time).TotalSeconds) % RecoverySeconds);

    /// <summary>EP comes back at once, at midnight in Japan.</summary>
    public static TimeSpan GetEPFullTime()
    {
        if (player2.max_ep - player2.ep < 1)
            return TimeSpan.Zero;
        var now = Clock.UtcNow + Japan;
        return now.Date.AddDays(1) - now;
    }

    // 64 bits, so that it goes on after 2038.
    static long UnixNow => (Clock.UtcNow.Ticks - unix_epoch.Ticks) / TimeSpan.TicksPerSecond;

    static int RecoverySeconds =>
        JsonUtil.GetInt(settings, "bp_recovery_time", UsualRecovery) is > 0 and int seconds ? seconds : UsualRecovery;

    static void RecoverBP()
    {
        if (player2.bp >= player2.max_bp)
            return;
        long seconds = (long)Math.Floor((Clock.UtcNow - player2.bp_time).TotalSeconds);
        int bp = (int)Math.Clamp(player2.bp0 + seconds / RecoverySeconds, 0, player2.max_bp);
        if (bp == player2.bp)
            return;
        player2.bp = bp;
        player!["bp"] = bp;
    }

    static DateTime Utc(long ticks) => new(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
}

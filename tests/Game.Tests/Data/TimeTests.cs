/*
 * Checks the time rules of ParamWatcher: the return of BP and EP, the reading of dates and Unix
 * times, periods and release dates. A test sets Clock.UtcNow or the player's times directly, lets
 * a frame pass where the watcher must recalculate, and compares the result. Most expected values
 * rest on 180 seconds for a BP and on Japanese time, nine hours ahead of UTC.
 */
using static GlassTide.ParamWatcher;

namespace GlassTide.Tests;

public class TimeTests : StateTest
{
    /// <summary>
    /// Sets the player directly, past the merge of a reply, so a negative number can put the last
    /// point in the future. Recovery counts from bp0, which is 4 here whatever bp is.
    /// </summary>
    static void Wait(int secondsSinceLastPoint, int bp, string recovery = "{}")
    {
        settings = Parse(recovery);
        player2 = new() { bp = bp, bp0 = 4, max_bp = 10, bp_time = Clock.UtcNow.AddSeconds(-secondsSinceLastPoint) };
        Step();
    }

    /// <summary>
    /// 900 seconds are 5 points, so 4 becomes 9; 1080 seconds reach the limit of 10. A time 100
    /// seconds ahead costs nothing, 200 seconds cost one point, and the result stops at 0. A BP
    /// that is already full stays at 10 although bp0 would give 9. A recovery time of 0 falls back
    /// to 180 seconds.
    /// </summary>
    [Theory]
    [InlineData(900, 4, 9)]
    [InlineData(1080, 4, 10)]
    [InlineData(100000, 4, 10)]
    [InlineData(-100, 4, 4)]
    [InlineData(-200, 4, 3)]
    [InlineData(-100000, 4, 0)]
    [InlineData(900, 10, 10)]
    [InlineData(900, 4, 7, """{"bp_recovery_time":300}""")]
    [InlineData(900, 4, 9, """{"bp_recovery_time":0}""")]
    public void BP_comes_back_with_time(int seconds, int bp, int expected, string recovery = "{}")
    {
        Wait(seconds, bp, recovery);
        Assert.Equal(expected, player2.bp);
        if (bp != expected)
            Assert.Equal(expected, PlayerNow.GetNumber("bp"));
    }

    [Fact]
    public void Without_a_time_BP_is_full_and_a_time_ahead_counts_as_now()
    {
        Merge("""{"player":{"bp":1,"max_bp":10}}""");
        Step();
        Assert.Equal(10, player2.bp);
        // Unlike the time set directly in Wait, a future time in a reply is cut to the present
        // when it is merged.
        Merge("""{"player":{"bp":1,"max_bp":10,"bp_time":"2030-01-01 00:00:00"}}""");
        Assert.Equal((Clock.UtcNow, 1), (player2.bp_time, player2.bp));
    }

    [Fact]
    public void A_reply_with_the_same_time_gives_new_points_but_no_new_start()
    {
        const string reply = """{"player":{"bp":BP,"max_bp":10,"bp_time":"2026-04-01 08:50:00"}}""";
        // The reply's 08:50 in Japan is 23:50 UTC, ten minutes before this. 600 seconds give 3
        // whole points, so 3 becomes 6.
        Clock.UtcNow = new DateTime(2026, 4, 1, 0, 0, 0);
        Merge(reply.Replace("BP", "3"));
        var start = player2.bp_time;
        Step();
        Assert.Equal(6, player2.bp);
        Merge(reply.Replace("BP", "5"));
        Assert.Equal((5, 5, start), (player2.bp, player2.bp0, player2.bp_time));
    }

    /// <summary>
    /// With 50 seconds gone, 130 remain of the point, and the extra minute makes 190.
    /// </summary>
    [Theory]
    [InlineData(50, 190)]
    [InlineData(360, 180)]
    public void The_last_point_takes_its_rest_and_a_minute(int seconds, int full)
    {
        player2 = new() { bp = 9, max_bp = 10, bp_time = Clock.UtcNow.AddSeconds(-seconds) };
        Assert.Equal(full, GetBPFullTime().TotalSeconds);
    }

    /// <summary>
    /// Midnight in Japan is 15:00 UTC. Exactly then a whole day remains, not zero.
    /// </summary>
    [Theory]
    [InlineData("2026-04-01 14:59:00", 60)]
    [InlineData("2026-04-01 15:00:00", 86400)]
    public void EP_comes_back_at_midnight_in_Japan(string now, int full)
    {
        CnvStrToUTC(now + "Z", out var utc);
        Clock.UtcNow = utc;
        player2.max_ep = 3;
        Assert.Equal(full, GetEPFullTime().TotalSeconds);
        player2.ep = 3;
        Assert.Equal(0, GetEPFullTime().TotalSeconds);
    }

    /// <summary>
    /// The year 1 cannot go back nine hours and stays at the lowest date. Failures give that date
    /// too, so the returned bool has to tell them apart.
    /// </summary>
    [Theory]
    [InlineData("2016-01-01 00:00:00", true, "2015-12-31T15:00:00")]
    [InlineData("2016-01-01 00:00:00 +00:00", true, "2016-01-01T00:00:00")]
    [InlineData("2016-01-01T00:00:00Z", true, "2016-01-01T00:00:00")]
    [InlineData("0001-01-01", true, "0001-01-01T00:00:00")]
    [InlineData("soon", false, "0001-01-01T00:00:00")]
    [InlineData(null, false, "0001-01-01T00:00:00")]
    public void Dates_without_a_zone_are_those_of_Japan(string? text, bool isDate, string utc)
    {
        Assert.Equal(isDate, CnvStrToUTC(text, out var date));
        Assert.Equal((utc, DateTimeKind.Utc), ($"{date:s}", date.Kind));
    }

    [Fact]
    public void Unix_times_survive_2038_and_nonsense()
    {
        Assert.Equal(unix_epoch, CnvUnixTimeMillis(double.NaN));
        Assert.Equal(DateTime.MaxValue.Ticks, CnvUnixTimeMillis(1e300).Ticks);
        int now = DateTimeToUnixTime(Clock.UtcNow);
        Assert.Equal(Clock.UtcNow, UnixTimeToDateTime(now));
        Assert.Equal((true, false, false), (CheckPeriod(now, now), CheckPeriod(now + 1, now + 9), CheckPeriod(0, now - 1)));
        Clock.UtcNow = new DateTime(2040, 1, 1);
        // The seconds of 2040 no longer fit an int, so the result stops at int.MaxValue. An end of
        // int.MaxValue therefore never passes, as both ends belong to the period, while one second
        // less is over. The range check above reads larger numbers and still works with an end in
        // 2100.
        Assert.Equal(int.MaxValue, DateTimeToUnixTime(Clock.UtcNow));
        Assert.True(CheckUtcDateTimeRange(Parse("""{"from":1775001600,"to":4102444800}"""), "from", "to"));
        Assert.False(CheckPeriod(0, int.MaxValue - 1));
        Assert.True(CheckPeriod(0, int.MaxValue));
        Assert.True(CheckUtcDateTimeRange(new() { ["from"] = 0, ["to"] = int.MaxValue }, "from", "to"));
    }

    [Fact]
    public void Characters_come_out_on_their_date()
    {
        Assert.Equal((true, false, true), (IsCharaValid("mio"), IsCharaValid("ren"), IsCharaValid("nobody")));
        // This is midnight in Japan, when 2 April begins there. An id without an entry, such as
        // "nobody", counts as out.
        Clock.UtcNow = new DateTime(2026, 4, 1, 15, 0, 0);
        Assert.True(IsCharaValid("ren"));
    }
}

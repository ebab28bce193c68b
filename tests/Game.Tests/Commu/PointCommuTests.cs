/*
 * Checks which talk PointCommu holds due for an event's points and how it remembers the talks
 * already seen. Due sets the owned count, announces the event through GetData and asks
 * GetPointCommu for the threshold. Between those calls the tests move the saved threshold with
 * SaveData, or with RequestSaveData followed by ReceiveSaveData. That state outlives each call, so
 * the order of the lines in a test matters.
 */
namespace GlassTide.Tests;

public class PointCommuTests : HeadlessTest
{
    /// <summary>
    /// The thresholds are out of order on purpose: with 250 owned, 200 must win although 100 comes
    /// after it.
    /// </summary>
    static Json Event(string item, string enddate = "2999-01-01 00:00:00") => new()
    {
        ["point_mst_item_id"] = item, ["enddate"] = enddate,
        ["point_community"] = Json.Array(new[] { 0, 200, 100, 300 }.Select(point => new Json { ["point"] = point })),
    };

    static long? Due(int owned)
    {
        ParamWatcher.player = new Json { ["items"] = Json.Array(new Json { ["mst_item_id"] = "lantern", ["count"] = owned }) };
        PointCommu.GetData(Event("lantern"), true);
        return PointCommu.GetPointCommu(Event("lantern"))?.GetLong("point");
    }

    [Fact]
    public void The_highest_threshold_reached_is_due_until_its_talk_has_ended()
    {
        Assert.Equal(0, Due(owned: 0));
        PointCommu.SaveData(0);
        Assert.Equal(200, Due(owned: 250));
        PointCommu.RequestSaveData(200);
        // A request alone settles nothing, so 200 stays due until ReceiveSaveData commits it.
        Assert.Equal(200, Due(owned: 250));
        PointCommu.ReceiveSaveData();
        Assert.Null(Due(owned: 299));
        Assert.Equal(300, Due(owned: 300));
    }

    [Fact]
    public void A_talk_that_was_broken_off_does_not_undo_later_saves()
    {
        Due(owned: 100);
        PointCommu.RequestSaveData(100);
        PointCommu.SaveData(300);
        PointCommu.GetData(Event("ribbon"), true);
        // Committing the older request for 100 must not lower the 300 saved since.
        PointCommu.ReceiveSaveData();
        Assert.Null(Due(owned: 300));
        Assert.False(PointCommu.GetData(Event("ribbon"), true));
    }

    [Fact]
    public void Events_that_are_long_over_are_forgotten()
    {
        Assert.True(PointCommu.GetData(Event("ribbon", "2001-01-01 00:00:00"), true));
        Assert.True(PointCommu.GetData(Event("lantern"), true));
        Assert.False(PointCommu.GetData(Event("lantern"), true));
        Assert.Equal(["lantern"], Json.Parse(Settings.GetString(PointCommu.SaveKey))!.Keys);
    }
}

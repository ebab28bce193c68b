using GlassTide.Builder;

namespace GlassTide.Tests;

/// <summary>The rules on the information pages that follow from an event's own data.</summary>
public sealed class EventPageTests
{
    [Theory]
    [InlineData("battle", "はじめて勝つと")]
    [InlineData("relay", "はじめて最後まで勝ちぬくと")]
    [InlineData("tour", "")]
    public void Only_a_first_win_is_promised_a_present(string type, string promise)
    {
        var entry = Event(type, "", "");
        entry["rewards"] = Json.Array();
        string told = string.Concat(EventKind.Of(entry).RulesOf(entry).Where(rule => rule.Contains("プレゼント")));
        Assert.Equal(promise == "" ? "" : promise + "、プレゼントが届きます。", told);
    }

    static Json Event(string type, string name, string points) => new() { ["type"] = type, ["name"] = name, ["point_mst_item_id"] = points };
}

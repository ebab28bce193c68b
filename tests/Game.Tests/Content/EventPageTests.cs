/*
 * Checks the sentences that an event's page derives from its data, such as its type, point item
 * and time limit. EventItems looks at items, events and exchanges together, while EventKind judges
 * one event alone.
 */
using GlassTide.Builder;

namespace GlassTide.Tests;

/// <summary>The rules on the information pages that follow from an event's own data.</summary>
public sealed class EventPageTests
{
    /// <summary>
    /// The stall and the festival share ev_star, so the festival's page points to the stall. Of the
    /// steps 0, 300 and 650 only the last two are told, as the first needs no points. The duel's
    /// badge has no exchange and no community event, and gets no sentence.
    /// </summary>
    [Fact]
    public void A_page_tells_how_points_are_earned_what_they_open_and_that_spending_them_counts()
    {
        var stall = Event("community", "屋台番", "ev_star");
        stall["point_community"] = Json.Array(((long[])[0, 300, 650]).Select(point => new Json { ["point"] = point }));
        var festival = Event("story_battle", "縁日", "ev_star");
        var duel = Event("pvp", "手合わせ", "ev_badge");
        MstItem[] items = [new() { mst_item_id = "ev_star", name = "星", unit = "枚" }, new() { mst_item_id = "ev_badge", name = "記章" }];
        var pages = new EventItems(items, [festival, stall, duel], [new() { ["item"] = "ev_star" }]);

        Assert.Equal(
            ["おしゃべりのたびに、星がもらえます。300枚、650枚とたまると、新しいお話がひらきます。",
                "星は、ショップの「アイテム交換」で使えます。使った分は、お話をひらく数に入りません。"], pages.RulesOf(stall));
        Assert.Equal(["星は、「屋台番」でもらえます。", "星は、ショップの「アイテム交換」で使えます。"], pages.RulesOf(festival));
        Assert.Empty(pages.RulesOf(duel));
    }

    /// <summary>
    /// The rewards are empty in all three cases, so the type alone decides the promise.
    /// </summary>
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

    /// <summary>
    /// A limit of 0 means none. Filtering by the character for seconds leaves other sentences of
    /// the page out of the comparison.
    /// </summary>
    [Theory]
    [InlineData(120, "戦いは、一回120秒までです。")]
    [InlineData(0, "")]
    public void A_page_names_the_time_only_where_it_is_limited(long seconds, string told)
    {
        var entry = Event("large_boss", "", "");
        entry["limittime"] = seconds;
        Assert.Equal(told, string.Concat(EventKind.Of(entry).RulesOf(entry).Where(rule => rule.Contains('秒'))));
    }

    static Json Event(string type, string name, string points) => new() { ["type"] = type, ["name"] = name, ["point_mst_item_id"] = points };
}

/*
 * Checks the questions asked about owned items, which join the player's item list with the item
 * master rows of StateTest by mst_item_id. Own writes the list straight into the live player and
 * replaces it whole, so each call starts a new case within a test.
 */
using static GlassTide.ParamWatcher;

namespace GlassTide.Tests;

public class OwnedItemTests : StateTest
{
    static void Own(params (string Id, int Count)[] items) => PlayerNow["items"] = Json.Array(
        items.Select(item => new Json { ["mst_item_id"] = item.Id, ["count"] = item.Count }));

    static IEnumerable<string> Presents(string cid, bool special) =>
        GetPresent(cid, special).Items.Select(gift => gift.GetText("mst_item_id"));

    [Fact]
    public void Jewels_are_summed_and_costs_compared()
    {
        // The master table lists the jewel from the start, yet its type is null until the player
        // owns one.
        Assert.Equal((0, null), (GetItemCount("jewel"), GetItemType("jewel")));
        Own(("jewel", 10), ("jewel", 5));
        // GetItemCount takes the first entry, 10, while the jewel count adds both up to 15.
        Assert.Equal((10, 15, 15, "jewel"), (GetItemCount("jewel"), GetJewelCount(), GetUseItemCountOwn("jewel"), GetItemType("jewel")));
        Own(("jewel", int.MaxValue), ("jewel", 1));
        // The sum stops at the largest int instead of turning negative.
        Assert.Equal(int.MaxValue, GetJewelCount());
        Own(("jewel", 10), ("jewel", 5));
        settings = Parse("""{"use_item":{"continue":{"mst_item_id":"jewel","count":15},"ep_recover":{"mst_item_id":"cp","count":1}}}""");
        // Owning exactly the cost of 15 is enough. No cp is owned, and depot_extension has no cost
        // in the settings, so both are refused.
        Assert.Equal((true, false, false),
            (IsUseItemSuffice("continue"), IsUseItemSuffice("ep_recover"), IsUseItemSuffice("depot_extension")));
        Assert.Equal(("鏡石", "CP", ""), (GetUseItemNameStr("continue"), GetUseItemNameStr("ep_recover"), GetUseItemNameStr("?")));
    }

    [Fact]
    public void Gifts_fit_their_character_and_the_finest_fit_all()
    {
        Own(("tea", 1), ("book", 2), ("star", 3), ("jewel", 4), ("gone", 5));
        // Gifts come with the highest number first: book 3, star 2, tea 1. The book belongs to ren
        // alone; the star, with rank 25, fits even an unknown character and is the only special
        // one. The jewel is no present, and gone has no master row.
        Assert.Equal(["book", "star", "tea"], Presents("ren", false));
        Assert.Equal(["star", "tea"], Presents("mio", false));
        Assert.Equal(["star"], Presents("mio", true));
        Assert.Equal(["star"], Presents("nobody", false));
        Assert.Equal(3, GetEventPresent("star")[0].GetLong("count"));
        Assert.Equal(0, GetEventPresent("gone").Count);
    }

    [Fact]
    public void Capsules_and_tickets_count_until_they_expire()
    {
        // This marker shows that the ref argument is left alone when no capsule counts.
        Json? first = "untouched";
        Own(("late", 9));
        Assert.Equal((0, "untouched"), (GetBPRecoverItem(ref first), first!.Text));
        Own(("late", 9), ("ever", 2), ("today", 1), ("ticket", 3), ("gacha_initial_ticket", 1));
        // Two of ever and one of today make 3. The reference goes to the capsule that ends first,
        // not to the first in the list; late ends one second before today and no longer counts.
        // The initial ticket is left out of the ticket count.
        Assert.Equal((3, "today"), (GetBPRecoverItem(ref first), first!.GetText("mst_item_id")));
        Assert.Equal((3, true, false), (CountGachaTicket(), IsItemInTheTimeLimit("ever"), IsItemInTheTimeLimit("late")));
    }
}

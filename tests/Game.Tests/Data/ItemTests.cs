/*
 * Checks how items are read from table rows and from replies, and how a player's own are counted.
 * Find goes by the tables, GetList and PlayerInfo by the reply they are given.
 */
namespace GlassTide.Tests;

public class ItemTests
{
    [Fact]
    public void Items_are_read_from_rows_and_replies()
    {
        Tables.Read(("mst_item_array", """{"mst_item_id":"relic","type":"tokusei"}"""));
        Assert.Equal((ItemInfo.Type.Relic, 0), (ItemInfo.Find("relic")!.m_type, ItemInfo.Find("relic")!.m_tokuseiRank));
        // The list runs from the highest number down, so "b" with 7 comes before "a" with 3, even
        // though the 7 is text. The entry with an empty id is left out.
        var reply = Json.Parse("""
            {"a":{"mst_item_id":"a","number":3,"type":"jewel_free"},"b":{"mst_item_id":"b","number":"7"},"c":{"mst_item_id":""}}
            """);
        Assert.Equal([("b", 1, ItemInfo.Type.Unknown), ("a", 1, ItemInfo.Type.Jewel)],
            ItemInfo.GetList(reply).Select(item => (item.m_id, item.m_tokuseiRank, item.m_type)));
        Assert.Null(ItemInfo.Find("missing"));
    }

    [Theory]
    [InlineData("gacha_initial_ticket", true)]
    [InlineData("new_gacha_ticket_2", true)]
    [InlineData("gacha", false)]
    public void Tickets_are_told_by_their_id(string id, bool isTicket) => Assert.Equal(isTicket, ItemInfo.IsGachaTicket(id));

    [Fact]
    public void A_players_items_are_summed_by_id()
    {
        var player = PlayerInfo.Find(Json.Parse("""
            {"player":{"items":[{"mst_item_id":"jewel","count":5},{"mst_item_id":"jewel","count":"3"},
                                {"mst_item_id":"","count":9},{"mst_item_id":"jewel","count":0}]}}
            """))!;
        // Entries without an id or with count 0 are dropped, which leaves two. They stay separate,
        // and GetItemNum adds 5 + 3 when asked.
        Assert.Equal((2, 8, 1, 1), (player.m_items.Count, player.GetItemNum("jewel"), player.m_level, player.m_usercode));
        Assert.Empty(PlayerInfo.ReadJson(new Json())!.m_items);
        // A player that is a list instead of an object counts as none.
        Assert.Null(PlayerInfo.Find(Json.Parse("""{"player":[]}""")));
    }
}

/*
 * Checks the present box from the server's list through tabs, pages and receipts back to the hub,
 * and also the item list of GiftList. The constructor first cuts the stored box down to thirteen
 * distinct presents, which the counts in the screen tests rest on. There m_Count shows the size of
 * the whole box, while Rows holds the cells of the page in view, ten at the most in these tests.
 * Failures and huge lists are made by replacing the reply to one request before the step that
 * sends it. Other tests build Present objects from Entry and need no screen.
 */
using System.Numerics;
using static GlassTide.PresentBox.PresentBoxTabType;

namespace GlassTide.Tests;

public class PresentBoxTests : MenuTest
{
    /// <summary>They take two pages, and one of them belongs to the tab of items.</summary>
    static readonly string[] Thirteen =
    [
        "jewel", "gold", "flt_medal", "submedal_yoshino", "ev_starglass", "submedal_sumi", "pr_expup_notes", "ps_nagi01", "ps_kanon03", "mt_sand",
        "bp_capsule", "mt_mirror", "sp_sumi01",
    ];

    /// <summary>A new player's presents, without those that came later.</summary>
    public PresentBoxTests()
    {
        // The steps are ordered: ask for the list, read the server's state, filter it, write it
        // back. Of presents with the same reward name only the first is kept, and names outside
        // Thirteen are dropped.
        Ask(Service.giftboxlist());
        var state = SaveCommit.ReadServerState();
        var presents = state["presents"]!["box"]!.Items.DistinctBy(NameOf).Where(present => Thirteen.Contains(NameOf(present)));
        state["presents"]!["box"] = Json.Array(presents);
        Assert.True(SaveCommit.Write(null, null, state));

        static string NameOf(Json present) => present["reward"]!.GetText("name");
    }

    /// <summary>
    /// Searches the scene on each access, so it shows the page as it is now. Keep the list in a
    /// variable to compare cells over time.
    /// </summary>
    static List<PresentButton> Rows => SceneObject.All<PresentButton>();

    [Fact]
    public void Receiving_the_last_page_empty_turns_back_and_receiving_all_leads_home()
    {
        int jewels = ParamWatcher.GetJewelCount();
        var box = Open<PresentBox>(PresentBox.Scene);
        Assert.Equal(("13", 10), (box.m_Count.Text, Rows.Count));
        Assert.All(Rows, row => Assert.NotNull(row.m_Icon.Texture));
        Player.Wheel("Rows/View", -30);
        // Leads from the first page of 10 to the second with the other 3.
        Tap("999999");
        // Each round receives the top row by itself. After the third the page is empty and the
        // screen turns back to the first, whose 10 rows need no paging buttons.
        foreach (int left in (int[])[3, 2, 1])
        {
            Assert.Equal(left, Rows.Count);
            Tap("100000");
            Tap("button_receive");
            Await<PresentBox>();
        }
        Assert.Equal((10, false, false), (Rows.Count, box.m_prevListButton.Owner.Active, box.m_nextListButton.Owner.Active));

        Tap("present_item");
        Tap("button_all");
        Tap("button_ok");
        // The one present in the tab of items is received, so the tab is empty, but the count
        // still covers the other tabs: 10 - 1 = 9.
        Assert.Equal(("9", true), (box.m_Count.Text, box.EmptyNotice.Active));
        Tap("present_all");
        Tap("button_all");
        Tap("button_ok");
        AwaitScene(MyPageV2Kicker.Scene);
        Assert.Equal(jewels + 100, ParamWatcher.GetJewelCount());
    }

    [Fact]
    public void What_the_player_cannot_hold_is_told_when_all_else_was_received()
    {
        // The gold is filled up beforehand, so the present of gold cannot be taken. The other 12
        // are received, and 1 stays in the box.
        AccountSnapshot.ChangePlayer(player => player["items"]!.Items.Single(item => item.GetText("mst_item_id") == OwnedCards.Gold)["count"] = 999_999_999);
        var box = Open<PresentBox>(PresentBox.Scene);
        Tap("button_all");
        Assert.Contains("持ちきれない1件", box.RestNotice.Text);
        Tap("button_ok");
        Assert.Equal("1", Await<PresentBox>().m_Count.Text);
    }

    [Fact]
    public void Failed_requests_lose_nothing_and_the_screen_can_be_left()
    {
        var box = Open<PresentBox>(PresentBox.Scene);
        Fail("get_present.api");
        Tap("button_all");
        Answer(1);
        Await<PresentBox>();
        Assert.Equal("13", box.m_Count.Text);

        // Each Fail wraps the server set before it, so the first failure stays in force as well.
        Fail("get_present_list.api");
        // Open would await the screen at once, but the failed list first shows a message that must
        // be answered.
        Scenes.Load(PresentBox.Scene);
        Answer(1);
        box = Await<PresentBox>();
        Assert.Equal((0, false), (Rows.Count, box.m_allGet.Enabled));
        Escape();
        AwaitScene(MyPageV2Kicker.Scene);
    }

    [Fact]
    public void Presents_of_other_tabs_stay_in_view_when_the_new_list_does_not_come()
    {
        var box = Open<PresentBox>(PresentBox.Scene);
        Tap("present_item");
        Fail("get_present_list.api");
        Tap("button_all");
        Answer(1);
        Tap("button_ok");
        Await<PresentBox>();
        // The new list never arrived, so the screen has to take the received present off by
        // itself: 13 - 1 = 12. The other tab then still fills a page of 10.
        Assert.Equal("12", box.m_Count.Text);
        Tap("present_all");
        Assert.Equal(10, Rows.Count);
    }

    [Fact]
    public void The_scroll_bar_is_caught_beside_it_too()
    {
        var box = Open<PresentBox>(PresentBox.Scene);
        Player.Wait(1);
        float top = box.m_ListView.Owner.LocalPosition.Y;
        // The drag starts 16 units to the side of the bar's place and goes 150 down. The list
        // moves the other way, so its Y grows.
        Player.Drag(Player.PlaceOf("Bar") + new Vector2(16, 0), new Vector2(0, -150));
        Assert.True(box.m_ListView.Owner.LocalPosition.Y > top + 50);
    }

    [Fact]
    public void Rising_rows_end_in_their_places_and_leave_the_list_at_its_top()
    {
        var screen = Open<PresentBox>(PresentBox.Scene);
        var rows = SceneObject.All<PresentButton>();
        // The rows appear one after another. Just after opening, the fifth is still fainter than
        // the first.
        Assert.True(rows[4].Get<Panel>()!.Alpha < rows[0].Get<Panel>()!.Alpha);
        Player.Wait(1);
        // Takes the places down at once, before the grid and the view are laid out again below. If
        // the movement ended anywhere else, or left the list scrolled, the two sets would differ.
        var risen = rows.ConvertAll(row => row.Owner.Position);
        screen.m_ListGrid.Reposition();
        screen.m_ListView.Reset();
        Assert.Equal(rows.Select(row => row.Owner.Position), risen);
    }

    [Fact]
    public void A_full_box_shows_one_page()
    {
        var presents = Json.Array(Enumerable.Range(1, 999).Select(_ => Entry("item", "gold")));
        Intercept("get_present_list.api", new Json { ["status_code"] = 0, ["presents"] = presents, ["present_count"] = 999 });
        Assert.Equal("999", Open<PresentBox>(PresentBox.Scene).m_Count.Text);
        Assert.Equal(10, Rows.Count);
    }

    /// <summary>
    /// A known reward shows its own name and the count of 2 from Entry. An unknown one falls back
    /// to the present's title without a count, and to a general icon. A card stays in the card tab
    /// even when its name is unknown, and CP needs no name at all.
    /// </summary>
    [Theory]
    [InlineData("item", "jewel", "共鳴石  x2", "jewel", PBT_Other)]
    [InlineData("item", "pr_tea", "島レモンの紅茶  x2", "present", PBT_Item)]
    [InlineData("item", "submedal_zero", "白紙のメダル  x2", "submedal_zero", PBT_Other)]
    [InlineData("item", "nothing", "お祝い", "pack", PBT_Other)]
    [InlineData("persona", "ps_nagi01", "朝の桟橋当番  x2", "icon_card_n", PBT_Card)]
    [InlineData("persona", "nothing", "お祝い", "icon_card", PBT_Card)]
    [InlineData("cp", "", "CP  x2", "cp", PBT_Other)]
    public void Name_icon_and_tab_follow_from_the_reward(string type, string name, string shown, string icon, PresentBox.PresentBoxTabType tab)
    {
        var present = new PresentBox.Present(Entry(type, name));
        Assert.Equal((shown, icon, tab, "いつか"), (present.m_dispName, present.m_iconName, present.m_tabNo, present.m_getdate));
    }

    [Fact]
    public void The_summary_counts_by_kind_and_names_what_arrived()
    {
        // Each entry counts 2, so the card that comes twice adds up to 4. The key and the stamp
        // share one kind of 2 + 2 = 4 and are named singly, while medals list no things because
        // their kind already says what they are.
        string[] things = ["item flt_medal", "persona ps_nagi01", "item submedal_zero", "persona ps_nagi01", "item key_brass", "item ev_stamp"];
        var presents = from thing in things
                       let words = thing.Split(' ')
                       select new PresentBox.Present(Entry(words[0], words[1]));
        Assert.Equal(
            ["渡しのメダル 2: ", "カード 4: 朝の桟橋当番 4", "白紙のメダル 2: ", "催しの品 4: 真鍮の鍵 2, 潮の消印 2"],
            PresentBox.Summarise(presents).Select(kind =>
                $"{kind.Name} {kind.Count}: {string.Join(", ", kind.Things.Select(thing => $"{thing.Name} {thing.Count}"))}"));
    }

    [Fact]
    public void Only_a_card_that_comes_with_its_character_is_presented()
    {
        // The character stands after its card, so the whole list must be known before a card is
        // judged. The card of kanon is left out because no such character came with it.
        List<PresentBox.Present> received = [new(Entry("persona", "ps_kanon03")), new(Entry("persona", "ps_nagi01")), new(Entry("chara", "nagi"))];
        Assert.Equal("ps_nagi01", Assert.Single(PresentBox.CardsOfNewCharacters(received)).m_rewardName);
    }

    [Fact]
    public void The_item_list_has_high_numbers_first_and_narrows_to_a_character()
    {
        var list = Open<GiftList>(GiftList.Scene);
        // Sorting by height gives the cells from top to bottom, whatever order the scene search
        // returns.
        var all = SceneObject.All<giftbase>().OrderByDescending(cell => cell.Owner.LocalPosition.Y).ToList();
        Assert.Equal(all.Select(cell => cell.m_number).OrderDescending(), all.Select(cell => cell.m_number));
        Assert.Contains(all, cell => cell.m_ID == "nagi");

        // Leaving the choice with the back key must change nothing and let it open again.
        Tap("button_refine");
        Escape();
        Await<GiftList>();
        Tap("button_refine");
        // The label itself takes no touch, so the tap goes to the touch area above it in the tree.
        Player.TapWhenReady(SceneObject.All<Label>().First(label => label.Text == ParamWatcher.GetName("imoto")).Owner.GetAbove<TouchArea>()!.Owner);
        Await<GiftList>();
        Assert.Equal(ParamWatcher.GetName("imoto"), list.m_SelectCaracter2.Text);
        Assert.DoesNotContain(SceneObject.All<giftbase>(), cell => cell.m_ID == "nagi");
    }

    /// <summary>
    /// The count of 2 and the title are fixed here, and the expected texts and sums in the tests
    /// above depend on them.
    /// </summary>
    static Json Entry(string type, string name) =>
        new() { ["reward_type"] = type, ["reward_name"] = name, ["reward_count"] = 2, ["title"] = "お祝い", ["getdatetime"] = "いつか" };
}

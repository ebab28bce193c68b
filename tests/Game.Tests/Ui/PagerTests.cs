/*
 * Drives UICenterOnChildEx, which pages a list and brings an item into the first slot, by calls,
 * drags, wheel and taps. ShowCells builds a horizontal list with three slots of 200 units and
 * empties Heard, so that each test sees just the messages it causes. Positions count from the
 * middle of the screen, which puts the first slot of that list at -200.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class PagerTests : KitTest
{
    static UICenterOnChildEx Pager => The<UICenterOnChildEx>("Grid");

    [Fact]
    public void Arrows_turn_whole_pages_and_the_last_one_is_full()
    {
        ShowCells(10);
        Assert.Equal(-1, Pager.GetPagePostion());
        Pager.CenterOn(SceneObject.Find("2"));
        // With ten items and three slots the last full page begins at 10 - 3 = 7. From 2 a page
        // leads to 5, and the next stops at 7 instead of 8 and returns true for having reached the
        // end. Backwards it is 4, 1, then 0 instead of -2, again with true.
        Assert.Equal([(false, 5), (true, 7)], [Turn(Pager.PageNext), Turn(Pager.PageNext)]);
        Player.Wait(2);
        Assert.Equal((1, new Vector2(-200, 0)), (Pager.GetPagePostion(), PlaceOf("7")));
        Assert.Equal([(false, 4), (false, 1), (true, 0)], [Turn(Pager.PageBack), Turn(Pager.PageBack), Turn(Pager.PageBack)]);
        Assert.Equal(["2", "5", "7", "4", "1", "0"], Heard);

        static (bool, int) Turn(Func<int, bool> turn) => (turn(0), Pager.pageIndex);
    }

    /// <summary>
    /// A slow drag of 80 stays under half a cell and returns to 0, while 130 passes it and leads to
    /// 1. The same 130 within four frames has momentum and leads to 2. Four cells allow no first
    /// item beyond 4 - 3 = 1, and three cells only 0.
    /// </summary>
    [Theory]
    [InlineData(10, -80, 240, "0")]
    [InlineData(10, -130, 240, "1")]
    [InlineData(10, -130, 4, "2")]
    [InlineData(10, 200, 4, "0")]
    [InlineData(4, -250, 4, "1")]
    [InlineData(3, -250, 4, "0")]
    public void After_a_drag_the_item_that_it_leads_to_springs_into_the_first_slot(int cells, float way, int frames, string first)
    {
        ShowCells(cells);
        int ends = 0;
        Pager.onFinished = () => ends++;
        Player.Drag(OnScreen(0, 0), new Vector2(way, 30), frames);
        Player.Wait(2);
        Assert.Equal((first, new Vector2(-200, 0), 1), (Pager.centeredObject!.Name, PlaceOf(first), ends));
    }

    [Fact]
    public void A_notch_of_the_wheel_is_an_item_and_a_list_that_is_caught_on_its_way_settles_again()
    {
        ShowCells(10);
        Player.Wheel("View", -1);
        Player.Wheel("View", -1);
        Assert.Equal(["1", "2"], Heard);
        // Three frames leave the list still moving, so the tap catches it between two slots and it
        // has to choose an item again, which is the third message.
        Step(3);
        Player.TapAt(OnScreen(0, 0));
        Player.Wait(2);
        Assert.Equal(-200, PlaceOf(Heard[2]).X);
    }

    [Fact]
    public void The_first_page_can_be_announced_without_moving()
    {
        ShowCells(10);
        The<ScrollView>("View").MoveBy(new Vector2(-50, 0));
        Pager.Page1stNoMove();
        Player.Wait(1);
        // The shift of -50 is still there, since -200 - 50 = -250: the item was announced but not
        // pulled into its slot.
        Assert.Equal(("0", -250), (Assert.Single(Heard), PlaceOf("0").X));
    }

    [Fact]
    public void A_list_that_is_filled_later_begins_in_its_first_slot_and_a_short_one_has_no_pages()
    {
        ShowCells(0);
        Assert.False(Pager.PageNext(0));
        new SceneObject("0", Pager.Owner).Add<Sprite>();
        Pager.Page1stNoMove();
        Player.Wait(1);
        // One item is fewer than the three slots, so the position is -2, and turning the page
        // reports the end while the index stays 0.
        Assert.Equal((-200, -2, true, 0), (PlaceOf("0").X, Pager.GetPagePostion(), Pager.PageNext(0), Pager.pageIndex));
    }

    [Fact]
    public void An_upright_list_pages_to_its_top_slot_and_one_without_slots_or_view_stays_as_it_is()
    {
        Show($"""
            <use template="scroll_list" height="300">
              <object name="Grid">
                <UICenterOnChildEx isHorizontal="false"/>
                {Times(9, i => $"<object name='{i}' at='0,{-100 * i}'><Sprite width='660' height='62'/></object>")}
              </object>
            </use>
            <object name="Lost"><UICenterOnChildEx itemCountInPanel="3"/></object>
            """);
        Assert.Equal((null, false), (Pager.centeredObject, The<UICenterOnChildEx>("Lost").Enabled));
        Pager.itemCountInPanel = 3;
        Player.Drag("Bar", new Vector2(0, -200));
        Player.Wait(2);
        // Nine items with three in the panel end at the page that begins with 9 - 3 = 6. Slots 100
        // apart around the middle put the top one at 100.
        Assert.Equal(new Vector2(0, 100), PlaceOf("6"));
    }

    /// <summary>They are narrower than their slots.</summary>
    void ShowCells(int count)
    {
        string cells = Times(count, i => $"<use template='drag_cell' name='{i}' width='180'/>");
        Show($"<use template='pager' width='600' count='3' cell='200' target='#Ear' message='Note'>{cells}</use>");
        Step(2);
        Heard.Clear();
    }
}

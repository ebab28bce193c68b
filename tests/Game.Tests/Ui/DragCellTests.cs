/*
 * Checks how a cell in a scrolling list tells a click, a long press and a drag apart, and when the
 * list may follow the finger. Twenty cells report to the ear, whose Heard keeps the messages in
 * order, and the tests work on the third cell. Hold puts the finger down and leaves it there; the
 * test then moves it, lifts it or takes the cell away. HasScrolled reads the place of the whole
 * list.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class DragCellTests : KitTest
{
    public DragCellTests() =>
        Show($"<use template='grid_list'>{Times(20, i => $"<use template='drag_cell' name='cell{i}' target='#Ear' carried='#.'/>")}</use>");

    static UIDragScrollViewEx Cell => The<UIDragScrollViewEx>("cell2");
    static bool HasScrolled => The<ScrollView>("View").Part.Y > .001f;

    /// <summary>
    /// A short touch ends with Press, or with Release if the cell does not tell clicks. A move of
    /// 100 scrolls the list when it comes at once, but not after 0.6 seconds, since the long press
    /// of 0.5 has begun by then. With longPressTime at -1 there is no long press, and the same rest
    /// still ends as a click.
    /// </summary>
    [Theory]
    [InlineData(true, .5f, 0, 0, "PrePress Press", false)]
    [InlineData(false, .5f, 0, 0, "PrePress Release", false)]
    [InlineData(true, .5f, 0, 100, "PrePress Release", true)]
    [InlineData(true, .5f, .6, 100, "PrePress LongPress LongRelease", false)]
    [InlineData(true, -1, .6, 0, "PrePress Press", false)]
    public void A_touch_is_told_by_what_it_was(bool tellsClicks, float longPress, double rest, float way, string told, bool scrolls)
    {
        (Cell.isClickDragReset, Cell.longPressTime) = (tellsClicks, longPress);
        var place = Hold(rest);
        Input.PushMove(place + new Vector2(0, way));
        // A press that has become a drag does not become a long one.
        Player.Wait(way > 0 ? .6 : 0);
        Input.PushUp(place + new Vector2(0, way));
        Step();
        Assert.Equal((told, scrolls), (string.Join(" ", Heard), HasScrolled));
    }

    [Fact]
    public void Far_enough_along_a_watched_axis_the_cell_follows_the_finger_on_its_own_axes()
    {
        (Cell.dragDistance, Cell.DragTargetMoveDimension) = (new Vector2(.2f, 0), new Vector2(1, 0));
        var before = PlaceOf("cell2");
        // A drag of 60 stays below the distance and ends as a plain Release; one of 200 exceeds
        // it. The cell then moves along X and keeps its Y, as the move dimension is 1 and 0.
        Player.Drag("cell2", new Vector2(60, 0));
        Assert.Equal(["PrePress", "Release"], Heard);
        Heard.Clear();
        Player.Drag("cell2", new Vector2(200, 0));
        Assert.Equal(["PrePress", "DragPress", "LongRelease"], Heard);
        Assert.Equal(before with { X = 200 }, PlaceOf("cell2"));
    }

    [Fact]
    public void A_silent_cell_still_holds_the_list_during_a_long_press()
    {
        // Sending is switched off, but the long press still blocks both the drag and the wheel.
        // After resetLong the same finger, never lifted, can scroll.
        Cell.EventEnable = false;
        var place = Hold(.6);
        Input.PushMove(place + new Vector2(0, 100));
        Input.PushWheel(-3);
        Step(5);
        Assert.Equal((0, false), (Heard.Count, HasScrolled));
        Cell.resetLong();
        Input.PushMove(place + new Vector2(0, 150));
        Step();
        Assert.True(HasScrolled);
    }

    [Fact]
    public void A_second_finger_begins_nothing_and_a_lost_focus_is_no_click()
    {
        // Another finger is already down beside the cell, so the one that Hold puts on it starts
        // neither a press nor a long press. Losing the focus then ends the touch with Release, not
        // Press.
        Input.PushDown(Vector2.One, touch: 1);
        Hold(.6);
        Assert.Empty(Heard);
        Input.PushFocus(false);
        Step();
        Assert.Equal(["Release"], Heard);
    }

    [Fact]
    public void A_cell_that_goes_under_the_finger_lets_the_list_go()
    {
        // The list is pulled down by 120 and its cell destroyed with the finger still on it. If
        // the press were not ended with the cell, the list would stay where it was pulled.
        Input.PushMove(Hold(0) + new Vector2(0, -120));
        Step();
        Cell.Owner.DestroyNow();
        Player.Wait(2);
        Assert.Equal(119, PlaceOf("cell0").Y);
    }

    [Fact]
    public void A_target_that_does_not_listen_is_named_in_the_log()
    {
        Cell.m_MessageTarget = SceneObject.Find("View");
        // PrePress is sent as soon as the finger goes down, so no time has to pass; the log names
        // the target and the message it does not know.
        Hold(0);
        ExpectLog("View hears \"OnPrePressItem\"");
    }

    /// <summary>
    /// The step delivers the press before the waiting begins, so the seconds count from a touch
    /// that the cell has noticed. The finger stays down, and the place is returned for the moves
    /// that follow.
    /// </summary>
    Vector2 Hold(double seconds)
    {
        var place = Player.PlaceOf("cell2");
        Input.PushDown(place);
        Step();
        Player.Wait(seconds);
        return place;
    }
}

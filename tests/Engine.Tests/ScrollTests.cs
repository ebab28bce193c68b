/*
 * Drives a scrolling list, its bar, springs and a grid with a simulated pointer and clock, then
 * reads the outcome from positions. The constructor builds a clipping panel of 200 by 300 with a
 * ScrollView on it and fills a one-column Grid with ten cells of 200 by 100, so the content is
 * 1000 high and can travel 700. The tests let frames pass with Step or Player.Wait between an
 * action and the look at its result.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ScrollTests : WidgetTest
{
    readonly Panel panel;
    readonly ScrollView view;
    readonly Grid grid;
    readonly List<string> clicked = [];

    public ScrollTests()
    {
        panel = Add("list").Add<Panel>(panel => (panel.Clips, panel.ClipSize) = (true, new Vector2(200, 300)));
        view = panel.Owner.Add<ScrollView>();
        grid = Add("grid", parent: panel.Owner).Add<Grid>(grid => (grid.CellWidth, grid.CellHeight, grid.MaxPerLine) = (200, 100, 1));
        Fill(10);
    }

    /// <summary>
    /// A count of -1 adds no cell and leaves just the placing and the return to the top, which the
    /// bar test makes use of.
    /// </summary>
    void Fill(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var cell = Add($"cell{i}", parent: grid.Owner);
            cell.Add<Sprite>(sprite => (sprite.Width, sprite.Height) = (200, 100));
            cell.Add<Button>().Clicked = () => clicked.Add(cell.Name);
        }
        grid.Place();
        view.Reset();
    }

    /// <summary>How far the content has been moved up.</summary>
    float Scrolled => grid.Owner.Position.Y * 320 - 100;

    [Fact]
    public void It_starts_at_the_top_and_scrolls_by_drag_wheel_and_code()
    {
        Step();
        // At rest the centre of cell0 lies 300 / 2 - 100 / 2 = 100 above the middle of the panel;
        // that is the 100 which Scrolled takes off.
        Assert.Equal(0, Scrolled, 1);
        Assert.Equal("cell0", Pointer.Topmost(new Vector2(568, 400))!.Owner.Name);
        bool ended = false;
        view.DragEnded = () => ended = true;
        Player.Drag("cell1", new Vector2(0, 120));
        Assert.True(ended);
        // The drag began on the button of cell1, yet must not count as a click on it.
        Assert.Empty(clicked);
        Assert.True(Scrolled > 119);
        float thrown = Scrolled;
        Player.Wait(3);
        Assert.True(Scrolled > thrown + 20, "It glides on");
        Assert.False(view.IsMoving);
        float resting = Scrolled;
        Player.Wheel("list", -1);
        Player.Wait(1);
        Assert.Equal(resting + 60, Scrolled, 1);
        view.MoveTo(new Vector2(0, 1));
        Step();
        // The end is the height of the content less that of the window: 1000 - 300.
        Assert.Equal(700, Scrolled, 1);
        Player.Tap("cell9");
        Assert.Equal("cell9", Assert.Single(clicked));
        view.Reset();
        Step();
        Assert.Equal(0, Scrolled, 1);
    }

    [Fact]
    public void Beyond_its_end_the_content_follows_reluctantly_and_springs_back()
    {
        Step();
        Player.Drag(new Vector2(568, 330), new Vector2(0, -100));
        // The pointer went down by 100 from the very top, but the content gives way by only 20 to
        // 60.
        Assert.InRange(Scrolled, -60, -20);
        Player.Wait(1.5);
        Assert.Equal(0, Scrolled, 1);
        // Content that fits lies still at its beginning.
        foreach (var cell in grid.Owner.Children.Skip(2).ToArray())
            cell.DestroyNow();
        Player.Drag(new Vector2(568, 330), new Vector2(0, 100));
        Player.Wait(1.5);
        Assert.Equal(0, Scrolled, 1);
    }

    [Fact]
    public void The_bar_shows_the_seen_part_and_can_be_dragged()
    {
        var thumb = Add("thumb", parent: Add("bar", 120)).Add<Sprite>();
        var bed = thumb.Owner.Parent!.Add<Sprite>(bed => (bed.Width, bed.Height) = (12, 300));
        view.VerticalBar = bed.Owner.Add<ScrollBar>(bar => bar.Thumb = thumb);
        Step(2);
        // The window shows 300 of 1000, so the thumb takes 0.3 of the 300 high bed. Resting at the
        // top, its centre is (300 - 90) / 2 = 105 above the middle.
        Assert.Equal(90, thumb.Height, 1);
        Assert.Equal(105, thumb.Owner.LocalPosition.Y, 1);
        // The thumb's centre is at 568 + 120 and 320 + 105. Its whole way is 300 - 90 = 210, which
        // must carry the content over its whole 700.
        Player.Drag(new Vector2(688, 425), new Vector2(0, -210));
        Step();
        Assert.Equal(700, Scrolled, 0);
        Fill(-1);
        foreach (var cell in grid.Owner.Children.Skip(2).ToArray())
            cell.DestroyNow();
        Player.Wait(1);
        // Two cells are 200 high and fit into the window, so there is nothing to scroll and the
        // bar fades out.
        Assert.Equal(0, bed.Alpha);
    }

    /// <summary>
    /// Each callback adds a different power of ten, so the sum tells which of them ran and how
    /// often.
    /// </summary>
    [Fact]
    public void A_spring_tells_its_end_exactly_once_and_later()
    {
        int ended = 0;
        Step();
        var box = Add("box");
        Spring.Move(box, Vector3.Zero, ended: () => ended++);
        Assert.Equal(0, ended);
        Step(3);
        Assert.Equal(1, ended);
        Spring.Move(box, new Vector3(50, 0, 0), ended: () => ended += 10);
        // This move takes the place of the one to 50. Both ends are still told, 1 + 10 + 100 =
        // 111, but not within this call.
        Spring.Move(box, new Vector3(90, 0, 0), ended: () => ended += 100);
        Assert.Equal(1, ended);
        Player.Wait(2);
        Assert.Equal((111, 90), (ended, (int)MathF.Round(box.LocalPosition.X)));
        Spring.Move(box, Vector3.Zero, ended: () => ended += 1000);
        Step();
        // Switching the object off in the middle of the way must not swallow the end.
        box.Active = false;
        Step(2);
        Assert.Equal(1111, ended);
        // Asked for while a scene is being made, by one that is not even active.
        SceneFiles.Offer("scenes/Next.xml", """<scene><object name="next"><Mover/></object></scene>""");
        Scenes.LoadAdditive("Next");
        Step();
        Assert.Null(Mover.Ended);
        Step();
        // The end came in just this second frame, not while the scene was being made nor in the
        // first.
        Assert.Equal(Clock.Frame, Mover.Ended);
        // A panel scrolls: its window stays where it is.
        Spring.Move(panel.Owner, new Vector3(0, 200, 0));
        Player.Wait(2);
        Assert.Equal(200, panel.Owner.LocalPosition.Y, 0);
        // The clip centre moves against the panel by the same 200, so the two cancel out.
        Assert.Equal(-200, panel.ClipCentre.Y, 0);
    }

    class Mover : Component
    {
        /// <summary>
        /// Static because the scene loader creates the Mover and the test holds no reference to it.
        /// </summary>
        public static int? Ended;

        protected override void OnCreated()
        {
            Ended = null;
            Spring.Move(new SceneObject("idle", Owner) { Active = false }, Vector3.One, ended: () => Ended = Clock.Frame);
        }
    }

    [Fact]
    public void A_grid_places_its_active_children_in_rows()
    {
        var box = Add("box");
        foreach (string name in (string[])["a", "b", "c", "d"])
            Add(name, parent: box);
        box.Children[1].Active = false;
        box.Add<Grid>(grid => (grid.MaxPerLine, grid.CellWidth, grid.CellHeight) = (2, 10, 20));
        Step();
        // The inactive b leaves no gap: c takes the second place of the first row, and d starts
        // the next one, 20 lower.
        Assert.Equal("a 0,0 c 10,0 d 0,-20", string.Join(" ", box.Children.Where(cell => cell.Active)
            .Select(cell => $"{cell.Name} {cell.LocalPosition.X:0},{cell.LocalPosition.Y:0}")));
    }
}

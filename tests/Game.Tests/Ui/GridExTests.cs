/*
 * Checks where UIGridEx puts its children: by fixed cells or by their own sizes, in lines, sorted
 * or not, at once or with a spring. The constructor makes one grid with cells of 100 by 50 for all
 * tests; each sets its options, adds named children and lets a step or Reposition lay them out.
 * Places then gives the positions in the order of the children, which is the order of adding and
 * not that of the cells.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class GridExTests : HeadlessTest
{
    readonly UIGridEx grid;

    public GridExTests() => grid = new SceneObject("grid").Add<UIGridEx>(grid => (grid.cellWidth, grid.cellHeight) = (100, 50));

    /// <summary>
    /// Adding 0 turns a negative zero into a plain one, which would otherwise be written as -0 and
    /// spoil the comparison.
    /// </summary>
    string Places => string.Join(" ",
        grid.Owner.Children.Select(item => FormattableString.Invariant($"{item.LocalPosition.X + 0},{item.LocalPosition.Y + 0}")));

    [Theory]
    [InlineData(UIGridEx.Arrangement.Horizontal, 3, 0, 0, "0,0 100,0 200,0 0,-50")]
    [InlineData(UIGridEx.Arrangement.Horizontal, 0, 0, 0, "0,0 100,0 200,0 300,0")]
    [InlineData(UIGridEx.Arrangement.Vertical, 3, 0, 0, "0,0 0,-50 0,-100 100,0")]
    [InlineData(UIGridEx.Arrangement.Horizontal, 3, 2, 1, "200,-50 0,-100 100,-100 200,-100")]
    public void Cells_fill_lines_from_where_the_next_layout_is_to_begin(UIGridEx.Arrangement way, int perLine, int place, int line, string places)
    {
        (grid.arrangement, grid.maxPerLine, grid.m_repositionOffsetX, grid.m_repositionOffsetY) = (way, perLine, place, line);
        Add("d", "c", "b", "a");
        Step();
        Assert.Equal((places, 0, 0), (Places, grid.m_repositionOffsetX, grid.m_repositionOffsetY));
    }

    /// <summary>
    /// Reposition does nothing before the start; the step then sorts c, a, b to 200, 0 and 100.
    /// With a hidden, b moves from 100 to 0 and is seen on the way there, while a stays where it
    /// was. Two requests before one step make one layout, hence 2 in all.
    /// </summary>
    [Fact]
    public void The_first_layout_waits_for_the_start_and_jumps_and_later_ones_come_once_and_spring()
    {
        int layouts = 0;
        (grid.sorted, grid.animateSmoothly, grid.onReposition) = (true, true, () => layouts++);
        Add("c", "a", "b");
        grid.Reposition();
        Assert.Equal(0, layouts);
        Step();
        Assert.Equal("200,0 0,0 100,0", Places);
        grid.Owner.Child("a")!.Active = false;
        grid.repositionNow = true;
        grid.repositionNow = true;
        Step(2);
        Assert.InRange(grid.Owner.Child("b")!.LocalPosition.X, 1, 99);
        Step(60);
        Assert.Equal((2, "100,0 0,0 0,0"), (layouts, Places));
    }

    /// <summary>
    /// A hidden grid does not wait for its start. As hideInactive is off, the hidden first item
    /// keeps its cell and the second stays at 100.
    /// </summary>
    [Fact]
    public void A_hidden_grid_is_laid_out_at_once_and_may_keep_cells_for_hidden_items()
    {
        Add("a", "b");
        (grid.Owner.Active, grid.Owner.Children[0].Active, grid.hideInactive) = (false, false, false);
        grid.Reposition();
        Assert.Equal("0,0 100,0", Places);
    }

    /// <summary>
    /// With centred items of 100 and 60 and a margin of 10, the second centre lies at 100 + 10 + 30
    /// = 140; downwards the margin is 4, which gives 134. From the left, 99.5 + 10 comes out as the
    /// whole number 109.
    /// </summary>
    [Theory]
    [InlineData(UIGridEx.Arrangement.Horizontal, Pivot.Centre, 100, "50,0 140,0")]
    [InlineData(UIGridEx.Arrangement.Horizontal, Pivot.Left, 99.5f, "0,0 109,0")]
    [InlineData(UIGridEx.Arrangement.Vertical, Pivot.Centre, 100, "0,-50 0,-134")]
    [InlineData(UIGridEx.Arrangement.Vertical, Pivot.Top, 100, "0,0 0,-104")]
    public void Items_of_their_own_size_lie_edge_to_edge_however_often_they_are_laid_out(UIGridEx.Arrangement way, Pivot pivot, float first, string places)
    {
        (grid.arrangement, grid.sorted, grid.isfrexCellSize, grid.frexCellMarginH, grid.frexCellMarginV) = (way, true, true, 10, 4);
        // In a window that is about to open.
        grid.Owner.LocalScale = Vector3.Zero;
        foreach (var (item, size) in Add("a", "b").Zip([first, 60]))
        {
            new SceneObject("picture", item).Add<Sprite>(sprite => (sprite.Width, sprite.Height, sprite.Pivot) = (size, size, pivot));
            new SceneObject("size", item).Add<UIGridExCellSize>();
        }
        Step();
        // The step has already laid the items out once. A second layout must give the same places,
        // so measuring may not depend on where the first one left them. The size kept for b
        // includes the margins: 60 + 10 by 60 + 4.
        grid.Reposition();
        Assert.Equal((places, new Vector2(70, 64)), (Places, grid.Owner.Children[1].GetBelow<UIGridExCellSize>()!.m_size));
    }

    /// <summary>
    /// The clip is 220 wide around 0, so it ends at 110. The item at 100 reaches beyond it, and a
    /// shift of 40 to the left brings an edge at 150 back to that border.
    /// </summary>
    [Fact]
    public void A_grid_that_sticks_out_of_its_panel_is_moved_into_it()
    {
        var panel = new SceneObject("panel").Add<Panel>(panel => (panel.Clips, panel.ClipSize) = (true, new Vector2(220, 300)));
        grid.Owner.SetParent(panel.Owner);
        grid.keepWithinPanel = true;
        Add("a", "b").ForEach(item => item.Add<Sprite>());
        Step();
        Assert.Equal(new Vector3(-40, 0, 0), grid.Owner.LocalPosition);
    }

    [Fact]
    public void The_card_list_s_grid_goes_by_the_cards_ids_while_no_order_is_chosen()
    {
        Add("2b", "0f", "1a");
        // Switched off so that the places come from UIGridSortEx alone. It puts 0f, 1a and 2b in
        // rising order, 200 apart, whatever the grid's own cell width of 100 says.
        grid.Enabled = false;
        grid.Owner.Add<UIGridSortEx>().PlaceNow();
        Assert.Equal("400,0 0,0 200,0", Places);
    }

    List<SceneObject> Add(params string[] names) => [.. names.Select(name => new SceneObject(name, grid.Owner))];
}

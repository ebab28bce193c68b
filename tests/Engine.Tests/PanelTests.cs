/*
 * Checks how widgets are drawn: their order across panels, the alpha and clipping they inherit,
 * the quads a sprite turns into, who keeps a texture in memory, and what a frame allocates. For
 * order, Mark puts Marker widgets into the tree that all write into one shared list, and Drawn
 * empties that list, runs the renderer and joins the names, so an expected string is the order of
 * drawing. The sprite and texture tests go round the renderer and call Draw on the widget with a
 * QuadList of their own.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class PanelTests : WidgetTest
{
    readonly List<string> drawn = [];

    /// <summary>
    /// Replaces the marker's own list with the shared one, so that the names of different markers
    /// stand in one sequence.
    /// </summary>
    Marker Mark(string name, SceneObject parent, int depth = 0) =>
        Add(name, parent: parent).Add<Marker>(marker => (marker.Drawn, marker.Depth) = (drawn, depth));

    string Drawn()
    {
        // Without this the names of the pass before would stand in front of the new ones.
        drawn.Clear();
        Renderer.Draw();
        return string.Join(" ", drawn);
    }

    [Fact]
    public void Widgets_are_drawn_by_panel_and_depth_and_follow_the_tree()
    {
        var low = Add("low").Add<Panel>();
        var high = Add("high").Add<Panel>();
        var inner = Add("inner", parent: high.Owner).Add<Panel>();
        low.Depth = 1;
        high.Depth = 5;
        Mark("a", high.Owner);
        var b = Mark("b", high.Owner, depth: -1);
        var c = Mark("c", low.Owner);
        Mark("d", inner.Owner); // no depth of its own, and still not below the panel that holds it
        // c comes first because its panel has depth 1 against 5; within high, b at -1 goes before
        // a at 0, and the nested panel's d follows.
        Assert.Equal("c b a d", Drawn());
        b.Depth = 1;
        c.Owner.SetParent(high.Owner);
        // a and c now share depth 0 in the same panel, and a keeps its place before c; b has moved
        // to 1.
        Assert.Equal("a c b d", Drawn());
        Assert.Same(high, c.Panel);
        c.Enabled = false;
        c.Enabled = true;
        // This takes away the panel but leaves its object, so d falls to the next panel above,
        // high, and is sorted there at depth 0, before b at 1.
        inner.DestroyNow();
        Assert.Equal("a c d b", Drawn());
        // A panel on the widget's own object counts as its panel, so c leaves high without being
        // moved.
        var late = c.Owner.Add<Panel>();
        Assert.Same(late, c.Panel);
        Assert.Equal("a d b c", Drawn());
    }

    [Fact]
    public void Alpha_and_clipping_pass_down_and_what_is_outside_is_not_drawn()
    {
        var outer = Add("outer", 100).Add<Panel>();
        (outer.Clips, outer.ClipSize, outer.Alpha) = (true, new Vector2(100, 100), 0.5f);
        var inner = Add("inner", 20, parent: outer.Owner).Add<Panel>();
        (inner.Clips, inner.ClipSize, inner.Alpha) = (true, new Vector2(100, 60), 0.5f);
        Mark("in", inner.Owner);
        // It lies at x = 100 + 20 + 150 = 270, beyond the right edge of the clip at 150.
        Mark("out", inner.Owner).Owner.LocalPosition = new Vector3(150, 0, 0);
        Assert.Equal("in", Drawn());
        Assert.Equal(0.25f, inner.TotalAlpha);
        Assert.True(inner.GetClip(out var centre, out var size, out _));
        // Outer clips x from 50 to 150 and inner, standing at 120, from 70 to 170. What they share
        // is 70 to 150: 80 wide with its centre at 110, which is -10 as seen from inner. In height
        // the smaller 60 wins.
        Assert.Equal((new Vector2(-10, 0), new Vector2(80, 60)), (Round(centre), Round(size)));
        // Nothing is set on inner here: the zero reaches its widgets through the product of the
        // alphas.
        outer.Alpha = 0;
        Assert.Equal("", Drawn());
    }

    [Fact]
    public void Sprites_become_the_quads_that_their_picture_needs()
    {
        AddPicture("plain");
        // The margin of 4 moves the right edge from 50 to 54, but the fill is measured without it:
        // a quarter of the 100 from -50 ends at -25. That cut crosses the middle column, so two of
        // three columns remain, with three quads each.
        AddPicture("framed", border: new Vector4(10, 5, 10, 5), margin: 4);
        (string Picture, float Fill, FillWay Way, int Quads, float Right)[] cases =
        [
            ("", 1, default, 0, 0),
            ("plain", 1, default, 1, 50),
            ("plain", 0.5f, FillWay.FromLeft, 1, 0),
            ("plain", 0.5f, FillWay.FromBottom, 1, 50),
            ("plain", 0, default, 0, 0),
            ("framed", 1, default, 9, 54),
            ("framed", 0.25f, FillWay.FromLeft, 6, -25),
        ];
        foreach (var (picture, fill, way, count, right) in cases)
        {
            var sprite = Add("sprite").Add<Sprite>(sprite => (sprite.Picture, sprite.Fill, sprite.FillWay) = (picture, fill, way));
            var quads = new QuadList();
            sprite.Draw(quads);
            // The inputs are repeated on both sides so that a failure shows which case it was.
            Assert.Equal((picture, fill, way, count), (picture, fill, way, quads.Count));
            // Max throws on an empty sequence, so cases without quads stop here.
            if (count > 0)
                Assert.Equal(right, quads.Vertices.ToArray().Max(vertex => vertex.Position.X), 3);
        }
    }

    [Fact]
    public void A_picture_that_is_freed_draws_nothing_and_a_widget_gives_back_what_it_shows()
    {
        var texture = new Texture("card", 4, 4, []);
        var widget = Add("card").Add<TextureWidget>(widget => widget.Texture = texture);
        // Gives up the hold of the test itself; from here on the widget alone keeps the texture.
        texture.Release();
        Assert.False(texture.IsFreed);
        var copy = widget.Owner.Copy(Root);
        // A copy that is switched off still holds the texture, so the first widget's end does not
        // free it.
        copy.Active = false;
        widget.Owner.DestroyNow();
        Assert.False(texture.IsFreed);
        copy.DestroyNow();
        Assert.True(texture.IsFreed);
        // Showing a texture that is already freed must neither fail nor give any quads.
        var late = Add("late").Add<TextureWidget>(widget => widget.Texture = texture);
        var quads = new QuadList();
        late.Draw(quads);
        Assert.Equal(0, quads.Count);
    }

    [Fact]
    public void A_screen_below_a_moving_pointer_allocates_nothing()
    {
        AddPicture("framed", border: new Vector4(10, 5, 10, 5));
        var list = Add("list").Add<Panel>(panel => panel.Clips = true);
        list.Owner.Add<ScrollView>();
        for (int i = 0; i < 50; i++)
            Add("button", y: i * -30, parent: list.Owner).Add<Sprite>(sprite => sprite.Picture = "framed").Owner.Add<Button>();
        // The first frames may allocate while lists grow and code runs for the first time, so they
        // stay outside the measurement.
        Frames(100);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static void Frames(int count)
        {
            for (int i = 0; i < count; i++)
            {
                // x runs through nine neighbouring values, so that the pointer really moves in
                // each frame and the search for what lies below it is part of the measurement.
                Input.PushMove(new Vector2(568 + i % 9, 320));
                Step();
                Renderer.Draw();
            }
        }
    }

    /// <summary>
    /// Takes off the rounding noise of floats, since the tuples are compared exactly.
    /// </summary>
    static Vector2 Round(Vector2 value) => new(MathF.Round(value.X, 2), MathF.Round(value.Y, 2));

    /// <summary>
    /// Draws no quads; it leaves its owner's name as a trace that the renderer has called it.
    /// </summary>
    class Marker : Widget
    {
        public List<string> Drawn = [];
        public override void Draw(QuadList quads) => Drawn.Add(Owner.Name);
    }
}

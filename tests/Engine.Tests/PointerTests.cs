/*
 * Checks which touch area the pointer meets and which events that area hears. Area makes one whose
 * callbacks write into a shared list; the tests then feed the pointer through Player or push raw
 * input, which Step works off. Heard returns the events in order and empties the list, so each
 * assertion covers what has happened since the one before. Pointer.Topmost is asked directly where
 * the place counts and not the events.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class PointerTests : WidgetTest
{
    readonly List<string> heard = [];

    TouchArea Area(string name, float x = 0, float y = 0, float size = 100, SceneObject? parent = null, int depth = 0)
    {
        var area = AddArea<TouchArea>(name, x, y, size, parent);
        area.Depth = depth;
        // The callbacks are plain delegates: a test that uses += keeps this record, one that
        // assigns with = switches it off for that event.
        area.Hovered = over => heard.Add($"{name} {(over ? "enter" : "leave")}");
        area.Pressed = down => heard.Add($"{name} {(down ? "press" : "release")}");
        area.Clicked = () => heard.Add($"{name} click");
        return area;
    }

    string Heard()
    {
        string all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void The_topmost_area_gets_the_pointer_and_swallows_it()
    {
        Area("low");
        Area("high", depth: 3);
        Area("late", depth: 3);
        Step();
        Player.Tap("late");
        // high and late share depth 3, and the one made later wins. Neither low nor high hears
        // anything, not even the hovering.
        Assert.Equal("late enter, late leave, late press, late release, late click, late enter", Heard());
        // A panel goes before its widgets' depths, a camera before everything.
        Add("panel").Add<Panel>().Depth = 1;
        Area("inPanel", parent: SceneObject.Find("panel"), depth: -9);
        Assert.Equal("inPanel", Pointer.Topmost(new Vector2(568, 320))!.Owner.Name);
        // The panel's layer counts: copies of templates bring their own.
        Root.Layer = 3;
        SceneObject.Find("panel")!.Layer = 3;
        Camera.Mask = 1 << 3;
        Assert.Equal("inPanel", Pointer.Topmost(new Vector2(568, 320))!.Owner.Name);
        // Bit 5 fits the blocker's layer, which the main camera leaves out with its mask for layer
        // 3, so the blocker can be met through this camera alone.
        AddCamera("front", 70, mask: 1 << 5);
        new SceneObject("blocker") { Layer = 5 }.Add<TouchArea>().Size = new Vector2(4);
        Assert.Equal("blocker", Pointer.Topmost(new Vector2(1, 1))!.Owner.Name);
    }

    [Fact]
    public void A_covered_or_disabled_area_gets_nothing()
    {
        var area = Area("area");
        Step();
        area.Enabled = false;
        Player.TapAt(new Vector2(568, 320));
        area.Enabled = true;
        // Switched off under the finger: the press ends, and no click follows.
        area.Pressed += down =>
        {
            if (down)
                area.Enabled = false;
        };
        Player.TapAt(new Vector2(568, 320));
        // Two taps, but one press: the area heard nothing of the first, which came while it was
        // disabled.
        Assert.Equal("area enter, area leave, area press, area release", Heard());
        area.Enabled = true;
        // The cover appears while the finger is down, so the release no longer meets the area and
        // makes no click.
        area.Pressed = _ => AddArea<TouchArea>("cover", size: 4000);
        Player.TapAt(new Vector2(568, 320));
        Assert.DoesNotContain("click", Heard());
        // A tap by name insists on reaching its target and names what is in the way, whereas TapAt
        // takes whatever lies at the point.
        var fault = Assert.Throws<PlayFault>(() => Player.Tap("area"));
        Assert.Contains("root/cover lies over it", fault.Message);
    }

    [Fact]
    public void Clicks_come_one_at_a_time_and_look_again_before_the_next()
    {
        var first = Area("first", x: -200);
        Area("second", x: 200);
        Step();
        first.Clicked += () => AddArea<TouchArea>("dialog", size: 4000);
        Vector2 left = new(368, 320), right = new(768, 320);
        // Both fingers go down and up before the one Step, so the two clicks fall due in the same
        // frame. The first opens the dialog over everything, and the second finger then ends with
        // a release and no click.
        Input.PushDown(left, 1);
        Input.PushDown(right, 2);
        Input.PushUp(left, 1);
        Input.PushUp(right, 2);
        Step();
        Assert.Equal("first press, second press, first release, first click, second release", Heard());
    }

    [Fact]
    public void A_drag_takes_the_click()
    {
        var area = Area("area", size: 300);
        var moved = Vector2.Zero;
        Step();
        area.Dragged = delta => moved += delta;
        area.DragEnded = () => heard.Add("end");
        Player.Drag("area", new Vector2(60, 30));
        // The sum has to be the whole way, so no part of it may get lost before the movement
        // counts as a drag.
        Assert.Equal(new Vector2(60, 30), moved);
        // The drag ends before the release, and no click stands between the release and the next
        // enter.
        Assert.EndsWith("area press, end, area release, area enter", Heard());
    }

    [Fact]
    public void A_tap_in_the_first_frame_of_a_scene_meets_only_what_has_started()
    {
        SceneFiles.Offer("scenes/Next.xml", """<scene><object name="next"><TouchArea size="9999,9999"/><StartedFirst/></object></scene>""");
        var old = Area("old", size: 9999);
        Step();
        // This press belongs to the old scene; its release is pushed after the load was asked for,
        // and must not click the old area.
        Input.PushDown(new Vector2(5, 5));
        Step();
        Scenes.Load("Next");
        Input.PushUp(new Vector2(5, 5));
        // A full tap that waits in the queue when the new scene arrives, before its components
        // have started.
        Input.PushDown(new Vector2(5, 5));
        Input.PushUp(new Vector2(5, 5));
        old.Clicked = () => Assert.Fail("the old scene is gone");
        var camera = AddCamera("eye", 1);
        // The load destroys what does not survive, and without a camera the new area could not be
        // met.
        camera.Owner.Survive();
        Step(2);
        Assert.True(StartedFirst.Clicked);
    }

    [Fact]
    public void Clipping_panels_and_outlines_decide_what_is_inside()
    {
        var panel = Add("panel", 100).Add<Panel>();
        (panel.Clips, panel.ClipSize) = (true, new Vector2(50, 50));
        Area("clipped", parent: panel.Owner, size: 400);
        var pane = Area("pane", x: -200);
        pane.Outline = [new(-50, -50), new(50, -50), new(-50, 50)];
        Step();
        string? At(float x, float y) => Pointer.Topmost(new Vector2(568 + x, 320 + y)) is { } area ? area.Owner.Name : null;
        // The panel lets through x from 75 to 125, so 120 is inside and 130 outside, although the
        // area is 400 wide. The pane is a triangle: its own point (-30, -30) is in it, while (40,
        // 40) is beyond the slanted side, though inside the square. A miss is null and joins as an
        // empty string.
        Assert.Equal("clipped, , pane, ", string.Join(", ", At(120, 20), At(130, 0), At(-230, -30), At(-160, 40)));
        // What a panel hides completely cannot be touched either.
        panel.Alpha = 0;
        Assert.Null(At(120, 20));
    }

    class StartedFirst : Component
    {
        /// <summary>
        /// Static because the object is made from the scene file and the test holds no reference to
        /// it.
        /// </summary>
        public static bool Clicked;
        bool started;

        /// <summary>
        /// The lambda reads started when the click comes, not now, so Clicked tells whether the
        /// start came first.
        /// </summary>
        protected override void OnCreated() => Get<TouchArea>()!.Clicked = () => Clicked = started;
        protected override void OnStarted() => started = true;
    }
}

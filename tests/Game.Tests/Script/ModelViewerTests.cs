/*
 * Plays fingers, wheel and mouse button against the model viewer and checks where the model ends
 * up. Turning acts on the model itself, while tilt, nearness and shifting act on its parent, so
 * the two are checked on different objects. The viewer needs a current camera and must be enabled
 * for the named model, which the constructor does by command before any input.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class ModelViewerTests : StageTest
{
    readonly SceneObject model, root;

    public ModelViewerTests()
    {
        model = Enter("nagi");
        root = model.Parent!;
        Play("{ command: 'camera', name: 'full' }", "{ command: 'setModelViewEnabled', name: 'nagi', enabled: true }");
    }

    /// <summary>Fingers that each go their way in every one of so many frames.</summary>
    static void Stroke(int frames, params Vector2[] ways)
    {
        // Frame 0 presses, the next ones move, and the extra last one releases a further step
        // along. The fingers start 300 apart and have ids from 1.
        for (int frame = 0; frame <= frames + 1; frame++)
        {
            for (int i = 0; i < ways.Length; i++)
            {
                Action<Vector2, int> push = frame == 0 ? Input.PushDown : frame <= frames ? Input.PushMove : Input.PushUp;
                push(new Vector2(400 + 300 * i, 300) + ways[i] * frame, i + 1);
            }
            Step();
        }
    }

    /// <summary>
    /// Twelve moves of 6 make 72, which turn the model by 30 degrees; with rot_spd 50 the same
    /// stroke gives 50 * 72 / 60 = 60, from 330 to 270. The rolled camera needs the stroke along y
    /// for the same turn.
    /// </summary>
    [Theory]
    [InlineData(0, 6, 0)]
    [InlineData(270, 0, 6)]
    public void One_finger_turns_across_the_picture_however_the_camera_lies(float roll, float x, float y)
    {
        ADVCmds.curCam!.Owner.Angles = new Vector3(0, 0, roll);
        Stroke(12, new Vector2(x, y));
        Assert.Equal(330, model.LocalAngles.Y, tolerance: .1);
        Play("{ command: 'setModelViewControlParam', name: 'nagi', rot_spd: 50 }");
        Stroke(12, new Vector2(x, y));
        Assert.Equal(270, model.LocalAngles.Y, tolerance: .1);
        Play("{ command: 'setModelViewEnabled', name: 'nagi', enabled: false }");
        Stroke(12, new Vector2(x, y));
        Assert.Equal(270, model.LocalAngles.Y, tolerance: .1);
    }

    [Fact]
    public void Tilt_and_nearness_keep_their_limits_until_all_is_reset()
    {
        Stroke(20, new Vector2(0, -10));
        Assert.Equal(30, root.Angles.X, tolerance: .1);
        Stroke(1, new(-10, 0), new(10, 0));
        // The gap between the fingers grows by 20, which gives .01 in the first frame. At that
        // pace 90 frames would bring less than 1, so later frames must count for more if the limit
        // of 2.5 is to be reached.
        Assert.Equal(.2 * 20 * .15 / 60, root.LocalPosition.Z, tolerance: .0001);
        Stroke(90, new(-10, 0), new(10, 0));
        Assert.Equal(2.5, root.LocalPosition.Z, tolerance: .001);
        // Two wheel steps take it back by half a unit.
        Input.PushWheel(-2);
        Step();
        Assert.Equal(2, root.LocalPosition.Z, tolerance: .001);
        Play("{ command: 'resetModelViewPos', name: 'nagi' }");
        Assert.Equal((Vector3.Zero, Quaternion.Identity), (root.LocalPosition, root.LocalRotation));
    }

    /// <summary>
    /// Ninety moves of 40 go far beyond the picture, so the limit decides. It holds a point on the
    /// body at the edge: the neck for one vertical way, 15 percent of the neck's height for the
    /// other, the root itself for sideways moves.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 0, 1)]
    [InlineData(0, -1, 0, 0, 0)]
    [InlineData(0, 0, -1, 1, 0)]
    [InlineData(0, 0, 1, .15f, 1)]
    [InlineData(270, 1, 0, 1, 1)]
    public void Two_fingers_move_it_but_not_out_of_the_picture(float roll, float x, float y, float partOfHeight, float edge)
    {
        var camera = ADVCmds.curCam!;
        camera.Owner.Angles = new Vector3(0, 0, roll);
        var way = new Vector2(x, y) * 40;
        Stroke(90, way, way);
        float neck = model.Get<Figure>()!.Node("neck")!.Position.Y - model.Position.Y;
        var seen = camera.WorldToViewport(root.Position + Vector3.UnitY * neck * partOfHeight);
        Assert.Equal(edge, x != 0 ? seen.X : seen.Y, tolerance: .005);
    }

    [Fact]
    public void The_right_button_moves_it_like_two_fingers()
    {
        Input.PushKey(Key.RightButton, true);
        Input.PushMove(new Vector2(60, 0));
        Step();
        // One frame of 60 gives .2 * 60 * .1 / 60 = .02 along x.
        AssertNear(new Vector3(.2f * 60 * .1f / 60, 0, 0), root.Position);
    }
}

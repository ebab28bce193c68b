/*
 * Checks what happens within one frame and at the end of the program: the order of hooks, posted
 * deliveries, input and tasks, the complaints about stuck screens and slow frames, and how long
 * unfinished work is waited for. Each test builds scene objects with the small components nested
 * here, moves time on with Step and compares what Recorder.Heard, Complaints or a field then
 * holds. Recorder.Heard and Screen.Watch are static, so the tests compare them only after
 * clearing, or by how much they grow.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Tests;

public class FrameTests : WidgetTest
{
    class Witness : Recorder
    {
        /// <summary>
        /// The TouchArea must already sit on the same object, which is why the test adds the area
        /// first.
        /// </summary>
        protected override void OnCreated() => Get<TouchArea>()!.Clicked = () => Note("click");

        protected override void OnStarted()
        {
            base.OnStarted();
            StartTask(Watch());
        }

        IEnumerator Watch()
        {
            yield return null;
            Note("task");
            yield return Wait.EndOfFrame;
            Note("end");
        }
    }

    [Fact]
    public void A_frame_goes_its_way_in_this_order()
    {
        var witness = AddArea<TouchArea>("witness").Owner.Add<Witness>();
        // The witness starts here and its task halts at the first yield, so that "task" and "end"
        // fall into the frame that is compared.
        Step();
        SceneFiles.Offer("scenes/More.xml", """<scene><object name="more"><Recorder mark="new "/></object></scene>""");
        Scenes.LoadAdditive("More");
        Inbox.Post(() => Recorder.Heard.Add("delivery"));
        Input.PushDown(new Vector2(568, 320));
        Input.PushUp(new Vector2(568, 320));
        // Destroy only marks the witness: it still gets its click, update and late hook, and
        // leaves at the very end of the frame.
        witness.Destroy();
        Recorder.Heard.Clear();
        Step();
        Assert.Equal("new created, new enabled, delivery, new started, click, update, new update, task, late, new late, end, disabled, destroyed",
            string.Join(", ", Recorder.Heard));
    }

    class Screen : Component
    {
        public static long Watch;

        public int Busy;

        protected override void OnUpdate() => Watch += Busy;
    }

    [Fact]
    public void A_screen_that_waits_too_long_says_what_for()
    {
        var (stuck, patient, quick, gone) = (AddScreen("stuck"), AddScreen("patient"), AddScreen("quick"), AddScreen("gone"));
        Log.Phase(stuck, "Loading", "the reply to \"quest\"");
        Log.Phase(patient, DayOfWeek.Friday); // the player may take his time
        Log.Phase(quick, "Loading", "a picture");
        Log.Phase(gone, "Loading", "a picture");
        Step(19, 1);
        Log.Phase(quick, "Shown", "its end");
        gone.Owner.Active = false;
        Assert.Empty(Complaints);
        // The stuck screen passes 20 s on the way to 29 s and is reported once. The quick one
        // began a new phase at 19 s and has waited only 10 s.
        Step(10, 1);
        Assert.Equal("Screen on stuck has been in the phase Loading for 20 s: it still waits for the reply to \"quest\"", Assert.Single(Complaints));
        ExpectLog("stuck");
    }

    [Fact]
    public void A_slow_frame_names_its_culprit()
    {
        AddScreen("quick");
        AddScreen("slow").Busy = 80;
        AddScreen("busy").Busy = 20;
        (SlowFrame.Limit, SlowFrame.Watch) = (50, () => Screen.Watch);
        // The watch grows by 80 + 20 = 100 in this frame, beyond the limit of 50, without any real
        // time being spent.
        Step();
        (SlowFrame.Limit, SlowFrame.Watch) = (0, SlowFrame.SystemWatch);
        ExpectLog("for Screen on slow, OnUpdate");
    }

    class Saver : Component
    {
        public int FramesLeft;

        protected internal override bool IsFinishing => FramesLeft > 0;

        protected override void OnQuitting() => FramesLeft += 3;

        protected override void OnUpdate() => FramesLeft--;
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(2, 0, 0)]
    [InlineData(1000, 0, 603)] // it has to end some time
    [InlineData(2, 70, 2)] // after a crash nothing goes on
    public void The_program_ends_when_nothing_is_left_half_done(int underWay, int exitCode, int left)
    {
        var saver = new SceneObject("saver").Add<Saver>();
        saver.FramesLeft = underWay;
        World.ExitCode = exitCode;
        World.Quit();
        // Quitting adds 3 frames, so 2 becomes 5 and runs down to 0, while 1000 becomes 1003 and
        // is cut off after 400 updates at 603. With exit code 70 neither happens and 2 stays 2.
        World.Finish();
        Assert.Equal(left, saver.FramesLeft);
    }

    static Screen AddScreen(string name) => new SceneObject(name).Add<Screen>();
}

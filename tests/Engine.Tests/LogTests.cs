/*
 * Checks two complaints in the log: a screen that stays too long in a phase with a stated reason,
 * and a frame that takes longer than SlowFrame.Limit. Phases are aged by steps of one second of
 * game time, whereas the slow frame spends real time.
 */
namespace GlassTide.Tests;

public class LogTests : EngineTest
{
    class Screen : Component
    {
        public double Busy;

        protected override void OnUpdate()
        {
            // Spinning keeps the thread busy inside the hook, so the time counts towards this
            // component.
            if (Busy > 0)
                SpinWait.SpinUntil(static () => false, TimeSpan.FromSeconds(Busy));
        }
    }

    [Fact]
    public void A_screen_that_waits_too_long_says_what_for()
    {
        var (stuck, patient, quick, gone) = (Add("stuck"), Add("patient"), Add("quick"), Add("gone"));
        Log.Phase(stuck, "Loading", "the reply to \"quest\"");
        Log.Phase(patient, DayOfWeek.Friday); // the player may take his time
        Log.Phase(quick, "Loading", "a picture");
        Log.Phase(gone, "Loading", "a picture");
        Step(19, 1);
        Log.Phase(quick, "Shown", "its end");
        gone.Owner.Active = false;
        Assert.Empty(Complaints);
        // Only stuck reaches 20 s with a reason: patient gave none, quick changed its phase at 19
        // s and gone is inactive.
        Step(10, 1);
        Assert.Equal("Screen on stuck has been in the phase Loading for 20 s: it still waits for the reply to \"quest\"", Assert.Single(Complaints));
        ExpectLog("stuck");
    }

    [Fact]
    public void A_slow_frame_names_its_culprit()
    {
        Add("quick");
        Add("slow").Busy = 0.08;
        Add("busy").Busy = 0.02;
        // The limit is static and would outlast this test, hence the 0 after the step.
        SlowFrame.Limit = 50;
        Step();
        SlowFrame.Limit = 0;
        ExpectLog("for Screen on slow, OnUpdate");
    }

    static Screen Add(string name) => new SceneObject(name).Add<Screen>();
}

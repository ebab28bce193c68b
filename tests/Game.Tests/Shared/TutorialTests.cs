/*
 * Checks how the opening tutorial and the one-off lessons keep their place, against answers that
 * WireTest lets a test set or read back. Tutorial is static: Init takes the number of the last
 * saved step, Run starts the play, and SaveAndCheckNext closes the current step and moves on
 * through a callback. Init has to come first, and the current step is then read from GetProgress.
 * FinishStep wraps one such round and tells whether it needed any waiting.
 */
namespace GlassTide.Tests;

public class TutorialTests : WireTest
{
    /// <summary>
    /// The saved number need not be a step itself: 150 leads to 200, the next one above it. From
    /// 900 on no step is left, so the progress is null and the state is Finish instead of
    /// BootCheck.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(150, 200)]
    [InlineData(530, 600)]
    [InlineData(900, null)]
    [InlineData(1000, null)]
    public void It_goes_on_after_the_last_saved_step(int saved, int? next)
    {
        Assert.False(Tutorial.IsInitialized());
        Tutorial.Init(saved);
        Assert.True(Tutorial.IsInitialized());
        Assert.Equal((next, next == null ? Tutorial.State.Finish : Tutorial.State.BootCheck), (Tutorial.GetProgress()?.m_no, Tutorial.GetState()));
    }

    [Fact]
    public void Played_to_its_end_it_reports_the_save_points_and_passes_the_others_at_once()
    {
        // Before Run, finishing a step calls back at once and leaves the progress at 100, so
        // nothing is skipped by asking too early.
        Tutorial.Init(0);
        Assert.True(FinishStep());
        Assert.Equal((100, "tutorial/tutorial101.json"), (Tutorial.GetProgress()!.m_no, Tutorial.GetProgress()!.m_json2Path));

        Tutorial.Run();
        var passed = new List<int>();
        // The step is taken before FinishStep moves on, so a number is noted for the step that was
        // just closed. The loop ends when GetProgress becomes null.
        while (Tutorial.GetProgress() is { } step)
            if (FinishStep())
                passed.Add(step.m_no);
        Assert.Equal([300, 310, 320, 330, 340, 350, 500, 510, 520], passed);
        // These are the numbers that went out in requests. None of them is among the steps passed
        // at once, and 1000 follows the last step, 810, as the mark of the end.
        Assert.Equal("100 110 200 360 400 530 600 610 700 800 810 1000",
            string.Join(' ', Sent.Select(request => request.Body["params"]?.GetText("tutorial_seq")).OfType<string>()));
        Assert.Equal(Tutorial.State.Run, Tutorial.GetState());
    }

    [Fact]
    public void A_failed_report_is_told_and_the_next_step_comes_all_the_same()
    {
        Tutorial.Init(350);
        Tutorial.Run();
        // Saved at 350, the play stands at 360, whose report is answered with an error. The
        // callback and the move to 400 both wait until the message is closed with Button1.
        WillSay("{'status_code':9001,'behavior_code':0}");
        bool ended = false;
        Tutorial.SaveAndCheckNext(() => ended = true);
        Player.Wait(2);
        Assert.Equal((false, 360), (ended, Tutorial.GetProgress()!.m_no));
        Player.Tap("Button1");
        Player.StepUntil(() => ended, 1);
        Assert.Equal(400, Tutorial.GetProgress()!.m_no);
    }

    [Fact]
    public void A_lesson_is_given_until_it_is_saved_and_that_of_the_draw_needs_its_ticket()
    {
        Tutorial.Init(1000);
        // Keywords are matched with their case, so Cardsale finds nothing where cardsale does. The
        // gacha lesson stays null until the player's items hold the ticket.
        Assert.Null(Tutorial.GetSoloProgress("Cardsale"));
        Assert.Null(Tutorial.GetSoloProgress("gacha"));
        ParamWatcher.player = Json.Parse("""{"items":[{"mst_item_id":"gacha_initial_ticket","count":1}]}""");
        Assert.Equal(10100, Tutorial.GetSoloProgress("gacha")!.m_no);

        int? status = null;
        Tutorial.SaveSoloProgress(Tutorial.GetSoloProgress("cardsale")!.m_no, 0, code => status = code);
        Player.StepUntil(() => status == 0, 2);
        Assert.Null(Tutorial.GetSoloProgress("cardsale"));

        // No lesson has the number 123. The callback still comes, with 9999, but after the message
        // has been tapped away.
        Tutorial.SaveSoloProgress(123, 0, code => status = code);
        Player.Wait(1);
        Player.Tap("Button1");
        Player.StepUntil(() => status == 9999, 1);
    }

    [Fact]
    public void Without_an_instance_nobody_waits_for_it()
    {
        // With the instance gone, Init still counts as done and callbacks come at once, so callers
        // that wait for either are not held up.
        Tutorial.s_inst!.Owner.DestroyNow();
        Tutorial.Init(0);
        Assert.Equal((true, Tutorial.State.None, null), (Tutorial.IsInitialized(), Tutorial.GetState(), Tutorial.GetProgress()));
        Assert.True(FinishStep());
    }

    /// <returns>Whether it ended within the call.</returns>
    bool FinishStep()
    {
        bool ended = false;
        Tutorial.SaveAndCheckNext(() => ended = true);
        // Noted before any time passes, since the StepUntil below may also end the step. That wait
        // lets a reported step finish before the next call begins.
        bool atOnce = ended;
        Player.StepUntil(() => ended, 3);
        return atOnce;
    }
}

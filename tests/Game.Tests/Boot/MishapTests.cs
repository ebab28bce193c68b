/*
 * Makes one step between the title and home fail, lets the error window stand for a long while,
 * answers it and then plays on. Failures come from EndPoints.Refuse, or from files and directories
 * put where others have to be written. AnswerError waits for the window and presses its button,
 * TouchTitleAgain follows a restart, and PlayAtHome proves that home can really be used by leaving
 * the news and tapping another button.
 */
using static GlassTide.BootLoader2;

namespace GlassTide.Tests;

/// <summary>Whatever fails between the title and home is told in a window that can be answered, and the way goes on from there.</summary>
public class MishapTests : BootTest
{
    /// <summary>Seconds: longer than a loading screen waits before it comes, and than the log before it speaks of a hang.</summary>
    const double SlowReader = 25;

    [Theory]
    [InlineData("account")]
    [InlineData("login")]
    [InlineData("login check")]
    public void A_refused_step_of_the_login_is_told_and_the_start_begins_anew(string operation)
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        // Each case stops at the point where its own request is under way: the account, the login,
        // or the hub scene that checks the login.
        Player.StepUntil(() => operation switch
        {
            "account" => Boot.ph == Phase.CreatingAccount,
            "login" => Boot.ph == Phase.LoggingIn,
            _ => Scenes.Active.Name == MyPageV2Kicker.Scene,
        }, 20);
        // This player refuses before every step, so the request is caught in whichever frame it is
        // made. It stops as soon as the error shows, and later requests go through.
        new Player(() =>
        {
            EndPoints.s_inst!.Refuse();
            Step();
        }).StepUntil(ErrDlg.IsOpening, 2, "that an error is told");
        // The window is left open for 25 seconds, so that anything that would come up late and
        // cover it has time to do so.
        Player.Wait(SlowReader);
        AnswerError("予想外のエラー", 1);
        TouchTitleAgain();
        PlayAtHome();
    }

    [Fact]
    public void A_main_menu_that_fails_is_told_and_tried_again_by_way_of_the_hub()
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        Player.WaitFor(MyPageV2Kicker.Scene, 20);
        Player.StepUntil(static () => GameTask.Open.Any(task => task.Name == nameof(SceneLoader.DownloadScene)));
        // It is over within one call: only its complaint about the save lets anybody in between.
        File.WriteAllText(Path.Combine(Home, "savedata.data"), "damaged");
        // The damaged save makes the log speak in the middle of the call, and the handler uses
        // that moment to refuse. It is taken off again after three steps, or any later log line
        // would refuse something too.
        Action<LogLine> refuse = static _ => EndPoints.s_inst!.Refuse();
        Log.Written += refuse;
        Player.Step(3);
        Log.Written -= refuse;
        ExpectOnly("savedata.data");
        Player.Wait(SlowReader);
        AnswerError("予想外のエラー", 1);
        PlayAtHome();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_cache_that_cannot_be_written_asks_for_a_restart_or_another_try(int answer)
    {
        File.WriteAllText(Path.Combine(Home, "cache"), "in the folder's way");
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        Player.StepUntil(ErrDlg.IsOpening);
        Player.Wait(SlowReader);
        // The obstacle goes away before the answer, so both ways can succeed: 1 begins again at
        // the title, 2 tries again on the spot.
        File.Delete(Folders.Cache);
        ExpectOnly("could not be saved", "A download fail", "still waits");
        AnswerError("読み書きの許可", answer);
        if (answer == 1)
            TouchTitleAgain();
        PlayAtHome();
    }

    [Fact]
    public void A_folder_that_takes_nothing_more_does_not_keep_the_player_from_home()
    {
        Install();
        // Each directory occupies the temporary name of one file, so just these files cannot be
        // written, although the folder itself can.
        foreach (string file in (string[])["settings.json", "savedata.data", "playerdata.data", "ch_nagi01.bundle", "stage_home_night.bundle"])
            Directory.CreateDirectory(Path.Combine(Home, file + ".new"));
        LaunchToTitle(withRealHub: true);
        Touch();
        PlayAtHome();
        ExpectOnly("could not be saved", "cannot be made");
    }

    [Fact]
    public void A_page_that_cannot_be_copied_is_told_and_leaves_the_title_in_order()
    {
        File.WriteAllText(Path.Combine(Home, "web"), "in the folder's way");
        LaunchToTitle();
        Player.Tap("button_menu");
        Choose("news");
        AnswerError("読み込みに失敗", 1);
        ExpectOnly("cannot be made", "news.html");
        Player.Wait(.6);
        TouchAndCopy();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_restart_wins_over_a_screen_that_is_asked_for_in_the_same_frame(bool isFirst)
    {
        LaunchToTitle();
        Action[] wishes = [SceneLoader.GoHomeWithLogin, static () => Scenes.Load("GachaTop3")];
        // Joined delegates run in their order within one post, so both wishes fall into the same
        // frame. The title has to come in either order.
        Inbox.Post(isFirst ? wishes[0] + wishes[1] : wishes[1] + wishes[0]);
        TouchTitleAgain();
    }

    [Fact]
    public void A_question_that_is_left_standing_on_the_title_can_still_be_answered_at_the_news()
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        // Escape opens the question whether to quit, and it is left open on purpose while the game
        // goes on to home.
        Player.Press(Key.Escape);
        ReachHome();
        Answer("終了しますか", 1);
        Player.Wait(.6);
        Assert.Contains(Player.Touchable(), thing => thing.Name == "Page");
        PlayAtHome();
    }

    void AnswerError(string says, int button)
    {
        Player.StepUntil(ErrDlg.IsOpening, 5, "that an error is told");
        Assert.Contains(says, SceneObject.Find("Message")!.Get<Label>()!.Text);
        Choose($"Errors/Button{button}");
    }

    void TouchTitleAgain()
    {
        // The game may still be on the old title, as after the restart test. Without these steps
        // Reach could be content with that one.
        Player.Step(4);
        Reach(Phase.Title);
        Touch();
    }

    void PlayAtHome()
    {
        ReachHome();
        Choose("Webbase/button_back");
        Choose("button_gacha");
    }

    void ExpectOnly(params string[] parts)
    {
        Assert.NotEmpty(Complaints);
        // A line is accepted if it contains any one of the parts. Others stay among the
        // complaints.
        foreach (string line in Complaints.Where(line => parts.Any(line.Contains)).ToList())
            ExpectLog(line);
    }
}

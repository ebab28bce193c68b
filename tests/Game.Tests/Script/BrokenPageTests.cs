/*
 * Feeds the game broken posts, failing scripts and pages that never answer, and checks that each
 * leaves a clear log entry and a way on. Bad posts and commands go through the command queue and
 * must not block the next good command. Failing scripts must still end their phase, which Tell
 * lets a test wait for. Pages that owe "ready" or "end" bring up the error dialog once
 * ADVCore.Patience has run out.
 */
namespace GlassTide.Tests;

/// <summary>Whatever a page does: the game goes on, the log says what happened where, and the player can leave.</summary>
public class BrokenPageTests : ScriptTest
{
    /// <summary>
    /// An array is taken whole or not at all: in the mixed one, the valid first command gets no
    /// answer either. Text that is too long or nested too deeply is dropped like malformed JSON.
    /// </summary>
    [Theory]
    [InlineData("post('[{\"command\":')", "start.html (TOP): a posted text is dropped")]
    [InlineData("post('7')", "must be a command or an array of commands in JSON, but is: 7")]
    [InlineData("post('['.repeat(100000))", "a posted text is dropped")]
    [InlineData("send([{ command: 'log', callBack: true }, 'log'])", "but one is: \"log\"")]
    [InlineData("send({ command: 'log', callBack: true, text: 'x'.repeat(5e6) })", "a posted text of 50000")]
    [InlineData("send({ command: 'wiat' })", "start.html (TOP): ADVCmds has no command \"wiat\"")]
    public void A_bad_post_is_passed_over(string script, string complaint)
    {
        Begin<ADVCmds>();
        Script(script);
        Assert.True(Do("{ command: 'log' }"));
        // The one answer belongs to the good command sent last, so the bad post got none.
        Assert.Single(Answers);
        ExpectLog(complaint);
    }

    [Fact]
    public void A_handler_that_fails_refuses_its_command()
    {
        Begin<ADVCmds>();
        ADVCmds.Keyword("throws", () => throw new InvalidOperationException("cracked"));
        // A handler that returns false says that it is still busy, and then needs a waitFunc to
        // tell when it is done. Without one the command would wait for good, so it is refused.
        ADVCmds.Keyword("hangs", () => false);
        Assert.False(Do("{ command: 'throws' }"));
        Assert.False(Do("{ command: 'hangs' }"));
        ExpectLog("cracked");
        ExpectLog("set no waitFunc");
    }

    [Fact]
    public void Commands_after_the_screen_has_gone_are_answered_and_do_nothing()
    {
        Begin<ADVCmds>().DestroyNow();
        // The wait of 9000 frames must be answered within 0.1 seconds, which shows that it is
        // skipped and not carried out.
        Assert.True(Do("{ command: 'wait', frame: 9000 }", seconds: 0.1));
        ExpectLog("\"wait\" is passed over");
    }

    /// <summary>
    /// The last argument is the place the complaint must name. Errors in how a line is written
    /// point to lib/words.js; where nothing more exact is asked for, the name of the phase is
    /// enough.
    /// </summary>
    [Theory]
    [InlineData("face('nagi', 'smirk')", "there is no face \"smirk\"", "lib/words.js:")]
    [InlineData("await played(); nobody.waves()", "nobody is not defined", "(statement of the game):1")]
    [InlineData("throw 'no tea left'", "failed: no tea left")]
    [InlineData("say('nagi', 'お茶', { sond: 'tea' })", "a line has no \"sond\", only face pose sound name", "lib/words.js:")]
    [InlineData("say('nagi')", "a line of nagi has no text", "lib/words.js:")]
    [InlineData("(function again() { waitForTap(); again() })()", "RangeError")]
    [InlineData("say('nagi', 'あ'.repeat(5e5))", "is too long for the game")]
    [InlineData("played(); played()", "an \"await\" is missing")]
    [InlineData("await new Promise(() => {})", "waits for something other than the game")]
    public void A_script_that_fails_still_ends_its_phase(string lines, string why, string where = "\"test\" in the mode top")
    {
        BeginStory(new SceneObject("Controller").Add<ADVCmds>());
        Player.StepUntil(Tell(lines), 1, "the end");
        // Exactly one complaint is allowed, so a failure must not set off further ones on its way
        // out.
        Assert.Contains(where, Assert.Single(Complaints));
        ExpectLog(why);
    }

    /// <summary>
    /// One script loops without end and the other doubles a string until it takes too much memory.
    /// Neither would come back by itself, so both have to be stopped from outside.
    /// </summary>
    [Theory]
    [InlineData("for (;;) {}", "ran too long")]
    [InlineData("await played(); for (let s = 'x'; ; s = [s, s].join('')) wait(9)", "took more than")]
    public void So_does_one_that_has_to_be_stopped(string lines, string why)
    {
        BeginStory(new SceneObject("Controller").Add<ADVCmds>());
        Player.StepUntil(Tell(lines), 1, "the end");
        ExpectLog(why);
        ExpectLog("\"test\" in the mode top failed: it was stopped");
        // Stopping a script must leave the story usable: the next one runs to its end under the
        // same controller.
        Player.StepUntil(Tell("await played()"), 1, "the end of the next script");
    }

    [Fact]
    public void A_page_that_owes_its_end_is_asked_again_if_the_player_wishes()
    {
        var controller = Begin<ADVCmds>();
        controller.StartPhase(new Json { ["com"] = "gachas_start" }, null);
        Do("{ command: 'wait', frame: 900 }", seconds: 31);
        // While a command of the game is still running, the page owes nothing, so even a long wait
        // must not open the dialog.
        Assert.False(ErrDlg.IsOpening());
        Player.StepUntil(ErrDlg.IsOpening, ADVCore.Patience + 1, "the way out");
        ExpectLog("owes \"end\"");
        PressError(1);
        // Button 1 sends the same phase message again, which makes two, and commands are taken as
        // before.
        Assert.Equal(["gachas_start", "gachas_start"], Messages.Select(message => message.GetText("com")));
        Assert.True(Do("{ command: 'log' }"));
    }

    [Fact]
    public void A_page_that_is_not_there_can_be_left()
    {
        Begin<ADVCmds>();
        ADVCore.SetURL("https://elsewhere.example/talk.html");
        ADVCore.ScriptStart();
        ExpectLog("talk.html");
        Player.StepUntil(ErrDlg.IsOpening, ADVCore.Patience + 1, "the way out");
        ExpectLog("owes \"ready\"");
    }

    [Fact]
    public void A_page_that_never_gets_ready_is_loaded_again_or_left()
    {
        new SceneObject("Controller").Add<ADVCmds>().SetCmdSet();
        ShipPage("note('loaded', {})");
        ADVCore.ChangeMode(ADVCore.Mode.TOP, () => { });
        // Button 1 loads the page again and button 0 leaves. The page notes each load, so two
        // notes mean the first load and one repeat.
        foreach (int button in (int[])[1, 0])
        {
            Player.StepUntil(ErrDlg.IsOpening, ADVCore.Patience + 1, "the way out");
            ExpectLog("owes \"ready\"");
            PressError(button);
        }
        Assert.Equal(2, Heard.Count);
        Assert.True(Services.IsDestroyed);
        Assert.False(ADVCore.bError);
    }
}

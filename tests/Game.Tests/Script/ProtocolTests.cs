/*
 * Pins down the contract between page and engine: which keywords exist, when a command runs, and
 * who is answered. Posted batches are queued and run in turn, one command after another, while
 * immediate commands run ahead of that queue. Several tests register small handlers of their own
 * through Keyword and Immediate to make timing visible. A handler returns false to be called again
 * and true when it is done, and Ids sums up the answers so far, with "!" after each refused one.
 */
namespace GlassTide.Tests;

public class ProtocolTests : ScriptTest
{
    string Ids => string.Join(' ', Answers.Select(answer => $"{answer["id"]}{(answer.GetBool("result") ? "" : "!")}"));

    /// <summary>An unknown keyword is answered with true, so no page would notice that one has been lost or renamed.</summary>
    [Fact]
    public void Every_screen_knows_the_keywords_that_pages_rely_on()
    {
        const string InTurn = """
            ready stop log wait click bg stage camera s_anime char delchar deleteAllChara setpos movepos lookAt c_anime setCAD fadeinChara
            fadeoutChara fadeCharaWait changeWinChar setWinCharPos sendCharCmd changeColor shade waitShade selChara bgm stopBgm se seWait
            getCharaParam getPlayerParam getPersona getPersona2 getSkill getMaster getTopic getFriendComment getPrefs setPrefs deletePrefs
            deleteAllPrefs NameEntry inputComment requestServer loadServer saveServer crashRecoveryOff replayRecording analytics
            localNotification resetModelViewPos setModelViewEnabled setModelViewControlParam dispTextWin undispTextWin text text2 clearText
            dispGuideWin undispGuideWin setGuide clearGuide fadein fadeout fadeinTop fadeoutTop setBtnCtrl sel selA load2DP del2DP del2DPAll
            setPos2DP movePos2DP fadein2DP fadeout2DP forcus2DP crossFade2DP wait2DP loadAsset dispAsset playGroupAsset setLabelTextAsset
            undispAsset unloadAsset waitAsset setAssetPos dispLabel undispLabel linkAsset unlinkAsset dispPropAsset undispPropAsset
            loadPictureAsset loadPicture dispPicture bannerDispPicture undispPicture unloadPicture dispExp setExpPos setLevelUpPos
            setExpValues dispMVP startExpUp waitExp
            """;
        const string Immediate = "imLog imBreak im_notify imCAnime imLookAt imStreamSe imErrDlg imErrDlgWithID imSetGuide";
        new SceneObject("Controller").Add<ADVCmds>().SetCmdSet();
        // Both sides are sorted, so the order is free, but an added keyword fails here just as a
        // lost one does until it is listed above.
        Assert.Equal(InTurn.Split().Order(), ADVCmds.cmdDic.Keys.Order());
        Assert.Equal(Immediate.Split().Order(), ADVCmds.cmdDicIm.Keys.Order());
    }

    [Fact]
    public void A_waiting_command_holds_its_batch_and_each_step_takes_its_frame()
    {
        Begin<ADVCmds>();
        // Frame 0 makes the wait end at once, so each command costs one step. The first step
        // answers nothing, and the step that yields no new id lies between the end of this batch
        // and the answer to the next one.
        Post("['log', 'wait', 'log'].map((command, id) => ({ command, id, frame: 0, callBack: true }))");
        Post("{ command: 'log', id: 3, callBack: true }");
        foreach (string answered in (string[])["", "0", "0 1", "0 1 2", "0 1 2", "0 1 2 3"])
        {
            Step();
            Assert.Equal(answered, Ids);
        }
    }

    /// <summary>
    /// Ids are cut toward zero, and one that is not a number becomes 0. A callBack of 1 does not
    /// count as true. A command that is no text is answered like an unknown keyword, with true,
    /// while a refusal is reported even when no answer was asked for.
    /// </summary>
    [Theory]
    [InlineData("{ command: 'log', callBack: true, id: 7.9 }", "7")]
    [InlineData("{ command: 'log', callBack: true, id: -2.5 }", "-2")]
    [InlineData("{ command: 'log', callBack: true, id: 'x' }", "0")]
    [InlineData("{ command: 'log', callBack: 1, id: 1 }", "")]
    [InlineData("{ command: 5, callBack: true, id: 1 }", "1")]
    [InlineData("{ command: 'wait', id: 4 }", "4!")]
    [InlineData("{ command: 'wait', frame: '3', callBack: true, id: 4 }", "4!")]
    public void Who_is_answered_and_how(string command, string answers)
    {
        Begin<ADVCmds>();
        Post(command);
        Step(5);
        Assert.Equal(answers, Ids);
    }

    [Theory]
    [InlineData(45, 90)]
    [InlineData(29.9, 58)]
    [InlineData(-3, 1)]
    public void Wait_counts_thirty_frames_a_second(double frames, int steps)
    {
        Begin<ADVCmds>();
        // Two steps make one script frame, so 45 frames take 90, and 29.9 is cut to 29 and takes
        // 58. A negative count still costs one step. The start is read after Send has already
        // stepped twice, hence the tolerance of one.
        int id = Send($"{{ command: 'wait', frame: {(Json)frames} }}"), began = Clock.Frame;
        AnswerTo(id);
        Assert.InRange(Clock.Frame - began, steps, steps + 1);
    }

    [Fact]
    public void An_immediate_command_overtakes_but_is_answered_in_its_turn()
    {
        Begin<ADVCmds>();
        int calls = 0;
        // The first call returns false and is repeated in the next step, where the command is
        // refused.
        ADVCmds.Immediate("imSlow", () => ++calls == 2 && ADVCmds.Refuse());
        Post("[{ command: 'wait', frame: 3, callBack: true, id: 1 }, { command: 'imSlow', callBack: true, id: 2 }]");
        Step(2);
        Assert.Equal("2!", Ids);
        Step(10);
        // The refusal came while the wait still held the queue. When the command's own turn comes
        // it is answered once more, with true, but the handler is not run a third time.
        Assert.Equal(("2! 1 2", 2), (Ids, calls));
    }

    [Fact]
    public void Keys_of_an_unanswered_command_ride_on_the_next_answer()
    {
        Begin<ADVCmds>();
        ADVCmds.Keyword("echo", () => ADVCmds.Reply("data", ADVCmds.Args.Text("text")));
        // Posted raw, without the listener's encoding, to show how text is decoded: + becomes a
        // space and %2B a plus sign. Nobody asked for an answer, so the data stays behind for the
        // next one and is gone after that.
        Script("""post('{"command":"echo","text":"%E6%BD%AE+a%2Bb"}')""");
        Assert.Equal("潮 a+b", Ask("{ command: 'log' }").GetText("data"));
        Assert.False(Ask("{ command: 'log' }").Has("data"));
    }

    [Fact]
    public void Cancelled_commands_are_neither_run_nor_answered_and_take_away_what_they_show()
    {
        Begin<ADVCmds>();
        int closed = 0;
        // Leaves a reply key behind and then waits for ever, so that only cancelling can end it.
        // The callback counts how often the display is taken down.
        ADVCmds.Keyword("hold", () => ADVCmds.Reply("left", 1) && ADVCmds.WaitUntil(() => false, cancelled: () => closed++));
        Post("['hold', 'log'].map(command => ({ command, callBack: true }))");
        Send("{ command: 'log' }");
        ADVCore.CancelCmdAll();
        Assert.False(Ask("{ command: 'log' }").Has("left"));
        // The one answer belongs to the command asked after the cancelling; neither the held one
        // nor those queued behind it were answered.
        Assert.Equal((1, 1), (Answers.Count, closed));
    }

    [Fact]
    public void A_handler_may_cancel_the_queue_that_it_runs_from()
    {
        Begin<ADVCmds>();
        ADVCmds.CmdFunc cancel = () =>
        {
            // Empties the queue while the engine is still working through it. Neither this command
            // nor the log behind it may be answered, yet the engine has to accept new commands
            // afterwards.
            ADVCore.CancelCmdAll();
            return true;
        };
        ADVCmds.Keyword("cancel", cancel);
        ADVCmds.Immediate("imCancel", cancel);
        foreach (string keyword in (string[])["cancel", "imCancel"])
        {
            Post($"['{keyword}', 'log'].map(command => ({{ command, callBack: true }}))");
            Step(4);
        }
        Assert.Empty(Answers);
        Assert.True(Do("{ command: 'log' }"));
    }

    [Fact]
    public void Loads_are_counted_up_to_the_first_fade_in()
    {
        Begin<ADVCmds>();
        bool isLoaded = false;
        // Dummies replace the real handlers, so no stage is needed, and char is held back until
        // isLoaded is set.
        ADVCmds.Keyword("bg", ADVCmds.CmdFunc_Dummy);
        ADVCmds.Keyword("fadein", ADVCmds.CmdFunc_Dummy);
        ADVCmds.Keyword("char", () => ADVCmds.WaitUntil(() => isLoaded));
        ADVCore.LoadWatchOn();
        Post("['bg', 'log', 'char', 'fadein', 'bg'].map(command => ({ command }))");
        Step(5);
        var core = ADVCore.s_inst!;
        // bg and char count as loads, log does not, and the bg after the fade-in is left out of
        // the maximum. One of two is done while char waits.
        Assert.Equal((1, 2, false), (core.loadCnt, core.loadMax, core.bLoadCount));
        isLoaded = true;
        Step(5);
        Assert.Equal((2, 2), (core.loadCnt, core.loadMax));
    }

    [Fact]
    public void An_additional_update_may_remove_itself()
    {
        var (list, ran) = (ADVCore.additionalUpdateFunc, "");
        // The entry removes its own node while the list is being run through. Two x after two
        // steps prove that its neighbour was not skipped in the first.
        list.AddLast(list.RemoveFirst);
        list.AddLast(() => ran += "x");
        Step(2);
        Assert.Equal(("xx", 1), (ran, list.Count));
    }

    [Fact]
    public void Each_click_waits_for_its_own_tap()
    {
        var mark = new SceneObject("Next").Add<ADVNextBtn>();
        Begin<ADVCmds>(controller => controller.nextBtn = mark);
        int first = Send("{ command: 'click' }"), second = Send("{ command: 'click' }");
        mark.Click();
        Step(10);
        Assert.Equal((true, false), (IsAnswered(first), IsAnswered(second)));
        ADVCore.CancelCmdAll();
        // Cancelling must also take the second click's callback off the mark, or a later tap would
        // reach a dead command.
        Assert.Null(mark.act);
    }
}

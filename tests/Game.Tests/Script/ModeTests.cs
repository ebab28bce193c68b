/*
 * Checks the talk between the game and its page when modes, pages and controllers change. Heard
 * collects what the page was told, in order, and Messages and Answers are views on messages and
 * command replies. Most tests begin a controller, post commands, then change the mode or destroy
 * the controller and check what is still delivered. The keyword table and the tutorial's next
 * script are static, so a leaving screen has to clear its own share without harming its successor.
 */
using static GlassTide.ADVCore;

namespace GlassTide.Tests;

public class ModeTests : ScriptTest
{
    static Json Message(string com) => new() { ["com"] = com };

    /// <summary>
    /// Gives the name of the call with the message's "com", or the whole value where there is none,
    /// as for replies.
    /// </summary>
    string Calls => string.Join(" ", Heard.Select(heard => $"{heard.Call}:{heard.Value["com"]?.Text ?? heard.Value.ToText()}"));

    [Fact]
    public void The_first_ready_is_answered_after_the_mode_is_told_and_runs_only_after_the_set_up()
    {
        // Takes the core back to before its start, so that the test itself decides when SetUp
        // happens.
        ph = Phase.NotStarted;
        new SceneObject("Controller").Add<ADVCmds>().SetCmdSet();
        ShipPage("send([{ note: 1 }, { command: 'ready', callBack: true, id: 5 }])");
        int readies = 0;
        ChangeMode(Mode.COMMU_SELECT, () => readies++);
        JsCall(Message("too_early"));
        Step(5);
        // This message is kept until SetUp, while too_early, given before the page had run,
        // appears nowhere. The quote, the backslash and U+2028 would break a script literal if
        // they were passed on unescaped.
        JsCall(new Json { ["com"] = "pooled", ["text"] = "it's a \\ \u2028" });
        Assert.Equal("""JSUnityCall2:changeMode UnityCallBack:{"id":5,"result":true}""", Calls);
        Assert.Equal(("commu_select", 0), (Messages[0].GetText("mode"), readies));

        SetUp();
        Step(10);
        Assert.EndsWith("true} JSUnityCall:pooled", Calls);
        Assert.Equal(("it's a \\ \u2028", 1), (Messages[1].GetText("text"), readies));
    }

    [Fact]
    public void The_same_mode_is_ready_at_once_and_another_is_told_with_the_extra_keys()
    {
        Begin<ADVCmds>();
        string order = "";
        ChangeMode(Mode.TOP, () => order += "same ");
        Assert.Empty(Heard);

        mode_extra_jo["chara"] = "nagi_talk_1";
        Post("{ command: 'log', callBack: true }");
        // The inner change starts from within the callback of the outer one. Value 9 has no name,
        // so its message lacks "mode", while the extra key is sent both times. The log posted
        // before the change gets no reply.
        ChangeMode(Mode.COMMUNICATION, () => ChangeMode((Mode)9, () => order += "chained"));
        Step(10);
        Assert.Equal("same chained", order);
        Assert.Equal(["""{"chara":"nagi_talk_1","com":"changeMode","mode":"communication"}""", """{"chara":"nagi_talk_1","com":"changeMode"}"""],
            Heard.Select(heard => heard.Value.ToText()));
    }

    /// <summary>
    /// The stop command removes the web view and drops the log behind it, so no reply shows up in
    /// Calls. Another page resets cur_mode to NULL, and the next change of mode has to be told to
    /// the start page again.
    /// </summary>
    [Fact]
    public void After_stop_or_another_page_the_next_mode_begins_with_the_start_page()
    {
        var controller = Begin<ADVCmds>();
        Post("[{ command: 'stop' }, { command: 'log', callBack: true }]");
        Step(3);
        Assert.Null(SceneObject.Find("WebView"));
        AwaitMode(Mode.TOP);

        ShipPage("send({ command: 'ready' }); note('other', {})", "other.html");
        controller.SetURL("other.html");
        controller.ScriptStart(() => JsCall(Message("hello")));
        Step(3);
        Assert.Equal(Mode.NULL, cur_mode);
        AwaitMode(Mode.BATTLE);
        Assert.Equal("JSUnityCall2:changeMode other:{} JSUnityCall2:hello JSUnityCall2:changeMode", Calls);
    }

    [Fact]
    public void A_screen_that_leaves_takes_its_commands_and_leaves_the_next_one_a_working_page()
    {
        var first = Begin<ADVCmds>();
        // Both the callback and the posted log belong to the first controller. Neither may fire
        // once that is destroyed, even though the next one enters the same mode.
        ChangeMode(Mode.BATTLE, () => Assert.Fail("Its screen is gone"));
        Post("{ command: 'log', callBack: true }");
        first.DestroyNow();
        Assert.Empty(ADVCmds.cmdDic);

        new SceneObject("Next").Add<ADVCmds>().SetCmdSet();
        AwaitMode(Mode.BATTLE);
        Assert.Empty(Answers);
    }

    /// <summary>
    /// The second controller has already filled the keyword table when the first is destroyed. The
    /// clean-up must therefore spare handlers that target another controller, and the pending wait
    /// must still be answered.
    /// </summary>
    [Fact]
    public void A_controller_that_goes_late_leaves_its_successor_alone()
    {
        var first = Begin<ADVCmds>();
        var second = new SceneObject("Next").Add<ADVCmds>();
        second.SetCmdSet();
        int id = Send("{ command: 'wait', frame: 3 }");
        first.DestroyNow();
        AnswerTo(id);
        Assert.Same(second, ADVCmds.cmdDic["click"].Target);
    }

    /// <summary>
    /// One "late" waits behind a wait command and another is posted afterwards; SetCmdSet of the
    /// new controller must discard both. The last line shows that the keyword itself works when
    /// sent afresh.
    /// </summary>
    [Fact]
    public void What_the_page_still_says_does_not_reach_the_next_controller()
    {
        Begin<ADVCmds>();
        Post("[{ command: 'wait', frame: 3 }, { command: 'late' }]");
        Step(3);
        Post("{ command: 'late' }");
        new SceneObject("Next").Add<ADVCmds>().SetCmdSet();
        int late = 0;
        ADVCmds.Keyword("late", () => ++late > 0);
        Player.Wait(1);
        Assert.Equal(0, late);
        Assert.True(Do("{ command: 'late' }"));
    }

    /// <summary>
    /// The click waits for a press that never comes, with a log behind it. Destroying its
    /// controller must free the queue for the new log, and the single answer shows that the old
    /// batch stayed silent.
    /// </summary>
    [Fact]
    public void A_controller_that_goes_late_takes_its_own_waiting_batch_along()
    {
        var first = Begin<ADVCmds>(controller => controller.nextBtn = new SceneObject("Mark").Add<ADVNextBtn>());
        Post("['click', 'log'].map(command => ({ command, callBack: true }))");
        Step(3);
        new SceneObject("Next").Add<ADVCmds>().SetCmdSet();
        int id = Send("{ command: 'log' }");
        first.DestroyNow();
        AnswerTo(id, seconds: 1);
        Assert.Single(Answers);
    }

    [Fact]
    public void An_end_may_begin_the_next_phase()
    {
        var controller = Begin<ADVCmds>();
        ADVCmds.Keyword("end", controller.CmdFunc_End);
        int ended = 0;
        // The callback of the first phase starts the second. Finishing the first must not wipe out
        // what its callback has just set up, and the counter may rise only once over both end
        // commands.
        controller.StartPhase(Message("first"), () => controller.SkipPhase(() => ended++));
        Post("{ command: 'end' }");
        Player.Wait(Patience + 1);
        Assert.True(Do("{ command: 'end' }"));
        Assert.Equal(1, ended);
    }

    /// <summary>
    /// Without a tag the script is invalid and ChangeTag sends nothing. A tag alone is kept until
    /// ChangeTag sends it, whereas changenow sends at once and leaves nothing stored. The message
    /// list proves it, with "later", "now" and the step as its only entries.
    /// </summary>
    [Fact]
    public void The_tutorial_keeps_or_sends_the_next_lesson_and_ends_once()
    {
        Begin<ADVCmds>();
        TutorialADV.AddCmds();
        int ended = 0;
        TutorialADV.s_endAct = () => ended++;

        Assert.False(Do("{ command: 'ttNextScript', script: 'a' }"));
        TutorialADV.ChangeTag(TutorialADV.s_nextScript);
        Assert.False(TutorialADV.s_nextScript!.IsValid());
        Do("{ command: 'ttNextScript', script: 'a', tag: 'later' }");
        TutorialADV.ChangeTag(TutorialADV.s_nextScript);
        Do("{ command: 'ttNextScript', script: 'a', tag: 'now', changenow: true }");
        Assert.Null(TutorialADV.s_nextScript);
        TutorialADV.Step(3);
        Assert.Equal(["later", "now", """{"com":"tutorial_step","num":3}"""], Messages.Select(message => message["tag"]?.Text ?? message.ToText()));

        Do("{ command: 'ttEnd' }");
        Do("{ command: 'ttEnd' }");
        Assert.Equal(1, ended);

        // After a restart the next battle would take it up.
        Do("{ command: 'ttNextScript', script: 'a', tag: 'stale' }");
        SceneLoader.GoHomeWithLogin();
        Player.StepUntil(() => Services.IsDestroyed);
        Assert.Null(TutorialADV.s_nextScript);
    }
}

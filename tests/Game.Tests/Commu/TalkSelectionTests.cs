/*
 * Tests ADVComuSel with the real page but without the real selection screen. The constructor
 * builds a template in which NotingSelection is the controller's host, and the page's requests end
 * up in its Asked list. Offer hands over a server reply, starts one of the StartScript methods and
 * waits for the page to ask for a character; Pick and PickInVain then answer as a touch would. The
 * field ends counts how often the script's end callback ran, and the static state of ADVCore,
 * ADVCmds and CommuSelCtrl3 is shared with the page.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The talk selection's controller with the game's own page, on a screen that writes down what it is asked.</summary>
public class TalkSelectionTests : ScriptTest
{
    readonly ADVComuSel adv;
    readonly NotingSelection screen;
    int ends;

    public TalkSelectionTests()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        // The template names NotingSelection as an element, so this assembly's components must be
        // known before it is copied.
        ComponentTypes.Add(typeof(NotingSelection).Assembly);
        // The attribute ctrl="#." points at the script's own object, where the controller finds
        // NotingSelection beside it.
        SceneFiles.Offer("templates/test_selection.xml", """
            <template name="test_selection">
              <use template="screen" clear="Depth" depth="50">
                <object name="Script">
                  <NotingSelection/>
                  <ADVComuSel style="stage_kit talk_kit guide_kit" ctrl="#." telop_chance="@chance_caption" telop_panel="#Captions" telop_cam="#Eye"/>
                </object>
                <use template="stage_kit"/>
                <use template="talk_kit" dark="1"/>
                <use template="guide_kit"/>
                <object name="Captions"><Panel depth="40"/></object>
                <object name="Eye"><Camera enabled="false" mask="$sees_caption"/></object>
              </use>
            </template>
            """);
        adv = SceneFiles.Template("test_selection")!.Copy().GetBelow<ADVComuSel>()!;
        screen = (NotingSelection)adv.ctrl;
        adv.Init(null);
        // The page starts up over several steps, and no script may be started before it is ready.
        Player.StepUntil(() => adv.isInitOk);
    }

    static IEnumerable<string> Cast => ADVCmds.castDic.Keys.Order();

    /// <summary>
    /// The start method comes as a delegate because the modes differ in their entry point, and one
    /// takes an argument more.
    /// </summary>
    void Offer(string list, Action<Action> start)
    {
        screen.jobj = Json.Parse(list);
        start(() => ends++);
        AwaitQuestion();
    }

    void AwaitQuestion()
    {
        // Some steps pass first, so that a question left from before is not mistaken for the new
        // one.
        Step(2);
        Player.StepUntil(() => ADVCore.jsonCmd?.GetText("command") == "selChara" && !ADVCmds.CSTouched, 20, "the question");
    }

    void Pick(string cid)
    {
        // Compares with the count before the touch, so a test may pick more than once.
        int before = ends;
        adv.Rcv_SelCharaTouch(cid);
        Player.StepUntil(() => ends > before, 5, "the end");
        Assert.Equal(cid, screen.sel_chara);
    }

    /// <summary>
    /// A refused touch must lead back to the question, with nobody chosen and no end reported. It
    /// expects ends to be 0, so call it before the first successful Pick of a test.
    /// </summary>
    void PickInVain(string cid)
    {
        adv.Rcv_SelCharaTouch(cid);
        AwaitQuestion();
        Assert.Equal((0, ""), (ends, screen.sel_chara));
    }

    [Fact]
    public void The_one_who_is_touched_stays_and_all_come_back_when_the_screen_asks_again()
    {
        const string List = """{ "communities": ["nagi", "toma", "iori"], "mst_community_area_id": "area_roof" }""";
        Offer(List, adv.StartScript);
        Assert.Equal(["iori", "nagi", "toma"], Cast);
        Assert.Equal(0, adv.fadeCtrl!.Get<Panel>()!.Alpha);
        Assert.StartsWith("bg_area_roof_", adv.bgName);

        // The panels lie below their people.
        var chest = ADVCmds.castDic["iori"].go!.GetBelow<CharLinker>()!.GetLinker("chest")!;
        // The viewport gives fractions of the screen, which the next line turns into pixels for
        // the tap.
        var seen = ADVCmds.curCam!.WorldToViewport(chest.Position);
        var point = new Vector2(seen.X * Screen.Width, seen.Y * Screen.Height);
        // The panel's place counts from the middle of the screen, so half the width is added
        // before it is compared with the tap point. Index 2 is iori, the third in the list.
        Assert.InRange(screen.Places[2].X + Screen.Width / 2 - point.X, -16, 16);
        // A real tap on the figure, unlike Pick, also proves that the page finds the character
        // under a point.
        Player.TapAt(point);
        Player.StepUntil(() => ends == 1, 5, "the end");
        Assert.Equal(["iori"], Cast);
        // The panels are shown for the question and taken away again once somebody is chosen.
        Assert.Equal(["panels True", "panels False"], screen.Asked);
        Assert.Equal("iori", screen.sel_chara);

        Offer(List, adv.StartScript);
        Assert.Equal(["iori", "nagi", "toma"], Cast);
        Pick("toma");
    }

    [Fact]
    public void A_call_and_a_training_have_to_be_paid_for()
    {
        (ParamWatcher.player!["cp"], ParamWatcher.player["bp"]) = (0, 4);
        // The call costs 1 CP and the player has 0, so the touch is refused.
        Offer("""{ "communities": ["nagi"], "mst_community_area_id": "area_pier", "nomination": true, "call_item_type": "cp", "call_require_count": 1 }""",
            adv.StartScript);
        PickInVain("nagi");
        // The refused question is still open, so its commands are cancelled before another script
        // begins.
        ADVCore.CancelCmdAll();
        // With 4 BP gen is out of reach at 5, while riku at exactly 4 can be paid.
        Offer("""{ "trainers": [{ "mst_chara_id": "gen", "require_bp": 5 }, { "mst_chara_id": "riku", "require_bp": 4 }] }""", adv.StartScript_mT);
        PickInVain("gen");
        Pick("riku");
        Assert.Equal(["no CP for nagi", "BP for gen"], screen.Asked.Where(request => !request.StartsWith("panels", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_question_of_the_day_finds_three_listeners()
    {
        Offer("""{ "topic": { "title": "朝ごはんは？", "mst_community_area_id": "area_cafe" } }""", adv.StartScript_mC);
        // The reply names only a topic and no people, so the page has to find the listeners
        // itself.
        Assert.Equal(3, Cast.Count());
        Pick(Cast.First());
    }

    [Fact]
    public void After_an_events_talk_points_and_rewards_come_first_and_strangers_stay_away()
    {
        (CommuSelCtrl3.mode, CommuSelCtrl3.eventpoint0) = (CommuSelCtrl3.Mode.Event, -30);
        // With eventpoint0 at -30 the player's points lie above the old count, which the page
        // takes as a gain to be shown.
        Offer("""{ "communities": [{ "mst_chara_id": "kanon", "exist": false }, { "mst_chara_id": "iori", "exist": true }] }""",
            act => adv.StartScript_mE(1, act));
        // The order is the point here: points, rewards and chance time each finish before the next
        // begins, and the counter comes last.
        Assert.Equal(["panels True", "points", "rewards", "chance", "counter True"], screen.Asked);
        Assert.Equal(["iori"], Cast);
        // Kanon has exist set to false, so she is not in the cast and even a touch that names her
        // is refused.
        PickInVain("kanon");
        Pick("iori");
    }

    [Fact]
    public void A_script_that_fails_does_not_leave_the_screen_covered()
    {
        // The empty reply lacks the topic that the script reads, which makes it fail.
        screen.jobj = new Json();
        adv.StartScript_mC(() => ends++);
        // The end callback must still run after the failure, or the screen would wait for ever
        // behind a black panel.
        Player.StepUntil(() => ends == 1, 5, "the end");
        Assert.Equal(0, adv.fadeCtrl!.Get<Panel>()!.Alpha);
        ExpectLog("\"comment_select\" in the mode top failed");
    }

    [Fact]
    public void An_icon_that_is_no_text_names_nobody_over_the_buttons_and_is_absent_over_a_list()
    {
        Begin(adv);
        // The keyword sel2 shows buttons and leaves the name empty when the icon is null; sel
        // shows a list and falls back on nameStr.
        foreach (var (keyword, name) in new[] { ("sel2", ""), ("sel", "？？？") })
        {
            Send($"{{ command: '{keyword}', answer: 'はい', question: 'いい？', icon: null, nameStr: '？？？' }}");
            Assert.Equal((name, true), (adv.labelNameArea!.Text, adv.telop_cam!.Enabled));
            // Nobody answers the question, so it has to be cancelled before the next one is sent.
            ADVCore.CancelCmdAll();
        }
    }

    [Fact]
    public void Only_an_event_adds_its_keys()
    {
        Begin(adv);
        (screen.jobj, CommuSelCtrl3.eventInfo, CommuSelCtrl3.eventpoint0) = (new Json { ["a"] = 1 }, new Json { ["target_point"] = 500 }, 3);
        // Outside Mode.Event the reply goes through unchanged, although eventInfo is already set.
        Assert.Equal(["a"], Ask("{ command: 'getCommuEventSelData' }")["data"]!.Keys);
        Assert.False(Ask("{ command: 'getPlayerParam' }")["data"]!.Has("eventPoint"));
        CommuSelCtrl3.mode = CommuSelCtrl3.Mode.Event;
        Assert.Equal("""{"a":1,"targetPoint":500,"event":{"target_point":500}}""", Ask("{ command: 'getCommuEventSelData' }")["data"]!.ToText());
        // The difference is the points owned, here none, minus eventpoint0: 0 - 3 = -3.
        Assert.Equal(-3, Ask("{ command: 'getPlayerParam' }")["data"]!.GetLong("dEventPoint"));
        // The event's keys went into the answer and not into the screen's own reply, which must
        // stay as it was.
        Assert.Equal(["a"], screen.jobj.Keys);

        // The background goes on moving for a literal true alone; a missing argument and the
        // number 1 both stop it.
        foreach (var (args, stops) in new[] { ("on: false", true), ("", true), ("on: true", false), ("on: 1", true) })
        {
            Ask($"{{ command: 'moveBg', {args} }}");
            Assert.Equal(stops, screen.bg_stop);
        }
    }

    [Fact]
    public void The_chance_time_is_announced_with_its_rate_and_holds_a_fade_in_until_it_is_gone()
    {
        Begin(adv);
        ParamWatcher.settings["chancetime_bonus"] = 125;
        var announcing = adv.StartTask(adv.DispChanceTime(() => ends++));
        // The bonus is kept in percent, so 125 reads as 1.25. The text is there without a step in
        // between, as the task runs up to its first wait when it is started.
        Assert.Contains("1.25倍", SceneObject.Find("Label_guide")!.Get<Label>()!.Text);
        Assert.True(adv.telop_cam!.Enabled);
        Player.StepUntil(() => announcing.IsDone);
        Assert.Equal((1, false), (ends, adv.telop_cam.Enabled));

        CommuSelCtrl3.chanceTime1st = true;
        int fade = Send("{ command: 'fadein', frame: 45 }");
        // The fade takes 45 frames, or 1.5 seconds at 30 a second, so it is half done after .75.
        Player.Wait(.75);
        Assert.InRange(adv.fadeCtrl!.Get<Panel>()!.Alpha, .4f, .6f);
        // The announcement waits for the fade to finish and does not show through it.
        Assert.False(SceneObject.Find("Label_guide")!.Get<Label>()!.Enabled);
        // The page gets its answer to the fade-in only after the announcement, so by then the
        // caption is gone and its camera off.
        AnswerTo(fade);
        Assert.True(adv.telop_panel!.Children.Count == 0 && !adv.telop_cam.Enabled);
    }
}

/// <summary>
/// Plays the selection screen for ADVComuSel: it writes each request down in order and calls the
/// callback at once, so the page never waits for a dialog or an animation.
/// </summary>
public sealed class NotingSelection : SelectionPageHost
{
    public List<string> Asked { get; } = [];
    public Dictionary<int, Vector3> Places { get; } = [];

    public override void DispInfo(bool fl) => Asked.Add($"panels {fl}");
    /// <summary>
    /// Leaves no trace in Asked, so the tests need not list changes of the buttons.
    /// </summary>
    public override void DispBtn(bool fl) { }
    /// <summary>
    /// Throws, so that a test fails if the page ever hands this step back to the screen.
    /// </summary>
    public override IEnumerator SelectSA_mE(Action act) => throw new NotSupportedException("the shipped page leaves that to the screen");
    public override void SetInfoPos(int num, Vector3 v) => Places[num] = v;
    public override void PointUp() => Asked.Add("points");
    public override void DispChanceTimeCounter(bool b) => Asked.Add($"counter {b}");
    public override void ReqDispRewards(Action act) => Note("rewards", act);
    public override void ReqDispChanceTime(Action act) => Note("chance", act);
    public override void BPRecoverFromScr(Action act, string cid) => Note($"BP for {cid}", act);
    public override void DispNominationErrDialog(string cid, Action act) => Note($"no CP for {cid}", act);

    void Note(string request, Action act)
    {
        // Written down before act runs, because act may bring the next request at once and the
        // list would come out reversed.
        Asked.Add(request);
        act();
    }
}

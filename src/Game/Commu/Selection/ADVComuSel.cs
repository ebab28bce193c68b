using System.Collections;
using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The controller of the talk selection. The page puts the people on a stage and lets the player pick one; it gets the list from the
/// screen, and asks the screen for panels, dialogs and an event's displays.
/// </summary>
public class ADVComuSel : ScreenCmds<ADVComuSel>
{
    const int GuideDepth = 56;
    const string RateLabel = "Label_guide";

    [Required] public SelectionPageHost ctrl = null!;

    /// <summary>Announces a chance time; it has to destroy itself after its group 1.</summary>
    public SceneObject? telop_chance;

    /// <summary>Captions lie below it. The camera that sees them is on only while it is needed.</summary>
    public SceneObject? telop_panel;
    public Camera? telop_cam;

    /// <summary>Hidden at first; the screen shows them.</summary>
    public SceneObject? boost_root, boost_ex_root, boost_gift_root;

    [NotAuthored] public bool isInitOk;

    static bool IsEvent => CommuSelCtrl3.mode == CommuSelCtrl3.Mode.Event;

    /// <summary>The action runs when a selection can be started.</summary>
    public void Init(Action? act) => InitWithGuide(GuideDepth, () =>
    {
        isInitOk = true;
        act?.Invoke();
    });

    /// <summary>Lets the player choose whom to talk to; the action runs at the page's "end".</summary>
    public void StartScript(Action? act) => Start(new Json { ["com"] = "commu_select" }, act);

    public void StartScript_mT(Action? act) => Start(new Json { ["com"] = "training_select" }, act);

    public void StartScript_mC(Action? act) => Start(new Json { ["com"] = "comment_select" }, act);

    /// <param name="mode">0 when the event is entered, 1 on the way back from one of its talks.</param>
    public void StartScript_mE(int mode, Action? act) => Start(new Json { ["com"] = "commuevent_select", ["start"] = mode == 0 ? "top" : "point" }, act);

    /// <summary>A coroutine that shows the caption with the bonus of the chance time; the action runs when it is gone.</summary>
    public IEnumerator DispChanceTime(Action? act)
    {
        double rate = JsonUtil.GetDouble(ParamWatcher.settings["chancetime_bonus"], 0) / 100;
        yield return ShowCaption(label => label.Text = string.Format(CultureInfo.InvariantCulture, label.Text, rate));
        act?.Invoke();
    }

    protected override void OnCreated()
    {
        foreach (var boost in (SceneObject?[])[boost_root, boost_ex_root, boost_gift_root])
            boost?.Active = false;
        base.OnCreated();
    }

    protected override void RegisterOwn()
    {
        Keyword("fadein", () => AfterLoading(CommuSelCtrl3.chanceTime1st ? FadeIntoChanceTime : CmdFunc_FadeIn));
        Keyword("end", CmdFunc_End);
        Keyword("sendResult", CmdFunc_Dummy);
        RegisterSel2(takesOddNames: true, before: () => telop_cam?.Enabled = true);

        foreach (string keyword in (string[])["getCommuSelData", "getTrainingSelData", "getCommentSelData"])
            Keyword(keyword, () => Reply("data", ctrl.jobj));
        Keyword("getCommuEventSelData", SendEventList);
        Keyword("getPlayerParam", SendPlayer);

        // Here an argument of another type counts as 0 or false, not as absent.
        Forward("dispCommuSelInfo", () => ShowPanels(true));
        Forward("undispCommuSelInfo", () => ShowPanels(false));
        Forward("setCommuSelInfoPos", () => ctrl.SetInfoPos(Args.Int("num") ?? 0, new Vector3(Args.Float("x") ?? 0, Args.Float("y") ?? 0, 0)));
        Forward("eventpointUp", () => ctrl.PointUp());
        Forward("moveBg", () => ctrl.bg_stop = jsonCmd["on"] is { } on ? !on.Bool : ctrl.bg_stop);
        Forward("dispChanceTimeCounter", () => ctrl.DispChanceTimeCounter(jsonCmd["on"]?.Bool ?? true));

        ForwardAndWait("startCommuEvent", done => StartTask(ctrl.SelectSA_mE(done)));
        ForwardAndWait("dispEventRewards", done => ctrl.ReqDispRewards(done));
        ForwardAndWait("dispChanceTime", done => ctrl.ReqDispChanceTime(done));
        ForwardAndWait("runBPRecoverSeq", done => ctrl.BPRecoverFromScr(done, jsonCmd.GetText("cid")));
        ForwardAndWait("nominationErrDialog", done => ctrl.DispNominationErrDialog(jsonCmd.GetText("cid"), done));

        Immediate("im_notify", () =>
        {
            if (ImArgs.Object("value") is { } value)
                ctrl.Notify(value);
            return true;
        });
    }

    static void Forward(string keyword, Action request) => Keyword(keyword, () =>
    {
        request();
        return true;
    });

    /// <summary>A screen that leaves instead of calling back takes the waiting command with it.</summary>
    static void ForwardAndWait(string keyword, Action<Action> request) => Keyword(keyword, () => WaitForCall(request));

    void Start(Json message, Action? act) => ADVCore.ChangeMode(ADVCore.Mode.TOP, () => StartPhase(message, act));

    bool SendEventList()
    {
        var data = ctrl.jobj?.Copy() ?? new Json();
        if (IsEvent && CommuSelCtrl3.eventInfo is { } info)
        {
            data["targetPoint"] = JsonUtil.GetDouble(info["target_point"], 0);
            data["event"] = info.Copy();
        }
        return Reply("data", data);
    }

    bool SendPlayer()
    {
        var data = CmdFunc_SendPParam_SetData();
        if (IsEvent)
        {
            int points = ctrl.GetEventPoint();
            data["eventPoint"] = points;
            data["dEventPoint"] = points - CommuSelCtrl3.eventpoint0;
        }
        return Reply("data", data);
    }

    void ShowPanels(bool areShown)
    {
        ctrl.DispInfo(areShown);
        ctrl.DispBtn(areShown);
    }

    bool FadeIntoChanceTime()
    {
        if (fadeCtrl)
            fadeCtrl.Play(1, jsonCmd.Has("frame") ? MathF.Max(Args.Seconds() ?? 0, 0) : .5f);
        // This caption tells no rate, and the player shall not read the gap for it.
        return WaitFor(ShowCaption(label => label.Enabled = !label.Text.Contains("{0", StringComparison.Ordinal)));
    }

    IEnumerator ShowCaption(Action<Label> prepareRate)
    {
        if (!telop_chance || !telop_panel)
            yield break;
        telop_cam?.Enabled = true;
        var caption = telop_chance.Copy(telop_panel);
        BUtil.MoveToLayer(caption, telop_panel.Layer);
        caption.Send("PlayGroup", 1);
        caption.GetAllBelow<Label>().FindAll(label => label.Owner.Name == RateLabel).ForEach(prepareRate);
        while (caption)
            yield return null;
        telop_cam?.Enabled = false;
    }
}

using System.Collections;
using System.Numerics;

namespace GlassTide;

// The displays of an event: its points, the rewards and talks that they bring, the chance time and the background.
public partial class CommuSelCtrl3
{
    /// <summary>Seconds of the points' count-up, and for which the countdown stays after it has run out.</summary>
    const float CountUpTime = .5f, TimerLinger = 2;

    /// <summary>The threshold of the point talk that was handed to the talk scene. It is recorded as played when the player comes back.</summary>
    static int? playingPointTalk;

    [Required] public SceneObject eventpoint_top = null!;
    [Required] public Label eventpoint_title = null!, eventpoint_point = null!;
    [Required] public TextureWidget eventpoint_icon = null!;

    /// <summary>Group 1 starts the sound of counting, group 0 ends it.</summary>
    [Required] public TWCSoundCtrlIDs eventpoint_twcsnd = null!;

    /// <summary>Templates: the caption before the rewards, which has to destroy itself, and the windows for a card and for an item.</summary>
    [Required] public SceneObject telop_norma = null!, rwdwin_card = null!, rwdwin_item = null!;

    /// <summary>The countdown's panel: group 0 when a chance time is announced, 1 on, 3 off.</summary>
    [Required] public TweenCtrl twcTimerRoot = null!;

    [Required] public CommuSel_Timer commuselTimer = null!;

    /// <summary>Its text is a format for the chance time's multiplier.</summary>
    [Required] public Label labChanceTime = null!;

    /// <summary>The background's animation: seconds of a cycle, its two scales, and the share of the cycle that fades.</summary>
    public float bg_cycle = 10, bg_sc0 = 1, bg_sc1 = 2, bg_fade = .2f;

    [NotAuthored] public bool inChanceTime;

    ChanceTime chanceTime = new(new Json());
    GameTask? countingUp;

    /// <summary>Seconds since the countdown ran out, and into the background's cycle.</summary>
    float ctc_t, bg_tc;

    DateTime ServerChanceTime => ParamWatcher.CnvUnixTimeMillis(JsonUtil.GetDouble(jobj, "chancetime"));

    public override void PointUp()
    {
        countingUp?.Stop();
        countingUp = StartTask(CountUp(eventpoint0, GetEventPoint()));
    }

    public override void ReqDispRewards(Action act) => StartTask(DispRewards(act));

    public override void ReqDispChanceTime(Action act)
    {
        if (!chanceTime.IsNew(ServerChanceTime))
        {
            act();
            return;
        }
        StartTask(adv.DispChanceTime(act));
        BeginChanceTime();
        SetFx_mE();
        twcTimerRoot.Play(TweenGroup.Rest);
    }

    public override void DispChanceTimeCounter(bool b)
    {
        if (inChanceTime)
            twcTimerRoot.Play(b ? TweenGroup.In : TweenGroup.Out);
    }

    void LoadEventSave()
    {
        bool isCreated = PointCommu.GetData(eventInfo, bSave: true);
        // An event without point talks has no entry in the save.
        chanceTime = new(PointCommu.sd1 ?? new Json());
        if (!isCreated && PointCommu.sd1 != null)
            return;
        chanceTime.Reset(Clock.UtcNow);
        PointCommu.SaveData();
    }

    void StartEventPage()
    {
        adv.StartScript_mE(eventScriptMode, OpenOptions);
        // Points and rewards are shown once, not again after every step back from the options.
        eventScriptMode = StartAtTop;
    }

    void StartPointTalk(Json talk)
    {
        playingPointTalk = JsonUtil.GetInt(talk, "point");
        ADVCtrl.SetUrl(talk.GetText("script"));
        PlayTalk(CommuEventSelCtrl.Scene);
    }

    void RecordPointTalk()
    {
        if (playingPointTalk is not { } played)
            return;
        playingPointTalk = null;
        PointCommu.SaveData(played);
        eventScriptMode = StartAtTop;
    }

    IEnumerator ShowEventPoints()
    {
        eventpoint_top.Active = true;
        if (ParamWatcher.mst_item_array[eventInfo!.GetText("point_mst_item_id")] is not { } item)
            yield break;
        eventpoint_title.Text = item.name;
        ShowPoints(eventpoint0);
        yield return ItemIcon.Load(eventpoint_icon, item.assetname);
    }

    void ShowPoints(int points) => eventpoint_point.Text = LevelGauge.Whole(points) + eventInfo2?.GetText("target_unit");

    IEnumerator CountUp(int from, int to)
    {
        eventpoint_twcsnd.PlaySound(TweenGroup.In);
        for (float time = 0; time < CountUpTime; time += Clock.Delta)
        {
            ShowPoints(from + (int)((to - from) * time / CountUpTime));
            yield return null;
        }
        ShowPoints(to);
        eventpoint0 = to;
        eventpoint_twcsnd.PlaySound(TweenGroup.Rest);
    }

    IEnumerator DispRewards(Action act)
    {
        var rewards = ParamWatcher.rewards.Items.Select(RewardInfo.ReadJson).OfType<RewardInfo>().Where(reward => reward.IsTypePointReward()).ToList();
        if (rewards.Count > 0)
        {
            adv.telop_cam?.Enabled = true;
            var caption = Telop.Play(telop_norma, adv.telop_panel!);
            while (caption)
                yield return null;
        }
        foreach (var reward in rewards)
        {
            // The usual title names the present box, where only what did not fit has gone.
            string text = reward.m_dropStatus == (int)RewardInfo.DropStatus.Get ? "point_reward_received" : "point_reward_0";
            yield return StageMedalBonusUI.Present(reward.IsCard() ? rwdwin_card : rwdwin_item, adv.telop_panel!, reward, text);
        }
        adv.telop_cam?.Enabled = false;
        if (PointCommu.GetPointCommu(eventInfo) is { } due)
            StartPointTalk(due);
        else
            act();
    }

    void EnterChanceTime(bool isAnew)
    {
        if (chanceTime.IsLeftOver(ServerChanceTime, Clock.UtcNow))
            chanceTime.Reset(Clock.UtcNow);
        chanceTime1st = isAnew && chanceTime.IsNew(ServerChanceTime);
        if (chanceTime1st)
            BeginChanceTime();
        else if (chanceTime.IsRunning(ServerChanceTime, Clock.UtcNow))
            ShowCountdown();
    }

    void BeginChanceTime()
    {
        chanceTime.Begin(ServerChanceTime, Clock.UtcNow);
        PointCommu.SaveData();
        ShowCountdown();
    }

    void ShowCountdown()
    {
        inChanceTime = true;
        commuselTimer.endTime = chanceTime.End;
        twcTimerRoot.Owner.Active = true;
    }

    void UpdateEvent()
    {
        if (inChanceTime && commuselTimer.endTime <= Clock.UtcNow)
        {
            inChanceTime = false;
            ctc_t = 0;
            ClearEffects();
        }
        if (!inChanceTime && twcTimerRoot.Owner.Active)
            HideCountdown();
        Update_BGEF();
    }

    void HideCountdown()
    {
        if (twcTimerRoot.plyGN == TweenGroup.Out)
        {
            twcTimerRoot.Owner.Active = twcTimerRoot.IsExec();
            return;
        }
        if (ph == Phase.Picking)
            ctc_t += Clock.Delta;
        if (ctc_t >= TimerLinger)
            twcTimerRoot.Play(TweenGroup.Out);
    }

    /// <summary>Goes back from the picture without end: before all of it is seen, its middle fades in over it.</summary>
    void Update_BGEF()
    {
        if (bg_stop)
            return;
        bg_tc = (bg_tc + Clock.Delta) % bg_cycle;
        float share = bg_tc / bg_cycle, span = 1 / bg_sc0 - 1 / bg_sc1;
        float x = 1 / bg_sc1 + share * span;
        float faded = share >= 1 - bg_fade ? 1 - (1 - share) / bg_fade : 0;
        adv.bgRenderer?.Material.Set("_P0", new Vector4(x, x - span, 0, faded));
    }
}

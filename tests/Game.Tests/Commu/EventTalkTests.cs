/*
 * Follows talk events from the banner through talks, point rewards and chance time back to the
 * selection. Talk picks a host and plays the talk, then FollowUntilPick clears whatever comes up
 * until a host can be picked again. That method writes rewards and point talks into the shared
 * list seen, while the talks played by Talk itself stay out of it. Other tests alter the event's
 * data or the clock to reach refusals and the edges of the countdown.
 */
using static GlassTide.CommuSelCtrl3;

namespace GlassTide.Tests;

/// <summary>The talk events, from their banners on.</summary>
public class EventTalkTests : SelectionTest
{
    const int Episodes = 3;

    /// <summary>The rewards that were presented, and the point talks that were played, in their order.</summary>
    readonly List<string> seen = [];

    [Theory]
    [InlineData("c1", "imoto", "kanon")]
    [InlineData("c2", "iori", "riku")]
    public void Every_episode_is_played_along_both_answers_and_each_reward_comes_once(string id, string first, string second)
    {
        OpenBanner(id);
        FollowUntilPick();
        long jewels = ParamWatcher.GetJewelCount();
        var plays = new List<string>();
        foreach (string host in (string[])[first, second])
            for (int turn = 0; turn < Episodes * 2; turn++)
            {
                // Turns 0 to 2 give answer 0 and turns 3 to 5 give answer 1, so each host's three
                // episodes are heard once with either answer.
                plays.Add(Talk(host, answer: turn / Episodes));
                // The fifth talk starts the chance time, so the higher points count from the sixth
                // talk on.
                Assert.Equal(plays.Count >= 5, Selection.inChanceTime);
            }
        Assert.Distinct(plays);

        // Five talks of 40 and seven of 60: the rewards at 80, 200, 320 and 400, and of the next round those at 80 and 200.
        Assert.Equal("620個", Selection.eventpoint_point.Text);
        // The total reaches 80 with talk 2, 200 with talk 5, 320 with talk 7 and 440 with talk 9.
        // The next round counts from 400: 500 after talk 10 passes its 80, and 620 after talk 12
        // passes its 200.
        Assert.Equal([$"story={id}_1", "Item", "Card", "Card", $"story={id}_2", "Item", "Item", "Card", $"story={id}_3"], seen);
        Assert.Equal(jewels + 10, ParamWatcher.GetJewelCount());

        // Coming back through the banner must present nothing a second time, while points and
        // chance time are kept.
        seen.Clear();
        Back();
        AwaitScene(Mission_Top2.Scene);
        OpenBanner(id);
        FollowUntilPick();
        Assert.Equal((0, true, "620個"), (seen.Count, Selection.inChanceTime, Selection.eventpoint_point.Text));

        // The moment is worked out once, before the calendar is replaced, so the clock then stands
        // still 31 minutes ahead, past the end of the chance time.
        var later = Clock.UtcNow.AddMinutes(31);
        Clock.Calendar = () => later;
        Player.Wait(3);
        Assert.Equal((false, false), (Selection.inChanceTime, Selection.twcTimerRoot.Owner.Active));
        Assert.All(Selection.charStat1, panel => Assert.Empty(panel.fxPos!.Children));
    }

    [Fact]
    public void The_event_is_still_there_after_a_step_back_and_after_the_normal_talks()
    {
        OpenBanner("c1");
        FollowUntilPick();
        Assert.NotNull(Selection.adv.bgRenderer!.Texture);
        // This local hides the field of the same name. It holds a shader value that must differ .2
        // seconds later, which shows that the background moves.
        float seen = Selection.adv.bgRenderer.Material.GetVector("_P0").X;
        Player.Wait(.2);
        Assert.NotEqual(seen, Selection.adv.bgRenderer.Material.GetVector("_P0").X);
        Pick("kanon");
        Back();
        AwaitPick();
        Player.TapWhenReady("button_cp");
        // The normal talks use the same selection, so the mode has to be checked along with the
        // pick.
        Player.StepUntil(() => mode == Mode.Commu && IsPicking);
        Back();
        Player.StepUntil(() => mode == Mode.Event && IsPicking);
        Assert.Equal(["imoto", "kanon"], Offered);
    }

    [Fact]
    public void A_refused_talk_and_a_refused_list_are_told_and_lead_to_the_missions()
    {
        OpenBanner("c1");
        FollowUntilPick();
        // The copy is taken while the event is open; the second half changes the id in it and
        // leaves the live data alone.
        var info = eventInfo!.Copy();
        joEvent!["communities"]![0]["mst_event_community_id"] = "c1_nobody";
        Pick("imoto");
        Player.TapWhenReady("button_commu");
        CloseError("4052");

        info["mst_event_id"] = "c9";
        SceneLoader.s_inst!.GoCommuEventSelect(info, null, chancetime_fl: false);
        CloseError("4080");

        void CloseError(string code)
        {
            Player.StepUntil(() => DialogWords.Contains(code), 10, $"the error {code}");
            Player.TapWhenReady("Button1");
            Player.StepUntil(() => SceneObject.All<Mission_Top2>() is [{ CanAct: true }], 10, "the mission list");
        }
    }

    [Fact]
    public void A_host_whom_the_player_has_not_met_is_named_and_stays_away()
    {
        OpenBanner("c1");
        FollowUntilPick();
        // The flag is changed in the data already held, and the scene is loaded again to make the
        // page read it.
        joEvent!["communities"]![0]["exist"] = false;
        Scenes.Load(CommuEventSelCtrl.Scene);
        Player.StepUntil(() => DialogWords.Contains("アカリと出会って"));
        Player.TapWhenReady("Button1");
        AwaitPick();
        Assert.Equal(["kanon"], ADVCmds.castDic.Keys);
        Pick("kanon");
    }

    /// <summary>
    /// An end 45 minutes away is shown as it is; one 180 minutes away is cut to 30.
    /// </summary>
    [Theory]
    [InlineData(45, 45)]
    [InlineData(180, 30)]
    public void A_countdown_ends_when_the_server_says_unless_that_is_too_far_away(int serverMinutes, int shownMinutes)
    {
        var now = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var server = now.AddMinutes(serverMinutes);
        var chance = new ChanceTime(new Json());
        chance.Reset(now);
        Assert.Equal((true, false), (chance.IsNew(server), chance.IsRunning(server, now)));
        chance.Begin(server, now);
        Assert.Equal(now.AddMinutes(shownMinutes), chance.End);
        // An end that differs by half a second still counts as the one already begun, so it is not
        // announced again.
        Assert.Equal((false, true), (chance.IsNew(server.AddSeconds(.5)), chance.IsRunning(server, now)));
        Assert.False(chance.IsRunning(DateTime.UnixEpoch, now));
    }

    [Fact]
    public void A_chance_time_is_announced_though_the_last_one_began_while_the_clock_was_ahead()
    {
        Assert.True(BeginsChanceTime());
        // Nine hours back, the end noted for the first chance time lies far in the future. It must
        // not keep the second from being announced.
        Clock.UtcNow -= TimeSpan.FromHours(9);
        Assert.True(BeginsChanceTime());

        bool BeginsChanceTime()
        {
            // Five talks are reported straight to the service, enough to start a chance time
            // without playing them.
            for (int talk = 0; talk < 5; talk++)
                Ask(EndPoints.s_inst!.event_community("c1_imoto"));
            OpenBanner("c1");
            FollowUntilPick();
            return Selection.inChanceTime;
        }
    }

    string Talk(string host, int answer)
    {
        Pick(host);
        Player.TapWhenReady("button_commu");
        string lines = string.Concat(PlayTalk(answer));
        FollowUntilPick();
        return lines;
    }

    void FollowUntilPick()
    {
        while (true)
        {
            // Three things can come next, in no fixed order: the pick ends the loop, while a
            // reward or a talk is dealt with and the loop waits again.
            Player.StepUntil(() => IsPicking || IsTalking() || Reward(), 20, "the pick, a reward or a talk");
            if (IsPicking)
                return;
            if (Reward() is { } window)
            {
                seen.Add($"{window.m_mode}");
                Player.TapWhenReady(window.m_okButton.Owner);
                // The window has to be gone before the next turn, or the same reward would be
                // noted twice.
                Player.StepUntil(() => !window);
                continue;
            }
            seen.Add(ADVCtrl.s_htmlUrl!);
            PlayTalk();
        }

        static bool IsTalking() => ADVCtrl.s_inst?.ph == ADVCtrl.Phase.Playing;
        static StageMedalBonusUI? Reward() => SceneObject.All<StageMedalBonusUI>().FirstOrDefault();
    }
}

/*
 * Plays the everyday side of the selection: normal talks with boosts and presents, calls and
 * changes of place, trainings, the question of the day and the rereading of quest scenes. A test
 * opens the page by its scene, brings in a partner with Fetch where a certain one is needed,
 * picks, and waits for the pick to return. Account values are changed before the page opens so
 * that it reads them; the page's own data is changed afterwards.
 */
using static GlassTide.CommuSelCtrl3;

namespace GlassTide.Tests;

/// <summary>The selection's normal talks, trainings and question of the day.</summary>
public class NormalTalkTests : SelectionTest
{
    public static TheoryData<string> Cast => ["nagi", "imoto", "sorane", "riku", "toma", "iori", "kanon", "gen"];

    static List<string> Boosts => [.. SceneObject.All<BoostBase>().Select(cell => cell.labCnt.Text)];

    [Theory]
    [MemberData(nameof(Cast))]
    public void Everybodys_talk_is_played_along_both_answers_and_leads_back(string who)
    {
        Open(CommuSelKicker.Scene);
        var plays = new List<List<string>>();
        foreach (int answer in (int[])[0, 1])
        {
            // The partner is fetched again for the second answer, since the offer after a talk
            // need not include them.
            Fetch(who);
            Pick(who);
            Player.TapWhenReady("button_commu");
            Player.TapWhenReady("boost_0998/boostbase");
            plays.Add(PlayTalk(answer));
            AwaitPick();
        }
        Assert.NotEqual(plays[0], plays[1]);
        Fetch(who);
        // The visible panels stand in the order of the offer, so the partner's index finds the
        // right heart. Its fill reflects the two talks just played.
        var heart = SceneObject.All<CommuSel_CS>().Where(panel => panel.isDisp).ElementAt(Offered.IndexOf(who)).chara_status_root.sprHeart;
        Assert.InRange(heart.Fill, .15f, .2f);
    }

    [Fact]
    public void A_present_limits_the_boost_and_is_thanked_for()
    {
        Assert.True(AccountSnapshot.ChangePlayer(player =>
        {
            // Fifty CP and two presents leave exactly the boosts X2 and X1 to choose from.
            player["cp"] = 50;
            player["items"] = Json.Parse("""[{ "mst_item_id": "pr_tea", "count": 2 }]""");
        }));
        Open(CommuSelKicker.Scene);
        Fetch("nagi");
        Pick("nagi");
        Player.TapWhenReady("button_gift");
        Player.TapWhenReady("gift_0000/giftbase");
        Assert.Equal(["X2", "X1"], Boosts);
        // Going back from the boosts returns to the presents and uses none up, so the same present
        // can be chosen again.
        Back();
        AwaitPhase(Phase.Gifts);
        Player.TapWhenReady("gift_0000/giftbase");
        Player.TapWhenReady("boost_0997/boostbase");
        // The thanks come in the last line, and any of the three wordings will do.
        Assert.Matches("半分こ|三秒後|お返し", PlayTalk()[^1]);
        Assert.Equal(13 + 5, EndPoints.pick_deck_chara("nagi", Owned["charas"])!.GetLong("dp"));
    }

    [Fact]
    public void The_back_key_undoes_one_step_at_a_time_and_ends_at_home()
    {
        Open(CommuSelKicker.Scene);
        var listed = Offered;
        Player.TapWhenReady("button_chara");
        Player.StepUntil(() => SceneObject.All<filterbutton_root>().Count > 0);
        // Those who are already here cannot be called, so the picker disables exactly the partners
        // on offer.
        Assert.Equal(listed.Order(), hsDisables.Order());
        Back();
        AwaitPick();
        Pick(listed[1]);
        Player.TapWhenReady("button_boost");
        Back();
        AwaitPhase(Phase.Options);
        Back();
        AwaitPick();
        // Picking one partner must not cost the others their place: after the steps back the whole
        // cast is on stage again.
        Assert.Equal(listed.Order(), ADVCmds.castDic.Keys.Order());
        Back();
        AwaitHome();
    }

    [Theory]
    [InlineData(15)]
    [InlineData(16)]
    [InlineData(4)]
    public void The_page_sets_the_stage_that_was_read_ahead(int hour)
    {
        Clock.Zone = TimeZoneInfo.Utc;
        // Each case starts at minute 59, just before the hour turns, with the zone set to UTC so
        // that the hour is taken as written.
        Clock.UtcNow = new DateTime(2026, 12, 24, hour, 59, 0);
        Open(CommuSelKicker.Scene);
        Assert.Equal(SceneryNow(Selection.jobj!.GetText("mst_community_area_id")), ADVCmds.stg!.scenery!.Place);
    }

    [Fact]
    public void A_change_of_place_brings_three_partners_after_a_call()
    {
        Open(CommuSelKicker.Scene);
        // A partner from outside the offer is called first, so the change of place has to deal
        // with a called guest too.
        Fetch(ParamWatcher.charas!.Keys.Except(Offered).First());
        Player.TapWhenReady("button_change");
        Player.TapWhenReady("Button2");
        Player.StepUntil(() => IsPicking && Offered.Count == 3);
        // Offer, stage and panels have to agree on the same three; a leftover from before would
        // show in one of them.
        Assert.Equal(Offered.Order(), ADVCmds.castDic.Keys.Order());
        Assert.Equal(Selection.charStat2, SceneObject.All<CommuSel_CS>().Where(panel => panel.isDisp));
    }

    [Fact]
    public void The_shortcut_menu_leaves_from_the_options_too()
    {
        Open(CommuSelKicker.Scene);
        Pick(Offered[0]);
        Player.TapWhenReady("shortcut_tab");
        Player.TapWhenReady("004");
        AwaitScene(Mission_Top2.Scene);
    }

    [Fact]
    public void A_call_needs_its_CP()
    {
        // Without CP the call is refused with a message, and a talk offers no boost at all but
        // shows the notice for an empty list.
        Assert.True(AccountSnapshot.ChangePlayer(player => player["cp"] = 0));
        Open(CommuSelKicker.Scene);
        Player.TapWhenReady("button_chara");
        Player.StepUntil(() => DialogWords.Contains("呼び出すにはCP1が必要です"));
        Player.TapWhenReady("Button1");
        AwaitPick();
        Pick(Offered[0]);
        Player.TapWhenReady("button_commu");
        Assert.Equal((0, true), (Boosts.Count, Selection.boost_none.Active));
    }

    /// <summary>
    /// The CP left after the call are divided by the cost: (100 - 40) / 30 gives 2. Presents can
    /// lower the result, as 3 becomes 1 with one present. Too little CP or a cost of 0 gives 0, and
    /// 5000 / 1 is held at 99.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 30, null, 3)]
    [InlineData(100, 40, 30, null, 2)]
    [InlineData(100, 0, 30, 1, 1)]
    [InlineData(10, 40, 30, null, 0)]
    [InlineData(100, 0, 0, null, 0)]
    [InlineData(5000, 0, 1, null, 99)]
    public void The_boost_is_what_CP_and_presents_cover(int cp, int call, int cost, int? presents, int most) =>
        Assert.Equal(most, MaxBoost(cp, call, cost, presents));

    [Fact]
    public void A_trainer_leads_to_the_support_list_without_the_last_event_and_back()
    {
        Open(TrainingSelCtrl.Scene);
        // These three values imitate what an event quest leaves behind in static state. Choosing a
        // trainer must clear them all, or the training would be started under the event's
        // conditions.
        BattleInfo2.s_inst!.SetEventData(new Json { ["event_level"] = 50 });
        Mission_Top2.s_selectUseDecksCount = 2;
        Mission_SupportSelect2.s_ListModeSub = 1; // the deep dungeon costs EP
        TapPanel("riku");
        AwaitScene(Mission_SupportSelect2.Scene);
        Assert.Equal(("tr_riku", 0, 0, null),
            (Mission_Top2.s_selectQuest, Mission_Top2.s_selectUseDecksCount, Mission_SupportSelect2.s_ListModeSub, BattleInfo2.s_inst.GetEventCondition()));
        Player.Wait(2);
        Back();
        AwaitPick();
        Assert.Equal(["toma", "riku", "gen"], Offered);
    }

    /// <summary>
    /// A cost equal to the maximum can be met by recovering, while one BP above it cannot, so the
    /// two cases need different titles.
    /// </summary>
    [Theory]
    [InlineData(0, "BP不足")]
    [InlineData(1, "最大BP不足")]
    public void A_training_that_cannot_be_paid_offers_a_recovery_and_the_pick_goes_on(int beyondMaximum, string title)
    {
        Assert.True(AccountSnapshot.ChangePlayer(player => player["bp"] = 1));
        Open(TrainingSelCtrl.Scene);
        Selection.jobj!["trainers"]![0]["require_bp"] = ParamWatcher.player2.max_bp + beyondMaximum;
        bool isAnswered = false;
        Selection.BPRecoverFromScr(() => isAnswered = true, "toma");
        Assert.False(IsPicking);
        Player.StepUntil(() => DialogWords.Contains(title), 5, title);
        // The longer title contains the shorter one, so the wait above would accept either; this
        // line tells them apart.
        Assert.Equal(beyondMaximum > 0, DialogWords.Contains("最大BP不足"));
        Player.TapWhenReady("Button1");
        AwaitPick();
        Assert.True(isAnswered);
    }

    /// <summary>
    /// With null the answer is right at once. The other rows are first sent as they stand, turned
    /// down with a dialog, and followed by a valid answer.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("[ff0000]パン")]
    [InlineData("🐒あいうえおかきくけこさしすせそ")]
    public void The_question_of_the_day_takes_an_answer_also_after_a_slip_and_ends_at_the_missions(string? slip)
    {
        Open(CommentSelCtrl.Scene);
        Selection.adv.Rcv_SelCharaTouch(ADVCmds.castDic.Keys.First());
        if (slip != null)
        {
            Write(slip);
            Player.TapWhenReady("Button1");
        }
        // The leading space and the backslash are dropped: both the talk and the saved greeting
        // hold just the bare word.
        Write(" パン\\");
        Assert.Contains("「パン」……。", PlayTalk());
        Assert.EndsWith("\nパン", AccountSnapshot.ReadPlayer()!.GetText("salutation"), StringComparison.Ordinal);
        AwaitScene(Mission_Top2.Scene);

        void Write(string text)
        {
            // The talk is played only until the send button appears, because the input belongs to
            // the middle of the scene.
            PlayTalk(until: () => SceneObject.Find("button_send"));
            Player.Wait(.5);
            Player.Type(text);
            Player.TapWhenReady("button_send");
        }
    }

    [Fact]
    public void A_won_quests_scenes_can_be_read_again_and_left_between_them()
    {
        // The quest is started and won through the service, which opens its scenes for reading
        // without a battle being played.
        Ask(Service.battlewin(new() { battle_id = Ask(Service.battle("q1_1", 101)).GetText("battle_id") }));
        var read = new List<int>();
        foreach (int answer in (int[])[0, 1])
        {
            // Set again for each round, because the mission page is opened anew each time.
            Mission_Top2.s_opensOnStoryViews = true;
            OpenBanner("story_q1_1", Mission_Top2.ListMode.LM_STORY);
            read.Add(PlayTalk(answer).Count);
            AwaitScene(Mission_Top2.Scene);
        }
        // The first answer reads on through the scenes and the second leaves between them, so its
        // count is smaller but still covers more than five lines.
        Assert.True(read[0] > read[1] && read[1] > 5, string.Join(", ", read));
        // Rereading must leave no saved position behind.
        Assert.False(Settings.Has(PointCommu.SaveKey));
    }
}

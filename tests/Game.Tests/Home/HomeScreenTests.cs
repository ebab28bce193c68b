/*
 * Plays the home screen as a player meets it: light, guide, touches, decks, news, marks, banners
 * and loading bar. Most tests first shape the state or the menu reply, then call GoHome, and read
 * labels, cast and pictures after stepping the clock. The order matters, since the screen takes
 * the reply when it is entered. Several tests go home repeatedly, because what the guide says
 * depends on what it told on earlier visits.
 */
using System.Numerics;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>What the home screen shows, and those who stand on it.</summary>
public class HomeScreenTests : HomeTest
{
    /// <summary>
    /// Looked up afresh at each use, since the cast and its model change when home is entered
    /// again.
    /// </summary>
    static CharMotionCtrl_c Nagi => ADVCmds.castDic["nagi"].go!.Get<CharMotionCtrl_c>()!;

    [Theory]
    [InlineData(4, "night")]
    [InlineData(9, "morning")]
    [InlineData(17, "dusk")]
    public void The_hub_leads_home_in_the_light_of_the_hour(int hour, string light)
    {
        // The hour is meant in the game's zone, so it is converted before being set as UTC. It
        // must be set before going home, where the stage is chosen: hour 4 gives stage_home_night.
        Clock.UtcNow = TimeZoneInfo.ConvertTimeToUtc(new DateTime(2026, 5, 1, hour, 0, 0), Clock.Zone);
        GoHome();
        Assert.Equal(($"stage_home_{light}", "nagi", "100000001"), (ADVCmds.stgName, ADVCmds.castDic.Keys.Single(), Settings.GetString("UCID")));
        Assert.StartsWith("ようこそ", GuideWords);
        Player.Tap("button_guide");
        AwaitScene("Mission_Top3");
    }

    [Fact]
    public void A_touch_is_answered_with_words_voice_face_and_pose_and_then_the_guide_comes_back()
    {
        GoHome();
        Player.Wait(4);
        // Each row is one touched part and what it must bring about: words, voice, face and pose
        // together.
        foreach (var (part, words, voice, face, pose) in new[]
        {
            ("COL_HeadAbove", "三秒待って。……えへへ。", "nagi_head1", 1007, 1010), ("COL_HeadBelow", "髪、潮でぱさぱさなの。ばれた？", "nagi_head2", 1002, 1012),
            ("COL_Spine1", "あ、そでにクッキーのかけら。見なかったことにして。", "nagi_body1", 1006, 1006),
        })
        {
            Player.TapAt(PlaceOf("nagi", part));
            Player.Wait(.5);
            Assert.Equal((words, "sounds/home_voice/" + voice), (Words("Speech"), VOXEMan.GetPlayInfo(ADVCmds.seidDialog)?.rid));
            // While she speaks, the speech window replaces the guide: alpha 1 against 0.
            Assert.Equal((face, pose, 1, 0), (Nagi.Get<FacialEvent>()!.shapeIDn, Nagi.poseNo, Alpha("Speech"), Alpha("GuideWindow")));
        }
        // Without a further touch she falls back to pose 1040 and the guide returns. After that
        // she must change her pose by herself within 16 seconds.
        Player.Wait(6);
        Assert.Equal((1040, 0, 1), (Nagi.poseNo, Alpha("Speech"), Alpha("GuideWindow")));
        Player.StepUntil(() => Nagi.poseNo != 1040, 16, "that she changes her pose");

        static float Alpha(string window) => SceneObject.Find(window)!.Get<Panel>()!.Alpha;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Everybody_has_four_answers_that_fit_the_window_and_the_clothes(bool areNew)
    {
        if (areNew)
        {
            // Puts everybody who has a further costume into the home deck with that persona, so
            // that the new clothes are worn on the stage.
            var cards = ParamWatcher.mst_persona_array.Where(card => ParamWatcher.GetFurtherCostume(card.mst_persona_id) != null);
            ChangeMenu($"{{ 'homedeck': {{ 'homedeck_setting': 1, 'charas': [{string.Join(',',
                cards.Select(card => $"{{ 'mst_chara_id': '{card.mst_chara_id}', 'mst_persona_id': '{card.mst_persona_id}' }}"))}] }} }}");
        }
        GoHome();
        Assert.Equal(areNew ? "CH_nagi02" : "CH_nagi01", ADVCmds.castDic["nagi"].model);
        Player.Wait(1);
        // The keys are copied first, because frames are played inside the loop and a change to the
        // dictionary would break the enumeration.
        foreach (string who in ParamWatcher.charas!.Keys.ToList())
        {
            ADVCore.EntryCmdJson($$"""{ "command":"char", "name":"{{who}}", "pos":"home_1" }""");
            Player.StepUntil(() => ADVCmds.castDic.ContainsKey(who));
            var said = new HashSet<string>();
            // Two touches on the head and two without a part make four answers. Add gives false
            // for words already heard, so a repetition fails here.
            foreach (string? part in new[] { "COL_HeadAbove", "COL_HeadAbove", null, null })
            {
                ADVCore.JsCall(new Json { ["com"] = "touch_chara", ["cid"] = who, ["part"] = part });
                Player.Wait(.4);
                Assert.True(said.Add(Words("Speech")) && VOXEMan.GetPlayInfo(ADVCmds.seidDialog)?.sid != null, $"{who} {said.Count}");
                // Voices for the new clothes have a path with "/cs_"; the old clothes must not use
                // them.
                Assert.Equal(areNew, VOXEMan.GetPlayInfo(ADVCmds.seidDialog)!.rid.Contains("/cs_"));
                // False means that no text is left over for another page, so the answer fits the
                // window.
                Assert.False(ADVMPS2.s_inst!.textFuncWin.TextOut(false, false), $"{who} {said.Count} needs a second page");
            }
        }
    }

    [Fact]
    public void Heads_follow_the_pointer_and_the_models_go_back_as_they_came()
    {
        GoHome();
        // Kept in a variable, since the cast is no longer to be asked for it once home has been
        // left.
        var model = ADVCmds.castDic["nagi"].go!;
        // The pointer goes to the right edge first and then to the left one, and the head's
        // forward direction must differ by at least .3 along X.
        Assert.InRange(Facing(1130) - Facing(5), .3f, 1);
        Player.Tap("button_shop");
        AwaitScene("ShopLoader");
        Step();
        // Home adds the LookAt for its own use and must take it off before the model serves
        // elsewhere.
        Assert.Null(model.Get<LookAt>());

        float Facing(float x)
        {
            Input.PushMove(new Vector2(x, 400));
            // Gives the head time to turn; read at once, it would still face the old way.
            Player.Wait(1.8);
            return model.Get<Figure>()!.Node("head")!.Forward.X;
        }
    }

    [Fact]
    public void The_home_deck_stands_in_and_leaving_brings_back_the_main_deck_but_no_old_state()
    {
        ChangeMenu("""
            { 'homedeck': { 'leader': 'gen', 'homedeck_setting': 1, 'charas': [
              { 'mst_chara_id': 'riku', 'mst_persona_id': 'ps_riku02', 'boosters': [] }, { 'mst_chara_id': 'gen', 'mst_persona_id': 'ps_gen02' }] } }
            """);
        GoHome();
        // The reply names ps_riku02 for riku, but he is listed with ps_riku01, while gen is listed
        // with the persona named for him.
        Assert.Equal("riku ps_riku01, gen ps_gen02", Listed(Screen.jobj!["charas"], "mst_chara_id", "mst_persona_id"));
        Assert.Equal(("gen", "home_1", 2),
            (ParamWatcher.player!["deck"]!.GetText("leader"), ADVCmds.castDic["gen"].go!.Parent!.Parent!.Name, ADVCmds.castDic.Count));
        // New state arrives while the home deck stands in. Leaving must bring back the main deck
        // with its leader nagi and still keep this cp of 7, so restoring a whole old copy of the
        // player would fail.
        ParamWatcher.SetData(new Json { ["player"] = new Json { ["cp"] = 7 } });
        Player.Tap("button_shop");
        AwaitScene("ShopLoader");
        Assert.Equal(("nagi", 7), (ParamWatcher.player["deck"]!.GetText("leader"), ParamWatcher.player2.cp));
        Assert.All(ParamWatcher.player["member"]!.Items, member => Assert.True(member.Has("chara_exp")));
        // The persona worn only for home is undone as well.
        Assert.Equal("ps_gen01", ParamWatcher.charas!["gen"]!.GetText("mst_persona_id"));
    }

    [Fact]
    public void Without_the_setting_the_main_deck_stands_there()
    {
        // With the setting at 0 the empty list is not used, and the four of the main deck appear.
        ChangeMenu("{ 'homedeck': { 'homedeck_setting': 0, 'charas': [] } }");
        GoHome();
        Assert.Equal("nagi imoto toma iori", string.Join(' ', ADVCmds.castDic.Keys));
    }

    [Fact]
    public void New_clothes_are_told_of_once_each_and_lead_to_their_slot()
    {
        GoHome();
        CardRooms.Give(["ps_riku05", "ps_gen04", "ps_riku02"]);
        // The three new personas give two pieces of news, one on each visit, and the third visit
        // is back to the greeting.
        foreach (string news in (string[])["リクさまの", "岩城先生の", "おかえり"])
        {
            GoHome();
            Assert.StartsWith(news, GuideWords);
        }
        CardRooms.Give(["ps_iori05"]);
        GoHome();
        // While clothes are being told of, the guide's button leads to the card list and not to
        // its usual place.
        Player.Tap("button_guide");
        AwaitScene(CardFilter.Scene);
    }

    [Fact]
    public void Marks_counts_and_a_fever_follow_the_reply()
    {
        EndPoints.Amend = null; // or the server would put its own counts in
        ChangeMenu("{ 'isnew_duty': true, 'isnew_shop': true, 'friendrequest_num': 2, 'giftbox_num': 12, 'fever_remain': 5000 }");
        GoHome();
        // Writes each menu item as the first two letters of its name, "!" for a mark and then its
        // count: "03!" is item 03 marked as new, and "102" is item 10 with a count of 2.
        string[] shown = [.. SceneObject.All<MainMenuItem>().Select(item =>
            $"{item.Owner.Name[..2]}{(item.m_new is { Enabled: true } ? "!" : "")}{item.Owner.Child("count")!.GetBelow<Label>()?.Text}").Order()];
        Assert.Equal(["013", "02", "03!", "04", "09!", "102", "20"], shown);
        Assert.Equal(("12", false), (Screen.presentIcon.Child("count/number")!.Get<Label>()!.Text, Screen.presentIcon.Child("newicon")!.Active));
        Assert.Equal((true, 2), (Mission_Top2.s_hasNewStrory, ParamWatcher.friendStatus!.GetLong("recv_request_count")));
        Step();
        Assert.Equal(("button_gacha2", true), (Screen.sprGachaButton.Picture, Screen.feverFx.Active));
        // The 5000 of fever_remain are milliseconds, so after 5.5 seconds the button, the effect
        // and the timer must all have gone back.
        Player.Wait(5.5);
        Assert.Equal(("button_gacha", false, false), (Screen.sprGachaButton.Picture, Screen.feverFx.Active, Screen.twcFever.Owner.Active));
    }

    [Fact]
    public void That_the_story_has_ended_is_told_on_one_visit_then_other_news_and_then_the_plain_greeting_returns()
    {
        EndPoints.Amend = null;
        ChangeMenu("{ 'next_quest': null, 'new_outfits': ['cs_riku_02'] }");
        // One entry for each visit. The negative lookahead makes sure that the later greetings no
        // longer mention the end of the story, which the first one does.
        foreach (string words in (string[])["おかえり.*おしまい", "リクさまの", "おかえり(?!.*おしまい)", "おかえり(?!.*おしまい)"])
        {
            GoHome();
            Assert.Matches("^" + words, GuideWords);
        }
    }

    [Fact]
    public void Without_presents_the_other_icons_keep_their_places()
    {
        EndPoints.Amend = null;
        var places = new List<string>();
        foreach (int presents in (int[])[3, 0])
        {
            ChangeMenu($"{{ 'giftbox_num': {presents} }}");
            GoHome();
            Step(2);
            Assert.Equal(presents > 0, Screen.presentIcon.Active);
            // The places are kept as one text for each round, so a shift of any of the three
            // buttons shows in the comparison below.
            places.Add(string.Join(" ", from name in (string[])["button_news", "button_deck", "button_tour"] select Player.PlaceOf(SceneObject.Find(name)!)));
        }
        Assert.Equal(places[0], places[1]);
    }

    [Fact]
    public void The_banners_take_turns_and_each_leads_its_own_way()
    {
        GoHome();
        var signs = ParamWatcher.mst_information_array.Where(row => row.type == "banner").OrderByDescending(row => row.priority);
        // The screen shows the strip version of the picture named in the table, from the highest
        // priority down.
        string[] pictures = [.. signs.Select(row => row.data + "_strip")];
        // The list is gone through twice, so the turn from the last banner back to the first is
        // covered too.
        foreach (string picture in pictures.Concat(pictures))
        {
            Assert.Equal(picture, Screen.banner.Front.Picture);
            Assert.Contains(picture, Sprites.Names);
            Step(305, .1);
        }
        // Turns on until the banner with the ticket link is in front, since a tap follows
        // whichever is showing.
        while (Screen.banner.Front.Picture != "gacha_moon_strip")
            Step(305, .1);
        // The real screen uses up what the link has told it.
        SceneFiles.Offer($"scenes/{GachaTopGUI.Scene}.xml", "<scene/>");
        Player.Tap("Banner");
        AwaitScene("GachaTop3");
        Assert.Equal(GachaTopGUI.selectTabNo.Ticket, GachaTopGUI.selectTab);
    }

    [Fact]
    public void Banners_are_ordered_even_where_their_priorities_make_no_order()
    {
        var now = DateTime.UnixEpoch.AddSeconds(100);
        // At second 100 "over" has just ended, because the end itself no longer counts, and
        // "coming" starts a second later. "new" and "old" share priority 5, and the later start
        // goes first.
        MstInformation[] rows = [Row("low", 2), Row("old", 5), Row("new", 5, start: 9), Row("over", 9, end: 100), Row("coming", 9, start: 101)];
        Assert.Equal("new old low", string.Join(' ', MyPageV2.BannersOf(rows, now).Select(row => row.title)));
        // The largest int as a time lies in 2038, yet the row is still shown in 2040: that value
        // stands for no end.
        Assert.Single(MyPageV2.BannersOf([Row("endless", 1, end: int.MaxValue)], new DateTime(2040, 1, 1, 0, 0, 0, DateTimeKind.Utc)));
        // The priorities 0, .4 and .8 repeat and must leave the rows in their given order. Forty
        // rows are beyond the short lists that List.Sort happens to keep in order, so an unstable
        // sort would be noticed.
        var close = Enumerable.Range(0, 40).Select(i => Row($"{i}", i % 3 * .4f)).ToList();
        Assert.Equal(close, MyPageV2.BannersOf(close, now));

        static MstInformation Row(string title, float priority, int start = 1, int end = 200) =>
            new() { type = "banner", title = title, priority = priority, startdate = start, enddate = end };
    }

    [Fact]
    public void A_friend_is_praised_through_the_guide_once_a_day()
    {
        GoHome();
        Player.StepUntil(() => Screen.touch_good.Active, 45, "that the guide passes on a friend's word");
        // The link is kept before the tap, because the guide's words change afterwards and the
        // friend's code is read from it.
        string link = GuideWin.s_inst!.winText.linkstr!;
        Player.Tap("button_guide");
        Player.StepUntil(() => Screen.IsIdle && GuideWords.Contains("お届けしました"));
        Assert.True(ParamWatcher.IsSendGoodYet(MyPageV2.FriendCodeIn(link)));
        Assert.Equal(0, Service.statusCode);
        // The same link on the same day still shows its text, but offers neither the mark nor the
        // button.
        ADVCore.EntryCmdJson($$"""{ "command":"imSetGuide", "text":"&link({{link}})もう一度" }""");
        Step(2);
        Assert.Equal(("もう一度", false, false), (GuideWords, Screen.touch_good.Active, SceneObject.Find("button_guide")!.Get<Button>()!.Enabled));
    }

    [Fact]
    public void The_loading_bar_stays_where_it_is_when_no_more_steps_are_expected()
    {
        Scenes.Load(MyPageV2Kicker.Scene);
        Player.StepUntil(() => ADVCore.s_inst!.bLoadWatch);
        // The page's count ends without a load, and a load ends all the same.
        ADVCore.StopEntryCmd(true);
        (ADVCore.s_inst!.bLoadCount, ADVCore.s_inst.loadCnt) = (false, 1);
        // The bar has to be somewhere in the middle for the test to mean anything; at 0 or 100 it
        // would stand still anyway.
        int before = SceneLoader.s_inst!.GetProgressPersent();
        Step();
        Assert.InRange(before, 1, 99);
        Assert.Equal(before, SceneLoader.s_inst.GetProgressPersent());
    }
}

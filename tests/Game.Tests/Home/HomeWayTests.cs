/*
 * Leaves the home screen by buttons, links, the back key and the end of the tutorial, and checks
 * where the player arrives and what the next screen finds. Where a test needs a special save or
 * setting, it writes it first and loads the hub afterwards, since home is expected to start from
 * it. GoHome waits until the page is idle; then comes a tap or a call of CallFromInfoWebView, and
 * AwaitScene looks for the target among the loaded scenes. What was handed over is read from
 * static fields and settings, which outlast a change of scene.
 */
namespace GlassTide.Tests;

/// <summary>The ways out of the home screen.</summary>
public class HomeWayTests : HomeTest
{
    [Fact]
    public void Every_button_leads_to_its_screen_and_home_is_there_again_afterwards()
    {
        ChangeMenu("{ 'giftbox_num': 3 }");
        GoHome();
        // The third entry is the expected list mode, and an empty one is not checked. Duty, event
        // and tour open the same scene, so the mode alone tells them apart.
        foreach (var (button, scene, list) in new[]
        {
            ("button_duty", "Mission_Top3", "LM_STORY"), ("button_event", "Mission_Top3", "LM_EVENT"), ("button_tour", "Mission_Top3", "LM_TOUR"),
            ("button_gacha", "GachaTop3", ""), ("button_commu", "CommuSelect3", ""), ("button_shop", "ShopLoader", ""),
            ("button_friend", "FriendTop", ""), ("button_deck", "Character_Top", ""), ("button_menu", "MenuTop2", ""),
            ("button_present", "PresentBox", ""), ("Banner", "GachaTop3", ""),
        })
        {
            Player.Tap(button);
            AwaitScene(scene);
            // Home's cast has to be gone by the time the next scene is open; the last assertion of
            // the loop wants "nagi" back as the sole member.
            Assert.Empty(ADVCmds.castDic);
            if (list != "")
                Assert.Equal(list, $"{Mission_Top2.s_ListMode}");
            Player.Wait(1);
            // TrueForAll holds for an empty list, so on screens without these controllers both
            // waits end at once. On the others, the back key is held back until the controller can
            // act.
            Player.StepUntil(() => SceneObject.All<CommuSelCtrl3>().TrueForAll(selection => selection.CanAct));
            Player.StepUntil(() => SceneObject.All<GachaTopGUI>().TrueForAll(gacha => gacha.CanAct));
            Player.Press(Key.Escape);
            AwaitHome();
            Assert.Equal(("nagi", "sounds/bgm/mypage"), (ADVCmds.castDic.Keys.Single(), Music));
        }
    }

    [Fact]
    public void Links_tell_the_next_screen_how_to_open()
    {
        ChangeMenu("{ 'giftbox_num': 1 }");
        // The real screen uses up what the link has told it.
        SceneFiles.Offer($"scenes/{GachaTopGUI.Scene}.xml", "<scene/>");
        // The book of the sub cards was open last.
        Card_Collection.s_CardCollectionMode = Card_Collection.CardCollectionMode.CCM_SUBPERSONA_COLLECTION;
        (string Link, string Scene, Func<object> State, string Expected)[] links =
        [
            ("_menugacha_eventtab@42", "GachaTop3", () => (GachaTopGUI.selectTab, GachaTopGUI.s_JumpBaner), "(Event, 42)"),
            ("_menugacha_normaltab@7", "GachaTop3", () => (GachaTopGUI.selectTab, GachaTopGUI.s_JumpBaner), "(Normal, 42)"),
            ("_menuduty_campaigntab@9", "Mission_Top3", () => (Mission_Top2.loadTabNo(default), Mission_Top2.s_JumpBaner), "(Campaign, 9)"),
            ("_menudecksub", "Character_Top", () => (Character_Top.s_selectTabNo, Character_Top.s_returnSceneName), "(Sub, MyPageV2Kicker)"),
            ("_menudepot", "Character_Top", () => (Character_Top.s_selectTabNo, Character_Top.s_CharacterTopMode), "(Sub, CTM_DEPOT)"),
            ("_menudeck_card_sell", "Character_TopDumy", () => Character_TopDumy.s_characterTopDumyMode, "CTD_SALEMAIN"),
            ("_menushop_itemexchange", "Ranking", () => (Ranking.s_RankingMode, Ranking.s_RankingFrom), "(RM_ITEMEXCHANGE, ShopLoader)"),
            ("_menumenu_cardcollection", "Card_Collection", () => Card_Collection.s_CardCollectionMode, "CCM_PERSONA_COLLECTION"),
            ("_menumenu_presentitem", "Ranking", () => (Ranking.s_RankingMode, Ranking.s_RankingFrom), "(RM_ITEMLIST, MenuTop2)"),
            ("_menufriend_request", "Mission_SupportSelect", () => Mission_SupportSelect2.s_ListMode, "LM_FRIENDREQUEST"),
            ("_menumenu_option", "MenuTop2", () => Settings.GetString("MenuToGo"), "button_option"),
            ("_menumenu", "MenuTop2", () => Settings.Has("MenuToGo"), "False"),
            ("_menucomtraining", "CommuSelect3", () => CommuSelCtrl3.mode, "Comment"),
            ("_sceneCard_Collection", "Card_Collection", () => ADVCmds.castDic.Count, "0"),
        ];
        // The order of the rows matters, because static fields carry over:
        // "_menugacha_normaltab@7" still expects the banner 42 that the row before it has set. The
        // state is a function so that it is read after the scene has opened, not when the table is
        // built.
        foreach (var (link, scene, state, expected) in links)
        {
            GoHome();
            Screen.CallFromInfoWebView(link);
            AwaitScene(scene);
            // The link stands on both sides so that a failure names the row it belongs to.
            Assert.Equal((link, expected), (link, $"{state()}"));
        }
        // The last one left without a farewell: the page must not go on acting, which the log would tell.
        Player.Wait(25);
    }

    [Theory]
    [InlineData("button_ranking", "Ranking")]
    [InlineData("button_option", "MenuTop2")]
    public void The_talks_lead_back_to_the_menu_and_the_shortcuts_lead_to_them_again(string button, string scene)
    {
        GoHome();
        Player.Tap("button_menu");
        AwaitScene(MenuTop.Scene);
        Player.TapWhenReady(button);
        Player.Wait(2);
        Player.TapWhenReady("button_cp");
        AwaitTalks();
        Player.Press(Key.Escape);
        // The back key returns to the screen from which the talks were opened, not to home; from
        // there the shortcut "005" must reach them again.
        AwaitScene(scene);
        Player.Wait(2);
        Player.TapWhenReady("shortcut_tab");
        Player.TapWhenReady("005");
        AwaitTalks();

        // The list pattern wants exactly one selection that can act. With none or two of them, as
        // may happen while scenes change, the wait goes on.
        void AwaitTalks() => Player.StepUntil(() => SceneObject.All<CommuSelCtrl3>() is [{ CanAct: true }], 10, "that the talks can be chosen");
    }

    [Fact]
    public void Links_that_are_unsafe_or_barred_change_nothing()
    {
        // Records what would be opened, so that no real browser starts and the addresses can be
        // counted at the end.
        var browsed = new List<string>();
        Device.Browser = address =>
        {
            browsed.Add(address.AbsoluteUri);
            return true;
        };
        EndPoints.Amend = null; // without the server's presents the way into the box is barred
        GoHome();
        string words = GuideWords;
        foreach (string link in new[]
        {
            "_httpx:calc", "_http; rm -r", "_sceneBoot", "_scene../templates/services", "_sceneNowhere", "_send_good", "_menupresent", "",
        })
        {
            Screen.CallFromInfoWebView(link);
            // The page must be idle directly after the call: a refused link may not even begin to
            // leave. The link is the message of a failure.
            Assert.True(Screen.IsIdle, link);
        }
        Screen.CallFromInfoWebView("go_https://example.org/a");
        Player.Wait(.5);
        // Single also proves that none of the links in the loop reached the browser. The guide's
        // words, noted before the loop, must be unchanged.
        Assert.Equal(("https://example.org/a", words, true), (browsed.Single(), GuideWords, Screen.IsIdle));
        foreach (string complaint in new[] { "httpx:calc", "rm -r", "\"Boot\"", "../templates", "Nowhere" })
            ExpectLog(complaint);
    }

    [Fact]
    public void After_a_name_that_leads_nowhere_home_comes_back_whole()
    {
        GoHome();
        Screen.CallFromInfoWebView("_menuattic");
        // Waits for the old cast to leave first. Otherwise AwaitHome could be satisfied by the
        // page that is just being left, and the checks would not see the one that comes back.
        Player.StepUntil(() => ADVCmds.castDic.Count == 0);
        AwaitHome();
        ExpectLog("\"attic\" leads nowhere");
        Assert.Contains("nagi", ADVCmds.castDic.Keys);
        Assert.StartsWith("おかえりなさいませ", GuideWords);
        Player.Tap("button_shop");
        AwaitScene("ShopLoader");
    }

    [Fact]
    public void The_news_come_once_after_the_start_and_again_on_request_and_give_the_shortcuts_back()
    {
        // This setting makes home open the news by itself. It is gone after the first showing,
        // which is why the second GoHome below finds no "Webbase".
        Settings.SetInt("fromboot", 1);
        GoHome();
        Player.Wait(25); // the guide would have gone on to other things
        CloseNews();
        Assert.StartsWith("ようこそ", GuideWords);
        Assert.False(Settings.Has("fromboot"));
        Player.Tap("button_news");
        CloseNews();
        Player.Tap("button_cp");
        Player.Wait(.6);
        Player.Tap("002");
        AwaitScene("GachaTop3");
        GoHome();
        Assert.Null(SceneObject.Find("Webbase"));

        // Besides the closed window, this checks that no dialog has come up: on home itself the
        // back key asks whether to quit, so a key press that got through to the page would show
        // here.
        void CloseNews()
        {
            Player.WaitFor("Webbase");
            Player.Wait(.8);
            Player.Press(Key.Escape);
            Player.Wait(.5);
            Assert.False(SceneObject.Find("Webbase") || MsgDlg.IsOpening());
        }
    }

    [Fact]
    public void A_link_in_the_news_closes_them_and_leads_on()
    {
        Settings.SetInt("fromboot", 1);
        GoHome();
        // Sends the link to the news window by name, the way a page inside it would call, instead
        // of calling the home screen directly.
        Player.WaitFor("Webbase").Send("CallFromInfoWebView", "_menushop");
        AwaitScene("ShopLoader");
        Assert.Equal(0, SceneLoader.s_inst!.sprWipe!.Owner.LocalPosition.Y);
    }

    [Fact]
    public void A_tour_needs_five_people()
    {
        // Keeps the first four characters, one short of the five that a tour needs. The tap must
        // then bring a dialog and leave the page idle.
        LocalSave.Change(owned => owned["charas"] = Json.Array(owned["charas"]!.Items.Take(4)));
        GoHome();
        Player.Tap("button_tour");
        Player.Wait(.6);
        Assert.True(MsgDlg.IsOpening() && Screen.IsIdle);
    }

    [Fact]
    public void The_back_key_asks_before_it_quits()
    {
        GoHome();
        // The first button keeps the game running and must take the dialog's background away too;
        // the second one quits.
        Answer("Button1");
        Assert.False(World.HasQuit || MsgDlg.IsBgOpening());
        Answer("Button2");
        Assert.True(World.HasQuit);

        void Answer(string button)
        {
            Player.Press(Key.Escape);
            // Calls the present button's handler while the question is coming up. The page must
            // still be idle afterwards, so the call may not lead away from under the dialog.
            Screen.OnClickPresent();
            Player.Wait(.8);
            Assert.True(Screen.IsIdle);
            Player.Tap(button);
            Player.Wait(.6);
        }
    }

    [Fact]
    public void The_last_lesson_locks_the_menu_and_ends_the_tutorial()
    {
        AccountSnapshot.ChangePlayer(player => (player["tutorialend"], player["tutorial_seq"]) = (0, 810));
        // GoHome is not used here, because it waits until home takes touches, whereas the lesson
        // has to run first.
        Scenes.Load(MyPageV2Kicker.Scene);
        Player.StepUntil(() => ADVCore.cur_mode == ADVCore.Mode.TUTORIAL && ADVCore.isReady);
        Player.Step(5);
        // The two buttons are held back differently: duty is there but disabled, while the tour
        // button cannot be found at all.
        Assert.False(SceneObject.Find("button_duty")!.Get<Button>()!.Enabled || SceneObject.Find("button_tour"));
        new Gallery.Pupil(Player).LearnUntil(Tutorial.PROGRESS_END_NO);
        AwaitHome();
        Assert.Null(Tutorial.GetProgress());
        Player.Tap("button_tour");
        AwaitScene("Mission_Top3");
    }
}

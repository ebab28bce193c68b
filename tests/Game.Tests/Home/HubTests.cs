/*
 * Checks how the hub scene chooses the screen that follows it. The wish is left in settings:
 * "mv2kNext" names the next screen, "mv2kBack" the one after it and "mv2kBGM" the music; Pass then
 * loads the hub and returns the name of the scene that it gives way to. A fresh start, an unknown
 * name or a pending lesson overrules the wish. The last two tests deal with the login bonus, which
 * can come in between.
 */
namespace GlassTide.Tests;

public class HubTests : HomeTest
{
    [Fact]
    public void Every_name_leads_to_its_screen_once()
    {
        // The number after "EventExtension" is an index from zero into this list, so
        // "EventExtension1" leads to "FriendSearch".
        ShortCutCtrl_Add.s_NextSceneNames = ["Ranking", "FriendSearch"];
        CommuSelCtrl3.eventInfo = new Json { ["mst_event_id"] = "c1" };
        (string Next, string Scene, Func<object>? Mode, string Expected)[] ways =
        [
            ("GachaTop", "GachaTop3", null, ""), ("MissionSel", "Mission_QuestSelect2", null, ""), ("FinalCheck", "Mission_FinalCheck", null, ""),
            ("ShopLoader", "ShopLoader", null, ""), ("FriendTop", "FriendTop", null, ""), ("MenuTop", "MenuTop2", null, ""),
            ("Character_TopDumy", "Character_TopDumy", null, ""), ("Ranking", "Ranking", null, ""), ("EventExtension1", "FriendSearch", null, ""),
            ("SupportSel", "Mission_SupportSelect", null, ""), ("Notice", "Webbase", null, ""),
            ("TrainingSelect", "CommuSelect3", () => CommuSelCtrl3.mode, "Training"), ("CommuSelect", "CommuSelect3", () => CommuSelCtrl3.mode, "Commu"),
            ("CommentInpSelect", "CommuSelect3", () => CommuSelCtrl3.mode, "Comment"), ("CommuEventSelect", "CommuSelect3", () => CommuSelCtrl3.mode, "Event"),
            ("MissionTop", "Mission_Top3", () => Mission_Top2.s_ListMode, "LM_STORY"), ("EventTop", "Mission_Top3", () => Mission_Top2.s_ListMode, "LM_EVENT"),
            ("TourTop", "Mission_Top3", () => Mission_Top2.s_ListMode, "LM_TOUR"),
            ("DeckTopMain", "Character_Top", () => Character_Top.s_CharacterTopMode, "CTM_DECK"),
            ("DepotTop", "Character_Top", () => Character_Top.s_CharacterTopMode, "CTM_DEPOT"),
            ("DeckTopSub", "Character_Top", () => Character_Top.s_CharacterTopMode, "CTM_DECK"),
        ];
        foreach (var (next, scene, mode, expected) in ways)
        {
            Settings.SetString("mv2kNext", next);
            // The tuple is evaluated from left to right: Pass has moved on before the mode and the
            // setting are read. The name must be used up, or the next visit would lead to the same
            // screen again.
            Assert.Equal((next, scene, expected, false), (next, Pass(), $"{mode?.Invoke()}", Settings.Has("mv2kNext")));
        }
    }

    [Fact]
    public void A_visit_has_its_music_and_leads_back()
    {
        Settings.SetString("mv2kNext", "CommuSelect");
        Settings.SetString("mv2kBack", "MissionSel");
        Settings.SetString("mv2kBGM", "gacha");
        MyPageV2Kicker.GoToNext();
        Assert.Equal("sounds/bgm/gacha", Music);
        AwaitScene("CommuSelect3");
        // On the way out the hub moves the way back into the place of the next screen. The first
        // Pass below therefore leads to the quests, and the second, with nothing left, to home.
        Assert.Equal(("MissionSel", false, false), (Settings.GetString("mv2kNext"), Settings.Has("mv2kBack"), Settings.Has("mv2kBGM")));
        Assert.Equal("Mission_QuestSelect2", Pass());
        Assert.Equal("MyPageV2", Pass());
    }

    /// <summary>
    /// The first case has a known name but comes from the start. The others fail by name or by
    /// index: the list below has one entry, so both 7 and -1 lie outside it.
    /// </summary>
    [Theory]
    [InlineData("GachaTop", 1)]
    [InlineData("Nowhere", 0)]
    [InlineData("EventExtension7", 0)]
    [InlineData("EventExtension-1", 0)]
    public void After_the_start_and_with_an_unknown_name_the_way_leads_home(string next, int fromBoot)
    {
        ShortCutCtrl_Add.s_NextSceneNames = ["Ranking"];
        Settings.SetInt("fromboot", fromBoot);
        Settings.SetString("mv2kNext", next);
        Settings.SetString("mv2kBack", "MissionSel");
        Settings.SetString("mv2kBGM", "gacha");
        Assert.Equal("MyPageV2", Pass());
        // The wish is dropped together with its music, which must not have begun to play.
        Assert.Equal(("", false, false), (Music, Settings.Has("mv2kNext"), Settings.Has("mv2kBGM")));
        if (fromBoot == 0)
            ExpectLog("which the hub does not know");
    }

    [Fact]
    public void A_pending_lesson_comes_before_the_settings_and_is_begun_only_once()
    {
        AccountSnapshot.ChangePlayer(player => player["tutorialend"] = 0);
        Settings.SetString("mv2kNext", "GachaTop");
        // The lesson wins over "mv2kNext" but does not use it up. The second pass leads home
        // although the tutorial has still not ended in the save.
        Assert.Equal("BattleLoad", Pass());
        Assert.Equal("MyPageV2", Pass());
        Assert.Equal("GachaTop", Settings.GetString("mv2kNext"));
    }

    [Fact]
    public void The_page_tells_whether_a_bonus_is_due()
    {
        var script = new SceneObject("Hub").Add<ADVMPV2K>();
        // Null means that no answer has come yet, which keeps a missing answer apart from "no
        // bonus is due".
        bool? isDue = null;
        ADVCore.SetUp();
        script.Init(() => script.StartJSCheck(new Json(), answer => isDue = answer));
        Player.StepUntil(() => isDue != null);
        Assert.False(isDue);
    }

    [Fact]
    public void The_way_by_the_login_bonus_takes_along_what_the_login_brought()
    {
        Scenes.Load(MyPageV2Kicker.Scene);
        // The bonus arrives with the login, so the way to it may be taken only after this wait;
        // the text at the end shows that its count came along.
        Player.StepUntil(() => ParamWatcher.loginBonus?.Has("login_bonus") == true);
        SceneObject.Find(nameof(MyPageV2Kicker))!.Get<MyPageV2Kicker>()!.GoLoginBouns();
        AwaitScene(LIBonus.Scene);
        Player.StepUntil(() => ADVLIBonus.s_inst!.lib_panel.labText.Text.Contains("通算ログイン     1日目"));
    }

    /// <summary>Loads the hub, and tells the scene that comes after it.</summary>
    string Pass()
    {
        Scenes.Load(MyPageV2Kicker.Scene);
        Step();
        // The hub and the script scene are stations on the way, not results, so the wait passes
        // over them. Shown takes the last loaded scene besides the surviving one.
        Player.StepUntil(() => Shown() is not (MyPageV2Kicker.Scene or "UseScriptsInAssetBundle"), 10, "that the hub has gone on");
        return Shown();

        static string Shown() => Scenes.Loaded.Last(scene => scene != Scenes.Surviving).Name;
    }
}

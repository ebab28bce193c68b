namespace GlassTide.Tests;

/// <summary>From the real home screen through the shortcut menu and the hub to each kind of destination, and home again.</summary>
public class RoundTripTests : OperationTest
{
    [Fact]
    public void After_the_news_the_shortcut_menu_leads_from_screen_to_screen_and_the_way_home_is_open()
    {
        Status(Service.masterdata2());
        ShippedData.Copy("web/news.html", "web/news.html");
        Settings.SetInt("fromboot", 1);
        SceneLoader.s_inst!.GoMyPageKicker();
        Tap("Webbase/button_back");
        (string Button, string Scene)[] ways =
        [
            ("002", "GachaTop3"), ("003", "Mission_Top3"), ("005", "CommuSelect3"), ("004", "Mission_Top3"), ("006", "Character_TopDumy"),
            ("011", "Ranking"), ("001", "MyPageV2"), ("014", "MenuTop2"), ("007", "Character_TopDumy"), ("013", "Webbase"),
        ];
        foreach (var (button, scene) in ways)
        {
            Tap("shortcut_tab");
            Tap(button);
            Arrive(scene);
        }
        Tap("button_back");
        Arrive("MenuTop2");
        Tap("button_back");
        Arrive("MyPageV2");
        Tap("shortcut_tab");
        Assert.True(ShortCutCtrl.IsMenuDispOn());
    }

    void Arrive(string scene) => Player.StepUntil(() => Scenes.Loaded.Any(loaded => loaded.Name == scene), 5, scene);

    /// <summary>When it has come, and the screen has settled.</summary>
    void Tap(string name)
    {
        Player.WaitFor(name.Split('/')[0]);
        Player.Wait(1.5);
        Player.Tap(name);
    }
}

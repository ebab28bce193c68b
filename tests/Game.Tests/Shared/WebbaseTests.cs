/*
 * Checks the page screen that shows local HTML, either over another scene or alone. An opener sets
 * displayMode and the static callFunc and exitFunc before the Webbase scene is loaded; links then
 * go to the one, and the end of the page goes to the other, which destroys the page itself.
 * OpenOver plays that opener and writes what it is told into heard, in order. Without an opener
 * the page has to choose the next scene by itself.
 */
using static GlassTide.Webbase.WebDisplayMode;

namespace GlassTide.Tests;

public class WebbaseTests : ServicesTest
{
    readonly List<string> heard = [];

    public WebbaseTests()
    {
        // Two tiny scenes stand for the places the page can leave to, so arriving is proved by the
        // name of their one object.
        SceneFiles.Offer("scenes/MenuTop2.xml", """<scene><object name="Menu"/></scene>""");
        SceneFiles.Offer("scenes/MyPageV2Kicker.xml", """<scene><object name="Hub"/></scene>""");
        // The page has one link for the app and one that leads outside, which are treated
        // differently.
        SafeFile.Write(Path.Combine(Folders.Player, "web", "news.html"),
            """<h1><a href="app:_menushop">購買部</a></h1><p><a href="https://example.org/">外へ</a></p>""");
        ShortCutCtrl.SetActive(true);
    }

    /// <summary>
    /// Of the two taps one link is passed to callFunc, while the outside one brings up a question
    /// and is not heard of. The first Escape takes away that question, so heard is unchanged; the
    /// second closes the page and must also clear both static callbacks, or they would reach into
    /// the next opening.
    /// </summary>
    [Fact]
    public void Over_another_screen_it_passes_links_on_and_the_back_key_closes_first_the_question_and_then_the_page()
    {
        OpenOver(STARTINFO);
        Player.TapAt(new(145, 523));
        Player.TapAt(new(145, 479));
        Player.Wait(.5);
        Player.Press(Key.Escape);
        Player.Wait(.6);
        Assert.Equal(["app:_menushop"], heard);
        Player.Press(Key.Escape);
        Step();
        Assert.Equal(["app:_menushop", "closed"], heard);
        Assert.Equal((0, null, null), (InfoWebView.isAliveWebView(), Webbase.exitFunc, Webbase.callFunc));
    }

    /// <summary>
    /// While the menu is open the page's View cannot be found on screen. Escape closes the menu and
    /// not the page, so nothing is heard; a choice from the menu ends the page with isShortCut set.
    /// </summary>
    [Fact]
    public void The_page_makes_room_for_the_shortcut_menu_and_the_opener_hears_of_a_choice()
    {
        OpenOver(STARTINFO);
        Tap("page_shortcuts");
        Assert.Throws<PlayFault>(() => Player.PlaceOf("View", orWithin: true));
        Player.Press(Key.Escape);
        Player.Wait(.5);
        Player.PlaceOf("View", orWithin: true);
        Assert.Empty(heard);
        Tap("page_shortcuts");
        Tap("002");
        Assert.Equal(["shortcut"], heard);
    }

    /// <summary>
    /// No callbacks are set here. The back button must lead to Menu, and entry 002 of the shortcut
    /// menu to Hub.
    /// </summary>
    [Theory]
    [InlineData("Menu", "button_back")]
    [InlineData("Hub", "page_shortcuts", "002")]
    public void Alone_it_leaves_by_itself(string arrival, params string[] taps)
    {
        Webbase.displayMode = MENUINFO;
        Scenes.Load("Webbase");
        Player.Wait(1);
        Array.ForEach(taps, Tap);
        Player.WaitFor(arrival, 1);
    }

    [Fact]
    public void On_the_title_there_is_no_shortcut_and_a_missing_page_is_told_and_leads_back()
    {
        // Deleted before the page opens, so that loading it fails. The failure is logged with the
        // file's name, and closing the message ends the page like an ordinary exit.
        File.Delete(Path.Combine(Folders.Player, "web", "titleterms.html"));
        OpenOver(TITLEMENUPOLICY);
        ExpectLog("titleterms.html");
        Assert.False(ShortCutCtrl.MayOpen() || SceneObject.Find("page_shortcuts"));
        Tap("Button1");
        Assert.Equal(["closed"], heard);
    }

    [Fact]
    public void Each_page_that_a_link_leads_to_has_its_own_heading()
    {
        SafeFile.Write(Path.Combine(Folders.Player, "web", "help.html"), "<title>あそびかた</title>");
        OpenOver(STARTINFO);
        // Follows a link without a tap; the heading must then come from the new page's title
        // element.
        InfoWebView.loadURL(NetworkConfig.WebURL + "help.html");
        Step(2);
        Assert.Equal("あそびかた", SceneObject.Find("Webbase")!.Get<Webbase>()!.m_title.Text);
    }

    /// <summary>
    /// Switching off stores the present tips under the key, and switching on removes the key, so
    /// the normal case is that nothing is stored.
    /// </summary>
    [Fact]
    public void Who_knows_the_first_lessons_can_choose_others()
    {
        const string Chosen = "nktipsstrings";
        OpenOver(MENUOPTION2);
        Tap("Lessons/off");
        Assert.Equal(EndPoints.s_inst!.loadingTips(), Settings.GetString(Chosen));
        Tap("Lessons/on");
        Assert.False(Settings.Has(Chosen));
    }

    void OpenOver(Webbase.WebDisplayMode mode)
    {
        Webbase.displayMode = mode;
        Webbase.callFunc = (_, link) => heard.Add(link);
        Webbase.exitFunc = page =>
        {
            // The flag is read before the page is destroyed, and it is the one thing that tells a
            // shortcut from a plain close.
            heard.Add(page.Get<Webbase>()!.isShortCut ? "shortcut" : "closed");
            page.Destroy();
        };
        SceneLoader.s_inst!.FadeOut(0);
        Scenes.LoadAdditive("Webbase");
        Player.Wait(1);
    }

    void Tap(string name)
    {
        Player.Tap(name);
        Player.Wait(.6);
    }
}

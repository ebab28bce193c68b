/*
 * Opens pages in the in-game web view and records which scene object hears of it. Two listeners,
 * Menu and Shop, write each message into Heard under their own name. The page has a link to the
 * game, a link to the outside and a script that sends back the key it receives, so each way out of
 * the page can be followed. Loading takes steps, so messages are checked only after some have
 * passed.
 */
namespace GlassTide.Tests;

public class InformationTests : ServicesTest
{
    /// <summary>
    /// Static, so that the listeners reach it without knowing the test. It outlives each test
    /// instance, hence the Clear in the constructor.
    /// </summary>
    static readonly List<string> Heard = [];

    public InformationTests()
    {
        Heard.Clear();
        // Makes the component types of this assembly known before a Listener is added.
        ComponentTypes.Add(typeof(InformationTests).Assembly);
        new SceneObject("Menu").Add<Listener>();
        new SceneObject("Shop").Add<Listener>();
        SafeFile.Write(Path.Combine(Folders.Player, "web", "news.html"), """
            <h1><a href="app:_cmd_close">閉じる</a></h1><p><a href="https://example.org/">外へ</a></p>
            <script>function rcvkey(key) { post("key " + key); }</script>
            """);
    }

    sealed class Listener : Component
    {
        [Message] public void OnInfoWebViewFinishLoad(string text) => Heard.Add($"{Owner.Name}: there {text}");
        [Message] public void OnInfoWebViewError(string text) => Heard.Add($"{Owner.Name}: error");
        [Message] public void CallFromInfoWebView(string text) => Heard.Add($"{Owner.Name}: {text}");
    }

    [Fact]
    public void A_page_tells_the_screen_that_opened_it_or_the_one_on_top()
    {
        // The quote and the line break must reach the script unharmed. The second init, made while
        // the view is open, changes neither the receiver nor the key.
        InfoWebView.init("Menu", "a\"b\n");
        InfoWebView.init("Other", "");
        InfoWebView.setFrame(0, 76, 1136, 564);
        InfoWebView.loadURL(NetworkConfig.WebURL + "news.html");
        Assert.Empty(Heard);
        Step(3);
        Assert.Equal(["Menu: there news.html", "Menu: key a\"b\n"], Heard);
        Heard.Clear();
        InfoWebView.AdditiveParentName = "Shop";
        // There were two inits, so one release leaves the view alive, and it still loads for the
        // name set just before. The second release ends it.
        InfoWebView.release();
        InfoWebView.loadURL("https://example.org/");
        Step(2);
        Assert.Equal(["Shop: error"], Heard);
        InfoWebView.AdditiveParentName = "";
        InfoWebView.release();
        Step();
        Assert.Equal(0, InfoWebView.isAliveWebView());
    }

    [Fact]
    public void It_lies_above_all_and_asks_before_it_leads_out_of_the_game()
    {
        var (before, opened) = (Device.Browser, new List<string>());
        // Stands in for the real browser and notes the host; it is put back at the end because it
        // is shared.
        Device.Browser = uri =>
        {
            opened.Add(uri.Host);
            return true;
        };
        InfoWebView.init("Menu", "");
        InfoWebView.setFrame(0, 76, 1136, 564);
        InfoWebView.loadURL(NetworkConfig.WebURL + "news.html");
        Step(2);
        // The view starts hidden and cannot be tapped until hidden(false) is called.
        Assert.Throws<PlayFault>(() => Player.Tap("View"));
        InfoWebView.hidden(false);
        Step(2);
        // The link to the game lies here and the one to the outside at 479. Only the first is told
        // to the listener.
        Player.TapAt(new(145, 523));
        Step();
        Assert.Contains("Menu: app:_cmd_close", Heard);
        Player.TapAt(new(145, 479));
        // The back key declines the question, so the list of opened hosts holds one entry although
        // the link was tapped twice.
        Player.Press(Key.Escape);
        Player.Wait(.3);
        Assert.Null(SceneObject.Find("leave"));
        Player.TapAt(new(145, 479));
        Player.Wait(.3);
        Player.Tap("leave");
        Assert.Equal(["example.org"], opened);
        Device.Browser = before;
    }

    [Fact]
    public void A_view_that_went_with_its_scene_is_closed()
    {
        InfoWebView.init("Menu", "");
        // Destroys the receiver without a release; the view must not count as alive, and a later
        // init starts afresh with one.
        SceneObject.Find(InfoWebView.ReceiverName)!.DestroyNow();
        Assert.Equal(0, InfoWebView.isAliveWebView());
        InfoWebView.init("Shop", "");
        Assert.Equal(1, InfoWebView.isAliveWebView());
    }
}

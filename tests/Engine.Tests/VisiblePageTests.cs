/*
 * Checks how HTML becomes laid-out text and how a loaded page answers taps, links and scripts.
 * Layout tests feed parsed HTML straight to VisibleLayout with a picture lookup of their own. The
 * others write a file through Show, which loads it into the page that the constructor put inside a
 * clipped scroll view, and then act on that page. What reaches the game or the outside is gathered
 * in one list, so its order is checked too.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class VisiblePageTests : WidgetTest
{
    readonly VisiblePage page;
    /// <summary>
    /// Holds calls, outside addresses and posts in the order they came, each with a word for its
    /// way.
    /// </summary>
    readonly List<string> heard = [];

    public VisiblePageTests()
    {
        // The expected numbers below rest on these sizes: plain text is 10 high, so lines lie 10
        // apart and a full-width letter is 10 wide.
        SceneFiles.Offer("style.xml", """
            <styles>
              <style name="page" size="10"/><style name="page_h1" size="20"/><style name="page_h2" size="15"/>
              <style name="page_link" colour="#0000ff"/><style name="page_line" colour="#00ff00"/>
            </styles>
            """);
        VisiblePage.OpenOutside = address => heard.Add("outside " + address);
        var view = Add("view");
        // The clip reaches 100 to each side and 50 up and down, so a page with its top left at
        // (-100, 50) fills it from the corner.
        view.Add<Panel>(panel => (panel.Clips, panel.ClipSize) = (true, new Vector2(200, 100)));
        view.Add<ScrollView>();
        page = Add("page", -100, 50, view).Add<VisiblePage>(made =>
            (made.Folder, made.Width, made.Pivot, made.Called) = (Home, 200, Pivot.TopLeft, address => heard.Add("called " + address)));
    }

    public override void Dispose()
    {
        // The handler is static and would outlive this test, still writing to its list.
        VisiblePage.OpenOutside = null;
        base.Dispose();
    }

    void Show(string html, string name = "page.html")
    {
        File.WriteAllText(Path.Combine(Home, name), html);
        Assert.True(page.Load(name));
        Player.Step(2);
    }

    /// <summary>
    /// A line break in the source vanishes between Japanese letters but becomes a space between
    /// Latin words. List marks are texts of their own, and a list with start=4 counts from "4.".
    /// Scripts and hidden elements leave no text, and a picture that isn't found shows its alt
    /// text.
    /// </summary>
    [Theory]
    [InlineData("<p>硝子の\n 潮</p><p>two\n words</p>", "硝子の潮|two words")]
    [InlineData("<h1>題</h1>文<br>次<hr><div>下<b>太</b></div>", "題|文/次|下太")]
    [InlineData("<ul><li>一<li>二<ol start=4><li>三</ol></ul>", "◆|一|◆|二|4.|三")]
    [InlineData("<script>x</script><p hidden>a</p><p style='display: none'>b</p><span>残る</span>", "残る")]
    [InlineData("<table><tr><th>名<th>力<tr><td>凪<td>9</table>", "名|力|凪|9")]
    [InlineData("<img src='none.png' alt='絵の名'>", "絵の名")]
    public void Html_becomes_texts_one_below_the_other(string html, string texts)
    {
        var layout = new VisibleLayout(_ => null);
        layout.Lay(PageScripts.Parse(html).Body!, 200);
        // Each text is rebuilt from its laid-out letters, with a line break inside it written as a
        // slash to tell it from the bar between texts.
        var found = layout.Texts.Select(text =>
            string.Concat(text.Layout.Letters.ToArray().Select(letter => char.ConvertFromUtf32(letter.Rune))).Replace('\n', '/'));
        Assert.Equal(texts, string.Join('|', found));
        Assert.True(layout.Height > 0);
    }

    [Fact]
    public void Elements_colour_align_and_shape_their_texts()
    {
        var layout = new VisibleLayout(_ => (400, 100));
        layout.Lay(PageScripts.Parse("""
            <p align="right"><font color="red">赤</font><span style="color:#00f">青</span></p><center><a href="x">先</a></center><img src="wide">
            <table><tr><td>短<td>とても長い文がここにはつづいていて一行には入りません</table>
            """).Body!, 200);
        var letters = layout.Texts[0].Layout.Letters;
        Assert.Equal([new Colour(1, 0, 0), new Colour(0, 0, 1)], new[] { letters[0].Colour!.Value, letters[1].Colour!.Value });
        // Two letters of 10 end at the right edge: 200 - 20 = 180. The single centred letter below
        // begins at (200 - 10) / 2 = 95.
        Assert.Equal(180, letters[0].X);
        Assert.Equal((95, 1), (layout.Texts[1].Layout.Letters[0].X, layout.Texts[1].Layout.Letters[0].Tag));
        // A picture is laid as one letter. At 400 by 100 it is too wide for 200, so both sides are
        // halved.
        Assert.Equal((200, 50), (layout.Texts[2].Layout.Letters[0].Advance, layout.Texts[2].Layout.Letters[0].Size));
        Assert.Equal(1, layout.Texts[3].Layout.Lines.Length);
        Assert.True(layout.Texts[4].Corner.X + layout.Texts[4].Layout.Width <= 200);
    }

    [Fact]
    public void A_text_beside_a_picture_stands_at_its_middle_in_a_table()
    {
        var layout = new VisibleLayout(_ => (400, 100));
        layout.Lay(PageScripts.Parse("<table><tr><td><img src='wide'><td>字</table>").Body!, 200);
        Assert.True(layout.Texts[0].Layout.Height > layout.Texts[1].Layout.Height);
        // The tops differ because the picture is higher, so the middles are compared.
        Assert.Equal(layout.Texts[0].Corner.Y + layout.Texts[0].Layout.Height / 2, layout.Texts[1].Corner.Y + layout.Texts[1].Layout.Height / 2, 0.01f);
    }

    [Fact]
    public void Links_call_the_game_ask_before_they_go_outside_and_lead_to_other_pages()
    {
        Show("<h1>次</h1><p id='end'>下</p>", "next.html");
        string filler = string.Concat(Enumerable.Repeat("<p>行</p>", 20));
        Show($"<a href='app:gacha'>引く</a><br><a href='https://example.org/a'>外へ</a><br>"
            + $"<a href='next.html'>次へ</a><br><a href='#deep'>下へ</a>{filler}<p id='deep'>深い</p>{filler}");
        void Tap(int line) => Player.TapAt(new Vector2(568 - 100 + 10, 320 + 50 - line * 10 - 5));

        Tap(0);
        Tap(1);
        Assert.Equal(["called app:gacha", "outside https://example.org/a"], heard);
        Tap(3);
        Player.Step(2);
        // Scrolling moves the view, the page's parent, upwards. Twenty filler paragraphs of at
        // least 10 each lie above the target, hence no less than 200.
        Assert.InRange(page.Owner.Parent!.LocalPosition.Y, 200, 600);
        // Back to the top, or the next tap would miss the third link.
        page.Follow("#top");
        Player.Step(2);
        Tap(2);
        Assert.Equal("next.html", page.Current);
        // A name that leads out of the folder is refused, and the page shown before stays.
        Assert.False(page.Load("../secret.html"));
        ExpectLog("secret.html");
        Assert.Equal("next.html", page.Current);
    }

    [Fact]
    public void Scripts_change_the_page_while_it_is_read_and_talk_to_the_game()
    {
        // Must be set before Show, since the script posts while the page is being read.
        page.Posted += text => heard.Add("posted " + text);
        Show("<div id='box'>一</div><script>post('ready'); setTimeout(() => { document.getElementById('box').innerHTML = '一<br>二<br>三'; }, 500);</script>");
        Assert.Equal(13, page.Height);
        Player.Wait(0.6);
        // Two more lines of 10 each: 13 + 20 = 33.
        Assert.Equal(33, page.Height);
        Assert.Equal(["posted ready"], heard);
    }
}

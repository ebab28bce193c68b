/*
 * Tests the text formatter without a script or a screen. SetText takes the source, each TextOut
 * puts the next page into lineLst and gives false when nothing is left, and ADVTextWin or
 * ADVTextSel turn the lines into labels. The formatter keeps unread lines and open markup from one
 * SetText to the next, so the order of calls within a test matters.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The markup, lines and pages of script texts, in an area of five full-width characters by two lines.</summary>
public class TextLayoutTests : HeadlessTest
{
    static readonly Colour Base = new(.2f, .4f, .6f, .5f);

    readonly ADVTextFunc text = new();
    readonly Label area;

    public TextLayoutTests()
    {
        // At size 20 a width of 100 holds five characters, and two lines with the spacing of 4
        // between them fill the height of 44 exactly.
        area = new SceneObject("Area", new SceneObject("Window")).Add<Label>(label =>
            (label.Size, label.Width, label.Height, label.Spacing, label.Colour) = (20, 100, 44, new Vector2(0, 4), Base));
        text.Bind(area);
    }

    /// <summary>
    /// In the expected text "/" parts lines and "|" parts runs. Closing signs may hang over the
    /// edge, opening ones move on to the next line, and a surrogate pair counts as one character.
    /// Voice and link vanish from the text, but a tag that is not closed is shown without its
    /// "&amp;". Text between a bare "&amp;" and ";" is not broken even past the width.
    /// </summary>
    [Theory]
    [InlineData("あいうえおかき", "あいうえお/かき")]
    [InlineData("あいうえお。」か", "あいうえお。」/か")]
    [InlineData("あいう『「えお", "あいう/『「えお")]
    [InlineData("「「「「「あい", "「「「「「/あい")]
    [InlineData("あいうえ𠮷か", "あいうえ𠮷/か")]
    [InlineData("あいうえお𠮷", "あいうえお/𠮷")]
    [InlineData("あいうえお&color(red){かき}", "あいうえお|か/き")]
    [InlineData("&size(150){あい}", "あ/い/")]
    [InlineData("あ\n\n&color(red){い}", "あ//い")]
    [InlineData("あいう&えおかき;く", "あいう|えおかき|く")]
    [InlineData("A}B&color(red){C};D", "A}B|C|D")]
    [InlineData("&voice(v)あ&link(l)い&voice(w)", "あ|い")]
    [InlineData("&link(v", "link(v")]
    [InlineData("&size(9", "size(9")]
    [InlineData("", "")]
    public void Texts_break_into_lines_and_runs(string source, string expected)
    {
        text.SetText(source);
        Assert.True(text.TextOut(false, infiniteLine: true));
        Assert.Equal(expected, Page());
        Assert.False(text.TextOut(false, true));
    }

    /// <summary>
    /// Hex values without alpha keep the base's 0.5. A short digit is doubled, so 8 becomes 88,
    /// which is 8/15. Malformed values leave the base colour, and "Red" with a capital gives white.
    /// </summary>
    [Theory]
    [InlineData("#F00", 1, 0, 0, .5f)]
    [InlineData("#f008", 1, 0, 0, 8 / 15f)]
    [InlineData("#0080FF", 0, 128 / 255f, 1, .5f)]
    [InlineData("#FF000080", 1, 0, 0, 128 / 255f)]
    [InlineData("yellow", 1, 235 / 255f, 4 / 255f, 1)]
    [InlineData("Red", 1, 1, 1, 1)]
    [InlineData("#12345", .2f, .4f, .6f, .5f)]
    [InlineData("#ggg", .2f, .4f, .6f, .5f)]
    [InlineData("", .2f, .4f, .6f, .5f)]
    public void A_colour_lasts_until_its_brace(string value, float r, float g, float b, float a) =>
        Assert.Equal([new Colour(r, g, b, a), Base], Runs($"&color({value}){{A}}B").Select(run => run.col));

    /// <summary>
    /// Sizes are held between 1 and 200, and one that is no number leaves the base's 20. After the
    /// inner brace the outer size returns.
    /// </summary>
    [Theory]
    [InlineData("40", 40)]
    [InlineData("99999999999", 200)]
    [InlineData("-5", 1)]
    [InlineData("big", 20)]
    public void Sizes_nest_and_stay_within_reason(string value, int size)
    {
        Assert.Equal([size, 8, size, 20], Runs($"&size({value}){{a&size(8){{b}}c}}d").Select(run => run.sz));
        Assert.Equal(Math.Max(size, 20), text.CalcOutputSize().Y);
    }

    [Fact]
    public void The_line_that_does_not_fit_opens_the_next_page_until_the_formatter_is_reset()
    {
        text.SetText(["あ", "", "&voice(v)いうえおかき&link(l)", "&voice(w)く"]);
        // Both are known before any page is laid out, and of two voices the first counts.
        Assert.Equal(("v", "l"), (text.voicefn, text.linkstr));
        Assert.Equal(["あ/", "いうえおか/き", "く"], Pages());

        // Two lines fill the page, so "う" is left over and heads the page of the next text. Its
        // brace is still open, and only Init brings back the base colour.
        text.SetText("あ\nい\n&color(red){う");
        text.TextOut(false, false);
        text.SetText("え");
        Assert.Null(text.voicefn);
        Assert.Equal(["う/え"], Pages());

        text.Init();
        Assert.Equal(Base, Runs("お").Single().col);
    }

    [Fact]
    public void Runs_stand_on_their_line_and_a_line_that_is_too_wide_is_squeezed()
    {
        (area.Height, area.Owner.LocalPosition) = (100, new Vector3(10, 0, 0));
        var window = new ADVTextWin { area = area };
        text.SetText("あ&size(40){い}\n&color(red){[ff0000]}あいうえおかきくけこ");
        text.TextOut(force1Line: true, false);
        window.CreateUILabels(text.lineLst);
        var labels = window.labelList.ToArray();
        // The first line is 20 + 40 = 60 wide and centred on the area's x of 10, so it runs from
        // -20 to 40, with the centres at -10 and 20. The heights 2 and 12 give both runs the same
        // lower edge, -8.
        Assert.Equal([new(-10, 2, 0), new Vector3(20, 12, 0)], labels[..2].Select(label => label.Owner.LocalPosition));
        // The area reaches from -40 to 60, and the squeezed line must end at that right edge.
        Assert.Equal(60, labels[3].Owner.ToWorld(new Vector3(labels[3].Edges.Right, 0, 0)).X, .01);
        Assert.True(labels[2].Width > 40, "brackets are shown as they stand");

        // An empty list leaves the old labels alive; they go with Clear. From the same two lines
        // ADVTextSel then shows only the first, beside the area's own empty label.
        window.CreateUILabels([]);
        Assert.All(labels, label => Assert.True(label));
        window.Clear();
        new ADVTextSel { area = area }.CreateUILabels(text.lineLst);
        Assert.Equal(["", "あ", "い"], area.Owner.Parent!.GetAllBelow<Label>().Select(label => label.Text));
    }

    string Page() => string.Join('/', text.lineLst.Select(line => string.Join('|', line.strLst.Select(run => run.str))));

    IEnumerable<string> Pages()
    {
        // Each page is laid out only when it is asked for, and reading them uses up the
        // formatter's text.
        while (text.TextOut(false, false))
            yield return Page();
    }

    List<ADVTextFunc.StrData> Runs(string source)
    {
        text.SetText(source);
        // Forced onto one line, so that Single holds however long the source is.
        text.TextOut(true, true);
        return text.lineLst.Single().strLst;
    }
}

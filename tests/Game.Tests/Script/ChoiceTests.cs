/*
 * Puts questions to the player through the page commands sel, selA, sel2 and sel2A, and checks the
 * objects they build and the reply they give. A test sends a command, lets scene time run, presses
 * an object by its name and reads "select" from the reply under the id that Send returned. Names
 * carry the zero-based answer: sel and selA rows are "0000", "0001" and so on, sel2 buttons "0",
 * "1". Only one question is open at a time, so a test that asks twice answers or cancels the first
 * before it sends the second.
 */
using System.Numerics;
using static GlassTide.Tests.TextWindow;

namespace GlassTide.Tests;

public class ChoiceTests : TalkKitTest
{
    /// <summary>
    /// The second answer is pressed, so index 1 must come back both in the reply and in
    /// Talk.select. The question's two array entries appear as two lines, which Shown joins with
    /// "|", and the colour markup must vanish from the text, leaving only its content.
    /// </summary>
    [Theory]
    [InlineData("sel", "0001")]
    [InlineData("selA", "0001")]
    [InlineData("sel2", "1")]
    public void A_question_waits_for_its_answer_and_leaves_nothing_behind(string command, string second)
    {
        Do("{ command: 'text2', nameStr: 'ナギ', str: 'ねえ' }");
        int id = Send($"{{ command: '{command}', question: ['どっち', '？'], answer: ['海', '&color(red){{山}}'] }}");
        Player.Wait(.5);
        Assert.Equal(("ナギ", "どっち|？"), Shown);
        Assert.Equal("山", TextBeside(SceneObject.Find(second)!.GetBelow<Label>()!));
        Player.Tap(second);
        Assert.Equal((1, 1), (AnswerTo(id).GetLong("select"), Talk.select));
        Player.Wait(.5);
        Assert.Equal(("", ""), Shown);
        Assert.Null(SceneObject.Find(second));
        Player.Tap("below");
    }

    /// <summary>
    /// The flag is the expected "result". An empty or numeric answer gives true for sel2, whereas
    /// sel with an empty list gives false. In neither case may the reply hold "select", because
    /// nobody chose anything.
    /// </summary>
    [Theory]
    [InlineData("command: 'sel'", false)]
    [InlineData("command: 'sel', answer: []", false)]
    [InlineData("command: 'sel', answer: 'あ', question: 1", false)]
    [InlineData("command: 'selA', answer: 'あ', extparams: []", false)]
    [InlineData("command: 'selA', answer: 'あ', selectasset: 'failed'", false)]
    [InlineData("command: 'selA', answer: 'あ', returnasset: 'unknown'", false)]
    [InlineData("command: 'sel2'", false)]
    [InlineData("command: 'sel2', answer: 'あ', question: 1", false)]
    [InlineData("command: 'sel2', answer: []", true)]
    [InlineData("command: 'sel2', answer: 3", true)]
    [InlineData("command: 'sel2A', answer: 'あ'", true)]
    [InlineData("command: 'sel2A', answer: 'あ', trans: [{}], selectasset: 'failed'", true)]
    public void With_nothing_to_press_nobody_waits(string command, bool result)
    {
        // The entry exists but holds null, as opposed to "unknown", for which no entry is made
        // here. Both must end the command instead of leaving it waiting.
        Talk.dicLdAS["failed"] = null;
        var answer = Ask($"{{ {command} }}", .1);
        Assert.Equal((result, false), (answer.GetBool("result"), answer.Has("select")));
        Player.Tap("below");
    }

    /// <summary>
    /// Without a filled trans array the anchors limit the count: five answers give three buttons,
    /// and a nested list counts as one answer, so ['a', ['b', 'c']] gives two. With trans entries
    /// the shorter list decides: four answers with two entries give two buttons, one answer with
    /// two entries gives one.
    /// </summary>
    [Theory]
    [InlineData("answer: ['a', 'b', 'c', 'd', 'e']", "High Middle Low")]
    [InlineData("answer: ['a', ['b', 'c']], trans: {}", "Middle Low")]
    [InlineData("answer: 'a', trans: []", "Low")]
    [InlineData("answer: 'a', trans: [{}, {}]", "Answers")]
    [InlineData("answer: ['a', 'b', 'c', 'd'], trans: [{}, {}, {}, {}, {}]", "Answers Answers Answers Answers")]
    [InlineData("answer: ['a', 'b', 'c', 'd'], trans: [{}, {}]", "Answers Answers")]
    public void Buttons_stand_at_the_anchors_unless_the_page_places_them(string arguments, string parents)
    {
        Send($"{{ command: 'sel2', {arguments} }}");
        Assert.Equal(parents, string.Join(' ', SceneObject.All<ADVSel2>().Select(button => button.Owner.Parent!.Name)));
    }

    [Fact]
    public void A_placed_button_grows_without_its_text_and_the_return_button_answers_minus_one()
    {
        LoadAsset("back", """<use template="button" name="back"/>""");
        int id = Send("{ command: 'sel2A', answer: ['あ'], returnasset: 'back', trans: [{ pos: [10, 20, 0], sc: [2, 2, 0] }] }");
        var button = SceneObject.Find("0")!;
        Assert.Equal((new Vector3(10, 20, 0), new Vector3(2, 2, 0)), (button.LocalPosition, button.LocalScale));
        // The labels undo the scale of their button: 2 times .5 is 1, so the text keeps its size.
        // The page gives 0 as the third scale, which has no inverse, and there the label stays at
        // 1.
        Assert.All(button.GetAllBelow<Label>(), label => Assert.Equal(new Vector3(.5f, .5f, 1), label.Owner.LocalScale));
        Player.Tap("back");
        Assert.Equal(-1, AnswerTo(id).GetLong("select"));
        Assert.Null(SceneObject.Find("back"));
    }

    /// <summary>
    /// The button is held by reference and clicked directly, since the new question has a button
    /// "0" too and a press by name could reach that one. The click must neither answer the new id
    /// nor keep the old button alive.
    /// </summary>
    [Fact]
    public void The_buttons_of_a_cancelled_question_do_not_answer_the_next_one()
    {
        Send("{ command: 'sel2', answer: ['a', 'b', 'c'] }");
        var old = Player.WaitFor("0");
        Player.Wait(.5);
        ADVCore.CancelCmdAll();
        int id = Send("{ command: 'sel2', answer: 'd' }");
        old.GetBelow<Button>()!.Click();
        Player.Wait(.5);
        Assert.False(old || IsAnswered(id));
        ADVCore.CancelCmdAll();
        // A choice that arrives while no question is open must not be kept, or the reply to the
        // next command would carry it.
        Talk.CBSelect(2);
        Assert.False(Ask("{ command: 'log' }").Has("select"));
    }

    /// <summary>
    /// One argument string serves all three commands: text reads str, the others question and
    /// answer. Destroying the root must leave the command queue idle, and the page gets no reply.
    /// </summary>
    [Theory]
    [InlineData("sel")]
    [InlineData("sel2")]
    [InlineData("text")]
    public void A_screen_can_be_left_while_it_waits_for_the_player(string command)
    {
        int id = Send($"{{ command: '{command}', str: 'あ', question: 'あ', answer: ['a', 'b'] }}");
        Talk.Owner.Root.Destroy();
        Step(5);
        Assert.True(ADVCore.IsIdle && !IsAnswered(id));
    }

    [Fact]
    public void A_short_list_stands_low_and_a_long_one_scrolls()
    {
        Send("{ command: 'sel', answer: 'a' }");
        Player.Wait(1);
        var lowest = Player.PlaceOf("0000");
        Player.Tap("0000");
        // The spread makes eight answers of one letter each, rows "0000" to "0007". The fourth row
        // must stand where the single row stood, and the last is pressed only after the drag has
        // moved the list.
        int id = Send("{ command: 'sel', answer: [...'abcdefgh'] }");
        Player.Wait(1);
        Assert.Equal(lowest.Y, Player.PlaceOf("0003").Y, .5);
        Player.Drag("0003", new Vector2(0, 330));
        Player.Wait(1);
        Player.Tap("0007");
        Assert.Equal(7, AnswerTo(id).GetLong("select"));
    }

    [Fact]
    public void A_press_beside_the_checked_area_chooses_no_row()
    {
        // The area covers the second row but not the first. A reply of 1 proves that the press on
        // "0000" was ignored, because otherwise the question would already have been answered with
        // 0.
        Talk.scrSelCtrl!.checkCollider = new SceneObject("Check", Talk.Owner).Add<TouchArea>(area =>
            (area.Centre, area.Size, area.Untouchable) = (new Vector2(330, -85), new Vector2(400, 70), true));
        int id = Send("{ command: 'sel', answer: ['a', 'b'] }");
        Step();
        Player.Tap("0000");
        Player.Tap("0001");
        Assert.Equal(1, AnswerTo(id).GetLong("select"));
    }

    [Fact]
    public void Rows_from_an_asset_take_the_answers_or_what_the_page_says_of_their_parts()
    {
        LoadAsset("item", """
            <object name="item">
              <Sprite width="400" height="70"/><Button/>
              <object name="price"><Label text="-"/></object><object name="name_main"><Label text="-"/></object><object name="new"/>
            </object>
            """);
        Send("{ command: 'selA', selectasset: 'item', answer: 'あ' }");
        // A plain answer leaves the price label alone, empties the label of name_main and shows
        // its text in a third label.
        Assert.Equal(["-", "", "あ"], Texts("0000"));
        ADVCore.CancelCmdAll();

        // The page now describes the parts itself, so the answer text is not written and name_main
        // keeps "-". A part name that the asset lacks is passed over.
        Send("""
            { command: 'selA', selectasset: 'item', answer: 'あ', extparams: [
              { lineparams: [{ objectname: 'price', text: '30', active: 5 }, { objectname: 'new', active: 3 }, { objectname: 'nothing', active: 1 }] },
              { lineparams: [{ objectname: 'item', active: 2 }] }, 7] }
            """);
        Assert.Equal(["30", "-"], Texts("0000"));
        var rows = Talk.scrSelCtrlA!.Owner.Children;
        // Three entries make three rows although there is one answer. In the first, active 3 hides
        // "new"; in the second, active 2 on the row itself disables its button; the third entry is
        // no object, and its row stays as the asset has it.
        Assert.Equal([(true, false), (false, true), (true, true)], rows.Select(row => (row.Get<Button>()!.Enabled, row.Child("new")!.Active)));

        static IEnumerable<string> Texts(string row) => SceneObject.Find(row)!.GetAllBelow<Label>().Select(label => label.Text);
    }
}

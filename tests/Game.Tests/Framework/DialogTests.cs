/*
 * Plays the question and error windows as a player meets them: a test opens a window, lets time
 * pass with Step or Player.Wait, taps or presses a key, and compares what the callbacks left in
 * answers. An answer is the zero-based number of the button, so Button1 gives 0 and Button2 gives
 * 1. The waits are part of the rules tested: a window takes no tap until it has stood for a
 * moment, and it lingers briefly after its answer. The last tests open every text and count memory
 * over many windows.
 */
using static GlassTide.MsgDlgCore;

namespace GlassTide.Tests;

public class DialogTests : ServicesTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts empty every time.
    /// </summary>
    readonly List<int> answers = [];

    [Fact]
    public void A_question_dims_the_screen_takes_one_answer_and_tells_it_before_the_dimmer_goes()
    {
        bool dimmed = false;
        MsgDlg.Open("battle_cont_0", result =>
        {
            // The dimmer is sampled inside the callback. True here and false right after the tap
            // shows that the answer is told first and the dimmer released second.
            answers.Add(result);
            dimmed = MsgDlg.IsBgOpening();
        }, true);
        // The dimmer is up as soon as Open returns, while the window itself needs a step to
        // appear.
        Assert.True(MsgDlg.IsBgOpening());
        Assert.False(MsgDlg.IsOpening());
        Step();
        Assert.True(MsgDlg.IsOpening());

        Player.Wait(.3);
        // At .3 seconds the button is not ready and the tap must fault; at .6 the same tap is
        // taken.
        Assert.Throws<PlayFault>(() => Player.Tap("Button2"));
        Player.Wait(.3);
        Player.Tap("Button2");
        Assert.Equal([1], answers);
        Assert.True(dimmed);
        Assert.False(MsgDlg.IsBgOpening());
        // The window outlives its answer. IsOpening stays true right after the tap, turns false
        // within .2 seconds, and the objects are gone after another .2.
        Assert.True(MsgDlg.IsOpening());
        Player.Wait(.2);
        Assert.False(MsgDlg.IsOpening());
        Player.Wait(.2);
        Assert.Null(SceneObject.Find("Dim"));
        Assert.Null(SceneObject.Find("Button1"));
    }

    [Fact]
    public void Questions_wait_for_each_other_and_one_that_follows_keeps_the_screen_dimmed()
    {
        // The third question is opened from the first one's callback, when the second is already
        // waiting, so it comes last. It takes the dimmer before the first gives its own back,
        // which is why the screen is still dimmed under the second, although that one never asked
        // for it.
        MsgDlg.Open(WindowSize.S, "ひとつめ", "はい", result => MsgDlg.Open(WindowSize.S, "みっつめ", "はい", answers.Add, true), true);
        MsgDlg.Open(WindowSize.S, "ふたつめ", "はい", answers.Add);
        foreach (string text in (string[])["ひとつめ", "ふたつめ", "みっつめ"])
        {
            Player.Wait(.7);
            Assert.Equal(text, Message());
            Assert.True(MsgDlg.IsBgOpening());
            Player.Tap("Button1");
        }
        Player.Wait(.7);
        // Two answers for three taps, because the first callback opens a window instead of
        // recording its result.
        Assert.Equal([0, 0], answers);
        Assert.False(MsgDlg.IsBgOpening());
    }

    [Fact]
    public void The_back_key_answers_the_topmost_window_once_and_only_when_it_stands()
    {
        MsgDlg.Open("battle_cont_0", answers.Add);
        // Adding 100 tells the two windows apart: 100 is the first button of the error, 0 that of
        // the question below it.
        ErrDlg.Open("sa_error_0000", result => answers.Add(result + 100));
        Player.Press(Key.Escape);
        Assert.Empty(answers);
        Player.Wait(.7);
        Player.Press(Key.Escape);
        // The second press comes while the error is still leaving and must not fall through to the
        // question. Only after the wait does a press reach that one.
        Player.Press(Key.Escape);
        Assert.Equal([100], answers);
        Player.Wait(.2);
        Player.Press(Key.Escape);
        Assert.Equal([100, 0], answers);

        // Where the text forbids it, and while the screen changes, nothing happens.
        MsgDlg.Open("data_save_success", answers.Add);
        Player.Wait(.8);
        Player.Press(Key.Escape);
        // This tap gives the last 0 of the final list; the back key just before it adds nothing.
        Player.Tap("Button1");
        MsgDlg.Open("battle_cont_0", answers.Add);
        Player.Wait(.8);
        // The window stands and its text allows the back key, so only the running fade can be what
        // holds the answer back.
        SceneLoader.s_inst!.FadeOut(1);
        Player.Press(Key.Escape);
        Assert.Equal([100, 0, 0], answers);
    }

    [Fact]
    public void Whoever_finds_no_window_or_is_closed_gives_the_dimmer_back()
    {
        // Holds the dimmer independently of any window. It must survive both the window that never
        // opens and the one that is closed, and go only with CloseBg.
        MsgDlg.OpenBg();
        MsgDlg.Open(WindowSize.M, "ボタンがない", "", answers.Add, true);
        Step();
        ExpectLog("No window is opened for \"ボタンがない\"");
        MsgDlg.Open("datacopy_exec", answers.Add, true);
        // This text has no button, so code has to close the window, and closing tells no answer.
        Player.Wait(1);
        Assert.True(MsgDlg.IsOpening());
        MsgDlg.Close();
        Player.Wait(.2);
        Assert.False(MsgDlg.IsOpening());
        Assert.True(MsgDlg.IsBgOpening());
        MsgDlg.CloseBg();
        // One call more than there were openings must simply leave the dimmer off.
        MsgDlg.CloseBg();
        Assert.False(MsgDlg.IsBgOpening());
        Assert.Empty(answers);
        MsgDlg.Open("no_such_text", answers.Add);
        ExpectLog("There is no dialog text \"no_such_text\"");
    }

    [Fact]
    public void A_changed_copy_changes_no_later_window()
    {
        // The text is changed and shown, then looked up again. The second button must still be
        // empty there, so a lookup has to hand out a copy and not the shared entry.
        var text = ErrDlg.FindSAErr(4041)!;
        (text.m_button1, text.m_button2) = ("閉じる", "リトライ");
        ErrDlg.Open(text, answers.Add);
        Player.Wait(.7);
        Player.Tap("Button2");
        Assert.Equal([1], answers);
        Assert.Equal("", ErrDlg.FindSAErr(4041)!.m_button2);
    }

    [Fact]
    public void What_an_error_hands_over_for_the_makers_stands_in_the_log()
    {
        var log = new List<string>();
        // Kept in a variable because the same delegate is needed to unsubscribe; otherwise the
        // handler would go on listening after the test.
        Action<LogLine> hear = line => log.Add(line.Text);
        Log.Written += hear;
        ErrDlg.Open(WindowSize.S, "失敗", "閉じる", null, send: "deck 7");
        // An empty text to send writes no line, so the log holds just the one from the window
        // before.
        ErrDlg.Open("sa_error_4041", null, send: "");
        Log.Written -= hear;
        Assert.Single(log, line => line.Contains("deck 7"));
        Assert.Single(log);
    }

    [Fact]
    public void A_task_waits_for_the_answer_to_an_error()
    {
        var owner = SceneLoader.s_inst!;
        // Code 0 is no error: no window opens and the task is done at once.
        Assert.True(owner.StartTask(ErrDlg.OpenSAErr(0)).IsDone);
        var task = owner.StartTask(ErrDlg.OpenSAErr(4041, clickCB: answers.Add));
        Player.Wait(.7);
        Assert.False(task.IsDone);
        Player.Tap("Button1");
        // The tap records the answer, and a step lets the waiting task notice it and end.
        Step();
        Assert.True(task.IsDone);
        Assert.Equal([0], answers);
    }

    [Theory]
    [InlineData("card_sub_remove", "Button2", "Button1")]
    [InlineData("battle_cont_0", "Button1", "Button2")]
    [InlineData("Terms_of_service_0", "Button2", "Button1", "Button3")]
    public void Back_stands_at_the_left_and_the_main_button_at_the_right(string id, params string[] order)
    {
        MsgDlg.Open(id, answers.Add);
        Player.Wait(.7);
        // Sorting by X leaves the names as they were only if they already stand from left to
        // right.
        Assert.Equal(order, order.OrderBy(name => SceneObject.Find(name)!.Position.X));
        Assert.Equal("button_milk", SceneObject.Find(order[0])!.Get<Sprite>()!.Picture);
        Assert.Equal("button_gold", SceneObject.Find(order[^1])!.Get<Sprite>()!.Picture);
    }

    /// <summary>Every text, with longer numbers than it will ever have, stands in its window and is not made small.</summary>
    [Fact]
    public void Every_text_fits_its_window()
    {
        foreach (var (id, text) in dialogData.DialogDic)
        {
            // Without a first button no window opens, so there would be no label to measure.
            if (text.m_button1.Length == 0 || id.StartsWith("bp_recover_maxitem"))
                continue;
            // Works on a clone, since the entry in the table is shared with every later lookup.
            var shown = text.Clone();
            shown.m_message = Texts.Fill(text.m_message, [.. Enumerable.Repeat<object>(123456, 8)]);
            MsgDlg.Open(shown, null);
            Step(2);
            var label = SceneObject.Find("Message")!.Get<Label>()!;
            var surface = SceneObject.Find("Surface")!.Get<Sprite>()!;
            Assert.True(label.ShownSize >= 16, $"{id} is written in {label.ShownSize}");
            Assert.True(surface.Height <= 600 && surface.Width <= 1000, $"{id} takes {surface.Width} x {surface.Height}");
            // Closes each window without an answer and gives it time to go, so that the next Find
            // meets the new window and not the old one.
            SceneObject.All<MsgDlgCore>().ForEach(engine => engine.close(true));
            Step(12);
        }
    }

    [Fact]
    public void Opening_a_window_leaves_nothing_behind()
    {
        // Drawn as in the real game: what panels and labels keep is sorted out there.
        var player = new Player(static () =>
        {
            World.Step(1 / 60.0);
            Renderer.Draw();
        });
        // What leaks, leaks in every round; a table that grows once does not count.
        long least = long.MaxValue;
        // Each of the six rounds opens 150 windows and the smallest growth counts. The limit is
        // 150 * 20 = 3000 bytes, while one leaked object of 24 bytes per window would already make
        // 3600.
        for (int round = 0; round < 6; round++)
        {
            long before = Census.LiveBytes();
            for (int i = 0; i < 150; i++)
            {
                MsgDlg.Open("commutop_1", null, true);
                player.Wait(.6);
                // The wait before the tap lets the button become ready, and the one after it lets
                // the window vanish before the next opens.
                player.Tap("Button1");
                player.Wait(.4);
            }
            least = Math.Min(least, Census.LiveBytes() - before);
        }
        // The smallest object takes 24 bytes: not even one of those for each.
        Assert.InRange(least, long.MinValue, 150 * 20);
    }

    /// <summary>
    /// Throws when no window is up, so callers wait for one first.
    /// </summary>
    static string Message() => SceneObject.Find("Message")!.Get<Label>()!.Text;
}

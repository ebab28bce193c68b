/*
 * Plays the 'nade_deko' script command with a simulated pointer and checks which gesture it
 * answers and what it leaves behind. The constructor brings nagi on the stage and steps until the
 * script is idle, because a press needs a figure to hit. A test then sends the command, presses,
 * moves, releases and steps, and reads the answer by the id it got. An entry in
 * ADVCore.additionalUpdateFunc is the sign of a game that still waits for its gesture.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>"nade_deko" with a real figure under the pointer.</summary>
public class TouchGameTests : LoginBonusTest
{
    static readonly Vector2 Sky = new(1000, 600);

    public TouchGameTests()
    {
        OpenListening();
        Post("[{ command: 'stage', file: 'stage_plain' }, { command: 'char', name: 'nagi', pos: 'left' }]");
        Assert.True(Do("{ command: 'fadein', frame: 0 }"));
        Player.StepUntil(() => ADVCore.IsIdle);
    }

    static (bool Flick, bool Stroke) Guides => (Adv.guide_dekopin!.Active, Adv.guide_nadenade!.Active);

    /// <summary>
    /// The rows hold the limits from both sides: 3 frames are a flick even over 40 units, 9 frames
    /// are a flick at 5 units but a stroke at 40, and 30 frames are a stroke at 12 units but
    /// nothing at 8.
    /// </summary>
    [Theory]
    [InlineData("", true, 0, 0, "dekopin")]
    [InlineData("", true, 3, 40, "dekopin")]
    [InlineData("", true, 9, 5, "dekopin")]
    [InlineData("", true, 9, 40, "nadenade")]
    [InlineData("", true, 30, 12, "nadenade")]
    [InlineData("", true, 30, 8, null)]
    [InlineData("", false, 3, 0, null)]
    [InlineData("", false, 30, 40, null)]
    [InlineData("dekopin: false", true, 3, 0, null)]
    [InlineData("nadenade: 1", true, 30, 40, null)]
    public void A_short_press_on_her_is_a_flick_and_a_long_one_that_moves_is_a_stroke(string only, bool isOnHer, int frames, float way, string? gesture)
    {
        int id = Send($"{{ command: 'nade_deko', {only} }}");
        Assert.Equal((!only.StartsWith("dekopin"), !only.StartsWith("nadenade")), Guides);
        var from = isOnHer ? NagisHead : Sky;
        Input.PushDown(from);
        Move(from, way, frames);
        Input.PushUp(from + new Vector2(way, 0));
        Step(3);
        Assert.Equal(gesture, IsAnswered(id) ? AnswerTo(id).GetText("select") : null);
        Assert.Equal(gesture == null ? 1 : 0, ADVCore.additionalUpdateFunc.Count);
    }

    [Fact]
    public void Clicks_in_the_text_window_do_not_touch_her_behind_it()
    {
        var behindWindow = new Vector2(NagisHead.X, 80);
        // Proves that the point does hit her, so the missing answer below must come from the
        // window.
        Assert.NotNull(ADVCmds.GetTouchChara(ADVCmds.curCam, behindWindow, out _));
        Assert.True(Do("{ command: 'dispTextWin', frame: 0 }"));
        int id = Send("{ command: 'nade_deko' }");
        Player.TapAt(behindWindow);
        Player.TapAt(behindWindow);
        Assert.False(IsAnswered(id));
        Player.TapAt(NagisHead);
        Assert.Equal("dekopin", AnswerTo(id).GetText("select"));
    }

    [Fact]
    public void A_stroke_is_answered_under_the_finger_and_sparkles_on_until_the_next_game()
    {
        int id = Send("{ command: 'nade_deko', question: ['なでて'], icon: 'nagi', nameStr: '？？？' }");
        Assert.Equal(("？？？", "なでて"), (Adv.labelNameArea!.Text, Said));
        var head = NagisHead;
        Input.PushDown(head);
        Move(head, 30, 20);
        // The finger is still down: a stroke is answered during the movement, not at the release.
        Assert.Equal(("nadenade", "", "", (false, false), 1),
            (AnswerTo(id, 0).GetText("select"), Adv.labelNameArea.Text, Said, Guides, Effects("commu_stroke")));

        // A finger at rest brings no second one, however long it waits.
        Input.PushMove(head + new Vector2(22, 0));
        // The finger only went back from 30 to 22 units, so the first effect runs out and none
        // follows.
        Player.Wait(2);
        Assert.Equal(0, Effects("commu_stroke"));
        Move(head, -200, 45);
        Assert.Equal(2, Effects("commu_stroke"));

        // The finger is still down from the last game; its release must not count as a flick in
        // this one.
        id = Send("{ command: 'nade_deko' }");
        Assert.Single(ADVCore.additionalUpdateFunc);
        Input.PushUp(head);
        Step(3);
        Assert.False(IsAnswered(id));
    }

    /// <summary>
    /// A preAnime with a faceShape wins over dekoAnime, one without it does not, and a dekoAnime
    /// that is no object gives no face.
    /// </summary>
    [Theory]
    [InlineData("dekoAnime: { faceShape: 1006 }", "1006")]
    [InlineData("dekoAnime: { faceShape: 1006 }, preAnime: { faceShape: 1009 }", "1009")]
    [InlineData("dekoAnime: { faceShape: 1006 }, preAnime: { face: 'blink' }", "1006")]
    [InlineData("dekoAnime: 3, nadeAnime: { faceShape: 1007 }, preAnime: { faceShape: 1009 }", "")]
    public void Who_was_touched_before_answers_a_flick_beside_her(string animes, string faces)
    {
        var watcher = ADVCmds.castDic["nagi"].go!.Add<FaceWatcher>();
        int id = Send($"{{ command: 'nade_deko', {animes} }}");
        Input.PushDown(NagisHead);
        // A hold without movement is neither gesture, but it makes her the one whom the tap on the
        // sky then flicks.
        Step(30);
        Input.PushUp(NagisHead);
        Step();
        Player.TapAt(Sky);
        Step(2);
        Assert.Equal(("dekopin", faces, 1), (AnswerTo(id).GetText("select"), watcher.Faces, Effects("commu_flick")));
    }

    [Fact]
    public void A_game_that_is_refused_or_cancelled_leaves_nothing_behind()
    {
        Assert.False(Do("{ command: 'nade_deko', dekopin: false, nadenade: false }"));
        Assert.False(Do("{ command: 'nade_deko', question: 7 }"));
        Assert.Equal(((false, false), 0), (Guides, ADVCore.additionalUpdateFunc.Count));
        Send("{ command: 'nade_deko', question: 'なでて' }");
        ADVCore.CancelCmdAll();
        Assert.Equal(((false, false), 0, ""), (Guides, ADVCore.additionalUpdateFunc.Count, Said));

        Send("{ command: 'nade_deko' }");
        Input.PushDown(NagisHead);
        Move(NagisHead, 30, 30);
        Adv.Owner.DestroyNow();
        Assert.Empty(ADVCore.additionalUpdateFunc);
    }

    /// <summary>
    /// Steps before each move, so the last position is left for the caller's next step. 30 units in
    /// 20 frames make 1.5 a frame.
    /// </summary>
    static void Move(Vector2 from, float way, int frames)
    {
        for (int frame = 1; frame <= frames; frame++)
        {
            Step();
            Input.PushMove(from + new Vector2(way * frame / frames, 0));
        }
    }

    /// <summary>
    /// An effect may hold several particle clouds, so their parents are counted, each once.
    /// </summary>
    static int Effects(string name) =>
        Adv.panel!.Owner.GetAllBelow<Particles>().Select(cloud => cloud.Owner.Parent!).Distinct().Count(effect => effect.Name == name);

    sealed class FaceWatcher : Component
    {
        public string Faces { get; private set; } = "";

        /// <summary>
        /// Appends, so a face sent twice would show as two numbers in a row.
        /// </summary>
        [Message] void FacialShape(int shape) => Faces += shape;
    }
}

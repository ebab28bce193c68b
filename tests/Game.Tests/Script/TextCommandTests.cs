/*
 * Sends the commands for texts, windows, fades, buttons and the guide to a controller with the
 * talk kit, and reads what the player would see. Shown gives the speaker's name and the text with
 * its runs joined by "|". Do runs a command to its end, while Send leaves it running, so that a
 * test can tap, wait or cancel meanwhile. Tests that write to the guide first hand its label to
 * GuideWin.SetTextArea.
 */
using System.Numerics;
using static GlassTide.Tests.TextWindow;

namespace GlassTide.Tests;

public class TextCommandTests : TalkKitTest
{
    static readonly Vector2 Anywhere = new(40, 600);

    [Fact]
    public void A_text_waits_for_a_tap_after_each_page_and_its_speakers_lips_move_meanwhile()
    {
        // The icon's name is looked up in castDic, so a bare object that listens there is enough
        // to hear the lips being moved.
        var lips = new SceneObject("nagi").Add<Lips>();
        ADVCmds.castDic["nagi"] = new() { go = lips.Owner };
        // Three lines fill a page, so the fourth needs a tap to appear and another to be answered.
        int id = Send("{ command: 'text', icon: 'nagi', nameStr: 'ナギ', str: ['あ', 'い', 'う', 'えお'] }");
        Player.Wait(1);
        Assert.Equal(("ナギ", "あ|い|う"), Shown);
        Player.TapAt(Anywhere);
        Assert.Equal(("ナギ", "えお"), Shown);
        Assert.False(IsAnswered(id));
        Player.TapAt(Anywhere);
        Assert.True(AnswerTo(id).GetBool("result"));
        Assert.Equal(("", ""), Shown);
        // 0.3 seconds a character: three on the first page make 0.9, two on the second 0.6. The
        // stop comes once, at the end, and not between the pages.
        Assert.Equal(["0.9", "0.6", "stop"], lips.Heard);
        Assert.Equal([3, 1], Talk.backLog.Select(page => page.Count));
        // The button has to be within reach again once the text is over.
        Player.Tap("below");
    }

    [Fact]
    public void The_other_text_stays_without_waiting_until_it_is_cleared()
    {
        Assert.True(Do("{ command: 'text2', nameStr: 'カイ爺', str: 'おうい' }"));
        Assert.Equal(("カイ爺", "おうい"), Shown);
        Assert.False(Talk.nextBtn!.hit!.Enabled);
        // A number is no text, so the command is refused and the old words stay, but the speaker's
        // name has changed by then.
        Assert.False(Do("{ command: 'text', nameStr: 'スミ', str: 5 }"));
        Assert.Equal(("スミ", "おうい"), Shown);
        Do("{ command: 'clearText' }");
        Assert.Equal(("", ""), Shown);
    }

    [Fact]
    public void A_voice_ends_the_one_before_whichever_window_speaks()
    {
        GuideWin.SetTextArea(Talk.guideLabel);
        Do("{ command: 'text2', str: '&voice(sounds/story/song)あ' }");
        string? first = ADVCmds.seidDialog;
        // A text without a voice lets the running one go on. Only the next voice ends it, even
        // when it comes from the guide's window.
        Do("{ command: 'text2', str: 'い' }");
        Assert.True(VOXEMan.IsExist(first));
        Do("{ command: 'setGuide', text: '&voice(sounds/story/bell)う' }");
        Step(2);
        Assert.Equal((false, true), (VOXEMan.IsExist(first), VOXEMan.IsExist(ADVCmds.seidDialog)));
    }

    [Fact]
    public void A_cancelled_text_leaves_neither_words_nor_a_blocked_screen()
    {
        // Cancelled with a page still to come and a colour brace still open, so that leftovers of
        // either would show in the next text.
        Send("{ command: 'text', str: '&color(red){あ\\nい\\nう\\nえ' }");
        ADVCore.CancelCmdAll();
        Player.Tap("below");
        Assert.Equal(("", ""), Shown);
        Do("{ command: 'text2', str: 'お' }");
        Assert.Equal(("", "お"), Shown);
        // The red of the cancelled text must not colour the new one.
        Assert.Equal(Talk.labelTextArea!.Colour, Talk.textDispWin.labelList[0].Colour);
    }

    /// <summary>
    /// Thirty frames are a second, so 9 take 0.3 seconds. Without a frame count, or with one that
    /// is no number, it is half a second, and 0 is done at once.
    /// </summary>
    [Theory]
    [InlineData("dispTextWin", "", .5, "TextWindow", 1)]
    [InlineData("dispGuideWin", "frame: 30", 1, "GuideWindow", 1)]
    [InlineData("undispTextWin", "frame: 0", 0, "TextWindow", 0)]
    [InlineData("fadeout", "frame: 'slow'", .5, "Fade", 1)]
    [InlineData("fadein", "frame: 0", 0, "Fade", 0)]
    [InlineData("fadeoutTop", "frame: 9", .3, "", 0)]
    public void Windows_and_fades_take_their_frames(string command, string frame, double seconds, string moved, float alpha)
    {
        int id = Send($"{{ command: '{command}', {frame} }}");
        double start = Clock.RealNow;
        AnswerTo(id);
        Assert.InRange(Clock.RealNow - start, seconds - .05, seconds + .1);
        Step(2);
        if (SceneObject.Find(moved) is { } part)
            Assert.Equal(alpha, part.Get<Panel>()!.Alpha * part.Get<Sprite>()!.Alpha);
    }

    /// <summary>
    /// Three steps into a fade of thirty frames the alpha must still be 0, since a fade that began
    /// at full alpha would be seen here. It is tried on a window never shown and on one shown and
    /// hidden again.
    /// </summary>
    [Fact]
    public void A_window_that_is_not_there_does_not_flash_up_when_it_is_sent_away()
    {
        SendAway();
        Do("{ command: 'dispTextWin', frame: 0 }");
        Do("{ command: 'undispTextWin', frame: 0 }");
        Step(2);
        SendAway();

        void SendAway()
        {
            Send("{ command: 'undispTextWin', frame: 30 }");
            Step(3);
            Assert.Equal(0, SceneObject.Find("TextWindow")!.Get<Panel>()!.Alpha);
        }
    }

    [Fact]
    public void Buttons_are_locked_by_name()
    {
        var button = SceneObject.Find("below")!.Get<BtnElem>()!;
        Assert.True(Do("{ command: 'setBtnCtrl', name: 'below', on: false }") && !button.isEnable);
        // Leaving out "on" unlocks the button.
        Assert.True(Do("{ command: 'setBtnCtrl', name: 'below' }") && button.isEnable);
        Assert.False(Do("{ command: 'setBtnCtrl', name: 'nobody' }"));
    }

    [Fact]
    public void A_controller_without_widgets_waits_for_none()
    {
        // SetCmdSet makes the bare controller the one that takes the commands. Each must end
        // within 0.1 seconds, well below the usual half second of a fade.
        new SceneObject("Bare").Add<TalkController>().SetCmdSet();
        foreach (string command in "text text2 clearText dispTextWin dispGuideWin fadein sel selA sel2 sel2A".Split(' '))
            Assert.True(Do($"{{ command: '{command}', str: 'あ', answer: 'あ' }}", .1));
    }

    [Fact]
    public void The_guide_squeezes_a_text_and_breaks_a_list_and_remembers_the_link()
    {
        // Thirty characters are too wide for the guide. Given as a string they stay one run, given
        // as a list they break into 22 and 8. The second text has no link, so the remembered one
        // is cleared.
        string wide = new('あ', 30);
        GuideWin.SetTextArea(Talk.guideLabel);
        Do($"{{ command: 'setGuide', text: '&link(shop){wide}\\nい' }}");
        Assert.Equal(($"{wide}|い", "shop"), (TextBeside(Talk.guideLabel!), GuideWin.s_inst!.winText.linkstr));
        Do($"{{ command: 'imSetGuide', text: ['{wide}'] }}");
        Assert.Equal(($"{wide[..22]}|{wide[22..]}", null), (TextBeside(Talk.guideLabel!), GuideWin.s_inst.winText.linkstr));
        Do("{ command: 'clearGuide' }");
        Assert.Equal("", TextBeside(Talk.guideLabel!));
    }

    /// <summary>
    /// "ev1" finds the banners ev1 and ev10, as both begin with it, while "ev10" finds only the
    /// second. "Msg" also fits Label_Msg by its end, but "Ms" ends none of the names. The blanks in
    /// the expected text show which label was filled.
    /// </summary>
    [Theory]
    [InlineData("name: 'Msg', bannername: 'ev1'", "あ あ ")]
    [InlineData("name: 'Msg', bannername: 'ev10'", " あ ")]
    [InlineData("name: 'Title'", "  あ")]
    [InlineData("name: 'Ms'", "  ")]
    public void Banners_are_found_by_the_end_of_the_labels_name_and_the_beginning_of_their_own(string address, string expected)
    {
        Label[] labels = [Banner("Label_Msg", "ev1"), Banner("Msg", "ev10"), Banner("Title", "ev1")];
        Assert.Equal("own", Banner("Title", "ev1").Text);
        Assert.True(Do($"{{ command: 'setGuide', text: ['あ'], {address} }}"));
        Assert.Equal(expected, string.Join(' ', labels.Select(TextBeside)));

        static Label Banner(string name, string banner)
        {
            // Each label gets a parent of its own, named like the banner. TextBeside looks below
            // the parent, so it sees no other banner's runs.
            var label = new SceneObject(name, new SceneObject(banner)).Add<Label>(made => made.Text = "own");
            GuideWin.SetTextAreaEx(label, label.Owner.Add<WinText>(), banner);
            return label;
        }
    }

    [Fact]
    public void A_caption_plays_through_hides_itself_and_can_begin_again()
    {
        var caption = SceneFiles.Template("caption")!.Copy(Talk.Owner).Get<SimpleTelop>()!;
        // The second round starts from the hidden state the first one left, and must take just as
        // long.
        for (int round = 0; round < 2; round++)
        {
            caption.In();
            double start = Clock.RealNow;
            Assert.False(caption.IsEnd());
            Player.StepUntil(() => !caption.IsPlaying());
            Assert.InRange(Clock.RealNow - start, 1.7, 1.9);
            Assert.True(caption.IsEnd() && !caption.Owner.Active);
        }
    }

    /// <summary>
    /// Notes the messages sent to a figure's mouth in their order, with the seconds to one decimal.
    /// </summary>
    sealed class Lips : Component
    {
        public List<string> Heard { get; } = [];

        [Message] void FacialMouth(float seconds) => Heard.Add(FormattableString.Invariant($"{seconds:0.0}"));
        [Message] void FacialMouthStop() => Heard.Add("stop");
    }
}

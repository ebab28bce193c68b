/*
 * Checks which buttons the Escape key clicks, and that a tab reports its tap. The constructor
 * shows a plain back button, a window's close button and a tab, all of which send their name to
 * the ear, which keeps it in Heard. Back presses the key, lets time pass and returns the names
 * that came in, so an empty text means that nothing was clicked.
 */
namespace GlassTide.Tests;

public class BackKeyTests : KitTest
{
    public BackKeyTests()
    {
        Show("""
            <use template="back_button" tap="Send"><ButtonCB sendGO="#Ear" func="Note"/></use>
            <use template="button" name="close" tap="Send"><ButtonCB sendGO="#Ear" func="Note"/><AndroidEscapeKeyToBackForDlg/></use>
            <object name="tab" at="0,100">
              <tab_sub m_frame="#Frame" m_Background="#." m_Target="#Ear"/><Sprite width="130" height="42"/><Button tap="OnClickTab"/>
              <object name="Frame"><Sprite enabled="false"/></object>
            </object>
            """);
        Player.Wait(1);
    }

    /// <summary>
    /// The presses fall at 0, 0.3 and 0.6 seconds: the second is too early after the first, the
    /// third is more than half a second after it. The close button is untouchable and stays out
    /// throughout; the lock of BtnHolder then silences the back button too.
    /// </summary>
    [Fact]
    public void The_key_clicks_at_most_once_in_half_a_second_and_no_button_that_is_off()
    {
        The<Button>("close").Untouchable = true;
        Assert.Equal(["button_back", "", "button_back"], [Back(.3), Back(.3), Back(1)]);
        BtnHolder.SetActiveAll(false);
        Assert.Equal("", Back(0));
    }

    [Fact]
    public void A_window_that_is_transparent_does_not_hear_it()
    {
        // The panel sits on the close button's own object, so its transparency hides that button
        // alone and the back button still answers.
        The<Button>("close").Owner.Add<Panel>().Alpha = 0;
        Assert.Equal("button_back", Back(0));
    }

    [Fact]
    public void Behind_the_wipe_and_the_loading_screen_only_windows_hear_it()
    {
        var loader = SceneLoader.s_inst!;
        loader.FadeOut(.1f);
        Player.Wait(.2);
        Assert.Equal("close", Back(0));
        loader.FadePostionSet(0, -80);
        // The first press follows the one above without a pause and is swallowed by the
        // half-second limit. After 0.6 seconds, with the wipe moved away, both buttons answer.
        Assert.Equal(["", "button_back close"], [Back(.6), Back(.6)]);
        loader.LoadingGUIOn(true);
        Assert.Equal("close", Back(0));
    }

    /// <summary>
    /// The first press goes to the message and closes it, so neither button hears it. A second
    /// later the message is gone and both do.
    /// </summary>
    [Fact]
    public void A_message_takes_the_key_for_itself()
    {
        MsgDlg.Open(MsgDlg.Find("home_quit_confirm")!, _ => { });
        Player.Wait(1);
        Assert.Equal("", Back(1));
        Assert.Equal("button_back close", Back(0));
    }

    /// <summary>
    /// The tap alone leaves the frame off; whoever hears of it has to call SetOn, which shows the
    /// frame and lifts the background above it.
    /// </summary>
    [Fact]
    public void A_tab_tells_of_its_click_and_shows_its_frame_when_it_is_told_to()
    {
        var tab = The<tab_sub>("tab");
        Player.Tap("tab");
        Assert.Equal(("tab", false), (Assert.Single(Heard), tab.m_frame!.Enabled));
        tab.SetOn();
        Assert.True(tab.m_frame.Enabled && tab.m_Background!.Get<Sprite>()!.Depth > tab.m_frame.Depth);
    }

    /// <summary>What the key clicked; then that many seconds go by.</summary>
    string Back(double seconds)
    {
        Heard.Clear();
        Player.Press(Key.Escape);
        Player.Wait(seconds);
        return string.Join(" ", Heard);
    }
}

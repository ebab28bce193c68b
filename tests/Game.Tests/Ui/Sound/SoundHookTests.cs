/*
 * Follows sounds from the components that trigger them, such as buttons, dialogs, tween groups and
 * emitters, to what is heard. Each test builds a small scene, causes the trigger by a tap, a key
 * or a call, lets time pass, and compares Heard or Voices with the expected names in order. The
 * waits matter, because a sound starts some frames after its request.
 */
namespace GlassTide.Tests;

public class SoundHookTests : SoundTest
{
    /// <summary>
    /// The template sounds sys_ok by itself, another name replaces that, and an empty one silences
    /// it so that a separate hook can take over. A hook on the mouse-over is a different moment, so
    /// there both sounds are heard, the hover first.
    /// </summary>
    [Theory]
    [InlineData("""<use template="button" name="it"/>""", "sys_ok")]
    [InlineData("""<use template="once_button" name="it" sound="cancel"/>""", "sys_cancel")]
    [InlineData("""<use template="button" name="it" sound=""/>""", "")]
    [InlineData("""<use template="button" name="it" sound=""><UIButtonZMB m_ZMB_Name="sys_window_open" trigger="OnRelease"/></use>""", "sys_window_open")]
    [InlineData("""<use template="button" name="it"><UIButtonZMBIDs id_str="choice" trigger="OnMouseOver"/></use>""", "sys_choice sys_ok")]
    public void A_tap_sounds_once(string button, string heard)
    {
        Show(button);
        Player.Tap("it");
        Player.Wait(.5);
        Assert.Equal(heard, Heard);
    }

    [Fact]
    public void A_second_sound_for_the_same_tap_is_told()
    {
        // The template keeps its own sound here while the extra hook answers the same tap, which
        // is the clash that must be logged.
        Show("""<use template="button" name="it"><UIButtonZMB/></use>""");
        ExpectLog("would sound twice");
    }

    [Fact]
    public void A_button_sounds_though_its_own_handler_locks_it_but_not_while_it_is_locked()
    {
        var button = Show("""<use template="button" name="it"><BtnOpe/><BtnElem/></use>""").Get<Button>()!;
        // The handler locks the buttons during the click, yet the sound of that click must come
        // through.
        button.Clicked += () => BtnHolder.SetActiveAll(false);
        Player.Tap("it");
        Player.Wait(3);
        // This lifts the automatic lock after a click, but the one from SetActiveAll(false)
        // remains, so Click adds no second sys_ok.
        button.Get<BtnOpe>()!.ReleaseAutoDisable();
        button.Click();
        Player.Wait(.2);
        Assert.Equal("sys_ok", Heard);
    }

    [Fact]
    public void The_back_key_sounds_like_a_tap()
    {
        Show("""<use template="back_button" name="it"/>""");
        Player.Wait(.6);
        Player.Press(Key.Escape);
        Player.Wait(.5);
        Assert.Equal("sys_return", Heard);
    }

    /// <summary>
    /// The tap, the opening dialog, its button and its closing give one sound each, and a switch of
    /// 0 silences all four.
    /// </summary>
    [Theory]
    [InlineData(100, "sys_ok sys_window_open sys_ok sys_window_close")]
    [InlineData(0, "")]
    public void The_switch_for_effects_reaches_buttons_and_dialogs(int seSwitch, string heard)
    {
        VOXEMan.seSwitch = seSwitch;
        Show("""<use template="button" name="it"/>""").Get<Button>()!.Clicked += () => MsgDlg.Open("VOXE_init_error", null, true);
        Player.Tap("it");
        Player.Wait(3);
        Player.Tap("Button1");
        Player.Wait(1);
        Assert.Equal(heard, Heard);
    }

    /// <summary>
    /// The controls stand before the sound components, after them, or on both sides. With two
    /// controls a group could be announced twice, so each combination must still give one sound for
    /// each entry.
    /// </summary>
    [Theory]
    [InlineData("<TweenCtrl/>", "")]
    [InlineData("", "<TweenCtrl/>")]
    [InlineData("<TweenCtrl2/>", "")]
    [InlineData("<TweenCtrl2/>", "<TweenCtrl/>")]
    [InlineData("<TweenCtrln/>", "<TweenCtrl2n/>")]
    public void A_group_sounds_once_however_its_controls_stand(string before, string after)
    {
        var window = Make($"""
            {before}
            <TWCSoundCtrl><dataSet tweenGroup="1" name="sys_choice" volume="0.5"/></TWCSoundCtrl>
            <TWCSoundCtrlIDs><dataSet tweenGroup="1" id_str="window_open"/><dataSet tweenGroup="3" id_str="window_close"/></TWCSoundCtrlIDs>
            {after}
            """);
        foreach (int group in (int[])[1, 3])
        {
            window.Send("PlayGroup", group);
            Player.Wait(.5);
        }
        Assert.Equal("sys_choice sys_window_open sys_window_close", Heard);
        Assert.Equal(.5f, Voices[0].Volume);
    }

    [Theory]
    [InlineData("""<TWCSoundCtrl><dataSet tweenGroup="1" name="sys_choice" bLoop="true"/></TWCSoundCtrl>""")]
    [InlineData("""<TWCSoundCtrlIDs><dataSet tweenGroup="1" id_str="choice" bRepeat="true"/></TWCSoundCtrlIDs>""")]
    public void What_repeats_ends_with_its_group(string hook)
    {
        var control = Make("<TweenCtrl/>" + hook).Get<TweenCtrl>()!;
        control.Play(1);
        // Three voices prove the repetition. The first two ran out by themselves, and only the
        // third is cut off when group 2 begins. No fourth follows in the next three seconds.
        Player.StepUntil(() => Voices.Count == 3);
        control.Play(2);
        Player.Wait(3);
        Assert.Equal([false, false, true], Voices.Select(voice => voice.IsStopped));
    }

    /// <summary>
    /// Within 1.3 seconds an interval of 0.5 sounds at about 0, 0.5 and 1. An interval of 0.05 is
    /// not used for repeating, so the sound plays once.
    /// </summary>
    [Theory]
    [InlineData("0.5", 3)]
    [InlineData("0.05", 1)]
    public void An_interval_repeats_a_sound_unless_it_is_too_short(string interval, int plays)
    {
        Make($"""<TWCSoundCtrlIDs><dataSet tweenGroup="1" id_str="window_open" interval="{interval}"/></TWCSoundCtrlIDs>""")
            .Get<TWCSoundCtrlIDs>()!.PlaySound(1);
        Player.Wait(1.3);
        Assert.Equal(plays, Voices.Count);
    }

    [Fact]
    public void Emitters_play_their_group_in_its_rhythm_and_give_up_without_a_bank()
    {
        var root = Make("""
            <SoundAttach m_soundName="sys_choice" m_playType="Loop" m_loopFrame="15" m_loopCount="3" m_playGroup="1"/>
            <object name="other"><SoundAttach m_soundName="sys_ok" m_playGroup="2"/></object>
            <object name="bare"><SoundAttach m_soundName="tea" m_playType="Loop" m_loopCount="9" m_playGroup="1"/></object>
            """);
        SoundAttach.PlayInChildren(root, 1);
        Step(2);
        // Only the first emitter plays: the second belongs to group 2, and the third is in group 1
        // but gives up because "tea" has no bank.
        Assert.Equal([true, false, false], root.GetAllBelow<SoundAttach>().Select(emitter => emitter.IsPlaying()));
        Player.Wait(3);
        Assert.Equal("sys_choice sys_choice sys_choice", Heard);
        // Two gaps of m_loopFrame 15 take 60 frames, so one unit lasts two frames here. The rest
        // of the range leaves room for a late start.
        Assert.InRange(Voices[2].Frame - Voices[0].Frame, 60, 64);

        // Group 0 addresses every group, so both sys_choice and sys_ok start. Stopping group 0
        // then prevents further rounds of the loop, which leaves one more of each.
        SoundAttach.PlayInChildren(root, 0);
        Step(2);
        SoundAttach.StopInChildren(root, 0);
        Player.Wait(2);
        Assert.Equal("sys_choice sys_choice sys_choice sys_choice sys_ok", Heard);
        ExpectLog("tea");
    }

    static SceneObject Show(string button)
    {
        // The button is looked up by name, so the markup has to call it "it".
        Make($"""<use template="screen">{button}</use>""");
        return SceneObject.Find("it")!;
    }
}

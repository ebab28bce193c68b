/*
 * Exercises the sound manager from request to end: queueing, refusal, switches, callbacks, music,
 * bank lifetimes, pause and shutdown. A request returns an id and waits until the manager starts
 * it, so tests use AwaitStart before they judge a playing sound and AwaitEnd before they look for
 * leftovers. Banks live in entries as long as they are held. Restart rebuilds the services, for
 * tests that need a manager with new settings or one born in the middle of something.
 */
using static GlassTide.VOXEMan;

namespace GlassTide.Tests;

public class SoundManagerTests : SoundTest
{
    const string Mypage = "sounds/bgm/mypage", Battle = "sounds/bgm/battle", Line = "sounds/card_voice/ps_nagi01";

    [Fact]
    public void Sounds_begin_every_fifth_frame_the_urgent_first_and_also_while_the_game_stands_still()
    {
        Clock.Scale = 0;
        // Volumes are kept as given but limited to 0 to 1 when the sound plays: 1.5 is heard as 1,
        // and -1 stays -1 in the play info while the voice gets 0.
        SetVolume(Play("sys_ok"), 1.5f);
        SetVolume(Play("sys_cancel"), .25f);
        string? negative = Play("sys_choice", PlayOpt.Top);
        SetVolume(negative, -1);
        Assert.Equal(-1, GetPlayInfo(negative)!.vol);
        // Twelve frames are enough for starts at 0, 5 and 10. The request with PlayOpt.Top came
        // last but goes first.
        Step(12);
        Assert.Equal([("sys_choice", 0, 0), ("sys_ok", 5, 1), ("sys_cancel", 10, .25f)],
            Voices.Select(voice => (voice.Name, voice.Frame - Voices[0].Frame, voice.Volume)));
    }

    [Fact]
    public void Too_many_of_one_sound_are_refused()
    {
        // Five requests for the same sound may wait together, and the sixth is refused.
        Assert.Equal([true, true, true, true, true, false], Enumerable.Range(0, 6).Select(_ => IsExist(Play("sys_choice"))).ToList());
        Assert.Null(Play("sys_choice"));
        string? first = PlayID("ok");
        Assert.Equal(.8f, GetPlayInfo(first)!.vol);
        Assert.Null(PlayID("ok"));
        // WaitSingle lets one request line up behind the first; another one is refused after that.
        Assert.True(IsExist(Play("sys_ok", PlayOpt.WaitSingle)));
        AwaitStart(first);
        Assert.Null(Play("sys_ok", PlayOpt.WaitSingle));
        // An unknown or missing name answers with an empty string, whereas a refusal for too many
        // requests answers with null.
        Assert.All([PlayID("empty"), Play("no_bank"), Play(null)], id => Assert.Equal("", id));
        ExpectLog("no_bank");
    }

    [Theory]
    [InlineData("SOUNDBGM", "music bank_BGM")]
    [InlineData("SOUNDSE", "bank_SE gull")]
    [InlineData("SOUNDVOICE", "bank_VOICE line")]
    public void A_stored_switch_silences_its_own_kind_only(string key, string silenced)
    {
        // The switch is stored before the restart because the new manager takes it over when it
        // starts.
        Settings.SetInt(key, 0);
        Restart();
        var answers = new Dictionary<string, string?> { ["music"] = PlayBGMDirect(Mypage) };
        // A bank follows the type it was registered with, even though each call here passes
        // ALWAYS.
        foreach (var (type, bank) in Enum.GetValues<soundType>().Zip(["wave", "horn", "bell", "step", "tea"]))
            answers[$"bank_{type}"] = Play(Register(bank, type), 0, soundType.ALWAYS);
        // For a streamed file the path outweighs the type passed in: the gull goes with the
        // effects although it is asked for as ETC, and the line goes with the voices although it
        // is asked for as SE. ALWAYS escapes the switches, but not soundOff.
        answers["gull"] = PlayStreamDirect("sounds/story/gull", soundType.ETC);
        answers["line"] = PlayStreamDirect(Line, soundType.SE);
        answers["always"] = PlayStreamDirect(Line, soundType.ALWAYS);
        Assert.Equal(silenced, string.Join(' ', answers.Where(answer => !IsExist(answer.Value)).Select(answer => answer.Key)));
        s_inst!.soundOff = true;
        Assert.Equal("", PlayStreamDirect(Line, soundType.ALWAYS));
    }

    [Fact]
    public void Every_request_ends_once_with_its_callback()
    {
        var ended = new List<string>();
        string? Watched(string name, string? id)
        {
            // When the callback runs, the id must already be gone; otherwise "too early" appears
            // in the list.
            SetCallBack(id, () => ended.Add(IsExist(id) ? "too early" : name));
            return id;
        }
        // An empty id, as a silenced request returns it, calls back immediately, so callers need
        // no special case.
        Watched("silenced", "");
        Stop(Watched("waiting", Play("sys_ok")));
        string? stopped = Watched("stopped", Play("com_ex"));
        AwaitStart(stopped);
        Stop(stopped);
        // A sound that only waited ends within Stop, while one that is playing needs further
        // frames, so "stopped" is still missing here.
        Assert.Equal(["silenced", "waiting"], ended);
        AwaitEnd(Watched("played", Play("sys_choice")));

        string? orphan = Watched("bank gone", Play(Register("tea")));
        UnregisterBank("tea");
        string? music = PlayBGMDirect("sounds/bgm/none");
        Watched("no file", PlayStreamDirect("sounds/../none", soundType.VOICE));
        // A request whose bank has vanished is kept for about two seconds: it is there after 1.9
        // and gone after 2.1. Missing music, in contrast, keeps its id, so it still counts as the
        // current piece.
        Player.Wait(1.9);
        Assert.True(IsExist(orphan));
        Player.Wait(.2);
        Assert.Equal(["silenced", "waiting", "stopped", "played", "bank gone", "no file"], ended);
        Assert.True(IsExist(music));
        ExpectLog("\"sounds/bgm/none\" is silent");
        ExpectLog("\"sounds/../none\" is silent");
    }

    [Fact]
    public void Callbacks_may_stop_and_start_sounds()
    {
        string? first = Play("sys_ok"), second = Play("sys_cancel");
        int calls = 0;
        SetCallBack(first, () =>
        {
            // This runs inside StopAllSound, so the list of sounds changes while it is being
            // worked through. The second callback must still come exactly once, and the new sys_ok
            // must survive the stop.
            Stop(second);
            Play("sys_ok", PlayOpt.PlaySingle);
        });
        SetCallBack(second, () => calls++);
        StopAllSound();
        Step(10);
        Assert.Equal((1, "sys_ok"), (calls, Heard));
    }

    [Fact]
    public void Music_goes_on_if_it_is_asked_for_again_and_fades_for_another_piece()
    {
        Assert.True(IsCurBGM(""));
        string? home = PlayBGMDirect(Mypage);
        AwaitStart(home);
        // Asking for the piece that is already playing returns the same id and does not start it
        // again.
        Assert.Equal(home, PlayBGMDirect(Mypage));
        Assert.True(IsCurBGM("mypage") && GetPlayInfo(home)!.isLoop);
        Step();

        string? battle = PlayBGMDirect(Battle);
        Player.Wait(.5);
        Assert.Equal("mypage battle", Heard);
        // Half a second into the change the old piece is at half volume, so the fade takes about
        // one second. After 1.1 seconds in total it is gone.
        Assert.Equal(.5, Voices[0].Volume, .05);
        Player.Wait(.6);
        Assert.Equal((false, battle), (IsExist(home), bgmID));
        // A streamed piece has a bank under its own play id, which must leave entries together
        // with it.
        Assert.DoesNotContain(home!, entries.Keys);

        StopBGM();
        Player.Wait(.3);
        Assert.True(Voices[1].IsStopped && IsCurBGM(""));
    }

    [Theory]
    [InlineData("another piece")]
    [InlineData("a stop")]
    [InlineData("a restart")]
    public void Music_that_still_fades_can_be_begun_anew(string after)
    {
        AwaitStart(PlayBGMDirect(Mypage));
        Step();
        if (after == "another piece")
            PlayBGMDirect(Battle);
        else if (after == "a stop")
            StopBGM();
        else
            Restart();
        PlayBGMDirect(Mypage);
        Player.Wait(2);
        Assert.Equal([("mypage", true), ("mypage", false)], Voices.Select(voice => (voice.Name, voice.IsStopped)));
        // An effect must still be accepted after each of the three ways, including the restart.
        Assert.True(IsExist(Play("sys_ok")));
    }

    [Fact]
    public void A_file_that_is_asked_for_while_it_plays_begins_again()
    {
        AwaitStart(PlayStreamDirect(Line, soundType.VOICE));
        int banks = entries.Count;
        string? again = PlayStreamDirect(Line, soundType.VOICE);
        AwaitStart(again);
        Assert.Equal([true, false], Voices.Select(voice => voice.IsStopped));
        AwaitEnd(again);
        // The repeated request replaces the first bank instead of adding one, so the end of the
        // second playing leaves one entry fewer than were counted during the first.
        Assert.Equal(banks - 1, entries.Count);
    }

    [Fact]
    public void A_bank_stays_while_anybody_holds_it_or_it_plays()
    {
        Register("bell");
        // Registering again adds a holder but keeps the first type, SE.
        Assert.Equal(soundType.SE, entries[Register("bell", soundType.VOICE)].m_Type);
        UnregisterBank("bell");
        string? id = Play("bell");
        AwaitStart(id);
        UnregisterBank("bell");
        // Two registrations less two releases leave only the hold of the playing sound. When that
        // ends, the count reaches 0 and the bank goes.
        Assert.Equal(1, entries["bell"].refC);
        AwaitEnd(id);
        Assert.DoesNotContain("bell", entries.Keys);

        // The ending ".noloop" is an instruction and not part of the name under which the bank is
        // kept.
        Assert.Equal("sys_meter_up", Register("sys_meter_up.noloop"));
        Assert.Null(RegisterBank(SoundBank.Read("empty", SoundBank.Write([])), soundType.SE));
        Assert.Null(RegisterStreamBank("x", "x", Path.Combine(Home, "x"), soundType.SE));
        ExpectLog("cannot be read");
    }

    [Fact]
    public void Behind_other_windows_music_waits_and_effects_do_not_pile_up()
    {
        string? music = PlayBGMDirect(Mypage);
        AwaitStart(music);
        World.Pause(true);
        Assert.True(Sounds.Paused);
        Play("sys_ok");
        StopAllSound();
        // This request comes after the stop, so only its age can drop it: three seconds of waiting
        // in the pause are too long for an effect.
        Play("sys_cancel");
        Player.Wait(3);
        World.Pause(false);
        AwaitEnd(music);
        Assert.Equal("mypage", Heard);
    }

    [Fact]
    public void Who_comes_back_in_the_middle_of_a_restart_hears_the_game()
    {
        AwaitStart(PlayBGMDirect(Mypage));
        Input.PushFocus(false);
        Step();
        // The focus returns while no manager exists, so the new one has to find out by itself that
        // the game is in front.
        Restart(static () =>
        {
            Input.PushFocus(true);
            Step();
        });
        AwaitStart(PlayBGMDirect(Battle));
    }

    [Fact]
    public void Quitting_ends_everything()
    {
        int ended = 0;
        string? playing = Play("com_ex");
        AwaitStart(playing);
        SetCallBack(playing, () => ended++);
        SetCallBack(PlayBGMDirect(Mypage), () => ended++);
        // One sound is playing and the music is still waiting, and quitting must call back for
        // both.
        World.Quit();
        Step();
        Assert.Equal((2, 0, true, false), (ended, entries.Count, Voices[0].IsStopped, m_isInitialized));
    }

    static void Restart(Action? meanwhile = null)
    {
        // The old services have to be gone before the template is copied, and the step afterwards
        // lets the new ones start. Whatever is passed as meanwhile runs in the gap between them.
        SceneObject.Find("DontDestroyOnLoadObjects")!.DestroyNow();
        meanwhile?.Invoke();
        SceneFiles.Template("services")!.Copy();
        Step();
    }
}

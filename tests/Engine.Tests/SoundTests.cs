/*
 * Checks sound banks, looping and the life of playing sounds without real audio hardware. Waves
 * are computed, encoded and packed by Bytes, then read from memory through Bank or from a file in
 * Home through Save. Where a test needs a device, Ear stands in and writes each call it gets into
 * one string, so a comparison covers the order of calls as well as their values. Sounds passes
 * changes on to its device as frames go by, hence the Step before each look at Heard.
 */
namespace GlassTide.Tests;

public sealed class SoundTests : EngineTest
{
    public override void Dispose()
    {
        // The output is static and would otherwise reach into the next test.
        Sounds.Output = null;
        base.Dispose();
    }

    [Fact]
    public void A_loop_goes_on_exact_to_the_sample()
    {
        var wave = Wave(seconds: 0.5, channels: 2);
        // Loop points count samples per channel, and the end is exclusive: after 23455 comes 7001.
        var sound = Bank(("music", wave, 2, 7001, 23456)).Sounds[0];
        // The encoding loses a little, so the loop is compared with the same data decoded once
        // without a loop, not with the wave itself.
        var whole = Read(Bank(("music", wave, 2, 0, 0)).Sounds[0], wave.Length / 2, block: 24000);

        // The loop is 16455 long, no multiple of 777, so blocks run across the seam and the reader
        // has to jump in the middle of one.
        var heard = Read(sound, 70000, block: 777);

        for (int i = 0, at = 0; i < 70000; i++)
        {
            Assert.Equal((whole[at * 2], whole[at * 2 + 1]), (heard[i * 2], heard[i * 2 + 1]));
            if (++at == 23456)
                at = 7001;
        }
        // What is stored is what was played: the noise lies 40 dB below.
        double error = 0, power = 0;
        for (int i = 0; i < wave.Length; i++)
            (error, power) = (error + Math.Pow(wave[i] - whole[i], 2), power + Math.Pow(wave[i], 2));
        // A ratio of 1e4 is 10 * log10(1e4) = 40 dB.
        Assert.True(power / error > 1e4, $"signal to noise {10 * Math.Log10(power / error):0} dB");
    }

    [Fact]
    public void Without_an_audio_device_sounds_last_as_long_as_with_one()
    {
        // A loop of 0, 0 means none, so tap ends after its half second while waves goes round for
        // good.
        Save("system", ("tap", Wave(0.5), 1, 0, 0), ("waves", Wave(0.5), 1, 100, 24000));
        Sounds.AddFolder(Home);
        Sounds.Use(null);
        ExpectLog("no audio device");
        var tap = Sounds.Play("system/tap");
        var waves = Sounds.Play("system/waves");
        Step(30);
        Assert.True(tap.Sounding);
        Sounds.Paused = true;
        Step(60);
        Sounds.Paused = false;
        // The 60 paused frames do not count: tap outlasts 30 running frames and is over after 32.
        Assert.True(tap.Sounding);
        Step(2);
        Assert.False(tap.Sounding);
        Step(600);
        Assert.True(waves.Sounding);
    }

    [Fact]
    public void A_fade_goes_down_evenly_and_ends()
    {
        var card = new Ear();
        Sounds.Output = card;
        var playing = Sounds.Play(Bank(("waves", Wave(0.2), 1, 0, 9000)).Sounds[0], volume: 0.2f);
        playing.Volume = 0.8f;
        Step();
        playing.Stop(1);
        Step(5, 0.1);
        // The device starts in the first frame, so it hears 0.8 and not the 0.2 given to Play.
        // Each 0.1 of the one second then takes off a tenth of 0.8, which is 0.08.
        Assert.Equal("start 0.8, 0.72, 0.64, 0.56, 0.48, 0.4", card.Heard);
        playing.Stop(10); // must not prolong it
        Step(5, 0.1);
        Assert.False(playing.Sounding);
        // The first fade goes on through 0.32, 0.24 and 0.16 to 0.08, and its tenth step stops the
        // voice.
        Assert.EndsWith("0.08, stop", card.Heard);
    }

    [Fact]
    public void Music_is_heard_as_soon_as_there_is_an_audio_device()
    {
        var waves = Sounds.Play(Bank(("waves", Wave(0.2), 1, 0, 9000)).Sounds[0], volume: 0.2f);
        Sounds.Play(Bank(("tap", Wave(0.5), 1, 0, 0)).Sounds[0]);
        Step();
        waves.Volume = 0.4f;
        Step(9);
        var card = new Ear();
        Sounds.Use(card);
        Step(9);
        // The looped sound starts late and at its present volume; the tap, which has no loop, is
        // not made up for.
        Assert.Equal("start 0.4", card.Heard);
    }

    [Fact]
    public void Once_the_window_has_closed_nothing_is_heard()
    {
        var card = new Ear();
        Sounds.Output = card;
        var playing = Sounds.Play(Bank(("blow", Wave(0.2), 1, 0, 0)).Sounds[0]);
        World.Quit();
        World.Finish();
        Step();
        // The sound was asked for but no frame had started it, so the device hears the pause
        // alone, while the sound still counts as sounding.
        Assert.Equal(("pause", true), (card.Heard, playing.Sounding));

        Sounds.Use(new Ear());
        // A device that turns up after the end is not taken.
        Assert.Null(Sounds.Output);
    }

    [Fact]
    public void A_missing_sound_or_bank_is_told_once_and_disturbs_nothing()
    {
        Save("sys_ok", ("sys_ok", Wave(0.1), 1, 0, 0));
        Sounds.AddFolder(Home);
        for (int i = 0; i < 3; i++)
            Assert.False(Sounds.Play("sys_okay").Sounding);
        ExpectLog("There is no sound \"sys_okay\"; did you mean \"sys_ok\"?");

        string whole = Path.Combine(Home, "sys_ok" + SoundBank.Ending), half = Path.Combine(Home, "half");
        byte[] bytes = File.ReadAllBytes(whole);
        File.WriteAllBytes(half, bytes[..^100]);
        Assert.Null(SoundBank.Open(half));
        ExpectLog("its end is missing");
        Assert.Null(SoundBank.Read("words", "no sounds at all"u8.ToArray()));
        ExpectLog("it is no sound bank");
        // The first four bytes are genuine, so this gets further than the text above and fails
        // with another message.
        Assert.Null(SoundBank.Read("numbers", [.. bytes[..4], 255, 255, 255, 255]));
        ExpectLog("The sound bank numbers cannot be read");
        // Whoever waits for its end still sees it.
        Sounds.Output = new Ear();
        // The bank is known since AddFolder, but its data is gone when the sound is to start.
        File.Delete(whole);
        var gone = Sounds.Play("sys_ok");
        Step();
        ExpectLog("The sound \"sys_ok\" stays silent");
        // It lasts its 0.1 seconds in silence, so code that waits for the end does not hang.
        Assert.True(gone.Sounding);
        Player.Wait(0.2);
        Assert.False(gone.Sounding);
        Assert.Equal("there is no sound \"sys_k\"; did you mean \"sys_ok\"?", ContentNames.Fault("sound", "sys_k"));
    }

    void Save(string name, params (string, short[], int, int, int)[] sounds) =>
        File.WriteAllBytes(Path.Combine(Home, name + SoundBank.Ending), Bytes(sounds));

    static SoundBank Bank(params (string, short[], int, int, int)[] sounds) => SoundBank.Read("test", Bytes(sounds))!;

    static byte[] Bytes((string Name, short[] Wave, int Channels, int LoopStart, int LoopEnd)[] sounds) =>
        SoundBank.Write([.. sounds.Select(sound => (sound.Name, Qoa.Write(sound.Wave, sound.Channels, 48000), sound.LoopStart, sound.LoopEnd))]);

    /// <summary>
    /// Channels are interleaved: i / channels is the time and i % channels the channel. The second
    /// channel swings twice as fast in its main tone, so mixed up channels would show. The peak of
    /// 9000 + 3000 stays well within a short.
    /// </summary>
    static short[] Wave(double seconds, int channels = 1)
    {
        var wave = new short[(int)(seconds * 48000) * channels];
        for (int i = 0; i < wave.Length; i++)
            wave[i] = (short)(9000 * Math.Sin(i / channels * 0.05 * (1 + i % channels)) + 3000 * Math.Sin(i / channels * 0.31));
        return wave;
    }

    static short[] Read(Sound sound, int length, int block)
    {
        var reader = sound.Read();
        var heard = new short[length * sound.Channels];
        for (int at = 0; at < length; at += block)
        {
            // The last block may be shorter: 70000 = 90 * 777 + 70. Every block asked for must be
            // filled completely.
            int count = Math.Min(block, length - at);
            Assert.Equal(count, reader.Read(heard.AsSpan(at * sound.Channels, count * sound.Channels)));
        }
        return heard;
    }

    /// <summary>
    /// Device and voice in one, so that the calls to both end up in the same string.
    /// </summary>
    sealed class Ear : IAudioDevice, ISoundVoice
    {
        public string Heard = "";

        public ISoundVoice Start(Sound sound, float volume, float pan)
        {
            // Opens the data as real playing would, so that unreadable data shows while the sound
            // starts.
            sound.Read();
            Heard += $"start {volume}";
            return this;
        }

        public void Set(float volume, float pan) => Heard += $", {volume:0.##}";
        public void Stop() => Heard += ", stop";
        public void Feed() { }
        /// <summary>
        /// Going on after a pause leaves no trace in the string.
        /// </summary>
        public void Pause(bool paused) => Heard += paused ? "pause" : "";
    }
}

using System.Runtime.InteropServices;
using Raylib_cs;
using Sound = GlassTide.Engine.Sound;
using static Raylib_cs.Raylib;

namespace GlassTide.Desktop;

/// <summary>
/// The machine's audio device. Every sound is a stream with two seconds in store, so a slow frame makes no hole in the music.
/// Sounds leave the program as loud as they are stored. Nothing limits the mix: that would run managed code on the audio thread,
/// which every garbage collection would then interrupt. The sounds' own levels leave room for each other instead.
/// </summary>
sealed class AudioDevice : IAudioDevice
{
    /// <summary>What Raylib's pan leaves of a sound in the middle.</summary>
    const float CentreGain = 0.6875f;

    readonly List<Voice> voices = [];

    AudioDevice()
    {
    }

    /// <summary>
    /// Opens the audio device and hands it over in a later frame; null on a machine that has none. Nobody waits for it: a sound server that
    /// hangs takes half a minute.
    /// </summary>
    public static void Open(Action<AudioDevice?> done)
    {
        var opening = new Thread(() =>
        {
            QuietAlsa();
            InitAudioDevice();
            var device = IsAudioDeviceReady() ? new AudioDevice() : null;
            Inbox.Post(() => done(device));
        }) { IsBackground = true, Name = "Opening the audio device" };
        opening.Start();
    }

    public ISoundVoice Start(Sound sound, float volume, float pan)
    {
        var voice = voices.Find(spare => spare.Fits(sound));
        if (voice == null)
            voices.Add(voice = new Voice(sound.Channels, sound.Rate));
        return voice.Start(sound, volume, pan);
    }

    public void Feed()
    {
        foreach (var voice in voices)
            voice.Feed();
    }

    public void Pause(bool paused)
    {
        foreach (var voice in voices)
            voice.Pause(paused);
    }

    /// <summary>Waits for the device, but not for long: a sound server that has ended since never answers, and the player could not start anew.</summary>
    public void Close()
    {
        foreach (var voice in voices)
            voice.Unload();
        var closing = new Thread(CloseAudioDevice) { IsBackground = true, Name = "Closing the audio device" };
        closing.Start();
        closing.Join(TimeSpan.FromSeconds(1));
    }

    static unsafe void QuietAlsa()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out nint library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Nothing);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    static void Nothing()
    {
    }

    /// <summary>A stream of the audio device. When its sound is over it waits for the next one of the same kind.</summary>
    sealed class Voice : ISoundVoice
    {
        readonly int channels, rate;
        readonly AudioStream stream;
        readonly short[] block;
        SoundReader? reader;
        double freeAt;

        public Voice(int channels, int rate)
        {
            (this.channels, this.rate) = (channels, rate);
            block = new short[channels * rate];
            SetAudioStreamBufferSizeDefault(rate);
            stream = LoadAudioStream((uint)rate, 16, (uint)channels);
        }

        public bool Fits(Sound sound) => reader == null && Clock.RealNow >= freeAt && sound.Channels == channels && sound.Rate == rate;

        public ISoundVoice Start(Sound sound, float volume, float pan)
        {
            reader = sound.Read();
            // Its last block is still on its way when the reader has come to the end.
            freeAt = sound.Loops ? double.MaxValue : Clock.RealNow + sound.Seconds + 1;
            StopAudioStream(stream);
            Set(volume, pan);
            Feed();
            PlayAudioStream(stream);
            return this;
        }

        public unsafe void Feed()
        {
            while (reader != null && IsAudioStreamProcessed(stream))
            {
                int count = reader.Read(block);
                if (count < rate)
                    reader = null;
                if (count > 0)
                    fixed (short* samples = block)
                        UpdateAudioStream(stream, samples, count);
            }
        }

        public void Set(float volume, float pan)
        {
            SetAudioStreamVolume(stream, volume / CentreGain);
            SetAudioStreamPan(stream, (1 - pan) / 2);
        }

        public void Stop()
        {
            StopAudioStream(stream);
            reader = null;
            freeAt = 0;
        }

        public void Pause(bool paused)
        {
            if (paused)
                PauseAudioStream(stream);
            else
                ResumeAudioStream(stream);
        }

        public void Unload() => UnloadAudioStream(stream);
    }
}

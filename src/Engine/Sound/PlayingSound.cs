namespace GlassTide.Engine;

/// <summary>A sound that was started: ask whether it still sounds, change it, stop it.</summary>
public sealed class PlayingSound
{
    /// <summary>A sound that is over.</summary>
    internal static readonly PlayingSound Over = new();

    readonly Sound? sound;
    ISoundVoice? voice;
    bool begun, changed;
    double heard;
    float volume, pan, fade = 1, fadeSpeed;

    PlayingSound()
    {
    }

    internal PlayingSound(Sound sound, float volume, float pan) => (this.sound, this.volume, this.pan, Sounding) = (sound, volume, pan, true);

    /// <summary>Until its last sample, the end of its fade or <see cref="Stop"/>.</summary>
    public bool Sounding { get; private set; }

    public float Volume
    {
        get => volume;
        set => (volume, changed) = (value, true);
    }

    /// <summary>-1 is left, 1 is right.</summary>
    public float Pan
    {
        get => pan;
        set => (pan, changed) = (value, true);
    }

    /// <summary>Ends it at once or fades it out. A second call can only make it end earlier.</summary>
    public void Stop(float fadeSeconds = 0)
    {
        if (fadeSeconds > 0 && begun)
            fadeSpeed = Math.Max(fadeSpeed, fade / fadeSeconds);
        else
            Sounding = false;
    }

    /// <summary>For an audio device that comes late. What does not loop is nearly over.</summary>
    internal void BeginAnewIfLooped() => begun &= !sound!.Loops;

    /// <summary>False when there is nothing left to do.</summary>
    internal bool Step()
    {
        if (Sounding && !begun)
        {
            // Only now: a volume that was set after the start counts from the first sample.
            begun = true;
            try
            {
                voice = Sounds.Output?.Start(sound!, volume, pan);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                // It lasts as long as it would: somebody may wait for its end.
                Log.WarnOnce($"The sound \"{sound!.Name}\" stays silent: {e.Message}");
            }
            return true;
        }
        heard += Clock.RealDelta;
        if (Sounding && !sound!.Loops && heard >= sound.Seconds)
        {
            Sounding = false;
            return false;
        }
        fade -= fadeSpeed * Clock.RealDelta;
        if (fade <= 0)
            Sounding = false;
        if (!Sounding)
            voice?.Stop();
        else if (changed || fadeSpeed > 0)
            voice?.Set(volume * fade, pan);
        changed = false;
        return Sounding;
    }
}

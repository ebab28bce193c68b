namespace GlassTide.Engine;

/// <summary>Makes sounds audible. What still sounds is not its business: <see cref="Sounds"/> knows that by the clock.</summary>
public interface IAudioDevice
{
    ISoundVoice Start(Sound sound, float volume, float pan);

    /// <summary>Every frame: the audio device takes the samples that it needs until long after the next one.</summary>
    void Feed();

    void Pause(bool paused);
}

/// <summary>One sound on its way through the audio device. It ends by itself with the last sample.</summary>
public interface ISoundVoice
{
    void Set(float volume, float pan);

    void Stop();
}

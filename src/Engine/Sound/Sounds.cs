namespace GlassTide.Engine;

/// <summary>
/// Plays sounds and knows what still sounds. The clock decides that, not the audio device: so the game runs the same on a machine
/// without one, in tests and in real life.
/// </summary>
public static class Sounds
{
    static readonly Dictionary<string, SoundBank> ByName = [];
    static readonly List<PlayingSound> Playing = [];
    static bool paused;

    static Sounds() => World.Resetting += Reset;

    /// <summary>What makes sounds audible; null on a machine that cannot, and in tests.</summary>
    public static IAudioDevice? Output { get; set; }

    /// <summary>
    /// Takes the machine's audio device, at any time: music that plays by then is heard from its beginning. Without one the game goes on as
    /// it is, and the log says so.
    /// </summary>
    public static void Use(IAudioDevice? device)
    {
        Output = World.HasQuit ? null : device; // the last frames are silent, also for a device that answers in the middle of them
        foreach (var playing in Playing)
            playing.BeginAnewIfLooped();
        if (device == null)
            Log.Info("This machine has no audio device that can be used: the game goes on without sound");
    }

    /// <summary>The sounds that can be played by name.</summary>
    public static IEnumerable<string> Names => ByName.Keys;

    /// <summary>Stops and continues everything: the window was minimised and is back.</summary>
    public static bool Paused
    {
        get => paused;
        set
        {
            paused = value;
            Output?.Pause(value);
        }
    }

    /// <summary>Makes the sounds of all banks in and below a folder known, by the names that <see cref="SoundBank.Only"/> gives them.</summary>
    public static void AddFolder(string folder)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*" + SoundBank.Ending, SearchOption.AllDirectories))
            if (SoundBank.Open(file) is { } bank)
                foreach (var sound in bank.Sounds)
                {
                    var alone = bank.Only(sound);
                    ByName[alone.Name] = alone;
                }
        ContentNames.Register("sound", () => ByName.Keys);
    }

    /// <summary>A known sound as a bank of its own. A name that nobody knows is told once, and the answer is null.</summary>
    public static SoundBank? Bank(string name)
    {
        if (!ByName.TryGetValue(name, out var bank))
            Log.WarnOnce($"There is no sound \"{name}\"{Hint.Nearest(name, ByName.Keys)}");
        return bank;
    }

    /// <summary>Plays a sound by name; for an unknown one the answer is a sound that is over.</summary>
    public static PlayingSound Play(string name, float volume = 1, float pan = 0) =>
        Bank(name) is { } bank ? Play(bank.Sounds[0], volume, pan) : PlayingSound.Over;

    /// <param name="pan">-1 is left, 1 is right.</param>
    public static PlayingSound Play(Sound sound, float volume = 1, float pan = 0)
    {
        var playing = new PlayingSound(sound, volume, pan);
        Playing.Add(playing);
        return playing;
    }

    public static void StopAll(float fadeSeconds = 0)
    {
        foreach (var playing in Playing)
            playing.Stop(fadeSeconds);
    }

    /// <summary>The end of a frame: new sounds begin, volumes move, what is over goes.</summary>
    internal static void Step()
    {
        if (paused)
            return;
        for (int i = Playing.Count - 1; i >= 0; i--)
            if (!Playing[i].Step())
                Playing.RemoveAt(i);
        Output?.Feed();
    }

    static void Reset()
    {
        StopAll();
        Paused = false;
        Step();
        ByName.Clear();
    }
}

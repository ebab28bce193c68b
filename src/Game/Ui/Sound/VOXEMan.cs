namespace GlassTide;

/// <summary>
/// The sound manager: every sound of the game is asked for here, by name, and comes back as a play id to stop it, change it or wait
/// for it. An empty id means silenced, null refused; every other request ends exactly once, with its callback. Three switches of
/// the player silence music, effects and voices. Most of its state outlives it: what fades during a restart ends under the next one.
/// <list type="bullet">
/// <item>VOXEMan.cs: the switches, the life of the manager</item>
/// <item>VOXEMan.Requests.cs: what callers ask for: playing, music, stopping, volume, callbacks</item>
/// <item>VOXEMan.Queue.cs: what becomes of requests from frame to frame</item>
/// <item>VOXEMan.Banks.cs: the registered banks and their counts</item>
/// <item>VOXEMan.Downloads.cs: fetching the files of streamed sounds</item>
/// </list>
/// </summary>
public partial class VOXEMan : Component
{
    public const int soundSwitchMin = 0, soundSwitchMax = 100, soundSwitchOff = 0, soundSwitchOn = 100;

    public static VOXEMan? s_inst;
    public static bool m_isInitialized;

    /// <summary>0 is off. A switch decides for later requests only; who writes one also stores it under its <see cref="soundTypePrefsName"/>.</summary>
    public static int bgmSwitch = soundSwitchOn, seSwitch = soundSwitchOn, voiceSwitch = soundSwitchOn;

    /// <summary>Silences everything.</summary>
    public bool soundOff;

    /// <summary>Where no bank tells its type, a name with one of these in it is an effect and any other a voice.</summary>
    public string[] SequencePlaySEIDstrings = [];

    /// <summary>A sound has begun since all were stopped.</summary>
    bool isPlayAnyOne;

    /// <summary>Which switch silences a bank; none does for <see cref="ETC"/> and <see cref="ALWAYS"/>.</summary>
    public enum soundType { ETC, BGM, SE, VOICE, ALWAYS }

    /// <summary>The keys of the switches in the settings.</summary>
    public enum soundTypePrefsName { SOUNDBGM, SOUNDSE, SOUNDVOICE }

    static VOXEMan() => World.Resetting += () =>
    {
        s_inst = null;
        m_isInitialized = false;
        bgmID = null;
        DLing = null;
        PlayInfo.cnt = 0;
        bgmSwitch = seSwitch = voiceSwitch = soundSwitchOn;
        entries.Clear();
        lstDLTag.Clear();
        lstReqPlayInfo.Clear();
        lstPlayInfo.Clear();
        dicPlayInfo.Clear();
    };

    /// <summary>Never fails: on a machine without a sound card the engine keeps time in silence.</summary>
    public static bool InitializePlugin() => m_isInitialized = true;

    public static void FinalizePlugin() => m_isInitialized = false;

    public static bool isSequencePlaySE(string ID) => s_inst && s_inst.SequencePlaySEIDstrings.Any(ID.Contains);

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        InitializePlugin();
        // In the frame of a restart nobody hears that the player has come back.
        if (Input.HasFocus)
            Sounds.Paused = false;
    }

    protected override void OnStarted()
    {
        bgmSwitch = Settings.GetInt(nameof(soundTypePrefsName.SOUNDBGM), soundSwitchOn);
        seSwitch = Settings.GetInt(nameof(soundTypePrefsName.SOUNDSE), soundSwitchOn);
        voiceSwitch = Settings.GetInt(nameof(soundTypePrefsName.SOUNDVOICE), soundSwitchOn);
        // The first dialog and a screen that is opened alone have their sounds, too.
        StartTask(LoadSysZMB());
    }

    protected override void OnUpdate()
    {
        if (s_inst != this)
            return;
        // Real time: buttons sound in a paused battle. Limited: a hitch drops nothing that waits.
        float seconds = Clock.UnscaledDelta;
        UpdateDL();
        Reap();
        // The game goes on behind other windows: what it asks for meanwhile must not all burst out when the player is back.
        if (!Sounds.Paused)
            StartNext(seconds);
        DropOverdue(seconds);
    }

    protected override void OnPaused(bool paused) => Sounds.Paused = paused && m_isInitialized && isPlayAnyOne;

    protected override void OnQuitting()
    {
        UnregisterAllBanks();
        FinalizePlugin();
        if (s_inst == this)
            s_inst = null;
    }

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            StopAllSound();
    }
}

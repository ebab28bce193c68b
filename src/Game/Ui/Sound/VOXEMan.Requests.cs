namespace GlassTide;

// What callers ask for. Fades are in milliseconds; ids that are null or no longer known are ignored.
public partial class VOXEMan
{
    const int MostOfOneSound = 5, MusicChangeFade = 1000, StopFade = 250;

    /// <summary>The play id of the current music.</summary>
    public static string? bgmID;

    /// <summary>Options of <see cref="Play"/>, to be combined.</summary>
    public static class PlayOpt
    {
        /// <summary>The name is that of a file to fetch, not of a registered bank.</summary>
        public const int Streaming = 1;

        /// <summary>Refused while the same sound waits or plays.</summary>
        public const int PlaySingle = 2;

        /// <summary>Before all that wait.</summary>
        public const int Top = 4;

        /// <summary>Refused while the same sound plays.</summary>
        public const int WaitSingle = 8;
    }

    /// <summary>Queues a sound and returns its play id: empty if it is silenced or there is no such bank, null if it is refused.</summary>
    /// <param name="type">Counts for streamed sounds only: a bank has its own.</param>
    public static string? Play(string? resourceID, int opt = 0, soundType type = soundType.ETC)
    {
        if (!s_inst || s_inst.soundOff || string.IsNullOrEmpty(resourceID))
            return "";
        bool Has(int option) => (opt & option) != 0;
        int playing = lstPlayInfo.Count(other => other.rid == resourceID), all = playing + lstReqPlayInfo.Count(other => other.rid == resourceID);
        if (all >= MostOfOneSound || all > 0 && Has(PlayOpt.PlaySingle) || playing > 0 && Has(PlayOpt.WaitSingle))
            return null;
        if (!(Has(PlayOpt.Streaming) ? IsStreamHeard(resourceID, type) : IsBankHeard(resourceID)))
            return "";
        var request = new PlayInfo(resourceID, Has(PlayOpt.Streaming));
        Enqueue(request, Has(PlayOpt.Top));
        return request.id;
    }

    /// <summary>Plays a sound of <see cref="SoundListData"/>.</summary>
    public static string? PlayID(string? sndid)
    {
        if (sndid == null || !SoundListData.SoundDic.TryGetValue(sndid, out var sound))
            return "";
        string? id = Play(sound.zmb, sound.single ? PlayOpt.PlaySingle : 0);
        SetVolume(id, sound.volume);
        return id;
    }

    /// <param name="fn">A file without its ending: "sounds/card_voice/ps_nagi01".</param>
    public static string? PlayStreamDirect(string? fn, soundType type) => Play(fn, PlayOpt.Streaming, type);

    /// <summary>Music from a file: "sounds/bgm/mypage".</summary>
    public static string? PlayBGMDirect(string? resourceID) => PlayBGM(resourceID, true);

    /// <summary>Makes it the current music. The same piece goes on undisturbed, another fades out.</summary>
    /// <param name="fl">Whether it is streamed from a file; otherwise it is a registered bank.</param>
    public static string? PlayBGM(string? fn, bool fl = false)
    {
        if (bgmSwitch == soundSwitchOff)
            return "";
        if (GetPlayInfo(bgmID) is { IsStopping: false } current && current.rid == fn)
            return bgmID;
        Stop(bgmID, MusicChangeFade);
        // Who comes straight back to a screen finds its piece still fading: that must not refuse the new one.
        int single = lstPlayInfo.Exists(other => other.rid == fn && other.IsStopping) ? 0 : PlayOpt.PlaySingle;
        return bgmID = Play(fn, single | PlayOpt.Top | (fl ? PlayOpt.Streaming : 0), soundType.BGM);
    }

    /// <summary>Whether that is the current music, in whatever folder; an empty name asks whether there is none.</summary>
    public static bool IsCurBGM(string? str) => string.IsNullOrEmpty(bgmID)
        ? string.IsNullOrEmpty(str)
        : str != null && GetPlayInfo(bgmID) is { } current && GetIDStr(str) == GetIDStr(current.rid);

    /// <summary>A name without its folders.</summary>
    public static string GetIDStr(string str) => str.LastIndexOf('/') is > 0 and var slash ? str[(slash + 1)..] : str;

    /// <summary>A request that waits ends inside this call, one that plays in the frame after its last sample.</summary>
    public static void Stop(string? id, int fadeTime = 0)
    {
        if (GetPlayInfo(id) is not { } request)
            return;
        if (request.sid is { } sound)
        {
            request.IsStopping = true;
            sound.Stop(fadeTime / 1000f);
        }
        else
            End(request);
    }

    public static void StopBGM(int fadeTime = StopFade)
    {
        string? current = bgmID;
        bgmID = null; // first: its callback may ask for the next piece
        Stop(current, fadeTime);
    }

    public static void StopAllSound()
    {
        if (s_inst)
            s_inst.isPlayAnyOne = false;
        StopAllSound(StopFade);
    }

    public static void StopAllSound(int fadeTime)
    {
        foreach (var request in (PlayInfo[])[.. lstReqPlayInfo, .. lstPlayInfo])
            Stop(request.id, fadeTime);
    }

    public static void SetVolume(string? id, float volume)
    {
        if (GetPlayInfo(id) is not { } request)
            return;
        request.vol = MathF.Min(volume, 1);
        request.sid?.Volume = request.Loudness;
    }

    /// <summary>What is called when the request ends, in place of any earlier callback; at once if it has ended or never began.</summary>
    public static void SetCallBack(string? id, Action? act)
    {
        if (GetPlayInfo(id) is { } request)
            request.act = act;
        else
            act?.Invoke();
    }

    /// <summary>Whether it waits or plays.</summary>
    public static bool IsExist(string? id) => GetPlayInfo(id) != null;

    public static PlayInfo? GetPlayInfo(string? id) => id == null ? null : dicPlayInfo.GetValueOrDefault(id);

    /// <summary>Streamed music is not asked here: <see cref="PlayBGM"/> has looked at its switch.</summary>
    static bool IsStreamHeard(string name, soundType type) =>
        type is soundType.ALWAYS or soundType.BGM || IsHeard(isSequencePlaySE(name) ? soundType.SE : soundType.VOICE);

    static bool IsBankHeard(string id)
    {
        if (entries.TryGetValue(id, out var bank))
            return IsHeard(bank.m_Type);
        Log.WarnOnce($"The sound \"{id}\" is silent here: name it in the screen's SoundZMBSet, or for all screens in sound_service.xml");
        return false;
    }

    static bool IsHeard(soundType type) => soundSwitchOff != type switch
    {
        soundType.BGM => bgmSwitch,
        soundType.SE => seSwitch,
        soundType.VOICE => voiceSwitch,
        _ => soundSwitchOn,
    };
}

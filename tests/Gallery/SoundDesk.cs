/*
 * Plays whatever sound is named and keeps a short log of what came of it. Play chooses the call to
 * the sound manager from the shape of the name, and Note files the play id that comes back.
 * OnUpdate looks up the state of the listed ids anew each frame, so the log follows a sound to its
 * end without any callback.
 */
namespace GlassTide.Gallery;

/// <summary>Asks the sound manager for whatever is named, works its three switches, and shows what has become of the requests.</summary>
sealed class SoundDesk : Component
{
    const int Lines = 6;

    public TextInput? Id;
    public Label? Heard;
    public Label? Music, Effects, Voices;

    readonly List<(string Name, string? PlayId)> asked = [];

    /// <summary>A logical id, a registered bank, a file, or a battle's voice with a kind of line: "Voice_toma:Attack".</summary>
    [Message]
    void Play(string name)
    {
        // The pattern matches a name with exactly one colon: "Voice_toma:Attack" gives voice
        // "Voice_toma" and kind "Attack". A name with none or two goes whole to the other branch.
        if (name.Split(':') is [var voice, var kind])
        {
            var voices = Get<BattleVoiceSet>()!;
            // The voice can be played only once its set is loaded, so both the playing and the
            // note wait for the callback.
            StartTask(voices.LoadCor(voice, () => Note(name, voices.Play(voice, kind, -1)), 0));
        }
        else
            Note(name, SoundListData.SoundDic.ContainsKey(name) ? VOXEMan.PlayID(name)
                : name.StartsWith("sounds/bgm/", StringComparison.Ordinal) ? VOXEMan.PlayBGMDirect(name)
                : VOXEMan.Play(name, name.Contains('/') ? VOXEMan.PlayOpt.Streaming : 0));
    }

    [Message] void PlayTyped() => Play(Id!.Text);
    [Message] void StopAll() => VOXEMan.StopAllSound();

    [Message] void SwitchEffects() => VOXEMan.seSwitch = Other(VOXEMan.seSwitch);
    [Message] void SwitchVoices() => VOXEMan.voiceSwitch = Other(VOXEMan.voiceSwitch);

    [Message]
    void SwitchMusic()
    {
        VOXEMan.bgmSwitch = Other(VOXEMan.bgmSwitch);
        if (VOXEMan.bgmSwitch == VOXEMan.soundSwitchOff)
            VOXEMan.StopBGM(0);
    }

    protected override void OnUpdate()
    {
        Music!.Text = "音楽　" + StateOf(VOXEMan.bgmSwitch);
        Effects!.Text = "効果音　" + StateOf(VOXEMan.seSwitch);
        Voices!.Text = "声　" + StateOf(VOXEMan.voiceSwitch);
        Heard!.Text = asked.Count == 0
            ? "論理ID、バンク、ファイル、戦いの声（Voice_nagi:Start）のどれでも鳴らせます。"
            : string.Join('\n', asked.Select(request => $"{StateOf(request.PlayId)}　{request.Name}"));
    }

    protected override void OnDestroyed() => StopAll();

    void Note(string name, string? playId)
    {
        asked.Insert(0, (name, playId));
        // Entries come in singly at the front, so dropping index 6 is enough to keep the newest
        // six.
        if (asked.Count > Lines)
            asked.RemoveAt(Lines);
    }

    static int Other(int value) => value == VOXEMan.soundSwitchOff ? VOXEMan.soundSwitchOn : VOXEMan.soundSwitchOff;

    static string StateOf(int value) => value == VOXEMan.soundSwitchOff ? "切" : "入";

    /// <summary>
    /// Null and the empty id are told apart first, so GetPlayInfo is asked only about real ids. No
    /// info then counts as finished, and info without a sid as still waiting.
    /// </summary>
    static string StateOf(string? playId) => playId == null ? "重なり" : playId == "" ? "消音中" : VOXEMan.GetPlayInfo(playId) switch
    {
        null => "おわり",
        { sid: null } => "待機中",
        _ => "再生中",
    };
}

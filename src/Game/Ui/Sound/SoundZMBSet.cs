using System.Collections;
using static GlassTide.VOXEMan;

namespace GlassTide;

/// <summary>
/// The sounds that a screen brings: registered once by its set-up, given back when its object goes. Registered by this alone, no
/// switch silences them: put a <see cref="SoundZMBTypeSet"/> beside it and run that.
/// </summary>
public class SoundZMBSet : Component
{
    /// <summary>Banks that come with the program, by name.</summary>
    [Names("sound")] public string[]? zmb;

    /// <summary>Files to fetch, without their ending: "sounds/bgm/battle".</summary>
    public string[]? zmb_stream;

    /// <summary>What its own registration answered.</summary>
    public readonly List<string?> lstID = [];

    public virtual void Entry(Action? act) => StartTask(EntryCor(act));

    public IEnumerator EntryCor(Action? act = null) => Register(lstID, _ => soundType.ETC, _ => soundType.ETC, act);

    /// <summary>A coroutine that registers both lists and forgets them. The types are asked for by position, in order.</summary>
    internal IEnumerator Register(List<string?> ids, Func<int, soundType> typeOfBank, Func<int, soundType> typeOfStream, Action? act)
    {
        foreach (var (place, name) in (zmb ?? []).Index())
            ids.Add(RegisterBank(Sounds.Bank(name), typeOfBank(place)));
        zmb = null;
        foreach (var (place, name) in (zmb_stream ?? []).Index())
        {
            string? path = null;
            var type = typeOfStream(place);
            if (s_inst)
                yield return s_inst.DL(name, fetched => path = fetched);
            if (string.IsNullOrEmpty(path))
                continue;
            // The manager counts a file only once, and every set gives one count back.
            if (entries.TryGetValue(name, out var shared))
                shared.refC++;
            string? id = RegisterStreamBank(name, name, path, type);
            if (id == null)
            {
                // The screen before was playing the same piece. It has been stopped, and is gone with the next frame.
                yield return null;
                id = RegisterStreamBank(name, name, path, type);
            }
            ids.Add(id);
        }
        zmb_stream = null;
        act?.Invoke();
    }

    protected override void OnDestroyed() => lstID.ForEach(UnregisterBank);
}

/// <summary>A set that never gives back what it has registered itself.</summary>
public class SoundZMBSet_Sys : SoundZMBSet
{
    protected override void OnDestroyed() => lstID.Clear();
}

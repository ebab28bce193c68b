using System.Collections;

namespace GlassTide;

/// <summary>What the characters of a battle call out: loads their voices, each from the bundle of its name, and plays their lines.</summary>
public class BattleVoiceSet : Component
{
    readonly Dictionary<string, BtCharaVoiceSet> dic = [];

    /// <summary>A coroutine that loads one voice. <paramref name="cbfunc"/> is called at its end, also if there is no such voice.</summary>
    public IEnumerator LoadCor(string? voiceDataName, Action? cbfunc, int loadPrio)
    {
        if (!string.IsNullOrEmpty(voiceDataName) && !dic.ContainsKey(voiceDataName))
            yield return AssetBundleMan.Download<SoundBank>(voiceDataName, calls => Keep(voiceDataName, calls), loadPrio);
        cbfunc?.Invoke();
    }

    public void Remove(string? voiceDataName)
    {
        if (voiceDataName != null && dic.Remove(voiceDataName, out var set))
            set.Clear();
    }

    /// <summary>The loaded voices: a live view.</summary>
    public IReadOnlyCollection<string> GetDataNames() => dic.Keys;

    /// <summary>The bank ids of the lines of a kind, as <see cref="Play"/> numbers them.</summary>
    public IReadOnlyList<string?> LinesOf(string voiceDataName, string type) => dic.GetValueOrDefault(voiceDataName)?.dic.GetValueOrDefault(type) ?? [];

    /// <summary>Returns as <see cref="VOXEMan.Play"/> does: empty also if there is no such line.</summary>
    /// <param name="type">"Attack", "Link", "Damage", "Critical", "Ready", "Victory", "Pinch", "Dead" or "Start".</param>
    /// <param name="index">Which of the lines of that kind; any, if there is none with that number.</param>
    public string? Play(string? voiceDataName, string type, int index)
    {
        if (voiceDataName == null || !dic.TryGetValue(voiceDataName, out var set) || !set.dic.TryGetValue(type, out var ids))
            return "";
        return VOXEMan.Play(ids[index >= 0 && index < ids.Length ? index : Chance.Range(0, ids.Length)]);
    }

    protected override void OnDestroyed()
    {
        foreach (var set in dic.Values)
            set.Clear();
        dic.Clear();
    }

    void Keep(string name, SoundBank? calls)
    {
        // The task may run on somebody else, and another load of the same voice may have been faster.
        if (this && calls != null && !dic.ContainsKey(name))
            (dic[name] = new BtCharaVoiceSet()).Set(new BattleVoiceZMB(calls));
    }
}

/// <summary>One character's lines while they are registered with the sound manager.</summary>
public class BtCharaVoiceSet
{
    /// <summary>The banks' ids by kind of line; a kind without lines is missing.</summary>
    public readonly Dictionary<string, string?[]> dic = [];

    public void Set(BattleVoiceZMB dat)
    {
        _AddAssets("Attack", dat.attack);
        _AddAssets("Link", dat.link);
        _AddAssets("Damage", dat.damage);
        _AddAssets("Critical", dat.damageL);
        _AddAssets("Ready", dat.ready);
        _AddAssets("Victory", dat.victory);
        _AddAssets("Pinch", dat.pinch);
        _AddAssets("Dead", dat.dead);
        _AddAssets("Start", dat.start);
    }

    public void Clear()
    {
        foreach (string? id in dic.Values.SelectMany(ids => ids))
            VOXEMan.UnregisterBank(id);
        dic.Clear();
    }

    void _AddAssets(string type, SoundBank[] assets)
    {
        if (assets.Length > 0)
            dic.Add(type, [.. assets.Select(asset => VOXEMan.RegisterBank(asset, VOXEMan.soundType.VOICE))]);
    }
}

/// <summary>A singer's bank, sorted by kind of line: its sounds are called "start", "attack1", "attack2" and so on.</summary>
public class BattleVoiceZMB(SoundBank calls)
{
    public readonly SoundBank[] attack = Lines(calls, nameof(attack)), link = Lines(calls, nameof(link)), damage = Lines(calls, nameof(damage)),
        damageL = Lines(calls, nameof(damageL)), ready = Lines(calls, nameof(ready)), victory = Lines(calls, nameof(victory)),
        pinch = Lines(calls, nameof(pinch)), dead = Lines(calls, nameof(dead)), start = Lines(calls, nameof(start));

    static SoundBank[] Lines(SoundBank calls, string kind) =>
        [.. calls.Sounds.Where(sound => sound.Name.AsSpan().TrimEnd("0123456789").SequenceEqual(kind)).Select(calls.Only)];
}

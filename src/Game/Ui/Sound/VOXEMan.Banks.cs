using System.Collections;

namespace GlassTide;

// Sounds are played from registered banks. Of a bank the first sound counts, so its id names a sound.
public partial class VOXEMan
{
    /// <summary>The registered banks by id.</summary>
    public static readonly Dictionary<string, EntryData> entries = [];

    bool isSysSEOK;

    public class EntryData(Sound sound, soundType type)
    {
        /// <summary>That of its first registration.</summary>
        public readonly soundType m_Type = type;

        public readonly bool m_isLoop = sound.Loops;

        /// <summary>Registrations and playing sounds that hold it.</summary>
        public int refC = 1;

        /// <summary>Music is large and begins with a screen, where reading it holds nothing up.</summary>
        internal Sound Sound { get; } = type == soundType.BGM ? sound : sound.InMemory();
    }

    /// <summary>
    /// Registers a bank from a bundle or from <see cref="Sounds.Bank"/>, or counts one more holder of it. Returns its id, which is its
    /// name up to the first dot; null for no bank or an empty one.
    /// </summary>
    public static string? RegisterBank(SoundBank? ta, soundType type)
    {
        if (ta == null)
            return null;
        string id = ta.Name.Split('.')[0];
        if (!entries.TryGetValue(id, out var entry))
            return Enter(id, ta, type);
        entry.refC++;
        return id;
    }

    /// <summary>
    /// Registers a fetched file under <paramref name="id"/>; one that is registered already is not counted again. While a sound of
    /// that file plays, it is stopped and the answer is null: try again in a later frame.
    /// </summary>
    public static string? RegisterStreamBank(string? filename, string? id, string? filepath, soundType type)
    {
        if (id == null || string.IsNullOrEmpty(filename))
            return null;
        if (entries.ContainsKey(id))
            return id;
        if (lstPlayInfo.Find(request => request.rid == filename) is { } playing)
        {
            Stop(playing.id);
            return null;
        }
        return string.IsNullOrEmpty(filepath) ? null : Enter(id, SoundBank.Open(filepath), type);
    }

    /// <summary>Counts one holder less; the bank goes with the last.</summary>
    public static void UnregisterBank(string? id)
    {
        if (id != null && m_isInitialized && entries.TryGetValue(id, out var entry) && --entry.refC < 1)
            entries.Remove(id);
    }

    /// <summary>Ends every request at once and lets every bank go, whoever holds it.</summary>
    public static void UnregisterAllBanks()
    {
        if (!m_isInitialized)
            return;
        foreach (var request in (PlayInfo[])[.. lstPlayInfo, .. lstReqPlayInfo])
        {
            request.sid?.Stop();
            End(request);
        }
        entries.Clear();
    }

    /// <summary>A coroutine that registers the sounds which every screen has, as effects; only its first run does anything.</summary>
    public IEnumerator LoadSysZMB()
    {
        if (isSysSEOK || SceneObject.Find("syszmb")?.Get<SoundZMBTypeSet>() is not { } set)
            yield break;
        yield return set.EntryCorSysZMB(null, soundType.SE);
        isSysSEOK = true;
    }

    static string? Enter(string id, SoundBank? bank, soundType type)
    {
        if (bank is not { Sounds: [var sound, ..] })
            return null;
        entries.Add(id, new EntryData(sound, type));
        return id;
    }
}

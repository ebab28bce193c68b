using System.Collections;
using static GlassTide.VOXEMan;

namespace GlassTide;

/// <summary>Registers the banks of a <see cref="SoundZMBSet"/> with their types, so that the player's switches reach them.</summary>
public class SoundZMBTypeSet : Component
{
    /// <summary>Without one in the scene file: that on the same object.</summary>
    public SoundZMBSet? zmbset;

    /// <summary>The types of the set's banks and of its files, by position: "SE SE VOICE".</summary>
    public soundType[] zmbwt = [], zmb_streamwt = [];

    public readonly List<string?> lstID = [];

    public void Entry(Action? act) => StartTask(EntryCor(act));

    /// <summary>A coroutine that registers them; those beyond the end of their list are ETC. Without a set nobody is called.</summary>
    public IEnumerator EntryCor(Action? act = null)
    {
        if (zmbset)
            yield return zmbset.Register(lstID, zmbwt.ElementAtOrDefault, zmb_streamwt.ElementAtOrDefault, act);
    }

    /// <summary>The same, but a bank without a type has that of the one before it, and the first has <paramref name="type"/>.</summary>
    public IEnumerator EntryCorSysZMB(Action? act, soundType type)
    {
        soundType Carry(soundType[] types, int place) => type = place < types.Length ? types[place] : type;
        FindSet();
        if (zmbset)
            yield return zmbset.Register(lstID, place => Carry(zmbwt, place), place => Carry(zmb_streamwt, place), act);
    }

    protected override void OnCreated() => FindSet();

    protected override void OnDestroyed() => lstID.ForEach(UnregisterBank);

    void FindSet()
    {
        if (!zmbset)
            zmbset = Get<SoundZMBSet>();
    }
}

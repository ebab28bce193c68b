namespace GlassTide;

// Effects and sounds: whoever loads a template registers them, and gives them back after its last play.
public partial class CASequence
{
    const int CancelFade = 250;

    /// <summary>Effect templates that it brings for others, who spawn them by name. Its own commands need no registry.</summary>
    public SceneObject?[] seqEffects = [];

    readonly List<string?> sidLst = [];

    /// <summary>The sounds that its commands play.</summary>
    public IEnumerable<string> zmbids => Owner.GetAllBelow<CASCmdPlayZMB>(inactiveToo: true).Select(cmd => cmd.zmbid).Distinct();

    /// <summary>With <paramref name="fl"/> the templates are destroyed afterwards.</summary>
    public static void EntryEffect(CASequence seq, bool fl)
    {
        foreach (var effect in seq.seqEffects)
        {
            EffectMan.Entry(effect);
            if (fl)
                effect?.DestroyNow();
        }
    }

    public static void RemoveEffect(CASequence seq)
    {
        foreach (var effect in seq.seqEffects)
            EffectMan.Remove(effect?.Name);
    }

    /// <summary>The banks come with the program and stay with it, so <paramref name="fl"/> finds nothing to destroy.</summary>
    public static void RegisterZMB(CASequence seq, bool fl)
    {
        foreach (string id in seq.zmbids)
            VOXEMan.RegisterBank(Sounds.Bank(id), VOXEMan.isSequencePlaySE(id) ? VOXEMan.soundType.SE : VOXEMan.soundType.VOICE);
    }

    public static void UnregisterZMB(CASequence seq)
    {
        foreach (string id in seq.zmbids)
            VOXEMan.UnregisterBank(id);
    }

    /// <summary>The copy keeps its template's layer.</summary>
    public void EffectOn(SceneObject? ef, SceneObject? linker, bool nolink)
    {
        if (ef && linker)
            EffectMan.Spawn(ef, linker, nolink);
    }

    /// <summary>It sounds on after the sequence, unless that is cancelled. Whoever uses a special twice in a row in a fight says its line once.</summary>
    public void PlayZMB(string zmbid)
    {
        if (!BattleCalls.IsFight || VOXEMan.isSequencePlaySE(zmbid) || BattleCalls.Announce(zmbid))
            sidLst.Add(VOXEMan.Play(zmbid));
    }

    void FadeSounds() => sidLst.ForEach(id => VOXEMan.Stop(id, CancelFade));
}

namespace GlassTide;

/// <summary>The dialogs that refill BP, for a capsule or for jewels. One instance lives among the services.</summary>
public class BPRecoverSeq : MenuRecovery
{
    public static BPRecoverSeq? s_inst;

    protected override string Stamina => "bp";
    protected override TimeSpan TimeToFull => ParamWatcher.GetBPFullTime();
    protected override bool IsAboveMaximum => ParamWatcher.player2.bp > ParamWatcher.player2.max_bp;

    /// <param name="act">Runs at the end; true would ask the screen to leave through the shortcut menu.</param>
    /// <param name="mode">One of the modes of <see cref="MenuRecovery"/>.</param>
    public static void StartSeq(Action<bool> act, int mode)
    {
        if (s_inst)
            s_inst.Start(act, mode);
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }
}

/*
 * Supplies the EP dialog ids, price key and limits to the flow that the base classes run. Since
 * TakesCapsules is false, Phase1 never looks for a capsule and goes straight to the jewel offer.
 */
namespace GlassTide;

/// <summary>The dialogs that refill EP for jewels. One instance lives among the services.</summary>
public class EPRecoverSeq : MenuRecovery
{
    public static EPRecoverSeq? s_inst;

    protected override string Stamina => "ep";
    protected override string UseKey => "ep_recover";
    protected override string JewelItemId => ParamWatcher.GetUseItemMstID(UseKey);
    protected override string SuccessDialog => "ep_recover_1";
    protected override bool TakesCapsules => false;
    protected override string Advice => "[-]\n\nEPは減らないので、回復しなくても平気です。";
    protected override TimeSpan TimeToFull => ParamWatcher.GetEPFullTime();
    protected override bool IsAboveMaximum => ParamWatcher.player2.ep > ParamWatcher.player2.max_ep;

    /// <inheritdoc cref="BPRecoverSeq.StartSeq"/>
    public static void StartSeq(Action<bool> act, int mode)
    {
        // Without a living instance nothing opens and act is not called, so a caller must not wait
        // for it unconditionally.
        if (s_inst)
            s_inst.Start(act, mode);
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }
}

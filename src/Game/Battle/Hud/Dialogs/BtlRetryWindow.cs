namespace GlassTide;

/// <summary>Offers to continue after a loss. It shows the price, if there is one, and what has dropped so far, answers once and destroys itself.</summary>
public class BtlRetryWindow : Component
{
    public const int Decline = 0, Continue = 1;

    const string DeclineButton = "button_no_m", UseKey = "continue";

    /// <summary>Cards N, R, SR, UR, presents, relics N, R, SR, blank medals, sub medals.</summary>
    [Required] public Label[] labNums = [];

    [Required] public Label labText = null!;
    [Required] public TweenCtrl twc = null!;

    /// <summary>The drops are its middle.</summary>
    [Required] public SnugWindow Window = null!;

    Action<int>? retAct;
    Phase ph;
    int ret;

    enum Phase { Opening, Waiting, Closing }

    /// <param name="act">Gets <see cref="Continue"/> or <see cref="Decline"/>.</param>
    public void Init(Action<int>? act)
    {
        retAct = act;
        labText.Text = OfferText();
        if (BattleCtrl2.s_inst)
            ShowDrops(BattleCtrl2.s_inst.m_rewardInterim);
    }

    /// <summary>The handler of both buttons.</summary>
    [Message]
    public void CBBtn(SceneObject go)
    {
        if (ph != Phase.Waiting)
            return;
        ret = go.Name == DeclineButton ? Decline : Continue;
        twc.Play(TweenGroup.Out);
        ph = Phase.Closing;
    }

    protected override void OnStarted() => twc.Play(TweenGroup.In);

    protected override void OnUpdate()
    {
        if (ph == Phase.Opening && !twc.IsExec())
            ph = Phase.Waiting;
        else if (ph == Phase.Waiting && Input.WasReleased(Key.Escape))
        {
            ret = Decline;
            ph = Phase.Closing;
        }
        else if (ph == Phase.Closing && !twc.IsExec())
        {
            Owner.Destroy();
            retAct?.Invoke(ret);
        }
    }

    public static string OfferText()
    {
        int jewels = ParamWatcher.GetJewelCount(), cost = ParamWatcher.GetUseItemCount(UseKey);
        if (!ParamWatcher.IsUseItemSuffice(UseKey))
            return Texts.Fill(MsgDlg.Find("battle_cont_3")!.m_message, jewels, cost);
        return cost == 0 ? MsgDlg.Find("battle_cont_free")!.m_message : Texts.Fill(MsgDlg.Find("battle_cont_2")!.m_message, jewels, jewels - cost, cost);
    }

    void ShowDrops(BattleCtrl2.RewardInterim drops)
    {
        int[] counts =
        [
            drops.m_numCardN, drops.m_numCardR, drops.m_numCardSR, drops.m_numCardUR, drops.m_numPresent,
            drops.m_numRelicN, drops.m_numRelicR, drops.m_numRelicSR, drops.m_numMedalZero, drops.m_numMedalSub,
        ];
        foreach (var (label, count) in labNums.Zip(counts))
            label.Text = $"{count}";
        Window.ShowMiddle(counts.Any(count => count > 0));
    }
}

namespace GlassTide;

/// <summary>The dialogs that refill BP between the legs of a relay battle. One instance lives among the services.</summary>
public class RelayBPRecoverSeq : StaminaRecovery
{
    /// <summary>The results that the callback receives.</summary>
    public const int NotRecovered = 0, Recovered = 1, EventOver = 2, BattleUnknown = 3;

    const int BattleUnknownStatus = 4010, EventOverStatus = 4080;

    public static RelayBPRecoverSeq? s_inst;

    Action<int>? retAct;
    int isRecover;
    string? m_battle_id;

    protected override string? BattleId => m_battle_id;

    /// <param name="player">The battle's own copy of the player, whose BP the legs were charged to.</param>
    public static void StartSeq(Action<int> act, PlayerInfo player, string? battle_id)
    {
        if (player.m_bp > player.m_max_bp)
        {
            act(NotRecovered);
            return;
        }
        var flow = s_inst!;
        flow.retAct = act;
        flow.isRecover = NotRecovered;
        flow.m_battle_id = battle_id;
        flow.Begin();
        flow.Phase1();
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    protected override MsgDlgCore.TextData JewelOffer(int held, int cost, bool isEnough)
    {
        var dialog = MsgDlg.Find(isEnough ? "bp_recover_steeple0" : "bp_recover_steeple0_St0")!;
        dialog.m_message = isEnough ? Texts.Fill(dialog.m_message, held, held - cost, cost) : Texts.Fill(dialog.m_message, held, cost);
        return dialog;
    }

    protected override (MsgDlgCore.TextData Texts, string SecondRow) CapsuleOffer()
    {
        var texts = MsgDlg.Find("bp_recover_maxitem_battle_0")!;
        return (texts, texts.m_button1);
    }

    protected override void OnRecovered() => isRecover = Recovered;

    protected override void OnNoJewel()
    {
        if (CheckEventTime())
        {
            Phase1();
            return;
        }
        epSt = EventOverStatus;
        Result();
    }

    protected override void Result()
    {
        if (epSt is not (BattleUnknownStatus or EventOverStatus))
        {
            base.Result();
            return;
        }
        isRecover = epSt == EventOverStatus ? EventOver : BattleUnknown;
        ErrDlg.Open(ErrDlg.FindSAErr(epSt)!, _ => EndSeq());
    }

    protected override void ReportEnd()
    {
        var act = retAct;
        retAct = null;
        act?.Invoke(isRecover);
    }

    /// <summary>Whether the event still runs. Its end is written in Japan's time, wherever the player is.</summary>
    static bool CheckEventTime() =>
        ParamWatcher.CnvStrToUTC(JsonUtil.GetString(BattleInfo2.s_inst!.GetEventCondition(), "enddate", ""), out var end) && Clock.UtcNow < end;
}

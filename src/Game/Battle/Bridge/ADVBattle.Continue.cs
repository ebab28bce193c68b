using System.Collections;

namespace GlassTide;

// After a defeat: the player continues, or gives up after a second question. The page then shows one of two telops.
public partial class ADVBattle
{
    const string ContinueItem = "continue", GiveUpQuestion = "battle_cont_0", ShortageNotice = "battle_cont_4";

    /// <summary>The template of the offer, with a <see cref="BtlRetryWindow"/>.</summary>
    [Required] public SceneObject retryWin = null!;

    /// <summary>Templates; they play tween group 1 and have to destroy themselves.</summary>
    [Required] public SceneObject telop_continuation = null!, telop_withdrawal = null!;

    /// <summary>The player's decision: the battle goes on.</summary>
    [NotAuthored] public bool contFl;

    [NotAuthored] public ContinuePhase contPh;

    /// <summary>Status and reply of the last operation.</summary>
    int epSt;
    string epTxt = "";

    SceneObject? retryWindow;

    public enum ContinuePhase { Start = 0, Offer = 1, Offering = 2, Confirm = 10, Confirming = 11, Spend = 15, Spending = 16, End = 999 }

    public void EpAct(int st, string txt)
    {
        epSt = st;
        epTxt = txt;
    }

    public void InitContinueSeq()
    {
        contPh = ContinuePhase.Start;
        contFl = false;
    }

    /// <summary>Takes one step; returns false when the player has decided.</summary>
    public bool ExecContinueSeq()
    {
        switch (contPh)
        {
            case ContinuePhase.Start:
                MsgDlg.OpenBg();
                contPh = ContinuePhase.Offer;
                break;
            case ContinuePhase.Offer:
                contPh = ContinuePhase.Offering;
                retryWindow = Telop.Place(retryWin, MsgDlg.s_inst!.m_core!.m_rootObj!);
                retryWindow.Get<BtlRetryWindow>()!.Init(answer => contPh = answer == 1 ? ContinuePhase.Spend : ContinuePhase.Confirm);
                break;
            case ContinuePhase.Confirm:
                contPh = ContinuePhase.Confirming;
                MsgDlg.Open(GiveUpQuestion, button => contPh = button == 0 ? ContinuePhase.Offer : ContinuePhase.End);
                break;
            case ContinuePhase.Spend:
                contPh = ContinuePhase.Spending;
                if (ParamWatcher.IsUseItemSuffice(ContinueItem))
                    StartTask(ContinueSA(OnSpent));
                else
                    MsgDlg.Open(ShortageNotice, _ => contPh = ContinuePhase.Offer);
                break;
            case ContinuePhase.End:
                MsgDlg.CloseBg();
                Reply("yes", contFl);
                return false;
        }
        return true;
    }

    /// <summary>A task that pays for the continue.</summary>
    public IEnumerator ContinueSA(Action act)
    {
        var service = EndPoints.s_inst!;
        yield return service.ExCall(service.item_use(ContinueItem, null, null), EpAct, true);
        if (epSt == 0)
            ParamWatcher.SetData(epTxt);
        act();
    }

    void RegisterContinue()
    {
        Keyword("dispContinueUI", CmdFunc_ContinueSeq);
        Keyword("telopContinuation", CmdFunc_TelopContinue);
        Keyword("telopWithdrawal", CmdFunc_TelopWithdrawal);
    }

    bool CmdFunc_ContinueSeq()
    {
        InitContinueSeq();
        return WaitUntil(() => !ExecContinueSeq(), cancelled: () =>
        {
            // The window and the dimmer hang among the dialogs, which outlive the battle.
            retryWindow?.Destroy();
            if (contPh != ContinuePhase.Start)
                MsgDlg.CloseBg();
        });
    }

    bool CmdFunc_TelopContinue() => ShowTelop(telop_continuation, "bt_continue_again");

    bool CmdFunc_TelopWithdrawal() => ShowTelop(telop_withdrawal, "bt_continue_quit");

    void OnSpent()
    {
        contFl = epSt == 0;
        if (contFl)
            contPh = ContinuePhase.End;
        else
            ErrDlg.Open(ErrDlg.FindSAErr(epSt)!, _ => contPh = ContinuePhase.Offer);
    }

    bool ShowTelop(SceneObject template, string sound)
    {
        var goEF = Telop.Play(template, panel!.Owner);
        VOXEMan.Play(sound);
        return WaitUntil(() => !goEF);
    }
}

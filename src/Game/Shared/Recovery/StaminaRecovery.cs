using System.Collections;

namespace GlassTide;

/// <summary>
/// The modal flow that refills BP or EP: it dims the screen, makes an offer, uses the item, shows the outcome and ends.
/// Subclasses say what is offered and whom the end is reported to.
/// </summary>
public abstract class StaminaRecovery : Component
{
    protected const string BPUseKey = "bp_repair";
    const string CapsuleUseKey = "bp_repair_item";
    const int CloseButton = 0, RecoverButton = 1;
    const int AlreadyAboveMaximum = 2203, FirstItemError = 4160, LastItemError = 4163;

    protected enum Payment { Jewels, Capsule }

    protected int epSt;
    protected string epTxt = "";
    protected string? m_item_id;
    Payment m_recovermode;
    bool isDimming;

    /// <summary>The key of the price in the settings' "use_item".</summary>
    protected virtual string UseKey => BPUseKey;

    protected virtual string? JewelItemId => null;
    protected virtual string? BattleId => null;
    protected virtual bool TakesCapsules => true;
    protected virtual string SuccessDialog => "bp_recover_1";

    /// <summary>The dialog that offers the recovery for jewels, with its numbers filled in.</summary>
    protected abstract MsgDlgCore.TextData JewelOffer(int held, int cost, bool isEnough);

    /// <summary>The record whose four texts are the capsule window's rows, and the text of the second row.</summary>
    protected abstract (MsgDlgCore.TextData Texts, string SecondRow) CapsuleOffer();

    protected abstract void ReportEnd();

    protected virtual void OnRecovered() { }

    protected virtual void OnNoJewel() => Phase1();

    protected void Begin()
    {
        m_item_id = null;
        m_recovermode = Payment.Jewels;
        // The dimmer is counted, and a flow that replaces a running one ends only once.
        if (!isDimming)
            MsgDlg.OpenBg();
        isDimming = true;
    }

    protected void Phase1()
    {
        Json? capsule = null;
        int capsules = TakesCapsules ? ParamWatcher.GetBPRecoverItem(ref capsule) : 0;
        if (capsule != null)
        {
            MsgDlg.OpenBPRecover("", "", OnCapsuleAnswer, window => FillCapsuleWindow(window, capsule, capsules), escKeyEnable: true);
            return;
        }
        var offer = JewelOffer(ParamWatcher.GetJewelCount(), ParamWatcher.GetUseItemCount(UseKey), ParamWatcher.IsUseItemSuffice(UseKey));
        MsgDlg.Open(offer, OnJewelAnswer);
    }

    protected virtual void Result()
    {
        switch (epSt)
        {
            case 0:
                MsgDlg.Open(SuccessDialog, _ =>
                {
                    OnRecovered();
                    MergeAndEnd();
                });
                break;
            case >= FirstItemError and <= LastItemError:
                StartTask(UpdateItem());
                break;
            case AlreadyAboveMaximum:
                MsgDlg.Open(ErrDlg.FindSAErr(epSt)!, _ => MergeAndEnd());
                break;
            default:
                ErrDlg.Open(ErrDlg.FindSAErr(epSt)!, OnErrorAnswer);
                break;
        }
    }

    protected void EndSeq()
    {
        isDimming = false;
        MsgDlg.CloseBg();
        ReportEnd();
    }

    void FillCapsuleWindow(SceneObject item, Json capsule, int count)
    {
        if (item.Get<MsgDlgWindowBPRecover>() is not { } window)
            return;
        m_item_id = JsonUtil.GetString(capsule, "mst_item_id", "");
        int end = JsonUtil.GetInt(capsule, "enddate");
        string expiry = end == int.MaxValue ? "なし" : Texts.Fill("{0:yyyy年MM月dd日}", ParamWatcher.UnixTimeToDateTime(end));
        var (texts, secondRow) = CapsuleOffer();
        window.m_messageRootB!.Active = true;
        window.messageBPRecoverE = Texts.Fill(texts.m_message, expiry);
        window.messageBPRecoverE1 = secondRow;
        window.messageBPRecoverE2 = Texts.Fill(texts.m_button2, count);
        window.messageBPRecoverE3 = Texts.Fill(texts.m_button3, count - 1);
    }

    void OnCapsuleAnswer(int button)
    {
        if (button == CloseButton)
            EndSeq();
        else if (button == RecoverButton)
            StartTask(RecoverBP());
    }

    void OnJewelAnswer(int button)
    {
        if (button == CloseButton)
            EndSeq();
        else if (ParamWatcher.GetJewelCount() < 1)
            OnNoJewel();
        else
            StartTask(RecoverSA());
    }

    void OnErrorAnswer(int button)
    {
        if (button != RecoverButton)
            EndSeq();
        else if (m_recovermode == Payment.Capsule)
            Phase1();
        else
            StartTask(RecoverSA());
    }

    IEnumerator RecoverSA() => Recover(Payment.Jewels, UseKey, JewelItemId);

    IEnumerator RecoverBP() => Recover(Payment.Capsule, CapsuleUseKey, m_item_id);

    IEnumerator Recover(Payment payment, string useKey, string? itemId)
    {
        m_recovermode = payment;
        yield return Call(EndPoints.s_inst!.item_use(useKey, itemId, BattleId));
        Result();
    }

    /// <summary>The server knows other items than the game does: fetches them and makes a new offer.</summary>
    IEnumerator UpdateItem()
    {
        yield return Call(EndPoints.s_inst!.topic());
        if (epSt != 0)
        {
            EndSeq();
            yield break;
        }
        ParamWatcher.SetData(epTxt);
        Phase1();
    }

    IEnumerator Call(IEnumerator operation) => EndPoints.s_inst!.ExCall(operation, (status, reply) =>
    {
        epSt = status;
        epTxt = reply;
    }, isCount: true);

    void MergeAndEnd()
    {
        ParamWatcher.SetData(epTxt);
        EndSeq();
    }
}

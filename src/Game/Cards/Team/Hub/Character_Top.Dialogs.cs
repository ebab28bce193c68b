using System.Collections;

namespace GlassTide;

public partial class Character_Top
{
    /// <summary>The call types of the deck load that first empty all HP booster slots, and all sub card slots.</summary>
    const int RemoveBoosters = 8, RemoveSubCards = 9;

    const string DepotExtension = "depot_extension";

    /// <summary>The questions about boosters, sub cards and a new depot, and the window that tells the outcome.</summary>
    [Required] public window_normal m_CADCoution = null!, m_SubCoution = null!, m_Coution = null!, m_Done = null!;

    /// <summary>The dialogs have a camera of their own, above the guide's figure.</summary>
    [Required] public SceneObject DialogScreen = null!;

    /// <summary>Lies over the dialogs from an answer on, so that a double click counts once.</summary>
    [Required] public SceneObject m_MaskDlg = null!;

    [Message] public void OnClickCADReset() => AskToReset(m_CADCoution, "card_cad_remove");

    [Message] public void OnClickCADCoutionOK() => Answer(m_CADCoution, Reset(RemoveBoosters, "card_cad_remove_1"));

    [Message] public void OnClickCADCoutionNO() => Answer(m_CADCoution);

    [Message] public void OnClickCardSubAllClear() => AskToReset(m_SubCoution, "card_sub_remove");

    [Message] public void OnClickSubCoutionOK() => Answer(m_SubCoution, Reset(RemoveSubCards, "card_sub_remove_1"));

    [Message] public void OnClickSubCoutionNO() => Answer(m_SubCoution);

    [Message]
    public void OnClickCardDepotCountUp()
    {
        if (!CanAct)
            return;
        int price = ParamWatcher.GetUseItemCount(DepotExtension);
        int owned = ParamWatcher.GetUseItemCountOwn(ParamWatcher.GetUseItemMstID(DepotExtension));
        // Without a limit in the settings the server decides.
        if (depotCount >= JsonUtil.GetInt(ParamWatcher.settings, "depot_no_max", int.MaxValue))
            Tell(Text("depot_expand_err_2", depotCount));
        else if (owned < price)
            Tell(Text("depot_expand_err_1", owned, depotCount, price));
        else
        {
            var question = Text("depot_expand_1", owned, owned - price, depotCount, depotCount + 1, price);
            Open(m_Coution, question, yes: question.m_button2, no: question.m_button1);
        }
    }

    [Message] public void OnClickCoutionOK() => Answer(m_Coution, _DepotExtension());

    [Message] public void OnClickCoutionNO() => Answer(m_Coution);

    [Message] public void OnClickDONE() => Answer(m_Done);

    static MsgDlgCore.TextData Text(string id, params object[] values)
    {
        var text = MsgDlg.Find(id)!;
        // The texts go back to white after a colour; these windows write in ink.
        text.m_message = Texts.Fill(text.m_message, values).Replace("[FFFFFF]", "[-]");
        return text;
    }

    void AskToReset(window_normal window, string textId)
    {
        if (!CanAct)
            return;
        var question = Text(textId);
        Open(window, question, yes: question.m_button1, no: question.m_button2);
    }

    void Tell(MsgDlgCore.TextData text) => Open(m_Done, text, yes: "OK", no: "");

    void Open(window_normal window, MsgDlgCore.TextData text, string yes, string no)
    {
        m_Mask.Active = true;
        window.Owner.Active = true;
        window.Open(text, yes, no);
    }

    /// <summary>Closes a window, then runs the operation, which tells its outcome; without one the menu is free again.</summary>
    void Answer(window_normal window, IEnumerator? operation = null)
    {
        if (!m_MaskDlg.Active)
            StartTask(CloseAndRun(window, operation));
    }

    IEnumerator CloseAndRun(window_normal window, IEnumerator? operation)
    {
        m_MaskDlg.Active = true;
        BUtil.PlayTweensInChildren(window.Owner, TweenGroup.Out);
        yield return CardWindows.WaitForTweens(window.Owner);
        window.Owner.Active = false;
        if (operation != null)
            yield return operation;
        m_Mask.Active = m_Done.Owner.Active;
        m_MaskDlg.Active = false;
    }

    /// <summary>A failure restarts the game.</summary>
    IEnumerator Reset(int callType, string doneTextId)
    {
        Json? reply = null;
        yield return Request(Service.deckload(callType), answer => reply = answer, onFailure: static _ => SceneLoader.GoHomeWithLogin());
        // The restart ends the menu, and this with it.
        while (reply == null)
            yield return null;
        TeamInfo.s_inst!.TeamInfoDelete();
        TeamInfo.jsontext = reply.ToText();
        BoosterDeck.SetData(reply);
        yield return TeamMenu.BuildTeam();
        Tell(Text(doneTextId));
    }

    IEnumerator _DepotExtension()
    {
        int before = depotCount;
        var reply = new ServiceReply();
        yield return reply.Of(Service.item_use(DepotExtension, null, null));
        if (reply.Status != 0)
        {
            Tell(ErrDlg.FindSAErr(reply.Status)!);
            yield break;
        }
        ParamWatcher.SetData(reply.Text);
        // LoadDepots corrects the count. If it fails, the depot that was paid for must count all the same.
        depotCount++;
        yield return LoadDepots();
        ShortCutCtrl.SetLocation(ShortCutCtrl.Location.DepotTop);
        Tell(Text("depot_expand_2", before, depotCount));
    }
}

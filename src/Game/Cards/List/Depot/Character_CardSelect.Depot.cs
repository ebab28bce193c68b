/*
 * Moves cards between the owned cards and the depots from within the card list. ConfirmDepotMove
 * sets isProc and reopens the list with the ticked cards and a question; the click handlers hand
 * the matching coroutine to Answer, and each of those returns through BackToPicking before it
 * clears isProc. Storing asks for the depot after the question, while taking out works on the
 * depot that ChooseDepotToOpen loaded earlier. Both use PickDepot, which leaves its result in
 * pickedDepot.
 */
using System.Collections;
using static GlassTide.Character_CardSelect.ListMode;

namespace GlassTide;

// Both ways run alike: tick cards, see them alone with a question, move them, hear the result.
public partial class Character_CardSelect
{
    /// <summary>The depot picker.</summary>
    [Required] public window_list_title m_windowListTitle = null!;

    /// <summary>The questions before a move.</summary>
    [Required] public SceneObject m_cationDepotIn = null!, m_cationDepotOut = null!;

    [Required] public Label m_depotNo = null!;

    /// <summary>The row of the depot list that was picked last; -1 after a cancel.</summary>
    int pickedDepot = -1;

    /// <summary>
    /// A question counts only while neither the sort window nor a card detail lies over it; Answer
    /// ignores clicks at other times.
    /// </summary>
    bool IsAskingToMove => (m_cationDepotIn.Active || m_cationDepotOut.Active) && !isOpenCardSort && !CardDetailLink.CoversList;

    /// <summary>Fills the picker with a row for each depot, and reports how many there are.</summary>
    public void InitDepotListDialog(Action<int> _act)
    {
        var depots = mCardDepotManager.Depots;
        // Init only adds cells, so filling a picker that still has rows would double them. The
        // caller gets its count in either case, 0 included.
        if (depots.Count == 0 || m_windowListTitle.isInit())
        {
            _act(depots.Count);
            return;
        }
        m_windowListTitle.Init(depots.Count, () =>
        {
            // The row's index i is its place in Depots, and comes back through m_index as
            // pickedDepot.
            for (int i = 0; i < depots.Count; i++)
                m_windowListTitle.GetListItem(i)!.Get<depotbase_root>()!.Show(i, depots[i], mCardDepotManager.depotCardMax, m_windowListTitle);
            _act(depots.Count);
        });
    }

    /// <summary>Not while the list is being rebuilt: its cells would look for their cards on the other side.</summary>
    bool CanChangeSides => !IsBusy && isCardUpdateOK;

    /// <summary>From the owned cards to a depot.</summary>
    [Message]
    public void OnClickToDepot()
    {
        if (!CanChangeSides)
            return;
        Leave(() =>
        {
            DropChoice();
            s_ListMode = LM_DEPOTOUT;
            UICameraON(advtype);
        });
    }

    /// <summary>From a depot to the owned cards.</summary>
    [Message]
    public void OnClickToDeck()
    {
        if (CanChangeSides)
            Leave(() => StartTask(ShowOwnedCards()));
    }

    [Message] public void OnClickDepotIn() => Answer(_SendDepotInData());

    [Message] public void OnClickDepotOut() => Answer(_SendDepotOutData());

    [Message] public void OnClickDepotInCancel() => Answer(CancelDepotMove(LM_DEPOTIN));

    [Message] public void OnClickDepotOutCancel() => Answer(CancelDepotMove(LM_DEPOTOUT));

    void PrepareDepot()
    {
        // Without a setting the selection limit stays as it is, and a depot's capacity falls back
        // to that of the owned main cards.
        m_selectMaxCount = JsonUtil.GetInt(ParamWatcher.settings, "depot_select_count", m_selectMaxCount);
        mCardDepotManager.depotCardMax = JsonUtil.GetInt(ParamWatcher.settings, "depot_card_count", OwnedCards.Capacity(subCards: false));
        BUtil.PlayTweensInChildren(m_cardcounter.Owner, CounterAtOnce);
    }

    void CloseDepot()
    {
        m_windowListTitle.DestroyItems();
        mCardDepotManager.m_selectDepotNo = CardDepotManager.NoDepot;
    }

    void ListStoredCards()
    {
        // While picking, the entries not yet taken out are listed if they pass the filter. The
        // question lists the ticked ones and skips the filter, so that it shows cards the filter
        // would hide.
        var entries = mCardDepotManager.lstAllDepotPersonas;
        bool isPicking = s_ListMode == LM_DEPOTOUT;
        // Here -1 means "not counted"; reconfigTeamInfo puts it back after cards were taken out.
        if (mCardDepotManager.deckCardCount == -1)
            mCardDepotManager.deckCardCount = OwnedCards.CountHeld(subCards: false);
        foreach (var entry in entries.Where(entry => isPicking ? !entry.IsTakenOut : entry.IsTicked))
            if (mCardDepotManager.MakeTeamInfoMemberCards(entry.m_index) is { m_pi: not null } card && (!isPicking || CardFilter.refinementItem(card)))
                lstCards.Add(card);
        // Counts ticks over all entries, not over lstCards: with 3 ticked and 1 of them filtered
        // out, 2 are listed but selectCount is 3.
        selectCount = entries.Count(entry => entry.IsTicked);
        SetGUIAtSelected(selectCount > 0, false);
    }

    /// <summary>Asks which depot to open, and loads it. Without one the list is left.</summary>
    IEnumerator ChooseDepotToOpen()
    {
        ClearDispCard();
        scrollRoot.Active = false;
        m_emptyNote.Active = false;
        m_depotNo.Text = "";
        isProc = true;
        Show();
        yield return Reveal();
        yield return PickDepot();
        if (pickedDepot != -1)
        {
            // pickedDepot is a row index, whereas the label and InitDepotList need the depot's own
            // number.
            int number = CardDepotManager.NumberOf(mCardDepotManager.Depots[pickedDepot]);
            m_depotNo.Text = $"{number}";
            yield return mCardDepotManager.InitDepotList(number, isClear: true);
        }
        isProc = false;
        // Tests the loaded depot instead of pickedDepot, so a load that leaves NoDepot here ends
        // like a cancel.
        if (mCardDepotManager.m_selectDepotNo == CardDepotManager.NoDepot)
            Leave(Cancel);
    }

    /// <summary>Sets <see cref="pickedDepot"/>.</summary>
    IEnumerator PickDepot()
    {
        var picker = m_windowListTitle;
        // Reset first, so that the early exit without depots reads as a cancel to the callers.
        pickedDepot = -1;
        if (mCardDepotManager.depotListjsonArray == null)
            yield return mCardDepotManager._InitDepotList(null);
        if (mCardDepotManager.Depots.Count == 0)
        {
            yield return Dialogs.Tell("使える倉庫がありません。");
            yield break;
        }
        picker.Owner.Active = true;
        // Both fields must be cleared before the wait below, or the previous pick would end it at
        // once.
        picker.m_selectItem = null;
        picker.m_isSelectted = false;
        InitDepotListDialog(_ => picker.DisplayOn(null));
        while (!picker.m_isSelectted)
            yield return null;
        // A cancel leaves m_selectItem null, which gives -1. This has to be read while the row
        // still exists.
        pickedDepot = picker.m_selectItem?.Get<depotbase_root>()?.m_index ?? -1;
        picker.DisplayOff(null);
        // DisplayOff deactivates the picker only when its closing tweens have ended, so the rows
        // stay until then.
        while (picker.Owner.Active)
            yield return null;
        // The next use builds the rows again, with the counts of that time.
        picker.DestroyItems();
    }

    IEnumerator ConfirmDepotMove()
    {
        // Read before Reopen is given another mode, because the choice of window further down
        // needs it too.
        bool isStoring = s_ListMode == LM_DEPOTIN;
        // Stays set when this coroutine ends; the flow that handles the answer clears it.
        isProc = true;
        m_fadeMask.Active = true;
        yield return fadeWhite(true);
        ListViewPositionPush();
        yield return Reopen(isStoring ? LM_DEPOTINSELECTEDONLY : LM_DEPOTOUTSELECTEDONLY, advtype);
        CardWindows.ShowWindow(isStoring ? m_cationDepotIn : m_cationDepotOut);
        yield return fadeWhite(false);
    }

    /// <summary>The question goes with the first answer, so that a second click moves nothing.</summary>
    void Answer(IEnumerator flow)
    {
        if (!IsAskingToMove)
            return;
        // Also closes CanChangeSides, so the player can't switch lists while the answer is being
        // handled.
        isCardUpdateOK = false;
        m_fadeMask.Active = true;
        m_cationDepotIn.Active = false;
        m_cationDepotOut.Active = false;
        StartTask(flow);
    }

    IEnumerator CancelDepotMove(ListMode picking)
    {
        yield return fadeBrack(true);
        yield return BackToPicking(picking, keepsPosition: true);
        isProc = false;
    }

    IEnumerator _SendDepotInData()
    {
        // Runs before the fade so that the picker can be seen. With no pick nothing is sent, and
        // the ticking mode returns as after a "no".
        yield return PickDepot();
        if (pickedDepot == -1)
        {
            yield return CancelDepotMove(LM_DEPOTIN);
            yield break;
        }
        yield return fadeBrack(true);
        // DepotIn takes the row index, not the depot number that InitDepotList takes.
        yield return mCardDepotManager.DepotIn(pickedDepot, m_skillRoot?.m_id);
        yield return ReportMove(LM_DEPOTIN, "倉庫の空きが不足しています。", "にカードを\n{0}枚入庫しました。");
    }

    IEnumerator _SendDepotOutData()
    {
        yield return fadeBrack(true);
        yield return mCardDepotManager.DepotOut(m_skillRoot?.m_index ?? -1);
        yield return ReportMove(LM_DEPOTOUT, "カード所持枠の空きが不足しています。", "からカードを\n{0}枚出庫しました。");
    }

    IEnumerator ReportMove(ListMode picking, string noRoom, string done)
    {
        var depot = mCardDepotManager;
        // DepotIn and DepotOut leave their outcome in this field, 0 for success.
        int status = depot.depotEndPointsStaturs;
        if (status == 0 && depot.checkIDIndex != -1)
            SkilInfoSet(null, -1);
        // Only a failed move asks to keep the list position.
        yield return BackToPicking(picking, keepsPosition: status != 0);
        // Storing 5 cards in depot 2 fills the text to "倉庫2にカードを", then "5枚入庫しました。" on the next
        // line. A lack of room gets its own message, and other codes go to the error dialog.
        yield return status switch
        {
            0 => Dialogs.Tell($"倉庫{depot.depotMoveNo}{Texts.Fill(done, depot.depotMoveCount)}", escKeyEnable: false),
            CardDepotManager.NoRoom => Dialogs.Tell(noRoom, escKeyEnable: false),
            _ => ErrDlg.OpenSAErr(status),
        };
        isProc = false;
    }

    IEnumerator BackToPicking(ListMode picking, bool keepsPosition)
    {
        _isListViewPosition = keepsPosition;
        yield return Reopen(picking, advtype);
        yield return fadeBrack(false);
    }

    IEnumerator ShowOwnedCards()
    {
        DropChoice();
        // Must finish before Reopen, so that the list is built from the reloaded cards.
        yield return reconfigTeamInfo();
        yield return Reopen(LM_DEPOTIN, advtype);
    }

    IEnumerator _ReturnDepotOut(bool isOK)
    {
        yield return reconfigTeamInfo();
        returnFromCardSelect(isOK);
    }

    /// <summary>Cards that were taken out have new ids, which only the server knows.</summary>
    IEnumerator reconfigTeamInfo()
    {
        // Reloads only if cards were taken out since the last reload; otherwise the team data
        // still holds.
        if (!mCardDepotManager.isDepotOutToDeck)
            yield break;
        mCardDepotManager.isDepotOutToDeck = false;
        mCardDepotManager.deckCardCount = -1;
        // The displayed cards are cleared before the team data behind them is deleted.
        ClearDispCard();
        Team.TeamInfoDelete();
        yield return OwnedCards.Load(isHome: false);
    }
}

using System.Collections;
using static GlassTide.Character_CardDetail;
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.TeamInfo;

namespace GlassTide;

// The screens that open over the list and come back to it.
public partial class Character_CardSelect
{
    /// <summary>The sort screen, the filter or the trait window is open.</summary>
    [NotAuthored] public bool isOpenCardSort;

    string? oldSortKey, oldRefinementKey;

    /// <summary>The sub slot that <see cref="LM_SUB_NORMAL"/> fills, from 0.</summary>
    int subSelectNoFromSubMember = -1;

    [Message]
    public void OnClickSort()
    {
        if (IsBusy)
            return;
        isCardUpdateOK = false;
        isOpenCardSort = true;
        oldSortKey = CardSort.m_sortItem;
        CardSort.s_CardSortMode = SortMode;
        CardSort.Open();
    }

    /// <summary>Opens the filter.</summary>
    [Message]
    public void OnClickSelect()
    {
        if (IsBusy || !CardFilter.s_inst)
            return;
        isCardUpdateOK = false;
        isOpenCardSort = true;
        // No refinement has this name, so that the return always rebuilds the list.
        oldRefinementKey = CardSort.m_refinementName + "_CardFilter";
        CardFilter.s_inst.Disp();
    }

    /// <summary>The sort screen or the filter has closed.</summary>
    /// <param name="swi">The card book has to filter its cards again.</param>
    [Message]
    public void OnReturnCardSort(bool swi)
    {
        ComeBackFromSort();
        if (oldRefinementKey != CardSort.m_refinementName || oldSortKey != CardSort.m_sortItem)
            Rebuild(isSaveSelect: false, isRenew: swi);
        else
            OnFinishedMemberImageDownloadKick();
        oldRefinementKey = CardSort.m_refinementName;
    }

    /// <summary>A sort key was chosen.</summary>
    [Message]
    public void OnCloseCardSort(bool swi)
    {
        ComeBackFromSort();
        Rebuild(isSaveSelect: false, isRenew: CardFilter.s_CardFilterMode == CardFilter.CharaSelectMode.CM_SUB_COLLECTION);
    }

    [Message]
    public void OnReturnCardSortSC()
    {
        isOpenCardSort = false;
        NotifySC();
    }

    /// <summary>Opens the trait window of the centred card.</summary>
    [Message]
    public void OnClickDispProperty()
    {
        if (isOpenCardSort || isLeaving || CentredCard is not { } card || SelectIDInfo.inst is not { IsDestroyed: false } detail)
            return;
        isOpenCardSort = true;
        SelectIDInfo.cname = card.name;
        SelectIDInfo.ti = card.ti;
        detail.mask(true);
        detail.DispCardProperty();
        detail.DispProperty(null, () =>
        {
            detail.mask(false);
            isOpenCardSort = false;
        });
    }

    /// <summary>Opens the card detail.</summary>
    [Message]
    public void OnLongPressItem(SceneObject go)
    {
        if (tutoProg != null || go.Get<card_setting>() is not { } cell)
            return;
        if (s_ListMode is LM_HOMENORMAL or LM_FROMHOMECHARALIST or LM_COLLECTIONLOAD || !isCardUpdateOK || !CardDetailLink.IsAvailable)
            return;
        isPressItem = false;
        isCardUpdateOK = false;
        HandOverToDetail(lstCards[cell.Position]);
        SelectIDInfo.inst!.DispCardDetail(-1);
    }

    [Message]
    public void OnCloseCardDetail(SceneObject? go)
    {
        if (s_ListMode == LM_SUB_MAIN)
        {
            // The editor, which the detail leads to, may have changed the edited card.
            checkIndex = Sub_Member.selectPersonaIDIndex;
            oldCheckIdx = checkIndex;
            SetGUIAtSelected(oldCheckIdx != -1, false);
        }
        Show();
        SelectIDInfo.inst?.HideCardDetail();
        if (s_ListMode == LM_SUB_NORMAL)
            s_CardDetailMode = s_MainCardDetailMode;
        JoinShortcuts();
        RefreshCells();
        isLeaving = false;
        isCardUpdateOK = true;
    }

    [Message] public void OnCloseCardDetailSC(SceneObject? go) => NotifySC();

    /// <summary>The sub-card editor has set <see cref="LM_SUB_NORMAL"/> and asks for a card.</summary>
    /// <param name="no">The slot, 1 or 2.</param>
    [Message]
    public void SubSelectFromSubMember(int no)
    {
        subSelectNoFromSubMember = no - 1;
        StartTask(Reopen(s_ListMode, advtype, isSelectReset: false));
    }

    [Message] public void ReturnFromSubMember(SceneObject? go) => StartTask(Reopen(s_ListMode, advtype, isSelectReset: false));

    [Message] public void OnReturnSubMemberSC() => NotifySC();

    void ComeBackFromSort()
    {
        DelayedLoading.Begin();
        m_fadeMask.Active = true;
        JoinShortcuts();
        isFromUICameraON = true;
        _isListViewPosition = false;
        isOpenCardSort = false;
    }

    void HandOverToDetail(MemberCards card)
    {
        bool isSub = card.m_pi!.m_isSUB;
        CardDetailLink.Describe(card);
        s_DisableTutorial = isSub;
        SelectIDInfo.tutoOther = isSub ? CardDetailTutorialMode.CTM_NONE : IsCollection || IsDepotOut ? CardDetailTutorialMode.CTM_NORMAL : advtype;
        if (isSub)
            s_MainCardDetailMode = s_CardDetailMode;
        if (IsDepotOut)
            s_CardDetailMode = CardDetailMode.CM_DEPOTOUT;
        else if (IsCollection)
        {
            s_CardDetailMode = isSub ? CardDetailMode.CM_SUB_COLLECTION : CardDetailMode.CM_COLLECTION;
            Sub_Member.s_isEdit &= !isSub;
        }
        else
        {
            s_CardDetailMode = isSub ? CardDetailMode.CM_SUB_CARDSELECT : CardDetailMode.CM_CARDSELECT;
            if (!isSub)
                selectPersonaIDIndex = card.No;
            if (!m_isLockMode)
                Sub_Member.s_isEdit = MayEditSubCards ?? Sub_Member.s_isEdit;
        }
    }

    /// <summary>Null where the editor's own state holds.</summary>
    static bool? MayEditSubCards => s_ListMode switch
    {
        LM_NORMAL or LM_FROMCHARALIST or LM_MASTER or LM_PROPERTYSELECT or LM_SUB_MAIN => true,
        LM_MATERIAL or LM_SALE or LM_EXCHANGE or LM_BOOSTERDECK or LM_SELECTEDONLY or LM_DEPOTIN or LM_DEPOTINSELECTEDONLY => false,
        _ => null,
    };

    /// <summary>Goes back from the choice of a sub card to the editor, behind a covered screen.</summary>
    /// <param name="isReturn">The choice was cancelled.</param>
    IEnumerator _returnSubMember(bool isReturn)
    {
        bool isSettled = false;
        SettleLocks(() => isSettled = true);
        while (!isSettled)
            yield return null;
        if (s_CardDetailMode != CardDetailMode.CM_DECKEDIT)
        {
            staysCovered = true;
            yield return Reopen(Sub_Member.s_ReturnListMode, advtype, isSelectReset: false);
            staysCovered = false;
        }
        Hide();
        if (isReturn)
            Sub_Member.initSelectSubPersonaIDIndex(false);
        checkIndex = Sub_Member.checkIndex;
        oldCheckIdx = Sub_Member.oldCheckIdx;
        Scenes.LoadAdditive(Sub_Member.Scene);
    }
}

/*
 * Turns taps on the cells into a choice and keeps that choice. OnPressItem passes the tapped card
 * to ToggleLock or to Choose, which branches on Picking: a single choice lives in checkIndex and
 * oldCheckIdx, while ticks live in the markers of cards or depot entries, with selectCount beside
 * them. Ticking and unticking end in TicksChanged, and the returned TapResult decides the sound.
 * SaveSelectedCards has to run before the player changes anything, because RestoreSelectedCards
 * writes markers back from its snapshot.
 */
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.OwnedCards;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;
using static GlassTide.TeamInfo.MemberCards;

namespace GlassTide;

public partial class Character_CardSelect
{
    /// <summary>The owned card that is chosen in a single-choice mode, or the ticked point card; and the one that shows the tick.</summary>
    public static int checkIndex = -1, oldCheckIdx = -1;

    /// <summary>The most cards that may be ticked.</summary>
    [NotAuthored] public int m_selectMaxCount = 10, m_selectMaxCountPoint = 10;

    /// <summary>The kinds of point card that the base and the ticked material are; None for other cards.</summary>
    [NotAuthored] public PersonaType m_isSelectMasterPointCard, m_isSelectMaterialPointCard;

    /// <summary>The number of ticked cards, without point cards.</summary>
    [NotAuthored] public int selectCount;

    /// <summary>The markers as they were when the list was opened, by card id.</summary>
    readonly Dictionary<string, int> PowerUpIndexOld = [];

    /// <summary>The rarity of the base card.</summary>
    int checkRarity = -1;

    bool isPressItem;

    /// <summary>
    /// Ignored stays silent; Refused and Changed each have their own sound in OnPressItem.
    /// </summary>
    enum TapResult { Ignored, Refused, Changed }

    [Message] public void OnPrePressItem(SceneObject go) => isPressItem = true;

    [Message] public void OnReleaseItem(SceneObject go) => isPressItem = false;

    [Message] public void OnDragPressItem(SceneObject go) { }

    [Message]
    public void OnLongReleaseItem(SceneObject go)
    {
        isPressItem = false;
        go.GetAbove<card_setting>()?.resetLong();
    }

    /// <summary>A tap on a cell.</summary>
    [Message]
    public void OnPressItem(SceneObject go)
    {
        isPressItem = false;
        if (isLeaving || !isCardUpdateOK || go.Get<card_setting>() is not { } cell)
            return;
        CentreOn(cell.Position);
        // Comes after the centring, so a tap still scrolls to its cell while a flow runs or in the
        // card book, but chooses nothing there.
        if (isProc || IsCollection || !cell.m_isLoadDone)
            return;
        var card = lstCards[cell.Position];
        ShowInfoOf(card, card.No);
        // Stored cards go to Choose even in lock mode, so a tap on one ticks it and never locks
        // it.
        var result = m_isLockMode && Picking != Picks.Stored ? ToggleLock(card) : Choose(card);
        RefreshCells();
        if (result == TapResult.Refused)
            CardSounds.Refusal();
        else if (result == TapResult.Changed)
            CardSounds.Choice();
    }

    /// <summary>Unticks all materials. The counters follow with the next rebuild.</summary>
    public void resetMaterial()
    {
        Team.ClearNormalSelect();
        CheckedCashClear();
        selectCount = 0;
        ShowTotals();
        RefreshCells();
    }

    public void SaveSelectedCards()
    {
        if (Picking != Picks.ForSlot)
            return;
        PowerUpIndexOld.Clear();
        // Free and 0 are left out because RestoreSelectedCards gives Free to any card without an
        // entry; a marker of 0 therefore comes back as Free.
        foreach (var card in Team.m_MemberCardList.Where(card => card.PowerUpIndex is not (Free or 0)))
            PowerUpIndexOld[card.ID] = card.PowerUpIndex;
    }

    /// <summary>Takes back what the visit has marked. Always returns false.</summary>
    public bool RestoreSelectedCards()
    {
        if (s_ListMode == LM_DEPOTIN)
            Team.ClearNormalSelect();
        else if (Picking == Picks.ForSlot)
            Team.m_MemberCardList.ForEach(card => card.PowerUpIndex = PowerUpIndexOld.GetValueOrDefault(card.ID, Free));
        return false;
    }

    /// <summary>
    /// No of a stored card also indexes lstAllDepotPersonas: InitDepotList adds one record per card
    /// in that order, and DepotOut marks records instead of removing them.
    /// </summary>
    TapResult Choose(MemberCards card) => Picking switch
    {
        Picks.ForSlot or Picks.Base => ChooseOne(card),
        Picks.Many => card.IsTicked ? Untick(card) : Tick(card),
        Picks.Stored => ToggleStored(mCardDepotManager.lstAllDepotPersonas[card.No]),
        _ => TapResult.Ignored,
    };

    /// <summary>Chooses the card, or takes the choice back if it was the chosen one.</summary>
    TapResult ChooseOne(MemberCards card)
    {
        if (IsVeiled(card))
            return TapResult.Refused;
        // With card 7 chosen, a tap on 9 makes both indices 9, and a second tap on 9 makes both
        // -1.
        bool isChosen = card.No != oldCheckIdx;
        checkIndex = isChosen ? card.No : -1;
        oldCheckIdx = checkIndex;
        if (!isChosen && ListsSubCards)
            SPInfoSet(null, -1);
        if (Picking == Picks.Base)
            ChooseBase(isChosen ? card : null);
        else if (IsDeckMode)
            Mission_SupportSelect2.selectPersonaIDIndex = checkIndex;
        else if (s_ListMode == LM_SUB_MAIN)
            Sub_Member.selectPersonaIDIndex = checkIndex;
        SetGUIAtSelected(isChosen || MayEmptySlot, false);
        return TapResult.Changed;
    }

    /// <summary>
    /// Null means that the base was taken back. ChooseOne must have set checkIndex already, since
    /// it is handed to the power-up screen here.
    /// </summary>
    void ChooseBase(MemberCards? card)
    {
        m_isSelectMasterPointCard = PointKind(card);
        PowerUpMasterDel();
        if (card != null)
        {
            checkRarity = (int)card.m_pi!.m_rarity;
            PowerUpMasterSet(card);
        }
        if (m_cardPowUpGUI)
            m_cardPowUpGUI.selectPersonaIDIndex = checkIndex;
    }

    TapResult Tick(MemberCards card)
    {
        bool isPointCard = card.m_pi!.IsPointCard;
        // A card in use is refused in every mode, a locked one everywhere except when storing in a
        // depot.
        bool isProtected = card.PowerUpIndex == InUse || card.isLock && s_ListMode != LM_DEPOTIN;
        // A point card has to be the only material. With a limit of 10, a tenth ordinary card fits
        // and an eleventh does not; a point card needs a count of 0. As selectCount leaves point
        // cards out, the kind field is what blocks further ticks after one.
        bool hasRoom = m_isSelectMaterialPointCard == PersonaType.None && (isPointCard ? selectCount == 0 : selectCount < m_selectMaxCount);
        if (isProtected || !hasRoom)
            return TapResult.Refused;
        if (isPointCard)
        {
            m_isSelectMaterialPointCard = PointKind(card);
            checkIndex = card.No;
        }
        else
            selectCount++;
        card.PowerUpIndex = Chosen;
        if (IsMaterialMode)
            CheckedCashAdd(card);
        return TicksChanged();
    }

    TapResult Untick(MemberCards card)
    {
        if (card.m_pi!.IsPointCard)
            m_isSelectMaterialPointCard = PersonaType.None;
        else
            selectCount = Math.Max(0, selectCount - 1);
        card.PowerUpIndex = Free;
        CheckedCashDel(card);
        return TicksChanged();
    }

    /// <summary>
    /// The limit only stops new ticks: at 10 of 10, a ticked entry can still be unticked, which
    /// gives 9.
    /// </summary>
    TapResult ToggleStored(CardDepotManager.personasJsonIndex entry)
    {
        if (!entry.IsTicked && selectCount >= m_selectMaxCount)
            return TapResult.Refused;
        // Must precede the change of m_select, from which IsTicked is computed; otherwise the
        // count would move the wrong way.
        selectCount += entry.IsTicked ? -1 : 1;
        entry.m_select = entry.IsTicked ? Free : Chosen;
        return TicksChanged();
    }

    TapResult TicksChanged()
    {
        ShowTotals();
        SetGUIAtSelected(selectCount > 0, false);
        return TapResult.Changed;
    }

    /// <summary>Tells the power-up or sale screen what is ticked.</summary>
    void ShowTotals()
    {
        if (IsMaterialMode && m_cardPowUpGUI)
        {
            m_cardPowUpGUI.ShowPreview();
            m_cardPowUpGUI.selectCount = selectCount;
        }
        else if (IsSaleMode && m_cardSale)
        {
            m_cardSale.ShowYield();
            m_cardSale.selectCount = selectCount;
        }
    }

    /// <summary>
    /// Clears the indices only; ticks on cards and selectCount stay as they are.
    /// </summary>
    void ForgetChoice()
    {
        checkIndex = -1;
        checkIndex1st = -1;
        oldCheckIdx = -1;
    }
}

/*
 * Fills the card list for the current s_ListMode and places it on the screen. reinitSubSelect
 * waits for the set-up and the filter, then either copies the collection book or lets BuildList
 * choose the cards, after which SortAndPlace sorts, indexes and places them. Choices are kept as
 * card numbers (MemberCards.No, -1 for none) in newSelectIdx, checkIndex and oldCheckIdx; these
 * are not positions in lstCards, which a sort may change. initSubSelect builds only the tutorial's
 * list, without the filter.
 */
using System.Collections;
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.OwnedCards;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;
using static GlassTide.TeamInfo.MemberCards;

namespace GlassTide;

public partial class Character_CardSelect
{
    /// <summary>The cards that are shown, in their order.</summary>
    public readonly List<MemberCards> lstCards = [];

    /// <summary>From a card's <see cref="MemberCards.No"/> to its position in <see cref="lstCards"/>.</summary>
    public readonly Dictionary<int, int> dicMCIdx2LCIdx = [];

    /// <summary>The card that the next placement centres; -1 for none.</summary>
    int newSelectIdx = -1;

    /// <summary>That card is its character's default card and stands in no slot.</summary>
    bool isNewSelectDef;

    /// <summary>The base card, which the list of materials leaves out.</summary>
    int checkIndex1st = -1;

    static bool IsDepotOut => s_ListMode is LM_DEPOTOUT or LM_DEPOTOUTSELECTEDONLY;
    static bool IsDeckMode => s_ListMode is LM_NORMAL or LM_FROMCHARALIST or LM_HOMENORMAL or LM_FROMHOMECHARALIST;
    static bool IsMaterialMode => s_ListMode is LM_MATERIAL or LM_SUB_MATERIAL;
    static bool IsSaleMode => s_ListMode is LM_SALE or LM_EXCHANGE or LM_SUB_EXCHANGE;
    /// <summary>
    /// IsCandidate compares this with the card's kind, so a mode not named here lists main cards.
    /// That includes LM_SUB_MAIN, whose name suggests otherwise.
    /// </summary>
    static bool ListsSubCards => s_ListMode is LM_SUB_NORMAL or LM_SUB_MASTER or LM_SUB_MATERIAL or LM_SUB_EXCHANGE;

    /// <summary>The team member whose card is chosen in the deck modes.</summary>
    static TeamMembers? EditedMember => Team.m_TeamMembers.ElementAtOrDefault(
        Settings.GetInt(s_ListMode is LM_FROMCHARALIST or LM_FROMHOMECHARALIST ? SelectCharaIndex2Key : SelectCharaIndexKey));

    /// <summary>What a list without cards says. A filter is to blame only where there is something to find.</summary>
    string WhyEmpty => s_ListMode switch
    {
        LM_DEPOTOUT when mCardDepotManager.StoredCount == 0 => "この倉庫は空です",
        _ when m_refinementRoot.Active && CardFilter.s_inst is { andKeys.Count: > 0 } => "あてはまるカードがありません",
        LM_PROPERTYSELECT => "特性のあるカードがありません",
        LM_MATERIAL or LM_SUB_MATERIAL => "素材にできるカードがありません",
        LM_SUB_NORMAL => "つけられる助っ人がいません",
        LM_SUB_MASTER or LM_SUB_EXCHANGE => "助っ人カードがありません",
        _ => "カードがありません",
    };

    static IEnumerable<MemberCards> MainCards => Team.m_MemberCardList.Where(IsMainCard);

    /// <summary>The tutorial loads the list alone and sends no message, so that its one list is built here.</summary>
    void initSubSelect()
    {
        SaveSelectedCards();
        ClearDispCard();
        if (tutoProg == null || s_ListMode is not (LM_NORMAL or LM_FROMCHARALIST) || EditedMember is not { } member)
            return;
        touchBox.Owner.Active = false;
        foreach (var card in MainCards.Where(card => card.charaname == member.ID))
        {
            // Only the member's current card is marked; cards in other decks are not looked up,
            // unlike in ListCardsOfMember.
            card.PowerUpIndex = card.ID == member.CardOrDefault ? InUse : Free;
            lstCards.Add(card);
        }
        SortAndPlace();
    }

    /// <summary>
    /// With isSaveSelect the ticks are saved anew before the list is rebuilt; without it the
    /// earlier save stays for DropChoice to restore. isRenew matters only to the collection.
    /// </summary>
    IEnumerator reinitSubSelect(bool isSaveSelect, bool isRenew)
    {
        isCardUpdateOK = false;
        if (s_ListMode != LM_SUB_NORMAL)
            Sub_Member.s_ReturnListMode = s_ListMode;
        while (!isInitSubSelectEnd)
            yield return null;
        // CardFilter.refinementItem is asked while the list is built, so the filter must be ready
        // first.
        yield return WaitForFilter();
        if (IsCollection)
        {
            yield return BuildCollection(isRenew);
            yield break;
        }
        if (s_ListMode == LM_DEPOTOUT && mCardDepotManager.m_selectDepotNo == CardDepotManager.NoDepot)
        {
            yield return ChooseDepotToOpen();
            // Still no depot after the question: the list is not rebuilt and the ticks are not
            // saved.
            if (mCardDepotManager.m_selectDepotNo == CardDepotManager.NoDepot)
                yield break;
        }
        if (isSaveSelect)
            SaveSelectedCards();
        BuildList();
        SortAndPlace();
    }

    IEnumerator WaitForFilter()
    {
        while (filterLoad != null && !CardFilter.s_isOK)
        {
            // Another screen has replaced all scenes before the filter was ready.
            if (filterLoad is { IsDone: true, Scene: not null } && !CardFilter.s_inst)
                LoadFilter();
            yield return null;
        }
    }

    /// <summary>
    /// The book's own choice and order are taken as they are, so this path skips BuildList,
    /// CardSort and the index dicMCIdx2LCIdx. ClearDispCard waits until resetSub has finished.
    /// </summary>
    IEnumerator BuildCollection(bool isRenew)
    {
        var book = mCardCollectionScr!;
        yield return book.resetSub(isRenew);
        ClearDispCard();
        for (int i = 0; i < book.SelCnt(); i++)
            lstCards.Add(book.GetMemberCard(i));
        m_labCollectionCnt.Text = $"{book.OwnAllCnt()}";
        m_labFilterCardCnt.Text = $"{book.OwnSelCnt()}";
        BookSize.Text = $"{book.AllCnt()}";
        PlaceAt(0);
    }

    void BuildList()
    {
        newSelectIdx = -1;
        isNewSelectDef = false;
        ClearDispCard();
        switch (s_ListMode)
        {
            case LM_NORMAL or LM_FROMCHARALIST or LM_HOMENORMAL or LM_FROMHOMECHARALIST:
                ListCardsOfMember();
                break;
            case LM_BOOSTERDECK:
                ListBoosterCards();
                break;
            case LM_SELECTEDONLY or LM_DEPOTINSELECTEDONLY or LM_SUB_SELECTEDONLY:
                // Main cards pass in all three modes, sub cards only in LM_SUB_SELECTEDONLY. The
                // base card and cards without data are left out.
                lstCards.AddRange(Team.Ticked.Where(card => card.No != checkIndex1st && card.m_pi is { } info
                    && (!info.m_isSUB || s_ListMode == LM_SUB_SELECTEDONLY)));
                break;
            case LM_DEPOTOUT or LM_DEPOTOUTSELECTEDONLY:
                ListStoredCards();
                break;
            case LM_NOSELECT or LM_RESET or LM_HOMERESET:
                break;
            default:
                // The order counts: ListCandidates sets selectCount, from which RestoreChoice may
                // derive the OK button.
                ListCandidates();
                RestoreChoice();
                ShowTotals();
                break;
        }
    }

    /// <summary>
    /// Lists the main cards of the edited member's character and marks those in use. The home modes
    /// look at the home slots alone and ignore boosters and the filter.
    /// </summary>
    void ListCardsOfMember()
    {
        if (EditedMember is not { } member)
            return;
        bool isHome = s_ListMode is LM_HOMENORMAL or LM_FROMHOMECHARALIST;
        var inUse = isHome ? CardsInHomeSlots() : CardsHeldInDecks();
        foreach (var card in MainCards.Where(card => card.charaname == member.ID))
        {
            bool isBooster = !isHome && IsBooster(card);
            card.PowerUpIndex = isBooster || inUse.Contains(card.ID) ? InUse : Free;
            if (!isHome && !CardFilter.refinementItem(card))
                continue;
            // Reached only by cards that passed the filter, so a default card that is filtered out
            // is not centred.
            if (card.ID == member.CardOrDefault)
            {
                newSelectIdx = card.No;
                isNewSelectDef = string.IsNullOrEmpty(member.Card);
            }
            lstCards.Add(card);
        }
        oldCheckIdx = Mission_SupportSelect2.selectPersonaIDIndex;
        checkIndex = oldCheckIdx;
        // A card picked earlier goes before the default card. With default card No 12 and an
        // earlier pick of 30 the list centres 30; with -1 it centres 12, and nothing counts as
        // picked.
        if (oldCheckIdx != -1)
            newSelectIdx = oldCheckIdx;
        SkilInfoSet(Team.GetCardItem(newSelectIdx), -1);
        SetGUIAtSelected(oldCheckIdx != -1, false);
    }

    /// <summary>
    /// A costume slot offers the main cards of the member's character, unfiltered; any other slot
    /// offers cards of all characters that pass IsCompositeMasterOK and the filter.
    /// </summary>
    void ListBoosterCards()
    {
        if (m_boosterParam == null || Team.m_TeamMembers.ElementAtOrDefault(m_boosterParam.m_teamMemberIndex) is not { } member)
            return;
        var inDecks = CardsNamedBy(Team.m_TeamMembers.Where(other => other.Type == NormalDeck));
        foreach (var card in MainCards.Where(card => IsCostumeSlot ? card.charaname == member.ID : card.m_pi!.IsCompositeMasterOK))
        {
            card.PowerUpIndex = inDecks.Contains(card.ID) || IsBooster(card) ? InUse : Free;
            // Checked before the filter, so that the card in the slot counts as chosen even when
            // the filter hides it.
            if (IsInEditedBoosterSlot(card))
                newSelectIdx = card.No;
            if (IsCostumeSlot || CardFilter.refinementItem(card))
                lstCards.Add(card);
        }
        // A choice already in checkIndex outranks the card in the slot. Slot card 12 and
        // checkIndex -1 give 12 for all three fields; slot card 12 and checkIndex 30 give 30.
        if (checkIndex != -1)
            newSelectIdx = checkIndex;
        checkIndex = newSelectIdx;
        oldCheckIdx = newSelectIdx;
        SetGUIAtSelected(!m_isLockMode, false);
        SkilInfoSet(Team.GetCardItem(newSelectIdx), newSelectIdx);
    }

    bool IsInEditedBoosterSlot(MemberCards card) =>
        m_boosterParam is { } slot && BoosterDeck.CheckEquipedPosition(slot.m_mst_chara_id, card.ID) == slot.m_position;

    void ListCandidates()
    {
        if (s_ListMode == LM_SUB_MAIN)
            MarkCardsOfDecks();
        else if (s_ListMode == LM_DEPOTIN)
            MarkCardsInUse();
        bool isFiltered = m_refinementRoot.Active;
        selectCount = 0;
        foreach (var card in Team.m_MemberCardList)
        {
            if (card.IsGone || card.No == checkIndex1st || card.m_pi is not { } info)
                continue;
            // Counted before IsCandidate and the filter, so ticked cards that the list does not
            // show still count. Point cards do not.
            if (card.IsTicked && !info.IsPointCard)
                selectCount++;
            if (IsCandidate(card, info) && (!isFiltered || CardFilter.refinementItem(card)))
                lstCards.Add(card);
        }
    }

    /// <summary>
    /// The card's kind must fit first; then the mode's own rule decides. A mode without a rule,
    /// such as LM_SUB_MASTER, takes all cards of that kind.
    /// </summary>
    bool IsCandidate(MemberCards card, PersonalityInfo info) => info.m_isSUB == ListsSubCards && s_ListMode switch
    {
        LM_MASTER => info.IsCompositeMasterOK,
        LM_MATERIAL => IsMaterial(info),
        LM_SALE => !info.IsPointCard && info.m_sellOk != 0,
        LM_EXCHANGE => !info.IsPointCard && info.m_exchangeOk != 0,
        LM_DEPOTIN => !info.IsPointCard,
        LM_PROPERTYSELECT => info.IsCompositeMasterOK && info.IsHaseProperty(),
        LM_SUB_MAIN => info.IsSubCardAddOk,
        LM_SUB_NORMAL => info.m_element == Team.GetCardItem(Sub_Member.selectPersonaIDIndex)?.m_pi?.m_element,
        LM_SUB_MATERIAL => card.name == Team.GetCardItem(BaseIndex)?.name,
        _ => true,
    };

    bool IsMaterial(PersonalityInfo info)
    {
        if (!info.IsCompositeMaterialOk)
            return false;
        // A limit-break card serves only the rarities up to its own.
        int limit = PlainRarity(info.GetCompositeLimitBreakRarity);
        // With checkRarity 4 a limit of 3 is refused, while 4 and 5 pass. A negative limit binds
        // the card to no rarity.
        if (limit >= 0 && limit < checkRarity)
            return false;
        // && binds before ||: with PersonaType.None every remaining card passes, with another type
        // only cards that are no point cards and match it.
        return m_isSelectMasterPointCard == PersonaType.None || !info.IsPointCard && info.IsExpPintCardMatch(m_isSelectMasterPointCard);
    }

    /// <summary>Finds the card to centre, and the state of the OK button.</summary>
    void RestoreChoice()
    {
        if (Picking is Picks.Base or Picks.ForSlot)
        {
            // The choice is kept in different places: BaseIndex for a base card, Sub_Member for
            // LM_SUB_MAIN, checkIndex for the other slots.
            oldCheckIdx = Picking == Picks.Base ? BaseIndex : s_ListMode == LM_SUB_MAIN ? Sub_Member.selectPersonaIDIndex : checkIndex;
            newSelectIdx = oldCheckIdx;
            SetGUIAtSelected(oldCheckIdx != -1 || MayEmptySlot, false);
            ShowInfoOf(Team.GetCardItem(oldCheckIdx), oldCheckIdx);
        }
        else if (IsMaterialMode && m_isSelectMaterialPointCard != PersonaType.None)
        {
            newSelectIdx = checkIndex;
            SetGUIAtSelected(true, false);
        }
        else
            SetGUIAtSelected(selectCount > 0, false);
    }

    void SortAndPlace()
    {
        m_hascard.Text = $"{(IsDepotOut ? mCardDepotManager.StoredCount : CountHeld(ListsSubCards))}";
        m_totalcard.Text = $"{(IsDepotOut ? mCardDepotManager.depotCardMax : Capacity(ListsSubCards))}";
        CardSort.Sort(lstCards);
        // Positions are known only after the sort, so the index is written here and goes stale
        // when lstCards changes order. Should two cards share a No, the later position stays.
        for (int i = 0; i < lstCards.Count; i++)
            dicMCIdx2LCIdx[lstCards[i].No] = i;
        Reposition();
    }
}

/*
 * Runs the slots of the sub card editor: a tap sends the player to the card list, a long press
 * opens the card's detail, and one slot at most lends its costume. ReadSlots fills
 * s_selectSubPersonaIDIndexs, on which the taps and presses rely, so it has to run before them.
 * For an owned main card these numbers count in the owned cards, for a support's card in s_scs,
 * and None marks an empty slot. A choice made in the card list waits in _selectSubIndex until
 * ApplyPendingChoice puts it into the main card's scs.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.Character_CardDetail;

namespace GlassTide;

public partial class Sub_Member
{
    const double longPressTime = .7;

    /// <summary>The marker of the chosen costume, and its places in the order of <see cref="SDCharas"/>.</summary>
    [Required] public SceneObject selgo = null!;

    /// <summary>
    /// The first place is for no costume, so slot 0 uses place 1 and there must be one place more
    /// than slots.
    /// </summary>
    [Required] public SceneObject[] m_charaSelectPostions = [];

    /// <summary>The slot that is being held, and since when.</summary>
    int pressNo = None;

    double pressStartTime;

    /// <summary>From a long press until the detail that it has opened is closed.</summary>
    bool isLongPress;

    [Message] public void OnClickCardSub1() => Act(() => ChooseCard(0));

    [Message] public void OnClickCardSub2() => Act(() => ChooseCard(1));

    [Message] public void OnClickCharaSub1() => Act(() => setSelectCostumedIndex(0));

    [Message] public void OnClickCharaSub2() => Act(() => setSelectCostumedIndex(1));

    [Message] public void OnClickCharaSubOff() => Act(() => setSelectCostumedIndex(None));

    /// <summary>The detail of an owned sub card has closed.</summary>
    [Message]
    public void OnCloseCardDetail(SceneObject? go)
    {
        JoinShortcuts();
        SelectIDInfo.inst?.HideCardDetail();
        // Undoes EnterSubCardMode, which kept the former mode here.
        s_CardDetailMode = s_MainCardDetailMode;
        mask(false);
        isLongPress = false;
    }

    /// <summary>The player chose another screen while that detail was open.</summary>
    [Message] public void OnCloseCardDetailSC(SceneObject? go) => NotifySC();

    protected override void OnUpdate()
    {
        if (pressNo == None || Clock.RealNow - pressStartTime <= longPressTime)
            return;
        int slot = pressNo;
        // Cleared before opening, so that one hold opens the detail once and not again on each
        // later update.
        pressNo = None;
        Act(() => OpenDetail(slot));
    }

    /// <summary>
    /// The same key serves the index of owned cards and the use counter; id 12 gives "_sub_12".
    /// </summary>
    static string KeyOf(SubDeck.SubPersona sub) => $"_sub_{sub.m_user_subpersona_id}";

    /// <summary>The place of a sub card among the owned cards; none once it has been used up or stored.</summary>
    static int OwnedIndexOf(SubDeck.SubPersona sub) =>
        Team.m_SubCardListIndex.TryGetValue(KeyOf(sub), out int index) && !Team.m_MemberCardList[index].IsGone ? index : None;

    /// <summary>For an owned card this is the sub card's own record, whose level is the current one.</summary>
    static SubDeck.SubPersona? SubCardIn(int slot)
    {
        int index = s_selectSubPersonaIDIndexs[slot];
        // An empty slot of a support gives null, since None lies outside the list.
        return MainCard == null ? s_scs?.ElementAtOrDefault(index) : Team.GetCardItem(index)?.scs?.FirstOrDefault();
    }

    static void CountUse(SubDeck.SubPersona sub, int change)
    {
        var uses = Team.subPersonasUseCounter;
        // A missing count is taken as 0 and the result never drops below 0, so taking off an
        // uncounted card leaves 0.
        uses[KeyOf(sub)] = Math.Max(0, uses.GetValueOrDefault(KeyOf(sub)) + change);
    }

    /// <summary>Puts the card that the card list has chosen into its slot.</summary>
    void ApplyPendingChoice()
    {
        if (_selectSubIndex == None || MainCard is not { } main)
            return;
        string position = SUBCards[_selectSubIndex].m_position;
        // Used up here, so a second call changes nothing.
        _selectSubIndex = None;
        main.scs ??= [];
        // Takes the last match, the same one that ReadSlots shows. Removing it before adding keeps
        // the counter right: choosing the same card again takes its count from 1 to 0 and back to
        // 1.
        if (main.scs.FindLast(sub => sub.m_position == position) is { } former)
        {
            main.scs.Remove(former);
            CountUse(former, -1);
        }
        // If the list came back without a usable sub card, the slot stays empty; this is how a
        // card is taken off.
        if (Team.GetCardItem(selectSubPersonaIDIndex) is not { IsGone: false, scs: [var record, ..] })
            return;
        // Position and costume belong to this slot, so they are set on the result of CopyOf and
        // not on the owned card's record.
        var added = CopyOf(record);
        added.m_position = position;
        added.m_costumed = false;
        main.scs.Add(added);
        CountUse(added, 1);
    }

    void ReadSlots()
    {
        var subCards = SubCardsOfMain;
        s_selectSubPersonaIDIndexs = new int[SUBCards.Length];
        selectCostumedIndex = None;
        foreach (var (index, slot) in SUBCards.Index())
        {
            int entry = subCards.FindLastIndex(sub => sub.m_position == slot.m_position);
            // entry counts in the main card's list, card in the owned cards. If entry 1 has a key
            // that leads to owned card 40, the slot holds 40; if that card is gone, the slot reads
            // as empty and its costume does not count.
            int card = entry == None || MainCard == null ? entry : OwnedIndexOf(subCards[entry]);
            s_selectSubPersonaIDIndexs[index] = card;
            if (card != None && subCards[entry].m_costumed)
                selectCostumedIndex = index;
        }
    }

    void ChooseCard(int slot)
    {
        if (s_isEdit && MainCard != null && CardList)
            StartTask(GoToCardList(slot));
    }

    IEnumerator GoToCardList(int slot)
    {
        isLoad = true;
        yield return CardWindows.CoverScreen();
        // Notes which slot the choice is for, while the next line starts the list from the card
        // that is in it now.
        _selectSubIndex = slot;
        selectSubPersonaIDIndex = s_selectSubPersonaIDIndexs[slot];
        checkIndex = Character_CardSelect.checkIndex;
        oldCheckIdx = Character_CardSelect.oldCheckIdx;
        Character_CardSelect.s_ListMode = Character_CardSelect.ListMode.LM_SUB_NORMAL;
        // The card list counts slots from 1, so slot 0 is sent as 1.
        CardList!.Owner.Send("SubSelectFromSubMember", slot + 1);
        Owner.Destroy();
    }

    void setSelectCostumedIndex(int slot)
    {
        if (!s_isEdit)
            return;
        // Writes the flag on every sub card, so choosing one slot clears the others and None
        // clears them all. The test for None must come first, as it is no valid index into
        // SUBCards.
        foreach (var sub in SubCardsOfMain)
            sub.m_costumed = slot != None && sub.m_position == SUBCards[slot].m_position;
        selectCostumedIndex = slot;
        setCharaSelectObjectPstion(slot);
    }

    void setCharaSelectObjectPstion(int slot)
    {
        // None is -1 and leads to place 0; slot 1 leads to place 2.
        selgo.SetParent(m_charaSelectPostions[slot + 1], keepPose: false);
        selgo.LocalPosition = Vector3.Zero;
    }

    void TrackPress(int slot, bool isDown)
    {
        // A release or an empty slot ends the hold, so only an unbroken press on a card reaches
        // OnUpdate's limit.
        pressNo = isDown && s_selectSubPersonaIDIndexs[slot] != None ? slot : None;
        pressStartTime = Clock.RealNow;
    }

    void OpenDetail(int slot)
    {
        // A support's number may happen to match an owned card, so MainCard decides as well.
        if (Team.GetCardItem(s_selectSubPersonaIDIndexs[slot]) is not { } card || MainCard == null)
        {
            StartTask(OpenSupportsSubCard(s_selectSubPersonaIDIndexs[slot]));
            return;
        }
        // Checked before the mask goes up, because only the closing of the detail takes it down
        // again.
        if (SelectIDInfo.inst is not { } detail)
            return;
        isLongPress = true;
        mask(true);
        EnterSubCardMode(CardDetailMode.CM_SUB_CARDSELECT2);
        CardDetailLink.Describe(card);
        detail.DispCardDetail(TopDepth);
    }

    IEnumerator OpenSupportsSubCard(int index)
    {
        isLoad = true;
        yield return CardWindows.CoverScreen();
        EnterSubCardMode(CardDetailMode.CM_SUB_CARDSELECT3);
        // Keeps the place in s_scs, as the editor itself is destroyed below.
        s_scs_select = index;
        SelectIDInfo.Begin(s_scs![index].m_mst_subpersona_id, $"{s_scs[index].m_user_subpersona_id}");
        Scenes.LoadAdditive(Character_CardDetail.Scene);
        Owner.Destroy();
    }

    static void EnterSubCardMode(CardDetailMode mode)
    {
        SkipDetailLesson();
        // Must be read before the next line overwrites it, or closing the detail would bring back
        // the sub card mode.
        s_MainCardDetailMode = s_CardDetailMode;
        s_CardDetailMode = mode;
    }

    static void SkipDetailLesson()
    {
        s_DisableTutorial = true;
        SelectIDInfo.tutoOther = CardDetailTutorialMode.CTM_NONE;
    }
}

/*
 * Turns presses on the cells into actions. A short press chooses: a support, a profile, a slot to
 * fill or a character to fill it with. A long press opens the detail of a character or card over
 * the list. The choice of slot and character spans two openings of the same scene: the slot is
 * stored in Settings, the static mode is switched, and the reopened scene reads both. Other
 * screens likewise get their input through static fields, which must be set before those screens
 * open.
 */
using static GlassTide.Character_CardDetail;
using static GlassTide.chararoot;
using static GlassTide.Mission_SupportSelect2.ListMode;
using CardListMode = GlassTide.Character_CardSelect.ListMode;
using CharaInfoShown = GlassTide.Character_CharaDetail2.SelectIDInfo;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>A long press is held.</summary>
    bool isLongPressItem;

    /// <summary>The detail of a character or a card lies over the list.</summary>
    bool isDetailOpen;

    [Message]
    public void OnPressItem(SceneObject go)
    {
        // The result of a tour takes no choice.
        if (!CanAct || go.Get<chararoot>() is not { } cell || mode == LM_TOUR_RESULT)
            return;
        VOXEMan.Play(ChoiceSound);
        switch (Look.Shows)
        {
            case Content.Supports:
                ChooseSupport(cell);
                break;
            case Content.Friends:
                OpenProfile(cell);
                break;
            case Content.Decks:
                PressSlot(cell);
                break;
            case Content.Characters:
                PressCharacter(cell);
                break;
        }
    }

    [Message]
    public void OnLongPressItem(SceneObject go)
    {
        // Empty slots and hidden characters have a negative index and no detail to show.
        if (!CanAct || tutoProg != null || go.Get<chararoot>() is not { m_dataIndex: >= 0 } cell)
            return;
        // Set before the check for tours, so the press counts as held even where no detail opens.
        isLongPressItem = true;
        if (Look.Team == Family.Tour && mode != LM_TOUR_RESULT)
            return;
        if (cell.PressedPart == Part.Face)
            OpenCharaDetail(cell);
        else if (cell.PressedPart == Part.Card && Look.Team != Family.Home)
            OpenCardDetail(cell);
    }

    void ChooseSupport(chararoot cell)
    {
        HandOff.SetSelectedSupportData(cell.m_supportJSONObj);
        TeamInfo.s_selectSupport = cell.m_pInfo.pID;
        TeamInfo.s_selectSupportRankPoint = cell.m_pInfo.rankpoint;
        // A lesson leaves the mode and origin of the final check as they are.
        if (tutoProg == null)
        {
            Mission_FinalCheck.s_FinalCheckFrom = Scenes.Active.Name;
            Mission_FinalCheck.s_FinalCheckMode = Mission_FinalCheck.FinalCheckMode.FCM_NORMAL;
        }
        else
            Settings.Remove(BtnElem.ListsHeldKey);
        LeaveAfterLesson(Mission_FinalCheck.Scene);
    }

    void OpenProfile(chararoot cell)
    {
        FriendData.s_friendUID = cell.m_pInfo.pID;
        // Both request modes open the profile as a request.
        FriendData.s_DialogMode = mode == LM_FRIENDLIST ? FriendData.DialogMode.DM_FRIEND : FriendData.DialogMode.DM_REQUEST;
        LeaveFor(FriendData.Scene);
    }

    void PressSlot(chararoot cell)
    {
        bool isEmpty = cell.m_dataIndex < 0;
        // An empty slot has no parts to tell apart, so a press anywhere on it opens the list of
        // characters.
        if (isEmpty || cell.PressedPart is Part.Face or Part.TourBase)
        {
            // Stores the member's index, or ~slot for an empty slot. The list of characters reads
            // it to lock the leader, and PressCharacter to know the target.
            Settings.SetInt(Character_CardSelect.SelectCharaIndexKey, cell.m_dataIndex);
            if (isEmpty)
                Settings.Remove(BtnElem.ListsHeldKey);
            // Must precede leaving, since the same scene opens again and takes its mode from here.
            s_ListMode = CharacterMode;
            LeaveAfterLesson(Scene);
        }
        else if (cell.PressedPart == Part.Card && Look.Team != Family.Tour)
            OpenCardList(cell, Character_CardSelect.SelectCharaIndexKey, Look.Team == Family.Home ? CardListMode.LM_HOMENORMAL : CardListMode.LM_NORMAL);
    }

    void PressCharacter(chararoot cell)
    {
        // In a lesson a press on any part chooses the character, even on the card.
        bool isLesson = tutoProg != null && mode == LM_CHARALIST;
        if (isLesson || cell.PressedPart is Part.Face or Part.TourBase)
        {
            int target = Settings.GetInt(Character_CardSelect.SelectCharaIndexKey);
            // The index is valid because characters without a member are silenced and cannot be
            // pressed. If Choose refuses, the list stays open.
            if (!DeckEditing.Choose(Team, Team.m_TeamMembers[cell.m_allDataIndex], target, withCards: !isLesson && Look.Team != Family.Tour))
                return;
            if (isLesson)
                DeckEditing.ClearUnplacedCards(Team);
            s_ListMode = DeckMode;
            LeaveAfterLesson(Scene);
        }
        else if (cell.PressedPart == Part.Card)
            OpenCardList(cell, Character_CardSelect.SelectCharaIndex2Key,
                Look.Team == Family.Home ? CardListMode.LM_FROMHOMECHARALIST : CardListMode.LM_FROMCHARALIST);
    }

    void OpenCardList(chararoot cell, string memberKey, CardListMode listMode)
    {
        // The list of characters passes a key of its own, so that the target slot under
        // SelectCharaIndexKey survives a visit to the cards.
        Settings.SetInt(memberKey, cell.m_allDataIndex);
        Character_CardSelect.s_ListMode = listMode;
        // ReloadChosenCard finds the cell again by this name.
        s_SelectCharaObjectName = cell.Owner.Name;
        if (tutoProg != null)
            LeaveAfterLesson(Character_CardSelect.Scene);
        else if (Character_CardSelect.s_inst)
            OpenOver(() => Character_CardSelect.s_inst!.UICameraON(CardDetailTutorialMode.CTM_NORMAL));
    }

    void OpenCharaDetail(chararoot cell)
    {
        var info = cell.m_pInfo;
        // Ends the dragging before the detail covers the list; EndDetail gives it back.
        BeginDetail();
        CharaInfoShown.pID = info.pID;
        CharaInfoShown.pname = info.pname;
        CharaInfoShown.cname = info.cname;
        CharaInfoShown.plv = info.plv;
        CharaInfoShown.clv = info.clv;
        CharaInfoShown.pexp = info.pexp;
        CharaInfoShown.speed = info.speed;
        CharaInfoShown.tutoOther = 1;
        // An index into Team.m_TeamMembers; -1 for a player from another list.
        CharaInfoShown.teamMemberIndex = cell.m_allDataIndex;
        CharaInfoShown.mode = Look.Team switch
        {
            Family.Battle => Character_CharaDetail2.Mode.Deck,
            Family.Home => Character_CharaDetail2.Mode.HomeDeck,
            _ => Character_CharaDetail2.Mode.Etc,
        };
        Scenes.LoadAdditive(Character_CharaDetail2.Scene);
    }

    void OpenCardDetail(chararoot cell)
    {
        var info = cell.m_pInfo;
        bool isOwn = Look.Team == Family.Battle;
        var ownCard = isOwn ? Team.GetCardItem(info.cID) : null;
        // Checked before BeginDetail, so that a missing card does not leave the list with its drag
        // targets off.
        if (isOwn && (ownCard == null || !CardDetailLink.IsAvailable))
            return;
        BeginDetail();
        s_DisableTutorial = false;
        SelectIDInfo.tutoOther = CardDetailTutorialMode.CTM_NORMAL;
        Sub_Member.s_SupportSelect = this;
        Sub_Member.s_SupportSelectGB = cell.Owner;
        Sub_Member.s_selectSupport = info.pID;
        Sub_Member.s_isEdit = isOwn;
        // A card of the player's own goes to the detail that is already loaded, another player's
        // needs the detail scene to be added.
        if (ownCard != null)
        {
            CardDetailLink.Describe(ownCard);
            Character_CardDetail.selectPersonaIDIndex = ownCard.No;
            s_CardDetailMode = CardDetailMode.CM_DECKEDIT;
            SelectIDInfo.inst!.DispCardDetail(TopDepth);
            return;
        }
        CardDetailLink.Describe(info);
        s_CardDetailMode = CardDetailMode.CM_SUPPORTSELECT;
        Scenes.LoadAdditive(Character_CardDetail.Scene);
    }

    /// <summary>
    /// Pairs with EndDetail: each opened detail must end there, or the cells stay without drag
    /// targets.
    /// </summary>
    void BeginDetail()
    {
        isDetailOpen = true;
        foreach (var cell in Cells)
            cell.SetDragTargetOff();
    }

    void EndDetail()
    {
        isDetailOpen = false;
        foreach (var cell in Cells)
            cell.SetDragTargetSelf();
        // Costumes and helpers count for battle decks alone, so other lists have nothing to
        // refresh.
        if (Look.Team == Family.Battle)
            StartTask(ReloadAfterDetail());
    }
}

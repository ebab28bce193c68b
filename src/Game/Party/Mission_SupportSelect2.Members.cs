/*
 * Builds the cells for the player's own decks, or for the characters that may join them. Cells are
 * first created with just the member's index, level and experience; card, costume, helpers and
 * pictures follow in a second step, which runs for the deck or page on show. The flag m_isLoadDone
 * links the two steps: whoever wants a cell loaded again clears it first. Indexes kept in the
 * cells point into Team.m_TeamMembers, and a negative one means that no member is there. The
 * return from the card list or from a detail reloads the cells that may have changed.
 */
using System.Collections;
using static GlassTide.chararoot;
using static GlassTide.DeckEditing;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>For deck × 4 + slot, the member in that slot: see <see cref="SlotTable"/>. The cells of the grid have the same order.</summary>
    int[] menberPostion = [];

    /// <summary>By character, the decks that it is in.</summary>
    Dictionary<string, string> selectedDeckStrs = [];

    /// <summary>
    /// With 4 slots to a deck, deck 2 starts at place 8.
    /// </summary>
    int FirstSlot => Team.DeckNo * SlotCount;

    /// <summary>
    /// FirstSlot is read when the property is read, so a sequence kept across a change of deck
    /// still yields the old one.
    /// </summary>
    IEnumerable<chararoot> ShownDeck => Cells.Skip(FirstSlot).Take(SlotCount);

    [Message]
    public void ReturnFromCardSelectOK() => StartTask(ReloadChosenCard());

    /// <summary>
    /// Also the last step of ReloadChosenCard, so both ways back from the card list restore the
    /// shortcuts and the list here.
    /// </summary>
    [Message]
    public void ReturnFromCardSelectNO()
    {
        ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);
        Loader.FadeIn(FadeTime);
        ComeBack();
        selectPersonaIDIndex = -1;
    }

    static string NameOf(string character) => ParamWatcher.mst_chara_array[character]?.name ?? "";

    /// <summary>Builds the pages of all decks, and loads the shown one.</summary>
    IEnumerator initSubSallyMember()
    {
        menberPostion = SlotTable(Team);
        for (int place = 0; place < menberPostion.Length; place++)
        {
            // Place 6 is deck 1, slot 2: the cell is named 01_002, or 002 in a lesson.
            var (deck, slot) = Math.DivRem(place, SlotCount);
            var cell = AddMemberCell(tutoProg == null ? $"{deck:00}_{slot:000}" : $"{slot:000}");
            cell.IsPinned = true;
            cell.scrollViewEnableSwitch(false);
            // Subscribed here and not in FillSlot, which runs again at each change of deck and
            // would add the handler twice.
            TurnDecksByWheel(cell.Owner);
            FillSlot(cell, place);
        }
        // The cover lies over the cells of a team on tour, so it has to hear the wheel itself.
        TurnDecksByWheel(m_tourTeam);
        deckSelectSwitch();
        // JumpTo measures the offset of a cell, so the grid must have placed the cells before.
        yield return Arrange();
        if (ShownDeck.FirstOrDefault() is { } first)
            JumpTo(first);
        // The other decks are loaded when addSubSallyMember turns to them.
        yield return LoadShownDeck();
    }

    /// <summary>Builds a cell for each character.</summary>
    IEnumerator initSubMemberSelect()
    {
        // PressSlot has stored the index of the pressed cell under this key. An empty slot stores
        // ~slot, which is negative: slot 2 gives -3.
        bool fillsEmptySlot = Settings.GetInt(Character_CardSelect.SelectCharaIndexKey) < 0;
        if (mode == LM_CHARALIST)
            selectedDeckStrs = Team.GetMembersSelectedDeckText();
        foreach (var character in ParamWatcher.mst_chara_array)
        {
            var cell = AddMemberCell($"{(int)character.number:000}");
            cell.scrollViewEnableSwitch(tutoProg == null);
            // A character without an entry among the team members still gets a cell, but one that
            // hides it and takes no press.
            if (Team.GetTeamMembersItem(character.mst_chara_id, Team.DeckNo) is not { } member)
            {
                initSubMemberHidn(cell, character.mst_chara_id);
                continue;
            }
            // A deck never loses its leader to an empty slot.
            bool isLocked = member.SelectNo == Leader && fillsEmptySlot && Look.Team != Family.Tour;
            // PressCharacter finds the member again by this index.
            initSubMember(cell, Team.m_TeamMembers.IndexOf(member), isDrag: false, isDeck: !isLocked);
        }
        yield return ShowFirstPage();
    }

    chararoot AddMemberCell(string name)
    {
        var cell = AddCell(name);
        bool isTour = Look.Team == Family.Tour;
        cell.m_deckRoot.Active = !isTour;
        cell.m_tourRoot.Active = isTour;
        cell.m_expget_root.Active = mode == LM_TOUR_RESULT;
        cell.tutoProg = tutoProg;
        cell.RenameObject(name);
        return cell;
    }

    /// <summary>Makes a cell show its place of <see cref="menberPostion"/>; a member's pictures are still to be loaded.</summary>
    void FillSlot(chararoot cell, int place)
    {
        int slot = place % SlotCount;
        // Withdraws a drop of pictures that was asked for while another deck was shown.
        cell.m_isDestroyRequest = false;
        // An empty slot has nothing to load, so it counts as loaded and initSubMemberImageDownload
        // leaves it at once.
        cell.m_isLoadDone = menberPostion[place] == Nobody;
        cell.SetMark(slot);
        if (menberPostion[place] != Nobody)
        {
            // The leader can be dragged on tour teams alone; the result of a tour edits nothing,
            // so there no member can.
            initSubMember(cell, menberPostion[place], isDrag: EditsDecks && (slot != Leader || Look.Team == Family.Tour), isDeck: true);
            return;
        }
        // The complement keeps the slot in a negative number, slot 0 as -1 and slot 3 as -4, so
        // that "below 0" means empty even for the first slot.
        cell.Init(~slot, -1, tutoProg != null && slot == Leader ? BaseKind.Member : BaseKind.EmptySlot);
        cell.SetOccupied(false);
        cell.SetDraggable(false);
        cell.EmptyPrompt.Active = EditsDecks;
    }

    /// <param name="isDeck">False for a member that cannot be pressed.</param>
    void initSubMember(chararoot cell, int index, bool isDrag, bool isDeck)
    {
        var member = Team.m_TeamMembers[index];
        cell.Init(index, index, isDeck ? BaseKind.Member : BaseKind.Locked);
        cell.SetOccupied(true);
        cell.SetDraggable(isDrag);
        if (!isDeck)
            Silence(cell);
        // A new object, so that nothing of the cell's previous member remains.
        cell.m_pInfo = new() { pname = member.ID, plv = member.Level, pexp = member.Exp };
    }

    /// <summary>A character that has not joined yet.</summary>
    static void initSubMemberHidn(chararoot cell, string cID)
    {
        // With index -1 the later lookup of the member yields null, which selects the
        // half-transparent look.
        cell.Init(-1, -1, BaseKind.Hidden);
        cell.SetOccupied(false);
        cell.m_pInfo.cID = cID;
        cell.m_pInfo.pname = cID;
        Silence(cell);
    }

    static void Silence(chararoot cell)
    {
        cell.EventTerget = null;
        cell.EventEnable = false;
    }

    /// <summary>Loads and shows all that a member's cell shows.</summary>
    IEnumerator initSubMemberImageDownload(chararoot cell)
    {
        cell.m_isDestroyRequest = false;
        // Makes repeated calls harmless; it is also why a reload must clear m_isLoadDone first.
        if (cell.m_isLoadDone || cell.m_isLoading)
            yield break;
        var info = cell.m_pInfo;
        var member = Team.m_TeamMembers.ElementAtOrDefault(cell.m_allDataIndex);
        if (member != null && Look.Team != Family.Tour && CardOf(Team, member) is { } card)
            ReadCard(info, card);
        info.coscname = CostumeSlotOf(info.pname);
        // Comes after ReadCard, which sets the cID that is looked up here.
        info.scs = HelpersOf(info.cID);
        yield return cell.LoadPictures();
        cell.ReInitBG();
        cell.ShowName(NameOf(info.pname));
        if (member == null)
        {
            cell.m_icon.Alpha = .5f;
            yield break;
        }
        if (Look.Team == Family.Tour)
            cell.ShowExperience(info.plv, info.pexp);
        // Without the test for a maximum above 0, a member with 0 of 0 would count as full.
        cell.m_dere.Enabled = Look.Team == Family.Battle && member.DereMax > 0 && member.Dere >= member.DereMax;
        cell.m_tourNowRoot.Active = member.isTourLock && mode is not (LM_TOUR_RESULT or LM_HOME_CHARALIST);
        cell.SetSelectedDeckText(selectedDeckStrs.GetValueOrDefault(info.pname));
        if (cell.setBGNo != (int)BaseKind.Member)
            cell.SetGray();
    }

    static void ReadCard(TeamInfo.chararootInfo info, TeamInfo.MemberCards card)
    {
        info.cID = card.ID;
        info.cname = card.name;
        info.clv = card.Level;
        info.cexp = card.Exp;
        info.power = card.Power;
        info.speed = card.Speed;
        info.ti = card.ti;
    }

    // At home and on a tour neither counts.
    string CostumeSlotOf(string character) => Look.Team == Family.Battle ? BoosterDeck.GetCostumePersonaId(character) : "";
    List<SubDeck.SubPersona>? HelpersOf(string card) => Look.Team == Family.Battle ? Team.GetCardItem(card)?.scs : null;

    /// <summary>Shows everybody in what they wear after the character detail, and with the helpers that their card carries after its own.</summary>
    IEnumerator ReloadAfterDetail()
    {
        // A load that still runs may be filling the same cells.
        while (isDownloadRequest)
            yield return null;
        // Picked before the loop, since it waits between cells and loading changes the flag they
        // are picked by.
        foreach (var cell in Cells.Where(cell => cell.m_isLoadDone).ToList())
            if (cell.m_pInfo.coscname != CostumeSlotOf(cell.m_pInfo.pname))
            {
                cell.m_isLoadDone = false;
                yield return initSubMemberImageDownload(cell);
            }
            else
                yield return cell.Helpers.Show(HelpersOf(cell.m_pInfo.cID));
    }

    IEnumerator ReloadChosenCard()
    {
        while (isDownloadRequest)
            yield return null;
        // OpenCardList stored the name of the cell whose card was to be changed. If no cell has
        // it, the list just returns unchanged.
        if (Cells.FirstOrDefault(cell => cell.Owner.Name == s_SelectCharaObjectName) is { } changed)
        {
            changed.m_isLoadDone = false;
            yield return initSubMemberImageDownload(changed);
        }
        ReturnFromCardSelectNO();
    }
}

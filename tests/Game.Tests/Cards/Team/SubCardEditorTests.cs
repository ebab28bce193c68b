/*
 * Edits the sub cards that a main card carries and checks when they reach the save: on closing the
 * editor, on a jump, on closing the window, and after a save that failed. OpenEditor goes through
 * the menu and the card list; from there Fill opens a slot's list, taps a card and confirms.
 * Changes stay in memory while the editor is open, so the tests read the save only after an exit.
 * Failures are produced by blocking the save file for the length of an action.
 */
namespace GlassTide.Tests;

public class SubCardEditorTests : TeamMenuTest
{
    /// <summary>
    /// Reads the save anew at each use, so the same expression can be checked before and after an
    /// exit.
    /// </summary>
    List<SubDeck.SubPersona> SavedSubCards => SavedSubCardsOf(Nagi);

    [Fact]
    public void Changes_through_the_list_are_saved_when_the_editor_closes()
    {
        OpenEditor();
        var first = Fill("slot1", 0);
        var second = Fill("slot2", 1);
        var editor = AwaitEditor();
        // Both cards are at level 1, so the editor must show the sum of their stats at that level.
        var added = CardFacts.StatsOf(first.m_pi!, 1) + CardFacts.StatsOf(second.m_pi!, 1);
        Assert.Equal(($"+{added.Hp}", $"+{added.Defence}"), (editor.m_subHP.Text, editor.m_subDEF.Text));
        Assert.Empty(SavedSubCards);

        // The return from the list applies nothing; OK without a tick empties the slot.
        OpenSlot("slot1");
        TapCards(first.ID);
        Player.Press(Key.Escape);
        AwaitEditor();
        Assert.True(OwnedCards.IsCarried(first));
        // The card is still in the slot and therefore ticked when the list opens; the tap in Fill
        // removes the tick, and the confirmation then empties the slot.
        Fill("slot1", 0);
        AwaitEditor();
        Assert.False(OwnedCards.IsCarried(first));

        // The place is noted first, because the button may be gone when the second tap comes. That
        // tap must neither close more nor save twice.
        var back = Player.PlaceOf("Sub_Member/button_back");
        Player.TapAt(back);
        Player.TapAt(back);
        AwaitUncovered(() => !Sub_Member.IsOpen && List.CheckSC(), "the list");
        Assert.Equal((second.name, SubDeck.POS_AP2), (SavedSubCards.Single().m_mst_subpersona_id, SavedSubCards.Single().m_position));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_closes_saves_them_also_during_the_next_choice(bool choosesAnother)
    {
        OpenEditor();
        Fill("slot1", 0);
        AwaitEditor();
        // In this case the window closes while the list is open and the editor is not, yet the
        // first choice must be saved.
        if (choosesAnother)
            OpenSlot("slot2");
        CloseWindow();
        Assert.Single(SavedSubCards);
    }

    [Fact]
    public void A_helper_with_a_model_lends_its_costume()
    {
        OpenEditor(Akari);
        Fill("slot2", 0);
        var editor = AwaitEditor();
        Assert.Equal("SD_sc_momo01", editor.SDCharas[2].m_Chara2DPostion.Children.Single().Name);
        Player.Tap(editor.SDCharas[2].m_touch!);
        Player.Tap("button_detail");
        AwaitDetail();
        // The costume must be in the save by the time the detail is open, without the editor
        // having been closed by the player.
        Assert.True(SavedSubCardsOf(Akari).Single().m_costumed);
        Player.Press(Key.Escape);
        AwaitUncovered(() => List.CheckSC() && !CardDetailLink.IsOpen, "the list");
    }

    [Fact]
    public void A_long_press_shows_the_sub_card_instead_of_the_list()
    {
        OpenEditor();
        var sub = Fill("slot1", 0);
        var editor = AwaitEditor();
        Hold(editor.SUBCards[0].Button.Owner);
        Assert.Equal(sub.name, AwaitDetail().m_objs[1].m_Card.m_mst_persona_id);
        Player.Press(Key.Escape);
        // The editor stays alive under the detail; a new instance would have lost the choice that
        // is not saved yet.
        Assert.Same(editor, AwaitEditor());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_shortcut_menu_saves_first(bool fromList)
    {
        OpenEditor();
        Fill("slot1", 0);
        AwaitEditor();
        if (fromList)
            OpenSlot("slot2");
        JumpHome();
        Assert.Single(SavedSubCards);
    }

    [Fact]
    public void The_shortcut_menu_saves_from_the_detail_of_a_slot_too()
    {
        // The listener takes the place of the deck editor and must exist before the jump, or the
        // message would find nobody to hear it.
        var party = Listen(Character_CardDetail.PartyList);
        OpenList(Character_CardSelect.ListMode.LM_NORMAL);
        Hold(Centre(Nagi).m_empty.Owner);
        AwaitDetail();
        Player.Tap("MainView/button_subcards");
        Fill("slot1", 0);
        Hold(AwaitEditor().SUBCards[0].Button.Owner);
        AwaitDetail();
        Player.TapWhenReady("shortcut_tab");
        Player.Wait(.6);
        Player.Tap("002");
        Player.StepUntil(() => party.Contains("shortcut"), 20, "that the deck editor jumps");
        Assert.Single(SavedSubCards);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_failed_save_is_told_and_tried_again_at_the_next_exit(bool fromEditor)
    {
        OpenEditor();
        Fill("slot1", 0);
        AwaitEditor();
        // The block lasts only for the exit itself. It is lifted before the dialog is answered, so
        // the next attempt to save can succeed.
        WhileBlocked("savedata.data", () =>
        {
            Player.Press(Key.Escape);
            Assert.Contains("保存されていません", AwaitDialog());
        });
        Answer(1);
        AwaitList();
        Assert.Empty(SavedSubCards);

        // Another card is ticked to show that the unsaved change to Nagi is kept for its own card.
        // The jump then starts from the list, or from the editor opened again.
        TapCards(SecondNagi);
        if (fromEditor)
            Edit(Nagi);
        JumpHome();
        Assert.Single(SavedSubCards);
    }

    [Fact]
    public void Sub_cards_that_come_back_after_a_failed_save_and_a_reset_are_saved()
    {
        OpenEditor();
        var sub = Fill("slot1", 0);
        AwaitEditor();
        CloseEditor();
        Assert.Single(SavedSubCards);

        Player.TapWhenReady("button_ok");
        // The sub card is already in the slot.
        Fill("slot1", 0); // a second tap takes it off
        AwaitEditor();
        WhileBlocked("savedata.data", () => CloseEditor(failure: "保存されていません"));
        // The removal failed to save, so the file still holds the card although memory does not.
        Assert.Single(SavedSubCards);
        Player.Press(Key.Escape);
        AwaitMenu();
        Agree("button_subclear", "AskSubCards");
        Assert.Empty(SavedSubCards);

        OpenEditorFromMenu(Nagi);
        // Puts back the very sub card that the last successful save of the editor held. The reset
        // has emptied the save since, so a comparison with that older state would wrongly find
        // nothing to save.
        Assert.Equal(sub.ID, Fill("slot1", 0).ID);
        AwaitEditor();
        CloseEditor();
        Assert.Single(SavedSubCards);
    }

    [Fact]
    public void A_save_that_fails_on_a_jump_is_told_once()
    {
        OpenEditor();
        Fill("slot1", 0);
        AwaitEditor();
        // The file stays blocked until the next scene has come. One answer has to be enough, as a
        // second dialog would hold up the jump.
        WhileBlocked("savedata.data", () =>
        {
            Player.TapWhenReady("shortcut_tab");
            Player.Wait(.6);
            Player.Tap("001");
            Answer(1);
            AwaitScene(MyPageV2Kicker.Scene);
        });
    }

    [Fact]
    public void Another_players_card_is_only_shown()
    {
        OpenMenu();
        Character_CardDetail.s_CardDetailMode = Character_CardDetail.CardDetailMode.CM_SUPPORTSELECT;
        Character_CardDetail.s_DisableTutorial = true;
        Character_CardDetail.SelectIDInfo.cname = "ps_riku03";
        // The id is that of an own card while the name is another player's. The views must follow
        // the name and the sub cards given here, not the own card.
        Character_CardDetail.SelectIDInfo.cID = Nagi;
        Character_CardDetail.SelectIDInfo.scs = [new() { m_mst_subpersona_id = "sp_kai01", m_level = 7, m_max_level = 10, m_position = SubDeck.POS_AP1 }];
        Scenes.LoadAdditive(Character_CardDetail.Scene);
        AwaitDetail();
        Player.Tap("MainView/button_subcards");
        var editor = AwaitEditor();
        Player.Tap("slot2");
        // The tap on an empty slot must not open the list, so the same editor is still there.
        Assert.Same(editor, AwaitEditor());
        Hold(editor.SUBCards[0].Button.Owner);
        Assert.Equal("7", AwaitDetail().m_objs[1].m_cardLv.Text);
        Player.Tap("SubView/button_back");
        Assert.Equal("ps_riku03", AwaitEditor().m_Card.m_mst_persona_id);
    }

    /// <summary>
    /// A card without sub cards, or one that is not in the save, counts as an empty list.
    /// </summary>
    List<SubDeck.SubPersona> SavedSubCardsOf(string card) => SubDeck.ReadSubs(Saved(card)) ?? [];

    void OpenEditor(string? card = null)
    {
        OpenMenu(tab: Character_Top.selectTabNo.Sub);
        OpenEditorFromMenu(card ?? Nagi);
    }

    void OpenEditorFromMenu(string card)
    {
        Player.Tap("button_subcards");
        Player.Wait(1);
        AwaitList();
        Edit(card);
    }

    void Edit(string card)
    {
        TapCards(card);
        Player.TapWhenReady("button_ok");
        AwaitEditor();
    }

    /// <summary>
    /// With a failure text, closing must first bring a dialog with these words, which is answered
    /// before the list is awaited.
    /// </summary>
    void CloseEditor(string? failure = null)
    {
        Player.Press(Key.Escape);
        if (failure != null)
        {
            Assert.Contains(failure, AwaitDialog());
            Answer(1);
        }
        AwaitUncovered(() => !Sub_Member.IsOpen && List.CheckSC(), "the list");
    }

    void OpenSlot(string slot)
    {
        AwaitEditor();
        Player.Tap(slot);
        Player.StepUntil(() => !Sub_Member.IsOpen);
        AwaitList();
    }

    /// <summary>
    /// The position is an index into the list, not a slot number. Returns right after the
    /// confirmation, so the caller still has to wait for the editor.
    /// </summary>
    TeamInfo.MemberCards Fill(string slot, int position)
    {
        OpenSlot(slot);
        var sub = List.lstCards[position];
        TapCards(sub.ID);
        Player.TapWhenReady("button_ok");
        return sub;
    }
}

/*
 * Plays the card list in its different modes: choosing for a member, a booster slot or a sub card,
 * locking, filtering and sorting, the depot, the card books and the pickers. OpenList or CardRooms
 * brings the list up in a mode, AwaitList waits until it can be used, and taps on cards and
 * buttons do the rest. Results are read from the list itself, from the static checkIndex and
 * s_ListMode, from the team and from the save. Where the list reports to another screen, Listen
 * stands in for that screen and collects the messages.
 */
using GlassTide.Gallery;
using static GlassTide.Character_CardSelect;
using static GlassTide.Character_CardSelect.ListMode;

namespace GlassTide.Tests;

public sealed class CardListTests : CardTest
{
    /// <summary>
    /// The object that Listen puts in the party list's place, and that is handed to returnDestroy
    /// as its argument.
    /// </summary>
    const string Party = "Mission_SupportSelectSub";

    /// <summary>
    /// A hidden note counts as empty, so words left over in its label are not taken for something
    /// the player sees.
    /// </summary>
    static string SlotNote => List.SlotNote.Active ? List.SlotWords.Text : "";

    /// <summary>
    /// Each row pairs the mode the list is opened in with the mode the party list must be in
    /// afterwards.
    /// </summary>
    [Theory]
    [InlineData(LM_NORMAL, Mission_SupportSelect2.ListMode.LM_DECK_LATER)]
    [InlineData(LM_FROMCHARALIST, Mission_SupportSelect2.ListMode.LM_CHARALIST)]
    [InlineData(LM_HOMENORMAL, Mission_SupportSelect2.ListMode.LM_HOME_DECK_LATER)]
    [InlineData(LM_FROMHOMECHARALIST, Mission_SupportSelect2.ListMode.LM_HOME_CHARALIST)]
    public void OK_gives_the_member_the_chosen_card_and_tells_the_party_list(ListMode mode, Mission_SupportSelect2.ListMode back)
    {
        var heard = Listen(Party);
        OpenList(mode);
        var member = Team.m_TeamMembers[0];
        Assert.All(List.lstCards, card => Assert.Equal(member.ID, card.charaname));
        // OK stays off until a card is chosen.
        Assert.False(List.m_execut.Enabled);
        TapCards(NagiRare);
        Player.Tap("button_ok");
        Player.StepUntil(() => heard.Count > 0);
        Assert.Equal(["OK"], heard);
        Assert.Equal(NagiRare, member.CardOrDefault);
        // The edited member holds the card and nobody else does. Members without a defID are left
        // out.
        Assert.All(Team.m_TeamMembers.Where(other => other.defID != null), other => Assert.Equal(other.ID == member.ID, other.defID == NagiRare));
        Assert.Equal(back, Mission_SupportSelect2.s_ListMode);
        Assert.False(List.IsShown);
    }

    [Fact]
    public void Escape_takes_the_choice_back_and_the_host_can_tear_the_list_down()
    {
        var heard = Listen(Party);
        OpenList(LM_NORMAL);
        string own = Team.m_TeamMembers[0].CardOrDefault;
        // A tap on the card the member already has takes the tick off, hence the -1.
        TapCards(own);
        Assert.Equal(-1, checkIndex);
        TapCards(NagiRare);
        Player.Press(Key.Escape);
        Player.StepUntil(() => heard.Count > 0);
        Assert.Equal(own, Team.m_TeamMembers[0].CardOrDefault);
        // Escape must also release the cards: one still marked as taken would look in use although
        // the choice was undone.
        Assert.All(Team.m_MemberCardList, card => Assert.Equal(TeamInfo.MemberCards.Free, card.PowerUpIndex));
        // Sent after the list has answered NO. The host then hears "page", and no card detail
        // scene may be left behind.
        List.Owner.Send("returnDestroy", SceneObject.Find(Party));
        Step();
        Assert.Equal(["NO", "page"], heard);
        Assert.False(SceneObject.Find(Character_CardDetail.Scene));
    }

    [Fact]
    public void The_tutorial_gets_a_list_of_its_own_with_cells_named_by_position()
    {
        var steps = TutorialData.ProgressArray;
        // Starts one step before the one that plays in the card list, so that loading the scene is
        // the next step. If the list's step stands at index 5, the tutorial begins with the number
        // of step 4.
        Tutorial.Init(steps[Array.FindIndex(steps, step => step.m_scene == Character_CardSelect.Scene) - 1].m_no);
        s_ListMode = LM_NORMAL;
        Scenes.Load(Character_CardSelect.Scene);
        AwaitList();
        Player.WaitFor("00000000000000001");
        // The list belongs to its own scene here, and the cell awaited above is named by its
        // padded position instead of by a card.
        Assert.Equal(Character_CardSelect.Scene, List.Owner.Scene!.Name);
        Assert.All(List.lstCards, card => Assert.Equal("nagi", card.charaname));
    }

    [Fact]
    public void A_long_press_opens_the_card_detail_and_chooses_nothing()
    {
        OpenList(LM_NORMAL);
        var place = Player.PlaceOf(Centre(NagiRare).m_empty.Owner);
        Input.PushMove(place);
        // The press is made by hand because it must last: the pointer stays down for .7 s before
        // it is released.
        Input.PushDown(place);
        Player.Wait(.7);
        Input.PushUp(place);
        Player.Step(2);
        Assert.Equal((true, NagiRare, -1), (CardDetailLink.IsOpen, Character_CardDetail.SelectIDInfo.cID, checkIndex));
        CloseDetail();
        AwaitList();
        // An ordinary tap on the same card must choose it again, so the long press has left
        // nothing behind.
        TapCards(NagiRare);
        Assert.Equal(CardOf(NagiRare).No, checkIndex);
    }

    [Fact]
    public void A_booster_slot_refuses_cards_in_use_and_is_emptied_by_OK_without_a_choice()
    {
        var heard = Listen(nameof(Character_CharaDetail2));
        OpenList(LM_BOOSTERDECK);
        string member = Team.m_TeamMembers[0].ID;
        TapCards(Team.m_TeamMembers[0].CardOrDefault);
        // A card in a member's deck is refused without a tick and without a note.
        Assert.Equal((-1, ""), (checkIndex, SlotNote));
        TapCards(Akari);
        Player.Tap("button_ok");
        Player.StepUntil(() => !List.IsShown);
        Assert.Equal(Akari, BoosterDeck.GetPersona(member, BoosterDeck.POS_HP1)!.m_persona_id);
        Assert.Equal($"{ParamWatcher.GetShortName(member)} CAD領域 1", GetCardEquipPositionStr(CardOf(Akari)));

        OpenList(LM_BOOSTERDECK);
        // Opened again, the list starts with the slot's own card ticked, and the note says that it
        // can be taken out.
        Assert.True(Centre(Akari).m_check.Enabled);
        Assert.Contains("はずせます", SlotNote);
        Player.Tap("button_lock");
        Assert.Equal("", SlotNote); // a click would lock the card
        Player.Tap("button_lock");
        // Out of lock mode the tap takes the tick off. OK with nothing chosen then empties the
        // slot, which the host hears as "hp1 " with no card id behind it.
        TapCards(Akari);
        Assert.Equal("", SlotNote);
        Player.Tap("button_ok");
        Player.StepUntil(() => !List.IsShown);
        Assert.Equal([$"hp1 {Akari}", "hp1 "], heard);
        Assert.Null(BoosterDeck.CheckEquiped(Akari));
    }

    [Fact]
    public void The_sub_card_editor_gets_its_main_card_and_then_a_sub_card_of_the_same_element()
    {
        OpenList(LM_SUB_MAIN);
        var carrier = List.lstCards[0];
        TapCards(carrier.ID);
        Player.Tap("button_ok");
        AwaitScene(Sub_Member.Scene);
        // The editor keeps the card's No, not its ID.
        Assert.Equal(carrier.No, Sub_Member.selectPersonaIDIndex);
        Scenes.Unload(Sub_Member.Scene);

        // The mode is static and is set before the message, so that the list is filled with sub
        // cards of the main card's element when it opens.
        s_ListMode = LM_SUB_NORMAL;
        List.Owner.Send("SubSelectFromSubMember", 1);
        AwaitList();
        Assert.All(List.lstCards, card => Assert.Equal((true, carrier.m_pi!.m_element), (card.isSUB, card.m_pi!.m_element)));
        var helper = List.lstCards[0];
        // Before a choice the note asks for the same element; once a card is ticked it says that
        // the card can be taken out.
        Assert.Contains("同じ属性", SlotNote);
        TapCards(helper.ID);
        Assert.Contains("はずせます", SlotNote);
        Player.Tap("button_ok");
        AwaitScene(Sub_Member.Scene);
        // OK also puts the mode back to LM_SUB_MAIN, ready for the next main card.
        Assert.Equal((helper.No, LM_SUB_MAIN, false), (Sub_Member.selectSubPersonaIDIndex, s_ListMode, List.IsShown));
    }

    [Fact]
    public void A_lock_that_is_not_on_the_disk_is_told()
    {
        OpenList(ListMode.LM_MASTER);
        Player.Tap("button_lock");
        TapCards(NagiRare);
        // Locks are written when lock mode ends, so the second tap on button_lock has to happen
        // while the file is blocked. Lock mode is over afterwards even though the write failed.
        WhileBlocked("savedata.data", () =>
        {
            Player.Tap("button_lock");
            Assert.Contains("保存されていません", AwaitDialog());
        });
        Answer(1);
        Assert.False(List.m_isLockMode);
    }

    /// <summary>
    /// The four rows combine ending lock mode or not with leaving by the window or by the back
    /// button.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void Locks_are_kept_only_if_the_lock_mode_is_ended_before_leaving(bool endsLockMode, bool closesWindow)
    {
        OpenList(LM_NORMAL);
        Player.Tap("button_lock");
        TapCards(NagiRare);
        // The lock shows on the cell at once, before anything is saved, and the tap chooses
        // nothing.
        Assert.True(Centre(NagiRare).m_lockon.Enabled);
        Assert.Equal(-1, checkIndex);
        if (endsLockMode)
            Player.Tap("button_lock");
        if (closesWindow)
            CloseWindow();
        else
        {
            Player.Tap("button_back");
            Player.StepUntil(() => !List.IsShown);
        }
        // Leaving in lock mode drops the locks from the save and from the card in memory alike.
        Assert.Equal(endsLockMode, Saved(NagiRare)!.GetBool("locked"));
        Assert.Equal(endsLockMode, CardOf(NagiRare).isLock);
    }

    [Fact]
    public void Filter_and_sort_narrow_and_order_the_list_and_are_remembered()
    {
        OpenList(LM_BOOSTERDECK);
        // People widen the result and the rarity narrows it: a card must belong to nagi or imoto,
        // and be of rarity R.
        Filter(["nagi", "imoto"], "Rarity_R");
        Assert.Equal(["imoto", "nagi"], List.lstCards.Select(card => card.charaname).Distinct().Order());
        Assert.All(List.lstCards, card => Assert.Equal(PersonalityInfo.Rarity.R, card.m_pi!.m_rarity));
        Assert.True(List.IsShown);

        ChooseSortKey("level_h");
        AwaitList();
        var shown = List.lstCards.ToList();
        // Compares the levels only, so cards of equal level may stand in any order.
        Assert.Equal(shown.Select(card => card.Level).OrderDescending(), shown.Select(card => card.Level));

        // The filter set for the booster deck does not reach this mode, and going back finds it
        // still in force with the same cards in the same order.
        OpenList(LM_SUB_MAIN);
        Assert.Equal("フィルタ指定OFF", List.m_refinementNameText.Text);
        OpenList(LM_BOOSTERDECK);
        Assert.Equal(shown, List.lstCards);
        Assert.Same(CardFilter.s_inst, Assert.Single(SceneObject.All<CardFilter>()));
        Assert.Equal(("フィルタ指定ON", "レベルが高い"), (List.m_refinementNameText.Text, List.m_sortItemText.Text));
    }

    [Fact]
    public void Clicks_on_the_filter_before_the_sorted_list_stands_do_not_lock_it()
    {
        OpenList(LM_BOOSTERDECK);
        ChooseSortKey("level_h");
        Player.StepUntil(static () => !List.isOpenCardSort, 5, "that the sort window closes");
        // Clicks in every step until the update is done. The sort chosen afterwards can take
        // effect only if those clicks left nothing blocked.
        for (; !isCardUpdateOK; Player.Step())
            List.OnClickSelect();
        AwaitList();
        ChooseSortKey("level_l");
        AwaitList();
        Assert.Equal("レベルが低い", List.m_sortItemText.Text);
    }

    [Fact]
    public void An_empty_list_blames_the_filter_only_where_there_is_something_to_find()
    {
        // With no sub cards owned, the note must say that there are none instead of blaming a
        // filter.
        LocalSave.Change(static owned => owned["subpersonas"] = Json.Array());
        OpenList(LM_SUB_EXCHANGE);
        Assert.Equal((true, "助っ人カードがありません"), (List.m_emptyNote.Active, List.EmptyWords.Text));

        OpenList(LM_BOOSTERDECK);
        Assert.False(List.m_emptyNote.Active);
        // Here the box does hold cards and only the filter leaves none over, so the words change.
        Filter(["nagi"], "Rarity_UR");
        Assert.Equal((true, "あてはまるカードがありません"), (List.m_emptyNote.Active, List.EmptyWords.Text));

        Team.StartTask(CardRooms.OpenList(LM_DEPOTOUT));
        Player.TapWhenReady("DepotPicker/000");
        AwaitList();
        Assert.Equal("この倉庫は空です", List.EmptyWords.Text);
        // A filter makes no difference to an empty depot, whose own words stay.
        Filter(["nagi"], "Rarity_UR");
        Assert.Equal("この倉庫は空です", List.EmptyWords.Text);
    }

    [Fact]
    public void The_wheel_turns_one_card_and_a_full_box_needs_few_cells_and_pictures()
    {
        // Keeps only cards with a persona_id shorter than three characters and then adds 980
        // samples, to get a very long list.
        LocalSave.Change(owned => owned["personas"] = Json.Array(owned["personas"]!.Items.Where(card => card.GetText("persona_id").Length < 3)));
        CardRooms.GiveSamples(980);
        OpenList(LM_BOOSTERDECK);
        Player.Wheel("Row/View", -3);
        Player.Wait(1);
        // Three notches of the wheel move the centre by three cards.
        Assert.Equal(3, List.pageIdxC);
        var pictures = List.lstCards.Select(PictureOf).Distinct().ToList();
        // Stops at each fifth position and checks that the number of cells and of loaded pictures
        // stays within its limit, however long the list is.
        for (int position = 0; position < List.lstCards.Count; position += 5)
        {
            List.CentreOn(position);
            Player.Step(4);
            Assert.InRange(List.m_ListGrid.Children.Count, 1, 9);
            Assert.InRange(pictures.Count(List.texhdr.Contains), 0, 31);
        }
        // The last card was reached after many pictures had come and gone; the one it shows now
        // must not be among those freed.
        Assert.True(Centre(List.lstCards[^1].ID).m_cardBase.m_base.Texture is { IsFreed: false });
    }

    [Fact]
    public void A_card_without_art_does_not_hold_up_its_neighbours()
    {
        // Loads the cards without showing the list, because the image name must be changed before
        // the list asks for the picture.
        Team.StartTask(LoadHidden());
        Player.StepUntil(static () => List && List.isInitSubSelectEnd);
        CardOf(Nagi).m_pi!.m_cardImageName = "lost";
        OpenList(LM_NORMAL);
        Assert.Null(Centre(Nagi).m_cardBase.m_base.Texture);
        Assert.NotNull(Centre(NagiRare).m_cardBase.m_base.Texture);
        ExpectLog("lost_m");
    }

    [Fact]
    public void The_trait_window_shows_the_centred_card_and_escape_closes_only_the_window()
    {
        OpenList(LM_BOOSTERDECK);
        // Takes a card that has a trait, and the last such card, so the window cannot pass by
        // showing the first card of the list.
        var card = List.lstCards.Last(OwnedCards.HasTrait);
        Centre(card.ID);
        Player.TapWhenReady("button_trait");
        Player.Wait(.6);
        var window = Character_CardDetail.SelectIDInfo.inst!.m_Property;
        Assert.Equal((101, card.name), (window.openMode, Character_CardDetail.SelectIDInfo.cname));
        Player.Press(Key.Escape);
        Player.Wait(1);
        // openMode is back at 0, while CheckSC shows that the same key press did not leave the
        // list.
        Assert.Equal((0, true), (window.openMode, List.CheckSC()));
    }

    [Fact]
    public void Cards_go_into_the_depot_and_come_out_again()
    {
        OpenList(LM_DEPOTIN);
        // Noted before anything moves; the counts and the level at the end are compared with
        // these.
        int held = OwnedCards.CountHeld(false), level = CardOf(Akari).Level;
        // The first of the three cards is in a member's deck and is refused, so the message speaks
        // of two.
        TapCards(Team.m_TeamMembers[0].CardOrDefault, Akari, NagiRare);
        Player.Tap("button_ok");
        Player.TapWhenReady("AskStore/button_yes");
        Player.TapWhenReady("DepotPicker/000");
        Assert.Contains("倉庫1にカードを\n2枚入庫しました。", AwaitDialog());
        Player.Press(Key.Escape);
        Answer(1);
        Assert.Null(List.m_skillRoot!.m_id);
        Assert.Null(Saved(Akari));
        Assert.Equal($"{held - 2}", List.m_hascard.Text);

        Player.TapWhenReady("button_todepot");
        Player.TapWhenReady("DepotPicker/000");
        AwaitList();
        Assert.Equal(2, List.lstCards.Count);
        // Finds the card in the depot by its name rather than by the ID it had in the box.
        TapCards(List.lstCards.Single(card => card.name == CardOf(Akari).name).ID);
        Player.Tap("button_ok");
        Player.TapWhenReady("AskTakeOut/button_yes");
        Assert.Contains("倉庫1からカードを\n1枚出庫しました。", AwaitDialog());
        Answer(1);
        Assert.Single(List.lstCards);

        Player.TapWhenReady("button_todeck");
        AwaitList();
        // Two cards went in and one came out, hence held - 1. The returned card is expected as the
        // last main card in the list, with its level unchanged.
        Assert.Equal((LM_DEPOTIN, held - 1, level), (s_ListMode, OwnedCards.CountHeld(false), Team.m_MemberCardList.Last(OwnedCards.IsMainCard).Level));
        Player.Press(Key.Escape);
        AwaitScene(Character_Top.Scene);
    }

    [Fact]
    public void A_full_depot_refuses_the_cards_and_they_stay_ticked()
    {
        // Leaves room for one card while two are ticked. The depot takes none of them instead of
        // the one that would fit.
        ParamWatcher.settings["depot_card_count"] = 1;
        OpenList(LM_DEPOTIN);
        TapCards(Akari, NagiRare);
        Player.Tap("button_ok");
        Player.TapWhenReady("AskStore/button_yes");
        Player.TapWhenReady("DepotPicker/000");
        Assert.Contains("倉庫の空きが不足しています。", AwaitDialog());
        Answer(1);
        Assert.Equal(2, List.selectCount);
        Assert.NotNull(Saved(Akari));
    }

    [Fact]
    public void Cancelling_the_depot_picker_leaves_the_list()
    {
        // Started as a task because the picker comes before the list; cancelling it leads to the
        // top screen in depot mode.
        Team.StartTask(CardRooms.OpenList(LM_DEPOTOUT));
        Player.TapWhenReady("button_cancel");
        AwaitScene(Character_Top.Scene);
        Assert.Equal(Character_Top.CharacterTopMode.CTM_DEPOT, Character_Top.s_CharacterTopMode);
    }

    [Theory]
    [InlineData(Card_Collection.CardCollectionMode.CCM_PERSONA_COLLECTION)]
    [InlineData(Card_Collection.CardCollectionMode.CCM_SUBPERSONA_COLLECTION)]
    public void A_book_shows_its_cards_fully_grown_and_takes_the_list_along_when_it_is_left(Card_Collection.CardCollectionMode book)
    {
        CardRooms.OpenBook(book);
        AwaitList();
        Assert.Equal(List.mCardCollectionScr!.OwnAllCnt(), List.lstCards.Count);
        // Sub cards are shown at level 20, others at m_lvMax plus ten levels for each limit break:
        // a maximum of 50 with 4 breaks gives 90.
        Assert.All(List.lstCards, card => Assert.Equal(card.isSUB ? 20 : card.m_pi!.m_lvMax + 10 * card.m_pi.m_limitbreak, card.Level));
        Player.Wait(.5);
        Player.Press(Key.Escape);
        AwaitScene("MenuTop2");
        // Leaving the book destroys the list rather than hiding it.
        Assert.False(List);
    }

    [Fact]
    public void The_pickers_answer_their_openers_though_a_card_list_is_waiting()
    {
        // A hidden list is loaded on purpose. The pickers below must answer the screen that opened
        // them, not this list.
        Team.StartTask(LoadHidden());
        var items = Listen(nameof(Ranking));
        var finalCheck = Listen(nameof(Mission_FinalCheck));
        CardSort.s_CardSortMode = CardSort.CharaSelectMode.CM_TACTICS;
        CardSort.Open();
        TapKey<sortbutton_root>("Manual");
        Assert.Equal(("chosen", "manual"), (finalCheck.Single(), Settings.GetString(CardSort.TacticsKey)));

        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_GIFT;
        Scenes.LoadAdditive(CardFilter.Scene);
        TapKey<filterbutton_root>("riku");
        // The gift filter reports to its opener and shows the person's name; another person's id
        // does not pass it.
        Assert.Equal(("chosen", ParamWatcher.GetName("riku")), (items.Single(), CardSort.refinementNameReset()));
        Assert.False(CardSort.refinementItem("nagi", null));

        string? called = null;
        CommuSelCtrl3.hsDisables = ["nagi"];
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_COMMUCALL;
        // This opener is answered through a callback that gets the id, not through a message.
        CardFilter.s_retAct = (_, id) => called = id;
        Scenes.LoadAdditive(CardFilter.Scene);
        TapKey<filterbutton_root>("nagi");
        TapKey<filterbutton_root>("toma");
        Assert.Equal("toma", called);
    }

    /// <summary>
    /// Ticks the people on the tab that opens first and the rarity on its own tab. Escape closes
    /// the window and the choice holds; the list is awaited because it is built anew.
    /// </summary>
    void Filter(string[] people, string rarity)
    {
        Player.Tap("button_filter");
        foreach (string person in people)
            TapKey<filterbutton_root>(person);
        Player.TapWhenReady("tab_rarity");
        TapKey<filterbutton_root>(rarity);
        Player.Press(Key.Escape);
        Player.Step(2);
        AwaitList();
    }

    /// <summary>
    /// Returns without waiting for the sorted list, so callers that read the list must call
    /// AwaitList themselves.
    /// </summary>
    void ChooseSortKey(string key)
    {
        Player.Tap("button_sort");
        TapKey<sortbutton_root>(key);
    }

    /// <summary>
    /// Waits for the key first, since the window may still be opening. Single then throws if two
    /// buttons carry the same value, so a doubled key does not go unnoticed.
    /// </summary>
    void TapKey<T>(string key) where T : sortbutton_root
    {
        Player.StepUntil(() => SceneObject.All<T>().Exists(button => button.m_value == key), 5, $"the key {key}");
        Player.TapWhenReady(SceneObject.All<T>().Single(button => button.m_value == key).Owner);
        Player.Step(2);
    }
}

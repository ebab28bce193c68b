using System.Numerics;
using GlassTide.Gallery;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide.Tests;

public class DeckEditorTests : PartyTest
{
    static readonly Vector2 Up = new(0, 160);

    static TeamInfo Team => TeamInfo.s_inst!;

    static List<chararoot> Deck => [.. Cells.Skip(Team.DeckNo * 4).Take(4)];

    static string[] Members => [.. Deck.Select(cell => cell.m_pInfo.pname)];

    [Fact]
    public void Members_are_dragged_off_put_in_and_swapped_but_the_leader_stays()
    {
        OpenParty(LM_DECK_FIRST);
        string[] before = Members;
        DragOff(0);
        DragOff(1);
        Assert.Equal([before[0], "", before[2], before[3]], Members);

        Player.Tap(Deck[1].icon.Owner);
        AwaitList();
        Assert.True(Character(before[0]).isGray);
        TapFace(Character(before[1]));
        AwaitList();
        Assert.Equal(before, Members);

        TapFace(Deck[0]);
        AwaitList();
        Player.Tap("arrowR");
        AwaitList();
        TapFace(Character(before[2]));
        AwaitList();
        string[] swapped = [before[2], before[1], before[0], before[3]];
        Assert.Equal(swapped, Members);
        Player.Press(Key.Escape);
        AwaitScene(Outside);
        Assert.Equal(swapped.Where(id => id != ""), Saved(Owned["decks"]![0]));
    }

    [Fact]
    public void Arrows_and_wheel_change_the_deck_and_auto_set_fills_it()
    {
        var list = OpenParty(LM_DECK_FIRST);
        Assert.False(list.m_arrowLeft.Active);
        Player.Tap("arrowR");
        AwaitList();
        Player.Wheel(Deck[1].icon.Owner.Name, -1);
        AwaitList();
        Assert.Equal("3", list.m_decknumber.m_deckNo.Text);
        Player.Tap("button_auto");
        AwaitList();
        string[] best = [.. Team.membersList.Take(4).Select(ranked => ranked.pname)];
        Assert.Equal(best, Members);
        Assert.All(Deck, cell => Assert.True(cell.Owner.LocalPosition.Y == 0 && cell.m_cardBase.m_base.Texture != null));
        Player.Press(Key.Escape);
        AwaitScene(Outside);
        Assert.Equal(best, Saved(Owned["decks"]![2]));
    }

    [Fact]
    public void The_card_list_changes_the_card_of_a_cell()
    {
        CardRooms.GiveSamples(60);
        OpenParty(LM_DECK_FIRST);
        var leader = Deck[0];
        string before = leader.m_pInfo.cID;
        Player.Tap(leader.m_cardEmpty.Owner);
        Player.Wait(2);
        Player.Wheel("Row/View", -1);
        Player.Wait(1);
        Player.TapAt(new(568, 330));
        Player.TapWhenReady("Character_CardSelect/button_ok");
        AwaitList();
        Assert.NotEqual(before, leader.m_pInfo.cID);
        Assert.Equal(Team.m_TeamMembers[leader.m_allDataIndex].MemberCards[0].ID, leader.m_pInfo.cID);
    }

    [Fact]
    public void The_shortcut_menu_leads_away_from_the_card_list_over_the_decks()
    {
        OpenParty(LM_DECK_FIRST);
        Player.Tap(Deck[0].m_cardEmpty.Owner);
        Player.StepUntil(() => Character_CardSelect.s_inst!.CheckSC(), 5, "that the card list is open");
        Character_CardSelect.s_inst!.NotifySC();
        AwaitScene(Character_TopDumy.Scene);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_window_that_closes_saves_the_decks_or_leaves_them_whole_on_a_full_disk(bool isFull)
    {
        OpenParty(LM_DECK_FIRST);
        string before = File.ReadAllText(SavePath);
        DragOff(1);
        string[] members = [.. Members.Where(id => id != "")];
        TapFace(Deck[1]);
        AwaitList();
        if (isFull)
            WhileBlocked("savedata.data", CloseWindow);
        else
            CloseWindow();
        Assert.Equal(isFull, File.ReadAllText(SavePath) == before);
        Assert.Equal(!isFull, Saved(Owned["decks"]![0]).SequenceEqual(members));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_home_deck_is_saved_with_its_switch(bool closesWindow)
    {
        OpenParty(LM_HOME_DECK_FIRST);
        TapFace(Deck[0]);
        AwaitList();
        TapFace(Cells[2]);
        AwaitList();
        string[] members = [.. Members.Where(id => id != "")];
        Assert.Equal(ParamWatcher.mst_chara_array.ElementAt(2).mst_chara_id, members[0]);
        Player.Tap("button_on");
        if (closesWindow)
            CloseWindow();
        else
        {
            Player.Press(Key.Escape);
            AwaitScene("MenuTop2");
        }
        var menu = LocalSave.Read()["mainmenu"]!;
        Assert.Equal(1, menu.GetLong("homedeck_setting"));
        Assert.Equal(members, Saved(menu["homedeck"]!));
    }

    [Fact]
    public void A_team_is_made_sent_on_a_tour_and_welcomed_back()
    {
        var now = Clock.UtcNow;
        Clock.Calendar = () => now;
        OpenList(Mission_Top2.ListMode.LM_TOUR).OnClickToTourDeck();
        AwaitList();
        Player.Tap("button_auto");
        AwaitList();
        DragOff(0);
        string[] members = Members;
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
        TapOnBanner("tour1");
        Await<Mission_FinalCheck>();
        Player.Tap("button_go");
        Await<Mission_Top2>();

        now += TimeSpan.FromMinutes(4);
        OpenList(Mission_Top2.ListMode.LM_TOUR);
        TapOnBanner("tour1", "button_collect");
        AwaitList();
        Assert.Equal(members, Members);
        for (int tries = 0; tries < 20 && !List.m_ScreenTouch.Active; tries++)
        {
            Player.Wait(1);
            if (SceneObject.Find("ok"))
                Player.TapWhenReady("ok");
        }
        Assert.Equal(("+100", false), (Deck[1].m_expget.Text, GuideWin.s_inst!.winCharCam!.Enabled));
        Player.Tap("button_screen");
        Await<Mission_Top2>();
    }

    [Fact]
    public void The_reply_of_another_screen_does_not_erase_the_decks()
    {
        string[] before = Saved(Owned["decks"]![0]);
        TeamInfo.jsontext = Ask(Service.friendrequestlist()).ToText();
        OpenParty(LM_TOUR_DECK_FIRST);
        Player.Press(Key.Escape);
        AwaitScene(Outside);
        Assert.Equal(before, Saved(Owned["decks"]![0]));
    }

    [Fact]
    public void A_long_press_opens_the_detail_of_face_or_card_and_the_back_key_closes_only_that()
    {
        OpenParty(LM_DECK_FIRST);
        string[] before = Members;
        Hold(Deck[1].icon.Owner);
        Assert.Equal((true, before[1]), (SceneObject.Find(nameof(Character_CharaDetail2)) != null, Character_CharaDetail2.SelectIDInfo.pname));
        Player.Press(Key.Escape);
        Player.Wait(1);
        Hold(Deck[2].m_cardEmpty.Owner);
        Assert.Equal((true, Deck[2].m_pInfo.cname), (CardDetailLink.IsOpen, Character_CardDetail.SelectIDInfo.cname));
        Player.Press(Key.Escape);
        Player.Wait(1);
        DragOff(3);
        Assert.Equal([before[0], before[1], before[2], ""], Members);
    }

    [Fact]
    public void A_card_in_the_costume_slot_changes_both_figures_and_the_face_until_it_is_taken_out()
    {
        CardRooms.Give(["ps_nagi05"]);
        OpenParty(LM_DECK_FIRST);
        Assert.Equal("CH_nagi02 SD_nagi02 CharaFace_nagi02_cell", TapNewCard());
        Assert.Equal("CH_nagi01 SD_nagi01 CharaFace_nagi_cell", TapNewCard());

        string TapNewCard()
        {
            Hold(Deck[0].icon.Owner);
            Player.Tap("slot_costume");
            Player.Wait(2);
            new Steps(Player, savePicture: null, picture: null).TapCard("ps_nagi05");
            Player.TapWhenReady("Character_CardSelect/button_ok");
            Player.Wait(2);
            var detail = SceneObject.Find(nameof(Character_CharaDetail2))!.Get<Character_CharaDetail2>()!;
            string figures = $"{detail.m_CharaPostion.Children.Single().Name} {detail.SmallModel.m_Chara2DPostion.Children.Single().Name}";
            Player.Press(Key.Escape);
            Player.Wait(1);
            return $"{figures} {Deck[0].icon.Texture!.Name}";
        }
    }

    [Fact]
    public void A_helper_is_seen_in_the_deck_as_soon_as_a_card_carries_it()
    {
        OpenParty(LM_DECK_FIRST);
        Hold(Deck[0].m_cardEmpty.Owner);
        Player.Tap("button_subcards");
        Player.Wait(2);
        Player.Tap("slot1");
        Player.Wait(2);
        new Steps(Player, savePicture: null, picture: null).TapCard("sp_tegami02");
        Player.TapWhenReady("Character_CardSelect/button_ok");
        Player.Wait(2);
        Assert.Equal("", ShownIn(Deck[0].Helpers));
        Player.Press(Key.Escape);
        Player.Wait(2);
        Assert.Equal("CharaFace_sc_tegami", ShownIn(Deck[0].Helpers));
    }

    [Fact]
    public void A_save_that_wears_a_card_which_is_gone_opens_and_forgets_it()
    {
        Assert.True(LocalSave.Change(owned => EndPoints.pick_deck_chara("nagi", owned["charas"])!["boosters"] =
            Json.Parse("""[{ "position": "costume", "persona_id": "ffff", "mst_persona_id": "ps_gone" }]""")));
        OpenParty(LM_DECK_FIRST);
        Assert.Equal("CharaFace_nagi_cell", Deck[0].icon.Texture!.Name);
        Player.Press(Key.Escape);
        AwaitScene(Outside);
        Assert.Equal(0, EndPoints.pick_deck_chara("nagi", Owned["charas"])!["boosters"]!.Count);
    }

    [Theory]
    [InlineData(LM_SUPPORT, 1)]
    [InlineData(LM_DECK_FIRST, 2)]
    [InlineData(LM_TOUR_DECK_FIRST, 3)]
    [InlineData(LM_HOME_DECK_FIRST, 4)]
    [InlineData(LM_FRIENDREQUEST, 5)]
    public void Wild_input_leaves_the_list_able_to_return(Mission_SupportSelect2.ListMode mode, int seed)
    {
        Mission_Top2.s_selectQuest = "q1_1";
        var monkey = new Monkey(seed, World.Step);
        for (int round = 0; round < 3; round++)
        {
            OpenParty(mode);
            monkey.Rage(6);
            monkey.LeadOut(static () => SceneObject.Find("Beyond"), onwards: "Button1");
        }
    }

    static chararoot Character(string id) => Cells.Single(cell => cell.m_pInfo.pname == id);

    static string[] Saved(Json deck) => [.. deck["charas"]!.Items.OrderBy(chara => chara.GetLong("position")).Select(chara => chara.GetText("mst_chara_id"))];

    void Hold(SceneObject part)
    {
        var place = Player.PlaceOf(part);
        Input.PushMove(place);
        Input.PushDown(place);
        Player.Wait(.7);
        Input.PushUp(place);
        Player.Wait(2);
    }

    void DragOff(int slot)
    {
        Player.Drag(Player.PlaceOf(Deck[slot].icon.Owner), Up);
        AwaitList();
    }
}

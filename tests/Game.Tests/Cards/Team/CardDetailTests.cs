/*
 * Opens the card detail from the list or as a scene of its own and checks what it shows and how it
 * closes, with two tables for the level limits beside that. A detail loaded directly takes its
 * card from static fields, which must be set before the scene is loaded.
 */
using static GlassTide.Character_CardDetail;

namespace GlassTide.Tests;

public class CardDetailTests : TeamMenuTest
{
    [Fact]
    public void A_long_press_shows_the_card_and_the_back_key_closes_one_thing_at_a_time()
    {
        OpenMenu(tab: Character_Top.selectTabNo.Sub);
        Player.Tap("button_subcards");
        Player.Wait(1);
        AwaitList();
        var card = KindOf("ps_nagi04");
        Hold(Centre(card.ID).m_empty.Owner);
        // Index 0 holds the view for main cards and index 1 the one for sub cards.
        var view = AwaitDetail().m_objs[0];
        Assert.Equal(($"{card.Level}", $"{card.MaxLevel}", "薄明の一突き", "暁硝子"),
            (view.m_cardLv.Text, view.m_cardLvMax.Text, view.Normal!.Title.Text, view.Special.Title.Text));
        Assert.True(view.m_Card.m_base.Texture != null && view.Special.Figure.Active);

        Player.Tap("button_property");
        Player.Wait(.6);
        // The first press closes the trait window. The second, further down, ends the zoom and
        // leaves the detail open, and only the third closes the detail.
        Back();
        Player.Tap("LargeCard");
        Player.Wait(.6);
        Player.Tap("button_voice");
        Assert.True(view.IsZoomed);
        Back();
        Assert.True(CardDetailLink.IsOpen && !view.IsZoomed);
        Back();
        Assert.True(List.CheckSC() && !CardDetailLink.IsOpen);

        Hold(Centre(KindOf("ps_toma02").ID).m_empty.Owner); // its special only helps, and has no attack to show
        Assert.False(AwaitDetail().m_objs[0].Special.Figure.Active);
        JumpHome();
    }

    [Fact]
    public void The_passive_window_closes_again()
    {
        // The passive is written into the card's master data first, since the detail reads it
        // while it loads.
        ParamWatcher.mst_persona_array["ps_nagi04"]!.mst_passive_id = "pv_canopy";
        OpenMenu();
        s_CardDetailMode = CardDetailMode.CM_BASE;
        s_DisableTutorial = true;
        SelectIDInfo.cname = "ps_nagi04";
        SelectIDInfo.clv = 1;
        Scenes.LoadAdditive(Character_CardDetail.Scene);
        var detail = AwaitDetail();
        Player.Tap("button_passive");
        Player.Wait(.6);
        Assert.Equal("雨よけ", detail.m_Passive.m_propertys[0].m_title.Text);
        Player.Tap("PassiveWindow/button_close");
        Player.Wait(.6);
        Assert.True(detail.CheckSC());
    }

    [Theory]
    [InlineData(CardDetailMode.CM_BASE, "ps_nagi04", "MainView")]
    [InlineData(CardDetailMode.CM_SUB_BASE, "sp_kai01", "SubView")]
    [InlineData(CardDetailMode.CM_BASE, "nobody", "MainView")]
    public void A_copy_of_its_own_goes_when_it_is_closed_and_leaves_the_waiting_one_alone(CardDetailMode mode, string card, string view)
    {
        OpenMenu();
        // The menu already has a detail waiting, and SelectIDInfo points to it. Closing the second
        // one must neither destroy it nor replace it there.
        var waiting = SelectIDInfo.inst;
        s_CardDetailMode = mode;
        s_DisableTutorial = true;
        SelectIDInfo.cname = card;
        SelectIDInfo.clv = 1;
        Scenes.LoadAdditive(Character_CardDetail.Scene);
        var copy = AwaitDetail();
        if (view == "SubView")
            Assert.Equal("カイ爺", copy.m_objs[1].m_SubName!.Text);
        Player.Tap($"{view}/button_back");
        Player.Step(2);
        // A destroyed object counts as false, so this asks for a copy that is gone and a waiting
        // one that lives.
        Assert.True(!copy && waiting && SelectIDInfo.inst == waiting);
    }

    /// <summary>
    /// In these rows the result is the full ten at or below the level: 57 gives 50 and 63 gives 60.
    /// </summary>
    [Theory]
    [InlineData(57, 50)]
    [InlineData(60, 60)]
    [InlineData(63, 60)]
    public void A_deck_cards_maximum_follows_from_its_level(int level, int max) => Assert.Equal(max, CardFacts.MaxLevelAt(level, 50));

    /// <summary>
    /// The array holds the bounds of the steps. Level 25 lies between 20 and 30 and gives 30; level
    /// 35 is past the last bound and stays at 30.
    /// </summary>
    [Theory]
    [InlineData(1, 10)]
    [InlineData(25, 30)]
    [InlineData(35, 30)]
    public void A_traits_cap_is_the_end_of_its_step(int level, int cap) => Assert.Equal(cap, CardFacts.TraitCap([1, 10, 20, 30], level));

    /// <summary>
    /// The pause lets one thing finish closing, so that the next press reaches what lies beneath
    /// it.
    /// </summary>
    void Back()
    {
        Player.Press(Key.Escape);
        Player.Wait(.6);
    }
}

/*
 * Drives the character detail, reached through the menu or loaded as a scene of its own. The main
 * test fills a booster slot through the card list and leaves by a different way in each row, then
 * loads the decks again to prove that the boost was saved. The others cover the stats panel, the
 * heart gauge and a character that cannot be edited.
 */
using static GlassTide.Character_CharaDetail2;

namespace GlassTide.Tests;

public class CharaDetailTests : TeamMenuTest
{
    [Theory]
    [InlineData("back key")]
    [InlineData("shortcut")]
    [InlineData("window")]
    [InlineData("window, from the list of characters")]
    public void A_booster_raises_the_boost_and_is_saved_on_every_way_out(string way)
    {
        OpenMenu();
        Team.StartTask(CharacterPicker.EditCad("nagi"));
        var detail = AwaitCharacter();
        Assert.Equal(("CH_nagi01", "SD_nagi01"), (detail.m_CharaPostion.Children.Single().Name, detail.SmallModel.m_Chara2DPostion.Children.Single().Name));
        ChooseSlot("slot_hp2");
        // Leaving the list with Escape chooses nothing, so the boost must still be zero.
        Player.Press(Key.Escape);
        Assert.Equal("0", AwaitCharacter().m_boosterPowerLabel.Text);

        ChooseSlot("slot_hp2");
        TapCards(NagiRare);
        Player.TapWhenReady("button_ok");
        AwaitCharacter();
        // Taken from memory while the detail is open; it is the value that the reloaded decks have
        // to reproduce at the end.
        int boost = BoosterDeck.GetBoostHP("nagi");
        Assert.True(boost > 0);
        Assert.Equal(($"{boost}", CardOf(NagiRare).name), (detail.m_boosterPowerLabel.Text, detail.m_boosters[2].m_card.m_mst_persona_id));
        if (way == "shortcut")
            JumpHome();
        else if (way == "window")
            CloseWindow();
        else
        {
            // The first Escape leaves the detail. For "back key" a second one returns to the menu,
            // while the last row closes the window after the first.
            Player.Press(Key.Escape);
            Player.Wait(2);
            if (way == "back key")
            {
                Player.Press(Key.Escape);
                AwaitMenu();
            }
            else
                CloseWindow();
        }
        // Replaces the decks in memory by what the service reads, so a boost that was never saved
        // would be missing here.
        BoosterDeck.SetData(Ask(Service.deckload(0)));
        Assert.Equal(boost, BoosterDeck.GetBoostHP("nagi"));
    }

    [Fact]
    public void The_back_key_closes_the_stats_panel_first()
    {
        OpenMenu();
        Team.StartTask(CharacterPicker.EditCad("nagi"));
        var detail = AwaitCharacter();
        Player.Tap("button_stats");
        Player.Wait(.6);
        Assert.Equal(detail.m_hp.Text, detail.m_charaStateHP.Text);
        Player.Press(Key.Escape);
        // Getting the same instance shows that the key closed the panel and not the detail.
        Assert.Same(detail, AwaitCharacter());
        Assert.False(detail.m_charaStateBack.Active);
    }

    [Fact]
    public void A_full_heart_shows_its_bonuses()
    {
        // The assertion makes sure that the change was written before the menu opens; otherwise
        // the gauge would be tested with the old value.
        Assert.True(LocalSave.Change(owned => EndPoints.pick_deck_chara("nagi", owned["charas"])!["dp"] = 100));
        OpenMenu();
        Team.StartTask(CharacterPicker.EditCad("nagi"));
        var gauge = AwaitCharacter().m_dereMode;
        Assert.Equal(("100", 1, true), (gauge.m_attackdere.Text, gauge.m_dereMark.Fill, gauge.m_Speed!.Enabled));
    }

    [Theory]
    [InlineData(Mode.Etc, "ps_riku03")]
    [InlineData(Mode.HomeDeck, "ps_riku03")]
    [InlineData(Mode.Etc, "nobody")]
    public void What_cannot_be_edited_can_be_left(Mode mode, string card)
    {
        OpenMenu();
        // The detail takes its character from these static fields, so they have to be set before
        // the scene loads.
        SelectIDInfo.mode = mode;
        SelectIDInfo.pID = 7;
        SelectIDInfo.pname = "riku";
        SelectIDInfo.cname = card;
        SelectIDInfo.plv = 1;
        Scenes.LoadAdditive(Character_CharaDetail2.Scene);
        var detail = AwaitCharacter();
        Assert.Equal(mode == Mode.HomeDeck, detail.m_HomeCard.m_base.Texture != null);
        // Calls the handler directly, because the slot must refuse even a click that gets through;
        // the list staying hidden proves it.
        detail.OnClickBoosterCard_HP1();
        Player.Wait(1);
        Assert.False(List.IsShown);
        Player.Tap("Character_CharaDetail2/button_back");
        Player.Step(2);
        Assert.False(detail);
    }

    /// <summary>
    /// Waits until one uncovered detail is ready, then a little longer, and looks it up afresh for
    /// the caller.
    /// </summary>
    Character_CharaDetail2 AwaitCharacter()
    {
        AwaitUncovered(() => SceneObject.All<Character_CharaDetail2>() is [var detail] && detail.CheckSC(), "the character detail");
        Player.Wait(.6);
        return SceneObject.All<Character_CharaDetail2>().Single();
    }

    void ChooseSlot(string slot)
    {
        Player.Tap(slot);
        Player.StepUntil(() => List.IsShown);
        AwaitList();
        Player.Wait(.6);
    }
}

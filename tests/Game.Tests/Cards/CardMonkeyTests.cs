/*
 * Lets a monkey play at random on one card screen per row and checks after each round that nothing
 * has complained. Open turns the row's name into a mode and brings the screen up, at the start and
 * again whenever the list is gone or its camera is off. At the end the cards in memory are
 * compared with those in the save.
 */
using GlassTide.Gallery;
using static GlassTide.Character_CardSelect;

namespace GlassTide.Tests;

/// <summary>The monkey plays every card screen; whenever it has left one, that is opened again.</summary>
public sealed class CardMonkeyTests : CardTest
{
    /// <summary>
    /// The modes belong to four different enums, so the rows carry names and Open finds the enum.
    /// </summary>
    [Theory]
    [InlineData("LM_NORMAL")]
    [InlineData("LM_FROMCHARALIST")]
    [InlineData("LM_HOMENORMAL")]
    [InlineData("LM_FROMHOMECHARALIST")]
    [InlineData("LM_BOOSTERDECK")]
    [InlineData("LM_DEPOTIN")]
    [InlineData("CPM_POWERUP")]
    [InlineData("CPM_TOKUSEIUP")]
    [InlineData("CPM_SUB_POWERUP")]
    [InlineData("CSM_SALE")]
    [InlineData("CSM_EXCHANGE")]
    [InlineData("CSM_SUB_EXCHANGE")]
    [InlineData("CCM_PERSONA_COLLECTION")]
    [InlineData("CCM_SUBPERSONA_COLLECTION")]
    public void Nothing_breaks_and_the_list_agrees_with_the_save(string mode)
    {
        // The shortcut menu leads to screens that have tests of their own.
        ShortCutCtrl.SetActive(false);
        // The first argument depends on the name alone, for example 9 for LM_NORMAL, so it is the
        // same in each run. The monkey spares the back button.
        var monkey = new Monkey(mode.Length, seconds => Step(1, seconds)) { Spares = static item => item.Name == "button_back" };
        for (int round = 0; round < 40; round++)
        {
            if (!List || !List.GuiCam.Enabled)
                Open(mode);
            monkey.Rage(3);
            Player.Wait(1);
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
        }
        Player.Wait(2);
        // Compared only while the team's cards are loaded and the list is not showing a depot.
        // Both sides are sorted, as sorting on the screen changes the order in memory.
        if (Team.isInitMemberCards && !List.mCardDepotManager.isDepotOutToDeck)
            Assert.Equal(Owned["personas"]!.Items.Select(card => card.GetText("persona_id")).Order(),
                Team.m_MemberCardList.Where(OwnedCards.IsMainCard).Select(card => card.ID).Order());
    }

    /// <summary>
    /// Tries the enums in turn. A name that fits none of them reaches Enum.Parse, which throws, so
    /// a misspelt row fails instead of playing the wrong screen.
    /// </summary>
    void Open(string mode)
    {
        if (Enum.TryParse(mode, out ListMode list))
            OpenList(list);
        else if (Enum.TryParse(mode, out CharacterCardPowUpGUI.CardPowUpMode powerUp))
            CardRooms.OpenPowerUp(powerUp);
        else if (Enum.TryParse(mode, out CharacterCardSale.CardSaleMode sale))
        {
            Settings.SetInt(CharacterCardSale.ModeKey, (int)sale);
            CardRooms.OpenSale(sale);
        }
        else
            CardRooms.OpenBook(Enum.Parse<Card_Collection.CardCollectionMode>(mode));
        Player.Step(2);
        AwaitList();
    }
}

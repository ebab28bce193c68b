/*
 * Lets a monkey tap around in the team menu from four starting points and then demands a way home.
 * One monkey plays six rounds per start; each opens the start afresh, rages, leads out and checks
 * the complaints. What a round leaves behind, such as a card filter, is met by the next one, so
 * Open has to cope with it.
 */
using static GlassTide.Character_Top;

namespace GlassTide.Tests;

/// <summary>The monkey plays the team menu and its overlays; afterwards the back key must lead out of wherever it has got to.</summary>
public sealed class TeamMonkeyTests : TeamMenuTest
{
    [Theory]
    [InlineData("menu")]
    [InlineData("depot")]
    [InlineData("character")]
    [InlineData("sub cards")]
    public void Nothing_breaks_and_the_way_out_stays_open(string start)
    {
        ShortCutCtrl.SetActive(false);
        // The number comes from the length of the start's name, 4 for "menu" and 9 for
        // "character", so it is the same in every run.
        var monkey = new Monkey(start.Length, seconds => Step(1, seconds)) { Spares = static item => item.Name is "button_back" or "button_cp" };
        for (int round = 0; round < 6; round++)
        {
            Open(start);
            monkey.Rage(12);
            monkey.LeadOut(static () => IsOpen(MyPageV2Kicker.Scene), onwards: "skip");
            // The diary is part of the message, so a failure shows what the monkey had done.
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
        }
    }

    void Open(string start)
    {
        OpenMenu(start == "depot" ? CharacterTopMode.CTM_DEPOT : CharacterTopMode.CTM_DECK, start == "sub cards" ? selectTabNo.Sub : selectTabNo.Main);
        if (start == "character")
            Team.StartTask(CharacterPicker.EditCad("nagi"));
        if (start == "sub cards")
        {
            Player.Tap("button_subcards");
            Player.Wait(1);
            AwaitList();
            // A filter left from an earlier round could hide Nagi, who is tapped next.
            if (CardFilter.s_inst!.isRefinementNames())
                ResetFilter();
            TapCards(Nagi);
            Player.TapWhenReady("button_ok");
        }
        Player.Wait(2);
    }

    /// <summary>What the last monkey has selected there is remembered.</summary>
    void ResetFilter()
    {
        Player.Tap("button_filter");
        Player.TapWhenReady("button_reset");
        Player.Press(Key.Escape);
        Player.Step(2);
        AwaitList();
    }
}

/*
 * Takes the focus from the window, or closes it, at chosen phases of a battle and checks that the
 * fight pauses or that its outcome still reaches the server's state. A test hands over or starts a
 * fight, plays to the wanted moment, and then looks at the pause dialog or reads the saved state.
 * StrikeTheLastBlow brings a fight to the point where it is decided but not yet wound up.
 */
using static GlassTide.BattleCtrl2;

namespace GlassTide.Tests;

/// <summary>The player turns to another window, or closes this one.</summary>
public class AwayTests : BattleTest
{
    /// <summary>Their special hits all enemies, alone and at the end of a chain.</summary>
    public AwayTests() => Battle.Cards = ["ps_sorane03", "ps_sorane03", "ps_sorane03", "ps_sorane03"];

    static BattleUI2 Hud => BattleUI2.s_inst!;

    [Theory]
    [InlineData("q1_1", ProcPhase.None)] // the scene of the battle is not there yet
    [InlineData("q1_1", ProcPhase.Intro_StartWait)]
    [InlineData("r2", ProcPhase.None)]
    [InlineData("duel", ProcPhase.None)]
    public void A_fight_that_begins_behind_another_window_waits_in_its_pause_dialog(string stage, ProcPhase leavesIn)
    {
        // The focus is lost before the fight has begun, and the battle must still load and reach
        // its phase Battle without it.
        Battle.HandOver(stage, Gallery.BattlePlayer.WithoutTalks);
        Battle.PlayUntil(leavesIn);
        Input.PushFocus(false);
        Battle.PlayUntil(ProcPhase.Battle);
        Player.Wait(3);
        Assert.True(Hud.IsPauseDialogOpening());
        // Full hp on both sides after three seconds shows that nobody acted behind the dialog.
        Assert.All(Controller.Fighters, unit => Assert.Equal(unit.hpmax, unit.hp));
        Input.PushFocus(true);
        Player.Wait(1);
        Player.TapWhenReady("resume");
        Player.Wait(1);
        Assert.False(Hud.IsPauseDialogOpening() || IsPause());
    }

    [Theory]
    [InlineData("q1_1")]
    [InlineData("r2")]
    public void Only_a_fight_that_still_goes_on_is_paused(string stage)
    {
        // The quest keeps two waves, so that there is a next one for the pause to open in. The
        // raid has only one, after which no pause is expected.
        StartFight(stage, StrongDecks, FirstWaves(stage == "q1_1" ? 2 : 1));
        StrikeTheLastBlow(chain: 1);
        Input.PushFocus(false);
        // Waiting for whichever comes first lets the next line tell that the wave ended without a
        // pause.
        Player.StepUntil(() => Controller.m_stageResult != Result.None || Hud.IsPauseDialogOpening(), 30, "the end of the wave");
        Assert.False(Hud.IsPauseDialogOpening());
        if (stage == "q1_1")
            Player.StepUntil(Hud.IsPauseDialogOpening, 30, "the pause in the next wave");
    }

    [Theory]
    [InlineData("q1_1", 1)]
    [InlineData("q1_1", 4)]
    [InlineData("r2", 1)]
    [InlineData("t5", 1)]
    public void A_win_by_a_special_counts_even_if_the_window_closes_while_it_is_shown(string stage, int chain)
    {
        StartFight(stage, StrongDecks, FirstWaves(1));
        StrikeTheLastBlow(chain);
        CloseWindow();
        Assert.Equal(1, SaveCommit.ReadServerState()["battles"]?.GetLong("wins"));
    }

    [Theory]
    [InlineData(ProcPhase.None)] // the last one is falling
    [InlineData(ProcPhase.StageResult_Lose)]
    [InlineData(ProcPhase.StageResult_RetrySelect_Wait)]
    public void Closing_the_window_declines_to_continue_so_the_damage_to_a_raid_boss_counts(ProcPhase closesIn)
    {
        StartFight("r2", StrongEnemies);
        // The boss loses a known amount at the start and the party does not attack, so the saved
        // damage must be at least 5000. A missing record reads as 0 and fails.
        Controller.AddRaidHP(-5000);
        Battle.PlayUntil(closesIn, attacks: false);
        CloseWindow();
        Assert.InRange(SaveCommit.ReadServerState()["raids"]?["r2"]?.GetLong("damage") ?? 0, 5000, 6000);
    }

    /// <summary>Uses a special that decides the fight, and stops as soon as it has begun.</summary>
    void StrikeTheLastBlow(int chain)
    {
        // Adding 1 minus the present value leaves exactly 1: 5000 + (1 - 5000) = 1. The enemies
        // get 1 hp as well, so any hit decides the fight.
        Controller.AddRaidHP(1 - Controller.m_raidHP);
        Array.ForEach(Controller.m_enemy, enemy => enemy.SetHP(1));
        if (chain == 1)
            Battle.Special(1);
        else
            Battle.Chain(chain, endsWithSpecial: true);
        Player.StepUntil(() => Controller.BattleIsUp() || Controller.m_battleMain.IsBattleFinished(), 30, "the last blow");
    }
}

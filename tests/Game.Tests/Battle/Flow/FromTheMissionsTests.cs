/*
 * Goes from the mission list through support and battle back to the list by way of the real
 * screens, with clicks as the only attacks.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The battle between the real screens before and after it.</summary>
public class FromTheMissionsTests() : MissionTest(BattleLoader2.Scene, ADVCtrl.Scene)
{
    [Fact]
    public void A_new_player_who_only_clicks_wins_the_first_quest_and_is_back_at_the_list()
    {
        ChooseFirstQuest();
        PickSupport();
        Player.Tap("button_go");
        var battle = new BattlePlayer(Player);
        battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
        // The snapshot has to exist while the battle runs and to be gone once the list is open
        // again, as the last line checks.
        Assert.True(Settings.Has(CrashWatch.Snapshot));
        battle.PlayUntil(BattleCtrl2.ProcPhase.QuestResult_End);
        Assert.True(BattleCtrl2.s_inst!.m_winFlag);
        battle.FightUntil(() => IsOpen(Mission_Top2.Scene));
        Await<Mission_Top2>();
        Assert.False(Settings.Has(CrashWatch.Snapshot) || SceneLoader.s_inst!.IsLoadingGUIOn());
    }
}

using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>Two quests in a row, for <see cref="HomeFigures"/>: how long the player waits from the hand-off to the first wave.</summary>
static class BattleWay
{
    /// <summary>The most that each may take, as a share of the time from the title to home.</summary>
    public static readonly (string Name, double Goal)[] Quests = [("first quest", 1), ("second quest", .5)];

    /// <summary>Stages without a talk, on different fields.</summary>
    static readonly string[] Stages = ["a1_2", "a1_3"];

    /// <param name="waited">The seconds that the player has waited so far, fades aside.</param>
    public static List<double> Walk(Player player, Func<double> waited)
    {
        var times = new List<double>();
        foreach (string stage in Stages)
        {
            double before = waited();
            BattleInfo2.s_inst!.SetQuestIdFromChapter(new() { m_questId = stage, m_backToSceneName = Mission_Top2.Scene });
            SceneLoader.s_inst!.GoBattleLoad();
            Await(BattleCtrl2.ProcPhase.Intro_StartWait);
            times.Add(waited() - before);
            Await(BattleCtrl2.ProcPhase.Battle);
            BattleCtrl2.s_inst!.BattleEnd(BattleCtrl2.Result.Giveup);
            player.StepUntil(() => SceneObject.All<Mission_Top2>() is [{ CanAct: true }]);
        }
        return times;

        void Await(BattleCtrl2.ProcPhase phase) => player.StepUntil(() => BattleCtrl2.s_inst && BattleCtrl2.s_inst.m_procPhase == phase, 30);
    }
}

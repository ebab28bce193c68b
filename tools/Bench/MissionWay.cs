using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>The way from home through the mission screens, for <see cref="HomeFigures"/>: how long the player waits for each.</summary>
static class MissionWay
{
    public static readonly string[] Screens = ["story list", "quest list", "party list", "final check", "event list"];

    /// <param name="waited">The seconds that the player has waited so far, fades aside.</param>
    public static List<double> Walk(Player player, Func<double> waited)
    {
        var times = new List<double>();
        if (SceneObject.Find(nameof(Webbase)))
            player.TapWhenReady("Webbase/button_back");
        player.Wait(1);
        player.Tap("button_duty");
        Await<Mission_Top2>();
        player.Wait(1);
        player.TapWhenReady("tab_chapters");
        player.TapWhenReady("999998");
        Await<Mission_QuestSelect2>();
        player.Tap("999898");
        Await<Mission_SupportSelect2>();
        player.Tap("000/texture_chara");
        Await<Mission_FinalCheck>();
        SceneLoader.s_inst!.GoEvent_Top();
        Await<Mission_Top2>();
        return times;

        void Await<T>() where T : MenuScreen
        {
            double before = waited();
            player.StepUntil(() => SceneObject.All<T>() is [{ CanAct: true }]);
            times.Add(waited() - before);
            player.Wait(1);
        }
    }
}

using GlassTide.Tests;

namespace GlassTide.Bench;

/// <summary>From home to the talk selection and to the gacha, for <see cref="HomeFigures"/>: how long the player waits for each.</summary>
static class TalkAndDrawWay
{
    public static readonly string[] Screens = ["talk selection", "gacha"];

    /// <param name="waited">The seconds that the player has waited so far, fades aside.</param>
    public static List<double> Walk(Player player, Func<double> waited)
    {
        var times = new List<double>();
        if (SceneObject.Find(nameof(Webbase)))
            player.TapWhenReady("Webbase/button_back");
        // The selection has a cover of its own; it is ready when its page begins to lift that.
        Visit("button_commu", () => SceneObject.All<CommuSelCtrl3>() is [{ adv.fadeCtrl.curGN: TweenGroup.In }]);
        player.Press(Key.Escape);
        player.StepUntil(() => SceneObject.All<MyPageV2>() is [{ IsIdle: true }]);
        Visit("button_gacha", () => SceneObject.All<GachaTopGUI>() is [{ CanAct: true }]);
        return times;

        void Visit(string button, Func<bool> isReady)
        {
            player.Wait(1);
            player.TapWhenReady(button);
            double before = waited();
            player.StepUntil(isReady);
            times.Add(waited() - before);
            player.Wait(2);
        }
    }
}

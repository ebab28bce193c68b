using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Logs in, spends some BP so that they come back, and switches the shortcut menu on; its choices lead to their screens.</summary>
sealed class StatusDesk : Component
{
    protected override void OnStarted()
    {
        PageList.Open("status", folded: true);
        StartTask(LogIn());
    }

    static IEnumerator LogIn()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        yield return ParamWatcher.SetUpCor(false);
        var service = EndPoints.s_inst!;
        yield return service.ExCall2(service.mainmenu(false), (_, reply) => ParamWatcher.SetData(reply), false);
        var state = ParamWatcher.player2;
        (state.bp, state.bp0, state.bp_time) = (state.max_bp * 2 / 3, state.max_bp * 2 / 3, Clock.UtcNow);
        ShortCutCtrl.SetActive(true);
        ShortCutCtrl.SetUp(ShortCutCtrl.Location.MyPage, () => true, ShortCutCtrl.Jump);
    }
}

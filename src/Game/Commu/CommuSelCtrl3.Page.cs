using System.Collections;
using System.Numerics;

namespace GlassTide;

// What the selection's page asks of the screen, by way of ADVComuSel. The screen has no panels, dialogs or event displays yet:
// those requests show nothing, and whoever waits for one goes on at once.
public partial class CommuSelCtrl3
{
    /// <summary>The count of event points that was shown last.</summary>
    public static int eventpoint0;

    /// <summary>The list, as the game service has sent it.</summary>
    [NotAuthored] public Json? jobj;

    /// <summary>Whom the player has picked.</summary>
    [NotAuthored] public string sel_chara = "";

    /// <summary>Holds the event's background still.</summary>
    public bool bg_stop;

    public void Notify(Json jo) => sel_chara = new CmdArgs(jo).Text("select") ?? sel_chara;

    public int GetEventPoint() => ParamWatcher.GetItemCount(eventInfo?.GetText("point_mst_item_id") ?? "");

    /// <summary>The status panels of those in the list.</summary>
    public virtual void DispInfo(bool fl) { }

    /// <summary>The bar of buttons.</summary>
    public virtual void DispBtn(bool fl) { }

    /// <param name="v">Pages count from the middle of the screen.</param>
    public virtual void SetInfoPos(int num, Vector3 v) { }

    public virtual void PointUp() { }

    public virtual void DispChanceTimeCounter(bool b) { }

    public virtual void ReqDispRewards(Action act) => act();

    public virtual void ReqDispChanceTime(Action act) => act();

    public virtual void BPRecoverFromScr(Action act, string cid) => act();

    public virtual void DispNominationErrDialog(string cid, Action act) => act();

    /// <summary>A coroutine that starts the event's talk with <see cref="sel_chara"/>; the action runs only if there is none.</summary>
    public virtual IEnumerator SelectSA_mE(Action act)
    {
        act();
        yield break;
    }
}

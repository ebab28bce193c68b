using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>What the page of the talk selection reads from its screen and asks of it, through <see cref="ADVComuSel"/>.</summary>
public abstract class SelectionPageHost : MenuScreen
{
    /// <summary>The list, as the game service has sent it, with the keys "nomination" and "area" that the screen adds.</summary>
    [NotAuthored] public Json? jobj;

    /// <summary>The character that the player has picked.</summary>
    [NotAuthored] public string sel_chara = "";

    /// <summary>Pauses the animation of an event's background.</summary>
    public bool bg_stop;

    public void Notify(Json jo) => sel_chara = new CmdArgs(jo).Text("select") ?? sel_chara;

    public int GetEventPoint() => ParamWatcher.GetItemCount(CommuSelCtrl3.eventInfo?.GetText("point_mst_item_id") ?? "");

    /// <summary>Shows or hides the status panels of the listed characters.</summary>
    public abstract void DispInfo(bool fl);

    /// <summary>Shows or hides the bar of buttons.</summary>
    public abstract void DispBtn(bool fl);

    /// <summary>Moves a status panel. Pages count from the middle of the screen.</summary>
    public abstract void SetInfoPos(int num, Vector3 v);

    /// <summary>Counts the event points up to what the player has now.</summary>
    public abstract void PointUp();

    public abstract void DispChanceTimeCounter(bool b);

    /// <summary>Presents the point rewards of the last talk. If a point talk is due the screen leaves for it, and the action never runs.</summary>
    public abstract void ReqDispRewards(Action act);

    /// <summary>Announces a chance time that has just begun; without one the action runs at once.</summary>
    public abstract void ReqDispChanceTime(Action act);

    /// <summary>Offers a BP recovery for the training with that character.</summary>
    public abstract void BPRecoverFromScr(Action act, string cid);

    /// <summary>Tells the player that the CP do not cover a call and its talk.</summary>
    public abstract void DispNominationErrDialog(string cid, Action act);

    /// <summary>A coroutine that starts the event's talk with <see cref="sel_chara"/>; the action runs only if the reply names no page.</summary>
    public abstract IEnumerator SelectSA_mE(Action act);
}

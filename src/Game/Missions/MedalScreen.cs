/*
 * Runs the medal window over a stage list as a chain of coroutines: a derived screen starts
 * _medal_window, which requests the stage's medals and hands the reply to ShowMedals to fill, open
 * and close the window. Two flags steer it: m_medalWindowOn keeps CanAct false from the request
 * until the window has closed, and m_medalWindowDoClose carries the close tap into the waiting
 * coroutine.
 */
using System.Collections;

namespace GlassTide;

/// <summary>A list of stages with the window that shows who has come home alive from one of them.</summary>
public abstract class MedalScreen : MissionScreen
{
    const float OpenTime = .15f, SettleTime = .35f, CloseTime = .3f;

    [Required] public StageMedalUI m_MedalWindow = null!;

    bool m_medalWindowOn, m_medalWindowDoClose;

    public override bool CanAct => base.CanAct && !m_medalWindowOn;

    /// <summary>
    /// Sets a flag that ShowMedals polls, so a tap during the opening isn't lost: the window closes
    /// once its opening waits are over.
    /// </summary>
    [Message] public void OnClickMedalClose() => m_medalWindowDoClose = true;

    public override void OnClickCP()
    {
        if (!CanAct)
            return;
        HandOff.PreloadEnd();
        base.OnClickCP();
    }

    /// <summary>The ids of the characters that have a medal to earn.</summary>
    public static List<string> MedalHolders() => [.. CharaInfo.GetList().Select(chara => chara.m_id).Where(ParamWatcher.IsCharaValid)];

    protected override void NotifySC()
    {
        GuideWin.DestWinChara(true);
        HandOff.PreloadEnd();
        base.NotifySC();
    }

    protected IEnumerator _medal_window(string stageId, Json? addinfo = null)
    {
        m_medalWindowOn = true;
        m_medalWindowDoClose = false;
        Json? reply = null;
        yield return Request(Service.medals(stageId, addinfo), answer => reply = answer);
        // Without a reply no window opens, and the player gets the list back at once.
        if (reply != null)
            yield return ShowMedals(reply);
        m_medalWindowOn = false;
    }

    IEnumerator ShowMedals(Json reply)
    {
        var window = m_MedalWindow;
        window.SetOnClickEvent(OnClickMedalClose);
        // The rewards may come as one object or as a list, of which the first entry counts.
        if (RewardInfo.ReadJson(reply.GetObject("medal_rewards") ?? Entries(reply, "medal_rewards").FirstOrDefault()) is { } reward)
            yield return window.InitReward(reward);
        while (window.isMedalIconImegesDone < 100)
            yield return null;

        var holders = MedalHolders();
        var earned = (MedalInfo.GetList(reply) ?? []).Where(medal => medal is { m_alive: >= 1 }).Select(medal => medal!.m_cid).ToHashSet();
        foreach (string id in holders)
            window.AddMedal(id, earned.Contains(id) ? StageMedalUI.Medal.State.Have : StageMedalUI.Medal.State.None, false);
        window.reposition();
        yield return null;
        // Ids outside holders don't matter: holders a and b with earned a and c is incomplete,
        // while an empty holders list counts as complete.
        window.DispCompleteIcon(earned.IsSupersetOf(holders), true);
        window.In();
        GiveBackKeyToWindow(true);
        yield return Wait.Seconds(OpenTime);
        window.In2();
        yield return Wait.Seconds(SettleTime);

        while (!m_medalWindowDoClose)
            yield return null;
        GiveBackKeyToWindow(false);
        window.Out();
        yield return Wait.Seconds(CloseTime);
        window.Term();
    }

    /// <summary>The closed window is only transparent: its button would still click and sound.</summary>
    protected void GiveBackKeyToWindow(bool isOpen) =>
        m_MedalWindow.Owner.GetBelow<AndroidEscapeKeyToBackForDlg>(inactiveToo: true)!.Enabled = isOpen;
}

/*
 * Handles tours by the status in their JSON. A tap runs _TourEnd, which checks the cost and opens
 * the final check, asks whether to call the team back, or collects it. AwaitReturn meanwhile waits
 * for the return date and writes the new status into that JSON, where later StatusOf calls find
 * it. Both ways out to another screen drop the stored reply first, so that the list does not open
 * again on old statuses.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide;

// A tap on a tour: it sends a team off, calls it back or collects what it has brought.
public partial class Mission_Top2
{
    enum TourStatus { Idle, Away, Back }

    /// <summary>
    /// The numbers go to the server as they are, in the tour_end request.
    /// </summary>
    enum TourEnding { Collect = 1, Cancel = 2 }

    /// <summary>
    /// A tour without a status gives -1, which matches no case in _TourEnd, so a tap on it does
    /// nothing.
    /// </summary>
    static TourStatus StatusOf(Json tour) => (TourStatus)JsonUtil.GetInt(tour, "tour_status", -1);

    IEnumerator _TourEnd(Json tour)
    {
        const int Yes = 1;
        switch (StatusOf(tour))
        {
            case TourStatus.Idle:
                StartTour(tour);
                break;
            case TourStatus.Away:
                bool isCancelled = false;
                yield return Dialogs.Ask(MsgDlg.Find("tour_cancel")!, button => isCancelled = button == Yes);
                // The team may have come back while the question was open.
                if (isCancelled)
                    yield return EndTour(tour, StatusOf(tour) == TourStatus.Back ? TourEnding.Collect : TourEnding.Cancel);
                break;
            case TourStatus.Back:
                yield return EndTour(tour, TourEnding.Collect);
                break;
        }
    }

    static Json? TourOf(SceneObject banner) => banner.Get<MissionSelect_chapterCell>()?.m_chapterJson?.GetObject("tour_info");

    static bool IsBack(SceneObject banner) => TourOf(banner) is { } tour && StatusOf(tour) == TourStatus.Back;

    /// <summary>Offers to collect a team as soon as it is back: the list may stay open longer than a short tour takes.</summary>
    /// <param name="listed">The reply's entry, which the guide reads; the banner has a copy.</param>
    IEnumerator AwaitReturn(SceneObject banner, Json listed)
    {
        // Without a tour or a readable date there is nothing to wait for; a date already past goes
        // through at once.
        if (TourOf(banner) is not { } tour || !ParamWatcher.CnvStrToUTC(Text(tour, "return_date"), out var back))
            yield break;
        while (Clock.UtcNow < back)
            yield return null;
        tour["tour_status"] = (int)TourStatus.Back;
        // Both copies must change, or the guide would still take the team to be away.
        listed["tour_status"] = (int)TourStatus.Back;
        banner.GetBelow<MissionSelect_chapterTourCell>()?.SetEventInfo(banner, tour);
        if (!IsOpen || IsLeaving)
            yield break;
        // ScrollBy moves on from where the list stands, so it has to start at the top.
        m_ListView.MoveTo(Vector2.Zero);
        ScrollToLastEntry();
        SendBannersToGuide();
    }

    void StartTour(Json tour)
    {
        int cost = JsonUtil.GetInt(tour, "consume_num");
        string currency = Text(tour, "consume_type");
        var counters = ParamWatcher.player2;
        // Only the first obstacle is reported, free teams before cost. Having exactly the cost is
        // enough: 10 of 10 passes.
        if (FreeTourTeams < 1)
            MsgDlg.Open("tour_noteam", null, bgOpen: true);
        else if (currency == "bp" && counters.bp < cost)
            _OverBP(cost);
        else if (currency == "ep" && counters.ep < cost)
            _OverEP(cost);
        else if (currency == "cp" && counters.cp < cost)
            MsgDlg.Open("mission_cperror", null, bgOpen: true);
        else if (currency == "item" && ParamWatcher.GetItemCount(Text(tour, "consume_item")) < cost)
            MsgDlg.Open("mission_itemerror", null, bgOpen: true);
        else
            OpenTourCheck(tour);
    }

    void OpenTourCheck(Json tour)
    {
        s_selectQuest = Text(tour, "mst_tour_schedule_id");
        Mission_FinalCheck_Add.s_addinfo = tour;
        Mission_FinalCheck.s_FinalCheckFrom = Scene;
        Mission_FinalCheck.s_FinalCheckMode = Mission_FinalCheck.FinalCheckMode.FCM_TOUR;
        ForgetReply();
        LeaveFor(Mission_FinalCheck.Scene);
    }

    IEnumerator EndTour(Json tour, TourEnding ending)
    {
        string scheduleId = Text(tour, "mst_tour_schedule_id");
        Json? reply = null;
        yield return Request(Service.tour_end(scheduleId, (int)ending), answer => reply = answer);
        LocalNotificationManager.Cancel(scheduleId, Text(tour, "mst_tour_id"));
        // Taken before TeamInfoDelete and before jsontext is overwritten below, as the result
        // needs the old team.
        var teamBefore = Json.Parse(TeamInfo.jsontext) ?? jsonObj!;
        TeamInfo.s_inst!.TeamInfoDelete();
        ForgetReply();
        if (reply == null || ending == TourEnding.Cancel)
        {
            LeaveFor(Scene);
            yield break;
        }
        // The result screen counts the experience up from the team as it left to "newcharas".
        reply["newcharas"] = reply["charas"];
        // Replaces the reply's "charas", so "newcharas" must have been set before.
        foreach (string key in (string[])["charas", "deck", "decks"])
            reply[key] = teamBefore[key];
        TeamInfo.jsontext = reply.ToText();
        // "deck_num" counts from 1 and DeckNo from 0: 3 becomes 2, and a missing number becomes 0.
        TeamInfo.s_inst.DeckNo = JsonUtil.GetInt(tour, "deck_num", 1) - 1;
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_TOUR_RESULT;
        Mission_SupportSelect2.s_characterReturnSceneName = Scene;
        LeaveFor(Mission_SupportSelect2.Scene);
    }
}

/*
 * Handles the buttons of the head, an event's information page and the reset of its enemy level.
 * Handlers that leave the list follow a fixed order: keep the scroll places if the player is to
 * come back to them, drop the mission data, then change the scene. The information page lies over
 * the list in the same scene, so the return button first goes back within it. ResetLevel asks the
 * player and hands over to ExecResetLevel, which saves.
 */
using System.Collections;

namespace GlassTide;

// The buttons of the head, those that open an event's information page, and the reset of its enemy level.
public partial class Mission_Top2
{
    protected override string BackFromTalks => Look.HubName;

    [Message]
    public void OnClickReturn()
    {
        // The looser test of the base class comes first, so that an open page can be left even
        // when this class's own CanAct would refuse.
        if (!base.CanAct)
            return;
        if (infoPage.IsOpen)
            infoPage.GoBack();
        else if (CanAct)
        {
            DropMissionData();
            LeaveFor(MyPageV2Kicker.Scene);
        }
    }

    public override void OnClickCP()
    {
        if (!CanAct)
            return;
        // Before the data is dropped and the base class leaves, so that the list can be restored
        // afterwards.
        KeepPlaces();
        DropMissionData();
        base.OnClickCP();
    }

    [Message]
    public void OnClickToTourDeck()
    {
        if (!CanAct)
            return;
        KeepPlaces();
        // Team choice shares its scene with support choice; AskForTourTeam tells it which one is
        // wanted.
        ForgetReply();
        AskForTourTeam(Scene);
        LeaveFor(Mission_SupportSelect2.Scene);
    }

    [Message] public void OnClickInfo(SceneObject go) => ShowInfoOf(go.Get<ListEntry>());

    /// <summary>
    /// The button may sit deeper in the entry, so the search goes on upwards if the object has no
    /// entry itself.
    /// </summary>
    [Message] public void OnClickInfoSub(SceneObject go) => ShowInfoOf(go.Get<ListEntry>() ?? go.GetAbove<ListEntry>());

    [Message]
    public void OnClickResetLevel(SceneObject go)
    {
        if (!CanPressEntry || go.Get<MissionSelect_chapterCell>() is not { } cell)
            return;
        VOXEMan.Play(ChoiceSound);
        StartTask(ResetLevel(cell));
    }

    /// <summary>
    /// The page is asked last, because MakeWayForShortcuts may act on it and should not when a
    /// shortcut is refused anyway.
    /// </summary>
    protected override bool CheckSC() => base.CanAct && IsOpen && tutoProg == null && infoPage.MakeWayForShortcuts();

    protected override void NotifySC()
    {
        GuideWin.DestWinChara(true);
        DropMissionData();
        base.NotifySC();
    }

    protected override void BPRecoverPP(bool choseShortcut)
    {
        // A recovery can use up items, so the counts on the banners are written anew.
        UpdateAllEventGameObjectInfo();
        base.BPRecoverPP(choseShortcut);
    }

    static void DropMissionData()
    {
        // The tour list holds team info, the other lists a preload for the battle; each is ended
        // in its own way.
        if (IsTourList)
            TeamInfo.s_inst!.TeamInfoDelete();
        else
            HandOff.PreloadEnd();
        ForgetReply();
    }

    void ShowInfoOf(ListEntry? entry)
    {
        if (!CanPressEntry || !entry)
            return;
        VOXEMan.Play(ChoiceSound);
        infoPage.Open(entry.m_eventURL);
    }

    /// <summary>The head says what lies below it: the list or an information page.</summary>
    void ShowHead(bool forPage)
    {
        m_Status.Owner.Active = !forPage;
        m_Title.Picture = forPage ? "title_news" : Look.Title;
        m_Title.TakePictureSize();
    }

    static IEnumerator ResetLevel(MissionSelect_chapterCell cell)
    {
        const int ResetButton = 1;
        var question = MsgDlg.Find("reset_event_level")!;
        question.m_message = Texts.Fill(question.m_message, cell.m_eventName, cell.m_name?.Text, cell.m_eventLevel);
        // Stays false unless button 1 is reported, so closing the dialog resets nothing.
        bool isWanted = false;
        yield return Dialogs.Ask(question, button => isWanted = button == ResetButton);
        if (isWanted)
            ExecResetLevel(cell);
    }

    static void ExecResetLevel(MissionSelect_chapterCell cell)
    {
        const int NotSaved = 9001;
        // SaveEventBattleLevel takes 0 as "one more than before".
        int level = Math.Max(1, cell.m_eventLevel);
        if (!EndPoints.SaveEventBattleLevel(cell.m_eventstageID, level))
        {
            ErrDlg.Open(ErrDlg.FindSAErr(NotSaved)!, null);
            return;
        }
        // Reached after a successful save, so the label does not show a level that was refused.
        cell.m_name?.Text = $"{level}";
        MsgDlg.Open("result_event_level", null, bgOpen: true);
    }
}

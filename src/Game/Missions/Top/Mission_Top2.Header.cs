using System.Collections;

namespace GlassTide;

// The buttons of the head, those that open an event's information page, and the reset of its enemy level.
public partial class Mission_Top2
{
    const int HeadHeight = 76;

    /// <summary>The page is opening or open; it has been loaded and is shown.</summary>
    bool isInfoWebView, isInfoWebViewDone;

    /// <summary>The page is hidden for the shortcut menu.</summary>
    bool isSCMenuOn;

    protected override string BackFromTalks => Look.HubName;

    [Message]
    public void OnClickReturn()
    {
        if (isInfoWebViewDone && base.CanAct && !InfoWebView.IsAsking())
            CloseInfoWeb();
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
        DropMissionData();
        base.OnClickCP();
    }

    [Message]
    public void OnClickToTourDeck()
    {
        if (!CanAct)
            return;
        ForgetReply();
        AskForTourTeam(Scene);
        LeaveFor(Mission_SupportSelect2.Scene);
    }

    [Message] public void OnClickInfo(SceneObject go) => ShowInfoOf(go.Get<ListEntry>());

    [Message] public void OnClickInfoSub(SceneObject go) => ShowInfoOf(go.Get<ListEntry>() ?? go.GetAbove<ListEntry>());

    [Message]
    public void OnInfoWebViewFinishLoad(string callbackdata)
    {
        if (!isInfoWebView || isInfoWebViewDone)
            return;
        ShowHead(forPage: true);
        InfoWebView.hidden(false);
        isInfoWebViewDone = true;
    }

    [Message]
    public void CallFromInfoWebView(string callbackdata)
    {
        if (isInfoWebView && callbackdata.Contains("_cmd_close"))
            CloseInfoWeb();
    }

    [Message]
    public void OnInfoWebViewError(string callbackdata)
    {
        if (!isInfoWebView)
            return;
        CloseInfoWeb();
        ErrDlg.Open("infowebview_neterror", null);
    }

    [Message]
    public void OnClickResetLevel(SceneObject go)
    {
        if (!CanPressEntry || go.Get<MissionSelect_chapterCell>() is not { } cell)
            return;
        VOXEMan.Play(ChoiceSound);
        StartTask(ResetLevel(cell));
    }

    protected override bool CheckSC()
    {
        if (!isInfoWebViewDone)
            return base.CheckSC();
        if (!base.CanAct)
            return false;
        // The page lies above the menu.
        InfoWebView.hidden(true);
        isSCMenuOn = true;
        return true;
    }

    protected override void NotifySC()
    {
        GuideWin.DestWinChara(true);
        DropMissionData();
        isSCMenuOn = false;
        if (isInfoWebViewDone)
            Loader.FadePostionSet(0, 0);
        base.NotifySC();
    }

    void RestorePageAfterShortcuts()
    {
        if (!isSCMenuOn || ShortCutCtrl.IsMenuDispOn())
            return;
        InfoWebView.hidden(false);
        isSCMenuOn = false;
    }

    protected override void BPRecoverPP(bool choseShortcut)
    {
        UpdateAllEventGameObjectInfo();
        base.BPRecoverPP(choseShortcut);
    }

    static void DropMissionData()
    {
        if (IsTourList)
            TeamInfo.s_inst!.TeamInfoDelete();
        else
            Battle.PreloadEnd();
        ForgetReply();
    }

    void ShowInfoOf(ListEntry? entry)
    {
        if (!CanPressEntry || !entry)
            return;
        VOXEMan.Play(ChoiceSound);
        ShowInfoWeb(entry.m_eventURL);
    }

    void ShowInfoWeb(string webURL)
    {
        isInfoWebView = true;
        InfoWebView.setFrame(0, HeadHeight, Screen.Width, Screen.Height - HeadHeight);
        InfoWebView.loadURL(NetworkConfig.WebURL + webURL);
    }

    void CloseInfoWeb()
    {
        InfoWebView.hidden(true);
        if (isInfoWebViewDone)
            ShowHead(forPage: false);
        isInfoWebView = false;
        isInfoWebViewDone = false;
    }

    /// <summary>Behind a page, the fade cover hides all but the head.</summary>
    void ShowHead(bool forPage)
    {
        m_Status.Owner.Active = !forPage;
        m_Title.Picture = forPage ? "title_news" : Look.Title;
        m_Title.TakePictureSize();
        Loader.FadePostionSet(0, forPage ? -HeadHeight : 0);
        if (forPage)
            Loader.FadeOut(0);
        else
            Loader.FadeIn(0);
    }

    static IEnumerator ResetLevel(MissionSelect_chapterCell cell)
    {
        const int ResetButton = 1;
        var question = MsgDlg.Find("reset_event_level")!;
        question.m_message = Texts.Fill(question.m_message, cell.m_eventName, cell.m_name?.Text, cell.m_eventLevel);
        bool isWanted = false;
        yield return Ask(question, button => isWanted = button == ResetButton);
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
        cell.m_name?.Text = $"{level}";
        MsgDlg.Open("result_event_level", null, bgOpen: true);
    }
}

using System.Collections;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>Destinations that are no scenes.</summary>
    const string ToCardList = "UICameraON", ToShortcut = "shortcut";

    /// <summary>The list is leaving, or handing over to another screen.</summary>
    bool isReturnOK;

    /// <summary>All pictures of cards and faces are released before the list leaves.</summary>
    bool isDeleteAllCardTexture;

    string FriendsReturnScene => mode == LM_FRIENDREQUEST_FROMTOP ? MyPageV2Kicker.Scene : FriendTop.Scene;

    bool CanReturn => CanAct && !(hasOpenedDetail && (CardDetailLink.CoversList || SceneObject.Find(nameof(Character_CharaDetail2))));

    /// <summary>The lists on the way to a battle, which show the player's state.</summary>
    bool IsBeforeBattle => mode is LM_SUPPORT or LM_PVPDECK;

    [Message]
    public void OnClickReturn()
    {
        if (!CanReturn || mode is LM_TOUR_RESULT or LM_PVPLOAD)
            return;
        switch (Look.Shows)
        {
            case Content.Supports:
                ForgetList();
                Depart(Mission_SupportSelect2_Add.s_missionReturnSceneName);
                break;
            case Content.Friends:
                ForgetList();
                Depart(FriendsReturnScene);
                break;
            case Content.Characters:
                ClearUnplacedCards();
                s_ListMode = DeckMode;
                Depart(Scene);
                break;
            case Content.Opponent:
                s_EnemyDeckJson = null;
                isDeleteAllCardTexture = true;
                Depart(Ranking.Scene);
                break;
            case Content.Decks:
                ReturnFromDecks();
                break;
        }
    }

    public override void OnClickCP()
    {
        if (!CanAct || !IsBeforeBattle)
            return;
        TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        ForgetList();
        HandOff.PreloadEnd();
        if (mode == LM_PVPDECK)
            Ranking.s_RankingMode = Ranking.RankingMode.RM_PVP_SELECTED;
        PrepareVisitToTalks(mode == LM_PVPDECK ? "Ranking" : "SupportSel");
        Depart(MyPageV2Kicker.Scene);
    }

    [Message]
    public void OnClickEPRecover()
    {
        if (CanAct)
            EPRecoverSeq.StartSeq(BPRecoverPP, MenuRecovery.Voluntary);
    }

    /// <summary>The card detail or the character detail has closed.</summary>
    [Message]
    public void OnCloseCardDetail(SceneObject? go)
    {
        if (Look.Team is Family.Battle or Family.Home)
        {
            Sub_Member.s_SupportSelect = null;
            if (Character_CardDetail.SelectIDInfo.inst)
                Character_CardDetail.SelectIDInfo.inst.HideCardDetail();
        }
        BindShortcuts();
        ResumeDragging();
    }

    [Message] public void OnCloseCardDetailSC() => NotifySC();
    [Message] public void ReturnFromCardSelectSC() => NotifySC();
    [Message] public void SubSelectFromSubMember(int no) => ReturnFromSubMember(null);

    [Message]
    public void ReturnFromSubMember(SceneObject? go)
    {
        if (mode != LM_SUPPORT)
            BindShortcuts();
        ResumeDragging();
        Loader.FadeIn(FadeTime);
    }

    /// <summary>The card list has closed; <paramref name="go"/> is its object.</summary>
    [Message]
    public void returnPage(SceneObject? go)
    {
        go?.Destroy();
        Team.TeamInfoDelete();
        Scenes.Load(MenuTop.Scene);
    }

    protected override bool CheckSC() => base.CheckSC() && mode != LM_TOUR_RESULT;

    protected override void NotifySC()
    {
        if (isReturnOK)
            return;
        if (IsBeforeBattle)
            TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        TeamInfo.jsontext = null;
        if (mode == LM_PVPDECK)
            s_ListMode = LM_PVPLOAD;
        if (Look.Team == Family.None)
        {
            isDeleteAllCardTexture = true;
            Depart(ToShortcut);
        }
        else if (mode == LM_TOUR_RESULT)
            Depart(ToShortcut, whenCovered: Team.TeamInfoDelete);
        else if (Look.Team == Family.Tour)
            DepartAfter(Upload, ToShortcut, whenCovered: Team.TeamInfoDelete);
        else
        {
            // The team menu's side door closes the card list and then jumps.
            ClearUnplacedCards();
            Settings.Remove(BtnElem.ListsHeldKey);
            Character_Top.s_selectTabNo = Character_Top.selectTabNo.Main;
            Character_TopDumy.s_characterTopDumyMode = Character_TopDumy.CharacterTopDumyMode.CTD_RETURN_SC;
            DepartAfter(Upload, Character_TopDumy.Scene);
        }
    }

    void BindShortcuts()
    {
        if (mode is LM_TOUR_RESULT or LM_PVPLOAD)
            return;
        JoinShortcuts();
        if (mode == LM_SUPPORT)
            ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.SupportSel);
    }

    void ReturnFromDecks()
    {
        if (Look.Team == Family.Home)
            DepartAfter(Upload, MenuTop.Scene);
        else if (Look.Team == Family.Tour)
            DepartAfter(Upload, s_characterReturnSceneName, whenCovered: ForgetTeamButDeckNo);
        else
        {
            Settings.Remove(BtnElem.ListsHeldKey);
            Character_Top.s_selectTabNo = Character_Top.selectTabNo.Main;
            if (tutoProg == null)
            {
                DepartAfter(Upload, s_characterReturnSceneName);
                return;
            }
            Character_Top.s_CharacterTopMode = Character_Top.CharacterTopMode.CTM_DECK;
            DepartAfter(AfterLesson, Character_Top.Scene);
        }
    }

    void Upload(Action done)
    {
        if (Look.Team == Family.Home)
            Team.HomeInfoUpload(s_HomedeckSetting, done);
        else
            Team.TeamInfoUpload(done);
    }

    void ClearUnplacedCards()
    {
        if (Look.Shows == Content.Characters && Look.Team != Family.Tour)
            DeckEditing.ClearUnplacedCards(Team);
    }

    void ForgetList()
    {
        TeamInfo.jsontext = null;
        isDeleteAllCardTexture = true;
    }

    static void ForgetTeamButDeckNo()
    {
        int deck = Team.DeckNo;
        Team.TeamInfoDelete();
        Team.DeckNo = deck;
    }

    void BeginLeaving()
    {
        if (!isReturnOK)
            Loader.FadeOut(FadeTime);
        isReturnOK = true;
    }

    /// <summary>Covers the screen, and goes to a scene or one of the other destinations. Without any it goes home.</summary>
    void Depart(string? sname, Action? whenCovered = null)
    {
        BeginLeaving();
        StartTask(LeaveStep(sname ?? MyPageV2Kicker.Scene, whenCovered));
    }

    /// <param name="save">Runs during the fade, and calls its argument when it is done.</param>
    void DepartAfter(Action<Action> save, string? sname, Action? whenCovered = null)
    {
        BeginLeaving();
        save(() => Depart(sname, whenCovered));
    }

    IEnumerator LeaveStep(string sname, Action? whenCovered)
    {
        yield return StopPreloading();
        while (isDownloadRequest || Loader.IsFadeExec())
            yield return null;
        if (isDeleteAllCardTexture)
        {
            isDeleteAllCardTexture = false;
            Team._DeleteAllCardTextureWithReferenceCount();
            Team._DeleteAllMemberTextureWithReferenceCount();
        }
        whenCovered?.Invoke();
        bool staysInScene = sname == ToCardList || sname == Ranking.Scene && mode == LM_PVPDECK;
        isReturnOK = !staysInScene;
        if (!staysInScene)
            GuideWin.Clear();
        var cardList = SceneObject.Find(Character_CardSelect.Scene);
        switch (sname)
        {
            case ToCardList when cardList:
                cardList.Send(ToCardList, Character_CardDetail.CardDetailTutorialMode.CTM_NORMAL);
                break;
            case ToCardList:
                ReturnFromCardSelectNO();
                break;
            case Ranking.Scene when staysInScene:
                ReturnToRanking();
                break;
            case MenuTop.Scene when cardList:
                cardList.Send("returnDestroy", Owner);
                break;
            case MenuTop.Scene:
                returnPage(null);
                break;
            case ToShortcut:
                ShortCutCtrl.Jump();
                break;
            case MyPageV2Kicker.Scene:
                Loader.GoMyPageKicker();
                break;
            default:
                Scenes.Load(sname);
                break;
        }
    }
}

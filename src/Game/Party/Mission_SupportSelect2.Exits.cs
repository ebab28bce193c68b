/*
 * Takes the player out of a list to the place that fits its mode, and restores the list when a
 * page over it closes. Leaving has a fixed order: the static hand-over values are set first, then
 * Leave runs ReleasePictures, and only then the given step. LeaveAfterUpload makes the upload that
 * step and hands it the change of scene as the next one. OnClickReturn serves the return button,
 * NotifySC the shortcuts.
 */
using System.Collections;
using static GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    string FriendsReturnScene => mode == LM_FRIENDREQUEST_FROMTOP ? MyPageV2Kicker.Scene : FriendTop.Scene;

    /// <summary>Where the lists of decks and teams lead back to.</summary>
    static string DeckReturnScene => s_characterReturnSceneName ?? MyPageV2Kicker.Scene;

    /// <summary>The lists on the way to a battle, which show the player's state.</summary>
    bool IsBeforeBattle => mode is LM_SUPPORT or LM_PVPDECK;

    protected override string BackFromTalks => mode == LM_PVPDECK ? "Ranking" : "SupportSel";

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct || mode == LM_TOUR_RESULT)
            return;
        switch (Look.Shows)
        {
            case Content.Supports:
                TeamInfo.jsontext = null;
                LeaveFor(Mission_SupportSelect2_Add.s_missionReturnSceneName ?? MyPageV2Kicker.Scene);
                break;
            case Content.Friends:
                TeamInfo.jsontext = null;
                LeaveFor(FriendsReturnScene);
                break;
            case Content.Characters:
                // Unplaced characters lose their cards before the list is left. s_ListMode is
                // static and so carries the deck mode over the change of scene.
                ClearUnplacedCards();
                s_ListMode = DeckMode;
                LeaveFor(Scene);
                break;
            case Content.Opponent:
                s_EnemyDeckJson = null;
                OpenOver(() => StartTask(ReleasePictures(ReturnToRanking)));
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
        // Copied before it is cleared, so the list's JSON stays at hand in s_supportjsontext. The
        // statics have to be set before the base method moves on.
        TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        TeamInfo.jsontext = null;
        HandOff.PreloadEnd();
        if (mode == LM_PVPDECK)
            Ranking.s_RankingMode = Ranking.RankingMode.RM_PVP_SELECTED;
        base.OnClickCP();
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
        EndDetail();
    }

    [Message] public void OnCloseCardDetailSC() => NotifySC();

    [Message]
    public void ReturnFromCardSelectSC()
    {
        ComeBack();
        NotifySC();
    }

    [Message] public void SubSelectFromSubMember(int no) => ReturnFromSubMember(null);

    [Message]
    public void ReturnFromSubMember(SceneObject? go)
    {
        if (mode != LM_SUPPORT)
            BindShortcuts();
        EndDetail();
        Loader.FadeIn(FadeTime);
    }

    /// <summary>The card list has closed; <paramref name="go"/> is its object.</summary>
    [Message]
    public void returnPage(SceneObject? go)
    {
        // Also the last step for the home decks: ReturnFromDecks hands this method to
        // TeamMenu.CloseCardList after the upload, so the team can be dropped here.
        go?.Destroy();
        Team.TeamInfoDelete();
        Scenes.Load(MenuTop.Scene);
    }

    protected override bool CheckSC() => base.CheckSC() && mode != LM_TOUR_RESULT;

    protected override void NotifySC()
    {
        if (IsLeaving)
            return;
        if (IsBeforeBattle)
            TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        TeamInfo.jsontext = null;
        if (mode == LM_PVPDECK)
            s_ListMode = LM_PVPLOAD;
        // The order of the tests counts: a tour result is caught before the tour family, so that
        // it is dropped without an upload. CheckSC bars that mode, but OnCloseCardDetailSC and
        // ReturnFromCardSelectSC call this method directly.
        if (Look.Team == Family.None)
            Leave(ShortCutCtrl.Jump);
        else if (mode == LM_TOUR_RESULT)
            Leave(DropTeamAndJump);
        else if (Look.Team == Family.Tour)
            LeaveAfterUpload(DropTeamAndJump);
        else
        {
            // The team menu's side door closes the card list and then jumps.
            ClearUnplacedCards();
            Settings.Remove(BtnElem.ListsHeldKey);
            Character_Top.s_selectTabNo = Character_Top.selectTabNo.Main;
            Character_TopDumy.s_characterTopDumyMode = Character_TopDumy.CharacterTopDumyMode.CTD_RETURN_SC;
            LeaveAfterUpload(() => Loader.GoTo(Character_TopDumy.Scene));
        }

        static void DropTeamAndJump()
        {
            // For a tour this runs as the step after the upload, which still needs the team.
            Team.TeamInfoDelete();
            ShortCutCtrl.Jump();
        }
    }

    // Lists of players give their pictures back; those of a team are wanted again by the next list.
    protected override void Leave(Action next) => base.Leave(() => StartTask(ReleasePictures(next)));

    IEnumerator ReleasePictures(Action next)
    {
        // Waits for running downloads, so that no picture arrives after the release. Lists with a
        // team wait too, but release nothing.
        while (isDownloadRequest)
            yield return null;
        if (Look.Team == Family.None)
        {
            Team._DeleteAllCardTextureWithReferenceCount();
            Team._DeleteAllMemberTextureWithReferenceCount();
        }
        next();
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
        {
            LeaveAfterUpload(() => TeamMenu.CloseCardList(Owner, returnPage));
            return;
        }
        if (Look.Team == Family.Tour)
        {
            LeaveAfterUpload(() =>
            {
                // The number is read before the team is deleted and written back afterwards:
                // whoever leaves from deck 2 finds deck 2 still chosen.
                int deck = Team.DeckNo;
                Team.TeamInfoDelete();
                Team.DeckNo = deck;
                Loader.GoTo(DeckReturnScene);
            });
            return;
        }
        Settings.Remove(BtnElem.ListsHeldKey);
        Character_Top.s_selectTabNo = Character_Top.selectTabNo.Main;
        if (tutoProg == null)
        {
            LeaveAfterUpload(() => Loader.GoTo(DeckReturnScene));
            return;
        }
        // In a lesson no upload starts here. The mode is set before leaving, so it is in place
        // when Character_Top loads.
        Character_Top.s_CharacterTopMode = Character_Top.CharacterTopMode.CTM_DECK;
        LeaveAfterLesson(Character_Top.Scene);
    }

    /// <summary>Saves the decks behind the cover. After a failure, which is told, the list is left all the same.</summary>
    void LeaveAfterUpload(Action next) => Leave(() =>
    {
        // ReleasePictures is through by now. Home decks take the switch s_HomedeckSetting along;
        // in both cases next is left to the upload to call.
        if (Look.Team == Family.Home)
            Team.HomeInfoUpload(s_HomedeckSetting, next);
        else
            Team.TeamInfoUpload(next);
    });

    void ClearUnplacedCards()
    {
        // Other lists are left alone, and so are tour teams, whose characters bring no cards
        // along. The class name is needed to reach the rule itself instead of this method again.
        if (Look.Shows == Content.Characters && Look.Team != Family.Tour)
            DeckEditing.ClearUnplacedCards(Team);
    }
}

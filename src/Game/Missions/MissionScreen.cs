using System.Collections;

namespace GlassTide;

/// <summary>What the screens on the way to a battle share: the tutorial step, the list reply, the loading screen and the battle's preloader.</summary>
public abstract class MissionScreen : MenuScreen
{
    protected const string ChoiceSound = "sys_choice", EventMissingDialog = "eventdata_error0";

    /// <summary>The "deck_type" of the decks that fight, and of the teams that go on tours.</summary>
    protected const int BattleDeckType = 0, TourDeckType = 1;

    [Required] public ADVStd Script = null!;
    [Required] public Backdrop Backdrop = null!;

    /// <summary>The tutorial step that leads the player through this screen.</summary>
    protected Tutorial.Progress? tutoProg;

    bool isGuideComing;

    /// <summary>What the next battle is given.</summary>
    protected static BattleInfo2 HandOff => BattleInfo2.s_inst!;

    protected override ShortCutCtrl.Location Location => Mission_Top2.s_ListMode switch
    {
        Mission_Top2.ListMode.LM_STORY => ShortCutCtrl.Location.Mission,
        Mission_Top2.ListMode.LM_EVENT => ShortCutCtrl.Location.Event,
        Mission_Top2.ListMode.LM_TOUR => ShortCutCtrl.Location.Tour,
        _ => ShortCutCtrl.Location.Others,
    };

    protected override bool CheckSC() => tutoProg == null && CanAct;

    /// <summary>Shows the loading screen if the set-up takes long; <see cref="EndLoading"/> ends it.</summary>
    protected static void BeginLoading() => DelayedLoading.Begin();

    protected IEnumerator EndLoading()
    {
        while (isGuideComing || !Backdrop.IsShown)
            yield return null;
        yield return DelayedLoading.End();
    }

    /// <summary>A coroutine that waits for the player's state. The guide loads beside the rest of the set-up: see <see cref="AwaitGuide"/>.</summary>
    protected IEnumerator BeginArrival(bool withGuide = true)
    {
        isGuideComing = true;
        StartTask(Guide());
        while (!ParamWatcher.IsOK())
            yield return null;

        IEnumerator Guide()
        {
            yield return withGuide ? Arrive(Script) : ArriveWithoutGuide();
            if (tutoProg != null)
                TutorialADV.AddCmds();
            isGuideComing = false;
        }
    }

    /// <summary>Yield it before anything is sent to the guide's script.</summary>
    protected IEnumerator AwaitGuide()
    {
        while (isGuideComing)
            yield return null;
    }

    protected static void PlayMissionMusic() => PlayMusic(ShortCutCtrl.s_inst ? ShortCutCtrl.s_inst.m_MissionBGMStr : null);

    /// <summary>Runs the lesson of <see cref="tutoProg"/>; the player's next tap moves the tutorial on.</summary>
    protected void RunLesson() => ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
    {
        TutorialADV.s_endAct = null;
        TutorialADV.Step(tutoProg!.m_no);
    });

    /// <summary>Runs <paramref name="leave"/>, in a tutorial after its step has been saved.</summary>
    protected void AfterLesson(Action leave)
    {
        if (tutoProg == null)
            leave();
        else
            Tutorial.SaveAndCheckNext(leave);
    }

    /// <summary>Like <see cref="MenuScreen.Leave"/>, but a bundle that the battle's preloader has begun is finished first.</summary>
    protected void LeaveAfterPreload(Action next)
    {
        Leave(() => StartTask(Steps()));

        IEnumerator Steps()
        {
            yield return StopPreloading();
            next();
        }
    }

    protected static IEnumerator StopPreloading()
    {
        while (!HandOff.IsPreloadFinished())
        {
            HandOff.PreloadStop(true);
            yield return null;
        }
    }

    /// <summary>A coroutine that puts the saved decks into a reply. After a failure and its dialog, <paramref name="done"/> gets null.</summary>
    protected static IEnumerator ReloadDecks(string reply, int callType, Action<string?> done)
    {
        int? status = null;
        TeamInfo.s_inst!._deckInfoUpdate(reply, callType, (merged, code) =>
        {
            reply = merged;
            status = code;
        });
        while (status == null)
            yield return null;
        if (status != 0)
            yield return ErrDlg.OpenSAErr(status.Value);
        done(status == 0 ? reply : null);
    }

    /// <summary>What the saved decks are asked for, by the list that the player came from.</summary>
    protected static int DeckCallType()
    {
        const int ForTour = 0, ForQuest = 1;
        return Mission_Top2.loadTabNo(Mission_Top2.ListMode.LM_NONE) == Mission_Top2.selectTabNo.Tour ? ForTour : ForQuest;
    }

    /// <summary>How many teams can be on tours: four people make one, and one person stays at home.</summary>
    protected static int TourTeamLimit(Json? reply) =>
        Math.Min(JsonUtil.GetInt(ParamWatcher.settings, "tour_deck_count"), (Entries(reply, "charas").Count - 1) / 4);

    /// <summary>Prepares the party list to ask for a support and to come back to <paramref name="returnScene"/>.</summary>
    protected static void AskForSupport(string returnScene)
    {
        Mission_SupportSelect2_Add.s_missionReturnSceneName = returnScene;
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_SUPPORT;
    }

    protected static void AskForTourTeam(string returnScene)
    {
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_TOUR_DECK_FIRST;
        Mission_SupportSelect2.s_characterReturnSceneName = returnScene;
    }

    protected static string Text(Json? owner, string key) => JsonUtil.GetString(owner, key, "");
}

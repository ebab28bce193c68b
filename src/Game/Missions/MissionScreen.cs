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

    /// <summary>Yield it before anything is sent to the guide's script: she loads beside the rest of the set-up.</summary>
    protected GameTask? GuideArrival { get; private set; }

    /// <summary>The screen has been set up and shown by <see cref="Open"/>.</summary>
    protected bool IsOpen { get; private set; }

    /// <summary>What the next battle is given.</summary>
    protected static BattleInfo2 HandOff => BattleInfo2.s_inst!;

    protected override ShortCutCtrl.Location Location => Mission_Top2.s_ListMode switch
    {
        Mission_Top2.ListMode.LM_STORY => ShortCutCtrl.Location.Mission,
        Mission_Top2.ListMode.LM_EVENT => ShortCutCtrl.Location.Event,
        Mission_Top2.ListMode.LM_TOUR => ShortCutCtrl.Location.Tour,
        _ => ShortCutCtrl.Location.Others,
    };

    [Message]
    public void OnClickEPRecover()
    {
        if (CanAct)
            EPRecoverSeq.StartSeq(BPRecoverPP, MenuRecovery.Voluntary);
    }

    protected override bool CheckSC() => tutoProg == null && CanAct;

    /// <summary>Takes the step of the tutorial that is to be played here, if there is one. Its lesson unlocks what the player may press.</summary>
    protected void JoinTutorial()
    {
        tutoProg = Tutorial.GetProgress();
        if (tutoProg != null)
            BtnHolder.SetActiveAll(false);
    }

    /// <summary>
    /// Opens the screen, a coroutine: <paramref name="setUp"/> runs while the guide arrives, then <see cref="Appear"/> shows the result.
    /// A set-up that has left the screen ends it.
    /// </summary>
    /// <param name="arrival">In place of <see cref="MenuScreen.Arrive"/> with the guide.</param>
    protected IEnumerator Open(IEnumerator setUp, IEnumerator? arrival = null)
    {
        IsOpen = false;
        DelayedLoading.Begin();
        yield return BeginArrival(arrival);
        Log.Phase(this, "Loading", "the set-up, the guide and the backdrop");
        yield return setUp;
        if (IsLeaving)
            yield break;
        yield return EndLoading();
        Appear();
        IsOpen = true;
        Log.Phase(this, "Open");
    }

    /// <summary>Uncovers the screen. The guide gives her lesson; an override has her say something where there is none.</summary>
    protected virtual void Appear()
    {
        if (tutoProg != null)
            RunLesson();
        Loader.FadeIn(FadeTime);
    }

    // The player's next tap moves the tutorial on.
    void RunLesson() => ADVCore.ChangeMode(ADVCore.Mode.TUTORIAL, () =>
    {
        TutorialADV.s_endAct = null;
        TutorialADV.Step(tutoProg!.m_no);
    });

    /// <summary>Removes the loading screen. A set-up that fails yields it before a dialog or the next scene.</summary>
    protected IEnumerator EndLoading()
    {
        yield return GuideArrival;
        while (!Backdrop.IsShown)
            yield return null;
        yield return DelayedLoading.End();
    }

    /// <summary>A coroutine that waits for the player's state, while the guide arrives: see <see cref="GuideArrival"/>.</summary>
    protected IEnumerator BeginArrival(IEnumerator? arrival = null)
    {
        GuideArrival = StartTask(Steps());
        while (!ParamWatcher.IsOK())
            yield return null;

        IEnumerator Steps()
        {
            yield return arrival ?? Arrive(Script);
            if (tutoProg != null)
                TutorialADV.AddCmds();
        }
    }

    protected static void PlayMissionMusic() => PlayMusic(ShortCutCtrl.s_inst ? ShortCutCtrl.s_inst.m_MissionBGMStr : null);

    /// <summary>Leaves for a scene. If this ends the lesson, its step is saved on the way.</summary>
    protected void LeaveAfterLesson(string scene)
    {
        if (tutoProg == null)
            LeaveFor(scene);
        else
            Leave(() => Tutorial.SaveAndCheckNext(() => Loader.GoTo(scene)));
    }

    // A bundle that the battle's preloader has begun is finished first.
    protected override void Leave(Action next)
    {
        base.Leave(() => StartTask(Steps()));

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

using System.Collections;

namespace GlassTide;

// The head of the screen: the way back, the status bar, the shortcut menu and BP recovery.
public partial class CommuSelCtrl3
{
    /// <summary>One step back: from a list, from the options, or from the screen.</summary>
    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        if (ph == Phase.Options)
            StartTask(PickAgain());
        else if (ph == Phase.Picking)
            GoBack();
        else
            CloseList();
    }

    /// <summary>The status bar's message, with the tapped object.</summary>
    [Message]
    public void CBStatus(SceneObject go)
    {
        if (!CanAct)
            return;
        bool isListOpen = ph is Phase.Gifts or Phase.Boosts;
        switch (go.Name)
        {
            case "button_level":
                ParamWatcher.DispPlayerLvInfo();
                break;
            case "button_bp" when !isListOpen:
                BPRecover(ph, null, MenuRecovery.Voluntary);
                break;
            case "button_cp" when IsPicking && mode != Mode.Commu:
                OnClickCP();
                break;
            case "button_cp" when !isListOpen:
                ShortCutCtrl.Open(null);
                break;
        }
    }

    /// <summary>Goes to the normal talks, whose way back leads here again.</summary>
    public override void OnClickCP()
    {
        if (!IsPicking || mode == Mode.Commu)
            return;
        Settings.SetString(MyPageV2Kicker.NextKey, CommuSelKicker.Scene);
        Settings.SetString(MyPageV2Kicker.BackKey, Traits.Entry);
        BtnHolder.SetActiveLate("button_cp", false);
        VOXEMan.StopBGM();
        // The event's records stay: the way back needs them.
        ForgetEventList();
        Exit(Loader.GoMyPageKicker);
    }

    public override void BPRecoverFromScr(Action act, string cid)
    {
        bool isBeyondMaximum = JsonUtil.GetInt(EntryOf(cid), "require_bp") > ParamWatcher.player2.max_bp;
        BPRecover(ph, act, isBeyondMaximum ? MenuRecovery.MaximumTooLow : MenuRecovery.Shortage);
    }

    protected override bool CheckSC() => tutoProg == null && CanAct;

    protected override void NotifySC()
    {
        VOXEMan.StopBGM();
        ForgetEventList();
        Exit(ShortCutCtrl.Jump);
    }

    void BPRecover(Phase retph, Action? act, int recoveryMode)
    {
        ADVCmds.touchIgnore = true;
        Enter(Phase.Busy);
        BPRecoverSeq.StartSeq(choseShortcut =>
        {
            if (choseShortcut)
            {
                NotifySC();
                return;
            }
            JoinShortcuts();
            act?.Invoke();
            ADVCmds.touchIgnore = false;
            Enter(retph);
        }, recoveryMode);
    }

    IEnumerator PickAgain()
    {
        Enter(Phase.Busy);
        yield return CoverPage();
        select_root.Active = false;
        DispInfo(true);
        DispBtn(true);
        AwaitFadeIn();
        Traits.StartPage();
    }

    /// <summary>Leaves for the hub, if that is where the player came from, or for the mission list.</summary>
    void GoBack()
    {
        ForgetEventList();
        if (mode == Mode.Event)
        {
            eventInfo = null;
            eventInfo2 = null;
        }
        if (mode == Mode.Commu)
            VOXEMan.StopBGM();
        if (mode == Mode.Commu || Settings.Has(MyPageV2Kicker.NextKey))
        {
            Exit(Loader.GoMyPageKicker);
            return;
        }
        ChooseMissionTab();
        Exit(() => Loader.GoTo(Mission_Top2.Scene));
    }

    static void ChooseMissionTab()
    {
        Mission_Top2.s_ListMode = Mission_Top2.ListMode.LM_EVENT;
        Mission_FinalCheck_Add.s_eventjsontext = null;
        Mission_Top2.saveTabNo(mode == Mode.Event ? Mission_Top2.selectTabNo.Events : Mission_Top2.selectTabNo.Training);
    }

    static void ForgetEventList()
    {
        if (mode != Mode.Event)
            return;
        PointCommu.Dest();
        joEvent = null;
    }
}

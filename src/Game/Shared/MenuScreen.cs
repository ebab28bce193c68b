using System.Collections;

namespace GlassTide;

/// <summary>
/// The base of a menu screen: arriving with the guide, requests, the taps of "title_bar", the shortcut menu and leaving behind a fade.
/// Each screen keeps its own phases, and overrides what it does differently.
/// </summary>
public abstract class MenuScreen : Component
{
    protected const float FadeTime = .2f;

    protected static SceneLoader Loader => SceneLoader.s_inst!;
    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>The screen takes no input: it is being left, or lies below what <see cref="OpenOver"/> has opened.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Whether buttons and the shortcut menu work now.</summary>
    public virtual bool CanAct => !IsLeaving && !MsgDlg.IsBgOpening();

    /// <summary>The screen's own entry in the shortcut menu.</summary>
    protected virtual ShortCutCtrl.Location Location => ShortCutCtrl.Location.Others;

    /// <summary>What <see cref="OnClickCP"/> gives the hub as the way back from the talks; without one they return home.</summary>
    protected virtual string? BackFromTalks => null;

    /// <summary>A coroutine that waits for the player's state, then for the guide of <paramref name="script"/> and her page.</summary>
    protected IEnumerator Arrive(ADVStd? script)
    {
        Log.Phase(this, "Arriving", "the player's state and the guide");
        ADVCore.SetUp();
        while (!ParamWatcher.IsOK())
            yield return null;
        if (script)
        {
            bool hasGuide = false;
            script.Init(() => ADVCore.ChangeMode(ADVCore.Mode.TOP, () => hasGuide = true));
            while (!hasGuide)
                yield return null;
        }
        Log.Phase(this, "Arrived");
    }

    /// <summary>The same for a screen without her window: her figure outlives scenes, and would stay where the last screen had it.</summary>
    protected IEnumerator ArriveWithoutGuide()
    {
        GuideWin.DestWinChara(true);
        return Arrive(null);
    }

    /// <summary>Removes the loading screen and the cover that the last screen left.</summary>
    protected void Reveal()
    {
        Loader.FadeIn(FadeTime);
        Loader.LoadingGUIOff(true);
    }

    /// <summary>Plays "sounds/bgm/" + name; an empty name keeps the current music.</summary>
    protected static void PlayMusic(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            VOXEMan.PlayBGMDirect("sounds/bgm/" + name);
    }

    /// <summary>Call it at the start, and again after an overlay has used the shortcut menu.</summary>
    protected void JoinShortcuts() => ShortCutCtrl.SetUp(Location, CheckSC, NotifySC);

    /// <summary>Whether the shortcut menu may open.</summary>
    protected virtual bool CheckSC() => CanAct;

    /// <summary>The player chose another screen in the shortcut menu.</summary>
    protected virtual void NotifySC() => Leave(ShortCutCtrl.Jump);

    /// <summary>A coroutine that runs an operation behind the connecting sign. A failure shows its error dialog and waits for it.</summary>
    /// <param name="onReply">Gets the reply of a success. Nothing is merged into the player's state.</param>
    /// <param name="onFailure">Gets the status after the dialog has closed.</param>
    protected static IEnumerator Request(IEnumerator operation, Action<Json> onReply, Action<int>? onFailure = null)
    {
        var reply = new ServiceReply();
        Loader.ConnectingIconOn(true);
        yield return reply.Of(operation);
        Loader.ConnectingIconOff(false);
        if (reply.Status == 0)
        {
            onReply(reply.Body);
            yield break;
        }
        yield return ErrDlg.OpenSAErr(reply.Status);
        onFailure?.Invoke(reply.Status);
    }

    /// <summary>The entries of an array in a reply; none without it.</summary>
    protected static IReadOnlyList<Json> Entries(Json? owner, string key) => owner?.GetArray(key)?.Items ?? [];

    /// <summary>Covers the screen, then runs <paramref name="next"/>, which goes elsewhere. Only the first call counts.</summary>
    protected virtual void Leave(Action next) => OpenOver(() =>
    {
        GuideWin.Clear();
        next();
    });

    /// <summary>Like <see cref="Leave"/>, but the screen stays below what <paramref name="next"/> opens, and can <see cref="ComeBack"/>.</summary>
    protected void OpenOver(Action next)
    {
        if (IsLeaving)
            return;
        IsLeaving = true;
        // An information page holds the cover below the head.
        Loader.FadePostionSet(0, 0);
        Loader.FadeOut(FadeTime);
        Loader.SetFadeCallBack(next);
    }

    /// <summary>What lay over the screen has gone.</summary>
    protected void ComeBack() => IsLeaving = false;

    protected void LeaveFor(string scene)
    {
        if (!IsLeaving)
            Backdrop.ReadAhead(scene);
        Leave(() => Loader.GoTo(scene));
    }

    /// <summary>The status bar's message, with the tapped object.</summary>
    [Message]
    protected void OnClickStatus(SceneObject go)
    {
        switch (go.Name)
        {
            case "button_level":
                OnClickLV();
                break;
            case "button_cp":
                OnClickCP();
                break;
            case "button_bp":
                OnClickBPRecover();
                break;
        }
    }

    [Message]
    public virtual void OnClickLV()
    {
        if (CanAct)
            ParamWatcher.DispPlayerLvInfo();
    }

    /// <summary>Goes to the talk selection by way of the hub.</summary>
    [Message]
    public virtual void OnClickCP()
    {
        if (!CanAct)
            return;
        PrepareVisitToTalks(BackFromTalks);
        LeaveFor(MyPageV2Kicker.Scene);
    }

    /// <summary>Makes the hub open the talk selection next, and after it the screen that it knows as <paramref name="back"/>.</summary>
    protected static void PrepareVisitToTalks(string? back)
    {
        Settings.SetString(MyPageV2Kicker.NextKey, "CommuSelect");
        if (back != null)
            Settings.SetString(MyPageV2Kicker.BackKey, back);
        BtnHolder.SetActiveLate("button_cp", false);
    }

    [Message]
    public virtual void OnClickBPRecover()
    {
        if (CanAct)
            BPRecoverSeq.StartSeq(BPRecoverPP, MenuRecovery.Voluntary);
    }

    /// <summary>Offers a recovery for something that costs more BP than the player has.</summary>
    public void _OverBP(int reqBP) =>
        BPRecoverSeq.StartSeq(BPRecoverPP, MenuRecovery.ShortageMode(ParamWatcher.player2.bp, ParamWatcher.player2.max_bp, reqBP));

    /// <inheritdoc cref="_OverBP"/>
    protected void _OverEP(int reqEP) =>
        EPRecoverSeq.StartSeq(BPRecoverPP, MenuRecovery.ShortageMode(ParamWatcher.player2.ep, ParamWatcher.player2.max_ep, reqEP));

    /// <summary>A recovery of BP or EP has ended.</summary>
    protected virtual void BPRecoverPP(bool choseShortcut)
    {
        if (choseShortcut)
            NotifySC();
        else
            JoinShortcuts();
    }
}

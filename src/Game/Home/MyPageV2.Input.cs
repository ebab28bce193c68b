/*
 * Turns presses, links, touches and the back key into a way off the home screen, a dialog or a
 * message to the page. The button handlers do nothing unless IsIdle holds. Links from pages,
 * banners and the guide's words meet in CallFromInfoWebView, which chooses by the word it finds in
 * them. Recovery and praise enter a phase of their own and end in Idle, unless a shortcut was
 * chosen. The two Watch methods read the input of the moment, so they have to run each frame.
 */
using System.Collections;

namespace GlassTide;

// What the player does: buttons, links in pages and in the guide's words, touches on the people, the back key.
public partial class MyPageV2
{
    /// <summary>Begins a link that praises a friend; one separator and the friend's code follow.</summary>
    public const string PraiseLink = "_send_good";

    const string GuidePlace = "mypage";
    const int FewestForTour = 5;

    /// <summary>
    /// Looked for inside the object's name, and the first hit in this order wins:
    /// "01_button_gacha_root" gives "gacha". A button handled by its full name must contain none of
    /// these words.
    /// </summary>
    static readonly string[] LeavingButtons = ["gacha", "commu", "duty", "event", "tour", "deck", "shop", "friend", "menu", "depot"];

    bool isQuitDialog;

    /// <summary>Empty if the link is too short to hold one.</summary>
    public static string FriendCodeIn(string link) => link.Length > PraiseLink.Length ? link[(PraiseLink.Length + 1)..] : "";

    public bool CheckSC() => IsIdle && tutorialProg == null && !MsgDlg.IsBgOpening();

    public void NotifySC() => LeaveWith("shortcut");

    [Message]
    public void OnClick(SceneObject go)
    {
        if (!IsIdle)
            return;
        switch (Array.Find(LeavingButtons, go.Name.Contains) ?? go.Name)
        {
            // With 4 characters a dialog answers; with 5 the guard fails and the next case leaves.
            // The count was taken before the home deck cut the list down.
            case "tour" when tour_charas_count < FewestForTour:
                MsgDlg.Open("tour_shortage", null, bgOpen: true);
                break;
            case var word when LeavingButtons.Contains(word):
                LeaveWith(go.Name);
                break;
            case "button_bp":
                Enter(Phase.Recovering);
                BPRecoverSeq.StartSeq(EndRecovery, 0);
                break;
            case "button_cp":
                ShortCutCtrl.Open(null);
                break;
            case "button_level" when !MsgDlg.IsBgOpening():
                ParamWatcher.DispPlayerLvInfo();
                break;
        }
    }

    [Message]
    public void OnClickPresent()
    {
        if (IsIdle)
            LeaveWith("present");
    }

    [Message]
    public void OnClickNews()
    {
        if (IsIdle)
            FollowMenuLink("notification");
    }

    [Message]
    public void CBGuideBtn()
    {
        if (IsIdle && GuideWin.s_inst!.winText.linkstr is { } link)
            CallFromInfoWebView(link);
    }

    /// <summary>Links come from pages, so they open nothing but web addresses and scenes that there are.</summary>
    [Message]
    public void CallFromInfoWebView(string callbackdata)
    {
        // "_https:" leaves "s:", and "http" put in front restores it. Tested first, so an address
        // that contains "_menu" still opens as an address.
        if (After("_http") is { } address)
            Device.Browse("http" + address);
        else if (After("_menu") is { } name)
            FollowMenuLink(name);
        else if (After("_scene") is { } scene)
            FollowSceneLink(scene);
        else if (callbackdata.StartsWith(PraiseLink, StringComparison.Ordinal) && callbackdata.Length > PraiseLink.Length)
            StartTask(Praise(ParamWatcher.GetFriendWithCode(FriendCodeIn(callbackdata))));

        // Null without the word, but an empty text if nothing follows it, which still counts as a
        // match.
        string? After(string word) => callbackdata.Split(word, 2) is [_, var rest] ? rest : null;
    }

    void JoinShortcuts() => ShortCutCtrl.SetUp(ShortCutCtrl.Location.MyPage, CheckSC, NotifySC);

    void EndRecovery(bool hasChosenShortcut)
    {
        // A chosen shortcut leaves at once, so the screen neither joins the shortcuts again nor
        // returns to Idle.
        if (hasChosenShortcut)
        {
            NotifySC();
            return;
        }
        JoinShortcuts();
        Enter(Phase.Idle);
    }

    void FollowMenuLink(string name)
    {
        // Trainings are barred while their tutorial has progress to report, presents while their
        // icon is hidden, as ShowPresents does at a count of 0.
        bool isBarred = name.Contains("btltraining") || name.Contains("comtraining")
            ? Tutorial.GetSoloProgress("trainings") != null
            : name.Contains("present") && !presentIcon.Active;
        if (!isBarred)
            LeaveWith(name, name.Contains("notification") ? Phase.ToNews : Phase.Leave);
    }

    static void FollowSceneLink(string scene)
    {
        // The first scene would bring all services a second time.
        if (scene.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_') && SceneFiles.HasScene(scene) && scene != Scenes.First)
            Loader.GoTo(scene);
        else
            Log.Warn($"A link leads to \"{scene}\", which is no screen of the game: it is not followed");
    }

    IEnumerator Praise(Json? friend)
    {
        advmps.GetGuideText(GuidePlace, new Json { ["act"] = "sendGood" });
        touch_good.Active = false;
        Enter(Phase.Praising, "the praise to be sent");
        // Without a friend nothing is sent, but the phase must still go back to Idle below.
        if (friend != null)
        {
            // Whole milliseconds since the epoch, noted before the request goes out and so
            // whatever its result.
            friend["sendlike_date"] = (Clock.UtcNow - ParamWatcher.unix_epoch).Ticks / TimeSpan.TicksPerMillisecond;
            yield return EndPoints.s_inst!.ExCall(EndPoints.s_inst.send_goodjob(JsonUtil.GetInt(friend, "user_id")), null, true);
        }
        Enter(Phase.Idle);
    }

    void WatchTouch()
    {
        if (!ADVCmds.PrimaryTouch.Began || isInfoWebViewOpened || MsgDlg.IsBgOpening())
            return;
        // A touch that meets nobody shows no effect and tells the page nothing.
        if (ADVCmds.GetTouchChara(curCam, out string? part) is not { } person)
            return;
        advmps.DispTouchEffect(ADVCmds.GetTouchPos(), advmps.touchEF);
        ADVCore.JsCall(new Json { ["com"] = "touch_chara", ["cid"] = person.Name, ["scene"] = "mymenu", ["part"] = part });
    }

    void WatchBackKey()
    {
        if (!Input.WasReleased(Key.Escape) || ph != Phase.Idle || SceneObject.Find(Webbase.Scene) || MsgDlg.IsBgOpening() || MsgDlg.IsOpening())
            return;
        isQuitDialog = true;
        BootLoader2.AskToQuit(() => isQuitDialog = false);
    }
}

using System.Collections;

namespace GlassTide;

/// <summary>
/// Stands in for a screen that is not built yet: it says so, and leads home or on through the shortcut menu. Whoever builds that
/// screen writes over its scene file; this class and the template closed_room go with the last of them.
/// </summary>
public class ClosedRoom : Component
{
    const float FadeTime = .32f;

    [Required] public ADVStd? Script;
    [Required] public Backdrop? Backdrop;
    [Required] public Sprite? Icon;

    /// <summary>All that show the room's name.</summary>
    public Label[] Titles = [];

    bool isGo;

    /// <summary>What the screen that led here has asked for, in all scenes that serve several purposes.</summary>
    static string[] Modes =>
    [
        $"{Mission_Top2.s_ListMode}", $"{CommuSelCtrl3.mode}", $"{Character_Top.s_CharacterTopMode}",
        $"{Character_TopDumy.s_characterTopDumyMode}", $"{Ranking.s_RankingMode}",
    ];

    protected override void OnStarted()
    {
        var sign = Owner.GetAllBelow<RoomSign>().Last(sign => sign.When == "" || Modes.Contains(sign.When));
        Array.ForEach(Titles, title => title.Text = sign.Title);
        (Icon!.Picture, Backdrop!.Place) = (sign.Icon, sign.Place);
        ShortCutCtrl.SetUp(sign.Location, CanAct, () => Leave(ShortCutCtrl.Jump));
        StartTask(Arrive(sign.Music));
    }

    IEnumerator Arrive(string music)
    {
        Log.Phase(this, "Arriving", "the player's state, the guide's figure and the backdrop");
        ADVCore.SetUp();
        while (!ParamWatcher.IsOK())
            yield return null;
        bool hasGuide = false;
        Script!.Init(() => hasGuide = true);
        while (!hasGuide || !Backdrop!.IsShown)
            yield return null;
        Log.Phase(this, "Open");
        VOXEMan.PlayBGMDirect("sounds/bgm/" + music);
        Script.GetGuideText("closedRoom");
        SceneLoader.s_inst!.FadeIn(FadeTime);
        SceneLoader.s_inst.ForceKickoffCallback(Owner);
    }

    [Message] void Go() => isGo = true;

    [Message]
    void OnClickReturn()
    {
        if (!CanAct())
            return;
        Settings.Remove(MyPageV2Kicker.NextKey);
        Leave(SceneLoader.s_inst!.GoMyPageKicker);
    }

    [Message]
    void CBStatus(SceneObject go)
    {
        if (!CanAct())
            return;
        if (go.Name == "button_level")
            ParamWatcher.DispPlayerLvInfo();
        else
            ShortCutCtrl.Open(null);
    }

    bool CanAct() => isGo && !MsgDlg.IsBgOpening();

    void Leave(Action next)
    {
        isGo = false;
        SceneLoader.s_inst!.FadeOut(FadeTime);
        SceneLoader.s_inst.SetFadeCallBack(() =>
        {
            GuideWin.Clear();
            next();
        });
    }
}

/// <summary>What a <see cref="ClosedRoom"/> is called and how it looks. Of several the last that fits counts.</summary>
public class RoomSign : Component
{
    /// <summary>The name of a mode, such as "LM_EVENT"; empty fits always.</summary>
    public string When = "";

    public string Title = "", Place = "", Music = "mypage";
    [Names("sprite")] public string Icon = "";
    public ShortCutCtrl.Location Location = ShortCutCtrl.Location.Others;
}

using System.Collections;

namespace GlassTide;

/// <summary>
/// Stands in for a screen that is not built yet: it says so, and leads home or on through the shortcut menu. Whoever builds that
/// screen writes over its scene file; this class and the template closed_room go with the last of them.
/// </summary>
public class ClosedRoom : MenuScreen
{
    [Required] public ADVStd Script = null!;
    [Required] public Backdrop Backdrop = null!;
    [Required] public Sprite Icon = null!;

    /// <summary>All that show the room's name.</summary>
    public Label[] Titles = [];

    RoomSign sign = null!;
    bool isGo;

    public override bool CanAct => isGo && base.CanAct;

    protected override ShortCutCtrl.Location Location => sign.Location;

    /// <summary>What the screen that led here has asked for, in all scenes that serve several purposes.</summary>
    static string[] Modes =>
    [
        $"{Mission_Top2.s_ListMode}", $"{CommuSelCtrl3.mode}", $"{Character_Top.s_CharacterTopMode}",
        $"{Character_TopDumy.s_characterTopDumyMode}", $"{Ranking.s_RankingMode}",
    ];

    protected override void OnStarted()
    {
        sign = Owner.GetAllBelow<RoomSign>().Last(sign => sign.When == "" || Modes.Contains(sign.When));
        Array.ForEach(Titles, title => title.Text = sign.Title);
        Icon.Picture = sign.Icon;
        Backdrop.Place = sign.Place;
        JoinShortcuts();
        StartTask(SetUp());
    }

    IEnumerator SetUp()
    {
        yield return Arrive(Script);
        while (!Backdrop.IsShown)
            yield return null;
        PlayMusic(sign.Music);
        Script.GetGuideText("closedRoom");
        Reveal();
    }

    [Message] void Go() => isGo = true;

    [Message]
    void OnClickReturn()
    {
        if (!CanAct)
            return;
        Settings.Remove(MyPageV2Kicker.NextKey);
        LeaveFor(MyPageV2Kicker.Scene);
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

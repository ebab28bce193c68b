using System.Collections;

namespace GlassTide;

/// <summary>
/// The main menu: buttons that open a dialog of its own scene, a page, or another screen.
/// <list type="bullet">
/// <item>here: set-up, the dialogs' messages and leaving</item>
/// <item>.Items: what each button does</item>
/// </list>
/// </summary>
public partial class MenuTop : MenuScreen
{
    public const string Scene = "MenuTop2";

    /// <summary>The setting with the name of a button that the menu presses by itself when it opens.</summary>
    public const string PreselectKey = "MenuToGo";

    /// <summary>Seconds after which a browser that has not taken the focus is no longer waited for.</summary>
    const float BrowserWait = 1;

    /// <summary>The parent of all item buttons.</summary>
    [Required] public SceneObject m_ListGrid = null!;

    readonly DialogSlot m_displayDialog = new();

    /// <summary>The set-up or the save runs, or a page is about to take the menu's place.</summary>
    bool isBusy = true;

    /// <summary>The screen is blocked until the player is back from the browser.</summary>
    bool isWebOpen;

    bool isPaused;

    public override bool CanAct => !isBusy && !m_displayDialog.IsBusy && base.CanAct;

    protected override ShortCutCtrl.Location Location => ShortCutCtrl.Location.Menu;

    protected override string BackFromTalks => "MenuTop";

    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (CanAct)
            OnPressItemAction(go.Name);
    }

    [Message] public void OnClickCloseDialg(SceneObject go) => m_displayDialog.Hide();

    /// <summary>From the transfer dialog.</summary>
    [Message]
    public void OnClickOpenURL(SceneObject go)
    {
        m_displayDialog.Hide();
        Browse(NetworkConfig.ORVARegistURL);
    }

    [Message]
    public void OnClickReturn()
    {
        if (!CanAct)
            return;
        if (m_battle_debug.Owner.Active)
            m_battle_debug.Close();
        else
            LeaveFor(MyPageV2Kicker.Scene);
    }

    protected override void OnStarted()
    {
        JoinShortcuts();
        foreach (var button in m_ListGrid.GetAllBelow<button_item>(inactiveToo: true))
        {
            button.EventTerget = Owner;
            button.Owner.Active = IsOffered(button.Owner.Name);
        }
        m_ListGrid.GetAllBelow<Grid>().ForEach(grid => grid.Place());
        PlayMusic("mypage");
        StartTask(SetUp());
    }

    protected override void OnPaused(bool paused)
    {
        isPaused = paused;
        if (!paused)
            EndBrowsing();
    }

    IEnumerator SetUp()
    {
        yield return ArriveWithoutGuide();
        yield return null;
        Reveal();
        RisingRow.Play(m_ListGrid);
        isBusy = false;
        string preselected = Settings.GetString(PreselectKey);
        Settings.Remove(PreselectKey);
        OnPressItemAction(preselected);
    }

    void Browse(string address)
    {
        if (!Device.Browse(address))
        {
            ErrDlg.Open("infowebview_neterror", null);
            return;
        }
        isWebOpen = true;
        MsgDlg.OpenBg();
        StartTask(WaitForBrowser());
    }

    IEnumerator WaitForBrowser()
    {
        yield return Wait.RealSeconds(BrowserWait);
        if (!isPaused)
            EndBrowsing();
    }

    void EndBrowsing()
    {
        if (!isWebOpen)
            return;
        isWebOpen = false;
        MsgDlg.CloseBg();
    }
}

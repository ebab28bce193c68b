namespace GlassTide;

// What the title offers beside the start: pages, the menu with the player's ID, and the publisher's account service.
public partial class BootLoader2
{
    /// <summary>The months, in Japan's time, in which the title has a notice of its own and the menu offers refunds.</summary>
    static readonly DateTime PeriodStart = new(2019, 10, 25), PeriodEnd = new(2020, 3, 15, 23, 59, 59);

    [Required] public SceneObject m_titleInfo = null!;

    /// <summary>The buttons that lead to the account service.</summary>
    [Required] public SceneObject m_titleBridge = null!, m_titleRegist = null!;

    [Required] public window_offline_menu m_offline_menu = null!;
    [Required] public window_offline_playerid m_offline_playerid = null!;
    [Required] public window_changephone m_changephone = null!;

    /// <summary>A page is open, or a button of the terms has been taken.</summary>
    bool isInfoWebViewOpened;

    /// <summary>The player has gone to the browser.</summary>
    bool isWebOpen;

    bool IsOfflineMenuOpened, IsOfflinePlayerIdOpened;

    /// <summary>0 before the period of the notice, 1 in it, 2 after it.</summary>
    public static int TimePeriod()
    {
        var now = Clock.UtcNow.AddHours(9);
        return now > PeriodEnd ? 2 : now >= PeriodStart ? 1 : 0;
    }

    [Message]
    public void OnClickOpenURL()
    {
        if (IsTitleIdle)
            OpenPage(Webbase.WebDisplayMode.TITLEINFO);
    }

    [Message]
    public void OnClickMenu()
    {
        if (!IsTitleIdle)
            return;
        // The menu logs in, and that makes an account.
        if (!EndPoints.AccountState)
            Settings.SetInt(NewcomerKey, 1);
        IsOfflineMenuOpened = true;
        m_offline_menu.EventTerget = Owner;
        m_offline_menu.InitOfflineMenu();
        m_offline_menu.OpenOfflineMenu();
    }

    [Message] public void OpenPlayerIdJewel() => OpenIdWindow(m_offline_playerid.OpenPlayerIdJewel);
    [Message] public void OpenPlayerId() => OpenIdWindow(m_offline_playerid.OpenPlayerId);
    [Message] public void OpenNews() => OpenPageFromMenu(Webbase.WebDisplayMode.TITLEINFO);
    [Message] public void OpenTerms() => OpenPageFromMenu(Webbase.WebDisplayMode.TITLEMENUPOLICY);
    [Message] public void OnClickClosed() => IsOfflineMenuOpened = IsOfflinePlayerIdOpened = false;

    [Message]
    public void OnClickBridge()
    {
        if (IsTitleIdle)
            Device.Browse(NetworkConfig.ORVABridgeURL);
    }

    [Message]
    public void OnClickRegist()
    {
        if (!IsTitleIdle)
            return;
        m_changephone.EventTerget = Owner;
        m_changephone.Owner.Active = true;
    }

    /// <summary>From the transfer window: the title stays dimmed until the player is back from the browser.</summary>
    [Message]
    public void OnClickOpenURL(SceneObject go)
    {
        if (!IsTitleIdle)
            return;
        m_changephone.Owner.Active = false;
        // Where no browser opens, nobody comes back from it.
        if (!Device.Browse(NetworkConfig.ORVARegistURL))
            return;
        isWebOpen = isInfoWebViewOpened = true;
        MsgDlg.OpenBg();
    }

    [Message] public void OnClickCloseDialg2(SceneObject go) => m_changephone.Owner.Active = false;

    protected override void OnPaused(bool paused)
    {
        if (paused || !isWebOpen)
            return;
        isWebOpen = isInfoWebViewOpened = false;
        MsgDlg.CloseBg();
    }

    /// <summary>Without an address there is no such service, and no button promises one.</summary>
    void OfferAccountButtons()
    {
        m_titleBridge.Active = NetworkConfig.ORVABridgeURL.Length > 0;
        m_titleRegist.Active = NetworkConfig.ORVAHost.Length > 0;
    }

    void OpenIdWindow(Action open)
    {
        if (IsOfflinePlayerIdOpened)
            return;
        IsOfflinePlayerIdOpened = true;
        m_offline_playerid.EventTerget = Owner;
        m_offline_playerid.InitPlayerId();
        open();
    }

    void OpenPageFromMenu(Webbase.WebDisplayMode mode)
    {
        OnClickClosed();
        OpenPage(mode);
    }

    void OpenPage(Webbase.WebDisplayMode mode)
    {
        isInfoWebViewOpened = true;
        // The title's pages can be read before the first copy has been agreed to.
        foreach (string page in ShippedData.Due().Where(static name => name.StartsWith("web", StringComparison.Ordinal)))
            ShippedData.Copy(page, page);
        Webbase.Open(mode, _ => isInfoWebViewOpened = false);
    }
}

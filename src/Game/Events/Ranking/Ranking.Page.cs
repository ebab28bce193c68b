namespace GlassTide;

// The information page of an offer. It covers everything below the head.
public partial class Ranking
{
    const float PageTop = 76;

    /// <summary>The side panel of the item exchange.</summary>
    [Required] public SceneObject m_itemexchangeObj = null!;

    /// <summary>A page is open; it has loaded; it is hidden for the shortcut menu.</summary>
    bool isInfoWebView, isInfoWebViewDone, isSCMenuOn;

    [Message]
    public void OnCallInfoButton(exchange_button row)
    {
        if (!CanAct || string.IsNullOrEmpty(row.url))
            return;
        isInfoWebView = true;
        m_itemexchangeObj.Active = false;
        VOXEMan.Play(ChoiceSound);
        InfoWebView.setFrame(0, PageTop, Screen.Width, Screen.Height - PageTop);
        InfoWebView.loadURL(NetworkConfig.WebURL + row.url);
    }

    [Message]
    void OnInfoWebViewFinishLoad(string page)
    {
        if (!isInfoWebView || isInfoWebViewDone)
            return;
        isInfoWebViewDone = true;
        InfoWebView.hidden(false);
    }

    [Message]
    void CallFromInfoWebView(string text)
    {
        if (isInfoWebView && text.Contains("_cmd_close"))
            ClosePage();
    }

    [Message]
    void OnInfoWebViewError(string page)
    {
        InfoWebView.hidden(true);
        ErrDlg.Open("infowebview_neterror", _ => ClosePage());
    }

    void ClosePage()
    {
        InfoWebView.hidden(true);
        m_itemexchangeObj.Active = true;
        isInfoWebView = false;
        isInfoWebViewDone = false;
        isSCMenuOn = false;
    }

    /// <summary>False while the page is still loading.</summary>
    bool HidePageForShortcuts()
    {
        if (!isInfoWebViewDone)
            return false;
        InfoWebView.hidden(true);
        isSCMenuOn = true;
        return true;
    }

    void FollowShortcutMenu()
    {
        if (!isSCMenuOn || IsLeaving || ShortCutCtrl.IsMenuDispOn())
            return;
        isSCMenuOn = false;
        InfoWebView.hidden(false);
    }
}

using System.Collections;

namespace GlassTide;

// A banner's information page. It covers all but the head, whose back button closes it.
public partial class GachaTopGUI
{
    const int HeadHeight = 76;

    /// <summary>A page was asked for; and it has loaded and is shown.</summary>
    bool isInfoWebView, isInfoWebViewDone;

    /// <summary>The page has made way for the shortcut menu.</summary>
    bool isSCMenuOn;

    /// <summary>The button is named after its page.</summary>
    [Message]
    public void OnClickItemInfo(SceneObject go)
    {
        if (tutoProg != null || !CanAct)
            return;
        VOXEMan.Play(OkSound);
        ShowInfoWeb(go.Name);
    }

    public void ShowInfoWeb(string webURL)
    {
        isInfoWebView = true;
        InfoWebView.setFrame(0, HeadHeight, Screen.Width, Screen.Height - HeadHeight);
        InfoWebView.loadURL(NetworkConfig.WebURL + webURL);
    }

    [Message]
    public void OnInfoWebViewFinishLoad(string callbackdata)
    {
        if (!isInfoWebView || isInfoWebViewDone)
            return;
        isInfoWebViewDone = true;
        m_presentButton.root.Active = false;
        Loader.FadePostionSet(0, -HeadHeight);
        Loader.FadeOut(0);
        InfoWebView.hidden(false);
    }

    [Message]
    public void CallFromInfoWebView(string callbackdata)
    {
        if (isInfoWebView && callbackdata.Contains("_cmd_close"))
            CloseInfoWeb();
    }

    [Message]
    public void OnInfoWebViewError(string callbackdata)
    {
        if (isInfoWebView)
            StartTask(_NetError());
    }

    IEnumerator _NetError()
    {
        HidePage();
        yield return CardDialogs.Error(MsgDlg.Find("infowebview_neterror"));
        isInfoWebView = false;
    }

    void CloseInfoWeb()
    {
        HidePage();
        isInfoWebView = false;
    }

    void HidePage()
    {
        InfoWebView.hidden(true);
        if (!isInfoWebViewDone)
            return;
        isInfoWebViewDone = false;
        Loader.FadeIn(0);
        Loader.FadePostionSet(0, 0);
        m_presentButton.root.Active = true;
    }

    /// <summary>Returns false for a page that is still loading.</summary>
    bool HidePageForShortcuts()
    {
        if (!isInfoWebViewDone)
            return false;
        InfoWebView.hidden(true);
        isSCMenuOn = true;
        return true;
    }

    void ShowPageAfterShortcuts()
    {
        if (IsLeaving || !isInfoWebView || !isSCMenuOn || ShortCutCtrl.IsMenuDispOn())
            return;
        InfoWebView.hidden(false);
        isSCMenuOn = false;
    }
}

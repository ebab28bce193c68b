using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The title's menu: the player's ID, the news and the terms. What leads to the publisher's services is offered in its period, and only
/// where that service has an address.
/// </summary>
public class window_offline_menu : TitleWindow
{
    /// <summary>ID with the bought stones, ID alone, taking an account over, about refunds, the form for a refund.</summary>
    [Required] public SceneObject m_button001 = null!, m_button002 = null!, m_button003 = null!, m_button004 = null!, m_button005 = null!;

    /// <summary>Closes the gaps of those that are not offered.</summary>
    [Required] public Grid grid = null!;

    public void InitOfflineMenu() => Forget();

    public void OpenOfflineMenu()
    {
        Owner.Active = true;
        StartTask(LogInAndAppear());
    }

    [Message] public void OnClickPlayerIdJewel() => Leave("OpenPlayerIdJewel");
    [Message] public void OnClickPlayerId() => Leave("OpenPlayerId");
    [Message] public void OnClickNews() => Leave("OpenNews");
    [Message] public void OnClickTerms() => Leave("OpenTerms");
    [Message] public void OnClickClose() => Leave("OnClickClosed");
    [Message] public void OnClickRepayInfo() => Device.Browse(NetworkConfig.ORVARepayInfoURL);
    [Message] public void OnClickRepayForm() => Device.Browse(NetworkConfig.ORVARepayURL);

    [Message]
    public void OnClickChangePhone()
    {
        if (Device.Browse(NetworkConfig.ORVAContinueURL))
            SceneLoader.GoHomeWithLogin();
    }

    IEnumerator LogInAndAppear()
    {
        if (!EndPoints.LoginState)
        {
            yield return Connect(Service.check_server(), Service.login());
            if (epSt is not (0 or EndPoints.NoAccount))
            {
                yield return TellAndRestart();
                yield break;
            }
            if (reply.GetText("tag_name") is { Length: > 0 } tag)
                Settings.SetString("TAGNAME", tag);
        }
        int period = BootLoader2.TimePeriod();
        m_button001.Active = period < 2;
        m_button002.Active = true;
        m_button003.Active = period == 1 && NetworkConfig.ORVAHost.Length > 0;
        m_button004.Active = period == 1 && NetworkConfig.ORVARepayInfoURL.Length > 0;
        m_button005.Active = period == 2 && Settings.GetString("ORVAREPAY").Length > 0;
        CentreButtons();
        Appear();
    }

    void CentreButtons()
    {
        const int mostRows = 4;
        int count = grid.Owner.Children.Count(static button => button.Active), columns = count > mostRows ? 2 : 1, rows = (count + columns - 1) / columns;
        grid.MaxPerLine = columns;
        grid.Owner.LocalPosition = new Vector3((1 - columns) * grid.CellWidth / 2, (rows - 1) * grid.CellHeight / 2, 0);
        grid.Place();
    }
}

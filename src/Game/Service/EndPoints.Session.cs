using System.Collections;

namespace GlassTide;

// Who the player is. All of it outlasts the restart to the title.
public partial class EndPoints
{
    /// <summary>The name of this installation.</summary>
    static string? m_UUID;

    /// <summary>The sessions with the publisher's account service and with the game server.</summary>
    static string m_ORVANativeId = "", m_SessionKey = "";

    /// <summary>Names the player to game servers; empty before the login.</summary>
    public static string SessionKey => m_SessionKey;

    public static bool LoginState => m_SessionKey.Length > 0;

    /// <summary>This installation has a name.</summary>
    public static bool AccountState => !string.IsNullOrEmpty(m_UUID);

    /// <summary>Reads the installation's name anew. The setting FORCEREAD = 1 throws it away, once.</summary>
    public void resetuuid()
    {
        if (Settings.GetInt("FORCEREAD") == 1)
        {
            UIID.reset();
            Settings.SetInt("FORCEREAD", 0);
        }
        m_UUID = UIID.get();
    }

    /// <summary>Gives the installation a name unless it has one.</summary>
    public IEnumerator create_user(string? invite_code)
    {
        resetuuid();
        m_UUID = UIID.create();
        yield return null;
    }

    /// <summary>Opens a session with the game server, for which the publisher's account service vouches.</summary>
    public IEnumerator login()
    {
        resetuuid();
        if (m_isUseLocalMst)
        {
            yield return login_dummy();
            yield break;
        }
        yield return _create_native_token();
        yield return Ask("session/start", new() { ["nsid"] = m_ORVANativeId, ["fcm_id"] = PushReceiver.pushReceivedToken }, _logincallback);
        if (m_StatusCode == NoAccount)
            m_StatusCode = 0;
    }

    /// <summary>Asks whether this edition is still under review, and then moves to the reviewers' server.</summary>
    public IEnumerator check_server()
    {
        if (m_isUseLocalMst)
            yield break;
        yield return Ask("util/get_init_params", new() { ["app_code"] = NetworkConfig.AppCode });
        if (m_Json.GetBool("in_review") && m_Json["review_server"]?.GetText("server_addr") is { Length: > 0 } address)
            NetworkConfig.OverwriteServer(address);
    }

    IEnumerator _create_native_token()
    {
        yield return Ask("session/create_native_token");
        m_UUID = UIID.create();
        m_RequestURL = NetworkConfig.ORVAHost + "/native/session";
        m_RequestArgs = new() { ["UUID"] = m_UUID, ["deviceType"] = NetworkConfig.device_type, ["nativeToken"] = m_Json.GetText("native_token") };
        yield return Request(bORVAServer: true);
    }

    static string? _logincallback(Json res)
    {
        m_SessionKey = res.GetText("session_key");
        return res.Has("session_key") ? null : "Login Failed";
    }
}

using System.Collections;

namespace GlassTide;

// A request goes out until it has an answer that the screen can use, or the player gives up. Only then does the screen be notified of it.
public partial class EndPoints
{
    /// <summary>The login's status for a device that the server does not know yet.</summary>
    public const int NoAccount = 4002;

    const int NewVersion = 1201, Maintenance = 2101;

    /// <summary>Seconds that a request may take.</summary>
    public float m_Timeout = 180;

    /// <summary>Sends nothing: remote operations end at once, and status and text stay those of the operation before.</summary>
    public bool m_isUseLocalMst;

    /// <summary>What went wrong with the request under way; with it the player is asked whether to try again.</summary>
    string? m_ErrorMessage;
    bool m_Retry;

    /// <summary>The highest level that is not worth telling the advertising partner; -1 before the first reply.</summary>
    int playerLevelAtLogin = -1;

    static long Now => new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Where a game server takes an operation such as "friend/search".</summary>
    static string Address(string operation) => $"{NetworkConfig.APIHost}/qn-api/{operation}.api";

    /// <summary>A whole remote operation.</summary>
    IEnumerator Ask(string operation, Json? args = null, Action<Json>? func = null)
    {
        m_RequestURL = Address(operation);
        m_RequestArgs = args;
        yield return Request(func);
    }

    static Json Strings(IEnumerable<string?>? texts) => Json.Array((texts ?? []).Select(text => (Json)(text ?? "")));

    /// <summary>Game servers take flags as numbers.</summary>
    static Json Flag(bool flag) => flag ? 1 : 0;

    /// <summary>Posts <see cref="m_RequestArgs"/> to <see cref="m_RequestURL"/> and leaves status and reply.</summary>
    /// <param name="func">Sees each reply first, and turns it down by setting <see cref="m_ErrorMessage"/>.</param>
    /// <param name="bORVAServer">It goes to the publisher's account service, which knows no envelope.</param>
    /// <param name="isDirect">Any reply will do; only its text is kept.</param>
    IEnumerator Request(Action<Json>? func = null, bool bORVAServer = false, bool isDirect = false)
    {
        if (m_isUseLocalMst)
            yield break;
        var (address, body) = (m_RequestURL, m_RequestArgs ?? new Json());
        if (!bORVAServer)
            AddEnvelope(body);
        var loader = SceneLoader.s_inst;
        var indicator = loader ? StartTask(loader.ConnectingIconDispCor(null)) : null;
        bool bgOpen = false;
        while (true)
        {
            m_Retry = false;
            m_ErrorMessage = null;
            m_StatusCode = 0;
            body["time"] = Now;
            var call = Post(address, body, m_Timeout);
            yield return call;
            m_ErrorMessage = FaultOf(call);
            if (m_ErrorMessage == null)
            {
                m_Text = call.Text;
                if (isDirect)
                    break;
                m_Json = Json.Parse(m_Text) is { Kind: JsonKind.Object } reply ? reply : new Json();
                if (bORVAServer)
                    m_ORVANativeId = m_Json.GetText("nativeSessionId");
                else
                    ReadEnvelope();
                func?.Invoke(m_Json);
            }

            if (m_StatusCode is (>= 1001 and <= 1003) or NewVersion or 1202 or (>= 2001 and <= 2006))
                yield return ErrDlg.OpenSAErr(m_StatusCode, true, m_StatusCode == NewVersion ? openapp_abort : finish_abort);
            else if (m_StatusCode == Maintenance)
                OpenFault("sa_error_2101", JsonUtil.GetString(m_Json, "error_mes", ""), ref bgOpen);
            else if (m_StatusCode != NoAccount && !string.IsNullOrEmpty(m_ErrorMessage))
                OpenFault("sa_error_0000", m_ErrorMessage, ref bgOpen);
            else
                break;
            // Every other answer restarts the game, and this task ends with it.
            while (!m_Retry)
                yield return null;
        }
        if (bgOpen)
            ErrDlg.CloseBg();
        if (indicator == null || !loader)
            yield break;
        loader.ConnectingIconSetTerm(true);
        // A few screens run their request beside the runner: it may end while this one still waits for the sign to go.
        var outcome = (m_StatusCode, m_Text, m_Json);
        yield return indicator;
        (m_StatusCode, m_Text, m_Json) = outcome;
    }

    static void AddEnvelope(Json body)
    {
        body["ver"] = JsonUtil.GetInt(NetworkConfig.APIVersion);
        body["device_type"] = NetworkConfig.device_type;
        if (LoginState)
            body["session_key"] = m_SessionKey;
        body["request_id"] = (long)(Clock.RealNow * 1000);
    }

    static HttpCall Post(string address, Json body, double timeout) => new HttpCall(address)
    {
        Body = body.ToUtf8(),
        Headers = { ["User-Agent"] = "Quorin/" + NetworkConfig.AppVersion, ["Content-type"] = "text/json" },
        Timeout = timeout,
    }.Send();

    static string? FaultOf(HttpCall call) => call.State switch
    {
        HttpState.Done => call.Code == 200 ? null : $"Response Code {call.Code}",
        HttpState.Failed => " ",
        _ => "Connection Timeout.",
    };

    void ReadEnvelope()
    {
        bool hasStatus = m_Json["status_code"]?.Kind == JsonKind.Number;
        m_StatusCode = hasStatus ? JsonUtil.GetInt(m_Json, "status_code") : 0;
        if (hasStatus && m_StatusCode == 0)
        {
            if (m_Json.GetObject("player") is { } player)
                TrackLevel(ParamWatcher.mst_lvup_player_array.GetLvInExp(JsonUtil.GetInt(player, "exp"), 1));
        }
        else if (!hasStatus || m_Json["behavior_code"]?.Kind != JsonKind.Number)
            m_ErrorMessage = "Unknown Format.";
        else if (m_Json.GetLong("behavior_code") != 0)
            m_ErrorMessage = $"StatusCode ({m_StatusCode})" + (m_Json["error_mes"] is { Kind: JsonKind.Text } words ? " " + words.Text : "");
    }

    /// <summary>Tells of levels 3 and 11 once, and not if the player had them when he came.</summary>
    void TrackLevel(int level)
    {
        if (level <= playerLevelAtLogin)
            return;
        if (playerLevelAtLogin != -1)
            AdTrackingSendEvent.senddata(level < 11 ? "Player_level3" : "Player_level11");
        playerLevelAtLogin = level < 3 ? 2 : level < 11 ? 10 : 1000;
    }

    void OpenFault(string id, string words, ref bool bgOpen)
    {
        var data = MsgDlg.Find(id)!;
        data.m_title = Texts.Fill(data.m_title, m_StatusCode);
        data.m_message = Texts.Fill(data.m_message, words);
        // The background stays from one try to the next, so that it does not flicker.
        if (!bgOpen)
            ErrDlg.OpenBg();
        bgOpen = true;
        ErrDlg.Open(data, finish_error, bgOpen: false);
    }

    void finish_error(int result)
    {
        if (result == 0)
            finish_abort(result);
        else if (result == 1)
        {
            m_ErrorMessage = null;
            m_Retry = true;
        }
    }

    static void finish_abort(int result)
    {
        CrashWatch.DelPrefs();
        SceneLoader.GoHomeWithLogin();
    }

    static void openapp_abort(int result)
    {
        finish_abort(result);
        if (NetworkConfig.AppStoreURL.Length == 0)
            return;
        Device.Browse(NetworkConfig.AppStoreURL);
        World.Quit();
    }
}

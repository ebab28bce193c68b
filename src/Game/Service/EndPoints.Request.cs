using System.Collections;

namespace GlassTide;

// A request goes out until it has an answer that the screen can use, or the player gives up. Only then does the screen hear of it.
public partial class EndPoints
{
    /// <summary>The login's status for a device that the server does not know yet.</summary>
    public const int NoAccount = 4002;

    const int NewVersion = 1201, Maintenance = 2101;

    /// <summary>Seconds that a request may take.</summary>
    public float m_Timeout = 180;

    /// <summary>Sends nothing: remote operations end at once, and status and text stay those of the operation before.</summary>
    public bool m_isUseLocalMst;

    /// <summary>The highest level that is not worth telling the advertising partner; -1 before the first reply.</summary>
    int playerLevelAtLogin = -1;

    static long Now => new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Where a game server takes an operation such as "friend/search".</summary>
    static string Address(string operation) => $"{NetworkConfig.APIHost}/qn-api/{operation}.api";

    /// <summary>A whole remote operation.</summary>
    IEnumerator Ask(string operation, Json? args = null, Func<Json, string?>? func = null)
    {
        m_RequestURL = Address(operation);
        m_RequestArgs = args;
        yield return Request(func);
    }

    static Json Strings(IEnumerable<string?>? texts) => Json.Array((texts ?? []).Select(text => (Json)(text ?? "")));

    /// <summary>Game servers take flags as numbers.</summary>
    static Json Flag(bool flag) => flag ? 1 : 0;

    /// <summary>Posts <see cref="m_RequestArgs"/> to <see cref="m_RequestURL"/> and leaves status and reply.</summary>
    /// <param name="func">Sees each reply first, and turns it down by returning what is wrong with it.</param>
    /// <param name="bORVAServer">It goes to the publisher's account service, which knows no envelope.</param>
    /// <param name="isDirect">Any reply will do; only its text is kept.</param>
    IEnumerator Request(Func<Json, string?>? func = null, bool bORVAServer = false, bool isDirect = false)
    {
        if (m_isUseLocalMst)
            yield break;
        var (address, body) = (m_RequestURL, m_RequestArgs ?? new Json());
        if (!bORVAServer)
            AddEnvelope(body);
        var loader = SceneLoader.s_inst;
        var indicator = loader ? StartTask(loader.ConnectingIconDispCor(null)) : null;
        Outcome outcome;
        bool isBgOpen = false;
        while (true)
        {
            body["time"] = Now;
            var call = Post(address, body, m_Timeout);
            yield return call;
            outcome = ReadOutcome(call, bORVAServer, isDirect, func);
            int status = outcome.Status;
            if (status is (>= 1001 and <= 1003) or NewVersion or 1202 or (>= 2001 and <= 2006))
            {
                yield return ErrDlg.OpenSAErr(status, true, status == NewVersion ? openapp_abort : finish_abort);
                while (true)
                    yield return null; // the game restarts, and this task ends with it
            }
            if (FaultDialog(outcome) is not { } dialog)
                break;
            // The background stays from one try to the next, so that it does not flicker.
            if (!isBgOpen)
                ErrDlg.OpenBg();
            isBgOpen = true;
            yield return AskForRetry(dialog);
        }
        if (isBgOpen)
            ErrDlg.CloseBg();
        if (indicator != null && loader)
        {
            loader.ConnectingIconSetTerm(true);
            yield return indicator;
        }
        m_StatusCode = outcome.Status;
        m_Text = outcome.Text;
        if (!isDirect)
            m_Json = outcome.Reply;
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

    Outcome ReadOutcome(HttpCall call, bool isFromAccountService, bool isDirect, Func<Json, string?>? check)
    {
        if (FaultOf(call) is { } fault)
            return new() { Fault = fault };
        if (isDirect)
            return new() { Text = call.Text };
        var outcome = new Outcome { Text = call.Text, Reply = Json.Parse(call.Text) is { Kind: JsonKind.Object } reply ? reply : new Json() };
        if (isFromAccountService)
            m_ORVANativeId = outcome.Reply.GetText("nativeSessionId");
        else
            ReadEnvelope(outcome);
        outcome.Fault = check?.Invoke(outcome.Reply) ?? outcome.Fault;
        return outcome;
    }

    void ReadEnvelope(Outcome outcome)
    {
        var reply = outcome.Reply;
        bool hasStatus = reply["status_code"]?.Kind == JsonKind.Number;
        outcome.Status = hasStatus ? JsonUtil.GetInt(reply, "status_code") : 0;
        if (hasStatus && outcome.Status == 0)
        {
            if (reply.GetObject("player") is { } player)
                TrackLevel(ParamWatcher.mst_lvup_player_array.GetLvInExp(JsonUtil.GetInt(player, "exp"), 1));
        }
        else if (!hasStatus || reply["behavior_code"]?.Kind != JsonKind.Number)
            outcome.Fault = "Unknown Format.";
        else if (reply.GetLong("behavior_code") != 0)
            outcome.Fault = $"StatusCode ({outcome.Status})" + (reply["error_mes"] is { Kind: JsonKind.Text } words ? " " + words.Text : "");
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

    /// <summary>What the player is told of an answer that no screen can use; null for any other.</summary>
    static MsgDlgCore.TextData? FaultDialog(Outcome outcome)
    {
        bool isMaintenance = outcome.Status == Maintenance;
        if (!isMaintenance && (outcome.Status == NoAccount || string.IsNullOrEmpty(outcome.Fault)))
            return null;
        var dialog = MsgDlg.Find(isMaintenance ? "sa_error_2101" : "sa_error_0000")!;
        dialog.m_title = Texts.Fill(dialog.m_title, outcome.Status);
        dialog.m_message = Texts.Fill(dialog.m_message, isMaintenance ? JsonUtil.GetString(outcome.Reply, "error_mes", "") : outcome.Fault);
        return dialog;
    }

    /// <summary>A coroutine that ends when the player wants another try. Any other answer restarts the game, and the request ends with it.</summary>
    static IEnumerator AskForRetry(MsgDlgCore.TextData dialog)
    {
        bool isRetried = false;
        ErrDlg.Open(dialog, result => isRetried = finish_error(result), bgOpen: false);
        while (!isRetried)
            yield return null;
    }

    /// <summary>Whether the player wants another try; otherwise the game restarts.</summary>
    static bool finish_error(int result)
    {
        if (result == 0)
            finish_abort(result);
        return result == 1;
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

    /// <summary>What came of one request. A few run beside the runner, so nothing is shared until a request is over.</summary>
    sealed class Outcome
    {
        public int Status;
        public string Text = "";
        public Json Reply = new();

        /// <summary>With it the player is asked whether to try again.</summary>
        public string? Fault;
    }
}

namespace GlassTide.Server;

/// <summary>
/// A login has three steps, each of which shows what the one before got: a token from the game server, a session with the publisher's
/// account service, and the session key. Here one program plays both servers.
/// </summary>
static class Sessions
{
    /// <summary>The key of a player who has logged in without asking anybody.</summary>
    const string LocalKey = "dummy";

    static string? token, accountSession, key;

    static Sessions() => World.Resetting += () => (token, accountSession, key) = (null, null, null);

    /// <summary>A request without a key can only be the player's, too; one with an old key is sent back to the title.</summary>
    public static void Check(Json request)
    {
        if (request.GetText("session_key") is not ("" or LocalKey) and var shown && shown != key)
            throw new Refusal(Status.SessionLost, "that is not the key of the last login");
    }

    /// <summary>The account service's step. It knows no envelope, and returns strangers with nothing.</summary>
    public static Json Vouch(Json request) =>
        Redeem(ref token, request.GetText("nativeToken")) ? new() { ["nativeSessionId"] = accountSession = NewName() } : new();

    [Operation("util/get_init_params")]
    static Json CheckServer(Json request) => new() { ["in_review"] = false };

    /// <summary>The shipped tables have no digest, and this server has no newer ones.</summary>
    [Operation("master/check_update")]
    static Json CheckTables(Json request) => new() { ["digests"] = new Json() };

    [Operation("session/create_native_token")]
    static Json CreateToken(Json request) => new() { ["native_token"] = token = NewName() };

    [Operation("session/start")]
    static Json Start(Json request)
    {
        if (!Redeem(ref accountSession, request.GetText("nsid")))
            throw new Refusal(Status.SessionLost, "the account service has not vouched for this login");
        return new() { ["tag_name"] = JsonUtil.GetStringForce(Account.Read().Player, "user_code", ""), ["session_key"] = key = NewName() };
    }

    static string NewName() => $"{Guid.NewGuid():N}";

    /// <summary>Each proof is good once.</summary>
    static bool Redeem(ref string? given, string shown)
    {
        if (given != shown)
            return false;
        given = null;
        return true;
    }
}

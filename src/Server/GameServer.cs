using System.Reflection;

namespace GlassTide.Server;

/// <summary>
/// The game server inside the program. It gets the same requests as one out in the network and gives the same replies, from the player's
/// own save and the game's content. The game does not know that it is there.
/// </summary>
public static class GameServer
{
    const string Prefix = "/qn-api/", Suffix = ".api";

    static Dictionary<string, Func<Json, Json>>? handlers;

    static Dictionary<string, Func<Json, Json>> Handlers => handlers ??= (
        from type in typeof(GameServer).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let operation = method.GetCustomAttribute<OperationAttribute>()
        where operation != null
        select (operation.Name, method.CreateDelegate<Func<Json, Json>>())).ToDictionary();

    public static void Install() => Http.Server = Answer;

    /// <summary>Null for what is none of its business: files, and everything once the settings name another server.</summary>
    public static HttpReply? Answer(HttpCall call)
    {
        if (NetworkConfig.APIHost != "" || call.Body == null || !call.Address.StartsWith('/'))
            return null;
        if (Json.Parse(call.Body) is not { Kind: JsonKind.Object } request)
            return new(400, "A request is a JSON object");
        try
        {
            return Route(call.Address, request) is { } reply ? new(200, reply.ToUtf8()) : new(404, $"There is nothing at {call.Address}");
        }
        catch (Exception e)
        {
            Log.Error($"The game server, answering {call.Address}", e);
            return new(500, e.Message);
        }
    }

    static Json? Route(string path, Json request)
    {
        if (path == "/native/session")
            return Sessions.Vouch(request);
        bool isOperation = path.StartsWith(Prefix, StringComparison.Ordinal) && path.EndsWith(Suffix, StringComparison.Ordinal);
        return isOperation ? Serve(path[Prefix.Length..^Suffix.Length], request) : null;
    }

    static Json Serve(string operation, Json request)
    {
        try
        {
            if (!Handlers.TryGetValue(operation, out var handler))
            {
                Log.Warn($"The game server cannot do \"{operation}\"{Hint.Nearest(operation, Handlers.Keys)}: docs/service.md tells how it learns to");
                throw new Refusal(Status.NoSuchOperation, "no such operation");
            }
            if (!operation.StartsWith("session/", StringComparison.Ordinal))
                Sessions.Check(request);
            return InEnvelope(0, handler(request));
        }
        catch (Refusal refusal)
        {
            Log.Info($"The game server refuses {operation} with {(int)refusal.Status}: {refusal.Message}");
            return InEnvelope((int)refusal.Status, new() { ["error_mes"] = refusal.Message });
        }
    }

    /// <summary>"behavior_code" would offer the player another try; here that would end the same way, so the screen decides.</summary>
    static Json InEnvelope(int status, Json reply)
    {
        (reply["behavior_code"], reply["status_code"], reply["verup_code"]) = (0, status, 0);
        return reply;
    }
}

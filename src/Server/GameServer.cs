using System.Reflection;

namespace GlassTide.Server;

/// <summary>
/// The game server inside the program. It gets the same requests as one out in the network and gives the same replies, from the player's
/// own save and the game's content. The game does not know that it is there.
/// </summary>
public static class GameServer
{
    const string Prefix = "/qn-api/", Suffix = ".api";

    static readonly MethodInfo[] Methods =
        [.. typeof(GameServer).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))];

    static readonly Dictionary<string, Func<Json, Json>> Handlers = (
        from method in Methods
        from operation in method.GetCustomAttributes<OperationAttribute>()
        select (operation.Name, method.CreateDelegate<Func<Json, Json>>())).ToDictionary();

    static readonly ILookup<string, Action<Json, Json>> Amendments = (
        from method in Methods
        from amends in method.GetCustomAttributes<AmendsAttribute>()
        select (amends.Operation, Method: method.CreateDelegate<Action<Json, Json>>())).ToLookup(entry => entry.Operation, entry => entry.Method);

    /// <summary>The remote operations that it answers, as "family/operation".</summary>
    public static IEnumerable<string> Operations => Handlers.Keys;

    static bool IsInCharge => NetworkConfig.APIHost == "";

    public static void Install()
    {
        Http.Server = Answer;
        EndPoints.Amend = (operation, asked, reply) => IsInCharge ? Amend(operation, asked, reply) : 0;
    }

    /// <summary>Null for what is none of its business: files, and everything once the settings name another server.</summary>
    public static HttpReply? Answer(HttpCall call) =>
        IsInCharge && call.Body != null && call.Address.StartsWith('/') ? Answer(call.Address, call.Body) : null;

    /// <summary>Adds what the server knows to the reply of a local operation, and returns the status.</summary>
    public static int Amend(string operation, Json asked, Json reply)
    {
        // Without a save there is nothing to add.
        if (!reply.Has("player"))
            return 0;
        try
        {
            foreach (var amend in Amendments[operation])
                amend(asked, reply);
            return 0;
        }
        catch (Refusal refusal)
        {
            Note(operation, refusal);
            return (int)refusal.Status;
        }
    }

    /// <summary>Answers what was posted to a path, whichever way it came.</summary>
    public static HttpReply Answer(string path, byte[] body)
    {
        if (Json.Parse(body) is not { Kind: JsonKind.Object } request)
            return new(400, "A request is a JSON object");
        try
        {
            return Route(path, request) is { } reply ? new(200, reply.ToUtf8()) : new(404, $"There is nothing at {path}");
        }
        catch (Exception e)
        {
            Log.Error($"The game server, answering {path}", e);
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
            Note(operation, refusal);
            return InEnvelope((int)refusal.Status, new() { ["error_mes"] = refusal.Message });
        }
    }

    static void Note(string operation, Refusal refusal) => Log.Info($"The game server refuses {operation} with {(int)refusal.Status}: {refusal.Message}");

    /// <summary>"behavior_code" would offer the player another try; here that would end the same way, so the screen decides.</summary>
    static Json InEnvelope(int status, Json reply)
    {
        reply["behavior_code"] = 0;
        reply["status_code"] = status;
        reply["verup_code"] = 0;
        return reply;
    }
}

using System.Collections;

namespace GlassTide.Tests;

/// <summary>A test that runs operations of the game service the way a screen does.</summary>
public abstract class OperationTest : ServicesTest
{
    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>What the runner has told of the last operation; null while that runs.</summary>
    protected (int Status, string Text)? Outcome { get; private set; }

    protected void Begin(IEnumerator operation)
    {
        Outcome = null;
        Service.StartTask(Service.ExCall(operation, (status, text) => Outcome = (status, text), false));
    }

    protected int End()
    {
        Player.StepUntil(() => Outcome != null, 3, "the end of the operation");
        return Outcome!.Value.Status;
    }

    protected int Status(IEnumerator operation)
    {
        Begin(operation);
        return End();
    }

    /// <summary>The reply of an operation that has to succeed.</summary>
    protected Json Reply(IEnumerator operation)
    {
        Assert.Equal(0, Status(operation));
        return Json.Parse(Outcome!.Value.Text)!;
    }
}

/// <summary>The same against a server that says what the test tells it to, and then {"status_code":0}.</summary>
public abstract class WireTest : OperationTest
{
    readonly Queue<HttpReply> replies = [];

    protected WireTest() => Http.Server = call =>
    {
        if (call.Body == null)
            return null;
        Sent.Add((call.Address, Json.Parse(call.Body)!));
        return replies.TryDequeue(out var reply) ? reply : new(200, """{"status_code":0}""");
    };

    protected List<(string Address, Json Body)> Sent { get; } = [];

    /// <summary>The requests as "family/operation {own keys}", with ' for ".</summary>
    protected IEnumerable<string> Said => Sent.Select(request =>
    {
        var own = request.Body.Copy();
        foreach (string key in (string[])["ver", "device_type", "session_key", "request_id", "time"])
            own.Remove(key);
        return $"{request.Address.Replace("/qn-api/", "").Replace(".api", "")} {own.ToText().Replace('"', '\'')}";
    });

    protected void WillSay(string reply, int code = 200) => replies.Enqueue(new(code, reply.Replace('\'', '"')));
}

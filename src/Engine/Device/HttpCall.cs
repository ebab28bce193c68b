using System.Text;

namespace GlassTide.Engine;

public enum HttpState
{
    /// <summary>Not yet sent.</summary>
    New,

    /// <summary>On its way.</summary>
    Busy,

    /// <summary>There is an answer, whatever its code.</summary>
    Done,

    /// <summary>There was no connection, or it broke.</summary>
    Failed,

    TimedOut,
    Stopped,
}

/// <summary>What a server answers.</summary>
public sealed record HttpReply(int Code, byte[] Body)
{
    public HttpReply(int code, string text) : this(code, Encoding.UTF8.GetBytes(text)) { }
}

/// <summary>One request to a server. A coroutine yields it and then looks at its state, code and body.</summary>
/// <example><code>
/// var call = new HttpCall(address) { Body = json.ToUtf8(), Headers = { ["Content-type"] = "text/json" }, Timeout = 180 }.Send();
/// yield return call;
/// if (call.State == HttpState.Done &amp;&amp; call.Code == 200) Read(call.Text);
/// </code></example>
public sealed class HttpCall(string address) : IRequest
{
    readonly CancellationTokenSource stop = new();

    public string Address { get; } = address;

    /// <summary>POST if there is a body, else GET.</summary>
    public string Method => Body == null ? "GET" : "POST";

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);
    public byte[]? Body { get; init; }

    /// <summary>Real seconds for the whole call.</summary>
    public double Timeout { get; init; } = 60;

    public HttpState State { get; private set; }
    public bool IsDone => State > HttpState.Busy;

    /// <summary>How much of the answer is there, 0 to 1; 0 while nobody knows.</summary>
    public float Progress { get; internal set; }

    /// <summary>The server's code; 0 without an answer.</summary>
    public int Code { get; private set; }

    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Why there is no answer.</summary>
    public string Fault { get; private set; } = "";

    internal CancellationToken Stopping => stop.Token;

    /// <summary>Sends it, once. <paramref name="done"/> is called in a later frame, also when it fails.</summary>
    public HttpCall Send(Action<HttpCall>? done = null)
    {
        if (State != HttpState.New)
            throw new InvalidOperationException($"{this} was sent before: a request goes out once, make a new one");
        State = HttpState.Busy;
        Http.Send(this, done);
        return this;
    }

    /// <summary>Gives it up; it is then done without an answer.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        End(HttpState.Stopped, "it was stopped");
        stop.Cancel();
    }

    public override string ToString() => $"{Method} {Address}";

    internal void Answer(HttpReply reply)
    {
        State = HttpState.Done;
        Code = reply.Code;
        Bytes = reply.Body;
        Progress = 1;
    }

    internal void End(HttpState state, string fault)
    {
        State = state;
        Fault = fault;
    }
}

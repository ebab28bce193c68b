using System.Collections;

namespace GlassTide;

/// <summary>
/// The answer to an operation, for a coroutine that goes on with it:
/// <code>
/// var reply = new ServiceReply();
/// yield return reply.Of(service.depotlist());
/// </code>
/// </summary>
public sealed class ServiceReply
{
    /// <summary>0 for success.</summary>
    public int Status { get; private set; }

    public string Text { get; private set; } = "";

    /// <summary>An empty object unless the text is JSON.</summary>
    public Json Body => Json.Parse(Text) ?? new();

    /// <inheritdoc cref="EndPoints.ExCall"/>
    public IEnumerator Of(IEnumerator operation, bool isCount = true) => EndPoints.s_inst!.ExCall(operation, Take, isCount);

    void Take(int status, string text)
    {
        Status = status;
        Text = text;
    }
}

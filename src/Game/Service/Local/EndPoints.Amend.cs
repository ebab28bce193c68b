using System.Collections;

namespace GlassTide;

// Shipped files cannot know of a new friend, a running tour or a cleared level. The embedded server adds that to their replies.
public partial class EndPoints
{
    /// <summary>
    /// Changes the reply of a local operation and returns its status. The reply shares the save's own lists: those are replaced by
    /// copies, never changed in place.
    /// </summary>
    public delegate int Amendment(string operation, Json asked, Json reply);

    /// <summary>Null while no server is installed: local operations then answer as shipped.</summary>
    public static Amendment? Amend { get; set; }

    /// <summary>Like <see cref="_LoadDummyJSON"/>, with what the server adds.</summary>
    IEnumerator AnswerAmended(string operation, string file, Json? asked = null)
    {
        m_Text = Amended(operation, LendState(LoadLocalJson(file)), asked).ToText();
        yield break;
    }

    Json Amended(string operation, Json reply, Json? asked = null)
    {
        if (Amend?.Invoke(operation, asked ?? new(), reply) is int status and not 0)
            m_StatusCode = status;
        return reply;
    }
}

/*
 * Names a server operation and its fields for each request about other players, and hands them to
 * Ask, whose coroutine the caller has to run. Requests that concern one friend go through
 * AskAbout, which adds the friend's number. The replies to the two invitation requests are also
 * remembered in fields here, so that a repeated call can be answered without the server. Both read
 * the shared reply fields only after Ask has finished.
 */
using System.Collections;

namespace GlassTide;

// Other players: friends, invitations, comments, rankings. And the talks of events.
public partial class EndPoints
{
    /// <summary>Seconds for which the state of the invitations counts as fresh.</summary>
    const int InviteCacheTime = 300;

    /// <summary>
    /// Null means that nothing is remembered yet and the next call has to ask.
    /// </summary>
    string? m_InviteCode, m_CheckInviteJson;
    /// <summary>
    /// The moment at which the remembered status expires, not the moment at which it was fetched.
    /// </summary>
    DateTime m_CheckInviteTime;

    /// <summary>The friends came with the program: nobody is asked.</summary>
    public IEnumerator friendlist() => AnswerAmended("friendlist", "api/get_friends.json");

    public IEnumerator frienderase(int friend_uid) => AskAbout("friend/dissolve", friend_uid);
    public IEnumerator friendrequestlist() => Ask("friend/get_recv_request");
    public IEnumerator friendrequestallow(int friend_uid) => AskAbout("friend/accept_request", friend_uid);
    public IEnumerator friendrequestcancel(int friend_uid) => AskAbout("friend/reject_request", friend_uid);
    public IEnumerator friendsearch(string searchstr) => Ask("friend/search", new() { ["friend_code"] = searchstr });
    public IEnumerator friendrequestsendlist() => Ask("friend/get_send_request");

    /// <param name="message">Game servers take none.</param>
    public IEnumerator friendrequest(int friend_uid, string? message) => AskAbout("friend/send_request", friend_uid);

    public IEnumerator friendrequestsendcancel(int friend_uid) => AskAbout("friend/recall_request", friend_uid);
    public IEnumerator send_goodjob(int user_id) => Ask("extra/goodjob", new() { ["user_id"] = user_id });

    /// <summary>What players are asked to comment on. Its reply also brings the player's items up to date.</summary>
    public IEnumerator topic() => Ask("extra/get_topic");

    /// <summary>
    /// Topic and answer travel in one field, split by a line break: "Food" and "Rice" become
    /// "Food", a new line, "Rice".
    /// </summary>
    public IEnumerator topicwrite(string topic, string answer, int require_cp) =>
        Ask("extra/save_suggest", new() { ["suggest"] = $"{topic}\n{answer}", ["require_cp"] = require_cp });

    public IEnumerator event_communities(string mst_event_id) => Ask("community/event_community_select", new() { ["mst_event_id"] = mst_event_id });

    public IEnumerator event_community(string mst_event_community_id) =>
        Ask("community/event_community", new() { ["mst_event_community_id"] = mst_event_community_id });

    public IEnumerator ranking(string mst_ranking_id, bool jump_top, int target_user_id, string arrange) => Ask("ranking/get_ranking",
        new() { ["mst_ranking_id"] = mst_ranking_id, ["jump_top"] = Flag(jump_top), ["target_user_id"] = target_user_id, ["arrange"] = arrange });

    /// <summary>The code never changes: the server is asked until it has told it once.</summary>
    public IEnumerator get_invite_code()
    {
        if (m_isUseLocalMst)
            yield break;
        if (m_InviteCode != null)
        {
            // Builds the reply from the remembered code, with both codes 0 so that it reads as a
            // success.
            Answer(0, new Json { ["behavior_code"] = 0, ["status_code"] = 0, ["invite_code"] = m_InviteCode, ["verup_code"] = 0 });
            yield break;
        }
        yield return Ask("util/get_invite_code");
        // Anything but text leaves null here, so a reply without a code is not remembered and the
        // next call asks again.
        m_InviteCode = m_Json["invite_code"] is { Kind: JsonKind.Text } code ? code.Text : null;
    }

    public IEnumerator get_invite_status()
    {
        if (m_isUseLocalMst)
            yield break;
        // The end is exclusive: a status stored at 12:00:00 is used up to 12:04:59 and asked for
        // anew at 12:05:00.
        if (m_CheckInviteJson != null && Clock.LocalNow < m_CheckInviteTime)
        {
            m_StatusCode = 0;
            m_Text = m_CheckInviteJson;
            yield break;
        }
        yield return Ask("util/get_invite_status");
        // Only a success is kept. A failure reaches the caller as it came and leaves the expired
        // time in place, so the next call asks again.
        if (m_StatusCode == 0)
        {
            m_CheckInviteTime = Clock.LocalNow.AddSeconds(InviteCacheTime);
            m_CheckInviteJson = m_Text;
        }
    }

    IEnumerator AskAbout(string operation, int friend_uid) => Ask(operation, new() { ["friend_uid"] = friend_uid });
}

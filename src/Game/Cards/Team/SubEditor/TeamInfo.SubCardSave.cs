using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Saves the sub cards that were edited, then the decks.</summary>
    public void TeamInfoWithSubUpload(Action? act) => StartTask(_SubMemberUpload(() => TeamInfoUpload(act)));

    /// <summary>
    /// Saves the sub cards of the edited main card, if they changed. After a failure, which the player is told, the snapshot stays, and
    /// the next call tries again.
    /// </summary>
    public IEnumerator _SubMemberUpload(Action? cb)
    {
        if (Sub_Member.orgscs is { } before && GetCardItem(Sub_Member.orgCard ?? "") is { } card)
        {
            var now = card.scs ?? [];
            var reply = new ServiceReply();
            if (AreOthers(before, now))
                yield return reply.Of(EndPoints.s_inst!.subcardsave(card.ID, now));
            if (reply.Status == 0)
                Sub_Member.orgscs = null;
            else
                yield return TellFailure(reply.Status);
        }
        cb?.Invoke();
    }

    /// <summary>Other cards, or another costume. How far they have grown is not saved here.</summary>
    static bool AreOthers(List<SubDeck.SubPersona> before, List<SubDeck.SubPersona> now) =>
        before.Count != now.Count || before.Exists(old => now.Find(sub => sub.m_position == old.m_position) is not { } sub
            || (sub.m_user_subpersona_id, sub.m_costumed) != (old.m_user_subpersona_id, old.m_costumed));
}

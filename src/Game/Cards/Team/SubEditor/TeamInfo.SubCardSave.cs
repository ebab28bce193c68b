using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Saves the sub cards that were edited, then the decks.</summary>
    public void TeamInfoWithSubUpload(Action? act) => StartTask(_SubMemberUpload(() => TeamInfoUpload(act)));

    /// <summary>
    /// Ends the editing of a main card's sub cards, and saves them if they changed. After a failure, which the player is told, the next
    /// call tries again, as long as the cards are not read anew.
    /// </summary>
    public IEnumerator _SubMemberUpload(Action? cb)
    {
        if (Sub_Member.orgscs is { } before && GetCardItem(Sub_Member.orgCard ?? "") is { } edited)
        {
            edited.HasUnsavedSubCards |= AreOthers(before, edited.scs ?? []);
            Sub_Member.orgscs = null;
        }
        foreach (var card in m_MemberCardList.FindAll(static card => card.HasUnsavedSubCards))
        {
            var reply = new ServiceReply();
            yield return reply.Of(EndPoints.s_inst!.subcardsave(card.ID, card.scs ?? []));
            card.HasUnsavedSubCards = reply.Status != 0;
            if (card.HasUnsavedSubCards)
            {
                yield return TellFailure(reply.Status);
                break;
            }
        }
        cb?.Invoke();
    }

    /// <summary>Other cards, or another costume. How far they have grown is not saved here.</summary>
    static bool AreOthers(List<SubDeck.SubPersona> before, List<SubDeck.SubPersona> now) =>
        before.Count != now.Count || before.Exists(old => now.Find(sub => sub.m_position == old.m_position) is not { } sub
            || (sub.m_user_subpersona_id, sub.m_costumed) != (old.m_user_subpersona_id, old.m_costumed));
}

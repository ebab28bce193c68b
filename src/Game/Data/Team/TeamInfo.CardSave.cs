using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Saves the sub cards that were edited, then the decks.</summary>
    public void TeamInfoWithSubUpload(Action? act) => StartTask(_SubMemberUpload(() => TeamInfoUpload(act)));

    /// <summary>Saves the sub cards of the edited main card, if they changed. A failure is not told.</summary>
    public IEnumerator _SubMemberUpload(Action? cb)
    {
        if (Sub_Member.orgscs is { } before && GetCardItem(Sub_Member.selectPersonaIDIndex) is { ID: not "" } card)
        {
            var now = card.scs ?? [];
            if (AreOthers(before, now))
                yield return EndPoints.s_inst!.ExCall(EndPoints.s_inst.subcardsave(card.ID, now), null, true);
            before.Clear();
            Sub_Member.orgscs = null;
        }
        cb?.Invoke();
    }

    /// <summary>Ends the setting of locks.</summary>
    /// <param name="isProc">Save them, or else take them back.</param>
    public void TeamInfoLockUpload(bool isProc, bool isSUB, Action? act) =>
        StartTask(isProc ? _TeamInfoLockUpload(isSUB, act) : _TeamInfoLockReset(act));

    public IEnumerator _TeamInfoLockUpload(bool isSUB, Action? act)
    {
        // Two lists side by side: a changed card stands in one of them, and the other has an empty place there.
        string?[] locked = new string?[m_MemberCardList.Count], unlocked = new string?[m_MemberCardList.Count];
        int count = 0;
        foreach (var card in m_MemberCardList.Where(card => card.isLock != card.isLockOrg))
            (locked[count], unlocked[count++]) = card.isLock ? (card.ID, "") : ("", card.ID);
        if (count > 0)
            yield return EndPoints.s_inst!.ExCall(EndPoints.s_inst.cardlock(locked, unlocked, isSUB), (status, _) =>
            {
                foreach (var card in m_MemberCardList)
                    card.isLockOrg = status == 0 ? card.isLock : card.isLockOrg;
            }, true);
        act?.Invoke();
        yield return null;
    }

    public IEnumerator _TeamInfoLockReset(Action? act)
    {
        foreach (var card in m_MemberCardList)
            card.isLock = card.isLockOrg;
        act?.Invoke();
        yield return null;
    }

    /// <summary>Other cards, or another costume. How far they have grown is not saved here.</summary>
    static bool AreOthers(List<SubDeck.SubPersona> before, List<SubDeck.SubPersona> now) =>
        before.Count != now.Count || before.Exists(old => now.Find(sub => sub.m_position == old.m_position) is not { } sub
            || (sub.m_user_subpersona_id, sub.m_costumed) != (old.m_user_subpersona_id, old.m_costumed));
}

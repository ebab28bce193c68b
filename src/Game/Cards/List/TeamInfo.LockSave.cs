using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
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
        {
            var reply = new ServiceReply();
            yield return reply.Of(EndPoints.s_inst!.cardlock(locked, unlocked, isSUB));
            if (reply.Status == 0)
                m_MemberCardList.ForEach(card => card.isLockOrg = card.isLock);
            else
                yield return ErrDlg.OpenSAErr(reply.Status); // the next end of a lock mode tries again
        }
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
}

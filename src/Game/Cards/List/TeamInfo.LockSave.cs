/*
 * Ends a round of lock changes by saving or undoing them. Each card's isLock holds the current
 * choice and isLockOrg the last saved one, so their difference is what has to be sent or reverted.
 */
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
        // A card locked and unlocked again has equal flags and isn't sent; with no changes the
        // server isn't called.
        var changed = m_MemberCardList.FindAll(card => card.isLock != card.isLockOrg);
        if (changed.Count > 0)
        {
            string[] locked = [.. changed.Where(card => card.isLock).Select(card => card.ID)];
            string[] unlocked = [.. changed.Where(card => !card.isLock).Select(card => card.ID)];
            var reply = new ServiceReply();
            yield return reply.Of(EndPoints.s_inst!.cardlock(locked, unlocked, isSUB));
            if (reply.Status == 0)
                m_MemberCardList.ForEach(card => card.isLockOrg = card.isLock);
            else
                yield return ErrDlg.OpenSAErr(reply.Status); // the next end of a lock mode tries again
        }
        // Called after a failed save as well, once the error dialog is done.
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

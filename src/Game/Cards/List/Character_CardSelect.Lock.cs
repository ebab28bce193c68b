using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.TeamInfo;

namespace GlassTide;

// In the lock mode a tap locks or unlocks a card. Ending the mode keeps the changes; leaving the list while in it drops them.
public partial class Character_CardSelect
{
    [Required] public Sprite m_lockButton = null!;
    [Required] public Label m_lockText = null!;

    /// <summary>The notice that the mode is on.</summary>
    [Required] public SceneObject m_lockModeGUI = null!;

    [NotAuthored] public bool m_isLockMode;

    /// <summary><see cref="Sub_Member.s_isEdit"/> as it was before the lock mode.</summary>
    bool isOldEdit = true;

    /// <summary>In the other modes the changes are uploaded when the list is left.</summary>
    static bool UploadsLocksAtOnce => Picking == Picks.Base || IsSaleMode || s_ListMode is LM_DEPOTIN or LM_SUB_MAIN or LM_SUB_NORMAL;

    [Message]
    public void OnClickLockMode()
    {
        if (IsBusy)
            return;
        if (!m_isLockMode)
        {
            isOldEdit = Sub_Member.s_isEdit;
            Sub_Member.s_isEdit &= s_ListMode == LM_SUB_NORMAL;
            m_isLockMode = true;
            changeLockModeGUI(true, false);
        }
        else if (UploadsLocksAtOnce)
        {
            isProc = true;
            Team.TeamInfoLockUpload(true, ListsSubCards, EndLockMode);
        }
        else
            EndLockMode();
    }

    /// <param name="sw">Shows the lock mode, or else the normal one.</param>
    /// <param name="isReturn">The list is being left: the notice goes without a motion.</param>
    public void changeLockModeGUI(bool sw, bool isReturn)
    {
        int group = sw ? TweenGroup.In : isReturn ? TweenGroup.Rest : TweenGroup.Out;
        BUtil.PlayTweensInChildren(m_lockModeGUI, group);
        m_lockButton.Picture = sw ? "normal_mode" : "lock_mode";
        m_lockText.Text = sw ? "おわる" : "ロック";
        m_cardcounter.Owner.Active = !sw && Look.Has(Shows.Counter);
        bool canConfirm = MayEmptySlot || (Picking == Picks.Many ? selectCount > 0 : checkIndex != -1);
        SetGUIAtSelected(!sw && canConfirm, true);
        if (m_cardPowUpGUI)
            m_cardPowUpGUI.ShowLockMode(sw, group);
        if (m_cardSale)
            m_cardSale.ShowLockMode(sw, group);
    }

    protected override void OnQuitting() => Team.TeamInfoLockUpload(isProc: !m_isLockMode, ListsSubCards, null);

    void EndLockMode()
    {
        if (!this)
            return;
        isProc = false;
        m_isLockMode = false;
        Sub_Member.s_isEdit = isOldEdit;
        changeLockModeGUI(false, false);
    }

    TapResult ToggleLock(MemberCards card)
    {
        if (card.m_pi!.IsPointCard || Picking == Picks.Nothing)
            return TapResult.Ignored;
        card.isLock = !card.isLock;
        return card.isLock && card.IsTicked ? Untick(card) : TapResult.Ignored;
    }

    /// <summary>Uploads the pending locks, or drops them if the lock mode is still on.</summary>
    void SettleLocks(Action done)
    {
        bool keepsChanges = !m_isLockMode;
        m_isLockMode = false;
        changeLockModeGUI(false, true);
        Team.TeamInfoLockUpload(keepsChanges, ListsSubCards, () =>
        {
            if (this)
                done();
        });
    }
}

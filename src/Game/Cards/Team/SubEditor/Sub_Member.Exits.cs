/*
 * Closes the sub card editor by one of three ways: back to its opener, on to the main card's
 * detail, or out through the shortcut menu. Each way first runs CoverAndSave, so the upload has
 * ended before another screen takes over. The two buttons then go through closeSubMember, which
 * gives the cameras back, calls ReportReturn or OpenMainDetail and destroys the editor. The
 * shortcut leaves the editor standing and tells the opener, if it is found.
 */
using System.Collections;
using static GlassTide.Character_CardDetail;

namespace GlassTide;

public partial class Sub_Member
{
    [Message] public void OnClickReturn() => Act(() => StartTask(closeSubMember(ReportReturn)));

    [Message] public void OnClickToDetail() => Act(() => StartTask(closeSubMember(OpenMainDetail)));

    public bool CheckSC() => !IsBusy && !IsZoomed;

    public void NotifySC() => StartTask(LeaveByShortcut());

    /// <summary>Saves behind a covered screen, hands the screen on, and destroys the editor.</summary>
    IEnumerator closeSubMember(Action handOn)
    {
        yield return CoverAndSave();
        SwitchOtherCamera(true);
        SupportSelectCameraCtrl(true);
        // Must come before the destruction, as ReportReturn sends Owner along with its message.
        handOn();
        Owner.Destroy();
    }

    IEnumerator CoverAndSave()
    {
        isLoad = true;
        yield return CardWindows.CoverScreen();
        yield return Team._SubMemberUpload(null);
    }

    /// <summary>
    /// The party list is told first, then the card list if an owned card was edited. With neither
    /// to answer, the screen is uncovered here, or it would stay covered.
    /// </summary>
    void ReportReturn()
    {
        const string Message = "ReturnFromSubMember";
        if (s_SupportSelect)
        {
            s_SupportSelect.Owner.Send(Message, Owner);
            s_SupportSelect = null;
        }
        else if (MainCard != null && CardList)
            CardList.Owner.Send(Message, Owner);
        else
            Loader.FadeIn(CardWindows.FadeTime);
    }

    void OpenMainDetail()
    {
        SkipDetailLesson();
        if (MainCard is not { } card)
        {
            DescribeSupportCard();
            s_CardDetailMode = CardDetailMode.CM_SUPPORTSELECT;
            Scenes.LoadAdditive(Character_CardDetail.Scene);
            return;
        }
        // Without a loaded detail there is nothing to show, so this ends like a plain return.
        if (SelectIDInfo.inst is not { } detail)
        {
            ReportReturn();
            return;
        }
        CardDetailLink.Describe(card);
        Character_CardDetail.selectPersonaIDIndex = selectPersonaIDIndex;
        // CM_DECKEDIT is kept; any other mode becomes CM_CARDSELECT.
        if (s_CardDetailMode != CardDetailMode.CM_DECKEDIT)
            s_CardDetailMode = CardDetailMode.CM_CARDSELECT;
        detail.DispCardDetail(TopDepth);
    }

    /// <summary>The detail of a sub card may have overwritten the record since the party list filled it.</summary>
    static void DescribeSupportCard()
    {
        if (s_SupportSelectGB && s_SupportSelectGB.Get<chararoot>()?.m_pInfo is { } card)
            CardDetailLink.Describe(card);
    }

    /// <summary>The editor stays, covered, until the jump changes the scene.</summary>
    IEnumerator LeaveByShortcut()
    {
        yield return CoverAndSave();
        bool isOwn = MainCard != null;
        if (isOwn)
            yield return Team._TeamInfoUpload(null);
        // Without its opener the jump is made directly.
        if (SceneObject.Find(isOwn ? Character_CardSelect.Scene : PartyList) is not { } opener)
            ShortCutCtrl.Jump();
        else if (isOwn)
            opener.Send("OnReturnSubMemberSC");
        else
            opener.Send("OnCloseCardDetailSC", Owner);
    }
}

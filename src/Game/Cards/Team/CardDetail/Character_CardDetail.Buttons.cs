/*
 * Handles the taps on the card detail and the ways out of it. Most buttons pass through Act, which
 * drops the tap while IsBusy holds and only zooms out while the card is zoomed. Leaving sets
 * isLoading first, so a second tap does nothing, then clears the figure and tells the receiver
 * that the current mode names. The trips to and from the sub-card editor run as coroutines that
 * cover the screen before they swap scenes.
 */
using System.Collections;
using static GlassTide.Character_CardDetail.CardDetailMode;

namespace GlassTide;

public partial class Character_CardDetail
{
    bool isOpenProperty;

    /// <summary>
    /// The tween counts too, so a second tap cannot start another zoom while one is running.
    /// </summary>
    bool IsBusy => isLoading || isOpenProperty || View.isTweeningCard || MsgDlg.IsBgOpening();

    /// <summary>Whether the shortcut menu may open: in some modes nobody would carry the jump out.</summary>
    public bool CheckSC() => !IsBusy && !View.IsZoomed && CurrentExits.OnShortcut != null;

    public void NotifySC()
    {
        isLoading = true;
        destroyCharaModel();
        Tell(CurrentExits.OnShortcut, "OnCloseCardDetailSC");
        // The card list hides itself behind its fade; this overlay would outlive the scene change with it.
        StartTask(HideWhenCovered());
    }

    [Message]
    public void OnClickReturn()
    {
        // Return is ignored only while a live card list has its sorting open; with no list, or a
        // destroyed one, it goes ahead.
        if (Character_CardSelect.s_inst is not { IsDestroyed: false, isOpenCardSort: true })
            Act(Close);
    }

    [Message]
    public void OnClickCard()
    {
        if (!IsBusy)
            View.ToggleZoom();
    }

    [Message] public void OnClickPlaySound() => View.PlayVoice();

    [Message] public void OnClickDispProperty() => Act(() => OpenWindow(m_Property, property_window.Modal));

    [Message] public void OnClickDispPassive() => Act(() => OpenWindow(m_Passive, property_window.Passive));

    [Message] public void OnClickToSub() => Act(() => StartTask(GoToSubCards()));

    /// <summary>The sub-card editor hands the screen back to this overlay.</summary>
    [Message]
    public void SwitchFromSubMember(SceneObject? go)
    {
        isLoading = false;
        m_camera.Depth = TopDepth;
        Loader.FadeIn(CardWindows.FadeTime);
    }

    /// <summary>The sub-card editor has closed, and this overlay closes with it.</summary>
    [Message]
    public void ReturnFromSubMember(SceneObject? go)
    {
        // This must come first: it clears isLoading, without which Act would drop the return.
        SwitchFromSubMember(go);
        OnClickReturn();
    }

    void Act(Action action)
    {
        if (!IsBusy)
            View.ActOrZoomOut(action);
    }

    void OpenWindow(property_window window, int mode)
    {
        if (s_CardDetailMode == CM_PROPERTYONLY || CardDetailModeGUINo() == SubView)
            return;
        // Set before the window opens and cleared only by its closing callback, so IsBusy blocks
        // the other buttons in between.
        isOpenProperty = true;
        window.Open(mode, relicOn: !IsForeignCard, IsForeignCard ? "" : null, () => isOpenProperty = false);
    }

    void Close()
    {
        isLoading = true;
        destroyCharaModel();
        if (s_CardDetailMode == CM_SUB_CARDSELECT3)
        {
            // This mode sends no return message; the sub-card editor is loaded again instead.
            StartTask(GoBackToSubCards());
            return;
        }
        // Read before the message is sent: its receiver may change the mode.
        var exits = CurrentExits;
        Tell(exits.OnReturn, "OnCloseCardDetail");
        if (!exits.Stays)
            Owner.Destroy();
    }

    void Tell(string? receiver, string message)
    {
        if (receiver != null)
            SceneObject.Find(receiver)?.Send(message, Owner);
    }

    IEnumerator HideWhenCovered()
    {
        // Hiding at once would make the card vanish before the fade has covered it.
        while (Loader.IsFadeExec())
            yield return null;
        HideCardDetail();
    }

    IEnumerator GoBackToSubCards()
    {
        yield return CardWindows.CoverScreen();
        s_CardDetailMode = s_MainCardDetailMode;
        Scenes.LoadAdditive(Sub_Member.Scene);
        Owner.Destroy();
    }

    IEnumerator GoToSubCards()
    {
        isLoading = true;
        yield return CardWindows.CoverScreen();
        Sub_Member.SupportSelectCameraCtrl(false);
        // A support card's overlay is destroyed, so its values are copied out first. Otherwise the
        // overlay is only hidden, and passes itself on to be shown again.
        if (s_CardDetailMode == CM_SUPPORTSELECT)
        {
            HandSupportCardOver();
            Owner.Destroy();
        }
        else
        {
            HideCardDetail();
            Sub_Member.selectPersonaIDIndex = selectPersonaIDIndex;
            Sub_Member.s_CardDetail = this;
            Sub_Member.s_scs = null;
        }
        Sub_Member.initSelectSubPersonaIDIndex(true);
        Scenes.LoadAdditive(Sub_Member.Scene);
    }

    void HandSupportCardOver()
    {
        Sub_Member.selectPersonaIDIndex = -1;
        Sub_Member.s_CardDetail = null;
        Sub_Member.s_scs = SelectIDInfo.scs;
        Sub_Member.s_cname = SelectIDInfo.cname;
        // Levels and experience come from levels, which the reply may have corrected; power and
        // speed are not held there, so they come from SelectIDInfo.
        Sub_Member.s_clv = levels.Level;
        Sub_Member.s_MaxLevel = levels.MaxLevel;
        Sub_Member.s_pexp = levels.CharaExp;
        Sub_Member.s_cexp = levels.Exp;
        Sub_Member.s_power = SelectIDInfo.power;
        Sub_Member.s_speed = SelectIDInfo.speed;
    }
}

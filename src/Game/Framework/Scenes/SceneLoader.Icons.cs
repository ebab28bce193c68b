using System.Collections;

namespace GlassTide;

// Two small signs. Loading goes before connecting: the second never shows over the first or over a loading screen.
public partial class SceneLoader
{
    /// <summary>Seconds that an exchange may take before the player is told.</summary>
    const double Patience = 10;

    public SceneObject? m_LoadingIcon, m_ConnectingIcon;

    /// <summary>Shown with the connecting icon when asked for.</summary>
    public SceneObject? m_ConnectingBg;

    bool m_LoadingIconOn, m_ConnectingIconOn;

    /// <summary>Exchanges are numbered as they begin. They may overlap: who says "over" means all that have begun so far.</summary>
    int exchanges, m_connectingIconTerm;

    public void LoadingIconOn()
    {
        if (!m_LoadingIcon)
            return;
        if (IsConnectingIconOn())
            ConnectingIconOff(false);
        m_LoadingIcon.Active = true;
        BUtil.PlayTween2(m_LoadingIcon, TweenGroup.In);
        m_LoadingIconOn = true;
    }

    public void LoadingIconOff()
    {
        if (m_LoadingIcon)
            HideIcon(m_LoadingIcon);
        m_LoadingIconOn = false;
    }

    public bool IsLoadingIconOn() => IsIconOn(m_LoadingIcon, m_LoadingIconOn);

    public void ConnectingIconOn(bool isBg)
    {
        if (!m_ConnectingIcon || IsLoadingIconOn() || IsLoadingGUIOn())
            return;
        if (m_ConnectingBg)
            m_ConnectingBg.Active = isBg;
        m_ConnectingIcon.Active = true;
        BUtil.PlayTween2(m_ConnectingIcon, TweenGroup.In);
        m_ConnectingIconOn = true;
    }

    public void ConnectingIconOff(bool isBg)
    {
        if (!m_ConnectingIcon)
            return;
        if (m_ConnectingBg)
            m_ConnectingBg.Active = isBg;
        if (!HideIcon(m_ConnectingIcon) && m_ConnectingBg)
            m_ConnectingBg.Active = false;
        m_ConnectingIconOn = false;
    }

    public bool IsConnectingIconOn() => IsIconOn(m_ConnectingIcon, m_ConnectingIconOn);

    /// <summary>The exchange that <see cref="ConnectingIconDispCor"/> watches is over.</summary>
    public void ConnectingIconSetTerm(bool flg) => m_connectingIconTerm = flg ? exchanges : 0;

    /// <summary>
    /// A coroutine to run beside an exchange: shows the icon when that takes long, and then long enough to be seen.
    /// <paramref name="endCB"/> comes when the exchange is over and the icon gone.
    /// </summary>
    public IEnumerator ConnectingIconDispCor(Action? endCB)
    {
        int number = ++exchanges;
        double start = Clock.RealNow;
        while (m_connectingIconTerm < number && Clock.RealNow - start < Patience)
            yield return null;
        if (m_connectingIconTerm < number)
        {
            ConnectingIconOn(false);
            start = Clock.RealNow;
            float hold = LoadingTC.s_inst ? LoadingTC.s_inst.holdTime : LoadingTC.UsualHold;
            while (m_connectingIconTerm < number || Clock.RealNow - start < hold)
                yield return null;
            if (IsConnectingIconOn())
                ConnectingIconOff(false);
        }
        endCB?.Invoke();
    }

    static bool IsIconOn(SceneObject? icon, bool flag) => icon && icon.Active && (flag || icon.Get<TweenCtrl2>()?.IsExec(false) == true);

    /// <summary>Returns whether it goes with a motion.</summary>
    static bool HideIcon(SceneObject icon)
    {
        if (icon.Get<TweenCtrl2>() is not { } tweens)
        {
            icon.Active = false;
            return false;
        }
        tweens.Play(TweenGroup.Out);
        return true;
    }
}

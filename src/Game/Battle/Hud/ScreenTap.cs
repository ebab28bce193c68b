namespace GlassTide;

/// <summary>Catches a tap anywhere on the screen. For a moment after it is switched on it ignores taps: they were meant for what came before.</summary>
public class ScreenTap : Component
{
    const float GuardSeconds = 0.3f;

    /// <summary>The full-screen button.</summary>
    public SceneObject? m_screenTapObj;

    bool m_screenTap;
    float m_screenTapWaitSec;

    public void SetActive(bool flg)
    {
        if (m_screenTapObj)
            m_screenTapObj.Active = flg;
        m_screenTapWaitSec = GuardSeconds;
        m_screenTap = false;
    }

    /// <summary>Stays true until the next <see cref="SetActive"/>.</summary>
    public bool IsTap() => m_screenTap;

    [Message]
    public void OnScreenTap()
    {
        if (m_screenTapWaitSec <= 0)
            m_screenTap = true;
    }

    protected override void OnUpdate()
    {
        if (m_screenTapWaitSec > 0 && m_screenTapObj && m_screenTapObj.ActiveInScene)
            m_screenTapWaitSec -= Clock.Delta;
    }
}

namespace GlassTide;

/// <summary>
/// One message window with up to three buttons. Its buttons work half a second after it began to open, so that a hasty second tap
/// answers nothing, and only the first press counts.
/// <list type="bullet">
/// <item>MsgDlgWindow.cs: opening, answering, closing</item>
/// <item>MsgDlgWindow.Looks.cs: texts, the kinds and order of its buttons, its size</item>
/// </list>
/// </summary>
public partial class MsgDlgWindow : Component
{
    /// <summary>Seconds: until the buttons work, and between two presses of the back key.</summary>
    const float Lock = .5f;

    [Required] public TweenCtrl m_rootTween = null!;

    /// <summary>The buttons that it has. The first is always there, though it may not be seen.</summary>
    [Required] public Button m_button1Base = null!;
    public Button? m_button2Base, m_button3Base;

    float m_buttonEnabledTime;
    Action<int>? m_clickCB;
    EscKeyState m_escKeyState;
    double m_escKeyPressTime = -Lock;

    enum EscKeyState { None, Enable, Check }

    /// <param name="preOpenCB">Gets the window's object when it is there, before it moves.</param>
    public void open(Action<int> clickCB, Action<SceneObject>? preOpenCB, bool escKeyEnable)
    {
        m_buttonEnabledTime = Lock;
        EnableButtons(false);
        Owner.Active = true;
        preOpenCB?.Invoke(Owner);
        Fit();
        m_rootTween.Play(TweenGroup.In);
        m_clickCB = clickCB;
        m_escKeyState = escKeyEnable ? EscKeyState.Enable : EscKeyState.None;
        PlaySound("sys_window_open");
    }

    public void close()
    {
        m_clickCB = null;
        m_rootTween.Play(TweenGroup.Out);
        PlaySound("sys_window_close");
    }

    /// <summary>The opening animation is over.</summary>
    [Message]
    public void openEnd()
    {
        if (m_escKeyState == EscKeyState.Enable)
            m_escKeyState = EscKeyState.Check;
    }

    /// <summary>The closing animation is over.</summary>
    [Message]
    public void SetActiveFalse() => Owner.Active = false;

    /// <summary>Lets the back key press button 1; whoever shows the window asks every frame.</summary>
    public void AndroidEscKeyCheck()
    {
        if (m_escKeyState != EscKeyState.Check || m_clickCB == null || !Input.WasReleased(Key.Escape) || Clock.RealNow - m_escKeyPressTime < Lock)
            return;
        m_escKeyPressTime = Clock.RealNow;
        if (SceneLoader.s_inst is not { } loader || !loader || !loader.IsFadeExec())
            m_button1Base.Click();
    }

    public void OnClickButton1() => Answer(0, m_button1Base, m_button2 ? "sys_cancel" : "sys_ok");
    public void OnClickButton2() => Answer(1, m_button2Base, "sys_choice");
    public void OnClickButton3() => Answer(2, m_button3Base, "sys_choice");

    protected override void OnCreated()
    {
        m_button1Base.Clicked += OnClickButton1;
        if (m_button2Base)
            m_button2Base.Clicked += OnClickButton2;
        if (m_button3Base)
            m_button3Base.Clicked += OnClickButton3;
    }

    protected override void OnUpdate()
    {
        if (m_buttonEnabledTime > 0 && (m_buttonEnabledTime -= Clock.RealDelta) <= 0)
            EnableButtons(true);
    }

    void Answer(int result, Button? button, string sound)
    {
        if (m_clickCB == null || button && !button.Enabled)
            return;
        var asked = m_clickCB;
        m_clickCB = null;
        m_escKeyState = EscKeyState.None;
        PlaySound(sound);
        asked(result);
    }

    static void PlaySound(string bank) => VOXEMan.Play(bank, VOXEMan.PlayOpt.WaitSingle);

    void EnableButtons(bool enabled)
    {
        foreach (var button in (ReadOnlySpan<Button?>)[m_button1Base, m_button2Base, m_button3Base])
            if (button)
                button.Enabled = enabled;
    }
}

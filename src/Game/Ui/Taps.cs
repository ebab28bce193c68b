namespace GlassTide;

/// <summary>A tab whose screen says when it is the chosen one.</summary>
public class tab_sub : Component
{
    /// <summary>Seen round the chosen one.</summary>
    [Required] public Sprite m_frame = null!;

    [Required] public SceneObject m_Background = null!;
    public Label? m_Label;

    /// <summary>Receives OnClickTab with the tab's object.</summary>
    public SceneObject? m_Target;

    [Message] public void SetOn() => Show(true);
    [Message] public void SetOff() => Show(false);

    [Message]
    public void OnClickTab()
    {
        if (m_Target)
            m_Target.SendRequired(nameof(OnClickTab), Owner);
    }

    void Show(bool on)
    {
        m_Background.Get<Sprite>()!.Depth = m_frame.Depth + (on ? 1 : -1);
        m_frame.Enabled = on;
    }
}

/// <summary>For buttons that share a handler: with tap="Send" it gets the button's object.</summary>
public class ButtonCB : Component
{
    public SceneObject? sendGO;

    /// <summary>Empty where the screen ignores the button.</summary>
    [MessageTo(nameof(sendGO))] public string func = "";

    [Message]
    public void Send()
    {
        if (sendGO && func != "")
            sendGO.SendRequired(func, Owner);
    }
}

public static class TapWatcher
{
    /// <summary>Whether the mouse button or the first finger went down in this frame, wherever.</summary>
    public static bool IsScreenTap() => Input.Touches[0].Began;
}

namespace GlassTide;

/// <summary>Beside a touch area on the label with the player's ID: a tap copies the ID, and so does holding it.</summary>
public class ClipPlayerID : Component
{
    /// <summary>The setting that holds the player's code.</summary>
    public const string CodeKey = "UCID";

    const float PressTime = 2;

    /// <summary>Seconds until a press copies; below 0 without a press.</summary>
    float m_press_time = -1;

    [Message] public void OnQuickPressID() => OnClip();

    [Message]
    public void OnClip()
    {
        // The end of a long press arrives here too, with the first window still open.
        if (Settings.GetString(CodeKey) is not { Length: > 0 } code || MsgDlg.IsBgOpening())
            return;
        ClipBoardManager.SetText(code);
        MsgDlg.Open("player_id_copy", null, bgOpen: true);
    }

    protected override void OnCreated()
    {
        if (Get<TouchArea>() is not { } area)
            return;
        area.Clicked += OnQuickPressID;
        area.Pressed += down => m_press_time = down ? PressTime : -1;
    }

    protected override void OnEnabled() => Get<TouchArea>()?.Enabled = true;

    protected override void OnDisabled() => Get<TouchArea>()?.Enabled = false;

    protected override void OnLateUpdate()
    {
        if (m_press_time > 0 && (m_press_time -= Clock.Delta) <= 0)
            OnClip();
    }
}

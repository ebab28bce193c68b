namespace GlassTide;

/// <summary>On a window's back button: the back key clicks it, unless a message lies over it.</summary>
public class AndroidEscapeKeyToBackForDlg : Component
{
    /// <summary>Seconds in which a second press is taken for a slip of the finger.</summary>
    const double Pause = .5;

    double pressStartTime = double.NegativeInfinity;

    /// <summary>Whether the key is for the button at all.</summary>
    protected virtual bool Listens => Device.HasBackKey && !MsgDlg.IsOpening() && !ErrDlg.IsOpening();

    /// <summary>A press then counts, but clicks nothing.</summary>
    protected virtual bool IsCovered => false;

    protected override void OnUpdate()
    {
        if (!Input.WasReleased(Key.Escape) || !Listens || Clock.Now - pressStartTime < Pause)
            return;
        pressStartTime = Clock.Now;
        if (IsCovered || Get<Button>() is not { Enabled: true, Untouchable: false } backButton)
            return;
        // A window that waits unseen takes no taps, and so no key either.
        if (Owner.GetAbove<Panel>() is { TotalAlpha: <= 0 })
            return;
        var sound = Get<UIButtonZMBIDs>();
        backButton.Click();
        // One that sounds on clicks has just done so.
        if (sound is { trigger: not ButtonSound.Trigger.OnClick })
            sound.otherCall();
    }
}

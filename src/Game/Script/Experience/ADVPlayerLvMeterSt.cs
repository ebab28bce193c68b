using System.Collections;

namespace GlassTide;

/// <summary>A small window with the player's name, level and experience; a tap or the back key closes it.</summary>
public class ADVPlayerLvMeterSt : ADVPlayerLvMeter
{
    /// <summary>Takes the live player's experience, without a gain.</summary>
    public override void SetValue()
    {
        SetGain(0);
        labGetExp?.Enabled = false;
    }

    /// <summary>Shows it until it is closed; then <paramref name="act"/> runs once and the window is destroyed.</summary>
    public void DispOn(Action? act) => StartTask(ShowUntilTapped(act));

    IEnumerator ShowUntilTapped(Action? act)
    {
        yield return Slide(on: true);
        yield return CloseOnTap();
        act?.Invoke();
        Owner.Destroy();
    }
}

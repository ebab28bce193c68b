namespace GlassTide;

/// <summary>The battle's clock: minutes, seconds and hundredths, and an alert for the last ten seconds.</summary>
public class TimeCounter : Component
{
    const float AlertSeconds = 10;

    /// <summary>The clock is written in every frame, which must not allocate.</summary>
    static readonly string[] TwoDigits = [.. Enumerable.Range(0, 100).Select(number => $"{number:00}")];

    [Required] public SceneObject m_root = null!, m_alert = null!;
    [Required] public Label m_minuteLabel = null!, m_secLabel = null!, m_msecLabel = null!;

    /// <summary>Where captions about added or lost time appear.</summary>
    [Required] public SceneObject m_statusRoot = null!;

    public void Show(bool flg) => m_root.Active = flg;

    public void In() => BUtil.PlayTween(m_root, TweenGroup.In);

    public void Out() => BUtil.PlayTween(m_root, TweenGroup.Out);

    /// <param name="max">The time at which the clock runs out: 0 for one that counts down.</param>
    public void SetTime(float t, float max, bool alert)
    {
        int minutes = (int)(t / 60);
        float seconds = t - minutes * 60;
        m_minuteLabel.Text = Digits(minutes);
        m_secLabel.Text = Digits((int)seconds);
        m_msecLabel.Text = Digits(Math.Clamp((int)MathF.Round(seconds % 1 * 100), 0, 99));

        bool isShort = Math.Abs(max - t) <= AlertSeconds;
        if (!alert || isShort == m_alert.Active)
            return;
        m_alert.Active = isShort;
        if (isShort)
            BUtil.PlayTween(m_alert, TweenGroup.Rest);
        else
            BUtil.StopTween(m_alert, TweenGroup.Rest);
    }

    /// <summary>Switches the alert on, whatever the flag says.</summary>
    public void Alert(bool flg) => m_alert.Active = true;

    static string Digits(int number) => number >= 0 && number < TwoDigits.Length ? TwoDigits[number] : $"{number:00}";
}

namespace GlassTide.Engine;

/// <summary>Lets somebody drawn blink: the sprite on its object, a pair of shut eyes, is seen for as long as a figure's blink lasts.</summary>
public sealed class ShutEyes : Component
{
    static readonly Dice Dice = new();

    /// <summary>Seconds since the next blink began: below 0 until it does.</summary>
    float time;

    protected override void OnEnabled() => time = -Dice.Range(Blinking.Earliest, Blinking.LongestPause);

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        if (time >= Blinking.Length)
            time -= Dice.Range(Blinking.ShortestPause, Blinking.LongestPause);
        Get<Sprite>()?.Enabled = time > 0;
    }
}

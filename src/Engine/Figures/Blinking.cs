namespace GlassTide.Engine;

/// <summary>Lets the figure on its object blink, on top of whatever face its clips make. Each keeps a time of its own.</summary>
[UpdateOrder(-50)]
public sealed class Blinking : Component
{
    internal const float Length = .09f, ShortestPause = 3, LongestPause = 5, Earliest = 1;

    static readonly Dice Dice = new();

    /// <summary>What the clips had made of the eyes, while a blink lies over it.</summary>
    (float Shut, float Wide)? covered;

    /// <summary>Seconds since the next blink began: below 0 until it does.</summary>
    float time;

    /// <summary>The morph target that shuts the eyes.</summary>
    public string Shut { get; set; } = "";

    /// <summary>One that opens them further, and gives way.</summary>
    public string Wide { get; set; } = "";

    /// <summary>One that shuts them in another way, and leaves that much less to do.</summary>
    public string Smiling { get; set; } = "";

    protected override void OnEnabled() => time = -Dice.Range(Earliest, LongestPause);

    protected override void OnDisabled() => Uncover();

    // Clips write only what they move: the rest has to be as it was before they do.
    protected override void OnUpdate() => Uncover();

    protected override void OnLateUpdate()
    {
        time += Clock.Delta;
        if (time >= Length)
            time -= Dice.Range(ShortestPause, LongestPause);
        if (time <= 0 || time >= Length || Get<Figure>() is not { } figure)
            return;
        // Wholly shut for half of its time, or the few frames that it has would miss that moment.
        float depth = MathF.Min(1, 1.5f * MathF.Sin(MathF.PI * time / Length));
        var (shut, wide) = (figure.GetMorph(Shut), figure.GetMorph(Wide));
        covered = (shut, wide);
        figure.SetMorph(Shut, shut + MathF.Max(0, 1 - shut - figure.GetMorph(Smiling)) * depth);
        figure.SetMorph(Wide, wide * (1 - depth));
    }

    void Uncover()
    {
        if (covered is var (shut, wide) && Get<Figure>() is { } figure)
        {
            figure.SetMorph(Shut, shut);
            figure.SetMorph(Wide, wide);
        }
        covered = null;
    }
}

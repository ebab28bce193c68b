namespace GlassTide;

/// <summary>The arithmetic of numbers that count to a new value. A count takes about a third of a second, whatever its size.</summary>
public static class CountUp
{
    public const string Sound = "bt_countup";

    const float CountsPerSecond = 3;

    /// <summary>The step per frame at the current frame rate; at least 1.</summary>
    public static int StepFor(int from, int to) => Math.Max(1, (int)(Math.Abs((long)to - from) * Clock.Delta * CountsPerSecond));

    /// <summary>One step towards the target, never past it.</summary>
    public static int Toward(int shown, int target, int step) => (int)Math.Clamp(target, (long)shown - step, (long)shown + step);
}

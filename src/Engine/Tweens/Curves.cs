namespace GlassTide.Engine;

/// <summary>How a motion spends its time. The plain ones are square; Sine swings, for loops that go to and fro.</summary>
public enum Curve { Linear, In, Out, InOut, CubicOut, BackOut, Sine }

public static class Curves
{
    /// <summary>How much of the way is done after that part of the time. BackOut goes beyond 1 and comes back.</summary>
    public static float At(Curve curve, float part)
    {
        float left = 1 - part;
        return curve switch
        {
            Curve.In => part * part,
            Curve.Out => 1 - left * left,
            Curve.InOut => part < 0.5f ? 2 * part * part : 1 - 2 * left * left,
            Curve.CubicOut => 1 - left * left * left,
            Curve.BackOut => 1 - left * left * (2.7f * left - 1.7f),
            Curve.Sine => 0.5f - MathF.Cos(part * MathF.PI) / 2,
            _ => part,
        };
    }
}

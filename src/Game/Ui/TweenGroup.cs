namespace GlassTide;

/// <summary>The tween groups that all screens share. A template with more groups names those beside its own code.</summary>
public static class TweenGroup
{
    /// <summary>The state of rest; it plays when the control is created.</summary>
    public const int Rest = 0;

    public const int In = 1;

    /// <summary>While it is shown, between coming in and going out.</summary>
    public const int Held = 2;

    public const int Out = 3;
}

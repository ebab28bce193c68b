namespace GlassTide.Engine;

/// <summary>What a task yields to sleep; null means until the next frame. One that is yielded often may be kept and yielded again.</summary>
public sealed class Wait
{
    /// <summary>Goes on after the late updates of this frame.</summary>
    public static readonly Wait EndOfFrame = new(0, false);

    Wait(double length, bool real) => (Length, IsReal) = (length, real);

    internal double Length { get; }
    internal bool IsReal { get; }

    /// <summary>Scaled seconds: stops while the game's time stands still.</summary>
    public static Wait Seconds(double seconds) => new(seconds, false);

    public static Wait RealSeconds(double seconds) => new(seconds, true);
}

/// <summary>Something that a task can yield and that is done some time later: a scene load, a bundle, a reply.</summary>
public interface IRequest
{
    bool IsDone { get; }
}

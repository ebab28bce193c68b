namespace GlassTide;

/// <summary>The number over a fighter that has joined a chain.</summary>
public sealed class LinkPoint : Component
{
    /// <summary>The first brings it in and takes it out; the second moves it while it is shown.</summary>
    [Required] public TweenCtrl twc0 = null!, twc1 = null!;

    [Message] public void ToLoop() => twc1.Play(TweenGroup.Held);

    /// <summary>The template destroys it at the end of the animation; a hidden one would never get there.</summary>
    [Message]
    public void Out()
    {
        if (Owner.ActiveInScene)
            twc0.Play(TweenGroup.Out);
        else
            Owner.Destroy();
    }

    protected override void OnCreated() => twc0.Play(TweenGroup.In);
}

/// <summary>The ring on a fighter that may join a chain; also the flash under a press.</summary>
public sealed class LinkRoot : Component
{
    [Message] public void Dest() => Owner.Destroy();

    protected override void OnStarted()
    {
        // It may have been told to go in the frame in which it was made.
        if (Get<TweenCtrl2>() is { curGN: TweenGroup.Rest } tweens)
            tweens.Play(TweenGroup.In);
    }
}

namespace GlassTide;

// The wipe: it covers the screen before a switch and uncovers it when the next screen is ready. The group In uncovers, Out covers.
public partial class SceneLoader
{
    public TweenCtrl? twcWipe;
    public Sprite? sprWipe;

    /// <summary>Swallows all touches while a fade runs.</summary>
    public Widget? wizWipe;

    /// <summary>Sees the wipe.</summary>
    public Camera? wipeCam;

    Action? cbFade;

    /// <summary>Covers the screen with black.</summary>
    public void FadeOut(float sec) => FadeOut(Colour.Black, sec);

    public void FadeOut(Colour color, float sec)
    {
        if (!sprWipe)
            return;
        sprWipe.Colour = color.WithAlpha(sprWipe.Colour.A);
        if (twcWipe && twcWipe.curGN != TweenGroup.Out)
            StartFade(TweenGroup.Out, sec);
    }

    public void FadeIn(float sec)
    {
        if (twcWipe && twcWipe.curGN != TweenGroup.In)
            StartFade(TweenGroup.In, sec);
    }

    public bool IsFadeExec()
    {
        if (!twcWipe)
            return false;
        bool runs = twcWipe.IsExec();
        if (!runs && twcWipe.curGN == TweenGroup.In && twcWipe.Owner.Active)
            twcWipe.Owner.Active = false;
        return runs;
    }

    /// <summary>Runs once when the current fade has ended, or in the next frame without one.</summary>
    public void SetFadeCallBack(Action? cb) => cbFade = cb;

    public void FadePostionSet(float x, float y)
    {
        if (sprWipe)
            sprWipe.Owner.LocalPosition = sprWipe.Owner.LocalPosition with { X = x, Y = y };
    }

    void StartFade(int group, float sec)
    {
        if (wizWipe)
            wizWipe.Owner.Active = true;
        twcWipe!.Owner.Active = true;
        twcWipe.Play(group, sec);
    }

    void StepFade()
    {
        if (IsFadeExec())
            return;
        var over = cbFade;
        cbFade = null;
        over?.Invoke();
        // The callback may have begun the next one.
        if (wizWipe && !IsFadeExec())
            wizWipe.Owner.Active = false;
    }
}

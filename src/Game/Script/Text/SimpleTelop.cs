namespace GlassTide;

/// <summary>
/// A caption that comes in (tween group 1), stays (2) and goes out (3). Its template chains the three by binding the ends of its
/// tweens to <see cref="InEnd"/>, <see cref="Out"/> and <see cref="OutEnd"/>.
/// </summary>
public class SimpleTelop : Component
{
    bool m_end;
    List<TweenCtrl>? m_tweens;

    List<TweenCtrl> Tweens => m_tweens ??= Owner.GetAllBelow<TweenCtrl>(inactiveToo: true).FindAll(WakesWithCaption);

    [Message]
    public void In()
    {
        m_end = false;
        Show(true);
        Play(1);
    }

    [Message] public void InEnd() => Play(2);
    [Message] public void Out() => Play(3);

    [Message]
    public void OutEnd()
    {
        Show(false);
        m_end = true;
    }

    public void Play(int tweenGroup)
    {
        foreach (var ctrl in Tweens)
        {
            ctrl.Init();
            ctrl.Play(tweenGroup);
        }
    }

    public void Show(bool show) => Owner.Active = show;

    /// <summary>It has gone out and hidden itself.</summary>
    public bool IsEnd() => m_end;

    /// <summary>Hiding stops tweens that had a moment left: those must not keep anybody waiting.</summary>
    public bool IsPlaying() => !m_end && Tweens.Exists(ctrl => ctrl && ctrl.IsExec());

    /// <summary>A part that is switched off would never begin its group, and so never end it.</summary>
    bool WakesWithCaption(TweenCtrl ctrl)
    {
        for (var part = ctrl.Owner; part != Owner; part = part.Parent!)
            if (!part.Active)
                return false;
        return true;
    }
}

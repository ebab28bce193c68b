namespace GlassTide;

/// <summary>The mark that asks for a tap to go on, and the area that takes it.</summary>
public class ADVNextBtn : Component
{
    /// <summary>Enabled only while an action waits; its click is bound to <see cref="CBNxtBtn"/>.</summary>
    public TouchArea? hit;

    /// <summary>The first one brings the mark (group 1) and takes it away (3); the second one moves it meanwhile (2).</summary>
    public TweenCtrl? ctrl0, ctrl1;

    /// <summary>Cleared by whoever covers the text window: the tap is still taken, but the mark stays as it is.</summary>
    public bool bDisp = true;

    /// <summary>What the next tap runs, with the mark's object.</summary>
    public Action<SceneObject>? act;

    public void On(Action<SceneObject>? act)
    {
        this.act = act;
        Wake(ctrl0, 1);
        Wake(ctrl1, 2);
        if (hit)
            hit.Enabled = true;
    }

    public void Off()
    {
        if (bDisp && ctrl0)
            ctrl0.Play(3);
        if (bDisp && ctrl1)
            ctrl1.Play(0);
        if (hit)
            hit.Enabled = false;
        act = null;
    }

    [Message]
    public void CBNxtBtn()
    {
        if (Input.Touches.Any(touch => touch.Ended))
            Click();
    }

    [Message]
    public void Click()
    {
        var waiting = act;
        act = null;
        waiting?.Invoke(Owner);
    }

    void Wake(TweenCtrl? part, int group)
    {
        if (!bDisp || !part)
            return;
        part.Owner.Active = true;
        part.Play(group);
    }
}

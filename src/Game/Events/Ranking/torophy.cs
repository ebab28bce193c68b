namespace GlassTide;

#pragma warning disable CS8981 // Scene files know it by this name.

/// <summary>Holds the tween controls of a trophy.</summary>
public class torophy : Component
{
    [NotAuthored] public TweenCtrl2? m_tc2;

    protected override void OnCreated() => m_tc2 = Owner.Get<TweenCtrl2>();
}

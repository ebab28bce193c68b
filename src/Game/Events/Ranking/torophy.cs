namespace GlassTide;

#pragma warning disable CS8981 // its name in scene files, all in small letters

/// <summary>Finds the tween control on its object. Free for new scenes: trophies have <see cref="torophy_root"/>.</summary>
public class torophy : Component
{
    [NotAuthored] public TweenCtrl2? m_tc2;

    protected override void OnCreated() => m_tc2 = Owner.Get<TweenCtrl2>();
}

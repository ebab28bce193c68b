using System.Numerics;

namespace GlassTide;

/// <summary>A damage number with the ratio of its chain. It follows the fighter's overlay and destroys itself when its tween has ended.</summary>
public class DamagecountRoot : Component
{
    /// <summary>Half of a large number with its ratio, and how far that hangs below it.</summary>
    const float Reach = 96, Below = 84;

    static readonly Colour exNumberColor = Colour.White, exGradientTop = Colour.White, exGradientBottom = new(1, 0.4f, 0.4f);
    static readonly Colour exOutlineColor = Colour.Black;

    [Required] public Label damage_label = null!, count_label = null!;
    [Required] public SceneObject count_go = null!;
    [Required] public TweenCtrl damage_twc = null!;

    /// <summary>Hides the number with its overlay. Switching the object off would stop it from coming back, and from ending.</summary>
    [Required] public Panel panel = null!;

    SceneObject? m_damage_link, m_damage_root;

    /// <param name="d_ofs">Has no effect, nor has <paramref name="targetPos"/>: the number stands at the gauge's anchor.</param>
    /// <param name="spcolor">The colours of reflected and other special damage.</param>
    public void Set(string damage, bool chain, float linkRatio, int d_ofs, Vector3 targetPos, HPGauge link, bool spcolor)
    {
        if (spcolor)
        {
            damage_label.Colour = exNumberColor;
            damage_label.Above = exGradientTop;
            damage_label.Below = exGradientBottom;
            damage_label.OutlineColour = exOutlineColor;
        }
        damage_label.Text = damage;
        count_go.Active = chain;
        if (chain)
            count_label.Text = Texts.Fill("{0:0.0}", linkRatio);
        BUtil.PlayTween2(Owner, TweenGroup.In);
        m_damage_link = link.m_damage_positionRoot;
        m_damage_root = link.m_damage_objectRoot;
        UpdatePosition();
    }

    protected override void OnUpdate()
    {
        UpdatePosition();
        if (damage_twc.curGN == TweenGroup.In && !damage_twc.IsExec())
            Owner.Destroy();
    }

    /// <summary>Numbers of a chain stand beside the fighter, which at the edge of the screen would cut them off. The tween has moved them by now.</summary>
    protected override void OnLateUpdate()
    {
        var place = Owner.LocalPosition;
        var moved = damage_twc.Owner.LocalPosition;
        float limit = Screen.Width / 2 - Reach;
        if (MathF.Abs(place.X) < Screen.Width / 2)
            Owner.LocalPosition = new Vector3(
                Math.Clamp(place.X + moved.X, -limit, limit) - moved.X, MathF.Max(place.Y + moved.Y, Below - Screen.Height / 2) - moved.Y, place.Z);
    }

    void UpdatePosition()
    {
        if (m_damage_link)
            Owner.Position = m_damage_link.Position;
        if (m_damage_root)
            panel.Alpha = m_damage_root.Active ? 1 : 0;
    }
}

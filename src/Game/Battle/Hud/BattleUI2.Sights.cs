/*
 * Keeps a sight on the current target of each side. The setters store the target and pass it to
 * Aim, which plays the opening or closing tweens. FollowTargets, run from the late update, then
 * moves both sights each frame for as long as a target is stored.
 */
namespace GlassTide;

// The target sights: one for each side, on the face of the fighter that the side aims at.
public partial class BattleUI2
{
    static readonly Colour FixedSight = Colour.Parse("#5a5a78");

    [Required] public SceneObject m_targetSightP = null!, m_targetSightE = null!;

    CharCtrl2? m_targetSightCharaP, m_targetSightCharaE;

    public void InitTargetSightP()
    {
        m_targetSightP.Active = false;
        // Without this, Follow would switch the sight on again at the next late update.
        m_targetSightCharaP = null;
    }

    public void InitTargetSightE()
    {
        m_targetSightE.Active = false;
        m_targetSightCharaE = null;
    }

    /// <param name="target">Null closes the sight.</param>
    /// <param name="fixed_color">The target cannot be changed: the sight is drawn dull.</param>
    public void SetTargetSightP(CharCtrl2? target, bool fixed_color)
    {
        m_targetSightCharaP = target;
        Aim(m_targetSightP, target, fixed_color);
    }

    public void SetTargetSightE(CharCtrl2? target, bool fixed_color)
    {
        m_targetSightCharaE = target;
        Aim(m_targetSightE, target, fixed_color);
    }

    void Aim(SceneObject sight, CharCtrl2? target, bool isFixed)
    {
        if (!target)
        {
            // The object stays active so that the closing tweens can be seen; with no target,
            // Follow leaves it where it last stood.
            BUtil.PlayTweensInChildren(sight, TweenGroup.Out);
            return;
        }
        sight.Active = true;
        BUtil.PlayTweensInChildren(sight, TweenGroup.In);
        sight.GetBelow<Sprite>()!.Colour = isFixed ? FixedSight : Colour.White;
        Follow(sight, target);
    }

    void FollowTargets()
    {
        Follow(m_targetSightP, m_targetSightCharaP);
        Follow(m_targetSightE, m_targetSightCharaE);
    }

    void Follow(SceneObject sight, CharCtrl2? target)
    {
        if (!target)
            return;
        var face = target.GetFace02();
        // Hides the sight while there is no face or its position cannot be converted. The target
        // stays stored, so a later frame can show it again.
        if (face && BUtil.ConvPosition(out var place, face.Position, MainCam, m_uiCam))
        {
            sight.Position = place with { Z = 0 };
            sight.Active = true;
        }
        else
            sight.Active = false;
    }
}

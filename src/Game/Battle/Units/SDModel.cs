using System.Numerics;

namespace GlassTide;

/// <summary>What a battle knows of a small figure: its named places, which way it faces, and the values that it fights with.</summary>
public class SDModel : Component
{
    public string m_assetName = "";

    /// <summary>A place that the model lacks is <see cref="m_top"/>.</summary>
    public SceneObject? m_top, m_plane, m_center01, m_center02, m_gauge02, m_face02, m_effect01;

    /// <summary>Below the plane: it takes the plane's quarter turn back, which a figure that is not flat has no use for.</summary>
    public SceneObject? m_facing;

    public Vector3 m_center01LocalPosition, m_center02LocalPosition, m_gauge02LocalPosition, m_face02LocalPosition, m_effect01LocalPosition;
    [Authored] public Quaternion m_planeDefaultRot = Quaternion.Identity;
    public CharMotionCtrl? m_meca;

    /// <summary>It moves by the opponents' controller.</summary>
    public bool m_flip;

    /// <summary>Its own controller meanwhile. Copies of a figure that is fighting need it, too, to get back to their own.</summary>
    [Authored] public AnimatorController? m_defaultAnimSD;

    public int m_baseHP, m_baseOffense, m_baseDefense, m_baseAgi;
    public int m_offense, m_defense, m_agi;
    public PersonalityInfo? m_pinfo;

    public void Init(string assetName, bool playerSide, CharaInfo? cinfo, CharaInfo.Type charaType, PersonalityInfo? pinfo, int cardLv)
    {
        m_assetName = assetName;
        m_pinfo = pinfo;
        m_meca = Get<CharMotionCtrl>();
        FindPlaces();
        bool wasFlipped = m_flip;
        Face(!playerSide && (BattleInfo2.s_inst is { isPVP: true } || pinfo is { m_isFlip: true }));
        if (cinfo != null)
        {
            m_baseHP = cinfo.m_hp;
            m_baseOffense = m_offense = cinfo.m_offense;
            m_baseDefense = m_defense = cinfo.m_defense;
            m_baseAgi = m_agi = charaType == CharaInfo.Type.Monolith || cinfo.m_isHalt ? 0 : cinfo.m_spd;
        }
        // The opponents' controller has moved them.
        if (!wasFlipped)
        {
            m_center01LocalPosition = At(m_center01);
            m_center02LocalPosition = At(m_center02);
            m_gauge02LocalPosition = At(m_gauge02);
            m_face02LocalPosition = At(m_face02);
            m_effect01LocalPosition = At(m_effect01);
        }

        static Vector3 At(SceneObject? place) => place ? place.LocalPosition : Vector3.Zero;
    }

    /// <summary>Undoes what the battle did, before the figure goes back to its pool.</summary>
    public void Term()
    {
        TakeOwnController();
        if (m_plane)
            m_plane.LocalRotation = m_planeDefaultRot;
        if (m_facing)
        {
            m_facing.LocalRotation = Quaternion.Identity;
            m_facing.LocalScale = Vector3.One;
        }
        m_pinfo = null;
    }

    void FindPlaces()
    {
        m_top = Owner.Child("SDCH_Top") ?? m_top;
        m_plane = Place("SDCH_plane");
        m_facing = CharCtrl2.FindModelNode(Owner, "SDCH_facing");
        m_planeDefaultRot = m_plane ? m_plane.LocalRotation : Quaternion.Identity;
        (m_center01, m_center02) = (Place("SDCH_center01"), Place("SDCH_center02"));
        m_gauge02 = Place("SDCH_gauge02");
        m_face02 = Place("SDCH_face02");
        m_effect01 = Place("SDCH_effect01");

        SceneObject? Place(string name) => CharCtrl2.FindModelNode(Owner, name) ?? m_top;
    }

    void Face(bool asOpponent)
    {
        m_flip = false;
        if (!m_meca || !BattleCtrl2.s_inst || BattleCtrl2.s_inst.m_animL is not { } left)
            return;
        if (!asOpponent)
        {
            TakeOwnController();
            return;
        }
        m_defaultAnimSD ??= m_meca.animator.Controller;
        m_meca.animator.Controller = left;
        m_flip = true;
    }

    void TakeOwnController()
    {
        if (m_meca && m_defaultAnimSD != null)
        {
            m_meca.animator.Controller = m_defaultAnimSD;
            m_defaultAnimSD = null;
        }
    }
}

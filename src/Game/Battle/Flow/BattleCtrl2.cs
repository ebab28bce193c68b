namespace GlassTide;

/// <summary>Runs a battle.</summary>
public partial class BattleCtrl2 : Component
{
    public static BattleCtrl2? s_inst;

    /// <summary>What people move by when they fight on the opponents' side; null in a battle without them.</summary>
    public AnimatorController? m_animL;
}

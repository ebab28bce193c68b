namespace GlassTide;

/// <summary>What the screens before a battle hand over to it.</summary>
public partial class BattleInfo2 : Component
{
    public static BattleInfo2? s_inst;

    /// <summary>The opponents are another player's deck.</summary>
    [NotAuthored] public bool isPVP;
}

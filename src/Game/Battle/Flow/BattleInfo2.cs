namespace GlassTide;

/// <summary>What the screens before a battle hand over to it.</summary>
public partial class BattleInfo2 : Component
{
    public static BattleInfo2? s_inst;

    /// <summary>The opponents are another player's deck.</summary>
    [NotAuthored] public bool isPVP;

    static Json? m_eventItemJson;

    static BattleInfo2() => World.Resetting += () => m_eventItemJson = null;

    public enum NPCCmd { Manual, Auto }

    /// <summary>Keeps a copy of the event in which the next battle is fought; null for none.</summary>
    public static void SetEventData(Json? data) => m_eventItemJson = data?.Copy();

    /// <summary>Null outside events.</summary>
    public static Json? GetEventCondition() => m_eventItemJson;
}

namespace GlassTide;

/// <summary>The numbers by which a battle is played.</summary>
public partial class BattleCtrlParam2 : Component
{
    /// <summary>Seconds for which a status lasts whose record names no time.</summary>
    public static float GetStatusKeepTime() => 12.5f;

    /// <summary>Seconds between two ticks of poison or regeneration when the record names none.</summary>
    public static float GetStatusInterval() => 3;
}

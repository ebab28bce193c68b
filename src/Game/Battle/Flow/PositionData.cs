namespace GlassTide;

/// <summary>The ten formations, and which of them a side takes. Enemy slots form three lines of three: 1 to 3, 4 to 6, 7 to 9.</summary>
public class PositionData : Component
{
    const int SlotsPerLine = 3, LastSlot = 9;

    /// <summary>A position this much higher marks the same slot.</summary>
    const int SameSlot = 100;

    [Required] public SceneObject m_player5 = null!;

    /// <summary>The digits tell how many slots each line has.</summary>
    [Required] public SceneObject m_enemy2_3 = null!, m_enemy3_2 = null!, m_enemy3_3 = null!, m_enemy3_2_3 = null!, m_enemy3_3_3 = null!;

    /// <summary>The two sides of a duel.</summary>
    [Required] public SceneObject m_player4 = null!, m_enemy4 = null!;

    [Required] public SceneObject m_player_monolith = null!, m_player_captain = null!;

    public SceneObject ForPlayers(BattleInfo2 battle) =>
        battle.isPVP ? m_player4
        : battle.isMonolithCode ? m_player_monolith
        : battle.isCaptain ? m_player_captain
        : m_player5;

    /// <summary>The formation for enemies at those positions: a line that holds just its first two slots is drawn as a line of two.</summary>
    public SceneObject ForEnemies(IEnumerable<int> positions)
    {
        var valid = positions.Where(position => position is >= 1 and <= LastSlot or > SameSlot and <= SameSlot + LastSlot).ToList();
        var slots = valid.Where(position => !valid.Contains(position - SameSlot)).Select(position => position % SameSlot).ToList();
        if (Line(2).Any())
            return IsPair(1) ? m_enemy3_2_3 : m_enemy3_3_3;
        if (slots.Count > 5)
            return m_enemy3_3;
        return IsPair(0) ? m_enemy2_3 : IsPair(1) ? m_enemy3_2 : m_enemy3_3;

        IEnumerable<int> Line(int line) => slots.Where(slot => (slot - 1) / SlotsPerLine == line);
        bool IsPair(int line) => Line(line).Count() == 2 && Line(line).All(slot => slot % SlotsPerLine != 0);
    }
}

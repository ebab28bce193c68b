namespace GlassTide;

/// <summary>The arithmetic of the deep dungeon: levels count from 1, and ten make a layer.</summary>
public static class DungeonLevels
{
    public const int PerLayer = 10;

    /// <summary>Levels this near to the top of the list are seen without scrolling; those this far down lie on its last screen.</summary>
    const int SeenAtTop = 3, SeenAtBottom = 8;

    public static int LayerOf(int level) => (level + PerLayer - 1) / PerLayer;

    public static int FirstOf(int layer) => LastOf(layer) - PerLayer + 1;

    public static int LastOf(int layer) => layer * PerLayer;

    /// <summary>The first level of the layer in which a level lies.</summary>
    public static int BaseOf(int level) => FirstOf(Math.Max(1, LayerOf(level)));

    /// <summary>The level to centre so that <paramref name="level"/> is seen; null leaves the list at its top.</summary>
    public static int? CentreFor(int level, int baseLevel, bool hasGate) => (level - baseLevel) switch
    {
        < SeenAtTop => null,
        < SeenAtBottom => level,
        _ => baseLevel + (hasGate ? SeenAtBottom : SeenAtBottom - 1),
    };
}

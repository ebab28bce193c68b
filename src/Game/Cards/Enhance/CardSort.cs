namespace GlassTide;

/// <summary>The order of the card list.</summary>
public partial class CardSort : Component
{
    /// <summary>Compares two cells, which are named by their cards' ids. Without a chosen order the ids decide.</summary>
    public static int SortProc(SceneObject a, SceneObject b) => UIGridEx.SortByName(a, b);
}

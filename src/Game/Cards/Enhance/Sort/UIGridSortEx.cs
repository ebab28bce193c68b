namespace GlassTide;

/// <summary>A grid in the order that the player has chosen for the card list.</summary>
public class UIGridSortEx : Grid
{
    protected override void Sort(List<SceneObject> cells) => UIGridEx.SortSteadily(cells, CardSort.SortProc);
}

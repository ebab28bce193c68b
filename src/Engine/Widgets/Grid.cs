using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Places the active children of its object in cells, row after row from the top left. The list of children keeps its order.</summary>
public class Grid : Component
{
    readonly List<SceneObject> cells = [];
    bool asked = true;

    public float CellWidth { get; set; } = 200;
    public float CellHeight { get; set; } = 200;

    /// <summary>Cells in one row; 0 for all.</summary>
    public int MaxPerLine { get; set; }

    /// <summary>Places them at the next update: ask as often as you like while you fill it.</summary>
    public void Place() => asked = true;

    public void PlaceNow()
    {
        asked = false;
        cells.Clear();
        foreach (var child in Owner.Children)
            if (child.Active)
                cells.Add(child);
        Sort(cells);
        for (int i = 0; i < cells.Count; i++)
        {
            int row = MaxPerLine > 0 ? i / MaxPerLine : 0, column = MaxPerLine > 0 ? i % MaxPerLine : i;
            cells[i].LocalPosition = new Vector3(column * CellWidth, -row * CellHeight, cells[i].LocalPosition.Z);
        }
        if (Owner.GetAbove<ScrollView>() is { } view)
            view.ContentChanged();
    }

    /// <summary>Otherwise they stand as they were added.</summary>
    protected virtual void Sort(List<SceneObject> cells) { }

    protected override void OnUpdate()
    {
        if (asked)
            PlaceNow();
    }
}

using System.Numerics;

namespace GlassTide.Engine;

public enum GridWay { Rows, Columns }

/// <summary>Places the active children of its object in cells, from the top left. The list of children keeps its order.</summary>
public class Grid : Component
{
    readonly List<SceneObject> cells = [];
    bool asked = true;

    public float CellWidth { get; set; } = 200;
    public float CellHeight { get; set; } = 200;

    /// <summary>Cells in one row, or in one column; 0 for all.</summary>
    public int MaxPerLine { get; set; }

    /// <summary>Whether it fills row after row or column after column.</summary>
    public GridWay Way { get; set; }

    /// <summary>In the order of their names, character by character; otherwise as they were added.</summary>
    public bool ByName { get; set; }

    /// <summary>Called after cells were placed.</summary>
    public Action? Placed { get; set; }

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
            int line = MaxPerLine > 0 ? i / MaxPerLine : 0, place = MaxPerLine > 0 ? i % MaxPerLine : i;
            var (column, row) = Way == GridWay.Rows ? (place, line) : (line, place);
            cells[i].LocalPosition = new Vector3(column * CellWidth, -row * CellHeight, cells[i].LocalPosition.Z);
        }
        if (Owner.GetAbove<ScrollView>() is { } view)
            view.ContentChanged();
        Placed?.Invoke();
    }

    protected virtual void Sort(List<SceneObject> cells)
    {
        if (ByName)
            cells.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name) is not 0 and var order ? order : a.Serial.CompareTo(b.Serial));
    }

    protected override void OnUpdate()
    {
        if (asked)
            PlaceNow();
    }
}

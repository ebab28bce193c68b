using System.Numerics;

namespace GlassTide;

/// <summary>Helpers for upright lists that are rebuilt while their screen is open.</summary>
public static class ListTools
{
    /// <summary>Destroys all children at once, so that a layout in the same frame no longer counts them.</summary>
    public static void Clear(SceneObject parent)
    {
        foreach (var child in parent.Children.ToList())
            child.DestroyNow();
    }

    /// <summary>Brings a cell of the view's grid as near to the middle as the ends of the list allow.</summary>
    public static void CentreOn(ScrollView view, SceneObject cell)
    {
        var grid = cell.Parent!;
        if (Widget.BoundsOf(grid) is not var (low, high))
            return;
        float seen = view.Owner.Get<Panel>()!.ClipSize.Y;
        float spare = high.Y - low.Y - seen;
        float above = high.Y - grid.LocalPosition.Y - cell.LocalPosition.Y - seen / 2;
        if (spare > 0)
            view.MoveTo(new Vector2(0, Math.Clamp(above / spare, 0, 1)));
    }
}

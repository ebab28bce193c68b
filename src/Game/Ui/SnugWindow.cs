using System.Numerics;

namespace GlassTide;

/// <summary>
/// Takes room that nothing needs out of the middle of a window: its plate gets lower, and what stands above and below closes up. Beside a
/// list it does so by itself, since few rows need no high window.
/// </summary>
public class SnugWindow : Component
{
    [Required] public Sprite Plate = null!;

    /// <summary>A list counts as something that stands above.</summary>
    [Required] public SceneObject[] Above = [], Below = [];

    /// <summary>What stands between, and its height, for <see cref="ShowMiddle"/>.</summary>
    public SceneObject[] Middle = [];
    public float MiddleHeight;

    /// <summary>The view of a list whose rows lie in its child "Grid".</summary>
    public ScrollView? List;
    public float RowHeight;

    float spared;

    /// <summary>Without its middle the window is lower.</summary>
    public void ShowMiddle(bool on)
    {
        foreach (var part in Middle)
            part.Active = on;
        Spare(on ? 0 : MiddleHeight);
    }

    /// <param name="height">Counted from the window of the scene file: 0 brings that back.</param>
    void Spare(float height)
    {
        float change = height - spared;
        if (change == 0)
            return;
        spared = height;
        Plate.Height -= change;
        foreach (var part in Above)
            part.LocalPosition -= Vector3.UnitY * change / 2;
        foreach (var part in Below)
            part.LocalPosition += Vector3.UnitY * change / 2;
    }

    protected override void OnUpdate()
    {
        if (!List)
            return;
        var panel = List.Get<Panel>()!;
        float before = spared, room = panel.ClipSize.Y + spared;
        int rows = List.Owner.Child("Grid")!.Children.Count(row => row.Active);
        Spare(MathF.Max(0, room - Math.Max(1, rows) * RowHeight));
        // The list's upper edge stays, and below it the buttons get the touches. Scrolling moves the centre, too.
        panel.ClipSize -= Vector2.UnitY * (spared - before);
        panel.ClipCentre += Vector2.UnitY * (spared - before) / 2;
    }
}

using System.Numerics;

namespace GlassTide;

/// <summary>One value before and after a power-up.</summary>
public class valup_root : Component
{
    const float RowHeight = 84, RowDelay = .12f;

    [Required] public Label m_valOld = null!, m_valNew = null!;

    /// <summary>Of a new value that is higher than the old one.</summary>
    public Colour Raised;

    /// <summary>Appears as one of several rows, which are centred on their parent and come in turn.</summary>
    public void Show(int old, int now, int row, int rows)
    {
        m_valOld.Text = $"{old}";
        m_valNew.Text = $"{now}";
        m_valNew.Colour = now > old ? Raised : Colour.White;
        Owner.LocalPosition = new Vector3(0, ((rows - 1) / 2f - row) * RowHeight, 0);
        foreach (var tween in Owner.GetAllBelow<Tween>(inactiveToo: true).Where(tween => tween.Group == TweenGroup.In))
            tween.Delay = row * RowDelay;
        CardWindows.ShowWindow(Owner);
    }
}

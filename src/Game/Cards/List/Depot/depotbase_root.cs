namespace GlassTide;

/// <summary>A row of the depot picker.</summary>
public class depotbase_root : selectbase2_root
{
    [Required] public Label m_depotNo = null!, m_cardCount = null!, m_cardMax = null!;
    [Required] public Gauge m_gauge = null!;

    public void Show(int index, Json depot, int capacity, window_list_title picker)
    {
        int count = CardDepotManager.CountOf(depot);
        Owner.Name = $"{index:000}";
        m_index = index;
        m_MessageTarget = picker.Owner;
        m_MessageTargetMethod = nameof(picker.OnClickItem);
        m_depotNo.Text = $"{CardDepotManager.NumberOf(depot)}";
        m_cardCount.Text = $"{count}";
        m_cardMax.Text = $"{capacity}";
        m_gauge.Value = capacity > 0 ? (float)count / capacity : 0;
    }
}

/// <summary>The empty scene that stands under the card list while it shows the depot or the sub cards.</summary>
public class Character_DepotEdit : Component
{
    public const string Scene = "Character_DepotEdit";
}

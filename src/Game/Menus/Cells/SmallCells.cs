namespace GlassTide;

/// <summary>The paging cell at the top or the bottom of a ranking list.</summary>
public class bottom_root : Component
{
    [Required] public Label m_text = null!;

    /// <summary>Gets "OnclickUpperLowerRanking" with the cell's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [Message] public void OnPressItem() => EventTerget?.Send("OnclickUpperLowerRanking", Owner);
}

/// <summary>A caption in a list.</summary>
public class caption_root : Component
{
    public Label? m_front, m_back;
}

/// <summary>A button of the main menu.</summary>
public class button_item : Component
{
    /// <summary>What it does; the button's object is called so.</summary>
    [Names("menu item")] public string does = "";

    /// <summary>Gets "OnPressItem" with the button's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [Message] public void OnClick() => EventTerget?.Send("OnPressItem", Owner);
}

/// <summary>Holds the positions of a group of buttons.</summary>
public class button_group : Component
{
    public SceneObject[] m_itemPostions = [];
}

/// <summary>A tab of the item list.</summary>
public class ItemListTab : Component
{
    /// <summary>Gets "OnPressTab" with the tab's object.</summary>
    public SceneObject? m_target;

    [Message] public void OnPressTab() => m_target?.Send("OnPressTab", Owner);
}

namespace GlassTide;

/// <summary>A plain list of quests for a hosted event scene, free for new events. It passes the choice and the way back on to the host.</summary>
public class Mission_ExSelect : Component
{
    bool m_isReturn;

    public SceneObject? EventTarget { get; set; }

    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (EventTarget && !m_isReturn)
            EventTarget.Send(nameof(Mission_ExRoot.OnClickItem), go);
    }

    [Message]
    public void OnClickReturn()
    {
        m_isReturn = true;
        if (EventTarget)
            EventTarget.Send(nameof(Mission_ExRoot.OnClickReturn), Owner);
    }

    protected override void OnCreated()
    {
        foreach (var item in Owner.GetAllBelow<Mission_ExSelectItem>(inactiveToo: true))
            item.EventTerget = Owner;
    }

    protected override void OnStarted()
    {
        Owner.GetBelow<ScrollView>()?.Reset();
        Owner.GetBelow<UIGridEx>()?.Reposition();
    }
}

/// <summary>An item of a <see cref="Mission_ExSelect"/>.</summary>
public class Mission_ExSelectItem : Component
{
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [Message]
    public void OnClickItem()
    {
        if (EventTerget)
            EventTerget.Send(nameof(Mission_ExSelect.OnPressItem), Owner);
    }
}

/// <summary>Names the components that only scenes in bundles use.</summary>
public class Mission_ExSourceCodesRetention : Component
{
    public Mission_ExSelectHead? _Mission_ExSelectHead;
    public Mission_ExSelectRecapture? _Mission_ExSelectRecapture;
    public Area_base? _Area_base;
}

namespace GlassTide;

/// <summary>A gate in the level list of the deep dungeon: its floor, whether it is open, and the keys that it needs.</summary>
public class button_key : Component
{
    const int LevelsPerFloor = 10;

    /// <summary>The values of "lock_status".</summary>
    const int Locked = 1, Opened = 2;

    /// <summary>The highest state of a level that is not cleared.</summary>
    const int NotCleared = 1;

    /// <summary>The open and the locked look.</summary>
    [Required] public SceneObject m_Open_root = null!, m_Close_rtoot = null!;

    /// <summary>The floor behind the gate, and what still keeps it shut.</summary>
    [Required] public Label m_FloorNum = null!, ShutHint = null!;
    public KeyItem[] m_KeyItems = [];

    /// <summary>What tells of the next layer, and what the final gate shows in its place.</summary>
    public SceneObject[] Onward = [];
    public SceneObject? FinalNotice;

    /// <summary>The first level behind the gate; 0 for the final gate.</summary>
    [NotAuthored] public int m_Level;

    [NotAuthored] public bool m_isLock;

    /// <summary>The player holds all the keys.</summary>
    [NotAuthored] public bool m_isCanOpen;

    [SceneRecord]
    public class KeyItem
    {
        public SceneObject m_root = null!;
        public Sprite m_pic = null!;
        public Label m_num = null!;
    }

    /// <summary>Gets "OnClickItemKey" with the cell's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    /// <param name="stage">An entry of "lock_info"; null for the final gate.</param>
    /// <param name="dicStageStatus">The states of the shown levels by their numbers.</param>
    public void Init(Json? stage, int index, IReadOnlyDictionary<int, DeepDungeon_Top.StagesInfo> dicStageStatus)
    {
        m_isCanOpen = true;
        FinalNotice?.Active = stage == null;
        Array.ForEach(Onward, part => part.Active = stage != null);
        if (stage == null)
            ShowLook(isOpen: true);
        else
            ShowGate(stage);

        int levelBefore = stage == null ? dicStageStatus.Keys.DefaultIfEmpty().Max() : m_Level - 1;
        if (dicStageStatus.TryGetValue(levelBefore, out var before) && before.status <= NotCleared)
            GreyOut();
    }

    [Message]
    public void OnClickItem()
    {
        if (EventTerget)
            EventTerget.Send("OnClickItemKey", Owner);
    }

    protected override void OnCreated()
    {
        Array.ForEach(m_KeyItems, slot => slot.m_root.Active = false);
        m_Open_root.Active = false;
        m_Close_rtoot.Active = false;
    }

    void ShowGate(Json gate)
    {
        m_Level = JsonUtil.GetInt(gate, "level");
        m_FloorNum.Text = $"{(m_Level + LevelsPerFloor - 1) / LevelsPerFloor}";
        int status = JsonUtil.GetInt(gate, "lock_status");
        if (status is not (Locked or Opened))
            return;
        m_isLock = status == Locked;
        var keys = m_isLock ? gate.GetArray("lock_items")?.Items ?? [] : [];
        ShowLook(isOpen: keys.Count == 0);
        m_isCanOpen = keys.All(key => ParamWatcher.GetItemCount(key.GetText("mst_item_id")) >= JsonUtil.GetInt(key, "count"));
        ShutHint.Text = m_isCanOpen ? "クリックすると開きます" : "鍵をそろえると開きます";
        foreach (var (slot, key) in m_KeyItems.Zip(keys))
        {
            slot.m_root.Active = true;
            slot.m_num.Text = $"{JsonUtil.GetInt(key, "count")}";
            slot.m_pic.Picture = ParamWatcher.GetItemAssetName(key.GetText("mst_item_id"));
        }
    }

    void ShowLook(bool isOpen)
    {
        m_Open_root.Active = isOpen;
        m_Close_rtoot.Active = !isOpen;
    }

    void GreyOut()
    {
        ShutHint.Text = "まず、この層の最後の段へ";
        var buttons = Owner.GetAllBelow<Button>(inactiveToo: true);
        if (buttons.Count == 0)
            return;
        foreach (var widget in Owner.GetAllBelow<Widget>().Where(widget => widget is Sprite or Label))
            widget.Colour = buttons[0].DisabledTint;
        buttons.ForEach(button => button.Enabled = false);
    }
}

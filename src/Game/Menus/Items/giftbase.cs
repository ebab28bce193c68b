namespace GlassTide;

#pragma warning disable CS8981 // scene files know it by this name, all in small letters

/// <summary>A row of the owned items (template menus/gift_row).</summary>
public class giftbase : ranking_button_texelem
{
    [Required] public TextureWidget m_ItemIcon = null!;
    [Required] public Label m_ItemName = null!, m_ItemComment = null!, m_Count = null!;

    /// <summary>Tells how much a present pleases; <see cref="efIconDat"/> has its sprite for each rank.</summary>
    [Required] public Sprite m_Effect = null!;

    public efIconDataSet[] efIconDat = [];

    /// <summary>The item's position among the player's items, and its number in the master table.</summary>
    [NotAuthored] public int m_index, m_number;

    [NotAuthored] public string m_endDate = "0";

    /// <summary>The character whom the item is meant for, and the item.</summary>
    [NotAuthored] public string m_ID = "", m_itemID = "";

    [SceneRecord]
    public class efIconDataSet
    {
        public int number;
        [Names("sprite")] public string name = "";
    }

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    /// <summary>An object name by which a sorted grid lists higher item numbers first.</summary>
    public string SortName => $"{999999999 - m_number:D9}{m_endDate}";

    /// <param name="itemJson">An entry of the player's "items".</param>
    public void Init(Json itemJson, int index)
    {
        m_index = index;
        m_itemID = JsonUtil.GetString(itemJson, "mst_item_id", "");
        m_Count.Text = $"{JsonUtil.GetInt(itemJson, "count")}";
        if (ItemInfo.Find(m_itemID) is { } item)
            Show(item);
        if (!ParamWatcher.IsItemInTheTimeLimit(m_itemID))
            Owner.GetAllBelow<UIWidgetDisabledColor>().ForEach(widget => widget.SetDisabledColor());
        texname = GetItemIconType();
    }

    /// <summary>The bundle of the item's icon; null for an item that is not to be listed.</summary>
    public string? GetItemIconType() => ItemInfo.Find(m_itemID) is { m_dispPresentList: not 0 } item ? item.m_assetName : null;

    public override void SetTex(Texture? tex)
    {
        m_ItemIcon.Owner.Active = true;
        m_ItemIcon.Texture = tex;
        base.SetTex(tex);
    }

    protected override void OnCreated() => m_ItemIcon.Owner.Active = false;

    void Show(ItemInfo item)
    {
        m_number = item.m_no;
        m_endDate = $"{item.m_endDate}";
        m_ID = item.m_targetChara;
        m_ItemName.Text = item.m_name;
        m_ItemComment.Text = item.m_text;
        var effect = Array.FindLast(efIconDat, entry => entry.number == item.m_presentRank);
        m_Effect.Enabled = effect != null;
        m_Effect.Picture = effect?.name ?? "";
    }
}

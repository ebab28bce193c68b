using System.Collections;
using static GlassTide.Ranking.ItemListTabType;

namespace GlassTide;

// The items that the player owns, with tabs and a refinement by character.
public partial class Ranking
{
    /// <summary>Items for nobody in particular come after those of all characters.</summary>
    const int NoCharacterNumber = 98;

    [Required] public SceneObject ItemRow = null!;
    public List<TabGO> m_Tabs = [];

    /// <summary>Shows by which character the item list is refined.</summary>
    [Required] public Label m_SelectCaracter2 = null!;

    ItemListTabType m_type = ILT_All;
    List<(Json Entry, ItemInfo Item)> itemssArray = [];
    bool isOpenCardSort;

    public enum ItemListTabType { ILT_All = -1, ILT_None, ILT_Item, ILT_Exp, ILT_Gift, ILT_Other = 100 }

    [SceneRecord]
    public class TabGO
    {
        public SceneObject root = null!;

        /// <summary>Its object's name is the stem of its sprite names.</summary>
        public Sprite button = null!;

        public ItemListTabType tabtype;
        [NotAuthored] public int typecount;
    }

    /// <summary>The one tab besides "all" that lists an item.</summary>
    public static ItemListTabType TabOf(ItemInfo item) =>
        item.m_id.Contains("expup") || item.m_id.Contains("expvalue") ? ILT_Exp : IsForCharacter(item) ? ILT_Gift : ILT_Item;

    [Message]
    public void OnPressTab(SceneObject go)
    {
        if (!CanAct || m_Tabs.Find(tab => tab.root == go) is not { } tab || !SwitchTab(tab.tabtype, must: false))
            return;
        m_ExchangeDispTopIndex = 0;
        StartTask(_resetSub(isUpdate: false));
    }

    [Message]
    public void OnClickOpenSelect()
    {
        if (!CanAct)
            return;
        isOpenCardSort = true;
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_GIFT;
        Scenes.LoadAdditive(CardFilter.Scene);
    }

    [Message]
    public void OnCloseCardSort(SceneObject go)
    {
        OnReturnCardSort(go);
        m_ExchangeDispTopIndex = 0;
        StartTask(_resetSub(isUpdate: false));
    }

    [Message]
    public void OnReturnCardSort(SceneObject go)
    {
        JoinShortcuts();
        isOpenCardSort = false;
    }

    [Message] public void OnReturnCardSortSC() => NotifySC();

    static bool IsForCharacter(ItemInfo item) => item.m_targetChara is not ("" or "player");

    static bool IsListed(ItemInfo item, ItemListTabType tab) => tab == ILT_All || tab == TabOf(item);

    /// <summary>False if that tab is the chosen one already, unless it <paramref name="must"/> be drawn anew.</summary>
    bool SwitchTab(ItemListTabType type, bool must)
    {
        if (type == m_type && !must)
            return false;
        m_type = type;
        foreach (var tab in m_Tabs)
        {
            bool isChosen = tab.tabtype == type;
            tab.button.Picture = tab.button.Owner.Name + (isChosen ? "_on" : tab.typecount > 0 ? "_off" : "_disable");
            tab.root.Get<TouchArea>()!.Enabled = isChosen || tab.typecount > 0;
        }
        return true;
    }

    IEnumerator FetchItems(bool isUpdate)
    {
        if (isUpdate)
        {
            CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_GIFT;
            m_SelectCaracter2.Text = CardSort.refinementNameReset();
            yield return Request(Service.playerdetail(), reply => ParamWatcher.SetData(reply));
            ReadItems();
        }
        accountsArray =
        [
            .. from owned in itemssArray
            where IsListed(owned.Item, m_type) && CardSort.refinementItem(owned.Item.m_targetChara, null)
            orderby (int?)ParamWatcher.GetMstChara(owned.Item.m_targetChara)?.number ?? NoCharacterNumber, owned.Item.m_no, owned.Item.m_endDate
            select owned.Entry,
        ];
    }

    /// <summary>Takes the items that lists show from the player's state, and chooses the first tab that has any.</summary>
    void ReadItems()
    {
        itemssArray =
        [
            .. from entry in Entries(ParamWatcher.playerInfo, "items")
            let item = ItemInfo.Find(Text(entry, "mst_item_id"))
            where JsonUtil.GetInt(entry, "count") >= 1 && item is { m_dispPresentList: not 0, m_assetName.Length: > 0 }
            select (entry, item),
        ];
        foreach (var tab in m_Tabs)
            tab.typecount = itemssArray.Count(owned => IsListed(owned.Item, tab.tabtype));
        SwitchTab(itemssArray.Count > 0 ? itemssArray.Min(owned => TabOf(owned.Item)) : ILT_All, must: true);
    }

    void AddItemRows()
    {
        foreach (var (index, entry) in Page)
        {
            var row = AddPictureRow<giftbase>(ItemRow, $"{index:D12}");
            row.EventTerget = Owner;
            row.Init(entry, index);
        }
    }
}

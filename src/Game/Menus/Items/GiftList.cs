using System.Collections;

namespace GlassTide;

/// <summary>The list of the player's items, which can be narrowed to those meant for one character.</summary>
public class GiftList : MenuScreen
{
    public const string Scene = "GiftList";

    /// <summary>The scene that it goes back to; without one it leads home.</summary>
    public static string s_returnScene = "";

    /// <summary>Shows by which character the list is refined.</summary>
    [Required] public Label m_SelectCaracter2 = null!;

    [Required] public SceneObject m_ListCellPrefab = null!;
    [Required] public ScrollView m_ListView = null!;
    [Required] public UIGridEx m_ListGrid = null!;
    [Required] public TexHolder Icons = null!;

    readonly List<giftbase> cells = [];
    bool isReady, isOpenCardSort;

    static GiftList() => World.ResetsStaticsOf(typeof(GiftList));

    public override bool CanAct => isReady && !isOpenCardSort && base.CanAct;

    protected override ShortCutCtrl.Location Location =>
        s_returnScene == Ranking.Scene ? ShortCutCtrl.Location.MenuItemExchange : ShortCutCtrl.Location.LastLocation;

    [Message]
    public void OnClickOpenSelect()
    {
        if (!CanAct)
            return;
        isOpenCardSort = true;
        CardSort.s_CardSortMode = CardSort.CharaSelectMode.CM_GIFT;
        CardSort.Open();
    }

    /// <param name="go">The picker, in which a character was chosen.</param>
    [Message]
    public void OnCloseCardSort(SceneObject go)
    {
        go.Destroy();
        Refine();
        OnReturnCardSort(go);
    }

    [Message] public void OnReturnCardSort(SceneObject go) => StartTask(TakeInputBack());

    [Message] public void OnReturnCardSortSC() => NotifySC();

    [Message]
    public void OnClickReturn()
    {
        if (CanAct)
            LeaveFor(s_returnScene == "" ? MyPageV2Kicker.Scene : s_returnScene);
    }

    protected override void OnStarted()
    {
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_GIFT;
        m_SelectCaracter2.Text = CardSort.refinementNameReset();
        JoinShortcuts();
        StartTask(SetUp());
    }

    IEnumerator SetUp()
    {
        DelayedLoading.Begin();
        yield return ArriveWithoutGuide();
        yield return Request(Service.playerdetail(), ParamWatcher.SetData);
        var items = Entries(ParamWatcher.playerInfo, "items");
        for (int i = 0; i < items.Count; i++)
        {
            Loader.UpdateProgress(i * 100 / items.Count);
            if (JsonUtil.GetInt(items[i], "count") > 0)
                yield return AddCell(items[i], i);
        }
        Refine();
        yield return DelayedLoading.End();
        Reveal();
        isReady = true;
    }

    IEnumerator AddCell(Json item, int index)
    {
        var cell = m_ListCellPrefab.Copy(m_ListGrid.Owner).Get<giftbase>()!;
        cell.EventTerget = Owner;
        cell.Init(item, index);
        cell.Owner.Name = cell.SortName;
        if (string.IsNullOrEmpty(cell.texname))
        {
            cell.Owner.DestroyNow();
            yield break;
        }
        cells.Add(cell);
        Icons.DL(cell.texname, cell.SetTex);
        while (Icons.IsDL())
            yield return null;
    }

    void Refine()
    {
        cells.ForEach(cell => cell.Owner.Active = CardSort.refinementItem(cell.m_ID, cell.m_itemID));
        m_ListGrid.Reposition();
        m_ListView.Reset();
    }

    /// <summary>A frame later, so that the back key that closed the picker does not close the list too.</summary>
    IEnumerator TakeInputBack()
    {
        JoinShortcuts();
        yield return null;
        isOpenCardSort = false;
    }
}

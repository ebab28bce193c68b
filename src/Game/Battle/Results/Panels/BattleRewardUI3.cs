using System.Collections;

namespace GlassTide;

/// <summary>The result panel that lists the items a battle has brought. It shows the rows that it is given, in their order.</summary>
public class BattleRewardUI3 : Component
{
    [Required] public ScrollView m_scrollView = null!;
    [Required] public Grid m_scrollViewGrid = null!;

    /// <summary>The template of a row.</summary>
    [Required] public SceneObject m_scrollItemPresentPrefab = null!;

    public Button? m_nextButton;

    bool m_tap;

    public class InitParam
    {
        public Item[]? m_items;

        public record Item(RewardInfo m_rewardInfo, ItemInfo m_itemInfo);
    }

    /// <summary>A task that builds the rows, one after another.</summary>
    public IEnumerator Init(InitParam param)
    {
        m_scrollView.Clicked += OnClickLine;
        foreach (var (no, item) in (param.m_items ?? []).Index())
            yield return AddItem(no, m_scrollItemPresentPrefab, item.m_itemInfo.m_id, item.m_rewardInfo.m_count);
        reposition();
    }

    public IEnumerator AddItem(int no, SceneObject template, string itemId, int itemCount)
    {
        var row = template.Copy(m_scrollViewGrid.Owner);
        row.Name = $"{no:000}{template.Name}";
        if (row.Get<TouchArea>() is { } area)
            area.Clicked += OnClickLine;
        yield return row.Get<BattleRewardUI3_Item>()!.Init(itemId, itemCount);
    }

    public void reposition()
    {
        m_scrollViewGrid.PlaceNow();
        m_scrollView.Reset();
    }

    public void Open()
    {
        BUtil.PlayTween(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    /// <summary>The second step of opening: the list is fully opaque.</summary>
    public void Open2() => m_scrollView.Get<Panel>()!.Alpha = 1;

    public void Close() => BUtil.PlayTween(Owner, TweenGroup.Out);

    /// <summary>The player has tapped the list or the button.</summary>
    public bool IsTap() => m_tap;

    [Message] public void OnClickNext() => m_tap = true;

    [Message] public void OnClickLine() => m_tap = true;
}

/// <summary>One row of that list.</summary>
public class BattleRewardUI3_Item : Component
{
    [Required] public Label m_nameLabel = null!;
    [Required] public TextureWidget m_icon = null!;
    public Label? m_countLabel;

    /// <summary>A task that fills the row. For an unknown item only the count is shown.</summary>
    public IEnumerator Init(string id, int count)
    {
        m_countLabel?.Text = $"{count}";
        if (ItemInfo.Find(id) is not { } item)
            yield break;
        yield return ItemIcon.Load(m_icon, item.m_assetName);
        m_nameLabel.Text = item.m_name;
    }
}

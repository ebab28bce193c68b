using System.Collections;

namespace GlassTide;

/// <summary>A simpler panel for event points that lists all rows at once. The result screen itself uses <see cref="BattleEventResultUI2"/>.</summary>
public class BattleEventResultUI : Component
{
    [Required] public Label m_targetNameLabel = null!, m_targetCountLabel = null!, m_targetUnitLabel = null!, m_totalCountLabel = null!;
    [Required] public TextureWidget m_targetIcon = null!;
    [Required] public ScrollView m_scrollView = null!;
    [Required] public Grid m_grid = null!;
    [Required] public SceneObject m_itemPrefab = null!;

    /// <summary>Where the prompt to tap belongs.</summary>
    public SceneObject? m_position_touch;

    bool m_tap;

    public class InitParam
    {
        public BattleEventResultUI2.InitParam.Item[]? m_items;
        public string m_targetName = "", m_targetUnit = "", m_targetIconName = "";
        public int m_targetCount, m_totalCount;

        /// <summary>Null loads the icon by its name.</summary>
        public Texture? m_targetIconTex;
    }

    /// <summary>A task that fills the panel, a row in each frame.</summary>
    public IEnumerator Init(InitParam param)
    {
        m_targetNameLabel.Text = param.m_targetName;
        m_targetUnitLabel.Text = param.m_targetUnit;
        m_targetCountLabel.Text = $"{param.m_targetCount}";
        m_totalCountLabel.Text = $"{param.m_totalCount}";
        if (param.m_targetIconTex != null)
            m_targetIcon.Texture = param.m_targetIconTex;
        else
            yield return ItemIcon.Load(m_targetIcon, param.m_targetIconName);
        foreach (var (no, item) in (param.m_items ?? []).Index())
        {
            var row = m_itemPrefab.Copy(m_grid.Owner);
            row.Name = $"{no:000}{m_itemPrefab.Name}";
            row.Get<BattleEventResultUI_Item>()!.Init(item.m_name, item.m_count);
            if (row.Get<TouchArea>() is { } area)
                area.Clicked += OnClickItem;
            yield return null;
        }
        reposition();
    }

    public void In()
    {
        BUtil.PlayTweensInChildren(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    [Message] public void InEnd() => reposition();

    public void Out() => BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);

    public void reposition()
    {
        m_grid.PlaceNow();
        m_scrollView.Reset();
    }

    [Message] public void OnClickItem() => m_tap = true;

    public bool IsTap() => m_tap;
}

/// <summary>One row of that panel. It has a normal and a highlighted look, each with labels of its own.</summary>
public class BattleEventResultUI_Item : Component
{
    public Label[] m_nameLabel = [], m_countLabel = [];
    public SceneObject? m_normalRoot, m_highlightRoot;

    public void Init(string name, int count)
    {
        foreach (var label in m_nameLabel)
            label.Text = name;
        foreach (var label in m_countLabel)
            label.Text = $"{count}";
    }
}

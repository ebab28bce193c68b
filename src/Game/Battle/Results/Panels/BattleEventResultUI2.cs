using System.Collections;

namespace GlassTide;

/// <summary>
/// The result panel of one point item: where the points came from, their sum, and the player's total. Event points are added to the
/// total; for "other" points (<see cref="eventType"/>) the total is the best result so far, and a better one is marked as a record.
/// </summary>
public class BattleEventResultUI2 : Component
{
    /// <summary>The record mark's tween group after it has come in.</summary>
    public const int RenewShown = 2;

    [Required] public TextureWidget m_itemIcon = null!;
    [Required] public Label m_itemNameLabel = null!, m_subTotalNameLabel = null!, m_subTotalCountLabel = null!;
    [Required] public SceneObject m_subTotalCountRoot = null!;
    [Required] public Sprite m_baseShape = null!;

    // The total of event points.
    [Required] public SceneObject m_pointBase = null!, m_totalCountRoot = null!;
    [Required] public Label m_totalCountLabel = null!;

    // The best result, what it has gained, and the template of the record mark.
    [Required] public SceneObject m_otherBase = null!, m_otherCountRoot = null!, m_updateAction = null!;
    [Required] public Label m_otherCountLabel = null!, m_otherPlusLabel = null!;

    /// <summary>The slots of the rows. Rows beyond the last one are not shown.</summary>
    [Required] public Item[] m_items = [];

    int m_itemIndex, m_subTotal;
    int m_totalStart, m_totalEnd, m_totalCountup, m_totalCountupSpd;
    string? m_totalCountupSePlayId;
    bool m_eventType, m_eventRenew;
    TweenCtrl2? m_renew;

    [SceneRecord]
    public class Item
    {
        public TweenCtrl2 m_rootTween = null!;
        public Label m_nameLabel = null!, m_countLabel = null!;
        [NotAuthored] public bool m_use;
        [NotAuthored] public string m_name = "";
        [NotAuthored] public int m_count;
    }

    public class InitParam
    {
        public Item[]? m_items;
        public string m_targetId = "", m_subTotalName = "";

        /// <summary>Null loads the item's own.</summary>
        public Texture? m_targetIconTex;

        /// <summary>The points of this battle.</summary>
        public int m_subTotalCount;

        /// <summary>The player's count after the battle; for a new record the one before it.</summary>
        public int m_totalCount;

        public Colour m_eventBaseColor = Colour.White, m_eventTitleColor = Colour.White;

        public record Item(string m_name, int m_count);
    }

    // Set both before Init.
    [NotAuthored] public bool eventType { set => m_eventType = value; }
    [NotAuthored] public bool eventRenew { set => m_eventRenew = value; }

    public bool IsEventType => m_eventType;

    /// <summary>A task that fills the panel; the rows stay hidden.</summary>
    public IEnumerator Init(InitParam param)
    {
        var item = ItemInfo.Find(param.m_targetId);
        m_itemNameLabel.Text = item?.m_name ?? "";
        m_itemNameLabel.Colour = param.m_eventTitleColor;
        m_baseShape.Colour = param.m_eventBaseColor;
        m_subTotalNameLabel.Text = param.m_subTotalName;
        SetSubtotal(0);
        InitTotal(param.m_totalCount, param.m_subTotalCount);
        foreach (var (index, slot) in m_items.Index())
        {
            var row = param.m_items?.ElementAtOrDefault(index);
            slot.m_use = row != null;
            slot.m_name = row?.m_name ?? "";
            slot.m_count = row?.m_count ?? 0;
        }
        if (param.m_targetIconTex != null)
            m_itemIcon.Texture = param.m_targetIconTex;
        else
            yield return ItemIcon.Load(m_itemIcon, item?.m_assetName ?? "");
    }

    public void In()
    {
        BUtil.PlayTween(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    public void Out() => BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);

    /// <summary>Reveals the next row and adds it to the subtotal. Returns false when none is left.</summary>
    public bool ShowNext()
    {
        if (m_items.ElementAtOrDefault(m_itemIndex) is not { m_use: true } slot)
            return false;
        slot.m_nameLabel.Text = slot.m_name;
        slot.m_countLabel.Text = $"{slot.m_count}";
        slot.m_rootTween.Owner.Active = true;
        slot.m_rootTween.Play(TweenGroup.In);
        VOXEMan.Play("bt_result_bonusitem");
        SetSubtotal(m_subTotal + slot.m_count);
        m_itemIndex++;
        return true;
    }

    public void SetSubtotal(int v)
    {
        m_subTotal = v;
        m_subTotalCountLabel.Text = $"{v}";
    }

    /// <summary>Stresses the subtotal where it competes with the best result.</summary>
    public void ShowSubTotal()
    {
        if (!m_eventType)
            return;
        BUtil.PlayTween2(m_subTotalCountRoot, TweenGroup.In);
        VOXEMan.Play("bt_result_bonusitem");
    }

    public void SetTotal(int v) => m_otherCountLabel.Text = m_totalCountLabel.Text = $"{v}";

    /// <summary>Starts counting the total up.</summary>
    /// <param name="direct">Shows the end of everything at once.</param>
    public void ShowTotal(bool direct)
    {
        m_totalCountup = direct ? m_totalEnd : m_totalStart;
        m_totalCountupSpd = CountUp.StepFor(m_totalStart, m_totalEnd);
        if (!direct)
            return;
        ShowSubTotal();
        SetTotal(m_totalEnd);
        SetPlus();
        DispRenew(RenewShown);
        StressTotal();
    }

    /// <summary>Shows by how much the best result has risen.</summary>
    public void SetPlus()
    {
        if (m_totalStart < m_totalEnd)
            m_otherPlusLabel.Text = $"+{m_totalEnd - m_totalStart}";
    }

    public void InitRenew() => m_renew = m_updateAction.Copy(Owner).Get<TweenCtrl2>();

    /// <summary>The battle has set a new record.</summary>
    public bool IsRenewExist() => m_eventType && m_eventRenew;

    /// <summary>Plays a tween group of the record mark.</summary>
    public void DispRenew(int anim) => m_renew?.Play(anim);

    /// <summary>The record mark is still coming in.</summary>
    public bool IsRenew() => m_renew && m_renew.IsExec();

    protected override void OnUpdate()
    {
        if (m_totalCountup == m_totalEnd)
        {
            if (m_totalCountupSePlayId != null)
                VOXEMan.Stop(m_totalCountupSePlayId);
            m_totalCountupSePlayId = null;
            return;
        }
        m_totalCountup = CountUp.Toward(m_totalCountup, m_totalEnd, m_totalCountupSpd);
        if (m_totalCountup == m_totalEnd)
            StressTotal();
        else if (!VOXEMan.IsExist(m_totalCountupSePlayId))
            m_totalCountupSePlayId = VOXEMan.Play(CountUp.Sound);
        SetTotal(m_totalCountup);
    }

    void InitTotal(int total, int subTotal)
    {
        m_totalStart = m_eventType ? total : total - subTotal;
        m_totalCountup = m_totalEnd = IsRenewExist() ? subTotal : total;
        m_totalCountRoot.Active = !m_eventType;
        m_otherCountRoot.Active = m_eventType;
        SetTotal(m_totalStart);
        if (IsRenewExist())
            InitRenew();
    }

    void StressTotal()
    {
        BUtil.PlayTweensInChildren(m_totalCountRoot, TweenGroup.In);
        BUtil.PlayTweensInChildren(m_otherCountRoot, TweenGroup.In);
    }
}

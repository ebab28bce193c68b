namespace GlassTide;

/// <summary>The button before or after a page of presents.</summary>
public class PresentPageButton : Component
{
    public Type m_type;

    public enum Type { Up, Down }

    /// <summary>Gets "OnClickPageUp" or "OnClickPageDown" with the button's object.</summary>
    [NotAuthored] public SceneObject? EventTarget { get; set; }

    [Message] public void OnPressItem() => EventTarget?.Send(m_type == Type.Up ? "OnClickPageUp" : "OnClickPageDown", Owner);
}

/// <summary>A tab of the present box.</summary>
public class PresentBoxTab : Component
{
    /// <summary>Gets "OnPressTab" with the tab's object.</summary>
    public SceneObject? m_target;

    [Message] public void OnPressTab() => m_target?.Send("OnPressTab", Owner);
}

/// <summary>The dialog that shows one present before it is received.</summary>
public class PresentBoxDialog : Component
{
    static readonly (RewardInfo.CardAdditionalInfo.UpItem Value, string TextId, Func<RewardInfo.CardAdditionalInfo, int> Read)[] RaisedValues =
    [
        (RewardInfo.CardAdditionalInfo.UpItem.Exp, "presentbox_upcardlv", card => card.m_lv),
        (RewardInfo.CardAdditionalInfo.UpItem.SpeedExp, "presentbox_upspeedlv", card => card.m_speed),
        (RewardInfo.CardAdditionalInfo.UpItem.SkilExp, "presentbox_upskilllv", card => card.m_skil),
        (RewardInfo.CardAdditionalInfo.UpItem.LimitBreak, "presentbox_uplimitover", card => card.m_limitbreakNum),
    ];

    [Required] public Label m_title = null!, m_text = null!, m_timelimit = null!, m_Present = null!;

    /// <summary>The values with which a card comes raised.</summary>
    [Required] public Label m_UpItems = null!;

    [Required] public TextureWidget Icon = null!;

    public void Show(PresentButton row)
    {
        m_title.Text = row.m_titleName;
        m_text.Text = row.m_Comment.Text;
        m_Present.Text = row.m_itemDispName;
        m_timelimit.Text = row.m_enddatet;
        Icon.Texture = row.m_Icon.Texture;
        m_UpItems.Text = row.m_cardAdditionalInfo is not { } card ? "" : string.Concat(
            from raised in RaisedValues
            where card.m_uped.HasFlag(raised.Value)
            select Texts.Fill(MsgDlg.Find(raised.TextId)!.m_message, raised.Read(card)));
        m_UpItems.Owner.Active = m_UpItems.Text != "";
    }
}

/// <summary>How much of a kind was received, and what it was where the kind's name does not say that.</summary>
public sealed record ReceivedKind(string Key, string Name, long Count, IReadOnlyList<(string Name, long Count)> Things);

/// <summary>A list of what was received, a line for each kind and below it one for each thing.</summary>
public class PresentBoxDialog2 : Component
{
    /// <summary>The templates of the lines, with a <see cref="recieve_item"/>; a list without things needs only the first.</summary>
    [Required] public SceneObject m_ListCellPrefab = null!;
    public SceneObject? ThingCell;

    [Required] public ScrollView m_ScrollView = null!;
    [Required] public UIGridEx m_ListGrid = null!;

    /// <summary>Replaces all lines.</summary>
    public void Show(IEnumerable<ReceivedKind> kinds)
    {
        ListTools.Clear(m_ListGrid.Owner);
        foreach (var kind in kinds)
        {
            Add(m_ListCellPrefab, kind.Name, kind.Count).Name = kind.Key;
            foreach (var (name, count) in kind.Things)
                Add(ThingCell!, name, count);
        }
        m_ListGrid.Reposition();
        m_ScrollView.Reset();
    }

    SceneObject Add(SceneObject template, string name, long count)
    {
        var line = template.Copy(m_ListGrid.Owner).Get<recieve_item>()!;
        line.m_name.Text = name;
        line.m_count.Text = $"{count}";
        return line.Owner;
    }
}

/// <summary>A line of <see cref="PresentBoxDialog2"/> (templates menus/received_line and menus/received_thing).</summary>
public class recieve_item : Component
{
    [Required] public Label m_name = null!, m_count = null!;
}

/// <summary>The home screen's way into the present box, which keeps moving to be noticed.</summary>
public class presentIcon : Component
{
    const int Beckoning = 2;

    public Sprite? m_newIcon;
    public Label? m_text;
    [Required] public TweenCtrl tweenCtrl = null!;

    protected override void OnStarted() => tweenCtrl.Play(Beckoning);
}

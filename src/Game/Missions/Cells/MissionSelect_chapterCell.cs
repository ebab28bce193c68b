using System.Numerics;

namespace GlassTide;

/// <summary>A chapter or a banner of the mission top: its data, its layout while the event runs and after it, its marks and buttons.</summary>
public class MissionSelect_chapterCell : ListEntry
{
    const string MainLabel = "Label_main";
    const int DefaultEventLevel = 100;

    /// <summary>Follows the size of the current layout.</summary>
    public TouchArea? m_rootSize;

    /// <summary>The first and the second word of the name. Banners with an enemy level show it in <see cref="m_name"/>.</summary>
    public Label? m_name, m_description;

    public Sprite? m_new, m_cleared;

    /// <summary>A chapter's picture: with it, the list puts the cell into a frame.</summary>
    public TextureWidget? m_texture;

    /// <summary>Shows the picture that comes in the template's bundle.</summary>
    public TextureWidget? Art;

    /// <summary>Shown while the event runs, and after it has ended.</summary>
    public SceneObject? m_buttonInfoStart, m_buttonInfoEnd;

    [NotAuthored] public string m_eventID = "", m_eventType = "", m_eventstageID = "", m_eventName = "";

    /// <summary>The enemy level that a reset returns to.</summary>
    [NotAuthored] public int m_eventLevel;

    /// <summary>The text that comes in the template's bundle: the parameters of a talk event.</summary>
    [NotAuthored] public string? extraObject1;

    [NotAuthored] public bool isPointEvent, isEnd;
    [NotAuthored] public string? eventPlannningType;
    [NotAuthored] public Json? m_chapterJson;

    Vector2? startSize, endSize;
    Widget? basewidget;
    bool isLabelsFont = true;

    public void Init(Json? chapterJson, int index, int typesCount)
    {
        m_types = new int[typesCount];
        m_index = index;
        if (chapterJson == null)
        {
            InitStartEndInfo(!isEnd, isEnd);
            return;
        }
        m_chapterJson = chapterJson.Copy();
        m_eventID = JsonUtil.GetString(chapterJson, "mst_event_id", "");
        m_eventName = JsonUtil.GetString(chapterJson, "name", "");
        m_eventLevel = JsonUtil.GetInt(chapterJson, "event_level", DefaultEventLevel);
        m_eventstageID = JsonUtil.GetString(chapterJson, "mst_stage_id", "");
        ShowName();
        InitStartEndInfo(start: true, end: false);
    }

    public void InitStartEndInfo(bool start, bool end)
    {
        if (start && end)
            return;
        if (m_buttonInfoStart)
        {
            m_buttonInfoStart.Active = start;
            startSize ??= MeasureWidgets();
        }
        if (m_buttonInfoEnd)
        {
            m_buttonInfoEnd.Active = end;
            endSize ??= MeasureWidgets();
        }
        if (!m_rootSize)
            return;
        if (start)
            m_rootSize.Size = startSize ?? m_rootSize.Size;
        else if (end && endSize is { } size)
        {
            m_rootSize.Size = size;
            ShiftEventAllWidgetTransformPostion(new Vector2(0, ((startSize ?? size).Y - size.Y) / 2));
        }
    }

    public void SetNewIcon(bool newf, bool clearf)
    {
        if (m_cleared)
            m_cleared.Owner.Active = clearf;
        if (m_new)
            m_new.Owner.Active = newf && !clearf;
    }

    /// <summary>Labels that are scrolled out of view are switched off, which saves their layout and their glyphs.</summary>
    public void DisplayLabelsFont(bool b)
    {
        if (b == isLabelsFont)
            return;
        isLabelsFont = b;
        foreach (var label in Owner.GetAllBelow<Label>(inactiveToo: true))
            label.Enabled = b;
    }

    /// <summary>Switches the labels by whether <paramref name="widget"/> is in view in the list of <paramref name="screen"/>.</summary>
    public void FollowVisibility(SceneObject? screen, Widget? widget)
    {
        if (widget && screen && screen.Get<Mission_Top2>() is { m_isLoadEnd: true } top)
            DisplayLabelsFont(top.IsInView(widget));
    }

    [Message]
    public void OnClickMain()
    {
        if (m_buttonInfoEnd && m_buttonInfoEnd.Get<MissionSelect_chapterCell_EndInvalidation>())
            m_chapterJson?["IsEventEnd"] = m_buttonInfoEnd.Active ? 1 : 0;
        else if (m_buttonInfoEnd && m_buttonInfoEnd.Active)
            return;
        Forward(nameof(Mission_Top2.OnClickMain), Owner);
    }

    [Message] public void OnClickSub() => Forward(nameof(Mission_Top2.OnClickSub), Owner);

    [Message] public void OnClickInfoSub(SceneObject go) => Forward(nameof(Mission_Top2.OnClickInfoSub), go);

    [Message] public void OnClickResetLevel() => Forward(nameof(Mission_Top2.OnClickResetLevel), Owner);

    [Message] public void OnPressItem() => Forward(nameof(Mission_Top2.OnPressItem), Owner);

    protected override void OnCreated() => basewidget = Owner.GetBelow<TouchArea>()?.Get<Widget>();

    // In the late update, because the list scrolls in its own.
    protected override void OnLateUpdate() => FollowVisibility(EventTerget, basewidget);

    void ShowName()
    {
        string[] words = m_eventName.Split(' ');
        var mainLabels = Owner.GetAllBelow<Label>().FindAll(label => label.Owner.Name == MainLabel);
        if (words.Length == 1 && mainLabels.Count > 0)
            mainLabels.ForEach(label => label.Text = words[0]);
        else
            m_name?.Text = words[0];
        if (words.Length > 1)
            m_description?.Text = words[1];
    }

    Vector2? MeasureWidgets() => Widget.BoundsOf(Owner) is var (low, high) ? high - low : null;

    void ShiftEventAllWidgetTransformPostion(Vector2 offset)
    {
        foreach (var child in Owner.Children)
            child.LocalPosition -= new Vector3(offset, 0);
    }
}

/// <summary>On a banner's end block: the event can still be opened after it has ended.</summary>
public class MissionSelect_chapterCell_EndInvalidation : Component;

/// <summary>On the banner of a duel event.</summary>
public class MissionSelect_chapterPVPCell : Component
{
    [Required] public Label m_win_count = null!;
}

/// <summary>The frame around a chapter with a picture: it takes the taps for the chapter cell inside it.</summary>
public class MissionSelect_chapterBaseCell : Component
{
    [NotAuthored] public MissionSelect_chapterCell? m_MissionSelect_chapterCell;

    Sprite? frame;

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    [Message]
    public void OnPressItem()
    {
        if (EventTerget)
            EventTerget.Send(nameof(Mission_Top2.OnPressItem), Owner);
    }

    protected override void OnCreated() => frame = Owner.GetBelow<Sprite>();

    protected override void OnLateUpdate()
    {
        if (m_MissionSelect_chapterCell)
            m_MissionSelect_chapterCell.FollowVisibility(EventTerget, frame);
    }
}

/// <summary>Lets a template keep references to its cells and its font setter.</summary>
public class MissionSelectScript : Component
{
    public MissionSelect_chapterCell? m_MissionSelect_chapterCell;
    public MissionSelect_chapterBaseCell? m_MissionSelect_chapterBaseCell;
    public AssetBundlesetterUILabelSetter? m_AssetBundlesetterUILabelSetter;
}

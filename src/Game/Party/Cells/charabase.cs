/*
 * Runs one character cell: which display group is visible, whether it is selected, how it is
 * tinted and where its press messages go. Init sets the display type first and then the selected
 * status; SetSelectedStatus also opens or closes the gate that Forward checks. Tinting is separate
 * from that status: Highlight recolours m_SerectEffectSprite and leaves m_info alone. Press
 * messages that pass the gate go on to EventTerget under the same name.
 */
namespace GlassTide;

#pragma warning disable CS8981 // its name in scene files, all in small letters

/// <summary>
/// A character cell with display types and selection colours, free for new scenes. The party list and the card screens have <see cref="chararoot"/>.
/// </summary>
public class charabase : Component
{
    /// <summary>Shown while the cell is selected.</summary>
    public SceneObject? m_info;

    public Sprite? m_frame, m_SerectEffectSprite;
    public Label? m_level;
    public Sprite[] m_elements = [];

    /// <summary>A group for each display type.</summary>
    public List<Mark> m_marks = [];

    public TextureWidget? m_icon;
    public Colour m_BaseColor = Colour.White, m_SerectColor = new(.5f, .5f, .5f, 1), m_DragColor = new(1, 0, 0, 1);

    [NotAuthored] public pInfo m_pInfo = new();
    [NotAuthored] public bool isLongPress;

    /// <summary>
    /// An index into m_marks. At -1 no group matches, so OnStarted hides them all until a type is
    /// set.
    /// </summary>
    int m_dsplayType = -1;
    /// <summary>
    /// What Highlight puts back when it is switched off. Select and drag share it, so one highlight
    /// has to end before the other begins.
    /// </summary>
    Colour m_BaseColorSelecting;

    [SceneRecord]
    public class Mark
    {
        public SceneObject? m_root;
        public Sprite? m_dere, m_leader, m_etc;
    }

    public class pInfo
    {
        public string pname = "", cname = "";
        public int plv, clv, dpoint, pexp, cexp, No;
        public bool leader;
    }

    public TextureWidget? icon => m_icon;

    [NotAuthored] public SceneObject? EventTerget { get; set; }
    [NotAuthored] public bool EventEnable { get; set; } = true;
    [NotAuthored] public bool SelectedStatus { get; private set; } = true;

    [NotAuthored]
    public int dsplayType
    {
        get => m_dsplayType;
        set
        {
            m_dsplayType = value;
            SetDsplayType();
        }
    }

    [NotAuthored]
    public Colour BaseColor
    {
        get => m_SerectEffectSprite ? m_SerectEffectSprite.Colour : Colour.White;
        set => m_SerectEffectSprite?.Colour = value;
    }

    [NotAuthored]
    public ScrollView? guisv
    {
        get => Owner.GetBelow<UIDragScrollViewEx>()?.scrollView;
        set => Owner.GetBelow<UIDragScrollViewEx>()?.scrollView = value;
    }

    public static int GetElementType(string cname, int index) => -1;

    public static int GetMagicsCount(PersonalityInfo? pi) => Card.GetMagicsCount(pi);

    public static PersonalityInfo.Magic? GetMagicsItem(PersonalityInfo? pi, int index) => Card.GetMagicsItem(pi, index);

    public void Init(Json? charasJson, string charNameID, bool select, int type)
    {
        dsplayType = type;
        SetSelectedStatus(select);
    }

    public void InitWithTexture(Json? charasJson, string charNameID, bool select, int type, Texture? tx)
    {
        m_icon?.Texture = tx;
        Init(charasJson, charNameID, select, type);
    }

    public void SetDsplayType()
    {
        // At most one group matches: with three marks, type 1 shows m_marks[1] and hides the other
        // two, while type 3 hides all three.
        for (int i = 0; i < m_marks.Count; i++)
            m_marks[i].m_root?.Active = i == m_dsplayType;
    }

    public void SetSelectedStatus(bool sw)
    {
        // An unselected cell also stops forwarding its presses. SetSelectedStatusWithoutEvent
        // changes the look alone and leaves the gate as it was.
        EventEnable = sw;
        SetSelectedStatusWithoutEvent(sw);
    }

    public void SetSelectedStatusWithoutEvent(bool sw)
    {
        SelectedStatus = sw;
        m_info?.Active = sw;
    }

    public void SetSelectStatus(bool sw) => Highlight(sw, m_SerectColor);

    public void SetDragSelectedStatus(bool sw) => Highlight(sw, m_DragColor);

    public void ClearElementType() => Array.ForEach(m_elements, element => element.Picture = "");

    /// <summary>
    /// The receiver gets this cell's Owner rather than go, so it can find the cell's components on
    /// the object it is handed.
    /// </summary>
    [Message] public void OnPrePressItem(SceneObject go) => Forward(nameof(OnPrePressItem));
    [Message] public void OnPressItem(SceneObject go) => Forward(nameof(OnPressItem));
    [Message] public void OnReleaseItem(SceneObject go) => Forward(nameof(OnReleaseItem));
    [Message] public void OnLongPressItem(SceneObject go) => Forward(nameof(OnLongPressItem));
    [Message] public void OnDragPressItem(SceneObject go) => Forward(nameof(OnDragPressItem));

    [Message]
    public void OnLongReleaseItem(SceneObject go)
    {
        // Cleared before the message goes out, and also when Forward holds it back, so a closed
        // gate does not leave the flag standing.
        isLongPress = false;
        Forward(nameof(OnLongReleaseItem));
    }

    protected override void OnStarted() => SetDsplayType();

    void Highlight(bool isOn, Colour colour)
    {
        if (isOn)
            m_BaseColorSelecting = BaseColor;
        BaseColor = isOn ? colour : m_BaseColorSelecting;
    }

    void Forward(string message)
    {
        if (EventEnable && EventTerget)
            EventTerget.Send(message, Owner);
    }
}

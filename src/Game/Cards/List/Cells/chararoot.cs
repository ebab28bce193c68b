using System.Collections;

namespace GlassTide;

#pragma warning disable CS8981 // scene files know it by this name, all in small letters

/// <summary>
/// The cell of the party lists: a character with level and card, or with the experience of a tour. Its template is party/chararoot.
/// <list type="bullet">
/// <item>here: background, marks and pictures</item>
/// <item>.Presses: forwarding presses, scrolling and dragging</item>
/// <item>.Experience: the gauge of the tour lists and its count-up</item>
/// </list>
/// </summary>
public partial class chararoot : Component
{
    /// <summary>For <see cref="SetMark"/>, besides the slots 0 to 3.</summary>
    public const int SupportMark = 4, NoMark = 999;

    const int PlacementTweens = 10;
    const string EmptyBase = "loadingbase", EmptyTourBase = "loadingbase_training";

    const float GreyOutline = 3;

    static readonly Colour Grey = new(.5f, .5f, .5f, 1), Unseen = new(1, 1, 1, 0), OnlyTouchable = new(0, 0, 0, .01f);

    /// <summary>By <see cref="BaseKind"/>.</summary>
    static readonly BaseLook[] BaseLooks =
    [
        new("base", IsPlaced: true, TakesPresses: true, "base_training"),
        new("base2", IsPlaced: false, TakesPresses: true),
        new(EmptyBase, IsPlaced: true, TakesPresses: true, EmptyTourBase),
        new("base2", IsPlaced: true, TakesPresses: true),
        new(EmptyBase, IsPlaced: true, TakesPresses: false, EmptyTourBase),
        new("base", IsPlaced: true, TakesPresses: true, "base_training"),
        new(EmptyBase, IsPlaced: false, TakesPresses: false),
        new("pvpbase", IsPlaced: false, TakesPresses: false),
        new("propertybase", IsPlaced: false, TakesPresses: false),
    ];

    [Required] public TextureWidget m_icon = null!;
    [Required] public Label m_level = null!, m_name = null!;
    [Required] public Sprite m_base = null!, m_tourBase = null!, m_friend = null!, m_dere = null!, m_cardEmpty = null!;
    [Required] public Card m_cardBase = null!;
    [Required] public HelperFaces Helpers = null!;

    /// <summary>Everything but the background; the group of the card; the group of the tour lists.</summary>
    [Required] public SceneObject m_root = null!, m_deckRoot = null!, m_tourRoot = null!;

    [Required] public SceneObject m_tourNowRoot = null!, m_logintimeRoot = null!, m_loading = null!, m_selectDeckRoot = null!;
    [Required] public Label m_logintime = null!, m_selectDeckLabel = null!;

    /// <summary>The "Lv." before the level, and the invitation to fill an empty slot.</summary>
    [Required] public SceneObject LevelCaption = null!, EmptyPrompt = null!;

    public Sprite[] m_marks = [];
    public Label? m_level1, m_level2, m_level3;
    public TweenCtrl? m_postionInit, m_hideOn;
    public SceneObject? m_playerrank_position;
    public playerrank_assets2? m_playerRank;

    /// <summary>Follows the name of the character's face: the cell has larger faces than the icons.</summary>
    public string FaceSuffix = "";

    /// <summary>The entry in the list's data, and in <see cref="TeamInfo.m_TeamMembers"/>. An empty slot has its complement and -1.</summary>
    [NotAuthored] public int m_dataIndex, m_allDataIndex;

    [NotAuthored] public int setBGNo;
    [NotAuthored] public bool m_isLoadDone, m_isLoading, isGray;

    /// <summary>Empties the cell in its next frame.</summary>
    [NotAuthored] public bool m_isDestroyRequest;

    [NotAuthored] public bool m_isDestroyTexture = true;
    [NotAuthored] public TeamInfo.chararootInfo m_pInfo = new();
    [NotAuthored] public Json? m_supportJSONObj;

    Texture? oldTexture;

    /// <summary>The values of <see cref="setBGNo"/>.</summary>
    public enum BaseKind { Member, Player, EmptySlot, ChosenSupport, Hidden, Locked, NoOpponent, Opponent, OpponentWithTrait }

    readonly record struct BaseLook(string Picture, bool IsPlaced, bool TakesPresses, string? TourPicture = null);

    public TextureWidget icon => m_icon;

    SceneObject CardArea => m_cardBase.Owner.Parent!;

    public virtual void Init(int index, int allindex, int bgno)
    {
        m_dataIndex = index;
        m_allDataIndex = allindex;
        InitBG(bgno);
    }

    public void Init(int index, int allindex, BaseKind kind) => Init(index, allindex, (int)kind);

    public void InitBG(int bgno)
    {
        setBGNo = bgno;
        ReInitBG();
    }

    public void ReInitBG()
    {
        if (setBGNo < 0 || setBGNo >= BaseLooks.Length)
            return;
        var look = BaseLooks[setBGNo];
        m_base.Picture = look.Picture;
        isPushEnable = look.TakesPresses;
        if (look.IsPlaced)
            m_postionInit?.Play(PlacementTweens);
        if (!m_tourRoot.Active || look.TourPicture == null)
            return;
        m_tourBase.Picture = look.TourPicture;
        if (look.TourPicture != EmptyTourBase)
            m_tourExpBase.Active = true;
    }

    public virtual void SetMark(int no)
    {
        if (!m_deckRoot.Active)
            return;
        for (int i = 0; i < m_marks.Length; i++)
            m_marks[i].Enabled = i == no;
    }

    /// <summary>Greys the cell out for good; it takes no more presses.</summary>
    public void SetGray()
    {
        isGray = true;
        List<Widget> widgets = [m_base, m_level, .. Owner.GetAllBelow<TextureWidget>()];
        if (m_deckRoot.Active)
            widgets.AddRange([m_dere, .. m_marks, .. m_cardBase.Owner.GetAllBelow<Widget>()]);
        foreach (var widget in widgets)
            widget.Colour = Grey;
        // Without an outline the numbers would be lost on the grey ground.
        foreach (var label in m_cardBase.Owner.GetAllBelow<Label>())
            label.Outline = GreyOutline;
    }

    public void SetSelectedDeckText(string? str)
    {
        m_selectDeckRoot.Active = !string.IsNullOrEmpty(str);
        m_selectDeckLabel.Text = str ?? "";
    }

    public void SetLoadTexturEnabl(bool sw)
    {
        if (m_deckRoot.Active)
            m_cardBase.m_base.Enabled = sw;
        m_icon.Enabled = sw;
    }

    /// <summary>Shows face and card after their pictures have come.</summary>
    public virtual void SetDirty() => SetLoadTexturEnabl(true);

    /// <summary>Gives the parts that take presses names of their own, for the tutorial's scripts.</summary>
    public void RenameObject(string addname)
    {
        m_icon.Owner.Name += "_" + addname;
        m_base.Owner.Name += "_" + addname;
        if (m_deckRoot.Active)
            m_cardEmpty.Owner.Name += "_" + addname;
    }

    /// <summary>Restarts the tweens of one group and stops all others.</summary>
    public void TweenGO(int index)
    {
        foreach (var tween in Owner.GetAllBelow<Tween>(inactiveToo: true))
        {
            if (tween.Group == index)
                tween.Play();
            else
                tween.Enabled = false;
        }
    }

    /// <summary>Shows the name, and the level of <see cref="m_pInfo"/>.</summary>
    public void ShowName(string name)
    {
        m_name.Text = name;
        m_level.Text = m_pInfo.plv > 0 ? $"{m_pInfo.plv}" : "";
    }

    /// <summary>Shows or hides the face and the card area.</summary>
    public void SetOccupied(bool isOccupied)
    {
        m_icon.Enabled = isOccupied;
        CardArea.Active = isOccupied;
        EmptyPrompt.Active = false;
        if (isOccupied)
            return;
        m_pInfo = new();
        m_cardBase.ClearInfo();
        Helpers.Clear();
        ShowName("");
        m_dere.Enabled = false;
        m_tourExpBase.Active = false;
        m_tourNowRoot.Active = false;
        m_loading.Active = false;
    }

    /// <summary>A coroutine that loads and shows the face and, where the cell has one, the card of <see cref="m_pInfo"/>.</summary>
    public IEnumerator LoadPictures()
    {
        m_isLoading = true;
        m_isDestroyRequest = false;
        m_isDestroyTexture = false;
        m_loading.Active = true;
        var face = StartTask(TeamInfo.s_inst!._SetCharaTexture(m_icon, m_pInfo.Face + FaceSuffix));
        if (m_cardBase.Owner.ActiveInScene && m_pInfo.cname != "")
            yield return LoadCard();
        yield return face;
        yield return Helpers.Show(m_pInfo.scs);
        m_icon.Colour = Colour.White;
        m_cardEmpty.Colour = OnlyTouchable;
        m_friend.Enabled = m_pInfo.friend;
        SetDirty();
        m_loading.Active = false;
        m_isLoading = false;
        m_isLoadDone = true;
    }

    protected override void OnCreated()
    {
        if (m_icon)
            oldTexture = m_icon.Texture;
    }

    protected override void OnUpdate()
    {
        if (m_isDestroyRequest)
            ReleasePictures();
    }

    protected override void OnLateUpdate() => LevelCaption?.Active = m_level.Text != "";

    protected override void OnDestroyed()
    {
        if (m_icon && m_icon.Texture != oldTexture)
            m_icon.Texture = null;
    }

    IEnumerator LoadCard()
    {
        var team = TeamInfo.s_inst!;
        yield return team._SetCardTextureWithReferenceCount(m_pInfo.cname, Card.ThumbTypeClass.ThumbType.MID);
        while (!m_cardBase.started && m_cardBase.IsRunning)
            yield return null;
        m_cardBase.m_base.Texture = TeamInfo.GetTexture(team.m_MemberCardTexturesB, m_pInfo.cname);
        m_cardBase.InitInfo(PersonalityInfo.Find(m_pInfo.cname), m_pInfo.speed, m_pInfo.clv, (int)m_pInfo.power, Card.NoPoint, true);
    }

    void ReleasePictures()
    {
        m_isDestroyRequest = false;
        m_isLoadDone = false;
        m_level.Text = "";
        m_name.Text = "";
        m_logintimeRoot.Active = false;
        m_tourNowRoot.Active = false;
        m_icon.Texture = null;
        m_icon.Colour = Unseen;
        m_base.Picture = EmptyBase;
        if (m_deckRoot.Active)
        {
            m_dere.Enabled = false;
            m_friend.Enabled = false;
            m_cardBase.m_base.Texture = null;
            m_cardBase.ClearInfo();
            Helpers.Clear();
            m_cardEmpty.Colour = Unseen;
            m_selectDeckRoot.Active = false;
        }
        if (m_tourRoot.Active)
        {
            m_tourExpBase.Active = false;
            m_tourBase.Picture = EmptyTourBase;
        }
    }
}

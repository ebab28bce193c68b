namespace GlassTide;

#pragma warning disable CS8981 // scene files know it by this name, all in small letters

/// <summary>A character as party lists show it: face, level, card.</summary>
public partial class chararoot : Component
{
    [Required] public Label m_level = null!, m_name = null!;
    [Required] public Sprite m_friend = null!, m_cardEmpty = null!;
    [Required] public Card m_cardBase = null!;

    /// <summary>The badge of the player whose character it is.</summary>
    public playerrank_assets2? m_playerRank;

    [Required] public TextureWidget m_icon = null!;

    /// <summary>The part with the card, and the one with the time of the last login.</summary>
    public SceneObject? m_deckRoot, m_logintimeRoot;

    [NotAuthored] public bool m_isDestroyRequest;

    public TextureWidget? icon => m_icon;

    /// <summary>Who is notified of touches.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    /// <summary>Whether it reacts to touches.</summary>
    [NotAuthored] public bool EventEnable { get; set; } = true;

    /// <summary>Whether dragging it moves the list.</summary>
    public void scrollViewEnableSwitch(bool sw) => UIDragScrollViewEx.LetScroll(Owner, sw);

    /// <param name="index">Its place in the list, and in all lists together.</param>
    public virtual void Init(int index, int allindex, int bgno) { }

    /// <summary>Shows one of the deck marks; 999 hides them all.</summary>
    public virtual void SetMark(int no) { }

    /// <summary>Shows face and card after their pictures have come.</summary>
    public virtual void SetDirty() => m_icon.Enabled = m_cardBase.m_base!.Enabled = true;
}

using System.Globalization;
using static GlassTide.RewardInfo;

namespace GlassTide;

/// <summary>
/// The card widget of lists and cells: art, level, power, speed and marks. The templates are cards/card and cards/card_small. Wait
/// for <see cref="started"/> before putting art on it.
/// <list type="bullet">
/// <item>Card.cs: values and marks</item>
/// <item>Card.Art.cs: loading and switching the art</item>
/// </list>
/// </summary>
public partial class Card : Component
{
    /// <summary>The points of every card that is no point card.</summary>
    public const int NoPoint = -1;

    /// <summary>Points are stored as ten times the number that the player sees.</summary>
    public const int PointScale = 10;

    /// <summary>Each has a <see cref="CardNum"/>.</summary>
    public SceneObject? m_level, m_power, m_speed;

    [Required] public TextureWidget m_base = null!;

    /// <summary>What reaches over the frame of LR cards. Only large cards show it.</summary>
    public TextureWidget? m_wings;

    /// <summary>The badge. Whoever shows the card switches it on and off.</summary>
    public Sprite? m_new;

    public Sprite? m_equip, m_equipPositionBase, m_equipPositionBase2;
    public Label? m_equipPositionLabel, m_equipPositionLabel2;

    /// <summary>Whoever loads the art shows both meanwhile.</summary>
    public SceneObject? m_loadingRoot;

    public Sprite? m_loading;
    public SceneObject? m_pointRoot;
    public Label? m_point;

    /// <summary>The master id of the card whose values are shown.</summary>
    [NotAuthored] public string m_mst_persona_id = "";

    [NotAuthored] public bool m_isSUB;
    [NotAuthored] public PersonalityInfo.Rarity m_rarity;
    [NotAuthored] public bool m_started;

    public bool started => m_started;

    public PersonalityInfo.Rarity rare => m_rarity;

    public static int GetMagicsCount(PersonalityInfo? pi) => pi?.m_normalMagic == null ? 0 : 1;

    public static PersonalityInfo.Magic? GetMagicsItem(PersonalityInfo? pi, int index) => index < 1 ? pi?.m_normalMagic : null;

    /// <summary>Shows the values as they are given.</summary>
    public void InitInfo(PersonalityInfo? pi, int speed, int level, int power, int point, bool isUse)
    {
        if (pi == null)
            return;
        if (point == NoPoint)
        {
            m_mst_persona_id = pi.m_id;
            m_isSUB = pi.m_isSUB;
        }
        ResetInfo(speed, level, power, point);
    }

    /// <summary>The same as <see cref="InitInfo3"/>, for a card in a JSON text of cards by id.</summary>
    public void InitInfo(string? PersonalityJsonText, string persona_id, int speed, int level, int power, int point, bool isUse) =>
        InitInfo3(PersonalityInfo.Find(PersonalityJsonText, persona_id), persona_id, speed, level, power, point, isUse);

    /// <summary>The same as <see cref="InitInfo3"/>, for a card of the master tables.</summary>
    public virtual void InitInfo2(string persona_id, int speed, int level, int power, int point, bool isUse) =>
        InitInfo3(PersonalityInfo.Find(persona_id), persona_id, speed, level, power, point, isUse);

    /// <summary>Shows the values; a speed or power below 1 is replaced by the card's own.</summary>
    public void InitInfo3(PersonalityInfo? pi, string persona_id, int speed, int level, int power, int point, bool isUse)
    {
        if (pi == null)
            return;
        int shownSpeed = speed < 1 ? pi.m_spdDefault : speed;
        int shownPower = power < 1 ? (int)TeamInfo.GetCardPower(persona_id, level) : power;
        InitInfo(pi, shownSpeed, level, shownPower, point, isUse);
    }

    /// <summary>Shows new values of the same card.</summary>
    public void ResetInfo(int speed, int level, int power, int point)
    {
        bool hasLevel = point == NoPoint;
        ShowValue(m_level, hasLevel, level);
        ShowValue(m_speed, hasLevel && !m_isSUB, speed);
        ShowValue(m_power, hasLevel && !m_isSUB, power);
        m_pointRoot?.Active = !hasLevel;
        if (!hasLevel)
            m_point?.Text = (point / PointScale).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Hides level, power, speed, the badge and the equip mark.</summary>
    public void ClearInfo()
    {
        m_level?.Active = false;
        m_power?.Active = false;
        m_speed?.Active = false;
        m_new?.Enabled = false;
        m_equip?.Enabled = false;
    }

    public void SetRarity(string persona_id) => m_rarity = PersonalityInfo.Find(persona_id)?.m_rarity ?? m_rarity;

    /// <summary>Chooses the sprite of <see cref="m_new"/>. The small badges do not show automatic actions.</summary>
    public void SetNewSpriteName(bool isNew, bool isComposite, AutoActioin autoAction, ThumbTypeClass.ThumbType _thumbType)
    {
        bool isSmall = _thumbType == ThumbTypeClass.ThumbType.TRIMMED;
        string ending = isSmall ? "_thumb" : "";
        m_new?.Picture = autoAction switch
        {
            >= AutoActioin.Composite and <= AutoActioin.ItemExchange when isSmall => "",
            AutoActioin.Composite or AutoActioin.PointExchange => "compo",
            AutoActioin.Sale => "autobuy",
            AutoActioin.ItemExchange => "exchange",
            _ => isComposite ? "compo" + ending : isNew ? "new" + ending : m_new.Picture,
        };
    }

    /// <summary>Shows that the card is in use, and where.</summary>
    /// <param name="on2">Also shows the second label, whose text is the template's; without a position it takes the first place.</param>
    public void SetEquip(bool on, string? position, bool on2)
    {
        bool hasPosition = !string.IsNullOrEmpty(position);
        bool showsFirst = on && (hasPosition || on2);
        bool showsSecond = on && hasPosition && on2;
        m_equip?.Enabled = on;
        m_equipPositionBase?.Enabled = showsFirst;
        m_equipPositionLabel?.Enabled = showsFirst;
        m_equipPositionBase2?.Enabled = showsSecond;
        m_equipPositionLabel2?.Enabled = showsSecond;
        if (showsFirst)
            m_equipPositionLabel?.Text = hasPosition ? position! : m_equipPositionLabel2?.Text ?? "";
    }

    protected override void OnStarted()
    {
        m_loadingRoot?.Active = false;
        m_base.Enabled = m_base.Texture != null;
        m_started = true;
    }

    protected override void OnDestroyed()
    {
        if (m_isSelfDestroy)
            destroyTexture();
        DropSpareArt();
    }

    static void ShowValue(SceneObject? group, bool isShown, int value)
    {
        group?.Active = isShown;
        if (isShown)
            group?.Get<CardNum>()?.Init("", value);
    }
}

using System.Collections;
using static GlassTide.RewardInfo;

namespace GlassTide;

/// <summary>A card as lists and cells show it: picture, level, power and speed.</summary>
public partial class Card : Component
{
    /// <summary>The points of every card that is no point card.</summary>
    public const int NoPoint = -1;

    [Required] public TextureWidget m_base = null!;

    /// <summary>Each has a <see cref="CardNum"/>.</summary>
    public SceneObject? m_level, m_power, m_speed;

    /// <summary>Tells that the card is new, or what has become of it. Whoever shows the card switches it on and off.</summary>
    public Sprite? m_new;

    public readonly ThumbTypeClass m_thumbTypeClass = new();

    /// <summary>It goes with the cell that it lies in.</summary>
    [NotAuthored] public bool m_isSelfDestroy;

    /// <summary>Before that, nothing can be put on it.</summary>
    public bool started { get; private set; }

    /// <summary>Names the picture of a card.</summary>
    public class ThumbTypeClass
    {
        public ThumbType m_thumbType;
        public string m_cardBaseName = "";

        public enum ThumbType { FULL, THUMBNAIL, TRIMMED, MID }

        public void MakeThumbTypeName(string id, PersonalityInfo.Rarity rare) => m_cardBaseName = m_thumbType switch
        {
            ThumbType.FULL => id + "_l",
            ThumbType.TRIMMED => id + "_s",
            ThumbType.MID => id + "_m",
            _ => "",
        };
    }

    /// <summary>Shows the values of a card of that kind. A speed or power below 1 is the card's own.</summary>
    public virtual void InitInfo2(string persona_id, int speed, int level, int power, int point, bool isUse)
    {
        if (PersonalityInfo.Find(persona_id) is not { } card)
            return;
        bool hasLevel = point == NoPoint, fights = hasLevel && !card.m_isSUB;
        Show(m_level, hasLevel, level);
        Show(m_speed, fights, speed < 1 ? card.m_spdDefault : speed);
        Show(m_power, fights, power < 1 ? (int)TeamInfo.GetCardPower(persona_id, level) : power);

        static void Show(SceneObject? group, bool isShown, int value)
        {
            group?.Active = isShown;
            group?.Get<CardNum>()?.Init(value);
        }
    }

    /// <summary>A task that fetches the card's picture and then shows its values.</summary>
    public IEnumerator InitSync2(string persona_id, int speed, int level, int power, int point, ThumbTypeClass.ThumbType _thumbType)
    {
        m_thumbTypeClass.m_thumbType = _thumbType;
        if (PersonalityInfo.Find(persona_id) is { } card)
        {
            m_thumbTypeClass.MakeThumbTypeName(card.m_cardImageName, card.m_rarity);
            yield return ADVCmds.Download<Texture>(m_thumbTypeClass.m_cardBaseName, picture =>
            {
                (m_base.Texture, m_base.Enabled) = (picture, true);
                picture?.Release();
            });
        }
        InitInfo2(persona_id, speed, level, power, point, false);
        yield return null;
    }

    /// <summary>Chooses the picture of <see cref="m_new"/>. The small ones tell nothing of what has become of a card.</summary>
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

    public void destroyTexture()
    {
        if (m_base)
            (m_base.Texture, m_base.Enabled) = (null, false);
    }

    protected override void OnStarted() => started = true;
}

using System.Numerics;
using static GlassTide.RewardInfo;

namespace GlassTide;

/// <summary>The list of the cards that a battle has brought: a face-down slot for each, turned over one by one.</summary>
public class CardGetUI2 : Component
{
    public const int CARD_MAX = 10;

    /// <summary>Up to five cards lie in one line in the middle, on the anchors from 11 on.</summary>
    const int CardsPerLine = 5, FirstMiddleAnchor = 11;

    /// <summary>The template of one slot.</summary>
    [Required] public SceneObject m_cardPrefab = null!;

    [Required] public Panel m_cardRootPanel = null!;

    readonly List<CardS> m_cards = [];
    int m_showIndex;

    public class RewardCardsInfo
    {
        public PersonalityInfo pinfo = null!;
        public RewardInfo? rinfo;
    }

    /// <summary>One slot of the list.</summary>
    public class CardS
    {
        /// <summary>The card backs by rank.</summary>
        static readonly string[] Backs = ["cad_close_copper", "cad_close_silver", "cad_close_gold", "cad_close_crystal", "cad_close_legend"];

        public PersonalityInfo m_personality = null!;
        public SceneObject m_go = null!, m_cardPos = null!;
        public Sprite? m_openCard, m_closeCard;
        public Card? m_card;
        public bool m_isNew, m_autoComposite;
        public AutoActioin m_autoAction;
        public CardAdditionalInfo? m_cardAdditionalInfo;

        /// <summary>It lies face up.</summary>
        public bool m_on;

        public void Init(SceneObject template, PersonalityInfo pinfo, bool isNew, bool autoComposite, AutoActioin autoAction,
            CardAdditionalInfo? cardAdditionalInfo)
        {
            m_personality = pinfo;
            m_isNew = isNew;
            m_autoComposite = autoComposite;
            m_autoAction = autoAction;
            m_cardAdditionalInfo = cardAdditionalInfo;
            m_go = template.Copy();
            m_cardPos = m_go.Child("position_card")!;
            m_openCard = m_go.Child("cad_open")?.Get<Sprite>();
            m_closeCard = m_go.Child("cad_close")?.Get<Sprite>();
            SetRarity(pinfo.m_rarity);
        }

        public void SetRarity(PersonalityInfo.Rarity rarity)
        {
            string back = Backs[WonCard.RankOf(rarity)];
            m_openCard?.Picture = back;
            m_closeCard?.Picture = back;
        }

        /// <summary>It is turned over in its slot and gets no reveal of its own.</summary>
        public bool IsThumbnailOnly() => BattleCtrl2.IsResultSkipEnable() || m_personality.m_rarity <= PersonalityInfo.Rarity.R2 && !m_isNew;

        /// <summary>Turns it face up.</summary>
        /// <param name="bDirect">Without the flip.</param>
        public void On(bool bDirect)
        {
            if (m_on)
                return;
            m_on = true;
            if (bDirect)
            {
                m_openCard?.Owner.Active = false;
                m_closeCard?.Owner.Active = false;
            }
            else
                BUtil.PlayTweensInChildren(m_go, TweenGroup.In);
        }

        /// <summary>The card goes with its slot.</summary>
        public void DestroyObjects() => m_go.Destroy();
    }

    /// <summary>Adds a face-down slot. Returns null when the list is full or the card is unknown.</summary>
    public PersonalityInfo? AddCard(string id, bool isNew, bool autoComposite, AutoActioin autoAction, CardAdditionalInfo? cardAdditionalInfo)
    {
        if (m_cards.Count >= CARD_MAX || PersonalityInfo.Find(id) is not { } info)
            return null;
        var slot = new CardS();
        slot.Init(m_cardPrefab, info, isNew, autoComposite, autoAction, cardAdditionalInfo);
        slot.m_go.SetParent(m_cardRootPanel.Owner, keepPose: false);
        m_cards.Add(slot);
        return info;
    }

    /// <summary>The same, but a card that gets no reveal lies face up from the start.</summary>
    public RewardCardsInfo? AddCard2(string id, bool isNew, bool autoComposite, AutoActioin autoAction, CardAdditionalInfo? cardAdditionalInfo)
    {
        if (AddCard(id, isNew, autoComposite, autoAction, cardAdditionalInfo) is not { } info)
            return null;
        if (m_cards[^1].IsThumbnailOnly())
            m_cards[^1].On(true);
        return new RewardCardsInfo { pinfo = info };
    }

    public void reposition()
    {
        int first = m_cards.Count <= CardsPerLine ? FirstMiddleAnchor : 1;
        foreach (var (index, slot) in m_cards.Index())
            if (Owner.Child($"positions/positon{first + index:00}") is { } anchor)
                slot.m_go.SetParent(anchor, keepPose: false);
    }

    public void In()
    {
        BUtil.PlayTween(Owner, TweenGroup.In);
        VOXEMan.Play("bt_result_window_open");
    }

    public void Out() => BUtil.PlayTween(Owner, TweenGroup.Out);

    public void ShowStart() => m_showIndex = -1;

    /// <summary>Flips the next card that gets a reveal. Returns true when none is left.</summary>
    public bool ShowNext()
    {
        int next = m_cards.FindIndex(m_showIndex + 1, slot => !slot.IsThumbnailOnly());
        if (next < 0)
            return true;
        m_showIndex = next;
        m_cards[next].On(false);
        return false;
    }

    public string GetCurrentID() => GetCurrent().m_personality.m_id;

    public CardS GetCurrent() => m_cards[m_showIndex];

    public List<CardS> GetCards() => m_cards;

    public void SetOpenCard(Card card) => SetOpenCard(m_showIndex, card);

    public void SetOpenCard(int index, Card card)
    {
        m_cards[index].m_card = card;
        card.Owner.SetParent(m_cards[index].m_cardPos, keepPose: false);
        card.Owner.LocalPosition = Vector3.Zero;
    }

    public void DestroyCards()
    {
        m_cards.ForEach(slot => slot.DestroyObjects());
        m_cards.Clear();
    }
}

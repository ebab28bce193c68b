using System.Collections;

namespace GlassTide;

// The reward for holding all medals of the stage: a card or an item.
public partial class StageMedalUI
{
    /// <summary>The complete mark's tween group for showing without motion.</summary>
    const int AlreadyComplete = 4;

    /// <summary>In sub-medal mode the name label shows the number of blank medals.</summary>
    public Label? m_rewardNameLabel, m_rewardCountLabel;

    public SceneObject? m_cardRoot, m_cardPos, m_cardPrefab, m_cardCompleteIconRoot;
    public SceneObject? m_itemRoot, m_itemCompleteIconRoot;
    public TextureWidget? m_itemTex;

    RewardType m_rewardType;
    Card? m_card;

    /// <summary>This panel has put the card's picture into the shared cache.</summary>
    bool m_cardSelfLoad;

    public enum RewardType { Card, Item }

    /// <summary>A task that shows a reward entry, whichever kind it is.</summary>
    public IEnumerator InitReward(RewardInfo reward) => reward.IsCard()
        ? InitCard(reward.m_name, null, null, reward.m_cardAdditionalInfo, reward.m_count)
        : InitItem(reward.m_name, null, reward.m_count);

    /// <summary>A task that shows a card as the reward.</summary>
    /// <param name="cardImage">Null loads the card's picture.</param>
    /// <param name="cardFrame">Has no effect.</param>
    public IEnumerator InitCard(string id, Texture? cardImage, Texture? cardFrame, RewardInfo.CardAdditionalInfo? cardAdditionalInfo, int count)
    {
        BeginReward(RewardType.Card);
        m_cardSelfLoad = cardImage == null;
        if (m_cardSelfLoad)
            yield return TeamInfo.s_inst!._SetCardTextureWithReferenceCount(id, Card.ThumbTypeClass.ThumbType.MID);
        if ((cardImage ?? WonCard.CachedPicture(id)) is not { } picture)
            yield break;
        m_cardRoot!.Active = true;
        var card = m_card = m_cardPrefab!.Copy(m_cardPos).Get<Card>()!;
        card.m_base.Texture = picture;
        while (card && !card.started)
            yield return null;
        if (!card)
            yield break;
        var (speed, level, power) = WonCard.ValuesOf(cardAdditionalInfo);
        card.InitInfo2(id, speed, level, power, Card.NoPoint, false);
        card.m_base.Enabled = true;
        SetRewardName(PersonalityInfo.Find(id)?.m_name ?? "");
        SetRewardCount(count);
    }

    /// <summary>A task that shows an item as the reward.</summary>
    /// <param name="iconImage">Has no effect: the panel loads the icon itself.</param>
    public IEnumerator InitItem(string id, Texture? iconImage, int count)
    {
        BeginReward(RewardType.Item);
        var item = ItemInfo.Find(id);
        if (item != null)
            yield return ItemIcon.Load(m_itemTex!, item.m_assetName);
        m_itemRoot!.Active = m_itemTex!.Texture != null;
        SetRewardName(item?.m_name ?? "");
        SetRewardCount(count);
    }

    public void SetRewardName(string name) => m_rewardNameLabel?.Text = name;

    /// <summary>A single piece gets no count.</summary>
    public void SetRewardCount(int cnt)
    {
        if (!m_rewardCountLabel)
            return;
        m_rewardCountLabel.Owner.Active = cnt > 1;
        m_rewardCountLabel.Text = cnt > 1 ? $"x {cnt}" : "";
    }

    /// <summary>Shows or hides the mark that says the reward has been earned.</summary>
    /// <param name="direct">Without motion and sound.</param>
    public void DispCompleteIcon(bool flg, bool direct)
    {
        var mark = m_rewardType == RewardType.Item ? m_itemCompleteIconRoot : m_cardCompleteIconRoot;
        if (!mark)
            return;
        mark.Active = flg;
        if (!flg)
            return;
        BUtil.PlayTween2(mark, direct ? AlreadyComplete : TweenGroup.In);
        if (!direct)
            VOXEMan.Play("bt_get_okurimono");
    }

    void BeginReward(RewardType type)
    {
        DestroyCard();
        DestroyItemIcon();
        m_rewardType = type;
        m_cardRoot!.Active = false;
        m_itemRoot!.Active = false;
        SetRewardName("");
        SetRewardCount(0);
        DispCompleteIcon(false, false);
    }

    void DestroyCard()
    {
        if (m_card)
            m_card.Owner.Destroy();
        m_card = null;
        if (m_cardSelfLoad)
            TeamInfo.s_inst!._DeleteAllCardTextureWithReferenceCount();
        m_cardSelfLoad = false;
    }

    /// <summary>Only lets go of the texture: others may still show it.</summary>
    void DestroyItemIcon() => m_itemTex?.Texture = null;
}

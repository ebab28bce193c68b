/*
 * Turns an enemy's quest rewards into drops and lets them fly to the HUD after its death.
 * InitDrops fills m_haveDrop through DropOf, UpdateDropDelay waits after the death, and ItemDrop
 * then sends each initialized drop through Drop to the method for its type. Those methods start
 * the flight with Fly or the card UI, and some also add to the fight's shared interim rewards.
 * ItemDrop empties the list at its end, so a second call finds nothing to give.
 */
using System.Numerics;
using DropType = GlassTide.CharCtrl2.DropParam.DropType;
using Rarity = GlassTide.PersonalityInfo.Rarity;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>Seconds from the death to the drops.</summary>
    const float DropDelay = 53 / 60f;

    /// <summary>
    /// What the enemy still owes. InitDrops fills it and ItemDrop empties it. The resume record
    /// keeps only whether it holds anything, and SetEnemyStatForCR clears it if not.
    /// </summary>
    [NotAuthored] public List<DropParam> m_haveDrop = [];

    /// <summary>The unit is going to revive or transform, and keeps its drops until it dies for good.</summary>
    public bool m_noDrop;

    /// <summary>Where the model's two centres were when it died.</summary>
    public Vector3 m_dropItemPos01, m_dropItemPos02;

    /// <summary>
    /// UpdateDropDelay hands this to CountDown only for an enemy with m_die set, and zeroes it
    /// after calling ItemDrop.
    /// </summary>
    public float m_dropItemWaitSec;

    static BattleCtrl2.RewardInterim Rewards => Fight.m_rewardInterim;

    /// <summary>Lets everything that the enemy carries fly to the HUD, once.</summary>
    public void ItemDrop()
    {
        // Turning back here leaves m_haveDrop untouched, so a unit with m_noDrop set can still
        // give its drops at a later death.
        if (m_playerSide || !IsDead() || m_escaped || m_noDrop)
            return;
        // Sion takes no place in the numbered row, and a drop with a bonus takes two. A coin
        // without a bonus, a card with one and a Sion give 1 + 2 = 3, and the flights are numbered
        // 0, 1 and 2.
        int entryMax = m_haveDrop.Where(drop => drop.type != DropType.Sion).Sum(drop => HasBonus(drop) ? 2 : 1);
        int entryNo = 0;
        foreach (var drop in m_haveDrop.Where(drop => drop.initialized))
        {
            Drop(drop, drop.count, ref entryNo, entryMax);
            // The bonus is a second flight. A card passes its count again because that number is
            // its rarity, not an amount; the other types pass the additional amount.
            if (HasBonus(drop))
                Drop(drop, drop.type == DropType.Card ? drop.count : drop.additional, ref entryNo, entryMax);
        }
        m_haveDrop.Clear();
    }

    /// <summary>The count of a card is its rarity.</summary>
    public void DropCard(int count, int entryNo, int entryMax)
    {
        Hud.CreateDropCardUI(this, m_dropItemPos02, count, entryNo, entryMax);
        // CardCounter returns a reference, so the increment lands in the interim rewards
        // themselves. One call adds one card, whatever the count says.
        CardCounter((Rarity)count)++;
    }

    public void DropPresent(int count, int entryNo, int entryMax)
    {
        Fly(DropItem.Type.Present, count, entryNo, entryMax);
        Rewards.m_numPresent += count;
    }

    public void DropZero(int count, int entryNo, int entryMax)
    {
        Fly(DropItem.Type.ZeroMedal, count, entryNo, entryMax);
        Rewards.m_numMedalZero += count;
    }

    public void DropSub(int count, int entryNo, int entryMax)
    {
        Fly(DropItem.Type.SubMedal, count, entryNo, entryMax);
        Rewards.m_numMedalSub += count;
    }

    public void DropRelic(int count, int rank, int entryNo, int entryMax)
    {
        // The HUD gets the rank as its option here, where most other drops pass the amount. The
        // amount goes only into the counter for that rank.
        Fly(DropItem.Type.Relic, rank, entryNo, entryMax);
        if (rank == 1)
            Rewards.m_numRelicN += count;
        else if (rank == 2)
            Rewards.m_numRelicR += count;
        else if (rank == 3)
            Rewards.m_numRelicSR += count;
    }

    /// <summary>A raid's HUD has no counter for it to fly to.</summary>
    public void DropSion(int count)
    {
        if (!Quest.isRaid)
            Fly(DropItem.Type.Sion, count, 0, 0);
        // Counted in a raid too, although nothing flies there.
        Rewards.m_numSion += count;
    }

    /// <summary>
    /// FLT medals fly as the same HUD type as coins. Like coins, Etc and points, they add nothing
    /// to the interim rewards here.
    /// </summary>
    public void DropFLT(int count, int entryNo, int entryMax) => Fly(DropItem.Type.Coin, count, entryNo, entryMax);

    public void DropCoin(int count, int entryNo, int entryMax) => Fly(DropItem.Type.Coin, count, entryNo, entryMax);

    public void DropEtc(int count, int entryNo, int entryMax) => Fly(DropItem.Type.Etc, count, entryNo, entryMax);

    public void DropPoint(int count, int entryNo, int entryMax) => Fly(DropItem.Type.SubPoint, count, entryNo, entryMax);

    /// <summary>The drop that stands for a reward; null for one that is not shown.</summary>
    public static DropParam? DropOf(RewardInfo reward)
    {
        // A card without personality info gives no drop. For a known card the filtered rarity goes
        // in as the count, which DropCard and CardCounter rely on.
        if (reward.IsCard())
            return BattleInfo2.GetPersonalityInfo(reward.m_name) is { } card ? Make(DropType.Card, DropParam.RarityFilter(card.m_rarity)) : null;
        // CP is not looked up as an item. The null matches none of the property patterns below, so
        // it ends as Etc, just like a name that Find does not know.
        var item = reward.IsCp() ? null : ItemInfo.Find(reward.m_name);
        // The first match wins, so the order matters. An event point with a nonzero
        // m_dispPresentList becomes a Present, and only one with zero there is left out.
        DropType? type = item switch
        {
            { m_type: ItemInfo.Type.FLTMedal } => DropType.FLT,
            // Lists of items show these too, but the battle counts them by themselves.
            { m_type: ItemInfo.Type.Gold } => DropType.Sion,
            { m_type: ItemInfo.Type.Relic } => DropType.Relic,
            { m_type: ItemInfo.Type.ZeroMedal } => DropType.Zero,
            { m_type: ItemInfo.Type.SubMedal } => DropType.Sub,
            { m_dispPresentList: not 0 } => DropType.Present,
            { m_type: ItemInfo.Type.EventPoint } => null,
            { m_type: ItemInfo.Type.Coin } => DropType.Coin,
            { m_type: ItemInfo.Type.SubPoint } => DropType.Point,
            _ => DropType.Etc,
        };
        return type == null ? null : Make(type.Value, reward.m_count, type == DropType.Relic ? item!.m_tokuseiRank : 0);

        DropParam Make(DropType kind, int count, int rank = 0) => new(reward.m_name, kind, count, reward.m_additional, reward.m_advantage, rank);
    }

    void InitDrops()
    {
        m_haveDrop.Clear();
        if (m_playerSide || Quest.questInfo?.rewards is not { } rewards)
            return;
        // An index outside the quest's reward list, or a reward that DropOf does not show, is
        // skipped without disturbing the rest.
        foreach (int index in m_param.rewardIndex ?? [])
            if (rewards.ElementAtOrDefault(index) is { } reward && DropOf(reward) is { } drop)
                m_haveDrop.Add(drop);
    }

    void UpdateDropDelay()
    {
        if (m_playerSide || !m_die || !CountDown(ref m_dropItemWaitSec))
            return;
        // ItemDrop may turn back at its own guards; the wait is set to zero all the same.
        ItemDrop();
        m_dropItemWaitSec = 0;
    }

    /// <summary>
    /// Needs both the reward's advantage flag and the unit's m_advantageKilled.
    /// </summary>
    bool HasBonus(DropParam drop) => drop.advantage && m_advantageKilled;

    void Drop(DropParam drop, int count, ref int entryNo, int entryMax)
    {
        switch (drop.type)
        {
            // Returns before entryNo goes up, to match entryMax, which leaves Sion out.
            case DropType.Sion:
                DropSion(count);
                return;
            case DropType.Card: DropCard(count, entryNo, entryMax); break;
            case DropType.FLT: DropFLT(count, entryNo, entryMax); break;
            case DropType.Present: DropPresent(count, entryNo, entryMax); break;
            case DropType.Relic: DropRelic(count, drop.rank, entryNo, entryMax); break;
            case DropType.Coin: DropCoin(count, entryNo, entryMax); break;
            case DropType.Zero: DropZero(count, entryNo, entryMax); break;
            case DropType.Sub: DropSub(count, entryNo, entryMax); break;
            case DropType.Etc: DropEtc(count, entryNo, entryMax); break;
            case DropType.Point: DropPoint(count, entryNo, entryMax); break;
        }
        entryNo++;
    }

    /// <summary>
    /// Starts from the position stored at death rather than from the live model.
    /// </summary>
    void Fly(DropItem.Type type, int option, int entryNo, int entryMax) => Hud.ItemDrop(type, m_dropItemPos02, option, entryNo, entryMax);

    static ref int CardCounter(Rarity rarity)
    {
        switch (rarity)
        {
            case Rarity.N or Rarity.N2: return ref Rewards.m_numCardN;
            case Rarity.R or Rarity.R2: return ref Rewards.m_numCardR;
            case Rarity.SR or Rarity.SR2: return ref Rewards.m_numCardSR;
            case Rarity.UR: return ref Rewards.m_numCardUR;
            case Rarity.LR: return ref Rewards.m_numCardLR;
            // Takes every rarity not named above.
            default: return ref Rewards.m_numCardRainbow;
        }
    }
}

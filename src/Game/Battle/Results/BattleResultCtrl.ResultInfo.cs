namespace GlassTide;

public partial class BattleResultCtrl
{
    /// <summary>The rewards of one kind of bonus.</summary>
    public class BonusReward(string type, RewardInfo[] rewards)
    {
        public readonly string m_type = type;
        public readonly RewardInfo[] m_rewards = rewards;
    }

    /// <summary>The answer to a won battle. Every key is optional: what is absent or of another type counts as empty.</summary>
    public class ResultInfo
    {
        public const string SupportPointItem = "support_point";

        public readonly PlayerInfo? m_user;
        public readonly SupportInfo? m_support;
        public readonly RewardInfo[] m_rewards;
        public readonly List<BonusReward> m_bonusRewards = [];

        /// <summary>What the stage gives for all of its medals.</summary>
        public readonly RewardInfo? m_medalReward;

        public ResultInfo(Json? answer)
        {
            m_user = PlayerInfo.Find(answer);
            m_support = SupportInfo.Find(answer);
            m_rewards = _GetRewardArray(answer?.GetArray("rewards"));
            var medalRewards = answer?["medal_rewards"];
            m_medalReward = RewardInfo.ReadJson(medalRewards?.Kind == JsonKind.Array ? medalRewards.Items.FirstOrDefault() : medalRewards);
            var bonuses = answer?.GetObject("bonus_rewards") ?? new Json();
            foreach (string kind in bonuses.Keys)
                if (_GetRewardArray(bonuses[kind]) is { Length: > 0 } rewards)
                    m_bonusRewards.Add(new BonusReward(kind, rewards));
        }

        /// <summary>Spelled as the keys of "bonus_rewards".</summary>
        public enum BonusType
        {
            medalcomplete, overkill, aliveall, specialend, mvpchara, killcount, allkill, rulecomp, giantkilling, raidboss, teamchara, Num,
        }

        public RewardInfo[] GetRewards(RewardInfo.Type type) => Array.FindAll(m_rewards, reward => reward.m_type == type);

        /// <summary>The cards that dropped; those for reaching a point target are presented by the event point step.</summary>
        public RewardInfo[] GetCards() => Array.FindAll(m_rewards, reward => reward.IsCard() && !reward.IsTypePointReward());

        public BonusReward? GetBonusReward(BonusType kind) => m_bonusRewards.Find(bonus => bonus.m_type == kind.ToString());

        /// <summary>The rewards for reaching targets of that point item; with an empty id those of all.</summary>
        public RewardInfo[] GetEventNormaRewards(string? point_item_id) => Array.FindAll(m_rewards, reward =>
            reward.IsTypePointReward() && (string.IsNullOrEmpty(point_item_id) || reward.m_pointRewardItemId == point_item_id));

        public int GetRewardSupportPoint() => GetRewards(RewardInfo.Type.Item)
            .Where(reward => reward.m_name == SupportPointItem && !reward.IsTypePointReward()).Sum(reward => reward.m_count);

        public int GetCurrentSupportPoint() => m_user?.GetItemNum(SupportPointItem) ?? 0;

        public int GetUserExp() => GetRewards(RewardInfo.Type.UserExp).Sum(reward => reward.m_count);
    }

    /// <summary>The valid entries of an array, or the one entry of an object.</summary>
    public static RewardInfo[] _GetRewardArray(Json? value)
    {
        var entries = (value?.Kind == JsonKind.Array ? value : Json.Array(value)).Items;
        return [.. entries.Select(RewardInfo.ReadJson).OfType<RewardInfo>()];
    }

    public static int _GetCpNumFromRewardArray(RewardInfo[]? rewards) => rewards?.Where(reward => reward.IsCp()).Sum(reward => reward.m_count) ?? 0;
}

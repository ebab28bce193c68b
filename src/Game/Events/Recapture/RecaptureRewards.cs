namespace GlassTide;

/// <summary>A reward to present.</summary>
/// <param name="m_stageID">Null for the reward of a whole cycle.</param>
/// <param name="m_reward">Null where the area paid medals: those are summed, and the entry only marks the area as joined.</param>
public sealed record RecaptureReward(string? m_stageID, int m_cycle, RewardInfo? m_reward);

/// <summary>The rewards that one reply of the recapture lists, sorted for its show.</summary>
public sealed class RecaptureRewards
{
    public RecaptureRewards(Json reply)
    {
        string medalId = reply.GetText("other_mst_item_id");
        foreach (var (cycle, rewards) in Payments(reply, "allrecaptured_reward"))
        {
            LastCycle = cycle;
            OfCycles.AddRange(rewards.Where(IsShown).Select(reward => new RecaptureReward(null, cycle, reward)));
        }
        foreach (var area in reply.GetArray("stages")?.Items ?? [])
            foreach (var (cycle, rewards) in Payments(area, "recaptured_reward"))
                foreach (var reward in rewards)
                    AddOfArea(area.GetText("mst_stage_id"), cycle, reward, isMedal: reward.IsItem() && reward.m_name == medalId);
    }

    public List<RecaptureReward> OfAreas { get; } = [];
    public List<RecaptureReward> OfCycles { get; } = [];

    /// <summary>The medals of all areas as one reward; null for none.</summary>
    public RewardInfo? Medals { get; set; }

    /// <summary>The last completed cycle that is paid; 0 for none.</summary>
    public int LastCycle { get; }

    static IEnumerable<(int Cycle, IEnumerable<RewardInfo> Rewards)> Payments(Json owner, string key) =>
        from payment in owner.GetArray(key)?.Items ?? []
        let rewards = payment.GetArray("rewards")
        where rewards != null
        select (JsonUtil.GetInt(payment, "cycle"), rewards.Items.Select(RewardInfo.ReadJson).OfType<RewardInfo>());

    static bool IsShown(RewardInfo reward) => !reward.IsItem() || ItemInfo.Find(reward.m_name) is { m_type: not ItemInfo.Type.AreaPoint };

    void AddOfArea(string stage, int cycle, RewardInfo reward, bool isMedal)
    {
        if (isMedal)
        {
            reward.m_count += Medals?.m_count ?? 0;
            Medals = reward;
            OfAreas.Add(new(stage, cycle, null));
        }
        else if (IsShown(reward))
            OfAreas.Add(new(stage, cycle, reward));
    }
}

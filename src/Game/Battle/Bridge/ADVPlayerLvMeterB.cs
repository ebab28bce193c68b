namespace GlassTide;

/// <summary>The player's meter after a battle: it also shows the gold gained and owned.</summary>
public sealed class ADVPlayerLvMeterB : ADVPlayerLvMeter
{
    const string Gold = "gold";

    [Required] public Label labGetGold = null!, labTotalGold = null!;

    /// <summary>Gold among a result's rewards. What an event's point table pays was not won in this battle.</summary>
    public static long GainedGold(Json? jo) => BattlePageData.Entries(jo, "rewards")
        .Where(reward => reward.GetText("reward_type") == "item" && reward.GetText("name") == Gold && reward.GetText("drop_type") != "point_reward")
        .Sum(reward => (long)JsonUtil.GetDouble(reward, "count"));

    /// <param name="jo">The battle's result.</param>
    public void SetValue(Json? jo)
    {
        // A result that does not list the player has changed nothing that he owns.
        var items = BattlePageData.Entries(jo?.GetObject("player") ?? Player, "items");
        long gained = GainedGold(jo);
        labGetGold.Text = LevelGauge.Whole(gained, numberFormat);
        labTotalGold.Text = LevelGauge.Whole(JsonUtil.GetDouble(items.FirstOrDefault(item => item.GetText("mst_item_id") == Gold), "count"), numberFormat);
        SetValue();
    }
}

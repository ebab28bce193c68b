/*
 * Counts kills toward freeing a set of areas and pays for them in rounds. Settle only adds kills,
 * to a running total and to the area fought in. Select does the rest when the map is asked for: it
 * pays each newly freed area, closes the cycle if all are freed, and lists the areas as they stand
 * afterwards. That order matters, because closing a cycle wipes the areas' kills and paid marks.
 */
namespace GlassTide.Server;

/// <summary>
/// Areas that are freed by kills, in cycles. A local win only counts the kills; the rewards are paid when the map is next shown, and
/// listed only in that reply. State: {cycles (completed), kills (of all cycles), areas: {stage: {kills, paid}}}.
/// </summary>
static class Recapture
{
    const string Kind = "area", EventType = "recapture";
    const int Joined = 1, NotJoined = 2, NothingLeft = -1;

    static Json Rules => Shipped.Row("modes", EventType);

    /// <summary>The player's own kills that free an area, with the pupils keeping pace.</summary>
    static long OwnQuota => (Rules.GetLong("quota") + Rules.GetLong("pace") - 1) / Rules.GetLong("pace");

    public static long TotalKills(Account account) => account.Topic(EventType).GetLong("kills");

    public static Json Settle(Account account, Fight fight, Json result)
    {
        // The two counts part ways later: the total lasts over all cycles, while the area's count
        // goes when the cycle is completed.
        account.Topic(EventType).Increase("kills", Battles.KillCount(result));
        Progress(account, fight.Stage).Increase("kills", Battles.KillCount(result));
        return new();
    }

    [Operation("battle/recapture_select")]
    static Json Select(Json request) => Account.Change(account =>
    {
        var entry = Shipped.Event(request.GetText("mst_event_id"), EventType) ?? throw new Refusal(Status.BadRequest, "there is no such event");
        var state = account.Topic(EventType);
        var areas = Battles.Stages(Kind);
        // The cycle in progress, one more than those completed: 1 for a new player.
        long cycle = state.GetLong("cycles") + 1;
        // ConvertAll runs at once. A lazy Select would pay only while the reply is built, after
        // CompleteCycle has removed the kills that prove an area freed.
        var paid = areas.ConvertAll(area => PayArea(account, area, cycle));
        var cycleRewards = Json.Array();
        if (areas.TrueForAll(area => IsFreed(account, area)))
            cycleRewards.Add(CompleteCycle(account, areas, cycle));
        // Read after a possible CompleteCycle: "comp_count" then includes the cycle just closed
        // and the areas show 0 kills, while the rewards in paid still show what was given.
        return new Json
        {
            ["comp_count"] = state.GetLong("cycles"), ["other_mst_item_id"] = entry["other_mst_item_id"], ["event_end"] = 0,
            ["allrecaptured_reward"] = cycleRewards, ["stages"] = areas.Zip(paid, (area, rewards) => Listed(account, area, rewards)).ToJson(),
        };
    }).WithState();

    /// <summary>
    /// The area's live entry: Settle raises its kills and PayArea marks it as paid through this.
    /// </summary>
    static Json Progress(Account account, Json area) => account.Topic(EventType).Child("areas").Child(area.GetText("id"));

    static bool IsFreed(Account account, Json area) => Progress(account, area).GetLong("kills") >= OwnQuota;

    /// <summary>Returns the area's "recaptured_reward": empty unless it is paid now.</summary>
    static Json PayArea(Account account, Json area, long cycle)
    {
        if (!IsFreed(account, area) || Progress(account, area).GetBool("paid"))
            return Json.Array();
        // Keeps the area from being paid again each time the map is shown; the mark lasts until
        // the cycle ends.
        Progress(account, area)["paid"] = true;
        var rewards = Rewards.GrantAll(account, Rules.List("hand_rewards"));
        rewards.AddRange(Presents.GiveAll(account, Rules.List("box_rewards"), Kind, area.GetText("name")).Items);
        return Json.Array(new Json { ["cycle"] = cycle, ["rewards"] = rewards.ToJson() });
    }

    static Json CompleteCycle(Account account, List<Json> areas, long cycle)
    {
        account.Topic(EventType)["cycles"] = cycle;
        // Starts the next cycle from nothing. Kills beyond the quota are not carried over, but the
        // topic's "kills" stays for TotalKills.
        account.Topic(EventType).Remove("areas");
        var elements = new Json();
        foreach (var area in areas)
            elements[$"{area.GetLong("number")}"] = area["element"];
        return new() { ["cycle"] = cycle, ["rewards"] = Presents.GiveAll(account, Rules.List("cycle_rewards"), "cycle"), ["elements"] = elements };
    }

    static Json Listed(Account account, Json area, Json paid)
    {
        long kills = Progress(account, area).GetLong("kills");
        return new()
        {
            ["mst_stage_id"] = area["id"], ["number"] = area["number"], ["name"] = area["name"], ["level"] = area["level"],
            ["element_icon"] = area["element"], ["bp"] = area["bp"], ["wave_count"] = area["wave_count"], ["enemy_icon"] = area["enemy_icon"],
            ["is_joined"] = kills > 0 ? Joined : NotJoined, ["norma_kill_count"] = Rules["quota"], ["kill_count"] = kills,
            ["global_kill_count"] = Math.Min(kills * Rules.GetLong("pace"), Rules.GetLong("quota")),
            ["next_kill_count"] = IsFreed(account, area) ? NothingLeft : OwnQuota,
            ["next_reward"] = Rewards.DescribeAll(account, Rules.List("hand_rewards").Concat(Rules.List("box_rewards"))), ["recaptured_reward"] = paid,
        };
    }
}

/*
 * Lists the partners of a talk event and starts the talk that the player picks. Select hands out
 * ids made of event and host; Begin takes them apart, checks them against the shipped event,
 * counts the talk and grants its points with the rewards they reach. Both read the event's child
 * of the "talks" topic, and ChanceTimeEnd tells them whether a chance time is running.
 */
namespace GlassTide.Server;

/// <summary>The talks of events, which bring points and take no CP. State for each event: {count, earned, chancetime}.</summary>
static class EventTalks
{
    const string EventType = "community";

    static Json Rules => Shipped.Row("modes", "talks");

    static long ChanceTime => Rules.GetLong("chance_minutes") * Dates.Minute;

    [Operation("community/event_community_select")]
    static Json Select(Json request)
    {
        string id = request.GetText("mst_event_id");
        var entry = Shipped.Event(id, EventType) ?? throw new Refusal(Status.NoSuchEvent, $"there is no talk event \"{id}\"");
        // Begin splits this id at the underscore and accepts exactly two parts, so neither an
        // event id nor a host may contain one.
        var hosts = entry.List("hosts").Select(host =>
            new Json { ["mst_chara_id"] = host, ["mst_event_community_id"] = $"{id}_{host.Text}", ["require_cp"] = 0 });
        return new Json
        {
            ["communities"] = hosts.ToJson(), ["mst_community_area_id"] = entry["area"], ["ex_mst_item_id"] = "", ["rewards"] = Json.Array(),
            ["chancetime"] = ChanceTimeEnd(Account.Read().Topic("talks").Child(id)),
        }.WithState();
    }

    /// <summary>Pays at the start, since the end of a talk is local.</summary>
    [Operation("community/event_community")]
    static Json Begin(Json request) => Account.Change(account =>
    {
        if (request.GetText("mst_event_community_id").Split('_') is not [var id, var host]
            || Shipped.Event(id, EventType) is not { } entry || !entry.List("hosts").Any(known => known.Text == host))
            throw new Refusal(Status.NoSuchTalk, "there is no such talk");
        var state = account.Topic("talks").Child(id);
        // Read before the count goes up, so the talk that opens a chance time is itself paid at
        // the plain rate.
        bool isChanceTime = ChanceTimeEnd(state) != 0;
        // Talks within a chance time are not counted, since && stops before Increase.
        if (!isChanceTime && state.Increase("count") % Rules.GetLong("chance_every") == 0)
            state["chancetime"] = Dates.Now + ChanceTime;

        string item = entry.GetText("point_mst_item_id");
        // The bonus is a percentage, and the division drops fractions: 15 points at 150 give 2250
        // / 100 = 22.
        long points = Rules.GetLong("points") * (isChanceTime ? Shipped.Settings.GetLong("chancetime_bonus") : 100) / 100;
        var rewards = Rewards.GrantPoints(account, [Rewards.Item(item, points)]).Select(entry => entry.With(new() { ["extstr"] = "おはなし" })).ToJson();
        long earned = state.Increase("earned", points);
        foreach (var step in PointRewardsPassed(id, earned - points, earned))
            foreach (var reward in Rewards.GrantAll(account, step.List("rewards")))
                rewards.Add(reward.With(new()
                {
                    ["drop_type"] = "point_reward", ["point_mst_item_id"] = item, ["mst_point_reward_id"] = $"{id}_{step.GetLong("point")}",
                }));
        return new Json
        {
            ["community"] = new Json { ["script_url"] = $"chara={host}_event", ["mst_community_area_id"] = entry["area"] },
            ["chancetime"] = ChanceTimeEnd(state), ["is_chancetime"] = isChanceTime ? 1 : 0, ["rewards"] = rewards,
        };
    }).WithState();

    /// <summary>0 outside a chance time.</summary>
    static long ChanceTimeEnd(Json state) => Dates.Left(state.GetLong("chancetime"), ChanceTime) > 0 ? state.GetLong("chancetime") : 0;

    static IEnumerable<Json> PointRewardsPassed(string eventId, long before, long after)
    {
        // The steps repeat in each round. With a round of 1000 and points going from 950 to 1020,
        // start is 0 and then 1000, which yields a step at 1000 and, from the next round, one at
        // 20. The lower bound is exclusive, so a step reached exactly is not paid again by the
        // next talk.
        long round = Rules.GetLong("round");
        for (long start = before / round * round; start < after; start += round)
            foreach (var step in Shipped.Rows("modes", "point_reward").Where(step => step.GetText("event") == eventId))
                if (start + step.GetLong("point") > before && start + step.GetLong("point") <= after)
                    yield return step;
    }
}

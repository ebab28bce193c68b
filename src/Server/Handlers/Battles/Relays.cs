namespace GlassTide.Server;

/// <summary>Battles in several legs. State, by event: the last leg won, while another follows.</summary>
static class Relays
{
    const string Kind = "leg";

    [Operation("battle/relay_check")]
    static Json FinishLeg(Json request) => Battles.Settle(request, Kind, (account, fight, _) =>
    {
        var next = fight.Stage["next_relay"];
        if (next.List("relay_stage_info").Count > 0)
            account.Topic("relay")[fight.Stage.GetText("event")] = fight.StageId;
        else
            account.Topic("relay").Remove(fight.Stage.GetText("event"));
        return new() { ["next_relay"] = next };
    });

    /// <summary>With "next_relay" the banner offers to resume.</summary>
    [Amends("chapters")]
    static void AmendBanners(Json asked, Json reply)
    {
        var state = Account.Read().Topic("relay");
        foreach (var banner in reply.List("events"))
            if (Battles.Stage(state.GetText(banner.GetText("mst_event_id")), Kind) is { } leg)
                banner["next_relay"] = leg["next_relay"];
    }
}

namespace GlassTide.Server;

/// <summary>Battles in several legs. State, by event: the last leg won, while another follows.</summary>
static class Relays
{
    public const string Kind = "leg";

    [Operation("battle/relay_check")]
    static Json FinishLeg(Json request) => Battles.Settle(request, Kind, Settle);

    /// <summary>The relay is won with its last leg. The battle's result comes after this leg's, and shows the same reply.</summary>
    public static Json Settle(Account account, Fight fight, Json result)
    {
        string eventId = fight.Stage.GetText("event");
        var reply = new Json { ["next_relay"] = fight.Stage["next_relay"] };
        if (reply["next_relay"].List("relay_stage_info").Count > 0)
        {
            account.Topic("relay")[eventId] = fight.StageId;
            return reply;
        }
        account.Topic("relay").Remove(eventId);
        return Friends.Thank(account, fight.Other, reply.With(Battles.PayWin(account, eventId)));
    }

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

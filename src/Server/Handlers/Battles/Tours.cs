/*
 * Sends a team on a timed tour and pays it on return. Start stores the deck number, the members
 * and the time of return under the tour's id; End removes that entry and, if the team is back,
 * hands out experience and presents. No timer runs: PhaseOf works out the phase from the stored
 * time whenever a banner, the home screen or End asks.
 */
namespace GlassTide.Server;

/// <summary>A team goes away for a while and comes back with experience. Nobody is locked meanwhile. State, by tour: {deck_num, members, back}.</summary>
static class Tours
{
    const int TourDeck = 1, Collect = 1, Cancel = 2;

    /// <summary>
    /// Away and Back are sent to the game as 1 and 2, so the order must stay.
    /// </summary>
    enum Phase { Idle, Away, Back }

    [Amends("chapters")]
    static void AmendBanners(Json asked, Json reply)
    {
        var tours = Account.Read().Topic("tours");
        // Tours without a stored entry are idle, and their banners stay as they are.
        foreach (var info in reply.List("tour").Select(banner => banner.Child("tour_info")))
            if (tours[info.GetText("mst_tour_schedule_id")] is { } state)
            {
                info["tour_status"] = (int)PhaseOf(TourOf(info), state);
                info["deck_num"] = state["deck_num"];
                info["return_date"] = Dates.Text(state.GetLong("back"));
            }
    }

    [Amends("mainmenu")]
    static void AmendHome(Json asked, Json reply)
    {
        var tours = Account.Read().Topic("tours");
        // Goes through the shipped tours, not the stored ones, because PhaseOf needs the tour's
        // length; a missing entry counts as Idle.
        int returned = Shipped.Rows("tours", "tour").Count(tour => PhaseOf(tour, tours[tour.GetText("id")]) == Phase.Back);
        reply["tour_progress"] = new Json { ["returned_count"] = returned };
    }

    [Operation("battle/tour_start")]
    static Json Start(Json request) => Account.Change(account =>
    {
        var tour = TourOf(request);
        var tours = account.Topic("tours");
        long number = request.GetLong("deck_num");
        // Together these two checks keep one team to a tour and one tour to a team. A team that is
        // back but not yet collected still counts as away.
        Refusal.If(tours.Has(tour.GetText("id")), Status.BadRequest, "a team is on that tour already");
        Refusal.If(tours.Items.Any(state => state.GetLong("deck_num") == number), Status.BadRequest, "that team is away");
        var team = account.Hand.Decks.FirstOrDefault(deck => deck.GetLong("deck_type") == TourDeck && deck.GetLong("deck_num") == number);
        // A deck that does not exist becomes an empty one, so both end in the same refusal.
        var members = Hand.MembersOf(team ?? new());
        Refusal.If(members.Count == 0, Status.BadRequest, "the team is empty");
        // Whole seconds, as the date in a reply: the game knows by that when the team is back.
        long now = Dates.Now / Dates.Second * Dates.Second;
        // The members are stored as ids at the start, so changing the deck during the tour does
        // not change who earns the experience.
        tours[tour.GetText("id")] = new Json
        {
            ["deck_num"] = number, ["members"] = members.Select(id => (Json)id).ToJson(), ["back"] = now + LengthOf(tour),
        };
    }).WithState();

    [Operation("battle/tour_end")]
    static Json End(Json request) => Account.Change(account =>
    {
        var tour = TourOf(request);
        var state = account.Topic("tours")[tour.GetText("id")];
        long result = request.GetLong("result");
        var phase = PhaseOf(tour, state);
        Refusal.If(result is not (Collect or Cancel), Status.BadRequest, "a tour is collected or cancelled");
        // What passes this check and the next is either Cancel while Away or Collect when Back.
        // Idle is refused here, so state is not null further down.
        Refusal.If(phase == Phase.Idle || (phase == Phase.Back && result == Cancel), Status.TourIsOver, "the tour is over");
        Refusal.If(phase == Phase.Away && result == Collect, Status.BadRequest, "the team is not back yet");
        // Removed for both outcomes, which frees the tour and the team. The entry in state is
        // still read below for its members.
        account.Topic("tours").Remove(tour.GetText("id"));
        if (result == Cancel)
            return new Json();
        account.Hand.AddExperience(state.List("members").Select(id => id.Text), tour.GetLong("exp"));
        return new Json { ["present_rewards"] = Presents.GiveAll(account, tour.List("rewards"), "tour", tour.GetText("name")) };
    }).WithState();

    static Phase PhaseOf(Json tour, Json? state) =>
        state == null ? Phase.Idle : Dates.Left(state.GetLong("back"), LengthOf(tour)) > 0 ? Phase.Away : Phase.Back;

    static long LengthOf(Json tour) => tour.GetLong("minutes") * Dates.Minute;

    /// <summary>
    /// Banners and requests carry the id under the same key, so AmendBanners can pass its
    /// "tour_info" here too.
    /// </summary>
    static Json TourOf(Json request) =>
        Shipped.Find("tours", "tour", request.GetText("mst_tour_schedule_id")) ?? throw new Refusal(Status.BadRequest, "there is no such tour");
}

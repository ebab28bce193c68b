/*
 * Answers the game's requests about duels, from the list of opponents to the settled result. A
 * start records the chosen deck and hands out a battle id that carries the stage and the pupil;
 * the end brings that id back, and Battles.Settle checks it before it lets Settle here count the
 * result. Points, wins, streak and beaten pupils live in one topic of the account, which the
 * ranking, the banner and the rewards build on.
 */
namespace GlassTide.Server;

/// <summary>Duels against the pupils' decks. State: {points, wins, streak, beaten: {user id}}.</summary>
static class Duels
{
    /// <summary>
    /// One word with three uses: the account's topic, the row of "modes" and the "settle" of the
    /// duel stages. Changed alone, it would lose touch with saved states and content.
    /// </summary>
    const string Kind = "duel";

    static Json Rules => Shipped.Row("modes", Kind);

    public static long Points(Account account) => account.Topic(Kind).GetLong("points");

    [Amends("chapters")]
    static void AmendBanner(Json asked, Json reply)
    {
        foreach (var banner in reply.List("events").Where(banner => banner.GetText("type") == "pvp"))
            banner["pvp_win"] = Account.Read().Topic(Kind).GetLong("wins");
    }

    /// <summary>The strongest pupil whom the chosen deck matches, and those around.</summary>
    [Operation("battle/opponentlist")]
    static Json Opponents(Json request)
    {
        // Called only for its refusal; the stage itself is not needed here.
        StageOf(request);
        var account = Account.Read();
        long level = Replies.DeckLevel(account.Hand.Deck);
        // Relies on the pupils standing in rising order of deck level: with 10, 20 and 30, a deck
        // of 25 meets the 20. A deck below them all gets the first pupil.
        var match = People.Pupils.LastOrDefault(pupil => DeckLevel(pupil) <= level) ?? People.Pupils[0];
        var rivals = People.PupilsNear(match["person"]!.GetLong("rank_point")).Take(JsonUtil.GetInt(Rules, "rivals"))
            .ToDictionary(pupil => pupil.GetLong("id"), DeckLevel);
        // The rows keep the order of the ranking; the dictionary only picks them and supplies
        // their deck levels.
        var rows = Rankings.Table(account, Rankings.OfDuels).Where(row => rivals.ContainsKey(People.IdOf(row)));
        return new Json { ["accounts"] = rows.Select(row => row.With(new() { ["deck_level"] = rivals[People.IdOf(row)] })).ToJson() }.WithState();
    }

    [Operation("battle/opponentinfo")]
    static Json WinRate(Json request) => new() { ["target_win_rate"] = Opponent(request, "target_user_id")["wins"] };

    [Operation("battle/opponentconfirm")]
    static Json ShowDeck(Json request) => Versus(Opponent(request, "target_user_id"));

    [Operation("battle/battlepvp_start")]
    static Json Start(Json request)
    {
        var pupil = Opponent(request, "vs_user_id");
        var stage = StageOf(request);
        // Comes after both lookups, so a request with a wrong pupil or stage leaves the deck as it
        // was.
        Account.Change(account => account.Hand.ChooseDeck(request));
        var reply = Versus(pupil).With(stage["start"]!).WithState();
        reply["battle_id"] = Battles.NewId(Account.Read(), stage.GetText("id"), pupil.GetLong("id"));
        reply.Child("deck")["tactics"] = request.GetText("tactics");
        return reply;
    }

    /// <summary>
    /// The state is added outside Battles.Settle, so the reply kept for a repeated result does not
    /// contain it.
    /// </summary>
    [Operation("battle/battlepvp_end")]
    static Json End(Json request) => Battles.Settle(request, Kind, Settle).WithState();

    static Json Settle(Account account, Fight fight, Json result)
    {
        var pupil = People.Pupil(fight.Other) ?? throw new Refusal(Status.NoSuchBattle, "the opponent is no pupil");
        // Read before the result is counted: 120 points and a pupil worth 15 give "point" 135 and
        // "add_point" 15.
        long before = Points(account);
        var reply = result.GetLong("result") switch
        {
            EndPoints.battlewin_arg.Won => Win(account, pupil),
            EndPoints.battlewin_arg.Lost => Lose(account, Rules.List("loss_rewards")),
            EndPoints.battlewin_arg.GaveUp => Lose(account, []),
            _ => throw new Refusal(Status.BadRequest, "a duel is won, lost or given up"),
        };
        long points = Points(account);
        account.Player["rank_point"] = points;
        reply["pvp"] = new Json { ["point"] = points, ["add_point"] = points - before, ["rank"] = Rankings.Place(account, Rankings.OfDuels) };
        return reply;
    }

    static Json Win(Account account, Json pupil)
    {
        var state = account.Topic(Kind);
        state.Increase("points", pupil.GetLong("worth"));
        state.Increase("wins");
        long streak = state.Increase("streak"), id = pupil.GetLong("id");
        var people = new People(account);
        // Only the first win over a pupil can bring a request for friendship, and only from a
        // stranger.
        if (state.Child("beaten").Increase($"{id}") == 1 && people.BondWith(id) == Bond.Stranger)
            people.SetBond(id, Bond.Asking);

        var reply = Pay(account, Rules.List("win_rewards"));
        string badge = Rules.GetText("streak_item");
        // Adds just what is missing: a streak of 5 with 3 badges held asks for 2, with 7 held for
        // none. A loss resets the streak but takes no badges.
        account.Items.Fill(badge, Math.Max(streak - account.Items.Count(badge), 0));
        // The event's panel compares it with the record. Among the rewards it would be listed as so many new badges.
        var told = Rewards.Describe(account, Rewards.Item(badge, streak)).With(new() { ["extstr"] = "連勝" });
        reply["bonus_rewards"] = new Json { ["streak"] = told };
        return reply;
    }

    /// <summary>
    /// Losing and giving up both end the streak and leave the points alone; they differ only in the
    /// consolation.
    /// </summary>
    static Json Lose(Account account, IReadOnlyList<Json> consolation)
    {
        account.Topic(Kind)["streak"] = 0;
        return Pay(account, consolation);
    }

    static Json Pay(Account account, IReadOnlyList<Json> rewards) =>
        new() { ["rewards"] = Rewards.GrantPoints(account, rewards).Select(entry => entry.With(new() { ["extstr"] = "勝負" })).ToJson() };

    static Json StageOf(Json request) =>
        Battles.Stage(request.GetText("mst_stage_id"), Kind) ?? throw new Refusal(Status.BadRequest, "no duels are fought there");

    /// <summary>
    /// The stage is checked first, so a wrong one is refused as a bad request even if the pupil is
    /// unknown too.
    /// </summary>
    static Json Opponent(Json request, string key)
    {
        StageOf(request);
        return People.Pupil(request.GetLong(key)) ?? throw new Refusal(Status.NoSuchFriend, "only pupils duel");
    }

    static Json Versus(Json pupil) => new() { ["vs_deck"] = pupil["deck"], ["vs_player"] = new People(Account.Read()).Find(pupil.GetLong("id")) };

    static long DeckLevel(Json pupil) => pupil["deck"]!.GetLong("deck_lv");
}

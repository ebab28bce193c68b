/*
 * Sets the player among the pupils, as a place on other screens and as a row on the ranking page.
 * A ranking's "measure" picks from Measures the function that computes the player's points; Place
 * and Table turn these into a rank. The two must treat ties alike, because Page uses Place to find
 * the player's row in Table. Bounds then decides which rows the page shows.
 */
namespace GlassTide.Server;

/// <summary>The player's place among the pupils, whose points never move. Rankings pay nothing and keep no state of their own.</summary>
static class Rankings
{
    public const string OfDuels = "pvp";

    const int PageSize = 10, RowsAbovePlayer = 4, Trophies = 3;

    /// <summary>The player's points by a ranking's "measure".</summary>
    static readonly Dictionary<string, Func<Account, long>> Measures = new()
    {
        ["duel"] = Duels.Points, ["depth"] = Dungeon.DeepestCleared, ["damage"] = Raids.Points, ["recapture"] = Recapture.TotalKills,
        ["kills"] = Battles.BestKillCount, ["training"] = Training.Wins, ["medals"] = Medals.Total,
    };

    static IReadOnlyList<Json> All => Shipped.Rows("pupils", "ranking");

    /// <summary>Pupils with as many points as the player stand below.</summary>
    public static int Place(Account account, string rankingId) => Place(Find(rankingId), Points(account, Find(rankingId)));

    /// <summary>The pupils and the player, best first, with "rank" and "point".</summary>
    public static List<Json> Table(Account account, string rankingId)
    {
        var ranking = Find(rankingId);
        var people = new People(account);
        // Points belong to pupils by position, so the order of both lists matters. Zip drops what
        // the longer one has left over.
        var pupils = People.Pupils.Zip(ranking.List("points"), (pupil, points) => people.Find(pupil.GetLong("id"))!.With(new() { ["point"] = points }));
        // The sort is stable and the player goes in first, so a tie leaves the player above the
        // pupils, as Place counts it.
        var rows = pupils.Prepend(people.Myself().With(new() { ["point"] = Points(account, ranking) })).OrderByDescending(row => row.GetLong("point"));
        return [.. rows.Select((row, i) => row.With(new() { ["rank"] = i + 1 }))];
    }

    [Amends("chapters")]
    static void AmendBanners(Json asked, Json reply)
    {
        var account = Account.Read();
        foreach (var entry in reply.List("events").Concat(reply.List("training")).SelectMany(banner => banner.List("rankings")))
        {
            var ranking = Find(entry.GetText("mst_ranking_id"));
            long points = Points(account, ranking);
            entry["point"] = points;
            entry["rank"] = Place(ranking, points);
        }
    }

    [Amends("chapters")]
    [Amends("mainmenu")]
    static void AmendTrophies(Json asked, Json reply)
    {
        var account = Account.Read();
        // A ranking without points is left out, or a short one could bring a trophy for nothing.
        var places = All.Where(ranking => Points(account, ranking) > 0)
            .Select(ranking => (Label: ranking["label"], Place: Place(ranking, Points(account, ranking)))).ToList();
        var wins = reply["ranking_winning"] = new Json();
        for (int place = 1; place <= Trophies; place++)
            wins[$"top{place}_count"] = places.Count(entry => entry.Place == place);
        // The counts are written as 0 by now. MinBy would throw on an empty list of these tuples.
        if (places.Count == 0)
            return;
        var best = places.MinBy(entry => entry.Place);
        wins["top_rank"] = best.Place;
        wins["top_event_name"] = best.Label;
        wins["top_start_date"] = Dates.Text(Dates.FirstDayOfPlay());
    }

    [Operation("ranking/get_ranking")]
    static Json Page(Json request)
    {
        var account = Account.Read();
        string id = request.GetText("mst_ranking_id") is not "" and var asked ? asked : OfDuels;
        var table = Table(account, id);
        var (first, end) = Bounds(request, table, Place(account, id) - 1);
        return new()
        {
            ["current_mst_ranking_id"] = id,
            ["rankings"] = All.Select(ranking => new Json { ["mst_ranking_id"] = ranking["id"], ["label"] = ranking["label"] }).ToJson(),
            ["accounts"] = table[first..end].ToJson(), ["exist_higher"] = first > 0 ? 1 : 0, ["exist_lower"] = end < table.Count ? 1 : 0,
        };
    }

    /// <summary>
    /// jump_top goes before "arrange". "top" gives the rows after the target and "bottom" up to ten
    /// before it: for index 3, rows 0 to 2. A target that is not in the table leads to the page
    /// around the player. Of 30 rows, a player at index 12 gets 8 to 17; at index 28 the start is
    /// held at 20 to fill the page.
    /// </summary>
    static (int First, int End) Bounds(Json request, List<Json> table, int playerIndex)
    {
        int target = table.FindIndex(row => People.IdOf(row) == request.GetLong("target_user_id"));
        if (request.GetLong("jump_top") == 1)
            return From(0);
        return request.GetText("arrange") switch
        {
            "top" when target >= 0 => From(target + 1),
            "bottom" when target >= 0 => (Math.Max(target - PageSize, 0), target),
            _ => From(Math.Max(Math.Min(playerIndex - RowsAbovePlayer, table.Count - PageSize), 0)),
        };

        (int, int) From(int first) => (first, Math.Min(first + PageSize, table.Count));
    }

    static Json Find(string id) => Shipped.Find("pupils", "ranking", id) ?? throw new Refusal(Status.BadRequest, $"there is no ranking \"{id}\"");

    /// <summary>
    /// A ranking's "measure" has to be a key of Measures, or the lookup throws.
    /// </summary>
    static long Points(Account account, Json ranking) => Measures[ranking.GetText("measure")](account);

    /// <summary>
    /// With pupils at 500, 300 and 300, a player with 300 has one above and takes place 2.
    /// </summary>
    static int Place(Json ranking, long points) => 1 + ranking.List("points").Count(other => other.Long > points);
}

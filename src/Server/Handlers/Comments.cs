namespace GlassTide.Server;

/// <summary>The question of the day, the player's answer, which is his greeting from then on, and praise for a friend's.</summary>
static class Comments
{
    /// <summary>The day turns at midnight in Japan.</summary>
    static long Today => Clock.UtcNow.AddHours(9).Ticks / TimeSpan.TicksPerDay;

    /// <summary>Screens also ask this when they only want to know the player's items anew.</summary>
    [Operation("extra/get_topic")]
    static Json Topic(Json request)
    {
        var topics = Texts.Read("topics").ToList();
        var today = topics[(int)(Today % topics.Count)].Entry;
        return new()
        {
            ["topic"] = new Json
            {
                ["title"] = today["title"],
                ["mst_community_area_id"] = today["area"],
                ["script_url"] = today["page"],
                ["require_cp"] = JsonUtil.GetInt(today["cp"]),
            },
            ["player"] = Account.Player,
        };
    }

    /// <summary>Like every talk of this edition it takes no CP away: they would never come back.</summary>
    [Operation("extra/save_suggest")]
    static Json Answer(Json request)
    {
        string greeting = request.GetText("suggest"), answer = greeting[(greeting.IndexOf('\n') + 1)..];
        if (string.IsNullOrWhiteSpace(answer))
            throw new Refusal(Status.EmptyText, "the answer is empty");
        if (EndPoints.s_inst!.CheckNGWord(answer))
            throw new Refusal(Status.ForbiddenWord, "the answer holds a forbidden word");
        Account.ChangePlayer(player => player["salutation"] = greeting);
        return new() { ["player"] = Account.Player };
    }

    /// <summary>The friends are people of the game, who have no box that it could arrive in.</summary>
    [Operation("extra/goodjob")]
    static Json Praise(Json request) =>
        EndPoints.LoadLocalJson("api/get_friends.json").List("friends").Any(friend => friend.GetLong("user_id") == request.GetLong("user_id"))
            ? new()
            : throw new Refusal(Status.NoSuchPlayer, $"{request["user_id"]} is no friend of the player's");
}

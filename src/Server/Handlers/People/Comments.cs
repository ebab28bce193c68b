namespace GlassTide.Server;

/// <summary>The question of the day, and the player's answer, which is their greeting from then on.</summary>
static class Comments
{
    /// <summary>Screens also ask this when they only want to know the player's items anew.</summary>
    [Operation("extra/get_topic")]
    static Json Topic(Json request)
    {
        var topics = Texts.Read("topics").ToList();
        var today = topics[(int)(Dates.Today % topics.Count)].Entry;
        return new()
        {
            ["topic"] = new Json
            {
                ["title"] = today["title"],
                ["mst_community_area_id"] = today["area"],
                ["script_url"] = today["page"],
                ["require_cp"] = JsonUtil.GetInt(today["cp"]),
            },
            ["player"] = Account.Read().Player,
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
        Account.Change(account => account.Player["salutation"] = greeting);
        return new() { ["player"] = Account.Read().Player };
    }
}

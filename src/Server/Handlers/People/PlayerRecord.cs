namespace GlassTide.Server;

/// <summary>What the menu tells of the player in numbers. State: {day (of the last login), days, talks, warmed}.</summary>
static class PlayerRecord
{
    const string Topic = "record";

    static bool hasLoggedIn;

    static PlayerRecord() => World.Resetting += () => hasLoggedIn = false;

    /// <summary>The way home is the first thing that every start has in common.</summary>
    [Amends("mainmenu")]
    static void CountLogin(Json asked, Json reply)
    {
        if (hasLoggedIn && Account.Read().Topic(Topic).GetLong("day") == Dates.Today)
            return;
        hasLoggedIn = true;
        Account.TryChange(account =>
        {
            var record = account.Topic(Topic);
            if (record.GetLong("day") != Dates.Today)
                record.Increase("days");
            record["day"] = Dates.Today;
            account.Player["last_login"] = Dates.Text(Dates.Now);
        });
        reply["player"] = Account.Read().Player;
    }

    /// <param name="asked">"answer" is how much the talk raised the partner's デレ度.</param>
    [Amends("communityend")]
    static void CountTalk(Json asked, Json reply) => Account.TryChange(account =>
    {
        var record = account.Topic(Topic);
        record.Increase("talks");
        if (JsonUtil.GetInt(asked, "answer") > 0)
            record.Increase("warmed");
    });

    /// <summary>A snapshot may bring higher numbers along, from before this server counted.</summary>
    [Amends("playerdetail")]
    static void AmendNumbers(Json asked, Json reply)
    {
        var account = Account.Read();
        var record = account.Topic(Topic);
        var detail = Copied(reply, "player_detail");
        detail.KeepBest("win_num", Battles.Wins(account));
        detail.KeepBest("commu_num", record.GetLong("talks"));
        detail.KeepBest("dere_num", record.GetLong("warmed"));
        Copied(reply, "login_check").KeepBest("total_login_count", record.GetLong("days"));
    }

    static Json Copied(Json reply, string key) => reply[key] = reply.GetObject(key)?.Copy() ?? new();
}

namespace GlassTide.Server;

/// <summary>A battle as its id tells it: the stage's row, and the user id of the support or opponent.</summary>
sealed record Fight(Json Stage, long Other)
{
    public string StageId => Stage.GetText("id");

    /// <summary>What the server keeps of it: the "settle" of content/replies/events.xml.</summary>
    public string Kind => Stage.GetText("settle");
}

/// <summary>
/// Battle ids, and the rule that a result counts once. An id is STAGE/OTHER/N, where N is one more than the battles settled so far. So
/// starting a battle stores nothing, and one that is abandoned costs nothing. State: {count, wins, last: {id, reply}}.
/// </summary>
static class Battles
{
    /// <summary>Kept exactly as it was sent.</summary>
    public const string LastResult = "last";

    /// <summary>The kind of a stage of which nothing is kept: an event's rewards are paid, and that is all.</summary>
    const string Plain = "";

    /// <summary>What a local win settles, by the kind of its stage. Each returns the reply's own keys.</summary>
    static readonly Dictionary<string, Func<Account, Fight, Json, Json>> LocalWins = new()
    {
        ["quest"] = Thanking(SettleQuest), ["level"] = Thanking(Dungeon.Settle), ["area"] = Thanking(Recapture.Settle),
        ["raid"] = Thanking(Raids.Settle), ["kills"] = Thanking(SettleKillCount), [Relays.Kind] = Relays.Settle,
        [Plain] = Thanking((account, fight, _) => PayWin(account, fight.StageId)),
    };

    public static Json? Stage(string id) => Shipped.Find("stages", "stage", id);

    public static Json? Stage(string id, string kind) => Stage(id) is { } stage && stage.GetText("settle") == kind ? stage : null;

    public static List<Json> Stages(string kind) => [.. Shipped.Rows("stages", "stage").Where(stage => stage.GetText("settle") == kind)];

    /// <summary>What the server keeps of a stage.</summary>
    public static Json Record(Account account, Json stage) => account.Topic("stages").Child(stage.GetText("id"));

    public static string NewId(Account account, string stageId, long other) => $"{stageId}/{other}/{account.Topic("battles").GetLong("count") + 1}";

    /// <summary>
    /// Runs <paramref name="settle"/> for the battle that a result names and returns the reply's own keys. The last result, sent again,
    /// gets those again and changes nothing.
    /// </summary>
    public static Json Settle(Json result, string kind, Func<Account, Fight, Json, Json> settle) => Account.Change(account =>
    {
        string id = result.GetText("battle_id");
        if (Parse(id) is not { } fight || fight.Kind != kind)
            throw new Refusal(Status.NoSuchBattle, $"\"{id}\" is no such battle");
        var state = account.Topic("battles");
        if (state[LastResult] is { } last && last.GetText("id") == id)
            return last.Child("reply").Copy();
        Refusal.If(id != NewId(account, fight.StageId, fight.Other), Status.NoSuchBattle, $"the battle \"{id}\" is over or has not begun");
        var reply = settle(account, fight, result);
        state.Increase("count");
        if (!IsLost(result))
            state.Increase("wins");
        state[LastResult] = new Json { ["id"] = id, ["reply"] = reply.Copy() };
        return reply;
    });

    /// <summary>An event may name "rewards" for its first win, which come as presents, and "win_rewards" for each.</summary>
    public static Json PayWin(Account account, string eventId)
    {
        if (Shipped.Event(eventId) is not { } entry)
            return new();
        var rewards = Rewards.GrantPoints(account, entry.List("win_rewards")).ConvertAll(reward => reward.With(new() { ["extstr"] = "勝利" }));
        if (entry.Has("rewards") && account.Topic("stages").Child(eventId).Increase("wins") == 1)
            rewards.AddRange(Presents.GiveAll(account, entry.List("rewards"), "event", entry.GetText("name")).Items);
        return rewards.Count > 0 ? new() { ["rewards"] = rewards.ToJson() } : new();
    }

    public static long Wins(Account account) => account.Topic("battles").GetLong("wins");

    public static long KillCount(Json result) => Math.Max(JsonUtil.GetInt(result, "killcount"), 0);

    public static long BestKillCount(Account account) => Stages("kills").Select(stage => Record(account, stage).GetLong("kills")).DefaultIfEmpty().Max();

    [Amends("battle")]
    public static void AmendStart(Json asked, Json reply)
    {
        if (!reply.Has("battle_id"))
            return;
        var account = Account.Read();
        string stageId = asked.GetText("mst_stage_id");
        long supportId = asked.GetLong("support_user_id");
        reply["battle_id"] = NewId(account, stageId, supportId);
        if (new People(account).Find(supportId) is { } support)
            reply["support"] = support;
        if ((Stage(stageId, "quest") ?? Stage(stageId, "level")) is { } quest)
            reply["medals"] = Medals.List(account, quest);
        if (Stage(stageId, "raid") is { } raid)
            reply.Child("stage").With(Raids.Boss(account, raid));
    }

    /// <summary>A result that cannot be settled leaves the reply as shipped: the player has won all the same.</summary>
    [Amends("battlewin")]
    static void AmendWin(Json asked, Json reply)
    {
        if (Parse(asked.GetText("battle_id")) is not { } fight || !LocalWins.TryGetValue(fight.Kind, out var settle))
            return;
        if (IsLost(asked) && fight.Kind != "raid")
            return;
        try
        {
            reply.With(Settle(asked, fight.Kind, settle)).WithState();
        }
        catch (Refusal refusal) when (refusal.Status == Status.NoSuchBattle)
        {
            Log.Info($"A win is not counted: {refusal.Message}");
        }
    }

    static Func<Account, Fight, Json, Json> Thanking(Func<Account, Fight, Json, Json> settle) =>
        (account, fight, result) => Friends.Thank(account, fight.Other, settle(account, fight, result));

    static bool IsLost(Json result) => result.GetLong("result") is EndPoints.battlewin_arg.Lost or EndPoints.battlewin_arg.GaveUp;

    /// <summary>A quest against the clock also tells its time and the shortest one so far, in hundredths of a second.</summary>
    static Json SettleQuest(Account account, Fight fight, Json result)
    {
        var reply = Medals.Settle(account, fight, result);
        long time = (long)(JsonUtil.GetDouble(result, "cleartime") * 100);
        if (time <= 0)
            return reply;
        var record = Record(account, fight.Stage);
        record["time"] = record.Has("time") ? Math.Min(record.GetLong("time"), time) : time;
        reply["clock"] = new Json { ["time"] = time, ["best"] = record["time"] };
        return reply;
    }

    /// <summary>Also tells the count and the best one so far.</summary>
    static Json SettleKillCount(Account account, Fight fight, Json result)
    {
        var record = Record(account, fight.Stage);
        record.KeepBest("kills", KillCount(result));
        return new() { ["kills"] = new Json { ["count"] = KillCount(result), ["best"] = record.GetLong("kills") } };
    }

    static Fight? Parse(string id) =>
        id.Split('/') is [var stageId, var other, _] ? new(Stage(stageId) ?? new Json { ["id"] = stageId }, JsonUtil.GetInt(other)) : null;
}

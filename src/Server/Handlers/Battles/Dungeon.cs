/*
 * Runs a battle mode whose levels are counted from 1 and split into layers, each starting at the
 * level its row names. Settle records a win and notes a level's first win as owed; Select lists
 * one layer, and before that pays what is owed and clears the note. Unlock opens a single level
 * inside the open layers, or pays the keys of the next gate. All three rely on StatusOf, which
 * judges a level by the wins that Medals keeps and by the account's dungeon state.
 */
namespace GlassTide.Server;

/// <summary>
/// The deep dungeon: levels in layers, with a gate between two layers that takes keys. State: {gates (opened), opened: {level},
/// owed: [levels whose first reward is not paid yet]}.
/// </summary>
static class Dungeon
{
    const string Kind = "level", EventType = "exploration";
    const int GateShut = 1, GateOpen = 2;

    /// <summary>
    /// The numbers go to the game as "status", so the order matters: 0, 1, 2.
    /// </summary>
    enum LevelStatus { Closed, Open, Cleared }

    /// <summary>
    /// Level n is read at index n - 1, so the stages must stand in level order without gaps.
    /// </summary>
    static List<Json> Levels => Battles.Stages(Kind);

    static IReadOnlyList<Json> Layers => Shipped.Rows("modes", "layer");

    /// <summary>
    /// FindLastIndex returns -1 when nothing is won, which gives 0. Skipped levels do not hold it
    /// back: wins on 1, 2 and 5 give 5.
    /// </summary>
    public static long DeepestCleared(Account account) => Levels.FindLastIndex(level => Medals.Wins(account, level) > 0) + 1;

    /// <summary>The first reward is paid when the dungeon is next shown: its screen tells the player of it.</summary>
    public static Json Settle(Account account, Fight fight, Json result)
    {
        int level = JsonUtil.GetInt(fight.Stage, "number");
        // Read before Medals.Settle raises the win count: afterwards the level would be Cleared
        // and its first reward never noted as owed.
        var status = StatusOf(account, level);
        Refusal.If(status == LevelStatus.Closed, Status.NoSuchBattle, $"level {level} is not open");
        if (status == LevelStatus.Open)
            State(account).ChildList("owed").Add(level);
        return Medals.Settle(account, fight, result);
    }

    [Amends("chapters")]
    static void AmendBanner(Json asked, Json reply)
    {
        var account = Account.Read();
        foreach (var banner in reply.List("events").Where(banner => banner.GetText("type") == EventType))
            banner.With(new() { ["exploration_level"] = NextLevel(account), ["exploration_layer"] = OpenLayers(account) });
    }

    [Operation("battle/exploration_select")]
    static Json Select(Json request) => Account.Change(account =>
    {
        CheckEvent(request);
        var paid = State(account).List("owed").SelectMany(owed => Rewards.GrantAll(account, Levels[(int)owed.Long - 1].List("rewards"))).ToJson();
        // Dropped in the same change that pays it, so that showing the screen again does not pay
        // twice.
        State(account).Remove("owed");
        // A level beyond the open layers shows the deepest open layer, and one before the first
        // level shows layer 1.
        int layer = Math.Clamp(LayerOf(JsonUtil.GetInt(request, "level")), 1, OpenLayers(account));
        var levels = Enumerable.Range(FirstOf(layer), LastOf(layer) - FirstOf(layer) + 1);
        var reply = new Json
        {
            ["mst_event_id"] = request["mst_event_id"], ["layer"] = layer, ["exploration_level"] = NextLevel(account), ["event_level"] = NextLevel(account),
            ["paid_rewards"] = paid, ["stages"] = levels.Select(level => Listed(account, level)).ToJson(),
        };
        // Below the deepest layer the game puts the final gate, which a reply without any stands for.
        if (layer < Layers.Count)
            reply["lock_info"] = Layers.Select((row, i) => Gate(row, isOpen: i < OpenLayers(account))).ToJson();
        return reply;
    }).WithState();

    /// <summary>Within an open layer any level may be opened; the next layer opens with its first level.</summary>
    [Operation("battle/exploration_unlock")]
    static Json Unlock(Json request) => Account.Change(account =>
    {
        CheckEvent(request);
        int level = JsonUtil.GetInt(request, "level"), open = OpenLayers(account);
        // One level past the open layers is allowed, since asking for it means opening the gate.
        // In the last layer LastOf equals Levels.Count, so the gate steps below are not reached.
        Refusal.If(level < 1 || level > Math.Min(LastOf(open) + 1, Levels.Count), Status.BadRequest, $"level {level} is out of reach");
        if (level <= LastOf(open))
        {
            if (StatusOf(account, level) == LevelStatus.Closed)
                State(account).Child("opened")[$"{level}"] = true;
            return;
        }
        Refusal.If(StatusOf(account, level - 1) != LevelStatus.Cleared, Status.BadRequest, "the level before the gate is not cleared");
        // Layers is indexed from 0 but open counts from 1, so Layers[open] is the layer behind the
        // gate. If layer 1 ends at level 10, a request for 11 needs a win on 10, pays the keys of
        // Layers[1] and raises gates from 0 to 1.
        foreach (var key in Layers[open].List("keys"))
            account.Items.Pay(key.GetText("name"), key.GetLong("count"));
        State(account).Increase("gates");
    }).WithState();

    static void CheckEvent(Json request) =>
        Refusal.If(Shipped.Event(request.GetText("mst_event_id"), EventType) == null, Status.BadRequest, "there is no such dungeon");

    static Json State(Account account) => account.Topic("dungeon");

    /// <summary>
    /// The first layer has no gate to pay, so an account without any opened gate has one open
    /// layer.
    /// </summary>
    static int OpenLayers(Account account) => JsonUtil.GetInt(State(account), "gates") + 1;

    /// <summary>
    /// Counts the layers that start at or before the level: with starts at 1, 11 and 21, level 15
    /// lies in layer 2. The rows must be in rising order of level.
    /// </summary>
    static int LayerOf(int level) => Layers.Count(layer => layer.GetLong("level") <= level);

    static int FirstOf(int layer) => JsonUtil.GetInt(Layers[layer - 1], "level");

    static int LastOf(int layer) => layer < Layers.Count ? FirstOf(layer + 1) - 1 : Levels.Count;

    /// <summary>
    /// After a win on level 10, the last of layer 1, this stays at 10 until the gate is opened and
    /// then gives 11.
    /// </summary>
    static long NextLevel(Account account) => Math.Clamp(DeepestCleared(account) + 1, FirstOf(OpenLayers(account)), LastOf(OpenLayers(account)));

    static LevelStatus StatusOf(Account account, int level)
    {
        var levels = Levels;
        if (Medals.Wins(account, levels[level - 1]) > 0)
            return LevelStatus.Cleared;
        int layer = LayerOf(level);
        // The test for a layer's first level comes first, so level 1 does not look for a level
        // before it.
        bool isReached = level == FirstOf(layer) || Medals.Wins(account, levels[level - 2]) > 0 || State(account).Child("opened").Has($"{level}");
        // A layer's first level counts as reached from the start, so only the layer test keeps it
        // Closed until its gate is opened.
        return isReached && layer <= OpenLayers(account) ? LevelStatus.Open : LevelStatus.Closed;
    }

    static Json Listed(Account account, int level)
    {
        var stage = Levels[level - 1];
        var status = StatusOf(account, level);
        return new()
        {
            ["level"] = level, ["mst_stage_id"] = stage["id"], ["name"] = stage["name"], ["ep"] = stage["ep"],
            // Only open layers are listed, where the player may skip ahead: the game would grey a closed level as out of reach.
            ["status"] = (int)(status == LevelStatus.Closed ? LevelStatus.Open : status),
            ["unlock"] = status == LevelStatus.Closed ? 0 : 1, ["first_reward"] = Rewards.DescribeAll(account, stage.List("rewards")),
            ["medal_num"] = Medals.Count(account, stage),
        };
    }

    static Json Gate(Json layer, bool isOpen) => new()
    {
        ["level"] = layer["level"], ["lock_status"] = isOpen ? GateOpen : GateShut, ["bgid"] = layer["bgid"],
        ["lock_items"] = layer.List("keys").Select(key => new Json { ["mst_item_id"] = key["name"], ["count"] = key["count"] }).ToJson(),
    };
}

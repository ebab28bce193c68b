/*
 * Plays random steps against the server and keeps its own account of what the player must own. A
 * step asks for a list, picks from it, begins a battle through Begin and sends the result through
 * Report, which sends it twice. What the reply pays is booked with Gain, and paidOnce tells
 * whether a payment was due at all. CheckAll compares the lists with each other. The same walk
 * runs with the server in the process and behind a real HTTP listener.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>Every kind of battle, tours, friends and rankings in random order: a result pays once, and all lists agree.</summary>
public sealed class EventsWalk : Walk
{
    const string Dungeon = "evid_explore1";

    /// <summary>
    /// The parts of a reply that show the player's state. OwnKeys leaves them out when a result is
    /// compared with its repeat.
    /// </summary>
    static readonly string[] StateKeys = ["player", "charas", "deck", "decks", "personas", "subpersonas", "point_personas", "homedeck"];

    readonly IReadOnlyList<Json> stages = Shipped("server/stages")["stage"]!.Items;
    /// <summary>
    /// Functions and not enumerators, because an enumerator is used up by one sending.
    /// </summary>
    readonly List<Func<IEnumerator>> oldResults = [];
    /// <summary>
    /// Names of payments already made. Add returns false for a name that is there, which is how a
    /// step learns that nothing more may be paid.
    /// </summary>
    readonly HashSet<string> paidOnce = [];
    /// <summary>
    /// First rewards of dungeon levels that are won but not yet paid; they arrive with the next
    /// look at the layer.
    /// </summary>
    readonly List<Json> owed = [];
    readonly SaveInvariants invariants = new();
    /// <summary>
    /// Null as long as the server answers within the process; WaitUntil chooses its way by this.
    /// </summary>
    HttpListener? listener;
    Task<HttpListenerContext>? nextRequest;
    int requestsOverHttp;

    [Fact]
    public void Every_result_pays_once() => WalkEvents(seed: 1);

    [Fact]
    public void The_same_holds_over_real_HTTP()
    {
        // Port 0 lets the system choose a free port. It is released again before the HttpListener,
        // which needs a fixed number, takes it over.
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        string host = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}";
        free.Stop();
        using var server = listener = new HttpListener { Prefixes = { host + "/" } };
        server.Start();
        nextRequest = server.GetContextAsync();
        Settings.SetString("APIHOST", host);
        NetworkConfig.init();
        // An id without support and counter shows that the shipped answer is in use, and so that
        // the new address has taken effect.
        Assert.Equal("q1_1", Get(Service.battle("q1_1", -1)).GetText("battle_id"));

        // With another server, local operations answer as shipped. This one works on the same files, so it may go on adding to them.
        EndPoints.Amend = GameServer.Amend;
        WalkEvents(seed: 2);
        // Makes sure that the walk really went through the listener and not past it.
        Assert.True(requestsOverHttp > 150);
    }

    /// <summary>Plays the listener's part between frames: the handlers belong to the main thread.</summary>
    protected override void WaitUntil(Func<bool> isDone)
    {
        if (listener == null)
        {
            base.WaitUntil(isDone);
            return;
        }
        RealTime.Until(() =>
        {
            // A tiny step lets the game's own loop go on without moving its time noticeably. One
            // request at most is answered per pass, then the condition is tested.
            Step(1, 1e-6);
            if (nextRequest!.IsCompleted)
                AnswerNext();
            return isDone();
        }, "that the request is answered");
    }

    void AnswerNext()
    {
        var context = nextRequest!.Result;
        // Waits for the next request before this one is answered, since the game may send another
        // as soon as it has the reply.
        nextRequest = listener!.GetContextAsync();
        using var body = new MemoryStream();
        context.Request.InputStream.CopyTo(body);
        var reply = GameServer.Answer(context.Request.Url!.AbsolutePath, body.ToArray());
        context.Response.StatusCode = reply.Code;
        context.Response.Close(reply.Body, willBlock: false);
        requestsOverHttp++;
    }

    /// <summary>
    /// Friends must agree between the menu, both friend lists and the supports, and the menu's
    /// number of presents must be that of Box.
    /// </summary>
    protected override void CheckAll()
    {
        var home = AskObject(Service.mainmenu(false));
        SaveInvariants.CheckFriends(home, Look(Service.friendlist()), Look(Service.friendrequestlist()), Look(Service.support_select("")));
        Assert.Equal(Box.Count, home.GetLong("giftbox_num"));
        invariants.CheckExperience(home);
    }

    static int IdOf(Json person) => JsonUtil.GetInt(person, "user_id");

    static string OwnKeys(Json reply) => string.Join(' ', reply.Keys.Except(StateKeys).Select(key => $"{key}={reply[key]!.ToText()}"));

    /// <summary>
    /// The words are the marks that steps leave with Saw, and the codes of refusals. Descend and
    /// Recapture stand twice in the list because they need many turns to reach a gate or a full
    /// cycle.
    /// </summary>
    void WalkEvents(int seed) => Run(seed, "medals gate area cycle raid-down relay-end event trained won tour friend 4010 4515 6005 6008 9001",
        Quest, Descend, Descend, Recapture, Recapture, Raid, Relay, Event, Train, Duel, Tour, Befriend, ChangeTeams, ReadRanking, SendOldResult);

    Json AnyStage(params string[] kinds) => Pick([.. stages.Where(stage => kinds.Contains(stage.GetText("settle")))]);

    int AnyPerson() => Pick([1, 101, 102, 105, 201, 202, 203, 204, 224, 999]);

    /// <summary>Begins a battle and makes up its result; null if it is refused.</summary>
    EndPoints.battlewin_arg? Begin(IEnumerator start)
    {
        // Beginning a battle must leave the server's state as it is; what counts is the result.
        string serverState = FileTexts()[^1];
        if (Send(start) is not { } reply)
            return null;
        Assert.Equal(serverState, FileTexts()[^1]);
        var quest = QuestInfo.ReadJson(reply)!;
        Assert.True(quest.IsAvailable());
        // The hit points left are made up from 15,000 above the present number to 60,000 below it,
        // so a raid also gets results that heal the boss or go below zero.
        return new()
        {
            battle_id = quest.battle_id, result = 1, alive = Some(Heroes, Between(6, 8)), mvp = Pick(Heroes), overkill = Between(0, 1),
            killenemies = [.. Enumerable.Repeat("en_shizuku", Between(4, 9))], raid_hp = quest.raidHP - Between(-1, 4) * 15000, hiscore = Between(1, 999),
        };
    }

    /// <summary>Sends a result twice.</summary>
    Json? Report(Func<IEnumerator> result)
    {
        if (Send(result()) is not { } reply)
            return null;
        // The repeat must give the same answer as the first time. Each call of result makes a new
        // request.
        Assert.Equal(OwnKeys(reply), OwnKeys(Look(result())));
        oldResults.Add(result);
        return reply;
    }

    Json? WinLocally(Json stage)
    {
        if (Begin(Service.event_battle(stage.GetText("id"), AnyPerson())) is not { } result)
            return null;
        var reply = Report(() => Service.battlewin(result));
        // Books what comes with every win. Other rewards, such as those of a first win, are left
        // to the caller, who knows whether they were due.
        Gain(reply?["rewards"]?.Items.Where(ComesWithEveryWin));
        if (reply?["bonus_rewards"]?["medalcomplete"] is { } prize)
        {
            // The prize for all medals comes once per stage, and with it no medal may be missing.
            Assert.True(paidOnce.Add("medals " + stage.GetText("id")));
            Assert.All(reply["medals"]!.Items, medal => Assert.True(medal.GetLong("alive") > 0));
            Gain(prize.Items);
            Saw("medals");
        }
        return reply;
    }

    /// <summary>The thanks for the support, and an event's points.</summary>
    static bool ComesWithEveryWin(Json reward) => reward.GetText("name") == "support_point" || reward.GetText("extstr") == "勝利";

    void SendOldResult()
    {
        string[] before = FileTexts();
        // Before the first result there is a made-up id, which must change nothing either.
        Send(oldResults.Count > 0 ? Pick(oldResults)() : Service.trainingwin(new() { battle_id = "tr_toma/101/77" }));
        Assert.Equal(before, FileTexts());
    }

    /// <summary>
    /// Two times in three it is the same first stage, so that repeated wins of one quest occur
    /// often.
    /// </summary>
    void Quest() => WinLocally(OneIn(3) ? AnyStage("quest", "kills") : stages[0]);

    void Descend()
    {
        if (Send(Service.exploration_select(Dungeon, 99)) is not { } layer)
            return;
        // Looking at the layer is what pays the first rewards, so they are booked here. After a
        // refusal they stay owed.
        Gain(owed);
        owed.Clear();
        // The first level not yet won; if there is none, the layer is done and the gate is next.
        var level = layer["stages"]!.Items.FirstOrDefault(level => level.GetLong("status") != 2);
        if (level == null)
        {
            OpenGate(layer["lock_info"]?.Items.FirstOrDefault(gate => gate.GetLong("lock_status") == 1));
            return;
        }
        if (OneIn(6))
            level = Pick(layer["stages"]!.Items);
        // A closed level is left closed half of the time, to try the battle without opening it.
        // Then nothing is owed for it.
        bool isOpen = level.GetLong("unlock") != 0 || (OneIn(2) && Send(Service.exploration_unlock(Dungeon, JsonUtil.GetInt(level, "level"))) != null);
        var stage = stages.Single(stage => stage.GetText("id") == level.GetText("mst_stage_id"));
        // The order of the conditions matters: paidOnce.Add comes last, so a refused battle or a
        // closed level does not use up the first reward.
        if (WinLocally(stage) != null && isOpen && paidOnce.Add(stage.GetText("id")))
            owed.AddRange(level["first_reward"]!.Items);
    }

    /// <summary>A cleared layer always affords its gate.</summary>
    void OpenGate(Json? gate)
    {
        if (gate == null)
            return;
        Get(Service.exploration_unlock(Dungeon, JsonUtil.GetInt(gate, "level")));
        // Opening the gate again succeeds but takes no second set of keys, which is why they are
        // booked once.
        Look(Service.exploration_unlock(Dungeon, JsonUtil.GetInt(gate, "level")));
        foreach (var key in gate["lock_items"]!.Items)
            Gain(key.GetText("mst_item_id"), -key.GetLong("count"));
        Saw("gate");
    }

    void Recapture()
    {
        WinLocally(AnyStage("area"));
        if (Send(Service.ex_event_select("recapture_select", "a1")) is not { } map)
            return;
        // The map pays for areas won before, so it is asked for even if the battle above was
        // refused.
        foreach (var area in map["stages"]!.Items)
            Collect("area", area.GetText("mst_stage_id"), area["recaptured_reward"]!);
        Collect("cycle", "all", map["allrecaptured_reward"]!);

        void Collect(string kind, string id, Json payments)
        {
            foreach (var payment in payments.Items)
            {
                // An area pays once in each cycle, so the name holds both, as in "all 1" for the
                // first full cycle.
                Assert.True(paidOnce.Add($"{id} {payment.GetLong("cycle")}"));
                Gain(payment["rewards"]!.Items);
                Saw(kind);
            }
        }
    }

    void Raid()
    {
        var stage = AnyStage("raid");
        if (WinLocally(stage)?["boss"] is not { } boss)
            return;
        // The banner is read after the result and must show the same boss as the reply.
        var banner = Look(Service.chapters())["events"]!.Items.Single(banner => banner.GetText("mst_stage_id") == stage.GetText("id"));
        Assert.InRange(boss.GetLong("raid_hp"), 1, stage.GetLong("raid_hp_max"));
        // Only the result tells what this battle has done.
        Assert.InRange(boss.GetLong("damage") + boss.GetLong("pupils_damage"), 0, stage.GetLong("raid_hp_max"));
        Assert.All(boss.Keys.Where(key => key is not ("damage" or "pupils_damage")), key => Assert.Equal(boss.GetLong(key), banner.GetLong(key)));
        Saw(boss.GetLong("raid_killcount") > 0 ? "raid-down" : "raid");
    }

    void Relay()
    {
        var banner = Pick([.. Look(Service.chapters())["events"]!.Items.Where(banner => banner.GetText("type") == "relay")]);
        // A relay under way goes on with next_relay; one that has not begun has its first leg in
        // default_relay.
        var leg = Pick((banner["next_relay"] ?? banner["default_relay"])!["relay_stage_info"]!.Items);
        if (Begin(Service.event_battle(leg.GetText("mst_stage_id"), AnyPerson())) is not { } result
            || Report(() => Service.relaycheck(result.battle_id, [], 0)) is not { } reply)
            return;
        var next = reply["next_relay"]!;
        // No further stage means that the relay is won. The leg's own mark and the number of waves
        // have to say the same.
        bool isOver = next["relay_stage_info"]!.Count == 0;
        Gain(reply["rewards"]?.Items.Where(ComesWithEveryWin));
        GainFirstWin(banner, reply, isWon: isOver);
        Assert.Equal((isOver, isOver), (leg.GetLong("is_last_wave") == 1, next.GetLong("wave") == banner.GetLong("relay_waves")));
        Saw(isOver ? "relay-end" : "relay");
    }

    void Event()
    {
        var banner = Pick([.. Look(Service.chapters())["events"]!.Items.Where(banner => banner.Has("rewards") && banner.Has("mst_stage_id"))]);
        // WinLocally reads nothing but the id, so an object with that one key will do as a stage.
        if (WinLocally(new() { ["id"] = banner["mst_stage_id"] }) is not { } reply)
            return;
        GainFirstWin(banner, reply, isWon: true);
        Saw("event");
    }

    void GainFirstWin(Json banner, Json reply, bool isWon)
    {
        var rewards = reply["rewards"]?.Items.Where(reward => !ComesWithEveryWin(reward)) ?? [];
        // Add runs only if the event is won. A leg in the middle of a relay therefore leaves the
        // first win open, and must bring no such reward.
        Assert.Equal(isWon && paidOnce.Add(banner.GetText("mst_event_id")), rewards.Any());
        Gain(rewards);
    }

    void Train()
    {
        var row = Pick(Look(Service.trainings())["trainers"]!.Items);
        string trainer = row.GetText("mst_trainer_id");
        int support = IdOf(Pick(Look(Service.training_support_select(trainer))["support"]!.Items));
        // A training can be begun in two ways, and both must lead to the same result.
        if (Begin(OneIn(2) ? Service.training(trainer, support) : Service.event_battle(trainer, support)) is not { } result
            || Report(() => Service.trainingwin(result))?["rewards"] is not { } rewards)
            return;
        string extra = stages.First(stage => stage.GetText("id") == trainer)["rewards"]![0].GetText("name");
        bool isFirstWin = paidOnce.Add(trainer);
        // The row was read before the battle, so its bonus mark must foretell whether the extra
        // reward comes.
        Assert.Equal((isFirstWin, isFirstWin), (row.GetText("saervice_str") == "bonus", rewards.Items.Any(reward => reward.GetText("name") == extra)));
        Gain(rewards.Items);
        Saw("trained");
    }

    void Duel()
    {
        int opponent = OneIn(4) ? AnyPerson() : IdOf(Pick(Look(Service.opponent_list("duel"))["accounts"]!.Items));
        if (Begin(Service.battlepvp("duel", opponent, "auto")) is not { } result)
            return;
        result.result = Pick([0, 1, 1, 1, 2, 3]);
        // Has to be read before the result is sent, which may already raise it.
        long bestStreak = Count("ev_streak");
        if (Report(() => Service.battlepvpwin(result)) is not { } reply)
            return;
        Gain(reply["rewards"]!.Items);
        // The item holds the best streak, so it grows by the excess: a streak of 3 after a best of
        // 2 adds 1, a streak of 1 adds nothing.
        Gain("ev_streak", Math.Max((reply["bonus_rewards"]?["streak"]?.GetLong("count") ?? 0) - bestStreak, 0));
        long worth = Shipped("server/pupils")["pupil"]!.Items.Single(pupil => pupil.GetLong("id") == opponent).GetLong("worth");
        Assert.Equal(result.result == 1 ? worth : 0, reply["pvp"]!.GetLong("add_point"));
        Assert.Equal(reply["pvp"]!.GetLong("point"), Me.GetLong("rank_point"));
        Saw(result.result == 1 ? "won" : "lost");
    }

    void Tour()
    {
        var tours = Look(Service.chapters())["tour"]!.Items.Select(banner => banner["tour_info"]!).ToList();
        Assert.True(tours.Count(tour => tour.GetLong("tour_status") != 0) <= 1);
        // Prefers the tour that is under way, so that its end is tried often enough; otherwise any
        // tour will do.
        var tour = (OneIn(4) ? null : tours.Find(tour => tour.GetLong("tour_status") != 0)) ?? Pick(tours);
        string id = tour.GetText("mst_tour_schedule_id");
        if (Send(Service.tour_end(id, Pick([1, 1, 2])))?["present_rewards"] is { } rewards)
        {
            // The status was read before the end was asked for, so a tour that pays must have been
            // shown as returned.
            Assert.Equal(2, tour.GetLong("tour_status"));
            Gain(rewards.Items);
            Saw("tour");
        }
        // Tried after every end, refused or not, so a tour that has just paid can leave again at
        // once.
        Send(Service.tour_start(id, 1));
    }

    void Befriend()
    {
        Func<int, IEnumerator>[] operations =
        [
            id => Service.friendrequest(id, null), Service.friendrequestallow, Service.friendrequestcancel, Service.friendrequestsendcancel,
            Service.frienderase, Service.send_goodjob,
        ];
        if (Send(Pick(operations)(AnyPerson())) != null)
            Saw("friend");
    }

    void ChangeTeams()
    {
        // Teams belong to the player's save; the server's state must not change with them.
        string serverState = FileTexts()[^1];
        Send(SaveTeams(Some(Heroes, 4), Some(Heroes, Between(0, 4))));
        Assert.Equal(serverState, FileTexts()[^1]);
    }

    void ReadRanking()
    {
        var list = Look(Service.chapters());
        var banner = Pick([.. list["events"]!.Items.Concat(list["training"]!.Items).SelectMany(entry => entry["rankings"]?.Items ?? [])]);
        string id = banner.GetText("mst_ranking_id");
        var page = Look(Service.ranking(id, false, 0, ""));
        var rows = page["accounts"]!.Items.ToList();
        var mine = rows.Single(row => IdOf(row) == IdOf(Me));
        // Goes up page by page from the first row known. The new page is put in front after the
        // body has fetched it, so rows[0] is the next starting point.
        for (var above = page; above.GetLong("exist_higher") == 1; rows.InsertRange(0, above["accounts"]!.Items))
            above = Look(Service.ranking(id, false, IdOf(rows[0]), "bottom"));
        for (var below = page; below.GetLong("exist_lower") == 1; rows.AddRange(below["accounts"]!.Items))
            below = Look(Service.ranking(id, false, IdOf(rows[^1]), "top"));

        // All pages together must give each rank once, without gaps: the pupils and the player.
        Assert.Equal(Enumerable.Range(1, Shipped("server/pupils")["pupil"]!.Count + 1), rows.Select(row => JsonUtil.GetInt(row, "rank")));
        Assert.Distinct(rows.Select(IdOf));
        // The sort is stable, so rows with equal points keep their places and a list in order
        // comes out unchanged.
        Assert.Equal(rows.OrderByDescending(row => row.GetLong("point")), rows);
        Assert.Equal(mine.GetLong("point"), banner.GetLong("point"));
        Assert.Equal(mine.GetLong("rank"), banner.GetLong("rank"));
        // The menu tells the best rank of all, which cannot be worse than the one in this ranking.
        Assert.True(AskObject(Service.mainmenu(false))["ranking_winning"]!.GetLong("top_rank") <= banner.GetLong("rank"));
        invariants.NeverFalls(id, mine.GetLong("point"));
    }
}

using System.Collections;
using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>
/// Random operations, valid and not, with failing writes, restarts and a clock that jumps both ways. Each move says what it expects to be
/// gained and spent; after it, everything in hand, depot and box must have changed by exactly that.
/// </summary>
public abstract class Walk : ServerTest
{
    readonly Dictionary<string, long> ledger = [];
    static readonly Json[] OddValues =
        ["", "-1", "ゝ", -1, 0, 1.5, 1e300, long.MaxValue, true, Json.Parse("null")!, Json.Array(), Json.Array("a", Json.Array(7)), new Json { ["a"] = 1 }];

    readonly HashSet<string> unseen = [];
    Random dice = new(0);
    string? blockedFile;

    protected static string[] Heroes => [.. ParamWatcher.mst_chara_array.Select(row => row.mst_chara_id)];

    /// <summary>What must hold after every move.</summary>
    protected abstract void CheckAll();

    /// <param name="toSee">Outcomes and statuses. The walk goes on until it has met them all, or it has proved nothing about them.</param>
    protected void Run(int seed, string toSee, params Action[] moves)
    {
        const int FewestSteps = 400, MostSteps = 3000;
        dice = new(seed);
        unseen.UnionWith(toSee.Split(' '));
        Get(Service.giftboxlist());
        foreach (var (id, count) in Wealth())
            ledger[id] = count;
        Http.Server = call =>
        {
            if (call.Address.StartsWith('/') && OneIn(5))
                SendGarbled(call);
            return GameServer.Answer(call);
        };
        for (int step = 0; step < FewestSteps || unseen.Count > 0; step++)
        {
            Assert.True(step < MostSteps, $"the walk never met {string.Join(", ", unseen)}");
            if (OneIn(10))
                Clock.UtcNow += TimeSpan.FromMinutes(Pick([-90, -1, 2, 45, 600]));
            if (OneIn(15))
                ForgetCachedFiles();
            blockedFile = OneIn(8) ? Pick([.. SaveFiles, "commit.data"]) : null;
            Pick(moves)();
            blockedFile = null;
            Assert.Equal(Sorted(ledger), Sorted(Wealth()));
            SaveInvariants.CheckItems();
            CheckAll();
        }
    }

    /// <summary>The reply; null after a refusal, which must have changed nothing.</summary>
    protected Json? Send(IEnumerator operation)
    {
        string[] before = FileTexts();
        (int Status, Json Reply) answer = default;
        if (blockedFile == null)
            answer = Try(operation);
        else
            WhileBlocked(blockedFile, () => answer = Try(operation));
        Saw($"{answer.Status}");
        if (answer.Status == 0)
            return answer.Reply;
        Assert.DoesNotContain(answer.Status, (int[])[9599, EndPoints.Refused]);
        Assert.Equal(before, FileTexts());
        return null;
    }

    /// <summary>The reply of an operation that must succeed and write nothing.</summary>
    protected Json Look(IEnumerator operation)
    {
        string[] before = FileTexts();
        var reply = Get(operation);
        Assert.Equal(before, FileTexts());
        return reply;
    }

    protected void Gain(string id, long count) => ledger[id] = ledger.GetValueOrDefault(id) + count;

    protected void Gain(IEnumerable<Json>? rewards, long times = 1)
    {
        foreach (var reward in rewards?.Where(reward => reward.GetText("reward_type") is "item" or "persona" or "subpersona") ?? [])
            Gain(reward.GetText("name"), reward.GetLong("count") * times);
    }

    protected void Saw(string what) => unseen.Remove(what);

    protected bool OneIn(int times) => dice.Next(times) == 0;

    protected int Between(int least, int most) => dice.Next(least, most + 1);

    protected T Pick<T>(IReadOnlyList<T> among) => among[dice.Next(among.Count)];

    protected T[] Some<T>(IEnumerable<T> among, int count) => [.. among.OrderBy(_ => dice.Next()).Take(count)];

    /// <summary>
    /// Sends a copy of the request with a value that no screen would send. Whatever the server makes of it, it answers with a status and
    /// leaves the player's state sound. Then the files are put back.
    /// </summary>
    void SendGarbled(HttpCall call)
    {
        string[] paths = [.. SaveFiles.Select(name => Path.Combine(Home, name)).Where(File.Exists)];
        byte[][] before = Array.ConvertAll(paths, File.ReadAllBytes);
        var request = Json.Parse(call.Body!)!;
        string key = Pick(request.Keys.Except(["ver", "device_type", "time", "request_id", "session_key"]).DefaultIfEmpty("none").ToList());
        request[key] = Pick(OddValues);
        var reply = GameServer.Answer(call.Address, request.ToUtf8());
        Assert.True(reply.Code == 200, $"{call.Address} fails for {request}");
        SaveInvariants.CheckItems();
        SaveInvariants.CheckCards();
        foreach (var (path, content) in paths.Zip(before))
            File.WriteAllBytes(path, content);
        ForgetCachedFiles();
    }

    /// <summary>As after a restart: the server keeps nothing in memory, and files with another time are read again.</summary>
    void ForgetCachedFiles()
    {
        foreach (string path in SaveFiles.Select(name => Path.Combine(Home, name)))
            File.SetLastWriteTimeUtc(path, File.GetLastWriteTimeUtc(path).AddSeconds(-1));
    }

    static IEnumerable<KeyValuePair<string, long>> Wealth()
    {
        var owned = Owned;
        (string Id, long Count)[] all =
        [
            .. Me["items"]!.Items.Select(item => (item.GetText("mst_item_id"), item.GetLong("count"))),
            .. owned["personas"]!.Items.Concat(Stored).Select(card => (card.GetText("mst_persona_id"), 1L)),
            .. owned["subpersonas"]!.Items.Select(sub => (sub.GetText("mst_subpersona_id"), 1L)),
            .. Box.Select(present => (present["reward"]!.GetText("name"), present["reward"]!.GetLong("count"))),
        ];
        return all.AggregateBy(entry => entry.Id, 0L, (sum, entry) => sum + entry.Count);
    }

    static string[] Sorted(IEnumerable<KeyValuePair<string, long>> counts) =>
        [.. counts.Where(entry => entry.Value != 0).Select(entry => $"{entry.Key} {entry.Value}").Order()];
}

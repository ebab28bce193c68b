using static GlassTide.RewardInfo;

namespace GlassTide.Server;

/// <summary>The present box, which has no limit and no expiry, and the codes that fill it. State: {next, box, seen}.</summary>
static class Presents
{
    const string Topic = "presents";
    const int MostListed = 999;

    /// <summary>Puts a reward into the box and returns the reply's entry.</summary>
    /// <param name="label">Of the words that come with it: content/replies/presents.xml.</param>
    /// <param name="source">Fills those words in.</param>
    public static Json Give(Account account, Json reward, string label, string source = "")
    {
        var words = Shipped.Find("presents", "label", label) ?? new();
        Add(State(account), reward, words.GetText("title"), Texts.Fill(words.GetText("text"), source), Dates.Now);
        return Rewards.Describe(account, reward).With(new() { ["drop_status"] = (int)DropStatus.ToPresentBox });
    }

    public static Json GiveAll(Account account, IEnumerable<Json> rewards, string label, string source = "") =>
        rewards.Select(reward => Give(account, reward, label, source)).ToJson();

    [Amends("mainmenu")]
    static void AmendHome(Json asked, Json reply)
    {
        var account = Account.Read();
        var state = account.Peek(Topic);
        if (!IsBegun(state))
            state = State(account);
        reply["giftbox_num"] = CountOf(state);
        reply["isnew_giftbox"] = state.List("box").Count > 0 && state.GetLong("seen") < state.GetLong("next");
    }

    [Operation("present/get_present_list")]
    static Json List(Json request) => Account.Change(account =>
    {
        var state = State(account);
        state["seen"] = state.GetLong("next");
        // Each tab of the screen has its own oldest: cards that find no room must not keep what came after them out of reach.
        var box = state.List("box");
        var tabs = box.DistinctBy(NameOf).ToDictionary(NameOf, present => new PresentBox.Present(Listed(present)).m_tabNo);
        var oldest = box.GroupBy(present => tabs[NameOf(present)]).SelectMany(tab => tab.Take(MostListed));
        var newestFirst = oldest.OrderByDescending(present => present.GetLong("id")).Select(Listed).ToJson();
        return new Json { ["presents"] = newestFirst, ["present_count"] = CountOf(state) };
    });

    /// <summary>Each present comes whole or stays in the box.</summary>
    [Operation("present/get_present")]
    static Json Receive(Json request) => Account.Change(account =>
    {
        var box = State(account).ChildList("box");
        var byId = box.Items.ToDictionary(present => $"{present.GetLong("id")}");
        var asked = request.Ids("user_present_box_ids").Where(byId.ContainsKey).Select(id => byId[id]).ToList();
        Refusal.If(asked.Count == 0, Status.NoSuchPresent, "none of them is in the box");
        int before = box.Count;
        var results = asked.Select(present => Listed(present).With(new() { ["drop_result"] = (int)Deliver(account, box, present) })).ToJson();
        bool hasCard = asked.Exists(present => Rewards.IsCard(present.Child("reward")));
        Refusal.If(box.Count == before, hasCard ? Status.NoRoomForCards : Status.PresentDoesNotFit, "none of them fits");
        return new Json { ["presents"] = results };
    }).WithState();

    [Operation("util/use_serialcode")]
    static Json UseCode(Json request) => Account.Change(account =>
    {
        string typed = request.Code("serialcode");
        Refusal.If(typed == "", Status.EmptyText, "the code is empty");
        var code = Shipped.Find("presents", "code", typed) ?? throw new Refusal(Status.NoSuchCode, "there is no such code");
        Refusal.If(account.Topic("codes").Has(typed), Status.CodeUsed, "the code was used before");
        account.Topic("codes")[typed] = Dates.Now;
        GiveAll(account, code.List("rewards"), "code", code.GetText("text"));
    });

    static DropStatus Deliver(Account account, Json box, Json present)
    {
        var reward = present.Child("reward");
        if (!Rewards.Fits(account, reward))
            return DropStatus.CannotGetFromPresentBox;
        Rewards.Put(account, reward);
        box.RemoveItem(present);
        return DropStatus.Get;
    }

    /// <summary>What the player is told, at home and in the box.</summary>
    static int CountOf(Json state) => Math.Min(state.List("box").Count, MostListed);

    static string NameOf(Json present) => present.Child("reward").GetText("name");

    static bool IsBegun(Json state) => state.Has("next");

    /// <summary>A new player's box begins with the welcome presents.</summary>
    static Json State(Account account)
    {
        var state = account.Topic(Topic);
        if (IsBegun(state))
            return state;
        long time = Dates.FirstDayOfPlay();
        // The list shows the newest first, and so these in the order in which they are written.
        foreach (var row in Shipped.Rows("presents", "welcome").Reverse())
            foreach (var reward in row.List("rewards"))
                Add(state, reward, row.GetText("title"), row.GetText("text"), time);
        return state;
    }

    static void Add(Json state, Json reward, string title, string text, long time) => state.ChildList("box").Add(new()
    {
        ["id"] = state.Increase("next"), ["reward"] = reward.Copy(), ["title"] = title, ["text"] = text, ["time"] = time,
    });

    static Json Listed(Json present)
    {
        var reward = present.Child("reward");
        return Rewards.CardKeys(reward).With(new()
        {
            ["user_present_box_id"] = present["id"], ["reward_type"] = reward["reward_type"], ["reward_name"] = reward["name"],
            ["reward_count"] = reward["count"], ["title"] = present["title"], ["text"] = present["text"],
            ["getdatetime"] = Dates.Text(present.GetLong("time"), "yyyy-MM-dd HH:mm:ss"), ["enddatetime"] = "なし",
        });
    }
}

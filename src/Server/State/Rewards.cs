using static GlassTide.RewardInfo;

namespace GlassTide.Server;

/// <summary>
/// Puts rewards into the player's hands. A reward is {reward_type, name, count}; a card may add "persona_exp" and "limitbreak_num".
/// </summary>
static class Rewards
{
    public const string ItemType = "item", CardType = "persona", SubCardType = "subpersona";

    public static Json Item(string id, long count) => new() { ["reward_type"] = ItemType, ["name"] = id, ["count"] = count };

    /// <summary>
    /// Into the hand, cards through the player's automatic composition; what does not fit goes to the present box. Returns the reply's
    /// entry.
    /// </summary>
    public static Json Grant(Account account, Json reward)
    {
        var entry = Describe(account, reward);
        long left = reward.GetLong("count");
        for (; left > 0 && reward.GetText("reward_type") == CardType && entry.GetLong("is_new") == 0; left--)
        {
            var action = AutoComposition.Apply(account, NewCard(reward));
            if (action == AutoActioin.None)
                break;
            entry["auto_action"] = (int)action;
            entry["auto_composite"] = action == AutoActioin.Composite;
        }
        long fitting = Math.Min(left, Room(account, reward));
        Put(account, Counted(reward, fitting));
        if (fitting < left)
        {
            Presents.Give(account, Counted(reward, left - fitting), "overflow");
            entry["drop_status"] = (int)DropStatus.ToPresentBox;
        }
        return entry;
    }

    public static List<Json> GrantAll(Account account, IEnumerable<Json> rewards) => [.. rewards.Select(reward => Grant(account, reward))];

    /// <summary>
    /// The same for points, of which the screens tell a sum: it is that of before and of what the entries name. So those leave out what
    /// has gone to the present box.
    /// </summary>
    public static List<Json> GrantPoints(Account account, IEnumerable<Json> points)
    {
        var entries = new List<Json>();
        foreach (var reward in points)
        {
            long arriving = Math.Min(reward.GetLong("count"), Room(account, reward));
            var entry = Grant(account, reward);
            if (arriving > 0)
                entries.Add(entry.With(new() { ["count"] = arriving }));
        }
        return entries;
    }

    public static bool Fits(Account account, Json reward) => reward.GetLong("count") <= Room(account, reward);

    public static long HowOftenFits(Account account, Json reward) => Room(account, reward) / reward.GetLong("count");

    public static bool IsCard(Json reward) => reward.GetText("reward_type") is CardType or SubCardType;

    /// <summary>Into the hand as it is. The caller has asked whether it <see cref="Fits"/>.</summary>
    public static void Put(Account account, Json reward)
    {
        string type = reward.GetText("reward_type"), name = reward.GetText("name");
        long count = reward.GetLong("count");
        if (type == ItemType)
            account.Items.Add(name, count);
        for (int i = 0; i < count && type == CardType; i++)
            account.Hand.Add(NewCard(reward));
        for (int i = 0; i < count && type == SubCardType; i++)
            account.Hand.AddSubCard(ParamWatcher.mst_subpersona_array[name] ?? throw Unknown(reward));
    }

    /// <summary>A copy with another count.</summary>
    public static Json Counted(Json reward, long count) => reward.Copy().With(new() { ["count"] = count });

    /// <summary>The reward as replies list it. Ask before it is given, or no card is new.</summary>
    public static Json Describe(Account account, Json reward)
    {
        string name = reward.GetText("name");
        var entry = new Json
        {
            ["viewstr"] = PersonalityInfo.Find(name)?.m_name ?? ParamWatcher.GetItemNameStr(name), ["extstr"] = "",
            ["is_new"] = IsCard(reward) && !Owns(account, name) ? 1 : 0, ["drop_status"] = (int)DropStatus.Get,
            ["auto_action"] = (int)AutoActioin.None, ["auto_composite"] = false,
        };
        return entry.With(CardKeys(reward)).With(reward);
    }

    public static Json DescribeAll(Account account, IEnumerable<Json> rewards) => rewards.Select(reward => Describe(account, reward)).ToJson();

    /// <summary>How far the card of a reward has grown; nothing for an item.</summary>
    public static Json CardKeys(Json reward) => !IsCard(reward) ? new() : new()
    {
        ["persona_exp"] = reward.GetLong("persona_exp"), ["persona_spd_exp"] = 0, ["persona_skill_exp"] = 0, ["tokusei_lv"] = 1,
        ["persona_max_level"] = MaxLevel(reward), ["limitbreak_num"] = reward.GetLong("limitbreak_num"),
    };

    static long Room(Account account, Json reward) => reward.GetText("reward_type") switch
    {
        ItemType => account.Items.Room(reward.GetText("name")),
        CardType => account.Hand.Room,
        SubCardType => account.Hand.SubCardRoom,
        _ => long.MaxValue,
    };

    static Json NewCard(Json reward)
    {
        var card = SaveEntries.Card(ParamWatcher.mst_persona_array[reward.GetText("name")] ?? throw Unknown(reward), 0, isWorn: false);
        card["persona_exp"] = reward.GetLong("persona_exp");
        card["persona_max_level"] = MaxLevel(reward);
        return card;
    }

    static long MaxLevel(Json reward) => (long)(ParamWatcher.mst_persona_array[reward.GetText("name")]?.lv_max ?? SaveEntries.LevelsPerBreak)
        + SaveEntries.LevelsPerBreak * reward.GetLong("limitbreak_num");

    static bool Owns(Account account, string kind) =>
        account.Hand.Cards.Concat(Depot.AllCards(account)).Any(card => card.GetText("mst_persona_id") == kind)
        || account.Hand.SubCards.Any(sub => sub.GetText("mst_subpersona_id") == kind);

    static Refusal Unknown(Json reward) => new(Status.BadRequest, $"no table knows the reward {reward}");
}

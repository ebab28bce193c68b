namespace GlassTide;

// How a reply becomes the live state: only what it names, part by part. Result screens show the differences, which stand beside the
// values under "d" and the name: "exp" and "dExp".
public partial class ParamWatcher
{
    // Replies also carry lists for their screens, such as all cards: those are not copied.
    static readonly string[] Merged =
    [
        "player", "ranking_winning", "charas", "support", "rewards", "deck", "friend_status", "friends", "settings", "next_midnight",
        "story",
    ];

    public static void SetData(string? str) => SetDataCore(Json.Parse(str));

    /// <summary>Merges a copy: the caller may go on changing its object.</summary>
    public static void SetData(Json? _dat)
    {
        var copy = new Json();
        foreach (string key in Merged)
            if (_dat?[key] is { } value)
                copy[key] = value.Copy();
        SetDataCore(copy);
    }

    /// <summary>The store keeps parts of <paramref name="dat"/>, which belongs to it from now on.</summary>
    public static void SetDataCore(Json? dat)
    {
        player ??= FirstPlayer(); // a reply may come before set-up
        ClearReward();
        if (dat?.GetObject("player") is { } sent)
            UpdatePlayer(sent, dat.GetObject("ranking_winning"));
        if (dat?.GetArray("charas") is { } members)
        {
            UpdateCharas(members);
            BoosterDeck.SetData(dat);
        }
        if (dat?.GetArray("rewards") is { } gains)
            UpdateReward(gains);
        if (dat?.GetObject("deck") is { } deck)
        {
            UpdateDeck(deck);
            if (CModelHolder.s_inst != null)
                CModelHolder.s_inst.CmdEntry(CModelHolder.Cmd.UpdateDeckChara, null);
        }
        UpdateFriendStatus(dat?["friend_status"]);
        UpdateFriends(dat?["friends"]);
        if (dat?.GetObject("settings") is { } sentSettings)
            Replace(ref settings!, sentSettings);
        if (JsonUtil.GetDouble(dat?["next_midnight"], double.NaN) is var midnight && !double.IsNaN(midnight))
            next_midnight = CnvUnixTimeMillis(midnight);
        if (dat?.GetObject("story") is { } sentStory)
            Replace(ref story, sentStory.Copy());
        UpdateEP();
    }

    public static void UpdateReward(Json? a)
    {
        if (a is not { Kind: JsonKind.Array })
            return;
        foreach (var gain in a.Items)
            if (gain.GetText("reward_type") is "persona" or "subpersona" && gain.GetText("drop_type") != "point_reward")
                RewardCards().Add(new Json { ["id"] = gain.GetText("name"), ["name"] = gain.GetText("viewstr") });
        rewards = a.Copy();
    }

    public static void UpdateDeck(Json d) => (player ??= FirstPlayer())["deck"] = d;

    public static void ClearReward() => RewardCards().Clear();

    static Json RewardCards()
    {
        player ??= FirstPlayer();
        var reward = player.GetObject("reward") ?? (player["reward"] = new Json());
        return reward.GetArray("card") ?? (reward["card"] = Json.Array());
    }

    /// <summary>Whoever still holds the old object sees it empty, so that nobody goes on with stale values.</summary>
    static void Replace(ref Json? old, Json now)
    {
        if (!ReferenceEquals(old, now))
            old?.Clear();
        old = now;
    }

    static void UpdateEP()
    {
        if (player?.Has("ep") != true)
            return;
        player2.ep = player2.ep0 = JsonUtil.GetInt(player, "ep");
        player2.max_ep = JsonUtil.GetInt(player, "max_ep");
    }
}

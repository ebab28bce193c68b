namespace GlassTide;

// Friends, and who of them lends a character next.
public partial class ParamWatcher
{
    /// <summary>Friends are asked in turn, but among so many only.</summary>
    const int Candidates = 5;

    public static Json? friendStatus;

    /// <summary>The friends as the server sent them, with the time of their last pick in "selected_time".</summary>
    public static Json? friendList;

    /// <summary>The same friends by "user_code".</summary>
    public static Dictionary<string, Json> dicFriend = [];

    public static string lastSelFriendCode = "";

    public static void UpdateFriendStatus(Json? d)
    {
        if (d is { Kind: JsonKind.Object })
            friendStatus = d;
    }

    /// <summary>Takes over a new list. Who was picked before stays picked until the greeting changes.</summary>
    public static void UpdateFriends(Json? d)
    {
        if (d is not { Kind: JsonKind.Array } || ReferenceEquals(d, friendList))
            return;
        var friends = new Dictionary<string, Json>();
        foreach (var friend in d.Items)
            if (friend.Kind != JsonKind.Object || !friends.TryAdd(friend.GetText("user_code"), friend))
            {
                string code = friend.GetText("user_code");
                Log.Warn($"A list of friends is refused, the old one stays: \"{code}\" is no \"user_code\" of one friend alone");
                return;
            }
        foreach (var (code, friend) in friends)
        {
            double picked = Number(dicFriend.GetValueOrDefault(code), "selected_time");
            friend["selected_time"] = Number(friend, "salutation_update") > picked ? 0 : picked;
        }
        friendList?.Clear();
        friendList = d;
        dicFriend = friends;
    }

    /// <summary>Whoever has a greeting of more than one line can be asked.</summary>
    public static bool IsFriendValid(Json? jo) =>
        jo?.GetText("salutation") is { } text && text.IndexOf('\n') is >= 0 and int end && end + 1 < text.Length;

    public static Json? GetFriend() => GetFriend(new HashSet<string>());

    /// <summary>
    /// Picks a friend: of those never asked the one with the newest greeting, or else who was asked longest ago. Returns a copy.
    /// </summary>
    public static Json? GetFriend(ISet<string> hsexc)
    {
        if (friendList is not { Count: > 0 } friends)
            return null;
        var taken = new List<int>();
        var picked = Best(true, static (friend, best) => Number(friend, "salutation_update") > Number(best, "salutation_update"))
            ?? Best(false, static (friend, best) => Number(friend, "selected_time") < Number(best, "selected_time"));
        if (picked == null)
            return null;
        picked["selected_time"] = (Clock.UtcNow.Ticks - unix_epoch.Ticks) / TimeSpan.TicksPerMillisecond;
        lastSelFriendCode = picked.GetText("user_code");
        return picked.Copy();

        Json? Best(bool isNew, Func<Json, Json, bool> isBetter)
        {
            Json? best = null;
            for (int i = 0; i < Candidates && GetFriend_S0(hsexc, taken, isNew) is >= 0 and int index; i++)
            {
                taken.Add(index);
                if (best == null || isBetter(friends[index], best))
                    best = friends[index];
            }
            return best;
        }
    }

    /// <summary>From a random place on, the next friend who can be asked and is not in <paramref name="ns"/>; -1 for nobody.</summary>
    public static int GetFriend_S0(ISet<string> hsexc, ICollection<int> ns, bool sel_chk)
    {
        int count = friendList?.Count ?? 0, start = Chance.Range(0, count - 1);
        for (int i = 0; i < count; i++)
        {
            int index = (start + i) % count;
            var friend = friendList![index];
            if (!ns.Contains(index) && !hsexc.Contains(friend.GetText("user_code")) && IsFriendValid(friend)
                && !(sel_chk && Math.Abs(Number(friend, "selected_time")) >= 1))
                return index;
        }
        return -1;
    }

    public static Json? GetFriendWithCode(string? user_code) => user_code == null ? null : dicFriend.GetValueOrDefault(user_code);

    /// <summary>Whether that friend already got today's praise.</summary>
    public static bool IsSendGoodYet(string? user_code)
    {
        if (Clock.UtcNow > next_midnight)
            next_midnight += TimeSpan.FromDays(Math.Ceiling((Clock.UtcNow - next_midnight) / ts24h));
        if (GetFriendWithCode(user_code) is not { } friend)
            return false;
        var past = next_midnight - CnvUnixTimeMillis(friend.GetNumber("sendlike_date"));
        return past > TimeSpan.Zero && past < ts24h;
    }

    static double Number(Json? jo, string key) => JsonUtil.GetDouble(jo, key);
}

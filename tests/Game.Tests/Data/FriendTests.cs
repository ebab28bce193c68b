/*
 * Checks which friend's greeting is offered next and what a new list of friends keeps. GetFriend
 * notes on the friend when it was asked, in selected_time, and later calls and UpdateFriends go by
 * that note. The state is static in ParamWatcher, so the order of calls within a test decides the
 * result.
 */
using static GlassTide.ParamWatcher;

namespace GlassTide.Tests;

public class FriendTests : StateTest
{
    /// <summary>
    /// The greeting needs text on a second line, as friends with a single line are never offered.
    /// </summary>
    static void Friends(params (string Code, long Greeted)[] friends) => UpdateFriends(Json.Array(friends.Select(friend =>
        new Json { ["user_code"] = friend.Code, ["salutation"] = "やあ\nどうぞ", ["salutation_update"] = friend.Greeted })));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void New_greetings_come_first_then_who_was_asked_longest_ago(int seed)
    {
        Chance.Seed(seed);
        Friends(("a", 100), ("b", 300), ("c", 200));
        var order = new List<string>();
        for (int i = 0; i < 5; i++, Step())
            order.Add(GetFriend()!.GetText("user_code"));
        // The first round follows the greetings from newest to oldest, 300, 200, 100; then "b" has
        // waited longest. This must hold for every seed.
        Assert.Equal(["b", "c", "a", "b", "c"], order);
        // The set names friends to pass over, so only "b" is left.
        Assert.Equal("b", GetFriend(new HashSet<string> { "a", "c" })!.GetText("user_code"));
    }

    [Fact]
    public void A_new_list_keeps_who_was_asked_unless_the_greeting_is_newer()
    {
        Friends(("a", 1), ("b", 1));
        GetFriend();
        GetFriend();
        // A greeting is newer only if it came after the friend was asked. "b" goes from 1 to 2,
        // still long before that, and keeps its note; "a" is reset to 0.
        Friends(("a", long.MaxValue), ("b", 2));
        Assert.Equal((0, true),
            (GetFriendWithCode("a")!.GetNumber("selected_time"), GetFriendWithCode("b")!.GetNumber("selected_time") > 0));
        ParamWatcher.SetData(Parse("""{"friends":[{"user_code":"x"},{"user_code":"x"}],"story":{"chapter":3}}"""));
        // The repeated code is logged, but both entries stay in the list.
        ExpectLog("\"x\" is no");
        Assert.Equal((2, 3), (friendList!.Count, story!.GetLong("chapter")));
    }

    [Fact]
    public void Short_greetings_and_empty_lists_offer_nobody()
    {
        Assert.Null(GetFriend());
        UpdateFriends(Parse("""[{"user_code":"a","salutation":"やあ"},{"user_code":"b","salutation":"やあ\n"},{"user_code":"c"}]"""));
        Assert.Null(GetFriend());
    }

    [Theory]
    [InlineData(-2, true)]
    [InlineData(-30, false)]
    public void Praise_counts_until_midnight(int hours, bool isSent)
    {
        // The stored midnight lies 400 days back. Asking moves it on by whole days to the next
        // one, an hour from now, so the current day began 23 hours ago: 2 hours back is inside it,
        // 30 are not.
        next_midnight = Clock.UtcNow.AddHours(1).AddDays(-400);
        double sent = (Clock.UtcNow.AddHours(hours) - unix_epoch).TotalMilliseconds;
        UpdateFriends(Json.Array(new Json { ["user_code"] = "a", ["sendlike_date"] = sent }));
        Assert.Equal((isSent, false), (IsSendGoodYet("a"), IsSendGoodYet("nobody")));
        Assert.Equal(Clock.UtcNow.AddHours(1), next_midnight);
    }
}

/*
 * Amends screens with the player's bonds and carries out the requests that change them. A bond is
 * Stranger, Asked (the player has sent a request), Asking (the other one has) or Friend.
 * Operations that change one hand ChangeBond a rule that turns the present bond into the next or
 * throws a Refusal; ChangeBond does the shared checks and the writing. Lists come from Listing,
 * which reads the account anew.
 */
namespace GlassTide.Server;

/// <summary>Friend lists and friend requests.</summary>
static class Friends
{
    [Amends("friendlist")]
    [Amends("mainmenu")]
    static void AmendFriends(Json asked, Json reply) => reply.With(Listing(Bond.Friend));

    [Amends("playerdetail")]
    static void AmendFriendCount(Json asked, Json reply) => reply["friend_status"] = new People(Account.Read()).FriendStatus();

    [Amends("mainmenu")]
    static void AmendRequestCount(Json asked, Json reply) => reply["friendrequest_num"] = new People(Account.Read()).With(Bond.Asking).Count;

    [Amends("support_select")]
    static void AmendSupports(Json asked, Json reply) => reply["support"] = new People(Account.Read()).Supports();

    [Operation("friend/get_recv_request")]
    static Json Received(Json request) => Listing(Bond.Asking);

    [Operation("friend/get_send_request")]
    static Json Sent(Json request) => Listing(Bond.Asked);

    /// <summary>
    /// Code folds full-width characters and upper-cases them, so "ａｂ１" is looked up as "AB1". A
    /// code that nobody has is not refused: the list stays empty.
    /// </summary>
    [Operation("friend/search")]
    static Json Search(Json request)
    {
        var people = new People(Account.Read());
        var found = Json.Array();
        // The search screen reads this one as a boolean.
        if (people.FindByCode(request.Code("friend_code")) is { } person)
            found.Add(person.With(new() { ["is_friend"] = person.GetLong("is_friend") == 1 }));
        return new() { ["friends"] = found, ["friend_status"] = people.FriendStatus() };
    }

    [Operation("friend/send_request")]
    static Json Send(Json request)
    {
        Refusal.If(request.GetLong("friend_uid") == Account.Read().Player.GetLong("user_id"), Status.Oneself, "that is the player");
        return ChangeBond(request, bond => bond switch
        {
            // Who has agreed since the profile was opened, is one already.
            Bond.Asking or Bond.Friend => Bond.Friend,
            _ => Bond.Asked,
        });
    }

    /// <summary>
    /// This works while the request is open. Once the other one is a friend, the refusal says so,
    /// and ending that bond takes Dissolve.
    /// </summary>
    [Operation("friend/recall_request")]
    static Json Recall(Json request) =>
        ChangeBond(request, bond => bond == Bond.Asked ? Bond.Stranger : throw (bond == Bond.Friend ? AlreadyFriends() : NoRequest()));

    [Operation("friend/accept_request")]
    static Json Accept(Json request)
    {
        ChangeBond(request, bond => bond == Bond.Asking ? Bond.Friend : throw (bond == Bond.Friend ? AlreadyFriends() : NoRequest()));
        // Read after the change, so the new friend is in the list. A refusal leaves the method
        // before this.
        return Listing(Bond.Friend);
    }

    [Operation("friend/reject_request")]
    static Json Reject(Json request) => ChangeBond(request, bond => bond == Bond.Asking ? Bond.Stranger : throw NoRequest());

    [Operation("friend/dissolve")]
    static Json Dissolve(Json request) =>
        ChangeBond(request, bond => bond == Bond.Friend ? Bond.Stranger : throw new Refusal(Status.NoSuchFriend, "that is no friend"));

    /// <summary>The friends are people of the game, who have no box that it could arrive in. Only its time is kept.</summary>
    [Operation("extra/goodjob")]
    static Json Praise(Json request) => Account.Change(account =>
    {
        var people = new People(account);
        long id = request.GetLong("user_id");
        Refusal.If(people.BondWith(id) != Bond.Friend, Status.NoSuchPlayer, $"{id} is no friend of the player's");
        people.Praise(id);
    });

    /// <summary>Adds to a battle's result who has fought along, and what the thanks bring. A stranger may be asked to be friends.</summary>
    public static Json Thank(Account account, long id, Json reply)
    {
        var people = new People(account);
        // An id that finds nobody leaves the reply as it was, without rewards or "support".
        if (people.Find(id) is not { } support)
            return reply;
        var bond = people.BondWith(id);
        // An open request in either direction still brings the stranger's rewards, although
        // send_request below is then 0: it is 1 for a Stranger alone.
        string thanks = bond == Bond.Friend ? "friend_rewards" : "stranger_rewards";
        foreach (var reward in Rewards.GrantPoints(account, Shipped.Row("modes", "support").List(thanks)))
            reply.ChildList("rewards").Add(reward);
        reply["support"] = support.With(new() { ["send_request"] = bond == Bond.Stranger ? 1 : 0 });
        return reply;
    }

    static Json Listing(Bond bond)
    {
        var people = new People(Account.Read());
        return new() { ["friends"] = people.With(bond).ToJson(), ["friend_status"] = people.FriendStatus() };
    }

    /// <summary>The reply's "is_friend" tells a screen what has come of a request.</summary>
    static Json ChangeBond(Json request, Func<Bond, Bond> next) => Account.Change(account =>
    {
        var people = new People(account);
        long id = request.GetLong("friend_uid");
        Refusal.If(!People.Exists(id), Status.NoSuchFriend, $"there is nobody with the id {id}");
        var before = people.BondWith(id);
        // The rule may throw, and does so before the bond is written. It also runs before the test
        // for a full list, so a missing request is reported as that even when the list is full.
        var after = next(before);
        var status = people.FriendStatus();
        bool isFull = status.GetLong("friends_count") >= status.GetLong("max_friends");
        // A full list bars new requests and new friends but not the ways out, as recalling,
        // rejecting and dissolving lead to Stranger. Sending a request twice leaves Asked as it is
        // and passes too.
        Refusal.If(isFull && after is Bond.Asked or Bond.Friend && after != before, Status.TooManyFriends, "the friend list is full");
        if (after != before)
            people.SetBond(id, after);
        // The status is asked for again, because the one above was taken before the change.
        return new Json { ["friend_status"] = people.FriendStatus(), ["is_friend"] = after == Bond.Friend ? 1 : 0 };
    });

    static Refusal AlreadyFriends() => new(Status.AlreadyFriends, "they are friends already");

    static Refusal NoRequest() => new(Status.NoSuchFriendRequest, "there is no such request");
}

namespace GlassTide.Server;

/// <summary>How somebody stands with the player. Asking: they have asked. Asked: the player has.</summary>
enum Bond { Stranger, Asking, Asked, Friend }

/// <summary>The islanders and the pupils, as one player knows them. State, by user id: {bond, since, praised}.</summary>
sealed class People(Account account)
{
    /// <summary>Everybody was last seen at the morning's roll call.</summary>
    const int RollCallHour = 8;

    const int PupilsAsSupports = 3;

    public static IReadOnlyList<Json> Pupils => Shipped.Rows("pupils", "pupil");

    static IReadOnlyList<Json> Islanders => Shipped.File("support_select").List("support");

    static IEnumerable<Json> Everybody => Islanders.Concat(Pupils.Select(pupil => pupil["person"]!));

    public static long IdOf(Json person) => person.GetLong("user_id");

    public static Json? Pupil(long id) => Pupils.FirstOrDefault(pupil => pupil.GetLong("id") == id);

    public static bool Exists(long id) => Everybody.Any(person => IdOf(person) == id);

    /// <summary>The pupils, those first whose duel points are nearest.</summary>
    public static IEnumerable<Json> PupilsNear(long points) => Pupils.OrderBy(pupil => Math.Abs(pupil["person"]!.GetLong("rank_point") - points));

    /// <summary>Somebody as lists show them; null for nobody.</summary>
    public Json? Find(long id) => Everybody.Where(person => IdOf(person) == id).Select(Listed).FirstOrDefault();

    public Json? FindByCode(string code) => Everybody.Where(person => person.GetText("user_code") == code).Select(Listed).FirstOrDefault();

    public List<Json> With(Bond bond) => [.. Everybody.Where(person => BondWith(IdOf(person)) == bond).Select(Listed)];

    /// <summary>All friends, those first who are not in the deck already; the other islanders, and some pupils of about the player's strength.</summary>
    public Json Supports()
    {
        var deck = account.Hand.Deck.List("charas").Select(member => member.GetText("mst_chara_id")).ToHashSet();
        var friends = With(Bond.Friend).OrderBy(friend => deck.Contains(friend.GetText("mst_chara_id")));
        var known = friends.Concat(Islanders.Select(Listed)).DistinctBy(IdOf).ToList();
        var others = PupilsNear(Duels.Points(account)).Select(pupil => pupil["person"]!).ExceptBy(known.Select(IdOf), IdOf);
        return known.Concat(others.Take(PupilsAsSupports).Select(Listed)).ToJson();
    }

    /// <summary>The player, with the leader of the chosen deck.</summary>
    public Json Myself()
    {
        var (player, deck) = (account.Player, account.Hand.Deck);
        var leader = EndPoints.pick_deck_chara(deck.GetText("leader"), deck["charas"]) ?? account.Hand.Characters[0];
        var person = leader.Copy();
        foreach (string key in (string[])["user_id", "user_code", "nickname", "salutation", "rank_point"])
            person[key] = player[key];
        return person.With(new() { ["user_exp"] = player["exp"], ["last_login"] = Dates.Text(Dates.Now), ["is_friend"] = 0 });
    }

    public Bond BondWith(long id)
    {
        var state = account.Topic("friends").GetObject($"{id}");
        if (!Enum.TryParse(state?.GetText("bond"), out Bond bond))
            return Islanders.Any(person => IdOf(person) == id && person.GetLong("is_friend") == 1) ? Bond.Friend
                : Pupil(id)?.GetBool("asking") == true ? Bond.Asking : Bond.Stranger;
        long answerTime = Shipped.Row("modes", "friends").GetLong("answer_seconds") * Dates.Second;
        return bond == Bond.Asked && Dates.Left(state!.GetLong("since") + answerTime, answerTime) == 0 ? Bond.Friend : bond;
    }

    public void SetBond(long id, Bond bond) => account.Topic("friends").Child($"{id}").With(new() { ["bond"] = bond.ToString(), ["since"] = Dates.Now });

    public void Praise(long id) => account.Topic("friends").Child($"{id}")["praised"] = Dates.Now;

    public Json FriendStatus() => (Shipped.File("get_friends").GetObject("friend_status")?.Copy() ?? new())
        .With(new() { ["friends_count"] = With(Bond.Friend).Count, ["recv_request_count"] = With(Bond.Asking).Count });

    Json Listed(Json shipped)
    {
        var person = shipped.Copy();
        person["is_friend"] = BondWith(IdOf(person)) == Bond.Friend ? 1 : 0;
        person["last_login"] = Dates.Text(Dates.Latest(RollCallHour));
        if (account.Topic("friends")[$"{IdOf(person)}"]?["praised"] is { } time)
            person["sendlike_date"] = time;
        return person;
    }
}

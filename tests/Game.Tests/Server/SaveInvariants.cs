/*
 * Asserts that the player's state is sound and fails the running test where it is not. The card
 * and item checks read the stored state themselves, while friends and experience are judged from
 * server replies handed in. The static checks need nothing from earlier calls. The instance
 * remembers the highest value met under each name, so one object has to serve a whole run for a
 * fall to be noticed, and two different things must not share a name.
 */
using static GlassTide.Tests.LocalTest;
using static GlassTide.Tests.ServerTest;

namespace GlassTide.Tests;

/// <summary>What must hold of the player's state whatever was done to it: checked by the server's random walks and by the monkey.</summary>
sealed class SaveInvariants
{
    /// <summary>
    /// Fields that a worn copy must repeat from its card; CheckCards compares them as text, in this
    /// order.
    /// </summary>
    public static readonly string[] Growth = ["mst_persona_id", "persona_exp", "persona_spd_exp", "persona_skill_exp", "persona_max_level"];

    /// <summary>
    /// A name not met yet counts as 0, so a first value only has to be zero or more.
    /// </summary>
    readonly Dictionary<string, long> highest = [];

    /// <summary>Ids are unique, levels are within their caps, and every worn copy equals its card.</summary>
    public static void CheckCards()
    {
        var save = LocalSave.Read();
        var owned = save["edit_start"]!;
        // ToDictionary throws on a repeated key, so building these two lookups is itself the check
        // that ids in hand are unique.
        var cards = owned["personas"]!.Items.ToDictionary(card => card.GetText("persona_id"));
        var subs = owned["subpersonas"]!.Items.ToDictionary(sub => sub.GetLong("user_subpersona_id"));
        Assert.Distinct(Stored.Select(card => card.GetText("persona_id")));
        Assert.Equal(3, owned["point_personas"]!.Count);
        foreach (var card in cards.Values)
        {
            var priced = TeamInfo.MemberCards.ReadJson(card);
            Assert.True(SaveEntries.NumberOf(card) > 0);
            // One call checks both ends: the level may not pass the card's maximum, nor the
            // maximum its cap. With m_lvMax 50 and two limit breaks the cap is 70.
            Assert.InRange(priced.MaxLevel, priced.Level, priced.m_pi!.m_lvMax + 10 * priced.m_pi.m_limitbreak);
            Assert.InRange(ParamWatcher.GetPersonaSpeedLvInExp(priced.SpedExp, 1), 1, priced.m_pi.m_spdMax);
        }

        Json[] decks = [owned["deck"]!, save["mainmenu"]!["homedeck"]!, .. owned["decks"]!.Items];
        var wearers = decks.SelectMany(deck => deck["charas"]!.Items).Concat(owned["charas"]!.Items).ToList();
        // Boosters are copies of cards too, so they are held to the same rule as their wearers; a
        // wearer without any adds nothing.
        foreach (var copy in wearers.Concat(wearers.SelectMany(wearer => wearer["boosters"]?.Items ?? [])))
        {
            // The lookup throws if the card is not in hand, so a card that is still worn cannot
            // have gone to the depot.
            var card = cards[copy.GetText("persona_id")];
            Assert.Equal(Listed(Json.Array(card), Growth), Listed(Json.Array(copy), Growth));
            // The level may stand in two places; either may be missing, but one that is there must
            // match the card.
            Assert.All([copy["tokusei_lv"], copy["tokusei"]?["tokusei_lv"]], level => Assert.True(level == null || level.Long == card.GetLong("tokusei_lv")));
        }
        // Slots sit on the cards as well as on the wearers, and each must name a subpersona in
        // hand.
        foreach (var slot in wearers.Concat(cards.Values).SelectMany(carrier => carrier["subpersona_infos"]?.Items ?? []))
            Assert.Equal(Listed(Json.Array(subs[slot.GetLong("user_subpersona_id")]), "level", "max_level"), Listed(Json.Array(slot), "level", "max_level"));
    }

    /// <summary>
    /// Zero is within the range, so an entry may stay listed after its last piece is spent.
    /// </summary>
    public static void CheckItems() =>
        Assert.All(Me["items"]!.Items, item => Assert.InRange(item.GetLong("count"), 0, ParamWatcher.mst_item_array[item.GetText("mst_item_id")]!.max_num));

    /// <summary>The two lists of people, the supports and the counts of home agree.</summary>
    public static void CheckFriends(Json home, Json friendList, Json requestList, Json supportList)
    {
        var friends = friendList["friends"]!.Items.Select(IdOf).ToList();
        var asking = requestList["friends"]!.Items.Select(IdOf).ToList();
        var supports = supportList["support"]!.Items;
        Assert.Empty(friends.Intersect(asking));
        // Both sides are sorted, so the lists may differ in order but not in members.
        Assert.Equal(friends.Order(), supports.Where(person => person.GetLong("is_friend") == 1).Select(IdOf).Order());
        Assert.Distinct(supports.Select(person => person.GetText("user_code")));
        // The text compared is, for example, "3 2" for three friends and two requests.
        Assert.Equal($"{friends.Count} {asking.Count}", Listed(Json.Array(home["friend_status"]), "friends_count", "recv_request_count"));
        Assert.Equal(asking.Count, home.GetLong("friendrequest_num"));

        static long IdOf(Json person) => person.GetLong("user_id");
    }

    /// <summary>A character's experience is the same in all its entries, and never falls.</summary>
    public void CheckExperience(Json home)
    {
        var members = home["decks"]!.Items.Append(home["deck"]!).Append(home["homedeck"]!).SelectMany(deck => deck["charas"]!.Items);
        // Single fails as soon as two entries disagree: 100 and 100 leave one distinct value, 100
        // and 120 leave two.
        foreach (var entries in members.Concat(home["charas"]!.Items).GroupBy(entry => entry.GetText("mst_chara_id")))
            NeverFalls(entries.Key, Assert.Single(entries.Select(entry => entry.GetLong("chara_exp")).Distinct()));
    }

    public void NeverFalls(string what, long value)
    {
        // An equal value passes; the new one is stored only after this check, so the entry always
        // holds the highest.
        Assert.True(value >= highest.GetValueOrDefault(what), $"{what} has fallen");
        highest[what] = value;
    }
}

/*
 * Checks the team entries, one for each pair of character and deck, and the deck number, searches
 * and rankings that rest on them. Build makes the entries from the reply, with the normal decks
 * first and the tour decks after them; the list runs through all decks of one character before the
 * next. An entry knows the card placed in its deck and the character's own card, both as ID and as
 * place in the card list, where -1 means none found. Told prints entries as lines so that a whole
 * list can be compared at once.
 */
namespace GlassTide.Tests;

public class TeamMemberTests : TeamTest
{
    [Fact]
    public void Every_character_has_an_entry_for_every_deck()
    {
        Build();
        // Three normal decks and one tour deck make 4, and five characters in each make 20
        // entries.
        Assert.Equal((3, 1, 4, 20), (TeamInfo.s_DeckMaxCount, TeamInfo.s_tourDeckMaxCount, Team.DeckCount, Team.m_TeamMembers.Count));
        // The level belongs to the entry: mio has 1 in the decks that place her and 2 elsewhere.
        // In deck 2 the placed card is not owned, so its ID stays while its index is -1. Deck 3 is
        // the tour deck, with type 1.
        Assert.Equal(
            """
            mio deck0 last0 slot0 type0 lv1 card 11@1 own 10@0
            mio deck1 last0 slot-1 type0 lv2 card @-1 own 10@0
            mio deck2 last2 slot1 type0 lv1 card gone@-1 own 10@0
            mio deck3 last2 slot-1 type1 lv2 card @-1 own 10@0
            ren deck0 last0 slot4 type0 lv1 card 12@2 own 12@2
            ren deck1 last1 slot-1 type0 lv3 card @-1 own 12@2
            ren deck2 last1 slot-1 type0 lv3 card @-1 own 12@2
            ren deck3 last1 slot-1 type1 lv3 card @-1 own 12@2
            yui deck0 last-2 slot-1 type0 lv1 card @-1 own 13@3 locked
            yui deck1 last1 slot5 type0 lv1 card 13@3 own 13@3 locked
            """, Told(Team.m_TeamMembers.Take(10)));
        var mio = Team.m_TeamMembers[0];
        Assert.Equal((3, 9, 1, 90, 1), (mio.Dere, mio.DereMax, mio.NoOfList, mio.Exp, mio.DeckNoServer));
        Assert.Equal(["13"], Team.m_homeDeckCardsList);
        // With four decks each, ren's deck 2 lies at 1 * 4 + 2 = 6, and the search text 1_2 holds
        // the same two numbers.
        Assert.Same(Team.m_TeamMembers[6], Team.GetTeamMembersItem("ren", 2));
        Assert.Same(Team.m_TeamMembers[6], Team.GetTeamMembersItemBySearchStr("1_2"));
        Assert.Null(Team.GetTeamMembersItem("ren", 4));
    }

    [Fact]
    public void The_home_deck_stands_alone()
    {
        // Only the home deck is built, so each character has a single entry; skipping mio leaves
        // ren, who is not placed, and yui, who is.
        Build(isHome: true);
        Assert.Equal((1, 0, 1, 0), (TeamInfo.s_DeckMaxCount, TeamInfo.s_tourDeckMaxCount, Team.DeckCount, Team.DeckNo));
        Assert.Equal("""
            ren deck0 last-2 slot-1 type-1 lv3 card @-1 own 12@2
            yui deck0 last0 slot2 type-1 lv1 card 13@3 own 13@3
            """, Told(Team.m_TeamMembers.Skip(1).Take(2)));
    }

    /// <summary>
    /// Nine characters make two tours though three are allowed, and four make none. With twenty the
    /// allowed number is the limit, and a negative one gives none.
    /// </summary>
    [Theory]
    [InlineData(9, 3, 2)]
    [InlineData(4, 3, 0)]
    [InlineData(0, 3, 0)]
    [InlineData(20, 3, 3)]
    [InlineData(20, -1, 0)]
    public void Tours_need_enough_characters(int characters, int allowed, int tours)
    {
        // Set before Build, since the number of tour decks is worked out there.
        ParamWatcher.settings["tour_deck_count"] = allowed;
        string charas = string.Join(',', Enumerable.Range(0, characters).Select(i => $$"""{"mst_chara_id":"c{{i}}","persona_id":"p"}"""));
        Build($$"""{"charas":[{{charas}}],"decks":[{}]}""");
        Assert.Equal(tours, TeamInfo.s_tourDeckMaxCount);
        // The reply has one normal deck, so every index above 0 is a tour deck. It owns no cards,
        // which is why no own card is found.
        Assert.All(Team.m_TeamMembers.Where(member => member.DeckIndex > 0),
            member => Assert.Equal((1, -1, null), (member.Type, member.SelectNo, member.defID)));
    }

    /// <summary>
    /// With -1 nothing is chosen yet: the reply's selected deck 1 is shown, or deck 3, the first
    /// tour deck, on a tour. A normal deck gives way to 3 on a tour, but a chosen 3 stays even
    /// outside one.
    /// </summary>
    [Theory]
    [InlineData(-1, false, 1)]
    [InlineData(-1, true, 3)]
    [InlineData(2, false, 2)]
    [InlineData(0, true, 3)]
    [InlineData(2, true, 3)]
    [InlineData(3, true, 3)]
    [InlineData(3, false, 3)]
    public void The_shown_deck_is_the_selected_one_until_another_is_chosen(int chosen, bool isTour, int shown)
    {
        Build();
        Team.DeckNo = chosen;
        Run(Team._init_DeckNo(isTour, false));
        Assert.Equal(shown, Team.DeckNo);
    }

    [Fact]
    public void The_last_of_several_selected_decks_counts()
    {
        // The selected tour deck at index 2 is passed over, so the last normal one, 1, wins.
        Build("""{"decks":[{"is_selected":1},{"is_selected":1},{"deck_type":1,"is_selected":1},{}]}""");
        Assert.Equal(1, Team.DeckNo);
    }

    [Fact]
    public void A_card_is_found_where_it_is_placed_and_where_it_is_the_own_one()
    {
        Build();
        Assert.Equal(["0_0", "0_1", "0_2"], Team.GetTeamMembersItemByCardInstanceId("10").Select(member => member.searchStr));
        // The entry 1_0 comes twice because card 12 is both placed there and ren's own. The tour
        // entries 0_3 and 1_3 are not searched.
        Assert.Equal(["1_0", "1_0", "1_1", "1_2"], Team.GetTeamMembersItemByCardInstanceId("12").Select(member => member.searchStr));
    }

    [Fact]
    public void Decks_are_told_in_words()
    {
        Build();
        // Decks are counted from 1 in the text, so mio's 0 and 2 read 1 and 3. Yui is placed only
        // in the tour deck and is missing.
        Assert.Equal(new() { ["mio"] = "デッキ 1, 3", ["ren"] = "デッキ 1" }, Team.GetMembersSelectedDeckText());
    }

    [Fact]
    public void The_strongest_characters_come_first()
    {
        Build();
        // Card 10 now serves ren as a booster, so mio's best free card is 11 at place 1.
        BoosterDeck.SetData("""{"charas":[{"mst_chara_id":"ren","boosters":[{"persona_id":"10","position":"hp1"}]}]}""");
        Team.SortTopMembers();
        // Levels 2, 3, 1, 1, 1 and cards up to 60, 50, 50, none, none; those two are in no table, too.
        Assert.Equal(["mio 6298 @1", "ren 5397 @2", "yui 5196 @3", "sen 200 @-1", "kai 200 @-1"],
            Team.membersList.Select(member => $"{member.pname} {member.level} @{member.cindex}"));
        Assert.Equal("yui", Team.m_TeamMembers[Team.membersList[2].index].ID);

        BoosterDeck.ClearData();
        Assert.Equal(0, Team.GetTopCardItem("mio")); // the same highest level, more experience
        // A marked card is passed over, so 11 follows. The method returns the place and also sets
        // topItem; for an unknown character it returns -1 and leaves topItem as it was.
        Card("10").PowerUpIndex = -3;
        Assert.Equal((1, "11"), (Team.GetTopCardItem("mio"), Team.topItem!.ID));
        Assert.Equal((-1, "11"), (Team.GetTopCardItem("who"), Team.topItem.ID));
    }

    /// <summary>
    /// Reads the first card of every entry, so an entry without a placed card must still hold a
    /// blank one.
    /// </summary>
    static string Told(IEnumerable<TeamInfo.TeamMembers> members) => string.Join('\n', members.Select(member =>
        $"{member.ID} deck{member.DeckIndex} last{member.DeckNo} slot{member.SelectNo} type{member.Type} lv{member.Level} "
        + $"card {member.MemberCards[0].ID}@{member.MemberCards[0].index} own {member.defID}@{member.defIndex}"
        + (member.isTourLock ? " locked" : "")));
}

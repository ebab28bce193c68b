/*
 * Checks how a server reply becomes the team's card list and how that list is renewed, counted,
 * chosen from and dropped. A test first calls the inherited Build, which fills Team, then finds
 * cards through Card by their ID and compares fields or counters. Personas, point cards and sub
 * cards share one list, so places in it matter as much as IDs. Team, its counters and
 * TeamInfo.jsontext carry over from call to call, which is why several tests run a second step on
 * the state that the first one left.
 */
namespace GlassTide.Tests;

public class OwnedCardTests : TeamTest
{
    [Fact]
    public void A_reply_becomes_one_list_of_all_cards()
    {
        Build();
        // Each line tells one card, in list order: four personas, the point card, then the sub
        // cards. A sub card with a number gets the ID _sub_ plus that number; one without keeps
        // its master ID and shows -1. Only cards with a list of subs print the subs part.
        Assert.Equal(
            """
            10 mio1/mio lv2/60 spd3 skl1 pow209 pt-1 locked 03-31 11:00 subs7,99
            11 mio1/mio lv1/60 spd1 skl1 pow200 pt-1 04-01 00:00
            12 ren1/ren lv1/50 spd1 skl1 pow0 pt-1 04-01 00:00
            13 yui1/yui lv1/50 spd1 skl1 pow0 pt-1 04-01 00:00
            20 points/ lv1/0 spd1 skl1 pow0 pt70 01-01 00:00
            _sub_7 sub1/ lv4/9 spd1 skl1 pow0 pt-1 04-01 00:00 subs7
            _sub_8 sub1/ lv1/0 spd1 skl1 pow0 pt-1 04-01 00:00 subs8
            sub2 sub2/ lv1/0 spd1 skl1 pow0 pt-1 04-01 00:00 subs-1
            """,
            string.Join('\n', Team.m_MemberCardList.Select(card =>
                $"{card.ID} {card.name}/{card.charaname} lv{card.Level}/{card.MaxLevel} spd{card.Speed} skl{card.Skil} pow{card.Power} "
                + $"pt{card.Point}" + (card is { isLock: true, isLockOrg: true } ? " locked" : "") + $" {card.create_date:MM-dd HH:mm}"
                + (card.scs == null ? "" : " subs" + string.Join(',', card.scs.Select(sub => sub.m_user_subpersona_id))))));
        Assert.All(Team.m_MemberCardList, card => Assert.Same(card, Team.GetCardItem(card.No)));
        // Places 0 to 3 hold the personas and 4 the point card, so the three sub cards begin at 5.
        Assert.Equal([5, 6, 7], Team.m_SubCardListIndex.Values);
        Assert.Equal((2, 1, 0), (Card("10").charaLv, Card("13").charaLv, Card("20").charaLv));
        Assert.Equal(new(2, new(3, 0), new(0, 1)), Card("10").ti);
        // Counters go by master ID: cards 10 and 11 are both mio1, hence 2, and _sub_7 and _sub_8
        // are both sub1. The use counter goes by the single card instead, and _sub_7 sits on card
        // 10 only.
        Assert.Equal((2, 1, 2), (Team.getCardCounter(Card("11")), Team.subPersonasUseCounter["_sub_7"], Team.subPersonasCounter["sub1"]));
        Assert.False(Team.subPersonasCounter.ContainsKey("sub2"), "a sub card without a number was counted");
    }

    [Fact]
    public void Cards_are_built_once_until_they_are_dropped()
    {
        Build();
        // False tells that the cards are there already. The shorter text set next would leave one
        // card if _init_personas built again, so the count of 8 shows that it returned without
        // work.
        Assert.False(Team.TeamInfoInit());
        TeamInfo.jsontext = """{"personas":[{"persona_id":"1","mst_persona_id":"mio1"}]}""";
        Run(Team._init_personas());
        Assert.Equal(8, Team.m_MemberCardList.Count);
        // Dropping empties both lists, puts the deck number back to -1 and forgets the reply; only
        // then does TeamInfoInit answer true again.
        Team.TeamInfoDelete();
        Assert.Equal((0, 0, -1, null), (Team.m_MemberCardList.Count, Team.m_TeamMembers.Count, Team.DeckNo, TeamInfo.jsontext));
        Assert.True(Team.TeamInfoInit());
    }

    /// <summary>
    /// The later rows put numbers, objects and nulls where lists of objects belong, then use IDs
    /// that no master table holds.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("no reply")]
    [InlineData("""{"personas":5,"charas":{},"subpersonas":[1,null,[]],"decks":[7],"homedeck":[]}""")]
    [InlineData("""{"personas":[{"mst_persona_id":"unknown"}],"charas":[{"mst_chara_id":"who"},{}],"decks":[{"charas":[{}]}]}""")]
    public void Odd_replies_raise_no_error(string reply)
    {
        Build(reply);
        Build(reply, isHome: true);
        Team.SortTopMembers();
        // Every card that was built in spite of the reply is chosen, so the price methods also run
        // over half-filled cards.
        Choose([.. Team.m_MemberCardList.Select(card => card.ID)]);
        Assert.Equal(0, Team.GetPriceSell() + Team.GetPriceExchage() + Team.GetPriceCompoiste() + Team.GetPriceExchageSub());
    }

    /// <summary>
    /// A later entry replaces the earlier one but keeps its place: card 1 turns from ren1 into mio1
    /// and still comes first. The replaced entry leaves the counter as well, so ren1 counts 1 and
    /// not 2. The two sub cards have no number, so their shared master ID makes them one card.
    /// Character experience of 100 gives the one remaining member level 2.
    /// </summary>
    [Fact]
    public void Of_two_entries_with_one_id_the_last_counts()
    {
        Build("""
            {"charas":[{"mst_chara_id":"mio"},{"mst_chara_id":"mio","chara_exp":100}],"decks":[{}],
             "personas":[{"persona_id":"1","mst_persona_id":"ren1"},{"persona_id":"2","mst_persona_id":"ren1"},
               {"persona_id":"1","mst_persona_id":"mio1"}],
             "subpersonas":[{"mst_subpersona_id":"sub1","level":1},{"mst_subpersona_id":"sub1","level":2}]}
            """);
        Assert.Equal(["1 mio1 1", "2 ren1 1", "sub1 sub1 2"], Team.m_MemberCardList.Select(card => $"{card.ID} {card.name} {card.Level}"));
        Assert.Equal((1, 2), (Team.getCardCounter(Card("2")), Assert.Single(Team.m_TeamMembers).Level));
    }

    /// <summary>
    /// The reply names the base card 10, the spent card 20 and an unknown card. Lock and subs are
    /// not in the reply and must survive the renewal, while 250 experience lifts the base card to
    /// level 3.
    /// </summary>
    [Fact]
    public void A_composition_renews_the_base_card_and_empties_the_spent_one()
    {
        Build();
        Run(Team._reinit_persona(Json.Parse("""
            {"personas":[{"persona_id":"10","mst_persona_id":"mio1","persona_exp":250,"persona_max_level":70,"tokusei_lv":3},
               {"persona_id":"new","mst_persona_id":"mio1"}],
             "point_personas":[{"persona_id":"20","mst_persona_id":"points","point_persona_exp":5}]}
            """)!, "10", "20"));
        var (card, point) = (Card("10"), Card("20"));
        Assert.Equal((3, 70, 220, true, true, 2), (card.Level, card.MaxLevel, card.Power, card.isRenew, card.isLock, card.scs!.Count));
        Assert.Equal(new(3, new(3, 0), new(0, 1)), card.ti); // the limits stay
        Assert.Equal((0, 5, true), (point.Level, point.Point, point.isRenew));
        // After the renewal mio1 counts 1, although cards 10 and 11 are both mio1 and counted 2
        // after the build, and ren1 counts 0. Code that runs after a composition cannot take this
        // counter for the number of owned cards.
        Assert.Equal((1, 0), (Team.getCardCounter(card), Team.getCardCounter(Card("12"))));

        // The reply tells the number 8 while the caller passes _sub_8, so the prefix has to be
        // added before the two can match. No card is spent here, hence null. The level must reach
        // both the card and its first sub entry.
        Run(Team._reinit_persona(Json.Parse("""
            {"subpersonas":[{"mst_subpersona_id":"sub1","user_subpersona_id":8,"level":2,"max_level":3}]}
            """)!, "_sub_8", null));
        var sub = Card("_sub_8");
        Assert.Equal((2, 3, 2, true), (sub.Level, sub.MaxLevel, sub.scs![0].m_level, sub.isSUB));
    }

    [Fact]
    public void A_card_that_is_found_by_its_id_stays_what_it_is_and_keeps_limits_that_nobody_knows()
    {
        Build();
        var card = Card("10");
        var limits = card.ti;
        // The ID exists, so its card is changed in place: isSUB stays false though true is passed,
        // while lock and renew flags are taken over. The pairs of -1 mean unknown and leave the
        // old pairs alone, so only Lv moves to 9.
        Team.SetCardValues("10", null, isSUB: true, 1, 2, 3, 70, 4, 5, 6, 7, new(9, new(-1, -1), new(-1, -1)), null,
            isLock: false, isRenew: true);
        Assert.Equal((false, 1, 70, 4, 7, false, true), (card.isSUB, card.Exp, card.MaxLevel, card.Level, card.Skil, card.isLock,
            card.isRenew));
        Assert.Equal(limits with { Lv = 9 }, card.ti);
    }

    [Fact]
    public void Marks_of_screens_stay_when_the_choice_is_dropped()
    {
        Build();
        Choose("10", "11");
        // Negative marks other than -1 belong to screens. ClearNormalSelect puts the chosen cards
        // 10 and 11 back to -1 and must pass over the -2.
        Card("12").PowerUpIndex = -2;
        Team.ClearNormalSelect();
        Assert.Equal([-1, -1, -2], Team.m_MemberCardList.Take(3).Select(card => card.PowerUpIndex));
        Team.cardCounterDown(Card("12"));
        // The only ren1 card is already counted down, so the second call shows that the counter
        // stops at 0.
        Team.cardCounterDown(Card("12"));
        Assert.Equal(0, Team.getCardCounter(Card("12")));
    }

    /// <summary>
    /// The first row meets all conditions at their lowest values, and each other row misses one: a
    /// maximum of 60 instead of 70, a level below the maximum, speed experience of 249, skill
    /// experience of 899.
    /// </summary>
    [Theory]
    [InlineData(70, 70, 250, 900, true)]
    [InlineData(60, 60, 250, 900, false)]
    [InlineData(70, 69, 250, 900, false)]
    [InlineData(70, 70, 249, 900, false)]
    [InlineData(70, 70, 250, 899, false)]
    public void A_card_is_complete_when_nothing_is_left_to_gain(int max, int level, int speed, int skill, bool isComplete)
    {
        Build();
        var card = Card("10");
        (card.MaxLevel, card.Level, card.SpedExp, card.SkilExp) = (max, level, speed, skill);
        Assert.Equal(isComplete, card.IsPowUpMaxAll());
    }

    [Fact]
    public void Five_hundred_cards_are_built_within_a_frame()
    {
        var reply = Json.Parse(Reply)!;
        var personas = reply.GetArray("personas")!;
        // The IDs 100 to 599 differ from each other and from those of the reply, so no card
        // replaces another and all 500 are really built.
        for (int i = 100; i < 600; i++)
            personas.Add(new Json
            {
                ["persona_id"] = $"{i}", ["mst_persona_id"] = "mio1", ["mst_chara_id"] = "mio", ["create_date"] = "2026-03-31 20:00:00",
            });
        // The text is made before the measuring starts, so only Build counts against the limit.
        string text = reply.ToText();
        RealTime.Within(16, () => Build(text));
    }
}

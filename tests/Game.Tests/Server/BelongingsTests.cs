/*
 * Runs the local Service through single cases on cards, items, presents, exchanges and talks, and
 * checks the reply, the refusal status or the saved account. Get takes a call that has to succeed
 * and AssertRefused one that has to fail with the given status. The steps of a test build on each
 * other, since successful calls change the same save. Where play would take too long to reach a
 * state, the test writes counts, player values or server state directly before it calls the
 * Service.
 */
namespace GlassTide.Tests;

/// <summary>The rules about cards and items that a random walk seldom meets.</summary>
public sealed class BelongingsTests : ServerTest
{
    /// <summary>The first save's card with a trait, which nobody wears.</summary>
    const string Spare = "9";

    [Fact]
    public void A_strengthened_card_fights_stronger()
    {
        var arg = LocalDeckTests.Decks((1, "nagi", Spare));
        Get(Service.decksave(arg, 0));
        // Fought once before the growth, so that the second battle below shows whether the deck
        // carries the card's new values and not those of the first fight.
        Get(Service.battle("q1_1", -1, "nagi"));
        Get(Service.cardcombine(Spare, [Give("mt_mirror", "a0"), Give("ps_nagi03", "a1"), Give("mt_sand", "a2")]));
        // The spread runs the four requests in order, one growth each. The fourth goes from level
        // 4 straight to 6, so a maintainer must not expect one level per call.
        long[] traitLevels = [.. Enumerable.Range(0, 4).Select(_ => Get(Service.tokuseigrow(Spare))["deck"]!["tokusei"]!.GetLong("tokusei_lv"))];
        Assert.Equal([2, 3, 4, 6], traitLevels);

        var deck = QuestInfo.ReadJson(Get(Service.battle("q1_1", -1, "nagi")))!.deck!;
        Assert.Equal((70, 8400, 6), (deck.m_charas![0].m_cardMaxLv, deck.m_charas[0].m_cardExp, deck.m_tokusei!.m_tokusei_lv));
    }

    [Fact]
    public void Each_reason_has_its_status()
    {
        string sand = Give("mt_sand", "a0");
        // Locks a card, so that it can be refused below as material with a status of its own,
        // 4115.
        Get(Service.cardlock(["a"], [], false));
        // The same Spare serves in most of these rows, so a refusal has to leave it in the hand
        // unchanged; a card that was used up would bring another status further down.
        AssertRefused(4044, Service.cardcombine(Spare, [Spare]));
        AssertRefused(4046, Service.cardcombine(sand, [Spare]));
        AssertRefused(4046, Service.cardcombine("pt_exp", [Spare]));
        AssertRefused(4047, Service.cardcombine(Spare, ["1"]));
        AssertRefused(4115, Service.cardcombine(Spare, ["a"]));
        AssertRefused(4044, Service.pointexchange("pt_exp", [Spare]));
        AssertRefused(4046, Service.pointcombine("pt_spd", Spare, 8));
        AssertRefused(4028, Service.pointcombine("pt_exp", Spare, 50));
        AssertRefused(4046, Service.tokuseigrow("1"));
        AssertRefused(4043, Service.cardsell([], false));
        AssertRefused(4048, Service.cardsell(["1"], false));
        AssertRefused(4045, Service.cardexchange([sand]));
        AssertRefused(4094, Service.depotsave(0, 1, ["1"]));
        AssertRefused(4094, Service.depotload(2));
        AssertRefused(4035, Service.giftboxopen([99]));
        AssertRefused(4118, Service.privilegeopen("ex_ev_stamp_pr_nagi", 2));
        AssertRefused(4102, Service.gacha_sheet("g_memory", false));
        AssertRefused(4052, Service.event_community("c1_riku"));
        // Filled up last, because the sale is refused here only for the gold that it would add.
        SetCount("gold", 999_999_999);
        AssertRefused(4039, Service.cardsell([Spare], false));
    }

    [Fact]
    public void A_sub_card_grows_to_its_limit_and_past_it_with_a_twin()
    {
        SetCount("submedal_kai", 999);
        SetCount("flt_medal", 20);
        Get(Service.privilegeopen("ex_flt_medal_sp_kai01", 2));
        int[] twins = IdsOf("sp_kai01");
        // The card requests take a sub card as "_sub_" and its number, while subcardsave below
        // takes the bare number.
        var (grown, twin, other) = ($"_sub_{twins[0]}", $"_sub_{twins[1]}", $"_sub_{IdsOf("sp_kai02")[0]}");
        Get(Service.subcardsave("1",
            [new() { m_user_subpersona_id = twins[0], m_position = "ap1" }, new() { m_user_subpersona_id = twins[1], m_position = "ap2" }]));
        // From level 1 nine growths lead to level 10, the limit; the next one is refused until a
        // twin has raised the limit.
        for (int level = 2; level <= 10; level++)
            Get(Service.subcardgrow(grown));
        AssertRefused(4046, Service.subcardgrow(grown));
        // Only a card of the same kind raises the limit, and only once: the third twin is refused
        // although the card stands at 10 of 20.
        AssertRefused(4044, Service.subcardcombine(grown, other));
        Get(Service.subcardcombine(grown, twin));
        AssertRefused(4046, Service.subcardcombine(grown, $"_sub_{twins[2]}"));
        var carried = Get(Service.subcardgrow(grown))["deck"]!["charas"]![0]["subpersona_infos"];
        // One more growth gives level 11 of 20. The twin was worn at ap2 and is used up, so ap1
        // alone may be left.
        Assert.Equal("ap1 11 20", Listed(carried, "position", "level", "max_level"));

        static int[] IdsOf(string kind) =>
            [.. Owned["subpersonas"]!.Items.Where(card => card.GetText("mst_subpersona_id") == kind).Select(card => (int)card.GetLong("user_subpersona_id"))];
    }

    [Fact]
    public void A_present_that_does_not_fit_stays_in_the_box()
    {
        Assert.True(AskObject(Service.mainmenu(false)).GetBool("isnew_giftbox"));
        var presents = Get(Service.giftboxlist())["presents"]!.Items;
        // Several presents can carry the same reward, and ToDictionary throws on a repeated key,
        // so the first of each name is taken.
        var ids = presents.DistinctBy(present => present.GetText("reward_name"))
            .ToDictionary(present => present.GetText("reward_name"), present => JsonUtil.GetInt(present, "user_present_box_id"));
        // Listing the box is what clears the mark for new presents.
        Assert.False(AskObject(Service.mainmenu(false)).GetBool("isnew_giftbox"));
        // One free place is too few for the mt_sand present, but enough for ps_kanon03.
        AccountSnapshot.ChangePlayer(player => player["max_personas"] = Hand.Count + 1);
        SetCount("submedal_yoshino", 9980);
        AssertRefused(4041, Service.giftboxopen([ids["mt_sand"]]));
        AssertRefused(4084, Service.giftboxopen([ids["submedal_yoshino"]]));
        // Opened together, the call succeeds: the present that does not fit is reported with 2 and
        // stays, the other with 0 is taken. Opened alone, the same present is a refusal.
        Assert.Equal("2, 0", Listed(Get(Service.giftboxopen([ids["mt_sand"], ids["ps_kanon03"]]))["presents"], "drop_result"));
        var card = TeamInfo.MemberCards.ReadJson(Hand[^1]);
        Assert.Equal((10, 60, presents.Count - 1), (card.Level, card.MaxLevel, Box.Count));
    }

    [Fact]
    public void However_many_cards_wait_in_the_box_what_came_after_them_is_listed()
    {
        Get(Service.giftboxlist());
        var state = SaveCommit.ReadServerState();
        Json[] newest = [Present(2001, "item", "jewel"), Present(2002, "persona", "ps_nagi04")];
        // The box is written into the server state by hand, oldest first; the reply lists the
        // newest first.
        state["presents"]!["box"] = Json.Array(Enumerable.Range(1, 2000).Select(id => Present(id, "persona", "ps_nagi01")).Concat(newest));
        Assert.True(SaveCommit.Write(null, null, state));
        var reply = Get(Service.giftboxlist());
        int[] listed = [.. reply["presents"]!.Items.Select(present => JsonUtil.GetInt(present, "user_present_box_id"))];
        // Of the 2000 equal cards the oldest 999 are listed, behind the two newer presents. The
        // counts stop at 999 too, although 1001 entries are listed and 2002 wait.
        Assert.Equal([2002, 2001, .. Enumerable.Range(1, 999).Reverse()], listed);
        Assert.Equal((999, 999), (reply.GetLong("present_count"), AskObject(Service.mainmenu(false)).GetLong("giftbox_num")));

        static Json Present(int id, string type, string name) =>
            new() { ["id"] = id, ["reward"] = new Json { ["reward_type"] = type, ["name"] = name, ["count"] = 1 } };
    }

    [Fact]
    public void A_code_may_be_typed_in_any_width_and_counts_once()
    {
        // Full-width letters, mixed case and spaces around it are all levelled, so this uses up
        // the same code as the plain OKAERI below.
        Get(Service.use_serialcode("　ｏｋａeri "));
        Assert.Equal("jewel 50", Listed(Json.Array(Get(Service.giftboxlist())["presents"]![0]), "reward_name", "reward_count"));
        AssertRefused(9504, Service.use_serialcode("OKAERI"));
        AssertRefused(9502, Service.use_serialcode("TADAIMA"));
        AssertRefused(4100, Service.use_serialcode(" "));
    }

    /// <summary>
    /// In each row the first mt_sand has action 0, because a new card is kept whatever was chosen;
    /// the later one follows the settings. In the second row one card is kept, so the hand holds 11
    /// + 1 = 12.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "ps_imoto01 0, mt_sand 0, mt_sand 0", 3)]
    [InlineData(1, 1, "ps_imoto01 1, mt_sand 0, mt_sand 3", 1)]
    [InlineData(0, 2, "ps_imoto01 2, mt_sand 0, mt_sand 2", 1)]
    [InlineData(0, 3, "ps_imoto01 4, mt_sand 0, mt_sand 0", 2)]
    public void Cards_from_talks_go_the_way_that_the_player_chose_unless_they_are_new(int toPoints, int choice, string actions, int kept)
    {
        Get(Service.gamesetting([toPoints, choice, -1, choice]));
        // ToList makes the 14 talks happen once and now; a lazy query would talk again at each
        // pass over it.
        var talks = Enumerable.Range(0, 14).Select(_ => Get(Service.event_community("c1_imoto"))).ToList();
        var cards = talks.SelectMany(talk => talk["rewards"]!.Items).Where(reward => reward.GetText("reward_type") == "persona").ToList();
        Assert.Equal(actions, Listed(Json.Array(cards[0], cards[1], cards[3]), "name", "auto_action"));
        Assert.Equal(11 + kept + (choice == 0 ? 1 : 0), Hand.Count);
        // Five talks at 40 and nine at 60 make 740. The chance time begins with the sixth talk,
        // index 5.
        Assert.Equal((5 * 40 + 9 * 60, 0, 1), (Count("ev_starglass"), talks[4].GetLong("is_chancetime"), talks[5].GetLong("is_chancetime")));
    }

    [Fact]
    public void A_won_card_is_not_composed_into_one_that_cannot_grow()
    {
        LocalSave.Change(owned =>
        {
            // With the raised level limit reached and all three kinds of experience far up, the
            // card has nothing left to gain from another one.
            var card = owned["personas"]!.Items.Single(card => card.GetText("mst_persona_id") == "ps_imoto01");
            card["persona_max_level"] = 70;
            foreach (string exp in (string[])["persona_exp", "persona_spd_exp", "persona_skill_exp"])
                card[exp] = 99_999_999;
        });
        Get(Service.gamesetting([0, 1, -1, 0]));
        int cards = Hand.Count;
        for (int talk = 0; talk < 5; talk++)
            Get(Service.event_community("c1_imoto"));
        // Composing was chosen, yet the hand must grow by one: the won card is kept and not
        // wasted.
        Assert.Equal(cards + 1, Hand.Count);
    }

    [Fact]
    public void Jewels_and_capsules_buy_stamina_and_room()
    {
        Assert.Equal(1998, Get(Service.item_use("bp_repair", null, null))["player"]!.GetLong("bp"));
        AssertRefused(2203, Service.item_use("bp_repair", null, null));
        // Lowered first, because a repair is refused while there is still plenty; the capsule then
        // leads from 1 to 1000.
        AccountSnapshot.ChangePlayer(player => player["bp"] = 1);
        AssertRefused(4160, Service.item_use("bp_repair_item", "bp_capsule", null));
        AssertRefused(4160, Service.item_use("bp_repair_item", "gold", null));
        SetCount("bp_capsule", 1);
        Get(Service.item_use("bp_repair_item", "bp_capsule", null));
        // The four extensions bring the depot to 5 boxes, which is the limit: the next one is
        // refused with 4070.
        foreach (string type in (string[])["ep_recover", "pool_extension", "continue", "commu_shuffle", .. Enumerable.Repeat("depot_extension", 4)])
            Get(Service.item_use(type, null, null));
        AssertRefused(4070, Service.item_use("depot_extension", null, null));
        Assert.Equal("1000 10 1004 5", Listed(Json.Array(Me), "bp", "ep", "max_personas", "depot_count"));
        Assert.Equal((205, 0, 5), (Count("jewel"), Count("bp_capsule"), Get(Service.depotlist())["depots"]!.Count));

        ParamWatcher.DeletePlayerData();
        Assert.Equal(205, Count("jewel")); // a lost snapshot gives nothing back

        // A purchase that cannot be written to disk has to be refused as not saved.
        WhileBlocked("playerdata.data", () => AssertRefused(EndPoints.NotSaved, Service.item_use("pool_extension", null, null)));
        SetCount("jewel", 4);
        AssertRefused(4028, Service.item_use("pool_extension", null, null));
    }

    [Fact]
    public void Taking_all_boosters_off_leaves_the_costume_on()
    {
        var arg = LocalDeckTests.Decks((1, "nagi", "1"));
        // The deck is saved with a costume and an hp1 booster; loading it with 8 takes off the
        // second and keeps the first.
        arg.charas["nagi"] = new()
        {
            persona_id = "1", boosters = [new() { persona_id = Spare, position = "costume" }, new() { persona_id = "a", position = "hp1" }],
        };
        Get(Service.decksave(arg, 0));
        Assert.Equal("costume", Listed(Get(Service.deckload(8))["deck"]!["charas"]![0]["boosters"], "position"));
    }

    [Fact]
    public void What_nothing_uses_up_is_no_prize_that_comes_again_and_again()
    {
        // Collects what can be won without end: offers that have no limit, stage drops, and the
        // whole tables of tours, gachas and modes.
        var repeated = Shipped("server/exchanges")["offer"]!.Items.Where(offer => !offer.Has("limit"))
            .Concat(Shipped("server/stages")["stage"]!.Items.Select(stage => stage["drops"] ?? new Json()))
            .Concat([Shipped("server/tours"), Shipped("server/gachas"), Shipped("server/modes")]);
        string prizes = string.Concat(repeated.Select(row => row.ToText()));
        var found = ParamWatcher.mst_item_array.Where(item => prizes.Contains($"\"name\":\"{item.mst_item_id}\"")).ToList();
        // The search relies on the exact form of the JSON text, without a space after the colon.
        // If that form changed, nothing would be found and the check below would pass emptily.
        Assert.NotEmpty(found);
        Assert.DoesNotContain(found, item => item.type is "present" or "gacha_ticket" or "bp_recover");
    }

    [Fact]
    public void The_page_of_an_offer_speaks_of_the_item_that_it_takes()
    {
        var offers = Get(Service.privilegelist("item"))["privileges"]!.Items.Where(offer => offer.Has("url")).ToList();
        // Assert.All passes on an empty list, so the list is checked first.
        Assert.NotEmpty(offers);
        Assert.All(offers, offer => Assert.Contains(ParamWatcher.GetItemNameStr(offer.GetText("mst_item_id")),
            File.ReadAllText(Path.Combine(Folders.Program, "web", offer.GetText("url")))));
    }

    [Fact]
    public void No_offer_gives_back_what_it_costs()
    {
        // A reward that is no card counts as 0. A card worth 30 that is given twice needs an offer
        // that costs more than 60; an equal price already fails, as does an offer that costs
        // nothing.
        foreach (var offer in Get(Service.privilegelist(null))["privileges"]!.Items)
            Assert.All(offer["rewards"]!.Items, reward =>
                Assert.True((PersonalityInfo.Find(reward.GetText("name"))?.m_exchangePrice ?? 0) * reward.GetLong("count") < offer.GetLong("need_point")));
    }
}

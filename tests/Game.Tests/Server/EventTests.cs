/*
 * Sends single requests through Service and checks the replies against exact values, with the
 * shipped tables as the measure where they decide. Most tests build on the order of their
 * requests, because a reply depends on what the earlier ones left behind. Time passes by setting
 * Clock.UtcNow, without waiting. Listed turns chosen keys of a list into one text, so that order,
 * number and values are compared at once.
 */
using System.Text.RegularExpressions;
using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>The rules about people and battles that a random walk does not pin down.</summary>
public sealed class EventTests : ServerTest
{
    /// <summary>
    /// Gathers operation names from the game's sources and from the scripts of its pages and
    /// compares them with the server's table. Equality works both ways: a handler that nobody asks
    /// for fails the test as well.
    /// </summary>
    [Fact]
    public void No_operation_that_the_game_can_send_is_without_a_handler()
    {
        var sources = Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, "src/Game/Service"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText);
        // Names are built with placeholders in the sources. Each one yields two names, without and
        // with "sub"; where there is no such placeholder both are the same, and Distinct drops
        // one.
        var named = sources.SelectMany(source => Regex.Matches(source, """(?:Ask|AskAbout|VisitGacha|Address)\(\$?"(\w+/[^"]+)"[,)]"""))
            .Select(match => match.Groups[1].Value.Replace("{api}", "recapture_select"))
            .SelectMany(name => (string[])[name.Replace("{Sub(isSUB)}", ""), name.Replace("{Sub(isSUB)}", "sub")]);
        var pages = Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, "content/scripts"), "*.js", SearchOption.AllDirectories).Select(File.ReadAllText);
        var asked = pages.SelectMany(page => Regex.Matches(page, @"/qn-api/(\w+/\w+)\.api")).Select(match => match.Groups[1].Value);
        Assert.Equal(GameServer.Operations.Order(), named.Concat(asked).Distinct().Order());
    }

    [Fact]
    public void Without_the_server_local_operations_answer_as_shipped()
    {
        // Pupils who ask for friendship are added to the shipped supports while Amend is set,
        // hence the sum. Without Amend the shipped number remains, and the battle's id loses
        // support and counter: "q1_1" instead of "q1_1/101/1".
        int asking = Shipped("server/pupils")["pupil"]!.Items.Count(pupil => pupil.GetBool("asking")), shipped = Shipped("support_select")["support"]!.Count;
        Assert.Equal(("q1_1/101/1", shipped + asking), Answers());
        EndPoints.Amend = null;
        Assert.Equal(("q1_1", shipped), Answers());
        Get(Service.battlewin(new() { battle_id = "q1_1/101/1" }));
        // The last of the file texts is the server's state. It is still empty, so the win sent
        // without Amend has left nothing there.
        Assert.Equal("", FileTexts()[^1]);

        (string, int) Answers() => (Get(Service.battle("q1_1", 101)).GetText("battle_id"), Get(Service.support_select(""))["support"]!.Count);
    }

    [Fact]
    public void Friends_who_are_not_in_the_deck_come_first_among_the_supports()
    {
        var supports = Get(Service.support_select(""))["support"]!.Items.Select(one => one.GetText("mst_chara_id")).ToList();
        // Take(4) pins the order of the first four and leaves the rest of the list open.
        Assert.Equal(["riku", "gen", "toma", "iori"], supports.Take(4));
    }

    [Fact]
    public void The_support_joins_although_no_screen_holds_the_list_any_more()
    {
        // Clears the list that a support screen would have left, so the fifth member has to be
        // found from the id 224 alone.
        TeamInfo.jsontext = null;
        var fifth = Get(Service.event_battle("l1_2a", 224))["deck"]!["charas"]![4];
        Assert.Equal("224 5 1", Listed(Json.Array(fifth), "user_id", "position", "is_support"));
    }

    [Fact]
    public void Who_is_asked_says_yes_after_a_minute_and_who_is_beaten_asks()
    {
        Get(Service.friendrequest(210, null));
        Assert.Equal("210", Listed(Get(Service.friendrequestsendlist())["friends"], "user_id"));
        // Exactly sixty seconds are enough. The request has then become a friendship, and there is
        // nothing left to cancel, hence 6005.
        Clock.UtcNow += TimeSpan.FromSeconds(60);
        AssertRefused(6005, Service.friendrequestsendcancel(210));
        // The search takes a leading blank and full-width digits: the text reads 100000210 and
        // finds the new friend. A number that belongs to nobody gives an empty list and no
        // refusal.
        Assert.True(Get(Service.friendsearch(" １０００００２１０"))["friends"]![0].GetBool("is_friend"));
        Assert.Equal(0, Get(Service.friendsearch("7"))["friends"]!.Count);

        // The duel is begun and won in one line because the result needs the id from the start.
        // Beating 207 adds it to the three who were asking already.
        Get(Service.battlepvpwin(new() { battle_id = Get(Service.battlepvp("duel", 207, "manual")).GetText("battle_id"), result = 1 }));
        Assert.Equal("201, 202, 203, 207", Listed(Get(Service.friendrequestlist())["friends"], "user_id"));
    }

    [Fact]
    public void Rivals_are_of_the_decks_strength_and_say_that_they_are_figures_of_the_story()
    {
        var list = Get(Service.opponent_list("duel"));
        var rivals = list["accounts"]!.Items;
        // Reversed, the shipped levels stand in the order in which the rivals are listed. The
        // first one that does not exceed the deck's own level is the match that has to be among
        // the five.
        var levels = Shipped("server/pupils")["pupil"]!.Items.Select(pupil => pupil["deck"]!.GetLong("deck_lv")).Reverse().ToList();
        long match = levels.First(level => level <= list["deck"]!.GetLong("deck_lv"));
        Assert.Equal(5, rivals.Count);
        Assert.Contains(rivals, rival => rival.GetLong("deck_level") == match);
        // Looks for the rivals' levels as one piece of the text of all levels. That holds if the
        // five are neighbours in the table, without a gap and in the same order.
        Assert.Contains(Listed(list["accounts"], "deck_level"), string.Join(", ", levels));
        Assert.All(rivals, rival => Assert.StartsWith("物語の生徒\n", rival.GetText("salutation")));
        AssertRefused(6004, Service.opponent_info("duel", 101));
    }

    [Fact]
    public void Rivals_wear_what_their_row_names_or_else_their_best_cards()
    {
        // Pupil 217 has a row that names the cards, so they are compared by id. For 224 the rarity
        // is compared with the highest that the character has, since several cards may share it.
        Assert.Equal("riku ps_riku05, toma ps_toma01, gen ps_gen01, iori ps_iori02", Listed(DeckOf(217), "mst_chara_id", "mst_persona_id"));
        var cards = ParamWatcher.mst_persona_array.ToList();
        Assert.All(DeckOf(224).Items, member => Assert.Equal(
            cards.Where(card => card.mst_chara_id == member.GetText("mst_chara_id")).Max(card => card.rare),
            cards.Single(card => card.mst_persona_id == member.GetText("mst_persona_id")).rare));

        Json DeckOf(int rival) => Get(Service.opponent_confirm("duel", rival))["vs_deck"]!["charas"]!;
    }

    [Fact]
    public void A_trainer_is_marked_until_the_first_win_and_the_cards_of_the_others_compose_by_themselves()
    {
        // Turns on automatic composing before the training, as the reward reply already tells what
        // became of each card.
        Get(Service.gamesetting([0, (int)RewardInfo.AutoActioin.Composite]));
        var rewards = Get(Service.trainingwin(new() { battle_id = Get(Service.training("tr_toma", 101)).GetText("battle_id") }))["rewards"]!.Items;
        var cards = rewards.Where(reward => reward.GetText("reward_type") == "persona");
        // The 1 marks the card that was composed at once, the 0 the one that was kept.
        Assert.Equal("ps_toma01 1, ps_toma03 0", Listed(Json.Array(cards), "name", "auto_action"));
        // The win takes the mark from tr_toma and leaves it on the two trainers not yet beaten.
        Assert.Equal("tr_toma -, tr_riku bonus, tr_gen bonus", Listed(Get(Service.trainings())["trainers"], "mst_trainer_id", "saervice_str"));
    }

    /// <summary>
    /// Each fight starts from what the one before left, so the three lines must stay in this order.
    /// </summary>
    [Fact]
    public void A_lost_raid_counts_and_the_school_leaves_the_last_point()
    {
        // From 200,000 the player leaves 190,000, which is 10,000 damage; the others take 20,000
        // more, and 170,000 remain.
        Assert.Equal((170_000, 10_000, 20_000), Fight(190_000));
        // The player leaves 5 of 170,000. The others may take 4, because the last point is kept
        // for the player.
        Assert.Equal((1, 169_995, 4), Fight(5));
        // Taking that last point is 1 damage. The boss is back at 200,000 and the others have done
        // nothing to the new one yet.
        Assert.Equal((200_000, 1, 0), Fight(0));

        (long Left, long Damage, long ByOthers) Fight(long left)
        {
            string id = Get(Service.event_battle("r2", -1)).GetText("battle_id");
            var boss = Get(Service.battlewin(new() { battle_id = id, result = left > 0 ? 2 : 1, raid_hp = left }))["boss"]!;
            return (boss.GetLong("raid_hp"), boss.GetLong("damage"), boss.GetLong("pupils_damage"));
        }
    }

    [Fact]
    public void A_fight_against_the_clock_tells_its_time_and_the_shortest_so_far()
    {
        // Times are whole hundredths of a second, cut off and not rounded: 12.079 gives 1207. The
        // best is the smallest, so 30 seconds leave it at 1207.
        Assert.Equal("9050 9050, 1207 1207, 3000 1207", Listed(Json.Array(Fight(90.5f), Fight(12.079f), Fight(30)), "time", "best"));

        Json Fight(float seconds) =>
            Get(Service.battlewin(new() { battle_id = Get(Service.battle("e3_1", 101)).GetText("battle_id"), cleartime = seconds }))["clock"]!;
    }

    [Fact]
    public void The_end_of_a_kill_count_tells_it_and_the_best_so_far()
    {
        // The number of entries in killenemies is the count. The best is the largest, so a fight
        // with 4 after one with 5 still tells 5.
        Assert.Equal("3 3, 5 5, 4 5", Listed(Json.Array(Fight(3), Fight(5), Fight(4)), "count", "best"));

        Json Fight(int kills) => Get(Service.battlewin(new()
        {
            battle_id = Get(Service.battle("k1", 101)).GetText("battle_id"), killenemies = [.. Enumerable.Repeat("en_shizuku", kills)],
        }))["kills"]!;
    }

    [Fact]
    public void The_first_win_of_an_event_brings_a_present_and_a_relay_is_won_with_its_last_leg()
    {
        const string thanks = "support_point 20";
        // The elements of the list are evaluated from left to right, so the second Win is the
        // repeat that has to come without the present.
        Assert.Equal(["tokusei_reric03 1, " + thanks, thanks], [Win("t3"), Win("t3")]);
        // An event's own item, ev_hatcheck, comes with both wins; the jewels come with the first.
        Assert.Equal(["ev_hatcheck 10, jewel 10, " + thanks, "ev_hatcheck 10, " + thanks], [Win("t4"), Win("t4")]);
        // The first two legs pay nothing, not even the thanks for the support. The last leg pays
        // for the whole relay.
        Assert.Equal(["", "", "ev_lantern 10, ps_nagi05 1, " + thanks, thanks], [Win("l1_1"), Win("l1_2a"), Win("l1_3"), Win("l1_3")]);
        // The box lists the newest present first, also within one win: ps_nagi05 stands before
        // ev_lantern, which the reply named first. The thanks and ev_hatcheck do not appear among
        // them.
        Assert.StartsWith("ps_nagi05, ev_lantern, jewel, tokusei_reric03", Listed(Get(Service.giftboxlist())["presents"], "reward_name"));

        // Between the legs the battle asks how the relay goes on; its result comes at the end.
        string Win(string stage)
        {
            string id = Get(Service.event_battle(stage, 101)).GetText("battle_id");
            if (stage.StartsWith('l'))
                Get(Service.relaycheck(id, [], 0));
            return Listed(Get(Service.battlewin(new() { battle_id = id }))["rewards"], "name", "count");
        }
    }

    [Fact]
    public void The_menu_counts_days_wins_and_talks()
    {
        // Two menus on each of two days make two logins, not four. The clock goes on once more
        // after the second day, so the last login lies one day back at the end.
        for (int day = 0; day < 2; day++)
        {
            AskObject(Service.mainmenu(false));
            AskObject(Service.mainmenu(false));
            Clock.UtcNow += TimeSpan.FromDays(1);
        }
        // One duel is won and one lost; with the two battles below that makes three wins.
        foreach (int result in (int[])[EndPoints.battlewin_arg.Won, EndPoints.battlewin_arg.Lost])
            Get(Service.battlepvpwin(new() { battle_id = Get(Service.battlepvp("duel", 207, "manual")).GetText("battle_id"), result = result }));
        foreach (string stage in (string[])["q1_1", "t2"])
            Get(Service.battlewin(new() { battle_id = Get(Service.battle(stage, 101)).GetText("battle_id") }));
        // Both talks count for commu_num, but the one that ended with "0" does not count for
        // dere_num.
        Get(Service.communityend("nagi_talk_1", "12"));
        Get(Service.communityend("nagi_talk_1", "0"));

        var reply = Get(Service.playerdetail());
        Assert.Equal("3, 2, 1", string.Join(", ", ((string[])["win_num", "commu_num", "dere_num"]).Select(key => reply["player_detail"]!.GetLong(key))));
        Assert.Equal(2, reply["login_check"]!.GetLong("total_login_count"));
        Assert.True(ParamWatcher.CnvStrToUTC(Me.GetText("last_login"), out var login));
        Assert.Equal(1, (Clock.UtcNow - login).Days);
    }

    [Fact]
    public void Only_the_next_quest_is_new_and_what_was_won_can_be_read_again()
    {
        // Way gives the next quest with its flag for new, the numbers of the quests not fought yet
        // that are on show, and the stories that can be read again.
        Assert.Equal(("最後の渡し舟 1", "1", ""), Way());
        Win("q1_1", "e1_1");
        Assert.Equal(("工房、ただいま雨もり中 1", "2", "story_q1_1, story_e1_1"), Way());
        string[] story =
            [.. Shipped("chapter_select")["chapters"]!.Items.SelectMany(chapter => chapter["stages"]!.Items).Select(quest => quest.GetText("mst_stage_id"))];
        // Wins q1_1 a second time along with the rest, which adds no second story.
        Win(story);
        var (next, marked, views) = Way();
        // One more story than quests, because e1_1 is an event and not in the chapters. The name
        // is missing, which leaves " 0".
        Assert.Equal((" 0", "", story.Length + 1), (next, marked, views.Split(", ").Length));
        // Told as such: the guide knows the end from a server that names no quest.
        Assert.Equal(JsonKind.Null, AskObject(Service.mainmenu(false))["next_quest"]?.Kind);

        void Win(params string[] stages)
        {
            foreach (string stage in stages)
                Get(Service.battlewin(new() { battle_id = Get(Service.battle(stage, 101)).GetText("battle_id") }));
        }

        (string Next, string Marked, string Views) Way()
        {
            Json home = AskObject(Service.mainmenu(false)), list = Get(Service.chapters());
            var marked = from chapter in list["chapters"]!.Items from quest in chapter["stages"]!.Items where quest.GetLong("battle_num") == 0 select quest;
            return ($"{home.GetObject("next_quest")?.GetText("name")} {(home.GetBool("isnew_duty") ? 1 : 0)}", Listed(Json.Array(marked), "number"),
                Listed(Json.Array(list["events"]!.Items.Where(entry => entry.GetText("event_tab") == "storyview")), "mst_event_id"));
        }
    }

    [Fact]
    public void Who_has_thawed_far_enough_has_a_special_talk_until_it_was_held()
    {
        // A tuple is evaluated from left to right: Marked tells the state before the talk, and
        // Talk may change it for the next line.
        Assert.Equal(("", "chara=riku_talk_1"), (Marked(), Talk()));
        Get(Service.request_from_js("/qn-api/community/warm.api", new() { ["mst_chara_id"] = "riku", ["points"] = 40 }));
        // A special talk that is begun but not ended stays due, so the next line gets it again.
        // Once that one is ended, the mark goes and the ordinary talk returns.
        Assert.Equal(("riku", "chara=riku_special"), (Marked(), Talk(isBrokenOff: true)));
        Assert.Equal(("riku", "chara=riku_special"), (Marked(), Talk()));
        Assert.Equal(("", "chara=riku_talk_1"), (Marked(), Talk()));

        string Marked() => string.Join(' ', Get(Service.communities())["charas"]!.Items
            .Where(chara => chara.GetLong("commu_special") == 1).Select(chara => chara.GetText("mst_chara_id")));

        string Talk(bool isBrokenOff = false)
        {
            var begun = Get(Service.community("riku", "area_pier", null, 0, null, false));
            if (!isBrokenOff)
                Get(Service.communityend("1", "8"));
            return begun["community"]!.GetText("script_url");
        }
    }

    [Fact]
    public void Affection_is_kept_in_the_save_and_takes_over_what_earlier_versions_kept_elsewhere()
    {
        // The values start out in Settings, where the first menu finds them. It moves them into
        // the save and cuts 400 down to 100.
        Settings.SetInt("JSPP_dere_nagi", 90);
        Settings.SetInt("JSPP_dere_riku", 400);
        Assert.Equal([90, 100], Affections(AskObject(Service.mainmenu(false))["charas"]));
        Assert.False(Settings.Has("JSPP_dere_nagi"));
        // With the setting gone, the same numbers can come from the save alone.
        Assert.Equal([90, 100], Affections(AskObject(Service.mainmenu(false))["charas"]));

        Assert.Equal((90, 97), Warm("nagi", 7));
        // Affection does not sink: minus 50 leaves 97.
        Assert.Equal((97, 97), Warm("nagi", -50));
        // Two talks turn 5 points into 8, and nine turn them into 15, three times the points.
        Assert.Equal((0, 8), Warm("imoto", 5, talks: 2));
        Assert.Equal((8, 8 + 3 * 5), Warm("imoto", 5, talks: 9));
        // 97 and 7 would be 104; the limit is 100.
        Assert.Equal((97, 100), Warm("nagi", 7));
        Assert.Equal([100, 100], Affections(Owned["charas"]));
        // The deck holds its own entry for a character, which has to show the same affection as
        // the list.
        Assert.Equal(100, EndPoints.pick_deck_chara("nagi", Owned["deck"]!["charas"])!.GetLong("dp"));
        AssertRefused(4052, Service.request_from_js("/qn-api/community/warm.api", new() { ["mst_chara_id"] = "nobody" }));

        static IEnumerable<long> Affections(Json? charas) => ((string[])["nagi", "riku"]).Select(id => EndPoints.pick_deck_chara(id, charas)!.GetLong("dp"));

        (long Before, long After) Warm(string id, int points, int talks = 1)
        {
            var reply = Get(Service.request_from_js("/qn-api/community/warm.api",
                new() { ["mst_chara_id"] = id, ["points"] = points, ["boost_scale"] = talks }));
            return (reply.GetLong("before"), reply.GetLong("dp"));
        }
    }

    [Fact]
    public void A_tour_rewards_those_who_left()
    {
        // The experience of the first character serves as the start for all three compared below,
        // so the three must begin equal.
        long before = Owned["charas"]![0].GetLong("chara_exp");
        AssertRefused(4095, Service.tour_start("tour1", 1));
        Get(SaveTeams(["nagi"], ["imoto"]));
        Get(Service.tour_start("tour1", 1));
        // Changes the second team while it is away. The tour still rewards the team that left, so
        // one of the first three gains 100 and the newcomer nothing.
        Get(SaveTeams(["nagi"], ["sorane"]));
        // Ending the tour before its time is refused, and the refusal must not end it: three
        // minutes later it counts as returned.
        AssertRefused(4095, Service.tour_end("tour1", 1));
        Clock.UtcNow += TimeSpan.FromMinutes(3);
        Assert.Equal(1, AskObject(Service.mainmenu(false))["tour_progress"]!.GetLong("returned_count"));
        AssertRefused(4515, Service.tour_end("tour1", 2));
        Assert.Equal([0, 100, 0], Get(Service.tour_end("tour1", 1))["charas"]!.Items.Take(3).Select(chara => chara.GetLong("chara_exp") - before));
    }

    [Fact]
    public void A_training_tells_what_has_arrived_and_keeps_the_rest_in_the_box()
    {
        // Leaves room for 9 points below 999,999. Of the 20 for the support 9 arrive, and the
        // other 11 go to the box.
        SetCount("support_point", 999_990);
        long cp = Me.GetLong("cp");
        string id = Get(Service.training("tr_toma", 101)).GetText("battle_id");
        var reply = Get(Service.trainingwin(new() { battle_id = id, overkill = 1, special_end = true }));
        Assert.Equal(9, reply["rewards"]!.Items.Single(reward => reward.GetText("name") == "support_point").GetLong("count"));
        Assert.Contains("support_point 11", Listed(Get(Service.giftboxlist())["presents"], "reward_name", "reward_count"));
        var bonuses = reply["bonus_rewards"]!.Items.SelectMany(bonus => bonus.Items);
        // The reply spreads cp over the ordinary and the bonus rewards. Their sum has to be what
        // the player really gained.
        var earned = reply["rewards"]!.Items.Concat(bonuses).Where(reward => reward.GetText("name") == "cp");
        Assert.Equal(Me.GetLong("cp") - cp, earned.Sum(reward => reward.GetLong("count")));
    }

    [Fact]
    public void What_began_while_the_clock_was_ahead_is_over_once_it_is_put_right()
    {
        // Everything below begins nine hours in the future. If the times were simply compared
        // after the clock is put right, it would all go on for those nine hours.
        Clock.UtcNow += TimeSpan.FromHours(9);
        Get(SaveTeams(["nagi"], ["imoto"]));
        Get(Service.tour_start("tour1", 1));
        Get(Service.friendrequest(210, null));
        for (int i = 0; i < 8; i++)
        {
            Get(Service.event_community("c1_imoto"));
            Get(Service.gacha("g_dawn", false, "jewel", 1));
        }
        Get(Service.gacha_sheet("g_dawn", true));
        // While the clock is ahead the team is away, the request is open and both spans have their
        // 30 minutes. Afterwards the team is back, the friend has agreed and both spans are over.
        Assert.Equal((0, 4, 30, 30), TimedThings());
        Clock.UtcNow -= TimeSpan.FromHours(9);
        Assert.Equal((1, 5, 0, 0), TimedThings());

        (long TeamsBack, long Friends, double MinutesOfFever, double MinutesOfChance) TimedThings()
        {
            var home = AskObject(Service.mainmenu(false));
            // The chance comes as a point in time and the fever as milliseconds left, so both are
            // turned into minutes; a chance that is past counts as 0.
            var chance = ParamWatcher.CnvUnixTimeMillis(Get(Service.event_communities("c1")).GetLong("chancetime"));
            return (home["tour_progress"]!.GetLong("returned_count"), home["friend_status"]!.GetLong("friends_count"),
                Math.Round(home.GetLong("fever_remain") / 60_000.0), Math.Max(0, Math.Round((chance - Clock.UtcNow).TotalMinutes)));
        }
    }

    [Fact]
    public void Levels_may_be_skipped_but_a_gate_takes_its_keys()
    {
        const string Dungeon = "evid_explore1";
        // Level 10 opens although the levels before it are closed. Level 11 lies behind the gate
        // and is refused with 4095 until 10 is won.
        Get(Service.exploration_unlock(Dungeon, 10));
        AssertRefused(4095, Service.exploration_unlock(Dungeon, 11));
        Get(Service.battlewin(new() { battle_id = Get(Service.event_battle("d1_10", -1)).GetText("battle_id") }));
        var layer = Get(Service.exploration_select(Dungeon, 11));
        // Asking for level 11 still shows layer 1, with levels 1 and 10 open and the rest closed.
        Assert.Equal((1, "1, 0, 0, 0, 0, 0, 0, 0, 0, 1", 1), (layer.GetLong("layer"), Listed(layer["stages"], "unlock"), Count("key_glass")));
        // With level 10 won the refusal changes to 4028: one key is there, and the gate takes
        // more. Level 12 stays at 4095.
        AssertRefused(4028, Service.exploration_unlock(Dungeon, 11));
        AssertRefused(4095, Service.exploration_unlock(Dungeon, 12));
    }
}

/*
 * Checks how replies of the server are merged into the state of ParamWatcher. Most tests merge the
 * full Reply, some after an earlier one, and compare the player, the characters and the lists that
 * result. The test with garbled replies damages one field at a time, which Place finds by its
 * position, and compares snapshots of the state before and after. As the state is static and each
 * merge works on the last one, the order of merges is part of every test.
 */
namespace GlassTide.Tests;

public class MergeTests : StateTest
{
    const string Reply = """
        {
          "player": {"exp": 120, "bp": 4, "max_bp": 10, "bp_time": "2026-04-01 09:00:00", "cp": 2, "max_cp": 3, "ep": 1, "max_ep": 2,
            "nickname": "\\u6faaさん", "user_id": 5, "user_code": "QX1", "salutation": "やあ\nまたね", "last_login": "2026-03-31",
            "rank_point": 7, "max_personas": 300, "items": [{"mst_item_id": "jewel", "count": 30}]},
          "charas": [
            {"mst_chara_id": "mio", "chara_exp": 250, "mst_persona_id": "mio2", "persona_exp": 100, "dp": 5, "max_dp": 5, "tokusei_lv": 2,
              "boosters": [{"persona_id": "90", "mst_persona_id": "mio1", "position": "hp1", "persona_exp": 0}]},
            {"mst_chara_id": "ren", "chara_exp": 10, "mst_persona_id": "ren1", "persona_exp": 5, "dp": 1, "max_dp": 5, "tokusei_lv": 0}],
          "deck": {"deck_num": 1, "charas": [{"mst_chara_id": "mio", "mst_persona_id": "mio2", "position": 1}]},
          "rewards": [{"reward_type": "persona", "name": "mio1", "viewstr": "澪"},
            {"reward_type": "persona", "name": "mio2", "drop_type": "point_reward"}, {"reward_type": "item", "name": "jewel"}],
          "friend_status": {"friends_count": 1}, "friends": [{"user_code": "F1", "salutation": "a\nb", "salutation_update": 3}],
          "settings": {"bp_recovery_time": 300}, "next_midnight": 1775055600000, "story": {"chapter": 2}
        }
        """;

    [Fact]
    public void A_reply_raises_levels_and_tells_the_differences()
    {
        // This smaller reply comes first to give the differences something to start from: 120 - 90
        // = 30 experience, 4 - 1 = 3 bp and one level up.
        Merge("""{"player":{"exp":90,"bp":1}}""");
        Merge(Reply);
        Assert.Equal("""[2,1,30,3,"澪さん"]""",
            Json.Array(PlayerNow["level"], PlayerNow["dLevel"], PlayerNow["dExp"], PlayerNow["dBp"], PlayerNow["nickname"]).ToText());
        // Only "mio1" is shown as a card. "mio2" has a drop type and the jewel is no card, though
        // all three stay in rewards.
        Assert.Equal("""[{"id":"mio1","name":"澪"}]""", PlayerNow.GetObject("reward")!["card"]!.ToText());
        Assert.Equal(3, ParamWatcher.rewards.Count);
        Assert.Equal(1, PlayerNow.GetObject("deck")!.GetLong("deck_num"));

        var mio = ParamWatcher.charas!["mio"]!;
        // The difference in level is counted from 0, as no earlier reply named this character,
        // whereas the difference in HP is only 20 of 120.
        Assert.Equal("""[3,3,120,20,2,1,true]""",
            Json.Array(((string[])["level", "dLevel", "hp", "dHp", "persona_level", "dPersona_level", "isDere"])
                .Select(key => mio[key])).ToText());
        // "yui" is not in the reply but is a member all the same.
        Assert.Equal(["mio", "ren", "yui"], PlayerNow.GetObject("member")!.Keys);
        Assert.Equal(20, BoosterDeck.GetBoostHP("mio"));
        Assert.Equal((1, 2, new DateTime(2026, 4, 1, 15, 0, 0)),
            (ParamWatcher.player2.ep, ParamWatcher.player2.max_ep, ParamWatcher.next_midnight));
    }

    [Fact]
    public void Old_objects_are_emptied_and_the_caller_keeps_its_own()
    {
        Merge(Reply);
        // These references are taken before the next merge, which empties the objects behind them.
        // Code that holds on to such an object finds nothing in it afterwards and has to fetch the
        // new one.
        var (player, mio, settings) = (PlayerNow, ParamWatcher.charas!["mio"]!, ParamWatcher.settings);
        var reply = Parse(Reply);
        ParamWatcher.SetData(reply);
        Assert.Equal((0, 0, 0), (player.Count, mio.Count, settings.Count));
        // The caller's reply is changed after the merge to show that the state shares nothing with
        // it.
        reply.GetObject("settings")!.Clear();
        reply.GetObject("player")!["exp"] = 999;
        Assert.Equal((300, 120), (ParamWatcher.settings.GetNumber("bp_recovery_time"), PlayerNow.GetNumber("exp")));
        ParamWatcher.UpdatePlayer(PlayerNow, null); // a screen may hand over the live object itself
        Assert.Equal(("澪さん", 2), (PlayerNow.GetText("nickname"), PlayerNow.GetNumber("level")));
    }

    /// <summary>
    /// The replies build on each other, so their order matters. If both places are filled, the
    /// player's own entry wins; if only the player has one, the earlier {"a":1} stays; if only the
    /// one beside him is there, it replaces the old.
    /// </summary>
    [Fact]
    public void Wins_in_rankings_come_with_the_player_or_beside_him_or_stay()
    {
        (string Reply, string Wins)[] replies =
        [
            ("""{"player":{"ranking_winning":{"a":1}},"ranking_winning":{"b":1}}""", """{"a":1}"""),
            ("""{"player":{"ranking_winning":{"c":1}}}""", """{"a":1}"""),
            ("""{"player":{},"ranking_winning":{"b":1}}""", """{"b":1}"""),
        ];
        foreach (var (reply, wins) in replies)
        {
            Merge(reply);
            Assert.Equal(wins, PlayerNow["ranking_winning"]!.ToText());
        }
    }

    [Fact]
    public void Strangers_are_members_but_no_characters()
    {
        Merge("""{"charas":[{"mst_chara_id":"stranger"}]}""");
        // A character without a row in the tables joins the members, ahead of the others, but gets
        // no entry in charas.
        Assert.Equal(["stranger", "mio", "ren", "yui"], PlayerNow["member"]!.Keys);
        Assert.Equal(["mio", "ren", "yui"], ParamWatcher.charas!.Keys);
    }

    [Fact]
    public void A_reply_before_set_up_is_kept()
    {
        // After the reset nothing is set up. A text that is no JSON must pass without an error and
        // must not spoil the reply that follows.
        World.Reset();
        ParamWatcher.SetData("no reply");
        Merge(Reply);
        Assert.Equal(120, PlayerNow.GetNumber("exp"));
    }

    /// <summary>Leaves out, or garbles, each field of the reply in many ways; the state has to be that of the whole reply.</summary>
    [Fact]
    public void Garbled_replies_raise_no_error_and_take_nothing_from_the_player()
    {
        Merge(Reply);
        string had = Had();
        int tried = 0;
        // There is one value of nearly every JSON kind, and a list with mixed contents. Null
        // stands for taking the field away.
        Json?[] garbage = [null, Json.Array(), new Json(), "?", true, 5, Json.Array(1, "?", new Json(), Json.Array(""))];
        // Place gives null once the position is past the last field, which ends the loop.
        for (int place = 0; Place(Parse(Reply), place) is { } found; place++)
        {
            var kind = found.Parent[found.Key]!.Kind;
            foreach (var junk in garbage)
            {
                var reply = Parse(Reply);
                // The field is looked up again in a freshly parsed reply, because found belongs to
                // another tree and the damage must not carry over to the next round.
                var (parent, key, _) = Place(reply, place)!.Value;
                if (junk == null)
                    parent.Remove(key);
                else
                    parent[key] = junk.Copy();
                parent["unknown"] = junk;
                // The reply goes in once as text and once as an object, so both ways into SetData
                // meet the damage.
                ParamWatcher.SetData(reply.ToText());
                ParamWatcher.SetData(reply);
                // A value of the same kind is a valid new value and may change the state, so it is
                // not compared. A missing field is, since null differs from any kind. A number as
                // user_code is let through, as it is accepted like text.
                if (found.IsMerged && junk?.Kind != kind && !(key == "user_code" && junk?.Kind == JsonKind.Number))
                    Assert.True(had == Had(), $"\"{key}\": {junk} left\n{Had()}\ninstead of\n{had}");
                // The full reply has to bring back the exact state, whatever the damaged one left
                // behind. It also gives the next round the same start.
                Merge(Reply);
                Assert.Equal(had, Had());
                tried++;
            }
        }
        // If Place found too few fields, the loop would end early and pass without proving
        // anything; this count guards against that.
        Assert.True(tried > 300, $"only {tried} replies were tried");
        // Garbled lists of friends are logged many times, so all these entries are used up here.
        // An entry with another text would fail the test.
        while (Complaints.Any())
            ExpectLog("A list of friends is refused");

        // The state as one text, so that a single comparison covers it and a failure shows both
        // sides. The differences such as dLevel and dExp are left out, because they depend on the
        // merge before and would change when the same reply comes twice.
        static string Had()
        {
            string[] ofPlayer = ["exp", "level", "bp", "cp", "max_bp", "nickname", "user_id", "user_code", "salutation", "last_login",
                "rank_point", "max_personas", "items", "deck"];
            string[] ofCharas = ["mst_chara_id", "chara_exp", "level", "mst_persona_id", "persona_exp", "persona_level", "dp", "max_dp",
                "tokusei_lv", "hp"];
            var stamina = ParamWatcher.player2;
            return Json.Array(
                Json.Array(ofPlayer.Select(key => PlayerNow[key])),
                Json.Array(ParamWatcher.charas!.Items.Select(chara => Json.Array(ofCharas.Select(key => chara[key])))),
                ParamWatcher.friendList, ParamWatcher.friendStatus, ParamWatcher.settings, ParamWatcher.story, ParamWatcher.rewards,
                $"{ParamWatcher.next_midnight:s}, {stamina.bp} and {stamina.bp0} BP since {stamina.bp_time:s}").ToText();
        }
    }

    [Fact]
    public void A_deck_of_five_hundred_cards_merges_within_a_frame()
    {
        var reply = Parse(Reply);
        // All 500 share one card of the tables but have their own persona_id, and each brings a
        // sub card, so nested lists are part of the load.
        reply["personas"] = Json.Array(Enumerable.Range(0, 500).Select(i => new Json
        {
            ["persona_id"] = $"{i}", ["mst_persona_id"] = "mio1", ["mst_chara_id"] = "mio", ["persona_exp"] = i, ["persona_spd_exp"] = i,
            ["persona_skill_exp"] = i, ["persona_max_level"] = 50, ["tokusei_lv"] = 1, ["is_tokusei"] = 1, ["is_lock"] = 0,
            ["created_at"] = 1775001600000 + i,
            ["subpersona_infos"] = Json.Array(new Json { ["mst_subpersona_id"] = "sub1", ["level"] = 3 }),
        }));
        string text = reply.ToText();
        // The text is made outside the measured call, while parsing it counts.
        RealTime.Within(5, () => ParamWatcher.SetData(text));
    }

    /// <summary>One member after the other, at all depths. Lists and decks are taken as they come, the rest is merged by members.</summary>
    static (Json Parent, string Key, bool IsMerged)? Place(Json reply, int place)
    {
        // The cast to a nullable tuple makes a position past the end come out as null; a plain
        // tuple would give an empty one that looks like a find.
        return Walk(reply, true, true).Select(found => ((Json, string, bool)?)found).ElementAtOrDefault(place);

        // A member comes before its own contents. At the top everything counts as merged, and one
        // level down only what is in player or charas: "exp" of the player does, "count" within
        // his items does not. Items of a list pass the mark on, which is how the fields of each
        // character in charas get it, but they are no places themselves.
        static IEnumerable<(Json, string, bool)> Walk(Json json, bool isMerged, bool isTop) => json.Kind == JsonKind.Object
            ? json.Keys.SelectMany(key => Walk(json[key]!, isTop && key is "player" or "charas", false).Prepend((json, key, isMerged)))
            : json.Items.SelectMany(item => Walk(item, isMerged, false));
    }
}

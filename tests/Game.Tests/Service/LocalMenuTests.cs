/*
 * Covers the operations around the home screen: login, main menu, card books, draws, nickname,
 * talks and the cache of master tables. Ask returns the reply parsed from its text, AskObject the
 * very object that the operation hands out, which matters where a test alters it. ParamWatcher
 * holds the tables and player values that the checks read, and a test that needs a small world
 * replaces the tables with Tables.Read. Draws and clock changes reach the save, so their order
 * within a test counts.
 */
namespace GlassTide.Tests;

public class LocalMenuTests : LocalTest
{
    [Fact]
    public void A_new_player_comes_home_to_nagi()
    {
        Ask(Service.login_dummy());
        Assert.True(EndPoints.LoginState);
        ParamWatcher.SetData(Ask(Service.login_check(false)));
        Assert.True(ParamWatcher.IsUseItemSuffice("continue"));
        Assert.Equal(ParamWatcher.settings.GetLong("max_player_lv"), ParamWatcher.mst_lvup_player_array.Count);
        // The level goes in as 1 and is raised by reference to the one that the experience
        // reaches, 150. The returned share of the level bar is about one half, with .01 allowed
        // either way.
        int level = 1;
        Assert.Equal(.5, ParamWatcher.CulcFillAmountPlayer(ref level, ParamWatcher.player!.GetLong("exp")), .01);
        Assert.Equal(150, level);

        var menu = AskObject(Service.mainmenu(false));
        Assert.Equal(("nagi", 1), (menu["homedeck"]!.GetText("leader"), menu.GetLong("homedeck_setting")));
        ParamWatcher.SetData(menu);
        Assert.All(ParamWatcher.charas!.Items, chara => Assert.Equal(12, chara.GetLong("level")));
        // The count in the friend status must match the entries that pass as valid friends.
        Assert.Equal(ParamWatcher.friendStatus!.GetLong("friends_count"), ParamWatcher.dicFriend.Values.Count(ParamWatcher.IsFriendValid));

        // The home screen rearranges its reply.
        menu["charas"]!.Clear();
        menu["ranking_winning"]!.Clear();
        // AskObject hands out the reply itself. Were its lists shared with later replies, the two
        // cleared above would come back empty instead of with 8 and 3 entries.
        menu = AskObject(Service.mainmenu(false));
        Assert.Equal((8, 3), (menu["charas"]!.Count, menu["ranking_winning"]!.Count));
    }

    [Fact]
    public void Each_book_answers_for_itself()
    {
        Assert.Equal("sp_yoshino01", AskObject(Service.subpersona_collection())["collection"]![0].Text);
        // With the card book gone from the save, its reply lacks a collection but still brings the
        // player. It must not fall back on the sub card book asked for just before.
        var save = LocalSave.Read();
        save.Remove("persona_collection");
        LocalSave.Write(save);
        var book = AskObject(Service.persona_collection());
        Assert.Equal((false, true), (book.Has("collection"), book.Has("player")));
    }

    [Fact]
    public void The_book_lists_what_the_player_has_held_even_if_it_is_gone()
    {
        Ask(Service.login_check(false));
        int known = AskObject(Service.persona_collection())["collection"]!.Count;
        // At least one card must be unknown, or there would be nothing left to add to the book.
        Assert.InRange(known, 1, ParamWatcher.mst_persona_array.Count - 1);
        Json Rare() => new() { ["mst_persona_id"] = "ps_sorane03" };
        // Adding and removing are two separate changes, so the card really lies in the save once.
        // The book has to note it at the first and keep it after the second, as entry number
        // known, behind the old ones.
        Assert.True(LocalSave.Change(owned => owned["personas"]!.Add(Rare())));
        Assert.True(LocalSave.Change(owned => owned["personas"]!.RemoveAt(owned["personas"]!.Count - 1)));
        var book = AskObject(Service.persona_collection())["collection"]!;
        Assert.Equal((known + 1, "ps_sorane03"), (book.Count, book[known].Text));
    }

    [Fact]
    public void Draws_can_fill_the_card_book()
    {
        // Rows numbered 0 are not asked for. Each draw strikes its card from the set, and the loop
        // ends as soon as the set is empty; 3000 is only the limit at which a card counts as
        // unobtainable.
        var places = ParamWatcher.mst_persona_array.Where(row => row.number != 0).Select(row => row.mst_persona_id).ToHashSet();
        for (int draw = 0; draw < 3000 && places.Count > 0; draw++)
            places.Remove(Ask(Service.gacha("", false, "", 1))["rewards"]![0].GetText("name"));
        Assert.Empty(places);
    }

    [Fact]
    public void A_name_is_checked_and_kept()
    {
        Assert.False(Service.CheckNGWord("灯守"));
        // The words match inside a name: "AbC" contains "bC" and is caught, whereas the space in
        // "Ab C" breaks the match.
        Ship("api/init/init_ng_words.json", """{"ng_words":["x","bC"]}""");
        Assert.Equal((true, false), (Service.CheckNGWord("AbC"), Service.CheckNGWord("Ab C")));
        Ask(Service.updatenickname("凪"));
        Assert.Equal("凪", ParamWatcher.player!.GetText("nickname"));
        Assert.Contains("\"nickname\":\"凪\"", ParamWatcher.GetPlayerData());
    }

    [Fact]
    public void Shipped_files_are_read_below_their_folder_only()
    {
        // The tips come as one line separated by commas, and each needs its bundle file on the
        // disk. The tip is passed as the message, so a failure names the missing one.
        Assert.All(Service.loadingTips().Split(','),
            tip => Assert.True(File.Exists(Path.Combine(NetworkConfig.LocalSAPath, "AssetBundles", Bundle.FileName(tip))), tip));
        // A path that climbs out with ".." gives an empty object and a line in the log instead of
        // an exception.
        Assert.Equal(0, EndPoints.LoadLocalJson("../content/api/login_check.json").Count);
        ExpectLog("is refused");
    }

    [Fact]
    public void Texts_are_read_wherever_the_game_lies()
    {
        // Ship moves the program folder, so this file is found only if the folder is looked up at
        // the time of reading. One element with the ids "1 2" has to become two texts, each with
        // the prefix.
        Ship("texts/tides.xml", """<tides prefix="tide_"><tide id="1 2" text="潮"/></tides>""");
        Assert.Equal(["tide_1 潮", "tide_2 潮"], Texts.Read("tides").Select(tide => $"{tide.Id} {tide.Entry["text"]}"));
    }

    [Fact]
    public void Talks_are_drawn_anew_and_leave_the_save_alone()
    {
        // ToList keeps the thirty replies; without it every check below would draw new ones.
        var offers = Enumerable.Range(0, 30).Select(_ => Ask(Service.communities())).ToList();
        string before = ParamWatcher.GetSaveData();
        Assert.All(offers, offer => Assert.Equal(3, offer["communities"]!.Items.DistinctBy(id => id.Text).Count()));
        // If three of eight are picked evenly, a given character is missing from all thirty offers
        // with a chance of (5/8)^30, less than one in a million.
        Assert.Equal(8, offers.SelectMany(offer => offer["communities"]!.Items).DistinctBy(id => id.Text).Count());
        Assert.All(offers, offer => Assert.NotNull(ParamWatcher.mst_community_area_array[offer.GetText("mst_community_area_id")]));
        Assert.Equal("""{"script_url":"chara=toma_talk_1","mst_community_area_id":"area_pier"}""",
            Ask(Service.community("toma", "area_pier", "pr_tea", 1, "", false))["community"]!.ToText());
        Assert.Equal(8, Ask(Service.communityend("1", "A"))["charas"]!.Count);
        Assert.Equal(before, ParamWatcher.GetSaveData());

        // With a single character and no areas the offer shrinks to one talk and an empty area id,
        // instead of failing or repeating mio.
        Tables.Read(("mst_chara_array", """{"mst_chara_id":"mio"}"""));
        Assert.StartsWith("""{"communities":["mio"],"mst_community_area_id":"",""", Ask(Service.communities()).ToText());
    }

    [Fact]
    public void A_draw_adds_one_card_and_never_a_point_card_or_the_last_of_the_table()
    {
        // Of these three rows only mio1 can be drawn: the first is a point card and the last row
        // is never reached.
        Tables.Read(("mst_persona_array", """
            {"mst_persona_id":"points","is_pointpersona":1},{"mst_persona_id":"mio1","mst_chara_id":"mio","name":"朝","lv_max":30},
            {"mst_persona_id":"never"}
            """));
        // New ids continue after the highest one read as hexadecimal: 1f is followed by 20 and 21.
        // The "?" is no number and must not disturb this.
        LocalSave.Change(owned => owned["personas"] = Json.Parse("""[{"persona_id":"a"},{"persona_id":"1f"},{"persona_id":"?"}]"""));
        // Ten are asked for, yet one card comes. With the ten single draws below that makes the
        // eleven expected.
        var reply = Ask(Service.gacha("", false, "", 10));
        var reward = Assert.Single(RewardInfo.GetList(reply)!)!;
        Assert.Equal(("mio1", "朝", true, false), (reward.m_name, reward.m_viewStr, reward.IsCard(), reply.Has("player")));
        for (int i = 0; i < 10; i++)
            Ask(Service.gacha("", false, "", 1));
        var drawn = Owned["personas"]!.Items.Skip(3).ToList();
        // The first mio card is marked as worn and the second is not; both take their highest
        // level, 30, from lv_max.
        Assert.Equal("20 30 1, 21 30 0", Listed(Json.Array(drawn[..2]), "persona_id", "persona_max_level", "is_equip"));
        Assert.Equal(Enumerable.Repeat("mio1", 11), drawn.Select(card => card.GetText("mst_persona_id")));

        Tables.Read();
        Assert.Equal(0, Ask(Service.gacha("", false, "", 1))["rewards"]!.Count);
    }

    [Fact]
    public void Cards_are_dated_as_they_came_those_of_an_old_save_before_all_others()
    {
        var save = LocalSave.Read();
        foreach (var card in save["edit_start"]!["personas"]!.Items)
            card.Remove("create_date");
        save["edit_start"]!["personas"]![^1]["create_date"] = "2099/01/01 00:00:00"; // the clock was ahead
        // The text is written directly to the file, so the missing dates and the one of 2099 are
        // met by the next reading just as they stand here.
        File.WriteAllText(SavePath, save.ToText());
        for (int draw = 0; draw < 2; draw++)
        {
            Clock.UtcNow += TimeSpan.FromMinutes(1);
            Ask(Service.gacha("", false, "", 1));
        }
        string[] dates = [.. Owned["personas"]!.Items.Select(card => card.GetText("create_date"))];
        // Equality with the sorted, distinct list means that the dates rise strictly. As the last
        // one is from 09:02, two steps of the clock after the start, the date of 2099 cannot have
        // been kept.
        Assert.Equal(dates.Order(StringComparer.Ordinal).Distinct(), dates);
        Assert.StartsWith("2026/04/01 09:02:", dates[^1]);
    }

    [Fact]
    public void Tables_of_a_server_are_compared_and_cached()
    {
        int asked = 0;
        // The first answer carries 3001 and later ones 0, so the operation has to ask a second
        // time before it tells the versions.
        Http.Server = _ => new HttpReply(200, $$$"""{"status_code":{{{(asked++ == 0 ? 3001 : 0)}}},"digests":{"mst_item_array":"7"}}""");
        ApiCheckUpdate? versions = null;
        Ask(Service.masterversions2(told => versions = told));
        Assert.Equal(["mst_item_array"], EndPoints.list_changed_master(versions, EndPoints.api_get_master));
        // Without versions to compare, every table counts as changed.
        Assert.Equal((2, EndPoints.MasterList.Length), (asked, EndPoints.list_changed_master(null, EndPoints.api_get_master).Count));

        string cache = EndPoints.get_master_cache_filename();
        EndPoints.save_master_cache(cache, "表");
        Assert.Equal("表", EndPoints.load_master_cache(cache));
        File.WriteAllText(cache + ".byte", "no cipher");
        // The tuple is evaluated from left to right: loading the unreadable cache returns an empty
        // text and deletes the file, and only then is its existence checked.
        Assert.Equal(("", false), (EndPoints.load_master_cache(cache), File.Exists(cache + ".byte")));
        Assert.Empty(EndPoints.api_get_master.master);
        ExpectLog("is thrown away");
    }
}

/*
 * Asks the embedded server through the game's Service operations and checks the status, the reply
 * and what reaches the save. Reply and Status run an operation and hand back its outcome; Post
 * goes past Service with a body made by hand. Keep and Fetch are the two halves of one round trip,
 * writing and reading client values. Several tests first make a valid change and then a refused
 * one, to show that the first survives.
 */
using System.Collections;
using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>The server inside the program, asked by the game's own operations.</summary>
public class ServerTests : OperationTest
{
    static Json Owned(string list) => LocalSave.Read()["edit_start"]![list]!;

    /// <summary>
    /// The request carries just the fields given, so a test can present an old session key. The
    /// result is the body alone, where the server puts its status_code.
    /// </summary>
    static Json Post(string path, Json request) => Json.Parse(GameServer.Answer(new(path) { Body = request.ToUtf8() })!.Body)!;

    [Fact]
    public void A_login_opens_a_session_that_ends_the_one_before()
    {
        Reply(Service.check_server());
        Assert.NotEqual("", Reply(Service.login()).GetText("tag_name"));
        // The key has to be taken before the second login replaces it. Afterwards the topic can be
        // had with the new key, while the same question with this one ends with 2001.
        string first = EndPoints.SessionKey;
        Reply(Service.login());
        Reply(Service.topic());
        Assert.Equal(2001, Post("/qn-api/extra/get_topic.api", new() { ["session_key"] = first }).GetLong("status_code"));
        Assert.Equal(2001, Post("/qn-api/session/start.api", new() { ["nsid"] = "made up" }).GetLong("status_code"));

        Status(Service.login_dummy());
        Reply(Service.topic());
    }

    [Fact]
    public void What_it_cannot_do_is_refused()
    {
        // There are two kinds of refusal: an operation the server lacks ends with a status and a
        // log entry, an address like the one below with HTTP code 404.
        Assert.Equal(9599, Status(Service.request_from_js("/qn-api/moon/visit.api", null)));
        ExpectLog("moon/visit");
        Assert.Equal(404, GameServer.Answer(new("/etc/hosts") { Body = "{}"u8.ToArray() })!.Code);
    }

    [Fact]
    public void Client_values_and_lessons_are_kept_in_the_save()
    {
        Reply(Keep(new() { ["mood"] = "凪", ["count"] = 1 }));
        // Values are merged, not replaced as a whole: count goes from 1 to 2, and mood stays
        // although it is not sent again.
        Reply(Keep(new() { ["count"] = 2, ["tutorial_add10100"] = "1", ["tutorial_add10200"] = "0" }));
        Reply(Service.notify_tutorial(1000));
        Assert.Contains("凪", File.ReadAllText(Path.Combine(Folders.Player, "savedata.data")));

        // The name "never" was not stored, so it is left out of the reply instead of coming back
        // empty.
        var data = Reply(Fetch("mood", "never", "count", "tutorial_seq"))["data"]!;
        Assert.Equal(["mood 凪", "count 2", "tutorial_seq 1000"], data.Keys.Select(name => $"{name} {data[name]!.GetText("value")}"));
        Assert.All(data.Items, entry => Assert.True(entry.GetLong("update_date") > 0));
        // This has to run before the two questions below, which then read the stored "1" as true
        // and "0" as false.
        Reply(Service.SetTutorialAdd());
        Assert.Equal((true, false), (Service.get_add_tutorial(10100), Service.get_add_tutorial(10200)));
    }

    [Fact]
    public void Locks_are_set_all_together_or_not_at_all()
    {
        string first = Owned("personas")[0].GetText("persona_id"), second = Owned("personas")[1].GetText("persona_id");
        Reply(Service.cardlock([first, second, "pt_exp"], [], false));
        Reply(Service.cardlock([], [first], false));
        // Locking the first card would be valid by itself, but the unknown id refuses the whole
        // request. The first card therefore stays unlocked, as the call before left it.
        Assert.Equal(4095, Status(Service.cardlock([first], ["nobody's"], false)));
        Assert.Equal([false, true], Owned("personas").Items.Take(2).Select(card => card.GetBool("locked")));

        // Subpersonas share the list with cards and are told apart by a prefix: number 7 is sent
        // as "_sub_7".
        Reply(Service.cardlock([$"_sub_{Owned("subpersonas")[0].GetLong("user_subpersona_id")}"], [], true));
        Assert.True(Owned("subpersonas")[0].GetBool("locked"));
    }

    [Fact]
    public void The_next_login_check_tells_what_the_player_chose()
    {
        // The first number is auto_point_exchange, the others belong to rarities 1, 2 and 3. The
        // -1 leaves rarity 2 out of the reply.
        Reply(Service.gamesetting([1, 2, -1, 3]));
        var setting = Reply(Service.login_check(false))["game_setting"]!;
        Assert.Equal(1, setting.GetLong("auto_point_exchange"));
        Assert.Equal("""[{"rarity":1,"setting":2},{"rarity":3,"setting":3}]""", setting["auto_composite_rarity"]!.ToText());
    }

    [Fact]
    public void Every_day_has_its_question_and_the_answer_becomes_the_greeting()
    {
        var topic = Reply(Service.topic())["topic"]!;
        Clock.UtcNow += TimeSpan.FromDays(1);
        Assert.NotEqual(topic.GetText("title"), Reply(Service.topic())["topic"]!.GetText("title"));

        // The word comes from the shipped list, so the test holds when that list changes. A blank
        // answer and a forbidden one have different statuses.
        string forbidden = EndPoints.LoadLocalJson("api/init/init_ng_words.json")["ng_words"]![0].Text;
        Assert.Equal((4100, 4072), (Status(Service.topicwrite("問い", " ", 1)), Status(Service.topicwrite("問い", forbidden, 1))));
        Reply(Service.topicwrite("問い", "答え", 1));
        Assert.Equal("問い\n答え", Reply(Service.topic())["player"]!.GetText("salutation"));
    }

    [Fact]
    public void Only_friends_can_be_praised()
    {
        Reply(Service.send_goodjob(JsonUtil.GetInt(Reply(Service.friendlist())["friends"]![0], "user_id")));
        Assert.Equal(3001, Status(Service.send_goodjob(-1)));
    }

    [Fact]
    public void What_is_not_on_the_disk_is_not_called_saved()
    {
        Reply(Keep(new() { ["mood"] = "凪" }));
        // A folder under this name keeps a file from being created there, so the save cannot be
        // written. The old file stays whole, and the last line still reads the first mood from it.
        Directory.CreateDirectory(Path.Combine(Folders.Player, "savedata.data.new"));
        Assert.Equal(EndPoints.NotSaved, Status(Keep(new() { ["mood"] = "嵐" })));
        ExpectLog("savedata.data");
        Assert.Equal("凪", Reply(Fetch("mood"))["data"]!["mood"]!.GetText("value"));
    }

    static IEnumerator Keep(Json values) => Service.request_from_js("/qn-api/util/save_client_data.api", new() { ["params"] = values });

    static IEnumerator Fetch(params Json[] names) => Service.request_from_js("/qn-api/util/load_client_data.api", new() { ["keys"] = Json.Array(names) });
}

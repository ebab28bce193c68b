/*
 * Checks what the operations send to a game server and what they remember of its answers. The
 * server of WireTest notes each request in Sent, answers with the texts queued by WillSay in their
 * order, and with a bare status 0 once the queue is empty. Said shows the requests without the
 * keys common to them, with apostrophes for quotes. Status and Reply wait for the end of an
 * operation, so requests appear in the order of the calls.
 */
using System.Collections;

namespace GlassTide.Tests;

public class RemoteOperationTests : WireTest
{
    /// <summary>
    /// Each case pairs a call with its exact request. Sub card ids lose "_sub_" and become numbers;
    /// 9007199254740993 is 2^53 + 1, which a double would round. Empty ids are dropped when selling
    /// but kept when combining. In gamesetting the first number is the exchange and each later one
    /// belongs to the rarity of its index, with -1 left out: [2,-1,1,-1] gives rarity 2 the setting
    /// 1.
    /// </summary>
    [Fact]
    public void Arguments_take_the_form_that_game_servers_know()
    {
        // Carries a stage id of its own, which must give way to the argument "s" in the request,
        // while lv is passed on.
        var extra = new Json { ["mst_stage_id"] = "mine", ["lv"] = 2 };
        // The killcount of 2 is not set here; it is counted from killenemies. Truth values are
        // sent as 1 and 0.
        var won = new EndPoints.battlewin_arg
        {
            battle_id = "b", alive = ["a"], special_end = true, killenemies = ["x", "y"], result = 1, limittime = 1.5f,
        };
        (IEnumerator Operation, string Request)[] cases =
        [
            (Service.cardsell(["_sub_12", "", "_sub_7"], true), "card/subcard_sell {'subpersonas':[12,7]}"),
            (Service.cardsell(["a1", null, "b2"], false), "card/card_sell {'personas':['a1','b2']}"),
            (Service.cardcombine("c", ["a1", ""]), "card/card_composite {'base_persona_id':'c','composite_personas':['a1','']}"),
            (Service.cardlock([], ["_sub_9007199254740993"], true), "card/subcard_lock {'lock_subpersonas':[],'unlock_subpersonas':[9007199254740993]}"),
            (Service.gamesetting([2, -1, 1, -1]), "menu/game_setting {'auto_point_exchange':2,'auto_composite_rarity':[{'rarity':2,'setting':1}]}"),
            (Service.friendrequest(3, "hello"), "friend/send_request {'friend_uid':3}"),
            (Service.topicwrite("a", "b", 1), @"extra/save_suggest {'suggest':'a\nb','require_cp':1}"),
            (Service.ranking("r", true, 4, "up"), "ranking/get_ranking {'mst_ranking_id':'r','jump_top':1,'target_user_id':4,'arrange':'up'}"),
            (Service.privilegelist(null), "privilege/get_privilege_list {}"),
            (Service.privilegeopen("p", 1), "privilege/get_privilege {'mst_privilege_id':'p'}"),
            (Service.privilegeopen("p", 2), "privilege/get_privilege {'mst_privilege_id':'p','count':2}"),
            (Service.medals("s", extra), "battle/stage_medal {'mst_stage_id':'s','lv':2}"),
            (Service.training("t", 5, ""), "battle/training_start {'mst_trainer_id':'t','support_user_id':5,'deck_num':1}"),
            (Service.battlepvp("s", 5, "t", "nagi", 2),
                "battle/battlepvp_start {'mst_stage_id':'s','vs_user_id':5,'deck_num':2,'tactics':'t','tokusei_mst_chara_id':'nagi'}"),
            (Service.trainingwin(new()),
                "battle/training_comp {'battle_id':'','overkill':0,'alive':[],'special_end':0,'skill':[],'mvp':'','limittime':0}"),
            (Service.battlepvpwin(won), "battle/battlepvp_end {'battle_id':'b','overkill':0,'alive':['a'],'special_end':1,'skill':[],'mvp':'',"
                + "'killcount':2,'killenemies':['x','y'],'result':1,'limittime':1.5}"),
        ];
        foreach (var (operation, _) in cases)
            Reply(operation);
        Assert.Equal(cases.Select(one => one.Request), Said);
        // The caller's object must be untouched, so the stage id has to be put into a copy.
        Assert.Equal("""{"mst_stage_id":"mine","lv":2}""", extra.ToText());
    }

    [Fact]
    public void What_makes_no_sense_is_refused_without_asking()
    {
        // Both calls end with 9999 and a complete error reply made on the spot, so a screen can
        // treat them like a server's refusal.
        foreach (var operation in new[] { Service.gamesetting(null), Service.save_add_tutorial(10150) })
        {
            Status(operation);
            Assert.Equal((9999, """{"behavior_code":0,"status_code":9999,"verup_code":0}"""), Outcome);
        }
        Assert.Empty(Sent);
    }

    [Fact]
    public void Client_values_are_neither_sent_nor_kept_so_that_nothing_can_fail()
    {
        // Makes a last reply to compare with. Begin clears Outcome before each operation, so
        // finding the same value again proves that the operation ended and handed on that reply.
        Reply(Service.topic());
        var before = Outcome;
        foreach (var operation in new[] { Service.save_client_data(new() { ["crash_h0"] = "a" }), Service.load_client_data(Json.Array("crash_h0")) })
        {
            Status(operation);
            Assert.Equal(before, Outcome);
        }
        Assert.Single(Sent);
    }

    [Fact]
    public void With_the_local_switch_nothing_is_sent_or_noted_and_the_last_reply_stands()
    {
        WillSay("{'status_code':0,'invite_code':'c'}");
        Reply(Service.topic());
        var before = Outcome;
        // Switched on only now, because the reply above has to come from the server; its invite
        // code makes it recognisable.
        Service.m_isUseLocalMst = true;
        IEnumerator[] operations =
        [
            Service.friendsearch("f"), Service.notify_tutorial(1000), Service.gachas(), Service.giftboxlist(), Service.check_server(),
            Service.get_invite_code(), Service.get_invite_status(), Service.battlepvp("1-1", 1, ""), Service.login(),
        ];
        foreach (var operation in operations)
        {
            Status(operation);
            Assert.Equal(before, Outcome);
        }
        // The one request is that of topic. Login still sets a session key, "dummy", without
        // asking.
        Assert.Equal((1, "dummy"), (Sent.Count, EndPoints.SessionKey));
        // Visits and the mark of the unplayed stage are not noted either while the switch is on.
        Assert.DoesNotContain((string[])["EXIST_STAGE_NOPLAY", "PLAYDATE_GACHA", "PLAYDATE_GIFTBOX"], Settings.Has);
    }

    [Fact]
    public void The_end_of_the_tutorial_marks_the_first_stage_until_it_is_fought()
    {
        Reply(Service.notify_tutorial(999));
        // The refusal meets the first request of step 1000. Neither the mark nor the tutorial_seq
        // may follow it, so the call can simply be repeated.
        WillSay("{'status_code':3001,'behavior_code':0}");
        Assert.Equal(3001, Status(Service.notify_tutorial(1000)));
        Assert.False(Settings.Has("EXIST_STAGE_NOPLAY"));
        Reply(Service.notify_tutorial(1000));
        // Five requests from three calls: two for 999, one for the refused 1000 and two for its
        // repetition.
        Assert.Equal(["logger/log_progress {'log_type':'tutorial','progress':999}", "util/save_client_data {'params':{'tutorial_seq':'999'}}",
            "util/notify_finish_tutorial {}", "util/notify_finish_tutorial {}", "util/save_client_data {'params':{'tutorial_seq':'1000'}}"], Said);

        // Fighting 1-2 leaves the mark of 1-1 in place; only a fight on 1-1 itself removes it.
        Reply(Service.battlepvp("1-2", 1, ""));
        Assert.Equal("1-1", Settings.GetString("EXIST_STAGE_NOPLAY"));
        Reply(Service.battlepvp("1-1", 1, ""));
        Assert.False(Settings.Has("EXIST_STAGE_NOPLAY"));
    }

    [Fact]
    public void Invitations_are_remembered_once_they_were_answered()
    {
        // This answer has no code, so nothing is remembered and the next call asks again. The
        // third is answered from memory, which keeps Sent at 2. The quote inside the code must
        // survive being stored.
        Reply(Service.get_invite_code());
        WillSay(@"{'status_code':0,'invite_code':'a\'b'}");
        Reply(Service.get_invite_code());
        Assert.Equal(("a\"b", 2), (Reply(Service.get_invite_code()).GetText("invite_code"), Sent.Count));

        // The refused status is not remembered, the next one is. It still holds after 299 seconds
        // and no longer after 301, when the server is asked again and its bare answer has no
        // count.
        WillSay("{'status_code':3001,'behavior_code':0}");
        WillSay("{'status_code':0,'count':1}");
        Status(Service.get_invite_status());
        Reply(Service.get_invite_status());
        Clock.UtcNow += TimeSpan.FromSeconds(299);
        Assert.True(Reply(Service.get_invite_status()).Has("count"));
        Clock.UtcNow += TimeSpan.FromSeconds(2);
        Assert.False(Reply(Service.get_invite_status()).Has("count"));
    }

    [Fact]
    public void A_visit_counts_even_if_it_was_refused()
    {
        (Clock.Zone, Clock.UtcNow) = (TimeZoneInfo.Utc, new DateTime(2026, 5, 6, 17, 8, 9));
        // Both operations are refused, yet each has to leave its time in the settings.
        WillSay("{'status_code':3001,'behavior_code':0}");
        WillSay("{'status_code':3001,'behavior_code':0}");
        Status(Service.giftboxlist());
        Status(Service.gachas());
        // The gift box keeps a readable time, the draws a float of the ticks. At this size
        // neighbouring floats lie 2^36 ticks apart, nearly two hours, so the expected value needs
        // the same cast to be equal.
        Assert.Equal(("2026/05/06 17:08:09", (float)Clock.UtcNow.Ticks), (Settings.GetString("PLAYDATE_GIFTBOX"), Settings.GetFloat("PLAYDATE_GACHA")));
    }
}

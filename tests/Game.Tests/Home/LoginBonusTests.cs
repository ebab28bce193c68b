/*
 * Plays the login bonus scene in two ways. With the game's own page, the first and the last test
 * act as a player or merely look on, and read what is said. With the listening page, the other
 * tests send single commands and compare the answers with the panel, the captions, the music and
 * the loading screen. Both feed on ParamWatcher.loginBonus, which Open fills before the scene
 * starts and which tests may change in place before the next command reads it.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class LoginBonusTests : LoginBonusTest
{
    static Json Bonus => ParamWatcher.loginBonus!["login_bonus"]!;
    /// <summary>
    /// One character for each day of the week on the panel: 0 for a day still to come, 4 for one
    /// already taken and 1 for today's once received.
    /// </summary>
    static string Groups => string.Concat(Adv.lib_panel.twc2Item.Select(day => day.curGN));
    static Texture?[] Icons => [.. Adv.lib_panel.texItem.Select(cell => cell.Texture)];

    /// <summary>
    /// Day 2 brings "pr_tea" and day 7 "jewel" from ThisWeek. The answers are patterns, so one of
    /// the words parted by bars is enough.
    /// </summary>
    [Theory]
    [InlineData(2, false, "島レモンの紅茶", "三秒待って")]
    [InlineData(7, true, "共鳴石", "あったかい|待ってた分|潮のにおい")]
    public void A_player_is_handed_the_days_present_gives_thanks_and_goes_on_as_the_hub_would(int day, bool strokes, string present, string answer)
    {
        ParamWatcher.mst_information_array.masterJson = [new() { type = "loginadv", title = "縁日", data = "今夜です。", enddate = int.MaxValue }];
        Settings.SetString(MyPageV2Kicker.NextKey, "Notice");
        Open(day);
        var read = new List<string>();
        // Runs until the scene's script is gone. Every turn notes what is said and then does what
        // the page waits for: a tap to read on or, while the stroking guide is active, a touch or
        // a stroke on the head. The limit of 60 turns ends a page that hangs and reports what it
        // said last.
        for (int turn = 0; Adv; turn++)
        {
            Assert.True(turn < 60, $"The page stands still after: {string.Join(' ', read)}");
            read.Add(Said);
            if (!Adv.guide_nadenade!.Active)
                Player.TapAt(new Vector2(900, 100));
            else if (strokes)
                Player.Drag(NagisHead, new Vector2(50, 0), frames: 30);
            else
                Player.TapAt(NagisHead);
            Player.Wait(.5);
        }
        string all = string.Concat(read);
        Assert.All([$"きょうは{present}。", answer, "縁日今夜です。"], words => Assert.Matches(words, all));
        // Next week is announced on the seventh day and may not be mentioned on the second.
        Assert.Equal(day == 7, all.Contains("あしたからは"));
        Player.WaitFor("Webbase");
        // What the login brought is emptied on leaving, so the bonus is not handed out again.
        Assert.Equal((0, 0), (ParamWatcher.loginBonus!.Count, ADVCmds.castDic.Count));
    }

    [Fact]
    public void Days_before_today_are_taken_and_today_is_received()
    {
        OpenListening(3);
        Assert.Equal("通算ログイン    12日目\n週間ログイン     3日目", Adv.lib_panel.labText.Text);
        // On day 3 two days are taken, and the effect then marks the third. Counts outside the
        // week, 8 and 0, are shown like day 1.
        foreach (var (day, filled, received) in new[]
        {
            (3, "4400000", "4410000"), (7, "4444440", "4444441"), (8, "0000000", "1000000"), (0, "0000000", "1000000"),
        })
        {
            Bonus["login_count"] = day;
            Assert.True(Do("{ command: 'setLoginBonusIcon', num: 2 }"));
            Assert.Equal(filled, Groups);
            int id = Send("{ command: 'startLoginBonusGetEffect', wait: true }");
            Player.Wait(.3);
            // The command must still be unanswered while the particles play. The place of the 1
            // gives the day they belong to: in "4410000" it is index 2, the third day.
            Assert.True(!IsAnswered(id) && Adv.lib_panel.twc2Item[received.IndexOf('1')].Owner.GetBelow<Particles>());
            AnswerTo(id);
            Assert.Equal((received, false), (Groups, Adv.lib_panel.IsExec()));
        }
    }

    [Fact]
    public void A_picture_is_loaded_once_and_a_short_week_shows_nothing_of_the_other()
    {
        OpenListening(3);
        var before = Icons;
        Assert.Equal(ThisWeek, before.Select(icon => icon!.Name));
        // Days one and five both bring gold and must share one texture instead of loading it
        // twice.
        Assert.Same(before[0], before[4]);
        Assert.True(Do("{ command: 'setLoginBonusIcon', num: 1 }"));
        Assert.Equal(["ev_stamp", "jewel", null, null, null, null, null], Icons.Select(icon => icon?.Name));
        // The jewel was seventh this week and is second in the next; its picture is taken over,
        // not loaded anew.
        Assert.Same(before[6], Icons[1]);
        Assert.Equal(("0000000", 2), (Groups, Adv.lib_panel.loadCnt));

        Bonus.Remove("current_rewards");
        Assert.True(Do("{ command: 'setLoginBonusIcon' }", .1));
        // Without this week's presents the command falls back on the next week's.
        Assert.Equal(("0000000", "ev_stamp"), (Groups, Icons[0]!.Name));
    }

    [Fact]
    public void Caption_and_panel_hold_the_page_only_when_it_asks_for_that()
    {
        OpenListening();
        Assert.True(Do("{ command: 'waitLoginBonus' }", .02));
        Assert.True(Do("{ command: 'dispLoginBonus' }", .02));
        Assert.True(Adv.telop_go);
        Ask("{ command: 'waitLoginBonus' }");
        Assert.False(Adv.telop_go);

        var panel = Adv.lib_panel.Get<Panel>()!;
        // Showing is answered while the panel is still fading in. The command that waits is
        // answered once it is fully opaque.
        Assert.True(Do("{ command: 'dispLoginBonusPanel' }", .02) && panel.Alpha < 1);
        Ask("{ command: 'waitLoginBonusPanel' }");
        Assert.Equal(1, panel.Alpha);
        Ask("{ command: 'undispLoginBonusPanel', wait: true }");
        Assert.Equal(0, panel.Alpha);
    }

    [Fact]
    public void The_page_is_told_the_rows_of_this_weeks_presents()
    {
        OpenListening();
        string card = ParamWatcher.mst_persona_array.First().mst_persona_id, foe = ParamWatcher.mst_enemy_persona_array.First().mst_enemy_persona_id;
        // Adds a day with awkward presents. The two cards found in the tables are reported as
        // cards; the unknown one, the one without a type and the title must appear in neither
        // list.
        Bonus["current_rewards"]!.Add(Json.Parse($$"""
            { "rewards": [{ "name": "{{card}}", "reward_type": "persona" }, { "name": "{{foe}}", "reward_type": "subpersona" },
                { "name": "nobody", "reward_type": "subpersona" }, { "name": "pr_nagi" }, { "name": "pr_gen", "reward_type": "title" }] }
            """));
        var data = Ask("{ command: 'getLoginBonusData' }")["data"]!;
        Assert.Equal(ThisWeek.Distinct(), data["items"]!.Keys);
        Assert.Equal([card, foe], data["cards"]!.Keys);
        Assert.Equal(("魔素", 12), (data["items"]!["gold"]!.GetText("name"), data["login_bonus"]!.GetLong("total_login_count")));
        // The rows are put into the answer, and the stored login data must stay as they were.
        Assert.False(ParamWatcher.loginBonus!.Has("items"));
    }

    [Fact]
    public void Notices_are_those_for_the_login_that_run_now_and_say_something()
    {
        OpenListening();
        int now = ParamWatcher.DateTimeToUnixTime(Clock.UtcNow);
        // Times are seconds from now, so a notice runs by default from a minute ago to a minute
        // ahead.
        MstInformation Notice(string title, string data = "本文", string type = "loginadv", int from = -60, int until = 60) =>
            new() { title = title, data = data, type = type, startdate = now + from, enddate = now + until };
        ParamWatcher.mst_information_array.masterJson =
            [Notice("b"), Notice("early", from: 30), Notice("late", until: -30), Notice(""), Notice("empty", ""), Notice("news", type: "news"), Notice("a")];
        // Five of the seven drop out: too early, too late, without title, without text, of another
        // type. "b" before "a" shows that the order of the table is kept.
        Assert.Equal("""[{"title":"b","data":"本文"},{"title":"a","data":"本文"}]""", Ask("{ command: 'getInformationData' }")["data"]!.ToText());
    }

    [Fact]
    public void The_bar_follows_the_pages_loads_and_the_fade_in_takes_the_loading_screen_away()
    {
        OpenListening();
        var loader = SceneLoader.s_inst!;
        int before = loader.GetProgressPersent();
        Assert.InRange(before, 40, 60);
        Assert.True(Do("{ command: 'stage', file: 'stage_pier_morning' }"));
        Player.StepUntil(loader.IsLoadingGUIOn);
        Assert.InRange(loader.GetProgressPersent(), before + 1, 99);

        int id = Send("{ command: 'fadein', frame: 3 }");
        Player.Wait(.3);
        // The fade-in has begun, yet the loading screen still covers the page and no music plays.
        // Both change by the time the command is answered.
        Assert.True(loader.IsLoadingGUIOn() && VOXEMan.bgmID == null);
        AnswerTo(id);
        Assert.True(!loader.IsLoadingGUIOn() && VOXEMan.bgmID != null);
        Assert.Equal((0, LIBonus.Phase.Playing), (Adv.fadeCtrl!.Get<Panel>()!.Alpha, Adv.Get<LIBonus>()!.ph));

        Assert.False(Do("{ command: 'camera', name: 'none' }"));
        Assert.Equal(53, ADVCmds.curCam!.Depth);
        Assert.False(Do("{ command: 'nextScene' }"));
        Assert.True(Do("{ command: 'nextScene', name: 7 }"));
    }

    [Fact]
    public void A_second_visit_begins_the_page_anew()
    {
        // Leaves the first visit halfway, once the caption is there, so that leftovers would
        // disturb the second.
        Open(1);
        Player.WaitFor("LoginBonusCaption");
        Start("Webbase");
        Open(2);
        Player.StepUntil(() => Said.Contains("灯台の窓"), 20);
        Assert.All(["bonus_get", "commu_flick"], effect => Assert.True(EffectMan.EffectOn(effect, Adv.Owner, nolink: false), effect));
    }
}

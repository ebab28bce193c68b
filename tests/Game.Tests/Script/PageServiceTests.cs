/*
 * Plays a web page that asks the script engine for saved values, table data, notifications, server
 * requests and dialogs, and checks the JSON that comes back. The constructor opens the listening
 * page, so a test can post at once. Ask and Do play on until the answer is there, while Send
 * returns earlier, which leaves room to press a button or close a dialog before AnswerTo collects
 * the result. The class also acts as the notification service: its LocalPush methods write
 * requests into pushed for a test to compare.
 */
namespace GlassTide.Tests;

public class PageServiceTests : ScriptTest, LocalPush
{
    readonly List<string> pushed = [];

    public PageServiceTests() => Begin<ADVCmds>();

    /// <summary>
    /// The overloads differ in the type of time; the words "in" and "on" record which one was
    /// called.
    /// </summary>
    void LocalPush.RequestLocalNotification(string title, string subtitle, string text, string subtext, string info,
        bool sound, bool badge, int time, int key) =>
        pushed.Add($"{key} {title} in {time}");

    void LocalPush.RequestLocalNotification(string title, string subtitle, string text, string subtext, string info,
        bool sound, bool badge, string time, int key) =>
        pushed.Add($"{key} {title} on {time}");

    void LocalPush.RequestCancel(int key) { }

    [Fact]
    public void Values_come_back_in_the_type_of_their_default_and_are_deleted_also_after_a_restart()
    {
        // Each value here is a default whose type decides how the stored one is read: 1.75 comes
        // back as 1, the empty memo falls back to 'none', and the boolean flag is left out of the
        // answer.
        string Read() => Ask("{ command: 'getPrefs', values: { seen: 7.5, memo: 'none', name: '', flag: false } }")["values"]!.ToText();
        Do("{ command: 'setPrefs', values: { seen: 1.75, memo: '', name: '灯', flag: true } }");
        Assert.Equal("""{"seen":1,"memo":"none","name":"灯"}""", Read());

        // Written past setPrefs, so the key is missing from the JSPPKeys list and deletePrefs
        // leaves it alone despite its prefix. The empty and the numeric entry in keys are passed
        // over.
        Settings.SetInt("JSPP_stray", 1);
        Do("{ command: 'deletePrefs', keys: ['name', '', 5, 'stray'] }");
        Assert.Equal(["flag", "memo", "seen"], Settings.GetString("JSPPKeys").Split(',').Order());
        Assert.True(Settings.Has("JSPP_stray"));

        // A restart within the process: the services are destroyed and copied anew from their
        // template, and the phase is set to Idle again before Begin, as the base constructor did
        // the first time.
        Services.DestroyNow();
        SceneFiles.Template("services")!.Copy();
        ADVCore.ph = ADVCore.Phase.Idle;
        Begin<ADVCmds>();
        Do("{ command: 'deleteAllPrefs' }");
        Assert.Equal("""{"seen":7,"memo":"none","name":""}""", Read());
        Assert.False(Settings.Has("JSPPKeys"));
    }

    [Theory]
    [InlineData("command: 'getCharaParam', cid: ''", false)]
    [InlineData("command: 'getPersona'", false)]
    [InlineData("command: 'getPersona2', personaId: 'ps_nobody'", false)]
    [InlineData("command: 'getSkill', sid: 7", false)]
    [InlineData("command: 'getMaster'", false)]
    [InlineData("command: 'getMaster', name: ['settings', 3, 'mst_skill_array']", true)]
    [InlineData("command: 'getPrefs', values: []", true)]
    [InlineData("command: 'requestServer'", true)]
    [InlineData("command: 'loadServer'", false)]
    [InlineData("command: 'saveServer', values: 'x'", false)]
    [InlineData("command: 'replayRecording', mode: 'start'", true)]
    [InlineData("command: 'replayRecording', mode: 'rewind'", false)]
    [InlineData("command: 'analytics', event: 'x'", true)]
    [InlineData("command: 'waitExp'", true)]
    public void Without_what_it_needs_a_command_adds_nothing_to_its_answer(string command, bool result)
    {
        // An answer to which nothing was added has two entries, id and result, whether the command
        // was carried out or refused.
        var answer = Ask($"{{ {command} }}");
        Assert.Equal((result, 2), (answer.GetBool("result"), answer.Count));
    }

    [Fact]
    public void A_page_reads_the_state_and_the_tables_and_leaves_them_whole()
    {
        BuiltTables.Load();
        Assert.Equal("nagi", Ask("{ command: 'getCharaParam', cid: 'nagi' }")["data"]!.GetText("mst_chara_id"));
        // An unknown character gives a data entry that is null, not a missing one, and the lookup
        // leaves the target and the known character's values as they were.
        Assert.Equal(JsonKind.Null, Ask("{ command: 'getCharaParam', cid: 'nobody' }")["data"]!.Kind);
        Assert.Equal("nagi", ADVCtrl.target);
        Assert.NotEqual(0, ParamWatcher.charas!["nagi"]!.Count);

        Assert.EndsWith("""FriendStatus":null,"shiftSeconds":0,"story":null,"api_version":210}""", Ask("{ command: 'getPlayerParam' }")["data"]!.ToText());
        // The version is added to the answer alone; the shared player object must not gain it.
        Assert.False(ParamWatcher.player!.Has("api_version"));
        // A table named twice appears once, and 'story' adds no key.
        Assert.Equal(["player", "id", "result"], Ask("{ command: 'getMaster', name: ['player', 'story', 'player'] }").Keys);
        Assert.Equal(JsonKind.Null, Ask("{ command: 'getFriendComment', exclude: 3 }")["data"]!.Kind);

        // The level is cut to a whole number, so 30.9 is compared with the text for level 30.
        var card = Ask("{ command: 'getPersona', personaId: 'ps_nagi01', personaLv: 30.9 }");
        var special = PersonalityInfo.Find("ps_nagi01")!.m_specialMagic;
        Assert.Equal(["data", "text_n", "text_s"], card.Keys.Take(3));
        Assert.Equal(PersonalityInfo.GetMagicTextWithCalcPower(MagicInfo.Find(special.m_id)!, special, 30), card.GetText("text_s"));
        string skill = ParamWatcher.mst_skill_array.index.Keys.First();
        Assert.Equal(PersonalityInfo.GetCardSkilFomatedText(skill, 4).Replace("&br;", ""),
            Ask($"{{ command: 'getSkill', sid: '{skill}', slv: 4 }}").GetText("text"));
    }

    [Fact]
    public void Events_and_notifications_take_only_what_is_well_formed()
    {
        // The array is read as name and value pairs. The object value, the numeric name 4 and the
        // unpaired 'odd' are dropped, and the second 'n' replaces 1 by 2.5 in the first one's
        // place.
        Do("{ command: 'analytics', event: 'met', data: ['n', 1, 'ok', true, 'what', {}, 4, 4, 'n', 2.5, 'odd'] }");
        ExpectLog("""Event met: {"n":2.5,"ok":true}""");

        LocalNotificationManager.push = this;
        const string Call = "command: 'localNotification', title: '潮', subtitle: '', text: '', subtext: '', info: '', sound: true, key: 3, time: 10.9";
        Do($"{{ {Call} }}");
        // With a date the text overload is called although time is still given; without one, 10.9
        // is cut to 10.
        Do($"{{ {Call}, badge: false, date: 'Friday' }}");
        Assert.Equal(["3 潮 in 10", "3 潮 on Friday"], pushed);

        Do("{ command: 'crashRecoveryOff', iOS: true }");
        Assert.True(CrashWatch.IsUseOK());
        Do("{ command: 'crashRecoveryOff', Android: true }");
        Assert.False(CrashWatch.IsUseOK());
    }

    [Fact]
    public void Nobody_keeps_a_pages_values_but_the_embedded_server_knows_the_topic()
    {
        Server.GameServer.Install();
        // Saving hands back an empty object, and loading returns the values that the page sent
        // along.
        Assert.Equal("{}", Ask("{ command: 'saveServer', values: { b: 'z' } }")["values"]!.ToText());
        Assert.Equal("""{"a":"x","b":"y"}""", Ask("{ command: 'loadServer', values: { a: 'x', b: 'y' } }")["values"]!.ToText());
        Assert.NotEmpty(Ask("{ command: 'getTopic' }")["data"]!["topic"]!.GetText("title"));
    }

    [Fact]
    public void A_failed_request_is_told_to_the_player_and_to_the_page()
    {
        // The reply lambda captures this variable, so assigning it later changes what the server
        // says from then on. The failure is in the body; the HTTP status stays 200.
        int status = 4094;
        Http.Server = _ => new HttpReply(200, $$"""{"status_code":{{status}},"behavior_code":0}""");
        Assert.Equal(JsonKind.Null, Ask("{ command: 'getTopic' }")["data"]!.Kind);
        Assert.Equal(4094, Ask("{ command: 'requestServer', api: '/a', no_errmsg: true }").GetLong("status_code"));
        // An address that does not start with a single / is answered with 9999 and logged.
        Assert.Equal(9999, Ask("{ command: 'requestServer', api: '@elsewhere/a', no_errmsg: true }").GetLong("status_code"));
        ExpectLog("begins with a single /");

        status = 4001;
        // Sent without waiting for the answer, because the error window has to be pressed first.
        int request = Send("{ command: 'requestServer', api: '/a' }");
        PressError(0);
        Assert.Equal(4001, AnswerTo(request).GetLong("status_code"));
    }

    [Fact]
    public void The_dialogs_answer_when_they_close()
    {
        // Bare scenes stand in for the real dialogs; the test closes them by calling their act
        // callbacks itself.
        SceneFiles.Offer("scenes/Changename.xml", """<scene name="Changename"><object name="Changename"><Changename/></object></scene>""");
        SceneFiles.Offer("scenes/InputComment.xml", """<scene name="InputComment"><object name="InputComment"/></scene>""");
        int name = Send("{ command: 'NameEntry' }");
        Step(5);
        // Set after the dialog has opened: the answer takes the nickname that the player has when
        // it closes.
        ParamWatcher.player = new Json { ["nickname"] = "灯守" };
        window_changename.act!();
        Assert.Equal("灯守", AnswerTo(name).GetText("nickname"));
        Assert.Null(SceneObject.Find("Changename"));

        ADVCtrl.require_cp = 2;
        int comment = Send("{ command: 'inputComment', title: '海' }");
        Step(5);
        Assert.Equal(("海", 2), (window_inputcomment.titleStr, window_inputcomment.requireCP));
        // A status of 4072 makes the inner result false, yet the comment still reaches the page.
        InputComment.act!(4072, "しずか");
        Assert.Equal("""{"result":false,"comment":"しずか"}""", AnswerTo(comment)["data"]!.ToText());
    }

    [Fact]
    public void An_error_waits_for_the_one_before_halts_the_engine_and_retries()
    {
        ADVCore.JsCall(new Json { ["com"] = "last" });
        ErrDlg.Open(MsgDlgCore.WindowSize.S, "先客", "OK", null);
        // Another error is already open, so this one waits for it and the engine keeps running, as
        // the next command shows.
        Post("{ command: 'imErrDlgWithID', msgId: 'script_timeout_0' }");
        Assert.True(Do("{ command: 'log' }"));
        int waiting = Send("{ command: 'wait', frame: 90 }");
        PressError(0);
        int dropped = Send("{ command: 'log' }");
        PressError(1);
        Assert.True(Do("{ command: 'log' }"));
        // The two presses play for at least four seconds, longer than the three that 90 frames
        // take, so the wait was dropped and not just late. Two messages were heard because the
        // retry sends the last call again.
        Assert.Equal((false, false, 2), (IsAnswered(waiting), IsAnswered(dropped), Messages.Count));
        Assert.False(MsgDlg.IsBgOpening());
    }

    [Fact]
    public void An_error_of_unknown_id_shows_the_pages_own_text_and_restarts()
    {
        Post("{ command: 'imErrDlgWithID', msgId: 'no_such_text', msg: '割れました' }");
        Player.Wait(1);
        Assert.Contains(SceneObject.All<Label>(), label => label.Text == "割れました");
        // The first button restarts, which destroys the services.
        PressError(0);
        Assert.True(Services.IsDestroyed);
    }
}

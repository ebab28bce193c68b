/*
 * Runs the talk scene from the static fields that hand it over up to the scene that follows. The
 * constructor offers an empty scene as ADVCtrl.nextScene, so reaching it proves that the talk has
 * ended. Open loads a page by its address, while Play first defines a short script in the page and
 * then opens it as a talk. Tests set ADVCtrl, ParamWatcher and Settings before they call Play,
 * since the scene takes its input from there.
 */
namespace GlassTide.Tests;

/// <summary>The talk scene from its hand-off to the next scene, with the game's own page and short scripts.</summary>
public class TalkSceneTests : LocalTest
{
    const string Next = "after_the_talk";

    public TalkSceneTests()
    {
        SceneFiles.Offer($"scenes/{Next}.xml", $"""<scene name="{Next}"/>""");
        ADVCtrl.nextScene = Next;
    }

    static ADVCtrl Talk => ADVCtrl.s_inst!;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_story_is_skipped_by_the_button_or_the_back_key_once_it_has_faded_in(bool byKey)
    {
        Open("story=q1_1_a");
        // While the story still fades in there is no skip button, so the test waits for it before
        // it presses anything.
        Assert.False(Talk.skip_btn.IsActive());
        Player.StepUntil(Talk.skip_btn.IsActive);
        if (byKey)
            Player.Press(Key.Escape);
        else
            Player.Tap("skip");
        AwaitNextScene();
        // Skipping has to clear the cast as well, because castDic is static and would carry its
        // people into the next talk.
        Assert.Empty(ADVCmds.castDic);
    }

    [Fact]
    public void The_back_key_leaves_a_dialog_of_the_page_before_it_skips_the_story()
    {
        Play("await ask('NameEntry'); say('nagi', 'はい。')");
        Player.WaitFor("button_send");
        Player.StepUntil(Talk.skip_btn.IsActive);
        Player.Press(Key.Escape); // leaves the text field
        // The second press closes the name dialog, and only a third may skip the story.
        Player.Press(Key.Escape);
        Assert.Null(SceneObject.Find(Changename.Scene));
        // A second passes to show that the press which closed the dialog did not also skip the
        // talk behind it.
        Player.Wait(1);
        Assert.Equal(ADVCtrl.Phase.Playing, Talk.ph);
        Player.Press(Key.Escape);
        AwaitNextScene();
    }

    [Fact]
    public void A_talk_resets_its_hand_off_and_commits_the_pending_point_talk()
    {
        ADVCtrl.isNormalCommu = true;
        ADVCtrl.skip_btn_on = false;
        ADVCtrl.target = "nagi";
        // A pending request stands in Settings; when the talk has ended, its content must have
        // moved from RequestKey to SaveKey.
        Settings.SetString(PointCommu.RequestKey, "{}");
        Play("send('sendResult', { value: '2' }); await played()");
        Assert.False(Talk.skip_btn.Owner.Active);
        AwaitNextScene();
        // The hand-off fields go back to their defaults, or the next talk would start with this
        // one's target and hidden skip button.
        Assert.Equal((false, true, ""), (ADVCtrl.isNormalCommu, ADVCtrl.skip_btn_on, ADVCtrl.target));
        Assert.Equal(("{}", false), (Settings.GetString(PointCommu.SaveKey), Settings.Has(PointCommu.RequestKey)));
    }

    [Fact]
    public void Only_a_character_who_was_not_there_before_is_introduced_and_only_once()
    {
        ADVCtrl.isNormalCommu = true;
        // The state before the talk lists everybody but nagi, so toma's card brings no
        // introduction, and the second card of nagi brings no second one.
        ADVCtrl.start_jo = new Json
        {
            ["charas"] = Json.Array(ParamWatcher.charas!.Keys.Where(id => id != "nagi").Select(id => new Json { ["mst_chara_id"] = id })),
        };
        Play("""
            send('sendResult', { value: '0' });
            for (const name of ['ps_toma01', 'ps_nagi01', 'ps_nagi01']) { send('cardIn', { name }); send('cardOut'); }
            """);
        var window = Player.WaitFor(CharaGetCtrl.GetRootName(), 20).Get<CharaGetCtrl>()!;
        Assert.Empty(Talk.hsNewface);
        Player.Wait(3);
        window.Close();
        // The next scene comes without another window to close, which shows that nagi was
        // introduced once.
        AwaitNextScene();
    }

    [Fact]
    public void The_meters_count_up_to_the_characters_new_state()
    {
        // Exactly the experience that level 5 needs, with a gain of 1, means that the character
        // stood one point below it before the talk.
        int threshold = ParamWatcher.mst_lvup_chara_array.GetExpInLv(5);
        ADVCtrl.target = "nagi";
        var nagi = ParamWatcher.charas!["nagi"]!;
        // Each value is the new state and its d-key the gain, so the meters start at the
        // difference: dp at 100 - 30 = 70, hp at 500 - 20 = 480.
        foreach (var (key, value) in new[] { ("dp", 100), ("dDp", 30), ("chara_exp", threshold), ("dChara_exp", 1), ("hp", 500), ("dHp", 20) })
            nagi[key] = value;
        Play("send('dereMeterUp', { frame: 30 }); send('charaMeterUp', { frame: 0, wait: true })");

        Player.StepUntil(Talk.dereMeter.IsDisp);
        Player.Wait(.5);
        // Thirty frames take one second, so after half of it the meter has gone from 70 to about
        // 85 on its way to 100.
        Assert.InRange(Talk.dereMeter.dp, 84, 86);
        // The first tap does not wait for the count to finish: the level dialog has to follow
        // within a second.
        Player.TapWhenReady("fullscreenBtn");
        Player.StepUntil(() => Talk.charaLvMeter.dialog2.Active, 1);
        Assert.True(Talk.dereMeter.fx2);
        Assert.Equal(("5", "480", "500"), (Talk.charaLvMeter.labLv.Text, Talk.charaLvMeter.labHp0.Text, Talk.charaLvMeter.labHp1.Text));
        Player.TapWhenReady("fullscreenBtn");
        AwaitNextScene();
    }

    [Fact]
    public void The_players_meter_is_empty_at_the_highest_level_and_lists_a_raised_maximum()
    {
        var player = ParamWatcher.player!;
        // The experience is that of the last row, so there is no next level to fill the bar for. A
        // maximum that did not rise gets no line, which is why CP takes the first slot.
        foreach (var (key, value) in new[]
        {
            ("exp", ParamWatcher.mst_lvup_player_array.Last().exp), ("dExp", 1), ("dMax_bp", 0), ("max_cp", 105), ("dMax_cp", 5),
        })
            player[key] = value;
        Play("send('dispPlayerExp')");
        var meter = Talk.playerLvMeter;
        Player.StepUntil(() => meter.maxBCP[0].after.Text != "");
        Assert.Equal((0, "CPの上限　100", "105"), (meter.sprBar.Value, meter.maxBCP[0].before.Text, meter.maxBCP[0].after.Text));
        Player.Wait(1);
        Player.TapAt(new(300, 300));
        AwaitNextScene();
    }

    [Fact]
    public void An_event_talk_lists_its_points_by_source_and_then_adds_the_bonus()
    {
        ADVCtrl.isChanceTime = 1;
        CommuSelCtrl3.eventInfo = new Json { ["point_mst_item_id"] = "ev_lantern" };
        ParamWatcher.player!["items"] = Json.Parse("""[{ "mst_item_id": "ev_lantern", "count": 100 }]""");
        // Gold is no event point and is left out, and the two entries of source A add up to 10 + 5
        // = 15.
        ParamWatcher.rewards = Json.Parse("""
            [{ "name": "ev_lantern", "extstr": "A", "count": 10 }, { "name": "gold", "extstr": "A", "count": 7 },
             { "name": "ev_lantern", "extstr": "B", "count": 30 }, { "name": "ev_lantern", "extstr": "A", "count": 5 }]
            """)!;
        Play("send('dispEventResult')");
        var window = Player.WaitFor("001").GetAbove<BattleEventResultUI>()!;
        // The counts arrive with the bonus included, so the window first shows them without it: 15
        // / 1.5 = 10, 30 / 1.5 = 20, together 30, and a total of 100 - 15 = 85.
        Assert.Equal(["A", "10", "B", "20", "30", "85"], Shown());
        Player.WaitFor("002");
        // Now the bonus is in: 15 + 30 = 45, and the total reaches the 100 that the player owns.
        Assert.Equal(["A", "15", "B", "30", "チャンスタイム", "X1.5", "45", "100"], Shown());
        Player.TapWhenReady("fullscreenBtn");
        AwaitNextScene();

        IEnumerable<string> Shown() => window.m_grid.Owner.GetAllBelow<Label>().Append(window.m_targetCountLabel).Append(window.m_totalCountLabel)
            .Select(label => label.Text).Where(text => text != "");
    }

    /// <summary>
    /// Blanks around keys and values go, a pair without an equals sign is dropped, and the later of
    /// two equal keys wins. An address with chara also gets the present keys, with nulls if there
    /// is no present; a story gets none.
    /// </summary>
    [Theory]
    [InlineData("story = q1_1_a &broken&story=q1_1_b", "", """{"story":"q1_1_b"}""")]
    [InlineData("a=1&chara=x", "", """{"a":"1","chara":"x","present":null,"present_rank":null,"boost_scale":1}""")]
    [InlineData("chara=x", "tea", """{"chara":"x","present":"tea","present_rank":1,"boost_scale":1}""")]
    public void The_page_gets_the_pairs_of_its_address_and_only_a_talk_its_present(string url, string present, string keys)
    {
        ADVCtrl.SetUrl(url);
        ADVCtrl.present = present;
        Assert.Equal(keys, ADVCtrl.PageKeys().ToText());
    }

    [Fact]
    public void A_page_from_elsewhere_is_never_loaded()
    {
        ADVCtrl.SetUrl("https://elsewhere.example/talk.html");
        Scenes.Load(ADVCtrl.Scene);
        // The scene must move on by itself, as a talk that loads nothing would otherwise leave the
        // player stuck.
        AwaitNextScene();
        ExpectLog("none is loaded from elsewhere");
    }

    void Open(string url)
    {
        ADVCtrl.SetUrl(url);
        Scenes.Load(ADVCtrl.Scene);
        Player.StepUntil(() => ADVCtrl.s_inst?.ph == ADVCtrl.Phase.Playing);
    }

    /// <summary>Plays these lines as a talk, after a fade-in.</summary>
    void Play(string lines)
    {
        // The page has to be up before the script can be defined in it, hence the set-up, the
        // change of mode and the wait for isReady. Open then finds talks.test by the address
        // chara=test.
        new SceneObject("Screen before").Add<ADVCmds>().SetCmdSet();
        ADVCore.SetUp();
        ADVCore.ChangeMode(ADVCore.Mode.TOP, null);
        Player.StepUntil(() => ADVCore.isReady);
        // The lines run inside an async function, so they may use await; fadeIn(0) comes first to
        // uncover the screen.
        Assert.True(ADVCore.webview!.Run($"talks.test = async () => {{ fadeIn(0); {lines} }}"));
        Open("chara=test");
    }

    void AwaitNextScene() => Player.StepUntil(() => Scenes.Active.Name == Next, 20, "the next scene");
}

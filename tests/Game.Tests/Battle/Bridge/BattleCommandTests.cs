/*
 * Checks the battle script from both sides: commands go in as a page would send them, and the
 * effects are read from Adv, the cast, the cameras and the widgets. Do reports whether a command
 * was accepted, Ask returns its reply, and Send leaves it running until AnswerTo. Some tests call
 * Adv directly where the game would start a cut-in, a special or a result. Cast, cameras and
 * tables are static, so tests compare them with an earlier snapshot or put them back.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The battle's commands, sent by a page that only listens.</summary>
public class BattleCommandTests : BattleScriptTest
{
    /// <summary>
    /// xUnit creates the class anew for each test and each row of a theory, so every case starts
    /// from its own Begin.
    /// </summary>
    public BattleCommandTests() => Begin(Adv);

    [Fact]
    public void The_quest_comes_with_its_rows_levels_and_texts()
    {
        var data = Ask("{ command: 'getBattleData' }")["data"]!;
        var nagi = data["deck"]!["charas"]![0];

        Assert.Equal(["ps_nagi01", "ps_toma01", "ep_shizuku1", "ps_riku01", "ps_iori01"], data["cards"]!.Keys);
        Assert.Equal("朝凪一閃", data["magics"]!["ps_nagi01_s"]!.GetText("name"));
        Assert.Equal(("ナギ", 1, 3), (nagi.GetText("shortName"), nagi.GetLong("chara_lv"), nagi.GetLong("skill_lv")));
        // The expected text is built for level 3, the skill_lv checked above, so a text made for
        // another level would not match.
        Assert.Equal(PersonalityInfo.GetCardSkilFomatedText("ps_nagi01_k", 3), nagi["skill"]!.GetText("text"));
        Assert.NotEqual(nagi["skill"]!.GetText("text"), data["deck"]!["charas"]![1]["boosters"]![0]["skill"]!.GetText("text"));
    }

    [Fact]
    public void Enemy_forms_that_name_each_other_end_the_chain()
    {
        // The walk goes from en_shizuku to en_kasa and back to en_shizuku. It has to stop there,
        // after two steps; following the links until one is empty would never end.
        var (first, second) = (ParamWatcher.mst_enemy_array["en_shizuku"]!, ParamWatcher.mst_enemy_array["en_kasa"]!);
        first.change_enemy_id = "en_kasa";
        second.change_enemy_id = "en_shizuku";
        try
        {
            Adv.SetData(Quest());
            Assert.Equal(["en_kasa", "en_shizuku"], Adv.GetEnemyArray(1)![0]["changes"]!.Items.Select(step => step.GetText("change_enemy_id")));
        }
        finally
        {
            // The rows belong to a static table that other tests read too, so the links are
            // cleared even when an assertion fails.
            first.change_enemy_id = second.change_enemy_id = "";
        }
    }

    [Fact]
    public void The_cast_shares_models_survives_a_reload_and_leaves_with_its_wave()
    {
        LoadCast(1);
        // Loading the same wave again must neither add positions nor replace the shared model with
        // separate ones.
        LoadCast(1);
        var shared = ADVCmds.castDic["W1E2"].go!;
        Assert.Equal(["P1", "P2", "W1E2", "W1E3"], ADVCmds.castDic.Keys.Order());
        Assert.Same(shared, ADVCmds.castDic["W1E3"].go);
        Assert.Same(Adv.charInstPos, shared.Parent!.Parent);
        Assert.Equal("黒瀬リク", Adv.spnameDic["W1E3"]);
        Assert.True(CModelHolder.s_inst!.IsExistSD("SD_en_shizuku01"));

        // The second wave drops W1E2 and W1E3 but keeps the party. The model both enemies used
        // moves to the holder's pool at once and is gone only after the next step, hence the two
        // separate checks.
        LoadCast(2);
        Assert.Equal(["P1", "P2"], ADVCmds.castDic.Keys.Order());
        Assert.Same(CModelHolder.s_inst.pool, shared.Parent);
        Step(); // nobody waits for the holder to free it
        Assert.False(CModelHolder.s_inst.IsExistSD("SD_en_shizuku01"));
    }

    [Fact]
    public void End_clears_the_stage_and_keeps_the_completion_that_its_own_completion_sets()
    {
        LoadCast(1);
        var results = new List<string>();
        // The first completion registers the second while it is still running. If the end command
        // cleared the completion after calling it, the second would be lost.
        Adv.StartRaidResult(result =>
        {
            results.Add(result!.ToText());
            Adv.StartPVPResult(true, second => results.Add(second!.ToText()));
        });
        Assert.True(Do("{ command: 'stage', file: 'stage_plain' }") && Do("{ command: 'camera', name: 'wide' }"));
        Assert.True(Do("{ command: 'setpos', posid: 'P1', pos: 'left' }") && Do("{ command: 'capture' }"));
        Assert.True(Do("{ command: 'sendAttackResult', data: { com: 'skill' } }"));
        var camera = ADVCmds.curCam!;
        Assert.Equal(53, camera.Depth);

        // The first end delivers the skill data and thereby starts the second result. The second
        // end delivers an empty object, because the data has been used up. The third finds no
        // completion and must add nothing.
        Do("{ command: 'end' }");
        Do("{ command: 'end' }");
        Do("{ command: 'end' }");

        Assert.Equal(["""{"com":"skill"}""", "{}"], results);
        Assert.Equal((false, 0, false, false), (camera.Enabled, camera.Depth, Adv.pvpFlipCam!.Enabled, Adv.capture_fl));
        // The setpos command had placed the model on the stage; at the end it has to be back under
        // its usual parent.
        Assert.Same(Adv.charInstPos, ADVCmds.castDic["P1"].go!.Parent!.Parent);
    }

    [Fact]
    public void A_cut_in_runs_once_however_often_the_page_answers_and_leaves_all_cameras_as_they_were()
    {
        // Copied into a list, because the renderer's own cameras change during the capture and the
        // copy is what they are compared with at the end.
        var running = Renderer.Cameras.ToList();
        int ended = 0;
        Adv.PlayCutIn(new() { posIdLst = ["P2 flip", "", "W1E3", "P1"] }, callBeforeScript: true, synchro: false, () => ended++);
        Step(2);
        // Only two of the four entries reach the page: the word after P2 is cut off, and the empty
        // entry and P1 are left out.
        Assert.Equal("""["P2","W1E3"]""", Messages.Single()["posid"]!.ToText());

        Post("{ command: 'beforeCutinEnd' }");
        Player.StepUntil(() => Adv.lstCam.Count > 0);
        // While the capture holds the other cameras in lstCam, its own is the only one that still
        // draws.
        Assert.Equal(Adv.capCam, Renderer.Cameras);
        Player.StepUntil(() => ended > 0);
        // A late second answer. The wait after it gives a wrongly repeated cut-in the time to
        // raise the count above 1.
        Do("{ command: 'beforeCutinEnd' }");
        Player.Wait(1);

        Assert.Equal((1, false), (ended, Adv.capture_fl));
        Assert.Equal(running, Renderer.Cameras);
    }

    [Fact]
    public void Leaving_during_a_capture_switches_the_dialogs_cameras_on_again()
    {
        // Cameras below Adv's owner are destroyed along with it, so only the others can be
        // expected back.
        var others = Renderer.Cameras.Where(camera => !camera.Owner.IsBelow(Adv.Owner)).ToList();
        Adv.PlayCutIn(null, callBeforeScript: false, synchro: false, null);
        Player.StepUntil(() => Adv.lstCam.Count > 0);
        Adv.Owner.DestroyNow();
        // Without this check two empty lists would be equal and the test would prove nothing.
        Assert.NotEmpty(others);
        Assert.Equal(others, Renderer.Cameras);
    }

    /// <summary>
    /// Each setting affects only its own kind: with specials at 1, an assist still plays. The value
    /// 2 does not skip a special, and an assist without a position plays even when assists are to
    /// be skipped.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false, "", true)]
    [InlineData(2, 0, false, "", false)]
    [InlineData(1, 0, true, "sub1", false)]
    [InlineData(0, 1, true, "sub1", true)]
    [InlineData(0, 1, true, "", false)]
    public void Settings_skip_specials_and_assists(int skipSpecials, int skipAssists, bool isAssist, string assistPosition, bool isSkipped)
    {
        Settings.SetInt(ADVBattle.SkipSPMagicKey, skipSpecials);
        Settings.SetInt(ADVBattle.SkipSubMagicKey, skipAssists);
        // The copy is made after the settings are written, so it finds them however early it reads
        // them.
        var fresh = SceneFiles.Template("battle/script")!.Copy().Get<ADVBattle>()!;
        bool isOver = false;
        fresh.StartSPMagic("P1", isAssist, assistPosition, 0, "ps_nagi01_s", null, null, _ => isOver = true, false);
        Step(2);
        // A skipped special completes without a word to the page; one that plays has sent its
        // single message and is still waiting.
        Assert.Equal((isSkipped, isSkipped ? 0 : 1), (isOver, Messages.Count));
    }

    [Fact]
    public void Fades_wait_for_their_end_and_a_specials_fade_out_gives_the_screen_back()
    {
        Adv.StartSPMagic("P1", false, "", 0, "ps_nagi01_s", null, null, null, true);
        Assert.True(Do("{ command: 'fadeOutBTL' }") && Do("{ command: 'fadeInBTL', frame: 3 }"));
        Assert.Equal(ADVBattle.FadeState.Shown, Adv.fadestate);
        // The first fade out and in leave the state at Shown. Fading out from there ends the
        // special's picture: the state returns to Idle and the capture is released.
        Do("{ command: 'fadeOutBTL' }");
        Assert.Equal((ADVBattle.FadeState.Idle, false), (Adv.fadestate, Adv.capture_fl));

        // The mirrored cameras outlast the fade and go only with the end command.
        Assert.Equal(2, Renderer.Cameras.Count(camera => camera.Mirrored));
        Do("{ command: 'end' }");
        Assert.DoesNotContain(Renderer.Cameras, camera => camera.Mirrored);
    }

    /// <summary>
    /// The name is looked up by character or by place in the cast. A given posid goes before the
    /// icon, so the unknown P9 leaves the name empty, and nameStr goes before both.
    /// </summary>
    [Theory]
    [InlineData("icon: 'nagi'", "ナギ")]
    [InlineData("icon: 'W1E2'", "黒瀬リク")]
    [InlineData("icon: 'nagi', posid: 'P9'", "")]
    [InlineData("icon: 'nagi', posid: 'W1E2', nameStr: '声'", "声")]
    public void Text_names_its_speaker_and_does_not_wait(string speaker, string name)
    {
        Adv.spnameDic["W1E2"] = "黒瀬リク";
        // The short limit is the point: a text that waited for a tap would not be answered within
        // .1 s.
        Assert.True(Do($"{{ command: 'text', str: '行くよ', {speaker} }}", seconds: .1));
        Assert.Equal(name, Adv.labelNameArea!.Text);
    }

    /// <summary>
    /// Each row breaks one rule, such as a wrong type, an unknown place, a missing argument, a path
    /// that climbs out of its folder or a texture that was not loaded first.
    /// </summary>
    [Theory]
    [InlineData("{ command: 'text', str: 5 }")]
    [InlineData("{ command: 'setpos', posid: 'P9', pos: 'left' }")]
    [InlineData("{ command: 'specialBg', on: true, type: 7 }")]
    [InlineData("{ command: 'setBackColor', col: 'red' }")]
    [InlineData("{ command: 'dispExp', idx: 4 }")]
    [InlineData("{ command: 'setExpValues', idx: 0, current: 5 }")]
    [InlineData("{ command: 'loadExAsset', name: '../saves/player' }")]
    [InlineData("{ command: 'dispExTex', name: 'never_loaded' }")]
    [InlineData("{ command: 'dispCard' }")]
    public void Bad_arguments_are_refused(string command) => Assert.False(Do(command));

    [Fact]
    public void Extra_textures_are_shown_by_number_and_go_at_the_end()
    {
        const string Name = "name: 'ps_nagi01_m'";
        Assert.True(Do($"{{ command: 'loadExAsset', {Name} }}") && Do($"{{ command: 'dispExTex', {Name} }}"));
        // Without num the texture took number 0, so showing it there again is refused. So is
        // showing it as an asset, though number 5 is free.
        Assert.False(Do($"{{ command: 'dispExTex', {Name} }}") || Do($"{{ command: 'dispExAsset', {Name}, num: 5 }}"));
        // The fraction is cut off: 1.9 becomes 1, which appears both in the key after the @ and as
        // the depth.
        Assert.True(Do($"{{ command: 'dispExTex', {Name}, num: 1.9, pos: [30, 40], size: [90, 120] }}"));
        var second = Adv.dicExGO["ps_nagi01_m@1"].Get<TextureWidget>()!;
        Assert.Equal((1, 90, new Vector3(30, 40, 0)), (second.Depth, second.Width, second.Owner.LocalPosition));

        Do("{ command: 'end' }");
        Assert.Empty(Adv.exPanel.Owner.GetAllBelow<TextureWidget>());
        Assert.Empty(Adv.dicExAsset);
    }

    [Fact]
    public void An_extra_asset_comes_and_goes_with_its_tweens()
    {
        const string Name = "name: 'talk_title'";
        Assert.True(Do($"{{ command: 'loadExAsset', {Name} }}") && Do($"{{ command: 'dispExAsset', {Name} }}"));
        var shown = Adv.dicExGO["talk_title@0"];
        Assert.Equal(1, shown.Get<Panel>()!.Alpha);

        // Sent without waiting, so the test can look into the middle of the tween: after .2 s the
        // object still exists and the command is unanswered. The answer comes only once the object
        // is destroyed.
        int leaving = Send($"{{ command: 'undispExAsset', {Name} }}");
        Player.Wait(.2);
        Assert.Equal((false, false), (IsAnswered(leaving), shown.IsDestroyed));
        AnswerTo(leaving);
        Assert.True(shown.IsDestroyed);
        Assert.Empty(Adv.dicExGO);
    }

    [Fact]
    public void A_panel_counts_only_what_the_character_has_gained_and_shows_its_level_up()
    {
        // Nagi stands 10 above the start of level 8 after gaining 20, so she began 10 below it.
        // The panel therefore opens at level 7 and counts up to 8.
        int threshold = ParamWatcher.mst_lvup_chara_array.GetExpInLv(8);
        var nagi = ParamWatcher.charas!["nagi"]!;
        nagi["chara_exp"] = threshold + 10;
        nagi["dChara_exp"] = 20;
        var (panel, telop) = (Adv.expResultMan!.exps[0], Adv.expResultMan.lvups[0]);

        // These values differ from the character's own on purpose: the panel must show +20, not
        // +300, and stop at threshold + 10, not at threshold + 100.
        Do($"{{ command: 'setExpValues', idx: 0, current: {threshold + 100}, reward: 300 }}");
        Do("{ command: 'dispExp', idx: 0 }");
        Assert.Equal(("ナギ", "+20", "7"), (panel.m_name.Text, panel.m_plus.Text, panel.m_level.Text));
        Do("{ command: 'startExpUp', idx: 0, frame: 15 }");
        Do("{ command: 'waitExp' }");
        Assert.Equal(($"{threshold + 10}", "8", 1), (panel.m_exp.Text, panel.m_level.Text, telop.Get<Panel>()!.Alpha));

        Do("{ command: 'dispExp', idx: 0, on: false }");
        // Hiding is not immediate; the pause lets the panel and the level-up sign go before they
        // are checked.
        Player.Wait(.5);
        Assert.Equal((false, 0), (panel.Owner.Active, telop.Get<Panel>()!.Alpha));
    }

    [Fact]
    public void A_gain_of_0_is_shown_with_its_gauges_which_are_empty_at_the_highest_level()
    {
        var panel = Adv.expResultMan!.exps[0];
        // Both totals lie beyond the last level, where no next level is left to fill a gauge
        // towards, so the bars stand at 0 but stay visible.
        Do("{ command: 'setExpValues', idx: 0, current: 99999999, reward: 0 }");
        Do("{ command: 'dispExp', idx: 0 }");
        Adv.playerLvMeter.Owner.Active = true;
        ParamWatcher.player!["exp"] = int.MaxValue;
        ParamWatcher.player["dExp"] = 0;
        // An empty reply holds no rewards, which must read as 0 gold and not hide the label.
        Adv.playerLvMeter.SetValue(new Json());
        Assert.Equal(("+0", "0", "0"), (panel.m_plus.Text, Adv.playerLvMeter.labGetExp!.Text, Adv.playerLvMeter.labGetGold.Text));
        Assert.All(new Component[] { panel.m_plus, panel.m_bar, Adv.playerLvMeter.labGetExp, Adv.playerLvMeter.labGetGold, Adv.playerLvMeter.sprBar },
            part => Assert.True(part.Owner.ActiveInScene));
        Assert.Equal((0f, 0f), (panel.m_bar.Value, Adv.playerLvMeter.sprBar.Value));
    }

    /// <summary>
    /// Counts 100 + 30 = 130: the 30.9 loses its fraction, the 5000 are left out as a point_reward,
    /// and the jewel is not gold. An entry without a drop_type counts.
    /// </summary>
    [Fact]
    public void Gold_from_an_events_point_table_is_not_counted_as_won() => Assert.Equal(130, ADVPlayerLvMeterB.GainedGold(Json.Parse("""
        { "rewards": [
          { "reward_type": "item", "name": "gold", "count": 100 }, { "reward_type": "item", "name": "gold", "count": 30.9, "drop_type": "drop" },
          { "reward_type": "item", "name": "gold", "count": 5000, "drop_type": "point_reward" }, { "reward_type": "item", "name": "jewel", "count": 1 } ] }
        """)));
}

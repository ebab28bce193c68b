namespace GlassTide.Tests;

/// <summary>The game's own battle page. Nothing times out in a battle, so every event has to get its answer, and only one.</summary>
public class BattlePageTests : BattleScriptTest
{
    const string Arrived = "ごほうびが届きました", InPresentBox = "ホームの「プレゼント」で受け取れます";

    static readonly Json Status = Json.Parse("""
        { "wave_id": 1, "charas": {
          "P1": { "hp": 90, "name": "汐見ナギ", "shortName": "ナギ", "mst_persona_id": "ps_nagi01" },
          "P2": { "hp": 40, "name": "鳴海トウマ", "shortName": "トウマ", "mst_persona_id": "ps_toma01" },
          "W1E1": { "hp": 10, "shortName": "しずく", "mst_persona_id": "ep_shizuku1" },
          "W1E2": { "hp": 70, "shortName": "リク", "mst_persona_id": "ps_riku01" },
          "W1E3": { "hp": 70, "shortName": "リク", "mst_persona_id": "ps_riku01" } } }
        """)!;

    public BattlePageTests()
    {
        SceneFiles.Offer("templates/continue_sounds.xml", """
            <template name="continue_sounds"><object name="Sounds"><SoundZMBSet zmb="bt_continue_again bt_continue_quit"/><SoundZMBTypeSet/></object></template>
            """);
        SceneFiles.Template("continue_sounds")!.Copy().Get<SoundZMBTypeSet>()!.Entry(null);
        BeginStory(Adv, ADVCore.Mode.BATTLE);
    }

    [Fact]
    public void Events_that_show_nothing_are_answered_at_once()
    {
        Await(Adv.StartRaidResult);
        Await(done => Adv.StartPVPResult(false, done));
        Await(Adv.StartRelayStageInit);
        Await(done => Adv.StartIntervalSkill(1, null, done));
        Await(done => Adv.StartBtlScr("P1", ["W1E1"], "ps_nagi01_n", "", false, done));
        Await(done => Adv.PlayCutIn(new() { posIdLst = ["P1"] }, true, false, () => done(null)));
    }

    [Fact]
    public void Notices_do_not_answer_the_event_that_follows_them()
    {
        Adv.SendDead(["W1E1"], false);
        Adv.StartMultiDeckWaveInit(2, null, null);
        var answer = Await(done => Adv.SelectActionTarget("any", "P1", "", ["W1E2", "W1E1"], "", "ps_nagi01_s", Status.Copy(), null, done));
        Assert.Equal("""["W1E1"]""", answer!["target"]!.ToText());
    }

    [Fact]
    public void The_skills_of_all_living_fighters_fire_and_are_named()
    {
        Assert.Equal("P2 ps_toma01_k, W1E2 ps_riku01_k", FireSkills(first: true, "W1E1", "W1E2"));
        Assert.Contains("トウマ「よく食べる」", TextsOn(Adv.skillLabel));
    }

    [Fact]
    public void Enemies_tell_of_a_habit_once_a_battle()
    {
        var notice = ParamWatcher.mst_skill_array["ps_riku01_k"]!;
        (notice.skill_type1, notice.is_all_wave) = ("", 1);
        Adv.SetData(Quest());
        Assert.Contains("W1E2", FireSkills(first: true, "W1E2"));
        Assert.DoesNotContain("W1E3", FireSkills(first: false, "W1E3"));
    }

    [Fact]
    public void Enemies_of_a_kind_strengthen_themselves_together() =>
        Assert.Equal("""P2 ps_toma01_k, W1E2 ps_riku01_k ["W1E2","W1E3"]""", FireSkills(first: true, "W1E1", "W1E2", "W1E3"));

    [Fact]
    public void A_skill_that_lasts_through_all_waves_fires_once_for_the_party()
    {
        foreach (var skill in ParamWatcher.mst_skill_array)
            skill.is_all_wave = 1;
        Adv.SetData(Quest());
        Assert.Contains("P2", FireSkills(first: true, "W1E2"));
        Assert.StartsWith("W1E2", FireSkills(first: false, "W1E2"));
        Assert.Contains("P2", FireSkills(first: true, "W1E2"));
    }

    [Fact]
    public void A_special_without_cut_in_shows_its_name() =>
        Await(done => Adv.StartSPMagic("P1", false, "", 0, "ps_nagi01_s", Status.Copy(), null, done, false),
            meanwhile: () => Player.StepUntil(() => TextsOn(Adv.skillLabel).Contains("朝凪一閃"), 1));

    [Fact]
    public void Giving_up_is_asked_twice_and_can_be_taken_back()
    {
        Await(Adv.StartContinue, meanwhile: () =>
        {
            foreach (string button in (string[])["button_no_m", "Button1", "button_no_m", "Button2"])
            {
                Player.Wait(1);
                Player.Tap(button);
            }
        });
        Assert.False(Adv.contFl || MsgDlg.IsBgOpening());
    }

    [Fact]
    public void The_result_shows_a_panel_for_each_who_fought_last_and_waits_for_a_tap()
    {
        LoadCast(1);
        // The chosen deck may have had its turn earlier.
        ParamWatcher.player!["deck"] = Json.Parse("""{ "charas": [{ "position": 1, "mst_chara_id": "iori" }] }""");
        Adv.SetResultData(Json.Parse("""{ "rewards": [{ "reward_type": "item", "name": "gold", "count": 120 }] }"""));
        Await(done => Adv.StartBtlResult(new(), done), meanwhile: () =>
        {
            Player.Wait(4);
            Assert.Equal(["ナギ", "トウマ"], Adv.expResultMan!.exps.Where(panel => panel.Owner.Active).Select(panel => panel.m_name.Text));
            Assert.Equal("120", Adv.playerLvMeter.labGetGold.Text);
            Player.TapAt(new(568, 400));
        });
        Assert.DoesNotContain(Adv.expResultMan!.exps, panel => panel.Owner.Active);
    }

    [Fact]
    public void A_result_without_experience_or_gold_names_the_members_without_meters()
    {
        LoadCast(1);
        Adv.SetResultData(new Json());
        Await(done => Adv.StartBtlResult(new(), done), meanwhile: () =>
        {
            Player.Wait(2);
            Assert.Equal(["ナギ", "トウマ"], SceneObject.All<NamePlate>().Select(plate => plate.Name.Text).Where(name => name != ""));
            Assert.DoesNotContain(Adv.expResultMan!.exps, panel => panel.Owner.Active);
            Assert.False(Adv.playerLvMeter.Owner.Active);
            Player.TapAt(new(568, 400));
        });
        Assert.DoesNotContain(SceneObject.All<NamePlate>(), plate => plate.Name.Text != "");
    }

    [Theory]
    [InlineData("""{ "pvp": { "point": 1180, "add_point": 60, "rank": 19 } }""", "手合わせの点 +60", "合計 1,180点　校内番付 19位")]
    [InlineData("""{ "boss": { "damage": 16937, "raid_hp": 83063, "raid_hp_max": 100000 } }""", "与えたダメージ 16,937", "残りHP 83,063 / 100,000")]
    [InlineData("""{ "boss": { "damage": 17525, "pupils_damage": 20000, "raid_hp": 162475, "raid_hp_max": 200000 } }""",
        "与えたダメージ 17,525", "みんなのダメージ 20,000　残りHP 162,475 / 200,000")]
    [InlineData("""{ "boss": { "damage": 8, "raid_hp": 100000, "raid_hp_max": 100000, "raid_killcount": 3 } }""", "与えたダメージ 8", "撃破　これで3回目")]
    public void The_end_of_a_duel_or_a_raid_tells_what_it_was_worth(string reply, string title, string note)
    {
        Adv.SetResultData(Json.Parse(reply));
        Action<Action<Json?>> end = reply.Contains("pvp") ? done => Adv.StartPVPResult(true, done) : Adv.StartRaidResult;
        Await(end, meanwhile: () => Player.StepUntil(() => SceneObject.All<Label>().Select(label => label.Text).Intersect([title, note]).Count() == 2, 3));
    }

    [Theory]
    [InlineData("""{ "clock": { "time": 8305, "best": 1207 } }""", "かかった時間 1分23.05秒", "いちばん速かったとき 12.07秒")]
    [InlineData("""{ "kills": { "count": 23, "best": 31 } }""", "ふきとったシズク 23滴", "いちばん多かったとき 31滴")]
    [InlineData("""{ "rewards": [{ "name": "ps_toma03", "drop_status": 1 }] }""", Arrived, InPresentBox)]
    [InlineData("""{ "bonus_rewards": { "medalcomplete": [{ "name": "jewel", "drop_status": 1 }] } }""", Arrived, InPresentBox)]
    [InlineData("""
        { "rewards": [{ "name": "ps_toma03", "drop_status": 1 }],
          "bonus_rewards": { "aliveall": [{ "name": "cp" }], "medalcomplete": [{ "name": "jewel", "drop_status": 1 }] } }
        """, Arrived, InPresentBox)]
    public void A_result_ends_with_what_was_special_about_it(string reply, string title, string note)
    {
        LoadCast(1);
        Adv.SetResultData(Json.Parse(reply));
        Await(done => Adv.StartBtlResult(new(), done), meanwhile: () =>
        {
            Player.Wait(4);
            Player.TapAt(new(568, 400));
            Player.StepUntil(() => SceneObject.All<Label>().Select(label => label.Text).Intersect([title, note]).Count() == 2, 3);
            Player.Wait(1);
            Assert.True(SceneObject.Find("P1")); // the party stays until the last title has gone
            Player.StepUntil(() => !SceneObject.Find("P1"), 3, "that no other title follows");
        });
    }

    /// <summary>Who uses which skill, and the targets that the page chooses for it.</summary>
    string FireSkills(bool first, params string[] enemies)
    {
        var answer = Await(done =>
        {
            Adv.endAct = done;
            ADVCore.JsCall(new Json
            {
                ["com"] = "battle_skill2", ["charas"] = Json.Array("P2"), ["battleStatus"] = Status.Copy(),
                ["enemies"] = Json.Array(enemies.Select(posId => (Json)posId)), ["first"] = first,
            });
        });
        return string.Join(", ", answer!["skillArray"]!.Items.Select(use => $"{use.GetText("pos")} {use.GetText("sid")} {use["target1"]?.ToText()}".TrimEnd()));
    }
}

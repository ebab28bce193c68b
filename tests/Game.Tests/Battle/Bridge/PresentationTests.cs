using System.Numerics;

namespace GlassTide.Tests;

/// <summary>Specials and their actors in a real fight, from the flick to the moment at which the fight goes on.</summary>
public sealed class PresentationTests : FightTest
{
    static ADVBattle Adv => Controller.m_adv;

    static bool IsActing(CharCtrl2 unit) => ADVCmds.castDic[unit.posId].go!.ActiveInScene;

    static Vector3 Face(CharCtrl2 unit) => ADVCmds.castDic[unit.posId].go!.Get<Figure>()!.Node("face")!.Position;

    [Fact]
    public void A_synchro_special_brings_both_actors_side_by_side_and_gives_the_screen_back()
    {
        Battle.Cards = ["ps_nagi05", "ps_iori01"];
        StartStill();
        var leader = Party.First(unit => unit.cid == "nagi");
        var partner = Party.First(unit => unit.cid == "iori");
        var cameras = Renderer.Cameras.ToList();

        Fire(leader);
        Player.StepUntil(() => CASeqMan.isCamActive, 5, "the cut-in");
        Assert.True(IsActing(leader) && IsActing(partner));
        Player.Wait(1);
        Assert.InRange(Vector3.Distance(Face(leader), Face(partner)), .5f, 1);
        PlayQueue();

        Assert.False(IsActing(leader) || IsActing(partner));
        Assert.Equal(cameras, Renderer.Cameras);
        Assert.Contains(Enemies, unit => unit.hp < ManyHp);
    }

    [Fact]
    public void Who_becomes_a_cat_has_the_cats_moves_and_comes_back()
    {
        Battle.Cards = ["ps_riku05"];
        StartStill();
        var hero = Party.First(unit => unit.cid == "riku");
        string own = hero.GetSDModelName;
        Fire(hero);
        PlayQueue();
        Assert.Equal(("SD_sc_sumi01", "fm_sumi_n", "fm_sumi_s"), (hero.GetSDModelName, hero.GetNormalMagic()!.m_id, hero.GetSpecialMagic()!.m_id));
        Player.Wait(13);
        Assert.True(hero.paradeStatus);
        Player.StepUntil(() => !hero.paradeStatus, 4, "the end of the transformation");
        Assert.Equal((own, "ps_riku05_n"), (hero.GetSDModelName, hero.GetNormalMagic()!.m_id));
    }

    [Fact]
    public void A_helper_is_shown_and_acts_before_the_special_of_its_fighter()
    {
        var helper = ParamWatcher.mst_subpersona_array.First(card => MagicInfo.Find(card.special_id)?.m_type == MagicData.typeID.attack);
        StartStill(reply => reply["deck"]!["charas"]![0]!["subpersona_infos"] =
            Json.Array(new Json { ["mst_subpersona_id"] = helper.mst_subpersona_id, ["position"] = "sub1", ["level"] = 1 }));
        var hero = Party.Single(unit => unit.m_assistSet.Count > 0 && unit.m_guest == CharCtrl2.GuestType.None);
        Fight.FullAssistSpGauge(true);

        Fire(hero);
        string name = MagicInfo.Find(helper.special_id)!.m_name;
        Player.StepUntil(() => Adv.skillLabel.Owner.GetAllBelow<Label>().Any(label => label.Text == name), 5, "the helper's banner");
        Player.StepUntil(() => CASeqMan.isCamActive, 8, "the fighter's cut-in");
        Assert.Equal(2, Fight.GetAssistSpGaugeCount(true));
        PlayQueue();
        Assert.False(Adv.spMagicMode || Adv.capture_fl);
    }

    [Fact]
    public void A_page_can_play_a_cut_in_itself()
    {
        StartStill();
        var cameras = Renderer.Cameras.ToList();
        bool hasEnded = false;
        Adv.endAct = _ => hasEnded = true;
        ADVCore.webview!.Run($"send('cutin', {{ posid: '{Party[0].posId}' }}); wait(.5); send('end'); Bridge.flush();");
        Player.StepUntil(() => CASeqMan.isCamActive && IsActing(Party[0]), 2, "the cut-in");
        Step(2);
        Assert.DoesNotContain(BattleUI2.s_inst!.m_uiCam, Renderer.Cameras);
        Player.StepUntil(() => !CASeqMan.IsExec(), 10, "its end");
        Step(3);
        Assert.False(hasEnded);
        Assert.Equal(cameras, Renderer.Cameras);
        Player.StepUntil(() => hasEnded, 2, "the page's end");
        Step(2);
        Assert.False(IsActing(Party[0]));
        Assert.Equal(cameras, Renderer.Cameras);
    }

    [Fact]
    public void A_pages_stage_lies_over_the_HUD_and_the_guides_window_cuts_nobody_on_it()
    {
        StartStill();
        var hud = BattleUI2.s_inst!.m_uiCam;
        ADVCore.webview!.Run("stage('plain'); camera('two'); guide(['はい。']); Bridge.flush();");
        Player.StepUntil(() => Adv.guideWinTwCtrl is { curGN: TweenGroup.In } window && !window.IsExec(), 5, "the guide");
        Step(2);
        Assert.Equal((false, true, 0), (hud.Enabled, ADVCmds.curCam!.IsRunning, ADVCmds.curCam.Cut));
        ADVCore.webview.Run("send('end'); Bridge.flush();");
        Player.StepUntil(() => hud.Enabled, 2, "the HUD");
    }

    [Fact]
    public void The_HUD_comes_back_after_a_page_whose_second_stage_is_missing()
    {
        StartStill();
        bool hasEnded = false;
        Adv.endAct = _ => hasEnded = true;
        ADVCore.webview!.Run("stage('plain'); camera('two'); stage('nowhere'); send('end'); Bridge.flush();");
        Player.StepUntil(() => hasEnded, 5, "the page's end");
        Assert.True(BattleUI2.s_inst!.m_uiCam.Enabled);
        ExpectLog("There is no bundle \"stage_nowhere\"");
        ExpectLog("\"stage_nowhere\" is no stage");
        ExpectLog("the game refused a command");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_person_who_transforms_acts_as_the_new_one_and_all_models_go_back_to_the_pool(int lookAlikes)
    {
        StartStill("q1_2", FirstWaves(2), reply =>
        {
            foreach (var enemy in reply["stage"]!["wave"]![0]!["enemy"]!.Items.Take(lookAlikes))
            {
                enemy["use_sp_rate"] = 1;
                enemy["persona_id"] = "ps_gen01";
            }
        });
        var foe = Enemies[0];
        var before = ADVCmds.castDic[foe.posId].go!;
        foe.param.info!.m_change_enemy_id = "en_boushi";
        foe.param.info.m_change_persona_id = "ps_iori01";
        Kill(foe);
        Player.StepUntil(() => foe.morphStatus == 1 && !foe.morphNow, 10, "the transformation");
        var after = ADVCmds.castDic[foe.posId].go!;
        Assert.NotSame(before, after);
        Assert.Equal(lookAlikes == 1, before.Parent == CModelHolder.s_inst!.pool);

        Kill(Enemies);
        Battle.FightUntil(() => Info.stageIndex == 1 && Battle.Phase == BattleCtrl2.ProcPhase.Battle);
        Assert.False(before && before.IsBelow(Adv.Owner) || after && after.IsBelow(Adv.Owner));
    }

    [Fact]
    public void Recording_a_frame_leaves_the_cameras_drawing_to_the_screen()
    {
        StartStill();
        Adv.captureCamera = [Controller.m_mainCam];
        var cover = Adv.uiTex0.Texture;
        Adv.StartTask(Adv.RenderTextureCapture());
        Step(2);
        Assert.NotSame(cover, Adv.uiTex0.Texture);
        Assert.Null(Controller.m_mainCam.Target);
        Adv.PauseCaptureEnd();
        Step(2);
    }

    void Fire(CharCtrl2 unit)
    {
        Controller.SetSpGaugeForTutorial(3);
        MakeReady(unit);
        Flick(unit);
    }
}

/*
 * Exercises the HUD inside a live fight, which the constructor starts and steps until the pause
 * button works and the wave caption has gone. The test framework builds a new instance for each
 * test, so each one gets its own fight. Tests either tap like a player or call the HUD directly,
 * then let game time pass before they read the widgets, because most effects are animated.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>The parts of the HUD that need a running fight: pause, drops, SP bars and damage numbers.</summary>
public class HudBattleTests : BattleTest
{
    public HudBattleTests()
    {
        StartFight("q1_1", StrongDecks);
        Player.StepUntil(() => Hud.IsPauseButtonEnable() && !Hud.GetWaveTelopResult());
    }

    static BattleUI2 Hud => BattleUI2.s_inst!;
    static BattleUserPanel2 Panel => Hud.m_userPanel;

    [Fact]
    public void The_pause_dialog_comes_back_from_the_field_and_from_the_confirmation_and_the_back_key_resumes()
    {
        // The count is set by hand so that the dialog has a known number to show.
        Controller.m_rewardInterim.m_numCardSR = 2;
        Player.TapWhenReady("pause");
        Player.TapWhenReady("look");
        Player.Wait(1.2);
        Assert.Equal("2", SceneObject.Find("CardSR")!.GetBelow<Label>()!.Text);
        Assert.Equal(1, SceneObject.Find("paused")!.Get<Panel>()!.Alpha);
        Assert.DoesNotContain(Player.Touchable(), item => item.Name == "resume");

        // This tap lands on the open field, where no button is, and brings the dialog back.
        Player.TapAt(new Vector2(568, 30));
        Player.TapWhenReady("give_up");
        Player.Wait(1.4);
        Assert.Contains(Player.Touchable(), item => item.Name == "yes");
        // Escape goes back one level at a time: here from the confirmation to the dialog, with the
        // game still paused, and only the next press resumes.
        Player.Press(Key.Escape);
        Player.Wait(0.8);
        Assert.Contains(Player.Touchable(), item => item.Name == "resume");
        Assert.True(BattleCtrl2.IsPause());

        Player.Press(Key.Escape);
        Player.StepUntil(() => !Hud.IsPauseDialogOpening(), 1);
        Assert.Equal(BattleUI2.PauseResume, Hud.GetPauseResult());
        Assert.True(Hud.IsPauseButtonEnable());
        Assert.False(BattleCtrl2.IsPause());
    }

    [Fact]
    public void A_cancel_closes_even_a_hidden_pause_dialog_without_a_result()
    {
        Player.TapWhenReady("pause");
        Player.TapWhenReady("look");
        Player.Wait(1.2);
        // The dialog is hidden behind the field view at this moment. The result must stay 0, not
        // PauseResume, and the pause button stays off.
        Hud.PauseDialogCancel();
        Player.StepUntil(() => !Hud.IsPauseDialogOpening(), 2);
        Assert.Equal((0, false, false), (Hud.GetPauseResult(), Hud.IsPauseButtonEnable(), Hud.m_waveCam.Enabled));
    }

    [Fact]
    public void A_captured_field_lies_behind_the_pause_caption_until_it_is_let_go()
    {
        var layer = Hud.m_wavePanel.Owner;
        // The capture runs as a task over several steps, hence the wait before the texture is
        // looked for. Letting go takes effect at once, without a step.
        Hud.StartTask(Hud.PauseCaptureOn());
        Player.Step(3);
        Assert.NotNull(Assert.Single(layer.Children).Get<TextureWidget>());
        Assert.True(Hud.m_mask.Active);
        Hud.PauseCaptureOff();
        Assert.Empty(layer.Children);
        Assert.False(Hud.m_mask.Active);
    }

    [Fact]
    public void Drops_reach_their_counters_and_leave_nothing_behind()
    {
        var enemy = Controller.m_enemy[0];
        var place = enemy.GetCenter02()!.Position;
        Hud.CreateDropCardUI(enemy, place, (int)PersonalityInfo.Rarity.SR, 0, 1);
        Hud.ItemDrop(DropItem.Type.Present, place, 2, 0, 1);
        Hud.ItemDrop(DropItem.Type.Sion, place, 50, 0, 0);
        Hud.ItemDrop(DropItem.Type.Relic, place, 9, 0, 0);
        // This drop lies far to the side and is counted at once, so the label already reads 1. The
        // two presents from before arrive later, which makes 3.
        Hud.ItemDrop(DropItem.Type.Present, place + new Vector3(500, 0, 0), 1, 0, 1);
        Assert.Equal(("1", 3, 1), (Panel.m_presentLabel.Text, Hud.GetDropItemDispCount(), Hud.GetPopupCardDispCount()));

        Player.Wait(3.2);
        Assert.Equal(("1", "3", "50"), (Panel.m_cardLabel.Text, Panel.m_presentLabel.Text, Panel.m_sionLabel.Text));
        Assert.Equal(0, Hud.GetDropItemDispCount() + Hud.GetPopupCardDispCount());
        Assert.Empty(Hud.m_dropItemRoot.Children);
    }

    [Fact]
    public void A_skill_that_gives_SP_throws_sparks_over_the_gauge()
    {
        var gauge = Panel.m_spEffect!.Owner;
        // The sparks hang below the gauge's own object, so an empty list of children later means
        // that they were removed.
        Hud.ShowSpGaugeEffect(true);
        Player.Wait(0.1);
        Assert.NotNull(gauge.GetBelow<Particles>());
        Player.Wait(1.5);
        Assert.Empty(gauge.Children);
    }

    [Fact]
    public void An_SP_bar_shines_whenever_it_is_full()
    {
        // Only whole bars shine: 2.5 lights two and 0.5 none. The drop to 0.5 in between shows
        // that lit bars go dark again before all three light up.
        foreach (var (bars, lit) in new[] { (2.5f, 2), (0.5f, 0), (3, 3) })
        {
            Controller.SetSpGaugeForTutorial(bars);
            Player.Wait(1);
            Assert.Equal(lit, Panel.m_spR.m_gaugePosition.Count(bar => bar.GetBelow<Panel>() is { Alpha: 1 }));
        }
    }

    [Fact]
    public void A_revealed_card_hides_the_field_until_it_is_tapped_and_the_battle_still_ends()
    {
        Battle.PlayUntil(BattleCtrl2.ProcPhase.QuestResult_AdvWait);
        var answer = Json.Parse("""{ "rewards": [{ "reward_type": "persona", "name": "ps_nagi04" }, { "reward_type": "chara", "name": "nagi" }] }""");
        // The result screen is given a reply of its own with a card and a character, before it
        // gets to showing rewards.
        SceneObject.All<BattleResultCtrl>().Single().Init(new() { m_battlewinJson = answer, m_screenTap = Hud.m_screenTap });
        Battle.PlayUntil(BattleCtrl2.ProcPhase.QuestResult_GetCard_Wait);
        Player.StepUntil(() => !Controller.m_characterRoot.Active);
        Player.TapWhenReady("Backdrop");
        Player.WaitFor("Figure");
        Assert.True(Controller.m_characterRoot.Active && Controller.m_bgTop!.Active);
        Battle.PlayToTheEnd();
    }

    [Fact]
    public void A_number_beside_a_fighter_at_the_edge_is_seen_whole()
    {
        var fighter = Controller.m_player[0];
        var number = Hud.CreateDamageUI2(fighter, "2050", 2, 1.4f, 1, 0, 0, false)!.Get<DamagecountRoot>()!;
        // The anchor is moved to x = 560 near the edge. The number's own place plus its inner
        // offset must end between 400 and 480, so it has been pushed inwards by 80 to 160.
        fighter.m_ui!.m_hp.m_damage_positionRoot!.Position = number.Owner.Parent!.ToWorld(new(560, 0, 0));
        Player.Step();
        Assert.InRange(number.Owner.LocalPosition.X + number.damage_twc.Owner.LocalPosition.X, 400, 480);
    }

    [Fact]
    public void A_damage_number_hides_and_comes_back_with_its_overlay_and_then_goes()
    {
        var enemy = Controller.m_enemy[0];
        var number = Hud.CreateDamageUI2(enemy, "2846", 7, 1.44f, 1, 0, 0, false)!.Get<DamagecountRoot>()!;
        Assert.Equal(("damage5", "1.4"), (number.Owner.Name, number.count_label.Text));
        // The number follows its fighter's overlay within one step through its alpha alone. It is
        // not destroyed while hidden, so it can return.
        foreach (bool isShown in new[] { false, true })
        {
            enemy.m_ui!.Owner.Active = isShown;
            Player.Step();
            Assert.Equal(isShown ? 1 : 0, number.panel.Alpha);
        }
        // A destroyed object counts as false, so this waits until the number has removed itself.
        Player.StepUntil(() => !number, 1);
    }
}

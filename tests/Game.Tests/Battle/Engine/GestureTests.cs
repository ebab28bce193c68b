/*
 * Plays simulated mouse and key input into a running fight and checks which attacks it queues and
 * what they cost. The constructor starts the fight and gives the party comparable attacks; each
 * test then makes fighters ready, clicks or flicks, and lets time pass. The gesture first becomes
 * an entry in Queue, which PlayQueue carries out, so a test reads Queue between the two and looks
 * at hp, SP and leftover pause keys afterwards.
 */
using System.Numerics;
using GlassTide.Gallery;
using static GlassTide.MagicData;

namespace GlassTide.Tests;

public sealed class GestureTests : FightTest
{
    /// <summary>
    /// Every normal attack is recast to hit one enemy, so that tests can tell the target by whose
    /// hp has fallen, and can compare the damage of one attack with that of another.
    /// </summary>
    public GestureTests()
    {
        StartStill();
        foreach (var cc in Party)
            Recast(cc, cc.GetNormalMagic()!, typeID.attack, scopeID.enemy);
    }

    [Fact]
    public void A_click_attacks_after_the_chain_window_and_earns_sp()
    {
        MakeReady(Party[0]);
        Click(Party[0]);
        // The two waits enclose the chain window: 0.3 s after the click nothing is queued and the
        // fight is paused for further clicks, 0.4 s after it the attack is queued and the pause is
        // over.
        Player.Wait(0.3);
        Assert.Equal("", Queue);
        Assert.True(BattleCtrl2.IsPause());
        Player.Wait(0.1);
        Assert.Equal("Normal P1", Queue);
        Assert.False(BattleCtrl2.IsPause());
        PlayQueue();
        Assert.Single(Enemies, enemy => enemy.hp < ManyHp);
        Assert.InRange(Fight.m_playerSp, 1, 10);
        Assert.Equal(0, Party[0].m_activeTime);
    }

    [Fact]
    public void A_click_within_one_frame_counts()
    {
        MakeReady(Party[0]);
        // No step lies between press and release, so both reach the fight in the same frame.
        Input.PushDown(BattlePlayer.PlaceOf(Party[0]));
        Input.PushUp(BattlePlayer.PlaceOf(Party[0]));
        Assert.Equal(Party[0], NextAction().m_exe.Single().m_cc);
    }

    [Fact]
    public void Quick_clicks_make_one_chain_that_hits_harder_than_single_attacks()
    {
        // The click puts the sight on this enemy, so the single attacks and the later chain all
        // hit it and its hp alone measures both.
        Click(Enemies[0]);
        Attack(Party[2]);
        Attack(Party[0]);
        Attack(Party[1]);
        int singly = ManyHp - Enemies[0].hp;

        MakeReady(Party);
        Click(Party[2], Party[0], Party[1]);
        Assert.Equal(3, SceneObject.All<LinkPoint>().Count);
        NextAction();
        Assert.Equal("Normal P3, Normal P1, Normal P2", Queue);
        PlayQueue();
        // The hp left after the single attacks is ManyHp - singly, so the left side is the damage
        // of the chain alone. If the single attacks took 100, the chain must take more than 120.
        Assert.True(ManyHp - singly - Enemies[0].hp > singly * 1.2);
        // Link points may stay in the scene while they are inactive, so only active ones are
        // looked for.
        Assert.Empty(SceneObject.All<LinkPoint>(inactiveToo: false));
        Assert.Empty(SceneObject.All<LinkRoot>());
        Assert.Empty(Controller.m_pauseKeys);
    }

    [Fact]
    public void Fighters_who_are_not_ready_or_asleep_ignore_clicks()
    {
        // Only the second fighter is made ready, and then put to sleep. The first is awake but not
        // ready, so each click fails for a different reason.
        MakeReady(Party[1]);
        Party[1].SetStatus(CharaInfo.Status.Sleep, 100, 60, 0, 0, "");
        Click(Party[0], Party[1]);
        // This is longer than the chain window, so an empty queue means that the clicks were
        // ignored and not that they still wait.
        Player.Wait(0.6);
        Assert.Equal("", Queue);
    }

    [Fact]
    public void A_flick_needs_a_bar_and_spends_it()
    {
        MakeReady(Party[0]);
        Controller.SetSpGaugeForTutorial(0.99f);
        Flick(Party[0]);
        Player.Wait(0.6);
        Assert.Equal("", Queue);

        // The gauge is set in bars, while m_playerSp counts 100 to the bar: 1.5 bars are 150, the
        // special costs 100, and 50 remain.
        Controller.SetSpGaugeForTutorial(1.5f);
        Flick(Party[0]);
        Assert.Equal("Special P1", Queue);
        Assert.Equal(50, Fight.m_playerSp);
        PlayQueue();
        Assert.Equal(Party[0].GetSpecialMagic()!.m_id, Controller.GetSpHistory(true)!.m_magicId);
        Assert.Equal("P1", Controller.GetMvpPosId());
        Assert.Empty(Controller.m_pauseKeys);
    }

    [Theory]
    [InlineData(60), InlineData(10), InlineData(5), InlineData(3)]
    public void Quick_clicks_are_a_chain_and_no_flicks_however_slow_the_frames_are(int framesPerSecond)
    {
        // The presses come at 0, 0.2 and 0.4 s, each released 0.07 s later. At 3 frames per
        // second, the frame at 0.33 s gets the first release together with the whole second click,
        // which must not be read as one long drag.
        const double Pace = .2, Press = .07;
        Controller.SetSpGaugeForTutorial(3); // a flick could be paid for
        MakeReady(Party);
        var hand = new Queue<(double At, Action Move)>();
        foreach (var (i, place) in Party.Take(3).Select(BattlePlayer.PlaceOf).Index())
        {
            // The moves are queued in the order of their times, since each release comes before
            // the next press. The mouse arrives at a place before it is pressed there, although
            // both have the same time.
            hand.Enqueue((i * Pace, () => Input.PushMove(place)));
            hand.Enqueue((i * Pace, () => Input.PushDown(place)));
            hand.Enqueue((i * Pace + Press, () => Input.PushUp(place)));
        }
        for (double now = 0; Queue == ""; now += 1.0 / framesPerSecond)
        {
            // Time is counted in the fight's own seconds. The loop ends as soon as something is
            // queued, and this limit fails the test if nothing ever is.
            Assert.InRange(now, 0, 3);
            while (hand.TryPeek(out var next) && next.At <= now)
                hand.Dequeue().Move();
            Step(1, 1.0 / framesPerSecond);
        }
        Assert.Equal("Normal P1, Normal P2, Normal P3", Queue);
    }

    [Fact]
    public void A_click_is_no_flick_when_the_mouse_goes_on_in_the_frame_of_its_release()
    {
        Controller.SetSpGaugeForTutorial(3);
        MakeReady(Party);
        Vector2 first = BattlePlayer.PlaceOf(Party[0]), next = BattlePlayer.PlaceOf(Party[1]);
        Input.PushDown(first);
        Step();
        Input.PushUp(first);
        // The mouse leaves for the next fighter before the frame is stepped. Taking the position
        // at the end of the frame for that of the release would turn the click into a flick, which
        // the three bars could pay for.
        Input.PushMove(next);
        Step();
        Click(Party[1]);
        NextAction();
        Assert.Equal("Normal P1, Normal P2", Queue);
    }

    [Theory]
    [InlineData(2, "Normal P1, Special P2", 0)]
    [InlineData(1, "Normal P1, Normal P2", 100)]
    public void A_flick_ends_a_chain_with_a_special_if_its_combo_cost_can_be_paid(float bars, string queue, float spLeft)
    {
        // A special at the end of a chain costs this fighter two bars. With 200 SP it is used and
        // 0 remain; with 100 the flick counts as a click and the 100 are kept.
        Party[1].m_model!.m_pinfo!.m_comboSpGaugeCount = 2;
        Controller.SetSpGaugeForTutorial(bars);
        MakeReady(Party);
        Click(Party[0]);
        Flick(Party[1]);
        NextAction();
        Assert.Equal(queue, Queue);
        Assert.Equal(spLeft, Fight.m_playerSp);
        PlayQueue();
    }

    [Fact]
    public void A_click_on_an_enemy_sets_moves_and_removes_the_sight_but_not_that_of_a_skill()
    {
        foreach (var enemy in Enemies)
        {
            Click(enemy);
            Assert.Equal(enemy, Fight.m_targetEnemy);
        }
        // The last click of the loop left the sight on the last enemy, so only that one may be
        // hurt. Clicking it again takes the sight away.
        Attack(Party[0]);
        Assert.Equal([Enemies[^1]], Enemies.Where(enemy => enemy.hp < ManyHp));
        Click(Enemies[^1]);
        Assert.Null(Fight.m_targetEnemy);

        // A sight that was set for the reason Skill stays where it is when another enemy is
        // clicked, and goes only with the death of its target.
        Fight.SetTargetEnemy(Enemies[0], false, BattleCtrl2_Main.TargetReason.Skill, 0, false, true);
        Click(Enemies[1]);
        Assert.Equal(Enemies[0], Fight.m_targetEnemy);
        Kill(Enemies[0]);
        Step();
        Assert.Null(Fight.m_targetEnemy);
    }

    [Fact]
    public void A_fighter_that_was_clicked_in_the_flick_lesson_can_still_be_flicked()
    {
        // In this mode a click queues nothing and must not use up the fighter's turn either, as
        // the flick after it has to work without another MakeReady.
        Controller.SetCharaTouchMode("flick");
        Controller.SetSpGaugeForTutorial(1);
        MakeReady(Party[0]);
        Click(Party[0]);
        Player.Wait(0.6);
        Assert.Equal("", Queue);
        Flick(Party[0]);
        Assert.Equal("Special P1", Queue);
    }

    [Fact]
    public void Escape_and_another_window_pause_but_a_press_during_a_chain_is_forgotten()
    {
        MakeReady(Party);
        Click(Party[0], Party[1]);
        NextAction();
        Player.Press(Key.Escape);
        Controller.SendPauseButtonClicked();
        PlayQueue();
        // The extra second shows that the key and the button were dropped and not merely put off
        // until the chain was over.
        Player.Wait(1);
        Assert.False(BattleUI2.s_inst!.IsPauseDialogOpening() || BattleCtrl2.IsPause());

        MakeReady(Party);
        Click(Party[0], Party[1]);
        NextAction();
        // Unlike a key press, the loss of focus is remembered during the chain. Focus comes back
        // only after the dialog has opened, so the pause cannot depend on the player's return.
        Input.PushFocus(false);
        Player.StepUntil(() => BattleUI2.s_inst.IsPauseDialogOpening(), 30, "that the fight pauses after the chain, though nobody is back");
        Input.PushFocus(true);
        Player.TapWhenReady("resume");
        Player.StepUntil(() => !BattleCtrl2.IsPause() && BattleUI2.s_inst.IsPauseButtonEnable(), 2);
        Player.Press(Key.Escape);
        Player.TapWhenReady("give_up");
        Player.TapWhenReady("yes");
        Assert.Equal(BattleCtrl2.Result.Giveup, Outcome());
    }

    [Fact]
    public void A_frame_in_which_nothing_begins_allocates_nothing()
    {
        Party[0].SetAgiForTutorial(1);
        // These steps run before the first reading, so whatever they allocate is not counted.
        Step(5);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
            Fight.Proc();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}

/*
 * Plays the game from a fresh launch through the real screens, driven by taps, drags, the wheel
 * and the Escape key. StartNew has to come first, because it launches to the title and gets past
 * the first start and the news to home, where StartFirstQuest begins. StartFirstQuest walks
 * through the quest screens into the battle and hands back a BattlePlayer. Await stands between
 * the steps, so that no input reaches a screen that can't act yet.
 */
using System.Numerics;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The whole game from its first frame, with the pointer and the back key.</summary>
public class FirstQuestTests : BootTest
{
    /// <summary>
    /// Each fighter reads as position and id, such as "1 abc". Units from SupportPosition upwards
    /// are left out, so the borrowed support doesn't count as part of the deck.
    /// </summary>
    static string[] Fighters =>
        [.. BattleCtrl2.s_inst!.m_player.Where(unit => unit.posNo < DeckRules.SupportPosition).Select(unit => $"{unit.posNo} {unit.m_cid}").Order()];

    [Fact]
    public void A_new_player_wins_the_first_quest_and_comes_home()
    {
        StartNew();
        var battle = StartFirstQuest();
        battle.PlayUntil(BattleCtrl2.ProcPhase.QuestResult_AdvWait);
        Assert.All(BattleCtrl2.s_inst!.m_enemy, enemy => Assert.True(enemy.IsDead()));
        battle.FightUntil(() => Scenes.Active.Name == Mission_Top2.Scene);
        Await<Mission_Top2>();
        Assert.Equal(Mission_Top2.selectTabNo.Chapters1, Mission_Top2.s_selectTabNo);
        Player.Press(Key.Escape);
        ReachHome();
    }

    /// <summary>
    /// With restarts set, the game is quit and launched again before the fight, so the edited deck
    /// must outlive the running game.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_edited_deck_is_the_one_that_fights(bool restarts)
    {
        StartNew();
        TeamInfo.s_inst!.StartTask(PartyRooms.Open(Mission_SupportSelect2.ListMode.LM_DECK_FIRST));
        var cells = Await<Mission_SupportSelect2>().m_ListGrid.Owner.GetAllBelow<chararoot>();
        string[] before = [.. cells.Take(4).Select(cell => cell.m_pInfo.pname)];
        // Dragging the second member 160 down takes it out of the deck and leaves its slot empty.
        Player.Drag(Player.PlaceOf(cells[1].icon.Owner), new Vector2(0, 160));
        Await<Mission_SupportSelect2>();
        Player.Tap(cells[0].icon.Owner);
        // The cells are looked up again because the list now shows candidates for slot 1. The
        // removed member is found by name.
        Player.Tap(Await<Mission_SupportSelect2>().m_ListGrid.Owner.GetAllBelow<chararoot>().Single(cell => cell.m_pInfo.pname == before[1]).icon.Owner);
        Await<Mission_SupportSelect2>();
        Player.Press(Key.Escape);
        ReachHome();
        if (restarts)
        {
            World.Quit();
            LaunchToTitle(withRealHub: true);
            Touch();
            PassNews();
        }
        StartFirstQuest();
        // The old second member now stands in slot 1 and slot 2 is empty. The empty slot is
        // dropped only after numbering, so the positions run 1, 3, 4.
        string[] expected = [before[1], "", before[2], before[3]];
        Assert.Equal(expected.Select((id, slot) => id == "" ? null : $"{slot + 1} {id}").OfType<string>(), Fighters);
    }

    void StartNew()
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        PassNews();
    }

    void PassNews()
    {
        Player.WaitFor("Webbase", 30);
        Player.TapWhenReady("Webbase/button_back");
        Player.Wait(1);
        ReachHome();
    }

    BattlePlayer StartFirstQuest()
    {
        Player.TapWhenReady("button_duty");
        Await<Mission_Top2>();
        Player.Wheel("List/View", -99);
        Player.TapWhenReady("999998");
        Await<Mission_QuestSelect2>();
        Player.Wheel("List/View", -99);
        Player.TapWhenReady("999898");
        Await<Mission_SupportSelect2>();
        Player.Tap("000/texture_chara");
        Await<Mission_FinalCheck>();
        Player.Tap("button_go");
        var battle = new BattlePlayer(Player);
        battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
        return battle;
    }

    T Await<T>() where T : MenuScreen
    {
        // Exactly one T must exist, and it must be able to act with no fade running. The wait is
        // limited to 10.
        Player.StepUntil(() => SceneObject.All<T>() is [{ CanAct: true }] && !SceneLoader.s_inst!.IsFadeExec(), 10, $"that {typeof(T).Name} takes taps");
        Player.Wait(.5);
        return SceneObject.All<T>()[0];
    }
}

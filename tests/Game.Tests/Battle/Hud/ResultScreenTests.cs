/*
 * Plays the steps of the result screen in the gallery's rehearsal room and checks what the player
 * sees. Open changes the sample answer before the controller exists, then waits for it, so a test
 * has to call Open before it uses Results. A step reports its end through a getter of its own on
 * the controller. Tests find a step's window with Find, move on with taps, and wait for that
 * getter or for the window to go.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The result screen's steps as a player taps through them, with the gallery's sample answer or a part of it.</summary>
public class ResultScreenTests : HeadlessTest
{
    /// <summary>
    /// Set by Open and null until then.
    /// </summary>
    ResultRehearsal rehearsal = null!;

    BattleResultCtrl Results => rehearsal.Results;

    [Fact]
    public void An_empty_answer_ends_every_step_without_a_tap()
    {
        Open(answer => answer.Clear());
        // The support step is waited for and the others are read right after it without a further
        // wait, so they must all have ended by then.
        Player.StepUntil(() => Results.GetSupportResult() == BattleResultCtrl.NoFriendRequest, 0.5);
        Assert.Equal([1, 1, 1, 1, 1],
            new[] { Results.GetEventPointResult(), Results.GetRewardResult(), Results.GetCpResult(), Results.GetCardResult(), Results.GetMedalResult() });
    }

    /// <summary>
    /// A duel changes the heading for a win, but not for a battle that was not cleared.
    /// </summary>
    [Theory]
    [InlineData(true, false, "任務完了")]
    [InlineData(true, true, "勝負あり")]
    [InlineData(false, true, "戦闘結果")]
    public void The_heading_tells_how_the_battle_ended(bool isCleared, bool isDuel, string heading)
    {
        Open(answer => answer.Clear());
        // Init runs a second time here, with the outcome under test and the rehearsal's own tap
        // catcher.
        Results.Init(new() { m_screenTap = rehearsal.Catcher, m_isCleared = isCleared, m_isDuel = isDuel });
        Results.StageClearTelopOn(true);
        Assert.Equal(heading, Results.Heading.Text);
    }

    [Fact]
    public void A_best_result_counts_to_its_record_and_event_points_add_up_and_pay_their_target_reward()
    {
        Open();
        var record = Find<BattleEventResultUI2>();
        Player.WaitFor("new_record");
        Assert.Equal("500", record.m_otherCountLabel.Text);
        Player.StepUntil(() => record.m_otherPlusLabel.Text == "+120");
        Assert.Equal("620", record.m_otherCountLabel.Text);
        // The event points use the same window type as the record. The record's window must be
        // gone first, or the next Find could return it again.
        TapUntil(() => !record);

        var points = Find<BattleEventResultUI2>();
        Player.StepUntil(() => points.m_subTotalCountLabel.Text == "120");
        // The total still stands at 810 while the first row is shown. The three rows add 120 + 30
        // + 40 = 190, which gives the 1000 expected after the tap.
        Assert.Equal("810", points.m_totalCountLabel.Text);
        Player.Wait(0.35);
        // This tap cuts the counting short: two frames later all three rows and the final total
        // have to be there.
        Player.Tap("Anywhere");
        Player.Step(2);
        Assert.Equal(["基本ポイント120", "ドロップ30", "MVPボーナス40"],
            points.m_items.Where(row => row.m_use).Select(row => row.m_nameLabel.Text + row.m_countLabel.Text));
        Assert.Equal("1000", points.m_totalCountLabel.Text);

        TapUntil(() => SceneObject.Find("bonus_window"));
        var bonus = Find<StageMedalBonusUI>();
        Player.TapWhenReady("ok");
        Assert.Equal("共鳴石　x 5", bonus.m_itemNameLabel.Text);
        TapUntil(() => Results.GetEventPointResult() == 1);
    }

    [Fact]
    public void Items_are_listed_once_each_and_the_CP_panel_shows_only_the_bonuses_that_were_earned()
    {
        // The mvpchara bonus is taken out so that one row of the CP panel has nothing to show.
        Open(answer => KeepRewards(answer, "tokusei_reric01", "pr_tea", "cp", "jewel"), "mvpchara");
        Player.StepUntil(() => Results.m_touchTelop.Active, 5, "the prompt to tap");
        Player.TapWhenReady("reward_list/View");
        // The kept cp and jewel rewards must not appear as rows of the item list.
        Assert.Equal(["聖遺物・雫3", "島レモンの紅茶2"], SceneObject.All<BattleRewardUI3_Item>().Select(row => row.m_nameLabel.Text + row.m_countLabel!.Text));

        var cp = Find<BattleResultCP>();
        Player.Wait(0.5);
        // An inactive row becomes null without its label being read, so a hidden row with an old
        // number in it still counts as hidden. The total of 6 is more than the two bonuses shown,
        // 1 and 2.
        Assert.Equal(["1", null, "2", "6"], new[] { cp.m_overKillBonus, cp.m_allAliveBonus, cp.m_specialFinishBonus, cp.m_totalGetCp }
            .Select(row => row!.Active ? row.Child("Label_count")!.Get<Label>()!.Text : null));
        TapUntil(() => Results.GetCpResult() == 1);
    }

    [Fact]
    public void Rare_and_new_cards_are_revealed_and_each_new_character_is_introduced_once_also_after_a_skip()
    {
        Open(answer => KeepRewards(answer, "persona", "chara"), "mvpchara", "overkill", "specialend");
        var list = Find<CardGetUI2>();
        Player.WaitFor("GlassUR");
        // When the first rare card is revealed, the slots up to and including it are switched on,
        // and the later ones are not.
        Assert.Equal(["ps_nagi01", "ps_iori04", "ps_toma02", "ps_kanon01"], list.GetCards().Where(slot => slot.m_on).Select(slot => slot.m_personality.m_id));
        Player.TapWhenReady("Backdrop");
        CloseIntroduction("iori");

        Player.WaitFor("GlassN");
        // The skip comes while a further card is being revealed. It must still lead to the
        // introduction of gen, and leave all slots switched on with their pictures loaded.
        Player.TapWhenReady("skip");
        CloseIntroduction("gen");
        Assert.All(list.GetCards(), slot => Assert.True(slot.m_on && slot.m_card!.m_base.Texture != null));
        TapUntil(() => Results.GetCardResult() == 1);
        // The card textures kept in TeamInfo have to be let go once the step has ended.
        Assert.Empty(TeamInfo.s_inst!.m_MemberCardTexturesB);
    }

    [Fact]
    public void Only_first_survivals_light_up_and_a_complete_set_pays_its_bonus()
    {
        // Without rewards the earlier steps have nothing that waits for a tap, so the medal panel
        // comes up by itself.
        Open(answer => answer.Remove("rewards"), "mvpchara", "overkill", "specialend");
        var panel = Find<StageMedalUI>();
        Player.TapWhenReady("ok");
        Assert.Equal("Have Get Get Have None", string.Join(' ', "nagi imoto riku toma gen".Split(' ').Select(id => panel.FindMedal(id)!.m_state)));
        Assert.NotNull(panel.FindMedal("gen")!.m_go.GetBelow<TextureWidget>()!.Texture);
        // Medals are grouped by the line they hang in, two parents up: eight characters fill one
        // line of seven and start a second.
        Assert.Equal([7, 1], CharaInfo.GetList().GroupBy(character => panel.FindMedal(character.m_id)!.m_go.Parent!.Parent).Select(line => line.Count()));
        Assert.Equal(("共鳴石", "x 5", true), (panel.m_rewardNameLabel!.Text, panel.m_rewardCountLabel!.Text, panel.m_itemCompleteIconRoot!.Active));
        Player.TapWhenReady("next");
        Player.StepUntil(() => Results.GetMedalResult() == 1);
    }

    /// <summary>
    /// The total starts at the old 120 and counts up to 150. Medals and bonuses are removed from
    /// the answer so that their steps don't wait for taps. The button's path includes the panel
    /// because "next" is also a button of the medal panel.
    /// </summary>
    [Theory]
    [InlineData("request", BattleResultCtrl.FriendRequest)]
    [InlineData("next", BattleResultCtrl.NoFriendRequest)]
    public void The_support_panel_counts_the_points_up_and_reports_its_button(string button, int result)
    {
        Open(answer =>
        {
            KeepRewards(answer, "support_point");
            answer.Remove("medals");
            answer.Remove("bonus_rewards");
        });
        var total = Find<ResultSupportUI>().m_totalPoint.GetBelow<Label>()!;
        Assert.Equal("120", total.Text);
        Player.StepUntil(() => total.Text == "150");
        Player.TapWhenReady("support_panel/" + button);
        Player.StepUntil(() => Results.GetSupportResult() == result, 1);
    }

    /// <summary>
    /// A friend's panel needs earned points, while a stranger's shows even with 0. Skipping hides
    /// the panel except for a stranger who may still be sent a request, and PvP hides it even then.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0, false, false, false)]
    [InlineData(true, 10, 0, false, false, true)]
    [InlineData(true, 10, 1, true, false, false)]
    [InlineData(false, 0, 0, false, false, true)]
    [InlineData(false, 10, 0, true, false, false)]
    [InlineData(false, 10, 1, true, false, true)]
    [InlineData(false, 10, 1, false, true, false)]
    public void The_support_panel_shows_only_when_it_has_something_to_say(bool isFriend, int earned, int mayRequest, bool skips, bool isPvp, bool shows) =>
        Assert.Equal(shows, BattleResultCtrl.ShowsSupport(new SupportInfo { m_is_friend = isFriend, m_send_request = mayRequest }, earned, skips, isPvp));

    [Fact]
    public void An_unknown_card_ends_the_character_window_at_once()
    {
        Open(answer => answer.Clear());
        var window = Results.StartTask(CharaGetCtrl.Present("no_such_card", null));
        // The loading icon is checked too: a window that gives up early must not leave it on.
        Player.StepUntil(() => window.IsDone && !SceneLoader.s_inst!.IsLoadingIconOn(), 1);
    }

    [Fact]
    public void The_sub_medal_panel_fills_itself_beside_another_panel_and_closes_by_its_button()
    {
        Open(answer => answer.Clear());
        // The sub characters' data must be in place before the panels are built, as sc_sumi is
        // looked up below.
        ShippedData.Copy("api/init/init_subcharas.json", "api/init/init_subcharas.json");
        var other = SceneFiles.Template("results/medal_panel")!.Copy(Results.m_parentObj).Get<StageMedalUI>()!;
        Player.StepUntil(() => other.isMedalIconImegesDone == 100);
        var panel = SceneFiles.Template("results/sub_medal_panel")!.Copy(Results.m_parentObj).Get<StageMedalUI>()!;
        Player.StepUntil(() => panel.isMedalIconImegesDone == 100);
        // Both panels have finished loading. Destroying one must not free the texture that the
        // other still shows, and DestroyNow makes that visible on the very next line.
        other.Owner.DestroyNow();
        Assert.False(panel.FindMedal("sc_sumi")!.m_go.GetBelow<TextureWidget>()!.Texture!.IsFreed);
        // Runs as a task because it lasts until the dialog is closed.
        panel.StartTask(panel.OnClickMedalOpen());
        Player.TapWhenReady("close");
        Assert.False(panel.isSubMedalDialog);
    }

    /// <summary>
    /// The answer is changed between the frame that brings up the rehearsal and the wait for
    /// Results. A later change could miss the steps that have already read it.
    /// </summary>
    void Open(Action<Json>? change = null, params string[] withoutBonuses)
    {
        Rooms.Open("gallery/battleresults");
        Player.Step();
        rehearsal = Find<ResultRehearsal>();
        change?.Invoke(rehearsal.Answer);
        foreach (string bonus in withoutBonuses)
            rehearsal.Answer["bonus_rewards"]!.Remove(bonus);
        Player.StepUntil(() => Results);
    }

    /// <param name="kinds">Names or reward types.</param>
    static void KeepRewards(Json answer, params string[] kinds) => answer["rewards"] =
        Json.Array(answer["rewards"]!.Items.Where(reward => kinds.Contains(reward.GetText("name")) || kinds.Contains(reward.GetText("reward_type"))));

    /// <summary>
    /// Waits up to 10 seconds and returns the first match, so two windows of one type that follow
    /// each other have to be told apart by waiting for the first to go.
    /// </summary>
    T Find<T>() where T : class
    {
        Player.StepUntil(() => SceneObject.All<T>().Count > 0, 10, typeof(T).Name);
        return SceneObject.All<T>()[0];
    }

    /// <summary>
    /// The condition is tested before each tap, so nothing is tapped if it already holds. Twenty
    /// taps of 0.35 seconds give it 7 seconds at most.
    /// </summary>
    void TapUntil(Func<bool> done)
    {
        for (int taps = 0; taps < 20 && !done(); taps++)
        {
            Player.TapAt(new(568, 30));
            Player.Wait(0.35);
        }
        Assert.True(done());
    }

    void CloseIntroduction(string character)
    {
        var window = Find<CharaGetCtrl>();
        Player.WaitFor("Figure");
        Assert.StartsWith(ParamWatcher.mst_chara_array[character]!.name, window.m_dlgTextLabel.Text);
        Assert.Single(window.m_charaPos.Children);
        Player.TapWhenReady("ok");
        // Waits until the window is destroyed, so that the next introduction's Find doesn't pick
        // up this one.
        Player.StepUntil(() => !window);
    }
}

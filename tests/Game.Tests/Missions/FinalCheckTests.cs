/*
 * Follows a quest or event from its list through the choice of a support and the final check to
 * the loading of the battle. ChooseFirstQuest or OpenList leads to the support screen, and
 * PickSupport goes on to the final check and can first change the server's reply about the decks.
 * The choices travel between the screens in static fields, and the result is read from
 * BattleInfo2.s_inst once the battle has been started. The last two tests call the rules for decks
 * and effects directly, without a screen.
 */
using static GlassTide.Mission_Top2;

namespace GlassTide.Tests;

/// <summary>From the lists through the quest list and the final check to the battle's loader.</summary>
public class FinalCheckTests : MissionTest
{
    static BattleInfo2 Battle => BattleInfo2.s_inst!;

    [Fact]
    public void The_first_quest_starts_with_the_deck_that_is_shown_and_the_support()
    {
        ChooseFirstQuest();
        Assert.Equal(("q1_1", 3, Mission_QuestSelect2.Scene), (s_selectQuest, s_selectBP, Mission_SupportSelect2_Add.s_missionReturnSceneName));
        var check = PickSupport();
        // Turns to the second deck, which is why the battle must start with deck 2 and riku in
        // front.
        Player.Tap("arrowR");
        Await<Mission_FinalCheck>();
        Assert.Equal(["SD_riku01", "SD_iori01", "SD_kanon01", "SD_sorane01"], check.m_SDCHPostions.Take(4).Select(stand => stand.Children.Single().Name));
        Assert.Single(check.m_SDCHPostions[4].Children);
        Player.Tap("button_go");
        AwaitScene("BattleLoad");
        var fighters = Battle.questJson!["deck"]!["charas"]!.Items;
        // The fifth fighter is the support, added to the four members of the deck.
        Assert.Equal(("q1_1", 2, Mission_Top2.Scene, "riku", 5),
            (Battle.questId, Battle.deck, Battle.backToSceneName, fighters[0].GetText("mst_chara_id"), fighters.Count));
        Assert.Null(TeamInfo.jsontext);
    }

    /// <summary>
    /// An empty setting leaves the choice of lesson open. Naming one lesson twice leaves only one
    /// possible result, so its title can be checked.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("tips_flick,tips_flick")]
    public void A_lesson_is_prepared_for_the_time_in_which_the_battle_loads(string chosen)
    {
        Settings.SetString("nktipsstrings", chosen);
        ChooseFirstQuest();
        PickSupport();
        Player.StepUntil(() => SceneLoader.s_inst!.m_LoadingGUIB, 5, "that a lesson is there");
        var lesson = SceneLoader.s_inst!.m_LoadingGUIB!;
        // The lesson is ready while the final check is still open, but hidden until the loader
        // switches to it. It then takes the place of the usual loading screen.
        Assert.False(lesson.Active);
        if (chosen != "")
            Assert.Equal("はじいて必殺技", TextOf(lesson, "Title"));
        SceneLoader.s_inst.SwitchBattleTips();
        SceneLoader.s_inst.LoadingGUIOn(true);
        Player.Wait(.5);
        Assert.True(lesson.ActiveInScene && SceneObject.Find("LoadingScreen") == null);
    }

    [Fact]
    public void A_quest_that_costs_too_much_offers_a_recovery_and_can_be_chosen_afterwards()
    {
        OpenFirstChapter();
        // Two points are too few for the quest. Both times are set to now, so that no points have
        // come back through time gone by.
        ParamWatcher.player2.bp = ParamWatcher.player2.bp0 = 2;
        ParamWatcher.player2.bp_time = ParamWatcher.player2.bp_time0 = Clock.UtcNow;
        Player.TapWhenReady("999898");
        Player.Wait(.5);
        Assert.Contains("BPが足りません", DialogWords);
        Answer(2);
        Answer(1);
        Assert.Equal(295, ParamWatcher.GetJewelCount());
        Player.TapWhenReady("999898");
        AwaitScene(Mission_SupportSelect2.Scene);
    }

    [Fact]
    public void The_back_key_closes_the_medal_window_before_the_quest_list()
    {
        OpenFirstChapter();
        var list = Await<Mission_QuestSelect2>();
        Player.TapWhenReady("999898/button_medal");
        Player.Wait(1.5);
        // While the medal window is open the list itself cannot act. The first back key closes
        // only the window, so the same list instance must answer afterwards, and the second leaves
        // the list.
        Assert.Equal((StageMedalUI.Medal.State.None, false), (list.m_MedalWindow.FindMedal("nagi")!.m_state, list.CanAct));
        Player.Press(Key.Escape);
        Assert.Same(list, Await<Mission_QuestSelect2>());
        Player.Wait(.5);
        Player.Press(Key.Escape);
        Await<Mission_Top2>();
    }

    [Fact]
    public void A_deck_that_breaks_the_rule_cannot_start_and_the_screen_says_why()
    {
        OpenList(ListMode.LM_EVENT, scrolledTo: "t2");
        TapOnBanner("t2");
        AwaitScene(Mission_SupportSelect2.Scene);
        var check = PickSupport();
        Player.Tap("button_go");
        Player.Wait(1.5);
        // The first deck breaks the rule, so the tap on the button starts nothing. The screen
        // stays usable, and its picture and text give the reason.
        Assert.Equal(("button_nosally", "イオリとリクで行く", true), (check.m_GoImage.Picture, check.m_condition.Text, check.CanAct));
        Assert.Contains("条件に合いません", GuideWords);
        // One turn of the wheel over the deck box changes to the second deck, which keeps the
        // rule.
        Player.Wheel("DeckBox", -1);
        Await<Mission_FinalCheck>();
        Player.Tap("button_go");
        AwaitScene("BattleLoad");
        Assert.Equal(("t2", 2), (Battle.questId, Battle.deck));
    }

    /// <summary>What the rules ask for is a choice among the decks, not the end of the way.</summary>
    [Fact]
    public void A_new_player_has_a_deck_for_every_event()
    {
        var decks = Ask(Service.deckload(0))["decks"]!.Items;
        // It is enough that one deck fits each event. It need not be the same deck for them all.
        Assert.All(Ask(Service.chapters())["events"]!.Items,
            banner => Assert.Contains(decks, deck => new DeckRules(banner, isMultiDeck: false).GetConditionDeckNo(deck["charas"]!.Items)));
    }

    [Fact]
    public void Teams_that_take_turns_go_by_the_first_whichever_is_shown()
    {
        OpenList(ListMode.LM_EVENT, scrolledTo: "t7");
        TapOnBanner("t7");
        AwaitScene(Mission_SupportSelect2.Scene);
        // The reply is changed before the screen reads it: the first member of the second team
        // gets another card and the experience of level 14, so the two teams can be told apart.
        var check = PickSupport(reply =>
        {
            var second = reply["decks"]![1]["charas"]![0];
            second["mst_persona_id"] = "ps_nagi03";
            second["chara_exp"] = ParamWatcher.mst_lvup_chara_array.GetExpInLv(14);
        });
        // Positions count from 1, the cells from 0.
        string LevelAt(int position) => check.m_GraphBGs[position - 1].m_lv.Text;
        string? trait = Mission_FinalCheck.deckTokuseiSelectPID;
        Assert.Equal((LevelAt(1), "toma"), (LevelAt(5), trait));
        Player.Tap("arrowR");
        Await<Mission_FinalCheck>();
        // Position 1 now shows the second team's level 14. Position 5 keeps 12, the level it
        // shares with the first team's leader, although that team is out of view.
        Assert.Equal(("14", "12"), (LevelAt(1), LevelAt(5)));
        Assert.DoesNotContain(check.m_Graphs, cell => cell.m_propertySelect.Owner.ActiveInScene);
        Player.Tap("button_go");
        // The screen converts to false once it is gone.
        Player.StepUntil(() => !check);
        Assert.Equal(trait, Battle.questJson!["deck"]!["tokusei"]!.GetText("mst_chara_id"));

        // A quest for one deck must begin with deck 1 again and not with the team that was shown
        // last.
        ChooseFirstQuest();
        Assert.Equal("1", PickSupport().m_deckNo.Text);
    }

    [Fact]
    public void The_first_trait_is_chosen_by_itself_and_switching_it_off_is_remembered()
    {
        ChooseFirstQuest();
        static void WearTraits(Json reply)
        {
            // Skipping the first member and pairing the rest with two cards gives traits to
            // members 2 and 3 only. So position 2 holds the first trait and is chosen by itself.
            foreach (var (member, card) in reply["decks"]![0]["charas"]!.Items.Skip(1).Zip(["ps_nagi03", "ps_sorane03"]))
            {
                member["mst_persona_id"] = card;
                member["tokusei"] = new Json { ["tokusei_lv"] = 1 };
            }
        }
        var check = PickSupport(WearTraits);
        Assert.Equal((2, "baseframe_special"), (Mission_FinalCheck.deckTokuseiSelectPostion, check.m_GraphBGs[1].m_BG.Picture));

        check = PickSupport(WearTraits);
        Player.Tap("Member3/button_trait");
        Player.Wait(.5); // The window ignores its button while it opens.
        Player.Tap("TraitWindow/button_close");
        Await<Mission_FinalCheck>();
        Assert.Equal("ps_sorane03", Mission_FinalCheck.deckTokuseiSelectCID);
        Assert.All(check.m_Graphs, cell => Assert.True(cell.m_property is [{ Texture: not null }, { Texture: null }]));

        // Member 3 is already the chosen one, so this tap switches the trait off. Entering the
        // check again must not choose the first trait anew.
        Player.Tap("Member3/button_trait");
        PickSupport(WearTraits);
        Assert.Equal((Mission_FinalCheck.TraitOff, ""), (Mission_FinalCheck.deckTokuseiSelectID, Mission_FinalCheck.deckTokuseiSelectPID));
    }

    [Fact]
    public void A_refused_start_is_told_and_leads_back_to_the_list()
    {
        ChooseFirstQuest();
        PickSupport();
        // Has to come before the tap that sends the request. The refusal must leave no quest data
        // behind that a battle could start with.
        Refuse("battle");
        Player.Tap("button_go");
        Answer(1);
        Await<Mission_Top2>();
        Assert.Null(Battle.questJson);
    }

    /// <summary>
    /// The couriers' rule accepts riku and iori, but neither a stranger nor a third member. The
    /// limit on rarity refuses that same pair only together with a known rule; alone it has no
    /// effect, and an unknown rule lets any deck here pass. For the captain three members are too
    /// few, while the large monolith accepts four.
    /// </summary>
    [Theory]
    [InlineData("{}", "nagi", true)]
    [InlineData("{'mst_deck_rule_id':'rule_couriers'}", "riku iori", true)]
    [InlineData("{'mst_deck_rule_id':'rule_couriers'}", "riku nagi", false)]
    [InlineData("{'mst_deck_rule_id':'rule_couriers'}", "riku iori riku", false)]
    [InlineData("{'mst_deck_rule_id':'rule_couriers','total_rare_max':1}", "riku iori", false)]
    [InlineData("{'mst_deck_rule_id':'rule_three_minutes'}", "riku iori kanon sorane", true)]
    [InlineData("{'mst_deck_rule_id':'rule_three_minutes'}", "riku iori toma", false)]
    [InlineData("{'mst_deck_rule_id':'unknown'}", "nagi", true)]
    [InlineData("{'total_rare_max':1}", "riku iori", true)]
    [InlineData("{'type':'captain'}", "nagi toma gen", false)]
    [InlineData("{'type':'monolithcode_large'}", "nagi toma gen riku", true)]
    public void An_event_decides_which_decks_may_start(string condition, string members, bool mayStart)
    {
        var deck = members.Split(' ').Select((id, i) => new Json { ["mst_chara_id"] = id, ["mst_persona_id"] = $"ps_{id}01", ["position"] = i + 1 });
        // The rows write JSON with single quotes to stay readable, and these are turned into
        // double quotes before parsing. Despite its name, GetConditionDeckNo answers whether the
        // deck meets the rule.
        Assert.Equal(mayStart, new DeckRules(Json.Parse(condition.Replace('\'', '"')), isMultiDeck: false).GetConditionDeckNo([.. deck]));
    }

    /// <summary>
    /// The member is nagi in each row, so only scope and position decide. At position 5 she is no
    /// longer "myself" but one of the others. At position 4, with this event type, stands the
    /// monolith: a scope for female friends passes it by, and only the scope that names it reaches
    /// it.
    /// </summary>
    [Theory]
    [InlineData("myself", 1, true)]
    [InlineData("myself", 5, false)]
    [InlineData("friend_other_all", 5, true)]
    [InlineData("friend_female", 3, true)]
    [InlineData("friend_female", 4, false)]
    [InlineData("friend_chara_monolith", 4, true)]
    [InlineData("enemy_all", 1, false)]
    public void An_effect_reaches_those_in_its_scope_and_the_monolith_is_no_person(string scope, int position, bool isReached)
    {
        var member = new DeckMember(new Json { ["mst_chara_id"] = "nagi", ["mst_persona_id"] = "ps_nagi01" }, position);
        var effect = new TokuseiInfo.AddParam { m_scope = [.. ScopeType.MakeList(scope)] };
        Assert.Equal(isReached, member.isMeInScope(effect, "nagi", new DeckRules(new Json { ["type"] = "monolithcode" }, false)));
    }
}

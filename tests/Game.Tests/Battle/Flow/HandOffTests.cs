/*
 * Checks how the battle's record is filled from a quest reply, an event and the chosen decks, and
 * what is derived from it: the kind of battle, deck order, levels, hp and preloaded resources.
 * Most tests change Info or a fighter directly and read the result without starting a fight. The
 * Quest helper supplies a shipped reply with one change, parsed in the usual way.
 */
using static GlassTide.BattleInfo2;

namespace GlassTide.Tests;

/// <summary>The record that carries a battle from scene to scene, and its fighters.</summary>
public class HandOffTests : BattleTest
{
    /// <summary>
    /// The type is not simply searched for a word: event_large is a solo raid but no event, raid_2
    /// is nothing at all, and the case of letters counts. One type may hold for two tests, such as
    /// challenge and timer.
    /// </summary>
    [Theory]
    [InlineData("story", "")]
    [InlineData("event", "event")]
    [InlineData("event_large", "solo")]
    [InlineData("large_boss", "solo")]
    [InlineData("raid", "multi")]
    [InlineData("raid_2", "")]
    [InlineData("monolithcode_large", "solo monolith")]
    [InlineData("event_timeout", "timeout")]
    [InlineData("story_battle_challenge", "challenge timer")]
    [InlineData("pvp", "duel")]
    [InlineData("PVP", "")]
    public void The_stage_type_tells_the_kind_of_battle(string type, string kinds)
    {
        Info.InitQuest(Quest("q1_1", StageKey("type", type)));
        (string Name, bool Holds)[] tests =
        [
            ("event", Info.isEvent), ("solo", Info.isSoloRaid), ("multi", Info.isMultiRaid), ("monolith", Info.isMonolithCode),
            ("timeout", Info.isTimeout), ("challenge", Info.isChallenge), ("timer", Info.IsTimerMode()), ("duel", Info.isPVP),
        ];
        Assert.Equal(kinds, string.Join(' ', tests.Where(test => test.Holds).Select(test => test.Name)));
    }

    [Fact]
    public void Decks_take_the_waves_in_turn()
    {
        // Before a quest with several decks is set, any wave gets deck 1. With three decks, wave 4
        // begins again with deck 1.
        Assert.Equal(1, GetMultiDeckNo(2));
        Info.InitQuest(Quest("q1_1", StageKey("use_decks_count", 3)));
        Assert.Equal([1, 2, 3, 1, 2, 3, 1], Enumerable.Range(1, 7).Select(GetMultiDeckNo));
    }

    [Fact]
    public void An_event_names_its_point_items_with_blanks_anywhere()
    {
        // Commas separate the names; blanks around them, a tab and a full-width space included,
        // are cut off, and empty entries are dropped. A text without any name gives null and not
        // an empty list.
        Info.SetEventData(new() { ["point_mst_item_id"] = " a,\tb　,, c", ["other_mst_item_id"] = "" });
        Assert.Equal(["a", "b", "c"], Info.eventPointId!);
        Assert.Null(Info.otherPointId);
        Info.SetEventData(null);
        Assert.Equal((null, null), (Info.eventPointId, Info.GetEventCondition()));
    }

    [Fact]
    public void The_support_is_never_above_the_strongest_member_and_keeps_its_level_in_other_decks()
    {
        // The support of level 50 is lowered to 40, the strongest member's level. The next call
        // has only a member of level 5 but does not set the limit anew, so the support gets 40
        // again. Level 30 is below the limit and stays.
        Character strong = Fighter(40), weak = Fighter(5), support = Fighter(50), again = Fighter(50), junior = Fighter(30);
        Info.BuildPlayerParams([weak, strong], support, supportCharaLvInit: true);
        Info.BuildPlayerParams([weak], again, supportCharaLvInit: false);
        Info.BuildPlayerParams([strong], junior, supportCharaLvInit: true);
        Assert.Equal((40, 40, 30), (support.m_lv, again.m_lv, junior.m_lv));

        static Character Fighter(int level) => new()
        {
            m_id = "nagi", m_exp = Enumerable.Range(0, int.MaxValue).First(exp => ParamWatcher.GetCharaLvInExp(exp * 50, 1) == level) * 50,
        };
    }

    [Fact]
    public void A_booster_card_in_the_costume_slot_dresses_its_wearer()
    {
        // The maximum is 25 levels above that of the plain card, which must be read as two limit
        // breaks.
        var member = new QuestInfo.DeckChara
        {
            m_cardId = "ps_nagi01", m_cardMaxLv = PersonalityInfo.Find("ps_nagi01")!.m_lvMax + 25,
            m_boosterCards = [new() { m_position = "costume", m_mst_persona_id = "ps_toma01" }, new() { m_position = "hp1", m_mst_persona_id = "ps_riku01" }],
        };
        var fighter = new Character();
        fighter.InitPersonality(member);
        Assert.Equal((ParamWatcher.GetCostumeSetFromPersonalID("ps_toma01")!.sdmodel_id, 2), (fighter.assetName, fighter.m_limitbreakCnt));
        // The booster has taken hp1, so the member's own card moves on to hp2. The boosted hp
        // checked next are those of the booster at level 1 alone.
        Assert.Equal(["ps_riku01", "ps_nagi01"], new[] { "hp1", "hp2" }.Select(slot => fighter.GetPersonality(slot)!.m_id));
        Assert.Equal(ParamWatcher.GetPersonaBoostHp("ps_riku01", 1), fighter.GetBoostHP());
    }

    /// <summary>
    /// Growth counts from the second level: 120 with 5 percent at level 3 is 120 * 1.10 = 132,
    /// which must not be rounded up to 133. In the other case 101 * 1.03 = 104.03 becomes 105.
    /// </summary>
    [Theory]
    [InlineData(120, 5, 3, 132)]
    [InlineData(101, 3, 2, 105)]
    public void An_assist_card_grows_by_percent_and_rounds_up(float start, float growth, int level, int expected)
    {
        var card = new Character.SubCard { m_level = level, m_pinfo = new() { m_hp = start, m_hp_grow = growth } };
        card.CalcSubHp();
        Assert.Equal(expected, card.m_subHp);
    }

    /// <summary>
    /// The values are what is shown, what is done, and the speed. The bar still creeps at 0.02 when
    /// it is ahead of the work, stands still at 0.97 while anything is left, and runs at 2 once all
    /// is done.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 0.33f, 0.2f)]
    [InlineData(0.5f, 0.33f, 0.02f)]
    [InlineData(0.5f, 0.6f, 0.05f)]
    [InlineData(0.5f, 0.9f, 0.075f)]
    [InlineData(0.95f, 0.5f, 0.003f)]
    [InlineData(0.97f, 0.99f, 0)]
    [InlineData(0.97f, 1, 2)]
    public void The_loading_bar_creeps_on_but_never_arrives_early(float shown, float done, float speed) => Assert.Equal(speed, ProgressSpeed(shown, done), 5);

    [Fact]
    public void The_preloader_keeps_what_two_decks_share()
    {
        DeckPreloadParam first = new(), second = new();
        AddPreloadParamOne("ps_nagi01", first);
        AddPreloadParamOne("ps_toma01", first);
        AddPreloadParamOne("ps_nagi01", second);
        Info.PreloadStart(first);
        Step(2);
        Assert.True(Info.IsPreloadFinished());
        Info.PreloadStop(false);
        Player.StepUntil(() => Info.GetLoadedVoiceDataNames().Length == 2);
        // This very object must survive the change of decks; finding an equal one that was loaded
        // again would not be enough.
        var shared = Info.PreloadFind("S_ps_nagi01_s")!.m_go;
        Info.PreloadStart(second);
        Step(2);
        // An object converts to false once it is destroyed, so this asks both that it is alive and
        // that it is the same. The last line uses the same conversion to see it go.
        Assert.True(shared && shared == Info.PreloadFind("S_ps_nagi01_s")!.m_go);
        Assert.Null(Info.PreloadFind("S_ps_toma01_s"));
        Info.PreloadEnd();
        Step(2);
        Assert.False(shared);
    }

    /// <summary>
    /// Entries are pairs of kind and name, with blanks cut off. Those without a colon or a name are
    /// left out, and so are names that climb up, start at the root or name a drive.
    /// </summary>
    [Fact]
    public void Extra_resources_of_a_special_stay_inside_their_folder() =>
        Assert.Equal([("tex", "fan"), ("zmb", "bell")], BattleCtrl2.ReadJSExtend("tex: fan , zmb :bell,nothing,zmb:../save,tex:/etc,tex:c:\\x,tex:"));

    static QuestInfo Quest(string stage, Action<Json> change)
    {
        var reply = Json.Parse(File.ReadAllText(Path.Combine(Folders.Program, "api", "battle_start", stage + ".json")))!;
        // The change is made in the JSON, before it is read, so it takes the same way into the
        // quest as a value from the server.
        change(reply);
        return QuestInfo.ReadJson(reply)!;
    }
}

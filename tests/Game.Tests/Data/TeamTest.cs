/*
 * Gives the team tests a store filled from one reply and a small set of master tables. The
 * constructor loads the tables, the settings and the time zone, and then creates the store. A
 * derived test calls Build to read a reply into it and works on the result through Card, Choose
 * and Run. Build may be called again with another reply or mode, because it empties the store
 * first.
 */
using System.Collections;

namespace GlassTide.Tests;

/// <summary>A team store with short tables; its deck reply has five characters, four decks and all kinds of cards.</summary>
public abstract class TeamTest : HeadlessTest
{
    /// <summary>
    /// Card 10 of the reply sits on the edges of these rows: its persona_exp of 100 equals the
    /// second row and its persona_spd_exp of 250 the third. Its persona_skill_exp of 99 is one
    /// short of the second row of the skill table.
    /// </summary>
    const string Levels = """{"lv":1,"exp":0},{"lv":2,"exp":100},{"lv":3,"exp":250}""";

    /// <summary>
    /// Holds the odd cases on purpose, and derived tests count on them. Mio has card 10 as a
    /// character but 11 in deck 0; deck 1 is the selected one and has the positions 0 and 6,
    /// outside the team of five. The card "gone" and the sub card 99 are referred to but not owned,
    /// one card has an empty id, and one sub card has the id -1. Changing an entry changes expected
    /// values in the tests.
    /// </summary>
    protected const string Reply = """
        {
          "charas": [
            {"mst_chara_id":"mio","chara_exp":120,"persona_id":"10","dp":3,"max_dp":9},
            {"mst_chara_id":"ren","chara_exp":260,"persona_id":"12"},
            {"mst_chara_id":"yui","persona_id":"13"},{"mst_chara_id":"sen"},{"mst_chara_id":"kai"}],
          "decks": [
            {"deck_type":0,"charas":[{"mst_chara_id":"mio","position":1,"chara_exp":90,"persona_id":"11"},
              {"mst_chara_id":"ren","position":5,"persona_id":"12"}]},
            {"deck_type":0,"is_selected":1,"charas":[{"mst_chara_id":"ren","position":0},
              {"mst_chara_id":"yui","position":6,"persona_id":"13"}]},
            {"deck_type":0,"charas":[{"mst_chara_id":"mio","position":2,"persona_id":"gone"}]},
            {"deck_type":1,"charas":[{"mst_chara_id":"yui","position":1,"persona_id":"13","is_locked":1}]}],
          "homedeck": {"charas":[{"mst_chara_id":"yui","position":3,"persona_id":"13"}]},
          "personas": [
            {"persona_id":"10","mst_persona_id":"mio1","mst_chara_id":"mio","persona_exp":100,"persona_spd_exp":250,"persona_skill_exp":99,
              "persona_max_level":60,"tokusei_lv":2,"tokusei1_available":3,"tokusei2_count":1,"create_date":"2026-03-31 20:00:00",
              "locked":true,"subpersona_infos":[{"user_subpersona_id":7,"position":"ap1"},{"user_subpersona_id":99,"position":"ap2"}]},
            {"persona_id":"11","mst_persona_id":"mio1","mst_chara_id":"mio","persona_max_level":60,"persona_exp":5},
            {"persona_id":"12","mst_persona_id":"ren1","mst_chara_id":"ren","persona_max_level":50},
            {"persona_id":"13","mst_persona_id":"yui1","mst_chara_id":"yui","persona_max_level":50},
            {"persona_id":"","mst_persona_id":""}],
          "point_personas": [
            {"persona_id":"20","mst_persona_id":"points","point_persona_exp":70,"locked":true,"create_date":"2026-03-31 20:00:00"}],
          "subpersonas": [
            {"mst_subpersona_id":"sub1","user_subpersona_id":7,"level":4,"max_level":9},
            {"mst_subpersona_id":"sub1","user_subpersona_id":8,"level":1},
            {"mst_subpersona_id":"sub2","user_subpersona_id":-1,"level":1}]
        }
        """;

    protected TeamTest()
    {
        // A table's rows are given as objects separated by commas, without brackets around them.
        // The key g_04 joins the grow id g of sub1 with 4, the level of sub card 7; tg_1 and tg_2
        // join tg with their level in the same way. The skill rows are computed as lv * 100 - 100,
        // so level 1 needs 0 and level 10 needs 900.
        Tables.Read(
            ("mst_chara_array", """
                {"mst_chara_id":"mio","number":1},{"mst_chara_id":"ren","number":2},{"mst_chara_id":"yui","number":3}
                """),
            ("mst_persona_array", """
                {"mst_persona_id":"mio1","name":"a","mst_chara_id":"mio","element":"light","boost":200,"grow_boost":5,"lv_max":50,
                  "limitbreak_num":2,"spd_max":3,"composite_price":333,"price":20000,"exchange_point":5,
                  "get_card_exp":100,"get_spd_exp":10,"get_skill_exp":1,
                  "mst_tokusei_id":"t","number":4},
                {"mst_persona_id":"ren1","name":"b","mst_chara_id":"ren","element":"magic","lv_max":50,"get_card_exp":100,
                  "mst_tokusei_id":"t"},
                {"mst_persona_id":"yui1","name":"c","mst_chara_id":"yui","element":"none","lv_max":50,"is_limitbreak":1,
                  "limitbreak_rare":1},
                {"mst_persona_id":"points","name":"d","persona_type":3,"is_pointpersona":1}
                """),
            ("mst_subpersona_array", """
                {"mst_subpersona_id":"sub1","name":"e","subpersona_grow_id":"g"},{"mst_subpersona_id":"sub2","name":"f"}
                """),
            ("mst_subpersona_grow_array", """{"mst_subpersona_grow_id":"g_04","sell_zero":6}"""),
            ("mst_tokusei_array", """{"mst_tokusei_id":"t","tokusei_grow_id":"tg"}"""),
            ("mst_tokusei_grow_array", """
                {"mst_tokusei_grow_id":"tg_1","level":1,"sel_item_set_id":"set1"},
                {"mst_tokusei_grow_id":"tg_2","level":2,"sel_item_set_id":"set2"}
                """),
            ("mst_item_set_array", """
                {"mst_item_set_id":"s1","mst_item_id":"relic1","item_count":4},
                {"mst_item_set_id":"s2","mst_item_id":"relic3","item_count":2},
                {"mst_item_set_id":"s3","mst_item_id":"relic1","item_count":1}
                """),
            ("mst_item_array", """{"mst_item_id":"relic1","tokusei_rank":1},{"mst_item_id":"relic3","tokusei_rank":3}"""),
            ("mst_lvup_chara_array", Levels), ("mst_lvup_persona_array", Levels), ("mst_lvup_persona_spd_array", Levels),
            ("mst_lvup_persona_skill_array",
                string.Join(',', Enumerable.Range(1, 10).Select(lv => $$"""{"lv":{{lv}},"exp":{{lv * 100 - 100}}}"""))));
        ParamWatcher.settings = new() { ["tour_deck_count"] = 3 };
        // A fixed zone keeps results from depending on the machine that runs the tests.
        Clock.Zone = TimeZoneInfo.Utc;
        Team = new SceneObject("Team").Add<TeamInfo>();
    }

    protected TeamInfo Team { get; }

    protected void Build(string reply = Reply, bool isHome = false, bool isTour = false)
    {
        // Emptying the store first keeps a second Build from mixing its cards and decks with those
        // of the first.
        Team.TeamInfoDelete();
        Team.TeamInfoInit();
        // The tasks take no text as an argument and find the reply here, so it has to be set
        // before they run.
        TeamInfo.jsontext = reply;
        Run(Team._init_personas());
        Run(Team._init_charas(isHome));
        Run(Team._init_DeckNo(isTour, isHome));
    }

    /// <summary>
    /// No frame passes here. What a test reads right after Run must be done by the task before its
    /// first wait; otherwise the test has to call Step as well.
    /// </summary>
    protected void Run(IEnumerator task) => Team.StartTask(task);

    /// <summary>
    /// Throws with the id in the message, so a mistyped id fails here and not later as a null
    /// reference.
    /// </summary>
    protected TeamInfo.MemberCards Card(string id) => Team.GetCardItem(id) ?? throw new ArgumentException($"There is no card {id}");

    /// <summary>
    /// The cards all get the same index 1, not a running number. An unknown id throws, after the
    /// cards before it have been marked.
    /// </summary>
    protected void Choose(params string[] ids)
    {
        foreach (string id in ids)
            Card(id).PowerUpIndex = 1;
    }
}

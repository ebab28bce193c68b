/*
 * Prepares the static game state that derived tests read through ParamWatcher. The order counts:
 * Tables.Read makes a new, empty set of master tables, Fill then puts rows into some of them, and
 * SetUpCor brings up the watcher with these rows. As xUnit creates the test class anew for each
 * test, the constructor runs before every one, so a test may overwrite the player or the settings.
 */
namespace GlassTide.Tests;

/// <summary>The live state after set-up, with three characters, short level curves and a few cards and items.</summary>
public abstract class StateTest : HeadlessTest
{
    protected StateTest()
    {
        // This must come before the first Fill, because it replaces the whole set of tables and
        // would drop rows filled earlier.
        Tables.Read();
        // The experience is the total needed and not the step from the level before: 100 is just
        // level 2, 250 just level 3. Expected levels in the derived tests rest on these numbers.
        var levels = """{"lv":1,"exp":0},{"lv":2,"exp":100},{"lv":3,"exp":250},{"lv":4,"exp":500}""";
        Fill("mst_chara_array",
            """{"mst_chara_id":"mio","name":"澪","shortName":"ミオ","number":1,"hp":100,"atk":20,"mst_persona_id":"mio1","mst_grow_id":"g"}""",
            """{"mst_chara_id":"ren","hp":80,"mst_persona_id":"ren1","apply_date":"2026-04-02 00:00:00"}""",
            """{"mst_chara_id":"yui","hp":70}""");
        Fill("mst_enemy_array", """{"mst_enemy_id":"crab","mst_enemy_persona_id":"crab1","name":"蟹"}""");
        Fill("mst_grow_characters_array", """{"mst_grow_id":"g","hp":10}""");
        // Only mio1 has a speed default, a growth and a maximum level, so tests that need a fully
        // described card use it. The other two show what happens with the fields absent.
        Fill("mst_persona_array",
            """
            {"mst_persona_id":"mio1","name":"a","mst_chara_id":"mio","mst_costume_id":"cs_mio_01","boost":200,"grow_boost":5,"lv_max":50,
              "spd_default":2}
            """,
            """{"mst_persona_id":"mio2","name":"b","mst_chara_id":"mio","mst_costume_id":"cs_mio_02","boost":100}""",
            """{"mst_persona_id":"ren1","name":"c","mst_chara_id":"ren","mst_costume_id":"cs_ren_01"}""");
        Fill("mst_subpersona_array", """{"mst_subpersona_id":"sub1","name":"s","sdmodel_id":"sd1"}""");
        Fill("mst_enemy_persona_array", """{"mst_enemy_persona_id":"crab1","name":"蟹","mst_chara_id":"crab","mst_costume_id":"cs_crab"}""");
        Fill("mst_costume_array", """{"mst_costume_id":"cs_mio_01","model_id":"m1","anime_ctrl":7,"anime_talk_ctrl":"t"}""",
            """{"mst_costume_id":"cs_mio_02","model_id":"m2"}""", """{"mst_costume_id":"cs_crab","model_id":"m3"}""");
        // Only the book is tied to a character. The numbers of the presents set their order and
        // the ranks tell which are special; late and today end one second apart, on either side of
        // the limit.
        Fill("mst_item_array", """{"mst_item_id":"jewel","name":"鏡石","type":"jewel"}""",
            """{"mst_item_id":"tea","type":"present","present_rank":5,"number":1}""",
            """{"mst_item_id":"book","type":"present","present_rank":15,"number":3,"mst_chara_id":"ren"}""",
            """{"mst_item_id":"star","type":"present","present_rank":25,"number":2}""",
            """{"mst_item_id":"late","type":"bp_recover","enddate":1775001599}""",
            """{"mst_item_id":"today","type":"bp_recover","enddate":1775001600}""",
            """{"mst_item_id":"ever","type":"bp_recover","enddate":2147483647}""",
            """{"mst_item_id":"ticket","type":"gacha_ticket","enddate":2147483647}""",
            """{"mst_item_id":"gacha_initial_ticket","type":"gacha_ticket","enddate":2147483647}""");
        // All five kinds share one curve, so the same experience gives the same level for
        // characters, cards, skill and speed.
        foreach (string table in (string[])["player", "chara", "persona", "persona_skill", "persona_spd"])
            Fill($"mst_lvup_{table}_array", levels);
        new SceneObject("Store").Add<ParamWatcher>();
        ParamWatcher.SetUpCor(false);
        // A set-up that fails stops here, before a derived test can fail for a less obvious
        // reason.
        Assert.True(ParamWatcher.IsOK());
    }

    /// <summary>
    /// Throws on text that is no JSON, so a typing error in a test is not mistaken for a reader's
    /// null result.
    /// </summary>
    protected static Json Parse(string text) => Json.Parse(text) ?? throw new ArgumentException($"No JSON: {text}");

    protected static void Merge(string reply) => ParamWatcher.SetData(Parse(reply));

    /// <summary>
    /// Looked up at each use, so a test sees the current player even after a reply has replaced it.
    /// </summary>
    protected static Json PlayerNow => ParamWatcher.player!;

    /// <summary>
    /// A table holds its rows as text under masterJson, not as objects. A second call for the same
    /// table replaces the rows of the first.
    /// </summary>
    static void Fill(string table, params string[] rows) =>
        EndPoints.api_get_master.master[table] = new() { data = $$"""{"masterJson":[{{string.Join(',', rows)}}]}""" };
}

/*
 * Checks the tables behind all lookups: the one for levels, which turns experience into a level
 * and a gauge, and the general one, which finds rows by id or by index. A table takes its text by
 * reference, and the general one sets it to null once read. The last class checks that a table
 * missing from the loaded set is reported.
 */
namespace GlassTide.Tests;

public class MasterTests
{
    static QuorinMaster.MasterLv<MstLvup> Levels()
    {
        string? text = """{"masterJson":[{"lv":1,"exp":0},{"lv":2,"exp":100},{"lv":3,"exp":250}]}""";
        return new(ref text);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(249, 2)]
    [InlineData(100000, 3)]
    public void Reaching_a_threshold_reaches_the_level(int exp, int level) => Assert.Equal(level, Levels().GetLvInExp(exp, 1));

    /// <summary>
    /// 150 points reach level 2, which spans 100 to 250, so the gauge is 50 / 150 full and 100 are
    /// missing. At the highest level both figures are 0. The starting level is raised in place.
    /// </summary>
    [Theory]
    [InlineData(1, 150, 2, 1 / 3f, 100)]
    [InlineData(1, 300, 3, 0, 0)]
    [InlineData(3, 0, 3, 0, 0)]
    public void The_gauge_fills_between_two_levels(int start, int exp, int level, float fill, double rest)
    {
        Assert.Equal(fill, Levels().CulcFillAmount(ref start, exp, out double missing), 5);
        Assert.Equal((level, rest), (start, missing));
    }

    [Fact]
    public void The_last_row_of_an_id_wins_and_bad_texts_leave_the_table_as_it_was()
    {
        string? text = """{"masterJson":[{"mst_item_id":"a","max_num":1},{"mst_item_id":"a","max_num":2,"unknown":[]}]}""";
        var table = new QuorinMaster.Master<MstItem, string>(ref text, "mst_item_id", true);
        Assert.Null(text);
        string? bad = "[]";
        // The text has no masterJson, so the update is refused and the old rows stay for the
        // checks below.
        table.updateMaster(ref bad);
        // Both rows with the same id are counted and reachable by index; only the lookup by id
        // prefers the later one.
        Assert.Equal((2, 2, 1), (table.Count, table["a"]!.max_num, table.GetMasterByIndex(0)!.max_num));
        // The object handed out is a copy, so changing it must not reach the table.
        var copy = table.GetJsonObject("a")!;
        copy["max_num"] = 9;
        Assert.Equal(2, JsonUtil.GetInt(table.GetJsonObject("a"), "max_num"));
        Assert.Null(table[null]);
        Assert.Null(table.GetMasterByIndex(2));
    }
}

public class TableTextTests : HeadlessTest
{
    [Fact]
    public void A_table_whose_file_nobody_has_read_is_named()
    {
        Tables.Read();
        // The table has to go after Tables.Read has filled the set and before ReadMasters looks
        // through it.
        EndPoints.api_get_master.master.Remove("mst_tactics_array");
        ParamWatcher.ReadMasters(EndPoints.api_get_master.master);
        ExpectLog("mst_tactics_array stays empty");
    }
}

using GlassTide.Builder;
using GlassTide.Builder.Tables;

namespace GlassTide.Tests;

public sealed class TableMakerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;

    public TableMakerTests()
    {
        foreach (string part in (string[])["content/tables", "content/cast", "content/figures"])
        {
            Directory.CreateDirectory(Path.Combine(folder, part));
            foreach (string file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, part)))
                File.Copy(file, Path.Combine(folder, part, Path.GetFileName(file)));
        }
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_few_words_become_a_whole_magic()
    {
        var magics = TableMaker.Make(folder).All<MstMagic>().ToDictionary(magic => magic.mst_magic_id);
        var hit = magics["ps_nagi02_s"]; // hit enemies, spddown 20
        Assert.Equal(("attack", "enemy_all", "spddown", 20, ""), (hit.type, hit.scope, hit.state, hit.percent, hit.state2));
        var both = magics["ps_imoto04_s"]; // hit enemy huge, friends atkup 20
        Assert.Equal(("enemy", "", "friend_all", "atkup", 20), (both.scope, both.state, both.scope2, both.state2, both.percent2));
        var sleep = magics["ps_toma03_s"]; // enemies sleep 100 8s
        Assert.Equal(("state_only", "sleep", 8f), (sleep.type, sleep.state, sleep.state_time));
        var cure = magics["ps_sorane01_s"]; // heal friends 20, awake
        Assert.Equal(("recover", 20, "味方全体:HP20%%回復"), (cure.type, cure.percent, cure.text));
        Assert.Equal((0, 0), (cure.pow, magics["ps_gen03_s"].pow)); // friends revival 50, regene 25
    }

    [Theory]
    [InlineData("cards.xml", "hit enemy strong", "hit enemy stronger", "\"enemy stronger\" is unknown; there are normal enemy")]
    [InlineData("cards.xml", "spddown 20", "slower 20", "\"slower\" is no state that the game knows")]
    [InlineData("cards.xml", "myself atb_gauge 30", "myself maxhp 30", "\"maxhp\" does nothing in a skill; there are offense")]
    [InlineData("cards.xml", "id=\"sp_kai01\"", "id=\"sp_kay01\"", "id \"sp_kay01\" is unknown")]
    [InlineData("items.xml", "tokusei_rank=\"1\"", "tokusei_rank=\"low\"", "tokusei_rank needs a Int32, not \"low\"")]
    [InlineData("rules.xml", "point=\"500\"", "points=\"500\"", "MstLvupUrank has no column \"points\", only mst_lvup_urank_id")]
    [InlineData("quests.xml", "id=\"q1_2\"", "id=\"q1_1\"", "has a quest \"q1_1\" already")]
    [InlineData("characters.xml", "</characters>", "</character>", "this is no XML: ")]
    [InlineData("quests.xml", "shizuku*2 / shizuku*3", "shizuko*2", "enemy \"en_shizuko\" is unknown; there are en_shizuku")]
    public void A_wrong_word_is_told_with_its_place_and_what_there_is(string file, string old, string faulty, string told)
    {
        string path = Path.Combine(folder, "content/tables", file), text = File.ReadAllText(path);
        Assert.Contains(old, text);
        File.WriteAllText(path, text.Replace(old, faulty));
        var fault = Assert.Throws<ContentException>(() => Quests.Read(folder, TableMaker.Make(folder)));
        Assert.Matches($@"^content/tables/{file}:\d+: ", fault.Message);
        Assert.Contains(told, fault.Message);
    }
}

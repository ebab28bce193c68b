/*
 * Checks how characters and enemies are read from their rows, grow with the level and are found by
 * id or word. At loads nothing but growth rows and levels up a blank record, so the result is the
 * gain alone, without a base value.
 */
namespace GlassTide.Tests;

public class CharacterTests
{
    static CharaInfo At(int level, string growth)
    {
        Tables.Read(("mst_grow_characters_array", growth));
        return CharaInfo.ApplyLevel(new CharaInfo { m_growType = "g" }, level, "");
    }

    /// <summary>
    /// Level 49 has 48 × 10 = 480. From level 50 the sum is 49 × 10 plus 20 for each level from 50
    /// on, so 69 gives 490 + 400 = 890, and level 70 adds 30.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(49, 480)]
    [InlineData(50, 510)]
    [InlineData(69, 890)]
    [InlineData(70, 920)]
    public void Levels_add_by_bands(int level, int hp) =>
        Assert.Equal(hp, At(level, """{"mst_grow_id":"g","hp":10,"grow2_lv":50,"grow2_hp":20,"grow3_lv":70,"grow3_hp":30}""").m_hp);

    [Fact]
    public void Without_bands_the_base_rate_holds_and_without_growth_nothing_changes()
    {
        // 29 × 2.5 = 72.5, and the fraction is dropped.
        Assert.Equal(72, At(30, """{"mst_grow_id":"g","spd":2.5}""").m_spd);
        Assert.Equal(0, At(30, "").m_spd);
    }

    [Fact]
    public void An_enemy_fills_what_its_character_columns_leave_open()
    {
        var enemy = CharaInfo.ReadMaster(new MstEnemy { mst_enemy_id = "e", mst_enemy_persona_id = "card", hp = 99.9f });
        Assert.Equal(("e", "card", 99, 1, "dmg_henshin_a"),
            (enemy.m_id, enemy.m_defaultPersonality, enemy.m_hp, enemy.m_action_step, enemy.m_change_effect));
        // The effect set in for an enemy is not set for a character, which keeps null.
        Assert.Null(CharaInfo.ReadMaster(new MstChara { mst_chara_id = "c" }).m_change_effect);
    }

    [Fact]
    public void Characters_are_listed_by_number()
    {
        // The rows stand against the order of their numbers, so the test would notice a list in
        // table order.
        Tables.Read(("mst_chara_array", """{"mst_chara_id":"b","number":7,"hp":5},{"mst_chara_id":"a","number":3}"""));
        Assert.Equal(["a", "b"], CharaInfo.GetList().Select(info => info.m_id));
        Assert.Equal(5, CharaInfo.Find("b")!.m_hp);
        Assert.Null(CharaInfo.Find("nobody"));
    }

    [Fact]
    public void Words_match_exactly_and_any_other_scope_is_a_character()
    {
        Assert.Equal(CharaInfo.Status.Count, CharaInfo.GetStatusType("all"));
        Assert.Equal(CharaInfo.Status.None, CharaInfo.GetStatusType("ALL"));
        Assert.Equal(CharaInfo.Type.Etc, CharaInfo.GetType(""));
        Assert.Null(CharaInfo.ReadStatusScope("　 ,\t, "));
        Assert.Equal([("chara_tank", CharaInfo.StatusScope.Type.Chara_VTank), ("someone", CharaInfo.StatusScope.Type.CharaId)],
            CharaInfo.ReadStatusScope("chara_tank, some　one")!.Select(scope => (scope.m_typeStr, scope.m_type)));
    }
}

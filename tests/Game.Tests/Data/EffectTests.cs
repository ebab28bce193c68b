/*
 * Checks how skills, traits and magics are read from their tables, and the sums for their growth.
 * Tests on records put rows into Tables and fetch them with Find; those on words and amounts call
 * the static methods directly and need no tables. Unknown words do not raise errors: a scope
 * becomes a character id and an effect becomes Unknown.
 */
namespace GlassTide.Tests;

public class EffectTests
{
    [Fact]
    public void Scope_texts_become_a_list_in_which_any_other_word_is_a_character()
    {
        var scopes = ScopeType.MakeList("friend_all,,\tenemy_magic, friend　all,FRIEND_ALL,enemy_other");
        Assert.Equal([(ScopeType.Type.FriendAll, "friend_all"), (ScopeType.Type.EnemyMagic, "enemy_magic"),
            (ScopeType.Type.CharaId, "friendall"), (ScopeType.Type.CharaId, "FRIEND_ALL"), (ScopeType.Type.CharaId, "enemy_other")],
            scopes.Select(scope => (scope.m_type, scope.m_typeStr)));
        Assert.Empty(ScopeType.MakeList(""));
    }

    [Fact]
    public void Some_effects_go_by_two_words()
    {
        // Both spellings read as the same type, but writing it back gives only the one with the
        // underscore.
        Assert.Equal(ParamType.GetParamType("element_up"), ParamType.GetParamType("elementup"));
        Assert.Equal("element_up", ParamType.GetParamTypeStr(ParamType.Type.ElementUp));
        Assert.Equal("", ParamType.GetParamTypeStr(ParamType.Type.Unknown));
        Assert.Equal(ParamType.Type.Unknown, ParamType.GetParamType("Offense"));
    }

    [Fact]
    public void Effects_end_at_the_first_column_without_a_type()
    {
        // "odd" is unknown but not empty, so it still makes a second effect and keeps its interval
        // 3. The skill "none" stops at its empty first column, which leaves null instead of an
        // empty list, though a second type is there.
        Tables.Read(("mst_skill_array", """
            {"mst_skill_id":"two","skill_type1":"offense","skill_percent1":20,"skill_scope1":"friend_all",
             "skill_type2":"odd","interval2":3},
            {"mst_skill_id":"none","skill_type2":"offense"}
            """));
        var effects = SkillInfo.Find("two")!.m_param!;
        Assert.Equal([(ParamType.Type.Offense, 20f, 0f, 1), (ParamType.Type.Unknown, 0f, 3f, 0)],
            effects.Select(effect => (effect.m_type, effect.m_percent, effect.m_interval, effect.m_scope?.Length ?? 0)));
        Assert.Null(SkillInfo.Find("none")!.m_param);
        Assert.Null(SkillInfo.Find("missing"));
    }

    /// <summary>
    /// The levels start with 1, list each release and end with the highest level. Every window
    /// begins one above the last bound, so "3,6" gives 1-3, 4-6 and 7-10. A release at level 10
    /// itself repeats the 10 and yields a last window 11-11. Without growth rows there is just 1-1.
    /// </summary>
    [Theory]
    [InlineData("", "1,-1", "1-1")]
    [InlineData("3,6", "1,3,6,10", "1-3,4-6,7-10")]
    [InlineData("3,6,10", "1,3,6,10,10", "1-3,4-6,7-10,11-11")]
    public void Release_levels_cut_a_traits_growth_into_windows(string releases, string levels, string windows)
    {
        // The releases are split before the search, since level 1 would otherwise be found inside
        // "10".
        var rows = Enumerable.Range(1, releases == "" ? 0 : 10).Select(level => $$"""
            {"mst_tokusei_grow_id":"g{{level}}","tokusei_grow_id":"g","level":{{level}},
             "is_release":{{(releases.Split(',').Contains($"{level}") ? 1 : 0)}}}
            """);
        Tables.Read(
            ("mst_tokusei_grow_array", string.Join(",", rows)),
            ("mst_tokusei_array", """{"mst_tokusei_id":"t","tokusei_grow_id":"g","tokusei_type1":"poison","tokusei_limit1":2.9}"""));
        var trait = TokuseiInfo.Find("t")!;
        Assert.Equal(levels, string.Join(",", trait.m_growLv));
        Assert.Equal(windows, string.Join(",", trait.m_grow.Select(window => $"{window.m_min}-{window.m_max}")));
        // Effects are numbered from 1, and the limit 2.9 loses its fraction.
        Assert.Equal((1, 2), (trait.m_param!.Single().m_no, trait.m_param![0].m_limit));
    }

    [Fact]
    public void Amounts_grow_by_level_and_percentages_need_a_base()
    {
        // Growth 50 works twice by level 3 and doubles 20 to 40.
        Assert.Equal((20, 40), (SkillInfo.CalcSkillPower(1, 50, 0, 20), SkillInfo.CalcSkillPower(3, 50, 0, 20)));
        // Those 40 percent are taken of the base 200, which makes 80.
        Assert.Equal(80, SkillInfo.CalcSkillPowerForBattle(3, 50, 200, 0, 20));
        // A fixed amount of 5 goes before the percentage. It doubles to 10 and the base plays no
        // part.
        Assert.Equal(10, SkillInfo.CalcSkillPowerForBattle(3, 50, 200, 5, 20));
        // Level 5 has two steps of 10% over level 1: 40 × 1.2 = 48.
        Assert.Equal((48, 40), (TokuseiInfo.CalcTokuseiPower(5, 10, 0, 20, 2, 3), TokuseiInfo.CalcTokuseiPower(1, 10, 0, 20, 2, 3)));
    }

    [Fact]
    public void A_magic_row_becomes_a_record_with_two_statuses()
    {
        // The row mixes odd forms on purpose: a Japanese scope word, single quotes in js_extend
        // and a number as the name of a sound.
        Tables.Read(("mst_magic_array", """
            {"mst_magic_id":"m","type":"state_only","rank":"A","scope":"敵巨大","state":"poison","combo_damage_frame":12,
             "damage_frame_total":8,"js_extend":"{'a':1}","damage_se":1203}
            """));
        var magic = MagicInfo.Find("m")!;
        Assert.Equal((MagicData.typeID.statusOnly, MagicData.rankID.A, MagicData.scopeID.enemyAll, CharaInfo.Status.Poison),
            (magic.m_type, magic.m_rank, magic.m_magic_status.m_scope, magic.m_magic_status.m_status));
        // The total of 8 goes before the combo frame 12. The quotes come out as double ones with a
        // backslash before each.
        Assert.Equal((8, """{\"a\":1}""", "1203"), (magic.m_damageFrameNextLink, magic.m_jsExtend, magic.m_damageSeName));
        // Without a damage frame there is still one hit, at frame 0.
        Assert.Equal([0], magic.m_damageFrame);
        Assert.Equal((CharaInfo.Status.None, null), (magic.m_magic_sub_status.m_status, magic.m_magic_sub_status.m_statusScope));
        Assert.Null(MagicInfo.Find("missing"));
    }
}

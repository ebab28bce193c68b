/*
 * Pins the pure battle formulas to fixed inputs and results, with no fight running. Each theory
 * row passes plain numbers to one static function, so a failing row points to one formula. The
 * exceptions are the element table, compared as one picture, and the zoom slot, which is asked of
 * BattleCtrl2_Main instead of BattleMath.
 */
using Element = GlassTide.PersonalityInfo.Element;

namespace GlassTide.Tests;

public sealed class BattleMathTests
{
    /// <summary>
    /// A defense status counts as 2 minus itself: 1.25 leaves 0.75 of 1050, which is 787.5 and is
    /// cut to 787. With 0.75 and offense 1.5 it is 1050 * 1.25 * 1.5 = 1968.75, and at 2.5 the
    /// damage stops at 0.
    /// </summary>
    [Theory]
    [InlineData(1200, 200, 1, 1, 1, 1050)] // 1000 and a 24th of the attack
    [InlineData(1200, 200, 1.5f, 1, 1, 1550)] // the element does not scale the floor
    [InlineData(1200, 9000, 1.5f, 1, 1, 50)]
    [InlineData(1200, 200, 1, 1.25f, 1, 787)]
    [InlineData(1200, 200, 1, 0.75f, 1.5f, 1968)]
    [InlineData(1200, 200, 1, 2.5f, 1, 0)]
    [InlineData(4.8e9f, 0, 1, 1, 1, 5_000_000_000)]
    public void Damage_by_its_formula(float attack, float defense, float element, float defenseStatus, float offenseStatus, long expected) =>
        Assert.Equal(expected, BattleMath.Damage(new()
        {
            Attack = attack, Defense = defense, ElementRatio = element, DefenseStatus = defenseStatus, OffenseStatus = offenseStatus,
        }));

    [Fact]
    public void Three_elements_beat_each_other_in_a_circle_and_two_both_ways()
    {
        Element[] elements = [Element.None, Element.Magic, Element.Military, Element.Spirit, Element.Light, Element.Darkness, Element.StopChanging];
        // The merit is -1, 0 or 1, so adding 1 picks the sign; rows are attackers and columns
        // targets.
        var rows = elements.Select(attacker => string.Concat(elements.Select(target => "-.+"[BattleMath.ElementMerit(attacker, target) + 1])));
        Assert.Equal([".......", "..+-...", ".-.+...", ".+-....", ".....+.", "....+..", "......."], rows);
        Assert.Equal(1.65f, BattleMath.ElementRatio(20, 10, 1.5f, 1), 1e-6f);
    }

    /// <summary>
    /// Each level above 1 adds 7.2, but level 10 stops at 90 instead of 94.8.
    /// </summary>
    [Theory]
    [InlineData(1, 30)]
    [InlineData(9, 87.6f)]
    [InlineData(10, 90)]
    public void The_speed_level_gives_a_head_start(int level, float gauge) => Assert.Equal(gauge, BattleMath.InitialActiveTime(level, 12), 1e-4f);

    /// <summary>
    /// Agility is capped at 255 before the 10 is added, hence 265; without agility the levels add
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(100, 1, 110)]
    [InlineData(100, 3, 134)]
    [InlineData(400, 1, 265)]
    [InlineData(0, 10, 0)]
    public void Gauge_speed(int agility, int level, float speed) => Assert.Equal(speed, BattleMath.ActiveTimeSpeed(agility, 1, 1, level, 10, 12));

    [Theory]
    [InlineData(500, 1000, 1, 0.1f)]
    [InlineData(500, 1000, 3, 0.6f)]
    [InlineData(50, 1000, 2, 0.1f)]
    [InlineData(0, 0, 1, 0)]
    public void Chains_earn_more_sp(long damage, int hpmax, int links, float bars) => Assert.Equal(bars, BattleMath.SpGain(damage, hpmax, links), 1e-6f);

    /// <summary>
    /// 0.1f is slightly more than 0.1, yet it must give 10 and not 11.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 25)]
    [InlineData(0.001f, 1)]
    [InlineData(0.1f, 10)]
    public void Sp_points_are_rounded_up(float bars, int points) => Assert.Equal(points, BattleMath.SpPoints(100, bars));

    [Theory]
    [InlineData(false, 3, 2)]
    [InlineData(false, 101, 1)]
    [InlineData(false, 9, 8)]
    [InlineData(true, 4, 5)]
    [InlineData(true, 3, 2)]
    public void Neighbours_share_a_zoom(bool isPlayer, int position, int slot) => Assert.Equal(slot, BattleCtrl2_Main.ZoomSlot(isPlayer, position));
}

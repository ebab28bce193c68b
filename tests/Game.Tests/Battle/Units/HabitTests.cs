/*
 * Plays shipped stages and checks enemy behaviour that comes from their data: a shield that lasts
 * while its bearer lives, and a flight at low health. StartFight must run before Enemy, which
 * searches the running fight.
 */
namespace GlassTide.Tests;

/// <summary>Habits that several rows of the data make together: the enemies of the shipped stages really have them.</summary>
public sealed class HabitTests : BattleTest
{
    /// <summary>
    /// Waves count from 1: for 2 the first is skipped and one is kept.
    /// </summary>
    static Action<Json> OnlyWave(int number) => reply => reply["stage"]!["wave"] = Json.Array(reply["stage"]!["wave"]!.Items.Skip(number - 1).Take(1));

    static CharCtrl2 Enemy(string id) => Controller.m_enemy.First(unit => unit.m_cid == id);

    [Fact]
    public void Drops_below_an_umbrella_are_out_of_reach_until_it_falls()
    {
        StartFight("q2_3", OnlyWave(2));
        var drops = Controller.m_enemy.Where(unit => unit.m_cid == "en_shizuku").ToList();
        Assert.Equal([1, 1], drops.Select(drop => drop.GetShieldSize()));
        Enemy("en_amayado").m_hp = 0;
        Assert.Equal([0, 0], drops.Select(drop => drop.GetShieldSize()));
    }

    [Fact]
    public void A_drop_with_a_white_heart_goes_home_once_it_is_weak()
    {
        StartFight("d1_3");
        var drop = Enemy("en_kaeri");
        // A full gauge makes it attack soon; while healthy it must stay.
        drop._add_at(100);
        Player.StepUntil(() => drop.m_activeTime == 0, 10, "its first attack");
        Assert.False(drop.IsEscape());
        drop.m_hp = drop.hpmax * 2 / 5;
        Player.StepUntil(() => drop.IsEscape(), 30, "that it leaves");
    }
}

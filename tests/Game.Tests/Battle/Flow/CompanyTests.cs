/*
 * Starts fights whose fighters bring helpers, traits or other clothes, and checks what these add
 * to the fighters' values and specials.
 */
namespace GlassTide.Tests;

/// <summary>What the people of the academy bring along into a fight: clothes, traits and helpers.</summary>
public sealed class CompanyTests : FightTest
{
    [Fact]
    public void A_rivals_leader_lends_its_trait_and_calls_its_helper_to_its_special()
    {
        StartStill("duel/213");
        var leader = Enemies.Single(unit => unit.posNo == 1);
        // Everyone on the side has as many traits as the leader; the next line rules out that they
        // merely all have none.
        Assert.All(Enemies, unit => Assert.Equal(leader.m_appliedTokuseis.Count, unit.m_appliedTokuseis.Count));
        Assert.NotEmpty(leader.m_appliedTokuseis);

        // This is one full bar, with which the leader, once ready, can begin its special without
        // having to earn SP.
        Fight.m_enemySp = 100;
        MakeReady(leader);
        Player.StepUntil(() => Fight.GetAssistSpGaugeCount(playerSide: false) == 2, 5, "the helper");
        Player.StepUntil(() => Party.All(unit => unit.status == CharaInfo.Status.AgiDown), 20, "that the fog slows the party");
    }

    [Fact]
    public void A_friend_comes_in_other_clothes_and_a_helper_lends_its_values_but_no_special()
    {
        StartFight("q1_1");
        var friend = Party.Single(unit => unit.param.memberType == BattleInfo2.Character.MemberType.Guest_Friend);
        Assert.Equal("SD_riku02", friend.param.assetName);
        var helper = Assert.Single(friend.param.GetAssistCards()!);
        // The helper's hp come on top of the friend's own maximum, though its special stays
        // unavailable.
        Assert.Equal(friend.param.GetMaxHP() + helper.m_subHp, friend.hpmax);
        Assert.False(friend.GetAssistSpecialMagic(helper.m_position));
    }
}

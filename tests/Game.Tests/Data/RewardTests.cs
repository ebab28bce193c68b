/*
 * Checks how reward entries are read: the type from its word, lists with gaps, and for cards the
 * details that show what they have beyond a fresh card. The persona rows and level curves of
 * StateTest supply the fresh values to compare with.
 */
using static GlassTide.RewardInfo;

namespace GlassTide.Tests;

public class RewardTests : StateTest
{
    static RewardInfo Read(string json) => RewardInfo.ReadJson(Parse(json))!;

    [Fact]
    public void Words_name_the_type_and_a_list_keeps_its_places()
    {
        // The class name is needed before GetType, as the plain name would mean the method that
        // every object has. Unknown words and null both give Unknown.
        Assert.Equal([RewardInfo.Type.CP, RewardInfo.Type.Card, RewardInfo.Type.Unknown, RewardInfo.Type.Unknown],
            ((string?[])["cp", "subpersona", "gold", null]).Select(RewardInfo.GetType));
        Assert.Null(RewardInfo.ReadJson(Parse("""{"name":"jewel"}""")));
        // Rewards may also come as an object, whose values are taken in order; b has no type and
        // leaves a null in its place.
        Assert.Equal([true, false],
            GetList(Parse("""{"rewards":{"a":{"reward_type":"item"},"b":{}}}"""))!.Select(reward => reward != null));
        Assert.Null(GetList(new Json()));
        Assert.Equal((true, false), (Read("""{"reward_type":"cp","bonus_type":"advantage"}""").m_advantage,
            Read("""{"reward_type":"cp","bonus_type":"Advantage"}""").m_advantage));
    }

    /// <summary>
    /// A fresh mio1 has speed 2 from spd_default, so the first row has nothing above it. In the
    /// second, 250 experience gives level 3 and the speed experience, here a text, gives speed 3;
    /// both name keys are understood. A sub card keeps level 1 whatever its experience, but the
    /// flag is still set.
    /// </summary>
    [Theory]
    [InlineData("""{"reward_type":"persona","name":"mio1"}""", 1, 2, CardAdditionalInfo.UpItem.None)]
    [InlineData("""{"reward_type":"persona","reward_name":"mio1","persona_exp":250,"persona_spd_exp":"250","limitbreak_num":1}""", 3, 3,
        CardAdditionalInfo.UpItem.Exp | CardAdditionalInfo.UpItem.SpeedExp | CardAdditionalInfo.UpItem.LimitBreak)]
    [InlineData("""{"reward_type":"subpersona","name":"sub1","persona_exp":250}""", 1, 0, CardAdditionalInfo.UpItem.Exp)]
    public void Cards_tell_what_lies_above_a_fresh_one(string json, int level, int speed, CardAdditionalInfo.UpItem better)
    {
        var card = Read(json).m_cardAdditionalInfo!;
        Assert.Equal((level, speed, better), (card.m_lv, card.m_speed, card.m_uped));
    }

    [Fact]
    public void Only_cards_have_card_details()
    {
        Assert.Null(Read("""{"reward_type":"item","name":"mio1"}""").m_cardAdditionalInfo);
        // Built directly for an item, the details ignore the experience of 9.
        Assert.Equal(0, new CardAdditionalInfo(Parse("""{"reward_type":"item","persona_exp":9}""")).m_exp);
    }
}

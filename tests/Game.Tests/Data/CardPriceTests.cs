/*
 * Checks what cards cost to compose, what they sell for and what they give as materials. The
 * constructor builds the team anew for each case, since xUnit makes a fresh instance of the class
 * every time. A test then sets levels or experience on single cards, marks some with Choose, and
 * asks Team for sums over the chosen ones.
 */
using static GlassTide.PersonalityInfo;

namespace GlassTide.Tests;

public class CardPriceTests : TeamTest
{
    public CardPriceTests() => Build();

    /// <summary>
    /// Composing grows by half of 333 a level with the fraction dropped, so level 10 costs 333 ×
    /// 5.5 = 1831.5, told as 1831. Selling rises by 10000 a level at first but stands at 50000 by
    /// level 10.
    /// </summary>
    [Theory]
    [InlineData(1, 333, 20000)]
    [InlineData(2, 499, 30000)]
    [InlineData(3, 666, 40000)]
    [InlineData(10, 1831, 50000)]
    public void Prices_grow_with_the_level(int level, int compose, int sell)
    {
        Card("10").Level = level;
        Assert.Equal((compose, sell), (Card("10").PriceComposite, Card("10").PriceSell));
    }

    [Fact]
    public void Chosen_cards_add_up()
    {
        // With no card chosen all four sums are zero, so the later figures come from Choose alone.
        Assert.Equal((0, 0, 0, 0), Prices());
        Card("10").Level = Card("11").Level = 10;
        Card("11").MaxLevel = 69;
        Choose("10", "11", "_sub_7", "_sub_8", "sub2");
        // Two cards of level 10 make 2 × 1831 = 3662 and 2 × 50000 = 100000. The other three ids
        // add nothing to these two sums.
        Assert.Equal((3662, 100000, 20, 6), Prices());

        (int, int, int, int) Prices() => (Team.GetPriceCompoiste(), Team.GetPriceSell(), Team.GetPriceExchage(), Team.GetPriceExchageSub());
    }

    [Fact]
    public void Point_cards_take_a_tenth()
    {
        Choose("10");
        Card("10").Exp = 15;
        Assert.Equal([11, 18, 7, 0],
            new[] { PersonaType.Expup, PersonaType.Speedup, PersonaType.Skilup, PersonaType.Normal }.Select(Team.GetPointCompoiste));
    }

    /// <summary>
    /// The last row is the sum of the three before it, 160 + 107 + 7 = 274. The level breaks do not
    /// add up that way: "11" and "13" alone each give 2, and together still 2.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(160, 10, 1, 2, "11")]
    [InlineData(107, 0, 0, 1, "12")]
    [InlineData(7, 0, 0, 2, "13")]
    [InlineData(274, 10, 1, 2, "11", "12", "13")]
    public void Materials_of_the_same_element_give_more(int exp, int speed, int skill, int breaks, params string[] materials)
    {
        foreach (string id in materials)
            Card(id).Exp = 10;
        Choose(materials);
        int breaksThen = Team.GetExpCompoiste(Card("10"), out int gotExp, out int gotSpeed, out int gotSkill);
        Assert.Equal((exp, speed, skill, breaks), (gotExp, gotSpeed, gotSkill, breaksThen));
    }

    [Fact]
    public void Great_experience_does_not_wrap()
    {
        Choose("11", "12");
        // Together these are 4000000000, more than an int holds, so the experience has to stop at
        // int.MaxValue. The points stay within range: 7% of each card plus 10 makes 140000010,
        // twice that 280000020.
        Card("11").Exp = Card("12").Exp = 2000000000;
        Team.GetExpCompoiste(Card("10"), out int exp, out _, out _);
        Assert.Equal((int.MaxValue, 280000020), (exp, Team.GetPointCompoiste(PersonaType.Expup)));
    }

    [Fact]
    public void Traits_give_relics_back_at_their_level()
    {
        Dictionary<string, List<string>> steps = new() { ["tg"] = ["tg_1", "tg_2", "gone"] };
        Dictionary<string, List<string>> sets = new() { ["set1"] = ["s1"], ["set2"] = ["s2", "s3", "gone"] };
        Choose("10", "12", "13");
        Card("12").ti = new(1, default, default);
        Team.GetRelicExchage(steps, sets, out int sr, out int r, out int n);
        Assert.Equal((2, 0, 5), (sr, r, n));
    }
}

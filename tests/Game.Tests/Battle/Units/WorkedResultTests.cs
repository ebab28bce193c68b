/*
 * Compares a table of actions with results written as text, such as "damage 210, hp 790". The
 * single test starts one fight and hands the cases to Play, which rounds both fighters off,
 * prepares them, has the hero compute the action and lets the foe react. The text is then put
 * together from the waiting results and the HP of both. Because the cases share a fight, whatever
 * a Before changes has to be undone at the start of Play.
 */
using Element = GlassTide.PersonalityInfo.Element;
using Param = GlassTide.ParamType.Type;

namespace GlassTide.Tests;

/// <summary>
/// Action results that were worked out by hand from the rules, not taken from a run. Both fighters have 1000 HP, 100 offense and 40 defense,
/// and a magic has a power of 140: a plain blow does (240 - 40) + 240 / 24 = 210.
/// </summary>
public sealed class WorkedResultTests : UnitTest
{
    /// <summary>One action of the hero at the foe. <paramref name="Expected"/> is what <see cref="Play"/> tells of it.</summary>
    sealed record Case(string Name, string Expected, string Magic = "")
    {
        public Action? Before { get; init; }
        public int Hp { get; init; } = 1000;
        /// <summary>
        /// The place in the chain, zero for a single blow. The factors are 1, 1.4, 2, 2.8 and 4,
        /// and a sixth blow stays at 4.
        /// </summary>
        public int Link { get; init; }
        /// <summary>
        /// Multiplies the factor of the chain before LinkAddend is added: 2 * 1.5 + 0.25 = 3.25,
        /// and 210 * 3.25 = 682.5 is cut to 682. Without a chain both are ignored.
        /// </summary>
        public float LinkFactor { get; init; } = 1;
        public float LinkAddend { get; init; }
        /// <summary>
        /// Multiplied with the link before the cut: just under 1.4 * 1.5 * 210 = 441 gives 440,
        /// where cutting twice would give 439.
        /// </summary>
        public float Trance { get; init; } = 1;
        /// <summary>
        /// Raises the 140 of the magic but not the offense: 210 + 100 = 310, less 40 is 270, and
        /// 310 / 24 brings it to 282.
        /// </summary>
        public float CardRatio { get; init; } = 1;
    }

    static Action FoeHas(string status, float percent) => () => Give(Foe, status, percent);

    /// <summary>
    /// The trait has no effect on the values until the foe is rebuilt.
    /// </summary>
    static Action FoeTrait(Param type, float percent = 0) => () =>
    {
        Trait(Foe, type, percent);
        Rebuild(Foe);
    };

    /// <summary>
    /// The element scales the part after defense and not the 24th: 200 * 1.5 + 10 = 310 with an
    /// advantage, 200 * 0.75 + 10 = 160 without one.
    /// </summary>
    static Action Elements(Element hero, Element foe) => () => (Hero.m_element, Foe.m_element) = (hero, foe);

    /// <summary>
    /// "mono" stops blows outside a chain and "serial" those within one. Play takes the filter off
    /// before each case.
    /// </summary>
    static Action Filter(string word) => () => Foe.SetDamageFilterForTutorial(word);

    // As floats 1.4 and 2.8 are a little less than that, and products are cut, not rounded: hence 293 and 587.
    static readonly Case[] Damage =
    [
        new("plain", "damage 210, hp 790"),
        new("more than is left", "damage 210, hp 0") { Hp = 100 },
        new("first of a chain", "damage 210, hp 790") { Link = 1 },
        new("second", "damage 293, hp 707") { Link = 2 },
        new("third", "damage 420, hp 580") { Link = 3 },
        new("fourth", "damage 587, hp 413") { Link = 4 },
        new("fifth", "damage 840, hp 160") { Link = 5 },
        new("sixth", "damage 840, hp 160") { Link = 6 },
        new("2 x 1.5 + 0.25", "damage 682, hp 318") { Link = 3, LinkFactor = 1.5f, LinkAddend = 0.25f },
        new("no link factor outside a chain", "damage 210, hp 790") { LinkFactor = 2, LinkAddend = 1 },
        new("link and trance are cut once", "damage 440, hp 560") { Link = 2, Trance = 1.5f },
        new("270 + 310 / 24", "damage 282, hp 718") { CardRatio = 1.5f },
        new("advantage", "damage 310, hp 690") { Before = Elements(Element.Magic, Element.Military) },
        new("disadvantage", "damage 160, hp 840") { Before = Elements(Element.Magic, Element.Spirit) },
        new("defense above the attack", "damage 10, hp 990") { Before = () => Foe.m_defense = 500 },
        new("defense up", "damage 157, hp 843") { Before = FoeHas("defup", 25) },
        new("defense down", "damage 262, hp 738") { Before = FoeHas("defdown", 25) },
        new("offense up", "damage 315, hp 685") { Before = () => Give(Hero, "atkup", 50) },
        new("offense down by more than all", "hp 1000") { Before = () => Give(Hero, "atkdown", 150) },
        new("a dispel ignores defense up", "damage 210, hp 790, Dispel 100", "state=dispel percent=100") { Before = FoeHas("defup", 25) },
        new("a trait that lowers defense", "damage 315, hp 685") { Before = FoeTrait(Param.DefDown, 50) },
        new("single blows filtered", "hp 1000") { Before = Filter("mono") },
        new("chains pass that filter", "damage 210, hp 790") { Before = Filter("mono"), Link = 1 },
        new("chains filtered", "hp 1000") { Before = Filter("serial"), Link = 1 },
        new("the cap", "damage 9999999999, hp 0", "pow=2000000000") { Link = 5, Trance = 2 },
    ];

    /// <summary>
    /// Healing is negative damage and uses the bare 140, without offense or defense. The result
    /// keeps its full amount even where the HP stops at 1000 or a fallen fighter stays at 0. Here
    /// link and trance are cut one after the other: 140 * 1.4 gives 195, and 195 * 3 = 585, where a
    /// single cut would give 587.
    /// </summary>
    static readonly Case[] Recovery =
    [
        new("by power", "damage -140, hp 640", "type=recover") { Hp = 500 },
        new("by a share of the maximum", "damage -300, hp 800", "type=recover pow=0 percent=30") { Hp = 500 },
        new("up to the maximum", "damage -140, hp 1000", "type=recover") { Hp = 950 },
        new("not the fallen", "damage -140, hp 0", "type=recover") { Hp = 0 },
        new("second of a chain", "damage -195, hp 695", "type=recover") { Hp = 500, Link = 2 },
        new("link and trance are cut each", "damage -585, hp 685", "type=recover") { Hp = 100, Link = 2, Trance = 3 },
        new("regeneration heals nothing at once", "hp 500, Regene 70", "type=recover state=regene percent=50") { Hp = 500 },
    ];

    /// <summary>
    /// The hero gains a share of the computed damage, even if the foe had only 10 HP left. Halves
    /// go to the even number, so 52.5 gives 52 and 73.5 gives 74. Trance raises both the damage and
    /// the share: 210 * 2 = 420, and 50 percent becomes 100.
    /// </summary>
    static readonly Case[] Drain =
    [
        new("52.5 goes to the even 52", "damage 210, hp 790, hero +52, DrainAtk 25", "state=drainatk percent=25"),
        new("73.5 goes to the even 74", "damage 210, hp 790, hero +74, DrainAtk 35", "state=drainatk percent=35"),
        new("of the damage, not of the HP left", "damage 210, hp 0, hero +105, DrainAtk 50", "state=drainatk percent=50") { Hp = 10 },
        new("trance counts twice", "damage 420, hp 580, hero +420, DrainAtk 100", "state=drainatk percent=50") { Trance = 2 },
        new("nothing from a reflector", "hp 1000, DrainAtk 50, Reflect 105", "state=drainatk percent=50") { Before = FoeHas("reflect", 50) },
        new("nothing from an absorber", "damage -105, hp 605, DrainAtk 50, AbsorbHp 0", "state=drainatk percent=50")
        {
            Hp = 500, Before = FoeHas("drainhp", 50),
        },
    ];

    /// <summary>
    /// The card raises a status only when it comes without a blow: 25 * 1.5 is cut to 37 for the
    /// first status, while the second keeps 37.5. Poison is a share of the attack before defense,
    /// 10 percent of 240. A share of the present HP is taken after the blow: 790 becomes 395. Death
    /// is still reported at a guard, although the foe keeps its 790 HP.
    /// </summary>
    static readonly Case[] Statuses =
    [
        new("with a blow", "damage 210, hp 790, OffenseDown 30", "state=atkdown percent=30"),
        new("a blow's is not raised by the card", "damage 282, hp 718, OffenseDown 25", "state=atkdown percent=25") { CardRatio = 1.5f },
        new("alone it is, and cut", "hp 1000, OffenseDown 37", "type=state_only state=atkdown percent=25") { CardRatio = 1.5f },
        new("trance", "damage 105, hp 895, OffenseDown 15", "state=atkdown percent=30") { Trance = 0.5f },
        new("a barrier", "damage 210, hp 790, OffenseDown 15", "state=atkdown percent=30") { Before = FoeTrait(Param.BarrierAtkDown, 50) },
        new("another's barrier", "damage 210, hp 790, AgiDown 30", "state=spddown percent=30") { Before = FoeTrait(Param.BarrierAtkDown, 50) },
        new("out of scope", "damage 210, hp 790", "state=atkdown percent=30 state_scope=element_light"),
        new("poison is a tenth of 240", "damage 210, hp 790, Poison 24", "state=poison percent=10"),
        new("half of 801 goes down", "hp 401, NowHpSet 50", "type=state_only state=nowhpset percent=50") { Hp = 801 },
        new("half of 501 goes up", "hp 752, NowHpSet -50", "type=state_only state=nowhpset percent=-50") { Hp = 501 },
        new("half of what the blow left", "damage 210, hp 395, NowHpSet 50", "state=nowhpset percent=50"),
        new("down to three quarters", "hp 750, HpSet -25", "type=state_only state=hpset percent=-25"),
        new("up to a half", "hp 500, HpSet 50", "type=state_only state=hpset percent=50") { Hp = 300 },
        new("death", "damage 210, hp 0, Death 100", "state=death percent=100"),
        new("no death where the blow kills", "damage 210, hp 0", "state=death percent=100") { Hp = 200 },
        new("death at a guard", "damage 210, hp 790, Death 100", "state=death percent=100") { Before = FoeHas("antidebuff", 100) },
        new("death that fails", "hp 1000", "type=state_only state=death percent=0"),
        new("a second status", "damage 210, hp 790, then AgiDown 20", "state2=spddown scope2=enemy percent2=20"),
        new("a second poison", "damage 210, hp 790, then Poison 60", "state2=poison scope2=enemy percent2=25"),
        new("a second status alone grows with the card", "hp 1000, Stun 15, then AgiDown 37.5",
            "type=state_only state=stun percent=10 state2=spddown scope2=enemy percent2=25") { CardRatio = 1.5f },
    ];

    /// <summary>
    /// Reflect and the absorbers replace the damage, whereas a counter lets it through and answers
    /// with a share: 25 percent of 210 is 52. A reflected debuff is scaled after the barrier: stun
    /// 40 * 0.5 * 0.5 = 10. Where two actions are added, they run from left to right, so the trait
    /// is in place before the status is given.
    /// </summary>
    static readonly Case[] Reflection =
    [
        new("reflect", "hp 1000, Reflect 105") { Before = FoeHas("reflect", 50) },
        new("reflect of a link", "hp 1000, Reflect 146") { Before = FoeHas("reflect", 50), Link = 2 },
        new("counter", "damage 210, hp 790, Counter 52") { Before = FoeHas("counter", 25) },
        new("absorbed as HP", "damage -52, hp 552, AbsorbHp 0") { Before = FoeHas("drainhp", 25), Hp = 500 },
        new("absorbed as SP", "hp 1000, AbsorbSp 2500") { Before = FoeHas("drainsp", 25) },
        new("a hundredth of a bar at least", "hp 1000, AbsorbSp 100") { Before = FoeHas("drainsp", 0) },
        new("its own dispel", "damage 210, hp 790, DispelReflect 100", "state=dispel_reflect percent=100") { Before = FoeHas("reflect", 50) },
        new("another's dispel", "hp 1000, DispelCounter 100, Reflect 105", "state=dispel_counter percent=100") { Before = FoeHas("reflect", 50) },
        new("a trait holds against a dispel", "hp 1000, Dispel 100, Reflect 105", "state=dispel percent=100")
        {
            Before = FoeTrait(Param.AntiDebuff) + FoeHas("reflect", 50),
        },
        new("death passes", "damage 210, hp 0, Death 100", "state=death percent=100") { Before = FoeHas("reflect", 50) },
        new("a debuff goes back", "damage 210, hp 790, DownReflect OffenseDown 15", "state=atkdown percent=30") { Before = FoeHas("downreflect", 50) },
        new("through the barrier", "hp 1000, DownReflect Stun 10", "type=state_only state=stun percent=40")
        {
            Before = FoeTrait(Param.BarrierStun, 50) + FoeHas("downreflect", 50),
        },
        new("poison does not", "damage 210, hp 790, Poison 24", "state=poison percent=10") { Before = FoeHas("downreflect", 50) },
        new("a second debuff does", "damage 210, hp 790, then DownReflect AgiDown 10", "state2=spddown scope2=enemy percent2=20")
        {
            Before = FoeHas("downreflect", 50),
        },
    ];

    [Fact]
    public void Every_action_gives_the_result_that_was_worked_out()
    {
        // One fight serves the whole table, and Assert.All goes on after a failing case and
        // reports the failures together.
        Begin();
        Assert.All([.. Damage, .. Recovery, .. Drain, .. Statuses, .. Reflection], (Case one) => Assert.Equal(one.Expected, Play(one)));
    }

    /// <summary>Plays an action up to its hit, and tells all of its result that is not zero.</summary>
    static string Play(Case one)
    {
        // Half of the maximum leaves room for 500 HP of drain; the largest case gains 420.
        const int HeroHp = 500;
        RoundOff(Hero);
        RoundOff(Foe);
        Foe.SetDamageFilterForTutorial("");
        one.Before?.Invoke();
        // The HP is set after Before, so that nothing done there can shift the starting values.
        Hero.SetHP(HeroHp);
        Foe.SetHP(one.Hp);
        // The words of the case are written into the row before it enters the table; a later word
        // such as pow=0 replaces the default.
        var magic = Magic(more: row => Oddities.Write($"scope=enemy {one.Magic}".Trim(), row));
        magic.m_personalityAttackRatio = one.CardRatio;

        // The main calculation may set this, and the one for the second status reads it, so their
        // order matters.
        bool dispelled = false;
        Hero.CalcActionResult(ActionNo, Hero, [Foe], magic, one.Link, one.LinkFactor, one.LinkAddend, one.Trance, null, false, 0, ref dispelled);
        var info = Hero.GetMagicInfo(magic.m_id)!;
        if (info.m_magic_sub_status.m_status != CharaInfo.Status.None)
            Hero.CalcSubStatusResult(ActionNo, Hero, [Foe], info, magic, one.Link, one.CardRatio, one.Trance, false, dispelled, null);
        var main = Foe.FindRecvActionResult(ActionNo)!;
        // Null when the magic has no second status; nothing is told of it then.
        var second = Foe.FindRecvSubStatusResult(ActionNo);
        // The blow lands before the second status, in the order in which the text tells them.
        Foe.reaction(magic, ActionNo, one.Link > 0, null);
        Foe.reactionSubStatus(ActionNo, one.Link > 0, null);

        // Parts that do not apply are null and drop out when joined. The HP of the foe is told in
        // any case, so "hp 1000" alone means that nothing happened.
        string?[] told =
        [
            main.m_damage != 0 ? $"damage {main.m_damage}" : null,
            $"hp {Foe.hp}",
            Hero.hp != HeroHp ? $"hero +{Hero.hp - HeroHp}" : null,
            .. Effects(main),
            .. second == null ? [] : Effects(second).Select(effect => $"then {effect}"),
        ];
        return string.Join(", ", told.OfType<string>());
    }

    static IEnumerable<string> Effects(CharCtrl2.RecvActionResult result)
    {
        if (result.m_status != CharaInfo.Status.None)
            yield return $"{result.m_status} {result.m_percent}";
        // A status that was sent back is told in place of a reflected amount, never together with
        // it.
        if (result.m_antiStatus != CharaInfo.Status.None)
            yield return $"{result.m_antiDamageStatus} {result.m_antiStatus} {result.m_antiPercent}";
        else if (result.m_antiDamageStatus != CharCtrl2.AntiDamageStatus.None)
            yield return $"{result.m_antiDamageStatus} {result.m_antiDamage}";
    }
}

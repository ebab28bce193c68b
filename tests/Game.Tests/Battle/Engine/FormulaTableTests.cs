/*
 * Checks the battle formulas on fighters with simple round stats, one influence at a time. Most
 * tables go through Check, which resets the fighters and the magic, applies one row's change and
 * compares the formula with the expected number. The changes are delegates, so several can be
 * joined with + and run in that order. Further tests cover the choice of the MVP, the memory of a
 * special finish and the combo ratio; they set the fields they need themselves.
 */
using static GlassTide.BattleCtrlParam2;
using Element = GlassTide.PersonalityInfo.Element;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

/// <summary>The formulas on real fighters. Every expected value was worked out by hand, without a look at the code that computes it.</summary>
public sealed class FormulaTableTests : UnitTest
{
    /// <summary>
    /// Replaced before each table row, so the lambdas read this field when they run and do not keep
    /// an old magic.
    /// </summary>
    MagicData magic = null!;

    public FormulaTableTests() => Begin();

    static PersonalityInfo CardOf(CharCtrl2 cc) => cc.param!.GetPersonality("")!;

    /// <summary>
    /// The base is power 140 plus offense 100 against defense 40. A card ratio of 1.5 gives 210 +
    /// 100 = 310, so 270 + 12.9 is cut to 282. Advantage is 1.5 and disadvantage 0.75 on the first
    /// term, and own ratios multiply these: 200 * 1.5 * 2 + 10 = 610. The quest's 2 gives 200 * 2
    /// and not 200 * 3. A sub card brings only its power: 140 - 40 + 5.8 = 105.
    /// </summary>
    [Fact]
    public void Damage_term_by_term() => Check(() => CalcDamage(magic, Hero, Foe, false, -1),
        ("(240 - 40) + 240 / 24", () => { }, 210),
        ("the card's ratio scales the power alone", () => magic.m_personalityAttackRatio = 1.5f, 282),
        ("the page's attack factor scales the offense alone", () => Hero.js_atk = 2, 314),
        ("the page's defense factor", () => Foe.js_def = 2, 170),
        ("a wall leaves a 24th", () => Foe.m_defense = 1000, 10),
        ("the range scales both terms", () => magic.m_damageMin = magic.m_damageMax = 0.5f, 105),
        ("the global rate scales the first term", () => s_inst!.m_dmgrate = 2, 410),
        ("advantage scales the first term", Advantage, 310),
        ("disadvantage", Disadvantage, 160),
        ("light against darkness", () => SetElements(Element.Light, Element.Darkness), 310),
        ("darkness against light", () => SetElements(Element.Darkness, Element.Light), 310),
        ("no element", () => SetElements(Element.StopChanging, Element.Magic), 210),
        ("own ratios, with advantage", Advantage + OwnRatios, 610),
        ("own ratios, with disadvantage", Disadvantage + OwnRatios, 85),
        ("own ratios, without either", OwnRatios, 210),
        ("reinforced advantage: 35 + 100 - 10", Advantage + Reinforced, 385),
        ("reinforced disadvantage: 10 + 100 - 60", Disadvantage + Reinforced, 85),
        ("the quest's ratio", Advantage + (() => SetElementDamageUpRatio(2)), 410),
        ("defense up", () => Give(Foe, "defup", 25), 157),
        ("defense down", () => Give(Foe, "defdown", 25), 262),
        ("defense up by more than all", () => Give(Foe, "defup", 150), 0),
        ("offense up", () => Give(Hero, "atkup", 50), 315),
        ("offense up against a trait", Weakened + (() => Give(Hero, "atkup", 50)), 393),
        ("the attacker's mood scales power and offense", () => SetMood(Hero), 335),
        ("the target's mood scales the defense", () => SetMood(Foe), 190),
        ("a passive halves the defense of its scope", Pierce + (() => Foe.m_element = Element.Magic), 230),
        ("and of nobody else", Pierce + (() => Foe.m_element = Element.Spirit), 210),
        ("a sub card has nothing of its fighter", Assist + (() => SetMood(Hero)) + (() => Give(Hero, "atkup", 50)), 105),
        ("a sub card has its own element", Assist + Disadvantage + OwnRatios + (() => CardOf(Hero).m_element = Element.Spirit), 155),
        ("more than 32 bits", Colossus + (() => Give(Hero, "atkup", 100)), 3_355_443_200));

    [Fact]
    public void A_replaced_attack_of_0_counts_and_a_dispel_ignores_the_defense_status()
    {
        magic = Magic();
        // 0 replaces the offense of 100, leaving the power: 140 - 40 + 5.8 is cut to 105. Only -1
        // means that nothing is replaced. With 340 it is 480 - 40 + 20 = 460.
        Assert.Equal(105, CalcDamage(magic, Hero, Foe, false, 0));
        Assert.Equal(460, CalcDamage(magic, Hero, Foe, false, 340));
        Give(Foe, "defup", 25);
        Assert.Equal(210, CalcDamage(magic, Hero, Foe, true, -1));
    }

    /// <summary>
    /// Heal and poison drop the fraction, so 211.5 becomes 211. The amount rounds halves to the
    /// even number: 120.5 becomes 120, but 121.5 becomes 122. For a poison status the amount is a
    /// percentage of the poison damage, such as 50 percent of 241, and a percentage of 0 takes it
    /// whole.
    /// </summary>
    [Fact]
    public void Recovery_poison_and_chances()
    {
        // Power 0 heals a share of the 1000 HP. The last three columns are the record's versions, which do not round.
        (Status Status, int Power, int Percent, float Ratio, int Heal, int Poison, int Amount, float RawHeal, float RawPoison, float RawAmount)[] cases =
        [
            (Status.Stun, 141, 35, 1.5f, 211, 311, 52, 211.5f, 311.5f, 52.5f),
            (Status.Stun, 140, 0, 1, 140, 240, 0, 140, 240, 0),
            (Status.Stun, 0, 50, 1.125f, 562, 100, 56, 562.5f, 100, 56),
            (Status.Poison, 140, 0, 1, 140, 240, 240, 140, 240, 240),
            (Status.Poison, 141, 50, 1, 141, 241, 120, 141, 241, 120.5f),
            (Status.Poison, 143, 50, 1, 143, 243, 122, 143, 243, 121.5f),
            (Status.Regene, 141, 50, 1, 141, 241, 70, 141, 241, 70.5f),
            (Status.Regene, 0, 20, 1.25f, 250, 100, 50, 250, 100, 50),
            (Status.Regene, 200, 0, 1.125f, 225, 325, 225, 225, 325, 224),
        ];
        foreach (var row in cases)
        {
            // Each row gets its own record, with the power written in before the magic is used.
            magic = Magic("recover", CharaInfo.GetStatusTypeStr(row.Status), row.Percent, record => record.pow = row.Power);
            magic.m_personalityAttackRatio = row.Ratio;
            var info = MagicInfo.Find(magic.m_id)!;
            var status = info.m_magic_status;
            // The inputs stand on both sides of the comparison, so a failure shows which row it
            // was.
            Assert.Equal(row, (row.Status, row.Power, row.Percent, row.Ratio,
                CalcRecovery(magic, Hero, Foe), CalcPoisonDamage(magic, Hero, Foe), CalcStatusPercent(magic, Hero, Foe),
                CalcRecovery(info, status, row.Ratio, Hero, Foe), CalcPoisonDamage(info, status, row.Ratio, Hero, Foe),
                MathF.Round(CalcStatusPercent(info, status, row.Ratio, Hero, Foe), 2)));
        }
    }

    /// <summary>
    /// Dividing by Clock.Delta takes the length of a step out of the result, and tenths keep the
    /// 247.5 of the last row in a whole number. That row is 110 * 1.5 * 1.5: the status acts on the
    /// sum twice. The page's factor and the mood leave the added 10 alone, giving 210 and 160.
    /// </summary>
    [Fact]
    public void Gauge_speed() => Check(() => (long)MathF.Round(CalcActiveTimeSpeed(Hero) / Clock.Delta * 8.33f * 10),
        ("in tenths: 100 + 10", () => { }, 1100),
        ("no agility, no speed", () => Hero.m_agi = 0, 0),
        ("agility ends at 255", () => Hero.m_agi = 999, 2650),
        ("12 for each speed level", () => Hero.param!.m_spdLv = 4, 1460),
        ("the page's factor scales the agility alone", () => Hero.js_spd = 2, 2100),
        ("and so does the mood", () => SetMood(Hero), 1600),
        ("a status acts twice", () => Give(Hero, "spdup", 50), 2475));

    [Fact]
    public void The_mvp_has_most_specials_then_the_lowest_position_and_is_a_guest_only_when_all_others_are_dead()
    {
        var units = Controller.m_player[..3];
        // The array is reversed so that a tie won by the lowest position cannot come from taking
        // the first entry.
        Controller.m_player = [units[2], units[1], units[0]];
        (int[] Specials, int Guest, int[] Dead, string Mvp)[] cases =
        [
            ([0, 0, 0], 0, [], "P1"), ([1, 2, 2], 0, [], "P2"), ([1, 2, 3], 0, [], "P3"), ([2, 2, 5], 3, [], "P1"),
            ([9, 1, 2], 0, [1], "P3"), ([9, 0, 9], 2, [1, 3], "P2"), ([1, 1, 1], 0, [1, 2, 3], ""),
        ];
        foreach (var (specials, guest, dead, mvp) in cases)
        {
            foreach (var cc in units)
            {
                // The columns belong to positions and not to places in the reversed array, hence
                // the index by m_posNo.
                cc.m_cntSpecial = specials[cc.m_posNo - 1];
                cc.m_guest = cc.m_posNo == guest ? CharCtrl2.GuestType.Friend : CharCtrl2.GuestType.None;
                cc.m_hp = dead.Contains(cc.m_posNo) ? 0 : 1;
            }
            Assert.Equal(mvp, Controller.GetMvpPosId());
        }
    }

    /// <summary>
    /// The flags add up: 1 for a death, 2 for the raid gauge, 3 for both. Only a death with an
    /// enemy still standing is forgotten; with the raid as a reason the finisher stays, and the
    /// death flag stays with it.
    /// </summary>
    [Fact]
    public void A_special_finish_is_forgotten_when_its_only_reason_is_a_death_and_an_enemy_stands()
    {
        (bool Dead, bool Raid, int EnemyHp, string Finisher, int Flags)[] cases =
            [(true, false, 1, "", 0), (true, false, 0, "P1", 1), (true, true, 1, "P1", 3), (false, true, 1, "P1", 2)];
        foreach (var (dead, raid, enemyHp, finisher, flags) in cases)
        {
            Array.ForEach(Controller.m_enemy, cc => cc.m_hp = enemyHp);
            Controller.SetSpecialFinishChara("P1", dead, raid, false, false);
            Controller.UpdateSpecialLastAttack();
            Assert.Equal((finisher, flags), (Controller.m_specialLastAttackChara, (int)Controller.m_specialLastAttackType));
        }
    }

    [Fact]
    public void The_combo_ratio_needs_another_member_in_its_scope()
    {
        SetElements(Element.Magic, Element.None);
        Friend.m_element = Element.Spirit;
        // This scope fits only the hero, who does not count as his own partner, so the ratio stays
        // 1 even with the friend in the chain. The other scope fits the friend and gives 2. A null
        // or empty list accepts any partner.
        CharaInfo.StatusScope[] own = [new() { m_type = CharaInfo.StatusScope.Type.Element_Magic }];
        CharaInfo.StatusScope[] friends = [new() { m_type = CharaInfo.StatusScope.Type.Element_Spirit }];
        (CharCtrl2[] Members, CharaInfo.StatusScope[]? Scopes, float Ratio)[] cases =
        [
            ([Hero], null, 1), ([Hero], own, 1), ([Hero, Friend], null, 2), ([Friend, Hero], [], 2),
            ([Hero, Friend], own, 1), ([Hero, Friend], friends, 2),
        ];
        Assert.All(cases, row => Assert.Equal(row.Ratio, BattleCtrl2_Main.get_combo_ratio(Hero, row.Members, 2, row.Scopes)));
    }

    static readonly Action Advantage = () => SetElements(Element.Magic, Element.Military);
    static readonly Action Disadvantage = () => SetElements(Element.Military, Element.Magic);
    static readonly Action Weakened = () => Foe.m_tokuseiDefDown = 1.25f;

    /// <summary>
    /// These apply only together with an advantage or disadvantage; without either the damage stays
    /// 210.
    /// </summary>
    static readonly Action OwnRatios = () =>
    {
        Hero.m_elementUp = 2;
        Hero.m_elementDown = 0.5f;
    };

    /// <summary>
    /// The 77s are decoys on the sides that must not be read. An advantage takes the attacker's 35
    /// and the target's disadvantage_def of 10: 200 * 1.5 * 1.25 + 10 = 385. A disadvantage takes
    /// 10 and 60: 200 * 0.75 * 0.5 + 10 = 85.
    /// </summary>
    static readonly Action Reinforced = () =>
    {
        CardOf(Hero).m_element_reinforce = new() { advantage_atk = 35, disadvantage_atk = 10, advantage_def = 77, disadvantage_def = 77 };
        CardOf(Foe).m_element_reinforce = new() { advantage_atk = 77, disadvantage_atk = 77, advantage_def = 60, disadvantage_def = 10 };
    };

    /// <summary>
    /// Half the defense of 40 is gone for a Magic target: 240 - 20 + 10 = 230. Rows have to set the
    /// target's element, since the reset leaves it at None.
    /// </summary>
    static readonly Action Pierce = () =>
        Hero.passive = Oddities.Write("type=scale_defense value=50 param=3 scope=enemy state_scope=element_magic", new MstPassive());

    /// <summary>
    /// A property and not a static field like the others, because it needs the magic of this
    /// instance.
    /// </summary>
    Action Assist => () => magic.m_assistPosition = "sub1";

    /// <summary>An attack of 3 * 2^29 against no defense: a float holds it exactly.</summary>
    Action Colossus => () =>
    {
        // Without power the offense is the whole attack: 1,610,612,736 and its 24th make
        // 1,677,721,600, which the offense status of 100 doubles to 3,355,443,200.
        magic.m_power = 0;
        Hero.m_offense = 3 << 29;
        Foe.m_defense = 0;
    };

    static void SetElements(Element attacker, Element target)
    {
        Hero.m_element = attacker;
        Foe.m_element = target;
    }

    /// <summary>A mental status whose three factors are 1.5.</summary>
    static void SetMood(CharCtrl2 cc)
    {
        cc.SetMentalStatus(Status.MentalUpNormal, 50, 60, 0);
        // Set after the status, so that these values replace whatever the call put there; 0.5 is
        // the part added to 1.
        cc.m_mentalOffense = cc.m_mentalDefense = cc.m_mentalAgi = 0.5f;
    }

    void Check(Func<long> formula, params (string Name, Action Change, long Expected)[] cases) => Assert.All(cases, row =>
    {
        // Resetting before each row keeps changes from adding up, so rows can be reordered or
        // removed freely.
        UndoChanges();
        row.Change();
        // The name is compared with itself only to appear in the message of a failing row.
        Assert.Equal((row.Name, row.Expected), (row.Name, formula()));
    });

    /// <summary>
    /// Whatever a row changes has to be put back here, or it leaks into the rows after it. The
    /// values also define the base from which the expected numbers were worked out.
    /// </summary>
    void UndoChanges()
    {
        magic = Magic();
        s_inst!.m_dmgrate = 1;
        // 0 switches the quest's ratio off, so the normal 1.5 for an advantage applies again.
        SetElementDamageUpRatio(0);
        foreach (var cc in new[] { Hero, Foe })
        {
            cc.ResetStatus(true);
            cc.ResetMentalStatus(true);
            cc.passive = null;
            cc.m_offense = cc.m_agi = 100;
            cc.m_defense = 40;
            cc.param!.m_spdLv = 1;
            cc.js_atk = cc.js_def = cc.js_spd = cc.m_elementUp = cc.m_elementDown = cc.m_tokuseiDefDown = 1;
            // Fighter and card each have an element, and a sub card's attack reads the card's, so
            // both are reset.
            cc.m_element = CardOf(cc).m_element = Element.None;
            CardOf(cc).m_element_reinforce = new();
        }
    }
}

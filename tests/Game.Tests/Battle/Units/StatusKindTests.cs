/*
 * Goes through the values of Status and Param and demands that each has its words and a visible
 * effect. Prepare puts Hero into a state in which the effect can show, Measure turns all that a
 * fight asks of Hero into one line of text, and the effect counts as working if that line differs
 * before and after. Effects that act on the battle and not on a fighter have a test of their own.
 * All tests share the one Hero of the fight, so Prepare has to run before each measurement pair.
 */
using System.Collections;
using GlassTide.Builder;
using GlassTide.Builder.Tables;
using Param = GlassTide.ParamType.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide.Tests;

/// <summary>Whoever adds a status or an effect learns here what it still lacks.</summary>
public class StatusKindTests : UnitTest
{
    /// <summary>Their words don't say what they do, or they aren't for the fight: ExpUp and PointUp count when a team is put together.</summary>
    static readonly Param[] WithoutFight = [Param.Unknown, Param.ExpUp, Param.PointUp, Param.CadSkill, Param.UntiSkill];

    /// <summary>
    /// Measure looks only at a fighter and can't see these, so The_other_effects_change_the_battle
    /// checks them by gauge, clock and target.
    /// </summary>
    static readonly Param[] OfTheBattle = [Param.SpGauge, Param.SpRegene, Param.Timer, Param.Decoy];

    [Fact]
    public void Guards_and_evasion_know_the_same_words_as_ever()
    {
        // The words are compared as one joined text, so their order counts as well.
        Begin();
        const string all = "atkup atkdown defup defdown spdup spddown stun stunup nospecial reflect regene poison drainhp drainsp reraise stop sleep "
            + "awake downreflect counter death hpset nowhpset atb_gauge";
        const string harmful = "atkdown defdown spddown stun nospecial poison stop sleep death hpset nowhpset atb_gauge";
        // The spaces at both ends join this list to the one before it and to the word after it.
        const string dispels = " dispel dispel_reflect dispel_drainhp dispel_drainsp dispel_downreflect dispel_counter dispel_reraise dispel_regene ";
        Assert.Equal(all, Listed(CharCtrl2.GetAntiStatusType(CharCtrl2.FromType.Skill)));
        Assert.Equal(harmful, Listed(CharCtrl2.GetAntiDebuffType(CharCtrl2.FromType.Special)));
        // For a trait only the beginning is compared, because more words may follow.
        Assert.StartsWith(all + dispels + "statedown_stun ", Listed(CharCtrl2.GetAntiStatusType(CharCtrl2.FromType.Tokusei)));
        Assert.StartsWith(harmful + dispels + "statedown_stun ", Listed(CharCtrl2.GetAntiDebuffType(CharCtrl2.FromType.Tokusei)));
        // Enum values come in ascending order, so the list of words has to be sorted by status
        // before the two can match.
        var evaded = Enum.GetValues<Status>().Where(status => status <= Status.DispelPoison && Hero.EvasionStatus(status));
        Assert.Equal(CharCtrl2.GetEvasionType(default).Select(CharaInfo.GetStatusType).Order(), evaded);

        // A newer status may join them.
        static string Listed(string[] words) => string.Join(' ', words.Where(word => CharaInfo.GetStatusType(word) <= Status.DispelPoison));
    }

    [Fact]
    public void Every_status_has_a_word_and_a_text_and_an_icon_if_a_fighter_carries_it()
    {
        var sprites = Directory.EnumerateFiles(Path.Combine(Folders.Program, "atlases"), "*.atlas").SelectMany(Atlas.NamesIn).ToHashSet();
        var kinds = Enum.GetValues<Status>().Except([Status.None, Status.Count]).Select(StatusKinds.Kind).ToList();
        // Word and status must lead to each other; two statuses with the same word would fail
        // here.
        Assert.All(kinds, kind => Assert.Equal(kind.Status, CharaInfo.GetStatusType(kind.Word)));
        // HpSet is the only status allowed to have no text.
        Assert.Equal([Status.HpSet], from kind in kinds where kind.Text == "" select kind.Status);
        // A status without a slot needs no icon. The others need a sprite for each side wherever
        // their icon name contains {side}.
        var icons = from kind in kinds where kind.Slot != StatusSlot.NoSlot from side in (string[])["party", "enemy"] select kind.Icon.Replace("{side}", side);
        Assert.Empty(icons.Except(sprites));
    }

    [Fact]
    public void Every_status_does_something_in_a_fight()
    {
        Begin();
        // Two measurements in a row must agree. If Measure left a trace or depended on chance,
        // every difference found below would mean nothing.
        Assert.Equal(Measure(), Measure());
        // A trance changes the whole action: ActionTests.
        foreach (var status in Enum.GetValues<Status>().Except([Status.None, Status.Trance, Status.Count]))
        {
            Prepare(status);
            string before = Measure();
            // This one shows only when Hero strikes: the blow gives back hit points, and those are
            // part of the measurement.
            if (status == Status.DrainAtk)
                Hit(Hero, Magic(state: "drainatk", percent: 50), Foe);
            else
                Give(Hero, CharaInfo.GetStatusTypeStr(status), 50);
            Assert.True(before != Measure(), $"{status} changes nothing: {before}");
        }
    }

    [Fact]
    public void Every_effect_does_something_in_a_fight_and_so_does_every_sentence_of_a_card()
    {
        Begin();
        foreach (var effect in Enum.GetValues<Param>().Except([.. WithoutFight, .. OfTheBattle]))
        {
            Assert.Equal(effect, ParamType.GetParamType(ParamType.GetParamTypeStr(effect)));
            // One way of working is enough here; the sentences below are stricter.
            Assert.True(WorksAsSkill(effect) || WorksAsTrait(effect), $"{effect} changes nothing");
        }
        // A sentence must work in each use it names, and one without "for" counts as a skill.
        // Effects of the battle are excused as skills, but not as traits.
        foreach (var row in Row.All(BuiltTables.Top, TableMaker.Folder + "words.xml").Where(row => row.Kind == "what"))
        {
            var effect = ParamType.GetParamType(row["id"]);
            string uses = row.Get("for", "skill");
            Assert.True(!uses.Contains("skill") || OfTheBattle.Contains(effect) || WorksAsSkill(effect), $"words.xml: {effect} does nothing as a skill");
            Assert.True(!uses.Contains("trait") || WorksAsTrait(effect), $"words.xml: {effect} does nothing as a trait");
        }
    }

    [Fact]
    public void The_other_effects_change_the_battle()
    {
        Begin();
        Info.questInfo!.timelimit = 60;
        // Read before the effects are played, since the checks below are about the difference.
        float sp = Controller.GetSpGaugeCountF(true), time = Fight.m_timelimit;
        foreach (var effect in OfTheBattle)
            Play(effect);
        // At 50 percent the gauge gains .5 at once and the clock gains 30, half of the limit of
        // 60.
        Assert.Equal((sp + .5f, time + 30, Hero), (Controller.GetSpGaugeCountF(true), Fight.m_timelimit, Fight.m_targetPlayer));
        // Just past one interval, the regeneration has added its own .5, which makes 1 in all.
        Player.Wait(BattleCtrlParam2.m_statusInterval + .2);
        Assert.Equal(sp + 1, Controller.GetSpGaugeCountF(true));
    }

    [Fact]
    public void A_monolith_never_gets_a_second_life()
    {
        Begin();
        Foe.param.m_charaType = CharaInfo.Type.Monolith;
        // Both ways to a second life are tried on the monolith, status and skill. OtherFoe shows
        // that the same status does count for an ordinary enemy.
        Give(Foe, "reraise");
        Skill(Foe, Param.Reraise, 50);
        Give(OtherFoe, "reraise");
        Assert.Equal((0, 1), (Foe.reraiseStatus, OtherFoe.reraiseStatus));
    }

    static BattleCtrl2_Main Fight => Controller.m_battleMain;

    /// <summary>A hurt fighter with half a gauge, who has what the status ends.</summary>
    static void Prepare(Status status)
    {
        RoundOff(Hero);
        Hero.m_model!.m_baseAgi = 100;
        Hero.ResetBaseParam(false);
        // 400 leaves room for hit points to rise as well as fall.
        Hero.SetHP(400);
        Hero.ResetAT(50);
        // A mood takes its strength from a table row, so one is put there under the word of the
        // status.
        if (status.Kind().Slot == StatusSlot.Mood)
            ParamWatcher.mst_mental_array.index[status.Kind().Word] = new MstMental { atk_max = 50 };
        // A status that only ends another would change nothing on a healthy fighter. Awake gets a
        // sleeper, Dispel a reflect to remove, and the rest what their kind says they dispel.
        var ended = status switch
        {
            Status.Awake => Status.Sleep,
            Status.Dispel => Status.Reflect,
            _ => status.Kind().Dispels,
        };
        Hero.SetStatus(ended, 50, 0, 0, 0);
        // Comes last, because a revival shows only on someone who has fallen.
        if (status == Status.Revival)
            Hero.SetHP(0);
    }

    /// <summary>Whatever the rest of the fight asks of a fighter: what it deals, takes and sends back, how fast and how free it is.</summary>
    static string Measure()
    {
        // The trial blow costs hit points and leaves a stored result. Both are undone right after
        // it, so that measuring doesn't change what is measured.
        int hp = Hero.hp;
        var blow = Cast(Foe, Magic(state: "defdown", percent: 50), Hero);
        Hero.RemoveRecvActionResult(ActionNo);
        Hero.SetHP(hp);
        // Asks for every status, so a trait or barrier against just one of them shows too.
        var scales = Enum.GetValues<Status>().Select(status => (Hero.CalcTokuseiResult(status, ""), Hero.CalcTokuseiBarrierResult(status)));
        return string.Join(' ', [hp, Hero.hpmax, Hero.m_activeTime, Hero.diedByStatus, Hero.IsHelpless(), Hero.IsSpecialMagicUsable(), Hero.reraiseStatus,
            Hero.GetRegeneStatusAdd(), Hero.GetPoisonStatusAdd(), BattleCtrlParam2.GetBaseActiveTimeSpeed(Hero), Hero.elementUp, Hero.elementDown,
            BattleCtrlParam2.CalcDamage(Magic(), Hero, Foe, false, -1), blow.m_damage, blow.m_antiDamage, blow.m_antiStatus,
            CharCtrl2.CheckStatusAntiStatus(Hero.antiStatus, Status.DefenseDown), CharCtrl2.CheckStatusAntiStatus(Hero.tokuseiAntiStatus, Status.DefenseDown),
            .. scales]);
    }

    static bool WorksAsSkill(Param effect) => Changes(effect, () => Skill(Hero, effect, 50));

    static bool WorksAsTrait(Param effect) => Changes(effect, () =>
    {
        // A trait is read when the fighter is built, so without Rebuild nothing would differ.
        Trait(Hero, effect, 50);
        Rebuild(Hero);
    });

    static bool Changes(Param effect, Action apply)
    {
        // Prepares for the status that the effect gives, so that an effect which ends or revives
        // finds its fitting state.
        Prepare(ParamType.StatusGivenBy(effect));
        string before = Measure();
        apply();
        return before != Measure();
    }

    static void Play(Param effect)
    {
        var param = new SkillInfo.AddParam { m_type = effect, m_percent = 50, m_targetsFromScript = [Hero.posId] };
        Run(Controller._ApplySkill(new SkillInfo { m_param = [param] }, "", Hero, Controller.m_player, Controller.m_enemy));
    }

    /// <summary>
    /// Runs a task to its end within one call, inner tasks first. Other yielded values are passed
    /// over, so no battle time goes by.
    /// </summary>
    static void Run(IEnumerator task)
    {
        while (task.MoveNext())
            if (task.Current is IEnumerator inner)
                Run(inner);
    }
}

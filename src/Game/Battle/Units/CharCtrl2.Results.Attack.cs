/*
 * Works out what an attack magic's main hit does to its targets when the action starts.
 * CalcAttack, reached from CalcActionResult, runs on the acting unit: CalcAttackResult rolls
 * damage, evasion and death and finds the target's anti-damage answer, and the result is then
 * stored on the target under the action number. HP moves during this calculation, so a later hit
 * meets the HP that earlier ones left, while the result keeps m_prevHP and m_nextHP for playback.
 * The Cast carries raid damage and the dispel flag from target to target.
 */
using Evasion = GlassTide.CharCtrl2.RecvActionResult.EvasionType;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>One SP bar in the unit of <see cref="RecvActionResult.m_antiDamage"/>.</summary>
    const int SpPointsPerBar = 10000;

    /// <summary>Tells the damage formula to use the attacker's current offense.</summary>
    const float OwnOffense = -1;

    /// <summary>
    /// RollDamage compares this with the kind of the hit and turns a match into 0 damage; All
    /// matches any kind.
    /// </summary>
    public DamageFilter m_damageFilter;

    public DamageFilter damageFilter => m_damageFilter;

    /// <summary>The auto-play's estimate: 0 against a target that reflects or absorbs, unless the attack dispels that.</summary>
    public long CalcDamage(CharCtrl2 target, MagicData magic, bool dispelCheck, float atk_replace = OwnOffense)
    {
        long damage = BattleCtrlParam2.CalcDamage(magic, this, target, dispelCheck, atk_replace);
        return !dispelCheck && target.antiDamageZeroStatus != Status.None ? 0 : damage;
    }

    /// <summary>Records whether the hit that fells the target has the element advantage. The last hit decides.</summary>
    public void AdvantageBreak(CharCtrl2? exe, CharCtrl2? target, MagicData magic)
    {
        if (!exe || !target || target.m_reraiseStatus > 0 || target.isDeadTransform())
            return;
        // An assist magic is judged by the element of the assisting personality; if none is named
        // or found, the unit's own element counts.
        var assist = magic.m_assistPosition != "" ? exe.m_param.GetPersonality(magic.m_assistPosition) : null;
        target.m_advantageKilled = BattleCtrlParam2.GetElementMerit(assist?.m_element ?? exe.m_element, target.m_element) >= 1;
        if (target.m_advantageKilled)
            Fight.AddAdvKillEnemies(target.enemyId);
        else
            Fight.DelAdvKillEnemies(target.enemyId);
    }

    void CalcAttack(Cast cast, CharCtrl2[] targets)
    {
        // Worked out once, since it depends on the acting unit and the magic but not on the
        // target.
        float offenseToUse = TransformedOffense(cast.Info);
        foreach (var target in targets)
        {
            var result = CalcAttackResult(cast, target, offenseToUse);
            if (target.IsDead())
            {
                // A target that was already at 0 HP keeps the number of the action that felled it,
                // though AdvantageBreak below still runs for it.
                if (result.m_prevHP > 0)
                    target.m_deadActionNo = cast.ActionNo;
                AdvantageBreak(cast.Exe, target, cast.Magic);
            }
            if (target.IsRaidBoss() || (Quest.isChallenge && !target.m_playerSide))
            {
                // RaidDamage starts from the total handed to the action, so the estimate covers
                // the earlier hits too, and RaidBreak stays true once set.
                cast.RaidDamage += result.m_damage;
                cast.RaidBreak |= Fight.EstimateRaidHpBreak(cast.RaidDamage);
            }
            target.AddRecvActionResult(result);
            m_damageTotal += result.m_damage;
        }
        // Has to follow the loop, because it counts the enemies still standing and reads the final
        // RaidBreak.
        ReportFinishingBlow(cast, onlyByDefeat: false);
    }

    /// <summary>The magic that transforms the unit already hits with the offense of the new form.</summary>
    float TransformedOffense(MagicInfo? info)
    {
        if (info is not { m_metamorId.Length: > 0 } || m_param?.GetMetamorInfo() is not { } metamor || metamor.m_id != info.m_metamorId)
            return OwnOffense;
        if (ParamWatcher.CulcCharaParam(m_cid, m_param.m_lv + m_tokuseiAddLv, metamor.m_charaGrowId) is not { } form)
            return OwnOffense;
        // Powers are taken from the form's base offense, not from the running total, and the total
        // is held at 0 or above after each step. With a base of 1000, powers of -1200 and then
        // +300 give 0 and then 300, not 100, so the order counts.
        float total = form.m_offense;
        foreach (var trait in m_appliedTokuseis)
            if (trait.m_param?.m_type == ParamType.Type.Offense)
                total = MathF.Max(0, total + TraitPower(trait, form.m_offense));
        foreach (var skill in m_appliedSkills)
            if (skill.m_param.m_type == ParamType.Type.Offense)
                total = MathF.Max(0, total + SkillPower(skill.m_param, skill.m_skillLv, form.m_offense));
        return total;
    }

    RecvActionResult CalcAttackResult(Cast cast, CharCtrl2 target, float offenseToUse)
    {
        var magic = cast.Magic;
        var status = magic.m_status;
        var part = cast.Info?.m_magic_status;
        bool inScope = part != null && target.IsInScope(part, cast.Exe.m_playerSide);
        bool lands = inScope && !target.IsGuarded(status);
        if (lands && status == Status.Dispel)
            cast.Dispelled = true;
        // Read after Dispelled is set: once the action has dispelled, m_antiStatus no longer
        // blocks, while a trait's guard still does.
        bool blocked = target.Blocks(status, cast);
        bool withDispel = lands && status is Status.Dispel or Status.AntiStatus;

        float merit = ElementMerit(magic, target);
        long damage = RollDamage(cast, target, withDispel, offenseToUse);
        bool evaded = GetEvasion(target);
        // Evasion takes the damage to 0, but a status that EvasionStatus does not count still goes
        // on to the target.
        bool statusEvaded = evaded && EvasionStatus(status);
        inScope &= !statusEvaded;
        damage = evaded ? 0 : Math.Min(damage, BattleCtrl2.ATTACK_DAMAGE_MAX);

        // A roll that succeeds against a guard stays deathRolled without being deathHit; the
        // record at the end relies on that difference.
        bool deathRolled = status == Status.Death && BUtil.per_check(magic.m_percent) && inScope;
        bool deathHit = deathRolled && !blocked;
        // Must precede AnswerOf: with a realtime dispel it clears m_oneAntiDamageStatus, and
        // ReflectsDebuff then no longer lets the target answer.
        target.DispelDownReflectNow(cast, status);
        var answer = deathHit || evaded || withDispel ? AntiDamageStatus.None : AnswerOf(target, status, statusLands: inScope && !blocked);

        // Built before target.m_hp is written, because NewHpResult reads it. With 500 HP, 200
        // damage and a death that hits, m_nextHP is 300 while m_hp becomes 0; the 300 later shows
        // that the damage alone did not kill.
        var result = NewHpResult(cast, target, target.DamageTaken(answer, damage));
        result.m_elementMerits = merit;
        result.m_antiDamageStatus = answer;
        result.m_antiDamage = target.AmountReturned(answer, damage);
        result.m_reflectTarget = m_posIdStr;
        result.m_evasioned = evaded ? Evasion.Main : Evasion.None;
        result.m_evasioned_status = statusEvaded;
        result.m_isDispZero = answer == AntiDamageStatus.AbsorbHp;
        target.m_hp = deathHit ? 0 : result.m_nextHP;

        if (status != Status.Death)
        {
            // Guards are not consulted here: a blocked status is recorded as well, and only scope
            // or evasion keeps it out.
            if (inScope)
                AddAttackStatus(cast, target, result, part);
        }
        // A blocked roll is recorded too, so that the guard shows at the hit. Where the damage alone kills, there is nothing to show.
        else if (deathHit ? result.m_nextHP > 0 : deathRolled)
        {
            result.SetStatus(Status.Death, magic.m_percent * cast.TranceRatio, part);
            result.m_deathStatusOn = true;
        }
        return result;
    }

    float ElementMerit(MagicData magic, CharCtrl2 target) => BattleCtrlParam2.GetElementMerits(
        m_element, target.m_element, m_elementUp, m_elementDown,
        m_param?.GetPersonality(magic.m_assistPosition)?.m_element_reinforce, target.m_param?.GetPersonality("")?.m_element_reinforce);

    /// <summary>
    /// Fractions are dropped after the link and trance ratios, after the passive and after each
    /// script factor, so merging steps changes results: 7 with script factors 1.5 and 2 gives 10
    /// and then 20, not 21.
    /// </summary>
    long RollDamage(Cast cast, CharCtrl2 target, bool withDispel, float offenseToUse)
    {
        long damage = BattleCtrlParam2.CalcDamage(cast.Magic, this, target, withDispel, offenseToUse);
        damage = (long)(damage * (double)cast.LinkRatio * cast.TranceRatio);
        if (IsPassiveScope(cast.Exe, target, cast.Magic, PassiveType.ScaleDamage))
            damage = Scale(damage, cast.Exe.m_passive!.rate);
        damage = cast.ScaleByScript(damage, target);
        // A special counts as Special even inside a chain, so a Combo filter does not stop it.
        var kind = IsSpecialMove(cast.Magic) ? DamageFilter.Special : cast.ComboCount > 0 ? DamageFilter.Combo : DamageFilter.Normal;
        return target.m_damageFilter == DamageFilter.All || target.m_damageFilter == kind ? 0 : damage;
    }

    /// <summary>Which anti-damage state of the target answers this hit. Nothing is sent back to oneself.</summary>
    AntiDamageStatus AnswerOf(CharCtrl2 target, Status status, bool statusLands)
    {
        var held = target.m_antiDamageStatus;
        // The absorbing states are not listed, so they still answer a unit's hit on itself.
        if (target == this && held is AntiDamageStatus.Reflect or AntiDamageStatus.DownReflect or AntiDamageStatus.Counter)
            return AntiDamageStatus.None;
        if (held == AntiDamageStatus.DownReflect)
            return target.ReflectsDebuff(status) ? held : AntiDamageStatus.None;
        return statusLands && status.Kind().Dispels == target.antiDamageStatus ? AntiDamageStatus.None : held;
    }

    /// <summary>
    /// Runs on the target, whose m_antiDamagePercent is used as a plain factor. At 0.3 and 1000
    /// damage, Reflect takes 0 and returns 300, Counter takes 1000 and returns 300, and AbsorbHp
    /// takes -300, which heals.
    /// </summary>
    long DamageTaken(AntiDamageStatus answer, long damage) => answer switch
    {
        AntiDamageStatus.Reflect or AntiDamageStatus.AbsorbSp => 0,
        AntiDamageStatus.AbsorbHp => -Scale(damage, m_antiDamagePercent),
        _ => damage,
    };

    /// <summary>
    /// For AbsorbSp the damage plays no part: a quarter of a bar becomes 2500, whatever the hit.
    /// </summary>
    long AmountReturned(AntiDamageStatus answer, long damage) => answer switch
    {
        AntiDamageStatus.Reflect or AntiDamageStatus.Counter => Scale(damage, m_antiDamagePercent),
        AntiDamageStatus.AbsorbSp => (long)(BattleCtrlParam2.CalcAbsorbSpGaugePoint(m_antiDamagePercent) * SpPointsPerBar),
        _ => 0,
    };

    void AddAttackStatus(Cast cast, CharCtrl2 target, RecvActionResult result, MagicInfo.MagicStatus? part)
    {
        var magic = cast.Magic;
        var status = magic.m_status;
        if (result.m_antiDamageStatus == AntiDamageStatus.DownReflect)
        {
            // The percent goes in without trait scaling, because ReflectStatus applies the traits
            // itself.
            ReflectStatus(cast, target, result, status, magic.m_percent * cast.TranceRatio, part);
            return;
        }
        float percent = status is Status.Poison or Status.Regene ? BattleCtrlParam2.CalcStatusPercent(magic, this, target) : magic.m_percent;
        if (status == Status.DrainAtk && target.m_antiDamageStatus != AntiDamageStatus.AbsorbHp)
        {
            // Uses the damage actually taken, so a reflected hit drains 0. At 30 percent and 1000
            // damage with a trance ratio of 1, the attacker regains 300; a value beyond int is
            // clamped instead of wrapping.
            float drain = MathF.Round(MathF.Abs(percent * result.m_damage * cast.TranceRatio / 100));
            result.m_drainDamage = int.CreateSaturating(drain);
            m_hp = CalcHP(-result.m_drainDamage);
        }
        result.SetStatus(status, percent * cast.TranceRatio, part);
        // Reads the status and percent from the result, so it must follow SetStatus.
        FinishPercent(cast, target, result);
    }
}

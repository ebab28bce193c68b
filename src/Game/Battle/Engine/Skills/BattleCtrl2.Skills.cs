/*
 * Applies the parameters of a skill or a trait to fighters or to the battle. _ApplySkill is a
 * coroutine that takes the parameters in order and hands them to ApplyToBattle, ApplyDecoy or
 * ApplyToFighters; the last may pause for effects and is waited for. Damage that meets a barrier
 * goes through HitBarrier, whose reactions ReflectSkill then plays out against the user. Sounds
 * gather in the shared list m_skillSe, cleared at the start and played at the end, so one skill
 * has to finish before another begins. Traits take their own path, ApplyTokuseiExe, which has no
 * pauses.
 */
using System.Collections;
using System.Numerics;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// Applies a skill or a trait: who receives each of its parameters, and those parameters that act on the battle as a whole.
public partial class BattleCtrl2
{
    const float NullifiedSeconds = 1, BeforeReflectionSeconds = 0.8f, ReflectionFlightSeconds = 0.6f;

    /// <summary>How a target's barrier answered a damage skill.</summary>
    public readonly record struct ReflectSkillParam(Status status, CharCtrl2 tgt, float damage);

    /// <summary>One parameter of one use of a skill.</summary>
    readonly record struct SkillUse(CharCtrl2 User, SkillInfo.AddParam Param, int Level, int KeepWave)
    {
        /// <summary>The side whose SP it changes: the user's, unless a scope word speaks of enemies.</summary>
        public bool Side => User.m_playerSide != (Param.m_scope ?? []).Any(scope => scope.m_typeStr.Contains("enemy"));

        /// <summary>
        /// The basis is the quantity the power is worked out against: 100 for SP, the time limit
        /// for the timer, the target's hpmax for a hit on a barrier.
        /// </summary>
        public float Amount(float basis) => SkillInfo.CalcSkillPowerForBattle(Level, Param.m_growRate, basis, Param.m_value, Param.m_percent);
    }

    /// <summary>Collects a sound for the end of the skill, so that it is heard once however many fighters it concerns.</summary>
    public void AddSkillSe(string id)
    {
        if (!m_skillSe.Contains(id))
            m_skillSe.Add(id);
    }

    /// <summary><paramref name="card_pos"/> names the card whose skill level counts; empty is the main card.</summary>
    public IEnumerator _ApplySkill(SkillInfo? skill, string card_pos, CharCtrl2? exe, CharCtrl2[] friends, CharCtrl2[] enemies)
    {
        if (!exe || skill?.m_param == null)
            yield break;
        m_skillSe.Clear();
        int level = exe.GetSkillLv(card_pos);
        // Targets are looked up per parameter, right before it is applied, so a later parameter
        // meets the fighters as the earlier ones left them.
        foreach (var param in skill.m_param)
        {
            var use = new SkillUse(exe, param, level, skill.m_is_all_wave);
            switch (param.m_type)
            {
                case ParamType.Type.Unknown:
                    break;
                case ParamType.Type.SpGauge or ParamType.Type.SpRegene or ParamType.Type.Timer:
                    ApplyToBattle(use);
                    break;
                case ParamType.Type.Decoy:
                    ApplyDecoy(use, FindSkillTargets(use, friends, enemies));
                    break;
                default:
                    yield return ApplyToFighters(use, FindSkillTargets(use, friends, enemies));
                    break;
            }
        }
        foreach (string id in m_skillSe)
            VOXEMan.Play(id);
    }

    /// <summary>Applies the parameters that a trait has unlocked at that level, except those that <paramref name="usable"/> switches off.</summary>
    public void ApplyTokuseiExe(TokuseiInfo? tokusei, int lv, bool[]? usable, bool side, CharCtrl2? exe, CharCtrl2[] friends, CharCtrl2[] enemies)
    {
        if (tokusei?.m_param == null)
            return;
        foreach (var (i, (param, grow)) in tokusei.m_param.Zip(tokusei.m_grow).Index())
        {
            // Stops at the first locked parameter, so the rows have to ascend by m_min: with
            // minimums 1, 5, 3 and level 4 the third would not be reached.
            if (lv < grow.m_min)
                break;
            // Parameters beyond the end of usable stay on, as they all do when it is null.
            if (i < usable?.Length && !usable[i])
                continue;
            bool livingOnly = param.m_type == ParamType.Type.Decoy;
            var targets = GetScopeList(exe, param.m_scope, param.m_scope_value, friends, enemies, livingOnly);
            // Counts the fighters that m_rateup selects. Without such scopes it is 1, but scopes
            // that select nobody give 0.
            int count = GetScopeList(exe, param.m_rateup, param.m_rateup_value, friends, enemies, livingOnly)?.Count ?? 1;
            foreach (var target in targets ?? [])
                target.ApplyTokusei(param, Math.Min(lv, grow.m_max), count, grow.m_min, target.m_playerSide == side);
        }
    }

    /// <summary>Builds a fallen fighter's model and magics anew, ready to stand up.</summary>
    public IEnumerator RebuildModel(CharCtrl2 cc, bool nameCheck)
    {
        cc.Owner.Active = true;
        yield return ChangeSDModelCor(cc, cc.param!.assetName, cc.param.m_cardId, true, null, false, ModelEffect.None, nameCheck, null);
    }

    /// <summary>The same, while the fighter is off the field.</summary>
    public IEnumerator RebuildOutOfView(CharCtrl2 cc, bool nameCheck)
    {
        cc.FrameOut();
        yield return null;
        yield return null;
        yield return RebuildModel(cc, nameCheck);
        yield return null;
    }

    /// <summary>
    /// For a player's skill with a scope word that contains "enemy", use.Side is true != true, so
    /// false: the enemies' SP changes.
    /// </summary>
    void ApplyToBattle(SkillUse use)
    {
        const float Bar = 100;
        bool isTimer = use.Param.m_type == ParamType.Type.Timer;
        // Has to come before the amount, which reads the time limit through questInfo without a
        // null test.
        if (isTimer && !Info.IsTimerMode())
            return;
        float amount = use.Amount(isTimer ? Info.questInfo!.timelimit : Bar);
        if (isTimer)
            AddTimer(amount);
        else if (use.Param.m_type == ParamType.Type.SpRegene)
            m_battleMain.SetSpGaugeStatus(use.Side, amount, -1, use.Param.m_interval, use.KeepWave);
        else
        {
            // The amount is in hundredths of a bar, while the gauge is given bars: 50 adds 0.5.
            // The regeneration above gets the undivided number.
            AddSpGauge(use.Side, amount / Bar, false, Vector3.Zero);
            if (use.User.m_playerSide)
                Hud.ShowSpGaugeEffect(true);
        }
        AddSkillSe(amount > 0 ? FightSound.SkillUp : FightSound.SkillDown);
    }

    /// <summary>Those that the page has chosen or else the scopes select, without those behind a shield.</summary>
    List<CharCtrl2> FindSkillTargets(SkillUse use, CharCtrl2[] friends, CharCtrl2[] enemies)
    {
        var param = use.Param;
        // The page's choice wins over the scopes and is not tested for the living; an empty choice
        // falls back to the scopes. Only a decoy asks these to leave out the dead, whom a revival,
        // for one, has to find.
        var targets = param.m_targetsFromScript is { Length: > 0 } chosen
            ? GetCharactersByPosIds(chosen)
            : GetScopeList(use.User, param.m_scope, param.m_scope_value, friends, enemies, param.m_type == ParamType.Type.Decoy);
        return CharCtrl2.PickupShield(targets ?? [], false);
    }

    /// <summary>Puts the opponents' sight on one of the targets.</summary>
    void ApplyDecoy(SkillUse use, List<CharCtrl2> targets)
    {
        if (RandomOne([.. targets]) is not [var decoy])
            return;
        if (CharCtrl2.IsStealth(decoy))
        {
            ShowOnAll([decoy], FightEffect.Nullified, FightSound.Blocked);
            return;
        }
        if (decoy.m_playerSide)
            m_battleMain.SetTargetPlayer(decoy, false, BattleCtrl2_Main.TargetReason.Skill, use.KeepWave, false, true);
        else
            m_battleMain.SetTargetEnemy(decoy, false, BattleCtrl2_Main.TargetReason.Skill, use.KeepWave, false, true);
        decoy.DispSkillEfMark(true);
        AddSkillSe(FightSound.SkillUp);
    }

    IEnumerator ApplyToFighters(SkillUse use, List<CharCtrl2> targets)
    {
        // Rebuilding is a coroutine, which ApplySkill below cannot wait for, so the models are
        // made before the first revival is applied.
        if (use.Param.m_type == ParamType.Type.Revival)
            foreach (var cc in targets.Where(static cc => cc.NeedsNewModel()))
                yield return RebuildModel(cc, nameCheck: false);

        List<CharCtrl2> nullified = [];
        List<ReflectSkillParam> reactions = [];
        foreach (var target in targets)
        {
            // DownReflect counts as no barrier here and goes to ApplySkill like None. True from
            // ApplySkill marks the target as nullified.
            if (use.Param.m_type == ParamType.Type.Damage && target.antiDamageStatus is not (Status.None or Status.DownReflect))
                HitBarrier(target, (long)use.Amount(target.hpmax), reactions);
            else if (target.ApplySkill(use.Param, use.KeepWave, use.Level))
                nullified.Add(target);
        }
        if (nullified.Count > 0)
        {
            ShowOnAll(nullified, FightEffect.Nullified, FightSound.Blocked);
            yield return Wait.Seconds(NullifiedSeconds);
        }
        if (reactions.Count > 0)
            yield return ReflectSkill(use.User, reactions);
    }

    /// <summary>
    /// With damage 200 and antiDamagePercent 0.5 the share is 100. AbsorbHp heals 100, Counter
    /// suffers 200 and returns 100, Reflect suffers 0 and returns 100; other barriers suffer 0 and
    /// return nothing.
    /// </summary>
    void HitBarrier(CharCtrl2 target, long damage, List<ReflectSkillParam> reactions)
    {
        var barrier = target.antiDamageStatus;
        float share = damage * target.antiDamagePercent;
        if (barrier == Status.AbsorbHp)
            target.SkillRecovery((int)share, false);
        else
            target.SkillDamage(barrier == Status.Counter ? damage : 0, false);
        if (barrier == Status.AbsorbSp)
        {
            float bars = BattleCtrlParam2.CalcAbsorbSpGaugePoint(target.antiDamagePercent);
            AddSpGauge(target.m_playerSide, bars, true, (target.GetCenter() ?? target.Owner).Position);
        }
        // A fighter who dies under Counter returns nothing. Barriers without a return are listed
        // too, with 0, because ReflectSkill uses up the barriers of those on the list.
        if (barrier != Status.Counter || !target.IsDead())
            reactions.Add(new ReflectSkillParam(barrier, target, barrier is Status.Reflect or Status.Counter ? share : 0));
    }

    static IEnumerator ReflectSkill(CharCtrl2 user, List<ReflectSkillParam> reactions)
    {
        // Both pauses, 1.4 seconds together, pass even if no damage returns.
        yield return Wait.Seconds(BeforeReflectionSeconds);
        var returned = reactions.FindAll(reaction => reaction.status is Status.Reflect or Status.Counter);
        if (returned.Count > 0)
            ShowOnAll(returned.Select(reaction => reaction.tgt), FightEffect.Reflecting, FightSound.Blocked);
        yield return Wait.Seconds(ReflectionFlightSeconds);
        if (returned.Count > 0 && !user.IsShielded())
        {
            // Strikes once with the sum, whose fraction is cut off only after adding: 100.5 and
            // 50.5 make 151.
            user.SkillDamage((long)returned.Aggregate(0f, (sum, reaction) => sum + reaction.damage), false);
            ShowOnAll([user], FightEffect.Reflected, FightSound.Reflected);
        }
        // Runs even when the user is shielded or nothing was returned, so a barrier that answered
        // is spent either way.
        foreach (var reaction in reactions)
            reaction.tgt.UseUpSkillBarrier();
    }

    static void ShowOnAll(IEnumerable<CharCtrl2> fighters, string effect, string sound)
    {
        foreach (var cc in fighters)
            ShowEffect(effect, cc.GetEffect01(), false);
        VOXEMan.Play(sound);
    }
}

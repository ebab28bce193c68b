/*
 * Computes, stores and plays back the second status that a magic can carry beside its main effect.
 * CalcSubStatusResult runs on the acting unit once the main results are stored, since it reads
 * their evasion and the HP they left, and puts one result per target into m_recvSubStatusResults.
 * Death and HP by share change the target's HP during this calculation. At the hit,
 * reactionSubStatus looks the result up by action number, shows it and removes it.
 */
using Evasion = GlassTide.CharCtrl2.RecvActionResult.EvasionType;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>
    /// Computes the magic's second status for its own targets, after the main results. Returns whether the action has dispelled by now.
    /// </summary>
    public bool CalcSubStatusResult(
        int actionNo, CharCtrl2 exe, CharCtrl2[]? targets, MagicInfo? minfo, MagicData? mdata, int comboActionCount, float atkRatio,
        float tranceRatio, bool realtime_dispel, bool action_dispel, IReadOnlyList<BattleCtrl2.AdvDamageCmdParam.One>? advDamageCmd)
    {
        if (minfo?.m_magic_sub_status is not { } sub || !mdata || targets == null || !Enum.IsDefined(minfo.m_type))
            return action_dispel;
        // A recovery without a second status stores nothing; an attack passes this check and
        // stores a result even for None.
        if (minfo.m_type == MagicData.typeID.recover && sub.m_status == Status.None)
            return action_dispel;
        // ComboRatio and ComboAdd stay 0, as nothing on this path reads LinkRatio. Dispelled
        // starts from the main results, so a dispel there already lifts m_antiStatus guards here.
        var cast = new Cast
        {
            ActionNo = actionNo, Exe = exe, Magic = mdata, Info = minfo, ComboCount = comboActionCount, TranceRatio = tranceRatio,
            Commands = advDamageCmd, RealtimeDispel = realtime_dispel, Dispelled = action_dispel,
        };
        // The targets share one Cast, so a dispel that lands on one of them also counts for those
        // after it.
        foreach (var target in targets)
            target.AddRecvSubStatusResult(CalcSubResult(cast, minfo, target, atkRatio));
        return cast.Dispelled;
    }

    /// <summary>
    /// Holds one result per action number; a second one replaces the first.
    /// </summary>
    public void AddRecvSubStatusResult(RecvActionResult recv) => m_recvSubStatusResults[recv.m_actionNo] = recv;

    public RecvActionResult? FindRecvSubStatusResult(int actionNo) => m_recvSubStatusResults.GetValueOrDefault(actionNo);

    public void RemoveRecvSubStatusResult(int actionNo) => m_recvSubStatusResults.Remove(actionNo);

    public bool FindRecvSubStatusState(Status status) => HoldsStatus(m_recvSubStatusResults, status);

    /// <summary>Plays the stored sub-status result back and forgets it.</summary>
    public void reactionSubStatus(int actionNo, bool chain, Action<CharCtrl2>? statusChangeCB)
    {
        if (FindRecvSubStatusResult(actionNo) is not { } result)
            return;
        // Evasion alone is not a miss here: a status that is not evaded with its hit is still
        // played below.
        if (result.m_evasioned != Evasion.None && result.m_evasioned_status)
            ShowMiss(chain ? result.m_linkCount : 0);
        else if (result.m_rateStatus)
        {
            // The HP itself moved during the calculation; this brings the display to the stored
            // value.
            ShowHP(result.m_nextHP);
            ShowRateChange(result, chain);
            statusChangeCB?.Invoke(this);
            ShowEffect(FightEffect.StatusChange);
        }
        else if (result.m_status != Status.None)
        {
            if (SetStatusOf(result))
                statusChangeCB?.Invoke(this);
            ShowEffect(FightEffect.StatusChange);
        }
        else if (result.m_antiStatus != Status.None)
            ShowEffect(FightEffect.StatusChange);
        // Removed last, so the result can still be found during the callback, and a repeated call
        // for this action does nothing.
        RemoveRecvSubStatusResult(actionNo);
    }

    RecvActionResult CalcSubResult(Cast cast, MagicInfo info, CharCtrl2 target, float atkRatio)
    {
        var sub = info.m_magic_sub_status;
        bool isAttack = info.m_type == MagicData.typeID.attack;
        var result = new RecvActionResult(cast.ActionNo, info) { m_prevHP = target.m_hp, m_nextHP = target.m_hp, m_linkCount = cast.LinkCount };
        // Trance from a magic other than an attack skips the scope check.
        bool inScope = (sub.m_status == Status.Trance && !isAttack) || target.IsInScope(sub, cast.Exe.m_playerSide);
        // A target of the main hit does not get a second chance to evade.
        result.m_evasioned = target.FindRecvActionResult(cast.ActionNo)?.m_evasioned ?? (GetEvasion(target) ? Evasion.Sub : Evasion.None);
        result.m_evasioned_status = result.m_evasioned != Evasion.None && EvasionStatus(sub.m_status);
        bool reaches = inScope && !result.m_evasioned_status;
        if (isAttack)
            ResolveAttackSubStatus(cast, info, target, result, reaches, atkRatio);
        else if (reaches)
        {
            // The script factors apply on this path, but not to the second status of an attack.
            float percent = BattleCtrlParam2.CalcStatusPercent(info, sub, atkRatio, this, target) * cast.TranceRatio;
            result.SetStatus(sub.m_status, cast.ScaleByScript(percent, target), sub);
            if (info.m_type == MagicData.typeID.statusOnly)
                ResolveStatusOnly(cast, target, result, sub, takesHpNow: true);
            // After a reflection the percent is 0 and stays 0 through this scaling.
            FinishPercent(cast, target, result);
        }
        return result;
    }

    void ResolveAttackSubStatus(Cast cast, MagicInfo info, CharCtrl2 target, RecvActionResult result, bool reaches, float atkRatio)
    {
        var sub = info.m_magic_sub_status;
        var status = sub.m_status;
        if (status == Status.Dispel && reaches && !target.IsGuarded(status))
            cast.Dispelled = true;
        bool deathRolled = status == Status.Death && BUtil.per_check(sub.m_percent) && reaches;
        bool deathHit = deathRolled && !target.Blocks(status, cast);
        // Must come before the reflection is tested, because with a realtime dispel it ends the
        // state that ReflectsDebuff looks for.
        target.DispelDownReflectNow(cast, status);
        bool reflects = target.ReflectsDebuff(status) && result.m_evasioned != Evasion.Sub && target != this;
        result.m_antiDamageStatus = reflects ? AntiDamageStatus.DownReflect : AntiDamageStatus.None;
        result.m_reflectTarget = m_posIdStr;

        float percent = sub.m_percent * cast.TranceRatio;
        if (status == Status.Death)
        {
            // Nothing is recorded for a failed roll, nor for a death that would hit a target the
            // main hit has already killed.
            if (!deathRolled || (deathHit && target.IsDead()))
                return;
            result.SetStatus(Status.Death, percent, sub);
            result.m_deathStatusOn = true;
            // A guarded death is recorded for playback but leaves the HP alone.
            if (!deathHit)
                return;
            // m_nextHP is not updated: a target with 300 HP keeps 300 in the result while its m_hp
            // becomes 0.
            target.m_hp = 0;
            target.m_deadActionNo = cast.ActionNo;
        }
        else if (reaches && reflects)
            ReflectStatus(cast, target, result, status, percent, sub);
        else if (reaches && status != Status.None)
        {
            // For these two the percent is replaced by the HP of a tick, worked out with atkRatio.
            if (status is Status.Poison or Status.Regene)
                percent = BattleCtrlParam2.CalcStatusPercent(info, sub, atkRatio, this, target) * cast.TranceRatio;
            result.SetStatus(status, percent, sub);
            FinishPercent(cast, target, result);
        }
    }
}

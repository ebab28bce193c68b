/*
 * Settles what an action still owes once its hits have played, in two phases that share one
 * ActionRun. While the run is prepared, FindReactions reads each member's stored results and fills
 * the run's lists of reflectors, absorbers, dispelled and immune targets. PlayHit later adds those
 * killed by a status, and then PlayAftermath, a coroutine that UpdateActions2 waits for, works
 * through the lists. Immunity, reflection and deaths are shown in that order, before the tutorial
 * is told and transformed fighters get their new magics. A step whose list is empty is skipped
 * without a pause.
 */
using System.Collections;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// What follows the last hit of an action: immunities, reflection, deaths by a status, and the new magics of a transformation.
public partial class BattleCtrl2_Main
{
    /// <summary>
    /// Differs from a reflected 0: ReceiveReflection calls SkillDamage from 0 upwards, but not at
    /// -1.
    /// </summary>
    const long NoReflectedDamage = -1;

    /// <summary>The pauses between the steps, so that the eye can follow them.</summary>
    static readonly Wait Beat = Wait.Seconds(0.1), ShortPause = Wait.Seconds(0.3), Pause = Wait.Seconds(0.8), LongPause = Wait.Seconds(1);

    /// <summary>Reads from a member's stored results who will answer it, before the hits use those results up.</summary>
    static void FindReactions(ActionRun run, ActionData.One one)
    {
        if (one.Info is not { } info)
            return;
        foreach (var target in one.m_mainTargets ?? [])
            FindReaction(run, one, info.m_magic_status, target, target.FindRecvActionResult(one.m_actionNo));
        foreach (var target in one.m_subTargets ?? [])
            FindReaction(run, one, info.m_magic_sub_status, target, target.FindRecvSubStatusResult(one.m_actionNo));
    }

    static void FindReaction(ActionRun run, ActionData.One one, MagicInfo.MagicStatus status, CharCtrl2 target, CharCtrl2.RecvActionResult? result)
    {
        if (result == null || target.IsDead())
            return;
        switch (result.m_antiDamageStatus)
        {
            case CharCtrl2.AntiDamageStatus.Reflect or CharCtrl2.AntiDamageStatus.Counter:
                run.Reflectors.Add(new ReflectActionParam { m_cc = target, m_damage = result.m_antiDamage, m_status = result.m_status });
                break;
            // Outside the scope of the magic's status the target sends nothing back. Within it the
            // anti values go along, so a status can be returned even when there is no damage.
            case CharCtrl2.AntiDamageStatus.DownReflect when target.IsInScope(status, one.m_cc.m_playerSide):
                run.Reflectors.Add(new ReflectActionParam
                {
                    m_cc = target,
                    m_damage = result.m_antiDamage,
                    m_status = result.m_status,
                    m_antiStatus = result.m_antiStatus,
                    m_antiPercent = result.m_antiPercent,
                    m_antiKeepTime = result.m_antiKeepTime,
                    m_antiInterval = result.m_antiInterval,
                });
                break;
            case CharCtrl2.AntiDamageStatus.AbsorbHp or CharCtrl2.AntiDamageStatus.AbsorbSp:
                run.Absorbers.Add(target);
                break;
        }

        // Recorded before the immunity test below, so a dispel counts for its own result and for
        // those of later members, but not for earlier ones.
        if (result.m_status == Status.Dispel)
            run.Dispelled.Add(target);
        var scripted = one.m_advEffectCmd?.GetSameExeCharaData(one.m_cc.posId).Select(command => command.m_statusType) ?? [];
        // One match among the result's status and the scripted ones is enough. If member 1 dispels
        // a target and member 2 brings a status that only antiStatus blocks, the target is not
        // listed as immune; a block by tokuseiAntiStatus still counts.
        bool isImmune = scripted.Prepend(result.m_status).Any(given => CharCtrl2.CheckStatusAntiStatus(target.tokuseiAntiStatus, given)
            || (CharCtrl2.CheckStatusAntiStatus(target.antiStatus, given) && !run.Dispelled.Contains(target)));
        if (isImmune && !run.Immune.Contains(target))
            run.Immune.Add(target);
    }

    IEnumerator PlayAftermath(ActionRun run)
    {
        if (run.Immune.Count > 0)
            yield return ShowImmunity(run.Immune);
        if (run.Reflectors.Count > 0)
            yield return PlayReflection(run);
        foreach (var cc in run.Absorbers)
            cc.UseUpSkillBarrier();
        if (run.KilledByStatus.Count > 0)
            yield return ShowInstantDeaths(run.KilledByStatus);
        // PlayReflection and the finally block of UpdateActions2 call this for the same run too,
        // so it has to tolerate repeated calls.
        ZoomOut(run);
        if (Info.isTutorial)
            ReportToTutorial(run.Members);
        if (Info.isPVP && run.Members.Count > 1)
            TouchInput.DestroyLinkPoint(PvpLinkPoints(run.Act.m_playerSide));
        foreach (var member in run.Members)
            if (member.Info is { m_metamorId.Length: > 0 } && member.m_exe.param?.GetMetamorInfo() is { m_cardId.Length: > 0 } form)
                yield return Ctrl.ChangeCharaMagicDataCor(null, member.m_exe, form.m_cardId, null);
        if (LeavesAfter(run.Act))
            yield return Pause;
    }

    static IEnumerator ShowImmunity(List<CharCtrl2> immune)
    {
        yield return Beat;
        foreach (var cc in immune)
            ShowEffectOn(cc, FightEffect.Nullified);
        VOXEMan.Play(FightSound.Blocked);
        yield return LongPause;
    }

    /// <summary>All that is sent back goes to the last fighter of the action, unless a shield guards that one.</summary>
    static IEnumerator PlayReflection(ActionRun run)
    {
        yield return Beat;
        var receiver = run.Members[^1].m_exe;
        bool isGuarded = receiver.IsShielded();
        // Judged now, after the hits, and not when the reflectors were listed: a fighter with
        // Counter that has become helpless sends nothing. If no source remains, the step ends
        // after the first short wait.
        var sources = run.Reflectors.FindAll(source => source.m_cc.antiDamageStatus != Status.Counter || !source.m_cc.IsHelpless());
        if (sources.Count == 0)
            yield break;
        long damage = CollectReflectedDamage(sources);
        var statuses = sources.FindAll(source => source.m_antiStatus != Status.None);

        foreach (var cc in sources.Select(source => source.m_cc).Distinct())
            ShowEffectOn(cc, FightEffect.Reflecting);
        VOXEMan.Play(FightSound.Blocked);
        yield return ShortPause;
        ZoomOut(run);
        yield return ShortPause;
        // A guarded receiver takes neither damage nor status, though by now the effects have been
        // shown and the barriers used up.
        if (!isGuarded && (damage >= 0 || statuses.Count > 0))
            yield return ReceiveReflection(receiver, damage, statuses);
        yield return Pause;
    }

    /// <summary>Sums the damage, and uses up the barriers that work only once.</summary>
    static long CollectReflectedDamage(List<ReflectActionParam> sources)
    {
        long damage = NoReflectedDamage;
        foreach (var source in sources)
        {
            // The first source with Reflect or Counter lifts the sum from -1 to 0. DownReflect
            // with 0 followed by Reflect with 300 gives -1, then 300; DownReflect with 0 alone
            // stays at -1, and only its status is sent.
            if (damage == NoReflectedDamage && source.m_cc.antiDamageStatus is Status.Reflect or Status.Counter)
                damage = 0;
            damage += source.m_damage;
            // A source whose stored result itself carries one of these three statuses keeps its
            // barrier.
            if (source.m_status is not (Status.Reflect or Status.DownReflect or Status.Counter))
                source.m_cc.UseUpSkillBarrier();
        }
        // The limit holds for the sum of all sources, not for each one.
        return Math.Min(damage, BattleCtrl2.ATTACK_DAMAGE_MAX);
    }

    static IEnumerator ReceiveReflection(CharCtrl2 receiver, long damage, List<ReflectActionParam> statuses)
    {
        ShowEffectOn(receiver, FightEffect.Reflected);
        VOXEMan.Play(FightSound.Reflected);
        if (damage >= 0)
            receiver.SkillDamage(damage, false);
        foreach (var sent in statuses)
        {
            // Each refused status plays the whole immunity display, so two of them take about 2.2
            // seconds.
            if (CharCtrl2.CheckStatusAntiStatus(receiver.antiStatus, sent.m_antiStatus)
                || CharCtrl2.CheckStatusAntiStatus(receiver.tokuseiAntiStatus, sent.m_antiStatus))
                yield return ShowImmunity([receiver]);
            else if (receiver.SetStatus(sent.m_antiStatus, sent.m_antiPercent, sent.m_antiKeepTime, sent.m_antiInterval, 0, ""))
                Hud.StatusChangeOn(receiver.m_playerSide, receiver);
        }
    }

    static IEnumerator ShowInstantDeaths(List<CharCtrl2> victims)
    {
        yield return ShortPause;
        foreach (var cc in victims)
        {
            BattleCtrl2.ShowEffect(FightEffect.InstantDeath, cc.Owner, false);
            // Runs in every battle despite its name, as PlayAftermath tests only whether the list
            // has entries.
            cc.SetHPforTutorial(0);
        }
        yield return LongPause;
    }

    void ReportToTutorial(List<ActionUpdateParam2> members)
    {
        var byCount = members.Count > 1 ? CharCtrl2.ActionType.ChainNormal : CharCtrl2.ActionType.SingleNormal;
        if (m_lastActionForTutorial is { } last)
        {
            // Special is reported only for an action with a single member; a chain that ends in a
            // special counts as ChainNormal.
            last.m_type = members is [{ m_magic: { IsSpecial: true } or { IsSynchro: true } }] ? CharCtrl2.ActionType.Special : byCount;
            last.m_exe = [.. members.Select(member => member.m_exe)];
            last.m_initialized = true;
        }
        foreach (var member in members)
        {
            var cc = member.m_exe;
            // A fighter waiting for Special is answered only by its own special member, one
            // waiting for byCount by any member. The wait is None afterwards, so a fighter with
            // several members is called back once.
            if (cc.tutorialActionWait != byCount && (cc.tutorialActionWait != CharCtrl2.ActionType.Special || member.m_type != ActionData.Type.Special))
                continue;
            var awaiting = cc.tutorialActionEndCB;
            cc.tutorialActionEndCB = null;
            awaiting?.Invoke();
            cc.tutorialActionWait = CharCtrl2.ActionType.None;
        }
    }
}

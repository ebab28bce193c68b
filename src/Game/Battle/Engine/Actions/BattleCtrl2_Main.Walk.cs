/*
 * Carries queued battle actions from their start to their removal. WalkActions goes through the
 * queue in order and handles one state per action: TryStart checks pause, field, members and
 * opponents, Start picks the sequence, and Execute runs it as a task. Finish then settles deaths
 * and departures and either sends the action back to Wait or hands it to End. The node fields for
 * special, link, reflect, parade end and reraise are shared with the attack start and mark which
 * action holds the field.
 */
using System.Collections;
using ActionNode = System.Collections.Generic.LinkedListNode<GlassTide.BattleCtrl2_Main.ActionData>;

namespace GlassTide;

// The state machine of a queued action: Wait, (TargetScript,) Exec, then Done or Cancel. Each action makes one step per frame.
public partial class BattleCtrl2_Main
{
    /// <summary>Drops the members that can no longer act. Returns whether any remain.</summary>
    public static bool CheckActionMembers(ActionData act)
    {
        // A revival keeps only members who are still fallen. A dead attack skips both filters,
        // because its member strikes while dead.
        if (act.m_type == ActionData.Type.Reraise)
            act.m_exe.RemoveAll(one => !one.m_cc.IsFallen());
        else if (!act.m_isDeadAttack)
        {
            // FindAll returns a separate list, so members can be removed from m_exe inside the
            // loop.
            foreach (var one in act.m_exe.FindAll(one => one.m_cc.IsDead()))
            {
                one.m_cc.Touch(false);
                one.m_cc.RemoveTarget(one);
                if (act.m_type == ActionData.Type.VitalStatus)
                    one.m_cc.ResetVitalStatusActionNo();
                else
                    one.m_cc.RemoveAction();
                act.m_exe.Remove(one);
            }
        }
        return act.m_exe.Count > 0;
    }

    void WalkActions(bool cancelRest)
    {
        // Once set, it holds back the waiting actions further down the queue for this walk;
        // running and finished ones still advance. With a normal attack in Exec, then a repeating
        // action, then another attack, the last two both stay in Wait.
        bool waitRest = false;
        for (var node = m_actions.First; node != null;)
        {
            // Read before the switch, because Finish and End can take the node off the list, and a
            // removed node has no Next.
            var next = node.Next;
            var act = node.Value;
            switch (act.m_state)
            {
                case ActionData.State.Wait:
                    // A repeating action starts on a quiet field, and nothing overtakes it.
                    waitRest |= act.m_actionRepeat > 0
                        && AnyAction(static other => other is { m_type: ActionData.Type.Normal, m_state: ActionData.State.Exec });
                    if (waitRest)
                        break;
                    if (cancelRest)
                        act.m_state = ActionData.State.Cancel;
                    else
                        TryStart(node);
                    // Results are fixed when an attack starts, so the battle may be decided
                    // already; the actions still waiting behind it are then cancelled in this same
                    // walk.
                    if (act is { m_state: ActionData.State.Exec, m_type: ActionData.Type.Normal or ActionData.Type.Special })
                        cancelRest = Ctrl.IsBattleEnd();
                    break;
                case ActionData.State.TargetScript:
                    // Back in Wait, the action goes through TryStart again, which asks for the
                    // next unanswered special or starts the attack with the chosen targets. A null
                    // m_scriptOne also returns to Wait.
                    if (act.m_scriptOne is not { m_scriptTargeted: ActionData.TargetCheck.None })
                        act.m_state = ActionData.State.Wait;
                    break;
                case ActionData.State.Exec:
                    // A coroutine that an error has ended must not freeze the battle.
                    if (act.m_task is { IsDone: true })
                        act.m_state = ActionData.State.Done;
                    break;
                case ActionData.State.Done:
                    Finish(node);
                    break;
                case ActionData.State.Cancel:
                    End(node);
                    break;
            }
            node = next;
        }
    }

    void TryStart(ActionNode node)
    {
        var act = node.Value;
        if (BattleCtrl2.IsPause())
        {
            // During a pause held for a revival, waiting actions of other types are cancelled, and
            // one Reraise at a time starts without the field check. During any other pause the
            // action stays in Wait.
            if (!IsHeldForRevival)
                return;
            if (act.m_type != ActionData.Type.Reraise)
                act.m_state = ActionData.State.Cancel;
            else if (m_reraiseActionNode == null)
                Start(node);
            return;
        }
        if (IsFieldTaken(node))
            return;
        // CheckActionMembers also removes members, and it must run before Start, which reads
        // m_exe[0]. An emptied action is cancelled.
        if (Ctrl.IsBattleEnd() || IsTimeup() || !CheckActionMembers(act) || HasNoOpponents(act))
            act.m_state = ActionData.State.Cancel;
        else
            Start(node);
    }

    /// <summary>
    /// Only the special node lets its own action through, since that action returns from its target
    /// script with the field already marked. The other four block even their own action, so they
    /// must be null before it can repeat.
    /// </summary>
    bool IsFieldTaken(ActionNode node) => (m_specialActionNode != null && m_specialActionNode != node)
        || m_linkActionNode != null || m_reflectActionNode != null || m_paradeEndActionNode != null || m_reraiseActionNode != null;

    static bool HasNoOpponents(ActionData act) => act.m_playerSide ? Ctrl.IsAllEnemiesDeadWithoutReraise() : Ctrl.IsAllPlayersDeadWithoutReraise();

    void Start(ActionNode node)
    {
        var act = node.Value;
        switch (act.m_type)
        {
            case ActionData.Type.Reraise:
                m_reraiseActionNode = node;
                TakePauseKey(act);
                Execute(act, UpdateReraise(act));
                break;
            case ActionData.Type.VitalStatus:
                foreach (var one in act.m_exe)
                    if (one.m_cc.IsStanding())
                        one.m_cc.CalcVitalStatus(one.m_actionNo);
                Execute(act, UpdateVitalStatus(act));
                break;
            case ActionData.Type.ParadeEnd:
                m_paradeEndActionNode = node;
                TakePauseKey(act);
                Execute(act, UpdateParadeEnd(act));
                break;
            default:
                // Unlike the other cases, this may leave the action in TargetScript, Done or
                // Cancel instead of Exec.
                StartAttack(node);
                break;
        }
    }

    void Execute(ActionData act, IEnumerator sequence)
    {
        // Set before the task starts, so that a state set by the sequence itself is not
        // overwritten.
        act.m_state = ActionData.State.Exec;
        act.m_task = StartTask(sequence);
    }

    void TakePauseKey(ActionData act)
    {
        // The type is tested before the member count: a Special with two members gives "special",
        // a Normal with two gives "combo". The key is kept on the action because it names this
        // pause.
        string kind = act.m_type switch
        {
            ActionData.Type.Reraise => "reraise",
            ActionData.Type.Special => "special",
            _ => act.m_exe.Count > 1 ? "combo" : "normal",
        };
        act.m_pauseKey = $"[Action][{act.m_no}:{kind}] {act.m_exe[0].m_cc.param?.info?.m_name}";
        _SetPause(true, act.m_pauseKey);
    }

    /// <summary>After one execution: those whom it killed fall, and the action repeats or leaves the queue.</summary>
    void Finish(ActionNode node)
    {
        var act = node.Value;
        // Counts executions left: an action with 3 returns to Wait at 2 and at 1, and ends at 0.
        act.m_actionCount--;
        foreach (var one in act.m_exe)
            LetVictimsFall(one);
        if (act.m_playerSide && Ctrl.CheckRaidBroken())
            StartTask(BreakRaidGaugeCor());
        if (!act.m_playerSide)
            LetEnemyLeave(act);
        ReleaseField(node);
        bool isInVain = act.m_isDeadAttack && Ctrl.IsAllPlayersDeadWithoutReraise();
        if (act.m_actionCount <= 0 || isInVain || IsBattleFinished())
        {
            act.m_actionCount = 0;
            End(node);
            return;
        }
        act.m_state = ActionData.State.Wait;
        // Assist cards serve one execution only, and clearing the answers makes target scripts ask
        // again on the repeat.
        act.m_exe.RemoveAll(one => one.IsAssistCard);
        foreach (var one in act.m_exe)
            one.m_scriptTargeted = ActionData.TargetCheck.None;
        UpdateTarget(true);
        Ctrl.AdvSendDeadUpdate();
    }

    static void LetVictimsFall(ActionData.One one)
    {
        CharCtrl2[] involved = [.. one.m_mainTargets ?? [], .. one.m_subTargets ?? [], one.m_cc];
        foreach (var cc in involved)
        {
            // A status that sets the HP can bring it to 0 without naming a cause; such a fighter would stand there for ever.
            bool hasNoCause = cc.deadActionNo < 0 && !cc.IsEscape() && !cc.IsPerfectDead();
            // The dead whose cause is another action are left for that action to bring down.
            if (!cc.IsDead() || !(hasNoCause || cc.CheckActionNoIsCauseOfDeath(one.m_actionNo)))
                continue;
            cc.UpdateDeadAttack();
            cc.DieIfNotDown(one.m_magic?.m_deadEffectName ?? "");
        }
    }

    void LetEnemyLeave(ActionData act)
    {
        var cc = act.m_exe[0].m_cc;
        if (!LeavesWith(cc, act.m_type))
            return;
        if (cc.IsDead())
            cc.EscapeReset();
        // Only an enemy that gave its escape sign when the attack started leaves here.
        if (!MayLeave(cc))
            m_escapeWait = false;
        else if (cc.IsEscapeSign())
            cc.Escape(false);
    }

    /// <summary>Takes the action off the queue. Whoever struck in death may now fall.</summary>
    void End(ActionNode node)
    {
        // An action whose members were all dropped does not match this pattern and is just
        // removed.
        if (node.Value is { m_isDeadAttack: true, m_exe: [{ m_cc: var cc }, ..] } act)
        {
            act.m_isDeadAttack = false;
            cc.m_deadAtk = CharCtrl2.DeadAtkType.None;
            cc.DieIfNotDown(cc.m_deadEffectName ?? "");
        }
        _ClearAction(node);
    }
}

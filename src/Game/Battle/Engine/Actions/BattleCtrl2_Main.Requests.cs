using ActType = GlassTide.BtlTouchCtrl.ActType;

namespace GlassTide;

// The queue feeder: touches, AI decisions, ready enemies, status ticks and revivals become requests, and requests become actions.
public partial class BattleCtrl2_Main
{
    readonly List<BtlTouchCtrl.TouchInfo> m_touchResults = [];
    readonly List<ActionReserveData> m_reserveActions = [];

    /// <summary>All living enemies are about to leave the field: the player may not attack them any more.</summary>
    bool m_escapeWait;

    public void SetTouchResult(BtlTouchCtrl.TouchInfo? info)
    {
        if (info != null)
            m_touchResults.Add(info);
    }

    public void AddAction(ActionData.Type type, List<CharCtrl2>? charas, string? aiTarget, bool deadAttack)
    {
        if (charas != null)
            m_reserveActions.Add(new ActionReserveData { m_type = type, m_charas = charas, m_aiTarget = aiTarget, m_deadAttack = deadAttack });
    }

    /// <summary>Requests an enemy's next action. The touch mark keeps it from being requested again meanwhile.</summary>
    public void SetEnemyAttack(CharCtrl2 cc, bool deadAttack)
    {
        var type = cc.m_useSpNext ? ActionData.Type.Special : ActionData.Type.Normal;
        cc.m_useSpNext = false;
        cc.Touch(true);
        AddAction(type, [cc], "", deadAttack);
    }

    /// <summary>Turns a gesture of the player, or the same record from the AI, into a request or a move of the sight.</summary>
    public void _InterpretTouchResult(bool playerSide, BtlTouchCtrl.TouchInfo? info, string? aiTarget)
    {
        if (info == null || Ctrl.GetCharactersByPosIds(info.lst) is not { Count: > 0 } units)
            return;
        CountTouch(playerSide, info.type, units);
        if (info.type == ActType.Target || units[0].m_playerSide != playerSide)
        {
            if (!units[0].IsDead())
                MoveSight(playerSide ? enemySight : playerSight, units[0], true, TargetReason.Tap, 0, false, true);
            return;
        }
        bool isSpecial = info.type == ActType.Special || (info.type == ActType.ComboSpecialFinish && units[^1].GetSpecialMagicGaugeUseCountForCombo() >= 1);
        if (isSpecial && playerSide)
        {
            foreach (var cc in info.type == ActType.Special ? units : [units[^1]])
                BattleCtrl2.ShowEffect(FightEffect.SpecialCall, cc.Owner, false);
            VOXEMan.Play(FightSound.SpecialCall, VOXEMan.PlayOpt.Top);
        }
        if (isSpecial)
            EndTutorialWait(CharCtrl2.ActionType.Special);
        AddAction(isSpecial ? ActionData.Type.Special : ActionData.Type.Normal, units, aiTarget, false);
        EndTutorialWait(CharCtrl2.ActionType.All);
    }

    public void UpdateActionNode(bool battle_end)
    {
        if (battle_end || StandbyActionContainRepeat())
        {
            DiscardTouchResults();
            return;
        }
        // The fight can outlast the escape: fallen enemies may revive.
        if (m_actions.Count == 0)
            m_escapeWait = false;
        // While an end waits for a revival or for running actions, all others are cancelled; asking for them again would keep the queue
        // from emptying.
        if (!IsHeldForRevival && !IsTimeup())
        {
            RequestFor(ActionData.Type.ParadeEnd, static cc => IsIdle(cc) && cc.IsParadeStatusEnd());
            RequestFor(ActionData.Type.VitalStatus, static cc => IsIdle(cc) && cc.CheckVitalStatusAction());
        }
        if (m_reraiseActionNode == null)
            RequestRevivals();
        if (m_touchResults.Count > 0 && (WillPoisonFinishEnemies() || IsBattleFinished()))
            DiscardTouchResults();
        if (!m_escapeWait && !Ctrl.IsEnemyInterlude())
            RequestPlayerActions();
        if (Info.isPVP)
            AskAi(playerSide: false);
        else
            RequestEnemyActions();
        QueueRequests();
    }

    static bool IsIdle(CharCtrl2 cc) => cc.IsStanding() && cc.actionDataNode == null;

    static bool WillPoisonFinishEnemies() => !Ctrl.IsAllEnemiesDeadWithoutReraise()
        && Array.TrueForAll(Ctrl.m_enemy, static cc => !cc.IsStanding() || (cc.CheckVitalStatusAction() && cc.IsDeadByPoison()));

    /// <summary>The fighters of a discarded gesture lose their touch marks, or they could never be tapped again.</summary>
    void DiscardTouchResults()
    {
        foreach (var info in m_touchResults)
            foreach (var cc in Ctrl.GetCharactersByPosIds(info.lst))
                cc.Touch(false);
        m_touchResults.Clear();
    }

    void CountTouch(bool playerSide, ActType type, List<CharCtrl2> units)
    {
        bool isChain = units.Count > 1;
        bool isSolo = !isChain && type == ActType.Attack;
        if (isChain || isSolo)
            EndTutorialWait(isChain ? CharCtrl2.ActionType.ChainNormal : CharCtrl2.ActionType.SingleNormal);
        if (!playerSide)
            return;
        foreach (var cc in units)
        {
            cc.m_cntTouch++;
            cc.m_cntSoloTouch += isSolo ? 1 : 0;
            cc.m_cntLinkTouch += isChain ? 1 : 0;
        }
    }

    void EndTutorialWait(CharCtrl2.ActionType input)
    {
        if (m_waitTouchAnyoneForTutorial == input)
            m_waitTouchAnyoneForTutorial = CharCtrl2.ActionType.None;
    }

    /// <summary>One request for all fighters that are due, except those that are already waiting for an action of that type.</summary>
    void RequestFor(ActionData.Type type, Predicate<CharCtrl2> isDue)
    {
        List<CharCtrl2>? due = null;
        foreach (var side in (ReadOnlySpan<CharCtrl2[]>)[Ctrl.m_player, Ctrl.m_enemy])
            foreach (var cc in side)
                if (isDue(cc) && !IsRequested(type, cc) && !IsQueued(type, cc))
                    (due ??= []).Add(cc);
        AddAction(type, due, "", false);
    }

    bool IsRequested(ActionData.Type type, CharCtrl2 cc)
    {
        foreach (var request in m_reserveActions)
            if (request.m_type == type && request.m_charas.Contains(cc))
                return true;
        return false;
    }

    /// <summary>Whether the fighter is a member of a queued action of that type, or of any type.</summary>
    bool IsQueued(ActionData.Type? type, CharCtrl2 cc)
    {
        foreach (var act in m_actions)
            foreach (var one in act.m_exe)
                if (one.m_cc == cc && (type == null || act.m_type == type))
                    return true;
        return false;
    }

    void RequestRevivals()
    {
        foreach (var cc in Ctrl.m_enemy)
            if (cc.IsPerfectDead() && !cc.IsEscape() && !cc.morphNow && cc.isDeadTransform())
                DeadTransform(cc);
        RequestFor(ActionData.Type.Reraise, static cc => cc.IsPerfectDead() && !cc.IsEscape() && cc.reraiseStatus > 0);
    }

    void RequestPlayerActions()
    {
        if (Info.isPVP && Info.autoPlayMode)
            AskAi(playerSide: true);
        foreach (var info in m_touchResults)
            _InterpretTouchResult(true, info, null);
        m_touchResults.Clear();
    }

    void AskAi(bool playerSide)
    {
        if (m_pvpMain.MainRoutine(this, playerSide) is { } decision)
            _InterpretTouchResult(playerSide, decision.m_touch, decision.m_aiTarget);
    }

    /// <summary>Enemies wait while one of them is being killed or makes its dead attack.</summary>
    void RequestEnemyActions()
    {
        foreach (var cc in Ctrl.m_enemy)
            if (IsActionNoEnd(cc.deadActionNo))
                return;
        if (IsDeadAttackEnd())
            return;
        foreach (var cc in Ctrl.m_enemy)
        {
            if (cc.IsTouched())
                continue;
            if (cc.MakesDeadAttack() && cc.actionDataNode == null)
            {
                cc.m_useSpNext = cc.m_deadAtk == CharCtrl2.DeadAtkType.Special;
                cc.ResetAT(0);
                SetEnemyAttack(cc, true);
                return;
            }
            if (cc.IsActionEnable())
                SetEnemyAttack(cc, false);
        }
    }

    void QueueRequests()
    {
        while (m_reserveActions.Count > 0 && !MustWait(m_reserveActions[0]))
        {
            var request = m_reserveActions[0];
            m_reserveActions.RemoveAt(0);
            m_escapeWait |= AreLastEnemiesLeaving(request);
            AddActionImpl(request.m_type, request.m_charas, request.m_aiTarget, request.m_deadAttack);
            if (m_escapeWait)
                DropRequests();
        }
    }

    /// <summary>A fighter does not change back while it acts, and does not act while it changes back.</summary>
    bool MustWait(ActionReserveData request)
    {
        foreach (var cc in request.m_charas)
            if (IsQueued(request.m_type == ActionData.Type.ParadeEnd ? null : ActionData.Type.ParadeEnd, cc))
                return true;
        return false;
    }

    static bool AreLastEnemiesLeaving(ActionReserveData request)
    {
        int leaving = request.m_charas.Count(cc => !cc.m_playerSide && LeavesWith(cc, request.m_type) && MayLeave(cc));
        return leaving > 0 && leaving == Ctrl.m_enemy.Count(cc => !cc.IsDead());
    }

    /// <summary>Whether an enemy's script lets it leave the field with an action of that type.</summary>
    static bool LeavesWith(CharCtrl2 cc, ActionData.Type type) => cc.escapeType switch
    {
        CharCtrl2.EscapeType.Attack => type == ActionData.Type.Normal,
        CharCtrl2.EscapeType.Special => type == ActionData.Type.Special,
        CharCtrl2.EscapeType.Action or CharCtrl2.EscapeType.Immediate => type is ActionData.Type.Normal or ActionData.Type.Special,
        _ => false,
    };

    static bool MayLeave(CharCtrl2 cc) => cc.IsEscapeHPState() != CharCtrl2.EscapeHPState.NG;

    void DropRequests()
    {
        foreach (var request in m_reserveActions)
            foreach (var cc in request.m_charas)
                cc.Touch(false);
        m_reserveActions.Clear();
    }
}

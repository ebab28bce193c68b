using ActionNode = System.Collections.Generic.LinkedListNode<GlassTide.BattleCtrl2_Main.ActionData>;

namespace GlassTide;

// The action queue: building an action and its members from a request, and taking it out again.
public partial class BattleCtrl2_Main
{
    const float FullGauge = 100;

    /// <summary>The kinds of action that a Repeat passive works on.</summary>
    const int RepeatsNormal = 1, RepeatsSpecial = 2, RepeatsBoth = 3;

    public readonly LinkedList<ActionData> m_actions = [];

    /// <summary>The actions that execute alone: while one of them is set, all others wait.</summary>
    ActionNode? m_linkActionNode, m_specialActionNode, m_reflectActionNode, m_paradeEndActionNode, m_reraiseActionNode;

    /// <summary>The next numbers for an action and for a member.</summary>
    int m_actionGroupNoRoot, m_actionNoRoot;

    public ActionData? GetAction(ActionNode? node) => node?.List == m_actions ? node.Value : null;

    /// <summary>Whether the member with that number is still in the queue.</summary>
    public bool IsActionNoEnd(int no)
    {
        foreach (var act in m_actions)
            foreach (var one in act.m_exe)
                if (one.m_actionNo == no)
                    return true;
        return false;
    }

    /// <summary>Whether a dead attack is in the queue.</summary>
    public bool IsDeadAttackEnd() => AnyAction(static act => act.m_isDeadAttack);

    public bool StandbyActionContainRepeat() => AnyAction(static act => act.m_actionRepeat > 0);

    public static bool IsCombo(List<ActionData.One> exe) => exe.Count > 1 && exe.Exists(one => !one.m_assistIs);

    /// <summary>The fighters of a chain, without sub cards; 0 when it is no chain.</summary>
    public static int PerfectComboCount(ActionData act) => act.m_exe.Count(one => one.m_magic is { IsAssist: false }) is > 1 and var count ? count : 0;

    /// <summary>The ratio counts when another fighter of the action meets the conditions; without conditions any other does.</summary>
    public static float get_combo_ratio(CharCtrl2 exe, CharCtrl2[] charas, float defaultRatio, CharaInfo.StatusScope[]? comboScopes)
    {
        bool hasNoScopes = comboScopes is not { Length: > 0 };
        return charas.Any(cc => cc != exe && cc.CheckStatusScope(CharaInfo.Status.None, comboScopes, exe.m_playerSide, false, hasNoScopes)) ? defaultRatio : 1;
    }

    /// <summary>The partner with whom a fighter's special becomes a synchro special; null when none is able to join.</summary>
    public static string? GetSynchroPartnerPosId(CharCtrl2 cc)
    {
        if (cc.param?.GetPersonality("")?.m_partnerCharaId is not { Length: > 0 } partnerId)
            return null;
        return Array.Find(Ctrl.GetPlayers(cc.m_playerSide),
            mate => mate.m_cid == partnerId && !mate.IsDead() && !mate.IsHelpless() && !mate.IsMonolith())?.posId;
    }

    /// <summary>Queues an action of those fighters that can take part; with none of them nothing happens.</summary>
    public void AddActionImpl(ActionData.Type type, List<CharCtrl2>? charas, string? aiTarget, bool deadAttack)
    {
        CharCtrl2[] accepted = [.. (charas ?? []).Where(cc => CanTakePart(cc, type, deadAttack))];
        foreach (var refused in (charas ?? []).Except(accepted).Where(cc => !cc.m_playerSide))
            refused.Touch(false);
        if (accepted.Length == 0)
            return;

        var act = new ActionData
        {
            m_no = m_actionGroupNoRoot++,
            m_type = type,
            m_playerSide = accepted[0].m_playerSide,
            m_aiTarget = aiTarget,
            m_isDeadAttack = deadAttack,
        };
        foreach (var cc in accepted)
            AddMembers(act, cc, accepted);
        if (accepted is [var alone] && Repeats(alone, type))
            act.m_actionCount = act.m_actionRepeat = alone.passive!.value;

        var node = m_actions.AddLast(act);
        foreach (var one in act.m_exe)
            MarkBusy(one, node);
        if (type == ActionData.Type.Special)
            ReserveSp(act, isCombo: accepted.Length > 1);
    }

    /// <summary>Builds one member. <paramref name="assist"/> is the position of a sub card, or empty for the fighter itself.</summary>
    public ActionData.One SetActionDataOne(CharCtrl2 cc, CharCtrl2[] exeary, ActionData.Type type, string assist)
    {
        var one = new ActionData.One
        {
            m_cc = cc,
            m_type = type == ActionData.Type.Special && cc != exeary[^1] ? ActionData.Type.Normal : type,
            m_actionNo = m_actionNoRoot++,
            m_cardId = cc.GetCurrentCardId(),
            m_cardLv = cc.GetCardLv(),
        };
        one.m_isRealTimeDispel = one.m_type == ActionData.Type.Special || assist != "" || exeary.Length == 1;
        if (type is not (ActionData.Type.Normal or ActionData.Type.Special))
            return one;

        var (ratio, scopes) = assist != "" ? ChooseAssistMagic(one, assist) : ChooseOwnMagic(one);
        one.m_comboRatio = get_combo_ratio(cc, exeary, ratio, scopes);
        one.m_magicId = one.m_magic?.m_id ?? "";
        if (one.m_magic is { m_status: CharaInfo.Status.Trance } trance)
            CopyLastSpecial(one, trance);
        return one;
    }

    /// <summary>Removes an action that is done or cancelled, and makes its fighters ready for their next.</summary>
    public void _ClearAction(ActionNode node)
    {
        var act = node.Value;
        ReleaseField(node);
        int comboCount = PerfectComboCount(act);
        foreach (var one in act.m_exe)
            if (!one.IsAssistCard)
                ReleaseMember(one, node, comboCount);
        if (act.m_spGauge is { } unspent)
            SpGaugeCancel(act.m_playerSide, unspent.m_use);
        else if (act is { m_type: ActionData.Type.Special, m_state: not ActionData.State.Cancel, m_exe.Count: > 0 })
            RecordSpecial(act);
        if (act.m_state == ActionData.State.Cancel)
            ActionsPlayerResetAT(act);
        m_actions.Remove(node);
    }

    public void ActionsPlayerBack()
    {
        foreach (var act in m_actions)
            ActionsPlayerResetAT(act);
    }

    /// <summary>Our fighters keep their turn when their attack is dropped. A status tick or a revival has cost them none.</summary>
    public static void ActionsPlayerResetAT(ActionData? act)
    {
        if (act is not { m_type: ActionData.Type.Normal or ActionData.Type.Special, IsRepetition: false })
            return;
        foreach (var one in act.m_exe)
            if (one.m_cc && one.m_cc.m_playerSide)
                one.m_cc.ResetAT(FullGauge);
    }

    bool AnyAction(Predicate<ActionData> test)
    {
        foreach (var act in m_actions)
            if (test(act))
                return true;
        return false;
    }

    static bool CanTakePart(CharCtrl2 cc, ActionData.Type type, bool deadAttack) => type switch
    {
        ActionData.Type.Reraise => cc.IsPerfectDead() && !cc.IsEscape(),
        _ when cc.actionDataNode != null => false,
        _ when deadAttack => true,
        ActionData.Type.ParadeEnd or ActionData.Type.VitalStatus => !cc.IsDead(),
        _ => !cc.IsDead() && cc.IsActiveTimeFull,
    };

    /// <summary>The fighter's member; before it, for the last fighter of a special, those of its sub cards.</summary>
    void AddMembers(ActionData act, CharCtrl2 cc, CharCtrl2[] accepted)
    {
        bool bringsAssists = act.m_type == ActionData.Type.Special && cc == accepted[^1]
            && GetAssistSpGaugeCount(cc.m_playerSide) >= 1 && cc.IsSpecialMagicUsable();
        var cards = bringsAssists ? cc.param?.GetAssistCards() ?? [] : [];
        string[] assists = [.. cards.Select(card => card.m_position).Where(position => cc.GetAssistSpecialMagic(position))];
        foreach (var (index, position) in assists.Append("").Index())
        {
            var one = SetActionDataOne(cc, accepted, act.m_type, position);
            one.m_assistIs = assists.Length > 0;
            one.m_assistNo = index + 1;
            act.m_exe.Add(one);
        }
    }

    static (float Ratio, CharaInfo.StatusScope[]? Scopes) ChooseAssistMagic(ActionData.One one, string position)
    {
        one.m_magic = one.m_cc.GetAssistSpecialMagic(position);
        if (one.m_cc.param?.GetAssistCard(position) is not { m_pinfo: { } info } card)
            return (1, null);
        one.m_cardId = info.m_id;
        one.m_cardLv = card.m_level;
        return (info.GetSComboRatio(card.m_level), info.m_specialMagic.m_comboRateScope);
    }

    static (float Ratio, CharaInfo.StatusScope[]? Scopes) ChooseOwnMagic(ActionData.One one)
    {
        var cc = one.m_cc;
        if (one.m_type != ActionData.Type.Special || !cc.IsSpecialMagicUsable())
        {
            one.m_magic = cc.GetNormalMagic();
            return (cc.GetComboDamageRatioN(), cc.GetComboDamageRatioScopeN());
        }
        if (cc.GetSynchroMagic() is { } synchro && GetSynchroPartnerPosId(cc) is { } partner)
        {
            one.m_partnerPosId = partner;
            one.m_magic = synchro;
            return (cc.GetComboDamageRatioP(), cc.GetComboDamageRatioScopeP());
        }
        one.m_magic = cc.GetSpecialMagic();
        return (cc.GetComboDamageRatioS(), cc.GetComboDamageRatioScopeS());
    }

    /// <summary>A trance magic becomes the side's last special, if that may be copied and its user meets the trance's conditions.</summary>
    void CopyLastSpecial(ActionData.One one, MagicData trance)
    {
        bool side = one.m_cc.m_playerSide;
        if (GetSpHistory(side) is { m_cardId.Length: > 0, m_checkParam.m_posId.Length: > 0 } history
            && one.Info?.m_magic_status is { } conditions && FindRecordedMagic(history) is { } copy)
        {
            one.m_copyPosId = history.m_checkParam.m_posId;
            if (!history.m_noTrance && CharCtrl2.CheckStatusScope(history.m_checkParam, conditions.m_status, conditions.m_statusScope, side, false, true))
            {
                one.m_magicTrance = trance;
                one.m_magic = copy;
                one.m_trancePercent = trance.m_personalityAttackRatio;
            }
        }
        bool hasCopied = one.m_magic!.m_status != CharaInfo.Status.Trance;
        one.m_tranceJson = new Json
        {
            ["result"] = hasCopied,
            ["copy_posid"] = one.m_copyPosId ?? "",
            ["trance_magic_id"] = trance.m_id,
            ["copy_magic_id"] = hasCopied ? one.m_magic.m_id : "",
            ["percent"] = hasCopied ? one.m_trancePercent : 0,
        };
    }

    /// <summary>The magic of a fighter that has left the field is still in the pool.</summary>
    static MagicData? FindRecordedMagic(SpHistory history)
    {
        if (Ctrl.GetCharacterByPosId(history.m_checkParam.m_posId)?.GetSpecialMagic() is { } special)
            return special.m_id == history.m_magicId ? special : null;
        return Ctrl.GetMagicDataFromPool(BattleCtrl2.GetMagicDataAlias(history.m_uid, history.m_magicId));
    }

    static bool Repeats(CharCtrl2 cc, ActionData.Type type) => cc.passiveType == CharCtrl2.PassiveType.Repeat && type switch
    {
        ActionData.Type.Normal => cc.passive!.param is RepeatsNormal or RepeatsBoth,
        ActionData.Type.Special => cc.passive!.param is RepeatsSpecial or RepeatsBoth,
        _ => false,
    };

    static void MarkBusy(ActionData.One one, ActionNode node)
    {
        if (one.m_type == ActionData.Type.VitalStatus)
            one.m_cc.SetVitalStatusActionNo(one.m_actionNo);
        else if (one.m_type == ActionData.Type.ParadeEnd)
            one.m_cc.actionDataNode = node;
        else if (one.m_magic is { IsAssist: false })
        {
            one.m_cc.StandbyAction();
            one.m_cc.actionDataNode = node;
        }
    }

    static void ReleaseMember(ActionData.One one, ActionNode node, int comboCount)
    {
        var cc = one.m_cc;
        if (one.m_type is ActionData.Type.Normal or ActionData.Type.Special)
            PrepareNextAction(one, comboCount);
        else
            cc.RemoveRecvActionResult(one.m_actionNo);
        if (one.m_type == ActionData.Type.VitalStatus && cc.vitalStatusActionNo == one.m_actionNo)
            cc.ResetVitalStatusActionNo();
        cc.Touch(false);
        if (cc.actionDataNode == node)
            cc.actionDataNode = null;
    }

    static void PrepareNextAction(ActionData.One one, int comboCount)
    {
        var cc = one.m_cc;
        float gauge = cc.m_stunTime > 0 ? cc.m_activeTime : 0;
        cc.ResetAT(gauge);
        if (cc.passiveType == CharCtrl2.PassiveType.Spy && comboCount > 0)
        {
            cc._add_at(gauge + cc.passive!.value * comboCount);
            ShowEffectOn(cc, BattleCtrl2.s_passiveEffectUp);
        }
        cc.RemoveTarget(one);
        cc.RemoveAction();
        cc.SetNextAction(false, false);
        cc.SetNextElement();
    }

    /// <summary>Lets the other actions go on: the action no longer executes alone, nor holds the battle.</summary>
    void ReleaseField(ActionNode node)
    {
        Release(ref m_linkActionNode);
        Release(ref m_specialActionNode);
        Release(ref m_reflectActionNode);
        Release(ref m_paradeEndActionNode);
        Release(ref m_reraiseActionNode);
        if (node.Value.m_pauseKey != "")
            _SetPause(false, node.Value.m_pauseKey);
        node.Value.m_pauseKey = "";

        void Release(ref ActionNode? field)
        {
            if (field == node)
                field = null;
        }
    }

    /// <summary>Empties both queues, whatever is running, and leaves nothing behind that could hold up a later action.</summary>
    void DropActions()
    {
        ActionsPlayerBack();
        while (m_actions.First is { } node)
        {
            node.Value.m_task?.Stop();
            ReleaseField(node);
            foreach (var one in node.Value.m_exe.Where(one => one.m_cc))
            {
                one.m_cc.RemoveTarget(one);
                one.m_cc.RemoveAction();
                one.m_cc.ResetVitalStatusActionNo();
                one.m_cc.Touch(false);
            }
            m_actions.Remove(node);
        }
        DropRequests();
        EndPresentation();
    }
}

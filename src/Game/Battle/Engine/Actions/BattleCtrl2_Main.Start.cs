using ActionNode = System.Collections.Generic.LinkedListNode<GlassTide.BattleCtrl2_Main.ActionData>;
using ActionTargetType = GlassTide.CharCtrl2.ActionTargetType;

namespace GlassTide;

// The start of an attack or a special. All its targets and results are fixed here, before any animation.
public partial class BattleCtrl2_Main
{
    /// <summary>The number of targets that one status of a magic would affect.</summary>
    public static int IsActionSkip(CharCtrl2[]? targets, CharCtrl2 exe, MagicData.typeID type, MagicInfo.MagicStatus magic) => type switch
    {
        _ when targets == null => 0,
        MagicData.typeID.attack => targets.Length,
        MagicData.typeID.recover when magic.m_status == CharaInfo.Status.None => 0,
        _ => targets.Count(cc => cc.IsInScope(magic, exe.m_playerSide)),
    };

    /// <summary>Shows and sounds, once each, the specials that enemies are about to use.</summary>
    public static void PlayEnemySpecialEffect(ActionData act, bool isPlay)
    {
        foreach (var one in act.m_exe)
        {
            if (!isPlay || one.m_cc.m_playerSide || one.m_type != ActionData.Type.Special || one.m_isSpecialEffected)
                continue;
            one.m_isSpecialEffected = true;
            BattleCtrl2.ShowEffect(FightEffect.SpecialCall, one.m_cc.Owner, false);
            VOXEMan.Play(FightSound.SpecialCall);
        }
    }

    /// <summary>Lets the page choose a member's targets. An answer that names nobody means that the member has none.</summary>
    public void CallBeforeActionScript(
        ActionData.One one, string go_script, CharCtrl2 script_exe, CharCtrl2[] script_targets, Json? tranceStatus, string magic_id)
    {
        string[] candidates = [.. script_targets.Select(cc => cc.posId)];
        string sighted = SightedBy(one.m_cc.m_playerSide)?.posId ?? "";
        Ctrl.m_adv.SelectActionTarget(
            go_script, script_exe.posId, one.m_magic!.m_assistPosition, candidates, sighted, magic_id, GetBattleDataForJS(), tranceStatus, TakeAnswer);

        void TakeAnswer(Json? answer)
        {
            var chosen = JsonUtil.GetString(answer, "command", "") == "returnTarget" ? Ctrl.GetCharactersByPosIds(answer!["target"]) : [];
            one.m_mainTargets = [.. chosen];
            one.m_scriptTargeted = chosen.Count > 0 ? ActionData.TargetCheck.Selected : ActionData.TargetCheck.NoTarget;
            one.m_advEffectCmd = Ctrl.GetAdvEffectCmd(answer);
            one.m_advDamageCmd = Ctrl.GetAdvDamageCmd(answer);
            one.m_advCharaStatusCmd = Ctrl.GetAdvCharaStatusCmd(answer);
        }
    }

    void StartAttack(ActionNode node)
    {
        var act = node.Value;
        var leader = act.m_exe[0].m_cc;
        if (!act.m_playerSide && !leader.IsDead() && leader.escapeType == CharCtrl2.EscapeType.Immediate && MayLeave(leader))
        {
            leader.Escape(false);
            act.m_state = ActionData.State.Cancel;
            return;
        }
        // A fighter whose card has no such magic has nothing to play.
        if (act.m_exe.Exists(one => !one.m_magic))
        {
            act.m_state = ActionData.State.Done;
            return;
        }
        PlayEnemySpecialEffect(act, !act.m_isDeadAttack);
        if (AskTargetScript(node))
            return;
        if (CalcResults(act) is not { } raidDamage)
        {
            act.m_state = ActionData.State.Done;
            return;
        }

        if (LeavesAfter(act))
            leader.EscapeSign();
        if (act.m_exe.Count > 1)
            m_linkActionNode = node;
        else if (act.m_exe[0].m_type == ActionData.Type.Special)
            m_specialActionNode = node;
        PlayEnemySpecialEffect(act, act.m_isDeadAttack);
        CommitSp(act);
        if (act.m_exe.Exists(MeetsBarrier))
            m_reflectActionNode = node;
        if (m_linkActionNode == node || m_specialActionNode == node || m_reflectActionNode == node || act.m_isDeadAttack || act.m_actionRepeat > 1)
            TakePauseKey(act);
        if (Info.isRaid || Info.isChallenge)
            Ctrl.SetHiscore(raidDamage);
        Execute(act, UpdateActions2(act));
    }

    /// <summary>An enemy's action after which it leaves the field.</summary>
    static bool LeavesAfter(ActionData act) => !act.m_playerSide && act.m_exe[0].m_cc is { escapeType: not CharCtrl2.EscapeType.Immediate } cc
        && LeavesWith(cc, act.m_type) && MayLeave(cc);

    /// <summary>Hands the first special that has a target script and no answer yet to the page. Returns whether there was one.</summary>
    bool AskTargetScript(ActionNode node)
    {
        var act = node.Value;
        act.m_scriptOne = act.m_exe.Find(one =>
            one is { m_type: ActionData.Type.Special, m_scriptTargeted: ActionData.TargetCheck.None, Info.m_targetScript.Length: > 0 });
        if (act.m_scriptOne is not { } asking)
            return false;
        var candidates = asking.m_cc.SelectTarget(asking.m_magic!, TargetSelect(act), TargetTypeOf(act, asking), act.m_exe.Count > 1);
        m_specialActionNode = node;
        act.m_state = ActionData.State.TargetScript;
        CallBeforeActionScript(asking, asking.Info!.m_targetScript, asking.m_cc, candidates, asking.m_tranceJson, asking.m_magic!.m_id);
        return true;
    }

    /// <summary>The later members of a chain may hit a target that has just fallen.</summary>
    static ActionTargetType TargetTypeOf(ActionData act, ActionData.One one)
    {
        if (one.m_magic!.m_status == CharaInfo.Status.Revival)
            return ActionTargetType.DeadOnly;
        return one == act.m_exe[0] ? ActionTargetType.AliveOnly : ActionTargetType.DeadOk;
    }

    /// <summary>
    /// Has every member store its results on its targets. Returns the damage that counts for a raid or a challenge, or null for a dead
    /// attack that would affect nobody.
    /// </summary>
    long? CalcResults(ActionData act)
    {
        var target = TargetSelect(act);
        int nextLink = act.m_exe.Count(one => !one.IsAssistCard) == 1 ? 0 : 1;
        long raidDamage = 0;
        float addedComboRatio = 0;
        bool hasDispelled = false;
        foreach (var one in act.m_exe)
        {
            var cc = one.m_cc;
            var magic = one.m_magic!;
            if (one.m_type != ActionData.Type.Special || one.m_scriptTargeted == ActionData.TargetCheck.None)
                one.m_mainTargets = cc.SelectTarget(magic, AimOf(act, one, target), TargetTypeOf(act, one), act.m_exe.Count > 1);
            one.m_subTargets = SelectSubTargets(act, one);
            if (act.m_isDeadAttack && AffectsNobody(one))
                return null;

            float tranceRatio = one.m_magicTrance ? one.m_trancePercent : 1;
            var damageCommands = one.m_advDamageCmd?.GetSameExeCharaData(cc.posId);
            int link = one.IsAssistCard ? 0 : nextLink++;
            if (cc.passiveType == CharCtrl2.PassiveType.ComboUp)
                addedComboRatio += cc.passive!.rate;
            raidDamage = cc.CalcActionResult(one.m_actionNo, cc, one.m_mainTargets ?? [], magic, link, one.m_comboRatio, addedComboRatio,
                tranceRatio, damageCommands, one.m_isRealTimeDispel, raidDamage, ref hasDispelled);
            act.m_lastAttack |= Ctrl.GetLastAttackChara() == cc.posId;

            // Chosen anew: the main result may have killed or revived somebody.
            one.m_subTargets = SelectSubTargets(act, one);
            if (one.m_subTargets != null)
                cc.CalcSubStatusResult(one.m_actionNo, cc, one.m_subTargets, one.Info!, magic, link, magic.m_personalityAttackRatio,
                    tranceRatio, one.m_isRealTimeDispel, hasDispelled, damageCommands);
        }
        return raidDamage;
    }

    /// <summary>When the AI aims a special at a friend, attacks that come with it go to an opponent.</summary>
    CharCtrl2? AimOf(ActionData act, ActionData.One one, CharCtrl2? target) =>
        one.m_assistIs && m_pvpTarget && target && target.m_playerSide == act.m_playerSide && one.m_magic!.m_scope.AimsAtEnemies() ? m_pvpTarget : target;

    /// <summary>Null for a magic without a secondary status.</summary>
    static CharCtrl2[]? SelectSubTargets(ActionData act, ActionData.One one)
    {
        if (one.Info is not { m_magic_sub_status: { m_status: not CharaInfo.Status.None } sub } info)
            return null;
        var targetType = sub.m_status == CharaInfo.Status.Revival ? ActionTargetType.DeadOnly : ActionTargetType.AliveOnly;
        return one.m_cc.SelectTargetSubStatus(info.m_type, sub.m_scope, null, targetType, IsCombo(act.m_exe));
    }

    static bool AffectsNobody(ActionData.One one) => one.Info is { m_addTimer: 0 } info
        && IsActionSkip(one.m_mainTargets, one.m_cc, info.m_type, info.m_magic_status) == 0
        && IsActionSkip(one.m_subTargets, one.m_cc, info.m_type, info.m_magic_sub_status) == 0;

    static bool MeetsBarrier(ActionData.One one) =>
        (one.m_mainTargets ?? []).Any(cc => RaisesBarrier(cc, cc.FindRecvActionResult(one.m_actionNo)))
        || (one.m_subTargets ?? []).Any(cc => RaisesBarrier(cc, cc.FindRecvSubStatusResult(one.m_actionNo)));

    static bool RaisesBarrier(CharCtrl2 target, CharCtrl2.RecvActionResult? result) => result?.m_antiDamageStatus switch
    {
        null or CharCtrl2.AntiDamageStatus.None => false,
        CharCtrl2.AntiDamageStatus.Counter => !target.IsHelpless(),
        _ => true,
    };
}

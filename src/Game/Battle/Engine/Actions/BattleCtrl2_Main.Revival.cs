using System.Collections;

namespace GlassTide;

// The actions that are no attacks: revivals and transformations at death, the end of a timed transformation, and status ticks.
public partial class BattleCtrl2_Main
{
    /// <summary>Appended to the name of a transformation's effect for its second half.</summary>
    const string TransformEndSuffix = "02";

    public IEnumerator UpdateReraise(ActionData act)
    {
        yield return LongPause;
        var changeList = new Dictionary<CharCtrl2, ChangeSet>();
        foreach (var cc in act.m_exe.Select(one => one.m_cc).Where(static cc => cc.NeedsNewModel()))
        {
            bool transforms = !string.IsNullOrEmpty(cc.reraiseEffect);
            if (transforms && cc.GetEffect01() is { } anchor)
                changeList[cc] = new ChangeSet(cc.reraiseEffect!, VOXEMan.Play(FightSound.TransformStart),
                    BattleCtrl2.ShowEffect(cc.reraiseEffect, anchor, true));
            yield return Ctrl.RebuildOutOfView(cc, nameCheck: transforms);
        }
        foreach (var cc in act.m_exe.Select(one => one.m_cc))
        {
            cc.lockSpNext = false;
            if (cc.IsFallen())
                cc.TryReraise();
            yield return null;
            if (changeList.TryGetValue(cc, out var change))
                EndTransformEffect(cc, change);
            cc.lockSpNext = true;
            cc.morphNow = false;
        }
        if (changeList.Count > 0)
            Ctrl.ResetTokusei();
        UnlockEnemySpNext();
        yield return null;
        act.m_state = ActionData.State.Done;
    }

    public IEnumerator UpdateParadeEnd(ActionData act)
    {
        foreach (var one in act.m_exe)
            yield return one.m_cc.DoMetamor(false, true);
        act.m_state = ActionData.State.Done;
    }

    /// <summary>A tick waits until its fighter has shown all earlier results, or the HP bar would jump back and forth.</summary>
    public IEnumerator UpdateVitalStatus(ActionData act)
    {
        foreach (var one in act.m_exe)
        {
            one.m_cc.ResetVitalStatusInterval();
            while (one.m_cc.FindLessRecvActionNo(one.m_actionNo))
                yield return null;
            one.m_cc.ReqVitalStatusReaction(one.m_actionNo);
        }
        yield return null;
        act.m_state = ActionData.State.Done;
    }

    /// <summary>Gives the fallen among the targets of a reviving magic their models back.</summary>
    public IEnumerator ResetModelByRevival(CharCtrl2[]? targets)
    {
        foreach (var cc in (targets ?? []).Where(static cc => cc.NeedsNewModel()))
        {
            yield return Ctrl.RebuildModel(cc, nameCheck: false);
            yield return null;
        }
    }

    /// <summary>Makes a fallen enemy the one that it turns into, with one revival at full HP. If the tables lack that one, it just dies.</summary>
    public void DeadTransform(CharCtrl2 cc)
    {
        if (cc.param is not { info: { } before } param)
            return;
        if (ParamWatcher.CulcCharaParam(before.m_change_enemy_id, param.m_lv, "") is not { } after)
        {
            before.m_change_enemy_id = null;
            cc.m_die = false;
            cc.DieIfNotDown("");
            return;
        }
        LockEnemySpNext();
        cc.morphNow = true;
        ClearAllEffects(cc);
        ParamWatcher.GetModelNameFromPersonalID(param.m_cardId, out string? model, out _, out string? talkAnimator, out string? blendShape, out _);
        cc.SetReraiseStatus(1, 1, 0, CharCtrl2.ReraiseType.DeadTF, 0, before.m_change_effect, model + talkAnimator + blendShape, true);
        cc.morphStatus++;
        cc.cid = before.m_change_enemy_id!;
        param.m_cardId = before.m_change_persona_id ?? "";
        param.SetMainPersonality(param.m_cardId, param.m_cardId, param.subCardId, param.m_cardMaxLv);
        param.SetInfo(after, false);
    }

    public IEnumerator BreakRaidGaugeCor()
    {
        yield return LongPause;
        Ctrl.BreakRaidHPGauge();
        yield return null;
    }

    static void EndTransformEffect(CharCtrl2 cc, ChangeSet change)
    {
        BattleCtrl2.HideEffect(change.obj);
        if (!string.IsNullOrEmpty(change.se))
            VOXEMan.Stop(change.se, 1);
        if (cc.GetEffect01() is not { } anchor)
            return;
        BattleCtrl2.ShowEffect(change.name + TransformEndSuffix, anchor, true);
        VOXEMan.Play(FightSound.TransformEnd);
    }

    static void ClearAllEffects(CharCtrl2 cc)
    {
        cc.ResetAppliedTokusei();
        cc.RemoveAppliedSkill();
        cc.RemoveAppliedSkillForSpecial();
        cc.ResetAntiDamageStatus(true);
        cc.ResetNoSpStatus(true);
        cc.ResetVitalStatus(true);
        cc.ResetReraiseStatus(true);
        cc.SetParadeStatus(false, 0);
        cc.ResetAntiStatus(cc.antiStatus, true);
        cc.ResetMentalStatus(true);
        cc.ResetStatus(true);
    }
}

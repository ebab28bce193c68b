using System.Collections;

namespace GlassTide;

// Carries out the page's answer to "which skills fire before this wave": one use after the other, each with its commands.
public partial class BattleCtrl2
{
    const float SkillInterval = 0.8f, SkillPoseSeconds = 0.6f, BeforeSkillsSeconds = 0.15f, BeforeRevivalSeconds = 1;

    /// <summary>The page can choose the targets of this many parameters of a skill.</summary>
    const int ScriptTargetedParams = 2;

    public sealed class SkillResult
    {
        /// <summary>The fighter whose skill was applied; null when the use named nobody or no skill.</summary>
        public CharCtrl2? m_exe;
    }

    public IEnumerator AdvSkill_SingleApplyCor(Json answer, AdvEffectCmdParam? effectCmd, AdvDamageCmdParam? damageCmd, AdvCharaStatusCmdParam? charaStatusCmd)
    {
        // An error in a nested coroutine ends only that one, so the wave's intro always gets its flag.
        yield return AdvSkill_ApplyImpl(answer, effectCmd, damageCmd, charaStatusCmd, null);
        m_advSkill = true;
    }

    public IEnumerator AdvSkill_MultiApplyCor(
        Json answer, AdvEffectCmdParam? effectCmd, AdvDamageCmdParam? damageCmd, AdvCharaStatusCmdParam? charaStatusCmd, float intervalSec)
    {
        if (answer.GetArray("skillArray") is { } uses)
        {
            yield return Wait.Seconds(BeforeSkillsSeconds);
            for (int i = 0; i < uses.Count; i++)
            {
                var result = new SkillResult();
                yield return AdvSkill_ApplyImpl(uses[i], effectCmd, damageCmd, charaStatusCmd, result);
                if (result.m_exe && i < uses.Count - 1)
                    yield return Wait.Seconds(intervalSec + SkillPoseSeconds);
            }
        }
        m_advSkill = true;
    }

    public IEnumerator AdvSkill_ApplyImpl(
        Json use, AdvEffectCmdParam? effectCmd, AdvDamageCmdParam? damageCmd, AdvCharaStatusCmdParam? charaStatusCmd, SkillResult? result)
    {
        if (FighterAt(use, "pos") is not { } user || SkillInfo.Find(JsonUtil.GetString(use, "sid", "")) is not { } skill)
            yield break;
        foreach (var (i, param) in (skill.m_param ?? []).Take(ScriptTargetedParams).Index())
            param.m_targetsFromScript = use.GetArray($"target{i + 1}")?.Items.Select(id => id.Text).Where(id => id != "").ToArray();
        yield return AdvSkill_ApplyImpl(user, skill, JsonUtil.GetString(use, "position", ""), effectCmd, damageCmd, charaStatusCmd, result);
    }

    public IEnumerator AdvSkill_ApplyImpl(CharCtrl2 exe, SkillInfo? skill, string card_pos,
        AdvEffectCmdParam? effectCmd, AdvDamageCmdParam? damageCmd, AdvCharaStatusCmdParam? charaStatusCmd, SkillResult? result)
    {
        if (!exe || skill == null)
            m_skillCharas.Add("");
        if (!exe)
            yield break;
        if (skill != null)
        {
            if (!Info.isPVP && !exe.IsDead())
                StartTask(CharaSkillAnimCor(exe, SkillPoseSeconds));
            yield return _ApplySkill(skill, card_pos, exe, GetPlayers(exe.m_playerSide), GetPlayers(!exe.m_playerSide));
            if (exe.m_playerSide)
                m_skillCharas.Add(exe.m_guest == CharCtrl2.GuestType.None ? exe.m_cid : BoosterDeck.SUPPORT_KEY);
        }
        effectCmd?.GetSameExeCharaData(exe.posId).ForEach(one => DoAdvEffectCmdOne(one, 1));
        damageCmd?.GetSameExeCharaData(exe.posId).ForEach(one => DoAdvDamageCmdOne(one, 1));
        charaStatusCmd?.GetSameExeCharaData(exe.posId).ForEach(DoAdvCharaStatusCmdOne);
        yield return ReviveSkillVictims();
        if (result != null && skill != null)
            result.m_exe = exe;
    }

    public IEnumerator CharaSkillAnimCor(CharCtrl2 cc, float waitSec)
    {
        cc.StartActionAnim();
        yield return Wait.Seconds(waitSec);
        if (cc)
            cc.EndActionAnim();
    }

    /// <summary>The action queue is not running yet, so those whom a skill has killed use their revivals here.</summary>
    IEnumerator ReviveSkillVictims()
    {
        var victims = Fighters.Where(cc => cc.reraiseStatus > 0 && cc.IsPerfectDead() && !cc.IsEscape()).ToList();
        if (victims.Count == 0)
            yield break;
        yield return Wait.Seconds(BeforeRevivalSeconds);
        foreach (var cc in victims.Where(static cc => cc.NeedsNewModel()))
            yield return RebuildOutOfView(cc, nameCheck: false);
        foreach (var cc in victims)
            cc.TryReraise();
    }
}

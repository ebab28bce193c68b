using System.Collections;

namespace GlassTide;

// Plays an attack or a special: presentations, animations and hits. The results are stored already; this decides when each is shown.
public partial class BattleCtrl2_Main
{
    /// <summary>Seconds before a special's presentation: alone, at the end of a chain, and on top of either without a cut-in.</summary>
    const float SoloSpecialDelay = 0.5f, ComboSpecialDelay = 1 / 6f, PageSpecialDelay = 0.5f;

    /// <summary>The camera moves when the presentation covers the field.</summary>
    const float ZoomDelay = 0.5f;

    /// <summary>A member's end is tested before its hits, so a longer step could skip the last hit.</summary>
    const float LongestStep = 0.05f;

    const string FlipSuffix = " flip";

    /// <summary>The page shows these as they were before the action's results changed them.</summary>
    static readonly string[] KeptKeys = ["stop_state", "sleep_state"];

    /// <summary>False while a cut-in or the page's scene of a special plays; no attack goes on meanwhile.</summary>
    bool m_seqEnd = true;

    public bool m_specialActionPlaying => !m_seqEnd;

    /// <summary>The working state of one execution of an action.</summary>
    sealed class ActionRun(ActionData act)
    {
        public readonly ActionData Act = act;
        public readonly List<ActionUpdateParam2> Members = [];

        /// <summary>The targets that send something back, that absorb, that are immune, and that a status has killed.</summary>
        public readonly List<ReflectActionParam> Reflectors = [];

        public readonly List<CharCtrl2> Absorbers = [], Immune = [], KilledByStatus = [];

        /// <summary>Targets that an earlier result of the action dispels: an immunity from a magic no longer helps them.</summary>
        public readonly HashSet<CharCtrl2> Dispelled = [];

        /// <summary>Presentations are mirrored.</summary>
        public bool IsFlipped;

        public bool IsZoomedIn;
        public Json? KeptData;
    }

    public IEnumerator UpdateActions2(ActionData act)
    {
        var run = PrepareRun(act);
        try
        {
            yield return PlayMembers(run);
            yield return PlayAftermath(run);
        }
        finally
        {
            ZoomOut(run);
        }
        act.m_state = ActionData.State.Done;
    }

    ActionRun PrepareRun(ActionData act)
    {
        bool isSpecial = act.m_type == ActionData.Type.Special;
        var run = new ActionRun(act)
        {
            IsFlipped = (Info.isPVP && !act.m_playerSide) || (isSpecial && act.m_exe[0].m_cc.GetFlipFlag),
            KeptData = isSpecial ? GetKeepDataForJS() : null,
        };
        foreach (var one in act.m_exe)
        {
            FindReactions(run, one);
            run.Members.Add(PrepareMember(run, one));
        }
        run.Members[0].m_enabled = true;
        return run;
    }

    static ActionUpdateParam2 PrepareMember(ActionRun run, ActionData.One one)
    {
        var members = run.Act.m_exe;
        var magic = one.m_magic!;
        if (magic.m_damageFrame.Length == 0)
            magic.m_damageFrame = [0];
        bool isCombo = members.Exists(other => other.m_cc != members[0].m_cc);
        var member = new ActionUpdateParam2
        {
            m_type = one.m_type,
            m_actionNo = one.m_actionNo,
            m_exe = one.m_cc,
            m_magic = magic,
            m_damageFlag = new bool[magic.m_damageFrame.Length],
            m_totalSec = magic.m_damageFrameTotal / MagicData.FrameRate,
            m_linkSec = magic.m_damageFrameNextLink / MagicData.FrameRate,
            m_subEffectSec = magic.m_damageSubEffectFrame / MagicData.FrameRate,
            m_linkCount = members.Count == 1 ? 0 : run.Members.Count + 1,
            m_isCombo = isCombo,
            m_chain = isCombo && !one.IsAssistCard,
            m_assistIs = one.m_assistIs,
            m_assistNo = one.m_assistNo,
            m_mainTargets = one.m_mainTargets ?? [],
            m_subTargets = one.m_subTargets ?? [],
            m_magicTrance = one.m_magicTrance,
            m_tranceJson = one.m_tranceJson,
            m_trancePercent = one.m_trancePercent,
            m_advEffectCmd = one.m_advEffectCmd,
            m_advDamageCmd = one.m_advDamageCmd,
            m_advCharaStatusCmd = one.m_advCharaStatusCmd,
        };
        if (one.m_type == ActionData.Type.Special)
            PrepareSpecial(run, member, one.m_partnerPosId);
        return member;
    }

    static void PrepareSpecial(ActionRun run, ActionUpdateParam2 member, string? partnerPosId)
    {
        var magic = member.m_magic;
        member.m_seqParam = new ADVBattle.CutInPlayList();
        member.m_seqParam.posIdLst.Add(member.m_exe.posId + (run.IsFlipped ? FlipSuffix : ""));
        if (partnerPosId != null)
        {
            member.m_isSynchro = true;
            member.m_seqParam.posIdLst.Add(partnerPosId);
        }
        // A trance that found nothing to copy fizzles without a presentation.
        if (magic.m_status == CharaInfo.Status.Trance)
            return;
        member.m_exe.m_cntSpecial++;
        member.m_specialPlay = magic.IsSpecial || magic.IsSynchro;
        member.m_specialDelay = run.Act.m_exe.Count > 1 ? ComboSpecialDelay : SoloSpecialDelay;
        if (!magic.IsSeqExist() && !member.m_isSynchro)
            member.m_specialDelay += PageSpecialDelay;
    }

    /// <summary>Each member starts when the one before has reached its link frame, so the animations of a chain overlap.</summary>
    IEnumerator PlayMembers(ActionRun run)
    {
        var members = run.Members;
        while (members.Exists(static member => !member.m_end))
        {
            while (!m_seqEnd)
                yield return null;
            float step = MathF.Min(Clock.Delta, LongestStep * Clock.Scale);
            for (int i = 0; i < members.Count; i++)
            {
                var member = members[i];
                if (!member.m_enabled || member.m_end)
                    continue;
                if (member.m_specialPlay)
                {
                    member.m_specialDelay -= step;
                    if (member.m_specialDelay <= 0)
                        yield return PresentSpecial(run, member);
                    continue;
                }
                if (member.m_sec < 0)
                    yield return StartMember(member);
                else
                    member.m_sec += step;
                if (StepMember(member, i + 1 < members.Count ? members[i + 1] : null))
                    yield return PlayHit(run, member);
            }
            yield return null;
        }
    }

    IEnumerator PresentSpecial(ActionRun run, ActionUpdateParam2 member)
    {
        var shown = member.m_magicTrance ? member.m_magicTrance : member.m_magic;
        if (!run.Act.IsRepetition)
            StartPresentation(run, member, shown);
        member.m_seqParam = null;
        member.m_specialPlay = false;
        // What is sent back has to be seen on the whole field.
        if (run.Reflectors.Count > 0)
            yield break;
        if (!Ctrl.b_skipSPMagic)
            yield return Wait.Seconds(ZoomDelay);
        if (run.Act.m_actionRepeat != 0 || shown.IsAssist || !IsCameraZoom(member.Info))
            yield break;
        if (_CameraZoomIn(member))
            run.IsZoomedIn = true;
        else
            ZoomOut(run);
    }

    void StartPresentation(ActionRun run, ActionUpdateParam2 member, MagicData shown)
    {
        m_seqEnd = false;
        if (shown.IsSeqExist() || member.m_isSynchro)
        {
            Ctrl.m_adv.PlayCutIn(member.m_seqParam!, !Info.isTutorial, member.m_isSynchro, EndPresentation);
            return;
        }
        var status = GetBattleDataForJS();
        SwitchBattleDataForJS(status, run.KeptData!, KeptKeys);
        Ctrl.m_adv.StartSPMagic(member.m_exe.posId, member.m_assistIs, shown.m_assistPosition, member.m_assistNo, shown.m_id,
            status, member.m_tranceJson, _ => EndPresentation(), run.IsFlipped);
    }

    void EndPresentation() => m_seqEnd = true;

    IEnumerator StartMember(ActionUpdateParam2 member)
    {
        _DamageStart(member);
        if (member.Info is not { } info)
            yield break;
        if (info.m_metamorId != "")
            yield return member.m_exe.DoMetamor(true, false);
        if (Info.IsTimerMode() && info.m_addTimer != 0)
            Ctrl.AddTimer(info.m_addTimer);
    }

    /// <summary>Does what is due at the member's time. Returns whether it hits; frames reached together are one hit.</summary>
    static bool StepMember(ActionUpdateParam2 member, ActionUpdateParam2? next)
    {
        if (member.m_subEffectSec >= 0 && member.m_sec >= member.m_subEffectSec)
        {
            _DamageEffectOnChara(member);
            member.m_subEffectSec = -1;
        }
        if (next != null && member.m_sec >= MathF.Min(member.m_linkSec, member.m_totalSec))
            next.m_enabled = true;
        if (member.m_sec >= member.m_totalSec)
        {
            member.m_end = true;
            member.m_exe.CBAttackEnd();
            return false;
        }
        if (!member.m_magic)
            return false;

        bool hits = false;
        int[] frames = member.m_magic.m_damageFrame;
        for (int i = 0; i < frames.Length; i++)
        {
            if (member.m_damageFlag[i] || member.m_sec < frames[i] / MagicData.FrameRate)
                continue;
            member.m_damageFlag[i] = true;
            hits = true;
        }
        return hits;
    }

    IEnumerator PlayHit(ActionRun run, ActionUpdateParam2 member)
    {
        if (member.Info?.m_magic_status.m_status == CharaInfo.Status.Revival)
            yield return ResetModelByRevival(member.m_mainTargets);
        if (member.Info?.m_magic_sub_status.m_status == CharaInfo.Status.Revival)
            yield return ResetModelByRevival(member.m_subTargets);

        var changed = BattleCtrl2.AdvEffectCmdResult.None;
        var whom = new List<CharCtrl2>();
        ShowResults(member, cc =>
        {
            whom.Add(cc);
            changed |= cc.m_playerSide ? BattleCtrl2.AdvEffectCmdResult.Player : BattleCtrl2.AdvEffectCmdResult.Enemy;
            if (cc.diedByStatus && !run.KilledByStatus.Contains(cc))
                run.KilledByStatus.Add(cc);
        });
        foreach (var command in member.m_advEffectCmd?.GetSameExeCharaData(member.m_exe.posId) ?? [])
            changed |= Ctrl.DoAdvEffectCmdOne(command, member.m_trancePercent);
        foreach (var command in member.m_advCharaStatusCmd?.GetSameExeCharaData(member.m_exe.posId) ?? [])
            Ctrl.DoAdvCharaStatusCmdOne(command);

        if (changed.HasFlag(BattleCtrl2.AdvEffectCmdResult.Player))
            Hud.StatusChangeOn(true, [.. whom]);
        if (changed.HasFlag(BattleCtrl2.AdvEffectCmdResult.Enemy))
            Hud.StatusChangeOn(false, [.. whom]);
        if (member.m_magic is { m_type: MagicData.typeID.attack, m_rank: >= MagicData.rankID.B })
            Ctrl.ShakeCamera();
    }

    /// <summary>The order matters: a reaction may drop the stored result that the drain is read from.</summary>
    static void ShowResults(ActionUpdateParam2 member, Action<CharCtrl2> statusChanged)
    {
        var exe = member.m_exe;
        long? drained = null;
        foreach (var target in member.m_mainTargets)
        {
            if (exe.CheckDrainRecovery(target, member.m_actionNo) is >= 0 and var drain)
                drained = (drained ?? 0) + drain;
            WakeByHit(target, member.m_actionNo);
            target.reaction(member.m_magic, member.m_actionNo, member.m_chain, statusChanged);
        }
        if (drained is { } sum)
            exe.DrainRecovery(int.CreateSaturating(sum), exe.hp, member.m_totalSec - member.m_sec);
        foreach (var target in member.m_subTargets)
            target.reactionSubStatus(member.m_actionNo, member.m_chain, statusChanged);
    }

    /// <summary>An attack that gets through wakes a sleeper, and cannot put it back to sleep.</summary>
    static void WakeByHit(CharCtrl2 target, int actionNo)
    {
        if (target is not { status: CharaInfo.Status.Sleep, antiDamageZeroStatus: CharaInfo.Status.None }
            || target.FindRecvActionResult(actionNo) is not { m_magicType: MagicData.typeID.attack } result
            || result.m_evasioned != CharCtrl2.RecvActionResult.EvasionType.None)
            return;
        if (result.m_status == CharaInfo.Status.Sleep)
            result.m_status = CharaInfo.Status.Awake;
        target.SetStatus(CharaInfo.Status.Awake, 0, 0, 0, 0, "");
    }
}

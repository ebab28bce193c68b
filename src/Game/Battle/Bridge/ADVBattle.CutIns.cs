using System.Collections;

namespace GlassTide;

// Cut-ins: they are announced to the page, played, and then cleared away behind the cover while their actors return to rest.
public partial class ADVBattle
{
    const int MostCutIns = 3;

    /// <summary>Where actors stand during their cut-ins: an active node that the battle's camera does not see.</summary>
    [Required] public SceneObject cutInPos = null!;

    [NotAuthored] public CutInPhase ph;

    Action? cbAct;
    CutInPlayList? cutinPLst;
    bool isSynchro;

    public enum CutInPhase { Idle = 0, Announced = 9, Start = 10, Playing = 11, Covering = 12, Resetting = 13, Uncovering = 14 }

    /// <summary>The cut-ins of one special.</summary>
    public class CutInPlayList
    {
        /// <summary>Position ids, each followed by " flip" if its cut-in is mirrored. Only the first three count.</summary>
        public List<string> posIdLst = [];
    }

    /// <param name="callBeforeScript">Sends "battle_before_cutin" first, and starts at the page's answer.</param>
    /// <param name="synchro">The first entry leads a joint special, the others are its partners.</param>
    /// <param name="act">Runs when the battle is on the screen again; at once if the player has specials skipped.</param>
    public void PlayCutIn(CutInPlayList? lst, bool callBeforeScript, bool synchro, Action? act)
    {
        if (b_skipSPMagic)
        {
            act?.Invoke();
            return;
        }
        cbAct = act;
        cutinPLst = lst;
        isSynchro = synchro;
        ph = callBeforeScript ? CutInPhase.Announced : CutInPhase.Start;
        if (!callBeforeScript)
            return;
        endAct = _ =>
        {
            // The completion stays set, and a second answer must not start the cut-ins again.
            if (ph == CutInPhase.Announced)
                ph = CutInPhase.Start;
        };
        ADVCore.JsCall(new Json { ["com"] = "battle_before_cutin", ["posid"] = TextArray(CutIns().Select(cutIn => cutIn.PosId)) });
    }

    void UpdateCutIns()
    {
        switch (ph)
        {
            case CutInPhase.Start:
                ph = CutInPhase.Playing;
                StartCutIns();
                UncoverAtOnce();
                break;
            case CutInPhase.Playing when !CASeqMan.IsExec():
                ph = CutInPhase.Covering;
                StartTask(CorCapture(true));
                break;
            case CutInPhase.Playing:
                ShowBattle(!CASeqMan.isCamActive);
                break;
            case CutInPhase.Covering when isCovered:
                ph = CutInPhase.Resetting;
                CASeqMan.ResetEye();
                break;
            case CutInPhase.Resetting when CASeqMan.IsResetEye():
                ph = CutInPhase.Uncovering;
                DropCamera();
                foreach (var model in SeatCast())
                    model.Send("InitAnimKicker_EndExec");
                CASeqMan.DestSeq();
                BeginUncovering(UncoverTime);
                break;
            case CutInPhase.Uncovering when fadestate == FadeState.Shown:
                FinishCutIns();
                break;
        }
    }

    IEnumerable<(int Index, string PosId, bool IsMirrored)> CutIns()
    {
        foreach (var (i, entry) in (cutinPLst?.posIdLst ?? []).Take(MostCutIns).Index())
            if (!string.IsNullOrEmpty(entry) && entry.Split(' ', StringSplitOptions.TrimEntries) is [var posId, .. var rest])
                yield return (i, posId, rest is ["flip", ..]);
    }

    void StartCutIns()
    {
        string leader = "";
        foreach (var (i, posId, isMirrored) in CutIns())
        {
            if (i == 0)
                leader = posId;
            var sequence = !BattleCtrl2.s_inst ? null
                : !isSynchro ? BattleCtrl2.GetSpecialMagicSeq(posId)
                : i == 0 ? BattleCtrl2.GetSynchroMagicSeq(posId)
                : BattleCtrl2.GetPartnerMagicSeq(leader);
            if (!sequence || Staged(posId) is not { } model)
                continue;
            BringToCutIn(model);
            // Switched off and on, a model starts its animations anew.
            model.Active = false;
            model.Active = true;
            model.Send("InitAnimKicker_StartExec");
            ApplyTint(posId, model);
            CASeqMan.StartAction2(sequence, model, isMirrored, isSynchro);
        }
        cutinPLst?.posIdLst.Clear();
        cutinPLst = null;
    }

    void FinishCutIns()
    {
        ph = CutInPhase.Idle;
        DropCover();
        // Taken before it runs: it may start the next cut-in.
        var act = cbAct;
        cbAct = null;
        act?.Invoke();
    }

    bool CmdFunc_PlaySpMove()
    {
        if (Args.Text("posid") is not { } posId || !BattleCtrl2.s_inst
            || BattleCtrl2.GetSpecialMagicSeq(posId) is not { } sequence || Staged(posId) is not { } model)
            return true;
        BringToCutIn(model);
        CASeqMan.StartAction2(sequence, model, flip: false, synchro: false);
        return WaitFor(WatchCutIn());
    }

    IEnumerator WatchCutIn()
    {
        do
        {
            ShowBattle(!CASeqMan.isCamActive);
            yield return null;
        }
        while (CASeqMan.IsExec());
        CASeqMan.DestSeq();
        ShowBattle(true);
    }

    /// <summary>Who waits below <see cref="charInstPos"/> is switched off; who was placed by the page stays there.</summary>
    void BringToCutIn(SceneObject model)
    {
        if (model.Parent is { } holder && holder.Parent == charInstPos)
            holder.SetParent(cutInPos, keepPose: false);
    }
}

using System.Numerics;

namespace GlassTide;

// What fighters, the HUD and the tutorial ask of the fight: pause keys, SP, the clock, effects and the camera.
public partial class BattleCtrl2
{
    /// <summary>Held while the pause dialog is open.</summary>
    public const string PauseDialogKey = "PauseButtonInpl";

    /// <summary>Takes or releases a pause key. A key is held at most once.</summary>
    public static void SetPauseKey(bool flg, string key)
    {
        if (!s_inst)
            return;
        if (!flg)
            s_inst.m_pauseKeys.Remove(key);
        else if (!s_inst.m_pauseKeys.Contains(key))
            s_inst.m_pauseKeys.Add(key);
    }

    /// <summary>Gauges, status clocks, the timer and the AI stand still; running actions go on.</summary>
    public static bool IsPause() => s_inst && s_inst.m_pauseKeys.Count > 0;

    public bool FindPauseKey(string? key) => !string.IsNullOrEmpty(key) && m_pauseKeys.Contains(key);

    public void SendPauseButtonClicked()
    {
        if (IsAtRelayPoint)
            RelayPauseOpen();
        else
            m_battleMain.SendPauseButtonClicked();
    }

    /// <summary>Opens the pause dialog, unless the battle is paused for any reason.</summary>
    public void PauseButtonInpl(bool byAndroidBackKey)
    {
        if (IsPause())
            return;
        m_battleMain._SetPause(true, PauseDialogKey);
        Hud.StartPauseDialog(byAndroidBackKey);
    }

    /// <summary>A challenge quest's clock is its score, so nothing changes it.</summary>
    public void AddTimer(float add)
    {
        if (Info.isChallenge)
            return;
        m_battleMain.AddTimer(add);
        Hud.AddTimerTelop(add);
    }

    public virtual void SetTouchResult(BtlTouchCtrl.TouchInfo? info) => m_battleMain.SetTouchResult(info);

    public bool IsStandbyActionContainRepeat() => m_battleMain.StandbyActionContainRepeat();

    public void UpdateTarget(CharCtrl2 cc) => m_battleMain.UpdateTarget(cc);

    public int GetSpGaugeCount(bool playerSide) => m_battleMain.GetSpGaugeCount(playerSide);

    public float GetSpGaugeCountF(bool playerSide) => m_battleMain.GetSpGaugeCountF(playerSide);

    public int GetAssistSpGaugeCount(bool playerSide) => m_battleMain.GetAssistSpGaugeCount(playerSide);

    public float GetAssistSpGaugeCountF(bool playerSide) => m_battleMain.GetAssistSpGaugeCountF(playerSide);

    public int GetSpGaugeOne() => m_battleMain.GetSpGaugeOne();

    public int GetSpGaugeMax() => m_battleMain.GetSpGaugeMax();

    public int GetSpGaugeCountMax() => m_battleMain.GetSpGaugeCountMax();

    public BattleCtrl2_Main.SpHistory? GetSpHistory(bool playerSide) => m_battleMain.GetSpHistory(playerSide);

    public void AddSpGauge(bool playerSide, float sp_rate, bool itemMove, Vector3 itemMoveStartPos) =>
        m_battleMain.AddSpGauge(playerSide, sp_rate, itemMove, itemMoveStartPos);

    public void SetSpGaugeForTutorial(float percent) => m_battleMain.SetSpGaugeForTutorial(percent);

    public void InitLastActionDataForTutorial() => m_battleMain.m_lastActionForTutorial = new();

    public BattleCtrl2_Main.LastActionDataForTutorial? GetLastActionDataForTutorial() => m_battleMain.m_lastActionForTutorial;

    public void DestroyLastActionDataForTutorial() => m_battleMain.m_lastActionForTutorial = null;

    public void SetWaitTouchAnyone(string? actionType) => m_battleMain.m_waitTouchAnyoneForTutorial = CharCtrl2.GetActionTypeByStr(actionType);

    public CharCtrl2.ActionType GetWaitTouchAnyone() => m_battleMain.m_waitTouchAnyoneForTutorial;

    /// <summary>"tap" and "flick" allow only that gesture, any other word both.</summary>
    public void SetCharaTouchMode(string? mode)
    {
        m_touchCtrl.IgnoreTap(mode == "flick");
        m_touchCtrl.IgnoreSwipe(mode == "tap");
    }

    /// <summary>Brings the overlays of the living in, or takes all out.</summary>
    public void _ShowCharaUI(bool show, bool direct = false)
    {
        foreach (var cc in Fighters)
        {
            if (!cc.m_ui)
                continue;
            if (!show)
                cc.m_ui.Out();
            else if (!cc.IsDead())
                cc.m_ui.In();
        }
    }

    /// <summary>Plays an effect of the battle's own set or else of the page's; null for a name that neither has.</summary>
    public static SceneObject? ShowEffect(string? effectName, SceneObject? linker, bool nolink)
    {
        if (ParticleEffectOn(effectName, linker, nolink) is { } effect)
            return effect;
        return ADVBattle.s_inst && ADVBattle.s_inst.particleSet ? ADVBattle.s_inst.particleSet.EffectOn(effectName, linker, nolink) : null;
    }

    public static SceneObject? ParticleEffectOn(string? effectName, SceneObject? linker, bool nolink) =>
        s_inst && s_inst.m_particleSet ? s_inst.m_particleSet.EffectOn(effectName, linker, nolink) : null;

    public static void HideEffect(SceneObject? obj)
    {
        if (obj)
            obj.Destroy();
    }

    public void CameraZoomIn(Vector3 target, bool direct)
    {
        if (!m_btlCamScr)
            return;
        if (direct)
        {
            m_btlCamScr.ZoomInDirect(target);
            _ApplyCamera();
        }
        else
            m_btlCamScr.ZoomIn(target);
    }

    public void CameraZoomOut()
    {
        if (m_btlCamScr)
            m_btlCamScr.ZoomOut();
    }

    public void ShakeCamera()
    {
        if (m_mainCam && m_mainCam.Get<CameraShake2>() is { } shake)
            shake.DoShake();
    }

    public static CASequence? GetSpecialMagicSeq(string? posId) => s_inst?.GetCharacterByPosId(posId)?.GetSpecialMagicSeq();

    public static CASequence? GetSynchroMagicSeq(string? posId) => s_inst?.GetCharacterByPosId(posId)?.GetSynchroMagicSeq();

    public static CASequence? GetPartnerMagicSeq(string? posId) => s_inst?.GetCharacterByPosId(posId)?.GetPartnerMagicSeq();
}

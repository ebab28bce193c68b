using System.Numerics;

namespace GlassTide;

// The SP gauges, in points. Only a duel's opponent pays for specials and has gauges on the HUD.
public partial class BattleCtrl2_Main
{
    /// <summary>Points of one bar, and of a full gauge.</summary>
    public readonly int m_spone = 100, m_spmax = 300;

    [NotAuthored] public float m_playerSp, m_enemySp, m_playerAssistSp, m_enemyAssistSp;
    public SpHistory? m_spHistoryP, m_spHistoryE;

    readonly SpGaugeStatus m_playerSpStatus = new(true), m_enemySpStatus = new(false);

    public static float AddSp(float now, float add, float max) => Math.Clamp(now + add, 0, max);

    public int GetSpGaugeCount(bool playerSide) => (int)GetSpGaugeCountF(playerSide);

    public float GetSpGaugeCountF(bool playerSide) => Sp(playerSide) / m_spone;

    public int GetAssistSpGaugeCount(bool playerSide) => (int)GetAssistSpGaugeCountF(playerSide);

    public float GetAssistSpGaugeCountF(bool playerSide) => AssistSp(playerSide) / m_spone;

    public int GetSpGaugeOne() => m_spone;

    public int GetSpGaugeMax() => m_spmax;

    public int GetSpGaugeCountMax() => m_spmax / m_spone;

    public SpHistory? GetSpHistory(bool playerSide) => playerSide ? m_spHistoryP : m_spHistoryE;

    /// <summary>Adds a fraction of a bar. With <paramref name="itemMove"/> the HUD shows it when a flying item has arrived.</summary>
    public void AddSpGauge(bool playerSide, float sp_rate, bool itemMove, Vector3 itemMoveStartPos)
    {
        ChangeSp(playerSide, BattleMath.SpPoints(m_spone, sp_rate));
        if (!PaysSp(playerSide))
            return;
        if (itemMove)
            Hud.ItemDrop(DropItem.Type.Sp, itemMoveStartPos, (int)Sp(playerSide), Hud.GetNewSpIndex(), playerSide ? 0 : 1);
        else
            ShowSp(playerSide);
    }

    /// <summary>Gives back the points of a special that never started.</summary>
    public void SpGaugeCancel(bool playerSide, int addsp)
    {
        ChangeSp(playerSide, addsp);
        ShowSp(playerSide);
    }

    /// <summary><paramref name="percent"/> counts bars.</summary>
    public void SetSpGaugeForTutorial(float percent)
    {
        m_playerSp = AddSp(0, m_spone * percent, m_spmax);
        ShowSp(true);
    }

    /// <summary>Starts a regeneration or, with a negative <paramref name="add"/>, a drain of that many percent of a bar per tick.</summary>
    public void SetSpGaugeStatus(bool playerSide, float add, float keepTime, float interval, int keep_wave)
    {
        var status = SpStatus(playerSide);
        status.m_add = add;
        status.m_keepTime = keepTime;
        status.m_keepWave = keep_wave;
        status.m_interval = interval > 0 ? interval : BattleCtrlParam2.GetStatusInterval();
        status.m_intervalCount = status.m_interval;
        Hud.SetSpRegene(playerSide, Math.Sign(add));
    }

    public void ResetSpGaugeStatus(bool playerSide, bool forceReset)
    {
        if (forceReset || SpStatus(playerSide).m_keepWave == 0)
            SetSpGaugeStatus(playerSide, 0, 0, 0, 0);
    }

    public void EmptyAssistSpGauge(bool playerSide)
    {
        AssistSp(playerSide) = 0;
        if (!PaysSp(playerSide))
            return;
        EmptyAssistMarks(playerSide);
        Hud.EmptyAssistSpGauge(playerSide, 0, m_spmax, Hud.GetNewAssistSpIndex());
    }

    public void FullAssistSpGauge(bool playerSide)
    {
        AssistSp(playerSide) = m_spmax;
        if (!PaysSp(playerSide))
            return;
        foreach (var cc in Ctrl.GetPlayers(playerSide))
            if (cc.m_ui)
                cc.m_ui.FullAssistGauge();
        Hud.FullAssistSpGauge(playerSide, m_spmax, m_spmax, Hud.GetNewAssistSpIndex());
    }

    /// <summary>Whether a pooled magic has to be kept because a trance may still copy it.</summary>
    public bool CheckSpHistoryMagicDataIsMatch(MagicData? magic) => magic && (IsCopyable(m_spHistoryP, magic) || IsCopyable(m_spHistoryE, magic));

    /// <summary>While locked, no enemy withdraws the special that it has announced.</summary>
    public void LockEnemySpNext() => Array.ForEach(Ctrl.m_enemy, cc => cc.lockSpNext = true);

    public void UnlockEnemySpNext() => Array.ForEach(Ctrl.m_enemy, cc => cc.lockSpNext = false);

    static bool IsCopyable(SpHistory? history, MagicData magic) =>
        history is { m_noTrance: false } && magic.Owner.Name == BattleCtrl2.GetMagicDataAlias(history.m_uid, history.m_magicId);

    static bool PaysSp(bool playerSide) => playerSide || Info.isPVP;

    ref float Sp(bool playerSide) => ref playerSide ? ref m_playerSp : ref m_enemySp;

    ref float AssistSp(bool playerSide) => ref playerSide ? ref m_playerAssistSp : ref m_enemyAssistSp;

    SpGaugeStatus SpStatus(bool playerSide) => playerSide ? m_playerSpStatus : m_enemySpStatus;

    void ChangeSp(bool playerSide, int points) => Sp(playerSide) = AddSp(Sp(playerSide), points, m_spmax);

    void ShowSp(bool playerSide) => Hud.SetSpGauge(playerSide, (int)Sp(playerSide), Hud.GetNewSpIndex(), false);

    static void EmptyAssistMarks(bool playerSide)
    {
        foreach (var cc in Ctrl.GetPlayers(playerSide))
            if (cc.m_ui)
                cc.m_ui.EmptyAssistGauge();
    }

    void UpdateSpRegeneration()
    {
        if (BattleCtrl2.IsPause())
            return;
        Regenerate(m_playerSpStatus);
        Regenerate(m_enemySpStatus);
    }

    void Regenerate(SpGaugeStatus status)
    {
        if (status.m_keepTime > 0)
        {
            status.m_keepTime -= Clock.Delta;
            if (status.m_keepTime <= 0)
                SetSpGaugeStatus(status.m_playerSide, 0, 0, status.m_interval, status.m_keepWave);
        }
        if (status.m_add == 0)
            return;
        status.m_intervalCount -= Clock.Delta;
        if (status.m_intervalCount > 0)
            return;
        AddSpGauge(status.m_playerSide, status.m_add / 100, false, Vector3.Zero);
        status.m_intervalCount = status.m_interval;
    }

    /// <summary>Takes the cost of a special at once, so that the next flick sees what is left. The HUD shows it when the special starts.</summary>
    void ReserveSp(ActionData act, bool isCombo)
    {
        bool side = act.m_playerSide;
        if (!PaysSp(side))
            return;
        var last = act.m_exe[^1];
        bool hasCopiedNothing = last.m_magic is { m_status: CharaInfo.Status.Trance };
        int bars = isCombo ? last.m_cc.GetSpecialMagicGaugeUseCountForCombo() : last.m_cc.GetSpecialMagicGaugeUseCount();
        if (bars > 0 && !hasCopiedNothing)
            act.m_spGauge = Reserve(ref Sp(side), bars * m_spone, Hud.GetNewSpIndex());
        if (last.m_assistIs)
            act.m_assistSpGauge = Reserve(ref AssistSp(side), m_spone, Hud.GetNewAssistSpIndex());
    }

    ActionData.SpGauge Reserve(ref float gauge, int points, int index)
    {
        gauge = AddSp(gauge, -points, m_spmax);
        return new ActionData.SpGauge { m_use = points, m_gaugeAfter = (int)gauge, m_index = index };
    }

    void CommitSp(ActionData act)
    {
        if (act.m_spGauge is { } sp)
            Hud.ResetSpGauge(act.m_playerSide, sp.m_gaugeAfter, m_spmax, sp.m_index);
        if (act.m_assistSpGauge is { } assist)
        {
            Hud.ResetAssistSpGauge(act.m_playerSide, assist.m_gaugeAfter, m_spmax, assist.m_index);
            if (GetAssistSpGaugeCount(act.m_playerSide) < 1)
                EmptyAssistMarks(act.m_playerSide);
        }
        act.m_spGauge = null;
        act.m_assistSpGauge = null;
    }

    void RecordSpecial(ActionData act)
    {
        var last = act.m_exe[^1];
        ref var history = ref act.m_playerSide ? ref m_spHistoryP : ref m_spHistoryE;
        history = new SpHistory
        {
            m_cardId = last.m_cardId,
            m_cardLv = last.m_cardLv,
            m_magicId = last.m_magicId,
            m_checkParam = last.m_cc.GetStatusScopeCheckParam(),
            m_uid = last.m_cc.m_uid,
            m_noTrance = last.m_cc.GetMagicInfo(last.m_magicId)?.m_noTrance ?? false,
        };
    }
}

using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// Each slot holds one state at a time. Percents are fractions here. A KeepTime counts seconds, and never ends unless it is positive.
// A KeepWave is a flag: not 0 protects the slot from resets that are not forced, such as that of a wave change.
public partial class CharCtrl2
{
    /// <summary>The main slot: a stat up or down, stop or sleep.</summary>
    public Status m_status;

    public float m_statusPercent, m_statusKeepTime;
    public int m_statusKeepWave;

    public AntiDamageStatus m_antiDamageStatus;

    /// <summary>A copy of the kind that a dispel earlier in a chain clears ahead of its hit.</summary>
    public AntiDamageStatus m_oneAntiDamageStatus;

    public float m_antiDamagePercent, m_antiDamageKeepTime;
    public bool m_antiDamageFromSkill;
    public int m_antiDamageKeepWave;

    public bool m_specialMagicForbidden, m_specialMagicForbiddenFromSkill;
    public float m_specialMagicForbiddenKeepTime;
    public int m_specialMagicForbiddenKeepWave;

    /// <summary>The unit is transformed for a while.</summary>
    public bool m_paradeStatus;

    public float m_paradeKeepTime;

    /// <summary>The engine's state of a transformation at death.</summary>
    public int m_morphStatus;

    public bool m_morphNow;

    public VitalStatus m_vitalStatus;

    /// <summary>The HP of one tick.</summary>
    public float m_vitalStatusAdd;

    public float m_vitalStatusKeepTime, m_vitalStatusInterval, m_vitalStatusIntervalCount;
    public int m_vitalStatusKeepWave;

    /// <summary>The queued tick, which holds further ones back.</summary>
    public int m_vitalStatusActionNo = NoAction;

    /// <summary>Revivals left.</summary>
    public int m_reraiseStatus;

    public float m_reraisePercent, m_reraiseKeepTime;
    public ReraiseType m_reraiseFromType;
    public int m_reraiseKeepWave;
    public string? m_reraiseEffect, m_reraiseKey;

    public Status m_mentalStatus;
    public float m_mentalPercent, m_mentalOffense, m_mentalDefense, m_mentalAgi, m_mentalKeepTime;
    public int m_mentalKeepWave;

    public Status status { get => m_status; set => m_status = value; }
    public float statusPercent { get => m_statusPercent; set => m_statusPercent = value; }
    public float antiDamagePercent => m_antiDamagePercent;
    public bool antiDamageFromSkill => m_antiDamageFromSkill;
    public bool specialMagicForbidden => m_specialMagicForbidden;
    public bool paradeStatus => m_paradeStatus;
    public int morphStatus { get => m_morphStatus; set => m_morphStatus = value; }
    public bool morphNow { get => m_morphNow; set => m_morphNow = value; }
    public float vitalStatusAdd => m_vitalStatusAdd;
    public int vitalStatusActionNo => m_vitalStatusActionNo;
    public int reraiseStatus => m_reraiseStatus;
    public float reraisePercent => m_reraisePercent;
    public ReraiseType reraiseFromType => m_reraiseFromType;
    public string? reraiseEffect => m_reraiseEffect;
    public string? reraiseKey { get => m_reraiseKey; set => m_reraiseKey = value; }
    public Status mentalStatus => m_mentalStatus;
    public float mentalPercent => m_mentalPercent;

    /// <summary>The statuses of the anti-damage slot, in the order of <see cref="AntiDamageStatus"/>.</summary>
    static readonly Status[] Barriers = [Status.None, Status.Reflect, Status.AbsorbHp, Status.AbsorbSp, Status.DownReflect, Status.Counter];

    public Status antiDamageStatus => Barriers[(int)m_antiDamageStatus];

    /// <summary>The anti-damage state, if it is one that lets no damage through.</summary>
    public Status antiDamageZeroStatus =>
        m_antiDamageStatus is AntiDamageStatus.DownReflect or AntiDamageStatus.Counter ? Status.None : antiDamageStatus;

    public Status vitalStatus => m_vitalStatus switch
    {
        VitalStatus.Regene => Status.Regene,
        VitalStatus.Poison => Status.Poison,
        _ => Status.None,
    };

    public void SetStatusIcon()
    {
        if (m_ui)
            m_ui.SetStatusIcon(m_status);
    }

    /// <summary>A negative time leaves the timer as it is.</summary>
    public void SetNoSpStatus(bool on, float keepTime, bool fromSkill, int keepWave)
    {
        m_specialMagicForbidden = on;
        if (keepTime >= 0)
            m_specialMagicForbiddenKeepTime = keepTime;
        m_specialMagicForbiddenFromSkill = fromSkill;
        m_specialMagicForbiddenKeepWave = keepWave;
        if (m_ui)
            m_ui.SetNoSpIcon(on, false);
        ResetEnemySpWaiting();
        if (!on)
            ForgetStatusSkills(StatusSlot.Ban);
    }

    /// <summary>Reminds the player why a special was refused.</summary>
    public void PlayNoSpIconAnim()
    {
        if (m_specialMagicForbidden && m_ui)
            m_ui.PlayNpSpIconAnim();
    }

    /// <summary>Any status that is no anti-damage state clears the slot. A negative time leaves the timer as it is.</summary>
    public void SetAntiDamageStatus(Status status, float percent, float keepTime, bool fromSkill, int keepWave)
    {
        m_antiDamageStatus = (AntiDamageStatus)Math.Max(Array.IndexOf(Barriers, status), 0);
        bool on = m_antiDamageStatus != AntiDamageStatus.None;
        m_oneAntiDamageStatus = m_antiDamageStatus;
        m_antiDamagePercent = on ? percent : 0;
        if (!on || keepTime >= 0)
            m_antiDamageKeepTime = on ? keepTime : 0;
        m_antiDamageFromSkill = on && fromSkill;
        m_antiDamageKeepWave = on ? keepWave : 0;
        if (!on)
            ForgetStatusSkills(StatusSlot.AntiDamage);
        if (m_ui)
            m_ui.SetAntiDamageStatusIcon(antiDamageStatus, m_playerSide);
    }

    /// <summary>A barrier from a skill works once.</summary>
    public void UseUpSkillBarrier()
    {
        if (m_antiDamageFromSkill)
            ResetAntiDamageStatus(true);
    }

    /// <summary>Any status but poison and regeneration clears the slot. The first tick comes after one interval.</summary>
    public void SetVitalStatus(Status status, float add, float keepTime, float interval, int keepWave)
    {
        m_vitalStatus = status switch
        {
            Status.Regene => VitalStatus.Regene,
            Status.Poison => VitalStatus.Poison,
            _ => VitalStatus.None,
        };
        bool on = m_vitalStatus != VitalStatus.None;
        if (status == Status.Regene && SideHpRate > 0)
            add = MathF.Truncate(SideHpRate * add);
        m_vitalStatusAdd = on ? add : 0;
        m_vitalStatusKeepTime = on ? keepTime : 0;
        m_vitalStatusInterval = on ? interval : 0;
        m_vitalStatusKeepWave = on ? keepWave : 0;
        m_vitalStatusIntervalCount = m_vitalStatusInterval;
        if (!on)
        {
            ResetVitalStatusActionNo();
            ForgetStatusSkills(StatusSlot.Ticks);
        }
        if (m_ui)
            m_ui.SetVitalStatusIcon((int)m_vitalStatus, m_playerSide);
    }

    /// <summary>Whether a tick is due and not yet queued.</summary>
    public bool CheckVitalStatusAction() => m_vitalStatus != VitalStatus.None && m_vitalStatusActionNo < 0 && m_vitalStatusIntervalCount <= 0;

    public void ResetVitalStatusInterval()
    {
        if (m_vitalStatus != VitalStatus.None)
            m_vitalStatusIntervalCount = m_vitalStatusInterval;
    }

    public void SetVitalStatusActionNo(int no) => m_vitalStatusActionNo = no;

    public void ResetVitalStatusActionNo() => m_vitalStatusActionNo = NoAction;

    /// <summary>Whether the next tick would leave no HP.</summary>
    public bool IsDeadByPoison() => CalcHP((long)GetPoisonStatusAdd()) < 1;

    public void SetReraiseStatus(int count, float percent, float keepTime, ReraiseType fromType, int keepWave, string? effect, string? key, bool noicon)
    {
        m_reraiseStatus = count;
        m_reraisePercent = percent;
        m_reraiseKeepTime = keepTime;
        m_reraiseFromType = fromType;
        m_reraiseKeepWave = keepWave;
        m_reraiseEffect = effect;
        m_reraiseKey = key;
        if (!noicon && m_ui)
            m_ui.SetReraiseIcon(count > 0);
        if (count < 1)
            ForgetStatusSkills(StatusSlot.SecondLife);
    }

    /// <summary>Asking for the state that the unit is in changes nothing, not even the time.</summary>
    public void SetParadeStatus(bool on, float keepTime)
    {
        if (on == m_paradeStatus)
            return;
        m_paradeStatus = on;
        m_paradeKeepTime = keepTime;
    }

    /// <summary>Takes a different or a stronger mental state, and returns whether it did. A status without a master row clears the slot.</summary>
    public bool SetMentalStatus(Status status, float percent, float keepTime, int keepWave)
    {
        var row = ParamWatcher.mst_mental_array[CharaInfo.GetStatusTypeStr(status)];
        bool takes = row != null && (status != m_mentalStatus || percent > m_mentalPercent);
        if (row == null)
            FillMentalSlot(Status.None, new MstMental(), 0, 0, 0);
        else if (takes)
            FillMentalSlot(status, row, percent, keepTime, keepWave);
        if (m_ui)
            m_ui.SetMentalIcon(m_mentalStatus);
        return takes;
    }

    public void ResetStatus(bool forceReset)
    {
        if (forceReset || m_statusKeepWave == 0)
            SetStatus(Status.None, 0, 0, 0, 0);
    }

    public void ResetAntiDamageStatus(bool forceReset)
    {
        if (forceReset || m_antiDamageKeepWave == 0)
            SetAntiDamageStatus(Status.None, 0, 0, false, 0);
    }

    public void ResetNoSpStatus(bool forceReset)
    {
        if (forceReset || m_specialMagicForbiddenKeepWave == 0)
            SetNoSpStatus(false, 0, false, 0);
    }

    public void ResetVitalStatus(bool forceReset)
    {
        if (forceReset || m_vitalStatusKeepWave == 0)
            SetVitalStatus(Status.None, 0, 0, 0, 0);
    }

    public void ResetReraiseStatus(bool forceReset)
    {
        if (forceReset || m_reraiseKeepWave == 0)
            SetReraiseStatus(0, 0, 0, ReraiseType.None, 0, null, null, false);
    }

    public void ResetMentalStatus(bool forceReset)
    {
        if (forceReset || m_mentalKeepWave == 0)
            SetMentalStatus(Status.None, 0, 0, 0);
    }

    void FillMentalSlot(Status status, MstMental row, float percent, float keepTime, int keepWave)
    {
        m_mentalStatus = status;
        m_mentalPercent = percent;
        m_mentalOffense = (row.atk_min + (row.atk_max - row.atk_min) * percent) / 100;
        m_mentalDefense = (row.def_min + (row.def_max - row.def_min) * percent) / 100;
        m_mentalAgi = (row.spd_min + (row.spd_max - row.spd_min) * percent) / 100;
        m_mentalKeepTime = keepTime;
        m_mentalKeepWave = keepWave;
    }
}

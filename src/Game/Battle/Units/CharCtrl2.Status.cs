/*
 * Keeps the statuses of a battle unit, one per slot, and turns them into numbers the fight can
 * use. SetStatus refuses guarded or spared statuses, then hands the rest to the rule of their
 * slot, or acts at once if no slot keeps them. UpdateStatus has to run once a frame: it lowers the
 * timers and clears a slot whose time ends. The dispels clear slots early. The coefficient getters
 * only read the slot fields, so a change to a slot shows in the next call.
 */
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// How statuses arrive, run out and act. Each lives in one of the slots of CharCtrl2.Status.Slots.cs.
public partial class CharCtrl2
{
    const float StunSeconds = 0.5f;

    /// <summary>
    /// Applies a status, and returns whether it took effect. The percent counts hundredths; for poison and regeneration it is the HP of
    /// a tick.
    /// </summary>
    public bool SetStatus(Status status, float percent, float keepTime, float interval, int keepWave, string? magicId = null)
    {
        // This comes before any slot is touched, so a refused status leaves the current one and
        // its timer as they were.
        if (IsGuarded(status) || !MayCarry(status))
            return false;
        // 25 percent becomes a share of 0.25. Only the Ticks slot below takes the raw percent,
        // because there it is an amount of HP.
        float share = percent / 100;
        switch (status.Kind().Slot)
        {
            case StatusSlot.NoSlot when status != Status.None: // None clears the main slot
                return ActAtOnce(status, share);
            case StatusSlot.AntiDamage:
                return TakeAntiDamage(status, share, keepTime);
            case StatusSlot.Ban:
                return TakeSpecialBan(keepTime);
            case StatusSlot.Ticks:
                SetVitalStatus(status, percent, DefaultIfUnderASecond(keepTime), IntervalOrDefault(interval), 0);
                return true;
            case StatusSlot.SecondLife:
                return TakeReraise(share, keepTime, keepWave);
            case StatusSlot.Guard:
                return TakeGuard(status, share, keepTime);
            case StatusSlot.Mood:
                return SetMentalStatus(status, share, DefaultIfUnderASecond(keepTime), keepWave);
            default:
                return TakeMainStatus(status, share, keepTime, keepWave);
        }
    }

    public bool MayCarry(Status status) => GetCharaType() != status.Kind().Spares;

    /// <summary>
    /// A ban and a second life are answered from their flag alone, the other slots by comparing the
    /// kept status. A status without a slot gives false, and so does None, even for a unit that has
    /// no status.
    /// </summary>
    public bool Carries(Status status) => status.Kind().Slot switch
    {
        StatusSlot.Main => m_status == status,
        StatusSlot.AntiDamage => antiDamageStatus == status,
        StatusSlot.Ban => m_specialMagicForbidden,
        StatusSlot.Ticks => vitalStatus == status,
        StatusSlot.SecondLife => m_reraiseStatus > 0,
        StatusSlot.Guard => antiInfo == status,
        StatusSlot.Mood => m_mentalStatus == status,
        _ => false,
    };

    /// <summary>Runs the timers of all slots for one frame.</summary>
    public void UpdateStatus()
    {
        // The timers stand still during a pause and after death. A second life therefore cannot
        // run out while its dead owner waits for it.
        if (BattleCtrl2.IsPause() || m_pause || IsDead())
            return;
        // The slot is checked first, so an empty slot's timer is not touched. CountDown returns
        // true in one frame only, so the end is handled once.
        if (m_status != Status.None && CountDown(ref m_statusKeepTime))
            EndMainStatus();
        if (m_specialMagicForbidden && CountDown(ref m_specialMagicForbiddenKeepTime))
            ResetNoSpStatus(true);
        if (m_antiDamageStatus != AntiDamageStatus.None && CountDown(ref m_antiDamageKeepTime))
            ResetAntiDamageStatus(true);
        // The engine ends the transformation, since that swaps the model.
        if (m_paradeStatus)
            CountDown(ref m_paradeKeepTime);
        if (m_vitalStatus != VitalStatus.None)
        {
            // The time to the next tick falls even if the status itself never ends. This method
            // only lowers the count; it applies no HP change.
            m_vitalStatusIntervalCount -= Clock.Delta;
            if (CountDown(ref m_vitalStatusKeepTime))
                ResetVitalStatus(true);
        }
        if (m_reraiseStatus != 0 && CountDown(ref m_reraiseKeepTime))
            ResetReraiseStatus(true);
        if (m_antiStatus.m_antiStatus != AntiStatus.None && CountDown(ref m_antiStatus.m_antiKeepTime))
            ResetAntiStatus(m_antiStatus, true);
        if (m_mentalStatus != Status.None && CountDown(ref m_mentalKeepTime))
            ResetMentalStatus(true);
    }

    /// <summary>Removes good and bad alike. The mental state, a transformation and a trait's guard stay.</summary>
    public void RemoveStatusByDispel()
    {
        ResetEnemySpWaiting();
        ResetAntiDamageStatus(true);
        ResetNoSpStatus(true);
        ResetVitalStatus(true);
        ResetReraiseStatus(true);
        ResetAntiStatus(m_antiStatus, true);
        ResetStatus(false);
    }

    /// <summary>
    /// Milder than the full dispel: protection against damage and the second life stay, and the
    /// ticking and main statuses go only if harmful. The ban and the guard go in both.
    /// </summary>
    public void RemoveStatusByDebuff()
    {
        ResetEnemySpWaiting();
        ResetNoSpStatus(true);
        if (vitalStatus.IsHarmful())
            ResetVitalStatus(true);
        ResetAntiStatus(m_antiStatus, true);
        if (m_status.IsHarmful())
            ResetStatus(false);
    }

    /// <summary>
    /// A lowering share above 1 would turn the factor negative: 1 - 1.5 gives -0.5, which is cut
    /// off to 0 here.
    /// </summary>
    public float GetOffenseStatusCoef() => MathF.Max(StatusCoef(Stat.Offense), 0);

    public float GetDefenseStatusCoef() => StatusCoef(Stat.Defense);

    public float GetAgiStatusCoef() => MathF.Max(StatusCoef(Stat.Agility), 0);

    /// <summary>
    /// Uses its own stored share and not the main status, so both factors can differ from 1 at the
    /// same time.
    /// </summary>
    public float GetOffenseMentalCoef() => MathF.Max(MentalCoef(m_mentalOffense), 0);

    public float GetDefenseMentalCoef() => MentalCoef(m_mentalDefense);

    public float GetAgiMentalCoef() => MathF.Max(MentalCoef(m_mentalAgi), 0);

    public float GetRegeneStatusAdd() => m_vitalStatus == VitalStatus.Regene ? m_vitalStatusAdd : 0;

    public float GetPoisonStatusAdd() => m_vitalStatus == VitalStatus.Poison ? m_vitalStatusAdd : 0;

    /// <summary>
    /// The share of the kept protection, or 0 if the slot holds another kind. One slot serves all
    /// five of these getters, so a new kind silences the previous one.
    /// </summary>
    public float GetReflectStatusCoef() => AntiDamageCoef(AntiDamageStatus.Reflect);

    public float GetAbosrbHpStatusCoef() => AntiDamageCoef(AntiDamageStatus.AbsorbHp);

    public float GetAbosrbSpStatusCoef() => AntiDamageCoef(AntiDamageStatus.AbsorbSp);

    public float GetDownReflectStatusCoef() => AntiDamageCoef(AntiDamageStatus.DownReflect);

    public float GetCounterStatusCoef() => AntiDamageCoef(AntiDamageStatus.Counter);

    /// <summary>
    /// A plain yes or no as 1 or 0; the stored percent plays no part.
    /// </summary>
    public float GetStopStatusCoef() => m_status == Status.Stop ? 1 : 0;

    public float GetSleepStatusCoef() => m_status == Status.Sleep ? 1 : 0;

    public float GetAntiStatusStatusCoef() => m_antiStatus.m_antiStatus == AntiStatus.Status ? 1 : 0;

    public float GetAntiDebuffStatusCoef() => m_antiStatus.m_antiStatus == AntiStatus.Debuff ? 1 : 0;

    /// <summary>Applies a status that no slot keeps.</summary>
    bool ActAtOnce(Status status, float share)
    {
        switch (status)
        {
            case Status.Death:
                // Only sets the mark; the HP are not changed here.
                m_diedByStatus = true;
                return true;
            case Status.Trance or Status.DrainAtk:
                return true;
            case Status.Awake:
                if (m_status == Status.Sleep)
                    ResetStatus(true);
                return false;
            case Status.Stun or Status.StunUp:
                // The share is taken of the full gauge: 0.3 of a gauge of 10 moves it by 3,
                // backwards for a status that lowers.
                _add_at((status.Lowers() ? -share : share) * m_activeTimeFull);
                m_stunTime = StunSeconds;
                ResetStatus(false);
                return true;
            case Status.Dispel:
                RemoveStatusByDispel();
                return true;
            case Status.Revival:
                Revive((int)(share * m_hpmax), ReraiseType.None);
                if (m_ui)
                    m_ui.In();
                return true;
            // The sign picks the direction. 30 raises the HP to 30 percent of the maximum, while
            // -30 lowers them to 1 - 0.3, which is 70 percent.
            case Status.HpSet:
                // The hit that carries the status may have taken the last HP; only a revival undoes that.
                return share > 0 ? !IsDead() && RaiseHpTo(share) : LowerHpTo(1 - MathF.Abs(share));
            case Status.NowHpSet:
                ChangeHpByShare(share);
                return true;
            default:
                // What is left are the statuses that end one other status, which their kind names.
                return DispelOne(status.Kind().Dispels);
        }
    }

    /// <summary>Another kind always replaces the current one; the same kind is only strengthened.</summary>
    bool TakeMainStatus(Status status, float share, float keepTime, int keepWave)
    {
        // A helpless unit's gauge does not grow, so its effect is switched off. EndMainStatus
        // refreshes it when the time is up.
        if (status is Status.Stop or Status.Sleep)
            ShowGaugeEffect(false);
        // 0.2 on top of 0.2 is refused and does not renew the time, while 0.3 replaces it and
        // starts the new time.
        if (status == m_status && share <= m_statusPercent)
            return false;
        m_status = status;
        m_statusPercent = share;
        // 0.5 seconds becomes the default time, 1 second stays, and -1 stays too and never ends.
        m_statusKeepTime = DefaultIfUnderASecond(keepTime);
        m_statusKeepWave = keepWave;
        SetStatusIcon();
        // Clearing the slot with None counts as no effect, so the answer is false.
        return m_status != Status.None;
    }

    void EndMainStatus()
    {
        // A buff that lasts through the waves outlives its time; being unable to act never does.
        bool wasHelpless = IsHelpless();
        // The helplessness is read before this call, because the reset may empty m_status and the
        // check after it would then fail.
        ResetStatus(forceReset: wasHelpless);
        if (wasHelpless)
            RefreshGaugeEffect();
    }

    bool TakeAntiDamage(Status status, float share, float keepTime)
    {
        bool holds = antiDamageStatus == status;
        // The same kind from a skill cannot be replaced here, and an equal share is refused.
        // Another kind replaces the current one whatever its share.
        if (holds && (m_antiDamageFromSkill || m_antiDamagePercent >= share))
            return false;
        // Strengthening does not lengthen: with 4 seconds left, the stronger share also gets 4
        // seconds.
        SetAntiDamageStatus(status, share, holds ? m_antiDamageKeepTime : KeepTimeOrDefault(keepTime), false, 0);
        return true;
    }

    bool TakeReraise(float share, float keepTime, int keepWave)
    {
        // Unlike the other slots, an equal share is accepted, so 0.5 on top of 0.5 starts the time
        // anew.
        if (m_reraiseStatus != 0 && (m_reraiseFromType == ReraiseType.Skill || m_reraisePercent > share))
            return false;
        SetReraiseStatus(1, share, KeepTimeOrDefault(keepTime), ReraiseType.Special, keepWave, null, null, false);
        return true;
    }

    bool TakeSpecialBan(float keepTime)
    {
        if (m_specialMagicForbidden && m_specialMagicForbiddenFromSkill)
            return false;
        // A ban that is already running keeps its remaining time, so a second one does not prolong
        // it, yet still reports success.
        SetNoSpStatus(true, m_specialMagicForbidden ? m_specialMagicForbiddenKeepTime : KeepTimeOrDefault(keepTime), false, 0);
        return true;
    }

    bool TakeGuard(Status status, float share, float keepTime)
    {
        bool holds = antiInfo == status;
        if (holds && (m_antiStatus.m_antiFromType == FromType.Skill || m_antiStatus.m_antiPercent >= share))
            return false;
        // The remaining time has to be read before the removal below, which resets the guard slot
        // as well.
        float seconds = holds ? m_antiStatus.m_antiKeepTime : KeepTimeOrDefault(keepTime);
        // This must come before SetAntiStatus, or the new guard would be removed along with the
        // statuses it blocks.
        RemoveWhatGuardBlocks(status);
        SetAntiStatus(m_antiStatus, status, share, seconds, FromType.Special, 0);
        return true;
    }

    void RemoveWhatGuardBlocks(Status guard)
    {
        if (guard == Status.AntiStatus)
            RemoveStatusByDispel();
        else
            RemoveStatusByDebuff();
    }

    bool RaiseHpTo(float share)
    {
        // With 60 of 200 HP and a share of 0.5 the target is 100, so 40 are missing. The product
        // is cut to a whole number.
        int missing = (int)(share * m_hpmax) - m_hp;
        if (GetHPf() >= share || missing < 0)
            return false;
        SkillRecovery(missing, false);
        return true;
    }

    bool LowerHpTo(float share)
    {
        // The subtraction is done in long so that it cannot overflow an int. With 180 of 200 HP
        // and a share of 0.5 the excess is 80.
        long excess = (long)m_hp - (int)(share * m_hpmax);
        if (GetHPf() <= share || excess < 0)
            return false;
        AwakeFromSleep();
        SkillDamage(excess, true);
        return true;
    }

    void ChangeHpByShare(float share)
    {
        // Measured on the current HP, not the maximum. A share of zero or less goes to the
        // recovery with its sign turned, and does not wake a sleeper.
        int damage = ShareOfHp(m_hp, share);
        if (share <= 0)
        {
            SkillRecovery(-damage, false);
            return;
        }
        AwakeFromSleep();
        SkillDamage(damage, true);
    }

    /// <summary>Ends that one status, and returns whether the unit had it.</summary>
    bool DispelOne(Status status)
    {
        if (!Carries(status))
            return false;
        switch (status.Kind().Slot)
        {
            case StatusSlot.AntiDamage:
                ResetAntiDamageStatus(true);
                break;
            case StatusSlot.Ban:
                ResetNoSpStatus(true);
                break;
            case StatusSlot.SecondLife:
                ResetReraiseStatus(true);
                break;
            case StatusSlot.Ticks:
                ResetVitalStatus(true);
                break;
        }
        return true;
    }

    float StatusCoef(Stat stat)
    {
        var kind = m_status.Kind();
        // A share of 0.25 gives 1.25 for the stat that the status raises, 0.75 for the one it
        // lowers and 1 for the others.
        return kind.Raises == stat ? 1 + m_statusPercent : kind.Lowers == stat ? 1 - m_statusPercent : 1;
    }

    float MentalCoef(float share) => m_mentalStatus != Status.None ? 1 + share : 1;

    float AntiDamageCoef(AntiDamageStatus kind) => m_antiDamageStatus == kind ? m_antiDamagePercent : 0;

    /// <summary>Takes this frame off a timer, and returns true in the frame in which it ends. One that is not positive never ends.</summary>
    static bool CountDown(ref float seconds)
    {
        // With frames of 0.25, a timer at 0.5 goes to 0.25, then to 0 and returns true. Later
        // calls return false, so a buff that outlives its time is not ended again and again.
        if (seconds <= 0)
            return false;
        seconds -= Clock.Delta;
        return seconds <= 0;
    }

    /// <summary>
    /// Zero and negative times both become the default, so a caller cannot ask for an endless
    /// status this way.
    /// </summary>
    static float KeepTimeOrDefault(float keepTime) => keepTime > 0 ? keepTime : BattleCtrlParam2.GetStatusKeepTime();

    /// <summary>Unlike <see cref="KeepTimeOrDefault"/> this lets a negative time, which never ends, pass.</summary>
    static float DefaultIfUnderASecond(float keepTime) => keepTime is >= 0 and < 1 ? BattleCtrlParam2.GetStatusKeepTime() : keepTime;

    static float IntervalOrDefault(float interval) => interval > 0 ? interval : BattleCtrlParam2.GetStatusInterval();
}

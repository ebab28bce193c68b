using Param = GlassTide.ParamType.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// Stats are always rebuilt in one order: trait priority pass, bases from the model, trait stat pass, recorded skills.
public partial class CharCtrl2
{
    const int Strengthens = 1, Weakens = -1;

    /// <summary>Keep times that never run out.</summary>
    const float Untimed = 0, Endless = -1;

    /// <summary>The stat changes of skills, in the order in which they came.</summary>
    [NotAuthored] public List<AppliedSkill> m_appliedSkills = [];

    /// <summary>The statuses that skills granted, for the next deck's member at this position. Null outside of multi-deck battles.</summary>
    [NotAuthored] public List<AppliedSkill>? m_appliedSkillsForSpecial;

    /// <summary>Applies one effect of a skill. Returns true only when a guard blocked it.</summary>
    public bool ApplySkill(SkillInfo.AddParam? param, int wave_keep, int skillLv)
    {
        if (param == null)
            return false;
        if (IsGuarded(param))
            return true;
        int result = _ApplySkillParam(param, skillLv, wave_keep, paramOnly: false, force: false);
        if (result != 0)
            DispSkillEfMark(result > 0);
        if (IsDead())
            return false;
        var record = new AppliedSkill { m_param = param, m_skillLv = skillLv, m_keep = wave_keep };
        if (param.m_type is Param.Offense or Param.Defense or Param.Agi or Param.ElementUp or Param.ElementDown)
            m_appliedSkills.Add(record);
        else if (IsMultiDeck && IsHandedToNextDeck(param.m_type))
            (m_appliedSkillsForSpecial ??= []).Add(record);
        return false;
    }

    /// <summary>Returns a positive number for a strengthening effect, a negative one for a weakening one, 0 for nothing to show.</summary>
    public int _ApplySkillParam(SkillInfo.AddParam? param, int skillLv, int keepWave, bool paramOnly, bool force)
    {
        if (param == null)
            return 0;
        int shareOfMaxHp = (int)SkillPower(param, skillLv, m_hpmax);
        if (param.m_type == Param.Revival)
        {
            Revive(shareOfMaxHp, ReraiseType.None);
            return 0;
        }
        if (IsDead() && !force)
            return 0;
        if (param.m_type == Param.Damage)
        {
            SkillDamage(shareOfMaxHp, false);
            Fight.AddSkillSe(FightSound.SkillDamage);
            ShowEffect(FightEffect.SkillDamage);
            return 0;
        }
        if (param.m_type == Param.Recover)
        {
            SkillRecovery(shareOfMaxHp, applyHpRate: param.m_value != 0);
            Fight.AddSkillSe(FightSound.SkillRecovery);
            return shareOfMaxHp;
        }
        if ((ApplyStatSkill(param, skillLv) ?? ApplyStatusSkill(param, skillLv, keepWave)) is not { } result)
            return 0;
        if (!paramOnly)
            Fight.AddSkillSe(result < 1 ? FightSound.SkillDown : FightSound.SkillUp);
        return result;
    }

    public void DispSkillEfMark(bool up) => ShowEffect(up ? FightEffect.SkillUp : FightEffect.SkillDown);

    /// <summary>A dispel that also takes the stat changes of skills. Traits stay.</summary>
    public void RemoveSkillByDispel()
    {
        RemoveStatusByDispel();
        ResetBaseParam(false);
        RemoveAppliedSkill();
        ApplyAppliedTokusei(null);
    }

    public void RemoveAppliedSkill() => m_appliedSkills.Clear();

    public void RemoveAppliedSkillForSpecial() => ResetAppliedSkillForSpecial(true);

    public void RemoveAppliedSkillForSpecial(Param type) => m_appliedSkillsForSpecial?.RemoveAll(skill => skill.m_param.m_type == type);

    /// <summary>The skill level of the booster card at that position, or else the fighter's own.</summary>
    public int GetSkillLv(string? position) => m_param == null ? 1 : m_param.GetBoosterCard(position)?.m_skillLv ?? m_param.m_skillLv;

    public int GetSpeedLv(string? position) => m_param == null ? 1 : m_param.GetBoosterCard(position)?.m_spdLv ?? m_param.m_spdLv;

    /// <summary>Forgets all recorded skills, or only those that end with the wave.</summary>
    public void ResetAppliedSkill(bool forceClear) => m_appliedSkills = SkillsKept(m_appliedSkills, forceClear);

    public void ResetAppliedSkillForSpecial(bool forceClear)
    {
        if (IsMultiDeck)
            m_appliedSkillsForSpecial = SkillsKept(m_appliedSkillsForSpecial, forceClear);
    }

    /// <summary>Rebuilds the stats from the model, without any trait bonus or skill.</summary>
    public void ResetBaseParam(bool resetElement)
    {
        if (m_model)
        {
            TakeBaseStats(m_model);
            if (resetElement)
                TakeElement(m_model);
        }
        SetMaxHP(m_baseHP + m_tokuseiAddHp);
        m_hp = ClampHP(m_hp);
        ResetStatsToBase();
        if (m_ui)
        {
            m_ui.ResetHP(m_hp, m_hpmax);
            m_ui.SetElementIcon(m_element);
        }
        m_elementUp = 1;
        m_elementDown = 1;
    }

    public void ReapplyAppliedSkill(bool force) => Reapply(m_appliedSkills, force);

    public void ReapplyAppliedSkillForSpecial(bool force)
    {
        if (IsMultiDeck && m_appliedSkillsForSpecial != null)
            Reapply(m_appliedSkillsForSpecial, force);
    }

    /// <summary>Rebuilds everything after the battle has reset the traits.</summary>
    public void ResetParam()
    {
        ApplyAppliedTokuseiPriority(null);
        ResetBaseParam(true);
        ApplyAppliedTokusei(null);
        ReapplyAppliedSkill(true);
        ReapplyAppliedSkillForSpecial(true);
    }

    /// <summary>Null for an effect of another kind.</summary>
    int? ApplyStatSkill(SkillInfo.AddParam effect, int skillLv)
    {
        switch (effect.m_type)
        {
            case Param.Offense:
                return AddToStat(ref m_offense, SkillPower(effect, skillLv, m_baseOffense));
            case Param.Defense:
                return AddToStat(ref m_defense, SkillPower(effect, skillLv, m_baseDefense));
            case Param.Agi:
                return AddToStat(ref m_agi, SkillPower(effect, skillLv, m_baseAgi));
            case Param.ATBGauge:
                int gain = (int)SkillPower(effect, skillLv, m_activeTimeFull);
                _add_at(gain);
                return gain;
            case Param.ElementUp:
                m_elementUp = SkillPower(effect, skillLv, 1);
                return Strengthens;
            case Param.ElementDown:
                m_elementDown = SkillPower(effect, skillLv, 1);
                return Weakens;
            default:
                return null;
        }
    }

    /// <summary>Null for an effect that does nothing to this unit.</summary>
    int? ApplyStatusSkill(SkillInfo.AddParam effect, int skillLv, int keepWave)
    {
        var status = ParamType.StatusGivenBy(effect.m_type);
        if (!MayCarry(status))
            return null;
        var kind = status.Kind();
        switch (kind.Slot)
        {
            case StatusSlot.Ban:
                SetNoSpStatus(true, Untimed, true, keepWave);
                return Weakens;
            case StatusSlot.AntiDamage:
                float percent = SkillPower(effect, skillLv, 100);
                SetAntiDamageStatus(status, percent / 100, Untimed, true, keepWave);
                return (int)percent;
            case StatusSlot.Ticks:
                float tick = SkillPower(effect, skillLv, m_hpmax);
                SetVitalStatus(status, tick, Endless, IntervalOrDefault(effect.m_interval), keepWave);
                return kind.IsHarmful ? -(int)tick : (int)tick;
            case StatusSlot.SecondLife:
                SetReraiseStatus(1, SkillPower(effect, skillLv, 1), Endless, ReraiseType.Skill, keepWave, null, null, false);
                return Strengthens;
            case StatusSlot.Guard:
                float seconds = SkillPower(effect, skillLv, 1);
                RemoveWhatGuardBlocks(status);
                SetAntiStatus(m_antiStatus, status, 100, seconds, FromType.Skill, keepWave);
                return status == Status.AntiStatus ? Weakens : (int)seconds;
            case StatusSlot.Mood:
                // A mental state has no flat amount: its value is a percent.
                if (effect.m_value != 0)
                {
                    effect.m_percent = effect.m_value;
                    effect.m_value = 0;
                }
                SetMentalStatus(status, SkillPower(effect, skillLv, 1), Untimed, keepWave);
                return kind.IsHarmful ? Weakens : Strengthens;
            case StatusSlot.Main:
                // The power is the strength of a change, and the seconds of a stop or a sleep.
                if (status.Raises() || status.Lowers())
                    SetStatus(status, SkillPower(effect, skillLv, 100), 0, 0, keepWave);
                else
                    SetStatus(status, 100, SkillPower(effect, skillLv, 1), 0, keepWave);
                return kind.IsHarmful ? Weakens : Strengthens;
        }
        switch (status)
        {
            case Status.Dispel:
                RemoveSkillByDispel();
                return Strengthens;
            case Status.Awake when m_status == Status.Sleep:
                SetStatus(status, 100, 0, 0, keepWave);
                return Strengthens;
            default:
                return null;
        }
    }

    void Reapply(List<AppliedSkill> skills, bool force)
    {
        foreach (var skill in skills.ToArray())
            _ApplySkillParam(skill.m_param, skill.m_skillLv, skill.m_keep, paramOnly: true, force);
    }

    /// <summary>A status that has ended must not be granted again at the next deck change.</summary>
    void ForgetStatusSkills(StatusSlot slot)
    {
        // A loop, because a lambda would allocate in the middle of a fight.
        var skills = m_appliedSkillsForSpecial;
        for (int i = (skills?.Count ?? 0) - 1; i >= 0; i--)
            if (ParamType.StatusGivenBy(skills![i].m_param.m_type).Kind().Slot == slot)
                skills.RemoveAt(i);
    }

    /// <summary>What a skill gives for good. The next deck's member does not get a reflection of debuffs.</summary>
    static bool IsHandedToNextDeck(Param type)
    {
        var status = ParamType.StatusGivenBy(type);
        return status != Status.DownReflect
            && status.Kind().Slot is StatusSlot.Ban or StatusSlot.AntiDamage or StatusSlot.Ticks or StatusSlot.SecondLife;
    }

    static List<AppliedSkill> SkillsKept(List<AppliedSkill>? skills, bool none) => none || skills == null ? [] : skills.FindAll(skill => skill.m_keep != 0);

    static float SkillPower(SkillInfo.AddParam effect, int skillLv, float baseValue) =>
        SkillInfo.CalcSkillPowerForBattle(skillLv, effect.m_growRate, baseValue, effect.m_value, effect.m_percent);

    /// <summary>Returns the whole amount, also where the stat stopped at 0.</summary>
    static int AddToStat(ref int stat, float power)
    {
        int amount = (int)power;
        stat = Math.Max(0, stat + amount);
        return amount;
    }
}

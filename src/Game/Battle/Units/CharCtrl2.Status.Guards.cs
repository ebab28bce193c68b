/*
 * Decides whether a unit's guards block a status or an effect, by looking up its keyword in the
 * list that each guard holds. SetAntiStatus picks the list by the guard's kind and source, and
 * RefreshAntiStatus copies it into the guard. The IsGuarded overloads then ask both guards, and
 * ApplySkill does so before it applies or records anything. Clearing also goes through
 * SetAntiStatus, with Status.None, so that kind, timer, source and list change together.
 */
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// A guard lists keywords, which statuses and the effects of skills and traits share. Only a trait's guard lists the dispels.
public partial class CharCtrl2
{
    /// <summary>
    /// Static fields are initialised in the order of their text. This list must stay above
    /// DispelWords, and the trait lists below all three, or they would read a null array and the
    /// type would fail to load.
    /// </summary>
    static readonly string[] StatusGuardWords = [.. WordsStoppedBy(StoppedBy.FullGuards), "atb_gauge"];

    static readonly string[] DebuffGuardWords = [.. WordsStoppedBy(StoppedBy.AllGuards), "atb_gauge"];

    /// <summary>
    /// Leaves out the words of StatusGuardWords. Otherwise TraitDebuffGuardWords, which adds this
    /// list, could also gain words that DebuffGuardWords lacks on purpose of its higher threshold.
    /// </summary>
    static readonly string[] DispelWords = [.. WordsStoppedBy(StoppedBy.TraitGuards).Except(StatusGuardWords)];

    static readonly string[] TraitStatusGuardWords =
    [
        .. StatusGuardWords, .. DispelWords, "statedown_stun", "statedown_atkdown", "statedown_defdown", "statedown_spddown", "statedown_stunup",
        "statedown_atkup", "statedown_defup", "statedown_spdup", "barrier_stun", "barrier_atkdown", "barrier_defdown", "barrier_spddown",
        "barrier_stunup", "barrier_atkup", "barrier_defup", "barrier_spdup", "defdown",
    ];

    /// <summary>
    /// Unlike the list above, this one does not name "barrier_stun", "barrier_atkdown",
    /// "barrier_defdown" or "barrier_spddown".
    /// </summary>
    static readonly string[] TraitDebuffGuardWords =
    [
        .. DebuffGuardWords, .. DispelWords, "statedown_stun", "statedown_stunup", "statedown_atkup", "statedown_defup", "statedown_spdup",
        "statedown_atkdown", "statedown_defdown", "statedown_spddown", "barrier_stunup", "barrier_atkup", "barrier_defup", "barrier_spdup",
        "defdown",
    ];

    /// <summary>The guard from magics and skills, which has a timer; and that from traits, which only a trait reset removes.</summary>
    [NotAuthored] public readonly AntiStatusParam m_antiStatus = new(), m_tokuseiAntiStatus = new();

    public AntiStatusParam antiStatus => m_antiStatus;
    public AntiStatusParam tokuseiAntiStatus => m_tokuseiAntiStatus;
    public Status antiInfo => StatusOf(m_antiStatus);
    public Status tokuseiAntiInfo => StatusOf(m_tokuseiAntiStatus);

    /// <summary>
    /// The spread makes a new array, so a caller that edits the result does not change the shared
    /// list.
    /// </summary>
    public static string[] GetAntiStatusType(FromType fromType) => [.. fromType == FromType.Tokusei ? TraitStatusGuardWords : StatusGuardWords];

    public static string[] GetAntiDebuffType(FromType fromType) => [.. fromType == FromType.Tokusei ? TraitDebuffGuardWords : DebuffGuardWords];

    /// <summary>Any status that is no guard clears it. A negative time leaves the timer as it is.</summary>
    public void SetAntiStatus(AntiStatusParam param, Status status, float percent, float keepTime, FromType fromType, int keepWave)
    {
        param.m_antiStatus = status switch
        {
            Status.AntiStatus => AntiStatus.Status,
            Status.AntiDebuff => AntiStatus.Debuff,
            _ => AntiStatus.None,
        };
        bool on = param.m_antiStatus != AntiStatus.None;
        param.m_antiPercent = on ? percent : 0;
        // Clearing zeroes the timer even if the time is negative. With 12 seconds left, a time of
        // -1 keeps the 12 for a new guard, but Status.None sets 0.
        if (!on || keepTime >= 0)
            param.m_antiKeepTime = on ? keepTime : 0;
        param.m_antiFromType = on ? fromType : FromType.None;
        param.m_antiKeepWave = on ? keepWave : 0;
        RefreshAntiStatus(param, !on ? null : status == Status.AntiStatus ? GetAntiStatusType(fromType) : GetAntiDebuffType(fromType));
        if (!on)
            ForgetStatusSkills(StatusSlot.Guard);
        if (fromType != FromType.Tokusei && m_ui)
            m_ui.SetAntiStatusIcon(status);
    }

    /// <summary>
    /// A keep wave other than 0 protects the guard unless the reset is forced. ResetStatusSlots
    /// passes only m_antiStatus, so a trait's guard outlasts stage starts and restarts.
    /// </summary>
    public void ResetAntiStatus(AntiStatusParam param, bool forceReset)
    {
        if (forceReset || param.m_antiKeepWave == 0)
            SetAntiStatus(param, Status.None, 0, 0, FromType.None, 0);
    }

    /// <summary>
    /// Null leaves the list empty, so that no word of the previous guard lingers.
    /// </summary>
    public void RefreshAntiStatus(AntiStatusParam param, string[]? scopes)
    {
        param.m_antiList.Clear();
        if (scopes != null)
            param.m_antiList.AddRange(scopes.Distinct());
    }

    /// <summary>Whether the guard blocks the status.</summary>
    public static bool CheckStatusAntiStatus(AntiStatusParam param, Status status) =>
        param.m_antiStatus != AntiStatus.None && param.m_antiList.Contains(CharaInfo.GetStatusTypeStr(status));

    /// <summary>Whether the guard blocks an effect of a skill or trait. A debuff guard lets a push of the AT gauge through.</summary>
    public bool CheckTypeAntiStatus(AntiStatusParam param, ParamType.Type type, float value, float percent)
    {
        if (param.m_antiStatus == AntiStatus.None || !param.m_antiList.Contains(ParamType.GetParamTypeStr(type)))
            return false;
        // Only a debuff guard looks at the sign, and only for the gauge: a percent of 20 passes
        // and -20 is blocked. Other listed types are blocked whatever their sign.
        return param.m_antiStatus == AntiStatus.Status || type != ParamType.Type.ATBGauge || percent < 0 || value < 0;
    }

    bool IsGuarded(Status status) => CheckStatusAntiStatus(m_antiStatus, status) || CheckStatusAntiStatus(m_tokuseiAntiStatus, status);

    /// <summary>
    /// Judges the effect's own value and percent, before SkillPower scales them by skill level.
    /// </summary>
    bool IsGuarded(EffectParam effect) => CheckTypeAntiStatus(m_antiStatus, effect.m_type, effect.m_value, effect.m_percent)
        || CheckTypeAntiStatus(m_tokuseiAntiStatus, effect.m_type, effect.m_value, effect.m_percent);

    /// <summary>
    /// Compares by the numeric order of StoppedBy, so reordering that enum changes every list built
    /// here.
    /// </summary>
    static IEnumerable<string> WordsStoppedBy(StoppedBy guard) => from kind in StatusKinds.All where kind.StoppedBy >= guard select kind.Word;

    /// <summary>
    /// The reverse of the switch in SetAntiStatus; a new kind of guard needs an entry in both.
    /// </summary>
    static Status StatusOf(AntiStatusParam guard) => guard.m_antiStatus switch
    {
        AntiStatus.Status => Status.AntiStatus,
        AntiStatus.Debuff => Status.AntiDebuff,
        _ => Status.None,
    };
}

/*
 * Decides whom a unit's passive applies to, keeps its loop effects in step with the battle, and
 * applies the statuses that a passive grants. The type word of the row in m_passive picks the
 * kind, and the other methods branch on that kind. Scope checks reduce a unit to a
 * StatusScopeCheckParam and compare it with the scope words, both for passives tied to a move and
 * for status passives. SwitchPassiveEffect has to run again when a unit falls or returns, because
 * the loops depend on who on that side is still exposed.
 */
using Element = GlassTide.PersonalityInfo.Element;
using ScopeWord = GlassTide.CharaInfo.StatusScope.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>The values of a passive's "param" column: which moves it applies to.</summary>
    const int ForNormalMoves = 1, ForSpecialMoves = 2, ForAllMoves = 3;

    /// <summary>
    /// Lookup ignores case, so "repeat" finds Repeat. The empty word needs its own entry: without
    /// it, a row with no type would fall through to Status in passiveType.
    /// </summary>
    internal static readonly Dictionary<string, PassiveType> PassiveWords = new(StringComparer.OrdinalIgnoreCase)
    {
        [""] = PassiveType.None, ["REPEAT"] = PassiveType.Repeat, ["STEALTH"] = PassiveType.Stealth, ["EVASION"] = PassiveType.Evasion,
        ["SPY"] = PassiveType.Spy, ["COMBOUP"] = PassiveType.ComboUp, ["SCALE_DEFENSE"] = PassiveType.ScaleDefense,
        ["SCALE_DAMAGE"] = PassiveType.ScaleDamage,
    };

    /// <summary>
    /// Null means that the unit has no passive; passiveType then gives None.
    /// </summary>
    [NotAuthored] public MstPassive? m_passive;
    /// <summary>
    /// Handles of the running loops. Null means not shown, and that is what stops a second loop
    /// from being started over the first.
    /// </summary>
    [NotAuthored] public SceneObject? stealthEffect, evasionEffect;

    [NotAuthored] public MstPassive? passive { get => m_passive; set => m_passive = value; }

    /// <summary>Any word that names no kind names a status.</summary>
    public PassiveType passiveType => m_passive == null ? PassiveType.None : PassiveWords.GetValueOrDefault(m_passive.type, PassiveType.Status);

    /// <summary>Whether any of the scope words matches the unit.</summary>
    public static bool CheckStatusScope(
        StatusScopeCheckParam? checkParam, Status status, IReadOnlyList<CharaInfo.StatusScope>? scopes, bool exePlayerSide, bool noDeadCheck,
        bool noScopesResult)
    {
        if (checkParam == null)
            return true;
        // The caller decides what an empty list means: IsPassiveScope passes false (nobody),
        // PassiveSetStatus passes true (no restriction).
        if (scopes is not { Count: > 0 })
            return noScopesResult;
        // Revival is exempt because its targets are the fallen; with this test it could reach none
        // of them.
        if (status != Status.Revival && !noDeadCheck && checkParam.m_isDead)
            return false;
        // One matching word is enough: Sex_Male with Element_Light accepts a male of another
        // element, and also a female of Light.
        for (int i = 0; i < scopes.Count; i++)
            if (Matches(checkParam, scopes[i], exePlayerSide))
                return true;
        return false;
    }

    /// <summary>
    /// Answers an empty list before the snapshot is built; the result is the same as the static
    /// overload would give.
    /// </summary>
    public bool CheckStatusScope(Status status, IReadOnlyList<CharaInfo.StatusScope>? scopes, bool exePlayerSide, bool noDeadCheck, bool noScopesResult) =>
        scopes is { Count: > 0 } ? CheckStatusScope(GetStatusScopeCheckParam(), status, scopes, exePlayerSide, noDeadCheck, noScopesResult) : noScopesResult;

    /// <summary>
    /// A snapshot of the unit at the time of the call, so build a new one after its state changes.
    /// Without m_param the sex is None, which Sex_None matches.
    /// </summary>
    public StatusScopeCheckParam GetStatusScopeCheckParam() => new()
    {
        m_charaId = m_cid, m_alias = GetAlias(), m_scopeKey = GetScopeKey(), m_posId = m_posIdStr, m_playerSide = m_playerSide,
        m_element = m_element, m_sex = m_param?.GetSex() ?? CharaInfo.Sex.None, m_charaType = GetCharaType(),
        m_isDead = IsDead(), m_isCaptain = IsCaptain(), m_isHalt = IsHalt(),
    };

    /// <summary>Whether the attacker has a passive of that kind for this move and this target. One without scope words applies to nobody.</summary>
    public static bool IsPassiveScope(CharCtrl2 attacker, CharCtrl2 target, MagicData magic, PassiveType type)
    {
        if (attacker.passiveType != type || attacker.m_passive is not { } row)
            return false;
        // Example: param 1 passes a normal move and fails a special one, while param 3 passes
        // both.
        if (row.param != ForAllMoves && row.param != (IsSpecialMove(magic) ? ForSpecialMoves : ForNormalMoves))
            return false;
        // The dead check is off, so a target already down still counts.
        return target.CheckStatusScope(
            Status.None, CharaInfo.ReadStatusScope(row.state_scope), attacker.m_playerSide, noDeadCheck: true, noScopesResult: false);
    }

    /// <summary>Brings the loop effects of a side up to date. A stealthy unit hides only while somebody else can be targeted.</summary>
    public static void SwitchPassiveEffect(bool side, bool start)
    {
        var units = Side(side);
        // Worked out once for the whole side, so that its stealthy units get the same answer
        // within one pass.
        bool canHide = AnyExposed(units);
        foreach (var unit in units)
        {
            if (!unit)
                continue;
            if (unit.IsDead())
                unit.HidePassiveEffect();
            else if (unit.passiveType == PassiveType.Stealth)
                unit.SwitchStealthEffect(canHide, announce: !start);
            else if (unit.passiveType == PassiveType.Evasion && !unit.evasionEffect)
                unit.evasionEffect = unit.ShowEffectOnBody(FightEffect.EvasionLoop);
        }
    }

    public void HidePassiveEffect()
    {
        HideLoop(ref stealthEffect);
        HideLoop(ref evasionEffect);
    }

    /// <summary>Sets the status of a status passive on its targets, at the start of a wave. Returns whom that changed.</summary>
    public PassiveStatusChanged PassiveSetStatus()
    {
        // Other kinds set nothing here, so this can be called on a unit with any passive.
        if (passiveType != PassiveType.Status || m_passive is not { } row)
            return PassiveStatusChanged.None;
        var kind = CharaInfo.GetStatusType(row.type);
        var scopes = CharaInfo.ReadStatusScope(row.state_scope);
        // Zero in the row means the general default, for the interval as well.
        float keepTime = row.keeptime != 0 ? row.keeptime : BattleCtrlParam2.GetStatusKeepTime();
        float interval = row.interval != 0 ? row.interval : BattleCtrlParam2.GetStatusInterval();
        var targetType = kind == Status.Revival ? ActionTargetType.DeadOnly : ActionTargetType.AliveOnly;
        var changed = PassiveStatusChanged.None;
        var sentBack = new List<PassiveAntiParam>();
        foreach (var target in SelectTargetSubStatus(MagicData.typeID.statusOnly, MagicData.GetScope(row.scope), null, targetType, false))
        {
            if (!target.CheckStatusScope(kind, scopes, m_playerSide, noDeadCheck: false, noScopesResult: true))
                continue;
            // A lowering status aimed at a reflecting target skips that target and is queued for
            // this unit. It lands only after the loop, so it cannot alter the unit while later
            // targets are still being calculated.
            if (target.m_antiDamageStatus == AntiDamageStatus.DownReflect && kind.Lowers())
            {
                float reflected = ReflectedPercent(row.rate, kind, "", target);
                sentBack.Add(new PassiveAntiParam { m_status = kind, m_cc = this, m_percent = reflected, m_keeptime = keepTime, m_interval = interval });
                continue;
            }
            // Example: rate 0 gives 100 for an ordinary status; factors of 1.5 from this unit and
            // 0.5 from the target leave 75.
            float percent = PassiveCalcStatus(this, target, kind, row.value, row.rate) * CalcTokuseiResult(kind, "") * target.CalcTokuseiBarrierResult(kind);
            if (target.SetStatus(kind, percent, keepTime, interval, 0))
                changed |= target.SideFlag;
            else if (target.IsGuarded(kind))
            {
                target.ShowEffectOnBody(FightEffect.Nullified);
                VOXEMan.Play(FightSound.Blocked);
                changed |= PassiveStatusChanged.Anti;
            }
        }
        // Set directly, without another look at reflection, so a status cannot bounce back and
        // forth. The flag raised is that of this unit's side.
        foreach (var back in sentBack)
            if (back.m_cc.SetStatus(back.m_status, back.m_percent, back.m_keeptime, back.m_interval, 0))
                changed |= back.m_cc.SideFlag;
        return changed;
    }

    /// <summary>
    /// Poison becomes an amount, not a share: offense 200, power 50 and percent 10 give 25. In the
    /// last arm, percent 0 stands for full strength, 100.
    /// </summary>
    public float PassiveCalcStatus(CharCtrl2 exe, CharCtrl2 target, Status status, int power, float percent) => status switch
    {
        Status.Poison => MathF.Round(PassiveCalcDamage(exe, power) * percent / 100),
        Status.Regene => MathF.Round(PassiveCalcRecovery(target, power, percent) * percent / 100),
        _ => percent != 0 ? percent : 100,
    };

    /// <summary>
    /// A power other than 0 is taken as a fixed amount; otherwise the share comes from the target's
    /// maximum HP, not from that of the unit with the passive.
    /// </summary>
    public float PassiveCalcRecovery(CharCtrl2 target, int power, float percent) => power != 0 ? power : target.m_hpmax * percent / 100;

    public float PassiveCalcDamage(CharCtrl2 exe, int power) => exe.m_offense + power;

    PassiveStatusChanged SideFlag => m_playerSide ? PassiveStatusChanged.Player : PassiveStatusChanged.Enemy;

    void SwitchStealthEffect(bool hides, bool announce)
    {
        // Comes before the early return, so targeting is updated on each pass while the unit
        // hides, not just when the loop starts.
        if (hides)
            Fight.UpdateTarget(this);
        // From here on only real changes count; otherwise each pass would start another loop and
        // announce it again.
        if (hides == (stealthEffect != null))
            return;
        if (hides)
            stealthEffect = ShowEffectOnBody(FightEffect.StealthLoop);
        else
            HideLoop(ref stealthEffect);
        if (announce)
            ShowEffect(hides ? BattleCtrl2.s_passiveEffectUp : BattleCtrl2.s_passiveEffectDown);
    }

    static void HideLoop(ref SceneObject? effect)
    {
        if (effect)
            BattleCtrl2.HideEffect(effect);
        // Must be cleared even if the object is already gone, since the null test in
        // SwitchStealthEffect would still take the loop as shown.
        effect = null;
    }

    /// <summary>
    /// An unlisted word matches nobody. Only CharaId needs the acting side; the rest read the
    /// snapshot alone.
    /// </summary>
    static bool Matches(StatusScopeCheckParam unit, CharaInfo.StatusScope scope, bool exePlayerSide) => scope.m_type switch
    {
        ScopeWord.CharaId => MatchesName(unit, scope.m_typeStr, exePlayerSide),
        ScopeWord.Sex_Male => unit.m_sex == CharaInfo.Sex.Male,
        ScopeWord.Sex_Female => unit.m_sex == CharaInfo.Sex.Female,
        ScopeWord.Sex_None => unit.m_sex == CharaInfo.Sex.None,
        ScopeWord.Element_None => unit.m_element == Element.None,
        ScopeWord.Element_Magic => unit.m_element == Element.Magic,
        ScopeWord.Element_Military => unit.m_element == Element.Military,
        ScopeWord.Element_Spirit => unit.m_element == Element.Spirit,
        ScopeWord.Element_Light => unit.m_element == Element.Light,
        ScopeWord.Element_Darkness => unit.m_element == Element.Darkness,
        ScopeWord.Chara_Human => unit.m_charaType == CharaInfo.Type.Human,
        ScopeWord.Chara_VTank => unit.m_charaType == CharaInfo.Type.VTank,
        ScopeWord.Chara_UAV => unit.m_charaType == CharaInfo.Type.UAV,
        ScopeWord.Chara_Spirit => unit.m_charaType == CharaInfo.Type.Spirit,
        ScopeWord.Chara_NoMove => unit.m_charaType == CharaInfo.Type.NoMove,
        ScopeWord.Chara_Monolith => unit.m_charaType == CharaInfo.Type.Monolith,
        ScopeWord.Chara_Captain => unit.m_isCaptain,
        ScopeWord.Halt => unit.m_isHalt,
        _ => false,
    };

    /// <summary>In a duel the same person can stand on both sides, and a name means the own one.</summary>
    static bool MatchesName(StatusScopeCheckParam unit, string name, bool exePlayerSide)
    {
        // Monoliths are never matched by name, only by words such as Chara_Monolith. Outside a
        // duel the side plays no part.
        if (unit.m_charaType == CharaInfo.Type.Monolith || (BattleInfo2.s_inst is { isPVP: true } && unit.m_playerSide != exePlayerSide))
            return false;
        return name == unit.m_charaId || name == unit.m_alias || name == unit.m_scopeKey;
    }
}

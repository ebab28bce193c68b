/*
 * Turns the trait records of a unit into added HP, an added level, multipliers, a guard and
 * changed battle stats. ApplyTokusei only stores a record; the effects appear when
 * ResetTokuseiParam, ApplyAppliedTokuseiPriority and ApplyAppliedTokusei run in that order. Both
 * passes walk the same list, skip guarded records and get their numbers from TraitPower. The
 * multipliers are separate fields reached through Multiplier, which relies on ScaledStatuses and
 * the effect types having the same order.
 */
using Param = GlassTide.ParamType.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

// The unit keeps records of its traits and derives their effects at every rebuild: the priority pass before the bases, the stat pass after.
public partial class CharCtrl2
{
    /// <summary>Level-ups first, since they change the bases that the others refer to.</summary>
    [NotAuthored] public List<AppliedTokusei> m_appliedTokuseis = [];

    /// <summary>
    /// The HP is a sum over the records, while the level holds only what the last level-up gave.
    /// </summary>
    public int m_tokuseiAddHp, m_tokuseiAddLv;

    /// <summary>Multiplies the damage that this unit takes.</summary>
    public float m_tokuseiDefDown = 1;

    /// <summary>Multiply the statuses that this unit gives.</summary>
    public float m_tokuseiStateStun = 1, m_tokuseiStateStunUp = 1, m_tokuseiStateAtkDown = 1, m_tokuseiStateDefDown = 1,
        m_tokuseiStateAgiDown = 1, m_tokuseiStateAtkUp = 1, m_tokuseiStateDefUp = 1, m_tokuseiStateAgiUp = 1;

    /// <summary>Multiply the statuses that this unit receives.</summary>
    public float m_tokuseiBarrierStun = 1, m_tokuseiBarrierStunUp = 1, m_tokuseiBarrierAtkDown = 1, m_tokuseiBarrierDefDown = 1,
        m_tokuseiBarrierAgiDown = 1, m_tokuseiBarrierAtkUp = 1, m_tokuseiBarrierDefUp = 1, m_tokuseiBarrierAgiUp = 1;

    /// <summary>The statuses that have multipliers, in the order of their effect types.</summary>
    static readonly Status[] ScaledStatuses =
        [Status.Stun, Status.StunUp, Status.OffenseDown, Status.DefenseDown, Status.AgiDown, Status.OffenseUp, Status.DefenseUp, Status.AgiUp];

    public float tokuseiDefDown => m_tokuseiDefDown;

    /// <summary>Adds a record, which acts from the next rebuild on. An opponent's level change never joins one from the own side.</summary>
    public void ApplyTokusei(TokuseiInfo.AddParam param, int tokuseiLv, int count, int release, bool side)
    {
        var record = new AppliedTokusei { m_param = param, m_tokuseiLv = tokuseiLv, m_headcount = count, m_releaseLv = release, m_side = side };
        if (param.m_type != Param.LevelUp)
        {
            m_appliedTokuseis.Add(record);
            return;
        }
        // Level-ups stay together at the front, so their count is the index right behind them:
        // with two level-ups and three other records, the new one goes in at index 2. An own-side
        // record may join an opponent's; being later, it overwrites the added level.
        var levelUps = m_appliedTokuseis.FindAll(trait => trait.m_param?.m_type == Param.LevelUp);
        if (side || !levelUps.Exists(trait => trait.m_side))
            m_appliedTokuseis.Insert(levelUps.Count, record);
    }

    /// <summary>It accumulates: <see cref="ResetTokuseiParam"/> has to come first.</summary>
    public void ApplyAppliedTokuseiPriority(string? growId)
    {
        foreach (var trait in m_appliedTokuseis)
            ApplyTokuseiParamPriority(trait, growId);
    }

    public void ApplyAppliedTokusei(string? growId)
    {
        foreach (var trait in m_appliedTokuseis)
            ApplyTokuseiParam(trait, growId);
    }

    public void ApplyTokuseiParamPriority(AppliedTokusei tokusei, string? growId)
    {
        // A skipped record keeps the m_result of an earlier run.
        if (tokusei.m_param is not { } effect || IsGuarded(effect))
            return;
        switch (effect.m_type)
        {
            case Param.MaxHP:
                // The cast drops the fraction of each record before summing: two powers of 10.9
                // add 20, not 21.
                int added = (int)TraitPower(tokusei, m_baseHP);
                m_tokuseiAddHp += added;
                tokusei.m_result = added;
                break;
            // The range test needs these effect types to be contiguous. A type added inside it
            // also needs a case in Multiplier, which throws otherwise.
            case >= Param.StateDownStun and <= Param.BarrierSpdUp:
                tokusei.m_result = TraitPower(tokusei, 1);
                ref float multiplier = ref Multiplier(effect.m_type);
                // Reductions are subtracted, not multiplied: two of 0.3 leave 0.4, and two of 0.6
                // stop at 0, because a negative multiplier would turn the effect round.
                multiplier = MathF.Max(0, multiplier - tokusei.m_result);
                break;
            case Param.DefDown:
                tokusei.m_result = TraitPower(tokusei, 1);
                // Works upwards, unlike the multipliers above: a power of 0.2 makes the unit take
                // 1.2 times the damage.
                m_tokuseiDefDown += tokusei.m_result;
                break;
            case Param.LevelUp:
                // Counted from m_lv, which GrowToLevel does not write, so a second level-up
                // replaces the first instead of stacking on it.
                m_tokuseiAddLv = (int)TraitPower(tokusei, m_param.m_lv);
                tokusei.m_result = m_tokuseiAddLv;
                GrowToLevel(m_param.m_lv + m_tokuseiAddLv, growId);
                break;
            case Param.AntiStatus or Param.AntiDebuff:
                var guard = effect.m_type == Param.AntiStatus ? Status.AntiStatus : Status.AntiDebuff;
                RemoveWhatGuardBlocks(guard);
                // Wipes what earlier records in the list did to the multipliers; later ones that
                // pass the guard check build on the fresh values. HP and level already added stay.
                ResetMultipliers(keepResistances: guard == Status.AntiDebuff);
                SetAntiStatus(m_tokuseiAntiStatus, guard, 100, Untimed, FromType.Tokusei, 1);
                break;
            // Changes nothing on the unit here; the power is only left in m_result.
            case Param.CadSkill:
                tokusei.m_result = TraitPower(tokusei, 1);
                break;
        }
    }

    /// <summary>
    /// Runs once the bases are final. Each power is taken from the base stat, not from the running
    /// total, so percentages of several traits do not compound.
    /// </summary>
    public void ApplyTokuseiParam(AppliedTokusei tokusei, string? growId)
    {
        if (tokusei.m_param is not { } effect || IsGuarded(effect))
            return;
        if (effect.m_type == Param.Offense)
            tokusei.m_result = AddToStat(ref m_offense, TraitPower(tokusei, m_baseOffense));
        else if (effect.m_type == Param.Defense)
            tokusei.m_result = AddToStat(ref m_defense, TraitPower(tokusei, m_baseDefense));
        else if (effect.m_type == Param.Agi)
            tokusei.m_result = AddToStat(ref m_agi, TraitPower(tokusei, m_baseAgi));
    }

    /// <summary>
    /// Clears only derived values and keeps the records, so that the next passes can derive
    /// everything again.
    /// </summary>
    public void ResetTokuseiParam()
    {
        m_tokuseiAddHp = 0;
        m_tokuseiAddLv = 0;
        ResetMultipliers(keepResistances: false);
        m_tokuseiAntiStatus.m_antiStatus = AntiStatus.None;
        m_tokuseiAntiStatus.m_antiList.Clear();
    }

    /// <summary>
    /// Forgets the records too, so later rebuilds have nothing to derive from until ApplyTokusei
    /// adds new ones.
    /// </summary>
    public void ResetAppliedTokusei()
    {
        ResetTokuseiParam();
        m_appliedTokuseis.Clear();
    }

    /// <summary>The multiplier of a status that this unit gives. That of an assist magic is never scaled.</summary>
    public float CalcTokuseiResult(Status status, string? assist) => string.IsNullOrEmpty(assist) ? MultiplierOf(status, Param.StateDownStun) : 1;

    /// <summary>The multiplier of a status that this unit receives.</summary>
    public float CalcTokuseiBarrierResult(Status status) => MultiplierOf(status, Param.BarrierStun);

    /// <summary>
    /// Needs m_param.info to be set. An empty growId falls back to the unit's own growth type, and
    /// if no parameters are found for the level, all stats stay as they were.
    /// </summary>
    void GrowToLevel(int level, string? growId)
    {
        var info = m_param.info!;
        if (ParamWatcher.CulcCharaParam(m_cid, level, string.IsNullOrEmpty(growId) ? info.m_growType : growId) is not { } grown)
            return;
        info.m_hp = grown.m_hp;
        info.m_offense = grown.m_offense;
        info.m_defense = grown.m_defense;
        // Monoliths and halted units stay at speed 0 at any level.
        info.m_spd = IsMonolith() || IsHalt() ? 0 : grown.m_spd;
        if (!m_model)
            return;
        // The model must hold the grown values before TakeBaseStats is handed it; without a model
        // only the info is updated.
        m_model.m_baseHP = info.m_hp;
        m_model.m_baseOffense = info.m_offense;
        m_model.m_baseDefense = info.m_defense;
        m_model.m_baseAgi = info.m_spd;
        TakeBaseStats(m_model);
    }

    /// <summary>Resistances are the barriers against harmful statuses: the only multipliers that help the unit.</summary>
    void ResetMultipliers(bool keepResistances)
    {
        m_tokuseiDefDown = 1;
        for (int i = 0; i < ScaledStatuses.Length; i++)
        {
            Multiplier(Param.StateDownStun + i) = 1;
            // With keepResistances, only barriers against statuses that lower something survive;
            // the multipliers for given statuses and the damage factor are reset either way.
            if (!keepResistances || !ScaledStatuses[i].Lowers())
                Multiplier(Param.BarrierStun + i) = 1;
        }
    }

    /// <summary>
    /// The status's index is the offset from the first effect type of its group: AgiDown is at 4,
    /// so counting from BarrierStun it reaches BarrierSpdDown.
    /// </summary>
    float MultiplierOf(Status status, Param first)
    {
        int index = Array.IndexOf(ScaledStatuses, status);
        // A status without a multiplier counts as 1; its index of -1 must not reach Multiplier.
        return index < 0 ? 1 : Multiplier(first + index);
    }

    /// <summary>
    /// Returns the field itself, not its value, so that reading, reducing and resetting share this
    /// one mapping.
    /// </summary>
    ref float Multiplier(Param type)
    {
        switch (type)
        {
            case Param.StateDownStun: return ref m_tokuseiStateStun;
            case Param.StateDownStunUp: return ref m_tokuseiStateStunUp;
            case Param.StateDownAtkDown: return ref m_tokuseiStateAtkDown;
            case Param.StateDownDefDown: return ref m_tokuseiStateDefDown;
            case Param.StateDownSpdDown: return ref m_tokuseiStateAgiDown;
            case Param.StateDownAtkUp: return ref m_tokuseiStateAtkUp;
            case Param.StateDownDefUp: return ref m_tokuseiStateDefUp;
            case Param.StateDownSpdUp: return ref m_tokuseiStateAgiUp;
            case Param.BarrierStun: return ref m_tokuseiBarrierStun;
            case Param.BarrierStunUp: return ref m_tokuseiBarrierStunUp;
            case Param.BarrierAtkDown: return ref m_tokuseiBarrierAtkDown;
            case Param.BarrierDefDown: return ref m_tokuseiBarrierDefDown;
            case Param.BarrierSpdDown: return ref m_tokuseiBarrierAgiDown;
            case Param.BarrierAtkUp: return ref m_tokuseiBarrierAtkUp;
            case Param.BarrierDefUp: return ref m_tokuseiBarrierDefUp;
            case Param.BarrierSpdUp: return ref m_tokuseiBarrierAgiUp;
            default: throw new ArgumentOutOfRangeException(nameof(type), type, "This effect type has no multiplier.");
        }
    }

    /// <summary>
    /// Dereferences m_param, so callers check it for null first, as both passes do.
    /// </summary>
    static float TraitPower(AppliedTokusei trait, float baseValue) => TokuseiInfo.CalcTokuseiPowerForBattle(
        trait.m_tokuseiLv, trait.m_param!.m_growRate, baseValue, trait.m_param.m_value, trait.m_param.m_percent, trait.m_headcount, trait.m_releaseLv);
}

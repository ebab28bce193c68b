using ActType = GlassTide.BtlTouchCtrl.ActType;

namespace GlassTide;

/// <summary>
/// The battle AI: it plays the opponent in duels, and our side in auto-play. It answers with the record that a gesture would make.
/// <list type="bullet">
/// <item>BattlePVP.cs: the tactics of each side, and the order of the rules</item>
/// <item>BattlePVP.Measures.cs: what it looks at: HP, gauges, statuses, who would die</item>
/// <item>BattlePVP.Rules.cs: the rules that choose who acts</item>
/// <item>BattlePVP.Chains.cs: waiting for a teammate, and the order of a chain</item>
/// <item>BattlePVP.Specials.cs, BattlePVP.StatusSpecials.cs: whether a special is worth its SP, and at whom</item>
/// <item>BattlePVP.Targets.cs: the target of a normal attack</item>
/// </list>
/// </summary>
public sealed partial class BattlePVP : Component
{
    /// <summary>Who used each side's last special: the others get their turn more often.</summary>
    CharCtrl2? m_pvpSpUseCharaP, m_pvpSpUseCharaE;

    Tactics? m_tacticsP, m_tacticsE;

    /// <summary>A row of the tactics table. Only the weights of the target search steer the AI.</summary>
    public sealed class Tactics(MstTactics row)
    {
        public readonly string m_id = row.mst_tactics_id, m_viewstr = row.viewstr;
        public readonly int m_number = (int)row.number;
        public readonly bool m_enable = row.enable != 0;

        /// <summary>For one target, for two, and so on; null without weights.</summary>
        public readonly TargetSearchParam[]? m_targetSearch = row.target_search.Length == 0 ? null : Array.ConvertAll(row.target_search, weights =>
            new TargetSearchParam(weights.hp, weights.atk, weights.spd, weights.combo_rate, weights.rarity, weights.element,
                weights.enemy_all_n, weights.enemy_all_s, weights.rand_min, weights.rand_max));

        public readonly record struct TargetSearchParam(
            int m_hp, int m_atk, int m_spd, int m_combo_x, int m_rarity, int m_element, int m_wide_n, int m_wide_s, int m_rand_min = 0, int m_rand_max = 0);
    }

    /// <summary>A decision; an empty target leaves the choice to the fight.</summary>
    public sealed record RoutineResult(BtlTouchCtrl.TouchInfo m_touch, string m_aiTarget);

    /// <summary>The field as one side sees it in this frame. <paramref name="Sp"/> counts whole bars.</summary>
    readonly record struct Situation(bool Side, int Sp, FighterList Own, FighterList Ready, FighterList Targets)
    {
        /// <summary>The ready fighters whose special can be used and paid for.</summary>
        public FighterList Casters =>
            Sp < 1 ? default : Ready.Where(Sp, static (cc, sp) => cc.IsSpecialMagicUsable() && cc.GetSpecialMagicGaugeUseCount() <= sp);

        /// <summary>A fighter that can end a chain with its special saves the SP for that.</summary>
        public bool SavesForCombo(CharCtrl2 cc) => Own.Count > 1 && CheckComboSpUsable(Side, cc, false);
    }

    readonly record struct Choice(FighterList Units, ActType Kind, string Target);

    public static Tactics? FindTactics(BattleInfo2.NPCCmd aiCmd) =>
        ParamWatcher.mst_tactics_array[BattleInfo2.GetNpcCmdTypeStr(aiCmd)] is { mst_tactics_id.Length: > 0 } row ? new Tactics(row) : null;

    public void WaveInit()
    {
        WaveTerm();
        m_tacticsP ??= FindTactics(BattleInfo2.s_inst!.pvpNpcCmd(true));
        m_tacticsE ??= FindTactics(BattleInfo2.s_inst!.pvpNpcCmd(false));
    }

    public void WaveTerm() => m_pvpSpUseCharaP = m_pvpSpUseCharaE = null;

    /// <summary>What a side does in this frame; null when it does nothing.</summary>
    public RoutineResult? MainRoutine(BattleCtrl2_Main parent, bool playerSide)
    {
        if (BattleCtrl2.IsPause())
            return null;
        var own = Standing(playerSide);
        var ready = own.Where(static cc => cc.IsActionEnable());
        var targets = Standing(!playerSide).Except(CharCtrl2.IsStealth);
        if (ready.IsEmpty || targets.IsEmpty)
            return null;
        var field = new Situation(playerSide, parent.GetSpGaugeCount(playerSide), own, ready, targets);
        var tactics = playerSide ? m_tacticsP : m_tacticsE;

        var choice = WipeOutBySpecial(field) ?? WipeOutByAttack(field) ?? UseStatuses(field) ?? DrawOutBarriers(field)
            ?? Heal(field) ?? KillByAttack(field) ?? WaitOrGo(field, parent.GetSpGaugeCountMax());
        if (choice is { Units.Count: > 1 } chain)
            choice = OrderChain(field, tactics, chain.Units);
        if (choice is { Units.Count: 1, Kind: ActType.Attack } single)
            choice = AimSingleAttack(field, tactics, single);
        return choice is { Units.IsEmpty: false } made ? Commit(playerSide, made) : null;
    }

    static FighterList Standing(bool playerSide) =>
        new FighterList(BattleCtrl2.s_inst!.GetPlayers(playerSide)).Where(static cc => cc.IsStanding());

    static Choice? Choose(CharCtrl2? cc, ActType kind, CharCtrl2? target = null) => cc ? new Choice(new FighterList(cc), kind, target?.posId ?? "") : null;

    ref CharCtrl2? LastSpecialUser(bool playerSide) => ref playerSide ? ref m_pvpSpUseCharaP : ref m_pvpSpUseCharaE;

    RoutineResult Commit(bool playerSide, in Choice choice)
    {
        var touch = new BtlTouchCtrl.TouchInfo { type = choice.Kind };
        foreach (var cc in choice.Units)
        {
            touch.lst.Add(cc.posId);
            cc.aiActionInit = false;
        }
        if (choice.Kind == ActType.Special)
            LastSpecialUser(playerSide) = choice.Units[0];
        return new RoutineResult(touch, choice.Target);
    }
}

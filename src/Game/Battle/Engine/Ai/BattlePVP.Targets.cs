using Weights = GlassTide.BattlePVP.Tactics.TargetSearchParam;

namespace GlassTide;

// The target of a normal attack: every sensible target gets points by the weights of the side's tactics.
public partial class BattlePVP
{
    /// <summary>For tactics without weights: against one target, two, and more.</summary>
    static readonly Weights[] DefaultWeights =
    [
        new(m_hp: 100, m_atk: 0, m_spd: 0, m_combo_x: 0, m_rarity: 0, m_element: 0, m_wide_n: 0, m_wide_s: 0),
        new(m_hp: 30, m_atk: 20, m_spd: 20, m_combo_x: 10, m_rarity: 10, m_element: 50, m_wide_n: 10, m_wide_s: 20),
        new(m_hp: 30, m_atk: 10, m_spd: 10, m_combo_x: 50, m_rarity: 20, m_element: 70, m_wide_n: 20, m_wide_s: 20),
    ];

    public readonly record struct SearchWork(string m_posId, int m_point);

    /// <summary>The position id of the best target for those attackers, the last of whom strikes hardest; empty when none is sensible.</summary>
    public static string GetAttackTarget(Tactics? tactics, FighterList actives, FighterList targets)
    {
        var sensible = targets.Where(actives, IsSensibleTarget);
        if (sensible.IsEmpty)
            return "";
        var rows = tactics?.m_targetSearch ?? DefaultWeights;
        var weights = rows[Math.Min(rows.Length, targets.Count) - 1];
        var byHp = SortCharasByHP(sensible, true);
        var byPower = sensible.SortedBy(AttackPower);
        var byAgility = sensible.SortedBy(static cc => cc.agi);
        var byCombo = sensible.SortedBy(static cc => (int)(cc.GetComboDamageRatioN() * KeyPerRatio));

        SearchWork? best = null;
        foreach (var cc in sensible)
        {
            int points = BasePoints(weights, actives.Last()!, cc) + byHp.IndexOf(cc) * weights.m_hp + byPower.IndexOf(cc) * weights.m_atk
                + byAgility.IndexOf(cc) * weights.m_spd + byCombo.IndexOf(cc) * weights.m_combo_x;
            if (best == null || points > best.Value.m_point)
                best = new SearchWork(cc.posId, points);
        }
        return best!.Value.m_posId;
    }

    public static FighterList SortCharas(FighterList lst, bool descend) => lst.SortedBy(static cc => cc.aiSortVal, descend);

    public static FighterList SortCharasByHP(FighterList lst, bool descend) => lst.SortedBy(Hp, descend);

    /// <summary>Those whom the status of a magic can reach.</summary>
    public static FighterList GetTargetScope(CharCtrl2 exe, FighterList charas, FighterList targets, MagicData spdata)
    {
        if (spdata.m_scope is MagicData.scopeID.all or MagicData.scopeID.element)
            return InScope(charas.Concat(targets), exe, spdata);
        return InScope(spdata.m_scope.AimsAtEnemies() ? targets : charas, exe, spdata);
    }

    /// <summary>Not a sleeper, who would wake; not a barrier; and a counter only when it will not survive.</summary>
    static bool IsSensibleTarget(CharCtrl2 target, FighterList attackers)
    {
        if (!target.IsStanding() || CancelsDamage(target) || target.status == CharaInfo.Status.Sleep)
            return false;
        if (target.antiDamageStatus != CharaInfo.Status.Counter)
            return true;
        long damage = 0;
        foreach (var cc in attackers)
            if (cc.GetNormalMagic() is { } magic)
                damage += EstimateDamage(target, cc, magic);
        return target.hp <= damage;
    }

    static int BasePoints(in Weights weights, CharCtrl2 attacker, CharCtrl2 target)
    {
        float factor = BattleCtrlParam2.GetElementMerits(attacker.element, target.element, attacker.elementUp, attacker.elementDown,
            attacker.param?.GetPersonality("")?.m_element_reinforce, target.param?.GetPersonality("")?.m_element_reinforce);
        int elementPoints = factor switch
        {
            > 1 => weights.m_element,
            1 => weights.m_element / 2,
            _ => 0,
        };
        return elementPoints + weights.m_rarity * (int)target.GetMainCardRarity()
            + (HasWideAttack(target) ? weights.m_wide_n : 0) + (HasWideSpecial(target) ? weights.m_wide_s : 0)
            + Chance.Range(weights.m_rand_min, weights.m_rand_max);
    }
}

using Element = GlassTide.PersonalityInfo.Element;

namespace GlassTide;

/// <summary>
/// The arithmetic of a fight, on plain numbers. The order of the operations and their number types are part of the rules: a result
/// is truncated, so another order or precision changes it by a point.
/// </summary>
public static class BattleMath
{
    const float HighestInitialActiveTime = 90;
    const int HighestAgility = 255;

    /// <summary>This part of the attack gets through any defense.</summary>
    const double FloorDivisor = 24;

    const double SoloSpLimit = 0.1, LinkSpLimit = 0.2;

    /// <summary>Everything that the damage of one hit depends on.</summary>
    public readonly record struct Blow()
    {
        public float Attack { get; init; }
        public float Defense { get; init; }

        /// <summary>The random factors of the main term and of the floor term.</summary>
        public float Spread { get; init; } = 1;

        public float FloorSpread { get; init; } = 1;
        public float ElementRatio { get; init; } = 1;
        public float Rate { get; init; } = 1;

        /// <summary>1.2 takes a fifth off the damage, 0.8 adds a fifth.</summary>
        public float DefenseStatus { get; init; } = 1;

        public float OffenseStatus { get; init; } = 1;
        public float TraitRatio { get; init; } = 1;
    }

    public static long Damage(in Blow blow)
    {
        double main = blow.ElementRatio * (blow.Spread * ((double)blow.Attack - blow.Defense) * blow.Rate);
        double damage = Math.Max(0, main) + blow.FloorSpread * (blow.Attack / FloorDivisor);
        damage -= (blow.DefenseStatus - 1) * damage;
        damage = Math.Max(damage, 0);
        return (long)(damage * blow.OffenseStatus * blow.TraitRatio);
    }

    /// <summary>Magic beats Military beats Spirit beats Magic; Light and Darkness beat each other.</summary>
    public static int ElementMerit(Element attacker, Element target) => (attacker, target) switch
    {
        (Element.Magic, Element.Military) or (Element.Military, Element.Spirit) or (Element.Spirit, Element.Magic) => 1,
        (Element.Military, Element.Magic) or (Element.Spirit, Element.Military) or (Element.Magic, Element.Spirit) => -1,
        (Element.Light, Element.Darkness) or (Element.Darkness, Element.Light) => 1,
        _ => 0,
    };

    /// <summary>The two reinforcements are the cards' percentages.</summary>
    public static float ElementRatio(float attackReinforce, float defenseReinforce, float questRatio, float unitRatio) =>
        (attackReinforce + 100 - defenseReinforce) / 100 * questRatio * unitRatio;

    /// <summary>The gauge with which a fighter enters, out of 100.</summary>
    public static float InitialActiveTime(int speedLevel, float perLevel) =>
        MathF.Min(HighestInitialActiveTime, (speedLevel - 1) * perLevel * 2 * 30 / 100 + 30);

    /// <summary>The speed of a gauge before statuses. A fighter without agility never acts.</summary>
    public static float ActiveTimeSpeed(int agility, float scriptRatio, float mentalRatio, int speedLevel, float basis, float perLevel)
    {
        float capped = Math.Min(agility, HighestAgility);
        return capped <= 0 ? 0 : mentalRatio * (capped * scriptRatio) + basis + perLevel * (speedLevel - 1);
    }

    /// <summary>SP bars for one hit, by the share of the target's HP that it took.</summary>
    public static float SpGain(long damage, int hpmax, int linkCount)
    {
        if (hpmax <= 0)
            return 0;
        double share = (double)damage / hpmax;
        return (float)(linkCount == 1 ? Math.Min(share, SoloSpLimit) : linkCount * Math.Min(share, LinkSpLimit));
    }

    /// <summary>One tick of poison or regeneration; no percentage means all of the amount.</summary>
    public static float Tick(int percent, float amount) => (percent != 0 ? percent : 100) * amount / 100;

    /// <summary>Rounded up, in 32 bits: in 64 bits a tenth of a bar would be 11 points.</summary>
    public static int SpPoints(int pointsPerBar, float bars) => (int)MathF.Ceiling(pointsPerBar * bars);
}

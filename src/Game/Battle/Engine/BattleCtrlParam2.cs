using Element = GlassTide.PersonalityInfo.Element;
using ElementReinforce = GlassTide.PersonalityInfo.ElementReinforce;

namespace GlassTide;

/// <summary>
/// The tuning values of a battle, and its formulas applied to fighters. The arithmetic itself is in <see cref="BattleMath"/>.
/// </summary>
public partial class BattleCtrlParam2 : Component
{
    public const float s_statusKeepTime = StatusKinds.KeepTime, m_statusInterval = StatusKinds.Interval;

    public static BattleCtrlParam2? s_inst;

    /// <summary>The damage ratio of a chain of one to five fighters.</summary>
    public float[] m_linkDamageRatioDefault = [1.0f, 1.4f, 2.0f, 2.8f, 4.0f];

    [NotAuthored] public float[] m_linkDamageRatio = [];
    public float m_elementMeritUpDefault = 1.5f, m_elementMeritDownDefault = 0.75f;

    /// <summary>The ratios in use; a negative one is replaced by its default.</summary>
    public float m_elementMeritUp = -1, m_elementMeritDown = -1;

    /// <summary>Frames that an enemy waits with a full gauge before it acts.</summary>
    public int m_enemyActionDelayFrame = 2;

    public float m_actionIntervalDefault = 0.2f;
    public float m_dmgrate = 1;

    /// <summary>Divides the gain of all gauges: a larger value is a slower battle.</summary>
    public float m_btlspeed = 8.33f;

    /// <summary>Shares of the maximum HP: below the first a fighter is in a pinch, a hit of the second is a heavy one.</summary>
    public float m_pinchBorder = 0.3f, m_criticalDamageRatio = 0.5f;

    public float m_cardbaseagi = 10, m_cardlvagi = 12;

    static BattleCtrlParam2() => World.ResetsStaticsOf(typeof(BattleCtrlParam2));

    static BattleCtrlParam2 Values => s_inst ?? throw new InvalidOperationException("No BattleCtrlParam2: the battle formulas need a battle scene");

    public static float GetStatusKeepTime() => s_statusKeepTime;

    public static float GetStatusInterval() => m_statusInterval;

    public static float GetPinchBorder() => Values.m_pinchBorder;

    public static float GetCriticalDamageRatio() => Values.m_criticalDamageRatio;

    public static int GetEnemyActionDelay() => Values.m_enemyActionDelayFrame;

    public static float GetActionInterval() => Values.m_actionIntervalDefault;

    /// <summary><paramref name="c"/> is the chain's length minus 1; longer chains count as the longest of the table.</summary>
    public static float GetLinkDamageRatio(int c) => Values.m_linkDamageRatio[Math.Clamp(c, 0, Values.m_linkDamageRatio.Length - 1)];

    public static void SetElementDamageUpRatio(float v) => Values.m_elementMeritUp = v > 0 ? v : Values.m_elementMeritUpDefault;

    public static void SetElementDamageDownRatio(float v) => Values.m_elementMeritDown = v > 0 ? v : Values.m_elementMeritDownDefault;

    public static float CalcInitialActiveTime(CharCtrl2 cc) => BattleMath.InitialActiveTime(SpeedLevel(cc), Values.m_cardlvagi);

    public static float GetBaseActiveTimeSpeed(CharCtrl2 cc) => cc.GetAgiStatusCoef()
        * BattleMath.ActiveTimeSpeed(cc.agi, cc.js_spd, cc.GetAgiMentalCoef(), SpeedLevel(cc), Values.m_cardbaseagi, Values.m_cardlvagi);

    /// <summary>Gauge points for this frame. The agility status counts twice: here and in the base speed.</summary>
    public static float CalcActiveTimeSpeed(CharCtrl2 cc) => cc.GetAgiStatusCoef() * (GetBaseActiveTimeSpeed(cc) * Clock.Delta / Values.m_btlspeed);

    /// <summary>The SP bars that one hit earns.</summary>
    public static float CalcSpGaugePoint(long damage, int hpmax, int linkCount) => BattleMath.SpGain(damage, hpmax, linkCount);

    public static float CalcAbsorbSpGaugePoint(float percentf) => MathF.Max(percentf, 0.01f);

    public static float GetCardPow(MagicData magic) => magic.m_personalityAttackRatio * magic.m_power;

    /// <summary>1 for an advantage, -1 for a disadvantage, else 0.</summary>
    public static int GetElementMerit(Element attackerElement, Element targetElement) => BattleMath.ElementMerit(attackerElement, targetElement);

    public static float GetElementMerits(
        Element attackerElement, Element targetElement, float elementUp, float elementDown, ElementReinforce? atkerf, ElementReinforce? deferf) =>
        GetElementMerit(attackerElement, targetElement) switch
        {
            > 0 => BattleMath.ElementRatio(atkerf?.advantage_atk ?? 0, deferf?.disadvantage_def ?? 0, Values.m_elementMeritUp, elementUp),
            < 0 => BattleMath.ElementRatio(atkerf?.disadvantage_atk ?? 0, deferf?.advantage_def ?? 0, Values.m_elementMeritDown, elementDown),
            _ => 1,
        };

    /// <summary>
    /// The damage of one magic before chain and combo ratios. A sub card's special counts without its bearer's attack, statuses and
    /// element. An <paramref name="atk_replace"/> of 0 or more stands in for the attacker's offense.
    /// </summary>
    public static long CalcDamage(MagicData magic, CharCtrl2 attacker, CharCtrl2 target, bool withDispel, float atk_replace)
    {
        bool own = !magic.IsAssist;
        var card = attacker.param?.GetPersonality(magic.m_assistPosition);
        var element = own ? attacker.element : card?.m_element ?? Element.None;
        float offense = atk_replace >= 0 ? atk_replace : attacker.offense;
        float defense = target.defense * target.js_def;
        if (CharCtrl2.IsPassiveScope(attacker, target, magic, CharCtrl2.PassiveType.ScaleDefense))
            defense *= 1 - attacker.passive!.value / 100f;
        return BattleMath.Damage(new BattleMath.Blow
        {
            Attack = (own ? attacker.GetOffenseMentalCoef() : 1) * (GetCardPow(magic) + (own ? offense : 0) * attacker.js_atk),
            Defense = target.GetDefenseMentalCoef() * defense,
            Spread = Chance.Range(magic.m_damageMin, magic.m_damageMax),
            FloorSpread = Chance.Range(magic.m_damageMin, magic.m_damageMax),
            ElementRatio = GetElementMerits(element, target.element, own ? attacker.elementUp : 1, own ? attacker.elementDown : 1,
                card?.m_element_reinforce, target.param?.GetPersonality("")?.m_element_reinforce),
            Rate = Values.m_dmgrate,
            DefenseStatus = withDispel ? 1 : target.GetDefenseStatusCoef(),
            OffenseStatus = own ? attacker.GetOffenseStatusCoef() : 1,
            TraitRatio = target.tokuseiDefDown,
        });
    }

    public static int CalcRecovery(MagicData magic, CharCtrl2 exe, CharCtrl2 target)
    {
        float amount = magic.m_power != 0
            ? magic.m_power * magic.m_personalityAttackRatio
            : magic.m_percent * magic.m_personalityAttackRatio * target.hpmax / 100;
        return (int)(amount * Chance.Range(magic.m_damageMin, magic.m_damageMax));
    }

    public static int CalcPoisonDamage(MagicData magic, CharCtrl2 exe, CharCtrl2 target) => exe.offense + (int)GetCardPow(magic);

    /// <summary>The amount of one tick for poison and regeneration; for other statuses their chance or strength in percent.</summary>
    public static int CalcStatusPercent(MagicData magic, CharCtrl2 exe, CharCtrl2 target) => magic.m_status switch
    {
        CharaInfo.Status.Poison => (int)MathF.Round(BattleMath.Tick(magic.m_percent, CalcPoisonDamage(magic, exe, target))),
        CharaInfo.Status.Regene => (int)MathF.Round(BattleMath.Tick(magic.m_percent, CalcRecovery(magic, exe, target))),
        _ => (int)(magic.m_percent * magic.m_personalityAttackRatio),
    };

    /// <summary>The same for a status of a master record, such as a magic's secondary status.</summary>
    public static float CalcStatusPercent(MagicInfo magic, MagicInfo.MagicStatus status, float ratio, CharCtrl2 exe, CharCtrl2 target)
    {
        float twoDecimals = (int)(ratio * 100) / 100f;
        return status.m_status switch
        {
            CharaInfo.Status.Poison => BattleMath.Tick(status.m_percent, CalcPoisonDamage(magic, status, twoDecimals, exe, target)),
            CharaInfo.Status.Regene => BattleMath.Tick(status.m_percent, CalcRecovery(magic, status, twoDecimals, exe, target)),
            _ => status.m_percent * twoDecimals,
        };
    }

    public static float CalcRecovery(MagicInfo magic, MagicInfo.MagicStatus status, float ratio, CharCtrl2 exe, CharCtrl2 target)
    {
        float amount = magic.m_pow != 0 ? magic.m_pow * ratio : (long)target.hpmax * status.m_percent * ratio / 100;
        return amount * Chance.Range(magic.m_damageMin, magic.m_damageMax);
    }

    public static float CalcPoisonDamage(MagicInfo magic, MagicInfo.MagicStatus status, float ratio, CharCtrl2 exe, CharCtrl2 target) =>
        magic.m_pow * ratio + exe.offense;

    protected override void OnCreated()
    {
        s_inst = this;
        m_linkDamageRatio = [.. m_linkDamageRatioDefault];
        if (m_elementMeritUp < 0)
            m_elementMeritUp = m_elementMeritUpDefault;
        if (m_elementMeritDown < 0)
            m_elementMeritDown = m_elementMeritDownDefault;
    }

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            s_inst = null;
    }

    static int SpeedLevel(CharCtrl2 cc) => cc.param?.m_spdLv ?? 1;
}

using System.Globalization;
using static GlassTide.CardFilter.RefinementKeyNames;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;
using Effect = GlassTide.ParamType.Type;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

public partial class CardFilter
{
    const string Reinforcement = "element_reinforce";

    static readonly Dictionary<string, RefinementKeyNames> KeysByText = Enum.GetValues<RefinementKeyNames>().ToDictionary(key => $"{key}");

    /// <summary>The keys that ask for an effect of the card's skill.</summary>
    static readonly Dictionary<RefinementKeyNames, (Effect Type, Sign Sign)> SkillEffects = new()
    {
        [RefinementKeyNames.Timer] = (Effect.Timer, Sign.Any),
        [SpGauge] = (Effect.SpGauge, Sign.Any),
        [ATBGauge_Up] = (Effect.ATBGauge, Sign.Raises),
        [ATBGauge_Down] = (Effect.ATBGauge, Sign.LowersForEnemies),
        [Reflect] = (Effect.Reflect, Sign.Any),
        [Offense] = (Effect.Offense, Sign.Raises),
        [SkillUntiSkill] = (Effect.UntiSkill, Sign.Any),
        [SkillElementUp] = (Effect.ElementUp, Sign.Any),
        [SkillSleep] = (Effect.Sleep, Sign.Any),
        [SkillStop] = (Effect.Stop, Sign.Any),
        [SkillDrainHp] = (Effect.AbsorbHp, Sign.Any),
        [SkillDrainSp] = (Effect.AbsorbSp, Sign.Any),
        [SkillDefenseDown] = (Effect.Defense, Sign.Lowers),
        [SkillSpeedUp] = (Effect.Agi, Sign.Raises),
        [SkillSpeedDown] = (Effect.Agi, Sign.Lowers),
        [SkillDamage] = (Effect.Damage, Sign.Any),
        [SkillRegene] = (Effect.Regene, Sign.Any),
        [SkillPoison] = (Effect.Poison, Sign.Any),
        [SkillSpRegene] = (Effect.SpRegene, Sign.Any),
    };

    static readonly Dictionary<RefinementKeyNames, (Effect Type, Sign Sign)> TraitEffects = new()
    {
        [PropertyExpup] = (Effect.ExpUp, Sign.Any),
        [PropertyDefdown] = (Effect.DefDown, Sign.Any),
        [PropertyBarrierstun] = (Effect.BarrierStun, Sign.Any),
        [PropertyBarrierspddown] = (Effect.BarrierSpdDown, Sign.Any),
        [PropertyLevelUp] = (Effect.LevelUp, Sign.Any),
        [PropertyAttackUp] = (Effect.Offense, Sign.Raises),
        [PropertyDefenseUp] = (Effect.Defense, Sign.Raises),
    };

    /// <summary>The master ids of all cards that were ever obtained; each filter reads them again when a key first asks for them.</summary>
    public static HashSet<string>? persona_collections;

    /// <summary>The answers that depend on the kind of card alone. A full box holds many cards of few kinds.</summary>
    readonly Dictionary<(PersonalityInfo Kind, string Key), bool> kindResults = [];

    enum Sign { Any, Raises, Lowers, LowersForEnemies }

    /// <summary>Whether a card passes the live filter: the keys of one tab widen it, the tabs narrow it.</summary>
    public static bool refinementItem(MemberCards mc)
    {
        if (!s_inst)
            return true;
        foreach (var (_, keys) in s_inst.andKeys)
            if (!s_inst.PassesAny(mc, keys))
                return false;
        return true;
    }

    /// <summary>Whether a card has the property that a key names.</summary>
    public static bool subRefinementItem(MemberCards mc, string refinementKey) =>
        mc.m_pi is { } kind && (TestCard(mc, kind, refinementKey) ?? TestKind(kind, refinementKey));

    /// <summary>Whether some kinds of card have the property that a key names, and others lack it.</summary>
    static bool TellsApart(List<PersonalityInfo> kinds, string key) =>
        kinds.Exists(kind => TestKind(kind, key)) && kinds.Exists(kind => !TestKind(kind, key));

    bool PassesAny(MemberCards card, List<string> keys)
    {
        if (card.m_pi is not { } kind)
            return false;
        foreach (string key in keys)
        {
            if (!kindResults.TryGetValue((kind, key), out bool passes))
                passes = TestCard(card, kind, key) ?? (kindResults[(kind, key)] = TestKind(kind, key));
            if (passes)
                return true;
        }
        return false;
    }

    /// <summary>Null for a key that does not depend on the single card.</summary>
    static bool? TestCard(MemberCards card, PersonalityInfo kind, string key) => KeysByText.GetValueOrDefault(key) switch
    {
        Multiple => CopiesOf(card) > 1,
        Unique => CopiesOf(card) == 1,
        EquipmentIn => IsEquipped(card),
        Unequipped => !IsEquipped(card),
        Lockon => !kind.IsPointCard && card.isLock,
        Lockoff => !kind.IsPointCard && !card.isLock,
        SubWithIn => kind.IsSubCardAddOk && card.scs?.Count > 0,
        SubWithOut => kind.IsSubCardAddOk && card.scs is null or [],
        _ => null,
    };

    static bool TestKind(PersonalityInfo kind, string text) => KeysByText.GetValueOrDefault(text) switch
    {
        None => text == $"{kind.m_element}" || text == kind.m_cid,
        All => true,
        Expup => Raises(kind, PersonaType.Expup),
        Speedup => Raises(kind, PersonaType.Speedup),
        Skilup => Raises(kind, PersonaType.Skilup),
        ExpPoint => kind is { IsPointCard: true, m_personaType: PersonaType.Expup },
        SpeedPoint => kind is { IsPointCard: true, m_personaType: PersonaType.Speedup },
        SkiluPoint => kind is { IsPointCard: true, m_personaType: PersonaType.Skilup },
        LimitBreak => !kind.IsPointCard && kind.IsCompositeLimitBreak,
        >= Rarity_N and <= Rarity_LR and var key => OwnedCards.PlainRarity((int)kind.m_rarity) == key - Rarity_N,
        ModelOn => kind.m_haveCutin == 1,
        ModelOff => kind.m_haveCutin == 0,
        CAD => kind.m_personaType == PersonaType.CAD,
        Voice => kind.m_voiceFile != "",
        SubOK => kind.IsSubCardAddOk,
        Propertyon => kind.IsHaseProperty(),
        Propertyoff => !kind.IsHaseProperty(),
        Passiveon => kind.m_passiveId != "",
        Passiveoff => kind.m_passiveId == "",
        Challenge => kind.m_spCardParams == "challenge" + Clock.UtcNow.ToString("yyMM", CultureInfo.InvariantCulture),
        PastGet => (persona_collections ??= Card_Collection.ReadObtained()).Contains(kind.m_id),
        >= Reinforce01 and <= Reinforce05 and var key => ReinforcementOf(kind) == key - Reinforce01 + 1,
        >= ReinforceMagic and <= ReinforceDarkness and var key => ReinforcementOf(kind) > 0 && kind.m_element == Element.Magic + (key - ReinforceMagic),
        var key when SkillEffects.TryGetValue(key, out var effect) => Has(SkillInfo.Find(kind.m_skillId)?.m_param, effect),
        var key when TraitEffects.TryGetValue(key, out var effect) => Has(TokuseiInfo.Find(kind.m_tokuseiId)?.m_param, effect),
        (>= MagicAttackEnemy and <= MagicStop or >= MagicStunup and <= MagicPoison) and var key => TestMagic(kind, kind.m_normalMagic, key),
        var key => TestMagic(kind, kind.m_specialMagic, key) || TestMagic(kind, kind.m_synchroMagic, key),
    };

    static bool TestMagic(PersonalityInfo kind, Magic? magic, RefinementKeyNames key)
    {
        if (MagicInfo.Find(magic?.m_id) is not { } info)
            return false;
        bool attacks = info.m_type == MagicData.typeID.attack;
        var scope = info.m_magic_status.m_scope;
        return key switch
        {
            MagicAttackEnemy or SpecialAttackEnemy => attacks && !kind.IsPointCard && kind.IsCompositeMasterOK
                && (scope == MagicData.scopeID.enemy || info.m_targetScript == "enemy_all_or_lockon"),
            MagicAttackEnemyall or SpecialAttackEnemyall => attacks
                && (scope is MagicData.scopeID.enemyAll or MagicData.scopeID.all or MagicData.scopeID.enemyElement
                    || info.m_targetScript is "enemy_male_all" or "enemy_female_all"),
            MagicComboRate => kind.m_normalMagic.m_comboRate != 0,
            SpecialComboRate => kind.m_specialMagic.m_comboRate != 0,
            SpecialMetamor => info.m_metamorId != "",
            SpecialCombiAttack => info.m_targetScript == "combi_attack",
            _ => StatusOf(key) is { } status && (info.m_magic_status.m_status == status || info.m_magic_sub_status.m_status == status),
        };
    }

    static Status? StatusOf(RefinementKeyNames key) => key switch
    {
        MagicDispel or SpecialDispel => Status.Dispel,
        MagicNospecial or SpecialNospecial => Status.SpecialMagicForbidden,
        MagicSleep or SpecialSleep => Status.Sleep,
        MagicStop or SpecialStop => Status.Stop,
        MagicStunup or SpecialStunup => Status.StunUp,
        MagicStun or SpecialStun => Status.Stun,
        MagicSpeedUp => Status.AgiUp,
        MagicSpeedDown or SpecialSpddown => Status.AgiDown,
        SpecialReflect => Status.Reflect,
        MagicAttackUp or SpecialAttackUp => Status.OffenseUp,
        MagicDefenseUp or SpecialDefenseUp => Status.DefenseUp,
        MagicDefenseDown or SpecialDefenseDown => Status.DefenseDown,
        MagicMentalUpAttack or SpecialMentalUpAttack => Status.MentalUpOffense,
        MagicMentalDownDefense or SpecialMentalDownDefense => Status.MentalDownDefense,
        MagicNowHpSet or SpecialNowHpSet => Status.NowHpSet,
        MagicPoison or SpecialPoison => Status.Poison,
        SpecialDrainHp => Status.AbsorbHp,
        SpecialDrainSp => Status.AbsorbSp,
        SpecialRegene => Status.Regene,
        _ => null,
    };

    static bool Has(IEnumerable<EffectParam>? effects, (Effect Type, Sign Sign) wanted) =>
        (effects ?? []).Any(effect => effect.m_type == wanted.Type && wanted.Sign switch
        {
            Sign.Raises => Math.Max(effect.m_value, effect.m_percent) > 0,
            Sign.Lowers => Math.Min(effect.m_value, effect.m_percent) < 0,
            Sign.LowersForEnemies => Math.Min(effect.m_value, effect.m_percent) < 0
                && (effect.m_scope ?? []).Any(scope => scope.m_typeStr.Contains("enemy") || scope.m_type == ScopeType.Type.All),
            _ => true,
        });

    /// <summary>A point card of that kind, or a card that is only material and gives that experience.</summary>
    static bool Raises(PersonalityInfo kind, PersonaType value) => kind.IsPointCard ? kind.m_personaType == value : kind.IsExpPintCardMatch(value);

    /// <summary>From 1 to 5; 0 for none.</summary>
    static int ReinforcementOf(PersonalityInfo kind) =>
        Enumerable.Range(1, 5).FirstOrDefault(number => kind.m_element_reinforce.mst_reinforce_id == $"{Reinforcement}{number}");

    static int CopiesOf(MemberCards card) => Character_CardSelect.s_ListMode == Character_CardSelect.ListMode.LM_DEPOTOUT
        ? CardDepotManager.s_inst!.getCardCounter(card.name)
        : TeamInfo.s_inst!.getCardCounter(card);

    /// <summary>For the choice of a base card, the home deck is no use worth telling.</summary>
    static bool IsEquipped(MemberCards card)
    {
        bool choosesBase = s_CardFilterMode is CharaSelectMode.CM_MASTER or CharaSelectMode.CM_PROPERTYSELECT or CharaSelectMode.CM_SUB_MASTER;
        return OwnedCards.IsBooster(card) || card.PowerUpIndex == MemberCards.InUse && !(choosesBase && card.isHomeOnly);
    }
}

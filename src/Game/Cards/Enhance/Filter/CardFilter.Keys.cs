using static GlassTide.CardFilter.CardFilterTabType;
using static GlassTide.CardFilter.CharaSelectMode;
using static GlassTide.CardFilter.RefinementKeyNames;

namespace GlassTide;

#pragma warning disable CS8981 // its records have names in small letters, like those of the sort screen

public partial class CardFilter
{
    static readonly keyname[] Rarities = Tab(CFT_Rarity,
        (Rarity_N, "N"), (Rarity_N2, "N+"), (Rarity_R, "R"), (Rarity_R2, "R+"),
        (Rarity_SR, "SR"), (Rarity_SR2, "SR+"), (Rarity_UR, "UR"), (Rarity_LR, "LR"));

    static readonly keyname[] Reinforcements =
    [
        .. Tab(CFT_Element,
            (ReinforceMagic, "魔法の属性強化"), (ReinforceMilitary, "武装の属性強化"), (ReinforceSpirit, "精神の属性強化"),
            (ReinforceLight, "光の属性強化"), (ReinforceDarkness, "闇の属性強化")),
        .. Tab(CFT_Other,
            (Reinforce01, "属性強化 1"), (Reinforce02, "属性強化 2"), (Reinforce03, "属性強化 3"), (Reinforce04, "属性強化 4"), (Reinforce05, "属性強化 5")),
    ];

    static readonly keyname[] Skills = Tab(CFT_Skill,
        (Offense, "攻撃アップ"), (SkillDefenseDown, "防御ダウン"), (SkillSpeedUp, "素早さアップ"), (SkillSpeedDown, "素早さダウン"),
        (ATBGauge_Up, "魔法ゲージアップ"), (ATBGauge_Down, "魔法ゲージダウン"), (SpGauge, "必殺技ゲージ"), (SkillSpRegene, "必殺技ゲージ回復"),
        (SkillRegene, "HP継続回復"), (SkillDrainHp, "HP吸収"), (SkillDrainSp, "必殺技ゲージ吸収"), (SkillDamage, "ダメージ"),
        (Reflect, "ダメージ反射"), (SkillElementUp, "属性強化"), (RefinementKeyNames.Timer, "制限時間"), (SkillUntiSkill, "スキル封じ"),
        (SkillSleep, "睡眠"), (SkillStop, "停止"), (SkillPoison, "毒"));

    static readonly keyname[] NormalMagics = Tab(CFT_Magic,
        (MagicAttackEnemy, "単体攻撃"), (MagicAttackEnemyall, "全体攻撃"), (MagicAttackUp, "攻撃アップ"), (MagicDefenseUp, "防御アップ"),
        (MagicDefenseDown, "防御ダウン"), (MagicSpeedUp, "素早さアップ"), (MagicSpeedDown, "素早さダウン"), (MagicStun, "魔法ゲージダウン"),
        (MagicStunup, "魔法ゲージアップ"), (MagicSleep, "睡眠"), (MagicStop, "停止"), (MagicPoison, "毒"),
        (MagicDispel, "効果の解除"), (MagicNospecial, "必殺技封じ"), (MagicComboRate, "チェインボーナス"), (MagicNowHpSet, "HP変化"),
        (MagicMentalUpAttack, "能力上昇(攻撃型)"), (MagicMentalDownDefense, "能力低下(守備型)"));

    static readonly keyname[] SpecialMagics = Tab(CFT_Special,
        (SpecialAttackEnemy, "単体攻撃"), (SpecialAttackEnemyall, "全体攻撃"), (SpecialAttackUp, "攻撃アップ"), (SpecialDefenseUp, "防御アップ"),
        (SpecialDefenseDown, "防御ダウン"), (SpecialSpddown, "素早さダウン"), (SpecialStun, "魔法ゲージダウン"), (SpecialStunup, "魔法ゲージアップ"),
        (SpecialSleep, "睡眠"), (SpecialStop, "停止"), (SpecialPoison, "毒"), (SpecialDispel, "効果の解除"),
        (SpecialNospecial, "必殺技封じ"), (SpecialReflect, "ダメージ反射"), (SpecialRegene, "HP継続回復"), (SpecialDrainHp, "HP吸収"),
        (SpecialDrainSp, "必殺技ゲージ吸収"), (SpecialComboRate, "チェインボーナス"), (SpecialMetamor, "変身"), (SpecialNowHpSet, "HP変化"),
        (SpecialCombiAttack, "合体攻撃"), (SpecialMentalUpAttack, "能力上昇(攻撃型)"), (SpecialMentalDownDefense, "能力低下(守備型)"));

    static readonly keyname[] Traits = Tab(CFT_Property,
        (Propertyon, "特性あり"), (Propertyoff, "特性なし"), (PropertyAttackUp, "攻撃アップ"), (PropertyDefenseUp, "防御アップ"),
        (PropertyDefdown, "防御ダウン"), (PropertyBarrierstun, "ゲージダウン軽減"), (PropertyBarrierspddown, "素早さダウン軽減"),
        (PropertyLevelUp, "レベルアップ"), (PropertyExpup, "経験値アップ"));

    /// <summary>What is true of a kind of card.</summary>
    static readonly keyname[] Features = Tab(CFT_Other,
        (Voice, "ボイスあり"), (ModelOn, "カットインあり"), (ModelOff, "カットインなし"), (SubOK, "助っ人をつけられる"),
        (Passiveon, "パッシブあり"), (Passiveoff, "パッシブなし"), (CAD, "CADカード"), (Challenge, "今月のチャレンジ"));

    /// <summary>What is true of one owned card.</summary>
    static readonly keyname[] States = Tab(CFT_Other,
        (Lockon, "ロック中"), (Lockoff, "ロックなし"), (EquipmentIn, "編成中"), (Unequipped, "編成していない"),
        (Multiple, "同じカードが複数"), (Unique, "1枚だけ"), (SubWithIn, "助っ人あり"), (SubWithOut, "助っ人なし"));

    static readonly keyname[] Materials = Tab(CFT_Other, (Expup, "レベル素材"), (Speedup, "スピード素材"), (Skilup, "スキル素材"), (LimitBreak, "限界突破素材"));

    static readonly keyname[] PointCards = Tab(CFT_Other, (ExpPoint, "レベルポイント"), (SpeedPoint, "スピードポイント"), (SkiluPoint, "スキルポイント"));

    /// <summary>The names are the texts of the keys, and part of settings keys.</summary>
    public enum RefinementKeyNames
    {
        None, Expup, Speedup, Skilup, LimitBreak, Timer, SpGauge, ATBGauge_Up, ATBGauge_Down, Reflect, Offense,
        Rarity_N, Rarity_N2, Rarity_R, Rarity_R2, Rarity_SR, Rarity_SR2, Rarity_UR, Rarity_LR,
        Multiple, Unique, ModelOn, ModelOff, CAD, EquipmentIn, Unequipped, Voice, SubOK, Lockon, Lockoff,
        ExpPoint, SpeedPoint, SkiluPoint, Propertyon, Propertyoff, All, SubWithIn, SubWithOut,
        MagicAttackEnemy, MagicAttackEnemyall, MagicDispel, MagicNospecial, MagicSleep, MagicStop,
        SpecialAttackEnemy, SpecialAttackEnemyall, SpecialStunup, SpecialStun, SpecialSpddown, SpecialDispel, SpecialNospecial, SpecialSleep,
        SpecialStop, SpecialReflect,
        PropertyExpup, PropertyDefdown, PropertyBarrierstun, PropertyBarrierspddown, Passiveon, Passiveoff, Challenge,
        SkillUntiSkill, SkillElementUp, SkillSleep, SkillStop, SkillDrainHp, SkillDrainSp, SkillDefenseDown, SkillSpeedUp, SkillSpeedDown,
        SkillDamage, SkillRegene, SkillPoison, SkillSpRegene,
        MagicStunup, MagicStun, MagicSpeedUp, MagicSpeedDown, MagicAttackUp, MagicDefenseUp, MagicDefenseDown, MagicMentalUpAttack,
        MagicMentalDownDefense, MagicComboRate, MagicNowHpSet, MagicPoison,
        SpecialDrainHp, SpecialDrainSp, SpecialRegene, SpecialPoison, SpecialMetamor, SpecialAttackUp, SpecialDefenseUp, SpecialDefenseDown,
        SpecialMentalUpAttack, SpecialMentalDownDefense, SpecialComboRate, SpecialCombiAttack, SpecialNowHpSet,
        PropertyLevelUp, PropertyAttackUp, PropertyDefenseUp,
        Reinforce01, Reinforce02, Reinforce03, Reinforce04, Reinforce05,
        ReinforceMagic, ReinforceMilitary, ReinforceSpirit, ReinforceLight, ReinforceDarkness, PastGet,
    }

    /// <summary>One cell: its text, its key (a name of <see cref="RefinementKeyNames"/>, of an element, or a character's id) and its tab.</summary>
    public sealed record keyname(string name, string key, CardFilterTabType tab);

    /// <summary>The cells of a mode, in their order.</summary>
    public static List<keyname> KeysOf(CharaSelectMode mode)
    {
        if (TableOf(mode) is not { } table)
            return [];
        var elements = CharacterPicker.Elements.Select(key => new keyname(key.name, key.key, CFT_Element));
        var characters = CharacterPicker.Characters.Select(key => new keyname(key.name, key.key, CFT_Chara));
        return mode == CM_GIFT ? [.. elements, .. table, .. characters] : [.. elements, .. characters, .. WithoutIdleKeys(table)];
    }

    /// <summary>Leaves out what all cards of the game have or none: such a key would empty the list or change nothing.</summary>
    static IEnumerable<keyname> WithoutIdleKeys(keyname[] table)
    {
        var kinds = ParamWatcher.mst_persona_array.Select(row => PersonalityInfo.Find(row.mst_persona_id)).OfType<PersonalityInfo>().ToList();
        return table.Where(key => States.Contains(key) || TellsApart(kinds, key.key));
    }

    /// <summary>The keys beside elements and characters; null for a mode without any filter.</summary>
    static keyname[]? TableOf(CharaSelectMode mode)
    {
        keyname[] abilities = [.. Reinforcements, .. Rarities, .. Skills, .. NormalMagics, .. SpecialMagics, .. Traits];
        return mode switch
        {
            CM_NORMAL or CM_BOOSTERDECK or CM_MODELDECK or CM_PROPERTYSELECT or CM_SUB_MAIN or CM_EXCHANGE => [.. abilities, .. States, .. Features],
            CM_MATERIAL or CM_SALE or CM_DEPOTIN or CM_DEPOTOUT => [.. abilities, .. States, .. Materials, .. Features],
            CM_MASTER => [.. abilities, .. States, .. Features, .. PointCards],
            CM_COLLECTION or CM_SUB_COLLECTION => [.. abilities, .. Features, .. Tab(CFT_Other, (PastGet, "入手したことがある"))],
            CM_GIFT => Tab(CFT_Chara, (All, "全部")),
            CM_CADEDIT or CM_COMMUCALL => [],
            _ => null,
        };
    }

    static keyname[] Tab(CardFilterTabType tab, params (RefinementKeyNames Key, string Text)[] keys) =>
        Array.ConvertAll(keys, entry => new keyname(entry.Text, $"{entry.Key}", tab));
}

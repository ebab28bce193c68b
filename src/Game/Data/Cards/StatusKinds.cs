using static GlassTide.CharaInfo.Status;
using static GlassTide.Stat;
using static GlassTide.StatusSlot;
using static GlassTide.StoppedBy;
using Status = GlassTide.CharaInfo.Status;

namespace GlassTide;

/// <summary>
/// Where a fighter carries a status. A slot holds one at a time; a status without a slot acts at once and is over.
/// Ban: no specials. Ticks: HP at intervals. SecondLife: a revival in advance. Guard: against other statuses.
/// </summary>
enum StatusSlot { NoSlot, Main, AntiDamage, Ban, Ticks, SecondLife, Guard, Mood }

/// <summary>What a status raises or lowers. Several: the stats of a mood, which its row in mst_mental tells.</summary>
enum Stat { NoStat, Offense, Defense, Agility, ActiveTime, Several }

/// <summary>Which guards stop a status: none, only those that traits give, also every full one, or even those against harm alone.</summary>
enum StoppedBy { NoGuard, TraitGuards, FullGuards, AllGuards }

/// <summary>All that the game knows of a status. Cards, the fighters, their icons and the duel AI ask this.</summary>
/// <param name="Word">Names it in the tables.</param>
/// <param name="Text">What cards say: {value}, {interval}; {time} and {count} are how long it lasts, in seconds or ticks.</param>
/// <param name="Icon">The sprite beside its bearer. {side} is the party or the enemy.</param>
sealed record StatusKind(Status Status, string Word, string Text, StoppedBy StoppedBy, StatusSlot Slot = NoSlot, string Icon = "")
{
    public Stat Raises { get; init; }
    public Stat Lowers { get; init; }

    /// <summary>Those who never carry it.</summary>
    public CharaInfo.Type? Spares { get; init; }

    /// <summary>The status that it ends.</summary>
    public Status Dispels { get; init; }

    public bool IsHarmful => StoppedBy == AllGuards || Lowers != NoStat;
}

/// <summary>The rules of all statuses, a row each. The lists of the guards have the order of the rows.</summary>
static class StatusKinds
{
    /// <summary>Seconds for which a status lasts, and between two ticks of poison or regeneration, when its record names none.</summary>
    public const float KeepTime = 12.5f, Interval = 3;

    public static readonly StatusKind[] All =
    [
        new(None, "", "", NoGuard),

        new(OffenseUp, "atkup", "ダメージ{value}%アップ{time}", FullGuards, Main, "atk_up") { Raises = Offense },
        new(OffenseDown, "atkdown", "ダメージ{value}%ダウン{time}", AllGuards, Main, "atk_down") { Lowers = Offense },
        new(DefenseUp, "defup", "ダメージ{value}%軽減{time}", FullGuards, Main, "def_up") { Raises = Defense },
        new(DefenseDown, "defdown", "ダメージ{value}%増幅{time}", AllGuards, Main, "def_down") { Lowers = Defense },
        new(AgiUp, "spdup", "素早さ{value}アップ{time}", FullGuards, Main, "agl_up") { Raises = Agility },
        new(AgiDown, "spddown", "素早さ{value}ダウン{time}", AllGuards, Main, "agl_down") { Lowers = Agility },
        new(Stun, "stun", "魔法ゲージ{value}ダウン", AllGuards) { Lowers = ActiveTime },
        new(StunUp, "stunup", "魔法ゲージ{value}アップ", FullGuards) { Raises = ActiveTime },

        new(SpecialMagicForbidden, "nospecial", "必殺技禁止{time}", AllGuards, Ban, "no_special"),
        new(Reflect, "reflect", "{value}%ダメージ反射{time}", FullGuards, AntiDamage, "ref_{side}"),
        new(Regene, "regene", "{interval}秒毎にHP回復{count}", FullGuards, Ticks, "regeneration"),
        new(Poison, "poison", "{interval}秒毎ATK分ダメージ{count}", AllGuards, Ticks, "poison"),
        new(AbsorbHp, "drainhp", "ダメージ吸収{time}。ダメージの{value}%回復", FullGuards, AntiDamage, "dra_hp"),
        new(AbsorbSp, "drainsp", "ダメージ吸収{time}。吸収時必殺技ゲージ {value} アップ", FullGuards, AntiDamage, "dra_sp"),
        new(Reraise, "reraise", "戦闘不能時にHP{value}%で復帰{time}", FullGuards, SecondLife, "reraise") { Spares = CharaInfo.Type.Monolith },
        new(Stop, "stop", "停止{time}", AllGuards, Main, "pause"),
        new(Sleep, "sleep", "睡眠{time}", AllGuards, Main, "sleep"),
        new(Awake, "awake", "睡眠状態を解除", FullGuards),
        new(DownReflect, "downreflect", "ダウン系特殊効果 {value} %反射{time}", FullGuards, AntiDamage, "spref_{side}"),
        new(Counter, "counter", "被ダメージの {value} %分 敵にダメージ{time}", FullGuards, AntiDamage, "dmgref_{side}"),

        new(Death, "death", "即死{value}%", AllGuards),
        new(HpSet, "hpset", "", AllGuards),
        new(NowHpSet, "nowhpset", "残りHP {value} %減少", AllGuards),
        new(Revival, "revival", "蘇生+HP回復", NoGuard),
        new(Trance, "trance", "直前の必殺技を{value}%再現", NoGuard),
        new(DrainAtk, "drainatk", "与ダメージの {value} %分自身回復", NoGuard),
        new(AntiStatus, "antistatus", "全ての特殊効果を無効化{time}", NoGuard, Guard, "anti"),
        new(AntiDebuff, "antidebuff", "不利な特殊効果を無効化{time}", NoGuard, Guard, "anti_down"),

        new(MentalUpNormal, "mentalup", "能力上昇(バランス型)Lv {value}{time}", NoGuard, Mood, "normal_up_mental") { Raises = Several },
        new(MentalUpOffense, "mentalup_atk", "能力上昇(攻撃型)Lv {value}{time}", NoGuard, Mood, "atk_up_mental") { Raises = Several },
        new(MentalUpDefense, "mentalup_def", "能力上昇(守備型)Lv {value}{time}", NoGuard, Mood, "def_up_mental") { Raises = Several },
        new(MentalUpAgi, "mentalup_spd", "能力上昇(スピード型)Lv {value}{time}", NoGuard, Mood, "agl_up_mental") { Raises = Several },
        new(MentalDownNormal, "mentaldown", "能力低下(バランス型)Lv {value}{time}", NoGuard, Mood, "normal_down_mental") { Lowers = Several },
        new(MentalDownOffense, "mentaldown_atk", "能力低下(攻撃型)Lv {value}{time}", NoGuard, Mood, "atk_down_mental") { Lowers = Several },
        new(MentalDownDefense, "mentaldown_def", "能力低下(守備型)Lv {value}{time}", NoGuard, Mood, "def_down_mental") { Lowers = Several },
        new(MentalDownAgi, "mentaldown_spd", "能力低下(スピード型)Lv {value}{time}", NoGuard, Mood, "agl_down_mental") { Lowers = Several },

        new(Dispel, "dispel", "特殊効果打ち消し", TraitGuards),
        new(DispelReflect, "dispel_reflect", "「ダメージ反射」打ち消し", TraitGuards) { Dispels = Reflect },
        new(DispelAbsorbHp, "dispel_drainhp", "「攻撃を吸収してHP回復」打ち消し", TraitGuards) { Dispels = AbsorbHp },
        new(DispelAbsorbSp, "dispel_drainsp", "「攻撃を吸収して必殺技ゲージアップ」打ち消し", TraitGuards) { Dispels = AbsorbSp },
        new(DispelDReflect, "dispel_downreflect", "「ダウン系特殊効果反射」打ち消し", TraitGuards) { Dispels = DownReflect },
        new(DispelCounter, "dispel_counter", "「被ダメージ分敵にダメージ」打ち消し", TraitGuards) { Dispels = Counter },
        new(DispelReraise, "dispel_reraise", "「戦闘不能時復帰」打ち消し", TraitGuards) { Dispels = Reraise },
        new(DispelRegene, "dispel_regene", "「一定時間毎にHP回復」打ち消し", TraitGuards) { Dispels = Regene },
        new(DispelForbidden, "dispel_nospecial", "「必殺技禁止」打ち消し", NoGuard) { Dispels = SpecialMagicForbidden },
        new(DispelPoison, "dispel_poison", "「一定時間毎にHP減少」打ち消し", NoGuard) { Dispels = Poison },

        new(Count, "all", "", NoGuard, Main),
    ];

    static readonly StatusKind[] ByStatus = [.. Enum.GetValues<Status>().Select(status => Array.Find(All, kind => kind.Status == status)
        ?? throw new InvalidOperationException($"{nameof(StatusKinds)} has no row for the status {status}"))];

    public static StatusKind Kind(this Status status) => ByStatus[(int)status];

    public static bool IsBarrier(this Status status) => status.Kind().Slot == AntiDamage;

    public static bool IsHarmful(this Status status) => status.Kind().IsHarmful;

    /// <summary>Moods and a push of the gauge count, too.</summary>
    public static bool Raises(this Status status) => status.Kind().Raises != NoStat;

    public static bool Lowers(this Status status) => status.Kind().Lowers != NoStat;
}

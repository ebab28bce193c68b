using System.Globalization;

namespace GlassTide;

public partial class PersonalityInfo
{
    /// <summary>The figures of one status effect as texts, empty when it has none.</summary>
    internal class MagicTextValues
    {
        /// <summary>How strong it is.</summary>
        public string Value = "";

        /// <summary>Seconds between two ticks, seconds that it lasts, seconds of a transformation, number of ticks.</summary>
        public string Interval = "", Seconds = "", Keeptime = "", Counttime = "";
    }

    /// <summary>{value}, {interval}; {time} and {count} are how long it lasts, in seconds or ticks.</summary>
    static readonly Dictionary<CharaInfo.Status, string> StatusTexts = new()
    {
        [CharaInfo.Status.AgiUp] = "素早さ{value}アップ{time}",
        [CharaInfo.Status.AgiDown] = "素早さ{value}ダウン{time}",
        [CharaInfo.Status.Stun] = "魔法ゲージ{value}ダウン",
        [CharaInfo.Status.DefenseUp] = "ダメージ{value}%軽減{time}",
        [CharaInfo.Status.DefenseDown] = "ダメージ{value}%増幅{time}",
        [CharaInfo.Status.OffenseUp] = "ダメージ{value}%アップ{time}",
        [CharaInfo.Status.OffenseDown] = "ダメージ{value}%ダウン{time}",
        [CharaInfo.Status.Death] = "即死{value}%",
        [CharaInfo.Status.Dispel] = "特殊効果打ち消し",
        [CharaInfo.Status.Reflect] = "{value}%ダメージ反射{time}",
        [CharaInfo.Status.Revival] = "蘇生+HP回復",
        [CharaInfo.Status.Reraise] = "戦闘不能時にHP{value}%で復帰{time}",
        [CharaInfo.Status.SpecialMagicForbidden] = "必殺技禁止{time}",
        [CharaInfo.Status.Poison] = "{interval}秒毎ATK分ダメージ{count}",
        [CharaInfo.Status.Regene] = "{interval}秒毎にHP回復{count}",
        [CharaInfo.Status.AbsorbHp] = "ダメージ吸収{time}。ダメージの{value}%回復",
        [CharaInfo.Status.AbsorbSp] = "ダメージ吸収{time}。吸収時必殺技ゲージ {value} アップ",
        [CharaInfo.Status.Trance] = "直前の必殺技を{value}%再現",
        [CharaInfo.Status.Stop] = "停止{time}",
        [CharaInfo.Status.DrainAtk] = "与ダメージの {value} %分自身回復",
        [CharaInfo.Status.Sleep] = "睡眠{time}",
        [CharaInfo.Status.Awake] = "睡眠状態を解除",
        [CharaInfo.Status.DownReflect] = "ダウン系特殊効果 {value} %反射{time}",
        [CharaInfo.Status.Counter] = "被ダメージの {value} %分 敵にダメージ{time}",
        [CharaInfo.Status.NowHpSet] = "残りHP {value} %減少",
        [CharaInfo.Status.AntiStatus] = "全ての特殊効果を無効化{time}",
        [CharaInfo.Status.AntiDebuff] = "不利な特殊効果を無効化{time}",
        [CharaInfo.Status.MentalUpNormal] = "能力上昇(バランス型)Lv {value}{time}",
        [CharaInfo.Status.MentalUpOffense] = "能力上昇(攻撃型)Lv {value}{time}",
        [CharaInfo.Status.MentalUpDefense] = "能力上昇(守備型)Lv {value}{time}",
        [CharaInfo.Status.MentalUpAgi] = "能力上昇(スピード型)Lv {value}{time}",
        [CharaInfo.Status.MentalDownNormal] = "能力低下(バランス型)Lv {value}{time}",
        [CharaInfo.Status.MentalDownOffense] = "能力低下(攻撃型)Lv {value}{time}",
        [CharaInfo.Status.MentalDownDefense] = "能力低下(守備型)Lv {value}{time}",
        [CharaInfo.Status.MentalDownAgi] = "能力低下(スピード型)Lv {value}{time}",
        [CharaInfo.Status.StunUp] = "魔法ゲージ{value}アップ",
        [CharaInfo.Status.DispelReflect] = "「ダメージ反射」打ち消し",
        [CharaInfo.Status.DispelAbsorbHp] = "「攻撃を吸収してHP回復」打ち消し",
        [CharaInfo.Status.DispelAbsorbSp] = "「攻撃を吸収して必殺技ゲージアップ」打ち消し",
        [CharaInfo.Status.DispelDReflect] = "「ダウン系特殊効果反射」打ち消し",
        [CharaInfo.Status.DispelCounter] = "「被ダメージ分敵にダメージ」打ち消し",
        [CharaInfo.Status.DispelForbidden] = "「必殺技禁止」打ち消し",
        [CharaInfo.Status.DispelReraise] = "「戦闘不能時復帰」打ち消し",
        [CharaInfo.Status.DispelRegene] = "「一定時間毎にHP回復」打ち消し",
        [CharaInfo.Status.DispelPoison] = "「一定時間毎にHP減少」打ち消し",
    };

    /// <summary>The figures that the texts below speak of, and those that the tables' own texts may use besides.</summary>
    static MagicTextValues ValuesOf(MagicInfo magic, MagicInfo.MagicStatus status, string magicAtk, int cardLv)
    {
        var values = new MagicTextValues();
        if (MetamorInfo.Find(magic.m_metamorId) is { } metamor)
            values.Keeptime = (metamor.m_keepTimeDefault + (cardLv - 1) * metamor.m_keepTimeDelta).ToString("0.#", CultureInfo.InvariantCulture);
        if (magic.m_addTimer != 0)
            values.Seconds = Number(Math.Abs(magic.m_addTimer));

        string text = StatusTexts.GetValueOrDefault(status.m_status, "");
        float keepTime = status.m_statusKeepTime != 0 ? status.m_statusKeepTime : BattleCtrlParam2.GetStatusKeepTime();
        // Its own text does not say how much a revival heals, but those of the tables may.
        if (text.Contains("{value}") || status.m_status == CharaInfo.Status.Revival)
        {
            float.TryParse(magicAtk, CultureInfo.InvariantCulture, out float attack);
            values.Value = SelectMagicPowerText(magic.m_type, status.m_percent, attack);
        }
        if (text.Contains("{time}"))
            values.Seconds = Number(keepTime);
        if (text.Contains("{count}"))
        {
            float interval = status.m_statusInterval > 0 ? status.m_statusInterval : BattleCtrlParam2.GetStatusInterval();
            values.Interval = Number(interval);
            values.Counttime = $"{Math.Max((int)MathF.Floor(keepTime / interval), -1)}";
        }
        return values;
    }

    static string StatusText(CharaInfo.Status status, MagicTextValues values) => StatusTexts.GetValueOrDefault(status, "")
        .Replace("{value}", values.Value).Replace("{interval}", values.Interval)
        .Replace("{time}", TimeText(values.Seconds)).Replace("{count}", CountText(values.Counttime));

    static string TimeText(string seconds) => LastsForWave(seconds) ? "(WAVE中)" : $"({seconds}秒)";

    static string CountText(string count) => LastsForWave(count) ? "(WAVE中)" : $"(最大{count}回)";

    static bool LastsForWave(string time) => time is "-1" or "WAVE";
}

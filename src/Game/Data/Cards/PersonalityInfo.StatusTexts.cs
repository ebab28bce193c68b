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

    /// <summary>The figures that the text of the status speaks of, and those that the tables' own texts may use besides.</summary>
    static MagicTextValues ValuesOf(MagicInfo magic, MagicInfo.MagicStatus status, string magicAtk, int cardLv)
    {
        var values = new MagicTextValues();
        if (MetamorInfo.Find(magic.m_metamorId) is { } metamor)
            values.Keeptime = (metamor.m_keepTimeDefault + (cardLv - 1) * metamor.m_keepTimeDelta).ToString("0.#", CultureInfo.InvariantCulture);
        if (magic.m_addTimer != 0)
            values.Seconds = Number(Math.Abs(magic.m_addTimer));

        string text = status.m_status.Kind().Text;
        float keepTime = status.m_statusKeepTime != 0 ? status.m_statusKeepTime : StatusKinds.KeepTime;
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
            float interval = status.m_statusInterval > 0 ? status.m_statusInterval : StatusKinds.Interval;
            values.Interval = Number(interval);
            values.Counttime = $"{Math.Max((int)MathF.Floor(keepTime / interval), -1)}";
        }
        return values;
    }

    static string StatusText(CharaInfo.Status status, MagicTextValues values) => status.Kind().Text
        .Replace("{value}", values.Value).Replace("{interval}", values.Interval)
        .Replace("{time}", TimeText(values.Seconds)).Replace("{count}", CountText(values.Counttime));

    static string TimeText(string seconds) => LastsForWave(seconds) ? "(WAVE中)" : $"({seconds}秒)";

    static string CountText(string count) => LastsForWave(count) ? "(WAVE中)" : $"(最大{count}回)";

    static bool LastsForWave(string time) => time is "-1" or "WAVE";
}

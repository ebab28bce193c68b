using System.Text.RegularExpressions;

namespace GlassTide;

/// <summary>
/// Texts that the tables give for a magic. With the row "new_text_system" they carry placeholders. Without it they speak in general
/// words ("一定時間") or name fixed seconds, which make way for the real figures.
/// </summary>
public partial class PersonalityInfo
{
    /// <summary>Marks a text of the tables that is shown as it is.</summary>
    public const string s_noChangeMetaString = "&nc;";

    /// <summary>The most characters of a magic's text that fit into one line.</summary>
    public const int MAGIC_TEXT_MAX = 32;

    const string metamorUpString = "変身", metamorDownString = "弱体", EachSeconds = "秒毎", SomeTime = "一定時間";

    [GeneratedRegex("最大[0-9]回")]
    private static partial Regex FixedCount { get; }

    [GeneratedRegex(@"\p{N}[\p{Nd}.．]*(秒毎|秒間?|[^秒])")]
    private static partial Regex FixedNumber { get; }

    static string MasterMagicText(MagicInfo.MagicStatus status, Magic? pimagic, MagicTextValues values)
    {
        string text = GetCardMagicFormatedText(status.m_text, values.Value == "" ? [] : [values.Value]);
        if (!IsCardMagicReform(status.m_status, ref text) || pimagic?.m_isSynchro == true)
            return text;
        return IsNewTextSystem() ? GetCardMagicNewFormatedText(text, values) : GetCardMagicReformedText(text, values);
    }

    /// <summary>Fills "%d" one after the other; those without a value go. "%%" is a percent sign.</summary>
    public static string GetCardMagicFormatedText(string org, params string[]? values)
    {
        if (values is not { Length: > 0 })
            return org;
        string[] parts = org.Replace("%%", "%").Split("%d");
        return parts[0] + string.Concat(parts.Skip(1).Select((part, i) => (i < values.Length ? values[i] : "") + part));
    }

    internal static bool IsNewTextSystem() => ParamWatcher.mst_magic_array.ContainsKey("new_text_system");

    /// <summary>Whether figures are still to be put in. Takes the mark out that forbids it.</summary>
    internal static bool IsCardMagicReform(CharaInfo.Status status, ref string text)
    {
        bool isFinal = text.Contains(s_noChangeMetaString);
        text = text.Replace(s_noChangeMetaString, "");
        return !isFinal && status != CharaInfo.Status.Poison;
    }

    internal static string GetCardMagicNewFormatedText(string org, MagicTextValues values) =>
        org.Replace("%%", "%").Replace("%i", values.Interval).Replace("%s", values.Seconds).Replace("%k", values.Keeptime)
            .Replace("%c", values.Counttime);

    /// <summary>Puts the figures into a text without placeholders, line by line: the transformation first, then what repeats or lasts.</summary>
    internal static string GetCardMagicReformedText(string input, MagicTextValues values)
    {
        string[] parts = ReformedText(input, values.Interval).Split(s_replaceMetaString, StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            return "";
        int metamor = Math.Max(Array.FindIndex(parts, IsMetamor), 0);
        parts[metamor] = AddKeeptime(parts[metamor], values.Keeptime);
        int lasting = Array.FindIndex(parts, part => part.Contains(EachSeconds));
        if (lasting < 0)
            lasting = parts.Count(IsMetamor);
        if (lasting < parts.Length)
            parts[lasting] = AddSeconds(parts[lasting], values.Seconds, values.Counttime);
        return string.Join(s_replaceMetaString, parts);

        static bool IsMetamor(string part) => part.Contains(metamorUpString) || part.Contains(metamorDownString);
    }

    /// <summary>Takes fixed counts and seconds out of a text without placeholders, and tells the interval.</summary>
    internal static string ReformedText(string text, string interval)
    {
        if (FixedCount.IsMatch(text))
            text = FixedCount.Replace(text, "").Replace("()", "");
        text = text.Replace("一定時間ごと", EachSeconds).Replace("一定時間毎", EachSeconds).Replace("一定時間弱体", metamorDownString);
        if (text.Contains(metamorUpString))
            text = text.Replace(SomeTime, "");
        text = FixedNumber.Replace(text, number => number.Groups[1].Value switch
        {
            EachSeconds => EachSeconds,
            ['秒', ..] => "",
            _ => number.Value,
        });
        int each = text.IndexOf(EachSeconds, StringComparison.Ordinal);
        return each < 0 ? text : text.Insert(each, interval);
    }

    internal static string AddKeeptime(string text, string keeptime)
    {
        string word = text.Contains(metamorUpString) ? metamorUpString : metamorDownString;
        int at = text.IndexOf(word, StringComparison.Ordinal);
        return keeptime == "" || at < 0 ? text : text.Insert(at + word.Length, $"({keeptime}秒)");
    }

    /// <summary>How long it lasts goes to the end of the first sentence. Within a longer text the seconds say enough.</summary>
    internal static string AddSeconds(string text, string seconds, string counttime)
    {
        int end = text.IndexOf('。');
        if (end < 0)
            end = text.IndexOf(s_replaceMetaString, StringComparison.Ordinal);
        bool isLonger = end >= 0;
        if (!isLonger)
            end = text.Length;
        string time = seconds == "" ? "" : TimeText(seconds), count = counttime == "" ? "" : CountText(counttime);
        return text.Insert(end, isLonger && time != "" ? time : time + count);
    }

    /// <summary>Breaks a text that is too long for one line after the word for its kind. Figures count as a few characters.</summary>
    internal static string GetCardMagicReformedLongText(string text, string type, MagicTextValues values)
    {
        if (text.Contains(s_replaceMetaString) || (values.Interval + values.Seconds + values.Keeptime).Length == 0)
            return text;
        int length = text.Length;
        foreach (var (value, room) in ((string, int)[])[(values.Value, 5), (values.Interval, 4), (values.Seconds, 5),
            (values.Keeptime, 5), (values.Counttime, 3)])
            length += value == "" ? 0 : room - value.Length;
        int at = text.IndexOf(type, StringComparison.Ordinal);
        if (length <= MAGIC_TEXT_MAX || at < 0 || at + type.Length >= text.Length)
            return text;
        return text.Insert(at + type.Length, s_replaceMetaString)
            .Replace(s_replaceMetaString + " ", s_replaceMetaString).Replace(s_replaceMetaString + "　", s_replaceMetaString);
    }
}

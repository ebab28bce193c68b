namespace GlassTide;

// The rule for texts that other players get to see.
public partial class window_changename
{
    /// <summary>Refuses an empty or too long text, control characters, emoji, forbidden words, and a colour code such as "[FF0000]".</summary>
    public static bool CheckInputWord(string text, int textlimit)
    {
        const int CodeDigits = 6;
        if (text.Length == 0 || text.Length > textlimit || text.Any(letter => letter is < ' ' or '\u007f' || char.IsSurrogate(letter)))
            return false;
        int open = text.IndexOf('[');
        bool hasColourCode = open >= 0 && text.IndexOf(']') == open + CodeDigits + 1 && text.Substring(open + 1, CodeDigits).All(char.IsAsciiHexDigit);
        return !hasColourCode && !EndPoints.s_inst!.CheckNGWord(text);
    }
}

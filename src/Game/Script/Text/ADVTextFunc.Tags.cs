using System.Globalization;

namespace GlassTide;

// The markup: &color(red){text}, &size(40){text}, &voice(file), &link(text), and &anything; for a piece that is never split.
public sealed partial class ADVTextFunc
{
    /// <summary>Friends' comments reach the text window, too: their letters must not fill the screen.</summary>
    const int LargestSize = 200;

    static readonly EscFuncData[] escFuncs =
    [
        new("color(", static text => text.EscFunc_color()),
        new("size(", static text => text.EscFunc_size()),
        new("voice(", static text => text.HideTag()),
        new("link(", static text => text.HideTag()),
    ];

    static readonly Dictionary<string, Colour> colDic = new()
    {
        ["clear"] = Colour.Clear, ["black"] = Colour.Black, ["white"] = Colour.White,
        ["gray"] = new(.5f, .5f, .5f), ["grey"] = new(.5f, .5f, .5f), ["silver"] = new(192 / 255f, 192 / 255f, 192 / 255f),
        ["navy"] = new(0, 0, .5f), ["blue"] = new(0, 0, 1), ["teal"] = new(0, .5f, .5f), ["aqua"] = new(0, 1, 1), ["cyan"] = new(0, 1, 1),
        ["green"] = new(0, .5f, 0), ["lime"] = new(0, 1, 0), ["olive"] = new(.5f, .5f, 0), ["yellow"] = new(1, 235 / 255f, 4 / 255f),
        ["maroon"] = new(.5f, 0, 0), ["red"] = new(1, 0, 0), ["purple"] = new(.5f, 0, .5f), ["fuchsia"] = new(1, 0, 1), ["magenta"] = new(1, 0, 1),
    };

    /// <summary>What the first voice tag and the first link tag of the whole source name.</summary>
    public string? voicefn, linkstr;

    readonly Stack<TCfg> tcfgStack = [];

    /// <summary>Inside "&amp;anything;".</summary>
    bool isEscape;

    /// <summary>What an open tag has replaced: a colour or a size.</summary>
    readonly record struct TCfg(Colour? Colour = null, int? Size = null);

    sealed record EscFuncData(string command, Action<ADVTextFunc> func);

    public string? GetTagStr(string tagname) =>
        textList == null ? GetTagStr_S0(tagname, textStr ?? "")
        : textList.Select(element => GetTagStr_S0(tagname, element)).FirstOrDefault(found => !string.IsNullOrEmpty(found));

    public static string? GetTagStr_S0(string tagname, string str)
    {
        string opening = $"&{tagname}(";
        int start = str.IndexOf(opening, StringComparison.Ordinal), end = start < 0 ? -1 : str.IndexOf(')', start);
        return end < 0 ? null : str[(start + opening.Length)..end];
    }

    /// <summary>Moves on if the character belongs to the markup, and says so.</summary>
    bool ReadMarkup()
    {
        string text = textStr!;
        switch (text[strIdx])
        {
            case ';' when isEscape:
                SkipTo(strIdx + 1);
                isEscape = false;
                return true;
            case var _ when isEscape:
                strIdx++;
                return true;
            case '&':
                SkipTo(strIdx + 1);
                var tag = Array.Find(escFuncs, tag => textStr.AsSpan(startIdx).StartsWith(tag.command));
                isEscape = tag == null;
                tag?.func(this);
                return true;
            case '}' when tcfgStack.Count > 0:
                SkipTo(strIdx + (text.AsSpan(strIdx).StartsWith("};") ? 2 : 1));
                PopCfg();
                return true;
            default:
                return false;
        }
    }

    void EscFunc_color()
    {
        tcfgStack.Push(new TCfg(Colour: textCol));
        string value = GetArgStr("){");
        if (value.Length > 0)
            textCol = value[0] == '#' ? ReadDigits(value.AsSpan(1), textCol) : colDic.GetValueOrDefault(value, Colour.White);
    }

    void EscFunc_size()
    {
        tcfgStack.Push(new TCfg(Size: textSize));
        if (long.TryParse(GetArgStr("){"), NumberStyles.Integer, CultureInfo.InvariantCulture, out long size))
            textSize = (int)Math.Clamp(size, 1, LargestSize);
    }

    /// <summary>Voice and link were taken when the text was set.</summary>
    void HideTag() => GetArgStr(")");

    /// <summary>Moves behind the tag. One that never ends has no argument and is shown as it was written.</summary>
    string GetArgStr(string closing)
    {
        int open = textStr!.IndexOf('(', startIdx), end = textStr.IndexOf(closing, open, StringComparison.Ordinal);
        if (end < 0)
            return "";
        SkipTo(end + closing.Length);
        return textStr[(open + 1)..end];
    }

    void PopCfg()
    {
        var saved = tcfgStack.Pop();
        textCol = saved.Colour ?? textCol;
        textSize = saved.Size ?? textSize;
    }

    /// <summary>RGB, RGBA, RRGGBB or RRGGBBAA; what it does not name stays as it was.</summary>
    static Colour ReadDigits(ReadOnlySpan<char> digits, Colour before)
    {
        if (digits.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint all))
            return before;
        int bits = digits.Length <= 4 ? 4 : 8, channels = digits.Length * 4 / bits, full = (1 << bits) - 1;
        return new Colour(Channel(0), Channel(1), Channel(2), channels == 4 ? Channel(3) : before.A);

        float Channel(int index) => (all >> (channels - 1 - index) * bits & full) / (float)full;
    }
}

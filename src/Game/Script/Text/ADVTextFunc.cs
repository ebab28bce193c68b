using System.Buffers;
using System.Numerics;
using System.Text;

namespace GlassTide;

/// <summary>
/// Lays a marked-up text out for one label, page by page, and keeps its place in between. It draws nothing: that is left to
/// <see cref="ADVTextWin"/>.
/// <list type="bullet">
/// <item>ADVTextFunc.cs: the source, runs, lines and pages</item>
/// <item>ADVTextFunc.Tags.cs: the markup</item>
/// </list>
/// </summary>
public sealed partial class ADVTextFunc
{
    /// <summary>What must not begin a line: it hangs over the edge of the one before.</summary>
    static readonly SearchValues<char> dpEnd = SearchValues.Create("。、？！）｝］〉≫」』)}]ぁぃぅぇっゃゅょゎァィゥェォヵヶッャュョヮ");

    /// <summary>What must not end a line.</summary>
    static readonly SearchValues<char> dpStart = SearchValues.Create("（｛［〈≪「『({[");

    static readonly TextLayout Ruler = new();

    /// <summary>Gives the room, the spacing and the typeface. Without a width or height there is no limit that way.</summary>
    public Label? area;

    public int textSize = 32;
    public Colour textCol = Colour.White;

    /// <summary>The last page. Every page has a list of its own, which the owner may keep.</summary>
    public List<LineData> lineLst = [];

    List<string>? textList;
    int textLC;

    /// <summary>The string being laid out; null when it is used up.</summary>
    string? textStr;

    /// <summary>Where the open run begins, and the character that is looked at.</summary>
    int startIdx, strIdx;

    /// <summary>The closed runs of the open line. A line that did not fit waits here and opens the next page.</summary>
    List<StrData> strLst = [];

    /// <summary>The width used on the open line, and its top: 0 for the first one, negative below.</summary>
    float strx, stry;

    /// <summary>A piece of text in one style.</summary>
    public sealed record StrData(string str, int sz, Colour col, float width);

    /// <param name="sz">Width and height.</param>
    public sealed record LineData(Vector2 sz, List<StrData> strLst)
    {
        public int CountChar() => strLst.Sum(run => run.str.Length);

        public void Dest() => strLst.Clear();
    }

    /// <summary>Takes a label as the area, and its colour and size as the style of plain text.</summary>
    public void Bind(Label? label)
    {
        area = label;
        if (label)
        {
            textCol = label.Colour;
            textSize = (int)label.Size;
        }
    }

    /// <summary>Forgets what the last text has left open: styles and the line that did not fit.</summary>
    public void Init()
    {
        isEscape = false;
        while (tcfgStack.Count > 0)
            PopCfg();
        textStr = "";
        strLst.Clear();
        lineLst = [];
        Bind(area);
    }

    public void SetText(string str) => Begin(str, null);

    /// <summary>Every element ends a line; an empty list is an empty text. The list is emptied when it is used up.</summary>
    public void SetText(List<string> lst) => Begin(lst.Count > 0 ? lst[0] : "", lst);

    /// <summary>Lays the next page out into <see cref="lineLst"/>; false when nothing was left.</summary>
    /// <param name="force1Line">Never breaks a line for its width.</param>
    /// <param name="infiniteLine">Never stops for the area's height.</param>
    public bool TextOut(bool force1Line, bool infiniteLine)
    {
        float maxWidth = force1Line || area!.Width <= 0 ? float.MaxValue : area.Width + TrailingGap;
        lineLst = [];
        strx = 0;
        stry = 0;
        if (strLst.Count > 0)
            LineOut(infiniteLine);
        while (textStr != null || NextElement())
        {
            for (strIdx = startIdx; strIdx < textStr!.Length;)
                if (EndsLine(maxWidth) && !LineOut(infiniteLine))
                    return true;
            SetStr();
            textStr = null;
            if (!LineOut(infiniteLine))
                return true;
        }
        return lineLst.Count > 0;
    }

    public Vector2 CalcOutputSize() =>
        new(lineLst.Count > 0 ? lineLst.Max(line => line.sz.X) : 0, lineLst.Sum(line => line.sz.Y) + area!.Spacing.Y * (lineLst.Count - 1));

    /// <summary>The characters on the last page, without the markup.</summary>
    public int CountChar() => lineLst.Sum(line => line.CountChar());

    public static void ClearLineLst(List<LineData> ll)
    {
        foreach (var line in ll)
            line.Dest();
        ll.Clear();
    }

    /// <summary>How far the pen moves over a text at the current size: this decides where lines break.</summary>
    public Vector2 CalculatePrintedSize(Label label, ReadOnlySpan<char> text)
    {
        float width = 0;
        foreach (var rune in text.EnumerateRunes())
            if (rune.Value >= ' ')
                width += Fonts.Advance(rune.Value, label.Weight) * textSize + label.Spacing.X;
        return text.IsEmpty ? Vector2.Zero : new Vector2(width, textSize);
    }

    /// <summary>The room that a run takes, with the gap to the next one: in even units, so that its middle is a whole one.</summary>
    public Vector2 CalculatePrintedSize2(Label label, string text)
    {
        Ruler.Clear();
        Ruler.Add(text, Math.Abs(textSize), label.Weight);
        Ruler.Break(0, label.Spacing);
        return new Vector2(Even(Ruler.Width + label.Spacing.X), Even(Ruler.Height));

        static int Even(float length) => Math.Max(2, (int)MathF.Round(length) + 1 & ~1);
    }

    /// <summary>The gap behind a line's last letter, which needs no room.</summary>
    float TrailingGap => area!.Spacing.X >= 1 ? area.Spacing.X : 0;

    void Begin(string first, List<string>? list)
    {
        textList = list;
        textLC = 0;
        textStr = first;
        startIdx = 0;
        strIdx = 0;
        (voicefn, linkstr) = (GetTagStr("voice"), GetTagStr("link"));
    }

    bool NextElement()
    {
        if (textList == null)
            return false;
        if (++textLC < textList.Count)
        {
            textStr = textList[textLC];
            startIdx = 0;
            return true;
        }
        textList.Clear();
        textList = null;
        return false;
    }

    /// <summary>Moves on by a character or a tag, and says whether the line ends there.</summary>
    bool EndsLine(float maxWidth)
    {
        if (ReadMarkup())
            return false;
        string text = textStr!;
        int at = strIdx;
        if (text[at] == '\n')
        {
            SkipTo(at + 1);
            return true;
        }
        // A surrogate pair is one character.
        Rune.DecodeFromUtf16(text.AsSpan(at), out _, out int length);
        strx += CalculatePrintedSize(area!, text.AsSpan(at, length)).X;
        strIdx += length;
        if (strx <= maxWidth || dpEnd.Contains(text[at]))
            return false;
        // A run's first character stays whatever its width, or a narrow area would never be done with it.
        if (at > startIdx)
        {
            int kept = text.AsSpan(startIdx..at).LastIndexOfAnyExcept(dpStart) + 1;
            strIdx = kept > 0 ? startIdx + kept : at;
        }
        SetStr();
        return true;
    }

    /// <summary>Closes the run and leaves out what lies between here and there.</summary>
    void SkipTo(int index)
    {
        SetStr();
        startIdx = strIdx = index;
    }

    void SetStr()
    {
        if (startIdx == strIdx)
            return;
        string text = textStr![startIdx..strIdx];
        strLst.Add(new StrData(text, textSize, textCol, CalculatePrintedSize2(area!, text).X));
        startIdx = strIdx;
    }

    /// <summary>Closes the line, unless the page is full; its first line always fits.</summary>
    bool LineOut(bool infiniteLine)
    {
        float height = strLst.Count > 0 ? strLst.Max(run => run.sz) : textSize;
        if (!infiniteLine && stry != 0 && area!.Height > 0 && height - stry > area.Height)
            return false;
        lineLst.Add(new LineData(new Vector2(strLst.Sum(run => run.width) - TrailingGap, height), strLst));
        strLst = [];
        strx = 0;
        stry = stry - height - area!.Spacing.Y;
        return true;
    }
}

using System.Buffers;

namespace GlassTide.Engine;

/// <summary>Where a line of Japanese text may end: almost anywhere, but not inside a foreign word and not before a full stop.</summary>
static class LineBreaks
{
    static readonly SearchValues<char> NotFirst = SearchValues.Create(
        "、。，．・：；？！‼⁇⁈⁉゛゜ヽヾゝゞ々〻ー）］｝〕〉》」』】〙〗〟’”»ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ…‥〜～゠–％℃°′″!),.:;?]}%");

    static readonly SearchValues<char> NotLast = SearchValues.Create("（［｛〔〈《「『【〘〖〝‘“«￥＄£＃([{$#");

    /// <summary>Whether a line may end between two neighbours.</summary>
    public static bool Allowed(int before, int after)
    {
        if (after is ' ' or '\u3000')
            return false; // Blanks hang over the edge: the next line begins with something to read.
        if (before is ' ' or '\u3000')
            return true;
        if (Contains(NotFirst, after) || Contains(NotLast, before))
            return false;
        if (before == after && before is '―' or '—')
            return false;
        return !(IsWord(before) && IsWord(after));
    }

    /// <summary>Letters that form words with their neighbours: everything before the scripts of East Asia.</summary>
    static bool IsWord(int rune) => rune is > ' ' and < 0x1100;

    static bool Contains(SearchValues<char> set, int rune) => rune <= char.MaxValue && set.Contains((char)rune);
}

using System.Buffers;

namespace GlassTide.Engine;

/// <summary>
/// Where a line of Japanese text may end: almost anywhere, but not inside a foreign word and not before a full stop. It reads best
/// where a phrase ends.
/// </summary>
static class LineBreaks
{
    static readonly SearchValues<char> NotFirst = SearchValues.Create(
        "、。，．・：；？！‼⁇⁈⁉゛゜ヽヾゝゞ々〻ー）］｝〕〉》」』】〙〗〟’”»ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ…‥〜～゠–％℃°′″!),.:;?]}%");

    static readonly SearchValues<char> NotLast = SearchValues.Create("（［｛〔〈《「『【〘〖〝‘“«￥＄£＃([{$#");

    /// <summary>Particles and endings. Without い, き and the like: they also stand inside words such as 思い出.</summary>
    static readonly SearchValues<char> PhraseEnds = SearchValues.Create("はがをにへとでものやからただてばるなくずよね");

    static readonly SearchValues<char> Stops = SearchValues.Create("、。！？」』）…");

    /// <summary>Whether a phrase ends between two neighbours between which a line may end.</summary>
    public static bool EndsPhrase(int before, int after) =>
        Contains(Stops, before) || before is ' ' or '\u3000' || Contains(PhraseEnds, before) && after is < 'ぁ' or > 'ゟ';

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

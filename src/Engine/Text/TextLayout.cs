using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace GlassTide.Engine;

/// <summary>One placed character.</summary>
public struct Letter
{
    public int Rune;

    /// <summary>Where it stands in the text that was added.</summary>
    public int Source;

    /// <summary>The pen: right of the layout's left edge, below its top edge.</summary>
    public float X, Y;

    public float Advance, Size;
    public FontWeight Weight;
    /// <summary>Its own colour; without one it takes that of the whole text.</summary>
    public Colour? Colour;

    /// <summary>What the one who added it makes of it: a link, for example.</summary>
    public int Tag;
}

/// <summary>Letters that share a line.</summary>
/// <param name="Top">Below the layout's top edge.</param>
/// <param name="Width">Without the blanks that hang over its end.</param>
public readonly record struct TextLine(int First, int Count, float Left, float Top, float Width, float Height);

/// <summary>
/// Breaks texts into lines and places their characters. A character of size 24 is 24 high, whatever the font says; line spacing
/// comes on top. All sizes are units, so that lines break alike in every window. Used again and again, it allocates nothing.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Part of the size that lies above the line on which letters stand.</summary>
    public const float Ascent = 0.88f;

    /// <summary>What stands for a picture among the letters.</summary>
    public const int Box = 0xfffc;

    /// <summary>What a line gives up at most to end with a phrase: so many characters, and so much of its width.</summary>
    const float LettersGivenUp = 7, PartGivenUp = 0.3f;

    readonly List<Letter> letters = [];
    readonly List<TextLine> lines = [];

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(letters);
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>The widest line.</summary>
    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>A word or number was wider than the lines and goes on in the next.</summary>
    public bool CutsWord { get; private set; }

    public void Clear()
    {
        letters.Clear();
        lines.Clear();
        Width = Height = 0;
    }

    /// <summary>Appends text; <paramref name="source"/> is its place in the whole. <see cref="Break"/> then makes lines of everything.</summary>
    public void Add(ReadOnlySpan<char> text, float size, FontWeight weight, Colour? colour = null, int source = 0, int tag = 0)
    {
        for (int i = 0; i < text.Length;)
        {
            if (Rune.DecodeFromUtf16(text[i..], out var rune, out int length) != System.Buffers.OperationStatus.Done)
                rune = Rune.ReplacementChar;
            int value = rune.Value == '\t' ? ' ' : rune.Value;
            if (value >= ' ' || value == '\n')
                letters.Add(new Letter
                {
                    Rune = value, Source = source + i, Size = size, Weight = weight, Colour = colour, Tag = tag,
                    Advance = value == '\n' ? 0 : Fonts.Advance(value, weight) * size,
                });
            i += length;
        }
    }

    /// <summary>Leaves room for a picture.</summary>
    public void AddBox(float width, float height, int source, int tag = 0) =>
        letters.Add(new Letter { Rune = Box, Source = source, Size = height, Advance = width, Tag = tag });

    /// <summary>
    /// Makes lines no wider than <paramref name="width"/>; 0 breaks only where the text does. They end with a phrase if that takes
    /// no more of them.
    /// </summary>
    /// <param name="spacing">Added between letters and between lines.</param>
    /// <param name="align">0 sets lines to the left, 0.5 in the middle, 1 to the right of the width, or of the widest line.</param>
    public void Break(float width, Vector2 spacing, float align = 0)
    {
        float limit = width > 0 ? width + 0.01f : float.MaxValue;
        var all = CollectionsMarshal.AsSpan(letters);
        bool isWrapped = AddLines(all, limit, spacing, endsPhrases: false);
        int fewest = lines.Count;
        if (isWrapped && AddLines(all, limit, spacing, endsPhrases: true) && lines.Count > fewest)
            AddLines(all, limit, spacing, endsPhrases: false);
        if (all.Length > 0 && all[^1].Rune == '\n')
            lines.Add(new TextLine(all.Length, 0, 0, Height + spacing.Y, 0, all[^1].Size));
        if (lines.Count > 0)
            Height = lines[^1].Top + lines[^1].Height;
        Place(all, width > 0 ? width : Width, align);
    }

    /// <summary>Returns whether a line was too long.</summary>
    bool AddLines(Span<Letter> all, float limit, Vector2 spacing, bool endsPhrases)
    {
        lines.Clear();
        Width = Height = 0;
        bool isWrapped = CutsWord = false;
        for (int first = 0; first < all.Length;)
            first = AddLine(all, first, limit, spacing, endsPhrases, ref isWrapped);
        return isWrapped;
    }

    /// <summary>Finds the end of the line that begins there and returns where the next one begins.</summary>
    int AddLine(Span<Letter> all, int first, float limit, Vector2 spacing, bool endsPhrases, ref bool isWrapped)
    {
        float pen = 0, reached = 0, tall = 0;
        int end = first, breakAt = -1, phraseEnd = -1;
        float widthAtBreak = 0, widthOfPhrases = 0;
        bool closed = false, wrapped = false;
        for (; end < all.Length; end++)
        {
            ref var letter = ref all[end];
            if (letter.Rune == '\n')
            {
                tall = Math.Max(tall, letter.Size);
                closed = true;
                break;
            }
            if (end > first && LineBreaks.Allowed(all[end - 1].Rune, letter.Rune))
            {
                breakAt = end;
                widthAtBreak = reached;
                if (LineBreaks.EndsPhrase(all[end - 1].Rune, letter.Rune))
                {
                    phraseEnd = end;
                    widthOfPhrases = reached;
                }
            }
            bool isBlank = letter.Rune is ' ' or '\u3000';
            if (!isBlank && pen + letter.Advance > limit && end > first)
            {
                wrapped = isWrapped = true;
                if (endsPhrases && phraseEnd > first && widthOfPhrases > limit - Math.Min(LettersGivenUp * letter.Size, PartGivenUp * limit))
                {
                    end = phraseEnd;
                    reached = widthOfPhrases;
                }
                else if (breakAt > first)
                {
                    end = breakAt;
                    reached = widthAtBreak;
                }
                else
                    CutsWord = true;
                break;
            }
            letter.X = pen;
            pen += letter.Advance + spacing.X;
            if (!isBlank)
                reached = pen - spacing.X;
        }
        // Blanks before a break of the text itself are meant; those where a line is full are not.
        if (!wrapped && end > first)
            reached = Math.Min(pen - spacing.X, limit);
        for (int i = first; i < end; i++)
            tall = Math.Max(tall, all[i].Size);
        float top = lines.Count == 0 ? 0 : lines[^1].Top + lines[^1].Height + spacing.Y;
        lines.Add(new TextLine(first, end - first, 0, top, reached, tall));
        Width = Math.Max(Width, reached);
        Height = top + tall;
        return closed ? end + 1 : end;
    }

    void Place(Span<Letter> all, float width, float align)
    {
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            line = line with { Left = (width - line.Width) * align };
            var own = all.Slice(line.First, line.Count);
            float size = 0;
            foreach (ref readonly var letter in own)
                size = letter.Rune == Box ? size : Math.Max(size, letter.Size);
            // Letters of all sizes stand on one ground; pictures lie in the middle of the line, beside the largest of them.
            float middle = line.Top + line.Height / 2, ground = middle + size * (Ascent - 0.5f);
            foreach (ref var letter in own)
            {
                letter.X += line.Left;
                letter.Y = letter.Rune == Box ? middle + letter.Size * (Ascent - 0.5f) : ground;
            }
        }
    }
}

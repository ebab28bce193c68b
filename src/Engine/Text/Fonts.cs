using SkiaSharp;

namespace GlassTide.Engine;

public enum FontWeight { Regular, Bold }

/// <summary>
/// The game's typeface in two weights: from font files in <see cref="Folder"/>, or installed on the system. Where it lacks a
/// character another font helps out; on a machine without any font texts are measured all the same and stay invisible.
/// </summary>
public static class Fonts
{
    public const string Family = "Noto Sans CJK JP";

    static readonly SKTypeface?[] Faces = new SKTypeface?[2];
    static readonly Dictionary<int, GlyphShape>[] Shapes = [[], []];
    static string? folder;
    static SKFontManager? system = SKFontManager.Default;
    static string wanted = Family;
    static bool searched;

    /// <summary>Where font files may lie (.otf, .ttf, .ttc): in the program's content at first. They go before those of the system.</summary>
    public static string Folder
    {
        get => folder ??= Path.Combine(Folders.Program, "fonts");
        set
        {
            folder = value;
            Forget();
        }
    }

    /// <summary>How far the pen moves over a character, as a part of the text's size.</summary>
    public static float Advance(int rune, FontWeight weight = FontWeight.Bold) => Shape(rune, weight).Advance;

    /// <summary>Another machine's fonts, or none, for tests.</summary>
    internal static void Use(SKFontManager? manager, string family = Family)
    {
        system = manager;
        wanted = family;
        Forget();
    }

    internal static GlyphShape Shape(int rune, FontWeight weight)
    {
        if (Shapes[(int)weight].TryGetValue(rune, out var shape))
            return shape;
        return Shapes[(int)weight][rune] = Find(rune, weight);
    }

    static GlyphShape Find(int rune, FontWeight weight)
    {
        if (!searched)
            Search();
        var face = Faces[(int)weight];
        if (face != null && !Has(face, rune))
            face = system?.MatchCharacter(null, Style(weight), null, rune) ?? face;
        if (face == null)
            return new GlyphShape(null, 0, rune < 0x1100 ? 0.5f : 1);
        // Measured large once: advances then grow evenly with the size, and lines break alike in every window.
        const float Large = 1000;
        using var font = new SKFont(face, Large) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        ushort glyph = font.GetGlyph(rune);
        Span<ushort> glyphs = [glyph];
        Span<float> widths = stackalloc float[1];
        font.GetGlyphWidths(glyphs, widths, default);
        return new GlyphShape(face, glyph, MathF.Round(widths[0]) / Large);
    }

    static void Search()
    {
        searched = true;
        foreach (string file in Files())
        {
            if (SKTypeface.FromFile(file) is not { } face)
                Log.Warn($"{file} is no font that can be read: text goes without it");
            else if (Has(face, 'あ'))
                Faces[face.FontWeight >= 600 ? 1 : 0] ??= face;
        }
        if (Faces[0] == null && Faces[1] == null)
            for (var weight = FontWeight.Regular; weight <= FontWeight.Bold; weight++)
                Faces[(int)weight] = system?.MatchFamily(wanted, Style(weight));
        Faces[0] ??= Faces[1];
        Faces[1] ??= Faces[0];
        if (Faces[0] != null)
            return;
        const string Remedy = "install it (Debian and Ubuntu: apt-get install fonts-noto-cjk) or put its files into ";
        Faces[0] = system?.MatchCharacter(null, Style(FontWeight.Regular), null, 'あ');
        Faces[1] = system?.MatchCharacter(null, Style(FontWeight.Bold), null, 'あ');
        if (Faces[0] != null)
            Log.Warn($"The font {wanted} is missing, {Faces[0]!.FamilyName} takes its place: {Remedy}{Folder}");
        else
            Log.Error($"There is no font with Japanese characters, so most text stays invisible. The game wants {wanted}: {Remedy}{Folder}");
    }

    static bool Has(SKTypeface face, int rune)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(rune);
    }

    static IEnumerable<string> Files() =>
        Directory.Exists(Folder)
            ? Directory.EnumerateFiles(Folder)
                .Where(file => Path.GetExtension(file).ToLowerInvariant() is ".otf" or ".ttf" or ".ttc").Order(StringComparer.Ordinal)
            : [];

    static SKFontStyle Style(FontWeight weight) =>
        new(weight == FontWeight.Bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);

    static void Forget()
    {
        searched = false;
        Array.Clear(Faces);
        foreach (var shapes in Shapes)
            shapes.Clear();
        GlyphAtlas.Forget();
    }
}

/// <summary>Where a character's outline is found, and how far it moves the pen as a part of the size.</summary>
readonly record struct GlyphShape(SKTypeface? Face, ushort Glyph, float Advance);

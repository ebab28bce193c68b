using System.Runtime.InteropServices;
using SkiaSharp;

namespace GlassTide.Engine;

/// <summary>One way to draw a character: its size and effects in real pixels.</summary>
/// <param name="Stroke">Width of the line around the outline; half of it shows. 0 draws the character alone.</param>
/// <param name="Blur">How far a soft shadow reaches; 0 is sharp.</param>
readonly record struct GlyphLook(FontWeight Weight, float Size, float Stroke = 0, float Blur = 0)
{
    /// <summary>One number for the whole look, so that each character costs one short look-up.</summary>
    public ulong Key { get; } = (ulong)Weight | (ulong)(Size * 16) << 1 | (ulong)(Stroke * 16) << 17 | (ulong)(Blur * 16) << 33;
}

/// <summary>A character in the atlas.</summary>
/// <param name="Left">From the pen to its left edge, in real pixels; <paramref name="Top"/> from the line up to its upper edge.</param>
readonly record struct GlyphPicture(short Left, short Top, short X, short Y, short Width, short Height);

/// <summary>
/// The one texture that holds all characters on the screen, each drawn once in every size and look in which it appears. Whoever
/// draws text asks for its characters in every frame; the atlas fills itself as they come.
/// </summary>
static class GlyphAtlas
{
    /// <summary>Larger characters are drawn in this size and stretched.</summary>
    public const float LargestGlyph = 200;

    const int Room = 512;

    static readonly Dictionary<Name, GlyphPicture> Pictures = [];
    static readonly List<Shelf> Shelves = [];
    static readonly SKBitmap Board = new(new SKImageInfo(Room, Room, SKColorType.Alpha8, SKAlphaType.Premul));
    static readonly SKCanvas Canvas = new(Board);
    static readonly byte[] Pixels = new byte[Room * Room];
    static Texture? texture;
    static IGpu? gpu;
    static int frame, used, needed;
    static bool isFull, isFresh = true;

    static GlyphAtlas() => World.Resetting += Forget;

    /// <summary>Not a tuple: mixing its hash takes longer than the rest of the look-up.</summary>
    readonly record struct Name(ulong Look, int Rune);

    struct Shelf
    {
        public int Top, Height, End;
    }

    /// <summary>Pixels on each side: a large window has larger characters.</summary>
    public static int Size { get; private set; } = 2048;

    /// <summary>Characters drawn so far: a frame that draws many is slow.</summary>
    public static int Drawn { get; private set; }

    public static Texture Texture
    {
        get
        {
            // A closed window takes its GPU along.
            if (texture == null || texture.IsFreed || gpu != Texture.Gpu)
            {
                texture = new Texture("glyphs", Size, Size, [], TextureFormat.Alpha);
                gpu = Texture.Gpu;
                Clear();
            }
            return texture;
        }
    }

    /// <summary>Call it before the quads of a text are made: what was drawn in this frame stays where it is until the next.</summary>
    public static void Begin(float pixelsPerUnit)
    {
        if (frame == Clock.Frame)
            return;
        frame = Clock.Frame;
        int size = pixelsPerUnit > 1.75f ? 4096 : 2048;
        if (size != Size)
        {
            Forget();
            Size = size;
        }
        if (isFresh)
            needed = used;
        isFresh = false;
        // Emptied early, so that a new screen still finds room in its first frame; but not again and again for a full one.
        if (isFull || used > Math.Max(Size * Size / 4 * 3, needed + Size * Size / 8))
            Clear();
    }

    /// <summary>The character's place in the texture; empty for spaces.</summary>
    /// <param name="quarters">Quarters of a pixel by which it stands right of the pen: small letters and digits keep even gaps.</param>
    public static GlyphPicture Find(int rune, in GlyphLook look, int quarters = 0)
    {
        var name = new Name(look.Key | (ulong)quarters << 60, rune);
        if (Pictures.TryGetValue(name, out var picture))
            return picture;
        return Pictures[name] = Draw(rune, look, quarters / 4f);
    }

    public static void Forget()
    {
        texture?.Release();
        texture = null;
        Clear();
    }

    static void Clear()
    {
        Pictures.Clear();
        Shelves.Clear();
        used = 0;
        isFull = false;
        isFresh = true;
        if (texture != null)
            texture.Version++;
    }

    static GlyphPicture Draw(int rune, in GlyphLook look, float shift)
    {
        var shape = Fonts.Shape(rune, look.Weight);
        if (shape.Face == null)
            return default;
        using var font = new SKFont(shape.Face, look.Size) { Hinting = SKFontHinting.None, Subpixel = true };
        using var outline = font.GetGlyphPath(shape.Glyph);
        if (outline == null || outline.IsEmpty)
            return default;
        // Two clear pixels on every side, one of them outside the picture: a text that is turned or stretched reads a little
        // beyond its edge, where the atlas may still hold the characters of an earlier screen.
        var box = outline.TightBounds;
        float reach = look.Stroke / 2 + look.Blur * 1.5f + 2;
        int left = (int)MathF.Floor(box.Left + shift - reach), top = (int)MathF.Floor(box.Top - reach);
        int width = Math.Min((int)MathF.Ceiling(box.Right + shift + reach) - left, Room), height = Math.Min((int)MathF.Ceiling(box.Bottom + reach) - top, Room);
        if (!Place(width, height, out int x, out int y))
            return default;

        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        using var blur = look.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, look.Blur / 2) : null;
        paint.MaskFilter = blur;
        if (look.Stroke > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = look.Stroke;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        Canvas.Clear();
        Canvas.ResetMatrix();
        Canvas.Translate(shift - left, -top);
        Canvas.DrawPath(outline, paint);
        Canvas.Flush();
        var source = Board.GetPixelSpan();
        for (int row = 0; row < height; row++)
            source.Slice(row * Board.RowBytes, width).CopyTo(Pixels.AsSpan(row * width));
        Texture.Fill(x, y, width, height, Pixels.AsSpan(0, width * height));
        Drawn++;
        return new GlyphPicture((short)(left + 1), (short)(-top - 1), (short)(x + 1), (short)(y + 1), (short)(width - 2), (short)(height - 2));
    }

    /// <summary>Characters stand on shelves of about their height.</summary>
    static bool Place(int width, int height, out int x, out int y)
    {
        var shelves = CollectionsMarshal.AsSpan(Shelves);
        int floor = 0, best = -1;
        for (int i = 0; i < shelves.Length; i++)
        {
            ref var shelf = ref shelves[i];
            floor = shelf.Top + shelf.Height;
            bool fits = shelf.Height >= height && shelf.Height <= height * 5 / 4 + 2 && shelf.End + width <= Size;
            if (fits && (best < 0 || shelf.Height < shelves[best].Height))
                best = i;
        }
        if (best < 0)
        {
            int tall = height + 3 & ~3;
            if (floor + tall > Size)
            {
                isFull = true;
                (x, y) = (0, 0);
                return false;
            }
            best = Shelves.Count;
            Shelves.Add(new Shelf { Top = floor, Height = tall });
            used += tall * Size;
        }
        ref var chosen = ref CollectionsMarshal.AsSpan(Shelves)[best];
        (x, y) = (chosen.End, chosen.Top);
        chosen.End += width;
        return true;
    }
}

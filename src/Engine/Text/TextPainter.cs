using System.Numerics;

namespace GlassTide.Engine;

/// <summary>One layer of a text, in units: its characters, a line around them or a soft shadow.</summary>
/// <param name="Stroke">Width of the line behind the characters; half of it shows.</param>
readonly record struct TextLayer(Colour Colour, float Stroke = 0, float Blur = 0, Vector2 Offset = default);

/// <summary>
/// Writes laid out text as quads. Characters are drawn in the very size that they have in the window and stand on whole pixels
/// of it, so that they are sharp at every size; while a text turns or grows it uses the pictures that are there.
/// </summary>
sealed class TextPainter
{
    Matrix3x2 place;
    float scale, lastScale;
    bool isSharp;
    Vector2 pixel;

    /// <summary>Top left corner of the layout, in the widget's space.</summary>
    public Vector2 Corner;

    /// <summary>All sizes of the layout are multiplied by it.</summary>
    public float Shrink = 1;

    /// <summary>Left and right edge in the widget's space that cut the letters off; nothing is cut while they are equal.</summary>
    public Vector2 Window;

    /// <summary>Call it first in every frame.</summary>
    public void Begin(QuadList quads)
    {
        GlyphAtlas.Begin(quads.PixelsPerUnit);
        quads.Glyphs = GlyphAtlas.Texture;
        place = quads.PlaceInPixels;
        float wanted = new Vector2(place.M11, place.M12).Length(), natural = quads.PixelsPerUnit;
        // The picture may be stretched a little to fill its window.
        const float Stretch = 0.01f;
        bool isUpright = place.M11 > 0 && MathF.Abs(place.M12) + MathF.Abs(place.M21) < wanted * 1e-4f && MathF.Abs(place.M22 - place.M11) < wanted * Stretch;
        // A text that grows would need new pictures in each frame: until it rests, those for the natural size do.
        bool isNatural = MathF.Abs(wanted - natural) < natural * Stretch, rests = isNatural || MathF.Abs(wanted - lastScale) < wanted * 1e-3f;
        lastScale = wanted;
        scale = isNatural ? natural : rests ? wanted : natural * MathF.Max(1, MathF.Ceiling(wanted / natural * 2 - 0.5f) / 2);
        isSharp = rests && isUpright;
        pixel = isSharp ? new Vector2(1 / place.M11, 1 / place.M22) : new Vector2(1 / scale);
    }

    public void Draw(QuadList quads, TextLayout layout, in TextLayer layer)
    {
        var ink = new Ink(this, layer);
        foreach (ref readonly var line in layout.Lines)
        {
            if (!IsSeen(quads, line, layer))
                continue;
            foreach (ref readonly var letter in layout.Letters.Slice(line.First, line.Count))
                if (ink.Find(letter, line, out var box, out var uv))
                    quads.Rect(quads.Glyphs, box.X, box.Y, box.Z, box.W, uv, ColourOf(letter, layer));
        }
    }

    /// <summary>Like <see cref="Draw"/>; letters without a colour of their own run from one colour above over the layer's to one below.</summary>
    public void DrawGradient(QuadList quads, TextLayout layout, in TextLayer layer, Colour above, Colour below)
    {
        var ink = new Ink(this, layer);
        foreach (ref readonly var line in layout.Lines)
        {
            foreach (ref readonly var letter in layout.Letters.Slice(line.First, line.Count))
            {
                if (!ink.Find(letter, line, out var box, out var uv))
                    continue;
                if (letter.Colour != null)
                {
                    quads.Rect(quads.Glyphs, box.X, box.Y, box.Z, box.W, uv, ColourOf(letter, layer));
                    continue;
                }
                // The run spans the height of a capital, the same for all letters of a line.
                float ground = Corner.Y - letter.Y * Shrink, height = letter.Size * Shrink * 0.76f;
                float middle = Math.Clamp(ground + height / 2, box.Y, box.W), cut = uv.Y + (uv.W - uv.Y) * (box.W - middle) / (box.W - box.Y);
                Colour centre = At(middle, layer.Colour);
                quads.Gradient(quads.Glyphs, box.X, middle, box.Z, box.W, uv with { W = cut }, At(box.W, layer.Colour), centre);
                quads.Gradient(quads.Glyphs, box.X, box.Y, box.Z, middle, uv with { Y = cut }, centre, At(box.Y, layer.Colour));

                Colour At(float y, Colour between)
                {
                    float t = Math.Clamp((y - ground) / height, 0, 1) * 2 - 1;
                    return t > 0 ? Colour.Lerp(between, above, t) : Colour.Lerp(between, below, -t);
                }
            }
        }
    }

    /// <summary>The letters' image in still water close below the line on which they stand; it fades with the depth.</summary>
    public void DrawMirrored(QuadList quads, TextLayout layout, in TextLayer layer)
    {
        var ink = new Ink(this, layer);
        foreach (ref readonly var letter in layout.Letters)
        {
            if (!ink.Find(letter, layout.Lines[0], out var box, out var uv))
                continue;
            float size = letter.Size * Shrink, water = Corner.Y - letter.Y * Shrink - size * 0.07f, depth = size * 0.5f;
            // Only the part that is still to be seen: what lies deeper would turn bright again.
            float high = Math.Min(box.W, water + depth), low = Math.Max(box.Y, water);
            if (high <= low)
                continue;
            float v(float y) => uv.W + (uv.Y - uv.W) * (y - box.Y) / (box.W - box.Y);
            quads.Gradient(quads.Glyphs, box.X, water * 2 - high, box.Z, water * 2 - low,
                new Vector4(uv.X, v(low), uv.Z, v(high)), Fade(low, layer.Colour), Fade(high, layer.Colour));

            Colour Fade(float y, Colour colour) => colour.WithAlpha(colour.A * 0.5f * (1 - (y - water) / depth));
        }
    }

    static Colour ColourOf(in Letter letter, in TextLayer layer) =>
        layer.Stroke > 0 || layer.Blur > 0 || letter.Colour is not { } own ? layer.Colour : own.WithAlpha(own.A * layer.Colour.A);

    bool IsSeen(QuadList quads, in TextLine line, in TextLayer layer)
    {
        float left = Corner.X + line.Left * Shrink + layer.Offset.X, top = Corner.Y - line.Top * Shrink + layer.Offset.Y;
        float reach = (line.Height * 0.3f + layer.Stroke + layer.Blur * 2) * Shrink;
        return quads.Shows(left - reach, top - line.Height * Shrink - reach, left + line.Width * Shrink + reach, top + reach);
    }

    /// <summary>Below this many pixels even the gaps between kanji would look uneven on whole ones.</summary>
    const float Small = 18;

    /// <summary>Finds the pictures of one layer; letters of one size share their look.</summary>
    struct Ink(TextPainter painter, TextLayer layer)
    {
        GlyphLook look;
        float size;
        Vector2 unit;
        FontWeight weight;

        /// <summary>Where the letter's picture lies in the widget's space (left, bottom, right, top) and in the atlas.</summary>
        public bool Find(in Letter letter, in TextLine line, out Vector4 box, out Vector4 uv)
        {
            box = default;
            uv = default;
            if (letter.Rune == TextLayout.Box)
                return false;
            if (letter.Size != size || letter.Weight != weight)
                Change(letter);
            Vector2 pen = painter.Corner + layer.Offset + new Vector2(letter.X, -letter.Y) * painter.Shrink;
            int quarters = 0;
            if (painter.isSharp)
                pen = painter.Snap(pen, painter.Corner.X + line.Left * painter.Shrink, letter.Advance < letter.Size * 0.9f || look.Size < Small, out quarters);
            var picture = GlyphAtlas.Find(letter.Rune, look, quarters);
            if (picture.Width == 0)
                return false;
            float left = pen.X + picture.Left * unit.X, top = pen.Y + picture.Top * unit.Y;
            box = new Vector4(left, top - picture.Height * unit.Y, left + picture.Width * unit.X, top);
            float texel = 1f / GlyphAtlas.Size;
            uv = new Vector4(picture.X, picture.Y, picture.X + picture.Width, picture.Y + picture.Height) * texel;
            return painter.Window.X == painter.Window.Y || Cut(ref box, ref uv);
        }

        readonly bool Cut(ref Vector4 box, ref Vector4 uv)
        {
            float left = Math.Max(box.X, painter.Window.X), right = Math.Min(box.Z, painter.Window.Y), part = (uv.Z - uv.X) / (box.Z - box.X);
            uv.X = uv.X + (left - box.X) * part;
            uv.Z = uv.Z - (box.Z - right) * part;
            box.X = left;
            box.Z = right;
            return right > left;
        }

        void Change(in Letter letter)
        {
            size = letter.Size;
            weight = letter.Weight;
            float pixels = size * painter.Shrink * painter.scale, made = Math.Min(pixels, GlyphAtlas.LargestGlyph);
            unit = painter.pixel * (pixels / made);
            float effects = painter.Shrink * painter.scale * made / pixels;
            look = new GlyphLook(weight, made, layer.Stroke * effects, layer.Blur * effects);
        }
    }

    /// <summary>A plain rectangle on whole pixels, at least one in each direction: carets, lines below words.</summary>
    public void Plate(QuadList quads, float left, float bottom, float right, float top, Colour colour)
    {
        if (isSharp)
        {
            (left, right) = Snap(left, right, place.M31, place.M11);
            (bottom, top) = Snap(bottom, top, place.M32, place.M22);
        }
        quads.Rect(null, left, bottom, right, top, default, colour);
    }

    static (float From, float To) Snap(float from, float to, float origin, float scale)
    {
        float start = MathF.Round(origin + from * scale), length = MathF.Max(1, MathF.Round((to - from) * scale));
        return ((start - origin) / scale, (start + length - origin) / scale);
    }

    /// <summary>To whole pixels. The steps between letters are rounded apart from the line's place: a text that moves does not tremble.</summary>
    Vector2 Snap(Vector2 pen, float lineStart, bool isFine, out int quarters)
    {
        float start = MathF.Round(place.M31 + lineStart * place.M11), step = (pen.X - lineStart) * place.M11;
        quarters = isFine ? (int)MathF.Round(step * 4) & 3 : 0;
        step = isFine ? MathF.Floor(MathF.Round(step * 4) / 4) : MathF.Round(step);
        return new Vector2((start + step - place.M31) / place.M11, (MathF.Round(place.M32 + pen.Y * place.M22) - place.M32) / place.M22);
    }
}

using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The few strokes that everything in the game is drawn with.</summary>
public static class Brush
{
    internal static readonly SKTypeface Bold = Face(SKFontStyle.Bold), Regular = Face(SKFontStyle.Normal);

    /// <summary>A flat pane of glass.</summary>
    public static void Pane(this SKCanvas g, Shape shape, Fill fill, float alpha = 1)
    {
        using var paint = fill.Paint();
        paint.Color = paint.Color.Fade(alpha);
        g.DrawPath(shape.Path, paint);
    }

    /// <summary>A line along the shape: the lead between panes, a string, a contour.</summary>
    public static void Seam(this SKCanvas g, Shape shape, Fill fill, float width, float alpha = 1)
    {
        using var paint = fill.Paint();
        paint.Color = paint.Color.Fade(alpha);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        g.DrawPath(shape.Path, paint);
    }

    /// <summary>Draws only inside the shape.</summary>
    public static void Inside(this SKCanvas g, Shape shape, Action draw)
    {
        g.Save();
        g.ClipPath(shape.Path, antialias: true);
        draw();
        g.Restore();
    }

    /// <summary>Draws with (0, 0) moved to a place, scaled (negative: mirrored) and turned by degrees.</summary>
    public static void At(this SKCanvas g, float x, float y, Action draw, float scale = 1, float turn = 0, bool flip = false)
    {
        g.Save();
        g.Translate(x, y);
        g.RotateDegrees(turn);
        g.Scale(flip ? -scale : scale, scale);
        draw();
        g.Restore();
    }

    /// <summary>Draws a group as one: overlaps don't show through.</summary>
    public static void Faded(this SKCanvas g, float alpha, Action draw, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint { Color = SKColors.White.Fade(alpha), BlendMode = blend };
        g.SaveLayer(paint);
        draw();
        g.Restore();
    }

    /// <summary>The drawing's outline filled with one colour: a cast shadow, a shape against the light.</summary>
    public static void Silhouette(this SKCanvas g, SKColor colour, Action<SKCanvas> draw)
    {
        using var filter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        g.SaveLayer(paint);
        draw(g);
        g.Restore();
    }

    /// <summary>
    /// A cut stone: any convex polygon, clockwise, with bevels lit from the upper left, a table of glass and a white seam.
    /// <paramref name="planes"/> draws on the table, clipped to it.
    /// </summary>
    public static void Stone(this SKCanvas g, Dot[] corners, SKColor colour, float bevel = 7, float seam = 2.4f, Action? planes = null)
    {
        var table = Inset(corners, bevel);
        int n = corners.Length;
        for (int i = 0; i < n; i++)
        {
            Dot a = corners[i], b = corners[(i + 1) % n], way = (b - a) * (1 / (b - a).Length);
            float lit = way.X * .72f - way.Y * .5f;
            g.Pane([a, b, table[(i + 1) % n], table[i]], lit > 0 ? colour.Light(.12f + lit * .6f) : colour.Deep(.16f - lit * .36f));
        }
        g.Pane(table, Fill.Down(corners.Min(c => c.Y), corners.Max(c => c.Y), colour.Light(.2f), colour.Deep(.3f)));
        if (planes != null)
            g.Inside(table, planes);
        g.Seam(table, SKColors.White, 1, .65f);
        if (seam > 0)
            g.Seam(corners, SKColors.White, seam);
    }

    /// <summary>The polygon (convex, clockwise) with all edges moved inwards.</summary>
    public static Dot[] Inset(Dot[] corners, float by)
    {
        int n = corners.Length;
        var edges = corners.Select((a, i) =>
        {
            var way = corners[(i + 1) % n] - a;
            return (From: a + new Dot(-way.Y, way.X) * (by / way.Length), Way: way);
        }).ToArray();
        return [.. edges.Select((edge, i) =>
        {
            var before = edges[(i + n - 1) % n];
            float cross = before.Way.X * edge.Way.Y - before.Way.Y * edge.Way.X;
            var gap = edge.From - before.From;
            return before.From + before.Way * ((gap.X * edge.Way.Y - gap.Y * edge.Way.X) / cross);
        })];
    }

    /// <summary>Light around a point that fades to nothing.</summary>
    public static void Glow(this SKCanvas g, float x, float y, float radius, SKColor colour, float alpha = 1)
    {
        using var paint = Fill.Around((x, y), radius, colour.Fade(alpha), colour.Fade(alpha * .36f), colour.Fade(alpha * .1f),
            colour.Fade(0)).Paint();
        g.DrawCircle(x, y, radius, paint);
    }

    /// <summary>The shadow under a panel or a stone: 4 down, soft, blue black.</summary>
    public static void Shadow(this SKCanvas g, Shape shape, float alpha = .5f, float down = 4, float blur = 5)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.Shadow.Fade(alpha), MaskFilter = filter };
        g.Save();
        g.Translate(0, down);
        g.DrawPath(shape.Path, paint);
        g.Restore();
    }

    /// <summary>
    /// Draws a whole figure with a white outline of <paramref name="width"/> units around it. The figure is recorded once and
    /// drawn twice: grown and white, then itself.
    /// </summary>
    public static void Contour(this SKCanvas g, float width, Action<SKCanvas> draw, SKColor? colour = null)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(new SKRect(-4000, -4000, 4000, 4000)));
        using var picture = recorder.EndRecording();
        g.Outline(width, picture, colour);
        g.DrawPicture(picture);
    }

    /// <summary>Only the outline of a recorded figure. Glows and what is nearly clear throw none.</summary>
    public static void Outline(this SKCanvas g, float width, SKPicture picture, SKColor? colour = null)
    {
        // A blur cut off at the level that it has `width` outside a straight edge: unlike a dilation it stays equally wide
        // in all directions and runs out finely at the tips of hair.
        var tone = colour ?? SKColors.White;
        const float Level = .067f; // of a blur at 1.5 times its sigma
        float steep = 11 * width;
        using var cut = SKColorFilter.CreateColorMatrix(
        [
            0, 0, 0, 0, tone.Red / 255f,
            0, 0, 0, 0, tone.Green / 255f,
            0, 0, 0, 0, tone.Blue / 255f,
            0, 0, 0, steep, .5f - Level * steep,
        ]);
        using var solid = SKColorFilter.CreateColorMatrix([1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 4, -2.6f]);
        using var body = SKImageFilter.CreateColorFilter(solid);
        using var blur = SKImageFilter.CreateBlur(width / 1.5f, width / 1.5f, body);
        using var filter = SKImageFilter.CreateColorFilter(cut, blur);
        using var paint = new SKPaint { ImageFilter = filter };
        g.SaveLayer(paint);
        g.DrawPicture(picture);
        g.Restore();
    }

    /// <summary>
    /// One line of text; y is the base line. <paramref name="width"/> is the outline's whole stroke, half of it shows
    /// (default: a fifth of the size).
    /// </summary>
    public static void Text(this SKCanvas g, string text, float x, float y, float size, Fill fill, SKTextAlign align = SKTextAlign.Center,
        SKColor? outline = null, float width = 0, bool bold = true, float slant = 0)
    {
        using var font = new SKFont(bold ? Bold : Regular, size)
        {
            Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None, SkewX = -slant,
        };
        if (outline is { } dark)
        {
            using var stroke = new SKPaint
            {
                IsAntialias = true, Color = dark, Style = SKPaintStyle.Stroke, StrokeWidth = width > 0 ? width : size * .2f,
                StrokeJoin = SKStrokeJoin.Round,
            };
            g.DrawText(text, x, y, align, font, stroke);
        }
        using var paint = fill.Paint();
        g.DrawText(text, x, y, align, font, paint);
    }

    public static float TextWidth(string text, float size, bool bold = true)
    {
        using var font = new SKFont(bold ? Bold : Regular, size) { Subpixel = true, Hinting = SKFontHinting.None };
        return font.MeasureText(text);
    }

    static SKTypeface Face(SKFontStyle style) => SKTypeface.FromFamilyName("Noto Sans CJK JP", style)
        is { FamilyName: "Noto Sans CJK JP" } face ? face
            : throw new ContentException("Install the font Noto Sans CJK JP (fonts-noto-cjk)");
}

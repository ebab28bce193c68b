using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>The light of a card: the sky from top to horizon, what it lays on lit sides and leaves in the shade.</summary>
public sealed class Light(Row row)
{
    const string File = "content/cast/lights.xml";

    /// <summary>What a picture of somebody in such a light is made from.</summary>
    public static readonly string[] Sources = ["tools/Builder/Art/People", "tools/Builder/Art/Cards", Cast.PeopleFile, Cast.PosesFile, File];

    readonly SKColor[] sky = [.. row.Words("sky", "colours from the top down, the horizon's last", more: Row.Any).Select(word => row.Colour("sky", word))];

    public SKColor Key { get; } = row.Colour("key", row["key"]);
    public SKColor Shade { get; } = row.Colour("shade", row["shade"]);

    /// <summary>-1 from the viewer's left, 1 from the right, 0 from behind.</summary>
    public float From { get; } = row.Number("from", -1);

    /// <summary>How strongly edges light up, and how dark the rest is.</summary>
    public float Rim { get; } = row.Number("rim", .5f);
    public float Dim { get; } = row.Number("dim", .15f);

    public string Source { get; } = row.Text;

    /// <summary>By their names.</summary>
    public static Dictionary<string, Light> All(string top) => Row.All(top, File).ToDictionary(row => row["name"], row => new Light(row));

    public SKColor Sky(float part)
    {
        float place = Math.Clamp(part, 0, .999f) * (sky.Length - 1);
        return sky[(int)place].Mix(sky[(int)place + 1], place - (int)place);
    }

    /// <summary>Draws a figure with its contour and lays this light on it: tint, lit side, shaded side, a bright edge.</summary>
    public void Lay(SKCanvas g, SKRect bounds, Action<SKCanvas> figure)
    {
        using var recorder = new SKPictureRecorder();
        figure(recorder.BeginRecording(new SKRect(-2000, -2000, 3000, 3000)));
        using var picture = recorder.EndRecording();
        g.Outline(2.6f, picture, SKColors.White.Mix(Key, .3f));
        // The washes take colour away; this gives it back.
        using var vivid = SKColorFilter.CreateColorMatrix(Vivid(1.2f));
        using var whole = new SKPaint { ColorFilter = vivid };
        g.SaveLayer(whole);
        g.DrawPicture(picture);
        using var tint = new SKPaint { Color = SKColors.White.Mix(Shade, Dim * .4f), BlendMode = SKBlendMode.Modulate };
        g.DrawPaint(tint);
        float way = From == 0 ? -.3f : From;
        Dot lit = way < 0 ? (bounds.Left, bounds.Top) : (bounds.Right, bounds.Top),
            dark = way < 0 ? (bounds.Right, bounds.Bottom) : (bounds.Left, bounds.Bottom);
        using (var wash = Fill.Along(lit, dark,
            (0, Key.Fade(From == 0 ? .03f : .15f)), (.45f, Key.Fade(0)), (.6f, Shade.Fade(0)), (1, Shade.Fade(.16f + Dim * .7f))).Paint())
        {
            wash.BlendMode = SKBlendMode.SrcATop;
            g.DrawPaint(wash);
        }
        if (Rim > 0)
        {
            // What the figure, moved away from the light, leaves uncovered is its lit edge.
            if (From <= 0)
                Edge(g, picture, 5, 4);
            if (From >= 0)
                Edge(g, picture, -5, 4);
        }
        g.Restore();
    }

    static float[] Vivid(float by)
    {
        float r = .213f * (1 - by), g = .715f * (1 - by), b = .072f * (1 - by);
        return [r + by, g, b, 0, 0, r, g + by, b, 0, 0, r, g, b + by, 0, 0, 0, 0, 0, 1, 0];
    }

    void Edge(SKCanvas g, SKPicture picture, float x, float y)
    {
        using var colour = SKColorFilter.CreateBlendMode(Key.Light(.35f).Fade(Rim), SKBlendMode.SrcIn);
        using var over = new SKPaint { BlendMode = SKBlendMode.SrcATop };
        using var fill = new SKPaint { ColorFilter = colour };
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstOut };
        g.SaveLayer(over);
        g.SaveLayer(fill);
        g.DrawPicture(picture);
        g.Restore();
        g.SaveLayer(cut);
        g.Translate(x, y);
        g.DrawPicture(picture);
        g.Restore();
        g.Restore();
    }
}

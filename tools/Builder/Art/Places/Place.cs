using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// One place of the island, painted in layers that drift against each other. The picture is 1136 x 640; layers reach 32 units
/// farther on all sides. Texts cover the lower quarter, a speaker the middle left: what makes the place itself stands above and right.
/// </summary>
public abstract class Place
{
    public const float Width = 1136, Height = 640, Over = 32;
    public const float Left = -Over, Top = -Over, Right = Width + Over, Bottom = Height + Over;

    /// <summary>Its bundles are called bg_ID_HOUR.</summary>
    public abstract string Id { get; }

    /// <summary>From far to near.</summary>
    public abstract IEnumerable<PlaceLayer> Layers(Hour hour);

    /// <summary>The place as a battlefield; null where nobody fights.</summary>
    public abstract Arena? Arena(Hour hour);

    protected static Shape Whole => Shape.Box(Left, Top, Width + 2 * Over, Height + 2 * Over);

    /// <summary>Sky and open sea, with the sun or moon over the horizon and its road on the water.</summary>
    protected static void SkyAndSea(SKCanvas g, Hour hour, float horizon, Dot light, int seed, float radius = 46, Action? standing = null)
    {
        g.Inside(Shape.Box(Left, Top, Right - Left, horizon - Top), Above);
        g.Inside(Shape.Box(Left, horizon, Right - Left, Bottom - horizon), () =>
        {
            Glasswork.Mirrored(g, horizon, Above);
            // The deeper water takes light away; a veil over it would turn the bright panes grey.
            SKColor high = hour.Sky[3].Light(.2f), deep = hour.Sky[6], abyss = hour.Sky[7].Deep(.12f);
            g.Faded(1, () => g.Pane(Shape.Box(Left, horizon, Right - Left, Bottom - horizon),
                Fill.Down(horizon, Bottom, high, high.Mix(deep, .6f), deep)), SKBlendMode.Multiply);
            g.Pane(Shape.Box(Left, horizon, Right - Left, Bottom - horizon),
                Fill.Down(horizon, Bottom, abyss.Fade(.06f), abyss.Fade(.3f), abyss.Fade(.72f)));
            Glasswork.Slivers(g, horizon, Bottom, Width, light.X, seed + 1, hour.Sky[1], 44);
            var chance = new Random(seed);
            for (int i = 0; i < 26; i++)
            {
                float near = i / 26f, y = horizon + 4 + near * near * 210, w = 18 + near * 70 * (.5f + chance.NextSingle()),
                    x = light.X + (chance.NextSingle() - .5f) * (36 + near * 110);
                g.Pane([(x - w, y), (x, y - 1 - near * 1.6f), (x + w, y), (x, y + 1 + near * 1.6f)], hour.Glow, .66f - near * .34f);
            }
        });
        g.Pane(Shape.Box(Left, horizon - .8f, Right - Left, 1.6f), White, .85f);

        void Above()
        {
            Glasswork.Sky(g, light, hour.Sky, seed, hour.Lamps == 1 ? 84 : 100);
            if (hour.Lamps == 1)
                Stars(g, light, seed);
            g.Glow(light.X, light.Y, radius * 5, hour.Glow, .9f);
            SunOrMoon(g, hour, light, radius);
            standing?.Invoke();
        }
    }

    protected static void SunOrMoon(SKCanvas g, Hour hour, Dot at, float radius)
    {
        var rim = Shape.Ring(at.X, at.Y, radius, 12);
        g.Pane(rim, White);
        for (int i = 3; i < 8; i++)
            g.Pane([at, rim[i], rim[i + 1]], hour.Lamps == 1 ? Tone.Hex("#bfeefa") : hour.Sky[1], i % 2 == 0 ? .7f : .45f);
        g.Seam(Shape.Ring(at.X, at.Y, radius + 11, 12), White, 1, .6f);
    }

    static void Stars(SKCanvas g, Dot light, int seed)
    {
        var chance = new Random(seed + 7);
        for (int i = 0; i < 60; i++)
        {
            Dot at = (Left + chance.NextSingle() * (Right - Left), Top + chance.NextSingle() * 380);
            float size = 1.2f + chance.NextSingle() * chance.NextSingle() * 5;
            if ((at - light).Length > 200)
                g.Pane(Shape.Star(at.X, at.Y, size, size * .3f), White, .5f + chance.NextSingle() * .5f);
        }
    }

    /// <summary>A lamp that burns when it is dark enough: its light lies over what is already there.</summary>
    protected static void Shine(SKCanvas g, Hour hour, float x, float y, float radius, float least = 0)
    {
        float strength = MathF.Max(least, hour.Lamps);
        if (strength > 0)
            g.Glow(x, y, radius, hour.Lamp, .85f * strength);
    }

    /// <summary>Slanting light from a window, wider where it lands.</summary>
    protected static void Beam(SKCanvas g, Hour hour, Dot a, Dot b, Dot c, Dot d, float alpha)
    {
        var light = hour.Lamps == 1 ? Tone.Hex("#a8dcff") : hour.Glow;
        g.Pane([a, b, c, d], Fill.Along((a + b) * .5f, (c + d) * .5f, light.Fade(alpha), light.Fade(alpha * .5f), light.Fade(0)));
    }

    /// <summary>What is seen through a window: the sky of the hour, and the sea if the horizon lies in it.</summary>
    protected static void View(SKCanvas g, Hour hour, Shape opening, Dot light, int seed, float horizon = 2000) => g.Inside(opening, () =>
    {
        // A window holds only the sky round the moon. In its full light that looked like day beside the room's lamps.
        if (hour.Lamps == 1)
            hour = hour with { Sky = [.. hour.Sky.Select((_, i) => hour.Sky[Math.Min(i + 3, hour.Sky.Length - 1)])], Glow = hour.Sky[2] };
        if (horizon < Height)
            SkyAndSea(g, hour, horizon, light, seed, 30);
        else
        {
            Glasswork.Sky(g, light, hour.Sky, seed, 86);
            g.Glow(light.X, light.Y, 190, hour.Glow, .8f);
        }
    });

    /// <summary>A lamp on a cable: a pointed shade of glass with a bulb.</summary>
    protected static void HangingLamp(SKCanvas g, Hour hour, float x, float y, float scale, string shade)
    {
        Shine(g, hour, x, y + 6 * scale, 150 * scale, .25f);
        g.Seam([(x, Top), (x, y - 26 * scale)], hour.RoomDim("#6a5a9c"), 2.4f * scale);
        g.At(x, y, () =>
        {
            g.Pane(Shape.Ring(0, 8, 11, 8, 22.5f), hour.Lamps > 0 ? Tone.Hex("#fff6d4") : Tone.Hex("#fffbe8"));
            g.Pane([(-34, 8), (-10, -24), (0, -24), (0, 8)], hour.Room(shade));
            g.Pane([(0, 8), (0, -24), (10, -24), (34, 8)], hour.RoomDim(shade));
            g.Pane([(-34, 8), (-10, -24), (-4, -24), (-20, 8)], White, .35f);
            g.Pane(Shape.Box(-8, -32, 16, 8), hour.RoomDim("#8a6a4c"));
            g.Seam([(-34, 8), (-10, -24), (10, -24), (34, 8)], White, 1.4f, .7f);
        }, scale);
    }

    /// <summary>Steam that rises in cut ribbons.</summary>
    protected static void Steam(SKCanvas g, float x, float y, float height, float alpha = .7f)
    {
        for (int i = 0; i < 3; i++)
        {
            float at = x + (i - 1) * height * .16f, h = height * (i == 1 ? 1 : .74f), w = height * .07f;
            g.Pane(Shape.Smooth([(at - w * .5f, y, true), (at - w * 1.9f, y - h * .34f), (at + w * .9f, y - h * .66f),
                (at - w * .2f, y - h, true),
                (at + w * 2.3f, y - h * .62f), (at - w * .3f, y - h * .34f), (at + w * .7f, y, true)]),
                Fill.Down(y - h, y, White.Fade(0), White.Fade(alpha), White.Fade(alpha * .4f)));
        }
    }

    /// <summary>Grains of light in the air.</summary>
    protected static void Motes(SKCanvas g, Hour hour, int seed, int count, float left, float top, float right, float bottom)
    {
        var chance = new Random(seed);
        for (int i = 0; i < count; i++)
            Lights.Mote(g, left + chance.NextSingle() * (right - left), top + chance.NextSingle() * (bottom - top),
                1.5f + chance.NextSingle() * 3.4f,
                hour.Glow, .35f + chance.NextSingle() * .5f);
    }
}

/// <summary>A layer of a place. <paramref name="Drift"/> tells how near it is: 0 stands still, 1 moves with the eye.</summary>
public sealed record PlaceLayer(float Drift, Action<SKCanvas> Draw);

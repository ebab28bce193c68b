using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>
/// Paints the floor of a battlefield in metres: x to the right from its middle, z away from the front row. Fighters, their rings and
/// mirror images have to stand out from it, so all colours lie under the water of the hour and differ little.
/// </summary>
public sealed class Ground(SKCanvas g, Hour hour)
{
    const float Left = -Battlefield.HalfWidth, Right = Battlefield.HalfWidth, Near = -1.7f, Far = Battlefield.Distance;

    /// <summary>What white looks like under the water: at the far edge and in front.</summary>
    static readonly Dictionary<string, (SKColor Far, SKColor Near)> Tides = new()
    {
        ["morning"] = (Tone.Hex("#8fd0f5"), Tone.Hex("#3f78c8")),
        ["dusk"] = (Tone.Hex("#e894bc"), Tone.Hex("#4c4aac")),
        ["night"] = (Tone.Hex("#5fa4e4"), Tone.Hex("#2a4a9c")),
    };

    readonly (SKColor Far, SKColor Near) tide = Tides[hour.Name];

    /// <summary>How much of its own colour the water leaves to wood and to anything else. Wood has to stay warm: violet is the foes' colour.</summary>
    const float WoodClarity = 2.6f, Clarity = .8f;

    float clarity = Clarity, brightness;

    /// <summary>Boards that run towards the viewer.</summary>
    public void Boards(string[] tones, float width = .44f, float length = 2.6f)
    {
        Wood();
        var chance = new Random(5);
        for (float x = Left - width / 2; x < Right; x += width)
        {
            for (float z = Near - chance.NextSingle() * length; z < Far; z += length)
            {
                Pane(x, z, x + width, z + length, tones[chance.Next(tones.Length)], (chance.NextSingle() - .5f) * .07f);
                Across(x, x + width, z, .3f);
            }
            Along(x, Near, Far, .34f);
        }
    }

    /// <summary>Planks that lie across, with dark gaps between them: brighter ones would be lines through all who stand there.</summary>
    public void Planks(string[] tones, float width = .52f)
    {
        Wood();
        var chance = new Random(7);
        for (float z = Near; z < Far; z += width)
        {
            for (float x = Left - chance.NextSingle() * 3; x < Right; x += 3.2f)
            {
                Pane(x, z, x + 3.2f, z + width, tones[chance.Next(tones.Length)], (chance.NextSingle() - .5f) * .08f);
                Along(x, z, z + width, .3f);
            }
            Fill(Left, z, Right, z + .045f, Under(tones[0], z, 0).Deep(.45f));
            Across(Left, Right, z + .05f, .2f);
        }
    }

    /// <summary>Square tiles in turn; some have a facet that catches the light.</summary>
    public void Tiles(string[] tones, float size = .8f, float facets = .3f)
    {
        var chance = new Random(9);
        int row = 0;
        for (float z = Near; z < Far; z += size, row++)
            for (int i = 0; Left + (i - .5f) * size < Right; i++)
            {
                float x = Left + (i - .5f) * size;
                Pane(x, z, x + size, z + size, tones[(i + row) % tones.Length], (chance.NextSingle() - .5f) * .06f);
                if (chance.NextSingle() < facets)
                    g.Pane(Corners((x, z), (x + size, z + size), (x, z + size)), White, .07f);
            }
        Grid(size);
    }

    /// <summary>Long stones in rows, no joint above another.</summary>
    public void Slabs(string[] tones, float depth = .95f, float width = 1.6f)
    {
        var chance = new Random(3);
        for (float z = Near; z < Far; z += depth)
        {
            for (float x = Left - chance.NextSingle() * width; x < Right;)
            {
                float wide = width * (.7f + chance.NextSingle() * .7f);
                Pane(x, z, x + wide, z + depth, tones[chance.Next(tones.Length)], (chance.NextSingle() - .5f) * .09f);
                Along(x, z, z + depth, .34f);
                x += wide;
            }
            Across(Left, Right, z, .4f);
        }
    }

    /// <summary>Broad stone steps: each has a front in the shade and an edge in the light.</summary>
    public void Steps(string[] tones, float depth = 1.28f)
    {
        Slabs(tones, depth, 2.2f);
        for (float z = Near; z < Far; z += depth)
        {
            Fill(Left, z, Right, z + .16f, Water(z).Deep(.3f).Fade(.7f));
            Across(Left, Right, z + .17f, .75f, 2);
        }
    }

    /// <summary>Panes of glass in rings around a point at the far edge, held by bronze.</summary>
    public void Rays(string[] tones, string frame)
    {
        const int Sectors = 28;
        const float Step = 1.35f;
        var chance = new Random(4);
        for (int ring = 0; ring < 8; ring++)
            for (int i = 0; i < Sectors; i++)
            {
                (float, float) At(int sector, int circle)
                {
                    var (sin, cos) = MathF.SinCos((sector + circle % 2 * .5f) * MathF.Tau / Sectors);
                    return (sin * Step * circle, Far - .2f + cos * Step * circle);
                }
                (float X, float Z) a = At(i, ring), b = At(i + 1, ring), c = At(i + 1 - ring % 2, ring + 1), d = At(i - ring % 2, ring + 1);
                if (a.Z > Far && c.Z > Far && d.Z > Far)
                    continue;
                float z = (a.Z + c.Z) / 2;
                g.Pane(Corners(a, b, c, d), Under(tones[(i + ring) % tones.Length], z, (chance.NextSingle() - .5f) * .08f));
                g.Pane(Corners(a, c, d), White, .04f);
                g.Seam(Corners(a, b, c, d), Under(frame, z, .1f), 2.2f, .5f);
                g.Seam(Corners(a, b, c, d), White, .8f, .25f);
            }
    }

    /// <summary>A flat thing on the floor, such as a rug or a puddle: corners in metres.</summary>
    public void Patch((float X, float Z)[] corners, string colour, float alpha = 1, float seam = .5f)
    {
        g.Pane(Corners(corners), Under(colour, corners.Average(corner => corner.Z), 0), alpha);
        g.Seam(Corners(corners), White, 1.4f, seam);
    }

    /// <summary>Bright splinters on the water.</summary>
    public void Ripples(int count, int seed = 1)
    {
        var chance = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            float z = Far - chance.NextSingle() * (Far - Near), x = Left + chance.NextSingle() * (Right - Left), w = .16f + chance.NextSingle() * .5f;
            g.Pane(Corners((x - w, z), (x, z + .018f), (x + w, z), (x, z - .018f)), White, .14f + chance.NextSingle() * .2f);
        }
    }

    /// <summary>Something that stands on the floor, upside down in it: an image whose lower edge is the foot.</summary>
    internal void Mirror(SKImage image, ArenaThing thing, float alpha)
    {
        float middle = thing.X - Place.Width / 2, footZ = thing.Z, width = thing.Width, height = thing.Height - Battlefield.FootRoom;
        float foot = FieldView.HeightAt(footZ), toPixels = image.Height / height;
        for (float y = Y(footZ); y < Battlefield.FloorHeight; y += .5f)
        {
            // Each line of the floor is as wide as the camera sees it from its distance.
            float z = DistanceAt(y), down = foot - FieldView.HeightAt(z), half = width / 2 * FieldView.UnitAt(z), x = middle * FieldView.UnitAt(z);
            if (down >= height)
                break;
            using var paint = new SKPaint { Color = White.Fade(alpha * (1 - down / height)) };
            float from = image.Height - down * toPixels;
            g.DrawImage(image, new SKRect(0, from - 1, image.Width, from),
                new SKRect(X(x - half), y, X(x + half), y + .5f), new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
    }

    /// <summary>The water is deeper towards the viewer and the sides.</summary>
    internal void Shade()
    {
        var (width, height) = (Battlefield.TextureWidth, Battlefield.FloorHeight);
        var deep = tide.Near.Deep(.55f, 0);
        g.Pane(Shape.Box(0, 0, width, height),
            Art.Fill.Along((0, 0), (width, 0), (0, deep.Fade(.4f)), (.3f, deep.Fade(0)), (.7f, deep.Fade(0)), (1, deep.Fade(.4f))));
        g.Pane(Shape.Box(0, 0, width, height), Art.Fill.Down(0, height, hour.Glow.Fade(.12f), deep.Fade(.06f), deep.Fade(.3f), deep.Fade(.58f)));
    }

    void Wood()
    {
        clarity = WoodClarity;
        brightness = .14f * (1 - hour.Lamps);
    }

    void Grid(float size)
    {
        for (float x = Left + size / 2; x < Right; x += size)
            Along(x, Near, Far, .3f);
        for (float z = Near; z < Far; z += size)
            Across(Left, Right, z, .3f);
    }

    void Pane(float x0, float z0, float x1, float z1, string colour, float light) => Fill(x0, z0, x1, z1, Under(colour, (z0 + z1) / 2, light));

    void Fill(float x0, float z0, float x1, float z1, SKColor colour)
    {
        // A little larger, or the background shines through between smoothed edges.
        g.Pane(Shape.Box(X(x0) - .2f, Y(z1) - .2f, X(x1) - X(x0) + .4f, Y(z0) - Y(z1) + .4f), colour);
    }

    /// <summary>A seam that the camera sees equally wide near and far.</summary>
    void Along(float x, float z0, float z1, float alpha)
    {
        float near = .65f * FieldView.UnitAt(z0), far = .65f * FieldView.UnitAt(z1);
        g.Pane(Corners((x - near, z0), (x - far, z1), (x + far, z1), (x + near, z0)), White, alpha);
    }

    void Across(float x0, float x1, float z, float alpha, float width = 1.1f) => g.Pane(Shape.Box(X(x0), Y(z) - width / 2, X(x1) - X(x0), width), White, alpha);

    SKColor Water(float z) => tide.Near.Mix(tide.Far, Math.Clamp(.12f + z / Far * .7f, 0, 1));

    SKColor Under(string own, float z, float light)
    {
        var seen = Tone.Hex(own).Under(Water(z), clarity);
        light += brightness;
        return light > 0 ? seen.Light(light) : seen.Deep(-light * 2);
    }

    Dot[] Corners(params (float X, float Z)[] corners) => [.. corners.Select(corner => new Dot(X(corner.X), Y(corner.Z)))];

    static float X(float metres) => (metres / Battlefield.HalfWidth + 1) / 2 * Battlefield.TextureWidth;

    static float Y(float z) => Battlefield.FloorShare(z) * Battlefield.FloorHeight;

    static float DistanceAt(float y)
    {
        float near = Near, far = Far;
        for (int i = 0; i < 20; i++)
        {
            float middle = (near + far) / 2;
            if (Y(middle) > y)
                near = middle;
            else
                far = middle;
        }
        return near;
    }
}

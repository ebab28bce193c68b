/*
 * Checks that QuadTiles finds the parts of a kept image that are outdated, and judges when keeping
 * an image pays. The quads are described in rects; Look turns them into a QuadList and shows it to
 * the tiles, Draw repaints the boxes that the tiles report, and Paint is a renderer in plain code.
 * The main test draws once, makes one change, draws on top of the old image and compares the
 * result with one painted from nothing. Look has to come before Draw takes the outdated boxes and
 * before Paint reads the quads.
 */
using System.Numerics;

namespace GlassTide.Tests;

public sealed class QuadTilesTests : EngineTest
{
    static readonly Vector4 Whole = new(0, 0, 1, 1);

    readonly QuadTiles tiles = new();
    readonly QuadList quads = new();
    /// <summary>
    /// In order of painting. Each entry becomes one quad, so the index here is also the index of
    /// the quad in the list, and Paint relies on that.
    /// </summary>
    readonly List<(Texture? Texture, Vector2 Corner, Vector2 Size, Colour Colour)> rects = [];
    readonly Texture picture = new("picture", 1, 1, new byte[4]), other = new("other", 1, 1, new byte[4]);

    /// <summary>What the textures show: no GPU is here to remember it.</summary>
    readonly Dictionary<Texture, Colour> shown = [];

    (int Width, int Height) size = (200, 120);
    Colour background = Colour.Clear;

    public QuadTilesTests()
    {
        (shown[picture], shown[other]) = (Colour.White, new Colour(1, 0.5f, 0));
        // This strip takes index 0, so the quad that the loop makes for i stands at i + 1. The
        // loop keeps all of them inside the image: x ends at 19 * 9 + 25 = 196 of 200, y at 89 +
        // 16 = 105 of 120 at most.
        rects.Add((picture, new(0, 0), new(200, 30), new Colour(0, 0.2f, 0.8f, 0.5f)));
        for (int i = 0; i < 20; i++)
            rects.Add((i % 3 == 0 ? picture : null, new(i * 9, i * 37 % 90), new(25, 16), new Colour(i / 20f, 0.5f, 1 - i / 20f, 0.7f)));
    }

    /// <summary>
    /// The names have to match the cases in Change, since one without a case changes nothing;
    /// "nothing" makes use of that.
    /// </summary>
    public static TheoryData<string, bool> Changes => new()
    {
        { "nothing", true }, { "a quad moves", true }, { "a quad takes another colour", true }, { "a quad shows another texture", true },
        { "a quad comes", true }, { "a quad goes", true }, { "two quads change places", true },
        { "a texture is repainted", false }, { "a texture is freed", false }, { "the camera moves", false }, { "the window is resized", false },
        { "the background changes", false },
    };

    /// <param name="isSmall">Most of the image is left as it is.</param>
    [Theory]
    [MemberData(nameof(Changes))]
    public void An_image_that_is_drawn_only_where_it_changed_equals_a_new_one(string change, bool isSmall)
    {
        // An empty array has the wrong length for the window, so Draw starts a fresh image and
        // everything counts as outdated.
        var kept = Draw([]);
        Change(change);
        var (now, drawn) = Draw(kept.Image);

        // The yardstick: the same quads after the change, painted in one piece.
        var whole = new Colour[size.Width * size.Height];
        Paint(whole, new PixelBox(0, 0, size.Width, size.Height));
        Assert.Equal(whole, now);
        // The limit is a quarter of the image, 6000 of 24000 pixels. A quad of 25 by 16 covers
        // 400, so its old and new places together stay far below that.
        Assert.Equal(isSmall, drawn < whole.Length / 4);
    }

    [Fact]
    public void Only_what_stands_still_and_is_painted_over_and_over_is_worth_an_image()
    {
        Look();
        Assert.False(tiles.IsWorthKeeping, "nobody knows yet whether it stands still");
        Look();
        Assert.False(tiles.IsWorthKeeping, "a few small quads are drawn as fast as copied");
        // The first quads cover at most 6000 + 20 * 400 = 14000 pixels, less than the image once.
        // Three full layers bring that to more than three times.
        for (int i = 0; i < 3; i++)
            rects.Add((picture, default, new(200, 120), Colour.White));
        // The first look meets the new quads, the second finds them unchanged.
        Look();
        Look();
        Assert.True(tiles.IsWorthKeeping);
        Change("a quad moves");
        Look();
        Assert.True(tiles.IsWorthKeeping, "most of it stands");
        // One moved quad left the rest standing, but this shifts all of them, and a single look is
        // enough to change the verdict.
        Change("the camera moves");
        Look();
        Assert.False(tiles.IsWorthKeeping);
    }

    void Change(string change)
    {
        // Each case alters exactly one thing, so a failure points to the kind of change that was
        // missed.
        switch (change)
        {
            // This is the quad of i = 6, so far at (54, 42). The half pixel puts its edges on
            // pixel centres: column 70 is painted and column 95 is not.
            case "a quad moves": rects[7] = rects[7] with { Corner = new(70.5f, 44) }; break;
            case "a quad takes another colour": rects[7] = rects[7] with { Colour = Colour.White }; break;
            case "a quad shows another texture": rects[3] = rects[3] with { Texture = other }; break;
            case "a quad comes": rects.Insert(5, (null, new(90, 90), new(9, 9), Colour.White)); break;
            case "a quad goes": rects.RemoveAt(9); break;
            case "two quads change places": (rects[7], rects[9]) = (rects[9], rects[7]); break;
            case "a texture is repainted":
                shown[picture] = new Colour(0, 1, 0);
                // The tiles cannot see the colours in shown; the version is what tells them that
                // the picture has other contents.
                picture.Version++;
                break;
            case "a texture is freed": picture.Release(); break;
            case "the camera moves": quads.ToPixels = Matrix4x4.CreateTranslation(3, 0, 0); break;
            case "the window is resized": size = (230, 100); break;
            case "the background changes": background = Colour.White; break;
        }
    }

    DrawItem Look()
    {
        // The list is built anew for each look, as in a new frame, so the tiles have to compare
        // contents.
        quads.Clear();
        foreach (var (texture, corner, extent, colour) in rects)
            quads.Rect(texture, corner.X, corner.Y, corner.X + extent.X, corner.Y + extent.Y, Whole, colour);
        var item = new DrawItem(null, 0, quads.Runs.Count, false);
        tiles.Look(quads, item, size.Width, size.Height, background);
        return item;
    }

    /// <summary>Brings the image up to date as a renderer would, and counts the pixels that it paints anew.</summary>
    (Colour[] Image, int Drawn) Draw(Colour[] image)
    {
        Look();
        // After a resize the old pixels are of no use, and a blank image takes their place.
        if (image.Length != size.Width * size.Height)
            image = new Colour[size.Width * size.Height];
        int drawn = 0;
        foreach (var part in tiles.TakeOutdated())
        {
            Paint(image, part);
            // Pixels are counted by box, so boxes that overlapped would count twice.
            drawn += part.Width * part.Height;
        }
        return (image, drawn);
    }

    /// <summary>A small renderer: every texture shows one colour.</summary>
    void Paint(Colour[] image, PixelBox part)
    {
        // The background comes first because the quads are translucent and would otherwise blend
        // with what the old image shows. Top and Right are not part of the box.
        for (int y = part.Bottom; y < part.Top; y++)
            image.AsSpan(y * size.Width)[part.Left..part.Right].Fill(background);
        for (int quad = 0; quad < quads.Count; quad++)
        {
            var (texture, _, _, colour) = rects[quad];
            // The box from the tiles is used on purpose: if it were too small, the quad would be
            // missing in a repainted part and the images would differ.
            if (texture is { IsFreed: true } || !tiles.Box(quad).Meets(part))
                continue;
            var light = texture == null ? Colour.White : shown[texture];
            // Four vertices belong to a quad, and 0 and 2 are opposite corners. Two corners are
            // enough as long as ToPixels does not rotate.
            var low = Vector3.Transform(quads.Vertices[quad * 4].Position, quads.ToPixels);
            var high = Vector3.Transform(quads.Vertices[quad * 4 + 2].Position, quads.ToPixels);
            // A pixel belongs to a quad when its centre does, with the low edge included and the
            // high edge not, so quads that touch do not both paint the pixels along their border.
            for (int y = part.Bottom; y < part.Top; y++)
                for (int x = part.Left; x < part.Right; x++)
                    if (x + 0.5f >= low.X && x + 0.5f < high.X && y + 0.5f >= low.Y && y + 0.5f < high.Y)
                        image[y * size.Width + x] = Colour.Lerp(
                            image[y * size.Width + x], new Colour(colour.R * light.R, colour.G * light.G, colour.B * light.B), colour.A);
        }
    }
}

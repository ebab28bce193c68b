/*
 * Fills a grid with test pictures, one cell for a place and an hour, taking only places that have
 * an arena. The texture from BattlefieldMaker holds floor, backdrop and things in separate areas,
 * and each cell puts them together: the floor strip by strip, the backdrop above it with its
 * reflection, the things, then plain figures. Each step paints over the one before, so their order
 * matters.
 */
using SkiaSharp;
using static SkiaSharp.SKColors;

namespace GlassTide.Builder.Art;

/// <summary>Every battlefield in every hour, as the battle's camera sees it, with shapes where fighters stand.</summary>
sealed class FieldBook : ISheet
{
    public string Name => "fields";

    /// <summary>
    /// Only the morning is tested, so a place with an arena then must have one in the other hours
    /// too.
    /// </summary>
    public SKImage Draw(string top) => PlaceBook.Grid([.. PlaceMaker.All().Where(place => place.Arena(Hour.Morning) != null)], "",
        (g, place, hour) => Draw(g, place.Arena(hour)!, hour));

    static void Draw(SKCanvas g, Arena arena, Hour hour)
    {
        const float Width = Battlefield.TextureWidth, Height = Battlefield.TextureHeight;
        using var texture = BattlefieldMaker.Draw(arena, hour);
        // Heights count upwards and canvas y downwards, hence the subtraction; edge is the y where
        // the floor ends far away.
        float pixels = texture.Width / Width, middle = Place.Width / 2, edge = Place.Height - FieldView.HeightAt(Battlefield.Distance);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        for (float z = Battlefield.Distance; z > -1.3f; z -= .01f)
        {
            float y = Place.Height - FieldView.HeightAt(z), next = Place.Height - FieldView.HeightAt(z - .01f),
                half = Battlefield.HalfWidth / FieldView.UnitAt(z);
            float from = Battlefield.FloorTop + Battlefield.FloorShare(z) * Battlefield.FloorHeight;
            // A strip thinner than .7 still samples .7 of the texture, and each reaches .5 into
            // the next, which leaves no gaps.
            g.DrawImage(texture, Part(0, from, Width, MathF.Max(.7f, next - y)), new SKRect(middle - half, y, middle + half, next + .5f), smooth);
        }
        g.DrawImage(texture, Part(0, 0, Width, Battlefield.PlaceHeight),
            new SKRect(middle - Width / 2, edge - Battlefield.PlaceHeight, middle + Width / 2, edge), smooth);
        g.Faded(Battlefield.MirrorAlpha, () => Glasswork.Mirrored(g, edge, () =>
        {
            g.DrawImage(texture, Part(0, 0, Width, Battlefield.PlaceHeight),
                new SKRect(middle - Width / 2, edge - Battlefield.PlaceHeight, middle + Width / 2, edge), smooth);
            // DstIn keeps the reflection only as far as this gradient is opaque: fully at the
            // edge, not at all MirrorHeight away.
            using var fade = Fill.Down(edge - Battlefield.MirrorHeight, edge, White.Fade(0), White).Paint();
            fade.BlendMode = SKBlendMode.DstIn;
            g.DrawRect(0, -Place.Height, Place.Width, Place.Height + edge, fade);
        }));
        g.Pane(Shape.Box(0, edge - 1, Place.Width, 2), White, .8f);
        float left = 0;
        // The things lie side by side along the texture's lower edge in this same order, so left
        // must grow with each one.
        foreach (var thing in arena.Things)
        {
            float foot = Place.Height - FieldView.HeightAt(thing.Z) + Battlefield.FootRoom, x = thing.X - thing.Width / 2;
            g.DrawImage(texture, Part(left, Height - thing.Height, thing.Width, thing.Height),
                new SKRect(x, foot - thing.Height, x + thing.Width, foot), smooth);
            left += thing.Width + Battlefield.Gap;
        }
        foreach (var (x, y, tall, colour) in new[]
        {
            (776f, 283f, 200f, "#3fcf9f"), (944, 283, 200, "#f2843c"), (690, 96, 200, "#8fe9f5"),
            (1028, 96, 200, "#f0609e"), (148, 200, 260, "#8d6bff"), (408, 106, 280, "#8d6bff"),
        })
        {
            // y is the height of the foot above the lower edge, so 283 lands at Place.Height -
            // 283.
            float foot = Place.Height - y;
            g.Seam(Shape.Smooth([(x - 70, foot), (x, foot - 26), (x + 70, foot), (x, foot + 26)]), colour, 2.4f);
            Dot[] body =
                [(x - 34, foot), (x - 44, foot - tall * .5f), (x - 40, foot - tall), (x + 40, foot - tall), (x + 44, foot - tall * .5f), (x + 34, foot)];
            g.Pane(body, colour, .35f);
            g.Seam(body, White, 2);
        }

        SKRect Part(float x, float y, float wide, float high) => new(x * pixels, y * pixels, (x + wide) * pixels, (y + high) * pixels);
    }
}

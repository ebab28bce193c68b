using System.Globalization;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>
/// Makes a battlefield of every place with an <see cref="Arena"/> in every hour: the scene SDBG_area_pier_dusk, which is one use of the
/// template battle/field, and its texture field_area_pier_dusk with the place, the floor and what stands on it.
/// </summary>
sealed class BattlefieldMaker : IMaker
{
    const float PixelsPerUnit = 1.6f, MirrorAlpha = .4f;

    /// <summary>The colours of the line between floor and place, and of the light on the fighters.</summary>
    static readonly Dictionary<string, string> Looks = new()
    {
        ["morning"] = """edge="#c8ecff" light="#ffffff" """,
        ["dusk"] = """edge="#ffc4dc" light="#fff0e8" """,
        ["night"] = """edge="#9fd0f8" light="#e8f0ff" """,
    };

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var place in PlaceMaker.All())
            foreach (var hour in Hour.Day)
            {
                if (place.Arena(hour) is not { } arena)
                    continue;
                string id = $"{place.Id}_{hour.Name}", scene = BattleLoader2.FieldPrefix + id, picture = $"field_{id}";
                string sceneFile = $"bundles/{scene}/{scene}.xml", pictureFile = $"bundles/{picture}/{picture}.webp";
                string text =
                    $"""<scene name="{scene}"><use template="battle/field" picture="{picture}" things="{Places(arena)}" {Looks[hour.Name]}/></scene>""";
                yield return new Job($"fields/{scene}", [sceneFile], [], folder => File.WriteAllText(Path.Combine(folder, sceneFile), text)) { Data = text };
                yield return new Job($"fields/{picture}", [pictureFile],
                    ["tools/Builder/Art/Core", "tools/Builder/Art/Places", "tools/Builder/BattlefieldMaker.cs", "src/Game/Battle/Field"], folder =>
                    {
                        using var image = Draw(arena, hour);
                        Picture.SaveWebp(Path.Combine(folder, pictureFile), image, 86);
                    });
            }
    }

    /// <summary>The whole texture, as <see cref="Battlefield"/> reads it.</summary>
    public static SKImage Draw(Arena arena, Hour hour)
    {
        const float Width = Battlefield.TextureWidth, Height = Battlefield.TextureHeight;
        float width = arena.Things.Sum(thing => thing.Width + Battlefield.Gap);
        if (width > Width + Battlefield.Gap || arena.Things.Any(thing => thing.Height > Battlefield.ThingsHeight))
            throw new ContentException($"The things of a battlefield are {width} units wide side by side: "
                + $"{Width} is the most, and {Battlefield.ThingsHeight} for their height");
        using var place = Picture.Draw(Width, Battlefield.PlaceHeight, g => DrawPlace(g, arena, hour), PixelsPerUnit);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        return Picture.Draw(Width, Height, g =>
        {
            // The picture goes on into the gap, so that no mipmap mixes it with nothing.
            g.DrawImage(place, new SKRect(0, Battlefield.Gap / 2, Width, Battlefield.PlaceHeight + Battlefield.Gap / 2), smooth);
            g.DrawImage(place, new SKRect(0, 0, Width, Battlefield.PlaceHeight), smooth);
            g.At(0, Battlefield.FloorTop, () => g.Inside(Shape.Box(0, -Battlefield.Gap / 2, Width, Battlefield.FloorHeight + Battlefield.Gap), () =>
            {
                var floor = new Ground(g, hour);
                arena.Floor(floor);
                floor.Shade();
                foreach (var thing in arena.Things.Where(thing => !thing.IsNear))
                {
                    float height = thing.Height - Battlefield.FootRoom;
                    using var image = Picture.Draw(thing.Width, height, c => c.At(thing.Width / 2, height, () => thing.Draw(c)), PixelsPerUnit);
                    floor.Mirror(image, thing, MirrorAlpha);
                }
                floor.Ripples(70);
            }));
            float left = 0;
            foreach (var thing in arena.Things)
            {
                g.Inside(Shape.Box(left, Height - thing.Height, thing.Width, thing.Height),
                    () => g.At(left + thing.Width / 2, Height - Battlefield.FootRoom, () => thing.Draw(g)));
                left += thing.Width + Battlefield.Gap;
            }
        }, PixelsPerUnit);
    }

    static void DrawPlace(SKCanvas g, Arena arena, Hour hour)
    {
        const float Width = Battlefield.TextureWidth;
        g.At(Place.Over, Battlefield.PlaceHeight - arena.Foot, () => arena.Behind(g));
        // Calmer behind the counters at the top, and the tide's own light behind the gauges of the back row.
        SKColor deep = hour.Sky[^1], tide = hour.Sky[4];
        g.Pane(Shape.Box(0, 0, Width, Battlefield.PlaceHeight),
            Fill.Down(0, Battlefield.PlaceHeight, deep.Fade(.26f), deep.Fade(0), tide.Fade(0), tide.Fade(.26f)));
        g.Pane(Shape.Box(0, 0, Width, Battlefield.PlaceHeight),
            Fill.Along((0, 0), (Width, 0), (0, deep.Fade(.3f)), (.3f, deep.Fade(0)), (.7f, deep.Fade(0)), (1, deep.Fade(.3f))));
    }

    static string Places(Arena arena) => string.Join(' ', arena.Things.Select(thing => string.Create(CultureInfo.InvariantCulture,
        $"{(thing.X - Place.Width / 2) * FieldView.UnitAt(thing.Z):0.###},{thing.Z},{thing.Width},{thing.Height}")));
}

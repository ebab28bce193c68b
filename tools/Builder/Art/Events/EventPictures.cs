using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// The large pictures of missions and events, each a bundle: the island behind their lists, the layers of the deep dungeon, the
/// sea of the recapture and the lights of the talk events.
/// </summary>
sealed class EventPictures : IMaker
{
    /// <summary>Pixels a unit. The dungeon's scene scales its picture by the inverse.</summary>
    const float Scale = 1.6f;

    const float Width = 1136, Height = 640;

    static readonly SKColor[] SeaSky = Ramp("#ffffff #d4f4fa #94d8f0 #5ca4dc #3a70c0 #2a4ca0 #1f347c #1b2a6b");

    /// <summary>The island from the sea.</summary>
    static readonly (string Name, Action<SKCanvas> Draw)[] Seas =
    [
        ("bg_event_sea", g => Shore(g, Hour.Morning, SeaSky, (560, 214), .46f)),
        // The list covers the right half of these.
        ("bg_island_morning", g => Shore(g, Hour.Morning, SeaSky, (314, 430), .96f)),
        ("bg_island_dusk", g => Shore(g, Hour.Dusk, Hour.Dusk.Sky, (314, 430), .96f)),
    ];

    static readonly string[] Sources = ["tools/Builder/Art/Core", "tools/Builder/Art/Places", "tools/Builder/Art/Events"];

    /// <summary>From the light under the academy out into the deep; each layer is darker.</summary>
    static readonly (Hour Hour, string Ramp)[] Layers =
    [
        (Hour.Morning, "#74ccf0 #4ca4e0 #3c88d0 #3370bc #2a56a4 #23408c #1b2a6b #161c58"),
        (Hour.Night, "#7cc8ee #5498dc #3f6cc4 #33489c #28307c #1f2060 #17164c #100f3c"),
        (Hour.Night, "#b8a0f4 #8468dc #5c44b4 #402e8c #2c1f6c #1f1654 #150f40 #0b0a2c"),
    ];

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var (index, (hour, ramp)) in Layers.Index())
            yield return Drawn($"dungeon_layer{index + 1}", "", g => Depths(g, hour, Ramp(ramp), seed: index + 3));
        yield return Drawn("event_lights", "", Lights);
        foreach (var (sea, draw) in Seas)
        {
            yield return Drawn(sea, "_1", draw);
            string list = $"bundles/{sea}/{sea}.json";
            var layer = new Json { ["picture"] = sea + "_1", ["rect"] = Json.Array(0, 0, Width, Height), ["drift"] = 0 };
            yield return new Job($"events/{sea}.json", [list], Sources,
                folder => File.WriteAllText(Path.Combine(folder, list), new Json { ["layers"] = Json.Array(layer) }.ToText()));
        }

        string sample = $"bundles/{Ranking.SamplePicture}/{Ranking.SamplePicture}.png";
        var present = new Items().Sprites(top).First(item => item.Name == "present");
        yield return new Job("events/sample", [sample], [.. Sources, "tools/Builder/Art/Kit"], folder =>
            Picture.Save(Path.Combine(folder, sample), present.Width + 2 * present.Margin, present.Height + 2 * present.Margin, present.DrawAll));
    }

    static SKColor[] Ramp(string colours) => [.. colours.Split(' ').Select(Tone.Hex)];

    static Job Drawn(string bundle, string suffix, Action<SKCanvas> draw)
    {
        string file = $"bundles/{bundle}/{bundle}{suffix}.webp";
        return new Job($"events/{bundle}", [file], Sources, folder =>
        {
            using var picture = Picture.Draw(Width, Height, draw, Scale);
            Picture.SaveWebp(Path.Combine(folder, file), picture);
        });
    }

    /// <summary>Lanterns and splinters of glass in the air. The screen moves them towards the middle, where faces are: it stays free.</summary>
    static void Lights(SKCanvas g)
    {
        var chance = new Random(11);
        for (int i = 0; i < 90; i++)
        {
            var at = Dot.Round(Width / 2, Height / 2, 90 + chance.NextSingle() * 560, chance.NextSingle() * 360);
            float size = 2.5f + chance.NextSingle() * chance.NextSingle() * 9;
            if (i % 5 == 0)
                g.Glow(at.X, at.Y, size * 5, Palette.Gold, .5f);
            g.Pane(Shape.Star(at.X, at.Y, size, size * .3f, 4, chance.NextSingle() * 45),
                i % 5 == 0 ? Palette.Gold : i % 2 == 0 ? SKColors.White : Palette.Sky, .85f);
        }
    }

    /// <summary>Under the water the academy hangs upside down.</summary>
    static void Depths(SKCanvas g, Hour hour, SKColor[] ramp, int seed)
    {
        const float Surface = 76;
        Glasswork.Sky(g, (230, 220), ramp, seed, step: 84);
        g.Save();
        g.Scale(1, -1, 0, Surface);
        new Academy(hour).Draw(g, 230, Surface, .74f);
        g.Restore();
    }

    /// <param name="island">Its middle on the horizon.</param>
    static void Shore(SKCanvas g, Hour hour, SKColor[] sky, Dot island, float size)
    {
        var academy = new Academy(hour);
        float horizon = island.Y;
        var light = new Dot(island.X, horizon + Academy.MirrorY * size);
        Glasswork.Sky(g, light, sky, 9, step: 76);
        academy.Draw(g, island.X, horizon, size);
        Glasswork.Panes(g, Shape.Box(0, horizon, Width, Height), Tone.Hex(hour.Lamps > 0 ? "#7a4ca4" : "#2c5cb4"),
            Tone.Hex(hour.Lamps > 0 ? "#2c1f6c" : "#12286c"), 4);
        g.Faded(.28f, () => Glasswork.Mirrored(g, horizon, () => academy.Draw(g, island.X, horizon, size)));
        Glasswork.Slivers(g, horizon, Height, Width, island.X, 6, Palette.Sky);
        g.Seam([(0, horizon), (Width, horizon)], SKColors.White, 1.8f, .9f);
    }
}

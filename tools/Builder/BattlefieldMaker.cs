using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder;

/// <summary>
/// Makes a battlefield of every place in every hour: the scene SDBG_area_pier_dusk, which is one use of the template battle/field,
/// and its picture field_area_pier_dusk. Battles are fought on the risen tide, so the picture is what stands above the water.
/// </summary>
sealed class BattlefieldMaker : IMaker
{
    const float PixelsPerUnit = 1.6f, UsualWaterline = 345;

    /// <summary>How far down a place's picture the water begins, where the usual height would drown what makes the place.</summary>
    static readonly Dictionary<string, float> Waterlines = new()
    {
        ["area_dorm"] = 372, ["area_hall"] = 392, ["area_light"] = 366, ["area_pier"] = 366, ["area_radio"] = 318, ["area_studio"] = 318, ["area_roof"] = 326,
        ["area_steps"] = 286,
    };

    /// <summary>The colours of the floor at the horizon and at the viewer's feet, and of the light on the fighters.</summary>
    static readonly Dictionary<string, string> Looks = new()
    {
        ["morning"] = """far="#74c4f0" near="#2459ae" light="#ffffff" """,
        ["dusk"] = """far="#e88ab8" near="#332e96" light="#fff0e8" """,
        ["night"] = """far="#4fa0e8" near="#18308a" light="#e8f0ff" """,
    };

    public IEnumerable<Job> Jobs(string top)
    {
        foreach (var place in PlaceMaker.All().Where(place => place is not HomeView))
            foreach (var hour in Hour.Day)
            {
                string id = $"{place.Id}_{hour.Name}", scene = BattleLoader2.FieldPrefix + id, picture = $"field_{id}";
                string sceneFile = $"bundles/{scene}/{scene}.xml", pictureFile = $"bundles/{picture}/{picture}.webp";
                string text = $"""<scene name="{scene}"><use template="battle/field" picture="{picture}" {Looks[hour.Name]}/></scene>""";
                yield return new Job($"fields/{scene}", [sceneFile], [], folder => File.WriteAllText(Path.Combine(folder, sceneFile), text)) { Data = text };
                yield return new Job($"fields/{picture}", [pictureFile], ["tools/Builder/Art/Core", "tools/Builder/Art/Places", "tools/Builder/BattlefieldMaker.cs"],
                    folder => Save(Path.Combine(folder, pictureFile), place, hour));
            }
    }

    static void Save(string file, Place place, Hour hour)
    {
        var size = Battlefield.PictureSize;
        float waterline = Waterlines.GetValueOrDefault(place.Id, UsualWaterline);
        using var picture = Picture.Draw(size.X, size.Y, g =>
        {
            g.At(Place.Over, size.Y - waterline, () => PlaceBook.Draw(g, place, hour));
            // Calmer behind the counters at the top, and the tide's own light behind the gauges of the back row.
            SKColor deep = hour.Sky[^1], tide = hour.Sky[4];
            g.Pane(Shape.Box(0, 0, size.X, size.Y), Fill.Down(0, size.Y, deep.Fade(.26f), deep.Fade(0), tide.Fade(0), tide.Fade(.26f)));
            g.Pane(Shape.Box(0, 0, size.X, size.Y), Fill.Along((0, 0), (size.X, 0), (0, deep.Fade(.3f)), (.3f, deep.Fade(0)), (.7f, deep.Fade(0)), (1, deep.Fade(.3f))));
        }, PixelsPerUnit);
        Picture.SaveWebp(file, picture, 92);
    }
}

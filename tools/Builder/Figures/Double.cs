using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>The reflection that copies people: a student of violet glass, left and right exchanged, its face clouded over.</summary>
static class Double
{
    public const string Id = "en_utsushi";

    /// <summary>The same person in the colours of reflections.</summary>
    public static Person Of(Person person, string id, Heart heart) => new()
    {
        Id = id, Burning = heart, Name = person.Name, Element = Palette.Spirit, Build = person.Build, Style = person.Style, Stand = person.Stand,
        Eyes = person.Eyes, Brow = person.Brow,
        Skin = new SkinTones(Tone.Hex("#c9bdf8"), Creature.Bright, Creature.Glass, Creature.Deep), Iris = Creature.Deep,
        Hair = Creature.Deep.Mix(Creature.Glass, .35f), HairTip = heart.Stain(Creature.Bright, .9f),
        Outfit = Outfits.All["sailor"](new Colours(new Cloth(heart.Stain(Creature.Glass, .8f)), new Cloth(Creature.Dark),
            new Cloth(heart.Stain(Creature.Bright, .8f)), Creature.Bright, heart.Stain(Creature.Bright, .8f))),
        Source = $"{person.Source}{heart}",
    };

    /// <summary>Bands of mist instead of a face, two shut eyes behind them, and the core where the heart would be.</summary>
    public static void Veil(Heart heart, Head head, Body body, Solid face)
    {
        Band(-30, 66, 62, Creature.Bright, 1);
        foreach (var (y, wide) in new[] { (-16f, 74f), (2, 76), (34, 70), (52, 58), (70, 40) })
            Band(y, wide, 6, SKColors.White, 2);
        foreach (int side in new[] { 1, -1 })
            Band(18, 18, 3.4f, Creature.Deep, 3.2f, side * 40, 5);
        var chest = body.At(0, 104, .02f);
        face.Gem(chest, Vector3.UnitZ, .034f, heart.Fire, "chest", 1.4f);
        face.Gem(chest + new Vector3(0, 0, .012f), Vector3.UnitZ, .016f, heart.Pale, "chest", 1.4f);

        void Band(float y, float wide, float high, SKColor colour, float above, float x = 0, float bow = 0) => face.Net(8, 2, (u, v) =>
        {
            float at = u * 2 - 1;
            return new Corner(head.Face(x + at * wide, y + high * v * MathF.Sqrt(MathF.Max(.1f, 1 - at * at)) + bow * (1 - at * at),
                above), colour, "head", Cloths.Blank, 0);
        }, Vector3.UnitZ);
    }
}

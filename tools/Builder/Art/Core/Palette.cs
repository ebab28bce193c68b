using SkiaSharp;
using static GlassTide.Builder.Art.Tone;

namespace GlassTide.Builder.Art;

/// <summary>The game's colours by their role. Every other tone is computed from these (see <see cref="Tone"/>).</summary>
public static class Palette
{
    public static readonly SKColor
        Abyss = Hex("#070b26"), Night = Hex("#0e1640"), Sea = Hex("#1b2a6b"), Tide = Hex("#2f55b8"),
        Sky = Hex("#58b7ee"), Glass = Hex("#8fe9f5"),
        Milk = Hex("#f6f8ff"), Mist = Hex("#dfe6fa"),
        Ink = Hex("#1b2555"), Ink2 = Hex("#5b6796"), OnGold = Hex("#3a2a12"),
        Gold = Hex("#ffc95c"), Coral = Hex("#ff6f7d"), Emerald = Hex("#3ecf9e"), Azure = Hex("#3f9fe8"), Violet = Hex("#8d6bff"),
        New = Hex("#f2405c"), Off = Hex("#8d97bd"), Shadow = Hex("#050924");

    public static readonly Element
        Magic = new("魔法", "#f0609e", "#ffe3ec", "#ffb0cd", "#f97fb0", "#e0559a", "#b13c92", "#6d2f8a", "#3a2772"),
        Spirit = new("精神", "#3fcf9f", "#eafff2", "#b4f5d2", "#6fe0b4", "#35bfa2", "#1f8f9c", "#1f5f8c", "#1c3a74"),
        Military = new("武装", "#f2843c", "#fff0d0", "#ffd08a", "#f9a552", "#e57a3e", "#b85344", "#74365a", "#37265f"),
        Light = new("光", "#ffd35e", "#fffbe6", "#ffeaa6", "#ffd568", "#9fdcf2", "#5bb4e8", "#3a7fce", "#2a4fa0"),
        Darkness = new("闇", "#8d6bff", "#efe6ff", "#cdb8ff", "#a78cff", "#7f66ea", "#5a48c0", "#3a3190", "#231f62");

    /// <summary>In the order of the attribute numbers 1 to 5.</summary>
    public static readonly Element[] Elements = [Magic, Spirit, Military, Light, Darkness];
}

/// <summary>
/// An element's colour and its ramp of seven glass colours from light to deep. A window takes one of them per pane; they are
/// never blended into each other.
/// </summary>
public sealed class Element(string name, string main, params string[] ramp)
{
    public string Name { get; } = name;
    public SKColor Main { get; } = Hex(main);
    public SKColor[] Ramp { get; } = [.. ramp.Select(Hex)];
}

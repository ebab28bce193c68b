using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>One picture of the interface.</summary>
/// <param name="Width">Size of the widget in units; shadow and glow lie outside of it, in the margin.</param>
/// <param name="Draw">Draws with (0, 0) at the widget's upper left corner.</param>
public sealed record KitSprite(string Name, float Width, float Height, Action<SKCanvas> Draw)
{
    /// <summary>Units around the widget for its shadow or glow.</summary>
    public int Margin { get; init; }

    /// <summary>Left, top, right, bottom: what a nine-slice does not stretch.</summary>
    public (int Left, int Top, int Right, int Bottom) Border { get; init; }

    public void DrawAll(SKCanvas g) => g.At(Margin, Margin, () => Draw(g));
}

/// <summary>A group of sprites that belong together; the kit finds every class that implements it.</summary>
public interface IKit
{
    /// <summary>Sprites of one atlas are loaded together.</summary>
    string Atlas => "ui";

    /// <summary>What it draws with, besides the kit itself.</summary>
    string[] Sources => [];

    IEnumerable<KitSprite> Sprites(string top);
}

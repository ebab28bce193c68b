using SkiaSharp;

namespace GlassTide.Builder.Art;

/// <summary>
/// One big picture with everything of a kind, for review: "Builder --sheet NAME FILE". The builder finds every class that
/// implements it.
/// </summary>
public interface ISheet
{
    string Name { get; }
    SKImage Draw(string top);
}

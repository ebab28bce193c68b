using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// Shows a texture that is no part of an atlas: a card, a backdrop, what a camera sees. It holds the texture while it shows it;
/// with none, or one that was freed, it draws nothing.
/// </summary>
public class TextureWidget : Widget
{
    Texture? texture;

    [Authored]
    public Texture? Texture
    {
        get => texture;
        set
        {
            if (ReferenceEquals(texture, value))
                return;
            var old = texture;
            texture = value is { IsFreed: false } ? value.Hold() : null;
            old?.Release();
        }
    }

    /// <summary>The part that is shown: left, top, right, bottom, 0 to 1 from the top left.</summary>
    public Vector4 Uv { get; set; } = new(0, 0, 1, 1);

    public override void Draw(QuadList quads)
    {
        if (texture is not { IsFreed: false })
            return;
        var (left, bottom, right, top) = Edges;
        quads.Rect(texture, left, bottom, right, top, Uv, Colour);
    }

    internal override void LetGo() => Texture = null;
}

namespace GlassTide.Engine;

/// <summary>Cuts a gauge into countable points: its picture stands between each two of them.</summary>
public sealed class Notches : Sprite
{
    public int Points { get; set; } = 5;

    public override void Draw(QuadList quads)
    {
        if (Look() is not { Texture.IsFreed: false } look)
            return;
        var painter = new SpritePainter(quads, look, Colour, Glow);
        var (left, bottom, right, top) = Edges;
        for (int i = 1; i < Points; i++)
        {
            float middle = left + (right - left) * i / Points;
            painter.Sliced(middle - look.Width / 2, bottom, middle + look.Width / 2, top, default);
        }
    }
}

using System.Numerics;

namespace GlassTide.Engine;

/// <summary>Cuts an atlas picture into the quads that fill a rectangle.</summary>
ref struct SpritePainter(QuadList quads, SpritePicture look, Colour colour, bool glow)
{
    /// <summary>Nothing is drawn outside of this: left, bottom, right, top.</summary>
    public Vector4 Cut = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    readonly Vector2 UvPerUnit => new(
        (look.Uv.Z - look.Uv.X) / (look.Width + look.Margin * 2),
        (look.Uv.W - look.Uv.Y) / (look.Height + look.Margin * 2));

    /// <summary>Corners keep their size, edges stretch one way, the middle both. In a rectangle too small for them the corners shrink.</summary>
    public readonly void Sliced(float left, float bottom, float right, float top, Vector4 border)
    {
        float width = right - left, height = top - bottom, margin = look.Margin;
        if (border == Vector4.Zero)
        {
            // Stretched as a whole, the margin stretches along.
            float marginX = margin == 0 ? 0 : margin * width / look.Width, marginY = margin == 0 ? 0 : margin * height / look.Height;
            Piece(left - marginX, bottom - marginY, right + marginX, top + marginY, look.Uv);
            return;
        }
        float squeeze = MathF.Min(1, MathF.Min(width / MathF.Max(border.X + border.Z, 1e-3f), height / MathF.Max(border.Y + border.W, 1e-3f)));
        var uvPerUnit = UvPerUnit;
        Span<float> x = [left - margin * squeeze, left + border.X * squeeze, right - border.Z * squeeze, right + margin * squeeze];
        Span<float> y = [top + margin * squeeze, top - border.Y * squeeze, bottom + border.W * squeeze, bottom - margin * squeeze];
        Span<float> u = [look.Uv.X, look.Uv.X + (margin + border.X) * uvPerUnit.X, look.Uv.Z - (margin + border.Z) * uvPerUnit.X, look.Uv.Z];
        Span<float> v = [look.Uv.Y, look.Uv.Y + (margin + border.Y) * uvPerUnit.Y, look.Uv.W - (margin + border.W) * uvPerUnit.Y, look.Uv.W];
        // Squashed, the middle would come from a blurred mip level: only as much of it is shown as there is room for.
        float unseenX = MathF.Max(0, u[2] - u[1] - (x[2] - x[1]) * uvPerUnit.X) / 2;
        float unseenY = MathF.Max(0, v[2] - v[1] - (y[1] - y[2]) * uvPerUnit.Y) / 2;
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                float insetX = column == 1 ? unseenX : 0, insetY = row == 1 ? unseenY : 0;
                var uv = new Vector4(u[column] + insetX, v[row] + insetY, u[column + 1] - insetX, v[row + 1] - insetY);
                Piece(x[column], y[row + 1], x[column + 1], y[row], uv);
            }
    }

    readonly void Piece(float left, float bottom, float right, float top, Vector4 uv)
    {
        float width = right - left, height = top - bottom;
        if (width <= 0 || height <= 0)
            return;
        if (left >= Cut.X && bottom >= Cut.Y && right <= Cut.Z && top <= Cut.W)
        {
            quads.Rect(look.Texture, left, bottom, right, top, uv, colour, glow);
            return;
        }
        float cutLeft = MathF.Max(left, Cut.X), cutRight = MathF.Min(right, Cut.Z), cutBottom = MathF.Max(bottom, Cut.Y), cutTop = MathF.Min(top, Cut.W);
        if (cutLeft >= cutRight || cutBottom >= cutTop)
            return;
        var shown = new Vector4(
            uv.X + (cutLeft - left) / width * (uv.Z - uv.X),
            uv.Y + (top - cutTop) / height * (uv.W - uv.Y),
            uv.X + (cutRight - left) / width * (uv.Z - uv.X),
            uv.Y + (top - cutBottom) / height * (uv.W - uv.Y));
        quads.Rect(look.Texture, cutLeft, cutBottom, cutRight, cutTop, shown, colour, glow);
    }
}

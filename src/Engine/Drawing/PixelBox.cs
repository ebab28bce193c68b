namespace GlassTide.Engine;

/// <summary>A part of a picture, in real pixels from its bottom left.</summary>
public readonly record struct PixelBox(int Left, int Bottom, int Right, int Top)
{
    public int Width => Right - Left;
    public int Height => Top - Bottom;
    public bool IsEmpty => Left >= Right || Bottom >= Top;

    public bool Meets(in PixelBox other) => !And(other).IsEmpty;

    /// <summary>What both share; <see cref="IsEmpty"/> if that is nothing.</summary>
    public PixelBox And(in PixelBox other) =>
        new(Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top));

    /// <summary>The same part as seen from another's bottom left.</summary>
    public PixelBox RelativeTo(in PixelBox other) => new(Left - other.Left, Bottom - other.Bottom, Right - other.Left, Top - other.Bottom);

    /// <summary>The same part of a picture of that height whose rows run from the top.</summary>
    public PixelBox FromTop(int height) => this with { Bottom = height - Top, Top = height - Bottom };
}

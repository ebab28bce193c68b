namespace GlassTide.Engine;

/// <summary>A part of a picture, in real pixels from its bottom left.</summary>
public readonly record struct PixelBox(int Left, int Bottom, int Right, int Top)
{
    public int Width => Right - Left;
    public int Height => Top - Bottom;
    public bool IsEmpty => Left >= Right || Bottom >= Top;

    public bool Meets(in PixelBox other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;
}

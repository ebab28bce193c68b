namespace GlassTide.Engine;

public enum TextureFormat
{
    /// <summary>Four bytes a pixel, premultiplied.</summary>
    Rgba,

    /// <summary>One byte a pixel, read as premultiplied white: glyphs.</summary>
    Alpha,
}

/// <summary>What the engine needs of a graphics card. Without a window <see cref="NoGpu"/> stands in and only counts.</summary>
public interface IGpu
{
    /// <summary>Makes a texture and returns its number, never 0. Rows from the top; empty pixels leave it transparent.</summary>
    int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps);

    void UpdateTexture(int texture, int x, int y, int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels);

    void FreeTexture(int texture);
}

/// <summary>No window, no card: textures are numbers that tests can count.</summary>
public sealed class NoGpu : IGpu
{
    int last;

    public int Alive { get; private set; }

    public int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps)
    {
        Alive++;
        return ++last;
    }

    public void UpdateTexture(int texture, int x, int y, int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels) { }

    public void FreeTexture(int texture) => Alive--;
}

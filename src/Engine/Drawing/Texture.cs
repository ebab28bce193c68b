namespace GlassTide.Engine;

/// <summary>
/// A picture on the graphics card, counted by who shows it: it starts with one holder, and the last <see cref="Release"/> frees
/// the memory at once, on the main thread. Showing a freed texture draws nothing.
/// </summary>
public sealed class Texture
{
    static IGpu gpu = new NoGpu();
    int holders = 1;

    public Texture(string name, int width, int height, ReadOnlySpan<byte> pixels, TextureFormat format = TextureFormat.Rgba, bool mipmaps = false)
    {
        (Name, Width, Height, Format) = (name, width, height, format);
        Id = Gpu.CreateTexture(width, height, format, pixels, mipmaps);
    }

    Texture(string name, int width, int height)
    {
        (Name, Width, Height) = (name, width, height);
        Id = Gpu.CreateTarget(width, height);
    }

    /// <summary>An empty picture for a camera to draw into; everything may then show it like any other.</summary>
    public static Texture ForCamera(string name, int width, int height) => new(name, width, height);

    /// <summary>The card that all textures live on. A window sets it before anything is loaded.</summary>
    public static IGpu Gpu { get => gpu; set => gpu = value; }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }

    /// <summary>The card's number for it; 0 once it is freed.</summary>
    public int Id { get; private set; }

    public bool IsFreed => Id == 0;

    public Texture Hold()
    {
        holders++;
        return this;
    }

    public void Release()
    {
        if (IsFreed || --holders > 0)
            return;
        Gpu.FreeTexture(Id);
        Id = 0;
    }

    /// <summary>Replaces a part of the picture; rows from the top, without padding.</summary>
    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (!IsFreed)
            Gpu.UpdateTexture(Id, x, y, width, height, Format, pixels);
    }
}

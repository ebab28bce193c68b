namespace GlassTide.Engine;

/// <summary>
/// A picture on the GPU, counted by who shows it: it starts with one holder, and the last <see cref="Release"/> frees
/// the memory at once, on the main thread. Showing a freed texture draws nothing.
/// </summary>
public sealed class Texture
{
    static IGpu gpu = new NoGpu();
    GpuResource? memory;
    Lazy<Pixels>? pending; // null once it is uploaded or released
    int holders = 1;

    public Texture(string name, int width, int height, ReadOnlySpan<byte> pixels, TextureFormat format = TextureFormat.Rgba, bool mipmaps = false)
    {
        (Name, Width, Height, Format) = (name, width, height, format);
        memory = Track(Gpu.CreateTexture(width, height, format, pixels, mipmaps));
    }

    Texture(string name, int width, int height)
    {
        (Name, Width, Height) = (name, width, height);
        memory = Track(Gpu.CreateTarget(width, height));
    }

    Texture(string name, int width, int height, Lazy<Pixels> pixels) => (Name, Width, Height, pending) = (name, width, height, pixels);

    /// <summary>A picture that is decoded and goes to the GPU when it is first drawn.</summary>
    public static Texture Later(string name, int width, int height, Lazy<Pixels> pixels) => new(name, width, height, pixels);

    /// <summary>An empty picture for a camera to draw into; everything may then show it like any other.</summary>
    public static Texture ForCamera(string name, int width, int height) => new(name, width, height);

    /// <summary>The GPU that all textures live on. A window sets it before anything is loaded.</summary>
    public static IGpu Gpu { get => gpu; set => gpu = value; }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }

    /// <summary>The GPU's id for it; 0 once it is freed.</summary>
    public int Id
    {
        get
        {
            Upload();
            return memory?.Id ?? 0;
        }
    }

    public bool IsFreed => pending == null && memory is not { Id: not 0 };

    /// <summary>Grows whenever what it shows is replaced: by then an image that was drawn with it is out of date.</summary>
    public int Version { get; internal set; }

    public Texture Hold()
    {
        holders++;
        return this;
    }

    public void Release()
    {
        if (IsFreed || --holders > 0)
            return;
        pending = null;
        memory?.Free();
    }

    /// <summary>
    /// Lets another thread begin to decode it, if that is still to be done:
    /// several pictures that a frame is about to draw are then decoded side by side.
    /// </summary>
    public void Prepare()
    {
        if (pending is { IsValueCreated: false })
            Background.Begin(pending);
    }

    /// <summary>
    /// Frees the textures and meshes that were dropped without <see cref="Release"/>. The game calls it where it lets go of many
    /// pictures; opening a bundle does, too.
    /// </summary>
    public static void FreeForgotten() => GpuResource.FreeForgotten();

    /// <summary>Fills a part of the picture that nothing shows yet; rows from the top, without padding.</summary>
    internal void Fill(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (!IsFreed)
            Gpu.UpdateTexture(Id, x, y, width, height, Format, pixels);
    }

    void Upload()
    {
        if (pending == null)
            return;
        byte[] pixels = pending.Value.Bytes;
        pending = null;
        memory = Track(Gpu.CreateTexture(Width, Height, Format, pixels, mipmaps: true));
    }

    GpuResource Track(int id) => new(this, id, Gpu.FreeTexture);
}

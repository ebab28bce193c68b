namespace GlassTide.Engine;

public enum TextureFormat
{
    /// <summary>Four bytes a pixel, premultiplied.</summary>
    Rgba,

    /// <summary>One byte a pixel, read as premultiplied white: glyphs.</summary>
    Alpha,
}

/// <summary>What the engine needs of a GPU. Without a window <see cref="NoGpu"/> stands in and only counts.</summary>
public interface IGpu
{
    /// <summary>Makes a texture and returns its number, never 0. Rows from the top; empty pixels leave it transparent.</summary>
    /// <param name="mipmaps">Whether the picture's <see cref="Mipmaps"/> follow it.</param>
    int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps);

    void UpdateTexture(int texture, int x, int y, int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels);

    void FreeTexture(int texture);

    /// <summary>Makes a texture that cameras draw into.</summary>
    int CreateTarget(int width, int height);

    int CreateMesh(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices);

    void UpdateMesh(int mesh, int first, ReadOnlySpan<MeshVertex> vertices);

    void FreeMesh(int mesh);

    /// <summary>Draws what a camera sees into its target or the window.</summary>
    void Draw(DrawList list);
}

/// <summary>No window, no GPU: textures and meshes are numbers that tests can count.</summary>
public class NoGpu : IGpu
{
    readonly Dictionary<int, long> textureBytes = [];
    int last;

    public int Alive { get; private set; }

    /// <summary>What the living textures would take of a GPU's memory, without their mipmaps.</summary>
    public long TextureBytes => textureBytes.Values.Sum();

    /// <summary>For a test that begins a new run of the program: a real one would not inherit the last one's textures.</summary>
    public void ForgetTextureBytes() => textureBytes.Clear();

    public virtual int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps)
    {
        Alive++;
        last++;
        textureBytes[last] = (long)width * height * (format == TextureFormat.Rgba ? 4 : 1);
        return last;
    }

    public virtual void UpdateTexture(int texture, int x, int y, int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels) { }

    public virtual void FreeTexture(int texture)
    {
        Alive--;
        textureBytes.Remove(texture);
    }

    public virtual int CreateTarget(int width, int height) => CreateTexture(width, height, TextureFormat.Rgba, [], false);

    public virtual int CreateMesh(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices)
    {
        Alive++;
        return ++last;
    }

    public virtual void UpdateMesh(int mesh, int first, ReadOnlySpan<MeshVertex> vertices) { }

    public virtual void FreeMesh(int mesh) => Alive--;

    public virtual void Draw(DrawList list) { }
}

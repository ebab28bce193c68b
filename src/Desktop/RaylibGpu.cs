/*
 * Creates, changes and frees the textures, render targets and meshes of the window's GPU, and
 * reads pictures back from it. Callers get plain OpenGL ids as ints and hand them back in later
 * calls. What an id alone does not tell is kept in two dictionaries that the drawing code shares:
 * it looks up a camera's framebuffer in one, and vertex arrays, index counts and bounds in the
 * other. An id therefore has to be created here before it can be drawn into, updated or read.
 */
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// The GPU behind a window. It lives as long as the window: all numbers of textures and meshes end with it.
/// <list type="bullet">
/// <item>RaylibGpu.cs: textures, meshes, reading pictures back</item>
/// <item>RaylibGpu.Draw.cs: a camera's list, step by step</item>
/// <item>RaylibGpu.Quads.cs, RaylibGpu.Meshes.cs: the flat things in it, and those with depth</item>
/// </list>
/// <see cref="SoftwareGpu"/> stands in for it where there is none.
/// </summary>
unsafe partial class RaylibGpu : IGpu
{
    const int LinearBetweenMipmaps = 0x2703, MipmapBias = 0x4000;
    const int AlphaSource = 0x8E45, Red = 0x1903;

    readonly record struct Target(uint Buffer, uint Depth, int Width, int Height);

    /// <param name="Version">How often it has been changed.</param>
    protected readonly record struct MeshBuffers(uint Array, uint Vertices, uint Indices, int Count, MeshBounds Bounds, int Version = 0);

    /// <summary>
    /// Keyed by the id of the colour texture, not of the framebuffer, so a target can be shown and
    /// freed like any other texture.
    /// </summary>
    readonly Dictionary<int, Target> targets = [];
    /// <summary>
    /// Keyed by the vertex array's id. Drawing skips a mesh that is missing here, while UpdateMesh
    /// throws.
    /// </summary>
    protected readonly Dictionary<int, MeshBuffers> meshes = [];

    /// <summary>
    /// With a null smoother DrawItems looks for no contours and never calls SmoothEdges.
    /// </summary>
    public RaylibGpu(bool isMultisampled) => smoother = !isMultisampled && EdgeSmoother.IsPossible ? new() : null;

    public MemoryTrimmer Trimmer { get; } = new();

    protected virtual int MipmapFilter => LinearBetweenMipmaps;

    public int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps)
    {
        uint id;
        // Empty input becomes zeroed bytes of the full size, since a null pointer would leave the
        // content undefined: 64 x 32 takes 8192 bytes as Rgba, 2048 otherwise.
        fixed (byte* data = pixels.IsEmpty ? new byte[width * height * (format == TextureFormat.Rgba ? 4 : 1)] : pixels)
            id = Rlgl.LoadTexture(data, width, height, Format(format), mipmaps ? Mipmaps.Levels(width, height) : 1);
        if (id == 0)
            throw new InvalidOperationException($"The GPU has no room for a texture of {width} x {height} pixels");
        Smooth(id, mipmaps);
        if (format == TextureFormat.Alpha)
        {
            // The library reads one byte a pixel as an opaque grey; here it is premultiplied white.
            Rlgl.EnableTexture(id);
            // This acts on the bound texture. Alpha now comes from red too: a byte of 128 reads as
            // 128 in all four channels, not as grey with alpha 255.
            Gl.TexParameter(Gl.Texture2D, AlphaSource, Red);
            Rlgl.DisableTexture();
        }
        Trimmer.CountUpload(pixels.Length);
        return (int)id;
    }

    public void UpdateTexture(int texture, int x, int y, int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* data = pixels)
            Rlgl.UpdateTexture((uint)texture, x, y, width, height, Format(format), data);
    }

    public void FreeTexture(int texture)
    {
        // Only a target has an entry here. Unloading its framebuffer leaves the colour texture
        // alive, so that is freed next in either case.
        if (targets.Remove(texture, out var target))
            Rlgl.UnloadFramebuffer(target.Buffer); // takes its depth along
        Rlgl.UnloadTexture((uint)texture);
    }

    public int CreateTarget(int width, int height)
    {
        var made = Raylib.LoadRenderTexture(width, height);
        if (made.Id == 0)
            throw new InvalidOperationException($"The GPU has no room for a picture of {width} x {height} pixels");
        Smooth(made.Texture.Id, false);
        targets[(int)made.Texture.Id] = new Target(made.Id, made.Depth.Id, width, height);
        return (int)made.Texture.Id;
    }

    public int CreateMesh(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices)
    {
        uint array = Rlgl.LoadVertexArray(), vertexBuffer, indexBuffer;
        // While the array is bound it records the vertex layout and the index buffer, so drawing
        // has to bind nothing else.
        Rlgl.EnableVertexArray(array);
        fixed (MeshVertex* data = vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), true);
        VertexLayout.Set(sizeof(MeshVertex), (3, false, false), (3, false, false), (2, false, false), (4, true, true), (4, true, false), (4, true, true));
        fixed (ushort* data = indices)
            indexBuffer = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        meshes[(int)array] = new MeshBuffers(array, vertexBuffer, indexBuffer, indices.Length, new MeshBounds(vertices));
        return (int)array;
    }

    public void UpdateMesh(int mesh, int first, ReadOnlySpan<MeshVertex> vertices)
    {
        var buffers = meshes[mesh];
        // The higher version tells SoftwareGpu's kept images that the shape has changed. The
        // record is a value, so it must be stored again.
        meshes[mesh] = buffers with { Version = buffers.Version + 1 };
        fixed (MeshVertex* data = vertices)
            Rlgl.UpdateVertexBuffer(buffers.Vertices, data, vertices.Length * sizeof(MeshVertex), first * sizeof(MeshVertex));
    }

    public void FreeMesh(int mesh)
    {
        if (!meshes.Remove(mesh, out var buffers))
            return;
        Rlgl.UnloadVertexBuffer(buffers.Vertices);
        Rlgl.UnloadVertexBuffer(buffers.Indices);
        Rlgl.UnloadVertexArray(buffers.Array);
    }

    public byte[] Read(int target, out int width, out int height)
    {
        byte* data;
        // No texture has the id 0, so it stands for the window.
        if (target == 0)
        {
            (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            data = Rlgl.ReadScreenPixels(width, height);
        }
        else
        {
            (width, height) = (targets[target].Width, targets[target].Height);
            data = (byte*)Rlgl.ReadTexturePixels((uint)target, width, height, PixelFormat.UncompressedR8G8B8A8);
        }
        // The library allocated the data outside the garbage collector, so it is copied before
        // being released.
        var pixels = new ReadOnlySpan<byte>(data, width * height * 4).ToArray();
        Raylib.MemFree(data);
        return pixels;
    }

    protected bool IsRenderTarget(Texture texture) => targets.ContainsKey(texture.Id);

    static PixelFormat Format(TextureFormat format) =>
        format == TextureFormat.Rgba ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedGrayscale;

    void Smooth(uint texture, bool mipmaps)
    {
        // A texture with a single level needs a filter that reads no mipmaps.
        Rlgl.TextureParameters(texture, Gl.MinFilter, mipmaps ? MipmapFilter : Gl.Linear);
        Rlgl.TextureParameters(texture, Gl.MagFilter, Gl.Linear);
        Rlgl.TextureParameters(texture, Gl.WrapAcross, Gl.Clamp);
        Rlgl.TextureParameters(texture, Gl.WrapDown, Gl.Clamp);
        // At half size, level 0.3 is read instead of level 1.
        if (mipmaps)
            Rlgl.TextureParameters(texture, MipmapBias, -70); // percent of a step: small pictures stay crisp, and yet have no jags
    }
}

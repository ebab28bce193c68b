using System.Numerics;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>One corner of a quad as the card reads it: 40 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct QuadVertex
{
    public Vector3 Position;

    /// <summary>
    /// 0 to 1 from the top left. 2 is added to x for the glyph texture and 4 for plain colour, so that neither needs a draw call of its own.
    /// </summary>
    public Vector2 Uv;

    /// <summary>Premultiplied; see <see cref="Colour.Premultiplied"/> and <see cref="Colour.Glowing"/>.</summary>
    public uint Colour;

    /// <summary>x, y: place in the clipping rectangle, -1 to 1; z, w: half its size divided by the softness of its edge.</summary>
    public Vector4 Clip;
}

/// <summary>A run of quads that show the same texture; null if all of them are glyphs or plain colour.</summary>
public readonly record struct QuadRun(Texture? Texture, int First, int Count);

/// <summary>
/// Everything flat that a camera sees, as one list of quads in drawing order. Sprites, glyphs and particles write here;
/// the renderer uploads the list once and draws it run by run. Reused from frame to frame: filling it allocates nothing.
/// </summary>
public sealed class QuadList
{
    readonly List<QuadRun> runs = [];
    QuadVertex[] vertices = new QuadVertex[4096];
    Matrix4x4 world = Matrix4x4.Identity;
    Matrix3x2 toClip;
    Vector2 clipSharpness = Vector2.One;
    bool clips;
    float alpha = 1;
    Texture? runTexture;
    int runStart;

    /// <summary>The texture that holds all glyphs; quads with it join the run of their neighbours.</summary>
    public Texture? Glyphs { get; set; }

    /// <summary>Real pixels per unit: the width of the softest edge that still looks hard.</summary>
    public float PixelsPerUnit { get; set; } = 1;

    /// <summary>From the world to the real pixels of the picture, origin at its bottom left: the camera sets it.</summary>
    public Matrix4x4 ToPixels { get; set; } = Matrix4x4.Identity;

    /// <summary>
    /// From the space of the following quads to real pixels. Exact for what faces the camera; a tilted thing is taken as it looks
    /// at its own origin.
    /// </summary>
    public Matrix3x2 PlaceInPixels
    {
        get
        {
            var all = world * ToPixels;
            float w = all.M44, x = all.M41 / w, y = all.M42 / w;
            return new Matrix3x2(
                (all.M11 - x * all.M14) / w, (all.M12 - y * all.M14) / w,
                (all.M21 - x * all.M24) / w, (all.M22 - y * all.M24) / w, x, y);
        }
    }

    /// <summary>Quads so far.</summary>
    public int Count { get; private set; }

    public ReadOnlySpan<QuadVertex> Vertices => vertices.AsSpan(0, Count * 4);

    public IReadOnlyList<QuadRun> Runs
    {
        get
        {
            CloseRun();
            return runs;
        }
    }

    public void Clear()
    {
        Count = runStart = 0;
        runs.Clear();
        runTexture = null;
        Place(Matrix4x4.Identity, 1);
        NoClip();
    }

    /// <summary>Sets where the following quads lie and the alpha that multiplies theirs.</summary>
    public void Place(in Matrix4x4 toWorld, float alphaOfAll)
    {
        world = toWorld;
        alpha = alphaOfAll;
    }

    /// <summary>
    /// Clips the following quads. <paramref name="toRectangle"/> leads from their own space to that of the clipping rectangle,
    /// where it reaches from -1 to 1; a tilted panel clips as well as an upright one, and clipping ends no run.
    /// </summary>
    /// <param name="size">The rectangle's size in units, <paramref name="softness"/> the width over which its edges fade.</param>
    public void Clip(in Matrix3x2 toRectangle, Vector2 size, Vector2 softness)
    {
        clips = true;
        toClip = toRectangle;
        // A hard edge is one real pixel wide, which smooths it.
        clipSharpness = size / 2 / Vector2.Max(softness, new Vector2(1 / PixelsPerUnit));
    }

    public void NoClip()
    {
        clips = false;
        clipSharpness = Vector2.One;
    }

    /// <summary>Whether anything of a rectangle in the space of the following quads is left by the clipping.</summary>
    public bool Shows(float left, float bottom, float right, float top)
    {
        if (!clips)
            return true;
        Vector2 a = Vector2.Transform(new Vector2(left, bottom), toClip), b = Vector2.Transform(new Vector2(right, top), toClip);
        Vector2 c = Vector2.Transform(new Vector2(left, top), toClip), d = Vector2.Transform(new Vector2(right, bottom), toClip);
        Vector2 least = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), most = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return least.X < 1 && least.Y < 1 && most.X > -1 && most.Y > -1;
    }

    /// <summary>An upright rectangle. <paramref name="uv"/> is left, top, right, bottom of the part shown.</summary>
    public void Rect(Texture? texture, float left, float bottom, float right, float top, in Vector4 uv, Colour colour, bool glow = false) =>
        Gradient(texture, left, bottom, right, top, uv, colour, colour, glow);

    /// <summary>A rectangle whose colour runs from the top edge to the bottom edge.</summary>
    public void Gradient(Texture? texture, float left, float bottom, float right, float top, in Vector4 uv, Colour above, Colour below, bool glow = false)
    {
        uint high = Packed(above, glow), low = Packed(below, glow);
        Span<QuadVertex> corner = Next(texture, out float slot);
        Set(ref corner[0], new Vector2(left, bottom), new Vector2(uv.X + slot, uv.W), low);
        Set(ref corner[1], new Vector2(right, bottom), new Vector2(uv.Z + slot, uv.W), low);
        Set(ref corner[2], new Vector2(right, top), new Vector2(uv.Z + slot, uv.Y), high);
        Set(ref corner[3], new Vector2(left, top), new Vector2(uv.X + slot, uv.Y), high);
    }

    /// <summary>Any four corners, in turn round the shape: radial fills, turned glyphs, particles.</summary>
    public void Corners(Texture? texture, ReadOnlySpan<Vector2> points, ReadOnlySpan<Vector2> uvs, Colour colour, bool glow = false)
    {
        uint packed = Packed(colour, glow);
        Span<QuadVertex> corner = Next(texture, out float slot);
        for (int i = 0; i < 4; i++)
            Set(ref corner[i], points[i], uvs[i] + new Vector2(slot, 0), packed);
    }

    uint Packed(Colour colour, bool glow)
    {
        colour = colour.WithAlpha(colour.A * alpha);
        return glow ? colour.Glowing() : colour.Premultiplied();
    }

    Span<QuadVertex> Next(Texture? texture, out float slot)
    {
        slot = texture == null ? 4 : texture == Glyphs ? 2 : 0;
        if (slot == 0 && texture != runTexture)
        {
            // A run without a texture of its own so far takes any.
            if (runTexture != null)
                CloseRun();
            runTexture = texture;
        }
        if (Count * 4 == vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        return vertices.AsSpan(Count++ * 4, 4);
    }

    void Set(ref QuadVertex vertex, Vector2 point, Vector2 uv, uint colour)
    {
        vertex.Position = Vector3.Transform(new Vector3(point, 0), world);
        vertex.Uv = uv;
        vertex.Colour = colour;
        vertex.Clip = new Vector4(clips ? Vector2.Transform(point, toClip) : Vector2.Zero, clipSharpness.X, clipSharpness.Y);
    }

    void CloseRun()
    {
        if (Count > runStart)
            runs.Add(new QuadRun(runTexture, runStart, Count - runStart));
        runStart = Count;
        runTexture = null;
    }
}

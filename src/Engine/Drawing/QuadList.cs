using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>One quad vertex in GPU layout (24 bytes).</summary>
[StructLayout(LayoutKind.Sequential)]
public struct QuadVertex
{
    public Vector3 Position;

    /// <summary>
    /// 0 to 1 from the top left. 2 is added to x for the glyph texture and 4 for plain colour, so that neither needs a draw call of its own.
    /// </summary>
    public Vector2 Uv;

    /// <summary>Premultiplied; see <see cref="Colour.Packed"/>.</summary>
    public uint Colour;

    /// <summary>Whether it reads the texture of its run: it is no glyph and no plain colour.</summary>
    public readonly bool ShowsPicture => Uv.X < 1.5f;

    /// <summary>Whether it shows nothing but its colour.</summary>
    public readonly bool IsPlain => Uv.X > 3.5f;
}

/// <summary>A run of quads that show the same texture; null if all of them are glyphs or plain colour.</summary>
/// <param name="Fades">Whether some are clipped pixel by pixel; see <see cref="QuadList.Edges"/>.</param>
public readonly record struct QuadRun(Texture? Texture, int First, int Count, bool Fades = false);

/// <summary>
/// Everything flat that a camera sees, as one list of quads in drawing order. Sprites, glyphs and particles write here;
/// the renderer uploads the list once and draws it run by run. Reused from frame to frame: filling it allocates nothing.
/// </summary>
public sealed class QuadList
{
    readonly List<QuadRun> runs = [];
    QuadVertex[] vertices = new QuadVertex[4096];
    Vector4[] edges = new Vector4[4096];
    Matrix4x4 world = Matrix4x4.Identity;
    float alpha = 1;
    Texture? runTexture;
    int runStart, edgesEnd;
    bool runFades;

    // The clipping, and what it means in the space of the following quads.
    bool clips, clipsUpright;
    Vector2 rectangleX, rectangleY, rectangleZ, rectangleOrigin, clipSize, clipSoftness;
    Matrix3x2 toClip;
    Vector4 clipBox, clearBox;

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

    /// <summary>
    /// For each vertex of a run that fades; few do, so this is no part of the vertices. x, y: its place in the clipping rectangle,
    /// -1 to 1; z, w: half the rectangle's size divided by the softness of its edge.
    /// </summary>
    public ReadOnlySpan<Vector4> Edges(QuadRun run) => edges.AsSpan(run.First * 4, run.Count * 4);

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
        Count = runStart = edgesEnd = 0;
        runs.Clear();
        runTexture = null;
        runFades = false;
        NoClip();
        Place(Matrix4x4.Identity, 1);
    }

    /// <summary>Sets where the following quads lie and the alpha that multiplies theirs.</summary>
    public void Place(in Matrix4x4 toWorld, float alphaOfAll)
    {
        world = toWorld;
        alpha = alphaOfAll;
        if (clips)
            PlaceClip();
    }

    /// <summary>
    /// Clips the following quads. <paramref name="worldToRectangle"/> leads to the space of the clipping rectangle, where it
    /// reaches from -1 to 1; a tilted panel clips as well as an upright one, and clipping ends no run.
    /// </summary>
    /// <param name="size">The rectangle's size in units, <paramref name="softness"/> the width over which its edges fade.</param>
    public void Clip(in Matrix4x4 worldToRectangle, Vector2 size, Vector2 softness)
    {
        clips = true;
        clipSize = size;
        clipSoftness = softness;
        rectangleX = new Vector2(worldToRectangle.M11, worldToRectangle.M12);
        rectangleY = new Vector2(worldToRectangle.M21, worldToRectangle.M22);
        rectangleZ = new Vector2(worldToRectangle.M31, worldToRectangle.M32);
        rectangleOrigin = new Vector2(worldToRectangle.M41, worldToRectangle.M42);
        PlaceClip();
    }

    public void NoClip() => clips = false;

    /// <summary>Whether anything of a rectangle in the space of the following quads is left by the clipping.</summary>
    public bool Shows(float left, float bottom, float right, float top)
    {
        if (!clips)
            return true;
        if (clipsUpright)
            return left < clipBox.Z && right > clipBox.X && bottom < clipBox.W && top > clipBox.Y;
        var centre = Vector2.Transform(new Vector2(left + right, bottom + top) / 2, toClip);
        Vector2 half = new Vector2(right - left, top - bottom) / 2;
        float x = MathF.Abs(toClip.M11) * half.X + MathF.Abs(toClip.M21) * half.Y, y = MathF.Abs(toClip.M12) * half.X + MathF.Abs(toClip.M22) * half.Y;
        return MathF.Abs(centre.X) - x < 1 && MathF.Abs(centre.Y) - y < 1;
    }

    /// <summary>An upright rectangle. <paramref name="uv"/> is left, top, right, bottom of the part shown.</summary>
    public void Rect(Texture? texture, float left, float bottom, float right, float top, in Vector4 uv, Colour colour, bool glow = false)
    {
        var box = new Vector4(left, bottom, right, top);
        if (clips && !(clipsUpright && IsWithin(box, clearBox)))
        {
            Gradient(texture, left, bottom, right, top, uv, colour, colour, glow);
            return;
        }
        // Most quads are of one colour and far from every edge.
        uint packed = colour.Packed(alpha, glow);
        Upright(texture, box, uv, packed, packed, false);
    }

    /// <summary>A rectangle whose colour runs from the top edge to the bottom edge.</summary>
    public void Gradient(Texture? texture, float left, float bottom, float right, float top, in Vector4 uv, Colour above, Colour below, bool glow = false)
    {
        var box = new Vector4(left, bottom, right, top);
        var shown = uv;
        // Cutting costs less than testing every pixel; only edges that fade or lean need that.
        if (clips && clipsUpright && !Cut(ref box, ref shown, ref above, ref below))
            return;
        bool fades = clips && !(clipsUpright && IsWithin(box, clearBox));
        Upright(texture, box, shown, above.Packed(alpha, glow), below.Packed(alpha, glow), fades);
        if (fades)
            SetEdges([new(box.X, box.Y), new(box.Z, box.Y), new(box.Z, box.W), new(box.X, box.W)]);
    }

    /// <summary>Any four corners, in turn round the shape: radial fills, turned glyphs, particles.</summary>
    public void Corners(Texture? texture, ReadOnlySpan<Vector2> points, ReadOnlySpan<Vector2> uvs, Colour colour, bool glow = false)
    {
        uint packed = colour.Packed(alpha, glow);
        Span<QuadVertex> corner = Next(texture, clips, out float slot);
        for (int i = 0; i < 4; i++)
            Set(ref corner[i], Vector3.Transform(new Vector3(points[i], 0), world), uvs[i].X + slot, uvs[i].Y, packed);
        if (clips)
            SetEdges(points);
    }

    /// <summary>Four corners anywhere in space, never clipped: the first two have one colour, the last two the other.</summary>
    public void Plain(ReadOnlySpan<Vector3> points, Colour first, Colour last, bool glow = false)
    {
        Span<QuadVertex> corner = Next(null, false, out float slot);
        for (int i = 0; i < 4; i++)
            Set(ref corner[i], Vector3.Transform(points[i], world), slot, 0, (i < 2 ? first : last).Packed(alpha, glow));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Upright(Texture? texture, Vector4 box, Vector4 uv, uint above, uint below, bool fades)
    {
        Span<QuadVertex> corner = Next(texture, fades, out float slot);
        Vector4 lower = world.W + world.Y * box.Y, upper = world.W + world.Y * box.W, toLeft = world.X * box.X, toRight = world.X * box.Z;
        Set(ref corner[0], (lower + toLeft).AsVector3(), uv.X + slot, uv.W, below);
        Set(ref corner[1], (lower + toRight).AsVector3(), uv.Z + slot, uv.W, below);
        Set(ref corner[2], (upper + toRight).AsVector3(), uv.Z + slot, uv.Y, above);
        Set(ref corner[3], (upper + toLeft).AsVector3(), uv.X + slot, uv.Y, above);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Span<QuadVertex> Next(Texture? texture, bool fades, out float slot)
    {
        slot = texture == null ? 4 : texture == Glyphs ? 2 : 0;
        if (slot == 0 && texture != runTexture)
        {
            // A run without a texture of its own so far takes any.
            if (runTexture != null)
                CloseRun();
            runTexture = texture;
        }
        runFades |= fades;
        if (Count * 4 == vertices.Length)
        {
            Array.Resize(ref vertices, vertices.Length * 2);
            Array.Resize(ref edges, vertices.Length);
        }
        return vertices.AsSpan(Count++ * 4, 4);
    }

    static void Set(ref QuadVertex vertex, Vector3 place, float u, float v, uint colour)
    {
        vertex.Position = place;
        vertex.Uv = new Vector2(u, v);
        vertex.Colour = colour;
    }

    /// <summary>Of the last quad.</summary>
    void SetEdges(ReadOnlySpan<Vector2> points)
    {
        // A hard edge that leans is one real pixel wide, which smooths it; one that stands upright has been cut.
        float least = clipsUpright ? 1e-3f : 1 / PixelsPerUnit;
        var sharpness = clipSize / 2 / Vector2.Max(clipSoftness, new Vector2(least));
        ShowWhole(until: Count - 1);
        for (int i = 0; i < 4; i++)
            edges[edgesEnd * 4 + i] = new Vector4(Vector2.Transform(points[i], toClip), sharpness.X, sharpness.Y);
        edgesEnd++;
    }

    /// <summary>The quads that do not fade in a run that does: they lie in the middle of a rectangle.</summary>
    void ShowWhole(int until)
    {
        edges.AsSpan((Math.Max(edgesEnd, runStart) * 4)..(until * 4)).Fill(new Vector4(0, 0, 1, 1));
        edgesEnd = until;
    }

    void PlaceClip()
    {
        // Both matrices are needed only in part.
        Vector2 x = rectangleX * world.M11 + rectangleY * world.M12 + rectangleZ * world.M13;
        Vector2 y = rectangleX * world.M21 + rectangleY * world.M22 + rectangleZ * world.M23;
        Vector2 origin = rectangleX * world.M41 + rectangleY * world.M42 + rectangleZ * world.M43 + rectangleOrigin;
        toClip = new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
        clipsUpright = MathF.Abs(x.Y) + MathF.Abs(y.X) < 1e-4f * (MathF.Abs(x.X) + MathF.Abs(y.Y));
        if (!clipsUpright)
            return;
        Vector2 half = Vector2.One / new Vector2(x.X, y.Y), centre = -origin * half;
        half = Vector2.Abs(half);
        clipBox = new Vector4(centre - half, centre.X + half.X, centre.Y + half.Y);
        clearBox = clipBox;
        if (clipSoftness == Vector2.Zero)
            return;
        half *= Vector2.One - clipSoftness / (clipSize / 2);
        clearBox = new Vector4(centre - half, centre.X + half.X, centre.Y + half.Y);
    }

    /// <summary>Leaves what lies inside the clipping rectangle; false if that is nothing.</summary>
    bool Cut(ref Vector4 box, ref Vector4 uv, ref Colour above, ref Colour below)
    {
        if (IsWithin(box, clipBox))
            return true;
        var cut = new Vector4(MathF.Max(box.X, clipBox.X), MathF.Max(box.Y, clipBox.Y), MathF.Min(box.Z, clipBox.Z), MathF.Min(box.W, clipBox.W));
        if (cut.X >= cut.Z || cut.Y >= cut.W)
            return false;
        float width = box.Z - box.X, height = box.W - box.Y;
        float left = (cut.X - box.X) / width, right = (cut.Z - box.X) / width, top = (box.W - cut.W) / height, bottom = (box.W - cut.Y) / height;
        uv = new Vector4(uv.X + (uv.Z - uv.X) * left, uv.Y + (uv.W - uv.Y) * top, uv.X + (uv.Z - uv.X) * right, uv.Y + (uv.W - uv.Y) * bottom);
        if (above != below)
            (above, below) = (Colour.Lerp(above, below, top), Colour.Lerp(above, below, bottom));
        box = cut;
        return true;
    }

    static bool IsWithin(in Vector4 box, in Vector4 outer) => box.X >= outer.X && box.Y >= outer.Y && box.Z <= outer.Z && box.W <= outer.W;

    void CloseRun()
    {
        if (runFades)
            ShowWhole(until: Count);
        if (Count > runStart)
            runs.Add(new QuadRun(runTexture, runStart, Count - runStart, runFades));
        runStart = Count;
        runTexture = null;
        runFades = false;
    }
}

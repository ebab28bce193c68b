using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>
/// For a renderer that keeps the image of a camera's quads: tells which parts of it have to be drawn again. The picture is divided into
/// tiles, and each has a hash of the quads that touch it, in drawing order. Whatever moves, changes, comes or goes changes the
/// hashes of its tiles.
/// </summary>
public sealed class QuadTiles
{
    const int Side = 32;

    /// <summary>What a quad costs beside its pixels, in pixels.</summary>
    const int PixelsPerQuad = 100;

    readonly List<PixelBox> boxes = [], areas = [];
    int width, height, columns, rows;
    ulong[] now = [], before = [], drawn = [];
    bool[] chosen = [];
    long painted;

    /// <summary>
    /// Whether the image pays: most of it stands still, and drawing it directly would take more pixels than copying it.
    /// </summary>
    public bool IsWorthKeeping { get; private set; }

    /// <summary>All quads lie outside of the picture, as those of other cameras on the same layer.</summary>
    public bool IsEmpty { get; private set; }

    /// <summary>Takes in what the picture should show now.</summary>
    /// <param name="background">The colour below the quads; null if they are laid over something else.</param>
    public void Look(QuadList quads, DrawItem item, int pictureWidth, int pictureHeight, Colour? background)
    {
        if ((width, height) != (pictureWidth, pictureHeight))
            Resize(pictureWidth, pictureHeight);
        (now, before) = (before, now);
        Array.Fill(now, background is { } colour ? Mix(1, colour.Packed(1, false)) : 0);
        boxes.Clear();
        painted = 0;
        var toPixels = quads.ToPixels;
        ulong view = Hash(new ReadOnlySpan<Matrix4x4>(in toPixels), 2);
        for (int i = item.FirstRun; i < item.FirstRun + item.Runs; i++)
            Add(quads, quads.Runs[i], view);

        int covered = 0, changed = 0;
        for (int i = 0; i < now.Length; i++)
        {
            if (now[i] != 0)
                covered++;
            if (now[i] != before[i])
                changed++;
        }
        IsEmpty = covered == 0;
        IsWorthKeeping = changed * 4 <= covered && painted > (long)covered * Side * Side;
    }

    /// <summary>The parts in which the image differs from the picture. From now on they count as drawn.</summary>
    public List<PixelBox> TakeOutdated()
    {
        for (int i = 0; i < now.Length; i++)
            chosen[i] = now[i] != drawn[i];
        now.CopyTo(drawn, 0);
        return FindAreas();
    }

    /// <summary>The parts that have any quad; they do not overlap.</summary>
    public List<PixelBox> Covered()
    {
        for (int i = 0; i < now.Length; i++)
            chosen[i] = now[i] != 0;
        return FindAreas();
    }

    /// <summary>The image is lost: everything will have to be drawn.</summary>
    public void Forget() => Array.Clear(drawn);

    /// <summary>Where the quad lies in the picture, counted from the first of the item.</summary>
    public PixelBox Box(int quad) => boxes[quad];

    void Resize(int pictureWidth, int pictureHeight)
    {
        (width, height) = (pictureWidth, pictureHeight);
        (columns, rows) = ((width + Side - 1) / Side, (height + Side - 1) / Side);
        now = new ulong[columns * rows];
        before = new ulong[now.Length];
        drawn = new ulong[now.Length];
        chosen = new bool[now.Length];
    }

    void Add(QuadList quads, QuadRun run, ulong view)
    {
        bool isFreed = run.Texture is { IsFreed: true };
        ulong picture = Mix(view, Identify(run.Texture)), glyphs = Mix(view, Identify(quads.Glyphs));
        var vertices = quads.Vertices.Slice(run.First * 4, run.Count * 4);
        var edges = run.Fades ? quads.Edges(run) : [];
        for (int i = 0; i < vertices.Length; i += 4)
        {
            var corners = vertices.Slice(i, 4);
            var box = isFreed ? default : BoxOf(corners, quads.ToPixels);
            boxes.Add(box);
            if (box.IsEmpty)
                continue;
            ulong hash = Hash(corners, corners[0].ShowsPicture ? picture : glyphs);
            if (run.Fades)
                hash = Hash(edges.Slice(i, 4), hash);
            painted += (long)box.Width * box.Height + PixelsPerQuad;
            for (int row = box.Bottom / Side; row <= (box.Top - 1) / Side; row++)
                foreach (ref ulong tile in now.AsSpan(row * columns)[(box.Left / Side)..((box.Right - 1) / Side + 1)])
                    tile = Mix(tile, hash);
        }
    }

    /// <summary>As far as it lies in the picture, with the pixels that it touches only in part.</summary>
    PixelBox BoxOf(ReadOnlySpan<QuadVertex> corners, in Matrix4x4 toPixels)
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var corner in corners)
        {
            var point = Vector4.Transform(corner.Position, toPixels);
            if (point.W <= 0)
                return new PixelBox(0, 0, width, height); // behind the viewer: where its sides end is not worth the question
            var pixel = new Vector2(point.X, point.Y) / point.W;
            low = Vector2.Min(low, pixel);
            high = Vector2.Max(high, pixel);
        }
        var size = new Vector2(width, height);
        low = Vector2.Clamp(low, Vector2.Zero, size);
        high = Vector2.Clamp(high, Vector2.Zero, size);
        return new PixelBox((int)low.X, (int)low.Y, (int)MathF.Ceiling(high.X), (int)MathF.Ceiling(high.Y));
    }

    /// <summary>The chosen tiles as few rectangles.</summary>
    List<PixelBox> FindAreas()
    {
        areas.Clear();
        for (int first = Array.IndexOf(chosen, true); first >= 0; first = Array.IndexOf(chosen, true, first))
        {
            int row = first / columns, left = first % columns, right = left, top = row;
            while (right < columns && chosen[row * columns + right])
                right++;
            for (; top < rows && !chosen.AsSpan(top * columns)[left..right].Contains(false); top++)
                chosen.AsSpan(top * columns)[left..right].Clear();
            areas.Add(new PixelBox(left * Side, row * Side, Math.Min(right * Side, width), Math.Min(top * Side, height)));
        }
        return areas;
    }

    /// <summary>Its number alone may belong to another texture by now.</summary>
    static ulong Identify(Texture? texture) =>
        texture == null ? 0 : Mix((ulong)RuntimeHelpers.GetHashCode(texture) << 32 | (uint)texture.Id, (ulong)texture.Version);

    static ulong Hash<T>(ReadOnlySpan<T> values, ulong seed) where T : struct
    {
        foreach (ulong part in MemoryMarshal.Cast<T, ulong>(values))
            seed = Mix(seed, part);
        return seed;
    }

    static ulong Mix(ulong hash, ulong value)
    {
        hash = (hash ^ value) * 0x9E3779B97F4A7C15;
        return hash ^ hash >> 32;
    }
}

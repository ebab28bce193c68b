using System.Numerics;
using Raylib_cs;

namespace GlassTide.Desktop;

/// <summary>
/// Takes the quads of all cameras of a frame. Three sets of buffers take turns, so that no frame waits until the GPU has
/// read the one before.
/// </summary>
sealed unsafe class QuadBuffers
{
    /// <summary>
    /// Quads in one buffer. Few screens need a second one, and a software driver pays for all of its memory. With indices of 16 bits it could
    /// hold four times as many.
    /// </summary>
    const int Room = 4096;

    /// <summary>Where flat.vert expects <see cref="QuadList.Edges"/>.</summary>
    const uint EdgesLocation = 3;

    readonly record struct Buffer(uint Array, uint Vertices, uint Edges);

    /// <summary>A stretch of the uploaded quads and where it lies.</summary>
    readonly record struct Piece(int First, int Count, Buffer Buffer, int Place)
    {
        /// <summary>What it has of another stretch; no more than 0 quads if they do not meet.</summary>
        public Piece Within(int first, int count)
        {
            int from = Math.Max(first, First), to = Math.Min(first + count, First + Count);
            return new Piece(from, to - from, Buffer, Place + from - First);
        }
    }

    readonly List<Buffer>[] sets = [[], [], []];
    readonly List<Piece> pieces = [];
    readonly ushort[] indices = new ushort[Room * 6];
    int set, buffer, used;

    public QuadBuffers()
    {
        for (int quad = 0, i = 0; quad < Room; quad++)
            foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
                indices[i++] = (ushort)(quad * 4 + corner);
    }

    public void NextFrame()
    {
        set = (set + 1) % sets.Length;
        buffer = used = 0;
    }

    public void Upload(QuadList list)
    {
        Upload(list.Vertices);
        // All before the first is drawn: a GPU that reads a buffer makes whoever writes to it wait.
        for (int i = 0; i < list.Runs.Count; i++)
            if (list.Runs[i] is { Fades: true } run)
                UploadEdges(run.First, list.Edges(run));
    }

    /// <summary>Draws some of the quads that were uploaded last.</summary>
    public void Draw(int first, int count)
    {
        foreach (var whole in pieces)
            if (whole.Within(first, count) is { Count: > 0 } piece)
            {
                Rlgl.EnableVertexArray(piece.Buffer.Array);
                Draw(piece);
            }
    }

    /// <summary>A software driver that knows which vertices the indices use reads these in one go, if the indices are few enough.</summary>
    static void Draw(Piece piece)
    {
        const int Triangles = 4, UnsignedShort = 0x1403, FewQuads = 1024 / 6;
        if (Gl.DrawRangeElements == null)
        {
            Rlgl.DrawVertexArrayElements(piece.Place * 6, piece.Count * 6, null);
            return;
        }
        int end = piece.Place + piece.Count;
        for (int first = piece.Place; first < end; first += FewQuads)
        {
            int next = Math.Min(first + FewQuads, end);
            Gl.DrawRangeElements(Triangles, first * 4, next * 4 - 1, (next - first) * 6, UnsignedShort, first * 6 * sizeof(ushort));
        }
    }

    void Upload(ReadOnlySpan<QuadVertex> vertices)
    {
        pieces.Clear();
        for (int first = 0, left = vertices.Length / 4; left > 0;)
        {
            if (used == Room)
            {
                buffer++;
                used = 0;
            }
            if (buffer == sets[set].Count)
                sets[set].Add(Make());
            var to = sets[set][buffer];
            int count = Math.Min(left, Room - used);
            fixed (QuadVertex* data = vertices[(first * 4)..])
                Rlgl.UpdateVertexBuffer(to.Vertices, data, count * 4 * sizeof(QuadVertex), used * 4 * sizeof(QuadVertex));
            pieces.Add(new Piece(first, count, to, used));
            used += count;
            first += count;
            left -= count;
        }
    }

    void UploadEdges(int first, ReadOnlySpan<Vector4> edges)
    {
        foreach (var whole in pieces)
            if (whole.Within(first, edges.Length / 4) is { Count: > 0 } piece)
                fixed (Vector4* data = edges[((piece.First - first) * 4)..])
                    Rlgl.UpdateVertexBuffer(piece.Buffer.Edges, data, piece.Count * 4 * sizeof(Vector4), piece.Place * 4 * sizeof(Vector4));
    }

    Buffer Make()
    {
        uint array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        uint vertices = Rlgl.LoadVertexBuffer(null, Room * 4 * sizeof(QuadVertex), true);
        VertexLayout.Set(sizeof(QuadVertex), (3, false, false), (2, false, false), (4, true, true));
        uint edges = Rlgl.LoadVertexBuffer(null, Room * 4 * sizeof(Vector4), true);
        Rlgl.SetVertexAttribute(EdgesLocation, 4, Rlgl.FLOAT, false, sizeof(Vector4), 0);
        Rlgl.EnableVertexAttribute(EdgesLocation);
        fixed (ushort* data = indices)
            Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return new Buffer(array, vertices, edges);
    }
}

/// <summary>Tells the GPU what the bytes of a vertex mean.</summary>
static class VertexLayout
{
    /// <summary>Fields in the order of the structure, which is also that of the shader's locations.</summary>
    public static void Set(int size, params ReadOnlySpan<(int Count, bool Bytes, bool Fraction)> fields)
    {
        int offset = 0;
        for (uint i = 0; i < fields.Length; i++)
        {
            var (count, bytes, fraction) = fields[(int)i];
            Rlgl.SetVertexAttribute(i, count, bytes ? Rlgl.UNSIGNED_BYTE : Rlgl.FLOAT, fraction, size, offset);
            Rlgl.EnableVertexAttribute(i);
            offset += bytes ? count : count * sizeof(float);
        }
    }
}

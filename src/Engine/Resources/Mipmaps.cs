using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>
/// The ever smaller copies of a picture that prevent shimmer where it is shown small. They are made where pictures are decoded, beside
/// the frame loop: software drivers would take a third of a second for them, in the middle of a frame.
/// </summary>
public static class Mipmaps
{
    /// <summary>The picture and its copies, each half as large, down to one pixel.</summary>
    public static int Levels(int width, int height) => (int)Math.Log2(Math.Max(width, height)) + 1;

    /// <summary>Bytes of the picture and all its copies.</summary>
    public static int Size(int width, int height)
    {
        int size = 0;
        for (int level = Levels(width, height); level > 0; level--)
        {
            size += width * height * 4;
            (width, height) = Half(width, height);
        }
        return size;
    }

    /// <summary>Fills in the copies behind a picture of four bytes a pixel.</summary>
    public static void Fill(int width, int height, Span<byte> pixels)
    {
        var rest = MemoryMarshal.Cast<byte, uint>(pixels);
        for (int level = Levels(width, height); level > 1; level--)
        {
            var picture = rest[..(width * height)];
            rest = rest[(width * height)..];
            Halve(picture, width, height, rest);
            (width, height) = Half(width, height);
        }
    }

    static (int Width, int Height) Half(int width, int height) => (Math.Max(width / 2, 1), Math.Max(height / 2, 1));

    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // runs while the program starts, before anything is optimised by itself
    static void Halve(ReadOnlySpan<uint> from, int width, int height, Span<uint> to)
    {
        var (columns, rows) = Half(width, height);
        int right = width > 1 ? 1 : 0;
        for (int y = 0; y < rows; y++)
        {
            var upper = from.Slice(y * 2 * width, width);
            var lower = height > 1 ? from.Slice((y * 2 + 1) * width, width) : upper;
            var row = to.Slice(y * columns, columns);
            for (int x = 0; x < row.Length; x++)
                row[x] = Above(Below(upper[x * 2], lower[x * 2]), Below(upper[x * 2 + right], lower[x * 2 + right]));
        }
    }

    // All four channels at once. One mean is rounded down and the next one up: small copies stay as bright as the picture.
    static uint Below(uint a, uint b) => (a & b) + (((a ^ b) >> 1) & 0x7f7f7f7f);
    static uint Above(uint a, uint b) => (a | b) - (((a ^ b) >> 1) & 0x7f7f7f7f);
}

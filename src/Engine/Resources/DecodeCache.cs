namespace GlassTide.Engine;

/// <summary>
/// Keeps decoded pictures and models in memory, found by the bytes of their files. For tests, which start the game thousands of
/// times and would spend most of their time decoding the same files again.
/// </summary>
public static class DecodeCache
{
    /// <summary>A cache that has grown to this size starts again empty.</summary>
    const long MostBytes = 400 << 20;

    static readonly Dictionary<byte[], object> Decoded = new(new SameBytes());
    static long heldBytes;

    public static bool IsOn { get; set; }

    /// <summary>What <paramref name="decode"/> makes of the file. Everybody gets the same object: nobody may change it. Any thread may call it.</summary>
    /// <param name="size">About how many bytes the decoded object takes.</param>
    internal static T? Get<T>(byte[] file, Func<byte[], T?> decode, Func<T, long> size) where T : class
    {
        lock (Decoded)
            if (Decoded.GetValueOrDefault(file) is T known)
                return known;
        if (decode(file) is not { } made)
            return null;
        lock (Decoded)
        {
            if (heldBytes > MostBytes)
            {
                Decoded.Clear();
                heldBytes = 0;
            }
            Decoded[file] = made;
            heldBytes += file.Length + size(made);
        }
        return made;
    }

    sealed class SameBytes : IEqualityComparer<byte[]>
    {
        public bool Equals(byte[]? a, byte[]? b) => a.AsSpan().SequenceEqual(b);

        /// <summary>Files of the same length are rare, and comparing them is cheaper than hashing all.</summary>
        public int GetHashCode(byte[] bytes) => bytes.Length;
    }
}

using SkiaSharp;

namespace GlassTide.Engine;

/// <summary>A decoded picture: premultiplied RGBA, rows from the top, followed by its <see cref="Mipmaps"/>.</summary>
public sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    static Pixels() => World.ResetsStaticsOf(typeof(Pixels));

    /// <summary>Pictures get their size and memory, but no content. For long tests that look at none: decoding would be most of their time.</summary>
    public static bool SkipsContent { get; set; }

    /// <summary>Reads PNG, JPEG or WebP; null if it is none. Any thread may call it.</summary>
    public static Pixels? Decode(ReadOnlySpan<byte> file) =>
        DecodeCache.IsOn ? DecodeCache.Get(file.ToArray(), bytes => DecodeNow(bytes), pixels => pixels.Bytes.Length) : DecodeNow(file);

    public Texture ToTexture(string name) => new(name, Width, Height, Bytes, mipmaps: true);

    static Pixels? DecodeNow(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] bytes = GC.AllocateUninitializedArray<byte>(Mipmaps.Size(info.Width, info.Height));
        if (SkipsContent)
            return new Pixels(info.Width, info.Height, bytes);
        SKCodecResult result;
        unsafe
        {
            fixed (byte* target = bytes)
                result = codec.GetPixels(info, (nint)target);
        }
        if (result != SKCodecResult.Success)
            return null;
        Mipmaps.Fill(info.Width, info.Height, bytes);
        return new Pixels(info.Width, info.Height, bytes);
    }
}

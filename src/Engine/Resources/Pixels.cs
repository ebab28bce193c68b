using SkiaSharp;

namespace GlassTide.Engine;

/// <summary>A decoded picture: premultiplied RGBA, rows from the top.</summary>
public sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    /// <summary>Reads PNG, JPEG or WebP; null if it is none. Any thread may call it.</summary>
    public static Pixels? Decode(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] bytes = new byte[info.BytesSize];
        SKCodecResult result;
        unsafe
        {
            fixed (byte* target = bytes)
                result = codec.GetPixels(info, (nint)target);
        }
        return result == SKCodecResult.Success ? new Pixels(info.Width, info.Height, bytes) : null;
    }

    public Texture ToTexture(string name, bool mipmaps = false) => new(name, Width, Height, Bytes, mipmaps: mipmaps);
}

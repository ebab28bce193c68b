/*
 * Follows pictures from drawn files through AtlasPacker and Atlas.Load to the sprites that
 * Sprites.Find returns. WatchedGpu takes the place of the graphics card and keeps the uploaded
 * bytes, so single pixels can be compared. Texture.Gpu and the sprite list are static, which is
 * why a test restores the first and checks that closing the atlas empties the second.
 */
using GlassTide.Builder;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Tests;

public sealed class AtlasTests : HeadlessTest
{
    [Fact]
    public void Drawn_pictures_become_sprites_with_their_frame()
    {
        AtlasSprite.Save(Home, "ui", "pane", Picture.Draw(60, 40, g => g.Clear(SKColors.Red)), margin: 10, border: (4, 5, 6, 7));
        Picture.Save(Path.Combine(Home, "sprites/ui/plain.png"), 1000, 30, g => g.Clear(SKColors.Blue.WithAlpha(128)));
        Picture.Save(Path.Combine(Home, "sprites/ui/tall.png"), 20, 80, _ => { });
        string file = Path.Combine(Home, "ui.atlas");
        // A page of 200 rows cannot take tall's 160 above plain's 60, which forces a second page.
        AtlasPacker.Pack(Directory.EnumerateFiles(Path.Combine(Home, "sprites/ui"), "*.png"), file, pageHeight: 200);

        var gpu = new WatchedGpu();
        var before = Texture.Gpu;
        Texture.Gpu = gpu;
        try
        {
            var atlas = Atlas.Load(file);
            var pane = Sprites.Find("pane")!;
            // The margin is cut off on both sides: 60 - 2 * 10 = 40 wide and 40 - 2 * 10 = 20
            // high.
            Assert.Equal((40, 20, 10), (pane.Width, pane.Height, pane.Margin));
            Assert.Equal(new(4, 5, 6, 7), pane.Border);
            Assert.Equal(new SKColor(255, 0, 0), gpu.Pixel(pane, 0, 0));
            Assert.Equal(new SKColor(255, 0, 0), gpu.Pixel(pane, -AtlasPacker.Gap, 80)); // its edge goes on
            // Pictures are stored at twice their size, so plain with 1000 x 30 ends at pixel
            // (1999, 59).
            Assert.Equal(new SKColor(0, 0, 128, 128), gpu.Pixel(Sprites.Find("plain")!, 1999, 59)); // premultiplied
            Assert.Equal(1000, Sprites.Find("plain")!.Width);
            Assert.Equal(2, gpu.Pictures.Count);
            atlas.Close();
            Assert.Empty(Sprites.Names);
            Assert.Empty(gpu.Pictures);
        }
        finally
        {
            Texture.Gpu = before;
        }
    }

    [Fact]
    public void A_missing_sprite_is_none_and_told_once_with_a_remedy()
    {
        Sprites.Add(new SpritePicture("button_gold", new Texture("t", 1, 1, [0, 0, 0, 0]), default, 1, 1, default));
        // Asked for twice, since the warning may come only once per name.
        for (int i = 0; i < 2; i++)
            Assert.Null(Sprites.Find("buton_gold"));
        // An empty name means no sprite by intent and gets no warning.
        Assert.Null(Sprites.Find(""));
        ExpectLog("There is no sprite \"buton_gold\"; did you mean \"button_gold\"?");
    }

    [Fact]
    public void A_picture_too_large_names_itself()
    {
        Picture.Save(Path.Combine(Home, "wide.png"), 1500, 10, _ => { });
        var fault = Assert.Throws<ContentException>(() => AtlasPacker.Pack([Path.Combine(Home, "wide.png")], Path.Combine(Home, "a")));
        // The message counts stored pixels, twice the 1500 x 10 that were drawn.
        Assert.Contains("wide.png has 3000 x 20 pixels", fault.Message);
    }

    sealed class WatchedGpu : NoGpu
    {
        public readonly Dictionary<int, (int Width, byte[] Bytes)> Pictures = [];

        /// <summary>
        /// Turns the sprite's fractions back into pixels of its page. The offsets x and y start at
        /// the sprite's corner and may be negative, to read the gap around it.
        /// </summary>
        public SKColor Pixel(SpritePicture sprite, int x, int y)
        {
            var (width, bytes) = Pictures[sprite.Texture.Id];
            int left = (int)MathF.Round(sprite.Uv.X * width), top = (int)MathF.Round(sprite.Uv.Y * sprite.Texture.Height);
            int at = ((top + y) * width + left + x) * 4;
            return new SKColor(bytes[at], bytes[at + 1], bytes[at + 2], bytes[at + 3]);
        }

        public override int CreateTexture(int width, int height, TextureFormat format, ReadOnlySpan<byte> pixels, bool mipmaps)
        {
            // Numbers start at 1 and follow the count, so textures have to be created before the
            // first one is freed.
            Pictures[Pictures.Count + 1] = (width, pixels.ToArray());
            return Pictures.Count;
        }

        public override void FreeTexture(int texture) => Pictures.Remove(texture);
    }
}

/*
 * Checks how a page loads pictures, shows them and hangs them in banners. A loaded texture is kept
 * in Talk.dicPics and a shown widget in Talk.dicUIPics, both under the page's pid, and a texture
 * lives as long as either side holds it. Load asserts success and returns the texture, so a test
 * can watch when it is freed.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class PictureCommandTests : TalkKitTest
{
    TextureWidget Picture(string pid) => Talk.dicUIPics[pid].Get<TextureWidget>()!;

    Texture Load(string pid, string name = "ps_nagi01_m")
    {
        Assert.True(Do($"{{ command: 'loadPictureAsset', name: '{name}', pid: '{pid}' }}"));
        return Talk.dicPics[pid]!;
    }

    [Fact]
    public void Later_pictures_lie_on_top_and_a_shown_one_is_only_moved()
    {
        Load("a");
        Load("b", "ps_toma01_m");
        Ask("{ command: 'dispPicture', pid: 'a', x: 10, y: 20 }");
        Ask("{ command: 'dispPicture', pid: 'b' }");
        // Values left out keep what they were: y stays 20 and the height 400, while 99.9 is cut to
        // 99. Depth 0 shows that the picture was not put on top again.
        Ask("{ command: 'dispPicture', pid: 'a', x: 30, w: 99.9 }");
        Assert.Equal((0, 1), (Picture("a").Depth, Picture("b").Depth));
        Assert.Equal((new Vector3(30, 20, 0), 99, 400), (Picture("a").Owner.LocalPosition, Picture("a").Width, Picture("a").Height));
        Assert.False(Do("{ command: 'dispPicture', pid: 'c' }"));
        Assert.True(Do("{ command: 'dispPicture' }"));
    }

    [Theory]
    [InlineData("unloadPicture", "undispPicture")]
    [InlineData("undispPicture", "unloadPicture")]
    public void A_picture_is_freed_when_it_is_neither_loaded_nor_shown(string first, string second)
    {
        var texture = Load("a");
        Ask("{ command: 'dispPicture', pid: 'a' }");
        Ask($"{{ command: '{first}', pid: 'a' }}");
        // After undispPicture this shows the picture again, so it is both loaded and shown once
        // more. That is why the first command is repeated below before the texture can be freed.
        Assert.True(!texture.IsFreed && Do("{ command: 'dispPicture', pid: 'a' }"));
        Ask($"{{ command: '{second}', pid: 'a' }}");
        Ask($"{{ command: '{first}', pid: 'a' }}");
        Assert.True(texture.IsFreed && !Do("{ command: 'dispPicture', pid: 'a' }"));
    }

    [Fact]
    public void The_web_host_stands_for_the_games_files_and_for_no_others()
    {
        const string Face = "bundles/CharaFace_nagi/CharaFace_nagi.png";
        Ask($"{{ command: 'loadPicture', pid: 'face', url: '{NetworkConfig.WebHost}/{Face}' }}");
        Assert.Equal(192, Talk.dicPics["face"]!.Width);
        Ask($"{{ command: 'loadPicture', pid: 'same', url: '{Face}' }}");
        Assert.Equal(192, Talk.dicPics["same"]!.Width);

        string outside = Path.Combine(Home, "outside.png");
        Folders.Move(Path.Combine(Home, "game"));
        // A copy of a real picture, so that it can be turned down only for where it lies.
        File.Copy(NetworkConfig.LocalSAPath + Face, outside);
        foreach (string name in (string[])[Path.GetRelativePath(Folders.Program, outside), "style.xml", "nothing.png"])
        {
            foreach (string host in (string[])[NetworkConfig.WebHost + "/", ""])
            {
                // The command is answered with true even when no picture is found; the log tells
                // of it, and no entry is made under the pid.
                Assert.True(Do($"{{ command: 'loadPicture', pid: 'x', url: '{host}{name}' }}"));
                ExpectLog("there is no picture");
            }
        }
        Assert.Equal(["face", "same"], Talk.dicPics.Keys);
    }

    [Fact]
    public void A_picture_lies_on_top_in_its_banner_and_comes_again_in_a_rebuilt_one()
    {
        const string Command = "{ command: 'bannerDispPicture', pid: 'a', bannername: 'top' }";
        Load("a");
        Assert.False(Do(Command));
        var banner = Talk.dicBanners["top"] = new SceneObject("banner");
        // The picture is hung on the topmost ancestor, not on the banner, one above the sprite's
        // depth of 6. The rebuilt banner has no parent and no sprite, hence depth 1 on the banner
        // itself.
        var root = new SceneObject("root", new SceneObject("frame", banner));
        root.Add<Sprite>().Depth = 6;
        Assert.True(Do(Command));
        Assert.Equal((root, 7), (Picture("a").Owner.Parent, Picture("a").Depth));

        banner.DestroyNow();
        banner = Talk.dicBanners["top"] = new SceneObject("banner");
        Assert.True(Do(Command));
        Assert.Equal((banner, 1), (Picture("a").Owner.Parent, Picture("a").Depth));
    }
}

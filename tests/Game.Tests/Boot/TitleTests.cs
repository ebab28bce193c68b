using GlassTide.Gallery;

namespace GlassTide.Tests;

public class TitleTests : HeadlessTest
{
    [Fact]
    public void A_touch_anywhere_rings_and_tells_the_edition_until_it_is_closed()
    {
        Rooms.Open("Title");
        Player.Step(2);
        Player.Tap("Start");
        Player.Wait(0.5);
        Assert.Equal($"バージョン {Device.Version}", SceneObject.Find("Version")!.Get<Label>()!.Text);
        Player.Tap("close");
        Player.StepUntil(() => SceneObject.Find("About") == null, 1);
        Player.Tap("Start");
        Assert.True(SceneObject.Find("About"));
    }
}

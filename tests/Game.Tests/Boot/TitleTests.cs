using GlassTide.Gallery;

namespace GlassTide.Tests;

public class TitleTests : HeadlessTest
{
    [Fact]
    public void A_touch_anywhere_tells_the_edition_until_it_is_closed_or_escaped()
    {
        Rooms.Open("Title");
        Player.Step(2);
        foreach (var close in (Action[])[() => Player.Tap("Button1"), () => Player.Press(Key.Escape)])
        {
            Player.Tap("Start");
            Player.Wait(0.7);
            Assert.Contains($"バージョン {Device.Version}", SceneObject.Find("Message")!.Get<Label>()!.Text);
            close();
            Player.Wait(0.5);
            Assert.False(MsgDlg.IsBgOpening());
        }
    }
}

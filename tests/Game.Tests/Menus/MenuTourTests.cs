/*
 * Plays the gallery's "menus" walkthrough without a picture saver, waits for home, and then checks
 * what it left behind in the snapshot, the voice switch, the counts and the server's lists of
 * presents and friend requests.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

public class MenuTourTests : HomeTest
{
    [Fact]
    public void The_tour_through_the_menus_leaves_its_traces_and_ends_at_home()
    {
        new Steps(Player, savePicture: null, "unused.png").Follow("menus");
        AwaitHome();
        Assert.Equal("瀬名あかり", AccountSnapshot.ReadPlayer()!.GetText("nickname"));
        Assert.Equal(0, VOXEMan.voiceSwitch);
        Assert.Equal((395, 0), (ParamWatcher.GetJewelCount(), ParamWatcher.GetItemCount("flt_medal")));
        Assert.Equal("jewel", Assert.Single(Ask(Service.giftboxlist())["presents"]!.Items).GetText("reward_name"));
        Assert.Single(Ask(Service.friendrequestsendlist())["friends"]!.Items);
    }
}

/*
 * Runs the start with the real hub behind it, which withRealHub asks for, until the home screen
 * stands. The tests cover a new player, a damaged save and a restart from home.
 */
namespace GlassTide.Tests;

/// <summary>From the first frame through the real hub to the home screen.</summary>
public class WayHomeTests : BootTest
{
    [Fact]
    public void A_new_player_gets_home_and_so_does_one_whose_save_is_damaged()
    {
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        ReachHome();
        Assert.True(Clock.RealNow < 20, $"{Clock.RealNow} s");
        Player.Wait(.5);
        Assert.False(downloading_root.s_inst || ADVCmds.castDic.ContainsKey("loadChar"));
        World.Quit();

        string save = Path.Combine(Home, "savedata.data");
        // Cuts the JSON off inside a string, so it cannot be parsed. The game must read the
        // backup, keep the broken file as .bad and still have its personas.
        File.WriteAllText(save, "{\"edit_start\": {\"cha");
        LaunchToTitle(withRealHub: true);
        Assert.Equal("ID:100000001", Boot.m_titleUID.Text);
        double touched = Clock.RealNow;
        Touch();
        ReachHome();
        Assert.True(Clock.RealNow - touched < 3, $"{Clock.RealNow - touched} s");
        ExpectLog("is damaged");
        ExpectLog("is read from its backup");
        Assert.True(File.Exists(save + ".bad"));
        Assert.NotEmpty(LocalSave.Read()["edit_start"]!["personas"]!.Items);
    }

    [Fact]
    public void A_full_restart_from_home_leads_through_the_title_and_home_again()
    {
        Install();
        LaunchToTitle(withRealHub: true);
        Touch();
        ReachHome();
        // The restart is posted to the inbox rather than called, and the steps after it give it
        // frames to run in before the title is awaited.
        Inbox.Post(SceneLoader.GoHomeWithLogin);
        Player.Step(4);
        Reach(BootLoader2.Phase.Title);
        Touch();
        ReachHome();
    }
}

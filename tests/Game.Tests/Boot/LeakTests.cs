namespace GlassTide.Tests;

/// <summary>
/// Who goes round in circles leaves nothing behind. What grows in every round is a leak; the model pool may still take in somebody.
/// ROUNDS=100 goes on for longer.
/// </summary>
public class LeakTests : BootTest
{
    const long Megabyte = 1 << 20;

    static readonly int Rounds = int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? "3");

    [Fact]
    public void Leaving_home_and_coming_back_piles_nothing_up() => AssertNothingGrows(() =>
    {
        Player.Tap("button_gacha");
        TapWhenShown("000010_Special", "shortcut_tab");
        TapWhenShown("003", "003");
        Player.StepUntil(static () => Scenes.Active.Name == "Mission_Top3");
        Player.TapWhenReady("button_back");
        ReachHome();
        Player.Tap("button_news");
    });

    [Fact]
    public void A_full_restart_piles_nothing_up() => AssertNothingGrows(() =>
    {
        Inbox.Post(SceneLoader.GoHomeWithLogin);
        Player.Step(4);
        Reach(BootLoader2.Phase.Title);
        Touch();
    });

    /// <param name="round">From home to the news.</param>
    void AssertNothingGrows(Action round)
    {
        DecodeCache.IsOn = false; // how much it holds depends on the tests before
        LaunchToTitle(withRealHub: true);
        PassFirstStart();
        CloseNews();
        After(0); // counting wakes classes up that nobody has used yet
        var (before, after) = (After(1), After(Rounds));
        Assert.Equal("", string.Join("\n", after.GrownSince(before, by: Rounds)));
        Assert.InRange(after.Bytes, 0, before.Bytes + 4 * Megabyte);

        Census After(int rounds)
        {
            for (int i = 0; i < rounds; i++)
            {
                round();
                CloseNews();
            }
            return new Census(typeof(Beginning).Assembly);
        }
    }

    void CloseNews()
    {
        TapWhenShown("Webbase", "button_back");
        ReachHome();
    }

    void TapWhenShown(string screen, string button)
    {
        Player.WaitFor(screen, 20);
        Player.Wait(1);
        Player.Tap(button);
    }
}

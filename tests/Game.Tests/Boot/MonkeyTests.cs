/*
 * Lets a Monkey play at random and then has a calm player find the way home, three times per seed.
 * The monkey's frames pass through UnluckyFrame, which adds failures and restarts, and the calm
 * player's go straight to Frame; both thus meet the same checks after every step. All chance is
 * drawn from the one dice field, so the order of the draws is part of what a seed means. A fault
 * is thrown again with the frame number and the monkey's diary.
 */
namespace GlassTide.Tests;

/// <summary>Whatever a <see cref="Monkey"/> has done, nothing is there twice, and a calm player finds home in order. MONKEYS=1-500 tries more seeds.</summary>
public class MonkeyTests : BootTest
{
    const string Quit = "終了しますか";

    /// <summary>What a calm player taps on his way home, by preference.</summary>
    static readonly string[] Homeward = ["Button1", "Anywhere", "stay", "agree", "understood", "close", "ok", "button_back", "Start"];

    Random dice = null!;
    bool wasAskedToQuit;

    /// <summary>
    /// Both ends count: "1-500" gives 500 - 1 + 1 = 500 seeds. Without the variable, or with
    /// anything but two parts around a hyphen, seeds 1, 2 and 3 are used.
    /// </summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("MONKEYS")?.Split('-') is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1)]
        : [1, 2, 3];

    [Theory, MemberData(nameof(Seeds))]
    public void After_any_rage_the_way_home_is_open(int seed)
    {
        dice = new Random(seed);
        var monkey = new Monkey(seed, UnluckyFrame) { Spares = static thing => thing.Name == "Button2" && Message.Contains(Quit) };
        try
        {
            for (int rage = 0; rage < 3; rage++)
            {
                // The first round and a round after the program has ended need a launch. Otherwise
                // one in six starts anew, in the middle of whatever was going on.
                if (rage == 0 || World.HasQuit || dice.Next(6) == 0)
                    LaunchOnASlowMachine();
                monkey.Rage(dice.Next(2, 25));
                CalmDown();
            }
        }
        catch (Exception fault)
        {
            throw new PlayFault($"Frame {Clock.Frame}: {fault.Message}\n{monkey.Diary}");
        }
    }

    void LaunchOnASlowMachine()
    {
        Launch(withRealHub: true);
        Chance.Seed(dice.Next());
        // About one background job in eight is late, by 0 to 39; the others are on time.
        Background.Lateness = () => dice.Next(8) == 0 ? dice.Next(40) : 0;
        wasAskedToQuit = false;
    }

    /// <summary>Now and then an operation fails, or the game has to begin anew.</summary>
    void UnluckyFrame(double seconds)
    {
        // The die is thrown before the instance is looked at, so the sequence of draws does not
        // depend on whether it exists.
        if (dice.Next(12) == 0 && EndPoints.s_inst)
            EndPoints.s_inst.Refuse();
        if (dice.Next(2000) == 0)
            Inbox.Post(SceneLoader.GoHomeWithLogin);
        Frame(seconds);
    }

    void Frame(double seconds)
    {
        // The handler is set before the step, in which the click is dealt with. It reads the
        // message again when clicked, since the same button may by then belong to another
        // question.
        if (Message.Contains(Quit))
            SceneObject.Find("Button2")!.Get<Button>()!.Clicking = () => wasAskedToQuit = Message.Contains(Quit);
        World.Step(seconds);
        Assert.False(Complaints.Any(), "The log complains");
        Assert.True(!World.HasQuit || wasAskedToQuit, "The program ends unasked");
        // Drawing and searching the whole scene is done in every fourth frame only; the log and
        // the exit are checked in each.
        if (Clock.Frame % 4 != 0)
            return;
        Renderer.Draw();
        var all = SceneObject.All<Component>();
        foreach (var kind in (Type[])[typeof(SceneLoader), typeof(Webbase), typeof(MyPageV2), typeof(MyPageV2Kicker)])
            Assert.True(all.Count(kind.IsInstanceOfType) <= 1, $"There are two of {kind.Name}");
        string[] windows = [.. Windows(all)];
        Assert.True(windows.Length <= 1, $"Open at once: {string.Join(", ", windows)}");
        Assert.True(VOXEMan.Music.Count() <= 1, $"Playing at once: {string.Join(", ", VOXEMan.Music)}");
    }

    /// <summary>
    /// Yields one name per open window of whatever kind, so the caller can demand at most one and
    /// name those that clash.
    /// </summary>
    static IEnumerable<string> Windows(List<Component> all)
    {
        if (MsgDlg.IsOpening())
            yield return Message;
        if (ShortCutCtrl.IsMenuDispOn())
            yield return "the shortcut menu";
        if (SceneObject.Find("player_level"))
            yield return "the player's level";
        if (InfoWebView.IsAsking())
            yield return "the question before a link";
        foreach (var window in all.OfType<TitleWindow>())
            yield return window.Owner.Name;
    }

    void CalmDown()
    {
        var player = new Player(() => Frame(1 / 60.0));
        // Each try lets 50 frames pass, about 0.8 seconds, before it looks. Sixty tries give the
        // player some 50 seconds plus the time of his taps.
        for (int tries = 0; tries < 60; tries++)
        {
            for (int i = 0; i < 50 && !World.HasQuit; i++)
                player.Step();
            if (World.HasQuit)
                return;
            var things = Player.Touchable();
            // Home counts as reached when the news button can be touched, exactly one MyPageV2
            // exists and is idle, and no dialog is open.
            if (things.Exists(thing => thing.Name == "button_news") && SceneObject.All<MyPageV2>() is [{ IsIdle: true }] && !MsgDlg.IsBgOpening())
            {
                player.StepUntil(static () => VOXEMan.Music.Any(), 3, "that there is music");
                AssertHomeInOrder();
                return;
            }
            // The shortcut menu is closed by key. Otherwise the earliest name in Homeward that can
            // be touched is tapped, so an answer to a window comes before "button_back" and
            // "Start".
            if (ShortCutCtrl.IsMenuDispOn())
                player.Press(Key.Escape);
            else if (Homeward.Select(name => things.Find(thing => thing.Name == name)).FirstOrDefault(thing => thing) is { } next)
                player.Tap(next);
        }
        // The condition is never met and the time is zero, so this call only raises the player's
        // usual fault for a goal that was missed.
        player.StepUntil(static () => false, 0, "that home is reached");
    }

    /// <summary>
    /// A home that looks right may still carry remains of the rage, so this asks for each thing
    /// that could be left switched on, paused or locked.
    /// </summary>
    static void AssertHomeInOrder()
    {
        var loader = SceneLoader.s_inst!;
        Assert.False(loader.IsLoadingGUIOn() || loader.IsConnectingIconOn() || loader.IsLoadingIconOn(), "Something still loads");
        Assert.False(loader.sprWipe!.IsRunning, "The wipe stays");
        Assert.False(Sounds.Paused, "The sounds stay paused");
        Assert.Equal(["sounds/bgm/mypage"], VOXEMan.Music);
        Assert.True(ShortCutCtrl.MayOpen(), "The shortcut menu does not open");
        Assert.Equal(ShortCutCtrl.Location.MyPage, ShortCutCtrl.location);
    }
}

using System.Numerics;
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>The whole game in a <see cref="Tests.Monkey"/>'s hands: what must hold in every frame, and the way home from anywhere.</summary>
public abstract class MonkeyTest : BootTest
{
    const string Quit = "終了しますか";

    /// <summary>Game seconds in which home must be reached; enough to sit through a battle.</summary>
    const double LongestWayHome = 600;

    /// <summary>Seconds by which background work may be late.</summary>
    const double LongestDelay = .67;

    const int FramesBetweenChecks = 8;

    static readonly Type[] Singletons = [typeof(SceneLoader), typeof(Webbase), typeof(MyPageV2), typeof(MyPageV2Kicker), typeof(BattleCtrl2)];

    /// <summary>What a calm player taps on the way home, by preference.</summary>
    static readonly string[] Homeward = ["Button1", "Anywhere", "stay", "agree", "understood", "skip", "close", "ok", "next", "button_back", "Start"];

    readonly IGpu oldGpu = Texture.Gpu;
    bool wasAskedToQuit, isUnlucky;

    protected MonkeyTest() => Texture.Gpu = new LoadingGpu();

    protected Random Dice { get; private set; } = null!;
    protected Monkey Monkey { get; private set; } = null!;

    /// <summary>Game seconds over all launches.</summary>
    protected double Played { get; private set; }

    protected long Frames { get; private set; }
    protected HashSet<string> Reached { get; } = [];

    /// <summary>The scenes that were loaded since it was last cleared.</summary>
    protected HashSet<string> Lately { get; } = [];

    static IEnumerable<string> Music => VOXEMan.Music.Where(name => name.StartsWith("sounds/bgm/", StringComparison.Ordinal));

    static bool IsHomeIdle => SceneObject.All<MyPageV2>() is [{ IsIdle: true }] && !MsgDlg.IsBgOpening();

    static bool IsFighting => BattleCtrl2.s_inst && BattleCtrl2.s_inst.m_procPhase == BattleCtrl2.ProcPhase.Battle;

    static bool IsCovered => Pointer.Topmost(new Vector2(Screen.Width, Screen.Height) / 2);

    public override void Dispose()
    {
        base.Dispose();
        Texture.Gpu = oldGpu;
    }

    protected void Release(int seed)
    {
        // The real program keeps no decoded pictures, and blank ones must not be kept for other tests.
        DecodeCache.IsOn = false;
        Dice = new Random(seed);
        Monkey = new Monkey(seed, Frame)
        {
            Spares = static thing => thing.Name == "Button2" && Message.Contains(Quit),
            Place = Place,
            Topic = Topic,
            IsBusy = static () => SceneLoader.s_inst is var loader && loader && (loader.IsFadeExec() || loader.IsLoadingGUIOn() || loader.IsConnectingIconOn())
                && !MsgDlg.IsOpening(),
            TakesLongPress = static thing => thing.Get<UIDragScrollViewEx>() is { longPressTime: >= 0 },
            Skill = Fight,
        };
    }

    protected void LaunchOnASlowMachine()
    {
        ((NoGpu)Texture.Gpu).ForgetTextureBytes();
        Launch(withRealHub: true);
        Pixels.SkipsContent = true;
        Chance.Seed(Dice.Next());
        Background.Lateness = () => Dice.Next(8) == 0 ? (int)(Dice.NextDouble() * LongestDelay / Monkey.FrameLength) : 0;
        wasAskedToQuit = false;
        isUnlucky = false;
    }

    /// <summary>Meanwhile an operation fails now and then, or the game has to begin anew.</summary>
    protected void Rage(double seconds)
    {
        isUnlucky = true;
        Monkey.Rage(seconds);
        isUnlucky = false;
    }

    /// <summary>Backs out of every screen, tries everything where that does not help, and finds home in order. The program may end instead.</summary>
    protected void GoHome()
    {
        const int TriesOfTheUsualWay = 3;
        var memory = new Curiosity(Dice);
        var visits = new Dictionary<string, int>();
        for (double end = Played + LongestWayHome; !World.HasQuit;)
        {
            if (Played > end)
                Player.StepUntil(static () => false, 0, "that home is reached");
            if (Fight())
                continue;
            var things = Monkey.LookAround();
            if (things.Exists(thing => thing.Name == "button_news") && IsHomeIdle && !ShortCutCtrl.IsMenuDispOn())
            {
                AssertHomeInOrder();
                return;
            }
            string view = Place() + string.Concat(things.Select(thing => thing.Name));
            int visit = visits[view] = visits.GetValueOrDefault(view) + 1;
            var usual = Homeward.Select(name => things.Find(thing => thing.Name == name)).FirstOrDefault(thing => thing);
            if (visit > TriesOfTheUsualWay && Dice.Next(2) == 0)
                Monkey.TrySomething(memory);
            else if (usual && visit % 2 == 1 && !ShortCutCtrl.IsMenuDispOn())
                Monkey.Tap(Player.PlaceOf(usual));
            else if (SceneObject.All<MyPageV2>().Count == 0 || visit > 1)
                Monkey.Escape();
        }
    }

    protected string Describe(Exception fault) =>
        $"Frame {Clock.Frame}: {fault.Message}\n{(fault is PlayFault ? "" : fault.StackTrace)}\n{BattlePlayer.FieldState()}{Monkey.Diary}";

    protected static string Place()
    {
        string scene = Scenes.Loaded.FirstOrDefault(scene => scene.Name is not (BattleLoader2.AdditionBuiltinScene or ""))?.Name ?? "";
        string mode = scene switch
        {
            Mission_SupportSelect2.Scene => $"{Mission_SupportSelect2.s_ListMode}",
            Mission_Top2.Scene => $"{Mission_Top2.s_ListMode}",
            Character_Top.Scene => $"{Character_Top.s_CharacterTopMode}",
            Ranking.Scene => $"{Ranking.s_RankingMode}",
            CommuSelCtrl3.Scene => $"{CommuSelCtrl3.mode}",
            _ => "",
        };
        return $"{scene} {mode} {Topic()}";
    }

    static string Topic() => string.Concat(Message.Where(char.IsLetter).TakeLast(12));

    /// <summary>Clicks or flicks a fighter who is ready. Now and then it leaves the move to curiosity, which finds the buttons of the HUD.</summary>
    protected bool Fight()
    {
        if (!IsFighting || IsCovered || Dice.Next(300) == 0)
            return false;
        if (BattlePlayer.Ready().FirstOrDefault() is not { } unit)
            Monkey.Wait(.3);
        else if (Dice.Next(6) == 0)
            Monkey.Flick(BattlePlayer.PlaceOf(unit), new Vector2(-120, 40));
        else
            Monkey.Tap(BattlePlayer.PlaceOf(unit));
        Monkey.Wait(.01);
        return true;
    }

    void Frame(double seconds)
    {
        if (isUnlucky && Dice.Next(12) == 0 && EndPoints.s_inst)
            EndPoints.s_inst.Refuse();
        if (isUnlucky && Dice.Next(2000) == 0)
            Inbox.Post(SceneLoader.GoHomeWithLogin);
        if (Message.Contains(Quit))
            SceneObject.Find("Button2")!.Get<Button>()!.Clicking = () => wasAskedToQuit = Message.Contains(Quit);
        World.Step(seconds);
        Played += Math.Min(seconds, Clock.LongestFrame);
        Frames++;
        Lately.UnionWith(Scenes.Loaded.Select(scene => scene.Name));
        Reached.UnionWith(Lately);
        if (Complaints.Any())
            throw new PlayFault($"The log complains: {string.Join("\n", Complaints)}");
        Assert.True(!World.HasQuit || wasAskedToQuit, "The program ends unasked");
        if (Clock.Frame % FramesBetweenChecks == 0)
            AssertNothingIsThereTwice();
    }

    static void AssertNothingIsThereTwice()
    {
        Renderer.Draw();
        var all = SceneObject.All<Component>();
        var kinds = all.Select(component => component.GetType()).Where(kind => Singletons.Contains(kind) || kind.IsSubclassOf(typeof(MenuScreen)));
        Assert.Distinct(kinds.Select(kind => kind.Name));
        string[] windows = [.. Windows(all)];
        Assert.True(windows.Length <= 1, $"Open at once: {string.Join(", ", windows)}");
        Assert.True(Music.Count() <= 1, $"Playing at once: {string.Join(", ", Music)}");
    }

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

    void AssertHomeInOrder()
    {
        bool wantsMusic = VOXEMan.bgmSwitch != VOXEMan.soundSwitchOff;
        new Player(() => Frame(1 / 60.0)).StepUntil(() => Music.Any() == wantsMusic, 3, "that music plays unless it is switched off");
        var loader = SceneLoader.s_inst!;
        Assert.False(loader.IsLoadingGUIOn() || loader.IsConnectingIconOn() || loader.IsLoadingIconOn(), "Something still loads");
        Assert.False(loader.sprWipe!.IsRunning, "The wipe stays");
        Assert.False(Sounds.Paused, "The sounds stay paused");
        Assert.Equal(wantsMusic ? ["sounds/bgm/mypage"] : [], Music);
        Assert.Equal(1, Clock.Scale);
        Assert.True(ShortCutCtrl.MayOpen(), "The shortcut menu does not open");
        Assert.Equal(ShortCutCtrl.Location.MyPage, ShortCutCtrl.location);
    }

    /// <summary>Takes the pictures that are drawn, as a window does: they are most of the memory of a long game.</summary>
    sealed class LoadingGpu : NoGpu
    {
        public override void Draw(DrawList list)
        {
            for (int i = 0; i < list.Quads.Runs.Count; i++)
                _ = list.Quads.Runs[i].Texture?.Id;
        }
    }
}

using GlassTide.Server;
using static GlassTide.BootLoader2;

namespace GlassTide.Tests;

/// <summary>The program from its first frame, played with real touches. The hub is an empty scene: the start is over when that is there.</summary>
public abstract class BootTest : HeadlessTest
{
    const string Hub = "MyPageV2Kicker";

    protected static BootLoader2 Boot => SceneObject.All<BootLoader2>().Single();

    /// <summary>What the message window says.</summary>
    protected static string Message => MsgDlg.IsOpening() ? SceneObject.Find("Message")!.Get<Label>()!.Text : "";

    public override void Dispose()
    {
        Sounds.Output = null;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A new process with the same folder. Without a <see cref="World.Quit"/> before it, the old one was killed.</summary>
    protected void Launch(bool withRealHub = false)
    {
        World.Reset();
        Folders.Move(Home);
        Device.FreeSpace = static _ => 50L << 30;
        Device.Browser = static _ => true;
        Clock.UtcNow = new DateTime(2026, 4, 1, 0, 0, 0, DateTimeKind.Utc);
        Beginning.Prepare();
        GameServer.Install();
        if (!withRealHub)
            SceneFiles.Offer($"scenes/{Hub}.xml", "<scene/>");
        Start(Scenes.First);
    }

    protected void LaunchToTitle(bool withRealHub = false)
    {
        Launch(withRealHub);
        Reach(Phase.Title);
        Player.Wait(.3);
    }

    protected void Reach(Phase phase) => Player.StepUntil(() => Boot.ph == phase, 10, $"the phase {phase}");

    protected void ReachHub() => Player.StepUntil(() => Scenes.Active.Name == Hub, 20, "the hub");

    protected void ReachHome() => Player.StepUntil(static () => SceneObject.All<MyPageV2>().Any(home => home.IsIdle), 20, "that home is ready");

    protected void Touch() => Player.TapAt(new(568, 120));

    /// <summary>Waits for the message that says so, and presses its button of that number, from 1.</summary>
    protected void Answer(string says, int button)
    {
        Player.StepUntil(() => Message.Contains(says), 5, $"a message with \"{says}\"");
        Player.Wait(.5);
        Player.Tap($"Button{button}");
    }

    /// <summary>Taps when the windows have stopped moving.</summary>
    protected void Choose(string button)
    {
        Player.Wait(.6);
        Player.Tap(button);
    }

    protected void TouchAndCopy()
    {
        Touch();
        Answer("準備を実行", 1);
    }

    protected void PassFirstStart()
    {
        TouchAndCopy();
        Reach(Phase.TermsAsked);
        Choose("agree");
    }

    /// <summary>A first start that went well, and its end.</summary>
    protected void Install()
    {
        LaunchToTitle();
        PassFirstStart();
        ReachHub();
        World.Quit();
    }
}

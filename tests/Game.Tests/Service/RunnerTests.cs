using System.Collections;

namespace GlassTide.Tests;

public class RunnerTests : HeadlessTest
{
    readonly List<string> heard = [];
    readonly EndPoints service;
    readonly Component screen;

    public RunnerTests() => (service, screen) = (new SceneObject("Service").Add<EndPoints>(), new SceneObject("Screen").Add<Screen>());

    class Screen : Component;

    void Ask(string name, Component? caller = null, Action? answered = null) =>
        (caller ?? screen).StartTask(service.ExCall(Operation(name), (_, _) =>
        {
            heard.Add($"{name} answered");
            answered?.Invoke();
        }, true));

    IEnumerator Operation(string name)
    {
        heard.Add($"{name} begins");
        yield return null;
        yield return null;
        heard.Add($"{name} ends");
    }

    [Fact]
    public void Operations_go_one_after_the_other()
    {
        Ask("a");
        Ask("b");
        Step(8);
        Assert.Equal(["a begins", "a ends", "a answered", "b begins", "b ends", "b answered"], heard);
    }

    [Fact]
    public void What_a_screen_left_behind_blocks_nobody()
    {
        var leaving = new SceneObject("Leaving").Add<Screen>();
        Ask("a", leaving);
        Ask("b", leaving);
        Ask("c");
        Step();
        leaving.Owner.DestroyNow();
        Step(8);
        Assert.Equal(["a begins", "a ends", "c begins", "c ends", "c answered"], heard);
    }

    [Fact]
    public void A_screen_that_stumbles_over_the_answer_blocks_nobody()
    {
        Ask("a", answered: () => throw new InvalidOperationException("stumbled"));
        Ask("b");
        Step(8);
        Assert.Equal("b answered", heard[^1]);
        ExpectLog("stumbled");
    }
}

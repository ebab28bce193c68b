/*
 * Checks that the status bar follows ParamWatcher's player state frame by frame. LogIn puts known
 * numbers into that state, and the tests then change it directly, step, and compare the labels,
 * gauges and colours. The state is shared and static, while the bar is a fresh copy made for each
 * test.
 */
namespace GlassTide.Tests;

public class StatusBarTests : OperationTest
{
    static readonly Colour Green = new(0, 1, 0, 1);

    readonly StatusBar bar;

    public StatusBarTests()
    {
        SceneFiles.Offer("templates/test_status.xml", """<template name="test_status"><use template="screen"><use template="status_bar"/></use></template>""");
        bar = SceneFiles.Template("test_status")!.Copy().GetBelow<StatusBar>()!;
        Step(2);
    }

    static ParamWatcher.PlayerParam2 State => ParamWatcher.player2;

    string Shown =>
        $"{bar.lvLabel!.Text} {bar.bpLabel!.Text}/{bar.bpLabel2!.Text} {bar.cpLabel!.Text}/{bar.cpLabel2!.Text} {bar.epLabel!.Text}/{bar.epLabel2!.Text}";

    (float, float, float) Gauges => (bar.bpBar!.Value, bar.cpBar!.Value, bar.epBar!.Value);

    [Fact]
    public void It_waits_for_the_state_and_then_follows_it()
    {
        // Before there is a state the template's own texts still stand, and the gauges are empty.
        Assert.Equal(("1 999/999 999/999 /", (0f, 0f, 0f)), (Shown, Gauges));
        LogIn("""{"level":7,"bp":120,"max_bp":100,"cp":0,"max_cp":0,"ep":1,"max_ep":4}""");
        // The gauge is held at 1 when 120 BP exceed a maximum of 100, and a maximum of 0 gives 0
        // instead of a division by zero. One of 4 EP gives .25.
        Assert.Equal(("7 120/100 0/0 1/4", (1f, 0f, .25f)), (Shown, Gauges));
        Assert.Equal((Green, Colour.White, false), (bar.bpLabel!.Colour, bar.epLabel!.Colour, bar.BPBtnOpe!.IsActive()));

        // The colour follows the counter, not its maximum.
        (State.max_bp, State.cp, State.max_cp, ParamWatcher.player!["level"]) = (240, 5, 3, 8);
        Step(2);
        // BP stays green although 120 of 240 is no longer above the maximum, because the counter
        // itself has not changed. The gauges do follow the new maximum: 120 of 240 is .5, and 5 of
        // 3 is held at 1.
        Assert.Equal(("8 120/240 5/3 1/4", (.5f, 1f, .25f), Green), (Shown, Gauges, bar.bpLabel.Colour));
        // Makes the bar judge the unchanged counter afresh in the next frame, which turns it white
        // and the button active again.
        bar.Reset();
        Step();
        Assert.Equal((Colour.White, true), (bar.bpLabel.Colour, bar.BPBtnOpe.IsActive()));
        Assert.Throws<PlayFault>(() => Player.Tap("button_bp"));
    }

    [Fact]
    public void The_wait_for_BP_counts_down_to_the_next_point()
    {
        LogIn("""{"level":1,"bp":4,"max_bp":5,"cp":1,"max_cp":3,"ep":1,"max_ep":4}""");
        var wait = bar.Get<StatusDetails>()!.NextBp!;
        (State.bp0, State.bp_time) = (4, Clock.UtcNow.AddSeconds(-177));
        Player.Wait(.5);
        // A point takes 180 seconds. With 177 gone and half a second waited, 2.5 remain and are
        // shown rounded up as 00:03. Three seconds later the fifth point fills the maximum, so the
        // text goes.
        Assert.Equal(("回復 00:03", "4"), (wait.Text, bar.bpLabel!.Text));
        Player.Wait(3);
        Assert.Equal(("", "5"), (wait.Text, bar.bpLabel.Text));
    }

    /// <summary>
    /// Overwrites the state only after the set-up, which would otherwise replace these numbers. The
    /// base value and time of BP are set along with the counter, since the counter is worked out
    /// from them as time passes. The two steps let the bar catch up.
    /// </summary>
    void LogIn(string player)
    {
        Status(Service.masterdata2());
        ParamWatcher.SetUpCor(false);
        var values = Json.Parse(player)!;
        ParamWatcher.player!["level"] = values["level"];
        (State.bp, State.max_bp, State.cp, State.max_cp, State.ep, State.max_ep) = (Of("bp"), Of("max_bp"), Of("cp"), Of("max_cp"), Of("ep"), Of("max_ep"));
        (State.bp0, State.bp_time) = (State.bp, Clock.UtcNow);
        Step(2);

        int Of(string key) => JsonUtil.GetInt(values, key);
    }
}

/*
 * Checks how EndPoints.ExCall lines up operations that screens start as tasks, so that one ends
 * and is answered before the next begins. Ask and Operation write each stage into the shared list
 * heard, and most tests compare that list after stepping enough frames. The others destroy a
 * screen or the service on the way, let an operation or an answer throw, or measure a large queue.
 */
using System.Collections;
using System.Diagnostics;
using Xunit.Abstractions;

namespace GlassTide.Tests;

public class RunnerTests : HeadlessTest
{
    readonly List<string> heard = [];
    readonly EndPoints service;
    readonly Component screen;
    readonly ITestOutputHelper output;

    /// <summary>
    /// The service and the screen sit on separate scene objects, so a test can destroy one and keep
    /// the other.
    /// </summary>
    public RunnerTests(ITestOutputHelper output) =>
        (this.output, service, screen) = (output, new SceneObject("Service").Add<EndPoints>(), new SceneObject("Screen").Add<Screen>());

    class Screen : Component;

    /// <summary>
    /// The call runs as a task of the caller, so it goes when the caller's object is destroyed. The
    /// answer is noted before answered is invoked, so an answer that throws still leaves its trace.
    /// </summary>
    void Ask(string name, Component? caller = null, Action? answered = null) =>
        (caller ?? screen).StartTask(service.ExCall(Operation(name), (_, _) =>
        {
            heard.Add($"{name} answered");
            answered?.Invoke();
        }, true));

    /// <summary>
    /// The body of an iterator runs only when it is first advanced, so "begins" marks the real
    /// start and not the moment of the request. The two yields spread it over frames, so that
    /// others have to wait.
    /// </summary>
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
        // By now a has begun and b is still waiting. The one that has begun runs to its end but is
        // not answered, the waiting one never begins, and c gets its turn.
        leaving.Owner.DestroyNow();
        Step(8);
        Assert.Equal(["a begins", "a ends", "c begins", "c ends", "c answered"], heard);
    }

    [Fact]
    public void An_operation_that_breaks_is_no_success()
    {
        // An exception ends an operation with status 9999, also when it comes from an enumerator
        // nested inside another. The sound operation after them shows that the queue goes on.
        foreach (var operation in new[] { Broken(), Around(Broken()), Operation("a") })
            screen.StartTask(service.ExCall(operation, (status, _) => heard.Add($"{status}"), false));
        Step(8);
        Assert.Equal(["9999", "9999", "a begins", "a ends", "0"], heard);
        ExpectLog("half way");
        ExpectLog("half way");

        static IEnumerator Broken()
        {
            yield return null;
            throw new InvalidOperationException("half way");
        }

        static IEnumerator Around(IEnumerator part)
        {
            yield return part;
            yield return Array.Empty<object>().GetEnumerator();
        }
    }

    [Fact]
    public void A_screen_does_not_go_on_when_the_restart_has_cut_its_operation_off()
    {
        var call = screen.StartTask(service.ExCall(Operation("a"), (_, _) => heard.Add("answered"), false));
        // No frame has been stepped yet, and "a begins" is already in the list. The call must then
        // stay open: if it counted as done, the screen would carry on as if it had been answered.
        service.Owner.DestroyNow();
        Step(8);
        Assert.False(call.IsDone);
        Assert.Equal(["a begins"], heard);
    }

    [Fact]
    public void Ten_thousand_operations_keep_their_order_and_leave_nothing_behind()
    {
        const int Count = 10_000;
        int next = 0;
        // An unmeasured round first, so that whatever grows once and is then reused does not count
        // as memory left behind.
        Crowd();
        // Passing true forces a collection before measuring. On a 64-bit runtime the smallest
        // object takes 24 bytes and a reference 8, hence 32 for each operation, or 960,000 bytes
        // for the three rounds. A negative difference passes, since the heap may shrink.
        long memory = GC.GetTotalMemory(true);
        var watch = Stopwatch.StartNew();
        for (int round = 0; round < 3; round++)
            Crowd();
        output.WriteLine($"{watch.ElapsedMilliseconds / 3} ms for {Count}, memory {GC.GetTotalMemory(true) - memory:+0;-0} bytes");
        // Anything that is kept of each operation is at least an object and a reference to it.
        Assert.InRange(GC.GetTotalMemory(true) - memory, long.MinValue, 3 * Count * 32);

        void Crowd()
        {
            next = 0;
            // Keeps the queue busy, so that none of the numbered operations is answered while they
            // are still being added. Four steps must then do for this one and all ten thousand, so
            // they cannot take a frame each.
            Ask("in the way");
            foreach (int number in Enumerable.Range(0, Count))
                screen.StartTask(service.ExCall(service.item_use("", null, null), (_, _) => Assert.Equal(number, next++), false));
            Assert.Equal(0, next);
            Step(4);
            Assert.Equal(Count, next);
        }
    }

    [Fact]
    public void A_screen_that_stumbles_over_the_answer_blocks_nobody()
    {
        // The exception is thrown in the screen's callback, after the operation itself has ended.
        // It is logged, and b must still have its turn.
        Ask("a", answered: () => throw new InvalidOperationException("stumbled"));
        Ask("b");
        Step(8);
        Assert.Equal("b answered", heard[^1]);
        ExpectLog("stumbled");
    }
}

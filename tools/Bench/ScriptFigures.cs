/*
 * Measures what commands from the start page cost, with ADVCore, ADVCmds and a live web page but
 * no window. Measure brings the page up, then times batches of 1000 commands without and with an
 * answer callback, and lastly compares two ways of sending a result into the page.
 */
namespace GlassTide.Bench;

/// <summary>What a script costs the frames in which it plays, on the game's own start page.</summary>
sealed class ScriptFigures : IFigures
{
    const int Commands = 1000, Rounds = 200;
    const double Frame = 1 / 60.0;

    public IEnumerable<Figure> Measure()
    {
        new SceneObject("Scripts").Add<ADVCore>();
        new SceneObject("Controller").Add<ADVCmds>().SetCmdSet();
        ADVCore.ph = ADVCore.Phase.Idle;
        ADVCore.ChangeMode(ADVCore.Mode.TOP, null);
        int done = 0;
        // Adds up in done, which tells each round whether its whole batch has run.
        ADVCmds.Keyword("count", () => (done += ADVCmds.Args.Int("by") ?? 0) > 0);
        // The page is taken from ADVCore.webview after these frames, and must exist by then.
        for (int i = 0; i < 5; i++)
            World.Step(Frame);
        var page = ADVCore.webview!;

        foreach (var (name, answered) in new[] { ("", "undefined"), (", each answered", "() => {}") })
        {
            // Pair calls the two in turn, so each playing round runs the batch that the posting
            // round before it has queued.
            var (posting, playing) = Stopclock.Pair(Rounds,
                () => Stopclock.ProcessorMilliseconds(() =>
                    page.Run($"for (let i = 0; i < {Commands}; i++) Bridge.queue({{ command: 'count', by: 1, text: '硝子の潮' }}, {answered}); Bridge.flush()")),
                () =>
                {
                    // Without this the count would carry over from the last round and the check
                    // below would fail.
                    done = 0;
                    // One frame reads the batch, the next runs it: both together must keep the goal.
                    double time = Stopclock.ProcessorMilliseconds(() =>
                    {
                        World.Step(Frame);
                        World.Step(Frame);
                    });
                    return done == Commands ? time : throw new InvalidOperationException($"Only {done} of {Commands} commands ran in one frame");
                });
            yield return new Figure($"{Commands} commands of a page{name}, ms", playing, 10, $"the page took {posting:0.0} ms to write them");
        }

        // Both ways count down the same id, so no two results share one: -1, -2 and so on.
        int id = 0;
        var (statement, call) = Stopclock.Pair(Rounds * 10,
            () => Stopclock.Milliseconds(() => page.Run($$"""UnityCallBack({"id":{{--id}},"result":true});""")),
            () => Stopclock.Milliseconds(() => page.Call("UnityCallBack", $$"""{"id":{{--id}},"result":true}""")));
        yield return new Figure("a statement into a page, µs", statement * 1000, 100, $"{call * 1000:0} µs as a call, the way answers go");
    }
}

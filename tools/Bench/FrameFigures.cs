/*
 * Measures processor time and allocations of World.Step for a scene of 2,000 sprites. Measure
 * gives each object a Drifter, the first 500 also a tween and the first 200 a task on top, so
 * these loads share objects. After 1,000 unmeasured frames, one loop of 2,000 yields both values.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Bench;

/// <summary>A full scene without a window: what the engine itself costs in every frame.</summary>
sealed class FrameFigures : IFigures
{
    const int Objects = 2000, Tweens = 500, Tasks = 200;

    public IEnumerable<Figure> Measure()
    {
        var root = new SceneObject("Root");
        root.Add<Panel>();
        for (int i = 0; i < Objects; i++)
        {
            var thing = new SceneObject("Thing", root);
            thing.Add<Sprite>();
            thing.Add<Drifter>();
            if (i < Tweens)
                _ = i % 2 == 0
                    ? (Tween)thing.Add<TweenPosition>(tween => (tween.To, tween.Style) = (Vector3.UnitX, TweenStyle.PingPong))
                    : thing.Add<TweenAlpha>(tween => (tween.From, tween.Style) = (1, TweenStyle.PingPong));
            // Half of the tasks yield null and half a wait of 0.05 seconds, so the load has both
            // kinds of resuming.
            if (i < Tasks)
                thing.Get<Drifter>()!.Wander(i % 2 == 0 ? null : Wait.Seconds(0.05));
        }
        double[] times = new double[2000];
        for (int i = 0; i < 1000; i++)
            World.Step(1 / 60.0);
        // The array of times exists before this reading and does not count; whatever Stopclock
        // allocates on this thread does.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times.Length; i++)
            times[i] = Stopclock.ProcessorMilliseconds(Step);
        long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        yield return new Figure("frame of 2,000 objects, 500 tweens, 200 tasks: ms", Stopclock.Median(times), 1, "without a window");
        // Whole-number division: 1,999 bytes in 2,000 frames would give 0 and reach the goal, so
        // only the detail shows such a remainder.
        yield return new Figure("the same frame: bytes allocated", bytes / times.Length, 0, $"{bytes} in {times.Length} frames");

        static void Step() => World.Step(1 / 60.0);
    }
}

/// <summary>Updates every frame and does next to nothing, as most components.</summary>
sealed class Drifter : Component
{
    float age;

    public void Wander(Wait? wait) => StartTask(Steps(wait));

    protected override void OnUpdate() => age += Clock.Delta;

    IEnumerator Steps(Wait? wait)
    {
        // Age starts at 0 and grows by the frame time, which keeps the task going; each turn
        // yields the same wait object again.
        while (age >= 0)
            yield return wait;
    }
}

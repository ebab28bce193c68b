/*
 * Checks tasks, which are iterators that a component runs step by step over the frames. Worker
 * offers iterators that count, wait for each other, fail or destroy their own owner, and each
 * notes its progress in Log. A test starts some of them, lets frames pass and compares the log
 * through Expect. The finally blocks write to the log too, which shows whether a stopped task was
 * closed properly.
 */
using System.Collections;

namespace GlassTide.Tests;

public class TaskTests : EngineTest
{
    class Worker : Component
    {
        public readonly List<string> Log = [];

        public IEnumerator Count(string name, int frames)
        {
            try
            {
                for (int i = 0; i < frames; i++)
                {
                    Log.Add(name + i);
                    yield return null;
                }
            }
            finally
            {
                Log.Add(name + " end");
            }
        }

        public IEnumerator Outer()
        {
            yield return StartTask(Count("inner", 1));
            Log.Add("outer goes on");
            yield return Wait.Seconds(0.5);
            Log.Add("later");
        }

        /// <summary>
        /// Yields the iterator itself instead of a started task, so the part belongs to this task
        /// and ends when it is stopped.
        /// </summary>
        public IEnumerator Whole()
        {
            yield return Count("part", 100);
        }

        public IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        public IEnumerator Leave()
        {
            try
            {
                // Destroys the owner from inside its running task: the step still runs up to the
                // yield, then only the finally block follows.
                Owner.DestroyNow();
                yield return null;
                Log.Add("never");
            }
            finally
            {
                Log.Add("left");
            }
        }

        [Message] void Ring(int times) => Log.Add("ring " + times);
    }

    readonly Worker worker;

    public TaskTests() => worker = new SceneObject("worker").Add<Worker>();

    /// <summary>
    /// Empties the log after comparing, so each call sees only what came since the last one.
    /// </summary>
    void Expect(string log)
    {
        Assert.Equal(log, string.Join(", ", worker.Log));
        worker.Log.Clear();
    }

    [Fact]
    public void The_first_step_runs_at_once_and_waiting_tasks_go_on_in_the_frame_that_ends_the_other()
    {
        var task = worker.StartTask(worker.Outer());
        Expect("inner0");
        Step();
        // The inner task ends in this frame and the outer one goes on in the same frame, not one
        // later.
        Expect("inner end, outer goes on");
        Step(20);
        Expect("");
        Step(15);
        Expect("later");
        Assert.True(task.IsDone);
    }

    [Fact]
    public void Tasks_end_with_their_owner_and_run_their_finally_blocks()
    {
        worker.StartTask(worker.Count("a", 100));
        worker.StartTask(worker.Count("b", 100));
        // Stops by the name of the iterator method, so both running counts end.
        worker.StopTask("Count");
        Expect("a0, b0, a end, b end");
        worker.StartTask(worker.Count("c", 100));
        worker.Owner.Active = false;
        Expect("c0, c end");
        // On an inactive object not even the first step runs; a "d0" would turn up in the next
        // comparison.
        Assert.True(worker.StartTask(worker.Count("d", 1)).IsDone);
        ExpectLog("is not active");
        worker.Owner.Active = true;
        worker.StartTask(worker.Whole()).Stop();
        Expect("part0, part end");
        worker.StartTask(worker.Leave());
        Expect("left");
    }

    [Fact]
    public void An_error_ends_only_its_own_task()
    {
        worker.StartTask(worker.Fail());
        worker.StartTask(worker.Count("a", 3));
        Step(2);
        // The first step ran in StartTask, so two frames are enough for three entries. The failure
        // in the first of them does not hold up the neighbour.
        Expect("a0, a1, a2");
        ExpectLog("Worker.Fail");
    }

    [Fact]
    public void A_call_in_some_seconds_reaches_a_disabled_component()
    {
        worker.Enabled = false;
        worker.CallLater("Ring", 0.1f, 2);
        worker.CallLater("Ring", 0.1f, 3);
        Step(3);
        Expect("");
        Step(5);
        // The second call does not replace the first: both arrive, in order, each with its own
        // number.
        Expect("ring 2, ring 3");
    }
}

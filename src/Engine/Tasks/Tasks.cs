using System.Collections;

namespace GlassTide.Engine;

/// <summary>All running tasks, stepped by the frame loop in the order in which they were started.</summary>
static class Tasks
{
    static readonly List<GameTask> Running = [];
    static readonly List<Call> Calls = [];
    static bool someFinished;

    readonly record struct Call(Component Target, string Method, object? Argument, double Due, int Frame);

    public static IEnumerable<GameTask> Open => Running.Where(static task => !task.IsDone);

    public static GameTask Start(Component owner, IEnumerator steps)
    {
        var task = new GameTask(owner, steps);
        if (owner.IsDestroyed || !owner.Owner.ActiveInScene)
        {
            Log.Warn($"Task {task} cannot start: {owner} is not active");
            task.Stop();
            return task;
        }
        Running.Add(task);
        task.Step();
        return task;
    }

    public static void Stop(Component owner, string? method)
    {
        for (int i = 0; i < Running.Count; i++)
            if (ReferenceEquals(Running[i].Owner, owner) && (method == null || Running[i].Name == method))
                Running[i].Stop();
    }

    public static void CallLater(Component target, string method, float seconds, object? argument)
    {
        if (target)
            Calls.Add(new Call(target, method, argument, Clock.Now + seconds, Clock.Frame));
    }

    public static void CancelCalls(Component target, string? method)
    {
        for (int i = Calls.Count - 1; i >= 0; i--)
            if (ReferenceEquals(Calls[i].Target, target) && (method == null || Calls[i].Method == method))
                Calls.RemoveAt(i);
    }

    public static void Step()
    {
        MakeCalls();
        StepRipe();
    }

    public static void EndFrame()
    {
        for (int i = 0; i < Running.Count; i++)
            if (Running[i].WaitsForEndOfFrame && Running[i].IsRipe)
                Running[i].Step();
        if (someFinished)
            Running.RemoveAll(static task => task.IsDone);
        someFinished = false;
    }

    public static void Finished() => someFinished = true;

    public static void Reset()
    {
        for (int i = 0; i < Running.Count; i++)
            Running[i].Stop();
        Running.Clear();
        Calls.Clear();
    }

    static void StepRipe()
    {
        // Whoever goes on may finish the request of a task whose turn was before: that one shall not lose a frame.
        for (bool someWentOn = true; someWentOn;)
        {
            someWentOn = false;
            for (int i = 0; i < Running.Count; i++)
                if (!Running[i].WaitsForEndOfFrame && Running[i].IsRipe)
                {
                    Running[i].Step();
                    someWentOn = true;
                }
        }
    }

    static void MakeCalls()
    {
        // A call may make or cancel others, so each one starts the search anew; one made in this frame waits for the next.
        for (int i = 0; i < Calls.Count;)
        {
            var call = Calls[i++];
            if (call.Due > Clock.Now || call.Frame == Clock.Frame)
                continue;
            Calls.RemoveAt(i - 1);
            call.Target.Receive(call.Method, call.Argument);
            i = 0;
        }
    }
}

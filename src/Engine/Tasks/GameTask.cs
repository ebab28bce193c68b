using System.Collections;

namespace GlassTide.Engine;

/// <summary>A running task, which is a coroutine: ask whether it is done, stop it, or yield it from another task to wait for its end.</summary>
public sealed class GameTask : IRequest
{
    readonly Component? owner;
    readonly IEnumerator steps;
    object? awaited;
    GameTask? part;
    List<GameTask>? waiters;
    double due;
    int nextFrame;
    bool stepping, stopAsked, failed;

    internal GameTask(Component? owner, IEnumerator steps)
    {
        this.owner = owner;
        this.steps = steps;
        if (owner is not null)
            owner.OpenTasks++;
    }

    /// <summary>All tasks that have not ended: for finding one that never does.</summary>
    public static IEnumerable<GameTask> Open => Tasks.Open;

    public bool IsDone { get; private set; }

    /// <summary>An error has ended it, or steps that it yielded. Whoever waits for it goes on all the same.</summary>
    public bool HasFailed => failed || part?.HasFailed == true;

    public Component? Owner => owner;

    internal bool WaitsForEndOfFrame => ReferenceEquals(awaited, Wait.EndOfFrame);

    /// <summary>The name of the method that the task runs.</summary>
    public string Name
    {
        get
        {
            // The compiler names an iterator class "<Method>d__5".
            string name = steps.GetType().Name;
            int end = name.IndexOf('>');
            return end > 1 ? name[1..end] : name;
        }
    }

    /// <summary>Ends it; its finally blocks run. From inside the task itself they run as soon as its step is over.</summary>
    public void Stop()
    {
        if (stepping)
            stopAsked = true;
        else
            Finish();
    }

    public override string ToString() => owner is null ? Name : $"{owner.GetType().Name}.{Name}";

    internal bool IsRipe
    {
        get
        {
            if (IsDone || stepping || Clock.Frame < nextFrame)
                return false;
            return awaited switch
            {
                null => true,
                Wait { IsReal: true } => Clock.RealNow >= due,
                Wait => Clock.Now >= due,
                IRequest request => request.IsDone,
                _ => true,
            };
        }
    }

    internal void Step()
    {
        awaited = null;
        stepping = true;
        bool more = false;
        long since = SlowFrame.Now;
        try
        {
            // A request that is done already does not cost a frame.
            do
                more = steps.MoveNext();
            while (more && !stopAsked && !Await(steps.Current));
        }
        catch (Exception e)
        {
            more = false;
            failed = true;
            Log.Error($"Task {this} ended", e);
        }
        stepping = false;
        SlowFrame.Blame(since, this);
        if (!more || stopAsked)
            Finish();
    }

    /// <summary>Whether the task now has to wait.</summary>
    bool Await(object? yielded)
    {
        nextFrame = Clock.Frame + 1;
        switch (yielded)
        {
            case Wait wait:
                due = (wait.IsReal ? Clock.RealNow : Clock.Now) + wait.Length;
                awaited = wait;
                if (ReferenceEquals(wait, Wait.EndOfFrame))
                    nextFrame = Clock.Frame;
                return true;
            case IEnumerator nested when owner is not null:
                failed = HasFailed;
                return Await(part = Tasks.Start(owner, nested));
            case IRequest request:
                awaited = request;
                nextFrame = Clock.Frame;
                if (request is GameTask { IsDone: false } other)
                    (other.waiters ??= []).Add(this);
                return !request.IsDone;
            default:
                return true;
        }
    }

    void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (owner is not null)
            owner.OpenTasks--;
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception e)
        {
            Log.Error($"Task {this}, while it was put away", e);
        }
        // Steps that it yielded are a part of it; a task that was started for itself goes on.
        part?.Stop();
        Tasks.Finished();
        // Whoever waits for it goes on in the same frame, even if its turn was before.
        for (int i = 0; i < waiters?.Count; i++)
            if (waiters[i] is { IsDone: false, stepping: false } waiter && ReferenceEquals(waiter.awaited, this))
                waiter.Step();
        waiters = null;
    }
}

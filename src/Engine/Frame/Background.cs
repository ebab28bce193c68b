namespace GlassTide.Engine;

/// <summary>
/// Reading and decoding beside the frame loop. The result comes through the <see cref="Inbox"/>, so the game sees no threads: it
/// yields the request, or waits for the callback in a later frame.
/// </summary>
public static class Background
{
    static int world;

    static Background() => World.Resetting += () => (world, Lateness) = (world + 1, null);

    /// <summary>A window turns this on. Without it the work is done inside the call, so that tests run the same way each time.</summary>
    public static bool UsesThreads { get; set; }

    /// <summary>For tests of a slow machine: by how many frames the next answer comes late.</summary>
    public static Func<int>? Lateness { get; set; }

    /// <summary>
    /// Runs <paramref name="work"/> and hands its result to <paramref name="done"/> on the main thread. An error is logged with
    /// <paramref name="what"/>; the result is then null.
    /// </summary>
    public static Request<T> Run<T>(string what, Func<T?> work, Action<T?>? done = null) where T : class
    {
        var request = new Request<T>();
        var post = Door();
        if (UsesThreads)
            ThreadPool.UnsafeQueueUserWorkItem(_ => Work(), null);
        else
            Work();
        return request;

        void Work()
        {
            T? result = null;
            try
            {
                result = work();
            }
            catch (Exception e)
            {
                Log.Error(what, e);
            }
            post(() =>
            {
                request.Result = result;
                request.IsDone = true;
                long since = SlowFrame.Now;
                done?.Invoke(result);
                SlowFrame.Blame(since, what);
            });
        }
    }

    /// <summary>Begins work whose result somebody will ask for later; who comes too early waits for it.</summary>
    internal static Lazy<T> Ahead<T>(Func<T> work)
    {
        var result = new Lazy<T>(work);
        Begin(result);
        return result;
    }

    internal static void Begin<T>(Lazy<T> result) => ThreadPool.UnsafeQueueUserWorkItem(Finish, result, preferLocal: false);

    /// <summary>Whether the work is done, so that its result costs no frame. Without threads it always is, unless it has failed.</summary>
    internal static bool IsDone<T>(Lazy<T> ahead)
    {
        if (!UsesThreads)
            Finish(ahead);
        return ahead.IsValueCreated && Lateness == null;
    }

    static void Finish<T>(Lazy<T> result)
    {
        try
        {
            _ = result.Value;
        }
        catch (Exception)
        {
            // Whoever asks for it gets the error, too.
        }
    }

    /// <summary>An <see cref="Inbox.Post"/> for answers: what a world asked for that is gone since does not reach the next one.</summary>
    internal static Action<Action> Door()
    {
        int asked = world, due = Clock.Frame + (Lateness?.Invoke() ?? 0);
        return Post;

        void Post(Action delivery) => Inbox.Post(() =>
        {
            if (asked != world)
                return;
            if (Clock.Frame < due)
                Post(delivery);
            else
                delivery();
        });
    }
}

/// <summary>Something on its way: yield it in a task, then read the result; null if it failed.</summary>
public sealed class Request<T> : IRequest where T : class
{
    public bool IsDone { get; internal set; }
    public T? Result { get; internal set; }
}

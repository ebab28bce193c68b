using System.Runtime.ExceptionServices;

namespace GlassTide.Desktop;

/// <summary>Work on a thread of its own; whoever joins it gets its error.</summary>
sealed class WorkerThread
{
    readonly Thread? thread;
    Exception? error;

    public WorkerThread(Action? work)
    {
        if (work == null)
            return;
        thread = new Thread(() =>
        {
            try
            {
                work();
            }
            catch (Exception e)
            {
                error = e;
            }
        }) { IsBackground = true };
        thread.Start();
    }

    /// <summary>
    /// Has the end of the program wait for this thread, for some seconds at most: native libraries are taken down then, and whoever still
    /// uses them would crash.
    /// </summary>
    public WorkerThread HoldUpExit()
    {
        AppDomain.CurrentDomain.ProcessExit += (_, _) => thread?.Join(TimeSpan.FromSeconds(5));
        return this;
    }

    public void Join()
    {
        thread?.Join();
        if (error != null)
            ExceptionDispatchInfo.Throw(error);
    }
}

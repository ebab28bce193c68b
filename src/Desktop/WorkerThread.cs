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

    public void Join()
    {
        thread?.Join();
        if (error != null)
            ExceptionDispatchInfo.Throw(error);
    }
}

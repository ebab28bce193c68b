using System.Collections.Concurrent;

namespace GlassTide.Engine;

/// <summary>
/// The one door for what comes from outside: replies, file requests, texts posted by pages. Any thread may post; the frame
/// delivers, so nothing ever calls back in the middle of game code or inside the call that asked for it.
/// </summary>
public static class Inbox
{
    static readonly ConcurrentQueue<Action> Waiting = new();
    static int due;

    public static void Post(Action delivery) => Waiting.Enqueue(delivery);

    /// <summary>What comes from now on belongs to the next frame: nobody is answered in the frame in which he asked.</summary>
    internal static void BeginFrame() => due = Waiting.Count;

    internal static void Deliver()
    {
        for (; due > 0 && Waiting.TryDequeue(out var delivery); due--)
        {
            try
            {
                delivery();
            }
            catch (Exception e)
            {
                Log.Error("A delivery from outside", e);
            }
        }
    }

    internal static void Reset() => Waiting.Clear();
}

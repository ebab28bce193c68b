using System.Collections.Concurrent;

namespace GlassTide.Engine;

/// <summary>
/// The one door for what comes from outside: replies, file requests, texts posted by pages. Any thread may post; the frame
/// delivers, so nothing ever calls back in the middle of game code or inside the call that asked for it.
/// </summary>
public static class Inbox
{
    static readonly ConcurrentQueue<Action> Waiting = new();

    public static void Post(Action delivery) => Waiting.Enqueue(delivery);

    internal static void Deliver()
    {
        // Only what was there when the frame began: an answer to an answer belongs to the next frame.
        for (int count = Waiting.Count; count > 0 && Waiting.TryDequeue(out var delivery); count--)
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

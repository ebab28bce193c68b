using System.Collections;

namespace GlassTide;

/// <summary>Lets a coroutine wait for an operation that reports its end by a callback.</summary>
public static class Callback
{
    /// <summary>A coroutine that starts the operation and ends when that has called back, which it may do at once.</summary>
    public static IEnumerator Await(Action<Action> start)
    {
        bool isDone = false;
        start(() => isDone = true);
        while (!isDone)
            yield return null;
    }
}

using System.Collections;

namespace GlassTide;

/// <summary>Lets a coroutine wait for an operation that reports its end by a callback.</summary>
public static class Callback
{
    /// <summary>A coroutine that starts the operation and ends when that has called back, which it may do at once.</summary>
    public static IEnumerator Await(Action<Action> start)
    {
        var answer = new Answer();
        start(() => answer.IsDone = true);
        yield return answer;
    }

    sealed class Answer : IRequest
    {
        public bool IsDone { get; set; }
    }
}

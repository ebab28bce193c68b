using System.Collections;

namespace GlassTide;

/// <summary>The loading screen of a set-up. It comes only if that takes long.</summary>
public static class DelayedLoading
{
    public static void Begin() => LoadingTC.s_inst!.BeginTC(() => SceneLoader.s_inst!.LoadingGUIOn(true));

    /// <summary>A coroutine that removes it, once it has been seen long enough.</summary>
    public static IEnumerator End()
    {
        bool hasEnded = false;
        LoadingTC.s_inst!.EndTC(() => hasEnded = true);
        while (!hasEnded)
            yield return null;
    }
}

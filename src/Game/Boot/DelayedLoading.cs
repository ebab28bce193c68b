using System.Collections;

namespace GlassTide;

/// <summary>Shows the loading screen during a set-up, but only if that takes long.</summary>
public static class DelayedLoading
{
    public static void Begin() => LoadingTC.s_inst!.BeginTC(() => SceneLoader.s_inst!.LoadingGUIOn(true));

    /// <summary>A coroutine that ends when the loading screen may be removed.</summary>
    public static IEnumerator End()
    {
        bool hasEnded = false;
        LoadingTC.s_inst!.EndTC(() => hasEnded = true);
        while (!hasEnded)
            yield return null;
    }
}

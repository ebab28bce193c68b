using System.Collections;

namespace GlassTide;

/// <summary>The loading screen of a set-up. It comes only if that takes long.</summary>
public static class DelayedLoading
{
    public static void Begin() => LoadingTC.s_inst!.BeginTC(static () => SceneLoader.s_inst!.LoadingGUIOn(true));

    /// <summary>A coroutine that removes it, once it has been seen long enough.</summary>
    public static IEnumerator End()
    {
        yield return Callback.Await(LoadingTC.s_inst!.EndTC);
        SceneLoader.s_inst!.LoadingGUIOff(true);
    }

    /// <summary>For a set-up that ends early: the loading screen would still come up, over a dialog or the next scene.</summary>
    public static void Cancel()
    {
        if (LoadingTC.s_inst!.IsExec())
            LoadingTC.s_inst.EndTC(static () => SceneLoader.s_inst!.LoadingGUIOff(true));
    }
}

/*
 * Shows the loader's covers, progress screens and icons on request. Each message starts a task
 * that switches one display of the shared SceneLoader on, holds it for a while and takes it off
 * again. The tips are downloaded and put into the loader first, then run through the same counting
 * as an ordinary load.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Shows what the player sees while he waits, each for a moment.</summary>
sealed class Waits : Component
{
    static SceneLoader Loader => SceneLoader.s_inst!;

    [Message] void Wipe() => StartTask(CoverAndOpen(Colour.Black));
    [Message] void WhiteWipe() => StartTask(CoverAndOpen(Colour.White));
    [Message] void Load(int kind) => StartTask(LoadFor(kind));
    [Message] void Icon(int kind) => StartTask(ShowIcon(kind));
    [Message] void Tips(string bundle) => StartTask(ShowTips(bundle));

    static IEnumerator CoverAndOpen(Colour colour)
    {
        Loader.FadeOut(colour, .32f);
        yield return Wait.Seconds(.8);
        Loader.FadeIn(.32f);
    }

    static IEnumerator LoadFor(int kind)
    {
        if (kind == 2)
            Loader.DataLoadingGUIOn(true);
        else
            Loader.LoadingGUIOn(kind == 1);
        // Counts both ends, so 101 steps of .04 s keep the screen up for about four seconds.
        for (int i = 0; i <= 100; i++)
        {
            Loader.UpdateProgress(i);
            yield return Wait.Seconds(.04);
        }
        Loader.LoadingGUIOff(true);
    }

    static IEnumerator ShowTips(string bundle)
    {
        yield return AssetBundleMan.Download<SceneObject>(bundle, tips => Loader.m_LoadingGUIB = tips!.Copy(Loader.m_loadTop));
        // Comes after the download, whose callback has by then set m_LoadingGUIB to the copied
        // tips.
        Loader.SwitchBattleTips();
        yield return LoadFor(1);
    }

    static IEnumerator ShowIcon(int kind)
    {
        if (kind == 0)
            Loader.LoadingIconOn();
        else
            Loader.ConnectingIconOn(kind == 2);
        yield return Wait.Seconds(3);
        if (kind == 0)
            Loader.LoadingIconOff();
        else
            Loader.ConnectingIconOff(kind == 2);
    }
}

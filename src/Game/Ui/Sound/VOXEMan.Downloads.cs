using System.Collections;

namespace GlassTide;

// The files of streamed requests are fetched one after the other.
public partial class VOXEMan
{
    const string MusicFolder = "sounds/bgm/";

    /// <summary>The requests whose files are still to be fetched.</summary>
    static readonly List<PlayInfo> lstDLTag = [];

    /// <summary>The one whose file is being fetched. If it is stopped meanwhile, the download still runs to its end.</summary>
    static PlayInfo? DLing;

    /// <summary>A coroutine that brings the file of a streamed sound and reports where it lies: null if there is none.</summary>
    public IEnumerator DL(string fn, Action<string?> act)
    {
        string? path = lstPlayInfo.Find(request => request.direct && request.rid == fn)?.path;
        if (path == null && SceneLoader.s_inst is { } loader && loader)
        {
            yield return loader.DownloadFile(fn + SoundBank.Ending, fetched => path = fetched, !fn.StartsWith(MusicFolder, StringComparison.Ordinal));
            if (path == null)
                Log.WarnOnce($"The sound \"{fn}\" is silent: the game has no file of that name, and no screen has it at hand");
        }
        act(path);
    }

    static void EntryDL(PlayInfo pl, bool top) => lstDLTag.Insert(top ? 0 : lstDLTag.Count, pl);

    static void RemoveDL(PlayInfo pl) => lstDLTag.Remove(pl);

    void UpdateDL()
    {
        if (DLing != null || lstDLTag is not [var next, ..])
            return;
        RemoveDL(next);
        StartTask(execDL(next));
    }

    IEnumerator execDL(PlayInfo pl)
    {
        DLing = pl;
        try
        {
            yield return DL(pl.rid, path => (pl.path, pl.dled) = (path, true));
        }
        finally
        {
            DLing = null; // also when the manager goes, and its tasks with it
        }
    }
}

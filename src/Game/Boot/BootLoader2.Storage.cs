using System.Collections;
using System.Globalization;

namespace GlassTide;

// Scripts and pages are read in the player's folder. The first start asks before it copies them there; an update just brings what has
// changed. Neither the copy nor clearing the cache ever touches a save.
public partial class BootLoader2
{
    public const string TitleAssetKey = "TitleAssetName";

    const string CopiedKey = "COMPLETED_LOAD_OBB", FirstDownLoadID = "FirstDownLoadID";
    const double GIGA_BYTES = 1 << 30;

    /// <summary>What is missing or old, in the order of the copy.</summary>
    List<string> filesInOBB = [];

    /// <summary>Bytes that may still be written where the copies go.</summary>
    static long AndroidStorageSize => Device.FreeSpace(NetworkConfig.PersistentPath);

    /// <summary>
    /// Empties a folder of the game's own; what cannot be deleted stays. A link goes, but not what it leads to. A folder that holds the
    /// player's, and with it the saves, is refused.
    /// </summary>
    public static void clearDirectory(string path)
    {
        if (path.Length == 0 || !Directory.Exists(path))
            return;
        var folder = new DirectoryInfo(path);
        string toSaves = Path.GetRelativePath(folder.FullName, NetworkConfig.PersistentPath);
        if (folder.Parent == null || !Path.IsPathRooted(toSaves) && toSaves.Split(Path.DirectorySeparatorChar)[0] != "..")
        {
            Log.Warn($"{path} is not emptied: it is no folder of its own, the saves or the whole disk lie in it");
            return;
        }
        foreach (var entry in folder.GetFileSystemInfos())
        {
            try
            {
                if (entry is DirectoryInfo { LinkTarget: null } below)
                    below.Delete(recursive: true);
                else
                    entry.Delete();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Info($"{entry.FullName} stays in the cache: {e.Message}");
            }
        }
    }

    public static void AskToClearCache() => MsgDlg.Open("cache_clear", _cache, bgOpen: true);

    [Message]
    public void OnClickCache()
    {
        if (IsTitleIdle)
            AskToClearCache();
    }

    static void _cache(int answer)
    {
        if (answer != 1)
            return;
        BundleCache.Clear();
        EndPoints.delete_master_cache();
        LocalNotificationManager.Reset();
        clearDirectory(NetworkConfig.TemporaryPath);
        if (Settings.Has(TitleAssetKey))
            Settings.SetString(TitleAssetKey, "");
        if (Settings.Has(FirstDownLoadID))
            Settings.SetInt(FirstDownLoadID, 0);
    }

    void CheckCopy()
    {
        filesInOBB = ShippedData.Due();
        if (Settings.GetInt(CopiedKey) == 1)
        {
            ph = filesInOBB.Count > 0 ? Phase.Copy : Phase.CheckTerms;
            return;
        }
        ph = Phase.CopyAsked;
        long needed = ShippedData.Size(), free = AndroidStorageSize;
        bool hasRoom = free >= needed;
        var question = MsgDlg.Find(hasRoom ? "datacopy_confirm_ok" : "datacopy_confirm_ng")!;
        question.m_message = Texts.Fill(question.m_message, Gigabytes(needed), Gigabytes(free));
        MsgDlg.Open(question, answer =>
        {
            if (hasRoom && answer == 0)
                ph = Phase.Copy;
            else
                BackToTitle();
        }, bgOpen: true);
    }

    static string Gigabytes(long bytes) => (bytes / GIGA_BYTES).ToString("0.0#", CultureInfo.InvariantCulture);

    IEnumerator LoadStreamingAssetsFile()
    {
        m_sceneLoader.UpdateProgress(0);
        m_sceneLoader.DataLoadingGUIOn(true);
        // The message has no button, so it is closed below, which works only once it is open. The copy must not be over before that.
        while (MsgDlg.IsOpening())
            yield return null;
        MsgDlg.Open("datacopy_exec", null);
        while (!MsgDlg.IsOpening())
            yield return null;

        bool isWhole = true, hasRoom = true;
        for (int i = 0; i < filesInOBB.Count && isWhole; i++)
        {
            string name = filesInOBB[i];
            var source = new FileInfo(Path.Combine(NetworkConfig.LocalSAPath, name));
            hasRoom = !source.Exists || source.Length < AndroidStorageSize;
            isWhole = source.Exists && hasRoom && ShippedData.Copy(name, name) != null;
            m_sceneLoader.UpdateProgress((int)MathF.Round(i * 100f / filesInOBB.Count));
            yield return null;
        }

        if (isWhole)
            m_sceneLoader.UpdateProgress(100);
        // The copy is quick: without this wait the message would only flash up.
        yield return Wait.Seconds(.5);
        MsgDlg.Close();
        while (MsgDlg.IsOpening())
            yield return null;
        m_sceneLoader.LoadingGUIOff(true);
        if (isWhole)
        {
            Settings.SetInt(CopiedKey, 1);
            ph = Phase.CheckTerms;
        }
        else
            MsgDlg.Open(hasRoom ? "datacopy_unwritable" : "datacopy_error", _ => BackToTitle(), bgOpen: true);
    }
}

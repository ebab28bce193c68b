using System.Collections;
using System.Security.Cryptography;

namespace GlassTide;

// Downloads do not fail: they try again by themselves, and then as often as the player wants.
public partial class SceneLoader
{
    /// <summary>Seconds that a bundle's download may take in all, and without any progress.</summary>
    const float m_Timeout = 300, m_DataTimeout = 30;

    /// <summary>Attempts left before the player is asked.</summary>
    int m_AutoRetry;

    /// <summary>What the last <see cref="DownloadFile"/> brought; null for nothing.</summary>
    public string? m_FilePath { get; private set; }

    /// <summary>What the last <see cref="DownloadJson"/> brought; null for nothing.</summary>
    public Json? m_loadedJson { get; private set; }

    /// <summary>
    /// A coroutine that brings a data file, checked against the index, and reports where it lies: null if the index does not know it.
    /// </summary>
    public IEnumerator DownloadFile(string filename, Action<string?>? retact, bool useTemprary)
    {
        m_FilePath = null;
        yield return SetAssetVersions();
        if (AssetFiles.getFile(filename) is not { } wanted || SafePath.Below(NetworkConfig.PersistentPath, filename) is not { } kept
            || SafePath.Below(NetworkConfig.TemporaryPath, filename) is not { } target)
        {
            retact?.Invoke(null);
            yield break;
        }
        if (File.Exists(kept))
            target = kept;
        m_AutoRetry = 5;
        using var dimmer = new Dimmer();
        while (true)
        {
            m_ErrorMessage = "";
            byte[]? fetched = null;
            if (!File.Exists(target))
            {
                var fetch = new HttpCall(NetworkConfig.LocalSAURL + filename).Send();
                yield return fetch;
                if (fetch.Code == 200)
                    fetched = fetch.Bytes;
                else
                    m_ErrorMessage = $"{fetch} answers {fetch.Code} {fetch.Fault}";
            }
            var storing = Background.Run(target, () => Store(target, fetched));
            yield return storing;
            var stored = storing.Result!;
            if (string.Equals(stored.Hash, wanted, StringComparison.OrdinalIgnoreCase))
                break;
            if (stored.Fault.Length > 0)
                Report(stored.Category, stored.Fault);
            else if (stored.Hash != null)
                m_ErrorMessage = $"{target} has the MD5 {stored.Hash}, the index tells {wanted}";
            SafeFile.Delete(target);
            yield return TryAgain(dimmer, stored.DialogId);
        }
        m_FilePath = target;
        retact?.Invoke(target);
    }

    /// <summary>A coroutine that reads a data file as JSON: the program's own, or else one that has to be fetched.</summary>
    public IEnumerator DownloadJson(string filepath)
    {
        m_loadedJson = SafePath.Below(NetworkConfig.LocalSAPath, filepath) is { } path ? ReadJson(path) : null;
        if (m_loadedJson != null)
            yield break;
        yield return DownloadFile(filepath, null, false);
        if (m_FilePath != null)
            m_loadedJson = ReadJson(m_FilePath);
    }

    /// <summary>A coroutine that ends when the answer is there or has taken too long; look at the call to see which.</summary>
    IEnumerator _WaitForTimeout(HttpCall call)
    {
        double start = Clock.Now, last = start;
        float progress = 0;
        while (!call.IsDone)
        {
            if (call.Progress != progress)
            {
                progress = call.Progress;
                last = Clock.Now;
            }
            if (Clock.Now - last > m_DataTimeout)
                yield break;
            if (Clock.Now - start >= m_Timeout)
            {
                m_AutoRetry = 0;
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>After an attempt that failed: ends when the next one may begin.</summary>
    IEnumerator TryAgain(Dimmer dimmer, string textId = "sa_error_0000", string fault = "")
    {
        if (m_AutoRetry > 0)
        {
            m_AutoRetry--;
            yield break;
        }
        Log.Warn($"A download fails until the player has it tried again: {m_ErrorMessage}{fault}");
        dimmer.Show();
        m_ErrorMessage = "";
        if (m_Retry)
        {
            m_Retry = false;
            var text = MsgDlg.Find(textId)!;
            text.m_message = text.m_message.Replace("{0}", fault);
            ErrDlg.Open(text, finish_error, bgOpen: false);
        }
        while (!m_Retry)
            yield return null;
    }

    /// <summary>Into the log, and to the makers.</summary>
    void Report(string category, string fault)
    {
        m_ErrorMessage = fault;
        Log.Warn($"A download failed ({category}): {fault}");
        if (EndPoints.s_inst)
            EndPoints.s_inst.PostLog(category, fault);
    }

    /// <summary>Writes what was fetched, if anything was, and returns what then lies there.</summary>
    static Stored Store(string path, byte[]? fetched)
    {
        if (fetched != null && !SafeFile.Write(path, fetched, out bool isDiskFull))
            return new Stored(null, "storage3", $"{path} cannot be written", isDiskFull ? "sa_error_strage" : "sa_error_unwritable");
        try
        {
            if (!File.Exists(path))
                return new Stored(null);
            using var file = File.OpenRead(path);
            return new Stored(Convert.ToHexStringLower(MD5.HashData(file)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return new Stored(null, "storage4", e.Message, "sa_error_unwritable");
        }
    }

    static Json? ReadJson(string path)
    {
        try
        {
            return File.Exists(path) ? Json.Parse(File.ReadAllBytes(path)) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} cannot be read: {e.Message}");
            return null;
        }
    }

    sealed record Stored(string? Hash, string Category = "", string Fault = "", string DialogId = "sa_error_0000");

    /// <summary>The dimmed screen behind the questions of one download, however it ends.</summary>
    sealed class Dimmer : IDisposable
    {
        bool isShown;

        public void Show()
        {
            if (!isShown)
                ErrDlg.OpenBg();
            isShown = true;
        }

        public void Dispose()
        {
            if (isShown)
                ErrDlg.CloseBg();
            isShown = false;
        }
    }
}

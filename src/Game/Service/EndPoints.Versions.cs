using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    public enum ObbResultType { Error, Installed, Uninstalled }

    /// <summary>Whether the larger part of the game's data is there; Error until that has been looked at.</summary>
    public ObbResultType IsReadyObb { get; private set; }

    /// <summary>Phones fetch that part after the program; a desktop has nothing to wait for.</summary>
    public IEnumerator BootObbManager()
    {
        IsReadyObb = Device.HasAllData ? ObbResultType.Installed : ObbResultType.Uninstalled;
        yield break;
    }

    /// <summary>Returns the index of bundles and files that the program brought along.</summary>
    public IEnumerator assetversions2()
    {
        var index = new HttpCall(NetworkConfig.LocalSAURL + "assetfiles/assetfiles.json").Send();
        yield return index;
        m_StatusCode = 0;
        m_Text = index.Code == 200 ? index.Text : "{}";
    }

    /// <summary>The same from the asset server, which keeps the files in a list of their own. For <see cref="ExCall2"/>.</summary>
    public IEnumerator assetversions()
    {
        m_RequestURL = NetworkConfig.SAURL + "assets.json";
        m_RequestArgs = null;
        yield return Request();
        if (m_StatusCode != 0)
            yield break;
        var index = m_Json;
        m_RequestURL = NetworkConfig.SAURL + "files.json";
        m_RequestArgs = null;
        yield return Request();
        index["files"] = m_Json.GetObject("files");
        m_Json = index;
    }
}

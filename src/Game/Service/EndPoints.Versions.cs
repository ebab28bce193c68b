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

    /// <summary>Answers the index of bundles and files that the program brought along.</summary>
    public IEnumerator assetversions2()
    {
        var index = new HttpCall(NetworkConfig.LocalSAURL + "assetfiles/assetfiles.json").Send();
        yield return index;
        (m_StatusCode, m_Text) = (0, index.Code == 200 ? index.Text : "{}");
    }
}

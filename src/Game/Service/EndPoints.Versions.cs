using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    /// <summary>Answers the index of bundles and files that the program brought along.</summary>
    public IEnumerator assetversions2()
    {
        var index = new HttpCall(NetworkConfig.LocalSAURL + "assetfiles/assetfiles.json").Send();
        yield return index;
        (m_StatusCode, m_Text) = (0, index.Code == 200 ? index.Text : "{}");
    }
}

/*
 * Fills a cache of medal pictures, keyed by asset name, in a task that OnStarted begins for the
 * panel's mode. Medals only read that cache when their image is set, and a name not yet in it
 * leaves the widget unchanged, so loading has to come first. Pictures load one after another, and
 * the percentage tells waiting screens when the task is through.
 */
using System.Collections;

namespace GlassTide;

// The medals' pictures. All panels share them; they are released with the last panel.
public partial class StageMedalUI
{
    const int AllLoaded = 100;
    const string BlankMedalItem = "submedal_zero";

    static readonly Dictionary<string, Texture> m_medalIconImeges = [];
    /// <summary>
    /// Raised in OnCreated and lowered in OnDestroyed; reaching 0 there triggers ReleaseIcons.
    /// </summary>
    static int panelCount;

    /// <summary>How many of the pictures are loaded, in percent. Screens wait for 100 before they add medals.</summary>
    [NotAuthored] public int isMedalIconImegesDone;

    static string IconNameOf(string cid, bool isSubMedal) => isSubMedal ? SubMedalItemOf(cid)?.assetname ?? "" : "medal_" + cid;

    static MstItem? SubMedalItemOf(string subCharaId) => ParamWatcher.mst_item_array[ParamWatcher.mst_subchara_array[subCharaId]?.mst_item_id];

    IEnumerator _InitMedal()
    {
        var characters = CharaInfo.GetList();
        foreach (var (done, character) in characters.Where(character => ParamWatcher.IsCharaValid(character.m_id)).Index())
        {
            // Divides by all characters though only valid ones are counted: with 10 valid of 40 it
            // climbs to 22, then jumps to 100 after the loop.
            isMedalIconImegesDone = done * AllLoaded / characters.Count;
            yield return _SetMedalTexture(IconNameOf(character.m_id, isSubMedal: false));
        }
        isMedalIconImegesDone = AllLoaded;
    }

    /// <summary>In sub-medal mode the panel also builds its medals itself.</summary>
    IEnumerator _InitSubMedal()
    {
        var active = EndPoints.s_inst!.activesubcharas();
        foreach (var row in ParamWatcher.mst_subchara_array)
        {
            string id = row.mst_subchara_id;
            if (!active.Contains(id) || SubMedalItemOf(id) is not { } item || !ParamWatcher.CheckPeriod(item.startdate, item.enddate))
                continue;
            isMedalIconImegesDone = m_medals.Count * AllLoaded / ParamWatcher.mst_subchara_array.Count;
            yield return _SetMedalTexture(item.assetname);
            // Have is provisional: AddMedal turns it into NoGet if the player lacks the item.
            var medal = AddMedal(id, Medal.State.Have, isSubMedal: true);
            repositionSubMedal(medal, m_medals.Count - 1);
            medal.ShowState();
        }
        scrolllViewReposition();
        isMedalIconImegesDone = AllLoaded;
    }

    static IEnumerator _SetMedalTexture(string aname)
    {
        if (m_medalIconImeges.ContainsKey(aname))
            yield break;
        // A failed download adds no entry, so a later request for that name tries again.
        yield return AssetBundleMan.Download<Texture>(aname, picture =>
        {
            // Another panel may have loaded it meanwhile.
            if (picture != null && !m_medalIconImeges.TryAdd(aname, picture))
                picture.Release();
        });
    }

    static void ReleaseIcons()
    {
        foreach (var picture in m_medalIconImeges.Values)
            picture.Release();
        // Without this, the next panel would find released pictures and skip loading.
        m_medalIconImeges.Clear();
    }
}

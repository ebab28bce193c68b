namespace GlassTide;

/// <summary>
/// Poses with their faces, by name, for cut-ins:
/// <c>&lt;charaAnimeSet&gt;&lt;data aid="call"&gt;&lt;data param="pose" value="1032" face="serious"/&gt;&lt;/data&gt;&lt;/charaAnimeSet&gt;</c>
/// </summary>
[SceneRecord]
public class CharaAnimeSet
{
    public AnimeSet2[] data = [];

    Dictionary<string, AnimeSet>? dic;

    [SceneRecord]
    public class AnimeSet
    {
        /// <summary>Anything but empty: <see cref="value"/> is a pose to take.</summary>
        public string param = "";

        public int value, faceShape;
        public string face = "", faceCol = "";
    }

    [SceneRecord]
    public class AnimeSet2
    {
        public string aid = "";
        public AnimeSet data = new();
    }

    public AnimeSet? Get(string id)
    {
        if (dic == null)
            MakeDictionary();
        return dic!.GetValueOrDefault(id);
    }

    /// <summary>Reads <see cref="data"/> anew; of two entries with one name the first counts.</summary>
    public void MakeDictionary() => dic = data.DistinctBy(entry => entry.aid).ToDictionary(entry => entry.aid, entry => entry.data);
}

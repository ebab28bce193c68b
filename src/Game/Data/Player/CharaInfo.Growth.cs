namespace GlassTide;

public partial class CharaInfo
{
    /// <summary>What each level adds: a base, and bands that take its place from their level on.</summary>
    public class GrowData
    {
        public string m_type = "";
        public AddParam m_base = new();
        public AddParam[]? m_extra;

        public class AddParam
        {
            public int m_lv = 1;
            public float m_hp, m_atk, m_def, m_spd;
        }
    }

    public static GrowData? FindGrowData(string? typeId)
    {
        if (ParamWatcher.mst_grow_characters_array.GetJsonObject(typeId) is not { } row)
            return null;
        var bands = new List<GrowData.AddParam>();
        for (int n = 2; JsonUtil.GetInt(row, $"grow{n}_lv") is >= 1 and int level; n++)
            bands.Add(Band(row, $"grow{n}_", level));
        return new GrowData { m_type = typeId!, m_base = Band(row, "", 1), m_extra = bands.Count > 0 ? [.. bands] : null };
    }

    static GrowData.AddParam Band(Json row, string prefix, int level) => new()
    {
        m_lv = level,
        m_hp = JsonUtil.GetFloat(row, prefix + "hp"),
        m_atk = JsonUtil.GetFloat(row, prefix + "atk"),
        m_def = JsonUtil.GetFloat(row, prefix + "def"),
        m_spd = JsonUtil.GetFloat(row, prefix + "spd"),
    };

    /// <summary>Raises the record's stats to a level. An empty growth type means the character's own.</summary>
    public static CharaInfo ApplyLevel(CharaInfo cinfo, int lv, string? growType)
    {
        if (lv < 2 || FindGrowData(string.IsNullOrEmpty(growType) ? cinfo.m_growType : growType) is not { } grow)
            return cinfo;
        float hp = 0, atk = 0, def = 0, spd = 0;
        int steps = lv - 1;
        if (grow.m_extra is { } bands && bands[0].m_lv <= lv)
        {
            // A band counts its own first level too, so reaching it adds both the old and the new rate.
            steps = bands[0].m_lv - 1;
            for (int i = 0; i < bands.Length && bands[i].m_lv <= lv; i++)
            {
                var band = bands[i];
                int end = i + 1 < bands.Length && bands[i + 1].m_lv <= lv ? bands[i + 1].m_lv : lv + 1;
                int count = end - band.m_lv;
                hp += count * band.m_hp;
                atk += count * band.m_atk;
                def += count * band.m_def;
                spd += count * band.m_spd;
            }
        }
        cinfo.m_hp += (int)(hp + steps * grow.m_base.m_hp);
        cinfo.m_offense += (int)(atk + steps * grow.m_base.m_atk);
        cinfo.m_defense += (int)(def + steps * grow.m_base.m_def);
        cinfo.m_spd += (int)(spd + steps * grow.m_base.m_spd);
        return cinfo;
    }
}

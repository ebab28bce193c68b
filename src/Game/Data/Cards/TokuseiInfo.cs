namespace GlassTide;

/// <summary>The trait of a card. It grows in levels, and release levels wake its effects one after the other.</summary>
public class TokuseiInfo
{
    public string m_id = "", m_reading = "";

    /// <summary>1, the release levels, and the highest level: between two of them an effect grows.</summary>
    public List<int> m_growLv = [1];

    /// <summary>-1 for a trait that does not grow.</summary>
    public int m_growLvMax = -1;

    public Dictionary<int, MstTokuseiGrow> m_growLvArray = [];
    public AddParam[]? m_param;

    /// <summary>The levels within which each effect grows.</summary>
    public List<TokuseiGrowInfo> m_grow = [];

    public class TokuseiGrowInfo(int min, int max)
    {
        public int m_min = min, m_max = max;
    }

    public class AddParam : EffectParam
    {
        /// <summary>The effect counts once for each of these.</summary>
        public ScopeType[]? m_rateup;

        public float m_rateup_value;
        public string m_asset = "";
        public int m_limit, m_limit_reset;
        public string m_text = "";

        /// <summary>Its number within the trait, from 1.</summary>
        public int m_no;

        internal static AddParam[]? Read(Json row) => ReadAll<AddParam>(row, "tokusei");

        protected override void ReadMore(Json row, int n)
        {
            m_rateup = Scopes(row, $"tokusei_rateup{n}");
            m_rateup_value = JsonUtil.GetFloat(row, $"tokusei_rateup_value{n}");
            m_asset = JsonUtil.GetString(row, $"asset{n}", "");
            m_limit = (int)JsonUtil.GetFloat(row, $"tokusei_limit{n}");
            m_limit_reset = (int)JsonUtil.GetFloat(row, $"tokusei_limit_reset{n}");
            m_text = JsonUtil.GetString(row, $"tokusei_text{n}", "");
            m_no = n;
        }
    }

    public static TokuseiInfo? Find(string? id) => ReadJson(ParamWatcher.mst_tokusei_array.GetJsonObject(id));

    /// <summary>The group of growth rows that a trait follows.</summary>
    public static string? FindGrowID(string? id) => ParamWatcher.mst_tokusei_array[id]?.tokusei_grow_id;

    public static TokuseiInfo? ReadJson(Json? row)
    {
        string id = JsonUtil.GetString(row, "mst_tokusei_id", ""), growId = JsonUtil.GetString(row, "tokusei_grow_id", "");
        if (id == "")
            return null;
        var info = new TokuseiInfo { m_id = id, m_reading = JsonUtil.GetString(row, "reading", "") };
        foreach (var step in GrowRows(growId))
        {
            if (step.is_release != 0)
                info.m_growLv.Add(step.level);
            info.m_growLvArray[step.level] = step;
            info.m_growLvMax = Math.Max(info.m_growLvMax, step.level);
        }
        info.m_growLv.Add(info.m_growLvMax);
        info.m_grow = CalcTokuseiGrow(growId);
        info.m_param = AddParam.Read(row!);
        return info;
    }

    /// <summary>A release level ends a window; the next one begins right after it, even when no level follows.</summary>
    public static List<TokuseiGrowInfo> CalcTokuseiGrow(string? growId)
    {
        var windows = new List<TokuseiGrowInfo>();
        int first = 1, last = 1;
        foreach (var step in GrowRows(growId))
        {
            last = Math.Max(last, step.level);
            if (step.is_release == 0)
                continue;
            windows.Add(new(first, last));
            first = ++last;
        }
        windows.Add(new(first, last));
        return windows;
    }

    static IEnumerable<MstTokuseiGrow> GrowRows(string? growId) =>
        ParamWatcher.mst_tokusei_grow_array.Where(row => row.tokusei_grow_id == (growId ?? ""));

    /// <summary>An effect does not grow before its release level. It counts as often as the fighters that raise it.</summary>
    public static float CalcTokuseiPower(int tokuseiLv, float growRate, float addValue, float percent, float count, int releaseLv) =>
        EffectParam.Power(growRate, addValue, percent, Math.Max(tokuseiLv - releaseLv, 0), count);

    /// <summary>The amount itself, or the percentage of a base value.</summary>
    public static float CalcTokuseiPowerForBattle(
        int tokuseiLv, float growRate, float baseValue, float addValue, float percent, float count, int releaseLv)
    {
        float power = CalcTokuseiPower(tokuseiLv, growRate, addValue, percent, count, releaseLv);
        return addValue != 0 ? power : power * baseValue / 100;
    }
}

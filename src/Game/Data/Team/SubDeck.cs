namespace GlassTide;

/// <summary>The sub cards that a main card carries, in up to two slots.</summary>
public static class SubDeck
{
    public const string POS_AP1 = "ap1", POS_AP2 = "ap2";

    const string Key = "subpersona_infos";

    /// <summary>One sub card in its slot.</summary>
    public class SubPersona
    {
        public string m_mst_subpersona_id = "";

        /// <summary>Which of the player's cards it is.</summary>
        public long m_user_subpersona_id;

        public int m_level, m_max_level, m_lb_count;

        /// <summary>The figure in battle wears its costume.</summary>
        public bool m_costumed;

        public string m_position = "";

        public virtual void Set(SubPersona? p)
        {
            if (p == null)
                return;
            m_mst_subpersona_id = p.m_mst_subpersona_id;
            m_user_subpersona_id = p.m_user_subpersona_id;
            m_position = p.m_position;
            m_level = p.m_level;
            m_max_level = p.m_max_level;
            m_lb_count = p.m_lb_count;
            m_costumed = p.m_costumed;
        }

        public Json ToJson() => new()
        {
            ["mst_subpersona_id"] = m_mst_subpersona_id,
            ["user_subpersona_id"] = $"{m_user_subpersona_id}", // scripts would round the number
            ["level"] = m_level, ["max_level"] = m_max_level, ["lb_count"] = m_lb_count, ["costumed"] = m_costumed,
            ["position"] = m_position,
        };
    }

    public static SubPersona ReadPersona(Json? jsonObj) => new()
    {
        m_mst_subpersona_id = JsonUtil.GetString(jsonObj, "mst_subpersona_id", ""),
        m_user_subpersona_id = ReadId(jsonObj?["user_subpersona_id"]),
        m_level = JsonUtil.GetInt(jsonObj, "level"),
        m_max_level = JsonUtil.GetInt(jsonObj, "max_level"),
        m_lb_count = JsonUtil.GetInt(jsonObj, "lb_count"),
        m_costumed = JsonUtil.GetBoolean(jsonObj, "costumed"),
        m_position = JsonUtil.GetString(jsonObj, "position", ""),
    };

    /// <summary>Null for a card without the member, which is not the same as one that carries nothing.</summary>
    public static List<SubPersona>? ReadSubs(Json? jsonObj) => ReadList(jsonObj?[Key], ReadPersona);

    /// <summary>The sub card whose costume a character of a deck or a wave wears.</summary>
    public static string? GetSubCostumePersonaIDFromCharaData(Json? d) =>
        Costumed(d).FirstOrDefault() is { } sub ? JsonUtil.GetString(sub, "mst_subpersona_id", "") : null;

    /// <summary>The same as the model that it puts on.</summary>
    public static string? GetSubCostumeIDFromCharaData(Json? d) =>
        Costumed(d).Select(sub => PersonalityInfo.Find(JsonUtil.GetString(sub, "mst_subpersona_id", "")))
            .FirstOrDefault(info => info != null)?.m_sdmodel_id;

    /// <summary>Replies write a list of one as the object alone.</summary>
    internal static List<T>? ReadList<T>(Json? value, Func<Json, T> read) => value?.Kind switch
    {
        null => null,
        JsonKind.Object => [read(value)],
        JsonKind.Array => [.. value.Items.Select(read)],
        _ => [],
    };

    static IEnumerable<Json> Costumed(Json? d) => (d?.GetArray(Key)?.Items ?? []).Where(sub => sub.GetBool("costumed"));

    static long ReadId(Json? value) =>
        value?.Kind == JsonKind.Text && long.TryParse(value.Text, System.Globalization.CultureInfo.InvariantCulture, out long id) ? id
        : value?.Long ?? 0;
}

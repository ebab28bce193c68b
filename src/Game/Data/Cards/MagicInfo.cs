namespace GlassTide;

/// <summary>An attack or support action of a card as the tables define it.</summary>
public class MagicInfo
{
    public string m_id = "", m_name = "", m_reading = "";
    public MagicData.typeID m_type;
    public MagicData.rankID m_rank;
    public float m_pow, m_damageMin, m_damageMax;

    /// <summary>Frames at 30 a second: when each hit lands, and when the next fighter of a combo may begin.</summary>
    public int m_damageFrameTotal;
    public int[] m_damageFrame = [0];
    public int m_damageFrameNextLink;

    public string m_damageSeName = "", m_deadEffectName = "";

    /// <summary>Seconds added to the battle's timer.</summary>
    public float m_addTimer;

    public string m_jsExtend = "", m_targetScript = "";

    /// <summary>The transformation that it triggers.</summary>
    public string m_metamorId = "";

    public int m_useSpGauge = 1;

    /// <summary>A trance cannot repeat it.</summary>
    public bool m_noTrance;

    public int m_value;

    /// <summary>The main status carries the target scope of the whole magic.</summary>
    public MagicStatus m_magic_status = new(), m_magic_sub_status = new();

    public class MagicStatus
    {
        public string m_scopeStr = "";
        public MagicData.scopeID m_scope;
        public string m_statusStr = "";
        public CharaInfo.Status m_status;
        public CharaInfo.StatusScope[]? m_statusScope;

        /// <summary>The chance, and for most effects the strength.</summary>
        public int m_percent;

        public float m_statusKeepTime, m_statusInterval;
        public string m_text = "";
    }

    public static MagicInfo? Find(string? id) => ParamWatcher.mst_magic_array[id] is { } row ? ReadMaster(row) : null;

    public static MagicInfo? ReadMaster(string? magicId) => Find(magicId);

    public static MagicInfo? ReadMaster(MstMagic row) => row.mst_magic_id == "" ? null : new()
    {
        m_id = row.mst_magic_id, m_name = row.name, m_reading = row.reading,
        m_type = MagicData.GetType(row.type), m_rank = MagicData.GetRank(row.rank),
        m_pow = row.pow, m_damageMin = row.dmgMin, m_damageMax = row.dmgMax,
        m_damageFrameTotal = row.damage_frame_total,
        m_damageFrame = row.damage_frame.Length > 0 ? row.damage_frame : [0],
        m_damageFrameNextLink = Math.Min(row.damage_frame_total, row.combo_damage_frame),
        m_damageSeName = $"{row.damage_se}", m_deadEffectName = row.dead_effect, m_addTimer = row.add_timer,
        m_jsExtend = row.js_extend.Replace("'", "\\\""), // it is put into a script text between double quotes
        m_targetScript = row.target_script, m_metamorId = row.mst_metamor_id, m_noTrance = row.no_trance != 0,
        m_magic_status = Status(row.scope, row.state, row.state_scope, row.percent, row.state_time, row.state_interval, row.text),
        m_magic_sub_status =
            Status(row.scope2, row.state2, row.state_scope2, row.percent2, row.state_time2, row.state_interval2, row.text2),
    };

    static MagicStatus Status(string scope, string state, string stateScope, int percent, float time, float interval, string text) => new()
    {
        m_scopeStr = scope, m_scope = MagicData.GetScope(scope),
        m_statusStr = state, m_status = CharaInfo.GetStatusType(state), m_statusScope = CharaInfo.ReadStatusScope(stateScope),
        m_percent = percent, m_statusKeepTime = time, m_statusInterval = interval, m_text = text,
    };
}

/// <summary>Which card a fighter turns into, and for how long.</summary>
public class MetamorInfo
{
    public string m_id = "", m_cardId = "", m_charaGrowId = "";

    /// <summary>Seconds at card level 1, and what each further level adds.</summary>
    public float m_keepTimeDefault, m_keepTimeDelta;

    public static MetamorInfo? Find(string? id) => ParamWatcher.mst_metamor_array[id] is not { } row ? null : new()
    {
        m_id = row.mst_metamor_id, m_cardId = row.mst_persona_id, m_charaGrowId = row.mst_grow_id,
        m_keepTimeDefault = row.metamor_time, m_keepTimeDelta = row.metamor_grow_time,
    };
}

namespace GlassTide;

/// <summary>
/// One effect of a skill or trait. A row carries them in numbered columns, from 1 up to the first without a type.
/// </summary>
public abstract class EffectParam
{
    public ParamType.Type m_type;

    /// <summary>A fixed amount; with 0 the effect is <see cref="m_percent"/> of what it acts on.</summary>
    public float m_value;

    public float m_percent;

    /// <summary>Percent of the amount that each level adds.</summary>
    public float m_growRate;

    public float m_interval;
    public ScopeType[]? m_scope;

    /// <summary>The threshold of scopes that compare levels.</summary>
    public float m_scope_value;

    /// <summary>All effects of a row, null if it has none.</summary>
    protected static T[]? ReadAll<T>(Json row, string prefix) where T : EffectParam, new()
    {
        var effects = new List<T>();
        for (int n = 1; JsonUtil.GetString(row, $"{prefix}_type{n}", "") is { Length: > 0 } type; n++)
        {
            var effect = new T
            {
                m_type = ParamType.GetParamType(type),
                m_value = JsonUtil.GetFloat(row, $"{prefix}_value{n}"),
                m_percent = JsonUtil.GetFloat(row, $"{prefix}_percent{n}"),
                m_growRate = JsonUtil.GetFloat(row, $"grow_rate{n}"),
                m_interval = JsonUtil.GetFloat(row, $"interval{n}"),
                m_scope = Scopes(row, $"{prefix}_scope{n}"),
                m_scope_value = JsonUtil.GetFloat(row, $"{prefix}_scope_value{n}"),
            };
            effect.ReadMore(row, n);
            effects.Add(effect);
        }
        return effects.Count > 0 ? [.. effects] : null;
    }

    protected virtual void ReadMore(Json row, int n) { }

    protected static ScopeType[]? Scopes(Json row, string key) =>
        ScopeType.MakeList(JsonUtil.GetString(row, key, "")) is { Count: > 0 } scopes ? [.. scopes] : null;

    /// <summary>The amount at a level: fixed or percent, grown by a rate for every step.</summary>
    internal static float Power(float growRate, float value, float percent, int steps, float count = 1) =>
        (float)(count * (double)(value != 0 ? value : percent) * (1 + steps * (double)growRate / 100));
}

namespace GlassTide;

/// <summary>The marks beside a fighter's HP gauge: one for each assist card, lit while the assist can be called.</summary>
public class CharaAssistUI : Component
{
    [Required] public CharaAssistGauge[] m_gauge = [];

    /// <summary>How many slots are in use.</summary>
    [NotAuthored] public int m_count;

    [SceneRecord]
    public class CharaAssistGauge
    {
        public SceneObject m_base = null!, m_full = null!;

        /// <summary>The assist uses the assist SP gauge.</summary>
        [NotAuthored] public bool m_sp;
    }

    /// <param name="icon">Entries beyond the last slot are not shown.</param>
    public void init(bool[] icon)
    {
        m_count = Math.Min(icon.Length, m_gauge.Length);
        foreach (var (i, slot) in m_gauge.Index())
        {
            slot.m_sp = i < m_count && icon[i];
            slot.m_base.Active = i < m_count;
            slot.m_full.Active = false;
        }
    }

    public void full()
    {
        foreach (var slot in m_gauge)
            slot.m_full.Active = slot.m_sp;
    }

    public void empty()
    {
        foreach (var slot in m_gauge)
            slot.m_full.Active = false;
    }
}

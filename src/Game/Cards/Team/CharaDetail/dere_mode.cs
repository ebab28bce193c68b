namespace GlassTide;

/// <summary>The affection gauge of the character detail, with the icons of the bonuses that a full gauge brings.</summary>
public class dere_mode : Component
{
    /// <summary>Filled by the percentage.</summary>
    [Required] public Sprite m_dereMark = null!;

    /// <summary>Shows the percentage.</summary>
    [Required] public Label m_attackdere = null!;

    /// <summary>Shown at a full gauge.</summary>
    public SceneObject? m_dere1, m_dere2;

    public Sprite? m_Sattack, m_Nattack, m_Speed;

    /// <param name="dp">In percent. Bonuses that were shown stay when it is lower later.</param>
    public void SetDere(int dp)
    {
        m_attackdere.Text = LevelGauge.Whole(dp);
        m_dereMark.Fill = dp / 100f;
        if (dp >= 100)
            ShowBonuses(true);
    }

    protected override void OnCreated()
    {
        m_dereMark.Fill = 0;
        ShowBonuses(false);
    }

    void ShowBonuses(bool on)
    {
        m_Sattack?.Enabled = on;
        m_Nattack?.Enabled = on;
        m_Speed?.Enabled = on;
        m_dere1?.Active = on;
        m_dere2?.Active = on;
    }
}

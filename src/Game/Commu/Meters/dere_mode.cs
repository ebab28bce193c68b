namespace GlassTide;

/// <summary>The affection gauge of the character detail, with the icons of the bonuses that a full gauge brings.</summary>
public class dere_mode : Component
{
    /// <summary>The settings key, before the character's id, under which the talks' page keeps the affection that its answers have raised.</summary>
    const string PageAffectionKey = "JSPP_dere_";

    /// <summary>Filled by the percentage.</summary>
    [Required] public Sprite m_dereMark = null!;

    /// <summary>Shows the percentage.</summary>
    [Required] public Label m_attackdere = null!;

    /// <summary>Shown at a full gauge.</summary>
    public SceneObject? m_dere1, m_dere2;

    public Sprite? m_Sattack, m_Nattack, m_Speed;

    /// <summary>
    /// What screens show for a character, in percent. The local service never raises "dp", and they must agree with the meter that the
    /// last talk showed.
    /// </summary>
    public static int Shown(string cid, int dp) => Math.Max(dp, Settings.GetInt(PageAffectionKey + cid));

    /// <param name="dp">In percent. Bonuses that were shown stay when it is lower later.</param>
    public void SetDere(int dp)
    {
        Fill(dp);
        if (dp >= 100)
            ShowBonuses(true);
    }

    /// <summary>Shows the percentage without its bonuses.</summary>
    public void Fill(int percent)
    {
        m_attackdere.Text = LevelGauge.Whole(percent);
        m_dereMark.Fill = percent / 100f;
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

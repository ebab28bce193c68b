namespace GlassTide;

/// <summary>The cell of one key of the filter. It keeps its selection in the settings.</summary>
public class filterbutton_root : sortbutton_root
{
    /// <summary>The check mark and its empty seat; a picker shows neither.</summary>
    [Required] public SceneObject m_check = null!, m_checkSeat = null!;

    [NotAuthored] public CardFilter m_root = null!;
    [NotAuthored] public CardFilter.CardFilterTabType m_tab;

    [NotAuthored]
    public override bool isSelected
    {
        get => base.isSelected;
        set
        {
            base.isSelected = value;
            m_check.Active = value && !m_root.IsPicker;
        }
    }

    string SettingsKey => m_root.SettingsPrefix + m_value;

    /// <param name="selected">Counts in a picker; a filter's cell takes its stored selection.</param>
    public void AddButton(string text, string key, CardFilter.CardFilterTabType tab, bool selected)
    {
        m_text.Text = text;
        m_value = key;
        m_tab = tab;
        m_checkSeat.Active = !m_root.IsPicker;
        isSelected = m_root.IsPicker ? selected : Settings.GetInt(SettingsKey) == 1;
    }

    public void Reset()
    {
        if (isSelected)
            Select(false);
    }

    public override void OnPressItem(SceneObject go)
    {
        if (m_root.isReturnOK || !EventEnable)
            return;
        CardSounds.Choice();
        base.OnPressItem(go);
        if (!m_root.IsPicker)
            Select(!isSelected);
    }

    void Select(bool isOn)
    {
        isSelected = isOn;
        Settings.SetInt(SettingsKey, isOn ? 1 : 0);
        m_root.MarkTabs();
    }
}

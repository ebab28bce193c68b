using System.Numerics;

namespace GlassTide;

/// <summary>The cell of one key of the filter. It keeps its selection in the settings.</summary>
public class filterbutton_root : sortbutton_root
{
    /// <summary>The check mark of a filter's cell.</summary>
    public SceneObject? m_check;

    /// <summary>The character of a picker's cell.</summary>
    public CardPicture? m_face;

    [NotAuthored] public CardFilter m_root = null!;
    [NotAuthored] public CardFilter.CardFilterTabType m_tab;

    [NotAuthored]
    public override bool isSelected
    {
        get => base.isSelected;
        set
        {
            base.isSelected = value;
            m_check?.Active = value;
        }
    }

    string SettingsKey => m_root.SettingsPrefix + m_value;

    /// <param name="selected">Counts in a picker; a filter's cell takes its stored selection.</param>
    public void AddButton(string text, string key, CardFilter.CardFilterTabType tab, bool selected)
    {
        m_text.Text = text;
        m_value = key;
        m_tab = tab;
        if (m_face)
            ShowFace(m_face);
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

    public override void SetDisable()
    {
        base.SetDisable();
        m_face?.Alpha = DisabledAlpha;
    }

    /// <summary>A character is shown by its first card. A key that names no character has only its text, in the middle.</summary>
    void ShowFace(CardPicture face)
    {
        var card = ParamWatcher.mst_persona_array.FirstOrDefault(row => row.mst_chara_id == m_value);
        face.CardId = card?.mst_persona_id ?? "";
        face.Owner.Active = card != null;
        if (card == null)
            m_text.Owner.LocalPosition = Vector3.Zero;
    }

    void Select(bool isOn)
    {
        isSelected = isOn;
        Settings.SetInt(SettingsKey, isOn ? 1 : 0);
        m_root.MarkTabs();
    }
}

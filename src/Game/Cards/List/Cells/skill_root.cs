namespace GlassTide;

/// <summary>
/// The panel beside the card list that shows the skill or the special magic of the card that was tapped last.
/// It is unseen while it is empty.
/// </summary>
public class skill_root : Component
{
    /// <summary>The level of the skill, or the name of the magic.</summary>
    [Required] public Label m_lv = null!;

    /// <summary>For a text without line breaks of its own, and for one with them.</summary>
    [Required] public Label m_skil = null!, m_skil2 = null!;

    /// <summary>Says that the skill acts in all waves.</summary>
    [Required] public Sprite m_icon = null!;

    /// <summary>The name of the card.</summary>
    [Required] public Label m_cardName = null!;

    /// <summary>The card that is shown: its id and its index.</summary>
    [NotAuthored] public string? m_id;

    [NotAuthored] public int m_index = -1;

    public void Clear()
    {
        m_lv.Text = "";
        m_skil.Text = "";
        m_skil2.Text = "";
        m_cardName.Text = "";
        m_icon.Owner.Active = false;
        Get<Panel>()!.Alpha = 0;
        m_id = null;
        m_index = -1;
    }

    public void Show(TeamInfo.MemberCards card, int index, string heading, string text)
    {
        bool hasBreaks = text.Contains(PersonalityInfo.s_replaceMetaString);
        m_lv.Text = heading;
        (hasBreaks ? m_skil2 : m_skil).Text = text.Replace(PersonalityInfo.s_replaceMetaString, "\n");
        m_cardName.Text = card.m_pi?.m_name ?? "";
        Get<Panel>()!.Alpha = 1;
        m_id = card.ID;
        m_index = index;
    }

    protected override void OnCreated()
    {
        if (m_id == null)
            Clear();
    }
}

/// <summary>Shows how many cards are ticked.</summary>
public class cardcounter_root : Component
{
    [Required] public Label m_card = null!;
}

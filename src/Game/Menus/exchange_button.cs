namespace GlassTide;

/// <summary>One offer of an exchange list.</summary>
public partial class exchange_button : Component
{
    /// <summary>The names of the offer and of its currency.</summary>
    [Required] public Label m_name = null!, m_itemName = null!;

    /// <summary>The price of one exchange.</summary>
    [NotAuthored] public int point;
}

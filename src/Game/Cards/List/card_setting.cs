namespace GlassTide;

/// <summary>A cell of the card list.</summary>
public partial class card_setting : Component
{
    /// <summary>Whether dragging it moves the list.</summary>
    public void scrollViewEnableSwitch(bool sw) => UIDragScrollViewEx.LetScroll(Owner, sw);
}

namespace GlassTide;

/// <summary>The list of the player's items.</summary>
public partial class GiftList : Component
{
    /// <summary>Shows by which character the list is refined.</summary>
    public Label? m_SelectCaracter2;
}

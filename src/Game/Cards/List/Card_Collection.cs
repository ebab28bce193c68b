namespace GlassTide;

/// <summary>The card books.</summary>
public partial class Card_Collection : Component
{
    public const string Scene = "Card_Collection";

    public static CardCollectionMode s_CardCollectionMode;

    static Card_Collection() => World.ResetsStaticsOf(typeof(Card_Collection));

    public enum CardCollectionMode { CCM_PERSONA_COLLECTION, CCM_SUBPERSONA_COLLECTION }
}

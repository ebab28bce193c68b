namespace GlassTide;

/// <summary>Shows the art of a fixed card, as a decoration.</summary>
public class CardPicture : TextureWidget
{
    /// <summary>The card's master id.</summary>
    public string CardId = "";

    public Card.ThumbTypeClass.ThumbType Kind = Card.ThumbTypeClass.ThumbType.MID;

    /// <summary>Shows what reaches over the frame of an LR card in place of the card.</summary>
    public bool OnlyWings;

    protected override void OnStarted() => StartTask(AssetBundleMan.Download<Texture>(
        OnlyWings ? Card.ThumbTypeClass.WingsOf(CardId) : Card.ThumbTypeClass.NameOf(CardId, Kind), art =>
        {
            Texture = art;
            art?.Release();
        }));
}

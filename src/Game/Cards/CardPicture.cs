namespace GlassTide;

/// <summary>Shows the art of a fixed card, as a decoration.</summary>
public class CardPicture : TextureWidget
{
    /// <summary>The card's master id.</summary>
    public string CardId = "";

    public Card.ThumbTypeClass.ThumbType Kind = Card.ThumbTypeClass.ThumbType.MID;

    protected override void OnStarted() => StartTask(AssetBundleMan.Download<Texture>(Card.ThumbTypeClass.NameOf(CardId, Kind), art =>
    {
        Texture = art;
        art?.Release();
    }));
}

using System.Collections;

namespace GlassTide;

/// <summary>Shows the art of a fixed card, as a decoration.</summary>
public class CardPicture : TextureWidget
{
    /// <summary>The card's master id.</summary>
    public string CardId = "";

    public Card.ThumbTypeClass.ThumbType Kind = Card.ThumbTypeClass.ThumbType.MID;

    /// <summary>Shows what reaches over the frame of an LR card in place of the card.</summary>
    public bool OnlyWings;

    protected override void OnStarted() => StartTask(Load(OnlyWings ? Card.ThumbTypeClass.WingsOf(CardId) : Card.ThumbTypeClass.NameOf(CardId, Kind)));

    /// <summary>A screen has many of these, and more important bundles to wait for: they are opened beside those.</summary>
    IEnumerator Load(string name)
    {
        var loader = SceneLoader.s_inst!;
        yield return loader.LoadAsset<Texture>(name, null);
        var art = loader.loadedAsset as Texture;
        Texture = art;
        art?.Release();
    }
}

using System.Collections;

namespace GlassTide;

/// <summary>Puts an item's picture on a widget, for the panels that present rewards.</summary>
public static class ItemIcon
{
    /// <summary>A task. An empty name disables the widget; a picture that cannot be loaded leaves it as it is.</summary>
    public static IEnumerator Load(TextureWidget widget, string assetName)
    {
        widget.Enabled = assetName != "";
        if (assetName == "")
            yield break;
        yield return AssetBundleMan.Download<Texture>(assetName, picture =>
        {
            if (widget && picture != null)
                widget.Texture = picture;
            picture?.Release();
        });
    }
}

/*
 * Loads card pictures and character faces from asset bundles into the two texture dictionaries of
 * the class. Both kinds go through LoadPicture, which does nothing for a key already held and
 * otherwise requests the bundle, waits, stores the texture and gives the request back.
 */
using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    public readonly Card.ThumbTypeClass m_thumbTypeClass = new();

    /// <summary>The number of the last bundle that was asked for.</summary>
    [NotAuthored] public string ldReqId = "";

    /// <summary>Loads the picture of a kind of card.</summary>
    public IEnumerator _SetCardTextureWithReferenceCount(string cardNameID, Card.ThumbTypeClass.ThumbType _thumbType)
    {
        if (PersonalityInfo.Find(cardNameID) is not { } info)
            yield break;
        // m_thumbTypeClass is shared between loads. The name is built and passed on without a
        // yield in between, so another load can't change it midway.
        m_thumbTypeClass.m_thumbType = _thumbType;
        m_thumbTypeClass.MakeThumbTypeName(info.m_cardImageName, info.m_rarity);
        yield return LoadPicture(m_MemberCardTexturesB, cardNameID, m_thumbTypeClass.m_cardBaseName);
    }

    public IEnumerator _SetCharaTextureWithReferenceCount(string charNameID) =>
        LoadPicture(m_TeamMemberTextures, charNameID, "CharaFace_" + charNameID);

    /// <summary>Loads a face and shows it.</summary>
    public IEnumerator _SetCharaTexture(TextureWidget tex, string charNameID)
    {
        yield return _SetCharaTextureWithReferenceCount(charNameID);
        // The widget may have been destroyed during the wait. If no picture was found, it keeps
        // its old texture.
        if (tex && GetTexture(m_TeamMemberTextures, charNameID) is { } face)
            tex.Texture = face;
    }

    IEnumerator LoadPicture(Dictionary<string, TextureWithReferenceCount> pictures, string key, string bundle)
    {
        if (GetTexture(pictures, key) != null)
            yield break;
        AssetBundleContainer? container = null;
        string request = AssetBundleMan.s_inst!.Load(bundle, found => container = found, 0);
        ldReqId = request;
        try
        {
            yield return AssetBundleMan.s_inst.FindRequest(request);
            if (container == null)
                yield break;
            yield return container.LoadAsset<Texture>(bundle);
            if (container.AssetObj is Texture picture)
                SetTexture(pictures, key, picture);
        }
        finally
        {
            // Runs on the early exit too, so a request whose bundle wasn't found is also released.
            if (AssetBundleMan.s_inst)
                AssetBundleMan.s_inst.Unload(request);
        }
    }
}

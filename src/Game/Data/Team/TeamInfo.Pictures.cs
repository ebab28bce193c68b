using System.Collections;

namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Pictures that many cells show: of cards by their kind, of faces by character.</summary>
    public readonly Dictionary<string, TextureWithReferenceCount> m_MemberCardTexturesB = [], m_TeamMemberTextures = [];

    public readonly Card.ThumbTypeClass m_thumbTypeClass = new();

    /// <summary>The number of the last bundle that was asked for.</summary>
    [NotAuthored] public string ldReqId = "";

    /// <summary>One picture. The count only tells how often it was loaded: all pictures go together.</summary>
    public class TextureWithReferenceCount
    {
        public int m_ReferenceCount = 1;
        public Texture? m_Texture;
    }

    public static Texture? GetTexture(Dictionary<string, TextureWithReferenceCount> d, string _key) => d.GetValueOrDefault(_key)?.m_Texture;

    /// <summary>Keeps a picture, and takes over the caller's hold on it; under a key that has one, the first stays.</summary>
    public static void SetTexture(Dictionary<string, TextureWithReferenceCount> d, string _key, Texture _tex)
    {
        if (d.TryGetValue(_key, out var kept))
            _tex.Release();
        else
            d[_key] = kept = new() { m_Texture = _tex };
        kept.m_ReferenceCount++;
    }

    /// <summary>Loads the picture of a kind of card.</summary>
    public IEnumerator _SetCardTextureWithReferenceCount(string cardNameID, Card.ThumbTypeClass.ThumbType _thumbType)
    {
        if (PersonalityInfo.Find(cardNameID) is not { } info)
            yield break;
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
        if (tex && GetTexture(m_TeamMemberTextures, charNameID) is { } face)
            tex.Texture = face;
    }

    public void _DeleteAllCardTextureWithReferenceCount() => Drop(m_MemberCardTexturesB);

    public void _DeleteAllMemberTextureWithReferenceCount() => Drop(m_TeamMemberTextures);

    IEnumerator LoadPicture(Dictionary<string, TextureWithReferenceCount> pictures, string key, string bundle)
    {
        if (GetTexture(pictures, key) != null)
            yield break;
        AssetBundleContainer? container = null;
        bool isAnswered = false;
        string request = ldReqId = AssetBundleMan.s_inst!.Load(bundle, found => (container, isAnswered) = (found, true), 0);
        try
        {
            while (!isAnswered)
                yield return null;
            if (container == null)
                yield break;
            yield return container.LoadAsset<Texture>(bundle);
            if (container.AssetObj is Texture picture)
                SetTexture(pictures, key, picture);
        }
        finally
        {
            if (AssetBundleMan.s_inst)
                AssetBundleMan.s_inst.Unload(request);
        }
    }

    static void Drop(Dictionary<string, TextureWithReferenceCount> pictures)
    {
        foreach (var kept in pictures.Values)
            kept.m_Texture?.Release();
        pictures.Clear();
        Texture.FreeForgotten();
    }
}

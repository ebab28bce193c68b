namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>Pictures that many cells show: of cards by their kind, of faces by character.</summary>
    public readonly Dictionary<string, TextureWithReferenceCount> m_MemberCardTexturesB = [], m_TeamMemberTextures = [];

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

    public void _DeleteAllCardTextureWithReferenceCount() => Drop(m_MemberCardTexturesB);

    public void _DeleteAllMemberTextureWithReferenceCount() => Drop(m_TeamMemberTextures);

    static void Drop(Dictionary<string, TextureWithReferenceCount> pictures)
    {
        foreach (var kept in pictures.Values)
            kept.m_Texture?.Release();
        pictures.Clear();
        Texture.FreeForgotten();
    }
}
